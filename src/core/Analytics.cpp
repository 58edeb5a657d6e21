/*
 * Packs each action and its details into a record and sends it through doAction(), which alone
 * decides what each platform gets to hear.
 */
#include "core/Analytics.h"

#include "base/Log.h"
#include "core/Dru.h"
#include "engine/net/NativeSide.h"

void Analytics::onEvent(const std::string& name) { doAction("onEvent", Value::record({{"name", name}})); }
void Analytics::onLevel(const std::string& name, const Value& status) {
  doAction("onLevel", Value::record({{"name", name}, {"status", status}}));
}
void Analytics::onCrash(const std::string& message) { doAction("onCrash", Value::record({{"message", message}})); }
void Analytics::onPay(double cosh, double coin) { doAction("onPay", Value::record({{"cosh", cosh}, {"coin", coin}})); }
void Analytics::setInfo(const Value& info) { doAction("setInfo", info); }

void Analytics::doAction(const std::string& action, const Value& params) {
  if (dru.DEBUG) logInfo("analytics: {}", action);
  if (!dru.native) return;  // there is nobody to tell, as in some tests
  const auto platform = dru.native->platform();
  if (platform == NativeSide::Platform::Android) {
    Value told = Value::record({{"action", action}});
    if (params.exists()) told["params"] = params;
    // Android takes a single string, so action and details travel as one JSON text, with "params"
    // left out if there are none.
    dru.native->callBySignature("com/torvilabs/tank/lib/Analytics", "doAction", "(Ljava/lang/String;)V", {told.json()});
  } else if (platform == NativeSide::Platform::Ios) {
    // The two actions go to different classes on iOS: crashes to AppController, the player's
    // details to Analytics. Other actions are dropped here without a word.
    if (action == "onCrash") dru.native->callWithRecord("AppController", action, params);
    if (action == "setInfo") dru.native->callWithRecord("Analytics", action, params);
  }
}

std::string Analytics::getIDFA() {
  if (dru.native->platform() != NativeSide::Platform::Ios) return "";
  // If the call brings no value, the text of an empty Value is returned instead.
  return dru.native->callWithRecord("SDK", "IDFA").value_or(Value()).text();
}
