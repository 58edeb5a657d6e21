// The banquet room. On the left are the open banquets; on the right the three kinds that the player can host or, while
// he sits at one, its guests.
#include <algorithm>

#include "core/Config.h"
#include "core/InternationalUtil.h"
#include "core/TextUtil.h"
#include "engine/RichText.h"
#include "legion/LegionService.h"
#include "legion/Pieces.h"
#include "legion/Screens.h"
#include "player/UserInfoModel.h"
#include "ui/Alert.h"
#include "ui/BaseScene.h"

namespace legion {

namespace {
constexpr TextId kFree = 51031_text, kPartyXp = 51032_text, kOpened = 51034_text, kNoMoreToday = 51035_text,
                 kGains = 51036_text, kRewards = 51039_text, kGotIt = 51040_text, kLeftParty = 51041_text,
                 kCalledOff = 51042_text, kHost = 51043_text, kFreeSeat = 51044_text, kForHost = 51045_text;
// Pieces of one line of text, coloured in turn: those at odd indexes are stressed. Adding or
// removing a piece swaps the colours of all that follow it.
constexpr TextId kInvitation[] = {51022_text, 51023_text, 51024_text, 51025_text, 51026_text,
                                  51027_text, 51028_text, 51025_text, 51030_text};

// Makes an answer that shows the room again and, if there are any, `news` as a hint.
using Redraw = std::function<Answer(const std::string& news)>;

// Works for an open banquet and for a row of the table itself, since both carry a `tag`. The same
// holds for the colour and the icon below.
const Value& kindOf(const Value& party) { return config("legion_party")[party["tag"].whole()]; }
Color colorOf(const Value& party) { return LegionModel::getColorByIdx(party["tag"].whole()); }
std::string iconOf(const Value& party) {
  // A kind that the table doesn't know gets an empty name instead of the path of a picture made
  // from its tag.
  return kindOf(party).exists() ? fillIn("legion/res/club/party_icon_%d.png", party["tag"].whole()) : "";
}
std::string seatsOf(const Value& party) {
  // Guests present against guests needed: a `len` of 3 and a `need_num` of 10 give "3/10".
  return fillIn("%d/%d", party["len"].whole(), kindOf(party)["need_num"].whole());
}

class PartyCell : public Piece {
 public:
  explicit PartyCell(Redraw redraw) : Piece("club/PartyCell") {
    // Reads `party_` at the click and not when the row is built, because the list fills the same
    // row with other banquets.
    OnClick(join_btn, [this, redraw] { LegionService::joinParty(party_["master_id"], redraw("")); });
  }

  void update(const Value& party) {
    party_ = party;
    write("user_name", party["name"].text(), 200);
    write("num_txt", seatsOf(party));
    write("party_name", tableText(kindOf(party), "name")).setColor(colorOf(party));
    // Set both ways on every update, since the row may have been drawn while the player was still
    // sitting at a banquet. He can join another only after leaving his own.
    join_btn.setBright(!clan().commander.in_party);
    join_btn.setTouchable(!clan().commander.in_party);
  }

 private:
  Value party_;
  Button& join_btn = InjectView<Button>("join_btn");
};

struct PartyItem : Piece {
  PartyItem(const Value& kind, Redraw redraw) : Piece("club/PartyItem") {
    const bool isFree = kind["cost_num"].whole() == 0;
    InjectView<Sprite>("party_icon").setPicture(iconOf(kind));
    write("party_name", tableText(kind, "name")).setColor(colorOf(kind));
    // The silver grows with the player's level. With `money` 100, level 30 and `master_ratio` 2, a
    // guest gets 3000 and the host 6000.
    const int64_t share = kind["money"].whole() * player::commander().level,
                  ofHost = share * kind["master_ratio"].whole();
    write("get_num", InternationalUtil::getResNumString(share));
    Label& host = write("host_txt", text(kForHost, InternationalUtil::getResNumString(ofHost)));
    Label& clanXp = write("desc_txt", text(kPartyXp, kind["legion_exp"]));
    // The host's line appears only if his share differs. With a ratio of 1 it is hidden, and the
    // line about experience moves up into its place.
    host.setVisible(ofHost != share);
    if (ofHost == share) clanXp.setPosition(host.position());
    Label& cost = write("cost_num", isFree ? text(kFree) : kind["cost_num"].text());
    InjectView("cost_coin").setVisible(!isFree);
    // Without a price there is no coin, so the word for "free" takes the coin's place.
    if (isFree) cost.setPosition(InjectView("cost_coin").position());
    // Copies the tag, so that the button doesn't depend on the reference `kind` after the
    // constructor.
    OnClick("open_btn", [tag = kind["tag"].whole(), redraw] {
      // The count is read at the click. When none are left the player only gets a hint and nothing
      // is sent.
      clan().partyTimes > 0 ? LegionService::createParty(tag, redraw(text(kOpened))) : hint(text(kNoMoreToday));
    });
  }
};

struct OpenPCell : BaseView {
  explicit OpenPCell(Redraw redraw) {
    RichText& line = node().add(make<RichText>());
    line.setAnchor({0, .5f});
    line.setPosition({20, 570});
    bool isStressed = false;
    for (const TextId words : kInvitation) {
      line.add(text(words), {.size = InternationalUtil::getOpenPCellFontSize(),
                             .color = isStressed ? Color{241, 49, 4} : Color{253, 229, 148}});
      isStressed = !isStressed;
    }
    // The place follows from the tag and not from the order of the fields: tags 1, 2 and 3 land at
    // y = 367, 190 and 13.
    for (const auto& [tag, kind] : config("legion_party").fields())
      addView<PartyItem>(kind, redraw).node().setPosition({12, 544 - 177.f * kind["tag"].whole()});
  }
};

struct WaitMsgCell : Piece {
  WaitMsgCell() : Piece("club/WaitMsgCell") {}
  void update(const Value& guest) {  // without a guest the row shows the free seats
    const bool isTaken = guest.exists();
    write("name_txt", isTaken ? guest["name"].text() : text(kFreeSeat), 260)
        .setColor(isTaken ? Color{254, 228, 139} : Color{190, 191, 192});
    write("level_txt", isTaken ? levelText(guest["level"].whole()) : "");
    // A free seat is ruled out first, so that its missing id is never compared with the host's.
    write("open_txt", isTaken && guest["kid"].whole() == clan().commander.party_master_id ? text(kHost) : "");
  }
};

// Shows the banquet at which the player sits. It works on copies taken when it is built and has no
// update of its own; `PartyView` replaces it after each answer.
struct WaitList : Piece {
  explicit WaitList(Redraw redraw) : Piece("club/WaitList") {
    using namespace LegionService;
    // Relies on the player being at a banquet, as only then is the first entry sure to be his own.
    const Value party = clan().openPartyList[0], guests = clan().partyUserList;
    const bool isHost = clan().commander.isPartyMaster();
    write("party_name", fillIn("【%s】", tableText(kindOf(party), "name"))).setColor(colorOf(party));
    InjectView<Sprite>("party_icon").setPicture(iconOf(party));
    write("num_txt", seatsOf(party));
    write("cost_num", fillIn("x%d", kindOf(party)["forced_num"].whole()));
    InjectView<Sprite>("open_txt")
        .setPicture(isHost ? "legion/res/club/kaishiyanhui.png" : "legion/res/club/likaiyanhui.png");
    for (const char* button : {"cost_btn", "cancel_btn"}) InjectView(button).setVisible(isHost);
    // One button with two meanings, matching the picture set above: the host starts the banquet, a
    // guest leaves it. Starting passes no news, because the award has its own window.
    OnClick("open_btn",
            [=] { isHost ? beginParty(Legion::B_P_NORMAL_TYPE, redraw("")) : outParty(redraw(text(kLeftParty))); });
    OnClick("cost_btn", [=] { beginParty(Legion::B_P_FORCED_TYPE, redraw("")); });
    OnClick("cancel_btn", [=] { cancelParty(redraw(text(kCalledOff))); });

    // Adds one row for the free seats until the banquet is full: 3 guests of 10 give 4 rows, 10 of
    // 10 give 10. The added row's index lies just past the last guest, so `update` gets a value
    // that doesn't exist.
    const size_t rows = guests.size() + (int64_t(guests.size()) != kindOf(party)["need_num"].whole());
    TableView& list = showRows<WaitMsgCell>(
        {540, 40}, [rows] { return rows; }, [guests](WaitMsgCell& cell, int index) { cell.update(guests[index]); }, {});
    // Brings the end of the list into view, where the row for the free seats stands.
    list.scrollTo(list.bottomEdge());
  }
};

class PartyView : public Screen {
 public:
  PartyView() : Screen("club/PartyView", kClubTitle, false) {
    // `redraw_` is declared further down but is already set here, since members are initialized
    // before the constructor's body runs.
    showRows<PartyCell>(
        {420, 110}, [] { return clan().openPartyList.size(); },
        [](PartyCell& cell, int index) { cell.update(clan().openPartyList[index]); }, {}, redraw_);
  }
  void onEnter() override { refresh(); }

 private:
  void refresh() override {
    write("times_txt", std::to_string(clan().partyTimes));
    InjectView("list_empty").setVisible(clan().openPartyList.size() == 0);
    InjectView<TableView>("list").reload();
    Node& panel = InjectView("panel");
    // Joining, leaving or hosting changes which panel belongs here, so it is built anew each time.
    // This removes the very button that sent the request, which is why answers are bound to the
    // screen and not to the panel.
    panel.removeChildren();
    panel.add(clan().commander.in_party ? create<WaitList>(redraw_) : create<OpenPCell>(redraw_));
    // Takes the award out of the model before showing it, so that a later refresh doesn't tell of
    // it again.
    if (const auto award = std::exchange(clan().partyAward, {}))
      alert().show({.title = {text(kRewards), {255, 183, 0}},
                    .content = {AlertText{text(kGains, award->legionExp, award->silver), {.size = 24}}},
                    .size = {550, 260},
                    .flags = {{text(kGotIt)}}});
  }

  const Redraw redraw_ = [this](const std::string& news) {
    return Answer(life(), [this, news](const Value&) {
      // A waiting award makes the hint superfluous. The check must come before `refresh`, which
      // empties `partyAward`.
      if (!news.empty() && !clan().partyAward) hint(news);
      refresh();
    });
  };
};
}  // namespace

void showParty() { showScreen<PartyView>(); }

}  // namespace legion
