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

// Whether this client can show the function. One that it can't show is never announced, pointed at or asked for.
bool hasScreens(const Value& row);
std::vector<Value> rowsByLevel();  // all functions, in the order in which they open
// The first function that opens at that level or later and has screens; empty past the last one.
Value findNextOpenData(int64_t level);
std::string getFunctionIcon(const Value& row);

namespace ModuleUtil {
int64_t getViewIdByType(std::string_view moduleType);  // 0 for what has none
bool hasScreens(int64_t viewId);  // whether this client can show it; true for an id that names nothing
// Calls back when the screen comes up, which a door may refuse. An id that names nothing does nothing.
void viewRedirectByViewId(int64_t viewId, const std::function<void()>& opened = {});
}  // namespace ModuleUtil

}  // namespace functions
