/*
 * Lists past raids on mines, each row with a sentence and a button that shows the battle. The
 * dialog sends no request for the log: it takes the rows that are in the model when it is built,
 * so they must have been fetched by then. Each cell turns its row into colored pieces of text and
 * remembers the battle's id for the button.
 */
#include "mine/PlunderLogDialog.h"

#include "battle/BattleService.h"
#include "core/InternationalUtil.h"
#include "core/NumberUtil.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "engine/RichText.h"
#include "engine/TableView.h"
#include "mine/MineModel.h"
#include "ui/DialogStyle.h"

namespace mine {
namespace {
constexpr TextId kAgo = 21024_text, kJustNow = 21025_text, kYou = 21026_text, kPlundered = 21027_text,
                 kRobbing = 21028_text, kSilver = 21029_text, kTried = 21030_text, kWasBeatenOff = 21031_text,
                 kDefended = 21032_text, kBeatYouOff = 21033_text, kSilverMine = 21066_text, kRareMine = 21067_text,
                 kYouWithin = 132805_text;
constexpr Color kNameColor{202, 110, 26}, kSilverColor{40, 255, 53};

// A missing or negative time gives no text. Up to 60 seconds, and also for a time ahead of the
// clock, the raid was just now; from 61 on the text gives the elapsed time.
std::string timeSince(const Value& time) {
  if (time.whole(-1) < 0) return "";
  const int64_t seconds = serverTime() - time.whole();
  return seconds > 60 ? "(" + NumberUtil::secondsToTimeStr(seconds, NumberUtil::LargestUnit) + text(kAgo)
                      : text(kJustNow);
}

class PlunderLogCell : public BaseView {
 public:
  PlunderLogCell() : BaseView("view/mine/PlunderLogCell") {
    OnClick("viewBtn", [this] { battle::BattleService::showCombat(combatId_, life()); });
  }

  void render(const Value& row) {
    combatId_ = row["combat_id"].exists() ? row["combat_id"] : Value(0);
    InjectView<Label>("time").setText(timeSince(row["t"]));
    // render() may run again on the same cell, so the earlier sentence has to go first.
    sentence.clear();
    // `defId` and `defName` always mean the other player; `is_win` tells whether the attacker has won.
    const bool wasAttacked = row["attackId"].whole() == row["defId"].whole();
    const std::string mineName = text(row["mineType"].whole() == Mine::Silver ? kSilverMine : kRareMine);
    const auto name = [&](bool isOther, TextId you = kYou) {
      isOther ? say(row["defName"].text(), kNameColor) : say(text(you));
    };
    // The attacker is named first. If attackId and defId are both 5, the other player attacked:
    // his name opens the sentence and the player follows as kYouWithin. If they differ, kYou opens
    // it and the other's name follows.
    if (row["is_win"].whole() == 1) {
      name(wasAttacked);
      say(text(kPlundered) + " " + mineName + text(kRobbing));
      name(!wasAttacked, kYouWithin);
      say(" " + InternationalUtil::getResNumString(row["howmuch"]) + text(kSilver), kSilverColor);
    } else {
      // When the attacker lost, the other player is named first either way: as the one who was
      // beaten off, or as the one who defended his mine.
      name(true);
      say(wasAttacked ? text(kTried, mineName) + text(kWasBeatenOff)
                      : text(kDefended) + " " + mineName + " " + text(kBeatYouOff));
    }
  }

 private:
  void say(const std::string& words, Color color = {}) {
    sentence.add(words, {.size = InternationalUtil::getPlunderLogCellNameFontSize(), .color = color, .outline = 1});
  }

  RichText& sentence = InjectView<RichText>("sentence");
  Value combatId_;
};
}  // namespace

PlunderLogDialog::PlunderLogDialog() : BaseDialog("view/mine/PlunderLogDialog") {
  addView<DialogStyle1>({.size = {886, 610},
                         .offset = {0, -3},
                         .titleUrl = "Resources/common/title/plunder_log_title.png",
                         .onClose = [this] { dismiss(); }});
  // A copy, which `fill` captures in turn, so that the count and the rows agree even if the
  // model's log is replaced while the list is open.
  const std::vector<Value> rows = mines().logData;
  InjectView("plan").setVisible(rows.size() < 3);  // fills the space that a short list leaves empty
  InjectView<TableView>("list").show(
      {.count = [count = int(rows.size())] { return count; },
       .size = {844, 145},
       .make = [] { return create<PlunderLogCell>(); },
       .fill = [rows](Node& cell, int i) { viewOf<PlunderLogCell>(cell).render(rows[i]); }});
}

}  // namespace mine
