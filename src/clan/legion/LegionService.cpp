/*
 * Sends the clan's requests and routes each reply into the one shared model that `clan()` returns.
 * A call names a server method, its parameters and a step that takes the reply; `Http` gets that
 * step together with the caller's `answer`, so that the caller finds the model already changed.
 * Some steps hand the whole reply to a model method, while others ignore it and apply the change
 * that the request implied, such as removing a kicked member. The helpers at the top cover the
 * patterns that several requests share.
 */
#include "legion/LegionService.h"

#include "award/AwardCommand.h"
#include "legion/LegionModel.h"

namespace legion::LegionService {

namespace {
using ModelPart = std::function<void(const Value& reply)>;

Value empty() { return Value::record(); }
// Wraps a single parameter: with("id", 7) gives a record whose only field is `id` = 7.
Value with(const char* name, const Value& value) { return Value::record({{name, value}}); }

// `Reply` is deduced from the method's own parameter, so this fits both the methods that take a
// const reference and `updatePartyForJoin`, which takes its own copy. The model is looked up when
// the reply comes, not when the step is made.
template <class Reply>
ModelPart into(void (LegionModel::*take)(Reply)) {
  return [take](const Value& reply) { (clan().*take)(reply); };
}

// For actions that are answered with the new member list, which then replaces the old one as after
// `getMemberList`.
void actOnMembers(const char* method, const Value& p, const Answer& answer) {
  Http::send(method, p, into(&LegionModel::initMemberList), answer, {.essentials = {"list"}});
}

void actOnParties(const char* method, const Value& p, const Answer& answer) {
  Http::send(method, p, into(&LegionModel::updatePartyData), answer);
}

// The model method needs the clan's id beside the reply, hence the lambda instead of `into`. It
// isn't told whether the player applied or withdrew.
void setApplication(const char* method, int64_t id, const Answer& answer) {
  Http::send(
      method, with("id", id), [id](const Value& reply) { clan().updateApplyList(id, reply); }, answer);
}

// Books and shows the award before it runs `markClaimed`. That function gets no reply, so the
// caller must capture whatever it needs to find the prize.
void claim(const char* method, const Value& p, std::function<void()> markClaimed, const Answer& answer) {
  // Holds its own copy of `markClaimed`, because the reply may come after `claim` has returned.
  const auto take = [markClaimed](const Value& reply) {
    award::AwardCommand::add(reply["award"]);
    award::AwardCommand::show(reply["award"]);
    markClaimed();
  };
  Http::send(method, p, take, answer);
}

// Empty news stands for having no clan, so leaving and dismissing take the same path as a reply
// that tells of a lost clan.
void becomeClanless() { clan().updateMembership({}); }
}  // namespace

void getMainData(const Answer& answer) { Http::ask("Legion.main", empty(), into(&LegionModel::init), answer); }
void getLegionList(const Value& params, const Answer& answer, bool showLoading) {
  Http::ask("Legion.legion_list", params, into(&LegionModel::initLegionList), answer,
            {.showLoading = showLoading, .isShared = true});
}
void createLegion(const std::string& name, const Answer& answer) {
  actOnMembers("Legion.create", with("name", name), answer);
}
void apply(int64_t legionId, const Answer& answer) { setApplication("Legion.apply", legionId, answer); }
void applyCancel(int64_t legionId, const Answer& answer) { setApplication("Legion.apply_cancel", legionId, answer); }

void getMemberList(const Answer& answer) {
  Http::ask("Legion.member_list", empty(), into(&LegionModel::initMemberList), answer,
            {.essentials = {"list"}, .isShared = true});
}
void getApplyList(const Answer& answer) {
  // The id is read when the request is made, so the player's membership must be in the model by
  // then.
  Http::ask("Legion.apply_list", with("id", clan().commander.legion_id), into(&LegionModel::initApplyList), answer,
            {.isShared = true});
}
void applyAgree(int64_t kid, const Answer& answer) {
  Http::send(
      "Legion.apply_agree", with("id", kid), [kid](const Value&) { clan().removeApplyData(kid); }, answer);
}
void applyRefuse(int64_t kid, const Answer& answer) {
  Http::send(
      "Legion.apply_refuse", with("id", kid), [kid](const Value&) { clan().removeApplyData(kid); }, answer);
}
void applyRefuseAuto(const Answer& answer) {
  Http::send(
      "Legion.apply_refuse_auto", empty(), [](const Value&) { clan().clearApplist(); }, answer);
}
void changeJob(int64_t kid, const char* job, const Answer& answer) {
  actOnMembers("Legion.change_job", Value::record({{"id", kid}, {"job", job}}), answer);
}
void setNotice(const std::string& notice, const Answer& answer) {
  // Stores the text that was sent, not one from the reply, so the notice on display is what the
  // player typed.
  Http::send(
      "Legion.set_notice", with("notice", notice), [notice](const Value&) { clan().hisLegion.notice = notice; },
      answer);
}
void kick(int64_t kid, const Answer& answer) {
  Http::send(
      "Legion.kick", with("id", kid), [kid](const Value&) { clan().removeMemberEntity(kid); }, answer);
}
void postPk(const Answer& answer) { actOnMembers("Legion.pk_shengzhi", empty(), answer); }
void leave(const Answer& answer) {
  // This reply is read as a page of clans. The page goes in before the membership is cleared, so
  // whatever reacts to the loss of the clan already finds the new list.
  Http::send(
      "Legion.leave", empty(), [](const Value& reply) { clan().initLegionList(reply), becomeClanless(); }, answer);
}
void dismissLegion(const Answer& answer) {
  Http::send(
      "Legion.dismiss", empty(), [](const Value&) { becomeClanless(); }, answer);
}

void getSkillMain(const Answer& answer) {
  Http::ask(
      "Legion.skill_main", empty(), [](const Value& reply) { clan().skillLevels = reply["skill_list"]; }, answer);
}

void getFarmMain(const Answer& answer) {
  Http::ask("Legion.farm_main", empty(), into(&LegionModel::initFarmData), answer, {.isShared = true});
}
void getFarmGet(int64_t tag, const Answer& answer) {
  // Answered in the same form as `farm_main`, so the harvests left and the messages come from the
  // server and aren't counted here.
  Http::send("Legion.farm_get", with("id", tag), into(&LegionModel::initFarmData), answer);
}

void getDiceMain(const Answer& answer) {
  Http::ask("Legion.dice_main", {}, into(&LegionModel::initDiceData), answer, {.isShared = true});
}
void getDiceBegin(const Answer& answer) {
  Http::send("Legion.dice_begin", empty(), into(&LegionModel::initDiceData), answer, {.essentials = {"rand_ret"}});
}
void getDiceAward(size_t prize, const Answer& answer) {
  const auto markClaimed = [prize] { clan().updateDiceAward(prize); };
  // The prize for the rank must branch off here: `diceAward` has entries 0 and 1 only, and
  // `kRankPrize` is 2, so the line below would read past its end.
  if (prize == LegionModel::kRankPrize) return claim("Legion.dice_rank_award", empty(), markClaimed, answer);
  // The server knows a milestone by its score, not by its index: for prize 1 the request carries
  // the score of `diceAward[1]`.
  claim("Legion.dice_award", with("score", clan().diceAward[prize].score), markClaimed, answer);
}

void getBankMain(const Answer& answer) {
  Http::ask("Legion.bank_main", {}, into(&LegionModel::updateBankData), answer, {.isShared = true});
}
void getBankGiving(int type, const Answer& answer) {
  Http::send("Legion.bank_giving", with("type", type), into(&LegionModel::updateBankData), answer);
}
void getBankAward(const Answer& answer) {
  // The vault isn't asked for again after the claim; this flag alone records that today's salary
  // has been taken.
  claim(
      "Legion.bank_award", empty(), [] { clan().commander.has_get_salay = true; }, answer);
}

void getPartyMain(const Answer& answer) {
  Http::ask("Legion.party_main", empty(), into(&LegionModel::updatePartyData), answer, {.isShared = true});
}
void createParty(int64_t tag, const Answer& answer) {
  // The kind of banquet is kept with the callback, because the model needs it in addition to the
  // reply.
  Http::send(
      "Legion.party_create", with("id", tag), [tag](const Value& reply) { clan().updatePartyForCreate(tag, reply); },
      answer);
}
void cancelParty(const Answer& answer) { actOnParties("Legion.party_cancel", empty(), answer); }
void joinParty(const Value& masterId, const Answer& answer) {
  Http::send("Legion.party_join", with("id", masterId), into(&LegionModel::updatePartyForJoin), answer);
}
void outParty(const Answer& answer) { actOnParties("Legion.party_out", empty(), answer); }
void beginParty(int type, const Answer& answer) { actOnParties("Legion.party_begin", with("type", type), answer); }

}  // namespace legion::LegionService
