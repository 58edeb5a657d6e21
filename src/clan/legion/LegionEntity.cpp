/*
 * Reads clans and members from the server's data and turns their numbers into the texts and
 * pictures that the views show. Both update() functions merge: a field that the data leaves out,
 * or gives as false, mostly keeps its old value, so partial replies can be applied one after
 * another. Names of posts, experience per level and prizes come from the config tables.
 */
#include "legion/LegionEntity.h"

#include <algorithm>

#include "core/Config.h"
#include "core/InternationalUtil.h"
#include "core/NumberUtil.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"
#include "player/UserResUtil.h"
#include "rules/Ranks.h"

namespace legion {

namespace {
constexpr TextId kUsualNotice = 53022_text, kPlaceOfClan = 53023_text, kAgo = 50039_text, kJustNow = 50040_text;

// The server's false counts as "not told", like a missing field, so it can't overwrite a number or
// a text.
bool tells(const Value& field) { return field.exists() && field != Value(false); }
void take(int64_t& number, const Value& field) {
  if (tells(field)) number = field.whole();
}
void take(std::string& words, const Value& field) {
  if (tells(field)) words = field.text();
}
// A level for which the table asks no experience gives 0. The callers test for that before
// dividing and then show 100 percent and no figures.
int64_t expOfLevel(int64_t level) { return config("legion_level")[level]["exp"].whole(); }
}  // namespace

LegionEntity::LegionEntity(const Value& data) { update(data); }

void LegionEntity::update(const Value& data) {
  take(id, data["id"]), take(name, data["name"]), take(notice, data["notice"]), take(create_t, data["create_t"]);
  take(level, data["level"]), take(exp, data["exp"]), take(rank, data["rank"]);
  take(boss_kid, data["boss_kid"]), take(boss_name, data["boss_name"]);
  take(user_count, data["user_count"]), take(user_max, data["user_max"]);
  // Only ever sets the mark, so a reply that doesn't mention the application can't remove it.
  // LegionModel::updateApplyList() is what takes it back.
  is_apply |= data["is_apply"].flag();
}

std::string LegionEntity::getNotice() const { return notice.empty() ? text(kUsualNotice) : notice; }
// The factor 100.0 keeps the division from being cut to whole numbers: 150 of 400 gives 37.5.
double LegionEntity::getExpPerNum() const { return expOfLevel(level) ? 100.0 * exp / expOfLevel(level) : 100; }
std::string LegionEntity::getExpPerDesc() const {
  return expOfLevel(level) ? fillIn("%d/%d", exp, expOfLevel(level)) : "";
}
std::string LegionEntity::getCountDesc() const { return fillIn("%d/%d", user_count, user_max); }
std::string LegionEntity::getRankIcon() const {
  // All ranks off the podium share picture 4; getRankDesc() then gives the number in words.
  return fillIn("legion/res/basic/q%d.png", isOnPodium(rank) ? rank : 4);
}
std::string LegionEntity::getRankDesc() const { return isOnPodium(rank) ? "" : text(kPlaceOfClan, rank); }

// Name, level, picture, status and last login are read only here. update() leaves them alone, so
// they change only when a new entity is built.
LegionUserEntity::LegionUserEntity(const Value& data)
    : kid(data["kid"].whole()),
      level(data["level"].whole()),
      t(data["last_login_t"].whole(data["t"].whole())),
      status(data["status"].whole()),
      name(data["name"].text()),
      headicon(data["headicon"].text("head_1")) {
  update(data);
}

void LegionUserEntity::update(const Value& data) {
  take(legion_id, data["legion_id"]), take(contribution, data["contribution"]), take(user_score, data["user_score"]);
  // A post of 0 or less is no row of the table of posts, so such a member counts as a private.
  if (user_score <= 0) user_score = Legion::kPrivate;
  // Unlike take(), this lets an explicit false through, so the mark can be cleared again.
  has_get_salay = data["is_have_get_award"].flag(has_get_salay);
}

std::string LegionUserEntity::getContributionStr() const { return InternationalUtil::getResNumString(contribution); }
std::string LegionUserEntity::getHeadIcon() const { return player::getRoleIconByHeadType(headicon); }
std::string LegionUserEntity::getLastSeen() const {
  // Up to 60 seconds count as just now; from 61 on the time is given in its largest unit only.
  return t > 60 ? text(kAgo, NumberUtil::secondsToTimeStr(t, NumberUtil::LargestUnit)) : text(kJustNow);
}
std::string LegionUserEntity::getPostName() const { return postName(user_score); }
std::string LegionUserEntity::getNextPostName() const { return postName(user_score - 1); }
// Asks the row of the post above, one number lower, because it is that post which can or can't be
// challenged.
bool LegionUserEntity::isCanPk() const { return config("legion_user_score")[user_score - 1]["is_can_pk"].flag(); }
bool LegionUserEntity::isPartyMaster() const { return party_master_id == player::commander().kid; }

void LegionUserEntity::updataDiceData(const Value& data) {
  take(d_use_times, data["use_times"]), take(d_my_score, data["my_score"]), take(d_my_rank, data["my_rank"]);
  take(d_ago_score, data["ago_score"]), take(d_ago_rank, data["ago_rank"]);
  d_ago_rank_award = data["ago_rank_award"].flag(d_ago_rank_award);
}

std::string postName(int64_t post) {
  const Value& posts = config("legion_user_score");
  // A number without a row falls back to the private's name, so callers may pass a post that
  // doesn't exist, such as the one above the highest.
  return tableText(posts[posts[post].exists() ? post : Legion::kPrivate], "name");
}

int64_t dicePrizeOf(int64_t rank) { return config("legion_dice_rank_award")[rank]["num"].whole(); }

}  // namespace legion
