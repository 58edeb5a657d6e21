#include "account/LoginModel.h"
#include "account/NoticeList.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "core/SDK.h"
#include "core/TextUtil.h"
#include "engine/Stage.h"
#include "entrance/AgreeDialog.h"
#include "entrance/AnnouncementDialog.h"
#include "entrance/BindAccountDialog.h"
#include "entrance/DRUSDK.h"
#include "entrance/DistrictDialog.h"
#include "entrance/LoginPlan.h"
#include "entrance/LoginScene.h"
#include "entrance/LoginService.h"
#include "entrance/RegisterDialog.h"
#include "recharge/BindingPrompt.h"
#include "rules/ErrorCode.h"
#include "rules/modules/Home.h"
#include "ui/BaseScene.h"
#include "ui/Loading.h"
#include "ui/ScenesManager.h"

namespace entrance {

namespace {
constexpr TextId kNoServerChosen = 18008_text;

// The scene from which the game is being entered. A double click must not log in twice, as the second login would end
// the first one's session. A failed login clears it.
struct Entering : LaunchModel {
  Ref<> from;
};

void returnToLogin(const std::string& why) {
  ScenesManager::showLoginScene();
  // A hint disappears with its scene and its screen. So this one waits for the next scene, and comes again when the
  // login panels open there, or nobody could read it to its end.
  Stage::current().realClock.after(dru.life, 0.1f, [why] {
    hint(why, 3);
    EventUtil::add(EventUtil::PRELOAD_RES, runningScene().life(), [why](const Value&) { hint(why, 3); });
  });
}

void enterGame(bool isLoggedInAnew = false);

// The account has been used on another device since this one logged in to it. Logs in again with the saved account.
void logInAnew(const std::string& why) {
  auto& accounts = model<account::LoginModel>();
  if (accounts.wasPartnerLast()) return returnToLogin(why);
  const Answer goOn(dru.life, [server = accounts.getLastDistrictEntity()->index.text()](const Value&) {
    model<account::LoginModel>().setLastDistrictIdx(server);
    enterGame(true);
  });
  const account::PlayerInfoEntity& player = accounts.getPlayerInfoEntity();
  player.isVisitor() ? DRUSDK::visitorLogin(goOn) : DRUSDK::logIn(player.typed, goOn);
}

void enterGame(bool isLoggedInAnew) {
  if (!model<account::LoginModel>().getLastDistrictEntity()) return hint(text(kNoServerChosen));
  Ref<>& from = model<Entering>().from;
  if (from && from.get() == Stage::current().scene()) return;
  from = *Stage::current().scene();
  const auto stay = [] {
    model<Entering>().from = nullptr;
    EventUtil::dispatch(EventUtil::SCENE_LOAD_HIDE);
  };
  const auto enter = [](const Value&) {
    if (guideGate().beginsWithBattle())
      guideGate().start();
    else
      ScenesManager::showMainScene();
    if (loginPlan().hasFacebookView) SDK::hideFacebook();
  };
  const auto refused = [=](const Value& refusal) {
    stay();
    if (refusal["error_code"].whole() != ErrorCode::LOGIN_LAPSED) return;
    const std::string why = refusal["error_msg"].text();
    isLoggedInAnew ? hint(why) : logInAnew(why);
  };
  LoginService::login({dru.life, enter, refused, stay});
}

void showNotice() {
  const Value& notices = model<account::NoticeList>().notices;
  if (dru.product != "local" && !dru.isAudit && notices.size() > 0) showDialog<AnnouncementDialog>(notices[0]);
}

void chooseDistrict(const MainCommand::Confirm& confirm) {
  if (model<account::LoginModel>().getDistricts().empty()) return hint(text(kAnswerGarbled));
  showDialog<DistrictDialog>([confirm] { confirm({}); });
}
}  // namespace

void install() {
  ScenesManager::roots().loginScene = [] { return make<LoginScene>(); };
  EventUtil::add(EventUtil::LOGIN_LAPSED, dru.life, [](const Value& why) { returnToLogin(why.text()); });
  Http::onErrorCode(ErrorCode::LOGIN_LAPSED, [](const Value& reply) {
    if (!model<Entering>().from) hint(reply["error_msg"].text());  // otherwise logInAnew deals with it
  });
  recharge::bindAccount = LoginService::bindPartnerAccount;

  using MainCommand::onOpen;
  onOpen(ModuleType::ENTER_GAME, [](const Value&) { enterGame(); });
  onOpen(ModuleType::SCENE_LOADING, [](const Value&) { showDialog<Loading>(); });
  onOpen(ModuleType::LOGIN_ANNOUNCE, [](const Value&) { showNotice(); });
  onOpen(ModuleType::DRU_AGREE, [](const Value&) { showDialog<AgreeDialog>(); });
  onOpen(ModuleType::BIND_ACCOUNT, [](const Value&) {
    if (loginPlan().binding == Way::Account) showDialog<BindAccountDialog>();
  });
  onOpen(ModuleType::DISTRICT, [](const Value&, const MainCommand::Confirm& confirm) { chooseDistrict(confirm); });
  onOpen(ModuleType::REGISTER, [](const Value& extendData, const MainCommand::Confirm& confirm) {
    showDialog<RegisterDialog>(extendData["isBinding"].flag(), [confirm](bool isDone) { confirm(isDone); });
  });
}

}  // namespace entrance
