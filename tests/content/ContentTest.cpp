// Looks through everything the game shows: layouts, tables, texts, awards and the pictures they name, in the client and
// in its packages. All faults are listed together, with file and line.
#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <pugixml.hpp>
#include <regex>
#include <set>

#include "app/features.h"
#include "award/AwardItem.h"
#include "base/Files.h"
#include "base/Log.h"
#include "base/Text.h"
#include "base/Value.h"
#include "campaign/CampaignEntities.h"
#include "core/BaseModel.h"
#include "core/Dru.h"
#include "core/Registry.h"
#include "engine/Assets.h"
#include "engine/Label.h"
#include "engine/Layout.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "rules/Tank.h"

namespace {
namespace fs = std::filesystem;
const fs::path kProject = PROJECT_FOLDER, kDrawn = DRAWN_FOLDER;
// Built from `kProject`, which must stay above: constants of one file are initialized in the order
// in which they stand.
const fs::path kResources = kProject / "res", kPackages = kProject / "packages";
const std::string kLanguages[] = {"en", "cn"};

struct File {
  fs::path path;
  // Reads the file named by `path`, so `path` must be declared first. A file that can't be read
  // counts as empty.
  std::string text = readFile(path).value_or("");

  std::string line(size_t number) const { return path.lexically_normal().string() + ":" + std::to_string(number); }
  std::string at(size_t offset) const { return line(1 + std::count(text.begin(), text.begin() + offset, '\n')); }
};

// Endings include their dot. A folder that doesn't exist throws, so a wrong path fails the test
// instead of passing with no files. The order of the files is unspecified, which does no harm to
// the report because `faults` sorts it.
std::vector<File> filesBelow(std::initializer_list<fs::path> folders, const std::set<fs::path>& endings) {
  std::vector<File> files;
  for (const fs::path& folder : folders)
    for (const auto& entry : fs::recursive_directory_iterator(folder))
      if (endings.contains(entry.path().extension())) files.push_back({entry.path()});
  return files;
}

// Below the packages each .json counts as a table; in the other two folders just those under
// `data` do.
std::vector<File> tableFiles() { return filesBelow({kResources / "data", kDrawn / "data", kPackages}, {".json"}); }

// Finds keys that stand twice, and the lines of keys. The parser can't: of two equal keys it keeps the last, and it
// forgets the lines.
struct Table : File {
  // Must stand before `rows`, whose initializer lets the parser write its complaint here.
  std::string damage;
  Value rows = Value::parse(text, &damage).value_or(Value());
  // The transparent comparison lets `row` search by a string_view without making a string.
  std::map<std::string, size_t, std::less<>> rowLines;
  std::vector<std::pair<std::string, size_t>> doubledKeys;  // with their lines

  // The scan relies on text that has parsed: strings are closed, braces match, and a colon outside
  // a string stands in a record. That is why a damaged file is left at once, with no rows and no
  // lines.
  explicit Table(File file) : File(std::move(file)) {
    if (!damage.empty()) return;
    std::vector<std::set<std::string_view>> open;  // the keys so far of each record that has begun
    std::string_view quoted;
    for (size_t index = 0, line = 1; index < text.size(); ++index) {
      const char sign = text[index];
      if (sign == '\n') ++line;
      if (sign == '{') open.emplace_back();
      if (sign == '}') open.pop_back();
      // A colon outside a string follows a key, so `quoted`, the last string read, is that key.
      // The set at the back belongs to the innermost open record, so equal keys in different
      // records don't clash.
      if (sign == ':' && !open.back().insert(quoted).second) doubledKeys.emplace_back(quoted, line);
      if (sign == ':' && open.size() == 1) rowLines[std::string(quoted)] = line;
      if (sign != '"') continue;
      // Jumps over the whole string, so that braces and colons inside it aren't taken for
      // structure. A backslash takes the next character with it, or an escaped quote would end the
      // string early. The index stops on the closing quote, and the loop then steps past it.
      const size_t first = ++index;
      while (text[index] != '"') index += text[index] == '\\' ? 2 : 1;
      quoted = std::string_view(text).substr(first, index - first);
    }
  }
  std::string row(std::string_view key) const {
    const auto found = rowLines.find(key);
    return line(found == rowLines.end() ? 1 : found->second);
  }
};

struct Content : testing::Test {
  // A set, so a fault that is found again, for example in the second language, is listed once
  // unless its words name the language.
  std::set<std::string> faults;
  std::string place;  // the file and line that are being checked
  // The listener reads `place` at the moment of a fault, so a test has to set it before it calls
  // code that may report one.
  FaultListener former = setFaultListener([this](const std::string& fault) { note(place, fault); });

  Content() { setLogLevel(LogLevel::Error); }
  // The listener holds `this`, so the former one must be back before the fixture goes. It was
  // saved at the start and is thus restored even if a test sets a listener of its own.
  ~Content() override {
    setFaultListener(former);
    if (!faults.empty()) ADD_FAILURE() << join({faults.begin(), faults.end()}, "\n");
  }
  void note(const std::string& where, const std::string& fault) {
    faults.insert(where.empty() ? fault : where + ": " + fault);
  }
};

// Everything that the game shows once all packages have been downloaded.
struct ShownContent : Content {
  Stage stage{{.width = 640, .height = 360, .offscreen = true}};

  static void speak(const std::string& language) {
    // Starts from empty assets. Otherwise a picture that exists only in the language before would
    // still be found, and its absence from this one would go unnoticed.
    assets() = Assets();
    for (const fs::path& folder : {kDrawn, kResources, kPackages}) {
      assets().addFolder(folder);
      assets().addFolder(folder / language);
    }
    dru.language = layoutSettings().language = language;
  }
  // An empty name means that no picture is wanted. Any other name may be a frame that the stage
  // knows or a file in the assets; one of them is enough.
  bool isMissing(const std::string& picture) const {
    return !picture.empty() && !stage.pictures->hasFrame(picture) && assets().find(picture).empty();
  }
  static std::string undrawn(const std::string& picture) {
    return "nobody drew " + picture + " (" + dru.language + ")";
  }

  void checkLayout(const File& file, const fs::path& home) {
    // The layout's name is its path below `home` without the ending: `res/csd/all.xml` becomes
    // `csd/all`. Building it lets the engine report faults of its own.
    buildLayout(file.path.lexically_relative(home).replace_extension().string());
    pugi::xml_document document;
    // The text is parsed a second time for the offsets that lead to line numbers, and for pictures
    // of states that a fresh layout may not show, such as `pressed` and `disabled`.
    document.load_string(file.text.c_str());
    for (const pugi::xpath_node& found : document.select_nodes("//@picture | //@normal | //@pressed | //@disabled"))
      if (const std::string picture = found.attribute().value(); isMissing(picture))
        note(file.at(found.parent().offset_debug()), undrawn(picture));
  }

  // Missing pictures go through `reportFault` to the fixture's listener, which adds `place`, as it
  // does for faults reported by `getItemData`. An award without a name is noted once and its
  // pictures are skipped.
  void checkAward(const Value& given) {
    const award::ItemData item = award::getItemData(given);  // reports an award that nobody knows
    if (item.name.empty()) return note(place, "the award " + given.json() + " has no name");
    for (const std::string& picture : {item.bg, item.icon, item.corner.cornerUrl})
      if (isMissing(picture)) reportFault(undrawn(picture));
  }
};

TEST_F(ShownContent, LayoutsBuildWithAllTheirPictures) {
  setFaultListener([this](const std::string& fault) {
    if (!fault.starts_with("no such picture")) faults.insert(fault);  // checkLayout names those, with their lines
  });
  for (const std::string& language : kLanguages) {
    speak(language);
    // The names of these layouts start with `csd/`, so their home is the folder above the one that
    // is searched.
    for (const File& file : filesBelow({kResources / "csd"}, {".xml"})) checkLayout(file, kResources);
    for (const File& file : filesBelow({kPackages}, {".xml"})) checkLayout(file, kPackages);
  }
}

TEST_F(ShownContent, ThePicturesOfTheCatalogueHaveTheirSizes) {
  for (const std::string& language : kLanguages) {
    speak(language);
    int pictures = 0;
    // A std::function because the lambda calls itself for the children, which it couldn't do by an
    // `auto` name.
    const std::function<void(const Node&)> check = [&](const Node& node) {
      if (const auto* sprite = dynamic_cast<const Sprite*>(&node)) {
        ++pictures;
        if (const Size drawn = sprite->picture().size(); drawn != sprite->size())
          note(node.name, fillIn("%s is %d x %d (%s)", sprite->picture().file, drawn.width, drawn.height, language));
      }
      for (const auto& child : node.children()) check(*child);
    };
    check(*buildLayout("csd/all"));
    // Guards against a walk that finds too little and so reports nothing. Whoever adds a picture
    // to the catalogue or removes one must change the number.
    EXPECT_EQ(pictures, 101);
  }
}

TEST_F(ShownContent, TheCampaignsStoriesEndAboveTheirSignatures) {
  const Table checkpoints({kDrawn / "data/checkpoint.json"});
  for (const std::string& language : kLanguages) {
    speak(language);
    const auto screen = buildLayout("csd/view/campaign/SceneView");
    auto& story = dynamic_cast<Label&>(*screen->find("storyTxt"));
    auto& signature = dynamic_cast<Label&>(*screen->find("authorTxt"));
    // The language must be set before this loop, since the stories are fetched and laid out anew
    // for each one.
    for (const auto& [id, row] : checkpoints.rows.fields()) {
      const auto [words, author] = campaign::CampaignCheckpointEntity(row["checkpoint_id"].whole()).story();
      story.setText(words);
      signature.setText(author);
      const Rect written = signature.written();
      // y grows upwards, so `written().y` is the lower edge of the text. Each label has its own
      // coordinates, and both edges are brought to the stage's before they are compared. A story
      // that ends at 40 above a signature whose top is at 30 fits; one that ends at 25 runs into
      // it.
      const float foot = story.toStage({0, story.written().y}).y;
      if (foot < signature.toStage({0, written.y + written.height}).y)
        note(checkpoints.row(id), fillIn("the story of %s is too long (%s)", row["show_no"].text(), language));
    }
  }
}

// Collects the awards in a table's cell, however deep they lie: all records with a `type` and with an `id` or a `num`.
void gatherAwards(const Value& cell, std::vector<Value>& awards) {
  // The search stops at an award and doesn't look inside it. A record with a `type` alone isn't
  // one, so its fields are searched further.
  if (cell["type"].exists() && (cell["id"].exists() || cell["num"].exists())) return awards.push_back(cell);
  for (const Value& item : cell.items()) gatherAwards(item, awards);
  for (const auto& [name, field] : cell.fields()) gatherAwards(field, awards);
}

// A column that names tanks, items and other goods by their bare ids.
struct GoodsColumn {
  const char *table, *column;
  int type;
  const char* kindColumn = nullptr;  // if this is set, only rows count whose column of this name holds `kind`
  int kind = 0;
};
// `shop_props` stands twice because its ids mean different goods: those of `shop_type` 1 are
// storage items, those of 2 are equipment. Rows of another type give nothing from this column.
constexpr GoodsColumn kGoodsColumns[] = {
    {"equip", "equip_id", AwardType::EQUIP},
    {"militaryrank", "props_id", AwardType::STORAGE},
    {"passenger", "id", AwardType::PASSENGER},
    {"props", "id", AwardType::STORAGE},
    {"reputation_tank", "tank_id", AwardType::TANK},
    {"shop_props", "shop_id", AwardType::STORAGE, "shop_type", 1},
    {"shop_props", "shop_id", AwardType::EQUIP, "shop_type", 2},
    {"shop_tank", "tank_id", AwardType::TANK},
    {"soul", "soul_id", AwardType::TYPE_SOUL},
    {"tank", "tank_id", AwardType::TANK},
};

std::vector<Value> awardsOf(const Value& row, const std::string& table) {
  std::vector<Value> awards;
  // Searches the cells and not the row itself, since a row with its own `type` and `id` columns
  // would pass for an award.
  for (const auto& [column, cell] : row.fields()) gatherAwards(cell, awards);
  for (const Value& cell : row.items()) gatherAwards(cell, awards);
  // In this table a row's id is itself the type of an award.
  if (table == "currency") awards.push_back(Value::record({{"type", row["id"]}}));
  for (const GoodsColumn& goods : kGoodsColumns)
    if (goods.table == table && (!goods.kindColumn || row[goods.kindColumn].whole() == goods.kind))
      awards.push_back(Value::record({{"type", goods.type}, {"id", row[goods.column]}}));
  return awards;
}

TEST_F(ShownContent, AwardsAreKnownAndHaveTheirPictures) {
  speak("en");
  installFeatures();
  startLogin("cid", "sign");
  const Value main = *Value::parse(R"({"baseinfo":{"level":1}})");  // some awards go by the commander's level
  // No login reply is passed here, so the commander is put into the model by hand.
  model<player::UserInfoModel>().userInfoEntity = std::make_shared<player::UserInfoEntity>(main);
  // Gathered once, since the tables are the same for both languages, and then checked in each.
  std::map<std::string, std::vector<Value>> awards;  // by the file and line of the table row that holds them
  for (File& file : tableFiles()) {
    const Table table(std::move(file));
    for (const auto& [key, row] : table.rows.fields())
      for (const Value& given : awardsOf(row, table.path.stem())) awards[table.row(key)].push_back(given);
  }
  // Without this, a search that found no awards would pass as faultless.
  EXPECT_FALSE(awards.empty());
  for (const std::string& language : kLanguages) {
    speak(language);
    for (const auto& [where, all] : awards) {
      place = where;
      for (const Value& given : all) checkAward(given);
    }
  }
  // Takes back the login and the features, which would otherwise last into the tests that follow.
  endLogin();
  forgetRegistrations();
}

// The manual's pictures come with their tanks. Each of these can be earned by a player who pays no money and whose clan
// never reaches the final of its war, except the gift of VIP 12. Tasks don't count: whoever did a task before a tank
// became its prize needs another way.
TEST_F(Content, EveryPictureOfTheManualCanBeEarned) {
  const std::set<std::string> roads = {"recruit_one", "recruit_two", "shop_tank", "legion_shop"};
  constexpr int kFinalistsToken = 30, kGiftOfVip12 = 58;
  std::set<int64_t> handedOut;
  for (File& file : tableFiles()) {
    if (!roads.contains(file.path.stem())) continue;
    const Table table(std::move(file));
    for (const auto& [key, row] : table.rows.fields()) {
      // Looks at the first thing a row asks in exchange. A tank priced in this token doesn't count
      // as handed out here, though another row may still offer it.
      if (row["exchange_award"][0]["id"] == kFinalistsToken) continue;
      for (const Value& given : awardsOf(row, table.path.stem()))
        if (given["type"].whole() == AwardType::TANK) handedOut.insert(given["id"].whole());
    }
  }
  const Table tanks({kResources / "data/army/tank.json"});
  for (const auto& [key, row] : tanks.rows.fields())
    if (row["is_tujian"].flag() && row["tank_id"] != kGiftOfVip12 && !handedOut.contains(row["tank_id"].whole()))
      note(tanks.row(key), "stands in the manual, but no card draw or shop has it");
}

TEST_F(Content, TheCardOfAClassicBattleShowsAllItsPrizes) {
  constexpr int kSlots = 7, kShown = 3;
  const Table battles({kDrawn / "data/classicbattle.json"});
  for (const auto& [key, row] : battles.rows.fields()) {
    size_t prizes = 0;
    // A slot that is missing or empty adds 0. Two prizes in `award1` and one in `award4` make the
    // 3 that are wanted.
    for (int slot = 1; slot <= kSlots; ++slot) prizes += row["award" + std::to_string(slot)].size();
    if (prizes != kShown) note(battles.row(key), fillIn("it has %d prizes", prizes));
  }
}

TEST_F(Content, NoPassengerAddsMoraleToAFullOne) {
  constexpr int kInitialMorale = 5;
  int64_t morale = 0;
  const Table passengers({kResources / "data/army/passenger.json"});
  // The sum grows from row to row, and just for rows of this kind, because `&&` skips the addition
  // for others. Reaching `kFullMorale` exactly is fine; the row that goes beyond it is noted, not
  // those that filled it.
  for (const auto& [key, row] : passengers.rows.fields())
    if (row["tujian_type"] == kInitialMorale && (morale += row["tujian_val"].whole()) > kFullMorale)
      note(passengers.row(key), "the others fill it already");
}

// Checks the sentence "Tanks over Lv50 can be refitted each 5 levels."
TEST_F(Content, RefitsComeAsTheTrainingGroundsSay) {
  const Table refits({kResources / "data/army/tank_reform.json"});
  // The first refit, id 1, is due at 45 + 5 = 50 and the second at 55.
  for (const auto& [stage, row] : refits.rows.fields())
    if (row["level"].whole() != 45 + 5 * row["id"].whole()) note(refits.row(stage), "it is due at another level");
}

TEST_F(Content, AStarUpMakesATankAboutHalfAsStrongAgain) {
  const Table tanks({kResources / "data/army/tank.json"});
  for (const auto& [key, row] : tanks.rows.fields()) {
    // The tank before the star-up is looked up in the same table by its key. A tank that has none
    // there is skipped. An attack that grows from 200 to 310 is 1.55 times as high and passes; 330
    // would be 1.65 and is noted.
    const Value& before = tanks.rows[row["last_tank_id"].text()];
    if (!before.exists()) continue;
    for (const char* column : {"attack", "defense", "blood"})
      if (const double times = row[column].number() / before[column].number(); times < 1.5 || times > 1.6)
        note(tanks.row(key), fillIn("its %s is %.2f times that before the star-up", column, times));
  }
}

TEST_F(Content, TablesHoldEachKeyOnce) {
  for (File& file : tableFiles()) {
    const Table table(std::move(file));
    // A damaged table has neither rows nor doubled keys, so this is the one thing said of it.
    if (!table.damage.empty()) note(table.path, table.damage);
    for (const auto& [key, line] : table.doubledKeys) note(table.line(line), "the key " + key + " stands twice");
    for (const auto& [key, row] : table.rows.fields())
      if (row["id"].exists() && row["id"].text() != key) note(table.row(key), "row " + key + " has another id");
  }
}

TEST_F(Content, TextsHaveTheSameValuesInEveryLanguage) {
  const std::regex placeholder("%[-0-9.]*[a-z]");
  // Joins the placeholders in their order, so both their kinds and their sequence must agree: "%d
  // of %s" gives "%d%s", which differs from the "%s%d" of a translation that swaps them.
  auto placeholders = [&](const std::string& text) {
    std::string all;
    for (std::sregex_iterator found(text.begin(), text.end(), placeholder), end; found != end; ++found)
      all += found->str();
    return all;
  };
  const Table texts({kResources / "data/words/lua_text.json"});
  for (const auto& [id, row] : texts.rows.fields()) {
    const std::string en = row["en"].text(), cn = row["cn"].text();
    // An English text may be empty as long as it is there; a Chinese one may not.
    if (cn.empty() || !row["en"].exists()) note(texts.row(id), "a language is lacking");
    if (placeholders(en) != placeholders(cn)) note(texts.row(id), "\"" + en + "\" and \"" + cn + "\"");
  }
}

// Only the suffix _text may make a TextId. This test refuses the two ways around it.
TEST_F(Content, CodeAsksOnlyForTextsThatAreWritten) {
  const Value texts = Table({kResources / "data/words/lua_text.json"}).rows;
  int ids = 0;
  for (const File& file : filesBelow({kProject / "src"}, {".cpp", ".h"})) {
    const std::string_view code = file.text;
    for (size_t end = code.find("_text"); end != code.npos; end = code.find("_text", end + 1)) {
      // Walks back from the suffix to the start of the literal: `70036_text` gives 70036. A name
      // such as `lua_text` doesn't begin with a digit and is passed over.
      size_t begin = end;
      while (begin > 0 && (std::isalnum(uint8_t(code[begin - 1])) || code[begin - 1] == '\'')) --begin;
      if (!std::isdigit(uint8_t(code[begin]))) continue;
      ++ids;
      const std::string id(code.substr(begin, end - begin));
      if (!texts[id].exists()) note(file.at(begin), "nobody wrote text " + id);
      // Refuses a literal written straight into a call of `text`, even if the text exists.
      if (code.substr(0, begin).ends_with("text(")) note(file.at(begin), "text " + id + " needs a name");
    }
    // The two detours may stand in TextUtil itself. Its ids have been checked above all the same.
    if (file.path.stem() == "TextUtil") continue;
    for (const std::string detour : {"textNamedBy(Value", "\"lua_text\""})
      if (const size_t found = code.find(detour); found != code.npos)
        note(file.at(found), detour + " hides a text from this check: use a TextId");
  }
  // Fails if the search no longer recognizes any id, which would make the checks above empty.
  EXPECT_GT(ids, 0);
}
}  // namespace
