/*
 * Fills a demo page with a map to scroll, a long table, a shelf of pictures and a set of cards to
 * leaf through. The tables get functions instead of finished rows: one tells the count, one builds
 * an empty cell and one fills it for an index. The handlers refer to nodes of the page, so they
 * count on these living as long as the buttons and lists that call them.
 */
#include "base/Text.h"
#include "engine/Button.h"
#include "engine/Digits.h"
#include "engine/Label.h"
#include "engine/Layout.h"
#include "engine/Motion.h"
#include "engine/PageView.h"
#include "engine/TableView.h"
#include "engine/demo/Pages.h"

namespace {
constexpr int kRows = 10'000, kTanks = 24, kCoins = 11;

void showMap(Node& page) {
  auto& map = part<ScrollView>(page, "map");
  map.scrollTo(map.percent(50, 50));
  auto& flag = part<Button>(page, "flagBtn");
  flag.onClick = [&flag] { flag.run(Sequence(ScaleTo(0.1f, 1.3f), ScaleTo(0.3f, 1).eased(backOut))); };
}

void showRows(Node& page) {
  auto& rows = part<TableView>(page, "rows");
  auto& picked = part<Label>(page, "picked");
  rows.show({.count = [] { return kRows; },
             .size = {460, 54},
             .make = [] { return buildLayout("csd/demo/Row"); },
             .fill =
                 [](Node& row, int index) {
                   // Rows 0 to 5 get the pictures 11 to 16, and row 6 begins again with 11.
                   part<Sprite>(row, "icon").setPicture(fillIn("tank/little_icon/%d.png", 11 + index % 6));
                   part<Label>(row, "words").setText(withThousands(index + 1));
                 },
             .tap = [&picked](int index) { picked.setText(withThousands(index + 1)); }});
  part<Button>(page, "lastBtn").onClick = [&rows] { rows.scrollTo(rows.bottomEdge(), 0.5f); };

  part<TableView>(page, "shelf")
      .show(
          {.count = [] { return kTanks; },
           .size = {124, 150},
           .make =
               [] {
                 auto cell = make<Node>();
                 cell->setSize({124, 150});
                 // The names let `fill` find the two sprites again. Each stands at {62, 75}, the
                 // middle of a cell of 124 by 150.
                 for (const char* name : {"ground", "thing"}) {
                   Sprite& sprite = cell->add(make<Sprite>());
                   sprite.name = name;
                   sprite.setPosition({62, 75});
                 }
                 return cell;
               },
           .fill =
               [](Node& cell, int index) {
                 // Grounds repeat after 6 cells and coins after 11, so a pair would come back only
                 // after 66, and all 24 cells differ.
                 part<Sprite>(cell, "ground").setPicture(fillIn("Resources/common/item/item_bg_%d.png", 1 + index % 6));
                 part<Sprite>(cell, "thing")
                     .setPicture(fillIn("Resources/common/icon/coin/%d.png", 1 + index % kCoins));
               }});
}

void showCards(Node& page) {
  auto& cards = part<PageView>(page, "cards");
  auto& number = part<Label>(page, "page");
  auto addCard = [&cards] {
    auto card = make<Node>();
    card->setSize(cards.size());
    // The count is read before the card is added, so the first card, at count 0, shows picture 1.
    card->add(make<Sprite>(fillIn("tank/img/img_t%d.png", cards.count() + 1))).setScale(0.28f);
    card->children()[0]->setPosition({150, 65});
    cards.addPage(std::move(card));
  };
  for (int i = 0; i < 3; ++i) addCard();
  cards.onScrollEnd = [&] { number.setText(fillIn("%d / %d", cards.page() + 1, cards.count())); };
  // Called once by hand, so that the label has its text before anything scrolls.
  cards.onScrollEnd();
  part<Button>(page, "addBtn").onClick = [&cards, addCard] {
    addCard();
    // Counted after the adding: with three cards before, the count is now 4 and the new card is
    // page 3.
    cards.turnTo(cards.count() - 1);
  };
}
}  // namespace

void showLists(Node& page) {
  showMap(page);
  showRows(page);
  showCards(page);
}
