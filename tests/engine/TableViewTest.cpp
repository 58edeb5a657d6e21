/*
 * Shows that a table keeps only as many row nodes as fit into its view and fills them anew for
 * other indices. TableScreen supplies the callbacks of TableView::Rows, and these write down what
 * the table asks for: `made` counts new nodes, `book` lists fills and leavings in their order, and
 * `taps` holds the tapped indices. The tests change `count` and call reload() or show(), then
 * compare these notes with the rows on the stage.
 */
#include "engine/TableView.h"

#include <gtest/gtest.h>

#include <set>

#include "TestStage.h"
#include "engine/Attempt.h"
#include "engine/Button.h"

namespace {
constexpr Point kCentre{600, 300}, kTop{600, 490};  // the middle and the first row of a table of 400 x 400

// A row that knows which index it shows. It notes in `book` when it leaves the stage.
struct Row : View {
  int shows = -1;
  std::string& book;
  explicit Row(std::string& book) : book(book) {}
  void onExit() override { book += "leaves " + std::to_string(shows) + " "; }
};

struct Notes {  // outlive the rows, which write here to their very end
  int count = 10000, made = 0;
  std::vector<int> taps;
  std::string book;
};

// Bases are destroyed in reverse order, so the stage and its rows go first and the Notes last.
// Swapping the two bases would let leaving rows write into a string that is gone.
struct TableScreen : Notes, TestStage {
  Scene& scene = show();
  TableView& table = scene.add(make<TableView>(Size{400, 400}));

  TableScreen() {
    table.setPosition(kCentre);
    table.show(rows());
  }
  TableView::Rows rows() {
    // `count` is read through the callback, so a changed number reaches the table only when it
    // asks again, as on a reload.
    return {.count = [this] { return count; },
            .size = {400, 50},
            .make =
                [this] {
                  ++made;
                  auto row = make<Node>();
                  row->settle(std::make_unique<Row>(book));
                  return row;
                },
            .fill =
                [this](Node& row, int index) {
                  book += "fill " + std::to_string(index) + " ";
                  static_cast<Row*>(row.view())->shows = index;
                },
            .tap = [this](int index) { taps.push_back(index); }};
  }
  // Gives -1 for an index that has no node at present, and also for a row that was never filled.
  // The cast holds because `make` settles a Row on each node.
  int shownAt(int index) {
    Node* row = table.row(index);
    return row ? static_cast<Row*>(row->view())->shows : -1;
  }
};

TEST(TableView, ShowsTenThousandRowsOnAFew) {
  TableScreen screen;
  screen.table.onScroll = [&] {
    // At an offset of 120 the first visible row is 120 / 50 = 2 and row 9 is the last that must be
    // there. This is checked at each step of the scroll.
    int first = int(screen.table.offset().y / 50);
    for (int index : {first, first + 7}) ASSERT_EQ(screen.shownAt(index), index);
  };
  screen.table.scrollTo(screen.table.bottomEdge(), 2);
  screen.seconds(2.1);
  EXPECT_EQ(screen.table.offset().y, 10000 * 50 - 400);
  EXPECT_EQ(screen.table.row(9999)->toStage(Point{}), (Point{400, 100}));
  // Exactly eight rows fit at the bottom, 9992 to 9999, so row 9991 must have been given up.
  EXPECT_EQ(screen.table.row(9991), nullptr);
  // Between two whole rows, parts of nine can be seen at once, so nine nodes are enough for ten
  // thousand rows.
  EXPECT_LE(screen.made, 9);
}

TEST(TableView, RowsLeaveBeforeTheyAreFilledAnew) {
  TableScreen screen;
  screen.count = 2;
  screen.table.reload();
  screen.book.clear();
  screen.table.reload(1);
  // reload(1) touches only the row with that index.
  EXPECT_EQ(screen.book, "leaves 1 fill 1 ");
  screen.book.clear();
  screen.count = 1;
  screen.table.reload();
  // Both rows leave before the first is filled again, and row 1 isn't filled, as it no longer
  // exists.
  EXPECT_EQ(screen.book, "leaves 0 leaves 1 fill 0 ");
}

TEST(TableView, ReloadKeepsThePlace) {
  TableScreen screen;
  screen.table.scrollTo({0, 3020}, 0.5f);
  screen.seconds(0.2);
  screen.count = 70;
  // 70 rows are 3500 high and allow offsets up to 3100, so the scroll to 3020 can still run to its
  // end.
  screen.table.reload();
  screen.seconds(0.5);
  EXPECT_EQ(screen.table.offset().y, 3020);
  screen.count = 50;  // the rows that were shown are gone
  screen.table.reload();
  // 50 rows are 2500 high, so the table has to go back to 2100.
  EXPECT_EQ(screen.table.offset().y, 50 * 50 - 400);
  EXPECT_EQ(screen.shownAt(49), 49);

  screen.count = 8;  // eight rows just fill the table
  screen.table.reload();
  screen.table.setSize({400, 500});
  // The table is now 500 high and its rows only 400. Row 0 must hang from the top, with its lower
  // edge at 500 - 50 = 450.
  EXPECT_EQ(screen.table.fromStage(screen.table.row(0)->toStage(Point{})).y, 450) << "not at the top";
}

TEST(TableView, ShownAnewBeginsAtTheTopWithFewerRows) {
  TableScreen screen;
  screen.table.scrollTo(screen.table.bottomEdge());
  screen.book.clear();
  screen.count = 2;
  screen.table.show(screen.rows());
  // The rows that leave are noted first and cut off here. Starting from the old offset would have
  // asked for rows around 9992.
  EXPECT_EQ(screen.book.substr(screen.book.find("fill")), "fill 0 fill 1 ") << "no row is asked for that isn't there";
}

TEST(TableView, TellsWhichRowWasTapped) {
  TableScreen screen;
  screen.tap(kTop);
  screen.table.scrollTo({0, 120});
  screen.tap(kTop);
  // The finger is 10 below the table's top. With an offset of 120 that is 130 into the content,
  // which lies in row 2.
  EXPECT_EQ(screen.taps, (std::vector{0, 2}));
  screen.drag(kTop, kTop + Point{0, 30});
  screen.seconds(3);
  screen.drag(kTop, kTop + Point{60, 0});  // a drag to the side, where the table can't go, is no tap either
  EXPECT_EQ(screen.taps.size(), 2u);

  int clicks = 0;
  screen.table.scrollTo({});
  // row() gives a node only for an index in view, so the table had to return to its top first. The
  // button's centre is then at 400 + 200 across and 450 + 25 upwards.
  Button& button = screen.table.row(0)->add(make<Button>());
  button.setSize({50, 50});
  button.setPosition({200, 25});
  button.onClick = [&] { ++clicks; };
  screen.tap({600, 475});
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(screen.taps.size(), 2u);

  screen.table.setTouchable(false);
  // 100 to the left of the middle the finger misses the button, so this would have been a tap on
  // the row itself.
  screen.tap(kTop - Point{100, 0});
  EXPECT_EQ(screen.taps.size(), 2u);
}

TEST(TableView, GoesSidewaysOverUnequalRows) {
  TableScreen screen;
  TableView& strip = screen.scene.add(make<TableView>(Size{300, 100}, TableView::Sideways));
  TableView::Rows rows = screen.rows();
  rows.sizeOf = [](int index) { return Size{100.f + index, 100}; };
  strip.show(std::move(rows));
  strip.scrollTo({204, 0});  // the rows 0 and 1 take 100 and 101, so row 2 has begun 3 before the edge
  std::set<int> shown;
  for (int index = 0; index < 10; ++index)
    if (strip.row(index)) shown.insert(index);
  // Row 2 covers 201 to 303, row 3 goes on to 406 and row 4 to 510. The strip shows 204 to 504, so
  // row 5 isn't needed.
  EXPECT_EQ(shown, (std::set{2, 3, 4}));
  EXPECT_EQ(strip.row(3)->convert({}, strip), (Point{99, 0}));
}

TEST(TableView, ARowMayAskForAChangeWhileItIsFilled) {
  TableScreen screen;
  TableView::Rows rows = screen.rows();
  rows.fill = [&, fill = rows.fill](Node& row, int index) {
    fill(row, index);
    // Without the check for 5, the table would be asked to reload again from within a later fill.
    if (index != 7 || screen.count == 5) return;
    screen.count = 5;
    screen.table.reload();
  };
  screen.table.show(std::move(rows));
  screen.frames(2);
  EXPECT_EQ(screen.shownAt(4), 4);
  EXPECT_EQ(screen.table.row(5), nullptr);
}

// The first `make` throws and raises `failed` to 1. That lets the next one succeed, but the `fill`
// of row 1 then throws and raises it to 2. Row 2 must be shown all the same, and a reload must
// bring back the two that failed.
TEST(TableView, OutlivesARowThatFails) {
  TableScreen screen;
  int failed = 0;
  onUncaught = [&](const std::exception_ptr&) { ++failed; };
  TableView::Rows rows = screen.rows();
  rows.make = [&, make = rows.make] {
    if (!failed) throw std::runtime_error("no such layout");
    return make();
  };
  rows.fill = [&, fill = rows.fill](Node& row, int index) {
    if (index == 1 && failed == 1) throw std::runtime_error("no such mail");
    fill(row, index);
  };
  screen.table.show(std::move(rows));
  EXPECT_EQ(screen.shownAt(2), 2);
  screen.table.reload();
  EXPECT_EQ(screen.shownAt(0), 0);
  EXPECT_EQ(screen.shownAt(1), 1);
  EXPECT_EQ(failed, 2);
  // The handler is global and refers to the local `failed`, so it must not outlast this test.
  onUncaught = nullptr;
}
}  // namespace
