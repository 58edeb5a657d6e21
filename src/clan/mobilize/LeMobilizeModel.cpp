/*
 * Keeps the clan's mobilizations and the player's offers, and decides which of them he may found
 * or join. A full reply replaces both lists, while the updates for founding, joining and
 * collecting change single entries without asking for the list again. The rules compare
 * mobilizations by the type in their table row, so each id in the lists needs such a row. Several
 * methods count on the order that sort() gives.
 */
#include "mobilize/LeMobilizeModel.h"

#include <algorithm>

#include "core/Config.h"
#include "core/InternationalUtil.h"
#include "player/UserInfoModel.h"

namespace mobilize {

using enum LeMobilizeEntity::Status;

namespace {
constexpr int kOpeningRow = 7;

// The money grows with the commander's level, the experience doesn't: 200 per level at level 30
// gives 6000.
Prize prizeOf(const Value& moneyPerLevel, const Value& experience) {
  return {InternationalUtil::getResNumString(player::commander().level() * moneyPerLevel.whole()), experience.whole()};
}

bool isSameType(int64_t id, int64_t other) { return getConfigById(id)["type"] == getConfigById(other)["type"]; }
}  // namespace

const Value& getConfigById(int64_t id) { return config("legion_sport")[id]; }
int64_t getMobiOpenLevel() { return config("legion_open_gongneng")[kOpeningRow]["open_level"].whole(); }

Prize foundersPrize(const Value& row) { return prizeOf(row["create_money"], row["create_legion_exp"]); }
Prize respondersPrize(const Value& row) { return prizeOf(row["join_money"], row["join_legion_exp"]); }

void LeMobilizeModel::init(const Value& reply) {
  mobiList.clear();
  for (const auto& [uid, record] : reply["list"].fields()) {
    // The status later serves as an index for button captions, so it is kept within 0 to 2: a 7
    // becomes PrizeReady.
    const int64_t status = std::clamp<int64_t>(record["status"].whole(), CanRespond, PrizeReady);
    const LeMobilizeEntity entity{.unique_id = uid,
                                  .id = record["id"].whole(),
                                  .user_id = record["user_id"].whole(),
                                  .name = record["name"].text(),
                                  .headicon = record["headicon"].text(),
                                  .num = record["num"].whole(),
                                  .status = LeMobilizeEntity::Status(status)};
    if (entity.row().exists()) mobiList.push_back(entity);
  }
  sort();
  updateInitiate(reply);
}

void LeMobilizeModel::updateInitiate(const Value& reply) {
  // The old value is the fallback for a reply without this field.
  is_free = reply["is_free"].flag(is_free);
  initiate.clear();
  for (const Value& id : reply["initiate"].items())
    if (getConfigById(id.whole()).exists()) initiate.push_back(id.whole());
}

void LeMobilizeModel::updateForCreate(int64_t id) {
  const auto& he = player::commander();
  // Goes to the front without a sort, so that the player sees it first. The next sort moves it to
  // its rank.
  mobiList.insert(
      mobiList.begin(),
      {.unique_id = "0", .id = id, .user_id = he.kid, .name = he.name, .headicon = he.headicon, .status = TakesPart});
}

void LeMobilizeModel::updateForJoin(const std::string& uid) {
  for (LeMobilizeEntity& entity : mobiList)
    if (entity.unique_id == uid) entity.status = TakesPart;
  sort();
}

void LeMobilizeModel::removeOneMobi(const std::string& uid) {
  const auto collected = std::ranges::find(mobiList, uid, &LeMobilizeEntity::unique_id);
  if (collected != mobiList.end()) mobiList.erase(collected);
}

// Taking part in a running mobilization of this type rules out both founding and joining.
// Otherwise the first unfinished one of the type decides, which by the sort order has the highest
// quality. Against a running quality 3, an offer of quality 4 can be founded, but one of quality 3
// gives ONLY_JOIN.
LeMobilizeModel::Leave LeMobilizeModel::getCreateStatus(int64_t id) const {
  if (getJoinStatus(id) == NOT_CREATE_JOIN) return NOT_CREATE_JOIN;
  for (const LeMobilizeEntity& entity : mobiList)
    if (entity.status != PrizeReady && isSameType(entity.id, id))
      return getConfigById(id)["quality"].whole() > entity.quality() ? CAN_CREATE_JOIN : ONLY_JOIN;
  return CAN_CREATE_JOIN;
}

LeMobilizeModel::Leave LeMobilizeModel::getJoinStatus(int64_t id) const {
  // One whose prize is ready no longer engages the player, so it doesn't block others of its type.
  const auto engagesHim = [id](const LeMobilizeEntity& entity) { return entity.isJoin() && isSameType(entity.id, id); };
  return std::ranges::any_of(mobiList, engagesHim) ? NOT_CREATE_JOIN : ONLY_JOIN;
}

bool LeMobilizeModel::hasRefreshTips() const {
  return std::ranges::any_of(initiate,
                             [](int64_t id) { return getConfigById(id)["quality"].whole() >= REFRESH_TIPS_QUALITY; });
}

void LeMobilizeModel::sort() {
  // Higher status comes first, then higher quality: a ready prize of quality 1 stands above an
  // open one of quality 5. Equal entries keep their order.
  std::ranges::stable_sort(mobiList, std::greater(),
                           [](const LeMobilizeEntity& entity) { return std::pair(entity.status, entity.quality()); });
}

}  // namespace mobilize
