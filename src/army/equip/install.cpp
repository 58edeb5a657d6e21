/*
 * Connects gear, alloys and fragments with the rest of the game. install registers callbacks for
 * login, opening the screen, red dots, tank bonuses, awards, the garage and holdings, and the
 * functions above it are mostly those callbacks. They share the state of EquipModel and
 * AlloyModel: login fills it, awards and replies change it, and the other callbacks read it when
 * asked.
 */
#include <algorithm>

#include "award/AwardKind.h"
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "engine/Layout.h"
#include "equip/EquipService.h"
#include "equip/EquipTip.h"
#include "equip/EquipView.h"
#include "equip/Gains.h"
#include "garage/GearGate.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "rules/modules/Army.h"
#include "tank/Bonuses.h"
#include "ui/BaseScene.h"
#include "ui/LargePictures.h"
#include "ui/Modules.h"

namespace equip {
using namespace award;
using namespace reddot;

namespace {
constexpr TextId kFragmentSuffix = 8023_text, kInGear = 8025_text, kNoGear = 70035_text;

EquipModel& equips() { return model<EquipModel>(); }

void takeLogin(const Value& reply) { equips().init(reply["main"]); }

void open(const Value& data) {
  const int slot = Gear::slotOf(data["type"].text());
  const auto gear = equips().listOf(slot);
  if (gear.empty()) return hint(text(kNoGear));
  constexpr size_t kSeenFirst = 12;
  // Fetches the pictures of the view and of the first twelve pieces, or of all if there are fewer,
  // before the screen appears.
  std::vector<std::string> pictures = picturesOf("csd/view/equip/EquipView");
  for (size_t place = 0; place < std::min(kSeenFirst, gear.size()); ++place) pictures.push_back(gear[place]->getIcon());
  // Copies slot and tank, because `data` may be gone by the time the pictures are ready.
  afterPictures(pictures, [slot, tank = data["selectTankUid"].whole()] { showScreen<EquipView>(slot, tank); });
}

// New gear outranks other reasons for a dot, but it is looked for only after the model has
// reported a dot at all.
Mark markOfGear() {
  if (!equips().isEquipHasRedDot()) return Mark::None;
  const auto isNew = [](const auto& held) { return held.second->isNew; };
  return std::ranges::any_of(equips().totalEquipList.all(), isNew) ? Mark::New : Mark::Dot;
}

// --- Awards

void describeGear(const Value& award, ItemData& item) {
  const EquipPtr gear = gearOfAward(award);
  describeByRow(gear->row(), item);
  item.icon = gear->getIcon();
  item.hasFlame = gear->isHasSuit();
  item.num = 1;
}

void describeFragment(const Value& award, ItemData& item) {
  // Must come first: it sets the name that the suffix is added to, and a count of 1 that the
  // award's number then replaces.
  describeGear(award, item);
  item.name += text(kFragmentSuffix);
  item.num = award["num"].whole();
  item.corner = {"Resources/equip/suipian.png", {-8, 8}};
}

void describeAlloy(const Value& award, ItemData& item) {
  // An alloy's id for the table is its level. The award may bring it inside "alloy"; otherwise the
  // award's own id is used.
  const AlloyEntity alloy(
      Value::record({{"type", item.type}, {"id", award["alloy"]["level"].whole(award["id"].whole())}}));
  // Without an attribute the item keeps what it had, since the icon, name and text below all come
  // from the alloy.
  if (!alloy.getAttribute()) return;
  item.bg = itemFrame(1);
  item.icon = alloy.getIcon();
  item.name = alloy.getName();
  item.intro = alloy.getAttributeDesc() + text(kInGear);
  item.nameTextColor = alloy.getColor();
}

void creditGear(const Value& award) {
  equips().add(award["equip"]);
  RedDotCommand::emitSignal(RedDotType::M_EQUIP, Mark::New);
}

// Fragments are counted per kind of gear, under equip_id, and not as single pieces with an id of
// their own.
void creditFragment(const Value& award) { equips().addFragments(gearOfAward(award)->equip_id, award["num"].whole()); }

Own<Node> createTip(const ItemData& item) { return create<EquipTip>(*gearOfAward(item.award), item.name); }

void installAwards() {
  onAward({AwardType::EQUIP},
          {.describe = describeGear, .credit = creditGear, .record = "equip", .createTip = createTip});
  onAward({AwardType::EQUIP_FRAGMENT},
          {.describe = describeFragment, .credit = creditFragment, .createTip = createTip});
  onAward({AwardType::ALLOY_1, AwardType::ALLOY_2, AwardType::ALLOY_3},
          {.describe = describeAlloy,
           .credit = [](const Value& award) { model<AlloyModel>().add(award); },
           .record = "alloy"});
}

// --- The garage, whose slots count from 0

void loadBest(int64_t tankUid, Answer answer) {
  // The capture takes the caller's callback before the assignment replaces it, so the gains are
  // shown first and the caller still gets the reply. A caller may leave its callback empty.
  answer.onSuccess = [showTank = answer.onSuccess](const Value& reply) {
    showGains(LOAD_EQUIP, equips().getAddAttribute());
    if (showTank) showTank(reply);
  };
  EquipService::loadEquipment(tankUid, equips().getEquipmentData(tankUid), answer);
}

void installGarage() {
  garage::GearGate& gate = garage::gearGate();
  gate.worn = [](int64_t tankUid, int slot) -> std::optional<garage::WornGear> {
    // The model counts slots from 1, so the garage's slot 0 is slot 1 here.
    const EquipPtr gear = equips().wornBy(tankUid, slot + 1);
    if (!gear) return std::nullopt;
    return garage::WornGear{gear->getIcon(), gear->getIconBg(), gear->isHasSuit()};
  };
  gate.hasDot = [](int64_t tankUid, int slot) {
    const EquipPtr gear = equips().wornBy(tankUid, slot + 1);
    // A worn piece decides by its own dot. An empty slot has one if there is a tank and a free
    // piece that fits.
    return gear ? gear->hasRedDot() : tankUid > 0 && equips().getFirstFreeEquip(slot + 1);
  };
  // GearIds of all zeros means that there is nothing to put on, so any other value promises an
  // improvement.
  gate.hasBetter = [](int64_t tankUid) { return equips().getEquipmentData(tankUid) != GearIds{}; };
  gate.loadBest = loadBest;
  gate.takeLineup = [](const Value& reply) { equips().updateAllEquipList(reply["equip"]); };
}

void installHoldings() {
  onHoldings("gear", [] {
    return holdingsOf(equips().totalEquipList, [](const EquipEntity& gear) {
      return recordOf(gear.equip_id, gear.level, gear.tank_unique_id, gear.silver, gear.alloy);
    });
  });
  onHoldings("alloys", [] {
    return holdingsOf(model<AlloyModel>().totalAlloyList, [](const AlloyEntity& alloy) {
      return recordOf(alloy.alloy_id, alloy.level, alloy.exp, alloy.equip_unique_id, alloy.pos);
    });
  });
  onHoldings("fragments", [] {
    Value held = Value::record();
    // JSON-like records need text as keys, so fragment id 12 is stored under "12".
    for (const auto& [id, count] : equips().fragments) held[std::to_string(id)] = count;
    return held;
  });
}
}  // namespace

void install() {
  onState(LoginStep::Equip, takeLogin);
  onState(LoginStep::Alloys, [](const Value& reply) { model<AlloyModel>().init(reply["main"]["alloy"]); });
  MainCommand::onOpen(ModuleType::EQUIP, open);
  // The downloadable module of the alloys has no screens, so opening it only fetches its files.
  MainCommand::onOpen(ModuleType::ALLOY, [](const Value& args) { Modules::start("alloy", {}, args); });
  RedDotCommand::onRule(RedDotType::M_EQUIP, markOfGear);
  // Gear counts only while its tank stands in the formation.
  tank::onBonus(
      [](const tank::TankEntity& tank) { return tank.isBattle() ? equips().bonusOf(tank.equip) : TankBonus{}; });
  installAwards();
  installGarage();
  installHoldings();
}

}  // namespace equip
