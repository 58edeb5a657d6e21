"""The guides: the script of a new player's first quarter of an hour, the ways to what later levels open, random names.

What a tap points at has a name, by which a screen registers it (`GuideGate::targets`). The guide goes on when the tap
has opened or closed a screen or a dialog; where it does neither, the screen tells by that name that it is done
(`GuideGate::done`). Play tests/drives/guide after any change. Every big step from 2 on can be begun from the city, for
players who come back later begin there; the taps that only they need are `on_return`."""
from awards import EXP_CARD, GEAR, SILVER, TANK, award
from written import table

DIALOGUE, CLICK, BATTLE_START, BATTLE_RESUME, BATTLE_RESULT, FIRST_TANK, NAMING = range(1, 8)
NO_ARROW, UP, UP_RIGHT, RIGHT, DOWN_RIGHT, DOWN, DOWN_LEFT, LEFT, UP_LEFT = range(9)

# The speakers: the side of the screen on which they stand (1: left, 2: right), portrait, name.
NOBODY = 0, "", "", ""
WOLSKA = 1, "lead_26", "Lt. Wolska", "沃尔斯卡中尉"
DOYLE = 1, "sergeant", "Sgt. Doyle", "多伊尔中士"
MAITLAND = 2, "lead_18", "Gen. Maitland", "梅特兰将军"
KEMP = 2, "engineer", "Rosa Kemp", "罗莎·肯普"
RAUCH = 2, "enemy", "Enemy Colonel", "敌军上校"
COMMANDER = 2, "commander", "Commander", "指挥官"


def row(key, kind, target, arrow=NO_ARROW, speaker=NOBODY, en="", cn=""):
    side, portrait, name, name_cn = speaker
    return dict(step_key=key, type=kind, des=target, role_pos=side, role_res=portrait, role_name=name,
                role_name_cn=name_cn, context=en, context_cn=cn, arrow_direc=arrow)


def act(key, kind, target="", *pointer):
    return row(f"SG_{key}", kind, target, *pointer) | dict(is_perform=1, in_review=1)


def say(key, *line):
    return act(key, DIALOGUE, "", NO_ARROW, *line)


def fight(key, kind=BATTLE_START):
    return act(key, kind, "the fight stops")


def tap(key, target, *pointer):
    return act(key, CLICK, target, *pointer)


def on_return(*rows):
    return [it | dict(is_perform=0) for it in rows]


def by_mail(*rows):
    """The city hides the mail while a store reviews the game."""
    return [it | dict(in_review=0) for it in rows]


def to_the_front(key):
    return tap(key, "campaign", DOWN), tap(key + 1, "first scene", DOWN_LEFT)


def to_the_gun(key):
    return tap(key, "garage", DOWN), tap(key + 1, "first gear slot", LEFT)


def result(key):
    return act(key, BATTLE_RESULT), tap(key + 1, "leave the result")


SCRIPT = {
    1: [say(1, DOYLE, "Six of them and one of us, Commander. I did say we should have turned left.",
            "长官，他们六辆，咱们一辆。我早说该往左拐的。"),
        fight(2),
        say(3, RAUCH, "One tank? How insulting. Finish it before my coffee gets cold.",
            "只有一辆？真不把我放在眼里。趁我的咖啡还没凉，解决它。"),
        fight(4, BATTLE_RESUME),
        say(5, MAITLAND, "Maitland here. You held the road, and I have brought friends. All guns, fire!",
            "我是梅特兰。你守住了公路，我带来了援军。全体开火！"),
        fight(6, BATTLE_RESUME),
        say(7, MAITLAND, "Whoever stands up to six tanks can lead a brigade. I happen to have one.",
            "敢独挡六辆战车的人，就带得了一个旅。我手头正好有一个。"),
        say(8, WOLSKA, "Lieutenant Wolska, your adjutant. What name shall I put on the orders?",
            "沃尔斯卡中尉，您的副官。委任状上该写什么名字？"),
        act(9, NAMING)],
    2: [act(10, FIRST_TANK)],
    3: [say(11, WOLSKA, "This is your base. The tour must wait: the enemy is at the barracks gate.",
            "这里就是您的基地。参观得等一等了：敌人已经到了营房门口。")],
    4: [tap(12, "campaign", DOWN, WOLSKA, "The Campaign takes you to the front.", "从“战役”前往前线。"),
        tap(13, "first scene", DOWN_LEFT),
        tap(14, "fight", DOWN_LEFT),
        say(15, DOYLE, "The crews aim and fire by themselves. Your work is done before the first shot.",
            "长官，车组会自己瞄准开火。您的功夫都在开炮之前。"),
        fight(16),
        say(17, DOYLE, "That's the parade ground swept. Let's see what they left us.", "操场扫干净了。看看他们留下了什么。"),
        *result(18),
        say(20, WOLSKA, "Victories raise your level, and levels open more of the base. Let's go home.",
            "打胜仗就能升级，升级会开放更多设施。我们先回基地。"),
        tap(21, "home", LEFT)],
    5: [say(22, KEMP, "Rosa Kemp, chief mechanic. You went out with that peashooter? Come to the garage.",
            "罗莎·肯普，机修班长。您就带着那根烧火棍上阵了？到车库来。"),
        tap(23, "garage", DOWN),
        tap(24, "first gear slot", DOWN),
        tap(25, "wear", RIGHT, WOLSKA, "A gun adds to the tank's attack.", "装上火炮，攻击更高。")],
    6: [*on_return(*to_the_gun(26)),
        tap(28, "strengthen", DOWN, WOLSKA, "Silver makes gear stronger.", "花些银币就能强化装备。")],
    7: [*on_return(*to_the_gun(29)),
        tap(31, "strengthen", DOWN, WOLSKA, "Again. With luck it gains extra levels.", "再来一次。运气好还能连升几级。")],
    8: [*on_return(*to_the_gun(32)),
        tap(34, "strengthen", DOWN, WOLSKA, "Once more. Your own level sets the limit.", "再来一次。强化上限取决于您的等级。"),
        tap(35, "leave the gear", UP_RIGHT),
        tap(36, "leave the garage", UP_RIGHT)],
    9: [say(37, KEMP, "Now that is a gun. Go and try it on something that isn't mine.",
            "这才叫炮。去找个不归我修的试试。"),
        *to_the_front(38),
        tap(40, "fight", DOWN_LEFT),
        say(41, MAITLAND, "Four of them hold the customs post. The front row takes the fire first.",
            "四辆敌车占着哨卡。前排最先挨打。"),
        say(42, DOYLE, "That would be us. It's always us.", "说的就是咱们，长官。回回都是咱们。"),
        fight(43),
        say(44, DOYLE, "Straight through the plate! Don't tell Rosa I said she was right.", "一炮打穿！可别告诉罗莎我夸过她。"),
        *result(45),
        say(47, WOLSKA, "Scouts report more armor down the road. Two tanks won't be enough.",
            "侦察兵报告，前方还有更多装甲部队。两辆战车不够用了。"),
        say(48, COMMANDER, "Then we shall need more. Who do I ask?", "那就再要几辆。该找谁？"),
        say(49, WOLSKA, "The recruiting office. I filled in the form yesterday.", "招募处。申请表我昨天就填好了。"),
        tap(50, "home", LEFT)],
    10: [tap(51, "card draw", DOWN_LEFT),
         say(52, WOLSKA, "Every draw brings a tank or materials. This one is free.", "每次招募都能得到战车或材料。这一次免费。"),
         tap(53, "free draw", DOWN),
         say(54, KEMP, "Factory fresh! Free draws come back with time, so look in every day.",
             "崭新出厂！免费次数会随时间恢复，记得每天来看看。"),
         tap(55, "return", DOWN),
         tap(56, "leave the card draw", UP)],
    11: [say(57, DOYLE, "A tank in the garage frightens nobody. Off to the Campaign: we line up at the front.",
             "长官，停在车库里的战车可吓不着谁。去“战役”吧，到前线再给它排个位置。"),
         *to_the_front(58),
         tap(60, "formation", DOWN),
         say(61, WOLSKA, "Your formation has six places. They open as your level rises.", "阵型有六个位置，随等级逐个开启。"),
         tap(62, "third place", DOWN_LEFT),
         tap(63, "first tank", RIGHT),
         say(64, WOLSKA, "Come back any time and drag tanks to other places: the most HP in front, the most Atk behind.",
             "以后随时可以来这里拖动战车换位：生命高的在前，攻击高的在后。"),
         tap(65, "close the formation", UP_RIGHT)],
    12: [*on_return(*to_the_front(66)),
         tap(68, "fight", DOWN_LEFT),
         say(69, KEMP, "My spare parts are behind that patrol. Mind the trucks!", "我的零件就在那支巡逻队后面。别打着卡车！"),
         say(70, DOYLE, "Watch the yellow bar: that's morale. It builds up in a fight.", "长官，留意黄色的士气条。车组越打士气越高。"),
         say(71, DOYLE, "Once it is full, the tank fires its special attack.", "士气一满，战车就会使出绝招。"),
         fight(72),
         say(73, KEMP, "Are my trucks all right?", "我的卡车没事吧？"),
         say(74, DOYLE, "Not a scratch on yours. We're fine too, thanks for asking.", "你的一点漆都没掉。我们也没事，多谢关心。"),
         say(75, KEMP, "You I can replace. Gearboxes I can't.", "你坏了好换，变速箱可不好找。"),
         *result(76),
         say(78, WOLSKA, "Each attack costs vitality, which comes back with time. We have plenty: press on!",
             "每次进攻都消耗体力，体力会随时间恢复。眼下还很充足，继续前进！")],
    13: [*on_return(*to_the_front(79)),
         tap(81, "fight", DOWN_LEFT),
         say(82, RAUCH, "You again. I was told that you had one tank.", "又是你。报告上说你只有一辆战车。"),
         say(83, DOYLE, "He's on our frequency, Commander. Shall I be rude?", "长官，他串到咱们频道了。骂回去吗？"),
         say(84, COMMANDER, "Let the guns answer, Sergeant.", "让炮来回答，中士。"),
         say(85, WOLSKA, "Tanks differ: some hit one target hard, others a whole row.", "战车各有所长：有的专打一个目标，有的能横扫一排。"),
         say(86, WOLSKA, "Watch whom each of ours fires at. It tells you where it should stand.",
             "看清每辆战车打的是谁，就知道该把它放在哪儿。"),
         fight(87),
         say(88, RAUCH, "Enjoy your village. My bunkers will be less hospitable.", "村子送你了。我的碉堡可没这么好客。"),
         say(89, DOYLE, "Bunkers, he says. Half our lads learned to drive last week.", "他说碉堡。咱们一半的小伙子上周才学会开车。"),
         say(90, MAITLAND, "Then drill them. A tank's level counts as much as its gun.", "那就练。战车的等级和火炮一样要紧。"),
         say(91, COMMANDER, "How long do I have?", "我有多少时间？"),
         say(92, MAITLAND, "Until lunch.", "到午饭为止。"),
         *result(93),
         say(95, WOLSKA, "I have booked the training grounds. And postponed lunch.", "训练场我已经订好了。午饭也推迟了。"),
         tap(96, "home", LEFT)],
    14: [say(97, DOYLE, "Tanks in training gain experience even while you're away.", "长官，战车在训练中会获得经验，您不在时也一样。"),
         tap(98, "training grounds", RIGHT),
         tap(99, "begin the training", DOWN)],
    15: [*on_return(tap(100, "training grounds", RIGHT)),
         tap(101, "rush the training", DOWN_LEFT, WOLSKA, "In a hurry? Diamonds buy experience at once.", "赶时间？花钻石可以立刻获得经验。"),
         tap(102, "leave the training grounds", UP_RIGHT),
         tap(103, "supplies", LEFT, KEMP, "Short of silver? Call for supplies.", "缺银币？去领补给。"),
         tap(126, "take a supply", RIGHT),
         tap(127, "close the supplies", RIGHT),
         *by_mail(tap(128, "mail", LEFT, MAITLAND, "I have sent you a letter.", "我给你寄了封信。"),
                  tap(129, "inbox", UP),
                  tap(130, "collect the attachment", DOWN),
                  tap(131, "close the mail", RIGHT),
                  say(132, WOLSKA, "Rewards often come by mail. A red dot shows wherever something waits for you.",
                      "奖励常常随邮件送到。哪里有红点，哪里就有东西等着您。"))],
    16: [*to_the_front(104),
         tap(106, "fight", DOWN_LEFT),
         say(107, MAITLAND, "The last checkpoint of a scene is held by an elite. Expect better crews.",
             "每个战区的最后一关由精英把守，对手更强。"),
         say(108, WOLSKA, "And better spoils. Elites can be fought ten times a day.", "战利品也更好。精英关卡每天可以挑战十次。"),
         say(109, RAUCH, "Concrete, Commander. Do come and knock.", "这可是混凝土，指挥官。欢迎来敲门。"),
         say(110, DOYLE, "Knocking now.", "这就敲，长官。"),
         fight(111),
         say(112, RAUCH, "An afternoon. You have won one afternoon. We shall meet again.", "一个下午。你不过赢了一个下午。后会有期。"),
         say(113, DOYLE, "He's left his coffee. Still warm.", "长官，他把咖啡落下了。还热着呢。"),
         say(114, MAITLAND, "An afternoon is all I needed. Well done.", "我要的就是这一个下午。干得好。"),
         say(115, MAITLAND, "Should you ever lose, strengthen, train and come back. That is the whole art of war.",
             "万一打输了，就强化、训练，然后再来。兵法不过如此。"),
         *result(116),
         say(118, WOLSKA, "The whole scene is ours, Commander.", "指挥官，整个战区都拿下了。")],
    17: [*on_return(*to_the_front(119)),
         say(121, WOLSKA, "Every scene that you clear has a chest. Open it!", "通关一个战区就有一只宝箱。打开吧！"),
         tap(122, "scene chest", DOWN_LEFT),
         tap(123, "close the awards", RIGHT),
         tap(124, "second scene", DOWN),
         say(125, WOLSKA, "From here the brigade is yours. If in doubt, look at your tasks. Good hunting!",
             "从现在起，全旅听您指挥。拿不定主意时就看看任务。祝您旗开得胜！")],
}

# What a big step brings. The table new_user_guide holds the counts as texts.
AWARDS = {2: [(TANK, 18, 1), (TANK, 13, 1), (TANK, 19, 1)], 3: [(GEAR, 1, 1), (SILVER, 0, 5000), (EXP_CARD, 0, 5)]}

# The ways to what later levels open, by the function's name: a code for the steps, and the pointers that follow the
# announcement, if any.
WAYS = {
    "arena": ("AR", [
        ("battle room", UP_RIGHT, WOLSKA, "Other commanders await you in the battle room.", "其他指挥官正在作战室等您较量。"),
        ("arena", DOWN)]),
    "technology": ("TE", [("laboratory", LEFT, KEMP, "The laboratory is ready for you.", "研究所已经准备就绪。")]),
    "classicBattle": ("CB", [
        ("battle room", UP_RIGHT, WOLSKA, "Famous battles are fought in the battle room.", "到作战室重温经典战役。"),
        ("classicBattle", DOWN)]),
    "mine_view": ("MV", [("mine", RIGHT, WOLSKA, "We have a mine of our own now.", "我们有自己的矿场了。")]),
    "expedition": ("EX", [
        ("battle room", UP_RIGHT, WOLSKA, "The expedition sets out from the battle room.", "远征从作战室出发。"),
        ("expedition", DOWN),
        ("", NO_ARROW, WOLSKA, "Damage lasts from fight to fight here. Encourage your crews first.",
         "远征中的损伤会带到下一场战斗。先鼓舞一下士气吧。"),
        ("encourage the crews", DOWN_LEFT)]),
    "advance": ("AD", [("garage", DOWN, WOLSKA, "Tanks are advanced in the garage.", "战车进阶在车库进行。")]),
    "boss": ("BO", [("battle room", UP_RIGHT, WOLSKA, "The giant is hunted from the battle room.", "到作战室迎战巨兽。")]),
    "invade": ("IN", []), "resolve": ("RE", []), "legion": ("LE", []), "passenger": ("PA", []),
    "gold_bunker": ("GB", [
        ("battle room", UP_RIGHT, WOLSKA, "The way to the bunker leads through the battle room.", "从作战室前往黄金地堡。")]),
}

BOYS = "Alec Bruno Carl Dan Eric Felix Glen Hugo Ivan Jack Karl Leo Max Ned Otto Paul Ray Sam Tom Victor".split()
GIRLS = "Ada Bella Cora Dora Edith Faye Greta Hazel Ida June Kate Lena Mabel Nora Olga Pearl Rita Sonia Tess Vera".split()
FAMILIES = "Archer Baker Cross Drake Ford Grant Hale Knight Lane Marsh North Price Reed Stone Ward".split()
BOYS_CN = "铁山 振国 云飞 志远 长风 卫东 天明 子龙 建军 凌霄 海峰 文韬 永胜 破虏 星河 定邦 少武 国栋 鹏程 一鸣".split()
GIRLS_CN = "若兰 雪梅 红缨 秋月 婉清 映雪 英姿 晓岚 云霞 静姝 飞燕 剑萍 雨桐 凤仪 明珠 青竹 思敏 海棠 如霜 锦华".split()
FAMILIES_CN = "赵钱孙李周吴郑王冯陈卫沈韩杨秦"


def big_steps():
    for step in range(max(SCRIPT) + 1):
        yield dict(step_id=step, next_step_id=step + 1 if step + 1 in SCRIPT else -1, instruction="",
                   award=[award(kind, which, str(count)) for kind, which, count in AWARDS.get(step, [])])


def sub_steps():
    for step, rows in SCRIPT.items():
        for sub_step, it in enumerate(rows, 1):
            yield dict(step=step, sub_step=sub_step) | it


def trigger_steps():
    levels = {function["e_name"]: function["open_level"] for function in table("gongneng_open").values()}
    for name, (code, pointers) in WAYS.items():
        for step, pointer in enumerate([("",), ("",), *pointers], 1):  # the first two are the announcement
            it = row(f"T_{code}_{step}", CLICK, *pointer)
            portrait = it.pop("role_res")
            yield dict(level=levels[name], step=step, res=name if step == 1 else portrait) | it


def names():
    for boy, girl, boy_cn, girl_cn in zip(BOYS, GIRLS, BOYS_CN, GIRLS_CN):
        for family, family_cn in zip(FAMILIES, FAMILIES_CN):
            yield dict(boy1=boy, boy2=family, girl1=girl, girl2=family,
                       boy1_cn=family_cn, boy2_cn=boy_cn, girl1_cn=family_cn, girl2_cn=girl_cn)


def derive():
    yield "new_user_guide", list(big_steps())
    for name, rows in ("novice_guide", sub_steps()), ("trigger_guide", trigger_steps()), ("rand_name", names()):
        yield name, [dict(id=id) | it for id, it in enumerate(rows, 1)]
