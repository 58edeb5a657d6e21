/*
 * Opens the dialogs in which the player confirms a step that concerns his clan, and sends the
 * confirmed step through LegionService. TipsDialog is one layout that its static functions fill:
 * each passes a test of the player's post, which refresh() applies again, adds its words and sets
 * what "confirm_btn" does. TransferDialog remembers one choice about a member and sends it on
 * confirmation, but a handover passes through a TipsDialog first. Replies that touch a dialog are
 * bound to that dialog's life.
 */
#include "legion/Dialogs.h"

#include <algorithm>
#include <functional>

#include "core/TextUtil.h"
#include "engine/RichText.h"
#include "engine/TextBox.h"
#include "legion/LegionService.h"
#include "legion/Pieces.h"
#include "ui/DialogStyle.h"

namespace legion {

namespace {
constexpr TextId kLeft = 50060_text, kDismissed = 50061_text, kWriteFirst = 50062_text, kNoticeChanged = 50063_text,
                 kLeave = 50064_text, kLeavingMeans = 50065_text, kDismiss = 50066_text, kDismissingMeans = 50067_text,
                 kWriteHere = 50068_text, kHandThePost = 50069_text, kPost = 50070_text, kOverTo = 50071_text,
                 kHandOverEnd = 50072_text, kChallengeFor = 50073_text, kChallengeEnd = 50074_text,
                 kKicked = 50075_text, kPostChanged = 50076_text, kChooseFirst = 50077_text;
constexpr Color kWhite, kRed{255, 0, 0}, kYellow{252, 224, 0};

// Bound to the login's life and not to a dialog's, so the player is still taken home if the dialog
// that asked has closed before the reply comes.
Answer goingHome(TextId news) {
  return {login().life, [news](const Value&) { goHome(news); }};
}

void moveBy(Node& node, float up) { node.setPosition(node.position() + Point{0, up}); }

bool isLeader(int64_t post) { return post == Legion::kCommander; }
}  // namespace

// Wires only the cancel button; whoever opens the dialog must give "confirm_btn" its action.
TipsDialog::TipsDialog(Right right, const char* titleUrl, float extraHeight)
    : BaseDialog("legion/ui/basic/TipsDialog"), right_(std::move(right)) {
  addView<DialogStyle5>({.size = {500, 270 + extraHeight}});
  InjectView<Sprite>("title").setPicture(titleUrl);
  InjectView("co_bg").setSize({430, 110 + extraHeight});
  // Half of the extra height goes above and half below. With 100 the dialog is 370 high, the title
  // rises by 50 and both buttons sink by 50, which leaves the full 100 between them for more
  // content.
  moveBy(InjectView("titleBg"), extraHeight / 2);
  for (const char* button : {"confirm_btn", "cancel_btn"}) moveBy(InjectView(button), -extraHeight / 2);
  OnClose("cancel_btn", {}, kUsualTap);
}

void TipsDialog::refresh() {
  // The right is tested against the post held now, not the one held when the dialog was opened.
  if (!right_(clan().commander.user_score)) dismiss();
}

TipsDialog& TipsDialog::open(Right right, const char* titleUrl, float extraHeight) {
  return showDialog<TipsDialog>(std::move(right), titleUrl, extraHeight);
}

void TipsDialog::askToLeave() {
  // The commander gets askToDismiss() instead, so this dialog also closes if the player becomes
  // commander while it is open.
  TipsDialog& dialog = open(std::not_fn(isLeader));
  dialog.warnAboutClan(text(kLeave), text(kLeavingMeans));
  dialog.OnClick("confirm_btn", [] { LegionService::leave(goingHome(kLeft)); });
}

void TipsDialog::askToDismiss() {
  TipsDialog& first = open(isLeader);
  first.warnAboutClan(text(kDismiss), text(kDismissingMeans));
  // The first confirmation sends nothing. It closes this dialog and opens a second one, with
  // another title picture and "tip_2" in place of the clan's name, and only the button there sends
  // the request.
  first.OnClick("confirm_btn", [&first] {
    first.dismiss();
    TipsDialog& second = open(isLeader, "legion/res/basic/jiesan1.png");
    second.InjectView("tip_2").setVisible(true);
    second.OnClick("confirm_btn", [] { LegionService::dismissLegion(goingHome(kDismissed)); });
  });
}

void TipsDialog::editNotice(Callback onChanged) {
  TipsDialog& dialog = open(Legion::canModify, "legion/res/basic/xiugaigonggao.png", 100);
  auto& box = dialog.InjectView<TextBox>("notice_box");
  box.setVisible(true);
  box.setPlaceholder(text(kWriteHere), kPlaceholderStyle);
  // Holds a reference to the dialog, hence the answer below carries dialog.life(). The dialog
  // stays open until the reply, so the text isn't lost if the request fails.
  const auto changed = [&dialog, onChanged](const Value&) {
    hint(text(kNoticeChanged));
    onChanged();
    dialog.dismiss();
  };
  dialog.OnClick("confirm_btn", [&dialog, &box, changed] {
    // An empty box is never sent, so a clan can't return to the usual notice from here.
    box.text().empty() ? hint(text(kWriteFirst)) : LegionService::setNotice(box.text(), {dialog.life(), changed});
  });
}

// The sentence is cut into runs so that the post and the member's name can be red. The order of
// the runs is the order of the words.
void TipsDialog::askToHandOver(const std::string& member, Callback onConfirmed) {
  open(isLeader).ask({{text(kHandThePost), kWhite},
                      {text(kPost), kRed},
                      {text(kOverTo), kWhite},
                      {member, kRed},
                      {text(kHandOverEnd), kWhite}},
                     onConfirmed);
}

void TipsDialog::askToChallenge(const std::string& post, Callback onConfirmed) {
  // Compares with the post held at opening, and its parameter hides the outer `post`, which is a
  // name. Any change of the player's own post closes the dialog, because the post named in the
  // question would no longer be the next one.
  const auto isNext = [own = clan().commander.user_score](int64_t post) { return post == own; };
  open(isNext).ask({{text(kChallengeFor), kWhite}, {post, kYellow}, {text(kChallengeEnd), kWhite}}, onConfirmed);
}

// The labels must have their texts before they are measured below; "txt_3" keeps the words that
// the layout gives it.
void TipsDialog::warnAboutClan(const std::string& question, const std::string& consequence) {
  InjectView("tip_1").setVisible(true);
  InjectView<Label>("txt_1").setText(question);
  InjectView<Label>("txt_2").setText(clan().hisLegion.name);
  InjectView<Label>("txt_4").setText(consequence);
  Node* const line[] = {&InjectView("txt_1"), &InjectView("txt_2"), &InjectView("txt_3")};
  // Centres the three labels as one line around 0 by starting half their total width to the left.
  // Widths of 100, 60 and 40 give a start of -100, and the labels are placed at -100, 0 and 60.
  float x = 0;
  for (const Node* words : line) x -= words->size().width / 2;
  for (Node* words : line) {
    words->setPosition({x, words->position().y});
    x += words->size().width;
  }
}

void TipsDialog::ask(std::initializer_list<std::pair<std::string, Color>> runs, Callback onConfirmed) {
  for (const auto& [words, color] : runs) InjectView<RichText>("container").add(words, {.size = 24, .color = color});
  // The action runs first, while the dialog still stands, and the dialog then closes without
  // waiting for a reply. An action that sends a request must therefore not bind its answer to this
  // dialog.
  OnClick("confirm_btn", [this, onConfirmed] { onConfirmed(), dismiss(); });
}

// Keeps its own copies of the member and of the player's post, as refresh() needs the state at
// opening to compare with the model's.
TransferDialog::TransferDialog(const LegionUserEntity& member, std::function<void()> updateJob)
    : BaseDialog("legion/ui/basic/TransferDialog"),
      member_(member),
      ownPost_(clan().commander.user_score),
      updateJob_(std::move(updateJob)) {
  // The commander sees all four choices; anyone else sees only Kick, in a dialog that is 250
  // lower.
  const bool mayAppoint = isLeader(ownPost_);
  addView<DialogStyle1>({.size = {500, mayAppoint ? 550.f : 300.f}, .onClose = [this] { dismiss(); }})
      .title_bg.setVisible(false);
  InjectView<Label>("member").setText(member.name);
  for (int choice = Kick; choice < kChoices; ++choice) {
    // The layout counts from 1 and Choice from 0, so Kick is "select_1_btn" and HandOver
    // "select_4_btn".
    Node& button = InjectView(fillIn("select_%d_btn", choice + 1));
    button.setVisible(mayAppoint || choice == Kick);
    OnClick(button, [this, choice] { select(choice); }, {.isScale = false});
  }
  if (!mayAppoint) {
    // Half of the missing 250 is taken from each side: the title and the one remaining choice move
    // down by 125, the buttons below move up by 125.
    for (const char* upper : {"title_bg", "select_1_btn"}) moveBy(InjectView(upper), -125);
    for (const char* lower : {"confirm_btn", "cancel_btn"}) moveBy(InjectView(lower), 125);
  }
  OnClose("cancel_btn", {}, kUsualTap);
  OnClick("confirm_btn", [this] { confirm(); });
  select(Nothing);
}

void TransferDialog::refresh() {
  const auto isAsShown = [this](const LegionUserEntity& member) {
    return member.kid == member_.kid && member.user_score == member_.user_score;
  };
  // Closes the dialog if the member's post has changed or he has left the clan, or if the player's own post has
  // changed.
  if (std::ranges::none_of(clan().memberList, isAsShown) || clan().commander.user_score != ownPost_) dismiss();
}

// Nothing is -1 and equals no choice, so it hides all the marks.
void TransferDialog::select(int chosen) {
  selectIdx_ = chosen;
  for (int choice = Kick; choice < kChoices; ++choice)
    InjectView(fillIn("rot_%d", choice + 1)).setVisible(choice == chosen);
}

void TransferDialog::confirm() {
  if (selectIdx_ == Nothing) return hint(text(kChooseFirst));
  if (selectIdx_ == Kick)
    return LegionService::kick(member_.kid, {life(), [this](const Value&) { finish(text(kKicked)); }});
  // The question opens over this dialog, which refresh() may close in the meantime. guarded() ties
  // the confirmation to this dialog's life, since it uses `this`.
  if (selectIdx_ == HandOver)
    return TipsDialog::askToHandOver(member_.name, guarded(life(), [this] { changeJob("boss"); }));
  // Only Deputy and ChiefOfStaff are left here, so whatever isn't Deputy is sent as "staff".
  changeJob(selectIdx_ == Deputy ? "vice_boss" : "staff");
}

void TransferDialog::changeJob(const char* job) {
  LegionService::changeJob(member_.kid, job, {life(), [this](const Value&) { finish(text(kPostChanged)); }});
}

void TransferDialog::finish(const std::string& news) {
  hint(news);
  // Runs before dismiss() because the callback belongs to this dialog.
  updateJob_();
  dismiss();
}

}  // namespace legion
