"""The clan war: the points and awards of its ranks, and what its tokens buy."""
from awards import (BOOKS, EXP_CARD, MATERIAL, ORANGE_IRON, PASSENGER, PURPLE_IRON, SILVER, SOUL_FRAGMENT, TANK, award,
                    item, some)

BRONZE_TOKEN, SILVER_TOKEN, GOLD_TOKEN = 28, 29, 30
AND_BELOW = -1
HOT, RARE, PLAIN = 1, 2, 3  # the corner mark of an offer

# The points for a clan's place in a stage: first and last rank, points.
SCORES = [(1, 1, 100), (2, 2, 80), (3, 3, 70), (4, 4, 60), (5, 5, 50), (6, 6, 40), (7, 7, 35), (8, 8, 30), (9, 10, 25),
          (11, AND_BELOW, 20)]
FINAL_SCORES = [20000, 10000, 5000, 3000, 1000, 500, 300, 100]

# first and last rank, tokens, thousands of silver
KNOCK_OUT_AWARDS = [(1, 1, 20, 8000), (2, 2, 18, 6000), (3, 3, 16, 5000), (4, 4, 14, 3000), (5, 5, 12, 2800),
                    (6, 10, 11, 2400), (11, 50, 10, 2000), (51, AND_BELOW, 10, 1000)]
FINAL_AWARDS = [(1, 1, 20, 10000), (2, 2, 18, 8000), (3, 3, 16, 6000), (4, 4, 14, 5000), (5, 8, 12, 4000)]

# In the order of their ids, by corner mark and token: the goods, their price, and how often they are sold.
SHELVES = [
    (HOT, BRONZE_TOKEN, [(item(10, 2), 4, 2), (item(1, 3), 3, 3), (item(8), 4, 2), (item(3, 2), 4, 2), (item(19, 4), 4, 2)]),
    (HOT, SILVER_TOKEN, [(item(10, 3), 4, 2), (item(9), 6, 2), (item(20, 2), 4, 2), (item(5), 4, 2),
                         (some(PURPLE_IRON, 18), 4, 2)]),
    (HOT, GOLD_TOKEN, [(item(10, 5), 4, 2), (item(26), 4, 2), (item(21), 4, 2), (some(ORANGE_IRON, 6), 4, 2),
                       (some(MATERIAL, 600), 4, 2)]),
    (RARE, BRONZE_TOKEN, [(item(9), 8, 1), (item(21), 10, 1), (item(4), 8, 1), (some(SOUL_FRAGMENT, 300), 8, 1),
                          (some(BOOKS, 500), 8, 1), (some(PURPLE_IRON, 24), 8, 1), (item(10, 5), 8, 1)]),
    (RARE, SILVER_TOKEN, [(item(27), 12, 1), (item(21), 8, 1), (item(10, 8), 8, 1), (some(ORANGE_IRON, 8), 8, 1),
                          (some(MATERIAL, 800), 8, 1), (some(SOUL_FRAGMENT, 500), 8, 1), (item(4, 2), 8, 1),
                          (some(BOOKS, 800), 8, 1)]),
    (RARE, GOLD_TOKEN, [(item(27), 8, 1), (item(22), 10, 1), (item(10, 10), 8, 1), (some(ORANGE_IRON, 12), 8, 1),
                        (some(MATERIAL, 1200), 8, 1), (some(SOUL_FRAGMENT, 800), 8, 1), (item(4, 3), 8, 1),
                        (some(BOOKS, 1200), 8, 1)]),
    (PLAIN, BRONZE_TOKEN, [(item(7, 3), 1, 20), (item(6), 3, 20), (item(18, 2), 1, 20), (item(19), 2, 20), (item(1), 2, 10),
                           (item(10), 3, 10), (some(BOOKS, 30), 2, 10), (some(PURPLE_IRON, 2), 1, 20),
                           (some(SOUL_FRAGMENT, 60), 2, 10), (some(EXP_CARD, 20), 1, 20)]),
    (PLAIN, GOLD_TOKEN, [(item(6), 1, 20), (item(20), 2, 10), (item(10), 1, 10), (some(BOOKS, 100), 2, 10),
                         (some(SOUL_FRAGMENT, 150), 2, 10), (some(PURPLE_IRON, 5), 1, 20)]),
    (PLAIN, SILVER_TOKEN, [(item(1), 1, 10), (item(10), 2, 10), (some(EXP_CARD, 30), 1, 20), (some(BOOKS, 50), 2, 10),
                           (some(MATERIAL, 60), 1, 20), (item(6), 2, 20), (some(PURPLE_IRON, 3), 1, 20),
                           (some(PURPLE_IRON, 6), 2, 20), (item(19), 1, 20), (some(SOUL_FRAGMENT, 100), 2, 10)]),
    (PLAIN, GOLD_TOKEN, [(some(ORANGE_IRON, 1), 1, 20), (some(ORANGE_IRON, 2), 2, 10), (some(MATERIAL, 100), 1, 20)]),
    # The manual's rare tanks. They cost the tokens of two or three wars, but no gold tokens, which only finalists earn.
    (RARE, SILVER_TOKEN, [(award(TANK, 1, 1), 2, 1)]),
    (RARE, BRONZE_TOKEN, [(award(TANK, kind, 1), 20, 1) for kind in (45, 102, 104, 106, 110, 117, 119, 123)]),
    (RARE, SILVER_TOKEN, [(award(TANK, kind, 1), 30, 1) for kind in (94, 108, 112, 116, 121, 125, 127)]),
    (RARE, SILVER_TOKEN, [(award(TANK, kind, 1), 30, 1) for kind in (55, 100)]),
    # The marshals, whom a draw hardly ever brings.
    (RARE, SILVER_TOKEN, [(award(PASSENGER, marshal, 1), 30, 1) for marshal in (5, 32)]),
    # The manual's last tank, for the tokens of three to five finals. Otherwise only the highest VIP level brings it.
    (RARE, GOLD_TOKEN, [(award(TANK, 58, 1), 60, 1)]),
]


def shop():
    offers = [(label, token, *offer) for label, token, shelf in SHELVES for offer in shelf]
    return [{"id": number, "award": [goods], "exchange_award": [item(token, price)], "max_num": most,
             "label": label, "weight": 8 if label == PLAIN else 6}
            for number, (label, token, goods, price, most) in enumerate(offers, 1)]


def rank_awards(token, ranges):
    return [{"id": number, "front_rank": first, "post_rank": last,
             "award": [item(token, tokens), some(SILVER, 1000 * silver)]}
            for number, (first, last, tokens, silver) in enumerate(ranges, 1)]


def derive():
    yield "legion_war_score", [
        {"id": number, "front_rank": first, "post_rank": last, "one_score": points, "two_score": points, "blank": []}
        for number, (first, last, points) in enumerate(SCORES, 1)]
    yield "legion_war_final_score", [{"rank": rank, "score": points} for rank, points in enumerate(FINAL_SCORES, 1)]
    yield "legion_war_early_award", rank_awards(BRONZE_TOKEN, KNOCK_OUT_AWARDS)
    yield "legion_war_semi_award", rank_awards(SILVER_TOKEN, KNOCK_OUT_AWARDS)
    yield "legion_war_final_award", rank_awards(GOLD_TOKEN, FINAL_AWARDS)
    yield "legion_shop", shop()
