/*
 * Shows the six encouragements with their costs and effects, and lets the player pay for them in
 * whisky or buy more whisky. Everything on display is read back from FightJapanModel and the
 * whisky balance by refresh(), which runs once at construction and again after each successful
 * request. The requests go through FightJapanService, whose handlers store the reply in the model,
 * so the callbacks here don't read the reply themselves.
 */
#include "expedition/EncourageDialog.h"

#include "core/Chance.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "expedition/FightJapanModel.h"
#include "expedition/FightJapanService.h"
#include "rules/Expedition.h"
#include "rules/FeatureAwards.h"
#include "ui/Alert.h"
#include "ui/DialogStyle.h"

namespace expedition {
using namespace Expedition;

namespace {
constexpr TextId kPay = 13001_text, kDiamonds = 13002_text, kFor = 13003_text, kWhisky = 13004_text,
                 kQuestionMark = 13005_text, kBuyWhisky = 13006_text, kCancel = 13007_text, kBuy = 13008_text,
                 kBought = 13009_text;
// Kinds count from 1 and these arrays from 0, so kind 3 is found at index 2, which is 13015_text.
constexpr TextId kEncouraged[kEncouragements] = {13013_text, 13014_text, 13015_text,
                                                 13016_text, 13017_text, 13018_text};
constexpr TextId kEffects[kEncouragements] = {13019_text, 13020_text, 13021_text, 13022_text, 13023_text, 13024_text};

struct Remark {
  TextId words;
  float width;  // the width of the speech bubble
};
constexpr Remark kRemarks[] = {{13010_text, 510}, {13011_text, 550}, {13012_text, 640}};
}  // namespace

EncourageDialog::EncourageDialog() : BaseDialog("view/fightJapan/EncourageDialog") {
  addView<DialogStyle2>({.size = {880, 515},
                         .offset = {28.5f, 20.5f},
                         .titleUrl = "Resources/common/title/encourage_title.png",
                         .onClose = [this] { dismiss(); }});
  // The order matters: buttons_ is filled by ascending kind, and refresh() finds the button of a
  // kind at index kind - 1.
  for (int kind = 1; kind <= kEncouragements; ++kind) {
    Node& button = InjectView(fillIn("encourageBtn%d", kind));
    OnClick(button, [this, kind] { encourage(kind); });
    buttons_.emplace_back(button);
  }
  OnClick("buyWhiskyBtn", [this] { offerWhisky(); });
  OnClick("girlBtn", [this] { remark(); });
  // Has to follow the loop, because refresh() indexes buttons_ without checking its size.
  refresh();
}

void EncourageDialog::refresh() {
  const auto& run = model<FightJapanModel>();
  totalWhiskyTxt.setText(std::to_string(award::balanceOf(AwardType::WHISKY)));
  for (int kind = 1; kind <= kEncouragements; ++kind) {
    InjectView<Label>(fillIn("valueTxt%d", kind)).setText(std::to_string(run.costOf(kind)));
    buttons_[size_t(kind - 1)].setPrice(run.costOf(kind));
    // Morale recovery is a plain amount and the other kinds are percentages: a bonus of 10 reads
    // "10" for the former and "10%" for the rest.
    InjectView<Label>(fillIn("effectTxt%d", kind))
        .setText(text(kEffects[kind - 1]) + std::to_string(run.bonusOf(kind)) + (kind == MoraleRecovery ? "" : "%"));
  }
}

void EncourageDialog::encourage(int kind) {
  FightJapanService::setEncourage(kind, {life(), [this, kind](const Value&) {
                                           hint(text(kEncouraged[kind - 1]));
                                           refresh();
                                         }});
}

void EncourageDialog::offerWhisky() {
  // The price depends on how many purchases the model has counted, so it is worked out anew each
  // time the offer opens.
  const int64_t price = whiskyPrice(model<FightJapanModel>().whiskyBuyTimes);
  const auto answered = [this](int button) {
    // Buttons are numbered from 0 in the order of `flags` below: 0 is cancel, 1 is buy.
    if (button == 1) buyWhisky();
  };
  alert().show({.title = text(kBuyWhisky),
                .content = {{text(kPay)},
                            {std::to_string(price) + text(kDiamonds), {.size = 20, .color = {255, 255, 0}}},
                            {text(kFor)},
                            {text(kWhisky, kWhiskyOfAPurchase), {.size = 20, .color = {0, 255, 0}}},
                            {text(kQuestionMark)}},
                .size = {533, 250},
                .flags = {{text(kCancel)}, {text(kBuy)}},
                .btnClickFunc = guarded(life(), answered)});
}

void EncourageDialog::buyWhisky() {
  FightJapanService::buyWhisky({life(), [this](const Value&) {
                                  hint(text(kBought));
                                  refresh();
                                }});
}

void EncourageDialog::remark() {
  const Remark& remark = kRemarks[chance() % std::size(kRemarks)];
  sayContentTxt.setText(text(remark.words));
  sayBg.setSize({remark.width, sayBg.size().height});
  // A tap may come while the bubble of the last remark is still fading. Without stopping that
  // motion first, the old fade would go on and hide the new remark too early.
  sayBg.stopMotions();
  sayBg.setOpacity(255);
  sayBg.run(Sequence(Wait(2), FadeOut(1)));
}

}  // namespace expedition
