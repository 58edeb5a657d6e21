/*
 * Builds the tank tip, once as a plain view and once as a dialog with buttons, from the same
 * layout. `present` does the work for both: it walks down from y = 0, and each section lowers y by
 * the height it takes. At the end -y is the height of the whole content, which sizes the scroll
 * view and lifts the sections into it. `TankTip2` then adds its buttons on top of that.
 */
#include "tank/TankTip.h"

#include "core/InternationalUtil.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "rules/modules/Army.h"
#include "tank/Marks.h"

namespace tank {
using namespace InternationalUtil;

namespace {
constexpr int kTalentsInLine = 3;
constexpr float kHeadingHeight = 42, kCellWidth = 270, kCellHeight = 208, kLineHeight = 31, kTalentWidth = 188;
constexpr float kPictureMargin = 28, kPictureScale = 0.88f;

struct TankTipCell : BaseView {
  explicit TankTipCell(const TankEntity& tank) : BaseView("view/tip/TankTipCell") {
    auto& name = InjectView<Label>("tankName");
    name.setText(tank.name());
    name.setColor(tank.getFontColor());
    InjectView<Label>("tankType").setText(tank.typeName());
    showStars(*this, tank.star());
    const TankAttributes standard = tank.initial();
    InjectView<Label>("attack").setText(std::to_string(standard.attack));
    InjectView<Label>("defense").setText(std::to_string(standard.defense));
    InjectView<Label>("blood").setText(std::to_string(standard.blood));
  }
};

struct DescribeCell : BaseView {
  DescribeCell(const std::string& label, const std::string& value) : BaseView("view/tip/DescribeCell") {
    auto &title = InjectView<Label>("title"), &des = InjectView<Label>("des");
    title.setText(label);
    des.setText(value);
    // The fonts must be set before the next step, which measures the title's width.
    for (Label* words : {&title, &des}) words->setFont("", getTankTipFontSize());
    // The value moves right only if the title needs the room. A title at x = 10 that is 100 wide
    // pushes it to at least 118; after a short title it stays where the layout has it.
    des.setPosition({std::max(des.position().x, title.position().x + title.size().width + 8), des.position().y});
  }
};

// Places the tank's picture beside its figures, as large as fits. `getTankBgY` has a number for each language. If it is
// below 0, it tells how far the picture's upper edge lies below the top of the tip's scrolled part, otherwise how far
// the picture's middle lies above the figures' lower edge.
void placePicture(Node& picture, const Sprite& card, float figuresTop) {
  // x is the picture's middle and must lie right of `kCellWidth`, or the scale below wouldn't be
  // positive. Half the picture has to fit between the two: with x = 400 and a card 400 wide, 2 *
  // 130 / 400 gives 0.65. A card 200 wide would give 1.3 and is held at 0.88.
  const float x = kPictureMargin + getTankBgX(), y = getTankBgY();
  const float scale = std::min(kPictureScale, 2 * (x - kCellWidth) / card.size().width);
  picture.setScale(scale);
  // With y = -50, scale 0.5 and a card 300 high, the middle lies at -125. With y = 100 and figures
  // that start at -42, it lies at -42 - 208 + 100 = -150.
  picture.setPosition({x, y < 0 ? y - scale * card.size().height / 2 : figuresTop - kCellHeight + y});
}

// Fills the tip's three sections and places them one below the other, from the top of the scrolled part.
void present(BaseView& tip, const TankEntity& tank) {
  Node& sections = tip.InjectView("sections");
  float y = 0;
  // Centres the heading's strip in the next 42 units and then moves y below it. The layout needs a
  // node `name` and another called `name` + "Title".
  const auto beginSection = [&](const std::string& name, float titleX) {
    tip.InjectView(name).setPosition({0, y - kHeadingHeight / 2});
    Node& title = tip.InjectView(name + "Title");
    title.setPosition({titleX, title.position().y});
    y -= kHeadingHeight;
  };

  beginSection("basis", getTankTipBasisTitleX());
  auto& card = tip.InjectView<Sprite>("card");
  // Must come before `placePicture`, which reads the card's size.
  card.setPicture(tank.getCard());
  placePicture(tip.InjectView("picture"), card, y);
  // The cell is placed by its lower edge, so y drops first: 0 - 42 - 208 = -250.
  y -= kCellHeight;
  tip.addViewTo<TankTipCell>(sections, tank).node().setPosition({0, y});
  tip.InjectView<Sprite>("cardFrame").setPicture(tank.getCardFrame());
  tip.InjectView<Sprite>("seal").setPicture(tank.getSealIcon());

  beginSection("talent", getTankTipTalentTitleX());
  const TalentEntity talent = tank.talent();
  // A new line begins at column 0, so five talents take two lines, 62 units, and none take no
  // height. The columns start at 8, 196 and 384.
  for (int number = 0; const auto& [name, level] : talent.desc) {
    const int column = number++ % kTalentsInLine;
    if (column == 0) y -= kLineHeight;
    tip.addViewTo<DescribeCell>(sections, name, level).node().setPosition({8 + column * kTalentWidth, y});
  }

  beginSection("story", getTankDesTitleX());
  auto& story = tip.InjectView<Label>("storyText");
  // Font and text come before the height is read below, since both decide how many lines the story
  // has.
  story.setFont("", getTankTipFontSize());
  story.setText(tank.des());
  story.setPosition({story.position().x, y});
  y -= story.size().height + 6;

  auto& scrollView = tip.InjectView<ScrollView>("scrollView");
  // If the sections end at y = -465, the content is 465 high and `sections` moves up to 465, which
  // puts their top at the content's upper edge.
  scrollView.setContentSize({scrollView.size().width, -y});
  sections.setPosition({0, -y});
}
}  // namespace

TankTip::TankTip(const TankEntity& tank) : BaseView("view/tip/TankTip") { present(*this, tank); }

TankTip2::TankTip2(const TankEntity& tank) : BaseDialog("view/tip/TankTip") {
  present(*this, tank);
  for (const char* button : {"btn_ok", "btn_comment"}) InjectView(button).setVisible(true);
  OnClose("btn_ok", {}, kUsualTap);

  // The handler keeps this record and not `tank`, a reference that needn't live until the tap.
  const Value subject = Value::record({{"tank_id", tank.tank_id()}});
  OnClick("btn_comment", [=] { MainCommand::viewRedirectByModuleType(ModuleType::TANK_COMMENT, subject); });
}

}  // namespace tank
