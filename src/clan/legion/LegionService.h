// The requests of the clan and its club. The model is up to date before `answer` is called.
#pragma once
#include "core/Http.h"

namespace legion::LegionService {

void getMainData(const Answer& answer);
// `params` has a `page`, or a `legion_name` to search for.
void getLegionList(const Value& params, const Answer& answer, bool showLoading = true);
void createLegion(const std::string& name, const Answer& answer);
void apply(int64_t legionId, const Answer& answer);
void applyCancel(int64_t legionId, const Answer& answer);

void getMemberList(const Answer& answer);
void getApplyList(const Answer& answer);
void applyAgree(int64_t kid, const Answer& answer);
void applyRefuse(int64_t kid, const Answer& answer);
void applyRefuseAuto(const Answer& answer);
void changeJob(int64_t kid, const char* job, const Answer& answer);  // "vice_boss", "staff" or "boss"
void setNotice(const std::string& notice, const Answer& answer);
void kick(int64_t kid, const Answer& answer);
// Challenges the holder of the next higher post. The reply has no `fight_result` if the post was vacant.
void postPk(const Answer& answer);
void leave(const Answer& answer);
void dismissLegion(const Answer& answer);

void getSkillMain(const Answer& answer);

void getFarmMain(const Answer& answer);
void getFarmGet(int64_t tag, const Answer& answer);
void getDiceMain(const Answer& answer);
void getDiceBegin(const Answer& answer);
void getDiceAward(size_t prize, const Answer& answer);
void getBankMain(const Answer& answer);
void getBankGiving(int type, const Answer& answer);  // 1 for diamonds, 2 for silver
void getBankAward(const Answer& answer);
void getPartyMain(const Answer& answer);
void createParty(int64_t tag, const Answer& answer);
void cancelParty(const Answer& answer);
void joinParty(const Value& masterId, const Answer& answer);
void outParty(const Answer& answer);
void beginParty(int type, const Answer& answer);

}  // namespace legion::LegionService
