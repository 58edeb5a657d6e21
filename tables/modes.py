"""The monsters of the modes beside the campaign. Where a table holds squads, squad n has the ids 6n - 5 to 6n."""
from random import Random

from contests import GROUP_LEVELS
from monsters import BOSS_KINDS, monster, squad, usual_kinds, usual_strength
from written import table

GIANT, GIANT_ICON = 58, 129  # the kind of tank that fights alone against many, and its picture, which towers above all others
BANDS = range(10, 170, 10)  # of commanders' levels, by the lowest of each

# The strength of the strongest invaders, by band. Trial fights showed that with it they are a match for a player who is
# new to the band.
LAST_FORCE = {10: 0.95, 20: 1.14, 30: 0.97, 40: 0.83, 50: 0.85, 60: 1.13, 70: 1.27, 80: 1.03, 90: 1.16, 100: 1.14,
              110: 0.95, 120: 0.95, 130: 1.13, 140: 1.04, 150: 0.92, 160: 0.95}

# For each squad in turn: its level, and how strong it is beside an ordinary commander of that level.
SQUADS = {
    # In each band one of every play type. They are as strong as a player who is new to the band and doesn't have its
    # tanks yet.
    "classicbattle_monster": [(min(band - 1, 149), 1.0) for band in BANDS for _ in range(5)],
    "mining_monster": [(band + 2, 0.8) for band in BANDS],
    # In each band the four forces, from the weakest. An invader who can't be beaten stays all day, so three of the four
    # are easy to beat.
    "invade_monster": [(band + 2, share) for band in BANDS for share in (0.66, 0.72, 0.78, LAST_FORCE[band])],
    # In the expedition wounds last from one fight to the next, so its squads are weaker. Squads 75 to 80 and 89 to 91
    # are the bosses.
    "expedition_monster": [(15 if number < 4 else max(20, 15 + number // 5 * 5), 0.7) for number in range(1, 75)]
    + [(level, 0.9) for level in range(38, 89, 10)]
    + [(level, 0.7) for level in range(92, 121, 4)]
    + [(level, 0.9) for level in range(98, 119, 10)],
    "gold_bunker_monster": [(20 + number // 2, 0.9) for number in range(300)],
    "group_battles_monster": [(level, 1.1) for level in GROUP_LEVELS],
}

# For monsters who fight alone, in turn: level, and strength beside a commander's tank. Their ids count from 1.
LONERS = {
    "single_hero_monster": [(20 + number, 0.93) for number in range(100)],
    "soldier_battle_monster": [(20 + number // 2, 1.0) for number in range(300)],
}


def arena_monsters():
    """The computer's commanders own ordinary tanks, but a client looks those up here: each kind under its own id."""
    return [monster(kind, kind, 1, tank_id=kind, desc=tank["desc"], desc_cn=tank["desc_cn"])
            for kind, tank in table("tank").items() if kind not in BOSS_KINDS]


def adapted(name, row):
    if name == "classicbattle_monster" and (row["monster_id"] + 5) // 6 % 5 == 0:  # fights alone, against many
        return row | {column: table("tank")[GIANT][column] for column in ("name", "name_cn")} | {"icon": GIANT_ICON}
    if name == "gold_bunker_monster":
        number = (row["monster_id"] + 5) // 6
        return row | {column: f"{number}.{row[column]}" for column in ("name", "name_cn")}
    if name == "group_battles_monster":
        return {column: cell for column, cell in row.items() if column not in ("name", "name_cn", "type", "level", "compat_skill_icon")}
    return row


def derive():
    yield "arena_monster", arena_monsters()
    for name, squads in SQUADS.items():
        dice = Random(name)
        yield name, [adapted(name, row) for number, (level, share) in enumerate(squads, 1)
                     for row in squad(number, level, share * usual_strength(level), dice)]
    for name, loners in LONERS.items():
        dice = Random(name)
        yield name, [monster(number, dice.choice(usual_kinds(level)), level, share * usual_strength(level))
                     for number, (level, share) in enumerate(loners, 1)]
