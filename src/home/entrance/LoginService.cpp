/*
 * Sends the requests that lead from an account to a running game, and puts each successful reply
 * into the models. The requests that name the player start from identity(), which reads LoginModel
 * at that moment, so the account must be entered there first. login() also needs a chosen server,
 * which getDistrictList() provides. Binding to a partner runs in three steps: the partner's login,
 * the request to the server, and then the change of account in the model.
 */
#include "entrance/LoginService.h"

#include "account/LoginModel.h"
#include "account/NoticeList.h"
#include "core/Analytics.h"
#include "core/Dru.h"
#include "core/InternationalUtil.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "core/SDK.h"
#include "core/TextUtil.h"
#include "engine/net/NativeSide.h"
#include "engine/net/Storage.h"
#include "player/UserInfoModel.h"
#include "rules/Signing.h"
#include "rules/modules/Home.h"

namespace entrance {
using namespace player;

namespace {
constexpr InternationalUtil::Words kIsBound{"Facebook account bind successful", "Facebook账号绑定成功"};

// Looked up anew at each call, so a callback sees the account as it is when the answer comes, not
// as it was when the request began.
const account::PlayerInfoEntity& player() { return model<account::LoginModel>().getPlayerInfoEntity(); }

// The fields that tell the server which player asks, and from which device.
Value identity() {
  const Value& uid = player().platform_user_id;
  const std::string token = player().session_token;
  // A player without an id is sent as the number 0, not as an empty text. The visitor field
  // carries the number of the account's kind.
  return Value::record({{"channel", SDK::channel()},
                        {"d", SDK::channelCode()},
                        {"uid", uid.text().empty() ? Value(0) : uid},
                        {"sessionid", token},
                        {"mac", account::deviceId()},
                        {"sign", Signing::accountSignature(player().signedId, Signing::keyFor(dru.product), token)},
                        {"is_visitor", int(player().kind)}});
}

// Call this only with a server chosen, as the district is used without a check, and only after
// passLogin(), which fills in the commander read here.
void tellAnalytics(const Value& reply) {
  const account::DistrictEntity& district = *model<account::LoginModel>().getLastDistrictEntity();
  Analytics::setInfo(Value::record({{"accountid", player().platform_user_id},
                                    {"nickname", player().nickname},
                                    {"sec", district.index},
                                    {"sec_name", district.s_name + " " + district.name},
                                    {"kid", commander().kid()},
                                    {"username", commander().name()},
                                    {"level", commander().level()},
                                    {"notify_url", reply["notify_url"]}}));
}
}  // namespace

void LoginService::getAnnounce() {
  // The login screen shows a notice only if `isAudit` is false and the list isn't empty, so both
  // values are taken from the same reply.
  const auto take = [](const Value& reply) {
    dru.isAudit = reply["isChecking"].flag();
    model<account::NoticeList>().notices = reply["announce"];
  };
  Http::ask("system.getAnnounce", {}, take, {}, {.showLoading = false});
}

void LoginService::getDistrictList(const Answer& answer) {
  Http::ask("system.getServer", identity(),
            [](const Value& reply) { model<account::LoginModel>().initDistrictList(reply); }, answer,
            {.essentials = {"list"}});
}

void LoginService::login(const Answer& answer) {
  Analytics::onEvent("ENTER_GAME");
  // The loading dialog opens before the request is sent, which is why the request shows no loading
  // sign of its own. After a failure the caller has to hide this dialog; enterGame does so in
  // `stay`.
  MainCommand::viewRedirectByModuleType(ModuleType::SCENE_LOADING);
  const auto device = [](const char* key) { return dru.storage->read(key).text(); };
  const bool isAndroid = dru.native->platform() == NativeSide::Platform::Android;
  Value p = identity();
  // enterGame has made sure that a server is chosen before it calls this method.
  p["s"] = model<account::LoginModel>().getLastDistrictEntity()->index;
  p["platform"] = isAndroid ? "android" : "ios";
  p["os"] = device("system_name");
  p["os_version"] = device("system_version");
  p["phone_model"] = device("device_model");
  // Without an id the field is left out, not sent empty.
  if (const std::string idfa = Analytics::getIDFA(); !idfa.empty()) p["idfa"] = idfa;
  const auto take = [](const Value& reply) {
    dru.isAudit = reply["isChecking"].flag();
    // The models must be filled first, because tellAnalytics() reads the commander from them.
    passLogin(reply);
    tellAnalytics(reply);
  };
  Http::send("System.login", p, take, answer,
             {.showLoading = false,
              .essentials = {"cid", "sign", "main.baseinfo.kid", "main.baseinfo.level", "main.resource"}});
}

void LoginService::getBindAccountAward(const Answer& answer) {
  // The flag is set by the reply, so a failed claim leaves it as it was.
  Http::send(
      "User.bind_award", Value::record(), [](const Value&) { model<account::LoginModel>().hasBindAward = true; },
      answer);
}

void LoginService::bindPartnerAccount(const Answer& answer) {
  const auto bind = [answer](const Value& partner) {
    // Starts from the visitor's fields and replaces three of them: the id and the session become
    // the partner's, and the signature is made from the device's id. The device and the visitor's
    // kind stay, so one request names both sides of the binding.
    Value p = identity();
    p["uid"] = partner["uid"];
    p["sessionid"] = partner["token"];
    p["sign"] = Signing::deviceSignature(account::deviceId(), Signing::keyFor(dru.product));
    const auto take = [partner](const Value&) {
      // The model changes to the partner's account only once the server has accepted the binding.
      // After a refusal the player is still the visitor he was.
      model<account::LoginModel>().enterPartner(partner);
      model<account::LoginModel>().forgetVisitor();
      hint(kIsBound());
    };
    Http::send("system.bindAccount", p, take, answer);
  };
  // Tied to the whole run and not to the caller, so the binding goes on even if the dialog that
  // asked for it has closed meanwhile. For the same reason the owner is checked before `ioError`
  // is called.
  SDK::showBindView(dru.life, [answer, bind](SDK::Outcome outcome, const Value& partner) {
    if (outcome == SDK::Success && player().isVisitor()) return bind(partner);  // the player may have tapped twice
    if (answer.ioError && !answer.owner.ended()) answer.ioError();
  });
}

}  // namespace entrance
