"""The tables of the special events: offers for those who recharge, the market and the tavern, draws, sharing, war aid."""
from awards import (BLUE_IRON, BOOKS, DIAMOND, ENERGY, EXP_CARD, GEAR, GEAR_FRAGMENT, ITEM, MATERIAL, ORANGE_IRON,
                    PASSENGER, PURPLE_IRON, SILVER, SOUL, SOUL_FRAGMENT, TANK, WHISKY, awards, by_rank, rows,
                    with_columns)


def tens(name, values):
    return {f"{name}{step}": value for step, value in enumerate(values, 1)}


def offers():
    yield "recharge_bonus", rows("day price old_price award", [
        (96, 200, (EXP_CARD, 0, 200)), (144, 300, (ITEM, 10, 10)), (240, 500, (ORANGE_IRON, 0, 50)),
        (384, 800, (BOOKS, 0, 2000)), (480, 1000, (ITEM, 9, 10)), (720, 1500, (MATERIAL, 0, 20000)), (1, 24000, (GEAR, 41, 1))])
    yield "recharge_doyen", rows("rank amount award", [
        (amount, [(SOUL, max(5 - place // 2, 3), 1), (SOUL_FRAGMENT, 0, 2000 * (10 - place)), (ITEM, 9, 10 - place)])
        for place, amount in enumerate([499.0, 160.0, 80.0, 14.0] + [1.5] * 6)])
    yield "all_recharge", rows("id num all_award recharge_award", [
        (num, (SILVER, 0, 200 * num), [(ORANGE_IRON, 0, num // 20), (EXP_CARD, 0, num // 5)])
        for num in (100, 300, 500, 1000, 1500, 2000, 3000, 4000, 5000)])
    yield "grouppurchase", with_columns(rows("id title title_cn shop_type vip_limit number award", [
        ("Welcome Back Pack", "老兵回归礼包", 2, 0, 100, [(ITEM, 1, 5), (SILVER, 0, 200000)]),
        ("Platoon Pack", "排级团购礼包", 2, 1, 288, [(ITEM, 10, 10), (EXP_CARD, 0, 300)]),
        ("Company Pack", "连级团购礼包", 2, 1, 588, [(ITEM, 9, 5), (BOOKS, 0, 1500)]),
        ("Battalion Pack", "营级团购礼包", 2, 1, 888, [(ORANGE_IRON, 0, 100), (MATERIAL, 0, 10000)]),
        *((f"VIP {level} Welfare Pack", f"VIP{level}福利礼包", 3, level, price,
           [(ORANGE_IRON, 0, price // 6), (ITEM, 27, level // 2)])
          for level, price in zip(range(2, 13, 2), (388, 688, 1288, 1888, 2888, 3888)))]), num=1)
    yield "discount", with_columns(rows("id expend award discount", [
        ((DIAMOND, 0, price), (GEAR, piece, 1), 5 if piece < 37 else 6)
        for piece, price in enumerate((3000, 3000, 3600, 3600, 7200, 7200, 9600, 9600), 33)]), limit_num=0, blank=[])
    yield "spring_festival", rows("idx product_id price gem div name name_cn award", [
        (f"diamond{gem}", price, gem, 2, f"New Year {english}", f"新春{chinese}",
         [(ORANGE_IRON, 0, gem // 12), (SILVER, 0, 500 * gem)])
        for gem, price, english, chinese in ((60, 0.99, "Parcel", "包裹"), (300, 4.99, "Crate", "补给箱"),
                                             (900, 14.99, "Truck", "补给车"), (1800, 29.99, "Convoy", "补给车队"))])
    yield "pay_everyday", [
        {"cash": cash, "award": awards((ITEM, 1, step), (ITEM, 10, 2 * step), (EXP_CARD, 0, 3 * cash),
                                       (ORANGE_IRON, 0, cash // 2), (MATERIAL, 0, 50 * cash))}
                                       for step, cash in enumerate((6, 36, 98, 110), 1)]
    yield "kelubo_treasury", rows("id cash num combination up",
                                  [(cash, cash * 3 // 2, cash * 15, 150) for cash in (120, 426, 2000)])


def market():
    lots = [(ITEM, 1, 2, DIAMOND, 40), (ITEM, 10, 5, DIAMOND, 140), (ITEM, 9, 1, PURPLE_IRON, 60),
            (ITEM, 18, 3, BLUE_IRON, 120), (ITEM, 27, 1, ORANGE_IRON, 80), (ENERGY, 0, 50, BLUE_IRON, 100),
            (EXP_CARD, 0, 100, PURPLE_IRON, 40), (TANK, 25, 1, DIAMOND, 1200)]
    yield "market", rows("id weight award original discount coin", [
        (4 if kind == TANK else weight, (kind, which, count), price, discount, coin)
        for kind, which, count, coin, price in lots for discount, weight in ((0.8, 16), (0.75, 10), (0.7, 6))], first=130)


def tavern():
    ordinary = [(40, (ITEM, 10, 10)), (10, (ITEM, 27, 1)), (10, (GEAR, 21, 1)), (8, (ITEM, 4, 1)), (60, (SILVER, 0, 800000)),
                (10, (GEAR, 22, 1)), (10, (GEAR, 23, 1)), (60, (ITEM, 5, 2)), (25, (ITEM, 9, 5)), (60, (EXP_CARD, 0, 50)),
                (60, (BOOKS, 0, 40)), (2, (ITEM, 16, 1))]
    supreme = [(40, (ITEM, 4, 1)), (2, (GEAR, 34, 1)), (2, (GEAR, 36, 1)), (70, (SILVER, 0, 2000000)), (50, (MATERIAL, 0, 200)),
               (30, (MATERIAL, 0, 500)), (70, (EXP_CARD, 0, 80)), (2, (GEAR, 33, 1)), (60, (BOOKS, 0, 40)), (25, (GEAR, 24, 1)),
               (50, (ITEM, 9, 8)), (50, (SILVER, 0, 1000000))]
    yield "pub", (with_columns(rows("id weight award", ordinary, first=100), type=1)
                  + with_columns(rows("id weight award", supreme, first=200), type=2))
    steps = {10: (SILVER, 0, 1000000), 20: (ITEM, 4, 1), 40: (MATERIAL, 0, 10000), 60: (ORANGE_IRON, 0, 100),
             100: (GEAR, 38, 1), 150: (GEAR, 39, 1), 200: (GEAR, 37, 1), 300: (GEAR, 40, 1)}
    yield "pub_achieve", [{"times": times, "award": awards(prize)} for times, prize in steps.items()]
    orange = (300, 260, 220, 200, 180, 160, 150, 140, 130, 120, 110, 100, 95, 90, 80, 70, 60, 50, 40, 30)
    yield "pub_rank", by_rank([(ORANGE_IRON, 0, count) for count in orange] + [(PURPLE_IRON, 0, count)
                                                                               for count in range(100, 50, -5)])


def iron_mine():
    odds = tens("weight", (1000, 950, 900, 800, 720, 680, 550, 500, 500, 500))
    prices = [[price] + [price << step for step in range(9)] for price in (6, 36, 150)]
    prices[1][-1] = 6144
    yield "iron_mine_double", [{"id": shaft} | tens("price", row) | odds for shaft, row in enumerate(prices, 1)]
    yields = ((1, 8, 7, 8, 15, 20, 20, 18, 6, 4), (1, 5, 5, 8, 10, 12, 18, 20, 20, 10), (1, 5, 5, 8, 10, 10, 18, 20, 20, 12))
    yield "iron_mine_dig", [{"id": shaft, "price": prices[shaft - 1][0]} | tens("weight", row)
                            for shaft, row in enumerate(yields, 1)]


def lucky_cat():
    def bands(need, most):
        if need == 88:
            return 169, 288, 126, 168, 120, 125
        low, middle, high = (need + (most - need) * percent // 100 for percent in (16, 19, 40))
        return high + 1, most, middle + 1, high, low, middle
    yield "lucky_cat", rows("id need_diamond max_diamond vip_level min_1 max_1 min_2 max_2 min_3 max_3", [
        (need, most, level, *bands(need, most)) for need, most, level in zip(
            (88, 288, 888, 2088, 5088, 10888, 20888, 40888), (288, 688, 1888, 4888, 9888, 18888, 38888, 78888),
            (0, 0, 0, 0, 0, 5, 7, 10))])


def head_treasure():
    def pool(kind, pieces, weights):
        common = [(ITEM, 1, 1), (ITEM, 10, 1), (ITEM, 18, 1), (ITEM, 7, 1), (SILVER, 0, 20000), (WHISKY, 0, 100),
                  (BOOKS, 0, 20), (EXP_CARD, 0, 15), (MATERIAL, 0, 200), (SILVER, 0, 50000), (WHISKY, 0, 200),
                  (BOOKS, 0, 50), (EXP_CARD, 0, 40), (MATERIAL, 0, 500), (ITEM, 6, 1), (ITEM, 19, 1),
                  (GEAR_FRAGMENT, 33, 1), (GEAR_FRAGMENT, 34, 1)]
        prizes = [(what, which, count * kind) for what, which, count in common[:20 - len(pieces)]]
        return [(kind, *line) for line in zip(weights, prizes + [(GEAR, piece, 1) for piece in pieces], strict=True)]
    weights = [100] * 2 + [60] * 7 + [40] * 5 + [25] * 2 + [18] * 2 + [5, 1]
    yield "head_treasure", with_columns(rows("id type weight award",
                                             pool(3, (33, 37), weights) + pool(2, (29, 34), weights) + pool(
        1, (21, 22, 23, 24), [100] * 4 + [70] * 5 + [40] * 5 + [25] * 2 + [5, 5, 4, 4])), blank=[])


def earth_soul():
    yield "earth_soul_award", rows("id weight award", [
        (10, (ITEM, 1, 1)), (1, (ITEM, 1, 2)), (10, (EXP_CARD, 0, 5)), (2, (EXP_CARD, 0, 15)), (10, (BOOKS, 0, 8)),
        (8, (BOOKS, 0, 15)), (5, (BOOKS, 0, 20)), (10, (SILVER, 0, 10000)), (8, (SILVER, 0, 20000)),
        (5, (SILVER, 0, 50000)), (10, (WHISKY, 0, 100)), (5, (WHISKY, 0, 200)), (10, (ITEM, 18, 1)), (2, (ITEM, 19, 1))])
    yield "earth_soul_achieve", rows("id times award", [
        (times, [(BOOKS, 0, books), (MATERIAL, 0, material)]) for times, books, material in (
            (100, 600, 10000), (200, 800, 12000), (500, 2700, 20000), (1000, 4500, 50000), (2000, 12000, 100000),
            (4000, 24000, 150000), (7000, 45000, 200000), (10000, 50000, 300000))])
    yield "earth_soul_rank", by_rank((SOUL_FRAGMENT, 0, count)
                                     for count in (30000, 20000, 15000, 12500, 10000, *range(8500, 1000, -500)))


def elite_recruitment():
    yield "mid_autumn", rows("id times award", [
        (times, (PASSENGER, 26 if times <= 20 else 27, count))
        for times, count in zip((5, 10, 20, 50, 100, 200, 500, 700, 1000), (1, 3, 4, 5, 8, 16, 48, 50, 60))])


def treasure_hunt():
    common = [(SILVER, 0, 50000), (EXP_CARD, 0, 30), (BOOKS, 0, 40), (WHISKY, 0, 200), (MATERIAL, 0, 300), (ITEM, 1, 1),
              (ITEM, 18, 2)]
    yield "search_treasure", with_columns(rows("id weight is_send award", [
        *((800, 0, prize) for prize in common), (160, 0, (GEAR_FRAGMENT, 37, 1)), (160, 0, (GEAR_FRAGMENT, 38, 1)),
        (160, 0, (GEAR_FRAGMENT, 39, 1)),
        *((1, 1, (GEAR, piece, 1)) for piece in (37, 38, 39)), (400, 0, (ORANGE_IRON, 0, 5))]), blank=[])
    yield "search_treasure_rank", with_columns(by_rank([[(GEAR, 40, 1), (ORANGE_IRON, 0, 200)]] + [
        [(GEAR_FRAGMENT, 40, 30 - 25 * step // 18), (ORANGE_IRON, 0, 180 - 160 * step // 18)] for step in range(19)]), blank=[])
    yield "search_treasure_times", rows("ID times award", [
        (times, [(GEAR_FRAGMENT, 37, times // 10) if times < 500 else (GEAR, 37, 1), (ORANGE_IRON, 0, times // 2),
                 (BOOKS, 0, books)])
        for times, books in zip((20, 50, 100, 200, 500, 800, 1200), (1000, 2000, 4000, 7000, 14000, 20000, 30000))])


def sharing():
    feats = [(45, 100, "Reach level 45", "reached level 45", "升到45级"),
             (0, 100, "Obtain a Legendary tank", "obtained a Legendary tank", "获得首辆传说战车"),
             (800000, 100, "Reach 800,000 BR", "reached 800,000 BR", "战力达到80万"),
             (300, 200, "Enter the Arena's top 300", "entered the Arena's top 300", "打进竞技场前300名"),
             (514, 200, "Clear checkpoint 36-15", "cleared checkpoint 36-15", "通关战役36-15"),
             (250, 300, "Clear floor 250 of the Gold Bunker", "cleared floor 250 of the Gold Bunker", "通关黄金地堡第250层")]
    yield "achieve_share", with_columns(rows("id sort type arg title title_cn desc desc_cn message message_cn award", [
        (kind, kind, arg, title, chinese, f"Congratulations! You have {done}.", f"恭喜您{chinese}！",
         f"I have {done} in Steel Column!", f"我在《钢铁纵队》中{chinese}！", (DIAMOND, 0, diamonds))
        for kind, (arg, diamonds, title, done, chinese) in enumerate(feats, 1)]), blank=[])


def war_aid():
    yield "war_aid_rank", rows("id award", [[(kind, 0, unit * (20 - place))]
                                            for kind, unit in ((ORANGE_IRON, 15), (MATERIAL, 2000), (BOOKS, 500))
                                            for place in range(20)])


def derive():
    for event in offers, market, tavern, iron_mine, lucky_cat, head_treasure, earth_soul, elite_recruitment, treasure_hunt, sharing, war_aid:
        yield from event()
