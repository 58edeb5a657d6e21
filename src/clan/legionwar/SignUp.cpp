/*
 * Draws the sign-up page of the clan war: a list of member names with a count, and a cell for the
 * present stage with one button. Both pieces hold no copy of the war's state but read it from
 * war() each time they refresh. The button sends a join or a withdrawal through LegionWarService.
 * When that succeeds the cell refreshes itself and then calls `changed`, and on a refusal it calls
 * `refused`.
 */
#include "core/TextUtil.h"
#include "legionwar/LegionWarService.h"
#include "legionwar/Panels.h"

namespace legionwar {

namespace {
constexpr TextId kSignedUpAlready = 53032_text, kSignUp = 53033_text, kWithdraw = 53034_text, kSignedUp = 53035_text,
                 kStillFighting = 53036_text, kNobodyYet = 132940_text, kNobodyLeft = 132941_text;

class NameCell : public Piece {
 public:
  NameCell() : Piece("NameCell") {
    if (!hasMarks_) return;
    InjectView("name_txt").setAnchor({0, 0.5f});
    InjectView("name_txt").setPosition({24, 21});
  }

  void render(int index) {
    const legion::LegionUserEntity& member = war().getMemberByIdx(index);
    InjectView("cell_bg").setVisible(index % 2);
    InjectView("angle_sp").setVisible(hasMarks_ && member.hasSignUp());
    write("name_txt", member.name, 230);
  }

 private:
  // Read once while the cell is built, before the constructor's body tests it. If the list shows
  // joined members only, a mark on each row would tell nothing.
  const bool hasMarks_ = !war().showsJoinedOnly();
};
}  // namespace

SignUpList::SignUpList() : Piece("SignUpList") {
  InjectView<Sprite>("title").setPicture(war().showsJoinedOnly() ? picture("result_t_", war().info.stage)
                                                                 : picture("baomingqingkuang"));
  // The rows have to be set up before refresh() reloads the list.
  showRows<NameCell>(
      {307, 42}, [] { return war().getShownMemberNum(); }, &NameCell::render, nullptr);
  refresh();
}

void SignUpList::refresh() {
  const bool isSigningUp = war().info.action == ACTION_SIGN;
  write("t_member", text(isSigningUp ? kSignedUp : kStillFighting));
  write("num_member", fillIn("%d/%d", war().getJoinNum(), war().member_len), 100);
  write("list_empty", text(isSigningUp ? kNobodyYet : kNobodyLeft));
  InjectView("list_empty").setVisible(war().getShownMemberNum() == 0);
  InjectView<TableView>("list").reload();
}

SignUpCell::SignUpCell(std::function<void()> changed, std::function<void()> refused) : Piece("SignUpCell") {
  InjectView<Sprite>("title").setPicture(picture("game_title_", war().info.stage));
  InjectView("knock_out_rules").setVisible(war().info.stage != STAGE_FINAL);
  InjectView("final_rules").setVisible(war().info.stage == STAGE_FINAL);
  OnClick("btn", [this, changed, refused] {
    const Answer answer{life(), [this, changed](const Value&) { refresh(), changed(); },
                        [refused](const Value&) { refused(); }};
    if (!war().info.hasSignUp()) return LegionWarService::join(answer);
    // Someone who has signed up can withdraw in the final only. In the other stages the click
    // sends nothing and shows a hint.
    war().info.stage == STAGE_FINAL ? LegionWarService::cancel_join(answer) : hint(text(kSignedUpAlready));
  });
  refresh();
}

void SignUpCell::refresh() {
  // After signing up for a stage before the final this is false, so the button isn't bright and
  // keeps the sign-up caption.
  const bool canWithdraw = war().info.hasSignUp() && war().info.stage == STAGE_FINAL;
  InjectView<Button>("btn").setBright(!war().info.hasSignUp() || canWithdraw);
  write("btn_title", text(canWithdraw ? kWithdraw : kSignUp));
}

}  // namespace legionwar
