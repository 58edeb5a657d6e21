// The entrance of the shops: a tile for the tank shop, and one for the item shop.
#pragma once
#include "core/MainCommand.h"
#include "rules/modules/Trade.h"
#include "ui/ViewStyle1.h"

namespace shop {

struct ShopView : BaseView {
  ShopView() : BaseView("view/shop/ShopView") {
    addView<ViewStyle1>({.titleUrl = "Resources/common/title/shop.png", .onExit = [this] { dismiss(); }});
    OnClick("bg1", [] { MainCommand::viewRedirectByModuleType(ModuleType::TANK_SHOP); }, {.isScale = false});
    OnClick("bg2", [] { MainCommand::viewRedirectByModuleType(ModuleType::PROP_SHOP); }, {.isScale = false});
  }
};

}  // namespace shop
