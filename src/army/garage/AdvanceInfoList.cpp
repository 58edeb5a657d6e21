/*
 * Fills a tank's advancement panel and lays it out from top to bottom. The identity and statistics
 * have fixed places, while the talents and skills grow with their text. Each of those two parts
 * therefore returns its height, and the constructor uses it to place what follows, to size the
 * background and to set height_. Positions go down into negative y, so heights are subtracted.
 */
#include "garage/AdvanceInfoList.h"

#include "base/Text.h"
#include "core/InternationalUtil.h"
#include "tank/AdvanceModel.h"
#include "tank/ItemCard.h"
#include "tank/Marks.h"

namespace garage {
using namespace tank;

namespace {
constexpr float kLine = 30;
constexpr Color kGold{254, 228, 144};

// What the tank's next level of advancement adds: the common bonus, and the level's special one if it is an amount for
// one of the statistics in the list, not a factor or the star-up that turns the tank into a better kind.
TankBonus gainsOf(const TankEntity& tank) {
  const auto& advancement = model<AdvanceModel>();
  // The common bonus is looked up by the next level: a tank at level 3 reads the entry for 4.
  const Value& common = advancement.atCommonAttr(tank.advance_level + 1);
  const Value special = advancement.atSpecailAttr(tank);
  // The special bonus has one type and one amount, so at most one of the calls below gets
  // something other than 0.
  const auto brought = [&](Special type) {
    return Special(special["type"].whole()) == type ? special["param"].number() : 0;
  };
  return {.attack = common["attack_plus"].number() + brought(Special::Attack),
          .defense = common["defense_plus"].number() + brought(Special::Defense),
          .blood = common["blood_plus"].number() + brought(Special::Blood),
          .wear = brought(Special::Wear),
          .antiWear = brought(Special::AntiWear),
          .crit = brought(Special::Crit),
          .hit = brought(Special::Hit),
          .dodge = brought(Special::Dodge)};
}
}  // namespace

AdvanceInfoList::AdvanceInfoList(const TankEntity& tank, Next next) : BaseView("view/advance/TankInfoList") {
  showIdentity(tank);
  showStatistics(tank, next);

  // The talents and skills are children of the node `info`, and reach far below it.
  const float skillsAt = InjectView("talents").position().y - showTalent(tank.talent()) - 45;
  InjectView("skills").setPosition({0, skillsAt});
  const float foot = skillsAt - showSkills(tank) - 20;
  Node &bg1 = InjectView("bg1"), &info = InjectView("info");
  bg1.setSize({kWidth, bg1.position().y - foot});
  // The foot is measured inside `info`, so it is converted to the view's own node first. The
  // view's upper edge is 0 there, and the negated y is the height.
  height_ = -info.convert({0, foot}, node()).y;
}

void AdvanceInfoList::showIdentity(const TankEntity& tank) {
  addViewTo<ItemCard>(InjectView("card"), tank);
  InjectView<Sprite>("seal").setPicture(tank.getSealIcon());
  InjectView<Label>("tankName").setText(tank.nameWithAdvance());
  InjectView<Label>("tankName").setColor(tank.getFontColor());
  InjectView<Label>("tankLevel").setText("LV." + std::to_string(tank.level));
  InjectView<Label>("tankType").setText(tank.typeName());
  showStars(*this, tank.star());
}

void AdvanceInfoList::showStatistics(const TankEntity& tank, Next next) {
  const TankBonus gains = next == Next::Nothing ? TankBonus() : gainsOf(tank);
  // Outcome works the gains into the values themselves; the other two modes show the tank's
  // initial values.
  const TankAttributes shown =
      next == Next::Outcome ? attributesOf(tank.basics(), tank.talent().row, gains) : tank.initial();
  struct Row {
    std::string name;
    double value, gain;
    const char* unit = "";
  };
  const Row rows[] = {{"attack", double(shown.attack), gains.attack}, {"defense", double(shown.defense), gains.defense},
                      {"blood", double(shown.blood), gains.blood},    {"wear", shown.wear, gains.wear},
                      {"antiWear", shown.antiWear, gains.antiWear},   {"hit", shown.hit, gains.hit / 10, "%"},
                      {"dodge", shown.dodge, gains.dodge / 10, "%"},  {"crit", shown.crit, gains.crit / 10, "%"}};
  // The order of the rows matters, because the nodes fight1 to fight8 are numbered by it.
  for (int number = 1; const Row& row : rows) {
    Label &value = InjectView<Label>(row.name), &gain = InjectView<Label>(row.name + "Add");
    value.setText(numberText(row.value) + row.unit);
    if (next == Next::Gains && row.gain) gain.setText("+" + numberText(row.gain) + row.unit);
    // Has to follow setText, because the gain stands 4 to the right of the value's text, whatever
    // its width.
    gain.setPosition(value.position() + Point{value.size().width + 4, 0});
    InjectView("fight" + std::to_string(number++)).setVisible(next == Next::Outcome);
  }
}

float AdvanceInfoList::showTalent(const TalentEntity& talent) {
  const auto write = [&talents = InjectView("talents")](const std::string& words, const TextStyle& style, Point at) {
    Label& label = talents.add(make<Label>(words, style));
    label.setAnchor({0, 0.5f});
    label.setPosition(at);
    return label.size().width;
  };
  // Used as the number of talents in a row, whatever its name says, so it must not be 0.
  const int inRow = int(InternationalUtil::getTankInfoListLayoutHeight());
  int rows = 0;
  for (int number = 0; const auto& [name, level] : talent.desc) {
    rows = number / inRow + 1;
    // With two in a row, the third talent has number 2: rows becomes 2, x is 20 and y is 15 - 60 =
    // -45, the middle of the second line. number goes up here, after the row was worked out from
    // it.
    const Point at{20.f + number++ % inRow * 110, kLine / 2 - rows * kLine};
    const float width = write(name, {.size = 20, .color = kGold}, at);
    write(level, {.size = InternationalUtil::gettLevelHeight()}, at + Point{width + 6, 0});
  }
  // The last row's number is also the count of rows, so three talents in rows of two take 60, and
  // none take 0.
  return rows * kLine;
}

float AdvanceInfoList::showSkills(const TankEntity& tank) {
  Label &common = InjectView<Label>("commonSkill"), &compat = InjectView<Label>("compatSkill");
  common.setText(tank.commonSkill().desc);
  compat.setText(tank.compatSkill().desc);
  // The labels must have their text by now, since their sizes set the layout. A short common skill
  // still takes a full line of 30. From y = -40 with a height of 50, the second skill goes to -40
  // - 50 - 12 = -102.
  const float compatAt = common.position().y - std::max(common.size().height, kLine) - 12;
  InjectView("compat").setPosition({0, compatAt});
  // compatAt is negative, so subtracting it adds the space above: a height of 30 at -102 gives
  // 132.
  return compat.size().height - compatAt;
}

}  // namespace garage
