// The clan war's rewards, and the shop where its tokens are spent.
#include "award/AwardItem.h"
#include "award/AwardList.h"
#include "core/Config.h"
#include "core/NumberUtil.h"
#include "core/Runtime.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "legionwar/LegionWarService.h"
#include "legionwar/Panels.h"
#include "rules/Ranks.h"

namespace legionwar {

namespace {
constexpr TextId kRanks = 50007_text, kRankAndBelow = 50034_text, kSingleRank = 50035_text, kSoldOut = 53001_text,
                 kLeft = 53002_text;
// The label value for which an offer gets no corner picture; other values are part of the
// picture's name.
constexpr int64_t kNoLabel = 3;

class ExchangeCell : public Piece {
 public:
  explicit ExchangeCell(std::function<void(const WarShopRow&)> buy) : Piece("ExchangeCell") {
    // Passes the offer held at the time of the tap, so a cell that now shows another row buys that
    // one.
    OnClick("btn", [this, buy] { buy(offer_); });
  }

  void render(int index) {
    // The shop list may have shrunk since the table was loaded; the cell then keeps its former
    // offer until the next reload.
    if (index >= std::ssize(war().shopList)) return;
    offer_ = war().shopList[index];
    write("num_txt", text(kLeft, offer_.remain_num));
    write("name", award::getItemData(offer_.goods).name, 180);
    InjectView<Sprite>("angle_icon").setPicture(offer_.label == kNoLabel ? "" : picture("angle_icon_", offer_.label));
    // This sets the button's look; whether an offer can be bought is checked again in
    // ExchangeList, which answers a tap on a sold-out one with a hint.
    InjectView<Button>("btn").setBright(offer_.remain_num > 0);
    // Price first, goods second, filling the two places of `icons`.
    icons.update(Value::list({offer_.price, offer_.goods}));
  }

 private:
  WarShopRow offer_{};
  award::AwardList& icons = addViewTo<award::AwardList>(
      InjectView("icons"), {.hasName = false, .len = 2, .type = award::AwardList::Left, .cellSize = {345, 100}});
};

class ExchangeList : public Piece {
 public:
  ExchangeList(Label& timeLeft, std::function<void()> bought) : Piece("ExchangeList"), timeLeft_(timeLeft) {
    const std::function<void(const WarShopRow&)> buy = [this, bought](const WarShopRow& offer) {
      if (offer.remain_num <= 0) return hint(text(kSoldOut));
      // The model has to know of the purchase before the reload, which shows the number left,
      // while bought() lets the main screen count the tokens again. If this list is gone by then,
      // life() drops the answer.
      LegionWarService::shopBuy(offer.id, {life(), [this, bought](const Value&) { list.reload(), bought(); }});
    };
    showRows<ExchangeCell>(
        {960, 150}, [] { return war().shopList.size(); }, &ExchangeCell::render, nullptr, buy);
  }

  void onEnter() override {
    listen(Runtime::TIMER_UPDATE, [this] { updateTime(); });
    // Fills the label at once, as the timer's first signal is yet to come.
    updateTime();
  }

 private:
  void updateTime() {
    // With no end time known, the label stays as it is and no request is made.
    if (war().shopEndTime <= 0) return;
    timeLeft_.setText(NumberUtil::secondsToTimeStr(secondsUntil(war().shopEndTime)));
    // Once the offers have run out, new ones are fetched without a loading sign. A reply with a
    // later end time resets newOffers_; with the same one, the pauses between requests grow.
    if (newOffers_.isTimeToAsk(war().shopEndTime))
      LegionWarService::getShopList(false, newOffers_.asking.until({life(), [this](const Value&) { list.reload(); }}));
  }

  Label& timeLeft_;
  TableView& list = InjectView<TableView>("list");
  Overdue newOffers_;
};

class InstructionCell : public Piece {
 public:
  InstructionCell() : Piece("InstructionCell") {}
};

class HelpCell : public Piece {
 public:
  HelpCell(TextId title, Color color) : Piece("HelpCell") { write("title", text(title)).setColor(color); }
};

class AwardCell : public Piece {
 public:
  explicit AwardCell(const Value& row) : Piece("AwardCell") {
    const RankBand ranks(row);
    // Ranks 4 to 10 are written as a range, a band from 5 to 5 as a single rank, and a band
    // without an end as its first rank and below.
    write("rank_txt", ranks.isEndless()           ? text(kRankAndBelow, ranks.first)
                      : ranks.first == ranks.last ? text(kSingleRank, ranks.first)
                                                  : text(kRanks, ranks.first, ranks.last));
    // The layout counts its places from 1, the award list from 0. Two awards are read for each
    // band.
    for (const int i : {1, 2}) {
      const award::ItemData item = award::getItemData(row["award"][i - 1]);
      InjectView<Sprite>(numbered("coin_", i)).setPicture(item.icon);
      write(numbered("num_", i), fillIn(" x %d", item.num));
    }
  }
};

// Builds the page from the bottom up, so the code runs against the reading order. From the top,
// the player sees the instructions, then the early stage, the semi-finals and the final, each with
// its heading above its awards.
class RewardList : public Piece {
 public:
  RewardList() : Piece("RewardList") {
    constexpr struct {
      WarStage stage;
      TextId title;
      const char* table;
    } kStages[] = {{STAGE_FINAL, 53029_text, "legion_war_final_award"},
                   {STAGE_SEMI, 53030_text, "legion_war_semi_award"},
                   {STAGE_EARLY, 53031_text, "legion_war_early_award"}};
    for (const auto& [stage, title, table] : kStages) {
      // Ids run from 1 to the table's size. Counting down puts id 1 on top, right below the
      // heading piled next.
      for (int64_t id = config(table).size(); id > 0; --id) pile(create<AwardCell>(config(table)[id]));
      // With the stages numbered like RankView's tabs, the final takes the colour of rank 1, the
      // semi-finals that of 2 and the early stage that of 3.
      pile(create<HelpCell>(title, getColorByRank(4 - stage)));
    }
    pile(create<InstructionCell>());
    // The full height is known only after the last cell has been piled.
    page.setContentSize({page.size().width, height_});
  }

 private:
  // height_ is both the top of the pile and the next cell's position: cells 100 and 40 high land
  // at 0 and 100 and leave it at 140. The position therefore has to be set before the height is
  // added.
  void pile(Own<Node> cell) {  // places the cell above the former ones
    cell->setPosition({0, height_});
    height_ += page.content().add(std::move(cell)).size().height;
  }

  ScrollView& page = InjectView<ScrollView>("reward_list");
  float height_ = 0;
};
}  // namespace

Own<Node> createExchangeList(Label& timeLeft, std::function<void()> bought) {
  return create<ExchangeList>(timeLeft, bought);
}

Own<Node> createRewardList() { return create<RewardList>(); }

}  // namespace legionwar
