#include "achievement/PicAddTips.h"

#include "achievement/AchievementModel.h"
#include "award/Winnings.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/Stage.h"
#include "tank/ManualWords.h"
#include "ui/Hint.h"
#include "ui/MainScene.h"

namespace achievement {
using namespace tank;

namespace {
constexpr float kFirstAfter = 1, kNextAfter = 2, kBonusAfter = 0.3f;  // seconds
constexpr float kStampTime = 2 * kNextAfter;                          // a stamp is seen for half of its time

struct Silence : BaseModel {
  double until = 0;  // by the stage's clock
};

// Leaves at once when he wins something else, which it would lie over.
struct PicAddNews : BaseView {
  explicit PicAddNews(const char* layout) : BaseView(layout) {
    Stage::current().realClock.every(life(), 0, [this](float) {
      if (model<award::Winnings>().areSeen()) dismiss();
    });
  }
};

struct PicAddTips : PicAddNews {
  explicit PicAddTips(const TankEntity& tank) : PicAddNews("view/achievement/PicAddTips") {
    InjectView<Label>("Name").setText(tank.name());
    InjectView<Label>("Name").setColor(tank.getFontColor());
  }
};

// In letters, for the digits of other rising numbers have no decimal point.
struct PicAddBonus : PicAddNews {
  explicit PicAddBonus(const ManualBonus& bonus) : PicAddNews("view/achievement/PicAddBonus") {
    InjectView<Label>("bonus").setText(nameOf(bonus) + " " + amountOf(bonus));
  }
};

void announce(MainScene& scene, const TankPtr& tank) {
  if (model<award::Winnings>().areSeen())  // he has drawn again meanwhile
    return model<award::Winnings>().after([tank] { showPicAddTips(Value::list({tank->tank_id()})); });
  hint().showImageToast(create<PicAddTips>(*tank), ToastMotion::Stamp, kStampTime);
  const auto floatBonus = [bonus = Manual::bonusOfPicture(tank->tankConfig())] {
    if (bonus.type) hint().showImageToast(create<PicAddBonus>(bonus), ToastMotion::Rise, 1.5f);
  };
  scene.run(Sequence(Wait(kBonusAfter), Call(floatBonus)));
}
}  // namespace

void showPicAddTips(const Value& kinds) {
  auto* scene = dynamic_cast<MainScene*>(Stage::current().scene());
  if (!scene) return;
  float delay = std::max(kFirstAfter, float(model<Silence>().until - Stage::current().clock.now()));
  for (const Value& kind : kinds.items())
    if (const TankPtr tank = model<AchievementModel>().atPic(kind.whole())) {
      scene->run(Sequence(Wait(delay), Call([scene, tank] { announce(*scene, tank); })));
      delay += kNextAfter;
      model<Silence>().until = Stage::current().clock.now() + delay;  // those of the next reply wait for it
    }
}

}  // namespace achievement
