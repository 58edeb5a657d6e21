// The notices about the game. The server sends them at the start, and again when the mailbox asks for them.
#pragma once
#include "base/Value.h"
#include "core/BaseModel.h"

namespace account {

struct NoticeList : LaunchModel {
  Value notices;  // each with `title`, `content`, `inscribe` (who signs it) and `create_time`
};

}  // namespace account
