"""The clan: its posts and levels, and the four rooms of its club."""

# name, its Chinese, and the salary factor of each class
POSTS = [
    ("Commander", "军团长", [2.0]), ("Deputy Commander", "副军团长", [1.95]), ("Chief of Staff", "参谋长", [1.9]),
    ("General", "上将", [1.85]), ("Lieutenant General", "中将", [1.8]), ("Major General", "少将", [1.75]),
    ("Brigadier", "准将", [1.7, 1.65, 1.6]), ("Colonel", "上校", [1.55]), ("Lieutenant Colonel", "中校", [1.5]),
    ("Major", "少校", [1.45]), ("Captain", "上尉", [1.4, 1.35, 1.3]), ("Lieutenant", "中尉", [1.25, 1.2, 1.15]),
    ("Second Lieutenant", "少尉", [1.1, 1.05, 1.05]), ("Warrant Officer", "准尉", [1.05, 1.05, 1.0]),
    ("Master Sergeant", "军士长", [1.0, 1.0, 1.0, 1.0, 0.95]), ("Staff Sergeant", "上士", [0.95, 0.95, 0.9]),
    ("Sergeant", "中士", [0.9, 0.9, 0.85, 0.85, 0.85]), ("Corporal", "下士", [0.8, 0.8, 0.8, 0.75, 0.75]),
    ("Spec.ist", "技术兵", [0.75, 0.7, 0.7, 0.7, 0.65]), ("Lance Corporal", "上等兵", [0.6]),
    ("Second Private", "一等兵", [0.55]), ("Basic Private", "二等兵", [0.5]), ("Private", "列兵", [0.4]),
]
CLASSES = [("I", "一级"), ("II", "二级"), ("III", "三级"), ("IV", "四级"), ("V", "五级")]


def posts():
    post = 0
    for name, name_cn, ratios in POSTS:
        for number, ratio in enumerate(ratios):
            post += 1
            grade, grade_cn = CLASSES[1 if post == 15 else number]  # two captains are of the second class
            has_classes = len(ratios) > 1
            yield {"score": post, "name": f"{name} Class {grade}" if has_classes else name,
                   "name_cn": grade_cn + name_cn if has_classes else name_cn, "ratio": ratio,
                   "is_can_pk": int(3 < post < 51)}


def levels():
    below = 0
    for level in range(1, 101):
        exp = 20 * (level + 1) ** 2
        yield {"level": level, "exp": exp, "exp_sum": below, "money_base": 1300 + 50 * level,
               "exp_card_base": level + 9, "tech_base": 10 + level // 2}
        below += exp


def dice_prize(rank):
    if rank <= 20:
        return 210 - 10 * rank if rank <= 11 else 155 - 5 * rank
    return 50 - 5 * ((rank - 21) // 5) if rank <= 45 else 20 if rank <= 48 else 10


def rows(columns, *lines):
    return [dict(zip(columns.split(), line)) for line in lines]


def derive():
    yield "legion_user_score", list(posts())
    yield "legion_level", list(levels())
    yield "legion_dice_rank_award", [{"rank": rank, "num": dice_prize(rank)} for rank in range(1, 51)]
    yield "legion_open_gongneng", rows(
        "id introduce introduce_cn open_level index_club e_name icon note",
        (1, "Clan Escort", "军团护送", 1, 0, "", "1", ""), (2, "Clan Farm", "军团农场", 1, 2, "farm", "1", ""),
        (3, "Clan Banquet", "军团宴会", 5, 3, "party", "10", ""), (4, "Dice Game", "军团骰子", 20, 4, "dice", "30", ""),
        (5, "Clan Vault", "军团金库", 1, 1, "bank", "1", ""), (6, "Clan Boss", "军团BOSS", 28, 0, "", "1", ""),
        (7, "Mobilization", "军团动员", 5, 0, "", "1", ""), (8, "Clan War", "军团战", 1, 0, "", "1", ""))
    yield "legion_farm", rows(
        "tag name name_cn color cost_type cost_num legion_exp contribution",
        (1, "Normal Harvest", "普通收获", 1, 3, 700, 40, 0), (2, "Glory Harvest", "荣耀收获", 2, 1, 30, 120, 0),
        (3, "Ultimate Harvest", "至尊收获", 3, 1, 100, 400, 0))
    yield "legion_party", rows(
        "tag name name_cn color need_num money cost_num forced_num legion_exp master_ratio boss_ratio",
        (1, "Small Banquet", "小型宴会", 1, 2, 1350, 0, 10, 10, 1, 1),
        (2, "Large Banquet", "大型宴会", 2, 5, 2700, 60, 150, 30, 2, 1),
        (3, "Clan Banquet", "军团盛宴", 3, 10, 5400, 200, 500, 50, 2, 3))
