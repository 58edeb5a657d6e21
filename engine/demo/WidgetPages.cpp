/*
 * Fills three demo pages with life: buttons that drive counters and a bar, text boxes that report
 * their events to a list, and pictures that move without end. Each function finds nodes by name in
 * a page already built from its layout and hangs handlers or motions on them. The handlers outlive
 * the call and hold references to the nodes, so a node must last as long as the handlers that use
 * it.
 */
#include <algorithm>
#include <cmath>

#include "base/Text.h"
#include "engine/Button.h"
#include "engine/Digits.h"
#include "engine/Label.h"
#include "engine/ListView.h"
#include "engine/Motion.h"
#include "engine/ProgressBar.h"
#include "engine/RichText.h"
#include "engine/TextBox.h"
#include "engine/demo/Pages.h"

namespace {
constexpr Color kGold{255, 214, 140}, kGreen{150, 230, 120}, kBlue{140, 200, 255}, kRed{255, 130, 110},
    kPale{200, 205, 195};

// The shown text is itself the count, so the layout must start it with a number: std::stoi throws
// on an empty text.
void countOne(Digits& counter) { counter.setText(std::to_string(std::stoi(counter.text()) + 1)); }

// A number and a bar that follow the buttons beside them.
void showBar(Node& page) {
  auto& bar = part<ProgressBar>(page, "bar");
  auto& percent = part<Label>(page, "percent");
  auto& number = part<Digits>(page, "number");
  // Only a negative number brings its own sign, so 62.5 shows as "62.5%" and "+1250", 37.5 as
  // "-1250", and 50 as "+0".
  auto show = [&](float now) {
    bar.setPercent(now);
    percent.setText(numberText(std::round(now * 10.0) / 10) + "%");
    const int difference = int(std::round(now * 100)) - 5000;
    number.setText((difference < 0 ? "" : "+") + std::to_string(difference));
  };
  // Both buttons share one goal, apart from what the bar shows, so quick taps add up. Two taps on
  // moreBtn lead from 50 to 75, even if the second comes while the bar is still at 55: it then
  // runs from 55 to 75.
  auto go = [&bar, show, goal = std::make_shared<float>(50)](float by) {
    const float from = bar.percent(), to = *goal = std::clamp(*goal + by, 0.f, 100.f);
    // Otherwise an earlier motion would go on setting the bar towards its old goal.
    bar.stopMotions();
    bar.run(Follow(0.4f, [=](float way) { show(from + (to - from) * way); }).eased(sineOut));
  };
  part<Button>(page, "lessBtn").onClick = [go] { go(-12.5f); };
  part<Button>(page, "moreBtn").onClick = [go] { go(12.5f); };
  // Must agree with the first value of the goal above, from which the first tap counts.
  show(50);
}
}  // namespace

void showButtons(Node& page) {
  for (const char* name : {"fireBtn", "dimBtn", "greyBtn", "disabledBtn", "throughBtn"})
    part<Button>(page, name).onClick = [&] { countOne(part<Digits>(page, "clicks")); };
  part<Button>(page, "dimBtn").setBright(false);
  part<Button>(page, "greyBtn").setBright(false);
  part<Button>(page, "disabledBtn").setEnabled(false);
  part<Button>(page, "throughBtn").setTouchable(false);
  // Counts only the end of a touch, so that its other phases don't count the same tap again.
  page.find("ground")->setTouchHandler([&](const Touch& touch) {
    if (touch.phase == Touch::Ended) countOne(part<Digits>(page, "groundTaps"));
  });

  auto& rich = part<RichText>(page, "rich");
  rich.add("装甲 Armor ", {.size = 22, .color = kPale});
  rich.add("+15%", {.font = "title", .size = 30, .color = kGreen, .outline = 1});
  rich.add(make<Sprite>("Resources/common/icon/b1.png")).setScale(0.8f);
  rich.add("  1,500", {.size = 22, .color = kBlue});
  rich.add(make<Sprite>("Resources/common/icon/coin/zuanshi.png"));
  rich.add("  战车 Tanks ", {.size = 22, .color = kPale});
  rich.add(make<Sprite>("tank/little_icon/14.png"));
  rich.add(" x 6 ", {.font = "title", .size = 30, .color = kGold, .outline = 1});
  rich.add("生命 HP ", {.size = 22, .color = kPale});
  rich.add("-20%", {.font = "title", .size = 30, .color = kRed, .outline = 1});
  showBar(page);
}

void showTyping(Node& page) {
  auto& news = part<ListView>(page, "news");
  // The handlers below keep copies of this function, which refers only to the list. Its colour
  // hangs on how the text begins: "onDone" is pale, "abc" gold.
  auto tell = [&news](const std::string& who, const std::string& what) {
    auto row = make<Label>(who + ": " + what, TextStyle{.size = 18, .color = what.starts_with("on") ? kPale : kGold});
    row->setSize({400, 0});
    news.append(std::move(row));
    news.scrollTo(news.bottomEdge(), 0.2f);
  };
  for (const char* name : {"nameBox", "passwordBox", "letterBox"}) {
    auto& box = part<TextBox>(page, name);
    box.onBegin = [=] { tell(name, "onBegin"); };
    box.onChange = [=, &box] { tell(name, box.text()); };
    box.onDone = [=] { tell(name, "onDone"); };
    box.onEnd = [=] { tell(name, "onEnd"); };
  }
  part<Button>(page, "dropBtn").onClick = [&news] {
    // Row 0 is the oldest, for new rows are appended at the end.
    if (news.count()) news.removeRow(0);
  };
  part<Button>(page, "topBtn").onClick = [&news] { news.scrollTo(news.topEdge(), 0.3f); };
}

void showPictures(Node& page) {
  auto& frame = part<Sprite>(page, "frame");
  // The second half starts at 210 x 130, where the first ends, and leads back to 150 x 190, so the
  // loop never jumps.
  frame.run(Forever(Sequence(Follow(1.5f,
                                    [&](float t) {
                                      frame.setSize({150 + 60 * t, 190 - 60 * t});
                                    })
                                 .eased(sineInOut),
                             Follow(1.5f, [&](float t) {
                               frame.setSize({210 - 60 * t, 130 + 60 * t});
                             }).eased(sineInOut))));
  page.find("family")->run(Forever(Sequence(FadeTo(1, 60), FadeTo(1, 255), Wait(0.5f))));
  // The steps add up to nothing (70 - 140 + 70 and 20 - 40 + 20). As each move is relative, any
  // remainder would carry the pictures further away with every round.
  for (const char* name : {"clipped", "masked"}) {
    page.find(name)->run(Forever(Sequence(MoveBy(2, {70, 20}).eased(sineInOut), MoveBy(4, {-140, -40}).eased(sineInOut),
                                          MoveBy(2, {70, 20}).eased(sineInOut))));
  }
}
