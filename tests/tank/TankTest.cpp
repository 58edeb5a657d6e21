// A tank's record and its strength, advancement, and the garage that holds the player's tanks.
#include "app/features.h"
#include "award/AwardItem.h"
#include "base/Files.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "levelup/RoleUpgradeModel.h"
#include "tank/AdvanceModel.h"
#include "tank/Bonuses.h"
#include "tank/GarageModel.h"
#include "tank/ItemCard.h"
#include "tank/MonsterConfig.h"
#include "tests/ui/TestScene.h"

using namespace tank;

namespace {
// For the literals in these tests only: the result is dereferenced unchecked, so the text must be
// valid JSON.
Value parse(const std::string& json) { return *Value::parse(json); }

std::vector<int64_t> idsOf(const std::vector<TankPtr>& tanks) {
  std::vector<int64_t> ids;
  for (const TankPtr& tank : tanks) ids.push_back(tank->unique_id);
  return ids;
}

struct TankTest : SceneTest {
  // Names are compared in English below, so the language is set before the login. The destructor
  // undoes both for the tests that follow.
  TankTest() {
    dru.language = "en";
    startLogin("cid", "sign");
  }
  ~TankTest() override {
    endLogin();
    dru = {};
  }
  static GarageModel& garage() { return model<GarageModel>(); }
};
}  // namespace

TEST_F(TankTest, TotalsAreRoundedOnceAfterAllFactors) {
  const Value row = parse(R"({"attack":586,"defense":100,"blood":1000,"wear":50,"anti_wear":40,"crit_hurt":1500})");
  const Value talent =
      parse(R"({"attack_plus":1.15,"defense_plus":1.2,"blood_plus":1,"hit_plus":55,"dodge_rate":35,"crit_rate":55})");
  EXPECT_EQ(attributesOf(basicsOf(row, 10), talent).attack, 1150);
  // The basic value keeps its fraction. Rounding it to 135 here would change the total worked out
  // below.
  EXPECT_EQ(basicsOf(row, 2, 1.5).defense, 134.5);

  TankBonus bonus{.defense = 10, .defenseFactor = 1.1, .wear = 15, .hit = 5, .morale = 3};
  // Plain values add up and factors multiply, so the defense becomes (134.5 + 10) * 1.2 * 1.1 * 2
  // = 381.48, rounded to 381. Morale doesn't add up: 3 and 4 leave 4.
  bonus += {.defenseFactor = 2, .crit = 100, .dodge = 5, .critHurt = 250, .morale = 4};
  const TankAttributes total = attributesOf(basicsOf(row, 2, 1.5), talent, bonus);
  EXPECT_EQ(total.asRecord(), parse(R"({"attack":753,"defense":381,"blood":1172,"wear":65,"anti_wear":40,
      "hit_plus":1055,"dodge_rate":40,"crit_rate":155,"crit_hurt":1750,"disarm_anti":0,"morale":4})"));
}

TEST_F(TankTest, AdvancementAddsUpItsSpecials) {
  using enum Special;
  const AdvanceModel& advance = model<AdvanceModel>();
  EXPECT_EQ(advance.getAdvanceAddList(27, 7),
            (std::map<Special, double>{{Attack, 700}, {Blood, 10000}, {Hit, 400}, {Dodge, 150}, {Morale, 4}}));
  // The bonus joins the sum of the specials, 700, with what the advancement levels give by
  // themselves.
  EXPECT_EQ(advance.bonusOf(27, 7).attack, 700 + 820);
  // A level far beyond the table must neither overflow nor run off its end; the factor stays at
  // 1.4.
  EXPECT_EQ(advance.bonusOf(27, 1LL << 60).bloodFactor, 1.4);

  struct Case {
    int tankId, level, next;
    bool isMax, isNoStarUp;
    int material, purple, orange;
  };
  for (const Case& c : {Case{24, 0, 1, false, false, 0, 0, 0}, Case{24, 7, 29, false, true, 328500, 0, 0},
                        Case{24, 8, 29, true, true, 528500, 0, 0}, Case{27, 5, 45, false, true, 78500, 800, 0},
                        Case{69, 6, 23, false, false, 178500, 1800, 0}, Case{49, 5, 50, false, true, 78500, 0, 800},
                        Case{2, 1, 0, true, false, 2500, 0, 0}}) {
    SCOPED_TRACE(fillIn("tank %d at %d", c.tankId, c.level));
    const TankEntity tank(Value::record({{"tank_id", c.tankId}, {"advance_level", c.level}}));
    EXPECT_EQ(advance.atSpecailAttr(tank)["id"].whole(), c.next);
    EXPECT_EQ(advance.testMax(tank), c.isMax);
    EXPECT_EQ(advance.testAddStar(tank), c.isNoStarUp);
    // These are the costs of all levels so far, not of the next one: the material grows from
    // 178500 at level 6 to 328500 at 7 and 528500 at 8.
    const auto [material, purple, orange] = tank.getAdvanceSourceNum();
    EXPECT_EQ(std::tuple(material, purple, orange), std::tuple(c.material, c.purple, c.orange));
  }
}

TEST_F(TankTest, AStarUpRenewsAllOfTheSameObject) {
  const TankPtr tank = garage().updateTank(parse(R"({"unique_id":7,"tank_id":27,"level":50,"advance_level":5})"));
  // A copy, since the tank itself is about to change.
  const TankAttributes before = tank->total();
  EXPECT_TRUE(tank->isNeedReform());
  // Set on the client and absent from the records below, so it has to survive the update.
  tank->expedition_status = true;

  // The same unique id arrives with another kind, 69 in place of 27, as after a star-up.
  garage().init(parse(R"({"tank":[{"unique_id":7,"tank_id":69,"level":50,"advance_level":6,"reform_stage":1}],
                          "formation":{"p_1":0}})"));
  // The pointer itself must be the same, so that whoever holds the tank sees its new state. Name,
  // talent and skill are derived from the kind and have to follow it.
  ASSERT_EQ(garage().getEntityByUniqueID(7), tank);
  EXPECT_EQ(std::tuple(tank->name(), tank->quality(), tank->star()), std::tuple("Jagdpanther II", 5, 6));
  EXPECT_EQ(tank->talent().id, 69);
  EXPECT_EQ(tank->compatSkill().id, config("tank")[69]["compat_skill_id"].whole());
  EXPECT_GT(tank->total().attack, before.attack);
  EXPECT_FALSE(tank->isNeedReform());
  EXPECT_TRUE(tank->expedition_status);

  // An attack told by the record is taken as it is. A reform stage outside the table falls back to
  // a ratio of 1 and asks for no refit, even at an absurd level.
  garage().updateEntityData(parse(R"({"unique_id":7,"tank_id":69,"attack":1000,"reform_stage":99,"level":999})"));
  EXPECT_EQ(tank->basics().attack, 1000);
  EXPECT_EQ(tank->getReformRatio(), 1);
  EXPECT_FALSE(tank->isNeedReform());
}

TEST_F(TankTest, FeaturesAddToOwnTanksButNotToAnothers) {
  // Bound to the id 77, which both tanks below carry. The other player's tank thus stays without
  // the bonus because of isOther, not because of its id.
  onBonus([](const TankEntity& tank) { return TankBonus{.wear = tank.unique_id == 77 ? 30.0 : 0}; });
  const Value record = parse(R"({"unique_id":77,"tank_id":26,"level":60,"attack":5000,"wear":9,"hit_plus":0})");
  const TankEntity own(record);
  EXPECT_EQ(own.total().wear, own.initial().wear + 30);

  const TankAttributes other = tankOfAward(Value::record({{"tank", record}, {"isOther", true}}))->total();
  // What the record tells is final. This includes the hit of 0, which counts as told and isn't
  // filled in from the talent.
  EXPECT_EQ(std::tuple(other.attack, other.wear, other.hit), std::tuple(5000, 9, 0));
  EXPECT_EQ(other.crit, own.total().crit) << "the talent's, where none is told";
}

TEST_F(TankTest, TheGarageKeepsOrder) {
  // In a formation, a positive number is a tank's unique id, 0 an open but empty position and -1 a
  // closed one.
  garage().init(parse(R"({"formation":{"p_1":5,"p_2":0,"p_3":1,"p_4":-1,"p_5":-1,"p_6":-1},"tank":[
      {"unique_id":1,"tank_id":2},{"unique_id":2,"tank_id":9,"level":8},{"unique_id":3,"tank_id":26},
      {"unique_id":4,"tank_id":10,"level":8},{"unique_id":5,"tank_id":3},{"unique_id":6,"tank_id":9,"level":9}]})"));
  // Tanks of the formation lead in the order of their positions, here 5 and 1. The rest is sorted:
  // 6 at level 9 comes before 4 and 2, which are at level 8.
  EXPECT_EQ(idsOf(garage().totalTanks()), (std::vector<int64_t>{5, 1, 3, 6, 4, 2}));

  // Opening changes only closed positions: p_3 keeps its tank, p_4 turns from -1 to 0, and names
  // that aren't positions are ignored.
  EventUtil::dispatch(levelup::FORMATION_OPENED, parse(R"(["p_3","p_4","p_9","x"])"));
  EXPECT_EQ(garage().formation(), parse(R"({"p_1":5,"p_2":0,"p_3":1,"p_4":0,"p_5":-1,"p_6":-1})"));

  // The list adds tank 8 and raises tank 2 to level 20 without repeating its kind. A single update
  // for the unknown id 9, by contrast, adds nothing.
  garage().updateTankListBySerData(parse(R"({"8":{"unique_id":8,"tank_id":49},"2":{"unique_id":2,"level":20}})"));
  garage().updateEntityData(parse(R"({"unique_id":9,"tank_id":49})"));
  // Entries may be ids, as text or number, or records; the unknown 99 does no harm. Removing tank
  // 5 also has to empty its position.
  garage().removeResolveList(parse(R"(["4",{"unique_id":5},99])"));
  EXPECT_EQ(idsOf(garage().unselectedTanks()), (std::vector<int64_t>{8, 3, 2, 6}));
  EXPECT_EQ(garage().formation()["p_1"], kEmpty);

  // A new init drops every tank that it doesn't list.
  garage().init(parse(R"({"tank":[{"unique_id":3,"tank_id":26}]})"));
  EXPECT_EQ(idsOf(garage().totalTanks()), std::vector<int64_t>{3});
}

TEST_F(TankTest, NonsenseLeavesTheGarageSound) {
  // Only the first tank is usable: the others have an unknown kind, no unique id, or aren't
  // records at all. In the formation, the repeated 1, the dropped tank 2 and the -5 become empty
  // positions, while the text and the absent p_6 count as closed.
  garage().init(parse(R"({"tank":[{"unique_id":1,"tank_id":2},{"unique_id":2,"tank_id":999},{"tank_id":3},7],
                          "formation":{"p_1":1,"p_2":1,"p_3":2,"p_4":-5,"p_5":"x"}})"));
  const Value sound = parse(R"({"p_1":1,"p_2":0,"p_3":0,"p_4":0,"p_5":-1,"p_6":-1})");
  EXPECT_EQ(garage().formation(), sound);
  garage().updateFormation(parse("{}"));
  EXPECT_EQ(garage().formation(), sound);
  EXPECT_EQ(idsOf(garage().totalTanks()), std::vector<int64_t>{1});
}

TEST_F(TankTest, AnAwardNamesItsTable) {
  // The process id keeps test runs at the same time out of each other's folder.
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("tank" + std::to_string(getpid()));
  std::filesystem::create_directories(folder / "data");
  writeFile(folder / "data/mining_monster.json", R"({"11":{"name":"Tiger","quality":5,"icon":58}})");
  assets().addFolder(folder);
  installFeatures({"tank"});
  EXPECT_FALSE(MonsterConfig::getTable(1).exists() || MonsterConfig::getTable(9).exists());
  // Monster type 4 leads to the table written above, which supplies name, quality and icon.
  award::ItemData item = award::getItemData(parse(R"({"type":11,"id":11,"monster_type":4})"));
  // The table has to be loaded by now, as everything below works without its file.
  std::filesystem::remove_all(folder);
  EXPECT_EQ(item.icon, "tank/icon/icon_t58.png");
  EXPECT_EQ(item.quality, 5);
  item.bgScale = 1.3f;
  const Own<Node> card = award::createAwardView(item, award::AwardStyle::Card);
  EXPECT_EQ(viewOf<ItemCard>(*card).getTitle(), "Tiger");
  EXPECT_EQ(viewOf<ItemCard>(*card).fatherSprite.scaleX(), 1.3f);
  EXPECT_EQ(viewOf<award::AwardView>(*award::createAwardView(item)).getTitle(), "Tiger");
  EXPECT_EQ(TankEntity(1).getCard(), "tank/card/card_t19.jpg");
  EXPECT_EQ(GarageModel::getLittleIconByTankId(1), "tank/little_icon/19.png");
}

// --- The tables

TEST_F(TankTest, EveryKindIsWhole) {
  const AdvanceModel& advance = model<AdvanceModel>();
  for (const auto& [id, row] : config("tank").fields()) {
    SCOPED_TRACE("tank " + id);
    const TankEntity tank(row["tank_id"]);
    EXPECT_EQ(tank.location(), row["location"].whole()) << "as it is drawn";
    EXPECT_FALSE(tank.talent().desc.empty() || tank.des().empty() || tank.typeName().empty());
    EXPECT_FALSE(tank.commonSkill().desc.empty() || tank.compatSkill().desc.empty());
    EXPECT_FALSE(assets().find(GarageModel::getLittleIconByTankId(tank.tank_id)).empty());
    // Each name in a talent's description must be one that the talent map knows.
    for (const TalentEntity::Entry& entry : tank.talent().desc)
      EXPECT_TRUE(std::ranges::count(GarageModel::getTalentMap(), entry.name)) << entry.name;

    const int64_t before = row["last_tank_id"].whole();
    // Kinds that no other kind turns into have nothing to compare with.
    if (!before) continue;
    // The two tables must agree: the earlier kind's special at the star-up level names this very
    // kind as its result.
    EXPECT_EQ(advance.atSpecailByLevel(before, Advancement::kStarUpLevel)["param"], row["tank_id"]);
    EXPECT_EQ(advance.atScepcailList(before), advance.atScepcailList(tank.tank_id)) << "a star-up keeps all specials";
    EXPECT_EQ(tank.quality(), TankEntity(before).quality() + 1);
  }
}

TEST_F(TankTest, TheWorstOfAQualityBeatsTheUsualOneBelow) {
  for (const int level : {1, 50, 150}) {
    // Grouped by quality in ascending order, so the group below has already been sorted when the
    // next one is compared with it. Qualities have to follow one another without a gap.
    std::map<int64_t, std::vector<int64_t>> powers;
    for (const auto& [id, row] : config("tank").fields()) {
      const TankEntity tank(Value::record({{"tank_id", id}, {"level", level}}));
      powers[tank.quality()].push_back(fightPowerOf(tank.total()));
    }
    for (auto& [quality, sorted] : powers) {
      std::ranges::sort(sorted);
      if (quality == 1) continue;
      const std::vector<int64_t>& below = powers[quality - 1];
      // The weakest is compared with the middle of the group below, not with its best. Of five
      // sorted powers that is the third, of four the third as well.
      EXPECT_GT(sorted.front(), below[below.size() / 2]) << "quality " << quality << " at level " << level;
    }
  }
}
