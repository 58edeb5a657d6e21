"""The telegrams with which a commander is congratulated on his first tank or piece of gear of a fine kind."""
from awards import DIAMOND, EXP_CARD, GEAR, ITEM, PURPLE_IRON, SILVER, TANK, awards
from written import table

# The senders: who writes, what he says of the thing, and what he attaches beside the diamonds.
GENERAL = ("Gen. Maitland", "梅特兰将军",
           "Congratulations on your {}, Commander! Its crew is the best we have. Put it where the fighting is hardest.",
           "指挥官，恭喜您得到{}！车组是我们最好的一批人，把它用在最关键的地方。", (PURPLE_IRON, 0, 10))
MECHANIC = ("Rosa Kemp", "罗莎·肯普",
            "I went over your new {} bolt by bolt, Commander. It runs like a watch. Do bring it back in one piece.",
            "指挥官，新到的{}，每颗螺栓我都检查过了，状态好极了。请务必把它完整地带回来。", (ITEM, 7, 1))
DRIVER = ("Sgt. Doyle", "多伊尔中士",
          "So the {} is one of ours now. The lads in it are keen but green. These manuals will help.",
          "长官，{}归咱们了。车组的小伙子干劲十足，就是没经验，这些教材能帮上忙。", (EXP_CARD, 0, 5))
PROFESSOR = ("Prof. Lisowski", "利索夫斯基教授",
             "Your {} has passed every trial, Commander. Gather the rest of its set, and it will do better still.",
             "指挥官，您的{}已通过全部测试。集齐整套装备，威力还会更大。", (SILVER, 0, 80000))

TANKS = [*((kind, GENERAL) for kind in (46, 47, 48, 49, 50, 51)), *((kind, MECHANIC) for kind in (52, 53, 54, 55, 83, 86)),
         *((kind, DRIVER) for kind in (25, 26, 28, 30, 31, 33, 34, 35, 36, 39, 40)),
         (27, GENERAL), (29, GENERAL), (37, MECHANIC), (38, MECHANIC), (41, MECHANIC), (32, DRIVER),
         *((kind, GENERAL) for kind in (42, 43, 44, 45, 60, 81, 90))]
GUNS = [17, 37, 41, 45, 49, 29]  # the first piece of each fine suit of gear


def telegram(number, award_type, kind, writer):
    sender, sender_cn, content, content_cn, gift = writer
    thing = table("tank" if award_type == TANK else "equip")[kind]
    return {"id": number, "type": 3, "arg": f"{award_type},{kind},1", "sender": sender, "sender_cn": sender_cn,
            "content": content.format(thing["name"]), "content_cn": content_cn.format(thing["name_cn"]),
            "award": awards((DIAMOND, 0, 20), gift)}


def derive():
    things = [(TANK, *tank) for tank in TANKS] + [(GEAR, gun, PROFESSOR) for gun in GUNS]
    yield "headquarters_mail", [telegram(number, *thing) for number, thing in enumerate(things, 1)]
