/*
 * Shows everything about one tank in a scrolling list: its statistics in the fixed layout above,
 * and below them sections made anew for each tank. `Sections` builds itself from top to bottom in
 * its constructor, with `depth_` as the shared running position, so its total height is known once
 * it is made. `render` then uses that height to stack the two parts and size the scrolling
 * content.
 */
#include "tank/TankInfoList.h"

#include <utility>

#include "base/Text.h"
#include "core/InternationalUtil.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "tank/Marks.h"

namespace tank {

namespace {
constexpr float kWidth = 275, kTitleHeight = 44, kLine = 30;
constexpr Color kGold{254, 228, 144};

// The sections about a tank's talent, skills and description, one below the other. Each is as high as its words need.
class Sections : public BaseView {
 public:
  // The order of these calls is the order on screen, because each starts at the `depth_` that the
  // one before has left.
  explicit Sections(const TankEntity& tank) {
    addTalent(tank.talent());
    addSkills(tank.commonSkill(), tank.compatSkill());
    addDescription(tank.des());
  }
  float height() const { return depth_; }

 private:
  void addTalent(const TalentEntity& talent) {
    Sprite& ground = addTitle("Resources/garage/z2.png");
    // This number is used as the count of attributes in a row, whatever its name says, and must be
    // at least 1 because it divides below.
    const int inRow = int(InternationalUtil::getTankInfoListLayoutHeight());
    // Rounds up: 7 attributes with 2 in a row need (7 + 1) / 2 = 4 rows.
    const int rows = (int(talent.desc.size()) + inRow - 1) / inRow;
    for (int number = 0; const auto& [name, level] : talent.desc) {
      // With 2 in a row, attribute number 3 stands at 20 + 1 * 110 = 130 to the right and one line
      // down.
      const Point at{20.f + number % inRow * 110, depth_ + number / inRow * kLine};
      Label& attribute = addWords(name, at);
      attribute.setColor(kGold);
      addWords(level, at + Point{attribute.size().width + 6, 0});
      ++number;
    }
    ground.setSize({kWidth, rows * 32.f});
    ground.setVisible(rows > 0);
    // With one attribute in a row, 7 rows add 7 * 30 + 35 = 245. With two in a row, 4 rows add
    // only 3 * 30 + 35 = 125.
    depth_ += (inRow == 1 ? rows : std::max(rows - 1, 0)) * kLine + 35;
  }

  void addSkills(const SkillEntity& common, const SkillEntity& compat) {
    Sprite& ground = addTitle("Resources/garage/z3.png");
    depth_ += 5;
    // The two are initialised from left to right, which puts the common skill above the other, as
    // each call moves `depth_` on.
    const float first = addSkill(SkillEntity::commonSign, common), second = addSkill(SkillEntity::compatSign, compat);
    // The background can only be sized now that both texts are laid out: heights of 40 and 60 give
    // 130.
    ground.setSize({kWidth, first + second + 30});
    depth_ += 5;
  }

  float addSkill(const char* sign, const SkillEntity& skill) {
    hang(make<Sprite>(sign), {4, depth_ - 2}).setSize({30, 30});
    const float height = addWords(skill.desc, {38, depth_}, 230).size().height;
    depth_ += height + 10;
    return height;
  }

  void addDescription(const std::string& words) {
    Sprite& ground = addTitle("Resources/garage/zhanchexinxi.png", 3);
    const float height = addWords(words, {10, depth_}, 250).size().height;
    ground.setSize({kWidth, height + 10});
    depth_ += height;
  }

  // Adds a section's title. Returns the background for the section's words.
  Sprite& addTitle(const char* picture, float left = 0) {
    Sprite& title = hang(make<Sprite>("Resources/common/img/biaoti.png"), {left, depth_}).add(make<Sprite>(picture));
    title.setAnchor({0, 0});
    title.setPosition({30, 13});
    // Moves past the title and a gap of 10 to where the words begin. The background starts 5
    // higher, and its caller sets its size once the height of the words is known.
    depth_ += kTitleHeight + 10;
    Sprite& ground = hang(make<Sprite>("Resources/common/bg/xinxidi1.png"), {0, depth_ - 5});
    ground.setSlice({85, 19, 90, 22});
    return ground;
  }

  Label& addWords(const std::string& words, Point at, float width = 0) {
    Label& label = hang(make<Label>(words), at);
    label.setFont("", 20);
    // A side of 0 is left to the words, and callers read the resulting size back to place what
    // follows.
    label.setSize({width, 0});
    return label;
  }

  // Places a child by its upper left corner, `at` to the right and downwards from this view's upper left corner.
  template <class T>
  T& hang(Own<T> child, Point at) {
    child->setAnchor({0, 1});
    // `at.y` counts downwards but positions count upwards, hence the minus sign.
    child->setPosition({at.x, -at.y});
    return node().add(std::move(child));
  }

  float depth_ = 5;
};
}  // namespace

TankInfoList::TankInfoList(Size size) : BaseView("view/common/TankInfoList") { infoList.setSize(size); }

void TankInfoList::render(const TankEntity& tank) {
  clear();
  showStatistics(tank);
  const Sections& sections = addViewTo<Sections>(infoList.content(), tank);
  sections_ = sections.node();
  // The sections hang down from their origin, so raising them by their height puts their lower end
  // at 0. The statistics stand on top of that: sections of 500 and statistics of 300 make a
  // content 800 high.
  sections_->setPosition({0, sections.height()});
  info.setPosition({0, sections.height()});
  infoList.setContentSize({info.size().width, info.size().height + sections.height()});
  const std::pair shown(tank.unique_id(), tank.tank_id());
  // Rendering the same tank again keeps the place to which the player has scrolled. The kind is
  // compared too, because tanks that only stand for their kind all have the unique id 0.
  if (std::exchange(shown_, shown) != shown) infoList.scrollTo(infoList.topEdge());
}

void TankInfoList::clear() {
  // Before the first `render` there are no sections to remove.
  if (sections_) sections_->remove();
}

void TankInfoList::showStatistics(const TankEntity& tank) {
  const auto show = [this](const char* label, const std::string& words) { InjectView<Label>(label).setText(words); };
  show("tankName", tank.nameWithAdvance());
  InjectView<Label>("tankName").setColor(tank.getFontColor());
  show("tankLevel", "LV." + std::to_string(tank.level));
  show("tankType", tank.typeName());
  InjectView<Sprite>("seal").setPicture(tank.getSealIcon());
  setStar(tank.star());

  // Asked for once and kept, since each call adds up all bonuses again. The call is virtual, so
  // another player's tank shows the server's figures here.
  const TankAttributes total = tank.total();
  show("attack", std::to_string(total.attack));
  show("defense", std::to_string(total.defense));
  show("blood", std::to_string(total.blood));
  show("wear", numberText(total.wear));
  show("antiWear", numberText(total.antiWear));
  show("hit", numberText(total.hit) + "%");
  show("dodge", numberText(total.dodge) + "%");
  show("crit", numberText(total.crit) + "%");
}

void TankInfoList::setStar(int64_t stars) { showStars(*this, stars); }

}  // namespace tank
