// Levers are commands by which tests change what happens next. Those in this file belong to no feature: they move the
// world's time, let players act, and give them things.
#include "standin/Game.h"
#include "standin/Tables.h"

namespace {
using Words = Game::Words;

// The clock belongs to the whole world, so these handlers take the words and no commander.
void installTime(Game& game) {
  game.onLever("pass SECONDS", "moves the world's time on", [](const Words& words) {
    moveWorldTime(Value(words[0]).whole());
    return true;
  });
  game.onLever("midnight SECONDS", "moves the world's time on, to so many seconds before the next midnight",
               [](const Words& words) {
                 // With 1000 seconds left until midnight, `midnight 60` moves the time on by 940.
                 // With 30 left the difference would be -30; it becomes 0, so that this lever
                 // doesn't turn the time back.
                 const int64_t left = midnightOf(today() + 1) - worldTime();
                 moveWorldTime(std::max<int64_t>(left - Value(words[0]).whole(), 0));
                 return true;
               });
  game.onLever("clock [SECONDS]",
               "the world's time stands there (since 1970), or is told; a drive sees to it by itself",
               [](const Words& words) {
                 // Without a word the clock is just read. Either way the answer tells the time
                 // that holds afterwards.
                 if (!words[0].empty()) setWorldTime(Value(words[0]).whole());
                 return Game::Pulled(true, std::to_string(worldTime()));
               });
}

// Runs a method as if this commander had called it. An empty text stands for a record without
// parameters; a text that doesn't parse, or that holds something other than a record, fails before
// the game is called. The lever also fails when the method refuses, but then the whole reply is
// told, so a test can read the reason.
Game::Pulled callAs(Commander& commander, Game& game, const std::string& method, const std::string& json) {
  const auto p = json.empty() ? Value::record() : Value::parse(json);
  if (!p || !p->isRecord()) return {false, "the parameters are a JSON record"};
  const Value reply = game.call(commander, method, *p);
  return {!isRefusal(reply), reply.json()};
}

void installPlayers(Game& game) {
  game.onLever(
      "newcomer WHAT HOW",
      "how commanders made from now on begin: `level 30`, `guide off`; `investments off`: without technology, crews, "
      "and stars",
      [&game](const Words& words) {
        const std::string &what = words[0], &how = words[1];
        // A level is accepted if the table `level` has a row for it. Whatever fits none of the
        // branches, such as `guide maybe`, changes nothing and fails the lever.
        if (what == "guide" && (how == "on" || how == "off"))
          game.newcomers.isGuided = how == "on";
        else if (what == "investments" && (how == "on" || how == "off"))
          game.newcomers.hasInvested = how == "on";
        else if (what == "level" && table("level")[how].exists())
          game.newcomers.level = Value(how).whole();
        else
          return false;
        return true;
      });
  game.onLever("as NAME METHOD [JSON]", "another player calls a method; he is a newcomer when first named",
               [&game](const Words& words) -> Game::Pulled {
                 const Commander* player = game.world.latest();
                 Commander* other = game.world.named(words[0]);
                 // The pointers are compared, not the names. If nobody bears the name, `other` is
                 // null and the call goes on to the enlisting below.
                 if (other && other == player) return {false, "he is the player himself"};
                 // The newcomer joins the server of the latest player, or server 1 if there is no
                 // player yet.
                 if (!other) other = &game.enlist(words[0], player ? (*player)["server"].whole() : 1);
                 return callAs(*other, game, words[1], words[2]);
               });
  game.onLever(
      "elsewhere METHOD [JSON]", "he calls a method on a second device, which this one isn't told",
      [&game](Commander& commander, const Words& words) { return callAs(commander, game, words[0], words[1]); });
}

// Unlike the levers for time, these work on a commander, whom the handler gets along with the
// words.
void installGifts(Game& game) {
  game.onLever("grant WHAT COUNT", "a currency: `diamonds 500`, `energy -20`; the others by their names in `resource`",
               [](Commander& commander, const Words& words) {
                 const int currency = currencyNamed(words[0]);
                 // A name that gives 0 is no currency: nothing is received, and the lever fails.
                 if (currency) commander.receive(currency, 0, Value(words[1]).whole());
                 return currency != 0;
               });
  game.onLever("has WHAT COUNT", "fails unless he has just so much of that currency",
               [](Commander& commander, const Words& words) -> Game::Pulled {
                 const int currency = currencyNamed(words[0]);
                 if (!currency) return false;
                 const int64_t count = commander.balance(currency);
                 // The real count is told on failure too, so a test that expected 500 sees at once
                 // that he has 480.
                 return {count == Value(words[1]).whole(), "he has " + std::to_string(count)};
               });
  game.onLever("award TYPE ID COUNT",
               "any award, by its code in rules/AwardType.h; the next reply with awards names it",
               [](Commander& commander, const Words& words) {
                 const Value received =
                     commander.receive(int(Value(words[0]).whole()), Value(words[1]).whole(), Value(words[2]).whole());
                 // One pull can leave several entries in `gifts`, for pieces are told one by one.
                 // If nothing was received the list is empty, and the lever fails.
                 for (const Value& gift : received.items()) commander.gifts.add(gift);
                 return received.size() > 0;
               });
  game.onLever("level NUMBER", "he is of this level without having risen; positions open at his next login",
               [](Commander& commander, const Words& words) {
                 const int64_t level = Value(words[0]).whole();
                 commander["baseinfo"]["level"] = level;
                 commander["baseinfo"]["exp"] = 0;
                 // Set together with the level, so that whoever compares the two finds no
                 // difference.
                 commander["told level"] = level;
                 return table("level")[level].exists();
               });
  game.onLever("experience COUNT", "with the levels that he rises by it", [](Commander& commander, const Words& words) {
    // Goes through `learn` instead of writing `exp`, as the lever `level` does, because the rises
    // have to happen here.
    commander.learn(Value(words[0]).whole());
    return true;
  });
}
}  // namespace

void Game::installLevers() {
  // The help is put together when the lever is pulled, not now, so it can also tell levers that
  // are registered later.
  onLever("help", "tells all levers", [this](const Words&) { return Pulled(true, leverHelp()); });
  installTime(*this);
  installPlayers(*this);
  installGifts(*this);
}
