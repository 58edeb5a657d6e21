#include <optional>

#include "award/AwardKind.h"
#include "core/ColorMapUtil.h"
#include "core/Dru.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"

namespace award {
using namespace player;

namespace {
struct Currency {
  int type, frame;
  TextId name;
  std::optional<TextId> intro;
  int color, quality;
  std::string icon;
  float iconScale = 1;  // some pictures are made for the place beside a number
};

const Currency kCurrencies[] = {
    {AwardType::USER_EXP, 3, 8024_text, {}, 1, 1, "user_exp_icon"},
    {AwardType::DIAMOND, 3, 8001_text, 8002_text, 1, 1, "1"},
    {AwardType::ENERGY, 3, 8003_text, 8004_text, 1, 3, "2"},
    {AwardType::SILVER, 1, 8005_text, 8006_text, 1, 1, "3"},
    {AwardType::EXP_CARD, 3, 8007_text, 8008_text, 3, 3, "4"},
    {AwardType::TECHNOLOGY_HAMMER, 3, 8009_text, 8010_text, 3, 3, "5"},
    {AwardType::BLUE_IRON, 3, 8011_text, 8012_text, 3, 3, "6"},
    {AwardType::PURPLE_IRON, 4, 8013_text, 8014_text, 4, 4, "7"},
    {AwardType::ORANGE_IRON, 5, 8015_text, 8016_text, 5, 5, "8"},
    {AwardType::EXPEDITION_COINS, 3, 8017_text, 8018_text, 3, 3, "9"},
    {AwardType::WHISKY, 3, 8019_text, 8020_text, 3, 3, "10"},
    {AwardType::ADVANCE_MATERAIL, 4, 8026_text, 8027_text, 4, 4, "11"},
    {AwardType::PRESTIGE, 3, 8021_text, 8022_text, 3, 3, "21"},
    {AwardType::TYPE_SOUL_FRAGMENT, 4, 8028_text, {}, 4, 1, "soul2"},
    {AwardType::BATTLE_ACHIEVEMENT, 4, 113001_text, 113002_text, 4, 4, "24", 1.7f},
    {AwardType::RAFFLE_TICKET, 4, 113003_text, 113004_text, 4, 4, "27"},
    {AwardType::REPUTATION, 6, 113005_text, 113006_text, 6, 6, "28"},
    {AwardType::BEAT_ENEMY_SOURE, 4, 113007_text, {}, 4, 4, "29"},
    {AwardType::ARENA_COIN, 4, 113008_text, 8040_text, 4, 4, "30", 1.6f},
    {AwardType::MILITARY_EXPLOIT, 4, 113009_text, 8041_text, 4, 4, "31"},
};

bool isForEachLevel(const Value& award) {
  const int64_t type = award["type"].whole();
  return (type == AwardType::SILVER || type == AwardType::TECHNOLOGY_HAMMER) && award["id"].whole() == 1;
}
}  // namespace

void install() {
  for (const Currency& currency : kCurrencies) {
    onAward({currency.type}, {.describe = [&currency](const Value& award, ItemData& item) {
              item.bg = itemFrame(currency.frame);
              item.icon = "Resources/common/icon/coin/" + currency.icon + ".png";
              item.name = text(currency.name);
              if (currency.intro) item.intro = text(*currency.intro);
              item.nameTextColor = ColorMapUtil::qualityMapColor(currency.color);
              item.quality = currency.quality;
              item.iconScale = currency.iconScale;
              if (isForEachLevel(award)) item.num *= commander().level;
            }});
  }
}

}  // namespace award
