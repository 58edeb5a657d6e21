// What opens at which commander level, by the table function_open, and the view ids by which tables name screens.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

namespace functions {

const Value& functionNamed(std::string_view moduleType);    // its row; empty for a name without one
int64_t getOpenLevelByModule(std::string_view moduleType);  // 1 for what no row holds back
int64_t openLevelOfRow(int64_t row);
int64_t getLevelOfOpenArena();

// Whether this client has screens for a function. A function without screens is never announced or pointed at.
bool hasScreens(const Value& row);
std::vector<Value> rowsByLevel();  // all functions, in the order in which they open
// The next function that opens: the first one at this level or later that has screens. Empty if there is none.
Value findNextOpenData(int64_t level);
std::string getFunctionIcon(const Value& row);

namespace ModuleUtil {
int64_t getViewIdByType(std::string_view moduleType);  // 0 for what has none
bool hasScreens(int64_t viewId);  // whether this client can show it; true for an id that names nothing
// Opens the screen with this view id. `opened` is called when the screen has come up; its door may refuse. For an
// unknown id nothing happens.
void viewRedirectByViewId(int64_t viewId, const std::function<void()>& opened = {});
}  // namespace ModuleUtil

}  // namespace functions
