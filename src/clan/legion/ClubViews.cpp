// The club's menu, and three of its rooms: the vault, the farm and the dice.
#include <algorithm>

#include "award/AwardItem.h"
#include "core/Config.h"
#include "core/InternationalUtil.h"
#include "engine/Effect.h"
#include "engine/RichText.h"
#include "legion/LegionService.h"
#include "legion/Pieces.h"
#include "legion/Screens.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "ui/BaseScene.h"
#include "ui/Hint.h"

namespace legion {

using InternationalUtil::getResNumString;

namespace {
constexpr TextId kDonated = 51001_text, kSalaryDrawn = 51002_text, kOpensAt = 51003_text, kNoThrows = 51005_text,
                 kLastScore = 51006_text, kRank = 51007_text, kThrowsLeft = 51009_text, kScore = 51011_text,
                 kNeedsPoints = 51012_text, kBroughtIn = 51013_text, kHasHarvested = 51014_text,
                 kNoHarvests = 51015_text, kClanXp = 51016_text, kHarvested = 51017_text, kWhichBrought = 51018_text,
                 kOfXp = 51019_text, kOfContribution = 51020_text, kHarvestsLeft = 51021_text;

// --- The menu

struct Room {
  // Compared with a row's `e_name` in `ClubMenu::enter`; a row without a match here does nothing
  // when it is clicked.
  const char* name;
  // Asks for the room's data. The room is shown from the answer, so it opens with the data in
  // place.
  void (*fetch)(const Answer&);
  void (*show)();
};
constexpr Room kRooms[] = {{"bank", LegionService::getBankMain, showBank},
                           {"farm", LegionService::getFarmMain, showFarm},
                           {"party", LegionService::getPartyMain, showParty},
                           {"dice", LegionService::getDiceMain, showDice}};

// The level itself counts: a room with `open_level` 5 is open to a clan of level 5.
bool isOpen(const Value& row) { return row["open_level"].whole() <= clan().hisLegion.level; }

class MenuCell : public Piece {
 public:
  explicit MenuCell(std::function<void(const Value& row)> enter) : Piece("club/MenuCell") {
    // The handler is set once, but a cell can be given other rows later. It therefore reads `row_`
    // at the click instead of capturing a row.
    OnClick("bg", [this, enter] { enter(row_); }, {.afterDrag = false});
  }

  void render(const Value& row) {
    // Kept for the click handler, which has no other way to tell which row the cell shows now.
    row_ = row;
    InjectView<Sprite>("bg").setPicture(fillIn("legion/res/club/%s_pic.png", row["e_name"]));
    InjectView<Sprite>("icon").setPicture(fillIn("legion/res/club/%s_icon.png", row["e_name"]));
    InjectView<Sprite>("lock_status")
        .setPicture(isOpen(row) ? "legion/res/club/unlock_pic.png" : "legion/res/club/lock_pic.png");
    write("name", tableText(row, "introduce"));
    write("open_level", isOpen(row) ? "" : levelText(row["open_level"].whole()));
  }

 private:
  Value row_;
};

class ClubMenu : public Screen {
 public:
  ClubMenu() : Screen("club/ClubMenu", kClubTitle, false) {
    // The rows are read through lambdas, so `reload` in `refresh` is enough to draw them again,
    // for instance when the clan's level has opened another room.
    showRows<MenuCell>(
        {716, 150}, [this] { return rows_.size(); }, [this](MenuCell& cell, int index) { cell.render(rows_[index]); },
        {}, std::bind_front(&ClubMenu::enter, this));
  }

  void onEnter() override { refresh(); }

 private:
  void refresh() override {
    write("name", clan().hisLegion.name, 260);
    showExperience(clan().hisLegion);
    InjectView<TableView>("list").reload();
  }

  void enter(const Value& row) {
    // Closed rooms can be clicked too; the hint then names the level they need, and nothing is
    // fetched.
    if (!isOpen(row)) return hint(text(kOpensAt, row["open_level"], tableText(row, "introduce")));
    // `room` may be captured by reference though the answer comes after this method has returned,
    // because `kRooms` lives as long as the program.
    for (const Room& room : kRooms)
      if (row["e_name"].text() == room.name) room.fetch({node().visit(), [&room](const Value&) { room.show(); }});
  }

  const std::vector<Value> rows_ = LegionModel::clubList();
};

// --- The vault

struct BankCell : Piece {
  BankCell() : Piece("club/BankCell") {}
  void update(const Value& row) {
    // Even ranks get a background, which makes the list striped: ranks 2 and 4 have one, 1 and 3
    // don't.
    InjectView("bg").setVisible(row["rank"].whole() % 2 == 0);
    write("rank_txt", row["rank"].text()).setColor(rowColor(row));
    write("name_txt", row["name"].text(), 210).setColor(rowColor(row));
    write("num_txt", row["score"].text(), 100).setColor(rowColor(row));
  }
};

class BankView : public Screen {
 public:
  BankView() : Screen("club/BankView", "legion/res/juntuanjinku.png", true) {
    OnClick("get_btn", [this] { drawSalary(); });
    // The type is captured by value, as the loop is over when a button is clicked. It is also the
    // number in the button's name.
    for (const int type : {1, 2}) OnClick(fillIn("donate_btn_%d", type), [this, type] { give(type); });
    showRows<BankCell>(
        {430, 48}, [] { return clan().bankLog.size(); },
        [](BankCell& cell, int index) { cell.update(clan().bankLog[index]); }, {});
  }
  void onEnter() override { refresh(); }

 private:
  // Reads everything from `clan()`. The callbacks below ignore the value they get and call this
  // method instead, so a new figure on this screen has to be in the model first.
  void refresh() override {
    const LegionUserEntity& he = clan().commander;
    showExperience(clan().hisLegion);
    write("l_name_txt", clan().hisLegion.name, 260);
    write("contribute_txt", he.getContributionStr());
    write("rank_txt", std::to_string(he.user_score));
    write("post_txt", he.getPostName(), 240);
    for (const int number : {1, 2, 3}) {
      // The slots on the screen count from 1, the list from 0. A slot without pay gets an empty
      // picture and text, so that nothing stays from an earlier refresh.
      const Value& pay = clan().salay[number - 1];
      InjectView<Sprite>(fillIn("coin_%d", number))
          .setPicture(pay.exists() ? award::getAwardIconByType(int(pay["type"].whole())) : "");
      write(fillIn("num_%d", number), pay.exists() ? "x " + getResNumString(pay["num"]) : "", 110);
    }
    for (const std::string type : {"1", "2"}) write("cost_num_" + type, clan().bank_cost_arr[type].text());
    // The button only changes its look here. `drawSalary` makes the same check and tells the
    // player why nothing is drawn.
    InjectView<Button>("get_btn").setBright(!he.has_get_salay);
    InjectView("list_empty").setVisible(clan().bankLog.size() == 0);
    InjectView<TableView>("list").reload();
  }

  void drawSalary() {
    if (clan().commander.has_get_salay) return hint(text(kSalaryDrawn));
    LegionService::getBankAward({life(), [this](const Value&) { refresh(); }});
  }

  // `type` is 1 or 2, as in the names of the buttons and the keys of `bank_cost_arr`. The cost
  // isn't checked here, and the thanks appear only with the answer.
  void give(int type) {
    LegionService::getBankGiving(type, {life(), [this](const Value&) { hint(text(kDonated)), refresh(); }});
  }
};

// --- The farm

std::string priceOf(const Value& kind) {
  // A price in silver grows with the player's level, others are fixed: a `cost_num` of 100 is 3000
  // silver at level 30, but 100 in another currency.
  const bool isByLevel = kind["cost_type"].whole() == AwardType::SILVER;
  return getResNumString(kind["cost_num"].whole() * (isByLevel ? player::commander().level() : 1));
}

class FarmGetCell : public Piece {
 public:
  // The texts and the price are written once, here; `FarmView::refresh` changes only the button's
  // brightness.
  FarmGetCell(const Value& kind, std::function<void()> harvest) : Piece("club/FarmGetCell") {
    const int currency = int(kind["cost_type"].whole());
    write("title_txt", tableText(kind, "name")).setColor(LegionModel::getColorByIdx(kind["color"].whole()));
    write("get_txt", text(kClanXp, kind["legion_exp"]));
    write("cost_txt", priceOf(kind));
    InjectView<Sprite>("crop").setPicture(fillIn("legion/res/club/harvest_%d.png", kind["tag"]));
    auto& coin = InjectView<Sprite>("coin");
    coin.setPicture(award::getAwardIconByType(currency, 2));
    coin.setScale(currency == AwardType::DIAMOND ? 1.2f : .5f);
    OnClick(btn, harvest);
  }
  // Public because `FarmView` dims it. As a member it is set before the constructor's body, which
  // already uses it for the click.
  Button& btn = InjectView<Button>("btn");
};

struct FarmMsgCell : BaseView {
  void update(const Value& message) {
    const Value& kind = config("legion_farm")[message["tag"].whole()];
    // The line is built anew at each update; without this, a cell that gets another message would
    // show both on top of each other. An unknown `tag` leaves the cell blank.
    node().removeChildren();
    if (!kind.exists()) return;
    RichText& line = node().add(make<RichText>());
    line.setAnchor({0, .5f});
    line.setPosition({0, 18});
    const auto add = [&line](const std::string& words, Color color = {}) {
      line.add(words, {.size = InternationalUtil::getFarmMsgCellFontSize(), .color = color});
    };
    add(message["nickname"].text(), {199, 182, 130});
    add(text(kHarvested));
    add(tableText(kind, "name"), LegionModel::getColorByIdx(kind["tag"].whole()));
    add(text(kWhichBrought));
    // Each gain is a number followed by its unit, and a gain of 0 is left out together with its
    // unit.
    for (const auto& [gain, unit] : {std::pair("legion_exp", kOfXp), {"contribution", kOfContribution}})
      if (kind[gain].whole() > 0) add(kind[gain].text(), {241, 53, 3}), add(text(unit));
  }
};

class FarmView : public Screen {
 public:
  FarmView() : Screen("club/FarmView", kClubTitle, false) {
    // The layout needs a node for each entry of the config: tag 3 goes into `field_3`. The click
    // handler keeps its own `kind`, since the loop's names are gone by then.
    for (const auto& [tag, kind] : config("legion_farm").fields())
      cells_.push_back(
          &addViewTo<FarmGetCell>(InjectView("field_" + tag), kind, [this, kind = kind] { harvest(kind); }));
    // An index past the end of the messages leaves the cell as it is, instead of reading beyond
    // the list.
    const auto fill = [](FarmMsgCell& cell, size_t index) {
      if (index < clan().farmMessages.size()) cell.update(clan().farmMessages[index]);
    };
    showRows<FarmMsgCell>({650, 36}, [] { return clan().farmMessages.size(); }, fill, {}).setTouchable(false);
  }
  void onEnter() override { refresh(); }

 private:
  void refresh() override {
    // One harvest closes all the fields: the state belongs to the player and the clan, not to a
    // single crop.
    for (FarmGetCell* cell : cells_) cell->btn.setBright(!clan().isGetFarm && clan().harvestsLeft > 0);
    write("num", text(kHarvestsLeft, clan().harvestsLeft, Legion::FARM_MAX_NUM));
    InjectView("list_empty").setVisible(clan().farmMessages.empty());
    InjectView<TableView>("list").reload();
  }

  void harvest(const Value& kind) {
    // Whoever has harvested already is told so, even if the clan has no harvests left either.
    if (clan().isGetFarm) return hint(text(kHasHarvested));
    if (clan().harvestsLeft <= 0) return hint(text(kNoHarvests));
    // The price is worked out before the request, so the hint names the one that applied at the
    // click, even if the player's level changes before the answer.
    const auto tell = [this, kind, price = priceOf(kind)](const Value&) {
      const int currency = int(kind["cost_type"].whole());
      hint(text(kBroughtIn, tableText(kind, "name"), price, award::getAwardNameByType(currency), kind["legion_exp"]));
      refresh();
    };
    LegionService::getFarmGet(kind["tag"].whole(), {life(), tell});
  }

  std::vector<FarmGetCell*> cells_;
};

// --- The dice

struct DiceCell : Piece {
  DiceCell() : Piece("club/DiceCell") {}
  void update(const Value& row) {
    write("rank_txt", row["rank"].text()).setColor(rowColor(row));
    write("name_txt", row["name"].text(), 170).setColor(rowColor(row));
    write("p_count", row["score"].text()).setColor(rowColor(row));
    // The prize isn't in the row; it follows from the rank alone.
    write("reward_txt", std::to_string(dicePrizeOf(row["rank"].whole()))).setColor(rowColor(row));
  }
};

class DiceView : public Screen {
 public:
  DiceView() : Screen("club/DiceView", "legion/res/club/jtsz_01.png", true) {
    OnClick("action_btn", [this] { throwDice(); });
    // `kRankPrize` is the last prize and is included. Prizes count from 0, buttons from 1: prize 0
    // belongs to `get_btn_1`.
    for (size_t prize = 0; prize <= LegionModel::kRankPrize; ++prize)
      OnClick(claimButton(prize), [this, prize] { claim(prize); });
    showRows<DiceCell>(
        {450, 44}, [] { return clan().diceRankList.size(); },
        [](DiceCell& cell, int index) { cell.update(clan().diceRankList[index]); }, {});
  }
  void onEnter() override { refresh(); }

 private:
  // `kLastListedRank` decides when the player gets the tip about his rank: at 30 it is hidden, at
  // 31 or below 1 it is shown.
  static constexpr int kDice = 3, kLastListedRank = 30;
  Button& claimButton(size_t prize) { return InjectView<Button>(fillIn("get_btn_%d", prize + 1)); }

  void refresh() override {
    if (isShowAnima_) return;  // the dice are still rolling: their result isn't shown before they rest
    const LegionUserEntity& he = clan().commander;
    write("l_p_count", text(kLastScore, he.d_ago_score));
    write("l_rank_txt", std::to_string(he.d_ago_rank));
    write("l_re_txt", std::to_string(dicePrizeOf(he.d_ago_rank)));
    write("rank_txt", text(kRank, he.d_my_rank));
    write("day_times", text(kThrowsLeft, he.d_use_times));
    write("p_count", text(kScore, he.d_my_score));
    InjectView("rank_tip_txt").setVisible(he.d_my_rank < 1 || he.d_my_rank > kLastListedRank);
    InjectView<Button>("action_btn").setBright(he.d_use_times > 0);
    for (const int number : {1, 2}) {
      // Only the first two prizes have a score to reach, so only they get these texts.
      write(fillIn("reward_tip_%d", number), text(kNeedsPoints, clan().diceAward[number - 1].score));
      write(fillIn("reward_%d", number), std::to_string(clan().diceAward[number - 1].num));
    }
    for (size_t prize = 0; prize <= LegionModel::kRankPrize; ++prize)
      claimButton(prize).setBright(clan().canGetDiceAward(prize));
    InjectView("list_empty").setVisible(clan().diceRankList.size() == 0);
    InjectView<TableView>("list").reload();
  }

  void claim(size_t prize) {
    // A dimmed button can lead here too, so the condition is checked again, and the model supplies
    // the reason for the refusal.
    if (!clan().canGetDiceAward(prize)) return hint(clan().getDiceNotAwardMsg(prize));
    LegionService::getDiceAward(prize, {life(), [this](const Value&) { refresh(); }});
  }

  void throwDice() {
    if (isShowAnima_) return;
    if (clan().commander.d_use_times <= 0) return hint(text(kNoThrows));
    // Set before the request, so that a second click can't send another throw while the first is
    // under way. It also holds back `refresh` until the dice rest.
    isShowAnima_ = true;
    // Takes arguments of any kind, so that it fits both of the last two callbacks. While the flag
    // is set, `throwDice` does nothing and `refresh` leaves the screen as it is.
    const auto release = [this](const auto&...) { isShowAnima_ = false; };
    LegionService::getDiceBegin({life(), [this](const Value&) { showThrow(); }, release, release});
  }

  void showThrow() {
    int64_t sum = 0;
    for (int number = 0; number < kDice; ++number) {
      // Kept within 1 to 6, the faces of a die. The sum uses the same value, so it agrees with the
      // dice on the screen.
      const int64_t face = std::clamp<int64_t>(clan().rand_ret[number].whole(), 1, 6);
      sum += face;
      auto& die = InjectView<Sprite>(fillIn("dice_%d", number + 1));
      die.setPicture(fillIn("legion/res/club/dice_%d.png", face));
      die.setVisible(false);
      Effect& tumbling = die.parent()->add(make<Effect>("legion/fx/ui_fx_shaizi"), 999);
      tumbling.setPosition(die.position());
      // Each handler holds the sum up to its own die: faces 2, 5 and 4 give 2, 7 and 11. Only the
      // last one shows it, so `isLast` must go with the complete sum.
      tumbling.onEnd = [this, &die, &tumbling, sum, isLast = number + 1 == kDice] {
        die.setVisible(true);
        if (isLast) showSum(sum);
        // Comes last, because this handler and what it has captured belong to the effect that is
        // being removed.
        tumbling.remove();
      };
      tumbling.play();
    }
  }

  void showSum(int64_t sum) {
    // Must come before `refresh`, which returns at once while the flag is set. The new score and
    // the throws left appear only now.
    isShowAnima_ = false;
    refresh();
    // The toast rises from a point 60 above the middle die. The position is relative to the die's
    // parent, so the parent converts it for the stage.
    const Node& middle = InjectView("dice_2");
    hint().showImageToast(create<Attribute>({.numType = 3, .value = sum, .hasMark = true, .anchorPoint = {.5f, .5f}}),
                          ToastMotion::Rise, 2, middle.parent()->toStage(middle.position() + Point{0, 60}), 3);
  }

  // True from the click until the sum is shown, or until `release` runs.
  bool isShowAnima_ = false;
};
}  // namespace

void showClubMenu() { showScreen<ClubMenu>(); }
void showBank() { showScreen<BankView>(); }
void showFarm() { showScreen<FarmView>(); }
void showDice() { showScreen<DiceView>(); }

}  // namespace legion
