"""The clan's mobilizations: eight kinds of goal, each in five qualities."""

# title and goal, each with its Chinese
KINDS = [
    ("Supply", "战备补给", "Supply {} times", "补给{}次"),
    ("Common Effort", "同心协力", "Clear main campaign {} times", "通关主线战役{}次"),
    ("Attack", "厉兵秣马", "Enhance Gears {} times", "强化装备{}次"),
    ("Mines", "矿场争夺", "Plunder Mines {} times", "掠夺矿场{}次"),
    ("Armored Escort", "武装押运", "Escort {} times", "护送{}次"),
    ("XP Rush", "突飞猛进", "Conduct {} XP Rushes", "进行{}次突飞"),
    ("Bunker", "攻坚地堡", "Challenge Gold Bunker {} times", "挑战黄金地堡{}次"),
    ("Arena List", "竞技争锋", "Conduct {} Arena challenges", "进行{}次竞技场挑战"),
]
COLUMNS = "params weight create_cost_diamond create_money create_legion_exp join_money join_legion_exp".split()
QUALITIES = [(30, 10, 50, 2700, 100, 270, 3), (60, 8, 100, 6000, 200, 600, 5), (90, 6, 200, 13500, 400, 1350, 10),
             (150, 4, 300, 27000, 600, 2700, 20), (240, 2, 500, 54000, 1000, 5400, 40)]


def derive():
    yield "legion_sport", [
        {"id": len(KINDS) * (quality - 1) + kind, "type": kind, "quality": quality, "title": title, "title_cn": title_cn,
         "describe": goal.format(figures[0]), "describe_cn": goal_cn.format(figures[0]), **dict(zip(COLUMNS, figures))}
        for quality, figures in enumerate(QUALITIES, 1)
        for kind, (title, title_cn, goal, goal_cn) in enumerate(KINDS, 1)]
