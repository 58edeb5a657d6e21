/*
 * Supplies the parts from which the clan's screens are put together: a header with the player's
 * silver and diamonds, a pageable list of clans and a panel about one clan. The list keeps no
 * clans itself. It requests a page through `LegionService`, which puts it into the model, and then
 * redraws its rows from there and shows the selected clan in the panel. The header comes with
 * every `Screen` and also watches whether the player still belongs to the clan for which the
 * screen was opened.
 */
#include "legion/Pieces.h"

#include "core/EventUtil.h"
#include "core/InternationalUtil.h"
#include "core/NodeUtil.h"
#include "core/Runtime.h"
#include "core/TextUtil.h"
#include "engine/ProgressBar.h"
#include "legion/Dialogs.h"
#include "legion/LegionService.h"
#include "player/UserInfoModel.h"

namespace legion {

namespace {
constexpr TextId kNoMorePages = 50036_text, kWithdrawn = 50045_text, kApplied = 50046_text,
                 kNoLongerMember = 132860_text;

class HeadCell : public Piece {
 public:
  HeadCell(const std::string& module, const char* titleUrl, bool showLine, std::function<void()> onExit)
      : Piece("HeadCell", module) {
    // The header is added in the constructor of `Screen`, before the content of the derived
    // screens, and so needs a higher z to stay on top of it.
    node().setZ(10);
    InjectView<Sprite>("title").setPicture(titleUrl);
    InjectView("line").setVisible(showLine);
    OnClose("exitBtn", onExit);
  }
  void onEnter() override {
    // Silver and diamonds can change while the screen is open, through a purchase for instance, so
    // both kinds of news redraw the amounts.
    for (const char* news : {EventUtil::USER_RESOURCE_DATA_UPDATE, EventUtil::USER_RECHARGE_DATA_UPDATE})
      listen(news, [this] { refresh(); });
    listen(Runtime::TIMER_UPDATE, [this] { leaveIfOusted(); });
    refresh();
  }

 private:
  // Closes the clan's screens if the player is no longer in the clan. Any reply may tell so, even while a fight covers
  // them.
  void leaveIfOusted() const {
    // Opened in clan 12, the screen closes as soon as the id is 0 or that of another clan. Opened
    // without a clan, it stays when the player joins one.
    if (legionId_ && legionId_ != player::commander().legionId) goHome(kNoLongerMember);
  }

  void refresh() override {
    write("silver_num", InternationalUtil::getResNumString(player::commander().silver()), 88);
    write("diamond_num", InternationalUtil::getResNumString(player::commander().diamond()), 72);
  }

  // The clan to which this screen belongs; 0 if the player had no clan when it opened.
  const int64_t legionId_ = player::commander().legionId;
};

// A row of the clan list. In watch mode it only informs and marks the player's own clan; otherwise
// it offers to apply or to withdraw.
class JoinCell : public Piece {
 public:
  JoinCell(LegionRankList::Mode mode, TableView* list)
      : Piece("basic/JoinCell"), isWatch_(mode == LegionRankList::IS_WATCH) {
    if (isWatch_) InjectView("columns").setPosition({60, 0});
    // The answer is bound to the list, because this row may show another clan when the answer comes.
    OnClick(join_btn, [this, list] {
      // The words are chosen at the click, because by the time of the answer the model has changed
      // and the row may have been drawn again. Reloading the list then fetches the new state of
      // the application.
      const auto tell = [list, news = isApplied_ ? kWithdrawn : kApplied](const Value&) {
        hint(text(news)), list->reload();
      };
      (isApplied_ ? LegionService::applyCancel : LegionService::apply)(id_, {list->life(), tell});
    });
  }

  void render(const LegionEntity& legion, bool isSelected) {
    // Kept for the click, which must act on the clan that the row shows at that moment.
    id_ = legion.id, isApplied_ = legion.is_apply;
    InjectView("light").setVisible(isSelected);
    showGround(isWatch_ && legion.id == clan().commander.legion_id);
    InjectView<Sprite>("rank_pic").setPicture(legion.getRankIcon());
    write("rank_txt", legion.getRankDesc(), 56);
    write("name", legion.name, 170);
    write("level", levelText(legion.level));
    write("num", legion.getCountDesc()).setColor(legion.getCountColor());
    write("leader", legion.boss_name, 170);
    InjectView("full_icon").setVisible(!isWatch_ && legion.isFull());
    // Neither a watcher nor a full clan gets the button; outside watch mode a full clan shows its
    // icon instead.
    join_btn.setVisible(!isWatch_ && !legion.isFull());
    join_btn.setPicture(isApplied_ ? "Resources/common/button/btn_4.png" : "Resources/common/button/btn_3.png");
    join_btn.setPressedPicture(isApplied_ ? "Resources/common/button/anniulan02.png"
                                          : "Resources/common/button/anniuhong02.png");
    InjectView<Sprite>("btn_txt").setPicture(isApplied_ ? "legion/res/basic/shenqingzhong.png"
                                                        : "legion/res/basic/jiaru.png");
  }

 private:
  const bool isWatch_;
  int64_t id_ = 0;
  bool isApplied_ = false;
  Button& join_btn = InjectView<Button>("join_btn");
};
}  // namespace

std::string levelText(int64_t level) { return fillIn("Lv.%d", level); }
bool isPlayer(int64_t kid) { return kid == player::commander().kid; }
Color rowColor(const Value& row) { return isPlayer(row["kid"].whole()) ? Color{252, 224, 0} : Color{}; }

// Fits the label after setting the words, since their width decides how far it must shrink. A
// `room` of 0 leaves the size alone. Returning the label lets callers go on to set its colour or
// position.
Label& Piece::write(std::string_view name, const std::string& words, float room) {
  auto& label = InjectView<Label>(name);
  label.setText(words);
  if (room > 0) NodeUtil::shrinkToFit(label, room);
  return label;
}

void Piece::showExperience(const LegionEntity& legion) {
  write("level", levelText(legion.level));
  InjectView<ProgressBar>("bar").setPercent(float(legion.getExpPerNum()));
  write("bar_num", legion.getExpPerDesc());
}

void Piece::showGround(bool isOwn) {
  InjectView<Sprite>("bg_cell").setPicture(isOwn ? "legion/res/basic/kuang2.png" : "Resources/common/img/kuang1.png");
}

// Also closes the screen from which it is called, so a caller that is part of one must not touch
// its own members afterwards.
void goHome(TextId news) {
  hint(text(news));
  dismissAllDialogs();
  dismissAllScreens();
}

Screen::Screen(const std::string& layout, const char* titleUrl, bool showLine, const std::string& module)
    : Piece(layout, module) {
  addView<HeadCell>(module, titleUrl, showLine, [this] { close(); });
}

IntroduceCell::IntroduceCell(bool isModify) : Piece("basic/IntroduceCell"), isModify_(isModify) {
  const auto edit = [this] {
    // The right to edit is checked at each click, not once at the start. The dialog's callback is
    // guarded by this panel's life, as the panel may be gone before the editing ends.
    if (isEditable()) TipsDialog::editNotice(guarded(life(), [this] { render(clan().hisLegion); }));
  };
  OnClick("modify_btn", edit, {.isScale = false});
}

void IntroduceCell::render(const LegionEntity& legion) {
  write("name", legion.name, 260);
  write("num", legion.getCountDesc()).setColor(legion.getCountColor());
  showExperience(legion);
  write("announce", legion.getNotice());
  InjectView("tip_txt").setVisible(isEditable());
}

LegionRankList::LegionRankList(Mode mode) : Piece("basic/LegionRankList") {
  if (mode == IS_WATCH) InjectView("columns").setPosition({60, 0});
  OnClick("last_btn", [this] { turn(clan().hasLastPage(), -1); });
  OnClick("next_btn", [this] { turn(clan().hasNextPage(), +1); });
  // The index is checked because the model's list can shrink before the table is reloaded; a row
  // past the end is then left as it was.
  const auto fill = [this](JoinCell& cell, size_t index) {
    if (index < clan().legions.size()) cell.render(clan().legions[index], int(index) == selectIdx_);
  };
  showRows<JoinCell>(
      {722, 133}, [] { return clan().legions.size(); }, fill, [this](int index) { select(index); }, mode, &rankList);
  // Shows at once the clans that are already in the model; this sends no request.
  update();
}

void LegionRankList::fetch(const Value& params) {
  LegionService::getLegionList(params, {life(), [this](const Value&) { update(); }});
}

void LegionRankList::refresh() {
  write("page_txt", clan().getPageInfo());
  InjectView("list_empty").setVisible(clan().legions.empty());
  rankList.reload();
  // With an empty page index 0 is out of range, so the panel isn't drawn for it.
  if (selectIdx_ < std::ssize(clan().legions)) intro.render(clan().legions[selectIdx_]);
}

// For a new page: the old position and selection would point at unrelated clans, so it goes back
// to the top and selects the first.
void LegionRankList::update() {
  rankList.scrollTo({});
  select(0);
}

// Needs the full refresh, as the light must go off in the old row as well as on in the new one.
void LegionRankList::select(int index) {
  selectIdx_ = index;
  refresh();
}

void LegionRankList::turn(bool canTurn, int by) {
  // On page 2 of 3, `by` = +1 requests page 3; on page 3 the player only gets the hint. `curPage`
  // isn't changed here, so a request that fails leaves the page number as it was.
  canTurn ? fetch(Value::record({{"page", clan().curPage + by}})) : hint(text(kNoMorePages));
}

}  // namespace legion
