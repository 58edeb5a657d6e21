/*
 * Lists the reports of a checkpoint and plays the one whose button is tapped. The table fills each
 * item from a report; on a tap the item requests that report's details by its kid and hands the
 * fight to battle::watchBattle().
 */
#include "campaign/HowToPlayDialog.h"

#include "base/Text.h"
#include "battle/playBattle.h"
#include "campaign/CampaignService.h"
#include "engine/TableView.h"
#include "ui/DialogStyle.h"

namespace campaign {

HowToPlayItem::HowToPlayItem(int64_t checkpointId) : BaseView("view/campaign/HowToPlayItem") {
  const Answer watch{life(), [](const Value& reply) { battle::watchBattle(reply["fight_result"]); }};
  // kid_ is read at the tap and not captured, because update() can give the same item another
  // report.
  OnClick("seeBtn", [this, checkpointId, watch] { CampaignService::passReportDetail(checkpointId, kid_, watch); });
}

void HowToPlayItem::update(const Value& report) {
  kid_ = report["kid"].whole();
  InjectView<Label>("nameTxt").setText(report["nickname"].text());
  InjectView<Label>("lvTxt").setText(fillIn("LV.%d", report["level"].whole()));
}

HowToPlayDialog::HowToPlayDialog(int64_t checkpointId, const Value& reports)
    : BaseDialog("view/campaign/HowToPlayDialog") {
  isCanceledOnTouchOutside = true;
  addView<DialogStyle5>({.size = {533, 615}});
  OnClose("closeBtn", {}, kUsualTap);
  // The callbacks capture `reports` by value, as they are still needed after the constructor has
  // returned.
  InjectView<TableView>("reports").show(
      {.count = [reports] { return int(reports.size()); },
       .size = {500, 95},
       .make = [checkpointId] { return create<HowToPlayItem>(checkpointId); },
       .fill = [reports](Node& row, int index) { viewOf<HowToPlayItem>(row).update(reports[index]); }});
}

}  // namespace campaign
