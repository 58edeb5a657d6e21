"""What the stores sell for money, a table for each kind of edition: six heaps of diamonds and the two month cards."""

CARDS = {4: 1, 5: 2}  # the month cards, by their places among the products
CARD_NAMES = {1: ("Vodor Adov", "补给月卡"), 2: ("Ironlord Card", "铁甲领主卡")}
ICONS = "12222333"
CORNERS = {5: 2, 8: 1}
LARGEST_BONUS = 7888

SHORT_IDS = "tk6 tk30 tk98 yk30 yk98 tk198 tk328 tk648".split()
LONG_IDS = "diamond60 diamond300 diamond900 vodoradov ironlordcard diamond1800 diamond3000 diamond6000".split()
LUMO_IDS = "zs6 zs30 zs98 yk25 yk68 zs198 zs328 zs648".split()
DOLLARS = [0.99, 4.99, 14.99, 4.99, 14.99, 29.99, 49.99, 99.99]
GEMS_FOR_DOLLARS = [60, 300, 900, 300, 900, 1800, 3000, 6000]


def product(index, product_id, cash, gem, ribbon):
    card = CARDS.get(index, "")
    bonus = 0 if card else LARGEST_BONUS if index == len(ICONS) else gem
    if card:
        english, chinese = CARD_NAMES[card]
        desc = f"Get {gem} Diamonds now and activate {english}", f"立得{gem}钻石并激活{chinese}"
    else:
        desc = f"Get {bonus:,} extra Diamonds for first recharge", f"首次充值额外赠送{bonus}钻石"
    return {"product_id": product_id, "index": index, "type": "2" if card else "1", "cash": cash, "gem": gem,
            "gemaward": bonus, "month_card_id": card, "month_continue_day": 30 if card else "",
            "left_icon": CORNERS.get(index, 0), "icon": ICONS[index - 1],
            "right_txt": ribbon if card else "", "right_txt_cn": "月卡" if card else "",
            "desc": desc[0], "desc_cn": desc[1]}


def catalogue(ids, prices, gems, ribbon="Monthly"):
    return [product(index, *row, ribbon) for index, row in enumerate(zip(ids, prices, gems), 1)]


def in_yuan(ids, prices, **more):
    return catalogue(ids, prices, [10 * price for price in prices], **more)


def derive():
    yield "payment/payment_dev", in_yuan(SHORT_IDS, [6, 30, 98, 30, 98, 198, 328, 648], ribbon="月卡")
    yield "payment/payment_lumo", in_yuan(LUMO_IDS, [6, 30, 98, 25, 68, 198, 328, 648])
    yield "payment/payment_prod", catalogue(LONG_IDS, DOLLARS, GEMS_FOR_DOLLARS)
    yield "payment/payment_sea", catalogue(["com.torvilabs.tank.sea." + id for id in LONG_IDS], DOLLARS, GEMS_FOR_DOLLARS)
    yield "payment/payment_brakka", catalogue(SHORT_IDS, DOLLARS, GEMS_FOR_DOLLARS)
    yield "payment/payment_brakkahw", catalogue(SHORT_IDS, [round(price) for price in DOLLARS], GEMS_FOR_DOLLARS)
