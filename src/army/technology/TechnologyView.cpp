/*
 * Shows the four templates as slots with turning wheels and opens the detail screen of the one
 * tapped. The constructor starts the lasting motions and asks for the technologies; `onEnter` ties
 * the red dots to their nodes and draws the slots. Whether a slot is open depends on the
 * commander's level alone, so the reply to that request matters for the dots, not for the wheels.
 */
#include "technology/TechnologyView.h"

#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "technology/TechnologyDetailView.h"
#include "technology/TechnologyModel.h"
#include "technology/TechnologyService.h"
#include "ui/BaseScene.h"

namespace technology {
using namespace reddot;

namespace {
constexpr TextId kOpensLater = 119001_text, kNotOpen = 119004_text;
constexpr float kSlowTurn = 40, kQuickTurn = 18;  // seconds for a whole turn of a wheel

std::string nth(const char* name, int number) { return name + std::to_string(number); }
}  // namespace

TechnologyView::TechnologyView() : BaseView("view/technology/TechnologyView") {
  OnClose("closeBtn");
  InjectView("supperWheel").run(Forever(TurnBy(kSlowTurn, 360)));
  InjectView("eye").run(Forever(TurnBy(kQuickTurn, -360)));
  for (int number = 1; number <= kTemplates; ++number) {
    OnClick(nth("slot", number), [this, number] { showDetail(number); });
    // Odd slots turn one way and even ones the other.
    InjectView(nth("smallWheel", number)).run(Forever(TurnBy(kQuickTurn, number % 2 ? 360 : -360)));
  }
  TechnologyService::getList();
  // The background of the screen that a tap on a template opens.
  Stage::current().pictures->keep("Resources/technology/science_bgi_0031.jpg", life());
}

void TechnologyView::onEnter() {
  for (int number = 1; number <= kTemplates; ++number)
    RedDotCommand::addSignal(RedDotType::TECH_TEMP(number), InjectView(nth("dot", number)));
  refresh();
}

void TechnologyView::refresh() {
  for (int number = 1; number <= kTemplates; ++number) showSlot(number);
}

void TechnologyView::showSlot(int number) {
  const bool isOpen = TechnologyModel::testOpen(number);
  InjectView(nth("middleWheel_close", number)).setVisible(!isOpen);
  InjectView<Sprite>(nth("middleWheel_none", number)).setGrey(!isOpen);
  Sprite& wheel = InjectView<Sprite>(nth("middleWheel_wheel", number));
  wheel.setGrey(!isOpen);
  // `refresh` can run many times, so a wheel already turning is left alone and doesn't get a
  // second endless turn.
  if (isOpen && !wheel.isMoving()) wheel.run(Forever(TurnBy(kSlowTurn, -360)));
}

void TechnologyView::showDetail(int number) {
  // Tested again at the tap, since the level may have risen after the slot was drawn.
  if (TechnologyModel::testOpen(number)) {
    showScreen<TechnologyDetailView>(number);
    return;
  }
  const int64_t level = TechnologyModel::unlockLevel(number);
  // Template 2 names its level, 30. Templates 3 and 4 have level 0 and get the text without a
  // number.
  hint(level ? text(kOpensLater, level) : text(kNotOpen));
}

}  // namespace technology
