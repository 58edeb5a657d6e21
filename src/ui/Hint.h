// Short messages that float over whatever the player looks at and go away by themselves. Most callers only need
// `hint(text)` of core/TextUtil.h; `hint()` floats the others: an award just gained, a stamp, a rising number.
//
// One comes at once and pushes up those that stand where it belongs. They keep off the purse and close buttons, and end
// when a dialog opens later; what comes together with one makes room for it. What a screen answers to a tap ends with
// that screen, too; gains and what the server says go on over the next one.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/Dru.h"
#include "core/TextUtil.h"
#include "ui/Attribute.h"

// A strip with words, which stays until it is dismissed.
class Toast : public BaseView {
 public:
  explicit Toast(const std::string& text);
};

// "Gain <icon> x 50"
struct AwardToast {
  std::string icon;
  float iconScale = 0.7f;
  double num = 0;
  int critMultiple = 0;     // 2, 4, 6 and 8 have a badge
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

  // Floats a picture, a number or a small view of the caller's. A rolling one is an Attribute and counts up to its
  // value. The ratio bends the way of a rising one: with 2 it ends halfway to the upper edge.
  void showImageToast(Own<Node> toast, ToastMotion motion = ToastMotion::Rise, float seconds = 2,
                      std::optional<Point> position = {}, float ratio = 2);

  void onEnter() override;
  void onExit() override;
  bool isCovered(double since) const;  // by a dialog that was opened later than that, by the stage's real clock

 private:
  struct Told {
    Ref<> toast;
    Point place;  // where it belongs; older ones stand above
    float height, y;
    std::string words;
    double until;  // it leaves
  };
  struct Shown {
    Ref<> toast;
    double since;
    bool answersTap;
  };
  void floatToast(Own<Node> toast, float seconds, Point place, const std::string& words = {});
  void pile(Point place);
  void leave(Node& toast);
  void clearPictures();
  bool isStamped(const Node& again, float seconds);

  void giveWay();
  void forgetAnswers();
  void add(Own<Node> toast);

  std::vector<Told> told_;    // from the oldest
  std::vector<Shown> shown_;  // all
  size_t open_ = 0;           // dialogs and questions
  Ref<> front_;               // the uppermost of them
  Ref<> screen_;              // beneath them
  double openedAt_ = -1;      // when the latest of them came
};

Hint& hint();  // the running scene's

// Lays the ground of toasts behind a picture, a number or words that stretch from `left` to `right`.
void layStrip(Node& toast, float left, float right);
void layStrip(Node& toast, float left, float right, float middle, float height);

// What has changed, one rising number after the other. They go on when the screen or the scene is left, but end
// when a dialog opens.
void showSomeImageToast(const std::vector<Attribute::Params>& changes, Point position);
