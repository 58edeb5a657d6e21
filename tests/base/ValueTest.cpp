/*
 * Checks the value tree that is read from JSON, changed in place and written back. Reading is
 * lenient: a missing field gives an absent value and an unsuitable type gives the caller's
 * fallback, so long chains of names need no checks between them. Parsing is strict and explains
 * each refusal in a fault text. Copies behave as separate values, however deep a change goes.
 */
#include "base/Value.h"

#include <gtest/gtest.h>

#include <cmath>
#include <functional>
#include <limits>

#include "base/Log.h"

namespace {
// Bad JSON marks the test as failed but doesn't stop it; the caller goes on with an absent value.
Value parsed(std::string_view json) {
  std::string fault;
  const auto value = Value::parse(json, &fault);
  EXPECT_TRUE(value) << json << ": " << fault;
  return value.value_or(Value());
}

TEST(Value, ReadsAnythingAsWhatIsAskedFor) {
  // A value that can't be read as the wanted type gives the fallback that the caller has named: here 7, 7.5, "other" or
  // true.
  struct Case {
    Value value;
    int64_t whole;
    double number;
    const char* text;
    bool flag;
  };
  // Fractions are cut towards zero, so -12.9 gives -12. A text counts as a number only as a whole,
  // apart from space around it: "12 tanks" gives the fallback. 9007199254740993 is 2^53 + 1, which
  // a double can't hold, so number() ends in 992 while whole() stays exact. 1e19 is beyond
  // int64_t, so only whole() falls back.
  for (const Case& c : {
           Case{Value(), 7, 7.5, "other", true},
           Case{12, 12, 12, "12", true},
           Case{"12", 12, 12, "12", true},
           Case{" 12\n", 12, 12, " 12\n", true},
           Case{-12.9, -12, -12.9, "-12.9", true},
           Case{"-12.9", -12, -12.9, "-12.9", true},
           Case{0, 0, 0, "0", false},
           Case{"0", 0, 0, "0", false},
           Case{"", 7, 7.5, "", true},
           Case{"12 tanks", 7, 7.5, "12 tanks", true},
           Case{true, 1, 1, "true", true},
           Case{"false", 7, 7.5, "false", false},
           Case{9007199254740993, 9007199254740993, 9007199254740992, "9007199254740993", true},
           Case{"9007199254740993", 9007199254740993, 9007199254740992, "9007199254740993", true},
           Case{1e19, 7, 1e19, "10000000000000000000", true},
           Case{"-99999999999999999999", 7, -1e20, "-99999999999999999999", true},
           Case{"1e999", 7, 7.5, "1e999", true},
           Case{"nan", 7, 7.5, "nan", true},
           Case{std::numeric_limits<double>::infinity(), 7, 7.5, "inf", true},
           Case{15.299999999999999, 15, 15.299999999999999, "15.3", true},
           Case{Value::list({1}), 7, 7.5, "other", true},
           Case{Value::record({{"a", 1}}), 7, 7.5, "other", true},
       }) {
    SCOPED_TRACE(c.value);
    EXPECT_EQ(c.value.whole(7), c.whole);
    EXPECT_EQ(c.value.number(7.5), c.number);
    EXPECT_EQ(c.value.text("other"), c.text);
    EXPECT_EQ(c.value.flag(true), c.flag);
  }
}

TEST(Value, FindsItsWayThroughWhateverIsThere) {
  // A number in brackets is a position in a list, but in a record it is the name of a field: 4026
  // finds "4026" and 0 finds "0".
  const Value reply = parsed(R"({"user": {"level": 3, "name": "", "guild": null}, "tanks": [{"id": 4}, {"id": 5}],
                                 "rows": {"4026": {"en": "No.%d"}}, "0": "zero"})");
  EXPECT_EQ(reply["user"]["level"].whole(), 3);
  EXPECT_EQ(reply["tanks"][1]["id"].whole(), 5);
  EXPECT_EQ(reply["rows"][4026]["en"].text(), "No.%d");
  EXPECT_EQ(reply[0].text(), "zero");

  EXPECT_TRUE(reply["user"]["name"].exists());
  // A null counts as absent, while the empty name above exists. The position -1 doesn't count from
  // the end, and a list has no named fields.
  for (const Value& absent : {reply["user"]["guild"], reply["nobody"]["level"], reply["user"]["level"]["deeper"],
                              reply["tanks"]["id"], reply["tanks"][2], reply["tanks"][-1], reply["user"]["name"][0]})
    EXPECT_FALSE(absent.exists());
}

TEST(Value, KeepsFieldsInTheirOrderHoweverMany) {
  for (const int count : {7, 8, 9, 40, 3000}) {
    Value record = Value::record();
    // The rows are added from the highest number down, so an order sorted by name would be
    // noticed.
    for (int number = count; number > 0; --number) record["row" + std::to_string(number)] = number;
    record.remove("row5");
    record.remove("never there");
    // Changing a field must leave it in its place. With a count of 7 the expected order is 7, 6,
    // 4, 3, 2, 1, where row6 holds the new text.
    record["row6"] = "changed";

    int expected = count;
    for (const auto& [name, value] : parsed(record.json()).fields()) {
      if (expected == 5) --expected;
      EXPECT_EQ(name, "row" + std::to_string(expected));
      EXPECT_EQ(value, expected == 6 ? Value("changed") : Value(expected));
      EXPECT_EQ(record[name], value);
      --expected;
    }
    // Zero is reached only if no row is missing at the end.
    EXPECT_EQ(expected, 0);
  }
}

TEST(Value, ChangesNoCopy) {
  const Value original = parsed(R"([{"id": 1, "bag": {"oil": [1, 2]}}, {"id": 2, "bag": {"oil": []}}])");
  // The comparison is made on the JSON text, so a change at any depth of the original would show.
  const std::string before = original.json();
  using Change = std::function<void(Value & row)>;
  for (const Change& change : {
           Change([](Value& row) { row["id"] = 9; }),
           Change([](Value& row) { row["new"] = 9; }),
           Change([](Value& row) { row.remove("id"); }),
           Change([](Value& row) { row["bag"]["oil"].add(3); }),
           Change([](Value& row) { row["bag"].remove("oil"); }),
           Change([](Value& row) { row["bag"]["deep"]["deeper"] = 9; }),
       }) {
    // The row is a copy whose nested records and lists must also become its own once they are
    // changed. The check that it differs proves that the change took place at all.
    Value row = original[0];
    change(row);
    EXPECT_NE(row, original[0]);
    EXPECT_EQ(original.json(), before);
  }
}

TEST(Value, IsWrittenWhereItWasNamed) {
  Value request;
  // The request starts absent. Naming a field creates the records on the way, and add() creates
  // the list.
  request["p"]["tanks"].add(7);
  request["p"]["tanks"].add(8);
  request["p"]["level"] = "12";
  request["again"] = request["p"];  // the record grows while its own field is read
  // A field can take the value of its neighbour. The copy under "again" was made before this, so
  // it keeps the level "12".
  request["p"]["level"] = request["p"]["tanks"];
  EXPECT_EQ(request, parsed(R"({"p": {"tanks": [7, 8], "level": [7, 8]}, "again": {"level": "12", "tanks": [7, 8]}})"));

  const std::string before = request.json();
  // Merely asking for an absent field must not create it, even though request can be changed.
  EXPECT_FALSE(request["absent"]["deeper"].exists());
  Value kept = request["p"];
  // With auto the variable takes whatever type the brackets return, so that too has to be a copy
  // and not a link into request.
  auto alsoKept = request["p"];
  kept["level"] = 1;
  alsoKept["level"] = 1;
  EXPECT_EQ(alsoKept["level"], 1);
  EXPECT_EQ(request.json(), before) << "asking and changing copies must leave it alone";

  int seen = 0;
  // The loop walks over the items as they were at its start. It sees 2 although each turn adds
  // one, and the list ends with 4; walking over the growing list would never end.
  for (const Value& tank : request["p"]["tanks"].items()) {
    request["p"]["tanks"].add(tank);
    ++seen;
  }
  EXPECT_EQ(seen, 2);
  EXPECT_EQ(request["p"]["tanks"].size(), 4);
}

TEST(Value, MayBecomeAPartOfItself) {
  Value value = parsed(R"([{"tanks": [7]}])");
  // The part has to be secured before the old content is released, since it lives inside that
  // content.
  value = value[0];
  EXPECT_EQ(value, parsed(R"({"tanks": [7]})"));
}

TEST(Value, EqualsWhatMeansTheSame) {
  // 12 and 12.0 are equal, and the order of fields doesn't matter. The type does: a text, a
  // number, a flag and an absent value differ from one another even where they would read alike.
  EXPECT_EQ(parsed(R"({"a": 12, "b": [1.0]})"), parsed(R"({"b": [1], "a": 12.0})"));
  EXPECT_NE(Value("12"), Value(12));
  EXPECT_NE(Value(0), Value());
  EXPECT_NE(Value(1), Value(true));
  EXPECT_NE(parsed(R"({"a": 1, "b": 2})"), parsed(R"({"a": 1, "c": 2})"));
  EXPECT_NE(parsed("[1, 2]"), parsed("[1]"));
  // Whole numbers are compared exactly. As doubles these two would be the same.
  EXPECT_NE(Value(9007199254740993), Value(9007199254740992));
}

TEST(Value, RefusesRubbish) {
  // Deep nesting has to end in a refusal and not in an exhausted stack, and a number of ten
  // million digits is refused as well.
  const std::string deep(100'000, '[');
  const std::string endless = "[" + std::string(10'000'000, '7') + "]";
  for (const std::string& json :
       {std::string(), std::string(" "), std::string("{"), std::string(R"({"a" 1})"), std::string(R"({"a": 1,})"),
        std::string("[1] [2]"), std::string("nul"), std::string("<html>"), std::string("\"\xff\""),
        std::string("\"\xe4\xb8\""), std::string(R"("\ud800")"), std::string("\"a\nb\""), std::string("[1\0]", 4),
        std::string("1e999"), std::string(10'000'000, '\x80'), deep, endless}) {
    std::string fault;
    EXPECT_FALSE(Value::parse(json, &fault)) << json.substr(0, 50);
    EXPECT_FALSE(fault.empty()) << json.substr(0, 50);
  }
  EXPECT_TRUE(Value::parse("[1]")) << "a refusal must not spoil the next reading";
}

TEST(Value, TakesTheLastOfFieldsWithOneName) {
  const Value value = parsed(R"([{"a": 1, "b": 2, "a": 3, "c": 4}, {"a": 1, "a": 2}])");
  // The last value wins but takes the place of the first, so "a" still comes before "b".
  EXPECT_EQ(value[0].json(), R"({"a":3,"b":2,"c":4})");
  EXPECT_EQ(value[1].json(), R"({"a":2})");
}

TEST(Value, WritesJsonThatReadsBack) {
  // Covers escapes, control characters, quotes in a field name, very small and very large numbers,
  // the lowest int64_t, and empty containers, which must remain distinct from null.
  const Value value = Value::record({{"text", "\"\\/\n\t\x01 \u6218\u4e89 %d"},
                                     {"\"name\"", Value::list({0.1, -2.5e-7, 1e300, INT64_MIN, true, Value()})},
                                     {"empty", Value::list({Value::list(), Value::record(), ""})}});
  EXPECT_EQ(parsed(value.json()), value);
  EXPECT_EQ(parsed(value.indentedJson()), value);
  EXPECT_EQ(Value::record({{"a", Value::list({1, Value::list()})}}).indentedJson(),
            "{\n  \"a\": [\n    1,\n    []\n  ]\n}");

  // JSON can't hold half a character or a number that isn't one, so these are replaced.
  EXPECT_EQ(parsed(Value("\xe6\x88\x98\xe4\xba!").json()), "\u6218\uFFFD!");
  // NAN becomes null, so it reads back as an absent value.
  EXPECT_EQ(Value::list({NAN}).json(), "[null]");
}

TEST(Value, ATableReportsColumnsThatNoRowHas) {
  std::vector<std::string> faults;
  const FaultListener former = setFaultListener([&](const std::string& fault) { faults.push_back(fault); });
  Value tanks = *Value::parse(R"({"1":{"name":"T-26","cost":{"silver":5}},"2":{"name":"KV-1","armor":75}})");
  // From here on, asking a row for a column that no row has is reported as a fault.
  tanks.watchColumns("tank");
  const Value row = tanks[1];
  Value copy = row, extended = row;
  // The new field belongs to this copy alone. Reading it back is no fault, but asking the
  // untouched copy for it below is one.
  extended["owner"]["name"] = "Ada";

  EXPECT_EQ(extended["owner"]["name"], "Ada");
  // None of these is reported: armor exists in the other row, optional() allows for absence, and
  // the columns inside cost are not watched.
  EXPECT_FALSE(row["armor"].exists() || row.optional("speed").exists() || row["cost"]["gold"].exists());
  // A row that doesn't exist reports nothing, whatever column is asked of it.
  EXPECT_FALSE(tanks[3]["speed"].exists());
  EXPECT_TRUE(faults.empty());

  EXPECT_FALSE(row["armour"].exists());
  EXPECT_FALSE(copy["owner"].exists());
  EXPECT_EQ(faults,
            (std::vector<std::string>{"the table tank has no column armour", "the table tank has no column owner"}));
  setFaultListener(former);
}
}  // namespace
