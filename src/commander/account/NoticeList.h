// The game's notices, as the server tells them at the start and whenever the mailbox asks again.
#pragma once
#include "base/Value.h"
#include "core/BaseModel.h"

namespace account {

struct NoticeList : LaunchModel {
  Value notices;  // each with `title`, `content`, `inscribe` (who says so) and `create_time`
};

}  // namespace account
