/*
 * Builds a number out of a sign, digits and pictures, and lays it out again whenever the value
 * changes, as the unit's place depends on the width of the digits.
 */
#include "ui/Attribute.h"

#include <cmath>

#include "base/Text.h"

namespace {
constexpr char kCells[] = "-+0123456789%";

std::string atlas(int numType) {
  return fillIn("Resources/common/num/%s.png", numType ? std::to_string(numType) : "default");
}
}  // namespace

Attribute::Attribute(const Params& params)
    : BaseView("widget/Attribute"),
      valueLabel(node().add(make<Digits>(atlas(params.numType), kCells))),
      params_(params),
      unit_(node().add(make<Sprite>(params.unitImg))) {
  attributeName_.setPicture(params.attributeImg);
  auto& attributeName2 = InjectView<Sprite>("attributeName2");
  attributeName2.setPicture(params.attributeImg2);
  // left() measures the first picture, so that one has to be set before.
  attributeName2.setPosition({left(), 0});
  valueLabel.setPosition({params.space, 0});
  valueLabel.setAnchor(params.anchorPoint);
  unit_.setAnchor({0, 0.5f});
  update(params.value);
}

void Attribute::update(const Value& value) {
  params_.value = value;
  // The minus is dropped here and comes back only with hasMark: -5 reads "-5" with it and "5"
  // without, and 0 reads "+0". A text is taken as it is.
  std::string digits = value.isText() ? value.text() : numberText(std::abs(value.number()));
  std::string sign = params_.hasMark ? (value.number() < 0 ? "-" : "+") : "";
  valueLabel.setText(sign + digits + (params_.isPercent ? "%" : ""));
  unit_.setPosition({2 * params_.space + valueLabel.size().width, 0});
}
