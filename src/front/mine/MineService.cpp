/*
 * Sends the mines' requests and writes their replies into MineModel. Each request has a `take`
 * callback that stores the data, so that the calling screen can draw from the model in its
 * `answer`. Fetches go through Http::ask, the player's actions through Http::send. The callbacks
 * capture ids rather than references to targets or mines, since the lists that hold these may be
 * rebuilt before the reply arrives.
 */
#include "mine/MineService.h"

#include "award/AwardCommand.h"

namespace mine::MineService {
namespace {
constexpr size_t kMostLogRows = 200;

// Sends a request without parameters. `essential` is the field without which the reply counts as damaged.
void act(const char* method, const char* essential, std::function<void(const Value&)> take, Answer answer) {
  Http::send(method, Value::record(), std::move(take), std::move(answer), {.essentials = {essential}});
}

// Serves both harvesting and the return to work, as each starts a new period. Only `silver_info`
// is read, so the rate and the capacity stay as they were.
void takeNewPeriod(const Value& reply) {
  mines().mineEntity.updateProductInfo(reply["silver_info"]);
  cancelDot(kMineDot);
}
}  // namespace

void getMineInfo(Answer answer) {
  const auto take = [](const Value& reply) { mines().initUserMine(reply); };
  Http::ask("mining.myMining", Value::record(), take, std::move(answer),
            {.essentials = {"silver_info"}, .isShared = true});
}

void harvest(Answer answer) { act("mining.harvest", "silver_info", takeNewPeriod, std::move(answer)); }
void toWork(Answer answer) { act("mining.twowork", "silver_info", takeNewPeriod, std::move(answer)); }

void upgradeProduct(Answer answer) {
  const auto take = [](const Value& reply) {
    mines().mineEntity.updateProductInfo(reply["silver_info"]);
    // A new grade changes the rate and the capacity as well, so both parts of the reply are taken.
    mines().mineEntity.updateRate(reply);
  };
  act("mining.upProduct", "silver_info", take, std::move(answer));
}

void getPlunderList(Answer answer) {
  const auto take = [](const Value& reply) {
    mines().legion_id = reply["legion_id"].whole();
    mines().initPlunderList(reply);
    mines().updateUserOil(reply);
  };
  Http::ask("mining.myPlunder", Value::record(), take, std::move(answer), {.essentials = {"plunderList"}});
}

void refresh(Answer answer) {
  act(
      "mining.refresh", "plunderList", [](const Value& reply) { mines().initPlunderList(reply); }, std::move(answer));
}

void upgradePlunder(Answer answer) {
  const auto take = [](const Value& reply) { mines().updateUserPlunderInfo(reply); };
  act("mining.upPlunder", "plunder_jie", take, std::move(answer));
}

void plunder(const PlunderTarget& target, Answer answer) {
  const auto take = [id = target.owner.id](const Value& reply) {
    award::AwardCommand::add(reply["award"]);
    mines().updateUserOil(reply);
    for (PlunderTarget& offered : mines().plunderList) {
      // Only a victory changes the offered target: revenge is settled and nothing is left to take.
      // After a defeat both stay, though the oil has been updated above.
      if (offered.owner.id != id || !isWin(reply)) continue;
      offered.owner.isRevenge = false;
      offered.curProduct = 0;
    }
  };
  Http::send("mining.plunder", Value::record({{"plunderid", target.owner.id}, {"type", target.type}}), take,
             std::move(answer));
}

void getPlunderLog(Answer answer) {
  const auto take = [](const Value& reply) {
    const auto rows = reply["log"].items();
    mines().logData.assign(rows.begin(), rows.end());
    // Keeps the first 200 rows. The minimum is needed because resize() would otherwise pad a
    // shorter log with empty rows: 250 rows become 200, but 12 stay 12.
    mines().logData.resize(std::min(mines().logData.size(), kMostLogRows));
  };
  Http::ask("Mining.combat", Value::record(), take, std::move(answer));
}

void getRareMineList(std::optional<int> page, Answer answer) {
  const auto take = [](const Value& reply) { mines().initRareMineInfo(reply); };
  Http::ask("RareMineral.getList", page ? Value::record({{"page", *page}}) : Value::record(), take, std::move(answer),
            {.essentials = {"list"}, .isShared = true});
}

void occupation(int64_t mineId, Answer answer) {
  const auto take = [mineId](const Value& reply) { mines().updateRareMine(reply, mineId); };
  Http::send("RareMineral.occupation", Value::record({{"id", mineId}}), take, std::move(answer),
             {.essentials = {"raremineral_info"}});
}

void harvestRareMine(int64_t mineId, Answer answer) {
  const auto take = [mineId](const Value& reply) {
    award::AwardCommand::add(reply["award"]);
    // Comes before the page below is taken, so that a fresh page has the last word.
    mines().updateRareMine(reply, mineId);
    // If the player has outgrown the levels of this mine, the reply has a page of mines for his present level.
    if (reply["list"]["list"].exists()) mines().initRareMineInfo(reply["list"]);
  };
  Http::send("RareMineral.harvest", Value::record({{"id", mineId}}), take, std::move(answer));
}

void plunderRareMine(const RareMine& mine, Answer answer) {
  const auto take = [mineId = mine.id](const Value& reply) {
    award::AwardCommand::add(reply["award"]);
    // After a defeat the mine keeps its owner and start time, so the listed mine is left alone;
    // the oil is updated either way.
    if (isWin(reply)) mines().updateRareMine(reply, mineId);
    mines().updateUserOil(reply);
  };
  Http::send("RareMineral.plunder", Value::record({{"id", mine.id}, {"owner_id", mine.owner.id}}), take,
             std::move(answer));
}

}  // namespace mine::MineService
