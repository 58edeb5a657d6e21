// What only the phone platform's own code can do: partner logins, purchases, sharing, links.
//
//   SDK::showLoginView(SDK::QuickStart, life(), [this](SDK::Outcome outcome, const Value& partner) {
//     outcome == SDK::Success ? enter(partner["uid"].text(), partner["token"].text()) : showPanel(1);
//   });
//
// `done` is called also when the player has changed his mind or the platform can't do what it was asked for.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "base/Life.h"
#include "base/Value.h"

namespace SDK {

// The store or partner that this build goes to, as a name and as a number.
std::string channel();  // such as "google"
int64_t channelCode();

enum Outcome { Success, Cancelled, Failed };  // the platform calls some failures Cancelled
using Done = std::function<void(Outcome outcome, const Value& answer)>;

// Lets the player log in with a partner's account; the answer has `uid`, `username` and `token`. On channels with two
// partners the button decides which one.
enum LoginButton { NoButton, QuickStart, LogIn };
void showLoginView(LoginButton button, const Life& owner, Done done);
// The same for a visitor, who has played without an account: the caller binds his commander to the partner's.
void showBindView(const Life& owner, Done done);
void hideFacebook();  // hides Facebook's login view
void logoutFacebook();

// Buys from the platform's store. The answer is the proof that the game server asks for.
void showPayView(const Value& args, const Life& owner, Done done);
// Whether this channel's store gives receipts. Such a store never learns the token by which the game server knows the
// order, so its receipt is the only proof of a payment. It keeps each receipt until the client has heard of it, and
// getUnheardSales asks for those that the client has missed, as when the phone ended it during a purchase.
bool storeGivesReceipts();
struct Sale {
  std::string product;
  Value answer;  // as showPayView would have told it
};
void getUnheardSales(const Life& owner, std::function<void(const std::vector<Sale>& sales)> done);
// Asks the Huawei store for the player's own currency, and for the `factor` that turns the game's prices into it. On
// other channels `callback` is never called.
void getHwGamePayData(const Life& owner, std::function<void(const std::string& currency, double factor)> callback);

void shareToFacebook(const Life& owner, Done done, const Value& post = {});  // `post` matters on iOS alone
void openURL(const std::string& url);

// On iOS, asks the player and then opens the game's page in the store. Where that isn't possible, it returns false and
// asks nothing: on other platforms, and in editions with an empty `appStore`, which are all but lumo.
enum StorePage { Download, Score };
bool jumpByUrl(StorePage page);                          // the page of this client's own app
bool jumpByUrl(StorePage page, const std::string& app);  // `app` is an id in the store

// Calls any method of Android's own code that answers with a `status`.
void askAndroid(const std::string& method, const std::string& signature, const std::vector<Value>& arguments,
                const Life& owner, const Done& done);

}  // namespace SDK
