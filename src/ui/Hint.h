// Short messages that float over whatever the player looks at and go away by themselves. Most callers only need
// `hint(text)` of core/TextUtil.h; `hint()` floats the others: an award just gained, a picture that comes down on the
// screen like a rubber stamp, a rising number.
//
// A new message comes at once and pushes up those that are still shown; beneath an open dialog or question it comes in
// the lower margin of the window. When a screen, a dialog or a question opens or closes, earlier messages with words
// go, while one about an award stays over the next screen.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/Dru.h"
#include "core/TextUtil.h"
#include "ui/Attribute.h"

// A strip with words. It doesn't go by itself: Hint takes it away.
class Toast : public BaseView {
 public:
  explicit Toast(const std::string& text);
};

// A message about an award: "Gain <icon> x 50".
struct AwardToast {
  std::string icon;
  float iconScale = 0.7f;
  double num = 0;
  int critMultiple = 0;     // 2, 4, 6 or 8 shows a badge such as "x 2"
  std::string tipTxt = {};  // instead of "Gain"
};

struct TextToast {
  std::string text;
  int critMultiple = 0;
};

enum class ToastMotion { Rise, Roll, Stamp };

class Hint : public BaseView, public HintLine {
 public:
  void show(const std::string& text, float seconds = 1) override;
  void show(const TextToast& toast, float seconds = 1, std::optional<Point> position = {});
  void show(const AwardToast& toast, float seconds = 1, std::optional<Point> position = {});

  // Floats a picture, a number or a small view of the caller's. With `Roll` it must be an Attribute, which counts up to
  // its value. With `Rise`, `ratio` tells how far it rises: 2 is halfway to the upper edge.
  void showImageToast(Own<Node> toast, ToastMotion motion = ToastMotion::Rise, float seconds = 2,
                      std::optional<Point> position = {}, float ratio = 2);

  void onEnter() override;
  void onExit() override;

 private:
  struct Told {
    Ref<> toast;
    double since;       // when the game last asked for it, by the stage's real clock
    bool isPiled;       // whether it is in the usual place, where messages push each other up
    std::string words;  // its words; empty for what stays over the next screen, such as an award
    double until;       // when it leaves, by the stage's clock
  };
  void look();
  void floatToast(Own<Node> toast, float seconds, std::optional<Point> position, const std::string& words = {});
  void add(Own<Node> toast, bool isPiled = false, const std::string& words = {}, double until = 0);
  bool isStamped(const Node& again, float seconds);

  std::vector<Told> told_;  // the messages shown, the oldest first
  float height_ = 0;        // the height at which new messages appear
  double looked_ = 0;       // when it last looked for a change of screen, by the stage's real clock
  Ref<> front_;             // what the player looks at: a question, a dialog or a screen
};

Hint& hint();  // the running scene's

// Lays the dark strip of toasts behind what `toast` shows from `left` to `right`. The strip's middle lies at the height
// `middle`. All three are counted from the toast's lower left corner.
void layStrip(Node& toast, float left, float right);
void layStrip(Node& toast, float left, float right, float middle, float height);

// Shows what has changed, one rising number after the other.
void showSomeImageToast(const std::vector<Attribute::Params>& changes, Point position);
