"""Monsters: the tanks that belong to no player. Every mode makes its rows with `monster`."""
from itertools import pairwise

from written import table

GROWTH = {"attack": 46, "defense": 23, "blood": 115}  # what each level adds to any tank
QUALITY_LEVELS = {1: 1, 2: 4, 3: 10, 4: 25, 5: 50, 6: 100}  # by quality, the level from which its tanks are usually met
LIGHT, MEDIUM, HEAVY, DESTROYER, SUPER_HEAVY = range(1, 6)
BOSS_KINDS = {58, 59, 85}
# By level, the strength at which a squad holds its own against a commander with the usual tanks, gear, technology,
# crews and stars. It leaps where the commander gets a better suit of gear. tests/standin/battle/BalanceTest.cpp plays
# against these numbers.
USUAL_STRENGTH = {1: 1.0, 12: 1.27, 22: 1.95, 30: 2.05, 44: 2.7, 45: 3.5, 64: 4.05, 65: 4.5, 74: 4.7, 75: 6.2, 94: 6.9,
                  95: 9.2, 119: 8.1, 120: 10.8, 149: 10.8, 150: 13.8, 170: 12.8}


def monster(monster_id, kind, level, strength=1.0, **columns):
    """A row of a monster table. `kind` is a row of the table tank, by its id.

    At strength 1 it fights like a player's tank of that kind and level, without gear, refit or any other bonus; the
    strength multiplies attack, defense and hit points. Further columns join the row or replace its own: morale=4."""
    tank = table("tank")[kind]
    return {
        "monster_id": monster_id,
        **{column: tank[column] for column in ("name", "name_cn", "type")},
        "level": level,
        **{column: tank[column] for column in ("quality", "icon")},
        **{column: round((tank[column] + (level - 1) * growth) * strength) for column, growth in GROWTH.items()},
        **{column: tank[column] for column in ("wear", "anti_wear")},
        "morale": 0,
        **{column: tank[column] for column in ("talent_id", "common_skill_id", "compat_skill_id")},
        "compat_skill_icon": "",
        **columns,
    }


def usual_strength(level):
    """What gear and refits have made of the tanks of an ordinary commander of this level."""
    level = min(level, max(USUAL_STRENGTH))  # it stays the same above the highest commanders
    for (below, weaker), (above, stronger) in pairwise(USUAL_STRENGTH.items()):
        if level <= above:
            break
    return weaker + (stronger - weaker) * (level - below) / (above - below)


def usual_kinds(level, types=None):
    """The kinds of tank that are met at this level: those of the two best qualities that occur by then."""
    best = max(quality for quality, first in QUALITY_LEVELS.items() if first <= level)
    kinds = [kind for kind, tank in table("tank").items() if 0 <= best - tank["quality"] <= 1 and kind not in BOSS_KINDS]
    return [kind for kind in kinds if types and table("tank")[kind]["type"] in types] or kinds


def squad(number, level, strength, dice, **columns):
    """The rows of squad `number` of a table, whose ids are 6 * (number - 1) + position. Armor stands in front."""
    for position in range(1, 7):
        types = (MEDIUM, HEAVY, SUPER_HEAVY) if position <= 3 else (LIGHT, MEDIUM, DESTROYER)
        yield monster(6 * (number - 1) + position, dice.choice(usual_kinds(level, types)), level, strength, **columns)
