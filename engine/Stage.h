// The stage: a window, or an invisible one of the same kind, on which one scene after another is shown. It hands out
// touches, keys and time, and draws only when something has changed.
//
// Sizes are in design units: the stage is 720 high and as wide as the window's shape asks for. On narrow windows (4:3
// tablets) 1080 x 720 units are stretched over the window instead. If the window is resized, the stage keeps its first
// shape, between black bars.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/Keyboard.h"
#include "engine/Painter.h"
#include "engine/Pictures.h"
#include "engine/Scene.h"
#include "engine/Timetable.h"
#include "engine/Touches.h"
#include "engine/Workers.h"
#include "engine/net/Mailroom.h"

class Fonts;
class Sound;
struct SDL_Window;

struct StageSettings {
  std::string title;
  int width = 1280, height = 720;  // of the window, in pixels
  bool offscreen = false;          // needs no display and no graphics card
};

class Stage {
 public:
  struct NoDisplay : std::runtime_error {
    using std::runtime_error::runtime_error;
  };
  explicit Stage(const StageSettings& settings);  // throws NoDisplay where there is nothing to show it on
  ~Stage();
  static Stage& current();
  void setTitle(const std::string& title);  // of the window
  void setIcon(const std::string& picture);

  // --- Scenes. A switch takes effect with the next frame: first the old scene leaves, then the new one enters.
  void replaceScene(Own<Scene> scene);  // also shows the first one
  void pushScene(Own<Scene> scene);     // the covered one leaves the stage and comes back when this one is popped
  void popScene();
  void replaceAllScenes(Own<Scene> scene);  // the covered ones end, too
  void endScenes();                         // all of them, now: for the end of the game
  Scene* scene() const { return scenes_.empty() ? nullptr : scenes_.back().get(); }

  // --- Measures
  Size size() const { return size_; }
  Point centre() const { return {size_.width / 2, size_.height / 2}; }
  Point pixelsPerUnit() const { return scale_; }
  float inches(float units) const { return units * (scale_.x + scale_.y) / 2 / dotsPerInch_; }

  // --- Time. Motions, animations and battles follow `clock`, multiplied by `speed`; nothing hurries `realClock`. After
  // a pause, such as a phone's sleep, only `realClock` takes all of it: what moves goes on where it was seen last.
  Timetable clock, realClock;
  float speed = 1;

  // --- Input
  void listenToKeys(const Life& owner, std::function<void(Key)> listener);  // when a key is released
  void startTyping(Typist& typist, Node& box);                              // takes the keyboard from whoever has it
  void stopTyping();
  bool isTyping() const { return typist_ && typingIn_; }
  // Acts as if a finger had touched the stage. The touch happens now, unless `moment` gives its time.
  void touch(Touch::Phase phase, Point at, int finger = 0, std::optional<double> moment = {});
  bool isTouched() const { return touches_.isPressed(); }
  bool takesPress(Point at) const;          // false when it comes too soon after another, see Touches.h
  void turnWheel(Point at, Point notches);  // notches to the right and down; scrolls what a drag from there would
  void type(std::string_view text);
  void press(Key key, bool isShift = false);

  // Called when the window is minimised or the app sent to the background, where nothing is drawn or heard, and when it
  // is back.
  std::function<void(bool isAway)> onAway;

  // --- Frames
  bool frame(double seconds);    // advances, then draws
  bool advance(double seconds);  // false once the player has closed the window or `quit` was called
  void draw();                   // if something has changed
  bool isOffscreen() const { return isOffscreen_; }
  void play();  // runs frames in real time until the window is closed or `quit` is called
  void quit() { quitting_ = true; }
  bool saveShot(const std::string& pngFile);
  void drawAgain() { changed_ = true; }
  bool drewLastFrame() const { return drew_; }

  Mailroom mailroom;  // what happens beside the main thread reaches the game here, once a frame
  Workers workers{mailroom};
  std::unique_ptr<Pictures> pictures;
  std::unique_ptr<Fonts> fonts;
  std::unique_ptr<Sound> sound;

 private:
  friend class Node;
  struct Switch {
    size_t removes;  // how many scenes to remove from the top, if there are as many
    Own<Scene> next;
  };
  struct KeyListener {
    Life::Watch owner;
    std::shared_ptr<std::function<void(Key)>> hear;  // shared, so that copies of this list keep the listener's state
  };
  void switchScenes();
  void readEvents();
  void fitIntoWindow();
  void setAway(bool isAway);
  void drawAllAnew();  // for when the graphics card has lost all pictures
  void moveNodes(float seconds);
  void keepMoving(Node& node);
  void paint();
  Point fromPixels(float x, float y) const;
  float tapSlack() const { return kTapInches / inches(1); }

  static constexpr float kTapInches = 7 / 160.f;  // a finger that strays farther drags
  const bool isOffscreen_;
  SDL_Window* window_ = nullptr;
  SDL_Renderer* renderer_ = nullptr;
  std::unique_ptr<Painter> painter_;
  Size shape_;                                       // of the window as it opened
  int left_ = 0, top_ = 0, width_ = 0, height_ = 0;  // the stage's place in the window, in pixels
  Size size_;
  Point scale_;
  float dotsPerInch_ = 160;

  std::vector<Own<Scene>> scenes_;
  std::vector<Switch> switches_;
  std::vector<Ref<>> moving_;
  Touches touches_;
  std::vector<KeyListener> keyListeners_;
  Typist* typist_ = nullptr;
  Ref<> typingIn_;
  double longStep_ = 0;  // seconds: the longest of the latest frames
  double seenAt_ = 0;    // by `realClock`, the time of the frame that the player sees: he touches what it shows
  bool changed_ = true, drew_ = false, quitting_ = false, isAway_ = false;
};
