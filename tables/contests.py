"""Events and modes whose screens this project doesn't have: the enemy camp, the gold bunker, the group battles, the
contests of fight power and of the olympics, the sale and what reputation buys. The local server reads only the tables
of the group battles."""
from awards import (BOOKS, DIAMOND, EXP_CARD, GEAR, GEAR_FRAGMENT, ITEM, MATERIAL, ORANGE_IRON, PER_LEVEL, PURPLE_IRON,
                    REPUTATION, SILVER, SOUL_FRAGMENT, TANK, awards, by_rank, rows, with_columns)


def squad(number):
    return {f"monster{slot}": 6 * (number - 1) + slot for slot in range(1, 7)}


def enemy_camp():
    silver = 1500, 3375, 5400, 5800, 6400
    small = [*((SILVER, PER_LEVEL, count) for count in silver),
             *((kind, 0, count) for kind in (BOOKS, EXP_CARD) for count in range(10, 51, 10)),
             *((PURPLE_IRON, 0, count) for count in range(4, 9))]
    large = [*((SILVER, PER_LEVEL, 4 * count) for count in silver), *((ORANGE_IRON, 0, count) for count in range(4, 9)),
             *((SOUL_FRAGMENT, 0, count) for count in range(600, 1001, 100)),
             *((MATERIAL, 0, count) for count in range(200, 601, 100))]
    yield "beat_enemy", rows("id type weight point_min point_max award",
                             [(1, 50, 2, 4, prize) for prize in small] + [(2, 50, 8, 16, prize) for prize in large])
    yield "beat_enemy_chest", rows("id point award", [
        (138, [(ITEM, 4, 5), (PURPLE_IRON, 0, 400), (ORANGE_IRON, 0, 100)]),
        (288, [(EXP_CARD, 0, 3000), (PURPLE_IRON, 0, 600), (ORANGE_IRON, 0, 200)]),
        (588, [(ORANGE_IRON, 0, 300), (MATERIAL, 0, 10000), (SOUL_FRAGMENT, 0, 10000)]),
        (1188, [(ORANGE_IRON, 0, 600), (MATERIAL, 0, 15000), (SOUL_FRAGMENT, 0, 20000)]),
        (2588, [(ORANGE_IRON, 0, 1000), (MATERIAL, 0, 25000), (SOUL_FRAGMENT, 0, 30000)]),
        (4088, [(ORANGE_IRON, 0, 1200), (SOUL_FRAGMENT, 0, 50000), (GEAR_FRAGMENT, 50, 20)]),
        (6588, [(ORANGE_IRON, 0, 1500), (ITEM, 31, 3), (GEAR_FRAGMENT, 50, 20)]),
        (9388, [(ORANGE_IRON, 0, 1800), (ITEM, 32, 2), (GEAR_FRAGMENT, 52, 20)]),
        (12888, [(ORANGE_IRON, 0, 2000), (ITEM, 32, 3), (GEAR_FRAGMENT, 52, 20)]),
        (25888, [(REPUTATION, 0, 100000), (ITEM, 32, 7), (GEAR_FRAGMENT, 51, 20)]),
        (55888, [(REPUTATION, 0, 300000), (ITEM, 32, 20), (GEAR_FRAGMENT, 51, 20)]),
        (108888, [(REPUTATION, 0, 500000), (ITEM, 33, 5), (GEAR, 49, 1)])])
    irons = 300, 260, 220, 200, 180, 160, 150, 140, 130, 120, 110, 100, 95, 90, 80, 70, 60, 50, 40, 30
    yield "beat_enemy_rank", by_rank((ORANGE_IRON, 0, iron) for iron in irons)


# The guards of the gold bunker. Each holds fifty checkpoints.
GUARDS = [("Gate Watch", "大门哨卫"), ("Tunnel Patrol", "坑道巡逻队"), ("Vault Guard", "金库卫队"),
          ("Terminator Guard", "终结者卫队"), ("Elite Terminator Guard", "精英终结者卫队"), ("Last Guard", "最后的卫队")]


def bunker_checkpoint(number):
    depth = (number - 1) // 50
    english, chinese = GUARDS[depth]
    return {"checkpoint_id": number, "name": f"{number}.{english}", "name_cn": f"{number}.{chinese}",
            "level": max(50, 50 + (number - 2) // 4), "icon": "1356"[number % 4], "bg_icon_id": min(depth + 1, 5),
            **squad(number),
            "award": awards((SILVER, 0, 1000 * (depth + 1))), "first_award": awards((MATERIAL, 0, 300 * (depth + 1))),
            "daily_award": awards((MATERIAL, 0, 28 + 2 * number)), "blank": []}


def bunker_chest(number):
    if items := {50: [7], 100: [19, 7], 150: [7], 200: [20, 6], 250: [6], 300: [20, 6]}.get(number):
        return [*((ITEM, which, 1) for which in items), (EXP_CARD, 0, 10)]
    alloys = [(ITEM, 18 if number < 150 else 19, 1)] if number % 20 == 0 else []
    return [*alloys, (SILVER, 0, 20000), (EXP_CARD, 0, 5)]


def gold_bunker():
    yield "gold_bunker_checkpoint", [bunker_checkpoint(number) for number in range(1, 301)]
    yield "gold_bunker_chest", [{"checkpoint_id": number, "award": awards(*bunker_chest(number)), "blank": []}
                                for number in range(10, 301, 10)]


GROUP_LEVELS = [level for level in range(30, 131, 20) for _ in range(3)] + list(range(140, 243, 6))


def group_battles():
    yield "group_battles_scene", rows("scene_id name name_cn level award_1 award_2 award_3", [
        ("The Border Posts", "边境哨所", 30, (EXP_CARD, 0, 15), (BOOKS, 0, 6), (ITEM, 6, 1)),
        ("The River Crossing", "强渡大河", 30, (ITEM, 9, 4), (EXP_CARD, 0, 10), (EXP_CARD, 0, 30)),
        ("The Desert Road", "沙漠公路", 50, (MATERIAL, 0, 150), (ITEM, 27, 2), (ITEM, 20, 1)),
        ("The Winter Line", "冬季防线", 70, (EXP_CARD, 0, 60), (MATERIAL, 0, 200), (SOUL_FRAGMENT, 0, 300)),
        ("The Steel Works", "钢铁工厂", 90, (BOOKS, 0, 100), (EXP_CARD, 0, 200), (REPUTATION, 0, 500)),
        ("The Citadel", "最后的要塞", 110, (SOUL_FRAGMENT, 0, 400), (ITEM, 60, 10), (REPUTATION, 0, 800))])
    yield "group_battles_checkpoint", [
        {"id": before + 1, "scene_id": before // 6 + 1, "checkpoint_id": (place := before % 6 + 1),
         "name": f"Battle Group {place}", "name_cn": f"第{place}战斗群", "level": level, **squad(before + 1)}
        for before, level in enumerate(GROUP_LEVELS)]


def fight_power():
    yield "fightpower_award", rows("id fightpower award", [
        (power, [alloys, iron, (DIAMOND, 0, 1000)]) for power, alloys, iron in [
            (600000, (ITEM, 22, 2), (ORANGE_IRON, 0, 300)), (550000, (ITEM, 22, 1), (ORANGE_IRON, 0, 200)),
            (500000, (ITEM, 21, 3), (ORANGE_IRON, 0, 150)), (450000, (ITEM, 21, 3), (ORANGE_IRON, 0, 100)),
            (400000, (ITEM, 21, 2), (PURPLE_IRON, 0, 150)), (350000, (ITEM, 21, 2), (PURPLE_IRON, 0, 100)),
            (200000, (ITEM, 21, 1), (PURPLE_IRON, 0, 100))]])
    prizes = [(TANK, kind, 1) for kind in (83, 83, 50, 90, 81, 43)] + [(ITEM, 20, count) for count in (5, 5, 3, 3)]
    irons = [(ORANGE_IRON, 0, count) for count in (500, 300, 200, 200, 150, 150, 100, 100)] + [(PURPLE_IRON, 0, 100)] * 2
    cards = [(EXP_CARD, 0, count) for count in (10000, 8000, 7000, 6000, 5000, 4000, 3000, 2000, 1500, 1000)]
    yield "fightpower_ranking_award", with_columns(by_rank(map(list, zip(prizes, irons, cards, strict=True))), blank=[])


def olympic_prize(rank):
    iron = 360 + 20 * (20 - rank) if rank < 20 else 460 - 5 * rank if rank <= 40 else 340 - 2 * rank
    reputation = next(count for last, count in [(3, 300000), (10, 200000), (25, 150000), (30, 120000), (50, 100000)]
                      if rank <= last)
    return [(ORANGE_IRON, 0, iron), (REPUTATION, 0, reputation), (ITEM, 31, 2)]


def olympics():
    yield "junaohui_rank", rows("id min_rank max_rank award", [(rank, rank, olympic_prize(rank)) for rank in range(1, 51)])
    limited = [(2, 240, 500, (ORANGE_IRON, 0, 100)), (2, 400, 500, (MATERIAL, 0, 20000)),
               (2, 1000, 500, (SOUL_FRAGMENT, 0, 100000)), (3, 3600, 300, (ITEM, 31, 2)), (3, 14000, 200, (ITEM, 32, 2)),
               (3, 56000, 50, (ITEM, 33, 2)), (3, 6000, 200, (REPUTATION, 0, 100000))]
    unlimited = [(180, (ORANGE_IRON, 0, 50)), (240, (MATERIAL, 0, 10000)), (140, (SOUL_FRAGMENT, 0, 10000)),
                 (1950, (ITEM, 31, 1)), (360, (REPUTATION, 0, 5000)), (5, (EXP_CARD, 0, 200)), (45, (ITEM, 4, 1))]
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
