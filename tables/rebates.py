"""What recharging earns: the gifts, the rebates, the growth fund and the military supply."""
from awards import (BOOKS, DIAMOND, EXP_CARD, GEAR, ORANGE_IRON, PASSENGER, PURPLE_IRON, SILVER, TANK, TICKETS, award,
                    item, some)

PLAIN, CHOICE = 1, 2
SERVER_STOCK, LEFT_FOR_HIM, OWN_LIMIT, UNLIMITED = 1, 2, 3, 4


def rebate(tiers, choices=None):
    """The rows of a rebate: each pays for the dollars since the row before it, or offers its `choices` instead."""
    choices = choices or {}
    for place, (before, cash) in enumerate(zip([0] + tiers, tiers)):
        step = cash - before
        chest = item(8 if cash < 20 else 9 if cash < 200 else 27, 1 + place // 4)
        third = some(SILVER, 5000 * min(step, 1000)) if place % 2 == 0 else some(EXP_CARD, 10 * min(step, 1000))
        prize = choices.get(cash, [some(DIAMOND, 15 * step), chest, third])
        yield {"cash": cash, "type": CHOICE if cash in choices else PLAIN, "award": prize, "blank": []}


# The growth fund's diamonds, by commander level. Together they are eight times the price, as the fund's picture
# promises.
FUND = {1: 200, 10: 300, 20: 500, 25: 600, 30: 700, 35: 800, 40: 900, 45: 1000, 50: 1400, 60: 1600}

SUPPLY_RECHARGES = [60, 300, 600, 1200, 2000, 3000, 6000, 10000, 20000, 30000, 50000, 80000, 120000, 200000]

# By the kinds of rules/MilitarySupply.h: the view that the task leads to, its words, and each `arg` with its tickets.
TASKS = {
    1: (22, "Join the Battle of Leningrad!", "参加列宁格勒战役！", {2: 20}),
    2: (22, "Fight {} Classic Battles", "完成{}次经典战役", {5: 20, 15: 40}),
    3: (26, "Fight {} times in the Expedition", "远征战斗{}次", {10: 20, 30: 40}),
    4: (32, "Fight {} times for a mine", "矿场战斗{}次", {5: 20, 20: 40}),
    5: (50, "Clear Stage {} times", "通关关卡{}次", {10: 20, 50: 40, 150: 80}),
    6: (52, "Escort for your clan {} times", "完成{}次军团护送", {2: 20, 6: 40}),
    7: (54, "Attack the World Boss {} times", "对世界BOSS发起{}次攻击", {5: 20, 20: 40}),
    8: (54, "Reach top {} in World Boss Damage List!", "世界BOSS伤害榜进入前{}名！", {30: 100}),
}

# Each pack comes in three sizes: its name, the smallest one's price plus 1, and what that holds.
PACKS = [
    ("Silver Pack", "银币礼包", 30, [some(SILVER, 60000), item(7, 2)]),
    ("Vitality Pack", "体力礼包", 40, [item(1, 2), some(SILVER, 10000)]),
    ("Training Pack", "训练礼包", 50, [some(EXP_CARD, 100), some(SILVER, 20000)]),
    ("Research Pack", "科研礼包", 60, [some(BOOKS, 100), some(SILVER, 20000)]),
    ("Steel Pack", "钢材礼包", 80, [some(PURPLE_IRON, 20), some(ORANGE_IRON, 4)]),
    ("Recruit Pack", "招募礼包", 120, [item(3), item(10, 2)]),
]
SIZES = [("Small ", "小型", 1, LEFT_FOR_HIM, 2), ("Large ", "大型", 4, OWN_LIMIT, 2), ("Huge ", "巨型", 10, OWN_LIMIT, 1)]

SHOP = [
    (OWN_LIMIT, 1, 1500, award(PASSENGER, 10, 1)),
    (LEFT_FOR_HIM, 10, 10, item(1)),
    (LEFT_FOR_HIM, 5, 10, some(ORANGE_IRON, 5)),
    (UNLIMITED, 0, 15, some(SILVER, 20000)),
    (UNLIMITED, 0, 20, some(EXP_CARD, 30)),
    (UNLIMITED, 0, 25, some(BOOKS, 30)),
    (UNLIMITED, 0, 40, item(10)),
    (UNLIMITED, 0, 60, item(8, 3)),
    (UNLIMITED, 0, 100, item(9)),
    (UNLIMITED, 0, 150, item(5, 2)),
    (UNLIMITED, 0, 250, item(27)),
    (OWN_LIMIT, 1, 400, award(TANK, 119, 1)),
]


def numbered(rows):
    return [{"id": number, **row} for number, row in enumerate(rows, 1)]


def tasks():
    for kind, (view, english, chinese, steps) in TASKS.items():
        for arg, tickets in steps.items():
            yield {"type": kind, "arg": arg, "content": english.format(arg), "content_cn": chinese.format(arg),
                   "view_id": view, "award": [some(TICKETS, tickets), some(SILVER, 500 * tickets), some(EXP_CARD, tickets)]}


def packs():
    def pack(english, chinese, price, limit, num, prize):
        return {"title": english, "title_cn": chinese, "number": price, "shop_type": limit, "num": num, "award": prize,
                "blank": []}

    yield pack("Legend Pack", "传说礼包", 99, SERVER_STOCK, 30, [item(27), item(3), some(SILVER, 100000)])
    for size, size_cn, times, limit, num in SIZES:
        for name, name_cn, price, prize in PACKS:
            more = [{**one, "num": one["num"] * times} for one in prize]
            yield pack(size + name, size_cn + name_cn, price * times - 1, limit, num, more)
    yield pack("Marshal's Pack", "元帅礼包", 1999, OWN_LIMIT, 1, [item(16), item(27, 3), item(3, 3), item(4, 2)])


def derive():
    gift = [award(TANK, 49, 1), award(GEAR, 33, 1), some(DIAMOND, 300), some(SILVER, 200000)]
    yield "first_pay", [{"id": 1, "award": gift}]
    yield "single_recharge", [{"id": 1, "amount": 14.99, "award": [award(TANK, 100, 1)]}]
    choices = {30: [award(TANK, 37, 1), award(GEAR, 25, 1)], 100: [award(GEAR, 37, 1), award(GEAR, 39, 1)],
               300: [award(TANK, 52, 1), award(PASSENGER, 5, 1)]}
    yield "total_pay", list(rebate([5, 15, 30, 50, 100, 200, 300, 500], choices))
    yield "pay_rebate", list(rebate([2, 5, 10, 20, 35, 50, 100, 150, 250, 400, 600, 900, 1300, 1800, 2400]))
    yield "pay_rebate_new", list(rebate([6, 30, 60, 100, 200, 300, 500, 1000, 2000, 3000, 5000, 10000, 20000, 30000, 50000]))
    yield "up_fund", [{"level": level, "diamond": diamond, "title_icon": level} for level, diamond in FUND.items()]

    yield "military_supply_login", [
        {"day": day, "award": [some(DIAMOND, 20 * day), some(BOOKS, 20 * day), some(EXP_CARD, 30 * day), some(TICKETS, 50)]}
        for day in range(1, 6)]
    yield "military_supply_recharge", numbered(
        {"diamond": diamonds, "blank": [],
         "award": [some(TICKETS, max(30, (diamonds - before) // 10)), item(9 if diamonds < 3000 else 27),
                   some(SILVER, 100 * min(diamonds - before, 9000))]}
        for before, diamonds in zip([0] + SUPPLY_RECHARGES, SUPPLY_RECHARGES))
    yield "military_supply_task", numbered(tasks())
    yield "military_supply_discount", numbered(packs())
    yield "military_supply_shop", numbered(
        {"shop_type": limit, "num": num, "number": price, "award": [prize]} for limit, num, price, prize in SHOP)
    yield "military_supply_drop", numbered(
        {"min_id": low, "max_id": high, "num": num, "weight": 30}
        for low, high, num in [(1, 50, 1), (51, 200, 3), (200, 999, 5)])
