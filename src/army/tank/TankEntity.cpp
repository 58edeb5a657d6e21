/*
 * Builds a tank from a server record or a bare kind id and answers what it is, how strong it is
 * and which pictures show it. `bindAll` takes the record, finds the row of the tank's kind and
 * derives quality, stars and basic values. Later questions combine the record, the row and other
 * tables, with the record going first where both have a field. Strength starts from the basic
 * values, to which `attributesWith` applies the talent and a bonus; another player's tank then
 * puts the server's figures in their place.
 */
#include "tank/TankEntity.h"

#include "core/ColorMapUtil.h"
#include "core/TextUtil.h"
#include "tank/AdvanceModel.h"
#include "tank/Avatar.h"
#include "tank/Bonuses.h"
#include "tank/MonsterConfig.h"

namespace tank {

namespace {
// The names of the types of tank, which count from 1.
constexpr TextId kTypeNames[] = {70047_text, 70048_text, 70049_text, 70050_text, 70051_text};
constexpr TextId kTalentNames[] = {8033_text, 8034_text, 8035_text, 8036_text, 8037_text, 8038_text, 8039_text};

const Value& resourcesOf(const TankEntity& tank) { return config("tank_res")[tank.getResID()]; }
}  // namespace

TalentEntity::TalentEntity(int64_t id) : id(id), row(config("talent")[id]), name(tableText(row, "name")) {
  // Entries whose number is outside 1 to 7 are left out, so `desc` may be shorter than the row's
  // list.
  for (const Value& entry : row["desc"].items())
    if (const int64_t number = entry["name"].whole(); number >= 1 && number <= std::ssize(kTalentNames))
      desc.push_back({text(kTalentNames[number - 1]), entry["level"].text()});
}

SkillEntity::SkillEntity(int64_t id)
    : id(id), name(tableText(config("skill")[id], "name")), desc(tableText(config("skill")[id], "desc")) {}

TankEntity::TankEntity(const Value& recordOrId, int64_t monsterType) : monster_type(monsterType) {
  // A bare id is wrapped in a record with only `tank_id`, so both cases take the same path.
  bindAll(recordOrId.isRecord() ? recordOrId : Value::record({{"tank_id", recordOrId}}));
}

// The steps build on one another: the kind must be settled before its row is looked up, and the
// level and refits before the basic values are worked out. `isRenewed` must be read before
// `record_` is replaced, since it tells a first record from a later one.
void TankEntity::bindAll(const Value& record) {
  const bool isRenewed = record_.exists();
  record_ = record;
  BaseEntity::bindAll(record);
  // A record without this field means a tank without refits, and `getReformRatio` below reads the
  // value.
  if (!record["reform_stage"].exists()) reform_stage = 0;
  // For a monster, `monster_id` goes before `tank_id` as the id of its row.
  if (monster_type != MonsterType::TANK && record["monster_id"].exists()) tank_id = record["monster_id"].whole();
  if (!isRenewed) expedition_status = record["expedition_status"].flag();

  row_ = MonsterConfig::getItem(monster_type, tank_id);
  quality_ = row_["quality"].whole();
  // The record's stars count first, then the row's; without either, a tank of quality 3 gets 4
  // stars.
  star_ = record["star"].whole(row_.optional("star").whole(quality_ + 1));
  basics_ = basicsOf(row_, level, getReformRatio());
  if (!isRenewed) return;
  // A reply that changes a tank may bring its attributes. These then count instead of those from the tables.
  basics_ = {.attack = record["attack"].number(basics_.attack),
             .defense = record["defense"].number(basics_.defense),
             .blood = record["blood"].number(basics_.blood),
             .wear = record["wear"].number(basics_.wear),
             .antiWear = record["anti_wear"].number(basics_.antiWear),
             .critHurt = record["crit_hurt"].number(basics_.critHurt)};
}

// --- What it is

std::string TankEntity::name() const { return record_["name"].text(tableText(row_, "name")); }

std::string TankEntity::nameWithAdvance() const {
  return advance_level > 0 ? name() + "  +" + std::to_string(advance_level) : name();
}

std::string TankEntity::des() const { return row_.optional("desc").exists() ? tableText(row_, "desc") : ""; }

std::string TankEntity::typeName() const {
  return type() >= 1 && type() <= std::ssize(kTypeNames) ? text(kTypeNames[type() - 1]) : "";
}

int64_t TankEntity::location() const { return resourcesOf(*this)["location"].whole(); }

// --- How strong it is

TankAttributes TankEntity::attributesWith(const TankBonus& bonus) const {
  TankAttributes attributes = attributesOf(basics_, config("talent")[told("talent_id")], bonus);
  // The record's own hit rate replaces the computed one, so the bonus has to be added to it here.
  // The bonus counts in tenths: 20 adds 2.
  if (record_["hit"].exists()) attributes.hit = record_["hit"].number() + bonus.hit / 10;
  return attributes;
}

// Adds the advancement's bonus and those of all features into one sum before applying it. The sum
// is made with each call, so a caller that needs several values should keep the result.
TankAttributes TankEntity::total() const {
  TankBonus bonus = model<AdvanceModel>().bonusOf(tank_id, advance_level);
  return attributesWith(bonus += bonusOf(*this));
}

TankAttributes TankEntity::initial() const {
  TankAttributes bare = attributesWith({});
  // Rounds down, so 12.7 becomes 12.
  for (double* value : {&bare.wear, &bare.antiWear, &bare.hit, &bare.dodge, &bare.crit}) *value = std::floor(*value);
  return bare;
}

double TankEntity::getReformRatio(std::optional<int64_t> stage) const {
  return reformRatioOf(config("tank_reform")[stage.value_or(reform_stage)]);
}

bool TankEntity::isNeedReform() const {
  // After the last refit there is no next row, and the answer is false whatever the level.
  const Value& next = config("tank_reform")[reform_stage + 1];
  return next.exists() && level >= next["level"].whole();
}

Advancement::Sources TankEntity::getAdvanceSourceNum() const {
  // The costs go by the quality of the tank that this kind names in `last_tank_id`. If there is no
  // such row, the tank's own quality is used.
  const Value& before = config("tank")[row_.optional("last_tank_id").whole()];
  return model<AdvanceModel>().sourcesOf(before["quality"].whole(quality_), advance_level);
}

// --- How it looks

std::string TankEntity::getIcon() const { return fillIn("tank/icon/icon_t%d.png", getResID()); }
std::string TankEntity::getIconBg() const { return fillIn("tank/bg/bg%d.png", quality_); }
std::string TankEntity::getCard() const { return fillIn("tank/card/card_t%d.jpg", getResID()); }
std::string TankEntity::getCardFrame() const { return fillIn("tank/frame/card_frame_%d.png", quality_); }
std::string TankEntity::getImg() const { return fillIn("tank/img/img_t%d.png", getResID()); }

Point TankEntity::getImgPosition() const {
  const Value& place = resourcesOf(*this)["img"][0];
  return {float(place["x"].number()), float(place["y"].number())};
}

std::string TankEntity::getSealIcon() const {
  // Ordered by role, which counts from 1: role 1 takes "b4" and role 5 takes "b2".
  constexpr const char* seals[] = {"b4", "b5", "b1", "b3", "b2"};
  const int64_t role = location();
  return role >= 1 && role <= std::ssize(seals) ? fillIn("Resources/common/icon/%s.png", seals[role - 1]) : "";
}

Color TankEntity::getFontColor() const { return ColorMapUtil::qualityMapColor(quality_); }

std::string TankEntity::getAvatar() const { return Avatar{getResID()}.name(); }
std::string TankEntity::getBodyRes(int direction) const { return Avatar{getResID(), direction == 1}.body(); }
std::string TankEntity::getBarrelRes(int direction) const { return Avatar{getResID(), direction == 1}.barrel(); }

// --- Other players' tanks

TankAttributes OtherTankEntity::total() const {
  // Takes the field from the record if it is there, otherwise from the row of the tank's kind.
  const auto told = [&](const char* field) { return (record()[field].exists() ? record() : tankConfig())[field]; };
  // The server sends these rates in tenths of a percent: 153 becomes 15.3. The usual value is
  // multiplied by 10 first so that the division gives it back unchanged when the field is missing.
  const auto percent = [&](const char* field, double usual) { return record()[field].number(usual * 10) / 10; };
  TankAttributes total = attributesWith({});
  total.attack = told("attack").whole();
  total.defense = told("defense").whole();
  total.blood = told("blood").whole();
  total.wear = told("wear").number();
  total.antiWear = told("anti_wear").number();
  total.critHurt = percent("crit_hurt", total.critHurt);
  total.hit = percent("hit_plus", total.hit);
  total.dodge = percent("dodge_rate", total.dodge);
  total.crit = percent("crit_rate", total.crit);
  return total;
}

TankPtr tankOfAward(const Value& award) {
  const Value& id = award["tank_id"].exists() ? award["tank_id"] : award["id"];
  // A whole record in `tank` is preferred, because it also brings the level and other details; a
  // bare id only gives the kind.
  const Value& tank = award["tank"].isRecord() ? award["tank"] : id;
  const int64_t monsterType = award["monster_type"].whole();
  // The type decides which statistics are shown: `total` of an `OtherTankEntity` uses those that
  // the server sent.
  if (award["isOther"].flag()) return std::make_shared<OtherTankEntity>(tank, monsterType);
  return std::make_shared<TankEntity>(tank, monsterType);
}

}  // namespace tank
