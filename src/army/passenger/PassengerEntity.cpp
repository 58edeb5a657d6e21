/*
 * Turns a passenger's raw numbers into texts, a config row and a training state that is kept
 * within bounds.
 */
#include "passenger/PassengerEntity.h"

#include <span>

#include "core/Config.h"
#include "core/TextUtil.h"

namespace passenger {
namespace {
constexpr int64_t kBeyondAnyLevel = 1000;
constexpr TextId kPosts[] = {90040_text, 90041_text, 90042_text, 90043_text, 90044_text, 90045_text};
constexpr TextId kManualBonuses[] = {90046_text, 90047_text, 90048_text, 90049_text, 90050_text, 90051_text, 90052_text,
                                     90053_text, 90054_text, 90055_text, 90056_text, 90057_text, 90058_text};
constexpr TextId kNone = 118000_text;

std::string nameOf(int64_t number, std::span<const TextId> names) {
  // Numbers start at 1, and one outside the table gives the text for none: with six posts, 7 does.
  return text(number >= 1 && number <= std::ssize(names) ? names[number - 1] : kNone);
}
}  // namespace

std::string typeName(int64_t kind) { return nameOf(kind, kPosts); }

std::string collectionBonusText(int64_t kind, int64_t amount) {
  // Kind 0 means no bonus and gets no amount.
  return nameOf(kind, kManualBonuses) + (kind ? "+" + std::to_string(amount) : "");
}

const Value& PassengerEntity::row() const { return config("passenger")[passenger_id()]; }
std::string PassengerEntity::name() const { return tableText(row(), "name"); }

Passenger::Training PassengerEntity::training() const {
  // A level of 0 becomes 1 and a negative exp becomes 0, so the result holds no value outside
  // these ranges.
  return {std::clamp<int64_t>(level, 1, kBeyondAnyLevel), std::clamp<int64_t>(exp, 0, INT32_MAX)};
}

}  // namespace passenger
