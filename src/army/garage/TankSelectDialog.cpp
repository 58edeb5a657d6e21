/*
 * Builds the picker's list from the garage and the context's formation, shows it in a table of
 * cells, and passes the player's choice to the caller. refresh fills tanks_, the table's count and
 * fill read it, and a tap on a cell goes through chosen_ to params_.choose. pickTankFor supplies
 * such a choose: it saves the choice through GarageService and closes the picker once the save is
 * reported. Reviving a dead tank stays within its cell.
 */
#include "garage/TankSelectDialog.h"

#include <algorithm>

#include "core/GuideGate.h"
#include "core/TextUtil.h"
#include "engine/RichText.h"
#include "garage/Dots.h"
#include "garage/GarageService.h"
#include "garage/TankImg.h"
#include "reddot/RedDot.h"
#include "tank/GarageModel.h"
#include "tank/Marks.h"
#include "tank/TankTip.h"
#include "ui/Alert.h"
#include "ui/DialogStyle.h"

namespace garage {
using namespace tank;

namespace {
constexpr TextId kRevive = 14013_text, kNoRevivalsLeft = 14014_text, kTimes = 115001_text, kRevived = 14015_text,
                 kSpend = 14017_text, kToRevive = 14018_text, kReviveTank = 14019_text, kCancel = 14020_text;

// The tanks for the picker: those of the formation by their positions, the others with the best first.
std::vector<TankPtr> listOf(TankList list, const Value& formation) {
  const auto& garage = model<GarageModel>();
  std::vector<TankPtr> selected, unselected;
  // A position whose id finds no tank is skipped, so with tanks on positions 1 and 4 only, the
  // list starts with two tanks and no gap.
  for (int position = 1; position <= kPositions; ++position)
    if (const TankPtr tank = garage.getEntityByUniqueID(formation[positionKey(position)].whole()))
      selected.push_back(tank);
  if (list == TankList::Selected) return selected;

  for (const auto& [uniqueId, tank] : garage.tanks().all())
    if (!std::ranges::count(selected, tank)) unselected.push_back(tank);
  std::ranges::stable_sort(unselected, GarageModel::isBetter);
  // The formation goes in front only after the sort, so isBetter can't disturb the order of its
  // positions.
  if (list == TankList::All) unselected.insert(unselected.begin(), selected.begin(), selected.end());
  return unselected;
}

Own<Node> revivalQuestion(int64_t diamonds) {
  const TextStyle style{.size = 24};
  auto words = make<RichText>();
  words->setSize({460, 150});
  words->setAnchor({0.5f, 0.5f});
  words->setAlignment({0.5f, 0.5f});
  words->add(text(kSpend), style);
  words->add(make<Sprite>("Resources/common/icon/coin/1a.png"));
  words->add(std::to_string(diamonds) + text(kToRevive), style);
  return words;
}

class TankSelectCell : public BaseView {
 public:
  TankSelectCell(const FormationContext& context, std::function<void(int64_t uniqueId)> choose)
      : BaseView("view/garage/TankSelectCell"), context_(context) {
    // The handlers read tank_ when tapped, since render may give the same cell another tank later.
    // So render has to run before the first tap.
    OnClick(btn, [this, choose] { choose(tank_->unique_id); });
    OnClick(quality, [this] { showTip(); });
    OnClick("resurrectionBtn", [this] { offerRevival(); });
    InjectView("fightJapanNode").setVisible(bool(context.conditionOf));
  }

  void render(const TankPtr& tank) {
    tank_ = tank;
    quality.setPicture(tank->getIconBg());
    InjectView<Sprite>("tankIcon").setPicture(tank->getIcon());
    tankName.setText(tank->nameWithAdvance());
    tankName.setColor(tank->getFontColor());
    InjectView<Label>("tankLevel").setText(std::to_string(tank->level));
    showStars(*this, tank->star(), "s");
    showRefits(*this, tank->reform_stage);
    if (context_.conditionOf) showCondition();
    showNewBadge(lookAt(*tank));
  }

  Node& btn = InjectView("btn");

 private:
  void showCondition() {
    const Condition condition = context_.conditionOf(tank_->unique_id);
    bars.show(condition);
    btn.setVisible(!condition.isDead);
    quality.setTouchable(!condition.isDead);
    for (const char* name : {"resurrectionBtn", "diedSignPanel"}) InjectView(name).setVisible(condition.isDead);
  }

  void showNewBadge(bool isNew) {
    // A cell may be rendered several times, so the old badge goes first; otherwise badges would
    // pile up or stay on a tank that isn't new.
    if (badge_) badge_->remove();
    if (!isNew) return;
    auto& badge = quality.add(make<reddot::RedDot>());
    badge.name = "newBadge";
    badge.setPosition({185, 107});
    badge.update(true);
    badge_ = badge;
  }

  void showTip() { alert().showTip(create<TankTip>(*tank_)); }

  void offerRevival() {
    // The id is taken before the question opens, because the cell may have another tank by the
    // time of the answer.
    const int64_t uniqueId = tank_->unique_id;
    alert().showWithNode(revivalQuestion(context_.revivalOf(uniqueId).diamonds),
                         {.title = text(kReviveTank),
                          .size = {560, 250},
                          .flags = {{text(kCancel)}, {text(kRevive)}},
                          .btnClickFunc = guarded(life(),
                                                  [this, uniqueId](int button) {
                                                    if (button == 1) revive(uniqueId);
                                                  }),
                          .contentAt = Point{0, 15}});
  }

  void revive(int64_t uniqueId) {
    // The terms are asked for again, as they may have changed since the question was shown. No
    // allowed value means no limit; with 3 allowed and 3 used the player gets a hint and no
    // request is sent.
    const Revival terms = context_.revivalOf(uniqueId);
    if (terms.allowed && terms.used >= *terms.allowed)
      return hint(text(kNoRevivalsLeft) + std::to_string(*terms.allowed) + text(kTimes));
    context_.revive(uniqueId, {life(), [this](const Value&) {
                                 hint(text(kRevived));
                                 showCondition();
                               }});
  }

  const FormationContext& context_;
  TankPtr tank_;
  Ref<> badge_;

  Sprite& quality = InjectView<Sprite>("quality");
  Label& tankName = InjectView<Label>("tankName");
  ConditionBars& bars = addViewTo<ConditionBars>(InjectView("bars"));
};
}  // namespace

TankSelectDialog::TankSelectDialog(const Params& params) : BaseDialog("view/garage/TankSelectDialog"), params_(params) {
  addView<DialogStyle1>({.size = {916, 580},
                         .titleUrl = "Resources/common/title/choose_tank_list.png",
                         .onClose = [this] { dismiss(); }});
  refresh();

  // chosen_ is set before the caller runs, because refresh compares it with the formation to
  // notice a change that went through.
  const auto choose = [this](int64_t uniqueId) { params_.choose(chosen_ = uniqueId, *this); };
  const auto fill = [this](Node& row, int index) {
    auto& cell = viewOf<TankSelectCell>(row);
    cell.render(tanks_[index]);
    if (index == 0) guideGate().targets["first tank"] = cell.btn;
  };
  list.show({.count = [this] { return int(tanks_.size()); },
             .size = {830, 150},
             .make = [this, choose] { return create<TankSelectCell>(params_.context, choose); },
             .fill = fill});
}

void TankSelectDialog::refresh() {
  const Value formation = params_.context.formation();
  tanks_ = listOf(params_.list, formation);
  InjectView("nobody").setVisible(tanks_.empty());
  list.reload();
  // Before the first choice chosen_ is 0, and the test for it keeps a 0 in the formation from
  // closing the picker.
  for (const auto& [place, uniqueId] : formation.fields())
    // The chosen tank stands in the formation by now: the server has done the change, and only its answer got lost.
    if (chosen_ && uniqueId.whole() == chosen_) return dismiss();
}

void showTankListDialog(const TankSelectDialog::Params& params, bool update) {
  // The default argument lets show serve both as the callback for the reply and as a plain call.
  // The request hangs on the login's life, since no dialog exists yet that could own it.
  const auto show = [params](const Value& = {}) { showDialog<TankSelectDialog>(params); };
  update ? GarageService::getMainData({login().life, show}) : show();
}

void pickTankFor(int position, const FormationContext& context) {
  // True while a request is under way, as no spinner keeps the player from tapping again.
  const auto isAsked = std::make_shared<bool>();
  const auto put = [=](int64_t uniqueId, TankSelectDialog& picker) {
    // exchange reads and sets the flag in one step: the first tap gets false and goes on, a second
    // gets true and stops. done clears it for a refused save too, so the player can pick again.
    if (std::exchange(*isAsked, true)) return;
    // The player may close the picker before the answer has come.
    const auto done = [=, shown = Ref<>(picker.node())](bool isSaved) {
      *isAsked = false;
      if (isSaved && shown) viewOf<TankSelectDialog>(*shown).dismiss();
    };
    model<GarageService>().put(context, position, uniqueId, done);
  };
  showTankListDialog({.context = context, .choose = put});
}

}  // namespace garage
