// Tells the player, once for each time that a boss can be fought, that this is now so, and leads him there.
#pragma once
#include <functional>
#include <string>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "ui/BaseDialog.h"

namespace city {

class BossNoticeDialog : public BaseDialog {
 public:
  BossNoticeDialog(const std::string& title, const std::string& description, const std::string& award,
                   std::function<void()> go);
};

// When the bosses can be fought, as the login has told: lists of {start, end}.
struct BossTimes : BaseModel {
  Value main;
};

void checkBossNotices();

}  // namespace city
