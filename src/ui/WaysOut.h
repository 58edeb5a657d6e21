// The buttons that lead out of a view, as layouts call them. Escape presses them, and where a damaged layout lacks one,
// another takes its place (BaseView).
#pragma once
#include <algorithm>
#include <string_view>

#include "engine/Node.h"

// One whose name doesn't say it stands with the layout that it leads out of.
inline constexpr std::string_view kWaysOut[] = {"closeBtn",
                                                "close_btn",
                                                "close_button",
                                                "Btn_close",
                                                "Close",
                                                "exitBtn",
                                                "returnBtn",
                                                "backBtn",
                                                "cancelBtn",
                                                "cancel_btn",
                                                "Btn_cancel",
                                                "Button_no",
                                                "MainView/close",
                                                "MainView/Button_5",
                                                "DiamondDialog/Button_1",
                                                "TankTip/btn_ok",
                                                "ShareView/Panel_1",
                                                "AnnouncementDialog/confirmBtn"};

inline bool isWayOut(std::string_view layout, std::string_view name) {
  return std::ranges::any_of(kWaysOut, [&](std::string_view way) {
    return way == name || (way.size() == layout.size() + 1 + name.size() && way.starts_with(layout) &&
                           way[layout.size()] == '/' && way.ends_with(name));
  });
}

bool leadsOut(const Node& node);
