/*
 * Shows the gifts held by ServiceWarModel in a dialog, one row per gift, and claims them all with
 * a single request. showIfDue decides whether to open it. The rows then draw from a copy of the
 * list, while refresh looks at the model and closes the dialog once no gift is left there.
 */
#include "arena/Welfare.h"

#include "arena/ServiceWarModel.h"
#include "award/AwardItem.h"
#include "core/Dru.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "engine/TableView.h"
#include "player/UserInfoModel.h"

namespace arena {

namespace {
constexpr TextId kSentBy = 126001_text;
constexpr int64_t kLowestLevel = 40;
}  // namespace

void AwardsCell::setData(const Value& gift) {
  InjectView<Label>("name").setText(text(kSentBy, gift["senduser"]["nickname"].text()));
  InjectView<Label>("time").setText(gift["senduser"]["sendtime"].text());
  Node& box = InjectView("listContent");
  // If a row is filled again, the earlier gift's icons would otherwise stay beneath the new ones.
  box.removeChildren();
  box.add(award::createAwardView(gift["award"])).setPosition({100, 106});
}

void Welfare::showIfDue() {
  static Ref<> open;  // the dialog stays open while a screen covers the city
  const auto& gifts = model<ServiceWarModel>().getAllAwardsList();
  if (!open && dru.language == "cn" && player::commander().level() >= kLowestLevel && !gifts.empty())
    open = showDialog<Welfare>(gifts).node();
}

Welfare::Welfare(const std::vector<Value>& gifts) : BaseDialog("view/service_war/Welfare") {
  model<ServiceWarModel>().award = false;
  OnClose("backBtn", {}, {.isScale = false});
  OnClick("getrawardsBtn", [this] {
    // The reply isn't read here: its arrival alone closes the dialog.
    ServiceWarService::GetAllAwards({life(), [this](const Value&) { dismiss(); }}, true);
  });
  // The functions hold their own count and list, so the two agree even if the model's list is
  // replaced meanwhile.
  InjectView<TableView>("contentLayer")
      .show({.count = [count = int(gifts.size())] { return count; },
             .size = {587, 285},
             .make = [] { return create<AwardsCell>(); },
             .fill = [gifts](Node& row, int index) { viewOf<AwardsCell>(row).setData(gifts[index]); }});
}

void Welfare::refresh() {
  if (model<ServiceWarModel>().getAllAwardsList().empty()) dismiss();
}

}  // namespace arena
