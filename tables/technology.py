"""The technologies, and what each gives and costs at each level."""
from campaign import WAR_IS_WON
from written import table

# template (the screen's group of technologies, and the factor of its price), commander level, attribute, gain of each
# level, names
TECHNOLOGIES = [
    (1, 15, 1, 6, "Rifled Barrels", "线膛炮管"),
    (1, 15, 2, 4, "Welded Armor", "焊接装甲"),
    (1, 20, 3, 20, "Diesel Engines", "柴油发动机"),
    (2, 30, 4, 0.002, "Shaped Charges", "聚能装药"),
    (2, 35, 5, 0.002, "Sloped Armor", "倾斜装甲"),
    (2, 40, 6, 0.002, "Gas Turbines", "燃气轮机"),
]
FIRST_FACTOR = 4  # attributes from this number on gain a factor, those before it an amount
EXP_OF_BOOK = 10  # as in rules/Technology.h


def values_at(level):
    row = {"level": level}
    after_the_war = 25 + 2 * (level - WAR_IS_WON) if level > WAR_IS_WON else 0
    for number, (template, _, attribute, gain, *_) in enumerate(TECHNOLOGIES, 1):
        books, researches = template * (5 + level // 12 + after_the_war), 2 + level // 60
        row[f"attribute{number}"] = attribute
        row[f"value{number}"] = round(1 + gain * level, 3) if attribute >= FIRST_FACTOR else gain * level
        row[f"tech_hammer{number}"] = books
        row[f"exp{number}"] = books * researches * EXP_OF_BOOK
    return row


def derive():
    yield "technology_type", [
        {"id": number, "template": template, "level": level, "name": name, "name_cn": name_cn}
        for number, (template, level, _, _, name, name_cn) in enumerate(TECHNOLOGIES, 1)
    ]
    yield "technology_value", [values_at(level) for level in range(1, max(table("level")) + 2)]
