/*
 * Draws the oil gauge, asks whether to pay for a higher grade, and shows silver as an award. The
 * gauge keeps no count of its own: each timer tick asks the model for the remaining time, and if a
 * unit fell due, the model's event makes the gauge redraw its barrels. The upgrade offer checks
 * grade and VIP level here, but leaves the request to the callback that the calling screen
 * supplies.
 */
#include "mine/Common.h"

#include "award/AwardCommand.h"
#include "base/Text.h"
#include "core/ColorMapUtil.h"
#include "core/EventUtil.h"
#include "core/Runtime.h"
#include "engine/RichText.h"
#include "engine/Sprite.h"
#include "mine/MineModel.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "ui/Alert.h"
#include "vip/VipModel.h"

namespace mine {
namespace {
constexpr TextId kSpend = 21043_text, kNextGrade = 21044_text, kForThe = 21045_text;
constexpr Color kEmptyBarrel{90, 90, 110};

Own<Node> upgradeMineTip(const Grades& grades, int grade) {
  const TextStyle plain{.size = 22}, graded{.size = 22, .color = ColorMapUtil::qualityMapColor(grade)};
  auto tip = make<RichText>();
  tip->setSize({450, 60});
  tip->setAnchor({0.5f, 0.5f});
  tip->add(text(kSpend) + "  ", plain);
  tip->add(make<Sprite>("Resources/common/icon/coin/1a.png"));
  // The cost is that of leaving the present grade, so grade 1 reads entry 0. The caller must have
  // ruled out the top grade, because percent(grade + 1) below would otherwise read past the array.
  tip->add(std::to_string(Mine::kUpgradeCost[grade - 1]) + "  " + text(kForThe), plain);
  tip->add(text(kNextGrade), graded);
  tip->add(text(grades.becomes), plain);
  tip->add(grades.percent(grade + 1), graded);
  return tip;
}
}  // namespace

OilList::OilList(Form form) : BaseView("view/mine/OilList") {
  InjectView("bg_t").setPosition(form == CountdownBeside ? Point{360, 46} : Point{100, -18});
}

void OilList::onEnter() {
  listen(Runtime::TIMER_UPDATE, [this] { updateRemainTime(); });
  listen(EventUtil::MINE_OIL_UPDATE, [this] { refresh(); });
  // Comes before refresh(), since asking for the time may add a unit that the barrels must show.
  updateRemainTime();
  refresh();
}

void OilList::refresh() {
  for (int unit = 1; unit <= Mine::kMostOil; ++unit) {
    const bool isFull = mines().oil >= unit;
    Sprite& barrel = InjectView<Sprite>(fillIn("oil_%d", unit));
    barrel.setPicture(isFull ? "Resources/common/icon/oil_icon_1.png" : "Resources/common/icon/oil_icon_2.png");
    barrel.setTint(isFull ? Color{} : kEmptyBarrel);
  }
  InjectView("bg_t").setVisible(mines().oil < Mine::kMostOil);
}

void OilList::updateRemainTime() { InjectView<Label>("remianTime").setText(mines().getRemainTimeStr()); }

void Grades::offerUpgrade(int grade, std::function<void()> upgrade) const {
  if (grade >= Mine::kTopGrade) return hint(text(isAtTop));
  // `names` counts from 0 and grades from 1, so names[grade] is the next grade's name: at grade 2,
  // the level needed for grade 3 is shown with names[2].
  const int64_t needed = (model<vip::VipModel>().*vipLevelFor)(grade + 1);
  if (player::commander().vipLevel < needed)
    return hint("VIP" + std::to_string(needed) + text(needsVip) + text(names[grade]));
  const auto answered = [upgrade](int button) {
    if (button == 1) upgrade();
  };
  alert().showWithNode(upgradeMineTip(*this, grade), {.title = text(title),
                                                      .size = {560, 250},
                                                      .flags = {{text(cancel)}, {text(confirm)}},
                                                      .btnClickFunc = answered,
                                                      .contentAt = Point{0, 10}});
}

void showSilver(const Value& count) {
  award::AwardCommand::show(Value::list({Value::record({{"type", AwardType::SILVER}, {"num", count}})}));
}

}  // namespace mine
