// Combat records for tests: the samples in res/battles/, fights that the local server makes up, and damaged ones.
#pragma once
#include <random>

#include "base/Files.h"
#include "base/Text.h"
#include "engine/Assets.h"
#include "engine/net/Fetcher.h"
#include "tests/ServerProcess.h"

inline Value sample(const std::string& name) {
  return Value::parse(readFile(PROJECT_FOLDER "/res/battles/" + name + ".json").value()).value();
}

inline constexpr const char* kSamples[] = {"shots", "saturation", "buffs",      "relief",
                                           "waves", "recovery",   "world_boss", "clan_boss"};

class Simulator {
 public:
  // A combat record, made by the local server. Each number gives another fight, and all fight types take turns.
  Value fight(int number) {
    constexpr int types[] = {1, 2, 3, 4, 5, 6, 7, 9, 10, 13, 17, 18, 2};
    const std::string request =
        fillIn(R"({"m": "battle.sample", "p": {"type": %d, "seed": %d}})", types[number % std::size(types)], number);
    const WebAnswer answer = fetcher_.fetch({"http://127.0.0.1:" + server_.port + "/game?", request}, {});
    return Value::parse(answer.body).value_or(Value())["fight_result"];
  }

 private:
  ServerProcess server_;
  Mailroom mailroom_;
  Fetcher fetcher_{mailroom_};
};

// Replaces about one in `rarity` of a value's parts by something wrong, and drops or doubles some items of its lists.
inline Value damaged(const Value& value, std::mt19937& random, unsigned rarity) {
  static const Value rubbish[] = {Value(), 0,     -1,   7,  2,  INT64_MAX,     INT64_MIN,
                                  1e300,   "six", true, "", 10, Value::list(), Value::record()};
  if (random() % rarity == 0) return rubbish[random() % std::size(rubbish)];
  if (!value.isList() && !value.isRecord()) return value;
  Value copy = value.isList() ? Value::list() : Value::record();
  for (const Value& item : value.items())
    for (int times = random() % rarity ? 1 : random() % 2 * 2; times > 0; --times)
      copy.add(damaged(item, random, rarity));
  for (const auto& [name, field] : value.fields()) copy[name] = damaged(field, random, rarity);
  return copy;
}
