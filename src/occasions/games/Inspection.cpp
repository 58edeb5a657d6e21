/*
 * Keeps the review log and the remaining uses of each kind in a model, and shows them in a dialog
 * with one button per kind. Both requests pass their replies through InspectionModel::update, and
 * the dialog then redraws from the model. A review's award is added to the player's goods by the
 * service, while the dialog merely displays it.
 */
#include "games/Inspection.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "core/InternationalUtil.h"
#include "core/NodeUtil.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "engine/RichText.h"
#include "ui/DialogStyle.h"

namespace games {
using namespace award;

namespace {
constexpr TextId kReward = 16001_text, kReviewed = 16010_text, kEarning = 16011_text, kBarsOf = 16012_text;
constexpr InternationalUtil::Words kComma{",", "，"};
constexpr size_t kLogLines = 8;
constexpr Color kWhite, kGold{250, 224, 149}, kPale{255, 255, 222};

struct Kind {
  TextId name, steel;
  int amount;
  Color color;
};
// The order matters: types 1 to 3 pick the first three rows by position. The amounts are fixed
// here for the log's text and don't come from the entry.
constexpr Kind kTroops[] = {{16002_text, 16003_text, 25, {36, 174, 242}},
                            {16004_text, 16005_text, 5, {174, 53, 248}},
                            {16006_text, 16007_text, 5, {235, 129, 35}},
                            {16008_text, 16009_text, 10, {235, 129, 35}}};

Own<RichText> logLine(const Value& entry) {
  const int64_t type = entry["type"].whole();
  // Types 1, 2 and 3 become indexes 0, 1 and 2. Type 4 takes the last row, and so does a value
  // outside the range, such as 0 or 9, so the index stays within the table.
  const Kind& kind = kTroops[type >= 1 && type <= 3 ? type - 1 : 3];
  auto line = make<RichText>();
  // The anchor is the top left corner, so refresh places each line by its upper edge and all start
  // at the same x.
  line->setAnchor({0, 1});
  const auto add = [&](const std::string& words, Color color) {
    line->add(words, {.font = "Arial", .size = InternationalUtil::getInspectionDialogFontSize(), .color = color});
  };
  // The plain name stands in if the entry has no nickname.
  add(entry["nickname"].text(entry["name"].text()), kWhite);
  add(" " + text(kReviewed) + " ", kGold);
  add(text(kind.name) + kComma(), kind.color);
  add(" " + text(kEarning) + " ", kWhite);
  add(std::to_string(kind.amount), kPale);
  add(" " + text(kBarsOf), kWhite);
  add(text(kind.steel), kind.color);
  // A line that is too long shrinks: wrapped, it would run into the next one.
  NodeUtil::shrinkToFit(*line, InternationalUtil::getInspectionDialogContentSize());
  return line;
}
}  // namespace

// Replaces the log and all counts, keeping nothing from before, so the replies to both requests
// must carry the whole state. Kinds count from 1 and the array from 0.
void InspectionModel::update(const Value& reply) {
  inspectionList = reply["list"];
  for (int kind = 1; kind <= kKinds; ++kind)
    inspectionNum[kind - 1] = reply["inspection" + std::to_string(kind) + "_num"].whole();
}

void InspectionService::getList(Answer answer) {
  const auto take = [](const Value& reply) { model<InspectionModel>().update(reply); };
  Http::ask("Inspection.getList", Value::record(), take, std::move(answer));
}

// The award is added here, before the caller's answer is used, so a caller must not add it again.
void InspectionService::set(int kind, Answer answer) {
  const auto take = [](const Value& reply) {
    model<InspectionModel>().update(reply);
    AwardCommand::add(reply["award"]);
  };
  Http::send("Inspection.set", Value::record({{"type", kind}}), take, std::move(answer));
}

InspectionDialog::InspectionDialog() : BaseDialog("view/inspection/InspectionDialog") {
  auto& style = addView<DialogStyle1>({.size = {1074, 578},
                                       .titleUrl = "Resources/common/title/Daily-review_0001.png",
                                       .onClose = [this] { dismiss(); }});
  Node& backdrop = InjectView("JY_11_9");
  backdrop.moveTo(style.bg);  // into the frame, whose title and close button are drawn over the backdrop
  backdrop.setPosition(backdrop.position() + Point{style.bg.size().width / 2, style.bg.size().height / 2});
  for (int kind = 1; kind <= InspectionModel::kKinds; ++kind)
    OnClick("inspectBtn" + std::to_string(kind), [this, kind] { review(kind); });
  refresh();
}

void InspectionDialog::refresh() {
  const auto& inspection = model<InspectionModel>();
  const Value& log = inspection.inspectionList;
  // The old lines are removed first, or each refresh would draw new ones over them.
  infoContainer.removeChildren();
  // Lines are 35 apart: the first is at -30, the second at -65 and the eighth at -275. Further
  // entries aren't shown.
  for (size_t line = 0; line < std::min(log.size(), kLogLines); ++line)
    infoContainer.add(logLine(log[line])).setPosition({InternationalUtil::getInspectionDialogX(), -30 - 35.f * line});
  nobody.setVisible(log.size() == 0);
  for (int kind = 1; kind <= InspectionModel::kKinds; ++kind) {
    // A kind shows either its button or its stamp: the button while uses remain, the stamp once
    // they are spent.
    const bool hasUses = inspection.inspectionNum[kind - 1] > 0;
    InjectView("inspectBtn" + std::to_string(kind)).setVisible(hasUses);
    InjectView("done" + std::to_string(kind)).setVisible(!hasUses);
  }
}

void InspectionDialog::review(int kind) {
  const auto reviewed = [this, kind](const Value& reply) {
    // The model already holds the reply here, so this decides whether the stamp is visible before
    // it is animated. If uses remain, the stamp stays hidden and its motion isn't seen.
    refresh();
    Node& stamp = InjectView("done" + std::to_string(kind));
    // Starts at double size and shrinks to normal in 0.15 seconds, as if pressed onto the page.
    stamp.setScale(2);
    stamp.run(ScaleTo(0.15f, 1).eased(sineIn));
    AwardCommand::show(reply["award"], {.tipTxt = text(kReward)});
  };
  InspectionService::set(kind, {life(), reviewed});
}

}  // namespace games
