/*
 * Lets players write, read and like comments on kinds of tank. Comments lie in
 * world.shared["comments"], by kind and then by id, with the ids of those who like them in `fans`.
 * commentsOn sorts them for two uses: pageOf cuts pages from its list, and keep drops the last of
 * it when a kind has too many.
 */
#include "standin/achievement/Comments.h"

#include <algorithm>

#include "base/Text.h"
#include "standin/Tables.h"
#include "standin/achievement/Achievements.h"

namespace achievement {
namespace {
constexpr int64_t kLongest = 40;  // characters
// kKeptOfTank bounds what the saved world holds for a kind of tank; it makes at most ten pages.
constexpr int64_t kPage = 10, kKeptOfTank = 100, kMostADay = 20;

// The comments on a kind of tank: the most liked first, and of equally liked ones the newest first.
std::vector<Value> commentsOn(const World& world, int64_t kind) {
  std::vector<Value> comments;
  for (const auto& [id, comment] : world.shared["comments"][kind].fields()) comments.push_back(comment);
  // Pairs compare by likes first, then by id: (3, 12) comes before (3, 9), and that before (1,
  // 40). Ids grow with time, so the higher one is newer.
  std::ranges::sort(comments, std::greater(),
                    [](const Value& comment) { return std::pair(comment["fans"].size(), comment["_id"].whole()); });
  return comments;
}

void keep(World& world, const Commander& writer, int64_t kind, const std::string& words) {
  const std::string tank = std::to_string(kind);
  // Room is made before the new comment is added. Otherwise, if the others all had likes, the new
  // one would sort last and be dropped at once.
  if (const auto comments = commentsOn(world, kind); std::ssize(comments) >= kKeptOfTank)
    world.shared["comments"][tank].remove(comments.back()["_id"].text());
  // One counter serves all kinds of tank, so an id belongs to one comment in the whole world, and
  // a dropped comment's id isn't given out again. like() relies on this, for it searches by id
  // alone.
  const int64_t id = world.shared["comments written"].whole() + 1;
  world.shared["comments written"] = id;
  world.shared["comments"][tank][std::to_string(id)] = Value::record({{"_id", id},
                                                                      {"tank_id", kind},
                                                                      {"status", 1},
                                                                      {"comment", words},
                                                                      {"sec", writer["server"].whole(1)},
                                                                      {"send_id", writer.id()},
                                                                      {"nickname", writer.nickname()},
                                                                      {"t", worldTime()}});
}

Value write(Game& game, Commander& commander, const Value& p) {
  const int64_t kind = p["tank_id"].whole();
  const std::string words = p["comment"].text();
  if (!table("tank")[kind].exists()) return game.refuse("There is no such tank.", "没有这种战车。");
  // The bytes of Chinese characters lie above 127. As signed chars they would be negative and
  // count as control characters, hence the unsigned type.
  const bool isOneLine = std::ranges::none_of(words, [](unsigned char letter) { return letter < ' '; });
  if (words.empty() || characterCount(words) > kLongest || !isOneLine)
    return game.refuse("Write one line of at most 40 characters.", "点评最多40个字，且不能换行。");
  if (commander.today("comments") >= kMostADay)
    return game.refuse("No comments left today. Write again tomorrow.", "今日点评次数已用完，请明天再来。");
  // The day's count rises after the checks, so a refused comment uses up none of the day's 20.
  commander.countToday("comments");
  keep(game.world, commander, kind, words);
  commander.did(kCommented, 1, Value::record({{"tank_id", kind}}));
  return Value::record();
}

Value pageOf(const World& world, const Value& p) {
  const std::vector<Value> comments = commentsOn(world, p["tank_id"].whole());
  // A missing page or 0 becomes page 1. The upper bound keeps the products below small; a page
  // past the last comment is an empty list.
  const int64_t page = std::clamp<int64_t>(p["page"].whole(), 1, kKeptOfTank);
  Value list = Value::list();
  for (int64_t index = (page - 1) * kPage; index < std::min<int64_t>(page * kPage, comments.size()); ++index) {
    Value comment = comments[index];
    // The client gets the number of likes in place of the list of who gave them.
    comment["nice_num"] = comments[index]["fans"].size();
    comment.remove("fans");
    list.add(comment);
  }
  // With 23 comments, page 2 names 3 as the next page, and page 3 gives -1, since 30 is not below
  // 23.
  return Value::record({{"list", list}, {"nextpage", page * kPage < std::ssize(comments) ? page + 1 : -1}});
}

Value like(Game& game, const Commander& commander, const std::string& id) {
  // The search runs over a copy, while the like is written to the world itself.
  const Value all = game.world.shared["comments"];
  for (const auto& [tank, comments] : all.fields()) {
    if (!comments[id].exists()) continue;
    // Likes are kept as commanders' ids rather than as a number, so that a second like from the
    // same commander can be told.
    if (std::ranges::count(comments[id]["fans"].items(), Value(commander.id())))
      return game.refuse("You've already liked this comment.", "你已赞过这条点评。");
    game.world.shared["comments"][tank][id]["fans"].add(commander.id());
    return Value::record();
  }
  return game.refuse("This comment is gone.", "该点评已不存在。");
}
}  // namespace

void installComments(Game& game) {
  game.onMethod("User.handbook_comment", write);
  game.onMethod("User.comment_list", [&game](Commander&, const Value& p) { return pageOf(game.world, p); });
  game.onMethod("User.handbook_nice",
                [&game](Commander& commander, const Value& p) { return like(game, commander, p["id"].text()); });
  game.onLever("comments TANK COUNT", "so many of the computer's commanders comment on that kind of tank",
               [&game](const Game::Words& words) {
                 const int64_t kind = Value(words[0]).whole(), count = Value(words[1]).whole();
                 if (!table("tank")[kind].exists() || count > kKeptOfTank) return false;
                 // The writers are the commanders with ids 1 to COUNT, which lie below
                 // kFirstPlayerId. A COUNT below 1 writes nothing and still succeeds.
                 for (int64_t number = 1; number <= count; ++number)
                   keep(game.world, *game.lookUp(number), kind,
                        game.say(fillIn("Mission %d, and it brought me home again.", number),
                                 fillIn("第%d次出征，它又带我平安归来。", number)));
                 return true;
               });
}

}  // namespace achievement
