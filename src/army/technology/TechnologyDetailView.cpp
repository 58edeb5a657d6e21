/*
 * Shows one technology of a template at a time and lets the player activate or upgrade it.
 * `shown_` is the index of the current row; the arrows move it, and `refresh` then fills the whole
 * screen anew from the row and the model. `upgrade` chooses between a hint, an activation and an
 * upgrade, and a successful reply leads back to `refresh`. The help dialog closes itself and opens
 * the screen that belongs to the tapped row.
 */
#include "technology/TechnologyDetailView.h"

#include <algorithm>

#include "award/Price.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "engine/ProgressBar.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "rules/modules/Front.h"
#include "rules/modules/Occasions.h"
#include "rules/modules/Trade.h"
#include "technology/TechnologyModel.h"
#include "technology/TechnologyService.h"
#include "ui/DialogStyle.h"

namespace technology {
using namespace player;

namespace {
constexpr TextId kOpensAt = 119001_text, kBooksOwned = 119002_text, kAllTanks = 119003_text;
constexpr Color kInShadow{110, 118, 128};

bool hasDot(const Value& row) { return model<TechnologyModel>().hasRedDot(row["id"].whole()); }
}  // namespace

TechnologyDetailView::TechnologyDetailView(int templateNumber)
    : BaseView("view/technology/TechnologyDetailView"),
      listData_(getTechnologyConfigListByTemplateIndex(templateNumber)) {
  // Opens on the first technology that the player can do something about. If none has a dot,
  // `shown_` stays 0.
  const auto first = std::ranges::find_if(listData_, hasDot);
  if (first != listData_.end()) shown_ = size_t(first - listData_.begin());
  InjectView("title2").setVisible(templateNumber == 1);
  InjectView("title1").setVisible(templateNumber == 2);
  OnClick("leftArrBtn", [this] { turnPage(-1); });
  OnClick("rightArrBtn", [this] { turnPage(1); });
  OnClick(upgradeBtn, [this] { upgrade(); });
  OnClick("getBookBtn", [] { showDialog<TechnologyHelpDialog>(); });
  OnClose("closeBtn");
}

void TechnologyDetailView::refresh() {
  const auto& technologies = model<TechnologyModel>();
  const Value& row = listData_[shown_];
  const int64_t id = shownId();
  const bool isOffered = TechnologyModel::isOffered(id), isActivated = technologies.isActivated(id);
  // For a technology that isn't activated this is level 1 without experience, so the bonus and the
  // price shown below are those of level 1.
  const TechnologyEntity technology = technologies.getCurrentTechUserData(id);
  const TechnologyLevel values = valuesOf(technology);

  InjectView<Label>("nameTxt").setText(tableText(row, "name"));
  technologyImg.setPicture(getImgUrlByIndex(id));
  technologyImg.setTint(isOffered ? Color{255, 255, 255} : kInShadow);
  InjectView<Sprite>("wheel").setGrey(!isActivated);
  InjectView("lock").setVisible(!isOffered);
  InjectView<Label>("lockTxt").setText(text(kOpensAt, row["level"].whole()));
  InjectView<Label>("infoText").setText(text(kAllTanks, attributeNameOf(values), amountOf(values)));

  InjectView<Label>("level").setText(fillIn("Lv.%d", technology.level));
  // The factor 100.f comes first, so the division isn't one of integers: 30 of 120 gives 25, not
  // 0. The lower bound of 1 avoids a division by zero where the level needs no experience.
  InjectView<ProgressBar>("progress").setPercent(100.f * technology.currentExp / std::max<int64_t>(1, values.exp));
  InjectView<Label>("precessTxt").setText(fillIn("%d/%d", technology.currentExp, values.exp));

  // The button only looks dim. A tap still reaches `upgrade`, which then tells the level required.
  upgradeBtn.setBright(isOffered);
  InjectView("active").setVisible(!isActivated);
  InjectView("research").setVisible(isActivated);
  InjectView("redDot").setVisible(hasDot(row));
  // Tells whether some other page has a dot. The shown row's own dot is outweighed: if only this
  // row has one, 1 > 1 is false; if one more has, 2 > 1 is true.
  InjectView("nextDot").setVisible(std::ranges::count_if(listData_, hasDot) > int(hasDot(row)));
  showCost(values.books);
  InjectView<Label>("totalTxt").setText(text(kBooksOwned, commander().technologyHammer()));
}

// Shows the price. It is a sentence of several nodes, which are placed side by side and then centred.
void TechnologyDetailView::showCost(int64_t books) {
  constexpr float kGap = 6;
  // The number must be in place before the loop measures its label.
  InjectView<Label>("needNumTxt").setText(fillIn("X%d", books));
  float width = 0;
  // Each part starts where the one before it ended, plus the gap. Widths of 50, 20, 30 and 40 give
  // x = 0, 56, 82 and 118 and a total of 164, so `cost` moves to -82. The total includes a gap
  // after the last part.
  for (const char* name : {"needNumTitle", "KJB_6_6", "needNumTxt", "needNumEnd"}) {
    Node& part = InjectView(name);
    part.setPosition({width, 0});
    width += part.size().width * part.scaleX() + kGap;
  }
  Node& cost = InjectView("cost");
  cost.setPosition({-width / 2, cost.position().y});
}

void TechnologyDetailView::turnPage(int by) {
  // The size is added first because `shown_` is unsigned and mustn't fall below 0. With five rows,
  // a step back from 0 gives (0 + 5 - 1) % 5 = 4. An empty list would mean a division by zero.
  shown_ = (shown_ + listData_.size() + by) % listData_.size();
  refresh();
}

void TechnologyDetailView::upgrade() {
  const auto& technologies = model<TechnologyModel>();
  const int64_t id = shownId();
  // Runs for both requests. `refresh` can read the new level at once, as the service updates the
  // model before it calls this.
  const Answer showProgress{life(), [this](const Value&) {
                              technologyImg.run(Sequence(ScaleTo(0.08f, 1.1f), ScaleTo(0.16f, 1)));
                              refresh();
                            }};
  // The order matters: the level is tested before anything is sent, and an activation goes out
  // without a test for books. Only an upgrade has a price, taken from the current level, and
  // nothing is sent if `affords` denies it.
  if (!TechnologyModel::isOffered(id)) return hint(text(kOpensAt, listData_[shown_]["level"].whole()));
  if (!technologies.isActivated(id)) return TechnologyService::activate(id, showProgress);
  if (award::affords(AwardType::TECHNOLOGY_HAMMER, valuesOf(technologies.getCurrentTechUserData(id)).books))
    TechnologyService::upgrade(id, showProgress);
}

TechnologyHelpDialog::TechnologyHelpDialog() : BaseDialog("view/technology/TechnologyHelpDialog") {
  addView<DialogStyle6>({.size = {740, 430}, .onClose = [this] { dismiss(); }});
  isCanceledOnTouchOutside = true;
  const auto leadTo = [this](const char* row, const char* door, const Value& extendData = {}) {
    // `door` and `extendData` are captured by value, since `leadTo` has returned long before a
    // tap. The dialog is dismissed before the next screen opens.
    OnClick(row, [this, door, extendData] {
      dismiss();
      MainCommand::viewRedirectByModuleType(door, extendData);
    });
  };
  leadTo("row1", ModuleType::ACTIVITY_LIST);
  leadTo("row2", ModuleType::EXTRACTION_CARD);
  // The third row leads to the arena's shop, which sells books for coins. Players earn these before they have any
  // technology.
  leadTo("row3", ModuleType::ARENA_SHOP, Value::record({{"sought", AwardType::TECHNOLOGY_HAMMER}}));
}

}  // namespace technology
