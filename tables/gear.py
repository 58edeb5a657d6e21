"""What strengthening gear costs at each level, and how often it succeeds critically."""
import math

from written import table

# The base price of reaching these levels. Between and beyond them it rises as a power of the level.
BASES = {1: 20, 5: 110, 10: 450, 20: 2768, 21: 3189, 22: 3653, 23: 4160, 24: 4712, 25: 5311, 26: 5960, 27: 6659,
         28: 7412, 29: 8219, 93: 259836, 130: 702509, 139: 857012, 210: 2008760, 289: 3920577}
# The chance that a strengthening is a critical one, per mille, from these levels on.
CRIT_RATES = {1: 200, 20: 180, 30: 160, 50: 140, 70: 120, 90: 100}


def base(level):
    levels = sorted(BASES)
    low, high = next((pair for pair in zip(levels, levels[1:]) if level <= pair[1]), levels[-2:])
    power = math.log(BASES[high] / BASES[low]) / math.log(high / low)
    return round(BASES[low] * (level / low) ** power)


def crit_rate(level):
    return CRIT_RATES[max(start for start in CRIT_RATES if start <= level)]


def derive():
    top = 2 * max(table("level")) + 1  # gear at the highest level still shows a price
    yield "equip_upgrade", [{"level": level, "base": base(level), "crit_rate": crit_rate(level)}
                            for level in range(1, top + 1)]
