// Many small moving pictures: snow, fire, sparks. The table in Particles.cpp tells how each kind moves. Some kinds end
// by themselves, the others run until they are stopped. Most particles move along with their node; those of some kinds
// stay behind as its trail.
#pragma once
#include <string_view>
#include <vector>

#include "engine/Node.h"
#include "engine/Pictures.h"
#include "engine/Timetable.h"

class Particles : public Node {
 public:
  enum Kind { Snow, Meteor, Smoke, Explosion, Fire, Fireworks, Flower, Galaxy, Spiral, Sun, Rain };

  // At most `most` particles exist at a time.
  Particles(Kind kind, std::string_view picture, int most = 100);

  void stop() { emitting_ = false; }  // no more particles begin, but those that exist live to their end
  bool isOver() const { return !emitting_ && particles_.empty(); }

  void draw(Painter& painter) override;

 protected:
  void entered() override;
  void left() override;

 private:
  struct Course;
  struct Particle {
    Point at, start, speed;
    float age = 0, life, size, turn = 0, spin;
    Color color;
  };
  static const Course& courseOf(Kind kind);
  void goOn(float seconds);
  void emit(float seconds);

  const Course& course_;
  Picture picture_;
  size_t most_;
  bool emitting_ = true;
  float emitted_ = 0;  // seconds since it began to emit
  float due_ = 0;      // particles that are due and not yet begun
  std::vector<Particle> particles_;
  Timetable::Handle ticking_;
};
