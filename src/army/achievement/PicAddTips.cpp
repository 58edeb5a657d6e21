#include "achievement/PicAddTips.h"

#include <deque>

#include "achievement/AchievementModel.h"
#include "award/Winnings.h"
#include "core/Dru.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/Stage.h"
#include "tank/ManualWords.h"
#include "ui/Alert.h"
#include "ui/Hint.h"
#include "ui/MainScene.h"

namespace achievement {
using namespace tank;

namespace {
constexpr float kFirstAfter = 1, kNextAfter = 2, kBonusAfter = 0.3f, kLookAgainAfter = 0.5f;  // seconds
constexpr float kLine = 42;
constexpr float kStampTime = 2 * kNextAfter;  // a stamp is seen for half of its time

// Pictures that he has yet to hear of. They wait until he is in the city and nobody speaks to him, for anywhere else
// their words would lie over others.
class PicAddNews : public BaseModel {
 public:
  void add(const Value& kinds);
  bool isInTheWay() const;

 private:
  void tellAfter(float seconds);
  void tellNext();

  std::deque<TankPtr> waiting_;
  Timetable::Handle next_;
};

// Leaves at once when it comes to lie over something.
struct PicAddView : BaseView {
  explicit PicAddView(const char* layout) : BaseView(layout) {
    Stage::current().realClock.every(life(), 0, [this](float) {
      if (model<PicAddNews>().isInTheWay()) dismiss();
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

// In letters, for the digits of other rising numbers have no decimal point.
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
    if (!model<PicAddNews>().isInTheWay()) hint().showImageToast(create<PicAddBonus>(bonus), ToastMotion::Rise, 1.5f);
  });
}

void PicAddNews::add(const Value& kinds) {
  for (const Value& kind : kinds.items())
    if (const TankPtr tank = model<AchievementModel>().atPic(kind.whole())) waiting_.push_back(tank);
  if (!next_.isRunning()) tellAfter(kFirstAfter);
}

bool PicAddNews::isInTheWay() const {
  if (!dynamic_cast<MainScene*>(&runningScene()) || model<award::Winnings>().areSeen()) return true;
  const bool isInCity = runningScene().controllerStack.size() == 1 && runningScene().dialogStack.size() == 0;
  return !isInCity || alert().isOpen() || dru.isNoviceGuide || dru.isTriggerGuide;
}

void PicAddNews::tellAfter(float seconds) {
  next_ = Stage::current().clock.after(life(), seconds, [this] { tellNext(); });
}

void PicAddNews::tellNext() {
  if (waiting_.empty()) return;
  if (isInTheWay()) return tellAfter(kLookAgainAfter);
  announce(*waiting_.front());
  waiting_.pop_front();
  tellAfter(kNextAfter);
}
}  // namespace

void showPicAddTips(const Value& kinds) {
  if (dynamic_cast<MainScene*>(Stage::current().scene())) model<PicAddNews>().add(kinds);
}

}  // namespace achievement
