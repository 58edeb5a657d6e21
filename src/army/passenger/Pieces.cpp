/*
 * Draws the portraits, cards, bonus rows and pages that the passengers' screens share.
 * PassengerGrid joins several of them: its pager calls turn, turn moves the page in the
 * PassengerPages it was given, and refresh then fills the cells from that page. The grid holds
 * only a reference to these pages, so they must outlive it, and it shows a changed list only after
 * a refresh.
 */
#include "passenger/Pieces.h"

#include "award/AwardItem.h"
#include "core/ColorMapUtil.h"
#include "core/TextUtil.h"
#include "engine/Button.h"

namespace passenger {
namespace {
constexpr int kColumns = 3;
constexpr float kPitch = 116;
}  // namespace

void PassengerCell::render(const PassengerPtr& passenger, bool isChosen, const std::string& vacancy) {
  // Set before the early return, so an empty cell answers shown() with null instead of the
  // passenger it had before.
  shown_ = passenger;
  InjectView("light").setVisible(passenger && isChosen);
  InjectView("rim").setVisible(bool(passenger));
  InjectView<Label>("vacancy").setText(passenger ? "" : vacancy);
  if (!passenger) return;
  InjectView<Sprite>("rim").setPicture(award::itemFrame(passenger->quality()));
  InjectView<Sprite>("portrait").setPicture(fillIn("res/passenger/%d_1.png", passenger->passenger_id()));
  InjectView("fragment").setVisible(!passenger->isWhole());
  InjectView<Label>("level").setText(passenger->isWhole() && !passenger->isNurse() ? fillIn("Lv.%d", passenger->level())
                                                                                   : "");
  InjectView<Label>("post").setText(passenger->isWhole()
                                        ? typeName(passenger->passengerType())
                                        : fillIn("%d / %d", passenger->num(), Passenger::kFragmentsOfOne));
}

void PassengerCard::render(const Value& row, bool isGrey) {
  auto& likeness = InjectView<Sprite>("likeness");
  likeness.setPicture(fillIn("res/passenger/%d_2.png", row["id"]));
  likeness.setGrey(isGrey);
  likeness.setOpacity(isGrey ? 140 : 255);  // a grey face would still be too bright on its dark background
  InjectView<Sprite>("rim").setPicture(fillIn("Resources/common/item/k%d.png", row["quality"]));
  auto& name = InjectView<Label>("name");
  name.setText(tableText(row, "name"));
  name.setColor(ColorMapUtil::qualityMapColor(row["quality"]));
  InjectView<Label>("post").setText(typeName(row["type"].whole()));
}

void BonusRows::render(const Bonus& now, const std::optional<Bonus>& then) {
  const auto show = [&](const std::string& name, int64_t Bonus::*value) {
    auto &present = InjectView<Label>(name), &gain = InjectView<Label>(name + "Gain");
    present.setText(fillIn("+%d", now.*value));
    // Only a rise is shown: from 120 to 150 gives +30, while an equal or lower value leaves the
    // label empty.
    gain.setText(then && (*then).*value > now.*value ? fillIn("+%d", (*then).*value - now.*value) : "");
    // This has to follow setText, because the place of the gain depends on the width of the number
    // just set.
    gain.setPosition(present.position() + Point{present.size().width + 8, 0});
  };
  show("atk", &Bonus::atk);
  show("def", &Bonus::def);
  show("hp", &Bonus::hp);
}

Pager::Pager(std::function<void(int)> turn) : BaseView("passenger/ui/Pager") {
  OnClick("backBtn", [turn] { turn(-1); });
  OnClick("nextBtn", [turn] { turn(1); });
}

void Pager::render(int page, int pages) {
  // A page or a count of 0 is shown as 1, so an empty list doesn't read 0 / 0.
  InjectView<Label>("page").setText(fillIn("%d / %d", std::max(page, 1), std::max(pages, 1)));
  InjectView<Button>("backBtn").setBright(page > 1);
  InjectView<Button>("nextBtn").setBright(page < pages);
}

PassengerGrid::PassengerGrid(PassengerPages& pages, std::function<bool(int64_t)> isChosen)
    : pages_(pages), isChosen_(std::move(isChosen)), pager_(addView<Pager>([this](int by) { turn(by); })) {
  for (int number = 0; number < pages.cells; ++number) {
    PassengerCell& cell = *cells.emplace_back(&addView<PassengerCell>());
    cell.node().name = fillIn("cell%d", number + 1);
    // The three columns are centred on 0: the fifth cell has number 4, so it stands at x = (1 - 1)
    // * 116 = 0 and y = -116. The division by kColumns must stay a whole one to give the row.
    cell.node().setPosition({(number % kColumns - 1) * kPitch, -(number / kColumns * kPitch)});
  }
  // Twelve cells make four rows, the last at -348, and the pager comes to -464 + 22 = -442.
  pager_.node().setPosition({0, -(pages.cells / kColumns * kPitch) + 22});
}

void PassengerGrid::turn(int by) {
  pages_.setPage(pages_.page + by);
  refresh();
}

void PassengerGrid::refresh() {
  pages_.setPage(pages_.page);  // the list may have shrunk or grown
  // Places on a page count from 1. isChosen_ is asked only about cells that have a passenger.
  for (int number = 1; PassengerCell * cell : cells) {
    const PassengerPtr passenger = pages_.at(number++);
    cell->render(passenger, passenger && isChosen_(passenger->unique_id));
  }
  pager_.render(pages_.page, pages_.getMaxPage());
}

}  // namespace passenger
