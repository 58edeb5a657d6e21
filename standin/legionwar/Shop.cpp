// The shop of the war's tokens. Each day a member draws new offers, the same number for each kind of token.
#include "rules/Usable.h"
#include "standin/Tables.h"
#include "standin/legionwar/War.h"

namespace legionwar {

namespace {
constexpr int64_t kTokens[] = {28, 29, 30};
constexpr int kOffersPerToken = 3;
constexpr char kBought[] = "war shop";  // how often he has bought each offer today

// Draws the day's offers on the first call and returns them as a record from offer id to the
// number bought. That the record exists is the sign that the draw is done, so later calls leave it
// alone.
Value offersOf(Commander& member) {
  if (!member["today"][kBought].exists())
    for (const int64_t token : kTokens) {
      Value rows = Value::record();
      // Only rows priced in this token, and whose award can be used, go into the draw.
      for (const auto& [id, row] : table("legion_shop").fields())
        if (row["exchange_award"][0]["id"].whole() == token && isUsable(row["award"][0])) rows[id] = row;
      for (int offer = 0; offer < kOffersPerToken; ++offer) {
        const std::string id = member.drawRow(rows)["id"].text();
        member["today"][kBought][id] = 0;
        // Taking the drawn row out keeps an offer from being drawn twice. Each would otherwise
        // share one counter.
        rows.remove(id);
      }
    }
  return member["today"][kBought];
}
}  // namespace

void installShop(Game& game) {
  game.onRecord("holdings", [](Commander& member, Value& held) {
    // What is left is the limit less what was bought: with max_num 5 and 2 bought, 3. This only
    // reads the record, so before the day's draw it is empty.
    Value left = Value::record();
    for (const auto& [id, bought] : member["today"][kBought].fields())
      left[id] = table("legion_shop")[id]["max_num"].whole() - bought.whole();
    held["stock of the clan war"] = left;
  });
  legion::onMemberMethod(game, "legion.shop", [](legion::Clan&, Commander& member, const Value&) {
    Value reply = Value::record({{"end_time", midnightOf(today() + 1)}});
    // The copy in the loop's first part keeps the offers alive while their fields are walked.
    for (const Value offers = offersOf(member); const auto& [id, bought] : offers.fields())
      reply["list"].add(Value::record({{"id", Value(id).whole()}, {"num", bought}}));
    return reply;
  });
  legion::onMemberMethod(game, "legion.shop_buy", [&game](legion::Clan&, Commander& member, const Value& p) {
    const std::string id = p["id"].text();
    // Going through offersOf means that a purchase can be the day's first call too. An id that
    // wasn't drawn has no counter, even if the table knows it, and is refused below.
    const Value bought = offersOf(member)[id], &row = table("legion_shop")[id];
    if (!bought.exists()) return game.refuse("That isn't on offer.", "该商品未上架。");
    if (bought.whole() >= row["max_num"].whole()) return game.refuse(Refusal::kSoldOut);
    member.pay(row["exchange_award"]);
    member["today"][kBought][id] = bought.whole() + 1;
    return Value::record({{"award", member.receive(row["award"])}});
  });
}

}  // namespace legionwar
