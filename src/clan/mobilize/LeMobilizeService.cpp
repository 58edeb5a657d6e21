/*
 * Sends the requests about mobilizations and writes their replies into the shared model. In each
 * function `take` changes the model and `answer` belongs to the caller. The screen redraws from
 * the model in its answers, so the change has to come first.
 */
#include "mobilize/LeMobilizeService.h"

#include "legion/LegionModel.h"
#include "mobilize/LeMobilizeModel.h"

namespace mobilize::LeMobilizeService {

void get(const Answer& answer) {
  const auto take = [](const Value& reply) { mobilizations().init(reply); };
  Http::ask("LegionSport.sport_list", Value::record(), take, answer, {.essentials = {"list"}, .isShared = true});
}

void create(int64_t id, const Answer& answer) {
  // The new entry is built from the id that was sent. The reply is read for the offers only.
  const auto take = [id](const Value& reply) {
    mobilizations().updateForCreate(id);
    mobilizations().updateInitiate(reply);
  };
  Http::send("LegionSport.sport_create", Value::record({{"id", id}}), take, answer);
}

void refresh(const Answer& answer) {
  const auto take = [](const Value& reply) { mobilizations().updateInitiate(reply); };
  Http::send("LegionSport.sport_refresh", Value::record(), take, answer);
}

void join(const std::string& uid, const Answer& answer) {
  const auto take = [uid](const Value&) { mobilizations().updateForJoin(uid); };
  Http::send("LegionSport.sport_join", Value::record({{"unique_id", uid}}), take, answer);
}

void getAward(const std::string& uid, const Answer& answer) {
  // Holds its own copy of the uid, because the caller's string may be gone when the reply comes.
  const auto take = [uid](const Value& reply) {
    mobilizations().removeOneMobi(uid);
    legion::clan().updateHisLegion(reply["legion_info"]);
  };
  Http::send("LegionSport.sport_award", Value::record({{"unique_id", uid}}), take, answer);
}

}  // namespace mobilize::LeMobilizeService
