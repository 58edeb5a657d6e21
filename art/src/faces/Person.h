// The parts that a person is made of. All are drawn in one view, turned a little to the right and into the light,
// with the eyes at y = 0, the crown at -112, the chin at 112 and the belt at 560.
#pragma once
#include "drawing/Pen.h"

struct Person {
  enum class Head { Square, Lean, Heavy, Young, Oval, Round };  // the last two are women's
  enum class Eyes { Steady, Narrow, Wide, Heavy, Almond };
  enum class Nose { Straight, Hooked, Broad, Snub, Fine };
  enum class Mood { Firm, Smile, Grin, Stern, Wry, Shout };
  enum class Hair { Parted, Swept, Crop, Tousled, Curly, Bald, Rolls, Bob, Bun, Braid, Waves };
  enum class Beard { None, Stubble, Pencil, Moustache, Handlebar, Goatee, Full };
  enum class Hat { None, Peaked, Side, Beret, Helmet, Tanker, Fur, Field, Kerchief, Nurse, Goggles, Headset };
  enum class Coat { Tunic, Dress, Jacket, Overalls, Scarf, Sweater, Apron };
  enum class Mark { None, Glasses, Shades, Monocle, Patch, Scar, Freckles, Soot, Pipe, Cigar };
  enum class Arms { Upright, Folded, Salute };

  Head head;
  Eyes eyes;
  Nose nose;
  Mood mood;
  Hair hair;
  Beard beard;
  Hat hat;
  Coat coat;
  Mark mark;
  Arms arms;
  int age, rank;                       // years; 0 to 3, told by ribbons and braid
  Tones skin, dye, cloth, felt, trim;  // of the face, the hair, the coat, the hat, and what adorns both
  uint32_t iris, lipstick;
  float width, length, jaw, brows, eyeSize, noseLength, mouthWidth, lips;  // around 1
  float tilt;                                                              // degrees by which the head nods forward

  bool woman() const { return head >= Head::Oval; }
};
