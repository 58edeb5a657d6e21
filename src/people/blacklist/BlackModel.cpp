/*
 * Fetches the list of blocked players and changes it, through one request whose `type` tells what
 * to do. Each reply brings the list as it now stands, which replaces the model's and is announced
 * by an event.
 */
#include "blacklist/BlackModel.h"

#include <algorithm>

#include "core/EventUtil.h"
#include "core/TextUtil.h"

namespace blacklist {

namespace {
constexpr TextId kUnblocked = 90034_text, kBlocked = 90035_text;
// These values are sent to the server as `type`, so they must not be renumbered.
enum Act { Block = 100, Unblock = 200, Fetch = 300 };

void takeList(const Value& reply) {
  model<BlackModel>().init(reply["list"]);
  EventUtil::dispatch(EventUtil::GROUP_PURCHASE);
}

void change(Act act, int64_t kid, TextId words, Answer answer) {
  // The hint appears only once a reply has come and the new list is in place.
  const auto take = [words](const Value& reply) {
    takeList(reply);
    hint(text(words));
  };
  Http::send("user.blacklist", Value::record({{"uid", kid}, {"type", int(act)}}), take, std::move(answer));
}
}  // namespace

bool BlackModel::isBlocked(int64_t kid) const {
  return std::ranges::any_of(players_.items(), [kid](const Value& player) { return player["kid"].whole() == kid; });
}

void BlackModel::fetch(Answer answer) {
  Http::ask("user.blacklist", Value::record({{"type", int(Fetch)}}), takeList, std::move(answer));
}
void BlackModel::block(int64_t kid, Answer answer) { change(Block, kid, kBlocked, std::move(answer)); }
void BlackModel::unblock(int64_t kid, Answer answer) { change(Unblock, kid, kUnblocked, std::move(answer)); }

}  // namespace blacklist
