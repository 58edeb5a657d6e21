/*
 * Turns the server's replies on classic battles into cards and counters, and sends the requests
 * behind them. getlist() feeds init(), startfight() feeds battleResult(), and the other two
 * requests feed update(). These three call doubt() before they send, which marks the model as
 * outdated; the answer ends this in takeAttempts(), where the date is noted again.
 */
#include "challenge/ClassicBattle.h"

#include "award/AwardCommand.h"
#include "base/Text.h"
#include "core/Config.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "reddot/RedDotModel.h"
#include "rules/FightType.h"
#include "rules/modules/Front.h"

namespace challenge {

namespace {
constexpr TextId kBlitz = 7004_text, kBreakOut = 7005_text, kFirmShield = 7006_text, kBoss = 7007_text;
constexpr int kPrizeSlots = 7;
constexpr size_t kPrizesShown = 3;

// Codes count from 1, so 1, 2 and 3 give green, yellow and red. Any other code gives white instead
// of reading past the array.
Color colourOf(int64_t code) {
  constexpr Color kColours[] = {{0, 255, 0}, {255, 255, 0}, {255, 0, 0}};
  return code >= 1 && code <= std::ssize(kColours) ? kColours[code - 1] : Color{255, 255, 255};
}

std::string descriptionOf(int64_t playType) {
  switch (playType) {
    case PlayType::BLITZ:
      return text(kBlitz);
    case PlayType::BREAK_OUT:
      return text(kBreakOut);
    case PlayType::FIRM_SHIELD:
      return text(kFirmShield);
    case PlayType::BOSS:
      return text(kBoss);
    default:
      return "";
  }
}
}  // namespace

CardEntity::CardEntity(const Value& card, const Value& row)
    : id(card["id"].whole()),
      power(card["rec_power"].whole()),
      energy(card["energy"].whole()),
      star(row["battle_star"].whole()),
      color(colourOf(card["color"].whole())),
      name(tableText(row, "name")),
      story(tableText(row, "story")),
      battle_img(fillIn("classicbattle/%d.jpg", row["battle_img"])),
      typeDes(descriptionOf(row["play_type"].whole())) {
  // Only the first entry of each slot counts, and empty slots are skipped. If slots 1, 3, 4 and 6
  // are filled, `awards` gets all four and `awards_show` those of 1, 3 and 4.
  for (int slot = 1; slot <= kPrizeSlots; ++slot) {
    const Value& prize = row[fillIn("award%d", slot)][0];
    if (prize.exists()) awards.add(prize);
    if (prize.exists() && awards_show.size() < kPrizesShown) awards_show.add(prize);
  }
}

void ClassicBattleModel::init(const Value& reply) {
  is_free = reply["is_free"].whole();
  fight_power = reply["fight_power"].whole();
  takeAttempts(reply["red_heart_num"].whole());
  takeCards(reply["list"]);
}

// The present values serve as fallbacks for counters that the reply leaves out. The cards have no
// such fallback: the old list is always replaced. fight_power isn't touched and stays as init()
// set it.
void ClassicBattleModel::update(const Value& reply) {
  is_free = reply["is_free"].whole(is_free);
  takeAttempts(reply["red_heart_num"].whole(red_heart_num));
  takeCards(reply["update_list"]["list"]);
}

// Leaves the cards alone; the offer changes only when the prize is claimed or the list is
// refreshed.
void ClassicBattleModel::battleResult(const Value& reply) {
  takeAttempts(reply["red_heart_num"].whole(red_heart_num));
  three_experience = reply["three_experience"].whole();
}

// After doubt() the stored date is empty and equals no day, so this stays true until an answer has
// been taken.
bool ClassicBattleModel::isOutdated() const { return toldOn_ != localTime(serverTime(), "%F"); }

// init(), update() and battleResult() all pass through here, so each of them renews the date. The
// red dot gets 1 or 0, not the number of attempts.
void ClassicBattleModel::takeAttempts(int64_t left) {
  toldOn_ = localTime(serverTime(), "%F");
  red_heart_num = left;
  model<reddot::RedDotModel>().correct(ModuleType::CLASSIC_BATTLE, int(left > 0));
}

// Replaces the whole list. A card whose id has no row in the table is dropped, because CardEntity
// takes its texts, picture and prizes from that row.
void ClassicBattleModel::takeCards(const Value& list) {
  cardList.clear();
  for (const Value& card : list.items())
    if (const Value& row = config("classicbattle")[card["id"].whole()]; row.exists()) cardList.emplace_back(card, row);
}

// Asked for the list, the server mails the player a prize that he hasn't claimed yet. So the renewal (see core/Http.h)
// doesn't repeat this request.
void ClassicBattleService::getlist(Answer answer) {
  const auto take = [](const Value& reply) { model<ClassicBattleModel>().init(reply); };
  Http::ask("classicbattle.getlist", Value::record(), take, std::move(answer),
            {.essentials = {"list"}, .isRepeated = false});
}

void ClassicBattleService::startfight(int64_t id, Answer answer) {
  const auto take = [](const Value& reply) { model<ClassicBattleModel>().battleResult(reply); };
  // Set before sending: if the answer is lost, the server may have counted the fight all the same,
  // and the model must not pass for current.
  model<ClassicBattleModel>().doubt();
  Http::send("classicbattle.startfight", Value::record({{"fuben_id", id}}), take, std::move(answer),
             {.essentials = {"fight_result"}});
}

void ClassicBattleService::getrewards(int times, int64_t id, Answer answer) {
  const auto take = [](const Value& reply) {
    // The prize is credited from the same reply that brings the new cards.
    award::AwardCommand::add(reply["award"]);
    model<ClassicBattleModel>().update(reply);
  };
  model<ClassicBattleModel>().doubt();
  Http::send("classicbattle.getrewards", Value::record({{"times", times}, {"fuben_id", id}}), take, std::move(answer));
}

void ClassicBattleService::manualrefresh(Answer answer) {
  const auto take = [](const Value& reply) { model<ClassicBattleModel>().update(reply); };
  model<ClassicBattleModel>().doubt();
  Http::send("classicbattle.manualrefresh", Value::record(), take, std::move(answer), {.essentials = {"update_list"}});
}

}  // namespace challenge
