/*
 * Sends the clan war's requests and stores what comes back. A reply goes into the one model that
 * war() returns; the screens' own answers ignore the reply they are given and read that model
 * instead.
 */
#include "legionwar/LegionWarService.h"

#include "award/AwardCommand.h"
#include "core/Dru.h"
#include "core/ServerClock.h"
#include "engine/net/Storage.h"
#include "legionwar/LegionWarModel.h"

namespace legionwar::LegionWarService {

namespace {
// Wraps a method of the model as a reply handler. war() is looked up when the reply arrives, not
// when the request is made.
std::function<void(const Value& reply)> into(void (LegionWarModel::*take)(const Value&)) {
  return [take](const Value& reply) { (war().*take)(reply); };
}
}  // namespace

void get(bool showLoading, const Answer& answer) {
  // Noted when asking, not when answered, so a failed request also counts towards the pause before
  // a refresh by hand.
  dru.storage->write(kLastAsked, std::to_string(serverTime()));
  Http::ask("LegionFight.main", Value::record(), into(&LegionWarModel::update), answer,
            {.showLoading = showLoading, .isShared = true});
}

void join(const Answer& answer) {
  Http::send("LegionFight.one_sign_up", Value::record(), into(&LegionWarModel::join), answer);
}
void cancel_join(const Answer& answer) {
  Http::send("LegionFight.cancel_sign_up", Value::record(), into(&LegionWarModel::cancelJoin), answer);
}
void getCombatList(const Answer& answer) {
  Http::ask("LegionFight.combat_list", Value::record(), into(&LegionWarModel::initCombatList), answer);
}
void getRankList(const Answer& answer) {
  Http::ask(
      "LegionFight.rank", Value::record(), [](const Value& reply) { war().rankings = reply; }, answer);
}

void getShopList(bool showLoading, const Answer& answer) {
  Http::ask("legion.shop", Value::record(), into(&LegionWarModel::initShopList), answer, {.showLoading = showLoading});
}

void shopBuy(int64_t id, const Answer& answer) {
  // A reply without "award" changes nothing: no award is shown or added, and the model's offer
  // stays as it was. The id is captured because it tells dealShopBuy which offer was bought.
  const auto take = [id](const Value& reply) {
    if (!reply["award"].exists()) return;
    award::AwardCommand::show(reply["award"]);
    award::AwardCommand::add(reply["award"]);
    war().dealShopBuy(id);
  };
  Http::send("legion.shop_buy", Value::record({{"id", id}}), take, answer);
}

}  // namespace legionwar::LegionWarService
