"""What the twelve VIP levels cost, grant and give. rules/Vip.h tells how the privileges are read."""
from awards import BLUE_IRON, EXP_CARD, ITEM, ORANGE_IRON, PURPLE_IRON, SILVER, TANK, awards

VITALITY, TRAIN_SLOT, TRAIN_UPGRADE, REVIVALS, PRODUCTION, PLUNDER, BATCH_ALLOY, SOLDIERS, GROUPS = 1, 3, 4, 6, 8, 9, 18, 19, 23
SKIP, FUND, DAILY_CHESTS = 2, 5, 7  # the VIP screen lists these, but no rule of the game asks for them

# {} stands for the privilege's value, which is picked out in orange.
WORDS = {
    VITALITY: ("Vitality limit raised to {}", "体力上限提升至{}点"),
    TRAIN_SLOT: ("Training slot {} can be unlocked", "可解锁第{}个训练位"),
    TRAIN_UPGRADE: ("Training slot {} can be upgraded", "可升级第{}个训练位"),
    REVIVALS: ("Revive tanks {} times a day in the expedition", "远征中每天可复活战车{}次"),
    PRODUCTION: ("Mine output can reach grade {}", "矿场产量可提升至第{}档"),
    PLUNDER: ("Mine plunder can reach grade {}", "矿场掠夺可提升至第{}档"),
    SKIP: ("Campaign battles can be skipped", "可跳过战役战斗"),
    FUND: ("The growth fund can be bought", "可购买成长基金"),
    DAILY_CHESTS: ("Legendary Chests in the daily reward: {}", "每日奖励含传说宝箱{}个"),
}

# A row has six places. A training slot or a mine's grade is listed only at the level that opens it. A count holds until
# a later level names another.
PRIVILEGES = [
    [(VITALITY, 200), (TRAIN_SLOT, 3), (REVIVALS, 2), (SOLDIERS, 1), (GROUPS, 1), (PRODUCTION, 2)],
    [(VITALITY, 210), (FUND, 1), (TRAIN_UPGRADE, 3), (PRODUCTION, 3), (PLUNDER, 2)],
    [(VITALITY, 220), (SKIP, 1), (TRAIN_SLOT, 4), (REVIVALS, 3), (SOLDIERS, 2), (PLUNDER, 3)],
    [(VITALITY, 230), (TRAIN_UPGRADE, 4), (PRODUCTION, 4), (PLUNDER, 4), (GROUPS, 2)],
    [(VITALITY, 240), (TRAIN_SLOT, 5), (REVIVALS, 4), (BATCH_ALLOY, 1), (SOLDIERS, 3)],
    [(VITALITY, 250), (TRAIN_UPGRADE, 5), (PRODUCTION, 5), (PLUNDER, 5), (GROUPS, 3)],
    [(VITALITY, 260), (TRAIN_SLOT, 6), (REVIVALS, 5), (SOLDIERS, 4)],
    [(VITALITY, 270), (TRAIN_UPGRADE, 6), (REVIVALS, 6), (GROUPS, 4)],
    [(VITALITY, 280), (TRAIN_SLOT, 7), (REVIVALS, 7), (SOLDIERS, 5)],
    [(VITALITY, 300), (TRAIN_UPGRADE, 7), (REVIVALS, 8), (GROUPS, 5)],
    [(VITALITY, 320), (REVIVALS, 9), (DAILY_CHESTS, 1), (SOLDIERS, 6)],
    [(VITALITY, 350), (REVIVALS, 10), (DAILY_CHESTS, 2), (SOLDIERS, 8), (GROUPS, 6)],
]

# What each level takes, in dollars. Each of the first six is one purchase in the store.
PRICES = [1, 5, 15, 30, 50, 100, 200, 350, 500, 1000, 1500, 2500]
DIAMONDS_FOR_A_DOLLAR = 60

BEEF, RARE_CHEST, EPIC_CHEST, LEGENDARY_CHEST = 1, 8, 9, 27
# The best piece of each level's gift.
PRIZES = [(ITEM, RARE_CHEST, 2), (ITEM, EPIC_CHEST, 1), (TANK, 31, 1), (ITEM, EPIC_CHEST, 3), (TANK, 37, 1),
          (TANK, 49, 1), (ITEM, LEGENDARY_CHEST, 2), (TANK, 54, 1), (ITEM, LEGENDARY_CHEST, 4), (TANK, 50, 1),
          (TANK, 55, 1), (TANK, 58, 1)]


def markup(words, value):
    before, has_value, after = words.partition("{}")
    return f"2&{before}#1&{value}#5" + (f"&{after}#1" if after else "") if has_value else words


def privilege_row(level, privileges):
    row = {"vip_level": level}
    for place, (kind, value) in enumerate(privileges, 1):
        row |= {f"type_{place}": kind, f"param_{place}": value}
        if kind in WORDS:
            english, chinese = WORDS[kind]
            row |= {f"desc_{place}": markup(english, value), f"desc_{place}_cn": markup(chinese, value)}
    return row


def award_row(level, prize):
    steel = BLUE_IRON if level < 4 else PURPLE_IRON if level < 8 else ORANGE_IRON
    return {"vip_level": level,
            "daily_award": awards((SILVER, 0, 5000 * level), (EXP_CARD, 0, 5 * level), (ITEM, BEEF, (level + 3) // 4),
                                  *[(ITEM, LEGENDARY_CHEST, count) for kind, count in PRIVILEGES[level - 1] if kind == DAILY_CHESTS]),
            "gift_award": awards(prize, (steel, 0, 50 * level), (SILVER, 0, 20000 * level * level))}


def derive():
    yield "vip_privilege", [privilege_row(level, row) for level, row in enumerate(PRIVILEGES, 1)]
    yield "vip_price", [{"vip_level": level, "amount": dollars, "diamond": DIAMONDS_FOR_A_DOLLAR * dollars}
                        for level, dollars in enumerate(PRICES, 1)]
    yield "vip_award", [award_row(level, prize) for level, prize in enumerate(PRIZES, 1)]
