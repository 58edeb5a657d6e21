"""The challenge modes: classic battles, the invasion, the world boss and the three ladders. modes.py has most monsters."""
from random import Random

from awards import (BLUE_IRON, BOOKS, ITEM, MATERIAL, ORANGE_IRON, PASSENGER, PASSENGER_FRAGMENT, PURPLE_IRON, SILVER, SOUL,
                    SOUL_FRAGMENT, award, item, some)
from campaign import RECRUIT_ORDER
from modes import BANDS, LONERS
from monsters import monster, squad, usual_kinds, usual_strength
from written import table

BLITZ, BREAK_OUT, DEFENSE, FIRM_SHIELD, BOSS = range(1, 6)


def monsters(number, positions=range(1, 7)):
    """The columns that name squad `number`."""
    return {f"monster{at}": 6 * (number - 1) + at if at in positions else 0 for at in range(1, 7)}


# --- Classic battles


# Each battle is fought in every band of levels; the play types come in turn. Stars, ground, name, story, and what it
# pays beside the steel of the band.
BATTLES = [
    (2, 1, "Siege of Tobruk", "托布鲁克围城战", "Hold the harbor for five rounds, until relief comes.", "坚守港口五回合，等待援军。",
     PURPLE_IRON, BOOKS),
    (4, 2, "Battle of Kursk", "库尔斯克会战", "A wall of steel rolls across the steppe.", "钢铁洪流席卷草原。", PURPLE_IRON, BOOKS),
    (3, 1, "Villers-Bocage", "波卡基村之战", "A single ace blocks the road inland.", "一辆王牌战车挡住了去路。", SILVER, ITEM),
    (2, 1, "Operation Compass", "罗盘行动", "Strike the desert camps before they wake.", "趁敌军未醒，突袭沙漠营地。", BLUE_IRON, SILVER),
    (5, 2, "Battle of Stalingrad", "斯大林格勒战役", "Street by street, the enemy keeps coming.", "逐街争夺，敌军源源不断。",
     PURPLE_IRON, SILVER),
    (4, 2, "Siege of Bastogne", "巴斯托涅之战", "Hold the snowbound crossroads for five rounds.", "在风雪中坚守要道五回合。", BOOKS, SILVER),
    (3, 1, "El Alamein", "阿拉曼战役", "Dug-in armor waits behind the minefields.", "雷区之后，敌军严阵以待。", PURPLE_IRON, BOOKS),
    (5, 2, "Battle of Berlin", "柏林战役", "The last giant guards the last bridge.", "巨兽把守着最后一座桥。", BOOKS, ITEM),
    (2, 1, "Battle of Sedan", "色当战役", "Cross the river before the enemy can close the gap.", "趁敌未合围，强渡默兹河。", BOOKS, SILVER),
    (3, 2, "Battle of Leningrad", "列宁格勒战役", "Break the ring around the starving city.", "冲破封锁，解救围城。", PURPLE_IRON, SILVER),
]


def classic_battles():
    for place, band in enumerate(BANDS):
        for index, (stars, ground, name, name_cn, story, story_cn, *others) in enumerate(BATTLES):
            play_type = 1 + (index + 2) % 5
            size = band // 10 + stars
            # The steel is that of the tanks for which a player of this band is saving. There are three kinds of prizes,
            # as the card shows no more.
            kinds = {BLUE_IRON if band < 40 else ORANGE_IRON, *others}
            if len(kinds) < 3:
                kinds.add(PURPLE_IRON)
            prizes = {BLUE_IRON: some(BLUE_IRON, 2 * size), PURPLE_IRON: some(PURPLE_IRON, 4 * size),
                      ORANGE_IRON: some(ORANGE_IRON, 8 * size), BOOKS: some(BOOKS, 4 * size),
                      SILVER: some(SILVER, 4000 * size), ITEM: item(RECRUIT_ORDER)}
            slots = [[prize] if kind in kinds else [] for kind, prize in prizes.items()] + [[]]
            yield {"battle_id": 10000 + band + index, "name": name, "name_cn": name_cn, "story": story,
                   "story_cn": story_cn, "play_type": play_type, "battle_star": stars,
                   "battle_img": 11001 + (index + 2) % 10,
                   **{f"award{number}": slot for number, slot in enumerate(slots, 1)},
                   **{f"weight{number}": len(slot) for number, slot in enumerate(slots, 1)},
                   **monsters(5 * place + play_type, [5] if play_type == BOSS else range(1, 7)),
                   "level": band + 5 + (stars > 2), "level_min": band, "level_max": band + 9,
                   "battle_coefficient": 2.0 if play_type == BOSS else 1.0,
                   "battle_arg": 3 if play_type == BLITZ else 0, "fighting_img": ground, "blank": []}


# --- The invasion

# Name, levels above the band's lowest, weight, diamonds, silver for each ten levels above ten.
FORCES = [("Scout Squad", "侦察小队", 3, 30, 25, 75000), ("7th Parachute Division", "第七伞兵师", 5, 40, 30, 100000),
          ("Airborne Brigade", "空降旅", 8, 30, 35, 150000), ("Sea Lion Commandos", "海狮突击队", 9, 25, 40, 200000)]


def invaders():
    for place, band in enumerate(BANDS):
        for force, (name, name_cn, above, weight, diamonds, silver) in enumerate(FORCES, 1):
            number = 4 * place + force
            yield {"id": number, "event_id": force, "checkpoint_name": name, "checkpoint_name_cn": name_cn,
                   "checkpoint_level": band + above, "level_min": band, "level_max": band + 9, "weight": weight,
                   "diamond": diamonds, "silver": silver * place or silver // 2, **monsters(number),
                   "bgimg_id": 2 - force % 2}


# --- The world boss

# The first rank of each band, its silver in thousands, its iron and its advancement material.
BOSS_PRIZES = [(1, 1000, 16, 1200), (2, 900, 14, 1100), (3, 850, 12, 1000), (4, 800, 11, 950), (5, 700, 10, 900),
               (6, 600, 9, 850), (7, 500, 9, 800), (8, 450, 8, 750), (9, 400, 8, 700), (10, 350, 7, 650),
               (11, 300, 6, 600), (16, 280, 5, 550), (21, 250, 4, 500), (31, 220, 15, 450), (51, 200, 12, 400),
               (101, 180, 10, 350), (201, 160, 8, 300), (501, 150, 6, 300)]
BOSS_KIND = 59


def boss_awards():
    lasts = [first - 1 for first, *_ in BOSS_PRIZES[1:]] + [-1]
    for number, ((first, silver, iron, material), last) in enumerate(zip(BOSS_PRIZES, lasts), 1):
        yield {"id": number, "front_rank": first, "post_rank": last,
               "award": [some(SILVER, 1000 * silver), some(ORANGE_IRON if first <= 30 else PURPLE_IRON, iron),
                         some(MATERIAL, material)]}


# --- The ladders

def loners(name):
    """Number, level and kind of each monster of that table, as modes.py draws them."""
    dice = Random(name)
    for number, (level, _) in enumerate(LONERS[name], 1):
        kind = dice.choice(usual_kinds(level))
        yield number, level, kind, {column: table("tank")[kind][column] for column in ("name", "name_cn")}


def hero_checkpoints():
    count = len(LONERS["single_hero_monster"])
    for number, level, _, names in loners("single_hero_monster"):
        yield {"checkpoint_id": number, **names, "level": level, "icon": "", "first_num": 20 + 2 * number,
               "num": 4 + number // 4, "next_checkpoint_id": number + 1 if number < count else 0,
               **{f"monster{at}": number if at == 5 else 0 for at in range(1, 7)}, "bg_icon_id": 7, "blank": {}}


def crew(quality):
    return [key for key, row in table("passenger").items() if row["quality"] == quality and row["type"] <= 5]


def soldier_checkpoints():
    faces = crew(3) + crew(4)
    for number, level, kind, names in loners("soldier_battle_monster"):
        tank = monster(number, kind, level, usual_strength(level))
        yield {"checkpoint_id": number, **names, "level": level,
               "fight_power": 2 * (tank["attack"] + tank["defense"] + tank["blood"] // 5), "tank_id": kind,
               "image_id": faces[number % len(faces)], "monster2": number, "bg_icon_id": 8, "blank": {}}


def soldier_chests():
    medal, manual, rare, best = 51, 60, crew(3), crew(4)
    for step, at in enumerate(range(10, 301, 10)):
        pieces = 35 if step == 0 else best[step % len(best)]
        passenger = 8 if step == 0 else rare[step % len(rare)]
        yield {"checkpoint_id": at,
               "first_award": [item(medal, 5 + 43 * step // 29),
                               *([award(PASSENGER_FRAGMENT, pieces, 75)] if at > 100 else []),
                               award(PASSENGER, passenger, 1 if at <= 200 else 2)],
               "award": [some(BOOKS, 5 * at), item(medal),
                         item(manual, 5) if step % 4 == 3 else award(PASSENGER_FRAGMENT, pieces, 5 - step % 3)]}


SOUL_SCENES = [("The Beachhead", "滩头阵地"), ("Hedgerows", "树篱地带"), ("The Long Bridge", "长桥"),
               ("Winter Forest", "寒冬森林"), ("The Dragon's Teeth", "龙牙防线"), ("The River", "大河"),
               ("Burning Plain", "燃烧平原"), ("The Heights", "高地"), ("Ruined City", "废墟之城"), ("The Citadel", "要塞")]
SOUL_GUARDS = [("Scouts", "侦察队"), ("Commandos", "突击队"), ("Rearguard", "后卫队"), ("Tank Hunters", "猎歼队"),
               ("Veterans", "老兵连"), ("Honor Guard", "近卫队")]
SOUL_STEPS = range(1, len(SOUL_SCENES) * len(SOUL_GUARDS) + 1)


def soul_level(number):
    return 30 + 3 * number // 2


def soul_checkpoints():
    for number in SOUL_STEPS:
        scene, place = divmod(number - 1, len(SOUL_GUARDS))
        is_last = place == len(SOUL_GUARDS) - 1
        souls = [key for key, row in table("soul").items() if row["quality"] == 2 + scene // 4]
        later = 4 + number // 8
        yield {"checkpoint_id": number, "name": SOUL_GUARDS[place][0], "name_cn": SOUL_GUARDS[place][1],
               "level": soul_level(number), "type": 2 if is_last else 1, "scene_id": scene + 1, "icon": "0",
               "first_num": 10 * later, "num": later,
               "daily_award": [some(SOUL_FRAGMENT, max(12 + 2 * number, 3 * number - 9))],
               "drop_award": [award(SOUL, souls[scene % len(souls)], 1)] if is_last else [],
               "drop_rate": 1000 if is_last else 0, "next_checkpoint_id": number + 1 if number + 1 in SOUL_STEPS else 0,
               **monsters(number), "bg_icon_id": 5, "blank": {}}


def derive():
    yield "classicbattle", list(classic_battles())
    yield "invade_checkpoint", list(invaders())
    yield "boss_award", list(boss_awards())
    yield "boss_monster", [monster(1, BOSS_KIND, 50, 2.0, blood=50_000_000, defense=1000)]
    yield "single_hero_checkpoint", list(hero_checkpoints())
    yield "soldier_battle_checkpoint", list(soldier_checkpoints())
    yield "soldier_battle_chest", list(soldier_chests())
    yield "soul_road_scene", [{"scene_id": number, "name": name, "name_cn": name_cn}
                              for number, (name, name_cn) in enumerate(SOUL_SCENES, 1)]
    yield "soul_road_checkpoint", list(soul_checkpoints())
    dice = Random("soul road")
    yield "soul_road_monster", [row for number in SOUL_STEPS for row in
                                squad(number, soul_level(number), 0.9 * usual_strength(soul_level(number)), dice)]
