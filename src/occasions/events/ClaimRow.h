// What most events show: a list of rows, each with its awards and a button that claims them, or a stamp once they are
// claimed. An event derives its row, adds the words that tell the target, and puts it into a table:
//
//   void GiftRow::render(int index) {
//     showAwards(gift["award"]);
//     showStatus(gift.status, gift.status == RewardStatus::Unreached ? Caption::kNotReached : Caption::kClaim);
//   }
//
//   showClaimRows<GiftRow>(list, {800, 134}, [] { return gifts.size(); }, argumentsOfEachRow...);
//
// After a claim call `list.reload()`, which keeps the list where the player has scrolled it. While he scrolls, rows are
// reused for other data, so the `Answer` to a claim must belong to the dialog, never to a row.
#pragma once
#include <functional>
#include <string>

#include "engine/Button.h"
#include "engine/TableView.h"
#include "events/Rewards.h"
#include "ui/BaseView.h"

namespace events {

namespace Caption {
inline constexpr char kClaim[] = "Resources/common/txt/lingqu.png";
inline constexpr char kBuy[] = "Resources/common/txt/goumai.png";
inline constexpr char kGo[] = "Resources/common/txt/qianwang.png";
inline constexpr char kGoRecharge[] = "Resources/common/txt/quchongzhi.png";
inline constexpr char kNotReached[] = "Resources/common/txt/weidacheng.png";
inline constexpr char kNotOpen[] = "Resources/common/txt/weikaifang.png";
}  // namespace Caption

class ClaimRow : public BaseView {
 public:
  // The names of the row's nodes in its layout. The first award stands at the node `awards`, the others to the right of
  // it.
  struct Nodes {
    const char *button = "getBtn", *caption = "get_name", *stamp = "hasReceive", *awards = "awards";
  };

  void show(int index) { render(index_ = index); }

 protected:
  ClaimRow(std::string_view layout, const Nodes& nodes, const TapOptions& tap = {.afterDrag = false});
  virtual void render(int index) = 0;  // fills the row with the data at `index`
  virtual void tapped(int index) = 0;  // the row's button was tapped, perhaps while dim

  void showAwards(const Value& awards, bool hasNames = false);  // a tank's name is always shown
  // Shows the stamp if the award is claimed, otherwise the button with this caption. The button is dim if the goods are
  // sold out, or if the caption is kNotReached or kNotOpen.
  void showStatus(RewardStatus status, std::string_view caption);

  Button& button;

 private:
  Sprite& caption_;
  Node& stamp_;
  Node& awards_;
  int index_ = 0;
};

template <class Row, class... Arguments>
void showClaimRows(TableView& list, Size size, std::function<int()> count, Arguments... arguments) {
  list.show({.count = std::move(count),
             .size = size,
             .make = [arguments...] { return create<Row>(arguments...); },
             .fill = [](Node& row, int index) { viewOf<Row>(row).show(index); }});
}

}  // namespace events
