#include "standin/guide/Guide.h"

#include <algorithm>
#include <utility>

#include "base/Text.h"
#include "rules/AwardType.h"
#include "rules/Guide.h"
#include "standin/Tables.h"
#include "standin/Tongues.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Samples.h"
#include "standin/campaign/Campaign.h"
#include "standin/card/Cards.h"
#include "standin/equip/Gear.h"
#include "standin/garage/Lineup.h"
#include "standin/mail/Mail.h"
#include "standin/supply/Supply.h"
#include "standin/tank/Tanks.h"
#include "standin/training/Training.h"

namespace guide {
namespace {
constexpr int64_t kFirstTankStep = 2, kWelcomeStep = 3;
constexpr int64_t kFirstLine[] = {19, 18};  // the tanks with which a commander sets out, by position
constexpr int64_t kMailedDiamonds = 20;

// What the guide teaches, and the deed with which the player has learned it: if he logs in anew after that, he goes on
// with the next lesson. No request tells that a lesson is over.
struct Lesson {
  int64_t step;  // the guide's big step
  std::string_view deed;
  std::string_view target = "";  // with the tap on it the lesson begins, if it isn't the first of its step
};
constexpr Lesson kLessons[] = {{4, campaign::kWonCheckpoint},
                               {5, equip::kLoaded},
                               {6, equip::kStrengthened},
                               {7, equip::kStrengthened},
                               {8, equip::kStrengthened},
                               {9, campaign::kWonCheckpoint},
                               {10, card::kDrewCards},
                               {11, garage::kPutTank},
                               {12, campaign::kWonCheckpoint},
                               {13, campaign::kWonCheckpoint},
                               {14, training::kBeganTraining},
                               {15, training::kRushedTraining},
                               {15, supply::kTookSupply, "supplies"},
                               {15, mail::kCollected, "mail"},
                               {16, campaign::kWonCheckpoint},
                               {17, campaign::kOpenedChest}};

// A sub-step of the guide, by the big step and its number there.
using Position = std::pair<int64_t, int64_t>;

Value finished() { return Value::record({{"on", false}, {"step", Guide::kOver}}); }
bool isGuided(const Commander& commander) { return commander["guide"]["on"].flag(); }
int64_t stepOf(const Commander& commander) { return commander["guide"]["step"].whole(Guide::kFirstBattle); }
Position positionOf(const Commander& commander) { return {stepOf(commander), commander["guide"]["sub_step"].whole(1)}; }

Position beginOf(const Lesson& lesson) {
  for (const auto& [id, row] : table("novice_guide").fields())
    if (!lesson.target.empty() && row["step"] == lesson.step && row["des"].text() == lesson.target)
      return {lesson.step, row["sub_step"].whole()};
  return {lesson.step, 1};
}

// Gives a newcomer his first tanks and gifts; the result lists them for the reply.
Value outfit(Commander& commander) {
  Value gifts = commander.receive(table("new_user_guide")[kFirstTankStep]["award"]);
  for (const Value& gift : commander.receive(table("new_user_guide")[kWelcomeStep]["award"]).items()) gifts.add(gift);
  const Value tanks = commander["tank"];
  for (const auto& [uniqueId, tank] : tanks.fields())
    if (const auto place = std::ranges::find(kFirstLine, tank["tank_id"].whole()); place != std::end(kFirstLine))
      commander["formation"][positionKey(int(place - kFirstLine) + 1)] = tank["unique_id"];
  return gifts;
}

Value firstBattle(const Game& game, const Commander& commander) {
  battle::Fight fight = battle::guideFight(game);
  if (commander["guide"]["is_unaided"].flag()) fight.reinforcements = {};
  return battle::play(fight).record;
}

bool isPortrait(const std::string& headicon) {
  for (int portrait = 1; portrait <= Guide::kPortraits; ++portrait)
    if (headicon == fillIn("head_%d", portrait)) return true;
  return false;
}
}  // namespace

void beginGuide(const Game& game, Commander& commander) {
  commander["guide"] = game.newcomers.isGuided ? Value::record({{"on", true}}) : finished();
}

void tellMain(const Game& game, Commander& commander, Value& main) {
  const auto [step, subStep] = positionOf(commander);
  main["guide"] = Value::record({{"on", isGuided(commander)}, {"step", step}, {"sub_step", subStep}});
  if (isGuided(commander) && stepOf(commander) == Guide::kFirstBattle)
    main["guide"]["battle"] = firstBattle(game, commander);
}

void tellHoldings(Commander& commander, Value& held) { held["guided"] = isGuided(commander); }

// Names a guided commander and gives him his first gifts. If the client has missed the reply and asks again, it is told
// of the same gifts.
Value setNickName(Game& game, Commander& commander, const Value& p) {
  const std::string name = p["nickname"].text(), headicon = p["headicon"].text();
  if (!isGuided(commander) || stepOf(commander) < Guide::kFirstBattle || stepOf(commander) > kFirstTankStep)
    return game.refuse("You already have a name.", "你已经有昵称了。");
  if (name.empty() || !isLegible(name) || displayWidth(name) > Guide::kNameWidth || !isPortrait(headicon))
    return game.refuse("A name has up to 14 plain letters.", "昵称最多7个汉字或14个字母，且不能包含特殊字符。");
  if (const int64_t owner = battle::commanderNamed(game, name); owner && owner != commander.id())
    return game.refuse("That name is taken. Choose another one.", "该昵称已被使用，请换一个。");

  commander["baseinfo"]["nickname"] = name;
  commander["baseinfo"]["headicon"] = headicon;
  if (stepOf(commander) == Guide::kFirstBattle) {
    const Value gifts = outfit(commander);
    commander["guide"]["gifts"] = gifts;
    commander["guide"]["step"] = kFirstTankStep;
  }
  return Value::record({{"nickname", name},
                        {"headicon", headicon},
                        {"award", commander["guide"]["gifts"]},
                        {"formation", tank::formationOf(commander)}});
}

Value complete(Commander& commander, const Value&) {
  commander["guide"] = finished();
  return Value::record();
}

// Moves the guide on after a deed. Of the lessons that end with this deed the next one counts, even if others lie
// before it: the client passes over what the player cannot finish.
void follow(const Game& game, Commander& commander, const Deed& deed) {
  const Position present = positionOf(commander);
  if (!isGuided(commander) || present.first <= Guide::kFirstBattle || !deed.details["is_first"].flag(true)) return;
  const auto learned = std::ranges::find_if(
      kLessons, [&](const Lesson& lesson) { return lesson.deed == deed.name && beginOf(lesson) >= present; });
  if (learned == std::end(kLessons)) return;
  const auto next = std::next(learned), onMail = std::ranges::find(kLessons, mail::kCollected, &Lesson::deed);
  const auto [step, subStep] = next == std::end(kLessons) ? Position(Guide::kOver, 1) : beginOf(*next);
  commander["guide"]["step"] = step;
  commander["guide"]["sub_step"] = subStep;
  if (present < beginOf(*onMail) && next >= onMail)
    mail::send(game, commander, game.say("Training expenses", "训练经费"),
               game.say("Hurried training costs diamonds. Headquarters will pay, this once.",
                        "加急训练要花钻石。这一次由总部承担，下不为例。"),
               Value::list({awardOf(AwardType::DIAMOND, 0, kMailedDiamonds)}), mail::kGeneral);
}

}  // namespace guide
