/*
 * Ties the dialog's two buttons to the two share functions, which take the dialog's life as owner
 * and show a hint when the answer comes.
 */
#include "battle/BattleShareDialog.h"

#include "battle/BattleService.h"
#include "core/SDK.h"
#include "core/TextUtil.h"

namespace battle {

namespace {
constexpr TextId kShared = 5001_text;
// The outcome is used directly as the index, so these must keep the order of its values.
constexpr TextId kOutcomes[] = {132401_text, 132402_text, 132403_text};  // by SDK::Outcome
}  // namespace

void shareToChat(const Life& owner) {
  BattleService::share({owner, [](const Value&) { hint(text(kShared)); }});
}

void shareToFacebook(const Life& owner) {
  SDK::shareToFacebook(owner, [](SDK::Outcome outcome, const Value&) { hint(text(kOutcomes[outcome])); });
}

BattleShareDialog::BattleShareDialog() : BaseDialog("view/battle/BattleShareDialog") {
  isCanceledOnTouchOutside = true;
  OnClick("chat_share_btn", [this] { shareToChat(life()); }, {.hasAudio = false});
  OnClick("fb_share_btn", [this] { shareToFacebook(life()); }, {.hasAudio = false});
}

}  // namespace battle
