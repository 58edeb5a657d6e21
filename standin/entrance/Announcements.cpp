#include "standin/entrance/Announcements.h"

#include <ctime>

namespace entrance {
namespace {
std::string dateOf(std::time_t time) {
  char date[16];
  std::strftime(date, sizeof date, "%Y-%m-%d", std::localtime(&time));
  return date;
}

Value notices(const Game& game) {
  return Value::list({Value::record({
      {"title", game.say("Welcome, Commander", "欢迎您，指挥官")},
      {"content", game.say("All fronts report in. Your garage is waiting.", "各条战线均已待命。您的车库已准备就绪。")},
      {"inscribe", game.say("Headquarters", "总部")},
      {"create_time", dateOf(worldTime())},
  })});
}
}  // namespace

void installAnnouncements(Game& game) {
  game.onMethod("system.getAnnounce", [&game](const Value&) {
    // While the world has no players, there are no notices: a new player goes straight into the game.
    return Value::record({{"isChecking", game.world.shared["review"].flag()},
                          {"announce", game.world.latest() ? notices(game) : Value::list()}});
  });
  game.onMethod("Announcement.getList", [&game](Commander&, const Value&) {
    return Value::record({{"list", notices(game)}});
  });
}

}  // namespace entrance
