"""The tasks. The kind of each tells which deeds, or what of the commander's state, standin/task/Kinds.cpp counts."""
import itertools

import awards
from awards import BLUE_IRON, BOOKS, DIAMOND, ENERGY, EXP_CARD, PURPLE_IRON, SILVER, award, some
from campaign import WAR_IS_WON
from written import table

# The screens that tasks lead to, by their view ids.
NOWHERE, MONTH_CARD, GEAR, TRAINING, CARDS, SHOP, TECHNOLOGY, SUPPLY, CAMPAIGN, MANUAL, DISMANTLING = (
    0, 3, 4, 6, 8, 10, 18, 25, 36, 43, 44)
ARENA = 31
EXPEDITION = 26
MINES = 32
CLASSIC_BATTLES, INVASION = 22, 28

# The kinds of tasks: opening level, icon, screen, name, what to do. {} stands for the number that a task asks for.
KINDS = {
    1: (1, "1_11", NOWHERE, "Roll Call", "每日点名", "Report for duty today.", "今日登录游戏。"),
    2: (7, "1_1", CAMPAIGN, "Front Line", "前线作战", "Win or mop up {} checkpoints.", "通关或扫荡关卡{}次。"),
    3: (4, "1_9", SUPPLY, "Supply Run", "领取补给", "Collect supplies {} times.", "领取补给{}次。"),
    4: (6, "1_4", GEAR, "Field Workshop", "战地工坊", "Strengthen gear {} times.", "强化装备{}次。"),
    5: (7, "2_3", TRAINING, "Drill", "战车操练", "Start training {} times.", "训练战车{}次。"),
    6: (8, "1_8", CARDS, "Reinforcements", "招募增援", "Draw {} cards.", "招募{}次。"),
    7: (15, "2_2", TECHNOLOGY, "Drawing Board", "科技研发", "Research technology {} times.", "研发科技{}次。"),
    8: (12, "1_3", CAMPAIGN, "Hard Target", "攻坚战", "Win or mop up {} elite checkpoints.", "通关或扫荡精英关卡{}次。"),
    9: (10, "1_7", SHOP, "Procurement", "军需采购", "Buy anything in the item shop.", "在道具商店购买任意商品。"),
    10: (26, "2_1", DISMANTLING, "Scrapyard", "废料回收", "Dismantle a tank or a piece of gear.", "分解任意战车或装备。"),
    11: (14, "1_10", CAMPAIGN, "Long March", "长途奔袭", "Spend {} vitality.", "消耗{}点体力。"),
    12: (18, "1_6", GEAR, "War Budget", "军费开支", "Spend {} silver.", "消耗{}银币。"),
    13: (12, "1_5", ARENA, "Contender", "竞技挑战", "Fight {} times in the arena.", "在竞技场挑战{}次。"),
    20: (20, "1_6", MINES, "Pay Dirt", "矿场收获", "Harvest your mine or a rare one.", "收获一次银矿或稀有矿。"),
    21: (20, "1_5", MINES, "Raiding Party", "掠夺矿场", "Attack {} other commanders' mines.", "掠夺他人矿场{}次。"),
    16: (22, "1_2", EXPEDITION, "Far from Home", "万里远征", "Win a fight in the expedition.", "在远征中获胜1次。"),
    27: (17, "1_3", CLASSIC_BATTLES, "Lessons of History", "重温经典", "Fight {} classic battles.", "完成{}次经典战役。"),
    28: (24, "1_1", INVASION, "Home Guard", "保卫家园", "Repel {} invaders.", "击退{}波入侵者。"),
}

# The daily tasks, by kind: how many deeds, and the award beside experience. Silver and books are per commander level.
DAILY = {1: (1, SILVER, 500), 2: (10, EXP_CARD, 5), 3: (5, SILVER, 1000), 4: (5, SILVER, 1200), 5: (2, EXP_CARD, 3),
         6: (2, DIAMOND, 10), 7: (3, BOOKS, 1), 8: (2, BLUE_IRON, 10), 9: (1, DIAMOND, 10),
         10: (1, PURPLE_IRON, 5), 11: (100, ENERGY, 10), 12: (100000, DIAMOND, 15),
         13: (3, SILVER, 1000), 16: (1, SILVER, 1000),
         20: (1, BLUE_IRON, 10), 21: (2, DIAMOND, 10),
         27: (3, BLUE_IRON, 10), 28: (2, EXP_CARD, 8)}
# The random tasks, by kind: how many deeds, the award, and the weight in the draw. They ask for more than the
# daily task of their kind, and come a little later.
RANDOM = {2: (25, DIAMOND, 20, 100), 3: (10, SILVER, 2000, 100), 4: (15, BLUE_IRON, 15, 100),
          5: (4, EXP_CARD, 10, 100), 6: (5, DIAMOND, 30, 50), 7: (8, BOOKS, 2, 50), 8: (5, PURPLE_IRON, 10, 50),
          11: (200, ENERGY, 20, 100), 12: (300000, DIAMOND, 30, 50)}
RANDOM_AFTER = 3  # a random task begins so many levels after its kind opens

RAM_II, MAUS, LOEWE, LUCHS = 1, 55, 100, 117


def tank(kind):
    return award(awards.TANK, kind, 1)


def late(targets, diamonds):
    """Links for players who have finished the campaign."""
    return [(target, WAR_IS_WON + 1, diamonds) for target in targets]


# The chains of one-time tasks: level, kind, icon, screen, name, what to do, and for each link its target, the level at
# which it is usually reached, and its diamonds or another award.
CHAINS = [
    (1, 101, "1_2", CAMPAIGN, "Promotion", "步步高升", "Reach commander level {}.", "指挥官达到{}级。",
     [(10, 10, 20), (20, 20, some(BOOKS, 200)), (40, 40, some(BOOKS, 600)), (60, 60, 100),
      (90, 90, some(BOOKS, 2000)), (120, 120, some(BOOKS, 3000)), (135, 135, 250), (150, 150, 500)]),
    (1, 102, "1_1", CAMPAIGN, "The Long Road", "征途漫漫", "Win {} campaign checkpoints.", "攻克{}个战役关卡。",
     [(10, 5, 20), (34, 12, 40), (100, 25, 60), (300, 60, 100), (754, 130, 300)]),
    (1, 103, "2_3", CARDS, "Collector", "战车收藏家", "Collect {} tanks in the Tank Manual.", "点亮{}张战车图鉴。",
     [(10, 12, tank(RAM_II)), (20, 25, tank(LUCHS)), (40, 50, 100), (55, 90, tank(LOEWE))]),
    (119, 104, "1_11", MANUAL, "Hall of Fame", "荣誉殿堂", "Earn {} achievement stars.", "成就累计达到{}星。",
     [(10, 119, tank(MAUS)), (25, 130, 200), (50, 150, 400)]),
    (1, 4, "1_4", GEAR, "Master Gunsmith", "军械大师", "Strengthen gear {} times in all.", "累计强化装备{}次。",
     [(20, 6, 10), (200, 15, 30), (1000, 35, 60), (3000, 70, 120)]),
    (1, 105, "1_5", TRAINING, "Veterans", "百战老兵", "Raise all tanks of a full formation to level {}.",
     "六辆上阵战车全部达到{}级。", [(20, 20, 30), (50, 50, 60), (80, 80, 100), (110, 110, 150),
                             *late(range(130, 151, 5), 100)]),
    (1, 2, "1_3", CAMPAIGN, "Battle-Hardened", "身经百战", "Win or mop up {} checkpoints in all.", "累计通关或扫荡关卡{}次。",
     [(25, 8, 10), (100, 15, 20), (300, 25, 40), (1000, 45, 60), (2000, 100, 100), *late(range(2750, 5001, 250), 50)]),
    (1, 3, "1_9", SUPPLY, "Quartermaster", "后勤专家", "Collect supplies {} times in all.", "累计领取补给{}次。",
     [(10, 6, 10), (50, 15, 20), (150, 25, 40), (400, 110, 60), *late(range(600, 1276, 75), 50)]),
    (1, 106, "1_7", MONTH_CARD, "Standing Order", "月卡特权", "Buy a month card.", "购买一张月卡。", [(1, 10, 100)]),
]

LATER_CHAINS = [
    (12, 13, "1_5", ARENA, "Gladiator", "竞技名将", "Fight {} times in the arena in all.", "累计在竞技场挑战{}次。",
     [(10, 15, 20), (50, 40, 40), (150, 100, 60), *late(range(300, 661, 40), 50)]),
    (17, 27, "1_3", CLASSIC_BATTLES, "Student of War", "战史专家", "Fight {} classic battles in all.",
     "累计完成{}次经典战役。", [(20, 20, 20), (100, 45, 40), (300, 100, 60), *late(range(550, 1226, 75), 50)]),
    (22, 16, "1_2", EXPEDITION, "Trailblazer", "远征先锋", "Win {} expedition fights in all.", "累计在远征中获胜{}次。",
     [(10, 25, 20), (50, 50, 40), (150, 100, 60), *late(range(330, 691, 40), 50)]),
]

# Four more chains of tasks give out gear, one chain for each slot. Each link brings a better piece for each of the
# three tanks in a row of the formation. SETS names each set by its gun, with the commander's level at which the last of
# its pieces is due. kUsualGear in standin/equip/Gear.cpp has about the same levels.
SETS = {5: 8, 9: 13, 13: 20, 21: 28, 25: 36, 17: 44, 29: 52, 33: 60, 37: 75, 41: 95, 45: 120, 49: 150}
ROW = 3
# Saved worlds remember by a task's id which link of a chain a player has reached. So the first links of each chain, as
# many as stand here, keep their ids for good, and links that are added get new ones.
FIRST_LINKS = (5, 5, 4, 3, 4, 4, 6, 6, 1, 12, 12, 12, 12)
CONTINUED = {6: 17}  # group 6 has only its first links; those added later stand in group 17
WIDE_APART = 60  # beyond this level a set's pieces come far apart, lest its strength come in one leap
# The gear chains, by slot: how many levels before the set's last piece is due, icon, name, what is issued.
ISSUES = [(2, "1_4", "New Guns", "换装火炮", "guns", "火炮"), (1, "1_3", "New Shells", "换装炮弹", "shells", "炮弹"),
          (2, "1_5", "New Armor", "换装装甲", "armor", "装甲"), (0, "1_10", "New Engines", "换装发动机", "engines", "发动机")]


def experience(level, share):
    """That share of the experience that the level takes, as a round number."""
    return int(float(f"{table('level')[level]['exp'] * share:.2g}"))


def wording(content, content_cn, count):
    return {"content": content.format(f"{count:,}"),
            "content_cn": content_cn.format(f"{count // 10000}万" if count >= 10000 else count)}


def counted(kind, count, currency, amount, level):
    _, icon, screen, name, name_cn, content, content_cn = KINDS[kind]
    prize = award(currency, awards.PER_LEVEL if currency in (SILVER, BOOKS) else 0, amount)
    return {"id": kind, "type": kind, "name": name, "name_cn": name_cn, **wording(content, content_cn, count),
            "img": icon, "view_id": screen, "arg": count, "award": [prize], "exp": experience(level, 0.1)}


def paid(links):
    """Each link with its target, its experience and its award."""
    return [(target, experience(usual, 0.5 if usual > WAR_IS_WON else 0.1),
             some(DIAMOND, prize) if isinstance(prize, int) else prize) for target, usual, prize in links]


def chains():
    for *chain, links in CHAINS:
        yield *chain, paid(links)
    for slot, (earlier, icon, name, name_cn, goods, goods_cn) in enumerate(ISSUES):
        yield (1, 101, icon, CAMPAIGN, name, name_cn, f"Reach level {{}} for better {goods}.",
               f"指挥官达到{{}}级，领取新{goods_cn}。",
               [(level - earlier * (4 if level > WIDE_APART else 1), experience(level, 0.02),
                 award(awards.GEAR, gun + slot, ROW)) for gun, level in SETS.items()])
    for *chain, links in LATER_CHAINS:
        yield *chain, paid(links)


def derive():
    daily = [{**counted(kind, *task, KINDS[kind][0]), "open_level": KINDS[kind][0]} for kind, task in DAILY.items()]
    yield "daily_task", daily
    firsts = {kind: KINDS[kind][0] + RANDOM_AFTER for kind in RANDOM}
    yield "random_task", [{**counted(kind, *task, firsts[kind]), "min_level": firsts[kind], "max_level": 200,
                           "weight": weight} for kind, (*task, weight) in RANDOM.items()]

    groups, tasks = [], []
    first_ids, later_ids = itertools.count(1), itertools.count(sum(FIRST_LINKS) + 1)
    for chain, (level, kind, icon, screen, name, name_cn, content, content_cn, links) in enumerate(chains(), 1):
        lasting = FIRST_LINKS[chain - 1] if chain <= len(FIRST_LINKS) else 0
        links = [(next(first_ids if number < lasting else later_ids), *link) for number, link in enumerate(links)]
        former_end = links[lasting - 1][0] if lasting else 0
        parts = {chain: links}
        if chain in CONTINUED:
            parts = {chain: links[:lasting], CONTINUED[chain]: links[lasting:]}
        for group, part in parts.items():
            ids = [task for task, *_ in part]
            groups.append({"task_group_id": group, "name": name, "name_cn": name_cn, "open_level": level,
                           "task_id": ids[0], "former_end": former_end, "continues": chain if group != chain else 0})
            for following, (task, target, exp, prize) in zip([*ids[1:], 0], part):
                tasks.append({"id": task, "type": kind, **wording(content, content_cn, target), "img": icon,
                              "view_id": screen, "arg": target, "award": [prize], "exp": exp, "task_group": group,
                              "next_task_id": following})
    groups.sort(key=lambda group: group["task_group_id"])
    yield "one_times_task_group", groups
    yield "one_times_task", sorted(tasks, key=lambda task: task["id"])

    opened = {}  # by the level that brings them: the daily tasks, then the groups
    for key, rows in ("id", daily), ("task_group_id", groups):
        for row in rows:
            opened.setdefault(row["open_level"], []).append(str(row[key]))
    yield "openlevel_task", dict(sorted(opened.items()))
