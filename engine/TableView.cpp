/*
 * Shows a long list with few row nodes, which are filled anew as the list scrolls. reload() adds
 * up the rows' lengths in edges_; fillView() looks up there which rows are in view, puts the
 * others away into spare_ and has putUp() reuse one of those or make a new one. busy_ is set while
 * rows come and go, and a full reload or a filling asked for meanwhile waits for the next frame.
 */
#include "engine/TableView.h"

#include <algorithm>
#include <cassert>

#include "engine/Attempt.h"
#include "engine/Stage.h"

// The strip of the table on which a row stands. A touch that no node of the row stops is a tap on the row.
struct TableView::Cell : Node {
  TableView& table;
  Ref<> row;
  int index = -1, pressed = -1;

  Cell(TableView& table, Own<Node> made) : table(table), row(add(std::move(made))) { setTouchable(true); }

  void touched(const Touch& touch) override {
    if (touch.phase == Touch::Began) {
      setSwallowsTouches(table.touchable() && table.swallowsTouches());
      // The cell may get another index while the finger is down. Then pressed and index differ,
      // and no row is tapped.
      pressed = table.touchable() ? index : -1;
    }
    if (touch.phase != Touch::Ended || touch.dragged || pressed != index || !table.rows_.tap) return;
    // A copy, as the listener may call show() and so replace rows_ while it runs.
    auto tap = table.rows_.tap;
    tap(index);
  }
};

TableView::TableView(Size size, Way way) : ScrollView(size, way) { setScrollBar(false); }

void TableView::show(Rows rows) {
  assert(!busy_);
  putAllAway();
  spare_.clear();
  rows_ = std::move(rows);
  // With a single edge there are no rows, so a filling during scrollTo() puts up none.
  edges_ = {0};
  scrollTo({});
  reload();
}

Node* TableView::row(int index) const {
  auto cell = cells_.find(index);
  return cell == cells_.end() ? nullptr : cell->second->row.get();
}

void TableView::reload() {
  if (!rows_.count) return;  // show() hasn't been called yet
  if (busy_) return nextFrame(&TableView::reload);
  putAllAway();
  bool sideways = way() == Sideways;
  edges_ = {0};
  for (int index = 0, count = rows_.count(); index < count; ++index) {
    Size size = rows_.sizeOf ? rows_.sizeOf(index) : rows_.size;
    edges_.push_back(edges_.back() + (sideways ? size.width : size.height));
  }
  setContentSize(sideways ? Size{edges_.back(), size().height} : Size{size().width, edges_.back()});
}

// The cell goes to spare_ with its index, so putUp() finds the same one and fills it again. The
// edges stay as they are: a changed length needs the full reload().
void TableView::reload(int index) {
  if (!row(index)) return;
  putAway(index);
  fillView();
}

void TableView::placeContent() {
  ScrollView::placeContent();
  fillView();
}

void TableView::fillView() {
  if (busy_) return nextFrame(&TableView::fillView);
  busy_ = true;
  float from = way() == Sideways ? offset().x : offset().y;
  float to = from + (way() == Sideways ? size().width : size().height);
  // With rows 100 long, a view from 150 to 350 gives first 1 and end 4. Rows that merely touch the
  // view's border stay out.
  int first = int(std::upper_bound(edges_.begin() + 1, edges_.end(), from) - edges_.begin()) - 1;
  int end = int(std::lower_bound(edges_.begin(), edges_.end() - 1, to) - edges_.begin());
  while (!cells_.empty() && cells_.begin()->first < first) putAway(cells_.begin()->first);
  while (!cells_.empty() && cells_.rbegin()->first >= end) putAway(cells_.rbegin()->first);
  for (int index = first; index < end; ++index)
    if (!cells_.count(index)) attempt([&] { putUp(index); });
  busy_ = false;
}

void TableView::putAllAway() {
  busy_ = true;
  while (!cells_.empty()) putAway(cells_.begin()->first);
  busy_ = false;
}

void TableView::putAway(int index) {
  Cell& cell = *cells_.at(index);
  cells_.erase(index);
  // A cell that has lost its row can't be filled again, so it isn't kept.
  if (Own<Node> taken = cell.take(); taken && cell.row) spare_.push_back(std::move(taken));
}

void TableView::putUp(int index) {
  // Takes the unused row that showed this index before, if there is one, for a finger may rest on it.
  auto spare = std::find_if(spare_.begin(), spare_.end(),
                            [&](const Own<Node>& cell) { return static_cast<Cell&>(*cell).index == index; });
  if (spare == spare_.end() && !spare_.empty()) --spare;
  Own<Node> taken;
  if (spare == spare_.end()) {
    taken = make<Cell>(*this, rows_.make());
  } else {
    taken = std::move(*spare);
    spare_.erase(spare);
  }

  Cell& cell = static_cast<Cell&>(*taken);
  float start = edges_[index], length = edges_[index + 1] - start;
  Size size = rows_.sizeOf ? rows_.sizeOf(index) : rows_.size;
  cell.index = index;
  cell.setSize(size);
  cell.setPosition(way() == Sideways ? Point{start, 0} : Point{0, content().size().height - start - length});
  attempt([&] { rows_.fill(*cell.row, index); });
  if (cell.row) stand(*cell.row, {});
  cells_[index] = &cell;
  content().add(std::move(taken), index);
}

void TableView::nextFrame(void (TableView::*change)()) {
  Stage::current().realClock.after(life(), 0, [this, change] { (this->*change)(); });
}
