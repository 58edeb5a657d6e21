"""The tables of the small games: gunner training, the assembly call, war mobilisation, the review, the pot, the quiz."""
import zlib
from pathlib import Path

from awards import (BLUE_IRON, BOOKS, DIAMOND, ENERGY, EXP_CARD, ITEM, ORANGE_IRON, PURPLE_IRON,
                    SILVER, WHISKY, rows, with_columns)


def gunner_training():
    targets = []
    for group, (low, high) in enumerate([(1, 39), (40, 79), (80, 120)], 1):
        prizes = [(BOOKS, 0, 20 * group), (SILVER, 0, 50000 * group),
                  (DIAMOND, 0, 50) if group == 1 else (ITEM, 4 + group % 2, group - 1), (ITEM, 8, 2 * group),
                  (WHISKY, 0, 100 * group), (PURPLE_IRON, 0, 3 * group), (EXP_CARD, 0, 15 * group), (SILVER, 0, 100000 * group)]
        targets += [(low, high, group, location, prize) for location, prize in enumerate(prizes, 1)]
    yield "gunner_train", rows("id level_min level_max extract_group location award", targets)


def assembly_call():
    yield "assembly_award", with_columns(rows("id award weight", [
        ((DIAMOND, 0, 10), 10), ((SILVER, 1, 2500), 20), ((ENERGY, 0, 10), 20), ((EXP_CARD, 0, 5), 20), ((BOOKS, 0, 5), 20),
        ((PURPLE_IRON, 0, 5), 5)]), weight1=90, weight2=10, blank=[])
    diamonds = [*range(10, 91, 20), *range(120, 211, 30), *range(230, 431, 20)]
    energy = [*range(35, 126, 15), *range(135, 256, 10)]
    yield "assembly", with_columns(rows("id silver diamond energy",
                                        zip(range(8100, 60000, 2700), diamonds, energy, strict=True)), blank=[])


def mobilisation():
    yield "army_assault", []
    yield "army_assault_step", [{"times": times, "packs": packs} for times, packs in
                                zip((5, 10, 20, 25, 30, 35, 40, 45, 80, 100), (2, 3, 5, 5, 6, 6, 8, 8, 20, 30))]
    # Packs hold only currencies, whose gain just floats by. Any other award would open a dialog under the finger that
    # holds the button.
    yield "army_assault_pack", rows("id weight award", [
        (40, (SILVER, 0, 10000)), (25, (BOOKS, 0, 10)), (20, (BLUE_IRON, 0, 5)), (10, (PURPLE_IRON, 0, 2)),
        (5, (DIAMOND, 0, 10))])


def review():
    yield "inspection", rows("id cost award", [
        ((SILVER, 0, 250000), (BLUE_IRON, 0, 25)), ((DIAMOND, 0, 20), (PURPLE_IRON, 0, 5)),
        ((DIAMOND, 0, 50), (ORANGE_IRON, 0, 5)), ((DIAMOND, 0, 100), (ORANGE_IRON, 0, 10))])


def pot():
    yield "pot_extract", with_columns(rows("id groupid weight award", [
        (1, 5, (ITEM, 6, 1)), (1, 15, (PURPLE_IRON, 0, 2)), (1, 10, (PURPLE_IRON, 0, 5)), (1, 15, (ORANGE_IRON, 0, 1)),
        (1, 3, (ORANGE_IRON, 0, 5)),
        *((2, weight, (DIAMOND, 0, count)) for weight, count in ((20, 5), (25, 10), (15, 15), (15, 20), (1, 200))),
        *((3, weight, (ITEM, item, 1)) for weight, item in ((3, 4), (15, 5), (10, 6), (15, 7), (7, 1)))]), blank=[])


def quiz():
    lines = Path(__file__).with_name("quiz.txt").read_text(encoding="utf-8").splitlines()
    questions = []
    for line in (line for line in lines if not line.startswith("#")):
        words = line.split(" | ")
        place = zlib.crc32(words[0].encode()) % 3  # where the right answer stands among the three, from 0
        cells = []
        for question, right, *wrong in words[:4], words[4:]:
            cells += [question, *wrong[:place], right, *wrong[place:]]
        questions.append([*cells, f"answer{place + 1}"])
    yield "quiz", rows("id question answer1 answer2 answer3 question_cn answer1_cn answer2_cn answer3_cn correct", questions)


def derive():
    for game in gunner_training, assembly_call, mobilisation, review, pot, quiz:
        yield from game()
