#include "award/Price.h"

#include "award/AwardItem.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"

namespace award {
using player::UserInfoEntity;

namespace {
constexpr TextId kNotEnough = 112001_text;

constexpr std::pair<int, Property<int64_t> UserInfoEntity::*> kBalances[] = {
    {AwardType::DIAMOND, &UserInfoEntity::diamond},
    {AwardType::ENERGY, &UserInfoEntity::energy},
    {AwardType::SILVER, &UserInfoEntity::silver},
    {AwardType::EXP_CARD, &UserInfoEntity::expCard},
    {AwardType::TECHNOLOGY_HAMMER, &UserInfoEntity::technologyHammer},
    {AwardType::BLUE_IRON, &UserInfoEntity::blueIron},
    {AwardType::PURPLE_IRON, &UserInfoEntity::purpleIron},
    {AwardType::ORANGE_IRON, &UserInfoEntity::orangeIron},
    {AwardType::EXPEDITION_COINS, &UserInfoEntity::expeditionCoins},
    {AwardType::WHISKY, &UserInfoEntity::whisky},
    {AwardType::ADVANCE_MATERAIL, &UserInfoEntity::advanceMaterial},
    {AwardType::PRESTIGE, &UserInfoEntity::prestige},
    {AwardType::TYPE_SOUL_FRAGMENT, &UserInfoEntity::soul_fragment},
    {AwardType::RAFFLE_TICKET, &UserInfoEntity::ticket},
    {AwardType::REPUTATION, &UserInfoEntity::reputation},
    {AwardType::ARENA_COIN, &UserInfoEntity::arena_coin},
    {AwardType::MILITARY_EXPLOIT, &UserInfoEntity::military_exploit},
};
}  // namespace

int64_t balanceOf(int currency) {
  for (const auto& [type, balance] : kBalances)
    if (type == currency) return player::commander().*balance;
  return 0;
}

bool affords(int currency, int64_t price, const std::string& ownWords) {
  if (balanceOf(currency) >= price) return true;
  if (currency == AwardType::DIAMOND)
    MainCommand::viewRedirectByModuleType(ModuleType::DIAMOND_NOT_ENOUGH);
  else if (currency == AwardType::ENERGY)
    MainCommand::viewRedirectByModuleType(ModuleType::BUY_OR_USE);
  else
    hint(ownWords.empty() ? text(kNotEnough, getAwardNameByType(currency)) : ownWords);
  return false;
}

}  // namespace award
