// The campaign's balance, tried by playing all of it against the server. PAR in tables/campaign.py sets it.
#include <gtest/gtest.h>

#include <utility>

#include "rules/Training.h"
#include "standin/Game.h"
#include "standin/Tables.h"
#include "standin/campaign/Campaign.h"
#include "standin/equip/Gear.h"
#include "standin/tank/Tanks.h"

namespace {
constexpr int64_t kLast = 754;
constexpr int kVisitsADay = 3;
constexpr int kPatience = 4;  // defeats in one visit, after which he raids instead
constexpr int kFewDays = 3;
constexpr int64_t kTrainingFrom = 5;

// He trains, researches and strengthens for real, from what the campaign and the supplies bring. What luck and the rest
// of the game give an ordinary player is assumed.
namespace assumed {
// Draws and shops bring the tanks and gear that are usual at this lower level: the campaign must not count on luck.
int64_t luckAt(int64_t level) { return std::max<int64_t>(1, level - 1 - level / 10); }

// A better piece takes over the level of the former, whose silver comes back when it is dismantled.
void drawsAndShops(Commander& commander, const Commander& lesser) {
  for (int position = 1; position <= kPositions; ++position) {
    const Value usual = tank::tankAt(lesser, position);
    if (!usual.exists()) continue;
    if (!tank::tankAt(commander, position).exists())
      commander["formation"][positionKey(position)] = tank::addTank(commander, usual["tank_id"].whole());
    const Value own = tank::tankAt(commander, position);
    for (const char* field : {"tank_id", "advance_level"})
      commander["tank"][own["unique_id"].text()][field] = usual[field];
    for (const char* component : Gear::kComponents) {
      const Value offered = lesser["equip"][usual["equip"][component].whole()];
      const Value worn = std::as_const(commander)["equip"][own["equip"][component].whole()];
      if (equip::rowOf(offered)["initial"].whole() <= equip::rowOf(worn)["initial"].whole()) continue;
      if (worn.exists()) equip::removeGear(commander, worn["unique_id"].whole());
      equip::wear(commander, own["unique_id"].whole(),
                  equip::addGear(commander, offered["equip_id"].whole(), worn["level"].whole(1)));
    }
  }
}
}  // namespace assumed

enum class Care { None, UntilChapterTwo, Always };  // for how long he looks after his tanks

class Player {
 public:
  explicit Player(Care care) : care_(care) {
    game_.pull("clock " + std::to_string(now_));
    me_ = &game_.enlist();
  }

  // Until all is won, or one checkpoint has held him up for more than a few days.
  void play() {
    for (int visitsHere = 0; won() < kLast && visitsHere < kFewDays * kVisitsADay;) {
      const int64_t before = won();
      visit();
      visitsHere = won() == before ? visitsHere + 1 : 0;
      game_.pull("clock " + std::to_string(now_ += 24 * 3600 / kVisitsADay));
    }
  }

  int64_t won() const { return campaign::checkpointsWon(*me_); }
  int64_t scene() const { return table("checkpoint")[won() + 1]["scene_id"].whole(); }
  int64_t level() const { return me_->level(); }
  int defeats = 0, firstDefeatAt = 0;

 private:
  bool cares() const { return care_ == Care::Always || (care_ == Care::UntilChapterTwo && scene() <= 4); }
  Value call(const std::string& method, const Value& p = Value::record()) { return game_.call(*me_, method, p); }

  void visit() {
    if (cares()) liveElsewhere();
    for (int lost = 0; lost < kPatience && won() < kLast;) {
      if (cares() && (lost > 0 || won() % 5 == 0 || scene() == 1)) lookAfterTanks();
      const int64_t id = won() + 1, sceneBefore = scene();
      if (!call("checkpoint.attack", Value::record({{"checkpoint_id", id}}))["fight_result"].exists()) break;
      if (won() < id && !firstDefeatAt) firstDefeatAt = int(id);
      if (won() < id) ++lost, ++defeats;
      if (scene() != sceneBefore) call("checkpoint.drawSceneAward", Value::record({{"scene_id", sceneBefore}}));
    }
    const int64_t raided = won() - (table("checkpoint")[won()]["type"].whole() == 2);
    while (call("checkpoint.raids", Value::record({{"checkpoint_id", raided}, {"times", 5}}))["list"].exists()) {
    }
  }

  void liveElsewhere() {
    if (level() >= kTrainingFrom) train();
    research();
    for (int64_t left = call("supply.show")["supply_num"].whole(); left > 0 && level() >= 4; --left)
      call("supply.supply");
  }

  // The lowest of his formation take the slots that he has, with all his cards.
  void train() {
    std::vector<std::string> slots;
    for (int slot = 1; slot <= Training::kSlots; ++slot) {
      const Value at = Value::record({{"position", Training::positionOf(slot)}});
      call("train.unlock", at);
      call("train.draw", at);
      if (call("train.get")["train"][Training::positionOf(slot)]["status"] == Training::kFree)
        slots.push_back(Training::positionOf(slot));
    }
    std::vector<Value> tanks;
    for (int position = 1; position <= kPositions; ++position)
      if (const Value tank = tank::tankAt(*me_, position); tank.exists()) tanks.push_back(tank);
    std::ranges::stable_sort(tanks, {}, [](const Value& tank) { return tank["level"].whole(); });
    for (const Value& tank : tanks) {
      if (slots.empty()) break;
      Value p = Value::record({{"position", slots.back()}, {"unique_id", tank["unique_id"]}, {"type", 1}});
      if (isRefusal(call("train.start", p))) continue;
      slots.pop_back();
      for (const char* pack : {"3", "2", "1"})
        for (p["exp_card"] = pack; !isRefusal(call("train.massRapid", p));) {
        }
    }
  }

  void research() {
    for (bool hasBooks = true; std::exchange(hasBooks, false);)
      for (const auto& [id, row] : table("technology_type").fields()) {
        call("technology.activation", Value::record({{"id", row["id"]}}));
        hasBooks |= !isRefusal(call("technology.upgrade", Value::record({{"id", row["id"]}})));
      }
  }

  Commander usualAt(int64_t level) const {
    Commander usual(game_);
    usual["baseinfo"]["level"] = level;
    tank::furnishGarage(usual);
    equip::furnishGear(usual);
    return usual;
  }

  // What the result dialog advises: draw, fill the formation, put gear on, strengthen it.
  void lookAfterTanks() {
    assumed::drawsAndShops(*me_, usualAt(assumed::luckAt(level())));
    const Commander& me = *me_;
    for (int position = 1; position <= kPositions; ++position)
      if (tank::formationOf(me)[positionKey(position)].whole() == kEmpty) fill(position);
    for (const Value pieces = me["equip"]; const auto& [uniqueId, piece] : pieces.fields())
      if (!piece["tank_unique_id"].whole()) putOn(piece);
    while (strengthenTheCheapest()) {
    }
  }

  void fill(int position) {
    Value spare = (*me_)["tank"];
    for (int taken = 1; taken <= kPositions; ++taken) spare.remove(tank::tankAt(*me_, taken)["unique_id"].text());
    for (const auto& [uniqueId, tank] : spare.fields()) (*me_)["formation"][positionKey(position)] = tank["unique_id"];
  }

  void putOn(const Value& piece) {
    const char* component = Gear::componentOf(equip::rowOf(piece)["type"].whole());
    for (int position = 1; position <= kPositions; ++position)
      if (const Value tank = tank::tankAt(*me_, position); tank.exists() && !tank["equip"][component].whole()) {
        call("equip.equipment",
             Value::record({{"tank_unique_id", tank["unique_id"]}, {component, piece["unique_id"]}}));
        return;
      }
  }

  bool strengthenTheCheapest() {
    Value cheapest;
    int64_t least = me_->balance(AwardType::SILVER) + 1;
    for (const auto& [uniqueId, piece] : std::as_const(*me_)["equip"].fields()) {
      const int64_t next = piece["level"].whole() + 1;
      const int64_t cost = Gear::upgradeCostOf(equip::rowOf(piece), table("equip_upgrade")[next], equip::constant());
      if (piece["tank_unique_id"].whole() && next <= 2 * level() && cost < least) cheapest = piece, least = cost;
    }
    if (!cheapest.exists()) return false;
    const char* component = Gear::componentOf(equip::rowOf(cheapest)["type"].whole());
    call("equip.strengthen", Value::record({{"unique_id", cheapest["unique_id"]}, {"type", component}}));
    return std::as_const(*me_)["equip"][cheapest["unique_id"].whole()]["level"] != cheapest["level"];
  }

  Game game_;
  Commander* me_;
  const Care care_;
  int64_t now_ = 1'700'000'000;
};

TEST(CampaignBalance, WhoeverLooksAfterHisTanksWinsTheWarWithoutALongHalt) {
  Player player(Care::Always);
  player.play();
  ASSERT_EQ(player.won(), kLast) << "stuck in scene " << player.scene() << " at level " << player.level();
  EXPECT_GT(player.firstDefeatAt, 12) << "the first two scenes forgive";
  EXPECT_GT(player.defeats, kLast / 20) << "it is no stroll";
  EXPECT_LT(player.defeats, kLast / 2) << "he keeps winning";
  EXPECT_GE(player.level(), table("checkpoint")[kLast]["level"].whole()) << "the war pays for the levels that it takes";
}

TEST(CampaignBalance, WhoeverDoesNothingGetsStuck) {
  struct Case {
    Care care;
    int64_t fromScene, toScene;
  };
  for (const Case& c : {Case{Care::None, 2, 3}, Case{Care::UntilChapterTwo, 5, 11}}) {
    Player player(c.care);
    player.play();
    EXPECT_GT(player.firstDefeatAt, 5) << "nobody loses in the first scene";
    EXPECT_GE(player.scene(), c.fromScene);
    EXPECT_LE(player.scene(), c.toScene);
  }
}
}  // namespace
