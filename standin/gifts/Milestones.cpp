// Events whose table rows are reached one after the other, and claimed once each: the gifts for coming each day, and
// the race through the campaign.
#include <algorithm>

#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/campaign/Campaign.h"
#include "standin/gifts/Gifts.h"

namespace gifts {
using namespace events;
using namespace ModuleType;

namespace {
using enum RewardStatus;

struct Ladder {
  const char *name, *rows;
  int64_t (*reached)(Commander&, const Run&);  // how far the commander has come
  const char* target = "id";                   // the column that tells how far he must come for a row

  Value claimed(const Commander& commander) const {
    const Value& ids = commander["events"][name]["claimed"];
    return ids.exists() ? ids : Value::list();
  }
  bool hasRowsLeft(const Commander& commander) const { return claimed(commander).size() < table(rows).size(); }

  RewardStatus statusOf(Commander& commander, const Run& run, const Value& row) const {
    const bool isClaimed = std::ranges::count(claimed(commander).items(), row["id"]) > 0;
    return rewardStatus(reached(commander, run) >= row[target].whole(), isClaimed);
  }

  Value statuses(Commander& commander, const Run& run) const {
    Value list = Value::list();
    for (size_t id = 1; id <= table(rows).size(); ++id)
      list.add(int(statusOf(commander, run, table(rows)[std::to_string(id)])));
    return list;
  }

  Value claim(const Game& game, Commander& commander, const Run& run, const Value& id) const {
    const Value& row = table(rows)[id.text()];
    const RewardStatus status = row.exists() ? statusOf(commander, run, row) : Unreached;
    if (status != Claimable) return refuseClaim(game, status);
    commander["events"][name]["claimed"].add(row["id"]);
    return Value::record({{"award", commander.receive(row["award"])}});
  }

  Value unclaimed(Commander& commander, const Run& run) const {
    Value awards = Value::list();
    for (const auto& [id, row] : table(rows).fields()) {
      if (statusOf(commander, run, row) != Claimable) continue;
      commander["events"][name]["claimed"].add(row["id"]);
      for (const Value& award : row["award"].items()) awards.add(award);
    }
    return awards;
  }

  // The event of this ladder. Callers add `info`, what its screen shows, for that is different for each ladder. Awards
  // that aren't claimed in time are only mailed if the caller adds `unclaimed`: a gift that costs nothing but a visit
  // may lapse.
  Event event(const Game& game, Season season) const {
    return {.season = season,
            .isListed = [*this](Commander& commander, const Run&) { return hasRowsLeft(commander); },
            .mark =
                [*this](Commander& commander, const Run& run) {
                  return redIf(std::ranges::count(statuses(commander, run).items(), Value(int(Claimable))) > 0);
                },
            .claim = [*this, &game](Commander& commander, const Run& run,
                                    const Value& p) { return claim(game, commander, run, p["id"]); },
            .taken = [*this](const Commander& commander) { return takenOnce(claimed(commander)); }};
  }
};

int64_t dayOfRun(Commander&, const Run& run) { return today() - dayOf(run.start) + 1; }

// The days of the run on which the commander was here. Today counts as soon as he asks, even if he has played through
// midnight and so hasn't logged in today.
int64_t loginDays(Commander& commander, const Run&) { return daysPresent(commander, LOGIN_GIFT); }

int64_t checkpointsWon(Commander& commander, const Run&) { return campaign::checkpointsWon(commander); }

constexpr Ladder kLogin{LOGIN_GIFT, "seven_login_award", loginDays};
constexpr Ladder kOpenServer{OPEN_SERVER_GIFT_BAG, "open_server_gift_bag", dayOfRun};
constexpr Ladder kSpring{SPR_GIT, "spring_gift", dayOfRun};
constexpr Ladder kRacing{HEROIC_RACING, "heroic_racing", checkpointsWon, "checkpoint_id"};

// An event of gifts for days, whose `info` and replies to claims list the status of every day.
Event dayGifts(const Game& game, const Ladder& days, Season season) {
  Event event = days.event(game, season);
  event.info = [days](Commander& commander, const Run& run) {
    return Value::record({{"extends_data", days.statuses(commander, run)}, {"showlist", table(days.rows)}});
  };
  event.claim = [days, &game](Commander& commander, const Run& run, const Value& p) {
    Value reply = days.claim(game, commander, run, p["id"]);
    if (!isRefusal(reply)) reply["activity_info"]["extends_data"] = days.statuses(commander, run);
    return reply;
  };
  return event;
}

RewardStatus finalPrizeStatus(const Commander& commander) {
  return rewardStatus(!kLogin.hasRowsLeft(commander), commander["events"][LOGIN_GIFT]["has final prize"].flag());
}
}  // namespace

void addLoginGift(Game& game) {
  const Event days = dayGifts(game, kLogin, {});
  Event event = days;
  event.isListed = [](Commander& commander, const Run&) { return finalPrizeStatus(commander) != Claimed; };
  event.mark = [days](Commander& commander, const Run& run) {
    return finalPrizeStatus(commander) == Claimable ? Mark::Red : days.mark(commander, run);
  };
  event.info = [days](Commander& commander, const Run& run) {
    Value info = days.info(commander, run);
    info["end_award"] = int(finalPrizeStatus(commander));
    return info;
  };
  event.taken = [days](const Commander& commander) {
    Value taken = days.taken(commander);
    taken["final prize"] = int(finalPrizeStatus(commander) == Claimed);
    return taken;
  };
  onEvent(game, LOGIN_GIFT, event);

  game.onDeed(Deed::kLoggedIn, [&game](Commander& commander, const Deed&) {
    if (runOf(game, commander, LOGIN_GIFT)) daysPresent(commander, LOGIN_GIFT);
  });
  game.onMethod("Activity.seven_day_end", [&game](Commander& commander, const Value&) {
    if (!runOf(game, commander, LOGIN_GIFT)) return refuseAsClosed(game, commander, LOGIN_GIFT);
    const RewardStatus status = finalPrizeStatus(commander);
    if (status != Claimable) return refuseClaim(game, status);
    commander["events"][LOGIN_GIFT]["has final prize"] = true;
    return Value::record({{"award", commander.receive(table("seven_day_end")[1]["award"])}});
  });
}

void addOpenServerGift(Game& game) { onEvent(game, OPEN_SERVER_GIFT_BAG, dayGifts(game, kOpenServer, {.days = 21})); }

void addSpringGift(Game& game) {
  Event event = kSpring.event(game, {.days = 10, .every = 365, .shift = 49});  // it begins early in February
  event.info = [](Commander& commander, const Run& run) {
    return Value::record({{"today", dayOfRun(commander, run)}, {"award_list", kSpring.claimed(commander)}});
  };
  onEvent(game, SPR_GIT, event);
}

void addRacing(Game& game) {
  Event event = kRacing.event(game, {.days = 28});
  event.list = List::Icons;
  event.unclaimed = [](Commander& commander, const Run& run) { return kRacing.unclaimed(commander, run); };
  event.info = [](Commander& commander, const Run& run) {
    Value info = Value::record({{"showlist", table(kRacing.rows)}, {"uptime", run.end}});
    for (const auto& [id, row] : table(kRacing.rows).fields())
      info["extends_data"][id] = int(kRacing.statusOf(commander, run, row));
    return info;
  };
  onEvent(game, HEROIC_RACING, event);
}

}  // namespace gifts
