"""The two pools of card extraction, from which the server draws by weight."""
from awards import BLUE_IRON, BOOKS, EXP_CARD, ITEM, ORANGE_IRON, PURPLE_IRON, TANK, award


def tanks(ids, weight, seed_max=0):
    return [(TANK, tank, 1, weight, seed_max) for tank in ids]


def heaps(kind, weights, id=0, seed_max=0):
    """A row for each count, with its weight."""
    return [(kind, id, count, weight, seed_max) for count, weight in weights.items()]


BATTLEFIELD = [
    *tanks(range(2, 5), 24), *tanks(range(5, 9), 20),
    *tanks(range(9, 19), 5), *tanks([19], 2), *tanks([19], 3), *tanks(range(20, 25), 5),
    *heaps(EXP_CARD, {2: 40, 5: 25, 10: 10}),
    *heaps(BOOKS, {2: 35, 5: 20, 10: 8}),
    *heaps(BLUE_IRON, {5: 35, 10: 20, 20: 8}),
    *heaps(PURPLE_IRON, {2: 20, 5: 10, 10: 4}),
    *heaps(ORANGE_IRON, {1: 8, 2: 4, 5: 2}),
    *heaps(ITEM, {1: 20}, id=1), *heaps(ITEM, {1: 30}, id=8), *heaps(ITEM, {1: 8}, id=9),
]

REINFORCEMENTS = [
    *tanks([10, 11, 12, 22], 20, seed_max=12), *tanks([23], 19, seed_max=12), *tanks(range(25, 45), 11, seed_max=4),
    *tanks([*range(46, 55), 81, 90], 4), *tanks([83, 86, 88, 92, 96, 98], 1),
    *heaps(ITEM, {5: 150, 10: 60}, id=10), *heaps(ITEM, {3: 150}, id=1, seed_max=2),
    *heaps(ITEM, {5: 140}, id=8), *heaps(ITEM, {1: 130, 3: 40}, id=9),
    *heaps(ITEM, {1: 120}, id=6), *heaps(ITEM, {1: 80}, id=5), *heaps(ITEM, {1: 20}, id=4),
    *heaps(EXP_CARD, {20: 170, 50: 120, 100: 50, 200: 14}),
    *heaps(BOOKS, {20: 170, 50: 110, 100: 40}),
    *heaps(PURPLE_IRON, {10: 190, 20: 130, 40: 50, 80: 10}),
    *heaps(ORANGE_IRON, {5: 150, 10: 80, 20: 20}),
]


def pool(prizes, **more):
    return [{"id": row, "weight": weight, "seed_max": seed_max, "award": [award(kind, id, count)], **more}
            for row, (kind, id, count, weight, seed_max) in enumerate(prizes, 1)]


def derive():
    yield "recruit_one", pool(BATTLEFIELD)
    yield "recruit_two", pool(REINFORCEMENTS, blank={})
