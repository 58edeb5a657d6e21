/*
 * Teaches the award system to describe the currencies. A table holds the look and the words of
 * each currency, and install() registers one describing function per row. When such an award is to
 * be shown, that function fills the ItemData from its row, and for some awards multiplies the
 * number by the commander's level.
 */
#include "award/install.h"

#include "award/AwardKind.h"
#include "core/ColorMapUtil.h"
#include "core/Dru.h"
#include "core/TextUtil.h"
#include "engine/Stage.h"
#include "player/UserInfoModel.h"

namespace award {
using namespace player;

namespace {
// Words are texts by their ids; some are the same in every language.
struct Currency {
  // The frame, the colour of the name and the quality are separate values and may differ: a row
  // can have frame 3 with colour 1.
  int type, frame;
  Value name, intro;
  int color, quality;
  std::string icon;
  float iconScale = 1;  // some pictures are made for the place beside a number
};

// The registered functions keep references to these rows, so the table has to last as long as they
// do. It therefore stands at namespace scope and not inside install().
const Currency kCurrencies[] = {
    {AwardType::USER_EXP, 3, 8024, {}, 1, 1, "user_exp_icon"},
    {AwardType::DIAMOND, 3, 8001, 8002, 1, 1, "1"},
    {AwardType::ENERGY, 3, 8003, 8004, 1, 3, "2"},
    {AwardType::SILVER, 1, 8005, 8006, 1, 1, "3"},
    {AwardType::EXP_CARD, 3, 8007, 8008, 3, 3, "4"},
    {AwardType::TECHNOLOGY_HAMMER, 3, 8009, 8010, 3, 3, "5"},
    {AwardType::BLUE_IRON, 3, 8011, 8012, 3, 3, "6"},
    {AwardType::PURPLE_IRON, 4, 8013, 8014, 4, 4, "7"},
    {AwardType::ORANGE_IRON, 5, 8015, 8016, 5, 5, "8"},
    {AwardType::EXPEDITION_COINS, 3, 8017, 8018, 3, 3, "9"},
    {AwardType::WHISKY, 3, 8019, 8020, 3, 3, "10"},
    {AwardType::ADVANCE_MATERAIL, 4, 8026, 8027, 4, 4, "11"},
    {AwardType::PRESTIGE, 3, 8021, 8022, 3, 3, "21"},
    {AwardType::TYPE_SOUL_FRAGMENT, 4, 8028, {}, 4, 1, "soul2"},
    {AwardType::BATTLE_ACHIEVEMENT, 4, "Score",
     "Scores can be used for claim items bonus for all server users in Intl Shop.", 4, 4, "24", 1.7f},
    {AwardType::RAFFLE_TICKET, 4, "Ticket", "Ticket can be used in Preparation Shop for claim  items", 4, 4, "27"},
    {AwardType::REPUTATION, 6, "声望", "指挥官100级可在战车工厂兑换声望坦克", 6, 6, "28"},
    {AwardType::BEAT_ENEMY_SOURE, 4, "暴打积分", {}, 4, 4, "29"},
    {AwardType::ARENA_COIN, 4, "角斗币", 8040, 4, 4, "30", 1.6f},
    {AwardType::MILITARY_EXPLOIT, 4, "军功", 8041, 4, 4, "31"},
};

// A number is looked up as a text id, anything else is taken literally: 8001 gives the text with
// that id, "Ticket" stays "Ticket".
std::string wording(const Value& words) { return words.isNumber() ? text(words) : words.text(); }

// Silver and technology hammers with the id 1 are counted per level of the commander. With num 50
// at level 20, the player is shown 1000.
bool isForEachLevel(const Value& award) {
  const int64_t type = award["type"].whole();
  return (type == AwardType::SILVER || type == AwardType::TECHNOLOGY_HAMMER) && award["id"].whole() == 1;
}
}  // namespace

void install() {
  Stage::current().pictures->load("Resources/common/bg/dibg.png", dru.life,
                                  {});  // or the first award would have to wait
  for (const Currency& currency : kCurrencies) {
    onAward({currency.type}, {.describe = [&currency](const Value& award, ItemData& item) {
              item.bg = itemFrame(currency.frame);
              item.icon = "Resources/common/icon/coin/" + currency.icon + ".png";
              item.name = wording(currency.name);
              item.intro = wording(currency.intro);
              item.nameTextColor = ColorMapUtil::qualityMapColor(currency.color);
              item.quality = currency.quality;
              item.iconScale = currency.iconScale;
              // The level is read when the award is described, not at installation, so the number
              // follows the commander's progress.
              if (isForEachLevel(award)) item.num *= commander().level;
            }});
  }
}

}  // namespace award
