/*
 * Keeps the state of the invasion and sends its requests. main() and fight() replace the state
 * with the whole reply, while getAward() changes one field of it; either way the red dot is worked
 * out anew. The chest's status and value are derived from that state on demand, so they can't fall
 * out of step with it.
 */
#include "challenge/Invade.h"

#include "award/AwardCommand.h"
#include "core/Config.h"
#include "core/ServerClock.h"
#include "reddot/RedDotModel.h"
#include "rules/Challenge.h"
#include "rules/modules/Front.h"

namespace challenge {

namespace {
void correctDot() {
  const auto& invasion = model<InvadeModel>();
  // The cooldown is compared with the server's time, at the moment of this call.
  const bool hasLanded = invasion.hasAttempts() && invasion.fightData["cd_time"].whole() <= serverTime();
  model<reddot::RedDotModel>().correct(ModuleType::INVADE,
                                       int(hasLanded || invasion.chest() == RewardStatus::Claimable));
}

void takeState(const Value& reply) {
  model<InvadeModel>().fightData = reply;
  correctDot();
}
}  // namespace

const Value& InvadeModel::getConfigDataById(const Value& id) { return config("invade_checkpoint")[id.whole()]; }

RewardStatus InvadeModel::chest() const {
  const size_t wins = fightData["win_list"].size();
  // The claimed flag counts only together with a victory, so a chest without wins never appears as
  // claimed.
  return rewardStatus(wins >= Challenge::kWinsForInvasionChest, wins > 0 && fightData["is_receive"].whole() != 0);
}

int64_t InvadeModel::chestValue() const {
  if (chest() == RewardStatus::Claimed) return 0;
  int64_t sum = 0;
  for (const Value& id : fightData["win_list"].items()) sum += getConfigDataById(id)["diamond"].whole();
  // Half of the beaten invaders' diamonds, rounded down: 10 + 15 + 20 gives 45 / 2 = 22.
  return sum / 2;
}

void InvadeService::main(Answer answer) {
  // Marked as shared, because each day brings other invaders, even if the client hasn't noticed the new day.
  Http::ask("Invade.main", {}, takeState, std::move(answer), {.essentials = {"fight_id"}, .isShared = true});
}

void InvadeService::fight(int64_t fightId, Answer answer) {
  Http::send("Invade.fight", Value::record({{"fight_id", fightId}}), takeState, std::move(answer),
             {.essentials = {"fight_id", "fight_result"}});
}

void InvadeService::getAward(Answer answer) {
  const auto take = [](const Value& reply) {
    award::AwardCommand::add(reply["award"]);
    // Has to precede correctDot(), which reads this field through chest().
    model<InvadeModel>().fightData["is_receive"] = 1;
    correctDot();
  };
  Http::send("Invade.getAward", {}, take, std::move(answer));
}

}  // namespace challenge
