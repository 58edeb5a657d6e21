/*
 * Shows one row of the guide's table as speech. A tap asks GuideManager for the next sub-step, and
 * if that is a dialogue too, its row comes back to `update` on the same view, so the former
 * speaker's picture and words are still there to be dimmed. The bubble also serves ClickGuide,
 * without the marker that asks for a tap.
 */
#include "guide/DialogueGuide.h"

#include "core/NodeUtil.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "guide/GuideManager.h"
#include "player/UserInfoModel.h"

namespace guide {

namespace {
constexpr TextId kCommander = 15008_text;
constexpr int64_t kLastNamelessStep = 5;
// The speech bubble's width, and its height above and below the text, with and without the marker that asks for a tap.
constexpr float kBubbleWidth = 490, kWithMarker = 100, kWithoutMarker = 87;

// Through big step 5 the commander bears the table's name, from 6 on the player's own. He is
// recognised by the displayed text, so the table's name and `kCommander` must read the same in
// every language.
std::string speakerOf(const Value& row) {
  const std::string name = tableText(row, "role_name");
  const bool isPlayer = name == text(kCommander) && model<GuideModel>().getCurrentBigStep() > kLastNamelessStep;
  return isPlayer ? std::string(player::commander().name) : name;
}
}  // namespace

void fitSpeakers(BaseView& guide) {
  for (const char* figure : {"leftFigure", "rightFigure"}) NodeUtil::shrinkOnTablets(guide.InjectView(figure));
}

void DialogueCell::updateViewData(const Value& row, bool asksForTap) {
  const bool isLeft = row["role_pos"].whole() == OnLeft;
  nameTxt.setText(speakerOf(row));
  nameBg.setPosition({isLeft ? 108.f : 370.f, 133});
  line.setText(tableText(row, "context"));
  line.setPosition({isLeft ? 41.f : 30.f, 110});

  // Measured only after the text is set. A text 60 high with the marker gives a bubble of 160 and
  // puts the marker at 89 - 60 = 29, so it sinks as the text grows.
  const float height = line.size().height;
  wordBg.setSize({kBubbleWidth, (asksForTap ? kWithMarker : kWithoutMarker) + height});
  wordBg.setMirrored(isLeft);  // the bubble's tail points at the speaker
  tips.setVisible(asksForTap);
  tipsPlace.setPosition({438, 89 - height});
}

void DialogueCell::onEnter() {
  if (!tips.isMoving()) tips.run(Forever(Sequence(MoveBy(0.2f, {0, 5}), MoveBy(0.2f, {0, -5}))));
}

DialogueGuide::DialogueGuide() : BaseView("view/guide/noviceGuide/DialogueGuide") {
  OnClick(panel, [] { model<GuideManager>().next(); }, {.isScale = false});
  fitSpeakers(*this);
  // Must follow `fitSpeakers`, since it reads the scale: at 0.8, a height of 100 becomes 80.
  Sprite& right = right_.figure;
  right.setPosition({0, right.position().y * right.scaleY()});  // the figure's foot stays below the window's edge
}

// `inwards` is the sign that mirrors x positions: 538 from the left corner, -538 from the right.
DialogueGuide::Side DialogueGuide::side(const std::string& name, float inwards) {
  Node& corner = InjectView(name);
  return {corner, InjectView<Sprite>(name + "Figure"), addViewTo<DialogueCell>(corner), inwards};
}

void DialogueGuide::update(const Value& row) {
  panel.name = row["step_key"].text();
  const bool isLeft = row["role_pos"].whole() == OnLeft;
  const Side &speaker = isLeft ? left_ : right_, &listener = isLeft ? right_ : left_;

  speaker.corner.setVisible(true);
  speaker.corner.setScale(1);
  speaker.corner.setOpacity(255);
  speaker.figure.setPicture(getGuideImg(row["role_res"].text()));
  speaker.bubble.node().setPosition({538 * speaker.inwards, 100});
  speaker.bubble.updateViewData(row, true);

  // Visibility is left alone here, so a side that hasn't spoken yet stays as the layout has it.
  listener.corner.setScale(0.9f);
  listener.corner.setOpacity(200);
  listener.bubble.node().setPosition({500 * listener.inwards, 300});
  listener.bubble.hideTips();
}

}  // namespace guide
