/*
 * Turns the server's replies into the ladder and the player's standing, and maps a rank to its
 * reward band. Each request hands its reply to ArenaModel: a list or a fight replaces everything
 * through init, while a purchase or an opened box changes just the standing. The rank itself is
 * stored with the red dots, so rank() and updateStanding both go through RedDotModel.
 */
#include "arena/ArenaModel.h"

#include "award/AwardCommand.h"
#include "core/Config.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"
#include "reddot/RedDotModel.h"
#include "rules/Ranks.h"
#include "rules/modules/Front.h"

namespace arena {
using reddot::RedDotModel;

namespace {
constexpr TextId kBeforePlace = 46008_text, kAfterPlace = 50012_text;
constexpr int64_t kHighestComputerId = 10000;

std::vector<Entity> entitiesOf(const Value& rows) {
  std::vector<Entity> entities;
  for (const Value& row : rows.items()) entities.emplace_back(row);
  return entities;
}
}  // namespace

// The icon is built from the member rank, so rank must stay declared before icon. On the podium,
// rank 2 gives JJC_13.png; other ranks share JJC_4.png.
Entity::Entity(const Value& row)
    : kid(row["kid"].whole()),
      rank(row["rank"].whole()),
      level(row["level"].whole()),
      fight_power(row["fight_power"].whole()),
      nickname(row["nickname"].text()),
      icon(fillIn("Resources/arena/JJC_%d.png", isOnPodium(rank) ? 11 + rank : 4)) {
  for (const Value& record : row["formation"].items()) {
    const auto tank = std::make_shared<tank::OtherTankEntity>(
        record, kid <= kHighestComputerId ? MonsterType::ARENA : MonsterType::TANK);
    // Tanks without a config row are left out, so a formation can be shorter than the list in the
    // reply.
    if (tank->tankConfig().exists()) formation.push_back(tank);
  }
}

void ArenaModel::init(const Value& data) {
  updateStanding(data["my_arena"]);
  challengeList = entitiesOf(data["arena"]);
  rankList = entitiesOf(data["rank"]);
  // The new list may not contain the player, and an old index would then point at somebody else.
  myChallengeIdx.reset();
  for (int i = 0; i < int(challengeList.size()); ++i)
    if (challengeList[i].kid == player::commander().kid()) myChallengeIdx = i;
}

void ArenaModel::updateStanding(const Value& my_arena) {
  const auto take = [&](const char* field, int64_t& own) { own = int32_t(my_arena[field].whole(own)); };
  take("max_rank", max_rank);
  take("challenge_times", challenge_times);
  take("buy_times", buy_times);
  take("win_times", win_times);
  take("is_draw_award", is_draw_award);
  model<RedDotModel>().correct("arena_rank", my_arena["rank"].whole(rank()));
  // Must follow the lines above, because boxWaits reads the win_times and is_draw_award just
  // taken.
  model<RedDotModel>().correct(ModuleType::ARENA, int(boxWaits()));
}

int64_t ArenaModel::rank() const { return model<RedDotModel>().count("arena_rank"); }

Value bandOf(int64_t rank) {
  const Value& bands = config("arena_daily_award");
  const Value band = rowOfRank(bands, rank, RankBand::kOfArena);
  // A rank that no band covers gets the last row. Rows count from 1, so with 10 rows that is
  // bands[10].
  return band.exists() ? band : bands[int64_t(bands.size())];
}

std::string rangeOf(const Value& band) {
  // A band of one rank shows that number alone, and an endless one ends in "~...".
  const RankBand ranks(band, RankBand::kOfArena);
  const std::string end = ranks.isEndless()           ? "~..."
                          : ranks.last == ranks.first ? ""
                                                      : "~" + std::to_string(ranks.last);
  return text(kBeforePlace) + std::to_string(ranks.first) + end + text(kAfterPlace);
}

void ArenaService::getList(Answer answer) {
  Http::ask("arena.getList", {}, [](const Value& reply) { model<ArenaModel>().init(reply); }, answer,
            {.essentials = {"my_arena"}, .isShared = true});
}

void ArenaService::attack(int64_t rank, Answer answer) {
  // The reply carries the whole ladder under "list", so the player's rank may change here; a
  // caller that wants to compare must note the old one before.
  Http::send("arena.attack", Value::record({{"rank", rank}}),
             [](const Value& reply) { model<ArenaModel>().init(reply["list"]); }, answer,
             {.essentials = {"list", "fight_result"}});
}

void ArenaService::buy(Answer answer) {
  Http::send(
      "arena.buy", Value::record(), [](const Value& reply) { model<ArenaModel>().updateStanding(reply); }, answer);
}

void ArenaService::drawAward(Answer answer) {
  const auto take = [](const Value& reply) {
    model<ArenaModel>().updateStanding(reply);
    award::AwardCommand::add(reply["award"]);
  };
  Http::send("arena.drawAward", Value::record(), take, answer);
}

}  // namespace arena
