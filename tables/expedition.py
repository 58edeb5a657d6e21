"""The expedition's squads, which name the monsters that modes.py derives for them."""
from modes import SQUADS

BOSS_SQUADS = [*range(75, 81), *range(89, 92)]
BOSSES = [("Central China Expeditionary Army", "华中派遣军"), ('"Steel Tide" Division', "“钢潮”师团"),
          ("Northern Frontier Army", "北方边境军"), ("Southern Expeditionary Army", "南方派遣军"),
          ('"Black Crane" Guards', "“黑鹤”近卫团"), ("Island Garrison Army", "岛屿守备军"),
          ("Imperial Tank Battalion", "帝国战车大队"), ("Imperial Guard Division", "帝国近卫师团"),
          ("Supreme Command Reserve", "统帅部预备队")]
# The names of the squads. Each name counts from the squad with that number on.
NAMES = {1: ("Border Patrol", "边境巡逻队"), 4: ("1st Expeditionary Army", "第一派遣军"),
         8: ("Coastal Garrison", "海岸守备队"), 12: ("2nd Expeditionary Army", "第二派遣军"),
         16: ("1st Assault Units", "第一突击队"), 21: ("Tiger Panzer Division", "猛虎装甲师"),
         24: ("2nd Assault Units", "第二突击队"), 26: ("3rd Assault Units", "第三突击队"),
         30: ("Jungle Raiders", "丛林奇袭队"), 35: ("Railway Guard", "铁道警备队"), 40: ("4th Tank Regiment", "第四战车联队"),
         45: ("Mountain Brigade", "山地旅团"), 50: ("Naval Landing Force", "海军陆战队"),
         55: ("7th Tank Regiment", "第七战车联队"), 60: ("Fortress Guard", "要塞守备队"),
         65: ("Mixed Brigade", "混成旅团"), 70: ("Heavy Tank Corps", "重战车军团"), 81: ("Veteran Guard", "百战近卫队"),
         85: ("Last Reserve", "决战预备队")}


def squad(row_id, number, kind, names):
    level, _ = SQUADS["expedition_monster"][number - 1]
    return {"checkpoint_id": row_id, "name": names[0], "name_cn": names[1], "type": kind, "level": level,
            **{f"monster{position}": 6 * (number - 1) + position for position in range(1, 7)}}


def derive():
    numbers = range(1, len(SQUADS["expedition_monster"]) + 1)
    yield "expedition_checkpoint", [squad(number, number, 1, NAMES[max(first for first in NAMES if first <= number)])
                                    for number in numbers if number not in BOSS_SQUADS]
    yield "expedition_boss", [squad(row_id, number, 2, names) | {"bg_icon_id": "", "blank": {}}
                              for row_id, (number, names) in enumerate(zip(BOSS_SQUADS, BOSSES), 101)]
