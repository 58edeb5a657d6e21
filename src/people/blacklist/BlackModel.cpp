#include "blacklist/BlackModel.h"

#include <algorithm>

#include "core/EventUtil.h"
#include "core/TextUtil.h"

namespace blacklist {

namespace {
constexpr TextId kUnblocked = 90034_text, kBlocked = 90035_text;
enum Act { Block = 100, Unblock = 200, Fetch = 300 };

void ask(Act act, const Value& kid, std::optional<TextId> words, Answer answer) {
  const auto take = [words](const Value& reply) {
    model<BlackModel>().init(reply["list"]);
    if (words) hint(text(*words));
    EventUtil::dispatch(EventUtil::GROUP_PURCHASE);
  };
  Http::send("user.blacklist", Value::record({{"uid", kid}, {"type", int(act)}}), take, std::move(answer));
}
}  // namespace

bool BlackModel::isBlocked(int64_t kid) const {
  return std::ranges::any_of(players_.items(), [kid](const Value& player) { return player["kid"].whole() == kid; });
}

void BlackModel::fetch(Answer answer) { ask(Fetch, {}, std::nullopt, std::move(answer)); }
void BlackModel::block(int64_t kid, Answer answer) { ask(Block, kid, kBlocked, std::move(answer)); }
void BlackModel::unblock(int64_t kid, Answer answer) { ask(Unblock, kid, kUnblocked, std::move(answer)); }

}  // namespace blacklist
