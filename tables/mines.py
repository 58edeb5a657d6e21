"""The garrisons that hold silver mines: one for each band of levels, with that band's squad of mining_monster."""
from modes import BANDS


def derive():
    yield "mining_checkpoint", [
        {"checkpoint_id": number, "checkpoint_name": "Mine Garrison", "checkpoint_name_cn": "矿场守军",
         "checkpoint_level": band + 2, "level": band,
         **{f"monster{position}": 6 * (number - 1) + position for position in range(1, 7)},
         "product_quality": 1, "checkpoint_img_id": 1, "blank": {}}
        for number, band in enumerate(BANDS, 1)]
