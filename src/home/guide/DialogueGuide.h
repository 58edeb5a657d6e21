// The guide's dialogues: somebody speaks, and a tap anywhere goes on. The former speaker stays on his side, a little
// dimmer.
#pragma once
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "ui/BaseView.h"

namespace guide {

void fitSpeakers(BaseView& guide);  // makes the figures smaller in narrow windows

// The speech bubble. It grows downwards with the length of its text.
class DialogueCell : public BaseView {
 public:
  DialogueCell() : BaseView("view/guide/noviceGuide/DialogueCell") {}
  void updateViewData(const Value& row, bool asksForTap);
  void hideTips() { tips.setVisible(false); }
  void onEnter() override;

 private:
  Sprite& wordBg = InjectView<Sprite>("wordBg");
  Node& nameBg = InjectView("nameBg");
  Label& nameTxt = InjectView<Label>("nameTxt");
  Label& line = InjectView<Label>("line");
  Node& tips = InjectView("tips");
  Node& tipsPlace = InjectView("tipsPlace");
};

class DialogueGuide : public BaseView {
 public:
  DialogueGuide();
  void update(const Value& row);

 private:
  struct Side {
    Node& corner;
    Sprite& figure;
    DialogueCell& bubble;
    float inwards;
  };
  Side side(const std::string& name, float inwards);

  Node& panel = InjectView("panel");
  Side left_ = side("left", 1), right_ = side("right", -1);
};

}  // namespace guide
