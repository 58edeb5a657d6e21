#include "achievement/PicAddTips.h"

#include <deque>

#include "achievement/AchievementModel.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/Stage.h"
#include "tank/ManualWords.h"
#include "ui/Hint.h"
#include "ui/MainScene.h"

namespace achievement {
using namespace tank;

namespace {
// Seconds from one picture to the next, and from a picture to its bonus. The next picture comes at least another second
// later, because whenPlayerIsFree() waits that long.
constexpr float kNextAfter = 1, kBonusAfter = 0.3f;
constexpr float kLine = 42;
constexpr float kStampTime = 4;  // seconds; with ToastMotion::Stamp a toast is shown for half of this time

// New pictures of which the player is yet to be told, one after the other.
struct PicAddNews : BaseModel {
  std::deque<TankPtr> waiting;
  void tellNext();
};

// A toast about a new picture, over the city. It goes at once when a screen, a dialog or another scene opens.
struct PicAddView : BaseView {
  explicit PicAddView(const char* layout) : BaseView(layout) {
    Stage::current().realClock.every(life(), 0, [this](float) {
      if (!isPlayerFree()) dismiss();
    });
  }
};

struct PicAddTips : PicAddView {
  explicit PicAddTips(const TankEntity& tank) : PicAddView("view/achievement/PicAddTips") {
    Label& name = InjectView<Label>("Name");
    name.setText(tank.name());
    layStrip(node(), -InjectView("icon").size().width, name.size().width, 0, kLine);
  }
};

// What a new picture adds to all tanks, written with a font: the pictures of digits for other rising numbers have no
// decimal point.
struct PicAddBonus : PicAddView {
  explicit PicAddBonus(const ManualBonus& bonus) : PicAddView("view/achievement/PicAddBonus") {
    Label& words = InjectView<Label>("bonus");
    words.setText(nameOf(bonus) + " " + amountOf(bonus));
    layStrip(node(), -InjectView("allTanks").size().width, words.size().width, words.position().y, kLine);
  }
};

void announce(const TankEntity& tank) {
  hint().showImageToast(create<PicAddTips>(tank), ToastMotion::Stamp, kStampTime);
  const ManualBonus bonus = Manual::bonusOfPicture(tank.tankConfig());
  if (!bonus.type) return;
  Stage::current().clock.after(login().life, kBonusAfter, [bonus] {
    if (isPlayerFree()) hint().showImageToast(create<PicAddBonus>(bonus), ToastMotion::Rise, 1.5f);
  });
}

void PicAddNews::tellNext() {
  if (waiting.empty()) return;
  whenPlayerIsFree(life(), [this] {
    announce(*waiting.front());
    Stage::current().realClock.after(life(), kNextAfter, [this] {
      waiting.pop_front();
      tellNext();
    });
  });
}
}  // namespace

void showPicAddTips(const Value& kinds) {
  if (!dynamic_cast<MainScene*>(Stage::current().scene())) return;
  PicAddNews& news = model<PicAddNews>();
  const bool isTelling = !news.waiting.empty();
  for (const Value& kind : kinds.items())
    if (const TankPtr tank = model<AchievementModel>().atPic(kind.whole())) news.waiting.push_back(tank);
  if (!isTelling) news.tellNext();
}

}  // namespace achievement
