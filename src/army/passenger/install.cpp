/*
 * Connects passengers to the rest of the game: opening their screen, describing and crediting
 * their awards, and reporting what the player holds. install registers the handlers, which share
 * the model's isCurrent. Awards and tank changes clear it, heldCrew answers kNotFetched while it
 * is clear, and the next list sets it again.
 */
#include "award/AwardKind.h"
#include "core/BaseModel.h"
#include "core/Config.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/Holdings.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "passenger/MainController.h"
#include "passenger/PassengerModel.h"
#include "passenger/PassengerService.h"
#include "passenger/PassengerTip.h"
#include "rules/FeatureAwards.h"
#include "rules/modules/Army.h"
#include "tank/GarageModel.h"
#include "ui/BaseScene.h"
#include "ui/Modules.h"

namespace passenger {
using namespace award;

namespace {
constexpr TextId kFragment = 8023_text;

// The row is found by the award's id or, if there is none, by its passenger_id.
const Value& rowOf(const Value& award) { return config("passenger")[award["id"].text(award["passenger_id"].text())]; }

void describe(const Value& award, ItemData& item) {
  Value row = rowOf(award);
  if (!row.exists()) return;
  // The award's own quality wins: with 5 in the award and 3 in the row, the item is described with
  // 5.
  if (award["quality"].exists()) row["quality"] = award["quality"];
  describeByRow(row, item);
  item.icon = fillIn("res/passenger/%d_1.png", row["id"]);
  item.num = award["num"].whole(1);
}

void describeFragment(const Value& award, ItemData& item) {
  describe(award, item);
  // describe has to run first, because its name is extended here and its number, 1 by default, is
  // replaced below.
  item.name += text(kFragment);
  item.num = award["num"].whole();
  item.corner = {"Resources/equip/suipian2.png", {-10, 27}};
}

Own<Node> createTip(const ItemData& item) {
  return create<PassengerTip>(rowOf(item.award), item.type == AwardType::PASSENGER_FRAGMENT);
}

void open(const Value& tab) {
  // Runs only after the list has arrived. A missing idx1 or idx2 counts as 1.
  const auto show = [tab] { showScreen<MainController>(tab["idx1"].whole(1), tab["idx2"].whole(1)); };
  PassengerService::getPassengerlist({login().life, [show](const Value&) { Modules::start("passenger", show); }});
}

// Neither an award nor a change of tanks tells enough for a passenger's record. So the model's list only counts as
// outdated, until the server sends the next one.
void outdate(const Value&) { model<PassengerModel>().isCurrent = false; }

Value heldCrew() {
  if (!model<PassengerModel>().isCurrent) return kNotFetched;
  return holdingsOf(model<PassengerModel>().list(), [](const PassengerEntity& one) {
    Value held = recordOf(one.passenger_id, one.num, one.level, one.exp);
    // A tank is named only if the garage has it, so readers of the holdings get no id without a
    // tank.
    if (model<tank::GarageModel>().getEntityByUniqueID(one.tank_unique_id)) held["tank"] = one.tank_unique_id();
    return held;
  });
}
}  // namespace

void install() {
  MainCommand::onOpen(ModuleType::PASSENGER, open);
  onAward({AwardType::PASSENGER}, {.describe = describe, .credit = outdate, .createTip = createTip});
  onAward({AwardType::PASSENGER_FRAGMENT}, {.describe = describeFragment, .credit = outdate, .createTip = createTip});
  EventUtil::add(EventUtil::LINEUP_SUCCESS, dru.life, outdate);  // a tank takes over the crew of the one it replaces
  onHoldings("passengers", "passenger.getpassengerlist", heldCrew);
}

}  // namespace passenger
