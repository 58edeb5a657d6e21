"""The bounty: missions that pay military exploit, and the intelligence that raises their pay."""
from awards import (BLUE_IRON, DIAMOND, ENERGY, EXPEDITION_COINS, MATERIAL, ORANGE_IRON, PRESTIGE, PURPLE_IRON, SILVER,
                    SOUL_FRAGMENT, WHISKY, rows)


# For each quality: who posts its two missions, their weight and their diamonds.
QUALITIES = [("Sgt. Doyle", "多伊尔中士", 20, 10), ("Rosa Kemp", "罗莎·肯普", 30, 24), ("Lt. Wolska", "沃尔斯卡中尉", 30, 45),
             ("Capt. Moreau", "莫罗上尉", 20, 72), ("Gen. Maitland", "梅特兰将军", 10, 100)]

MISSIONS = [
    ("Night Watch", "夜间警戒", "Someone has been at our fuel. Keep watch until dawn.", "有人在打油料的主意。请警戒到天亮。"),
    ("The Mail Truck", "护送邮车", "The mail is three weeks late. See it through the woods.", "邮件迟了三个星期。请护送邮车穿过树林。"),
    ("Salvage", "战场回收", "Four good engines lie in no man's land. Bring them in.", "无人区里躺着四台好发动机。把它们拖回来。"),
    ("Field Trial", "实地测试", "The new tracks need forty miles of bad road.", "新履带需要在烂路上跑四十公里。"),
    ("The Lost Patrol", "失踪的巡逻队", "A patrol fell silent beyond the ridge. Find it.", "一支巡逻队在山脊那边失去了联络。找到他们。"),
    ("Hold the Ford", "坚守渡口", "Keep the ford open until the wounded are across.", "守住渡口，直到伤员全部过河。"),
    ("Cut the Line", "切断铁路", "Their shells come by one railway. Close it.", "敌军的炮弹全靠一条铁路运来。切断它。"),
    ("Silence the Guns", "摧毁炮台", "A battery commands the harbor. Take it from behind.", "一座炮台封锁了港口。从背后拿下它。"),
    ("Break the Ring", "突破重围", "A division is surrounded. Open a road for it.", "一个师陷入了重围。为他们打开一条路。"),
    ("The Headquarters", "直捣指挥部", "We know where their staff sleeps tonight. Wake them.", "我们知道敌军参谋部今晚在哪里过夜。去叫醒他们。")]

COSTS = [(ORANGE_IRON, 3), (SILVER, 100000), (BLUE_IRON, 100), (PURPLE_IRON, 10), (EXPEDITION_COINS, 20),
         (PRESTIGE, 50), (SOUL_FRAGMENT, 10), (EXPEDITION_COINS, 5), (WHISKY, 20), (ENERGY, 3), (PURPLE_IRON, 5),
         (MATERIAL, 10), (DIAMOND, 5)]
BONUSES = zip((20, 30, 40, 60, 60, 80, 80, 110, 140, 150, 160, 170, 200),
              (200, 180, 160, 100, 100, 90, 90, 80, 80, 50, 40, 30, 20), strict=True)
INTELLIGENCE = [
    ("Their sentries change at four, and are always late.", "敌军哨兵四点换岗，而且总是迟到。"),
    ("A farmer has seen fresh tracks by the mill.", "一位农民在磨坊旁看到了新的履带印。"),
    ("The north bridge will bear a medium tank.", "北边的桥能承受中型战车。"),
    ("Their bakery has doubled its order of flour.", "敌军面包房的面粉订量翻了一倍。"),
    ("Half the guns on the hill are painted logs.", "山上的火炮有一半是涂了漆的圆木。"),
    ("Fog is expected in the valley until noon.", "预计山谷里的雾到中午才散。"),
    ("A prisoner says they have fuel for two days.", "据俘虏交代，他们的油料只够两天。"),
    ("The railroad workers will delay tonight's troop train.", "铁路工人会拖住今晚的运兵列车。"),
    ("We have a map of the lanes through their mines.", "我们拿到了敌军雷场通道的地图。"),
    ("Their reserve left for the coast this morning.", "敌军预备队今晨已开往海岸。"),
    ("Their radio operator uses yesterday's key again.", "敌军报务员又在用昨天的密钥。"),
    ("Their commander is away at a conference.", "敌军指挥官外出开会去了。"),
    ("A courier has lost the whole plan of defense. We found it.", "一名传令兵弄丢了整份防御计划，被我们捡到了。")]


def mission(number, title, title_cn, content, content_cn):
    quality = (number + 1) // 2
    commander, commander_cn, weight, diamond = QUALITIES[quality - 1]
    return dict(id=number, title=title, title_cn=title_cn, commander=commander, commander_cn=commander_cn, content=content,
                content_cn=content_cn, quality=quality, time=7200 * quality, weight=weight, diamond=diamond,
                military_exploit=12 * diamond)


def derive():
    yield "reward", [mission(number, *words) for number, words in enumerate(MISSIONS, 1)]
    yield "reward_intell_consume", rows("id type param", COSTS)
    yield "reward_intell_plus", rows("id plus weight", BONUSES)
    yield "reward_intell_content", rows("id content content_cn", INTELLIGENCE)
