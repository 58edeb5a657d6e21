"""The gift events: a gift for each day, the race through the campaign, the generals and the parcels from headquarters."""
from awards import BOOKS, DIAMOND, EXP_CARD, GEAR, ITEM, MATERIAL, ORANGE_IRON, PURPLE_IRON, SILVER, TANK, rows

LOGIN = [(TANK, 25, 1), (TANK, 38, 1), (GEAR, 17, 1), (GEAR, 19, 1), (ITEM, 5, 2), (GEAR, 18, 1), (GEAR, 20, 1)]
# The tank that follows the seven login gifts. Their screen shows this very tank, and says that VIP 5 and the tank shop
# give it, too.
FINAL_PRIZE = (TANK, 37, 1)

LOGIN_CAMPAIGN = [
    [(EXP_CARD, 0, 30), (ITEM, 5, 2)], [(PURPLE_IRON, 0, 50), (BOOKS, 0, 50)], [(DIAMOND, 0, 300), (EXP_CARD, 0, 50)],
    [(EXP_CARD, 0, 100), (ITEM, 27, 2)], [(MATERIAL, 0, 2000), (SILVER, 0, 800000)], [(ITEM, 20, 3), (BOOKS, 0, 50)],
    [(ORANGE_IRON, 0, 50), (ITEM, 3, 1)]]

# The first and the second award of each day.
OPEN_SERVER = zip(
    [*((GEAR, piece, 1) for piece in (9, 11, 24, 10, 12)), (DIAMOND, 0, 100), (ITEM, 4, 1), *[(EXP_CARD, 0, 50)] * 3,
     (DIAMOND, 0, 200), (PURPLE_IRON, 0, 50), (ITEM, 4, 1), (DIAMOND, 0, 300), (ORANGE_IRON, 0, 50)],
    [(EXP_CARD, 0, 20), *[(ITEM, 1, 1)] * 5, *[(BOOKS, 0, 20)] * 9], strict=True)

SPRING = [("New Year's Eve", "除夕守岁", (ITEM, 1, 2)), ("The First Morning", "初一迎新", (EXP_CARD, 0, 50)),
          ("Letters from Home", "初二家书", (BOOKS, 0, 50)), ("The Field Kitchen's Feast", "初三会餐", (ITEM, 5, 2)),
          ("Fresh Paint", "初四焕新", (PURPLE_IRON, 0, 50)), ("Pay Day", "初五迎财", (ITEM, 4, 1)),
          ("Engines On", "初六出征", (TANK, 102, 1))]

RACE_ENDS = [5, 12, 22, *range(34, 335, 15)]  # the last checkpoint of each scene
RACE_DIAMONDS = [10, 20, 30, 40, 60, 70, 80, 90, 100, 200, 200, *[300] * 3, *[500] * 4, 1000, *[1500] * 3, 2000, 2000]

# The silver and the third award of each parcel from headquarters. Each ten levels of a commander have a parcel of their
# own.
PARCELS = [*[(50000, (EXP_CARD, 0, 2))] * 2, (100000, (EXP_CARD, 0, 5)), (100000, (EXP_CARD, 0, 10)),
           (100000, (BOOKS, 0, 10)), *[(100000, (BOOKS, 0, 20))] * 5]


def by_day(gifts):
    return rows("id day award", enumerate(gifts, 1))


def derive():
    yield "seven_login_award", by_day(LOGIN)
    yield "seven_day_end", rows("id award", [[FINAL_PRIZE]])
    yield "login_combat", rows("day award", [[gift] for gift in LOGIN_CAMPAIGN])
    yield "open_server_gift_bag", by_day([*pair, (ITEM, 10, 2)] for pair in OPEN_SERVER)
    yield "spring_gift", rows("id sort title title_cn award", [
        (day, english, chinese, [(DIAMOND, 0, 38 + 10 * day), (SILVER, 0, 88000), third])
        for day, (english, chinese, third) in enumerate(SPRING, 1)])
    yield "heroic_racing", rows("id checkpoint_id award", [
        (end, (DIAMOND, 0, diamonds)) for end, diamonds in zip(RACE_ENDS, RACE_DIAMONDS, strict=True)])
    yield "visit_general", rows("id diamond award",
                                [(20, (BOOKS, 0, 30)), (30, (PURPLE_IRON, 0, 20)), (50, (ORANGE_IRON, 0, 15))])
    yield "headquarters_support", rows("id level_min level_max award", [
        (10 * band + 1, 10 * band + 10, [(DIAMOND, 0, 20), (SILVER, 0, silver), third])
        for band, (silver, third) in enumerate(PARCELS)])
