"""What a clan does beside its war: escorts, its boss, and its skills."""
from awards import ORANGE_IRON, PER_LEVEL, PURPLE_IRON, SILVER, award, item, some
from legion import rows

LEGENDARY_CHEST = 27


def boss_prizes(rank):
    def in_band(*bands):
        return next(count for last, count in bands if rank <= last)
    purple = in_band((1, 30), (3, 24), (10, 15), (30, 9), (50, 6))
    orange = in_band((1, 20), (3, 15), (10, 10), (28, 7), (40, 6), (50, 5))
    return {"rank": rank, "award": [item(LEGENDARY_CHEST, in_band((3, 2), (50, 1))), some(PURPLE_IRON, purple)],
            "die_award": [some(ORANGE_IRON, orange), item(LEGENDARY_CHEST, in_band((3, 3), (40, 2), (50, 1)))]}


def skill_levels():
    """What each level of a skill costs. The first 129 together take 197,328 contribution."""
    costs = [round(4000 * (level / 130) ** 1.678) for level in range(1, 130)]
    each, rest = divmod(197328 - sum(costs), len(costs))
    costs = [cost + each + (n >= len(costs) - rest) for n, cost in enumerate(costs)]
    costs += [4025, 4076, 4128, 4181, 4233, 4286, 4339, *range(4393, 4393 + 9 * 55, 55)]
    spent = 0
    for level, cost in enumerate(costs, 1):
        columns = {"contribution": cost, "silver": 2000 * cost, "contribution_num": spent, "silver_num": 2000 * spent}
        yield {"level": level, **{f"{name}_{skill}": value for name, value in columns.items() for skill in range(1, 5)}}
        spent += cost


def derive():
    goods = [("Brown Bread", "黑面包", 800, 4000), ("Canned", "罐头", 600, 6000), ("First-aid Kits", "急救包", 300, 12000),
             ("Military Steel", "军用钢材", 210, 24000), ("24K Brick", "24K金砖", 0, 64000)]
    yield "legion_escort_goods", [
        {"id": id, "name": name, "name_cn": name_cn, "weight": weight, "award": [award(SILVER, PER_LEVEL, silver)]}
        for id, (name, name_cn, weight, silver) in enumerate(goods, 1)]
    yield "legion_boss_rank_award", [boss_prizes(rank) for rank in range(1, 51)]
    yield "legion_skill", rows(
        "id name name_cn type val blank", (1, "Charge", "冲锋陷阵", 1, 50, []), (2, "Armed by Science", "科技武装", 2, 25, []),
        (3, "United We Stand", "众志成城", 3, 375, []), (4, "Ramming", "专注冲撞", 14, 1, []))
    yield "legion_skill_level", list(skill_levels())
