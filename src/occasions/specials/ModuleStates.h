// What the server holds for modes and events whose rules come with their modules. The events hub (events/Event.h) asks
// for it before such a module starts, and the module's screens find the whole reply here:
//
//   const Value missions = model<ModuleStates>().of["offer_a_reward"]["list"];
#pragma once
#include "core/BaseModel.h"
#include "core/Http.h"

namespace specials {

struct ModuleStates : BaseModel {
  Value of = Value::record();  // the replies, by module
};

namespace FameService {
void getList(Answer answer);
}
namespace OfferARewardService {
void get(Answer answer);
}
namespace WarPictureService {
void get(Answer answer);
}
// For these three, the event's record is fetched before `get` is called.
namespace PayEveryDayService {
void get(Answer answer);
}
namespace KeluboTreasuryService {
void get(Answer answer);
}
namespace BeatEnemyService {
void get(Answer answer);
}

// Two contests whose modules read the whole reply to Activity.getInfo.
struct MatchFightPowerModel : BaseModel {
  void init(const Value& whole) { reply = whole; }
  Value reply;
};
struct OlympicModel : BaseModel {
  void init(const Value& whole) { reply = whole; }
  Value reply;
};

}  // namespace specials
