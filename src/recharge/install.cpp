/*
 * Opens the diamond dialog whenever diamonds run short, whether another module asks for it or the
 * server answers with the error code. Both ways end in the same handler, so the audit check covers
 * both.
 */
#include "recharge/install.h"

#include "core/Dru.h"
#include "core/Http.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "recharge/DiamondDialog.h"

namespace recharge {

namespace {
constexpr int kTooFewDiamonds = 1802;
constexpr TextId kCannotBuyHere = 70042_text;
}  // namespace

void install() {
  MainCommand::onOpen(ModuleType::DIAMOND_NOT_ENOUGH, [](const Value&) {
    if (dru.isAudit) return hint(text(kCannotBuyHere));
    showDialog<DiamondDialog>();
  });
  Http::onErrorCode(kTooFewDiamonds,
                    [](const Value&) { MainCommand::viewRedirectByModuleType(ModuleType::DIAMOND_NOT_ENOUGH); });
}

}  // namespace recharge
