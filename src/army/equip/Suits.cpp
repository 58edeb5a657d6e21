/*
 * Reads suits from the table equip_suit and shows their bonuses and pieces. getSuitReward turns a
 * suit into lines of text per tier, with the title at index 0, and both showSuitRewards and
 * SuitCell2 rely on that layout when they number their labels. SuitCell adds the pieces and
 * decides which of them are lit.
 */
#include "equip/Suits.h"

#include "award/AwardItem.h"
#include "core/Config.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "equip/EquipModel.h"

namespace equip {
namespace {
constexpr TextId kRaisedNames[] = {9018_text, 9019_text, 9020_text, 9021_text, 8036_text, 8037_text};
constexpr size_t kBonusesInPoints = 3, kUsualBonuses = 4;
constexpr Color kGold{245, 218, 135}, kWhite{255, 255, 255}, kGrey{177, 177, 177};

void write(Label& label, const std::string& line, Color color) {
  label.setText(line);
  label.setColor(color);
}
}  // namespace

std::vector<std::vector<std::string>> getSuitReward(int64_t suitId) {
  std::vector<std::vector<std::string>> tiers;
  const Value& suit = config("equip_suit")[suitId];
  for (int tier = 1; suit.exists() && tier <= Gear::kTiers; ++tier) {
    std::vector<std::string> lines{tableText(suit, fillIn("condition%d", tier)) + ":"};
    for (const auto& [raised, value] : Gear::bonusesOf(suit, tier)) {
      // The title is already in `lines`, so its size is 1 at the first bonus and 4 at the fourth.
      // The first three bonuses are therefore plain points, and later ones are tenths of a
      // percent: 125 becomes 12.5%.
      const std::string amount =
          lines.size() > kBonusesInPoints ? numberText(value / 10.) + "%" : std::to_string(value);
      lines.push_back(text(kRaisedNames[raised - 1]) + "+" + amount);
    }
    tiers.push_back(lines);
  }
  return tiers;
}

bool hasSixProper(int64_t suitId) {
  return Gear::bonusesOf(config("equip_suit")[suitId], Gear::kTiers).size() > kUsualBonuses;
}

// Makes new entities from the table's rows; they aren't the player's own pieces. An unknown suit
// gives an empty list.
std::vector<EquipPtr> getSuitEquipBySuitId(int64_t suitId) {
  std::vector<EquipPtr> pieces;
  const Value& suit = config("equip_suit")[suitId];
  for (int slot = 1; suit.exists() && slot <= Gear::kSlots; ++slot)
    pieces.push_back(std::make_shared<EquipEntity>(suit[fillIn("equip_id%d", slot)]));
  return pieces;
}

void showSuitRewards(BaseView& view, int64_t suitId, int pieces) {
  for (int tier = 1; const auto& lines : getSuitReward(suitId)) {
    // Tier 1 needs two pieces, so three pieces reach tiers 1 and 2 but not 3.
    const bool isReached = pieces > tier;
    write(view.InjectView<Label>(fillIn("reward_%d", tier)), lines[0], isReached ? kGold : kGrey);
    // Stops after the fourth bonus; SuitCell2 has the labels for the rest.
    for (size_t number = 1; number < lines.size() && number <= kUsualBonuses; ++number)
      write(view.InjectView<Label>(fillIn("reward_%d_%d", tier, number)), lines[number], isReached ? kWhite : kGrey);
    ++tier;
  }
}

void SuitCell::update(const EquipEntity& gear) {
  const auto& equips = model<EquipModel>();
  const int64_t suitId = gear.getSuitID();
  InjectView<Sprite>("suitTitle").setPicture(gear.getSuitTitle());
  for (const EquipPtr& piece : getSuitEquipBySuitId(suitId)) {
    const EquipPtr worn = equips.wornBy(gear.tank_unique_id, piece->getType());
    // On a tank, a piece is lit if what the tank wears in that slot belongs to the same suit. Off
    // a tank, the piece of the gear's own type is lit.
    showPiece(*piece, gear.isLoad() ? worn && worn->getSuitID() == suitId : piece->getType() == gear.getType());
  }
  showSuitRewards(*this, suitId, equips.getCurrentEquipSuitNum(suitId, gear.tank_unique_id));
}

void SuitCell::showPiece(const EquipEntity& piece, bool isLit) {
  const int slot = piece.getType();
  InjectView<Sprite>(fillIn("suit_bg_%d", slot)).setPicture(isLit ? piece.getIconBg() : award::itemFrame(1));
  auto& icon = InjectView<Sprite>(fillIn("suit_%d", slot));
  icon.setPicture(piece.getIcon());
  icon.setGrey(!isLit);

  // A slot's flame is made the first time it is lit, then kept and just shown or hidden, so
  // repeated updates don't pile up effects.
  Ref<Effect>& flame = flames_[slot - 1];
  if (isLit && !flame) {
    flame = icon.add(make<Effect>("fx/ui/Flame"));
    flame->setPosition({51, 49});
    flame->play();
  }
  if (flame) flame->setVisible(isLit);
}

void SuitCell2::update(int64_t suitId, int pieces) {
  const auto tiers = getSuitReward(suitId);
  // The places are indexes plus one, and index 0 is the title: label reward_3_6 gets the fifth
  // bonus and reward_3_7 the sixth. A suit with four bonuses has five lines, so both labels are
  // emptied.
  for (const size_t place : {6, 7})
    write(InjectView<Label>(fillIn("reward_3_%d", place)),
          !tiers.empty() && place <= tiers.back().size() ? tiers.back()[place - 1] : "",
          pieces == Gear::kSlots ? kWhite : kGrey);
}

}  // namespace equip
