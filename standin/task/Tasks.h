// Tasks. They hear the deeds of all other features, none of which knows them.
#pragma once
#include <string_view>

namespace task {

// Deeds
inline constexpr std::string_view kClaimedTask =
    "claimed a task";  // `task_id`, and `category`: 1 daily, 2 once, 3 random
inline constexpr std::string_view kSignedIn = "signed in";

}  // namespace task
