// A number written in pictures: what it counts, its sign, its digits. The digits begin at the node's place and run to
// the right. The picture of what they count stands left of that place, or in some languages behind the digits.
#pragma once
#include <string>

#include "engine/Digits.h"
#include "engine/Sprite.h"
#include "ui/BaseView.h"

class Attribute : public BaseView {
 public:
  struct Params {
    // Pictures of what is counted; the second stands left of the first.
    std::string attributeImg = {}, attributeImg2 = {};
    std::string unitImg = {};  // a picture behind the digits
    int numType = 0;           // the look: Resources/common/num/N.png; 0 for the usual one
    Value value = {};          // a text keeps its leading zeros
    bool hasMark = false;      // shows + or -
    bool isPercent = false;
    float space = 0;  // before and behind the digits
    Point anchorPoint = {0, 0.5f};
  };
  explicit Attribute(const Params& params);

  void update(const Value& value);
  double number() const { return params_.value.number(); }

  // Where the number begins and ends, as x from the node's place: with the picture of what it counts, and with its last
  // digit.
  float left() const { return -attributeName_.size().width; }
  float right() const { return valueLabel.size().width; }

  Digits& valueLabel;

 private:
  Params params_;
  Sprite& attributeName_ = InjectView<Sprite>("attributeName");
  Sprite& unit_;
};
