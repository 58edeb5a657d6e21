/*
 * Lists the game servers and lets a player into one of them. Both requests have provenAccount
 * settle whose login it is; getServer then names the servers where that account plays, and logIn
 * finds or enlists its commander on the chosen one. Every server has the same host and port, so it
 * is the `server` field in a commander's record that keeps them apart.
 */
#include "standin/entrance/Servers.h"

#include <algorithm>

#include "rules/ErrorCode.h"
#include "standin/entrance/Accounts.h"
#include "standin/reminder/Messages.h"

namespace entrance {
namespace {
// The client gets these numbers as `full`, so their order and the start at 1 must stay.
enum Status { Soon = 1, New, Hot, Closed };
struct Place {  // a game server, as players see it; its id is its number in this list
  Status status;
  const char *english, *chinese;
};
// Commanders' records keep a place's number, so a new place belongs at the end: one put in between
// would move the commanders of all later places to another server.
constexpr Place kPlaces[] = {
    {Hot, "First Light", "第一缕曙光"},  {Hot, "Iron Harvest", "钢铁丰收"}, {Closed, "Long Winter", "漫长冬季"},
    {Hot, "River Crossing", "强渡大河"}, {New, "Thunder Road", "雷霆之路"}, {Soon, "Last Bridge", "最后的桥"},
};

Value describe(const Game& game, int64_t number) {
  // `number` counts from 1 and must lie within the list; nothing checks it here.
  const Place& place = kPlaces[number - 1];
  // Start times lie a week apart and are reckoned from now: with six places, number 6 starts now
  // and number 1 started five weeks ago.
  return Value::record({{"index", number},
                        {"name", game.say(place.english, place.chinese)},
                        {"s_name", game.say("S" + std::to_string(number), std::to_string(number) + "服")},
                        {"start_t", worldTime() + (number - int64_t(std::size(kPlaces))) * kWeek},
                        {"full", int(place.status)},
                        {"socket_host", "127.0.0.1"},
                        {"socket_port", game.server.port()}});
}

Value refuseAsLapsed(const Game& game) {
  return game.refuse(ErrorCode::LOGIN_LAPSED, "Please log in again.", "请重新登录。");
}

// The servers on which the account has a commander, the one last played on first.
Value serversOf(const World& world, const std::string& account) {
  // The login number comes first in each pair, so that sorting by it puts the latest on top: login
  // 7 on server 2 and login 9 on server 4 give 4, 2.
  std::vector<std::pair<int64_t, int64_t>> logins;
  for (const auto& [id, commander] : world.commanders)
    if (commander["account"].text() == account)
      logins.push_back({commander["login"].whole(), commander["server"].whole()});
  std::ranges::sort(logins, std::greater());
  Value servers = Value::list();
  for (const auto& [login, server] : logins) servers.add(server);
  return servers;
}

Commander& commanderOf(Game& game, const std::string& account, int64_t server) {
  for (auto& [id, commander] : game.world.commanders)
    if (commander["account"].text() == account && commander["server"].whole() == server) return commander;
  // This is the account's first login here. The account is noted in the new record, or the next
  // login wouldn't find him and would enlist another.
  Commander& commander = game.enlist("", server);
  commander["account"] = account;
  commander["baseinfo"]["uid"] = Value(account).whole();
  return commander;
}
}  // namespace

Value getServer(Game& game, const Value& request) {
  const Value& p = request["p"];
  Value reply = Value::record({{"list", Value::list()}, {"last", Value::list()}});
  // Counts down, so the newest server heads the list.
  for (int64_t number = std::size(kPlaces); number > 0; --number) reply["list"].add(describe(game, number));
  if (p["uid"].text("0") == "0") return reply;  // a player may see the list before he logs in
  const std::string account = provenAccount(game, p);
  if (account.empty()) return refuseAsLapsed(game);
  reply["userinfo"] = Value::record({{"uid", p["uid"]}, {"nickname", nicknameOf(game, account)}});
  reply["last"] = serversOf(game.world, account);
  return reply;
}

Value logIn(Game& game, const Value& request) {
  const std::string account = provenAccount(game, request["p"]);
  if (account.empty()) return refuseAsLapsed(game);
  const int64_t server = request["p"]["s"].whole();
  // This check must come before the number is used as an index into kPlaces.
  if (server < 1 || server > int64_t(std::size(kPlaces)))
    return game.refuse("There is no such server.", "该服务器不存在。");
  const Status status = kPlaces[server - 1].status;
  if (status == Soon) return game.refuse("This server opens soon.", "该服务器即将开放。");
  if (status == Closed) return game.refuse("This server is under maintenance.", "该服务器正在维护。");

  const Commander* latest = game.world.latest();
  // A running number for the whole world, not a time: after login 41 comes 42, on whichever
  // server. serversOf sorts by it.
  const int64_t login = latest ? (*latest)["login"].whole() + 1 : 1;
  Commander& commander = commanderOf(game, account, server);
  commander["login"] = login;
  const std::string edition = editionOf(request["p"]);
  commander["client"] = Value::record({{"channel", request["p"]["channel"]},
                                       {"edition", game.isFromDevelopers() ? "develop" : edition},
                                       {"language", game.language()}});
  commander.logIn();
  commander.did(Deed::kLoggedIn);
  game.reckon(commander);
  commander.news = {};  // not needed, for the reply tells his whole state
  const int64_t risen = commander.untoldLevels();
  Value main = game.record("main", commander);
  // The news was emptied above, so this adds only what has come up since then.
  commander.tellNews(main);
  return Value::record({{"isChecking", game.world.shared["review"].flag()},
                        {"cid", commander.cid},
                        {"sign", commander.sign},
                        {"main", main},
                        {"user_exp", Value::record({{"upgrade_level", risen}})},
                        {"redpoint", reminder::waitingMessages(commander)}});
}

}  // namespace entrance
