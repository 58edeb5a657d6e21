// An effect: pictures that move, turn, grow and fade together, as the file NAME.effect tells:
//
//   {"sheet": "fx/blast", "movements": [
//     {"name": "burning", "length": 0.8, "loop": false, "parts": [
//       {"picture": "ring.png", "glows": true,
//        "keys": [{"t": 0, "scale": [0.2, 0.2], "ease": "sineOut"}, {"t": 0.8, "scale": [1, 1], "opacity": 0}]},
//       {"frames": ["fire_1.png", "fire_2.png"], "every": 0.1, "keys": [{"t": 0.1, "at": [0, 20], "turn": 90}]}]}]}
//
// "sheet" names one image with all pictures of the effect, cut apart by the file fx/blast.sheet beside it. Parts are
// listed from back to front. A part that glows adds its light and hides half of what lies beneath, so that several
// together keep their colour. One that lights ("lights": true) can't be seen itself, but brightens what lies beneath,
// as a fire does the ground around it. What is dark stays dark, so that a tank can be seen in the light of several
// fires.
//
// A key says how the part looks at time "t", and by "ease" how it moves on to the next key, or else evenly. "at" counts
// from the effect's middle to the right and up, "turn" in degrees clockwise, "opacity" to 255. "lean" slants the part:
// each point moves to the right by that share of its height above the part's middle. Values that a key leaves out stay
// as they were. Frames begin with the part's first key and take "every" seconds each; without "every" they are spread
// over the rest of the movement.
//
// An effect's position is that of its middle. An effect whose file is missing or broken shows nothing and ends with the
// next frame, so nobody waits for its end in vain.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Node.h"
#include "engine/Pictures.h"
#include "engine/Timetable.h"

class Effect : public Node {
 public:
  enum Times { AsMade, Once, ForEver };  // AsMade: as the movement's "loop" says

  explicit Effect(const std::string& name);

  int movementCount() const;
  // Starts a movement from its beginning, in place of the one that is playing. When the new movement has ended, its
  // last moment stays visible.
  void play(int movement = 0, Times times = AsMade);
  void play(std::string_view movement, Times times = AsMade);
  void loop(int movement = 0);  // plays a movement for ever; one that loops already isn't begun anew
  // Shows the current movement as it looks on the stage so many seconds after its start, and holds it there until the
  // next play().
  void showMoment(float seconds);
  // 0.5 at first, for which all effect files are made: what takes a second in the file takes two on the stage.
  void setSpeed(float speed) { speed_ = speed; }

  std::function<void()> onEnd;  // called when a movement has ended; may play another or remove the effect

  // Loads the effect's pictures in the background. While `owner` lives, `ready` is called exactly once, even if that
  // fails.
  static void load(const std::string& name, Life& owner, std::function<void()> ready);
  static void keep(const std::string& name, const Life& owner);  // loads it, and keeps it loaded while `owner` lives
  static void forget(const std::string& name);  // its file and sheet are read anew next time; effects on the stage stay

  void draw(Painter& painter) override;

 protected:
  void entered() override;
  void left() override;

 private:
  struct Part;
  struct Movement;
  struct Plan;
  static std::shared_ptr<const Plan> plan(const std::string& name);
  static std::map<std::string, std::shared_ptr<const Plan>> plans_;
  void start(const Movement* movement, Times times);
  void goOn(float seconds);

  std::shared_ptr<const Plan> plan_;
  const Movement* movement_ = nullptr;
  std::vector<Picture> pictures_;  // of the current movement
  float time_ = 0, speed_ = 0.5f;
  bool playing_ = false, loops_ = false;
  Timetable::Handle ticking_;
};
