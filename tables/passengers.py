"""The two pools from which passengers are recruited, and the experience that their levels take."""
from itertools import accumulate

from awards import PASSENGER, award

# Each line has five passengers of one kind, from common to legendary. These are the ids of the common ones.
FIRST_LINES, SECOND_LINES = [1, 6, 11, 16, 21], [28, 33, 38, 43, 48]
GENERALS = {1, 28}
NURSES = [(26, 300), (27, 50)]  # their ids, with their weights in the draw

EXPERIENCE = [40, 120, 240, 360, 520, 680, 860, 1060, 1240, 1500,
              1760, 2020, 2320, 2620, 2940, 3280, 3620, 3980, 4360, 4760]
BY_QUALITY = {1: 1, 2: 2, 3: 4, 4: 6, 5: 10}


def candidates(lines, weights):
    """Ids and weights, from a general's weights by quality. Anybody else comes six times as often."""
    return [(first + quality - 1, weight * (1 if first in GENERALS else 6))
            for first in lines for quality, weight in weights.items()]


def pool(entries):
    return [{"id": number, "weight": weight, "award": [award(PASSENGER, passenger, 1)]}
            for number, (passenger, weight) in enumerate(entries, 1)]


def levels():
    rows = []
    for level, (step, reached) in enumerate(zip(EXPERIENCE, accumulate(EXPERIENCE, initial=0)), 1):
        rows.append({"level": level})
        for series, times in (("za", 1), ("jiang", 2)):
            for quality, factor in BY_QUALITY.items():
                rows[-1][f"{series}_exp_{quality}"] = step * factor * times
                rows[-1][f"{series}_exp_sum_{quality}"] = reached * factor * times
    return rows


def derive():
    lines, best = FIRST_LINES + SECOND_LINES, {3: 100, 4: 50, 5: 10}
    yield "passenger_low", pool(candidates(lines, {1: 100, 2: 67, 3: 30}) + candidates(lines, {4: 7}))
    yield "passenger_high", pool(candidates(FIRST_LINES, best) + NURSES + candidates(SECOND_LINES, best))
    yield "passenger_level", levels()
