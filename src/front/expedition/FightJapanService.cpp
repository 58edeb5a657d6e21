/*
 * Sends the expedition's requests. Each function pairs the request with a `take` handler that
 * writes the reply into the two models, and passes the caller's answer along beside it, so that
 * screens can draw from the models instead of reading replies.
 */
#include "expedition/FightJapanService.h"

#include "award/AwardCommand.h"
#include "expedition/FightJapanModel.h"

namespace expedition::FightJapanService {
namespace {
FightJapanModel& run() { return model<FightJapanModel>(); }
FightJapanGarageModel& column() { return model<FightJapanGarageModel>(); }

// Names the fields without which a reply can't be used for the chain: initExpeData() rebuilds all
// nodes from these two.
Http::Options withChain() { return {.essentials = {"expedition_index_list", "checkpoint_list"}}; }
}  // namespace

void getList(Answer answer) {
  const auto take = [](const Value& reply) {
    run().initExpeData(reply);
    column().updateFormation(reply);
    column().updateMorale(reply);
  };
  Http::ask("expedition.getList", Value::record(), take, std::move(answer), withChain());
}

void restart(Answer answer) {
  // Only the chain and its counts are replaced here; formation and morale stay as they were until
  // another reply brings them.
  const auto take = [](const Value& reply) { run().initExpeData(reply); };
  Http::send("Expedition.reStart", Value::record(), take, std::move(answer), withChain());
}

void getFormation(Answer answer) {
  const auto take = [](const Value& reply) {
    column().updateFormation(reply);
    column().updateExTankData(reply);
  };
  Http::ask("Expedition.getFormation", {}, take, std::move(answer), {.essentials = {"formation"}});
}

void resurrection(int64_t tankUid, Answer answer) {
  const auto take = [](const Value& reply) {
    // The revived tank's condition and the number of revivals come in the same reply, so the
    // price, limit and damage on show agree.
    column().updateExTankData(reply);
    run().raisedNum = reply["fuhuo_times"].whole();
  };
  Http::send("Expedition.resurrection", Value::record({{"tankid", tankUid}}), take, std::move(answer));
}

void fight(int position, Answer answer) {
  const auto take = [position](const Value& reply) {
    // Only a win moves the chain on. After a defeat the same node stays current and can be tried
    // again.
    if (reply["is_win"].whole() == 1) run().updateExDataByIdx(position);
  };
  Http::send("Expedition.fight", Value::record({{"defkid", position}}), take, std::move(answer));
}

void getAwards(int position, Answer answer) {
  const auto take = [position](const Value& reply) {
    // The award is credited here, so callers only need to show it. A chest counts as passed like a
    // beaten enemy, and the next node opens.
    award::AwardCommand::add(reply["award"]);
    run().updateExDataByIdx(position);
  };
  Http::send("Expedition.getAwards", Value::record({{"id", position}}), take, std::move(answer));
}

void getEncourage(Answer answer) {
  // Brings what the encouragement dialog reads: bonuses, costs, and the purchases so far, from
  // which the whisky's price follows.
  const auto take = [](const Value& reply) {
    run().updateEncourage(reply);
    run().whiskyBuyTimes = reply["whisky_buy_times"].whole();
  };
  Http::ask("expedition.getEncourage", Value::record(), take, std::move(answer));
}

void setEncourage(int kind, Answer answer) {
  // Leaves whiskyBuyTimes alone, since choosing a bonus spends whisky but buys none.
  const auto take = [](const Value& reply) { run().updateEncourage(reply); };
  Http::send("expedition.setEncourage", Value::record({{"type", kind}}), take, std::move(answer));
}

void buyWhisky(Answer answer) {
  // The server's count replaces the local one instead of being added to it.
  const auto take = [](const Value& reply) { run().whiskyBuyTimes = reply["whisky_buy_times"].whole(); };
  Http::send("expedition.buyWhisky", Value::record(), take, std::move(answer));
}

}  // namespace expedition::FightJapanService
