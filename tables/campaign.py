"""The campaign: its chapters, scenes and checkpoints, and the monsters that hold them.

The war is told in tables/war/, a file for each chapter. Everything that can be counted follows from the curves here."""
import itertools
import random
from pathlib import Path
from statistics import geometric_mean, mean
from typing import NamedTuple

from awards import BOOKS, DIAMOND, EXP_CARD, GEAR, ORANGE_IRON, SILVER, WHISKY, award, item, some
from monsters import HEAVY, MEDIUM, SUPER_HEAVY, monster
from written import table

GOLD_BRICK, GOLD_BAR, RARE_CHEST, EPIC_CHEST, RECRUIT_ORDER, LEGENDARY_CHEST = 4, 5, 8, 9, 10, 27
NORMAL, ELITE = 1, 2


def gear(goods):
    return award(GEAR, goods, 1)


def step(steps, at):
    """The value for `at`. Each value of `steps` counts from its key on."""
    return steps[max(key for key in steps if key <= at)]


def curve(points, at):
    """The value at `at` of the straight lines through these points."""
    (x0, y0), (x1, y1) = next(pair for pair in itertools.pairwise(points.items()) if at <= pair[1][0])
    return y0 + (y1 - y0) * (at - x0) / (x1 - x0)


# --- The story

# A checkpoint's picture is Resources/campaign/N.jpg, counted from 1 in this list. Each digit after the colon is a
# battlefield on which it may be fought.
PICTURES = """
    field:15 ruins:68 forest:28 trench:81 bunker:81 bridge:25 village:12 station:56 train:5 road:15 depot:75 airfield:71
    river:21 mine:58 factory:56 border:81 radio:71 guns:81 night:81 marsh:21 hill:12 fort:86 street:68 duel:18 wreck:81
    staff:16 camp:71 snow:4 firs:4 hamlet:4 steppe:31 blaze:68""".split()
PLACES = {name: (icon, [int(field) for field in fields])
          for icon, (name, fields) in enumerate((word.split(":") for word in PICTURES), 1)}
SNOWFIELD, TOWN = 4, 6
WINTER_SCENES = {*range(6, 11), *range(41, 46), 52}  # all their fights outside a town are on the snowfield


def lines_of(name):
    """The lines of a file in tables/war/, each cut into its cells."""
    text = (Path(__file__).parent / f"war/{name}.txt").read_text(encoding="utf-8")
    return [[cell.strip() for cell in line.split("|")] for line in text.splitlines() if line and line[0] != "#"]


def scenes_of(chapter):
    """For each scene its two names, and the lines of its checkpoints."""
    scenes = []
    for mark, *cells in lines_of(chapter):
        if mark == "scene":
            scenes.append((cells, []))
        else:
            scenes[-1][1].append((mark, *cells))
    return scenes


SPEAKERS = {key: names for key, *names in lines_of("speakers")}


def warnings_of(name):
    """How each speaker tells where the enemy's gun aims. He uses his ways in turn, so that no scene repeats one."""
    return {speaker: itertools.cycle([words for _, *words in lines])
            for speaker, lines in itertools.groupby(lines_of(name), lambda line: line[0])}


WARNINGS, HURDLES_WARNINGS = warnings_of("warnings"), warnings_of("hurdles")
COLUMNS = ("top", "上方"), ("middle", "中间"), ("bottom", "下方")  # where the player sees them in his formation


# --- Chapters and scenes

class Chapter(NamedTuple):
    name: str
    name_cn: str
    icon: int
    chest: list
    enemies: list  # kinds of tank
    leader: int  # the kind of tank that leads its elite squads
    gun: int  # the kind of tank that is the gun of its hurdles, see HURDLE: one whose plain shot hits a single tank
    # The guns of its other squads, see THREATS_SHARE: two kinds of tank that take turns. They are medium ones, which have
    # no advantage over heavy tanks.
    threats: list


CHAPTERS = dict(enumerate([
    Chapter("Poland", "保卫波兰", 11, [item(GOLD_BAR, 2), some(EXP_CARD, 50), item(RECRUIT_ORDER, 10)],
            [4, 5, 9, 57], 24, 24, [33, 37]),
    Chapter("March Forth", "挥师前进", 28, [item(GOLD_BRICK), gear(8), item(RECRUIT_ORDER, 20)],
            [5, 9, 14, 22, 23, 24], 33, 45, [33, 37]),
    Chapter("Blitzkrieg", "闪电战", 47, [item(GOLD_BRICK), gear(24), some(WHISKY, 5000)],
            [14, 22, 23, 24, 33, 45, 117], 37, 45, [37, 33]),
    Chapter("Smashing Plan", "粉碎阴谋", 63, [item(GOLD_BRICK, 2), some(BOOKS, 200), some(ORANGE_IRON, 100)],
            [27, 32, 33, 37, 39, 40, 45, 117], 49, 51, [37, 68]),
    Chapter("Gleam of Hope", "一线曙光", 75, [item(GOLD_BRICK, 2), some(BOOKS, 500), some(ORANGE_IRON, 200)],
            [27, 37, 39, 46, 49, 51, 68, 112, 118], 50, 51, [68, 108]),
    Chapter("Approaching Enemy", "大军压境", 0, [item(GOLD_BRICK, 3), some(BOOKS, 800), some(ORANGE_IRON, 220)],
            [46, 49, 50, 52, 67, 69, 88, 100, 108, 115], 96, 76, [108, 68]),
    Chapter("Counterstrike", "绝地反击", 0, [item(GOLD_BRICK, 3), some(BOOKS, 1200), some(ORANGE_IRON, 240)],
            [71, 74, 75, 76, 77, 89, 101, 109, 113], 97, 76, [109, 108]),
], 1))
LAST_SCENE = 52

# What a scene's chest holds. Each entry counts from that scene on.
CHEST_DIAMONDS = {1: 20, 3: 50, 12: 100, 20: 200, 26: 300, 29: 500, 35: 800, 40: 1000, 45: 1500}
CHEST_THOUSANDS = {1: 50, 4: 100, 7: 200, 10: 300, 13: 400, 16: 500, 19: 600, 22: 700, 25: 800, 28: 900, 31: 1000,
                   34: 1200, 37: 1350, 40: 1500, 45: 1800}
CHEST_PRIZE = {**{scene: gear(4 + scene) for scene in range(1, 9)},
               9: item(EPIC_CHEST), 16: item(EPIC_CHEST, 2), 37: item(LEGENDARY_CHEST, 2)}


def blank_in(chapter):
    return {"blank": {}} if chapter >= 6 else {}


def chapter_row(number, chapter):
    return {"chapter_id": number, "next_chapter_id": number + 1 if number < len(CHAPTERS) else 0, "name": chapter.name,
            "name_cn": chapter.name_cn, "icon_id": chapter.icon, "award": chapter.chest, **blank_in(number)}


def scene_row(scene, chapter, name, name_cn):
    chest = [some(DIAMOND, step(CHEST_DIAMONDS, scene)), some(SILVER, 1000 * step(CHEST_THOUSANDS, scene)),
             step(CHEST_PRIZE, scene)]
    return {"scene_id": scene, "name": name, "name_cn": name_cn, "chapter_id": chapter, "pre_type": 1,
            "pre_value": scene - 1, "next_scene_id": scene + 1 if scene < LAST_SCENE else 0, "award": chest,
            **blank_in(chapter)}


# --- What a checkpoint pays

class Checkpoint(NamedTuple):
    id: int
    chapter: int
    scene: int
    position: int  # in its scene, from 1
    is_elite: bool

    @property
    def level(self):
        return round(curve(LEVEL, self.id))

    @property
    def is_hurdle(self):
        return self.scene > 1 and (self.is_elite or self.position == HURDLE)


# By checkpoint: about the level of the commander who gets there.
LEVEL = {1: 1, 2: 2, 4: 2, 5: 3, 12: 6, 22: 10, 34: 14, 64: 21, 94: 27, 139: 34, 198: 41, 199: 41, 259: 48, 394: 61,
         514: 74, 634: 93, 740: 113, 754: 113}
WAR_IS_WON = 127  # the commander's level when the campaign usually ends; further levels come slowly, from long tasks
# What a win pays, by scene.
EXP = {1: 10, 2: 10, 4: 25, 9: 70, 15: 120, 17: 135, 22: 135, 36: 270, 37: 480, 52: 1800}
PAY = {1: 500, 4: 2000, 14: 10000, 52: 10000}
ELITE_PAY = {1: 1000, 4: 5000, 15: 35000, 41: 100000, 52: 100000}
EXP_CARDS_DROPPED = {1: 1, 5: 2, 12: 3, 19: 4}
LAST_SCENE_WITH_DROPS = 44
# The experience of a first win, by checkpoint. At later checkpoints a first win pays as much as a hundred further ones.
FIRST_EXP = {1: 650, 2: 1050, 3: 1200, 4: 1350, 5: 1400, 12: 2000, 34: 3600, 94: 6500}


def rounded(amount, to):
    return round(amount / to) * to


def earnings_of(checkpoint):
    exp = rounded(curve(EXP, checkpoint.scene), 5)
    if checkpoint.is_elite and checkpoint.scene > 1:
        exp = rounded(exp * 1.42, 5)
    first_exp = rounded(curve(FIRST_EXP, checkpoint.id), 50) if checkpoint.id <= max(FIRST_EXP) else 100 * exp
    silver = rounded(curve(ELITE_PAY if checkpoint.is_elite else PAY, checkpoint.scene), 100)
    return {"exp": exp, "first_exp": first_exp, "award": [some(SILVER, silver)], "first_award": [some(SILVER, 10 * silver)]}


def drop_of(checkpoint):
    """What a win may bring besides, and its chance in thousandths."""
    if checkpoint.scene == 1:  # the first tank's gear, and a first chest to open
        return {1: (gear(2), 1000), 2: (gear(3), 1000), 5: (item(RARE_CHEST), 1000)}.get(checkpoint.id)
    if checkpoint.scene > LAST_SCENE_WITH_DROPS:
        return None
    if checkpoint.is_elite:
        return (item(RARE_CHEST), 1000) if checkpoint.scene <= 8 else (item(EPIC_CHEST), 300)
    if checkpoint.position % 2 == 0 and checkpoint.scene <= 5:  # gear for the formation's positions that open meanwhile
        return gear(1 + (checkpoint.position // 2 - 1) % 3), 500
    if checkpoint.position % 5 == 0:
        return item(RARE_CHEST), 500
    return some(EXP_CARD, step(EXP_CARDS_DROPPED, checkpoint.scene)), 1000


# --- The squads that hold the checkpoints

# The attack of the average monster, by checkpoint. tests/standin/campaign/BalanceTest.cpp plays against these numbers.
# Before the first hurdle, checkpoint 12, a player who has only done what the guide told him wins for certain. Whoever
# has won that one wins on to the next, checkpoint 19, even if he has trained only one of his tanks.
PAR = {1: 160, 5: 600, 6: 460, 11: 500, 12: 1000, 13: 650, 18: 720, 19: 1600, 20: 1300, 21: 1350, 22: 1740, 34: 2590,
       49: 2810, 64: 3620, 79: 3940, 94: 4910, 109: 5810, 124: 6220, 139: 6220, 154: 6510, 169: 6870, 184: 7000,
       214: 11200, 244: 12100, 274: 13400, 304: 14300, 334: 15700, 364: 17200, 394: 18200, 409: 18200, 424: 19000,
       454: 20800, 484: 23500, 514: 25000, 529: 25600, 544: 25600, 574: 28000, 604: 33500, 634: 38000, 649: 39000,
       664: 39500, 694: 42500, 724: 50200, 754: 54500}
# From the second scene on, each scene's elite squad and the one at position HURDLE are hurdles. They are stronger than
# PAR by the factor in BAR. Nearly all their attack lies in one gun in the back row, which destroys most tanks with one
# shot, first the one across from it. So a player's tank with the lowest attack belongs there, and the order of his tanks
# decides the fight, whether he is somewhat weaker or somewhat stronger.
HURDLE = 7
BAR = {12: 1.0, 19: 1.17, 22: 1.08, 34: 1.02, 52: 1.13, 82: 1.23, 112: 1.26, 142: 1.37, 188: 1.52, 248: 1.28,
       308: 1.04, 368: 1.14, 428: 1.2, 488: 1.35, 548: 1.12, 608: 1.09, 668: 1.23, 728: 1.38, 754: 1.38}
GUNS_SLOTS = (4, 6)
GUNS_SHARE, LEADERS_SHARE = 0.85, 0.4  # of the squad's attack, and of its hit points
# All other squads are weaker, but from the second scene on one tank in the back row of each is a threat: it begins with
# full morale, so its first shot is a combined skill, at the tank across from it. The player's tank with the most hit
# points withstands that, the one with the fewest falls at once or by the next shot.
OTHERS_STRENGTH = 0.76
THREATS_SHARE = {6: 0.6, 13: 0.4, 20: 0.35, 23: 0.26, 35: 0.2, 199: 0.33, 395: 0.28}  # of the attack, by checkpoint
THREATS_SKILL = table("tank")[45]["compat_skill_id"]  # it hits one tank, where those of medium tanks hit several
FULL_MORALE = 4
EXPLAINED_AT = 3  # the checkpoint where the guide explains the special attack, which is a combined skill: one is fired
RESCUE = 9  # the checkpoint where a giant awaits the player in place of the squad, until he has won there
BLACK_TIGER, MAUS = 58, 55
PROPORTIONS = {"attack": 1, "defense": 0.4, "blood": 2.5}
ELITE_STRENGTH = 0.95
# Kinds of tanks that fight better than their attributes tell, and by what factor, as trial fights showed.
WORTH = {51: 1.25, MAUS: 1.4, BLACK_TIGER: 1.3, 88: 1.1, 112: 1.65, 113: 1.35, 118: 1.2}
FIRST_SLOTS = {1: (1, 2, 3), 2: (1, 3, 5, 6), 3: (2, 4, 5, 6), 4: (1, 4, 5, 6), 5: (1, 2, 3, 4)}
SQUAD_SIZE = {6: 4, 19: 5, 35: 6}  # how many tanks a squad has, from these checkpoints on
LEADERS_SLOT = 2
NAMED_LEADERS = {27: MAUS, 28: MAUS, 33: BLACK_TIGER, 44: BLACK_TIGER, 52: BLACK_TIGER}  # by scene, as the story has it


def dealt(cards, number):
    """One of these, by chance, but all have had their turn before one comes again."""
    return random.Random(number // len(cards)).sample(cards, len(cards))[number % len(cards)]


def kind_for(slot, kinds, dice):
    """A kind of tank for that slot: in front medium and heavy ones, behind the others, as far as `kinds` has any."""
    suited = [kind for kind in kinds if (table("tank")[kind]["type"] in (MEDIUM, HEAVY, SUPER_HEAVY)) == (slot <= 3)]
    return dice.choice(suited or kinds)


def concentrate(squad, column, slot, share):
    """Gives one tank that share of what all have together."""
    whole = sum(row[column] for row in squad.values())
    rest = whole - squad[slot][column]
    for row in squad.values():
        row[column] = round(row[column] / rest * whole * (1 - share))
    squad[slot][column] = round(whole * share)


def squad_of(checkpoint):
    """The checkpoint's monsters, by their slots, and the slot of the gun whose aim the story tells. Together the monsters
    are as strong as PAR and BAR say."""
    dice = random.Random(checkpoint.id)
    chapter, level = CHAPTERS[checkpoint.chapter], checkpoint.level
    others = [slot for slot in range(1, 7) if slot != LEADERS_SLOT]
    slots = FIRST_SLOTS.get(checkpoint.id) or sorted([LEADERS_SLOT, *dice.sample(others, step(SQUAD_SIZE, checkpoint.id) - 1)])
    is_hurdle, gun = checkpoint.is_hurdle, dealt((4, 5, 6), checkpoint.id)
    if checkpoint.scene > 1 and not is_hurdle:  # the front row is full, so that the gun behind it lives to fire
        back = sorted((4, 5, 6), key=lambda slot: slot != gun)
        slots = sorted([1, 2, 3, *back[:len(slots) - 3]])
    kinds = {slot: kind_for(slot, chapter.enemies, dice) for slot in slots}
    if checkpoint.is_elite:
        kinds[LEADERS_SLOT] = NAMED_LEADERS.get(checkpoint.scene, chapter.leader)
    if is_hurdle:
        gun = dice.choice([slot for slot in slots if slot in GUNS_SLOTS])
    if checkpoint.scene > 1:
        kinds[gun] = chapter.gun if is_hurdle else chapter.threats[checkpoint.position % 2]
    squad = {slot: monster(6 * (checkpoint.id - 1) + slot, kind, level, blank=[])
             for slot, kind in kinds.items()}
    par = curve(PAR, checkpoint.id) / geometric_mean(WORTH.get(kind, 1) for kind in kinds.values())
    par *= curve(BAR, checkpoint.id) * (ELITE_STRENGTH if checkpoint.is_elite else 1) if is_hurdle else OTHERS_STRENGTH
    for column, proportion in PROPORTIONS.items():
        scale = par * proportion / mean(row[column] for row in squad.values())
        for row in squad.values():
            row[column] = round(row[column] * scale)
    if is_hurdle:
        concentrate(squad, "attack", gun, GUNS_SHARE)
        concentrate(squad, "blood", LEADERS_SLOT, LEADERS_SHARE)
    elif checkpoint.scene > 1:
        concentrate(squad, "attack", gun, step(THREATS_SHARE, checkpoint.id))
        squad[gun].update(morale=FULL_MORALE, compat_skill_id=THREATS_SKILL)
    if checkpoint.is_elite:
        squad[LEADERS_SLOT]["morale"] = 2
    if checkpoint.id == EXPLAINED_AT:
        squad[4]["morale"] = FULL_MORALE
    return squad, gun


# --- The tables

def warned(checkpoint, squad, gun, speaker, story, story_cn):
    """The story in both languages, with words that tell where the squad's gun will fire."""
    if checkpoint.scene == 1 or checkpoint.id == RESCUE:
        return story, story_cn
    if "{place}" not in story:
        warning, warning_cn = next((HURDLES_WARNINGS if checkpoint.is_hurdle else WARNINGS)[speaker])
        story, story_cn = f"{story}\n{warning}", f"{story_cn}\n{warning_cn}"
    place, place_cn = COLUMNS[(gun - 1) % 3]
    return (story.format(gun=squad[gun]["name"], place=place),
            story_cn.format(gun=squad[gun]["name_cn"], place=place_cn))


def checkpoint_row(checkpoint, squad, gun, former_battlefield, place, speaker, name, name_cn, story, story_cn):
    icon, battlefields = PLACES[place]
    if checkpoint.scene in WINTER_SCENES:
        battlefields = [field if field == TOWN else SNOWFIELD for field in battlefields]
    signed, signed_cn = SPEAKERS[speaker]
    story, story_cn = warned(checkpoint, squad, gun, speaker, story, story_cn)
    drop, rate = drop_of(checkpoint) or (None, "")
    return {"checkpoint_id": checkpoint.id, "scene_id": checkpoint.scene, "next_checkpoint_id": checkpoint.id + 1,
            "show_no": f"{checkpoint.scene}_{checkpoint.position}", "type": ELITE if checkpoint.is_elite else NORMAL,
            "level": checkpoint.level, "name": name, "name_cn": name_cn, "desc": f"{story}|{signed}",
            "desc_cn": f"{story_cn}|{signed_cn}", "icon": str(icon),
            "season": "winter" if checkpoint.scene in WINTER_SCENES else "",
            "bg_icon_id": step({1: 4, 2: 1, 6: 2}, checkpoint.chapter),
            "bg_id": next((field for field in battlefields if field != former_battlefield), battlefields[0]),
            **earnings_of(checkpoint),
            "drop_award": [drop] if drop else {}, "drop_rate": rate, "is_rescue": int(checkpoint.id == RESCUE),
            **{f"monster{slot}": squad[slot]["monster_id"] if slot in squad else 0 for slot in range(1, 7)}, "blank": {}}


def derive():
    scenes, checkpoints, monsters = [], [], []
    for chapter in CHAPTERS:
        for names, lines in scenes_of(chapter):
            scenes.append(scene_row(len(scenes) + 1, chapter, *names))
            for position, line in enumerate(lines, 1):
                checkpoint = Checkpoint(len(checkpoints) + 1, chapter, len(scenes), position, position == len(lines))
                squad, gun = squad_of(checkpoint)
                former_battlefield = checkpoints[-1]["bg_id"] if checkpoints else None
                checkpoints.append(checkpoint_row(checkpoint, squad, gun, former_battlefield, *line))
                monsters += squad.values()
    yield "chapter", [chapter_row(*chapter) for chapter in CHAPTERS.items()]
    yield "scene", scenes
    yield "checkpoint", checkpoints
    yield "monster", monsters
    for chapter, rows in itertools.groupby(scenes, lambda row: row["chapter_id"]):
        yield f"scene/scene_{chapter}", list(rows)
    for scene, rows in itertools.groupby(checkpoints, lambda row: row["scene_id"]):
        yield f"checkpoint/checkpoint_{scene}", list(rows)
