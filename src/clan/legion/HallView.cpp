// The clan's hall: its members and the posts that they hold, the ranking of all clans, and the applications.
#include "battle/playBattle.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "legion/Dialogs.h"
#include "legion/LegionService.h"
#include "legion/Pieces.h"
#include "legion/Screens.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "rules/modules/People.h"
#include "ui/TabButtonGroup.h"

namespace legion {

namespace {
constexpr TextId kJoined = 50037_text, kNobodyToRefuse = 50041_text, kBasics = 50042_text, kRanking = 50043_text,
                 kApplications = 50044_text, kPostWasVacant = 50056_text, kUnranked = 50057_text,
                 kPostLost = 50058_text, kPostWon = 50059_text;

// One row of the member list. The button is wired once, but the list can render the row for
// another member later, so the handler reads `member_` at the moment of the tap.
class PostCell : public Piece {
 public:
  explicit PostCell(std::function<void()> updateJob) : Piece("basic/PostCell") {
    OnClick("op_btn", [this, updateJob] { showDialog<TransferDialog>(member_, updateJob); });
  }

  void render(const LegionUserEntity& member, bool isSelected) {
    member_ = member;
    showGround(isPlayer(member.kid));
    InjectView("light").setVisible(isSelected);
    InjectView<Sprite>("icon_head").setPicture(member.getHeadIcon());
    write("u_name", member.name, 192);
    write("u_level", levelText(member.level));
    write("post", member.getPostName(), 160);
    write("contribution", member.getContributionStr(), 84);
    const bool canManage = Legion::canKick(clan().commander.user_score, member.user_score);
    // The time stands 30 higher when the button is shown, which leaves room for the button.
    write("login_time", member.getLastSeen(), 100).setPosition({653, canManage ? 96.f : 66.f});
    InjectView("op_btn").setVisible(canManage);
  }

 private:
  LegionUserEntity member_;
};

// The page of the clan's members, with the clan's introduction and the player's own rank. It keeps
// no data but the selected index: refresh() reads everything else from the model and then lets the
// hall update what depends on the player's post.
class PostRankList : public Piece {
 public:
  explicit PostRankList(std::function<void()> updatePost) : Piece("basic/PostRankList"), updatePost_(updatePost) {
    // The post is read at the tap, so a commander who has handed over his post is asked about
    // leaving, not about dismissing.
    OnClick("op_legion_btn", [] { isLeader() ? TipsDialog::askToDismiss() : TipsDialog::askToLeave(); });
    OnClick("up_btn", [this] { askToChallenge(); });
    const auto fill = [this](PostCell& cell, size_t index) {
      // The model's list may have become shorter since the table last counted its rows.
      if (index < clan().memberList.size()) cell.render(clan().memberList[index], index == selectIdx_);
    };
    // Besides the size, count, filling and tap of the rows this passes what each PostCell takes as
    // `updateJob`. It is guarded because a dialog may call it after this page has gone.
    showRows<PostCell>(
        {730, 133}, [] { return clan().memberList.size(); }, fill, [this](int index) { examine(index); },
        guarded(life(), [this] { refresh(); }));
  }

  void refresh() override {
    const LegionEntity& legion = clan().hisLegion;
    write("rank_id", std::to_string(clan().commander.legion_id));
    write("rank_num", legion.rank > 0 ? std::to_string(legion.rank) : text(kUnranked));
    InjectView<Sprite>("op_legion_txt")
        .setPicture(isLeader() ? "legion/res/basic/jiesanjuntuan.png" : "legion/res/basic/tuichujuntuan.png");
    // A higher number is a lower post. The commander, deputies and chiefs of staff don't see the
    // button, as those posts can't be won by a challenge.
    InjectView("up_btn").setVisible(clan().commander.user_score > Legion::kChiefOfStaff);
    list.reload();
    intro.render(legion);
    updatePost_();
  }

 private:
  static bool isLeader() { return clan().commander.user_score == Legion::kCommander; }

  // The list is reloaded so that the light moves to the new row. An index past the end still
  // becomes the selection but opens nothing.
  void examine(size_t index) {
    selectIdx_ = index;
    list.reload();
    if (index < clan().memberList.size())
      MainCommand::viewRedirectByModuleType(ModuleType::EXAMINE, clan().memberList[index].kid);
  }

  void askToChallenge() {
    if (!clan().commander.isCanPk()) return hint(LegionModel::canNotPkPostDes());
    // Bound to this page and not to the dialog, which closes as soon as the request has been sent.
    const Answer answer{life(), [this](const Value& reply) { showChallenge(reply["fight_result"]); }};
    TipsDialog::askToChallenge(clan().commander.getNextPostName(), [answer] { LegionService::postPk(answer); });
  }

  void showChallenge(const Value& fight) {
    // A challenge can change the order of the members, so the old index might now light up
    // somebody else; the selection returns to the first row.
    selectIdx_ = 0;
    refresh();
    if (!fight.exists()) return hint(text(kPostWasVacant));
    // The outcome is worked out now because `fight` is a reference that needn't last until the
    // battle has been shown. The hint itself waits 0.3 seconds.
    const auto tell = [this, outcome = fight["end"]["is_win"].whole() == 1 ? kPostWon : kPostLost] {
      node().run(Sequence(Wait(.3f), Call([outcome] { hint(text(outcome)); })));
    };
    // If the battle can't be played, the result is told at once, so the player hears of it either
    // way. After a battle that was played, the page may be gone, hence the guard.
    if (!battle::playBattle(fight, {.then = guarded(life(), tell)})) tell();
  }

  const std::function<void()> updatePost_;
  size_t selectIdx_ = 0;
  TableView& list = InjectView<TableView>("list");
  IntroduceCell& intro = addViewTo<IntroduceCell>(InjectView("intro"), true);
};

// One row of the applications. Like PostCell it keeps a copy of whom it shows, and both buttons
// end in the same callback, with true for accepting and false for refusing.
class AuditCell : public Piece {
 public:
  using Decision = std::function<void(const LegionUserEntity& applicant, bool agrees)>;
  explicit AuditCell(Decision decide) : Piece("basic/AuditCell") {
    OnClick("ok_btn", [this, decide] { decide(applicant_, true); });
    OnClick("no_btn", [this, decide] { decide(applicant_, false); });
  }

  void render(const LegionUserEntity& applicant) {
    applicant_ = applicant;
    InjectView<Sprite>("icon_head").setPicture(applicant.getHeadIcon());
    write("u_name", applicant.name, 250);
    write("u_level", levelText(applicant.level));
    write("time", applicant.getLastSeen());
  }

 private:
  LegionUserEntity applicant_;
};

// The page of applications. HallView creates it once the list has been fetched, so it can fill
// itself in its constructor.
class AuditList : public Piece {
 public:
  AuditList() : Piece("basic/AuditList") {
    OnClick("all_btn", [this] {
      clan().applyList.empty() ? hint(text(kNobodyToRefuse)) : LegionService::applyRefuseAuto(refreshing());
    });
    const auto fill = [](AuditCell& cell, size_t index) {
      if (index < clan().applyList.size()) cell.render(clan().applyList[index]);
    };
    // The empty argument means that tapping a row does nothing; the last one becomes each
    // AuditCell's `decide`.
    showRows<AuditCell>(
        {980, 155}, [] { return clan().applyList.size(); }, fill, {}, std::bind_front(&AuditList::decide, this));
    refresh();
  }

 private:
  Answer refreshing() {
    return {life(), [this](const Value&) { refresh(); }};
  }

  void refresh() override {
    InjectView("list_empty").setVisible(clan().applyList.empty());
    InjectView<TableView>("list").reload();
  }

  void decide(const LegionUserEntity& applicant, bool agrees) {
    if (!agrees) return LegionService::applyRefuse(applicant.kid, refreshing());
    // The name is copied because `applicant` refers to the row's own copy, which may show somebody
    // else by the time the reply arrives.
    const auto welcome = [this, name = applicant.name](const Value&) { hint(text(kJoined, name)), refresh(); };
    // After a failure only the server knows whether the applicant still waits.
    const auto askAgain = [this](const Value&) { LegionService::getApplyList(refreshing()); };
    LegionService::applyAgree(applicant.kid, {life(), welcome, askAgain});
  }
};

// Holds three pages, of which the tabs show one at a time. The members' page exists from the
// start; the ranking and the applications are created when they are first chosen and their data
// has arrived.
class HallView : public Screen {
 public:
  explicit HallView(bool isFirst) : Screen("basic/HallView", kClanTitle, true), isFirst_(isFirst) {}

  void onEnter() override {
    members.refresh();
    if (isFirst_) askForMembers();  // otherwise the clan's map has asked for them, before it opened the hall
    reddot::RedDotCommand::addSignal(reddot::RedDotType::LE_T_APPLY, tabs_.btns[Applications]->button);
  }

 private:
  enum Tab { Basics, Ranking, Applications };

  void close() override { isFirst_ ? replaceByMap() : dismiss(); }

  // If the player has lost the post that may see the applications, this goes back to the members. A page that is empty,
  // because an answer was lost, is created again.
  void refresh() override {
    if (tabs_.chosen() == Applications && !clan().commander.canAudit()) return tabs_.switchTo(Basics);
    if (pages[tabs_.chosen()]->children().empty()) createContent(tabs_.chosen());
  }

  void updatePost() {
    write("post_name", clan().commander.getPostName(), 280);
    // Runs with each refresh of the members, so the tab appears or vanishes together with the
    // right to see the applications.
    tabs_.btns[Applications]->node().setVisible(clan().commander.canAudit());
  }

  void createContent(int tab) {
    for (const int page : {Basics, Ranking, Applications}) pages[page]->setVisible(page == tab);
    // While the hall is still being built this asks for nothing; onEnter() decides about the first
    // request.
    if (tab == Basics && node().isOnStage()) askForMembers();
    // A page that has content is kept, so choosing the ranking again sends no request. The
    // members' page has content from the start and always ends here.
    if (!pages[tab]->children().empty()) return;
    // The answer remembers its own tab, so a late reply fills the right page even if the player
    // has moved on to another.
    const Answer building{life(), [this, tab](const Value&) { build(tab); }};
    tab == Ranking ? LegionService::getLegionList(Value::record({{"page", 1}}), building)
                   : LegionService::getApplyList(building);
  }

  void askForMembers() {
    LegionService::getMemberList({life(), [this](const Value&) { members.refresh(); }});
  }

  void build(int tab) {
    // Going away and back before the first reply sends a second request for the same page. Without
    // this, the second reply would add the content twice.
    pages[tab]->removeChildren();
    pages[tab]->add(tab == Ranking ? create<LegionRankList>(LegionRankList::IS_WATCH) : create<AuditList>());
  }

  const bool isFirst_;
  // Indexed by Tab, whose order differs from the nodes' names: "rank_node" holds the members and
  // "legion_node" the ranking of clans.
  Node* const pages[3] = {&InjectView("rank_node"), &InjectView("legion_node"), &InjectView("audit_node")};
  // Must stand after `pages`, which it uses, and before `tabs_`, whose callback may reach it.
  // Since updatePost() needs `tabs_`, the members mustn't be refreshed before the hall is
  // complete; onEnter() does it first.
  PostRankList& members = addViewTo<PostRankList>(*pages[Basics], [this] { updatePost(); });
  TabButtonGroup& tabs_ =
      addViewTo<TabButtonGroup>(InjectView("tabs"), {.tabs = {text(kBasics), text(kRanking), text(kApplications)},
                                                     .onChosen = [this](int tab) { createContent(tab); },
                                                     .size = kWideTabRoom});
};
}  // namespace

void showHall(bool isFirst) { showScreen<HallView>(isFirst); }

}  // namespace legion
