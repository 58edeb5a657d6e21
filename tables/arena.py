"""The arena, the cross-server war and the greatest race: what they pay, and what their shops sell."""
from awards import (BLUE_IRON, BOOKS, DIAMOND, ENERGY, EXP_CARD, GEAR, ITEM, ORANGE_IRON, PRESTIGE, PURPLE_IRON, SILVER,
                    award)
from written import table

# The arena's nightly pay, by bands of places: the band's last place (-1: all others), steel, diamonds, prestige.
BANDS = [(1, 25, 300, 3500), (2, 22, 260, 3000), (3, 20, 240, 2500), (5, 18, 200, 2200), (10, 16, 150, 2000),
         (20, 14, 120, 1800), (30, 12, 100, 1500), (50, 9, 90, 1200), (70, 7, 80, 1000), (100, 5, 70, 900),
         (300, 3, 60, 800), (1000, 15, 50, 600), (3000, 10, 40, 500), (10000, 8, 30, 400), (-1, 5, 20, 300)]
# The diamonds for a new best place in the arena, which the server doesn't pay so far: the band's last place, the places
# to climb (`promote`), diamonds.
RECORDS = [(20, 1, 50), (50, 1, 25), (100, 1, 10), (300, 10, 10), (1000, 20, 5), (3000, 100, 5), (10000, 200, 5),
           (20000, 500, 2)]
# The arena's shop: cost, award, whether the offer is limited, label.
GOODS = [(800, GEAR, 13, 1, True, "Pioneer - QF 2-pdr Tank Gun"), (500, GEAR, 14, 1, True, "Pioneer - HE Shell Mk.XII"),
         (500, GEAR, 15, 1, True, "Pioneer - 55mm Steel Armor"), (800, GEAR, 16, 1, True, "Pioneer - AEC-A190 Engine"),
         (1200, GEAR, 9, 1, False, "T9 Anti-tank Gun"), (800, GEAR, 10, 1, False, "APSV Mk.2 HE Shell"),
         (800, GEAR, 11, 1, False, "Matilda Armor Mk.IIA"), (4800, GEAR, 25, 1, False, "88mm KwK36 Anti-tank Gun"),
         (3600, GEAR, 26, 1, False, "28-pdr HE Shell"), (3600, GEAR, 27, 1, False, "RHA Armor"),
         (4000, GEAR, 28, 1, False, "Maybach HL120 TR"), (24000, GEAR, 33, 1, True, "122mm D-25M L/43 Anti-tank Gun"),
         (18000, GEAR, 34, 1, True, "APCR Shell"), (18000, GEAR, 35, 1, True, "Black Prince Compound Armor"),
         (20000, GEAR, 36, 1, True, "Rolls-Royce Meteor Engine"), (200, ITEM, 9, 1, False, "Rare Chest"),
         (100, ITEM, 8, 1, False, "Epic Chest"), (200, EXP_CARD, 0, 20, False, "Tank XP Card"),
         (900, EXP_CARD, 0, 100, False, "Tank XP Card"), (120, BOOKS, 0, 10, False, "Tech Blueprints"),
         (1000, BOOKS, 0, 100, False, "Tech Blueprints")]
# The arena's box for five wins, from which one card is drawn: weight, award.
CARDS = [(12, SILVER, 0, 20000), (8, SILVER, 0, 50000), (2, SILVER, 0, 150000), (12, EXP_CARD, 0, 10), (5, EXP_CARD, 0, 30),
         (12, BOOKS, 0, 20), (5, BOOKS, 0, 60), (10, BLUE_IRON, 0, 20), (6, PURPLE_IRON, 0, 10),
         (2, ORANGE_IRON, 0, 5), (8, ITEM, 8, 1), (4, ITEM, 9, 1), (1, ITEM, 27, 1)]
# The war's packs: item, its price in score, the goods, how many the buyer gets and how many everybody on his server.
PACKS = [(35, 200, SILVER, 6000, 2000), (36, 400, SILVER, 15000, 5000), (37, 700, SILVER, 30000, 10000),
         (43, 200, EXP_CARD, 60, 20), (44, 400, EXP_CARD, 150, 50), (45, 700, EXP_CARD, 300, 100),
         (39, 300, ENERGY, 60, 30), (40, 800, ENERGY, 200, 100), (41, 1500, ENERGY, 400, 200),
         (47, 800, ORANGE_IRON, 15, 5), (48, 3000, ORANGE_IRON, 60, 20), (49, 5000, ORANGE_IRON, 120, 40)]
PROMISES = {
    SILVER: "Add {}* Silver for claimer.Claimer's server users over Lv 40 can add {} * Lv Silver",
    EXP_CARD: "Add {} XP Cards for claimer.Claimer's server users over Lv 40  can add {} XP Cards",
    ENERGY: "Add {} Vitality for claimer.Claimer's server users over Lv 40  can add {} Vitality",
    ORANGE_IRON: "Add {} Legendary steel for claimer.Claimer's server users over Lv 40  can add {} Steel"}
# The score that the war pays at its end, by bands of places: the band's last place, the score.
WAR_REWARDS = [(1, 200), (2, 150), (3, 120), (4, 100), (7, 80), (10, 70), (20, 60), (25, 55), (29, 50), (50, 40),
               (80, 30), (100, 20), (200, 10), (290, 5)]
# The greatest race's shop: item, its price in coins.
RACE_GOODS = [(24, 150), (3, 240), (16, 900), (8, 20), (27, 240), (9, 80), (4, 400), (5, 90), (10, 120), (1, 40)]


def bands(rows):
    """Each row with its id and its first place in front."""
    firsts = [1] + [row[0] + 1 for row in rows]
    return [(number, firsts[number - 1], *row) for number, row in enumerate(rows, 1)]


def pack(order, item, score, kind, own, public):
    by_level = int(kind == SILVER)
    return {"id": item, "title": table("props")[item]["name"], "desc": PROMISES[kind].format(own, public),
            "sortid": order, "level": 40, "score": score, "award": [award(ITEM, item, 1)],
            "welfare": [award(kind, by_level, own)], "publicwelfare": [award(kind, by_level, public)]}


def contents(item):
    """What an item is sure to hold, or else the item itself."""
    row = table("props")[item]
    held = table("random_item_award")[row["trigger_args"]] if row["trigger_type"] == 14 else None
    return held["award"] if held and not held["rand_award"] else [award(ITEM, item, 1)]


def derive():
    yield "arena_daily_award", [
        {"id": number, "min_rank": first, "max_rank": last,
         "award": [award(ORANGE_IRON if first <= 300 else PURPLE_IRON, 0, steel), award(DIAMOND, 0, diamonds),
                   award(PRESTIGE, 0, prestige)]} for number, first, last, steel, diamonds, prestige in bands(BANDS)]
    yield "arena_once_award", [dict(zip(("id", "min_rank", "max_rank", "promote", "diamond"), row))
                               for row in bands(RECORDS)]
    yield "arena_shop", [
        {"id": number, "sort": number, "name": name, "cost": cost, "award": [award(*goods)],
         "purchase_type": 2 * limited, "arg": int(limited), "blank": []}
        for number, (cost, *goods, limited, name) in enumerate(GOODS, 1)]
    yield "arena_five_win_award", [
        {"id": number, "weight": weight, "section": int(weight <= 2), "is_broad": int(weight == 1), "award": [award(*goods)]}
        for number, (weight, *goods) in enumerate(CARDS, 1)]
    yield "arena_checkpoint", [
        {"checkpoint_id": number, "name": "", "bg_icon_id": "", "level": level, "min_level": least, "max_level": most,
         **{f"monster{position}": number + position if position <= 4 else 0 for position in range(1, 7)}, "blank": []}
        for number, (level, least, most) in enumerate([(16, 999, 500), (20, 499, 99), (20, 49, 1)], 1)]
    yield "intershop", [pack(order, *row) for order, row in enumerate(PACKS, 1)]
    bets = [{"ranking": place, "reward": 500 + 50 * place} for place in range(51)]
    yield "bet_reward", bets
    yield "inter_bet_reward", [{**row, "goodreward": 2 * row["reward"]} for row in bets]
    yield "inter_reward", [{"ranking": place, "reward": reward}
                           for _, first, last, reward in bands(WAR_REWARDS) for place in range(first, last + 1)]
    yield "greatest_race_shop", [{"id": number, "propid": item, "arena_coin": price, "award": contents(item)}
                                 for number, (item, price) in enumerate(RACE_GOODS, 1)]
