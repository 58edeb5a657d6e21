"""Events and modes whose screens come with packages of their own: the enemy camp, the gold bunker, the group battles, the
contests of fight power and of the olympics, the sale and what reputation buys."""
from specials import (BOOKS, DIAMOND, EQUIP, EXP_CARD, FRAGMENT, ITEM, MATERIAL, ORANGE, PURPLE, SILVER, SOUL_FRAGMENT, TANK,
                      by_rank, rows, with_columns)
from vip import awards

REPUTATION = 28
PER_LEVEL = 1  # as the id of silver


def some(kind, count):
    return kind, 0, count


def item(which, count=1):
    return ITEM, which, count


def squad(number):
    return {f"monster{slot}": 6 * (number - 1) + slot for slot in range(1, 7)}


def enemy_camp():
    silver = 1500, 3375, 5400, 5800, 6400
    small = [*((SILVER, PER_LEVEL, count) for count in silver),
             *(some(kind, count) for kind in (BOOKS, EXP_CARD) for count in range(10, 51, 10)),
             *(some(PURPLE, count) for count in range(4, 9))]
    large = [*((SILVER, PER_LEVEL, 4 * count) for count in silver), *(some(ORANGE, count) for count in range(4, 9)),
             *(some(SOUL_FRAGMENT, count) for count in range(600, 1001, 100)),
             *(some(MATERIAL, count) for count in range(200, 601, 100))]
    yield "beat_enemy", rows("id type weight point_min point_max award",
                             [(1, 50, 2, 4, prize) for prize in small] + [(2, 50, 8, 16, prize) for prize in large])
    yield "beat_enemy_chest", rows("id point award", [
        (138, [item(4, 5), some(PURPLE, 400), some(ORANGE, 100)]),
        (288, [some(EXP_CARD, 3000), some(PURPLE, 600), some(ORANGE, 200)]),
        (588, [some(ORANGE, 300), some(MATERIAL, 10000), some(SOUL_FRAGMENT, 10000)]),
        (1188, [some(ORANGE, 600), some(MATERIAL, 15000), some(SOUL_FRAGMENT, 20000)]),
        (2588, [some(ORANGE, 1000), some(MATERIAL, 25000), some(SOUL_FRAGMENT, 30000)]),
        (4088, [some(ORANGE, 1200), some(SOUL_FRAGMENT, 50000), (FRAGMENT, 50, 20)]),
        (6588, [some(ORANGE, 1500), item(31, 3), (FRAGMENT, 50, 20)]),
        (9388, [some(ORANGE, 1800), item(32, 2), (FRAGMENT, 52, 20)]),
        (12888, [some(ORANGE, 2000), item(32, 3), (FRAGMENT, 52, 20)]),
        (25888, [some(REPUTATION, 100000), item(32, 7), (FRAGMENT, 51, 20)]),
        (55888, [some(REPUTATION, 300000), item(32, 20), (FRAGMENT, 51, 20)]),
        (108888, [some(REPUTATION, 500000), item(33, 5), (EQUIP, 49, 1)])])
    irons = 300, 260, 220, 200, 180, 160, 150, 140, 130, 120, 110, 100, 95, 90, 80, 70, 60, 50, 40, 30
    yield "beat_enemy_rank", by_rank(some(ORANGE, iron) for iron in irons)


# Each holds fifty checkpoints.
GUARDS = [("Gate Watch", "大门哨卫"), ("Tunnel Patrol", "坑道巡逻队"), ("Vault Guard", "金库卫队"),
          ("Terminator Guard", "终结者卫队"), ("Elite Terminator Guard", "精英终结者卫队"), ("Last Guard", "最后的卫队")]


def bunker_checkpoint(number):
    depth = (number - 1) // 50
    english, chinese = GUARDS[depth]
    return {"checkpoint_id": number, "name": f"{number}.{english}", "name_cn": f"{number}.{chinese}",
            "level": max(50, 50 + (number - 2) // 4), "icon": "1356"[number % 4], "bg_icon_id": min(depth + 1, 5), **squad(number),
            "award": awards(some(SILVER, 1000 * (depth + 1))), "first_award": awards(some(MATERIAL, 300 * (depth + 1))),
            "daily_award": awards(some(MATERIAL, 28 + 2 * number)), "blank": []}


def bunker_chest(number):
    if items := {50: [7], 100: [19, 7], 150: [7], 200: [20, 6], 250: [6], 300: [20, 6]}.get(number):
        return [*map(item, items), some(EXP_CARD, 10)]
    alloys = [item(18 if number < 150 else 19)] if number % 20 == 0 else []
    return [*alloys, some(SILVER, 20000), some(EXP_CARD, 5)]


def gold_bunker():
    yield "gold_bunker_checkpoint", [bunker_checkpoint(number) for number in range(1, 301)]
    yield "gold_bunker_chest", [{"checkpoint_id": number, "award": awards(*bunker_chest(number)), "blank": []}
                                for number in range(10, 301, 10)]


GROUP_LEVELS = [level for level in range(30, 131, 20) for _ in range(3)] + list(range(140, 243, 6))


def group_battles():
    yield "group_battles_scene", rows("scene_id name name_cn level award_1 award_2 award_3", [
        ("The Border Posts", "边境哨所", 30, some(EXP_CARD, 15), some(BOOKS, 6), item(6)),
        ("The River Crossing", "强渡大河", 30, item(9, 4), some(EXP_CARD, 10), some(EXP_CARD, 30)),
        ("The Desert Road", "沙漠公路", 50, some(MATERIAL, 150), item(27, 2), item(20)),
        ("The Winter Line", "冬季防线", 70, some(EXP_CARD, 60), some(MATERIAL, 200), some(SOUL_FRAGMENT, 300)),
        ("The Steel Works", "钢铁工厂", 90, some(BOOKS, 100), some(EXP_CARD, 200), some(REPUTATION, 500)),
        ("The Citadel", "最后的要塞", 110, some(SOUL_FRAGMENT, 400), item(60, 10), some(REPUTATION, 800))])
    yield "group_battles_checkpoint", [
        {"id": before + 1, "scene_id": before // 6 + 1, "checkpoint_id": (place := before % 6 + 1),
         "name": f"Battle Group {place}", "name_cn": f"第{place}战斗群", "level": level, **squad(before + 1)}
        for before, level in enumerate(GROUP_LEVELS)]


def fight_power():
    yield "fightpower_award", rows("id fightpower award", [
        (power, [alloys, iron, some(DIAMOND, 1000)]) for power, alloys, iron in [
            (600000, item(22, 2), some(ORANGE, 300)), (550000, item(22), some(ORANGE, 200)),
            (500000, item(21, 3), some(ORANGE, 150)), (450000, item(21, 3), some(ORANGE, 100)),
            (400000, item(21, 2), some(PURPLE, 150)), (350000, item(21, 2), some(PURPLE, 100)),
            (200000, item(21), some(PURPLE, 100))]])
    prizes = [(TANK, kind, 1) for kind in (83, 83, 50, 90, 81, 43)] + [item(20, count) for count in (5, 5, 3, 3)]
    irons = [some(ORANGE, count) for count in (500, 300, 200, 200, 150, 150, 100, 100)] + [some(PURPLE, 100)] * 2
    cards = [some(EXP_CARD, count) for count in (10000, 8000, 7000, 6000, 5000, 4000, 3000, 2000, 1500, 1000)]
    yield "fightpower_ranking_award", with_columns(by_rank(map(list, zip(prizes, irons, cards, strict=True))), blank=[])


def olympic_prize(rank):
    iron = 360 + 20 * (20 - rank) if rank < 20 else 460 - 5 * rank if rank <= 40 else 340 - 2 * rank
    reputation = next(count for last, count in [(3, 300000), (10, 200000), (25, 150000), (30, 120000), (50, 100000)]
                      if rank <= last)
    return [some(ORANGE, iron), some(REPUTATION, reputation), item(31, 2)]


def olympics():
    yield "junaohui_rank", rows("id min_rank max_rank award", [(rank, rank, olympic_prize(rank)) for rank in range(1, 51)])
    limited = [(2, 240, 500, some(ORANGE, 100)), (2, 400, 500, some(MATERIAL, 20000)),
               (2, 1000, 500, some(SOUL_FRAGMENT, 100000)), (3, 3600, 300, item(31, 2)), (3, 14000, 200, item(32, 2)),
               (3, 56000, 50, item(33, 2)), (3, 6000, 200, some(REPUTATION, 100000))]
    unlimited = [(180, some(ORANGE, 50)), (240, some(MATERIAL, 10000)), (140, some(SOUL_FRAGMENT, 10000)), (1950, item(31)),
                 (360, some(REPUTATION, 5000)), (5, some(EXP_CARD, 200)), (45, item(4))]
    yield "junaohui_shop", rows("id shop_type pay_limit number num award",
                                [(1, *good) for good in limited] + [(3, 0, price, 0, good) for price, good in unlimited])


def sales():
    tanks = rows("id award old_price price", [((TANK, 98, 1), 4000, 2800), ((TANK, 96, 1), 4200, 2940)])
    yield "limit_time_sale", with_columns(tanks, type=8, discount=7.0, every_num=1, total_num=80, blank=[])
    yield "overawe", with_columns(rows("type diamond reputation", [(100, 1000), (400, 3000), (2000, 10000)]), blank=[])
    yield "reputation_tank", rows("id sort tank_id reputation orange_iron", [(1, 114, 800000, 5000), (2, 115, 1000000, 5500)])


def derive():
    for event in enemy_camp, gold_bunker, group_battles, fight_power, olympics, sales:
        yield from event()
