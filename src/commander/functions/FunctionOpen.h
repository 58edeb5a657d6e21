// Which functions of the game open at which commander level, by the table function_open, and the view ids by which
// tables name screens.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

namespace functions {

const Value& functionNamed(std::string_view moduleType);    // the function's row in the table; empty if it has none
int64_t getOpenLevelByModule(std::string_view moduleType);  // 1 for a function without a row
int64_t openLevelOfRow(int64_t row);
int64_t getLevelOfOpenArena();

// Whether this client has screens for a function. A function without screens is never announced or pointed at.
bool hasScreens(const Value& row);
std::vector<Value> rowsByLevel();  // all functions, in the order in which they open
// The next function that opens: the first one at this level or later that has screens. Empty if there is none.
Value findNextOpenData(int64_t level);
std::string getFunctionIcon(const Value& row);

namespace ModuleUtil {
int64_t getViewIdByType(std::string_view moduleType);  // 0 for a module type without a view id
bool hasScreens(int64_t viewId);  // whether this client can show the screen with this view id; true for an unknown id
// Opens the screen with this view id. `opened` is called when the screen has come up; if the server or a level forbids
// the screen, it is never called. For an unknown id nothing happens.
void viewRedirectByViewId(int64_t viewId, const std::function<void()>& opened = {});
}  // namespace ModuleUtil

}  // namespace functions
