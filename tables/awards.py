"""Awards, for the scripts whose tables hold them. Their types are those of rules/AwardType.h and rules/FeatureAwards.h."""
from written import table

CURRENCY = {row["key"]: row["id"] for row in table("currency").values()}
(DIAMOND, ENERGY, SILVER, EXP_CARD, BOOKS, BLUE_IRON, PURPLE_IRON, ORANGE_IRON, EXPEDITION_COINS, WHISKY, MATERIAL,
 PRESTIGE, SOUL_FRAGMENT, TICKETS, REPUTATION) = (CURRENCY[key] for key in (
     "diamond", "energy", "silver", "exp_card", "technology_hammer", "blue_iron", "purple_iron", "orange_iron",
     "expedition_coins", "whisky", "advance_material", "prestige", "soul_fragment", "ticket", "reputation"))
TANK, GEAR, GEAR_FRAGMENT, ITEM = range(11, 15)
SOUL, PASSENGER, PASSENGER_FRAGMENT = 22, 25, 26
PER_LEVEL = 1  # an award of silver or books with this id is multiplied by the commander's level


def award(kind, which, count):
    return {"type": kind, "id": which, "num": count}


def some(currency, count):
    return award(currency, 0, count)


def item(which, count=1):
    return award(ITEM, which, count)


def awards(*triples):
    return [award(*triple) for triple in triples]


def rows(columns, lines, first=1):
    """The first column counts the lines; in the others a tuple is one award and a list several."""
    def cell(value):
        return awards(value) if isinstance(value, tuple) else awards(*value) if isinstance(value, list) else value
    return [dict(zip(columns.split(), [number, *map(cell, line)], strict=True)) for number, line in enumerate(lines, first)]


def by_rank(prizes):
    return rows("rank award", [[prize] for prize in prizes])


def with_columns(table, **columns):
    return [row | columns for row in table]
