#include "standin/World.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "base/Digest.h"
#include "rules/StoreMoney.h"
#include "rules/modules/Occasions.h"
#include "standin/Tongues.h"

namespace {
// The number of the world's format, written into each world. Whoever renames something that the world keeps, or gives
// it another form, raises this number and brings older worlds up to date in World::read: otherwise commanders would
// lose what is kept under the old name. Worlds without a number count as 1.
constexpr int64_t kFormat = 3;

// In format 1 a claimed row of a rebate was remembered by what the commander's store asked for it: 4.99, 5 or 30. Since
// then it is the row's sum in dollars, 5.
void rememberClaimsInDollars(Value& commander) {
  const Value client = commander["client"];
  const std::string_view store =
      paymentTable(client["channel"].text(), client["edition"].text(), client["language"].text());
  const auto inDollars = [&](const Value& claimed) {
    Value rows = Value::list();
    for (const Value& sum : claimed.items()) {
      const double whole = std::round(sum.number());
      const bool isYuan = storeMoney(store) == StoreMoney::Yuan && sum.number() == whole;  // sums in yuan have no cents
      rows.add(isYuan ? whole / 6 : whole);
    }
    return rows;
  };
  for (const char* rebate : {ModuleType::TOTAL_PAY, ModuleType::PAY_REBATE, ModuleType::PAY_REBATE_VIP}) {
    if (const Value claimed = commander["events"][rebate]["claimed"]; claimed.exists())
      commander["events"][rebate]["claimed"] = inDollars(claimed);
    if (const Value claimed = commander["former run"][rebate]["progress"]["claimed"]; claimed.exists())
      commander["former run"][rebate]["progress"]["claimed"] = inDollars(claimed);
  }
}

// Until format 2 an account kept its password as a plain digest, which is quickly guessed.
void hardenPasswords(Value& accounts) {
  for (const auto& [id, account] : accounts.fields())
    if (account["password"].exists())
      accounts[id]["password"] = passwordDigest(account["password"].text(), account["salt"].text());
}
}  // namespace

Commander* World::find(int64_t id) {
  const auto found = commanders.find(id);
  return found == commanders.end() ? nullptr : &found->second;
}

Commander* World::named(const std::string& nickname) {
  for (auto& [id, commander] : commanders)
    if (isReadAs(commander.nickname(), nickname)) return &commander;
  return nullptr;
}

Commander* World::loggedIn(const std::string& cid, const std::string& sign) {
  for (auto& [id, commander] : commanders)
    if (!cid.empty() && commander.cid == cid && commander.sign == sign) return &commander;
  return nullptr;
}

Commander* World::latest() {
  const auto logins = [](const auto& entry) { return entry.second["login"].whole(); };
  const auto latest = std::ranges::max_element(commanders, {}, logins);
  return latest == commanders.end() || !logins(*latest) ? nullptr : &latest->second;
}

void World::returnTo(const World& earlier) {
  accounts = earlier.accounts;
  shared = earlier.shared;
  std::erase_if(commanders, [&](const auto& entry) { return !earlier.commanders.contains(entry.first); });
  for (const auto& [id, commander] : earlier.commanders) commanders.insert_or_assign(id, commander);
}

std::string World::json() const {
  Value everybody = Value::record();
  for (const auto& [id, commander] : commanders) everybody[std::to_string(id)] = commander;
  return Value::record({{"format", kFormat}, {"accounts", accounts}, {"commanders", everybody}, {"shared", shared}})
      .json();
}

bool World::read(const std::string& json, const Game& game) {
  const Value record = Value::parse(json).value_or(Value());
  for (const char* part : {"accounts", "commanders", "shared"})
    if (!record[part].isRecord()) return false;
  const int64_t format = record["format"].whole(1);
  if (format > kFormat) throw std::runtime_error("This world was last played in by a newer version of the game.");
  std::map<int64_t, Commander> found;
  for (const auto& [id, kept] : record["commanders"].fields()) {
    Value commander = kept;
    if (format < 2) rememberClaimsInDollars(commander);
    const int64_t kid = Value(id).whole();
    if (commander["baseinfo"]["kid"].whole(-1) != kid) return false;
    found.emplace(kid, Commander(game, commander));
  }
  commanders.swap(found);
  accounts = record["accounts"];
  if (format < 3) hardenPasswords(accounts);
  shared = record["shared"];
  return true;
}
