"""What each star of an achievement adds to all tanks, and what the next one costs."""
from awards import ORANGE_IRON, PURPLE_IRON

ATTACK, DEFENSE, HP, PENETRATION, RESIST, CRIT_CHANCE, CRIT_DAMAGE, MORALE, HIT, DODGE = range(1, 11)

# The whole bonus at each star: for a set of purple tanks, and for a set of orange ones.
AMOUNTS = {
    PURPLE_IRON: {ATTACK: (600, 1000, 1500, 2000, 2600), DEFENSE: (500, 950, 1300, 1600, 1950),
                  HP: (5800, 8400, 12700, 15600, 23000), HIT: (10, 15, 20, 25, 35), DODGE: (10, 15, 20, 25, 35),
                  CRIT_CHANCE: (10, 15, 20, 25, 32)},
    ORANGE_IRON: {ATTACK: (1600, 2700, 3800, 5000, 6400), DEFENSE: (1250, 2400, 3200, 3900, 4800),
                  HP: (14400, 21000, 31850, 39000, 57750), PENETRATION: (15, 23, 32, 42, 60),
                  RESIST: (18, 26, 35, 46, 64), CRIT_CHANCE: (20, 30, 40, 50, 65),
                  CRIT_DAMAGE: (50, 80, 110, 150, 200), DODGE: (20, 30, 40, 50, 65)},
}
SMALL_SET, LARGE_SET = (1150, 1600, 2400, 3500), (1350, 1900, 2800, 4100)  # the prices of the four star-ups

# By achievement: the steel that its stars cost, their prices, and its bonuses, of which some have amounts of their own.
ACHIEVEMENTS = {
    1: (PURPLE_IRON, SMALL_SET, [ATTACK, HIT]),
    2: (ORANGE_IRON, SMALL_SET, [PENETRATION, ATTACK]),
    3: (ORANGE_IRON, SMALL_SET, [RESIST, DEFENSE]),
    4: (ORANGE_IRON, LARGE_SET, [CRIT_CHANCE, CRIT_DAMAGE, ATTACK]),
    5: (ORANGE_IRON, LARGE_SET, [PENETRATION, ATTACK, HP]),
    6: (ORANGE_IRON, SMALL_SET, [DEFENSE, HP]),
    7: (PURPLE_IRON, SMALL_SET, [ATTACK, CRIT_CHANCE]),
    8: (PURPLE_IRON, LARGE_SET, [DEFENSE, HP, DODGE]),
    9: (ORANGE_IRON, SMALL_SET, [DODGE, HP]),
    10: (ORANGE_IRON, LARGE_SET, [RESIST, DEFENSE, HP]),
}
OWN_AMOUNTS = {(10, DEFENSE): (1200, 2300, 3100, 3800, 4700)}


def star_row(achievement, star):
    steel, prices, types = ACHIEVEMENTS[achievement]
    row = {"key": f"{achievement}_{star}", "chengjiu_id": achievement, "star": star}
    for slot, kind in enumerate((types + [0, 0])[:3], 1):
        row[f"shuxing{slot}_type"] = kind
        row[f"shuxing{slot}_val"] = str(OWN_AMOUNTS.get((achievement, kind), AMOUNTS[steel][kind])[star - 1] if kind else 0)
    paid = (0, *prices, 0)
    return {**row, "up_type": steel, "up_val": paid[star], "preup_val": paid[star - 1]}


def derive():
    yield "achievement_plus", [star_row(achievement, star) for achievement in ACHIEVEMENTS for star in range(1, 6)]
