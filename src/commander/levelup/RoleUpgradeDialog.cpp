#include "levelup/RoleUpgradeDialog.h"

#include <algorithm>
#include <vector>

#include "core/InternationalUtil.h"
#include "core/NodeUtil.h"
#include "core/TextUtil.h"
#include "engine/Effect.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/Stage.h"
#include "functions/FunctionOpen.h"
#include "player/UserInfoModel.h"

namespace levelup {
using namespace player;

namespace {
constexpr float kGap = 6, kOrderWidth = 480;
constexpr float kLanding = 0.25f;
constexpr float kLook = 0.5f;  // seconds before a tap closes the dialog: the player may have been tapping already
constexpr InternationalUtil::Words kOpensAt{"(Lv.%d)", "(%d级)"};

void playAt(Node& place, const char* name) { place.add(make<Effect>(name)).play(); }

class UpgradeInfoCell : public BaseView {
 public:
  explicit UpgradeInfoCell(const LevelStep& step) : BaseView("view/user/upgrade/UpgradeInfoCell") {
    const int64_t old = step.level, now = old + 1;
    const auto& user = model<UserInfoModel>();
    compare("lastLevel", "num_1", old, now);
    compare("lastEnergy", "num_2", step.energy, step.newEnergy);
    if (step.newEnergy <= step.energy) leaveOut("up_2");
    compare("lastTankLevel", "num_3", user.getMaxTankLevelByUserLevel(old), user.getMaxTankLevelByUserLevel(now));
    compare("lastEquip", "num_4", user.getMaxEquipLevelByUserLevel(old), user.getMaxEquipLevelByUserLevel(now));
    compare("lastTechnology", "num_5", user.getMaxTechnologyLevelByUserLevel(old),
            user.getMaxTechnologyLevelByUserLevel(now));
  }

 private:
  // Hides a row and spreads the others over the whole height.
  void leaveOut(const char* row) {
    std::vector<Node*> rows;
    for (const char* name : {"up_1", "up_2", "up_3", "up_4", "up_5"}) rows.push_back(&InjectView(name));
    const float top = rows.front()->position().y, bottom = rows.back()->position().y;
    InjectView(row).setVisible(false);
    std::erase(rows, &InjectView(row));
    for (size_t i = 0; i < rows.size(); ++i)
      rows[i]->setPosition({rows[i]->position().x, top - (top - bottom) * float(i) / float(rows.size() - 1)});
  }
  void compare(const char* before, const char* after, int64_t old, int64_t now) {
    append(InjectView<Label>(before), old);
    append(InjectView<Label>(after), now);
  }
  static void append(Label& caption, int64_t number) { caption.setText(caption.text() + std::to_string(number)); }
};
}  // namespace

RoleUpgradeDialog::RoleUpgradeDialog(const LevelStep& step) : BaseDialog("view/user/upgrade/RoleUpgradeDialog") {
  const int64_t level = step.level + 1;
  InjectView<Label>("level").setText(std::to_string(level));
  addViewTo<UpgradeInfoCell>(InjectView("info"), step);
  // If the commander has gained several levels at once, the dialog of the first level doesn't announce a function that
  // a later one of them has opened already.
  showNextFunction(std::max<int64_t>(level, commander().level));
  celebrate();

  InjectView("txtContinue").setVisible(false);
  Stage::current().clock.after(life(), kLook, [this] { letGo(); });
}

// The order, a medal, drops onto its place in the dialog, where light and confetti then burst out.
void RoleUpgradeDialog::celebrate() {
  Node& order = InjectView("order");
  NodeUtil::shrinkOnTablets(order);
  const float across = order.scaleX(), up = order.scaleY();
  // On tablets the order is smaller, and both panels beside it move into the free room.
  for (const char* beside : {"info", "next_open_bg"}) {
    Node& table = InjectView(beside);
    table.setPosition(table.position() - Point{kOrderWidth * (1 - across) / 3, 0});
  }
  order.setScale(2.4f * across, 2.4f * up);
  order.run(Sequence(ScaleTo(kLanding, 0.92f * across, 0.92f * up).eased(sineIn), Call([this] {
                       playAt(InjectView("glory"), "fx/ui/level_glory");
                       playAt(InjectView("confetti"), "fx/ui/level_confetti");
                     }),
                     ScaleTo(kLanding, across, up).eased(backOut)));
  Node& title = InjectView("roleTitle");
  title.setScale(0);
  title.run(Sequence(Wait(kLanding), ScaleTo(kLanding, 1).eased(backOut)));
}

void RoleUpgradeDialog::showNextFunction(int64_t level) {
  const Value next = functions::findNextOpenData(level + 1);
  InjectView("next_open_bg").setVisible(next.exists());
  if (!next.exists()) return;
  Label &name = InjectView<Label>("open_name"), &opensAt = InjectView<Label>("open_level");
  name.setText(tableText(next, "note"));
  opensAt.setText(fillIn(kOpensAt(), next["open_level"].whole()));
  opensAt.setPosition(name.position() + Point{name.size().width + kGap, 0});
  InjectView<Label>("open_des").setText(tableText(next, "introduce"));
  InjectView<Sprite>("open_icon").setPicture(functions::getFunctionIcon(next));
}

void RoleUpgradeDialog::letGo() {
  InjectView("txtContinue").setVisible(true);
  OnClick(mask, [this] {
    dismiss();
    model<RoleUpgradeModel>().redirectRoleUpgrade();
  });
}

}  // namespace levelup
