#include "ui/PreloadCommand.h"

#include <iterator>

#include "core/CachePoolUtil.h"
#include "core/Config.h"

namespace {
using Load = void (*)(const std::string& name, Life& owner, std::function<void()> ready);
constexpr Load sheet = CachePoolUtil::addPlistAsync, picture = CachePoolUtil::addJPGAsync,
               animation = CachePoolUtil::addArmatureFileAsync;

constexpr std::pair<Load, const char*> kLoads[] = {
    // Everywhere
    {sheet, "Resources/common/frame/common_frame"},
    {sheet, "Resources/common/icon/common_icon"},
    {sheet, "Resources/common/button/common_button"},
    {sheet, "Resources/common/img/common_img"},
    {sheet, "Resources/common/item/common_item"},
    {sheet, "Resources/common/title/common_title"},
    {sheet, "Resources/common/txt/common_txt"},
    // Garage, equipment, formation and storage
    {picture, "Resources/garage/BG_garage.jpg"},
    {sheet, "Resources/garage/garage"},
    {sheet, "Resources/storage/storage"},
    // Campaign
    {sheet, "Resources/campaign/campaign"},
    {picture, "Resources/campaign/GK_6.jpg"},
    {picture, "Resources/campaign/GK_38.jpg"},
    {animation, "fx/ui/campaign/ui_fx_bihua"},
    {animation, "fx/ui/campaign/ui_fx_kuangzi"},
    {animation, "fx/ui/campaign/ui_fx_saodang"},
    {animation, "fx/ui/campaign/ui_fx_tubiaojiang"},
    {animation, "fx/ui/campaign/ui_fx_xiangziguang"},
    {animation, "fx/ui/campaign/ui_fx_cqyan"},
    {animation, "fx/ui/campaign/UI_fx_guankajiesuo"},
    // Card extraction, battle room, suits of equipment
    {animation, "fx/ui/ui_fx_chouka"},
    {sheet, "Resources/activity/activity"},
    {picture, "Resources/activity/bg.jpg"},
    {animation, "fx/ui/Flame"},
    // Login
    {sheet, "Resources/login/bind"},
    {sheet, "Resources/login/login"},
    // Main city
    {picture, "Resources/main_city/building/main_bg.jpg"},
    {sheet, "Resources/main_city/building/maincity_building"},
    {sheet, "Resources/main_city/main_city"},
};
static_assert(std::size(kLoads) == PreloadCommand::total);
}  // namespace

void PreloadCommand::start(Life& owner, std::function<void()> callback) {
  for (const char* table : {"guide_monster", "step_guide", "payment_dev", "chapter"}) config(table);
  for (const auto& [load, name] : kLoads) load(name, owner, callback);
}
