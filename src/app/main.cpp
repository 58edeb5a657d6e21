// The program's beginning: reads the switches, opens the window and the device, and starts the game. With a drive, a
// file by which the game plays itself, it then plays that.
#include <cstdio>

#include "app/App.h"
#include "app/Gallery.h"
#include "app/Options.h"
#include "app/Partner.h"
#include "base/Clock.h"
#include "base/Files.h"
#include "base/Text.h"
#include "core/ActivitiesCommand.h"
#include "core/BaseModel.h"
#include "core/Chance.h"
#include "core/Dru.h"
#include "core/ErrorHook.h"
#include "core/GnuLinux.h"
#include "core/InternationalUtil.h"
#include "core/LocalServer.h"
#include "core/MainCommand.h"
#include "core/SDK.h"
#include "core/TextUtil.h"
#include "core/WebSocket.h"
#include "engine/Assets.h"
#include "engine/Attempt.h"
#include "engine/Layout.h"
#include "engine/Stage.h"
#include "engine/net/Fetcher.h"
#include "engine/net/Secrets.h"
#include "engine/net/SocketLine.h"
#include "engine/net/StandInNativeSide.h"
#include "engine/net/Storage.h"
#include "engine/play/Hand.h"
#include "player/UserInfoModel.h"
#include "recharge/DeskStore.h"
#include "recharge/Orders.h"
#include "ui/BaseDialog.h"

namespace {
constexpr InternationalUtil::Words kPlayer{"Practice Account", "模拟账号"};
constexpr InternationalUtil::Words kPlayedLogin{"Practice login: no real account is used.",
                                                "模拟登录：不会使用真实账号。"};

// What a phone offers the game, played by this machine: storage, secrets, the phone's own functions, and the network.
struct Device {
  Storage storage;
  Secrets secrets;
  StandInNativeSide native;
  Fetcher fetcher;
  Switchboard switchboard;
  WebSocket webSocket{switchboard};

  Device(const Options& options, Mailroom& mailroom)
      : storage(options.data + "/storage.json"),
        secrets(options.data),
        native(platform(options), mailroom),
        fetcher(mailroom),
        switchboard(mailroom) {
    native.setAnswer("Channel", options.channel);
    native.describeDevice(storage);
    if (options.platform == "ipad") storage.write("device_model", "iPad8,1");
    dru.writablePath = options.data;
    dru.storage = &storage;
    dru.secrets = &secrets;
    dru.native = &native;
    dru.fetcher = &fetcher;
    dru.webSocket = &webSocket;
  }

  static NativeSide::Platform platform(const Options& options) {
    if (options.platform == "android") return NativeSide::Platform::Android;
    return options.platform == "desktop" ? NativeSide::Platform::Desktop : NativeSide::Platform::Ios;
  }
};

void chooseEdition(const Options& options) {
  static_cast<Edition&>(dru) = *findEdition(options.product);
  dru.language = layoutSettings().language = options.language;
  dru.DEBUG = dru.isDevelop();
  layoutSettings().readsAnew = options.product == "local";
  for (const std::string& folder : split(options.assets, ":")) {
    assets().addFolder(folder);
    assets().addFolder(folder + "/" + options.language);
  }
}

// Stands in for the phone's app store. Some stores are given the order's token and tell the game server of the payment
// themselves; the others give the client a receipt.
void playStore(StandInNativeSide& native, std::optional<LocalServer>& server) {
  native.leaveTo("Pay", [&server](const StandInNativeSide::Call& call, auto answer) {
    const Value& given = call.arguments;  // a list on Android, a record on other platforms
    if (SDK::storeGivesReceipts())
      return recharge::DeskStore::sellForReceipt((given.isList() ? given[0] : given["amount"]).text(), answer);
    const Value token =
        given.isList() ? given[given.size() > 2 ? 2 : 1] : given[given["token"].exists() ? "token" : "extra"];
    const auto sell = [=, &server](const Value& result) {  // a sale counts only if the server has heard of the payment
      const bool isSold = result["status"].flag() && (!server || server->pull("paid " + token.text()));
      answer(isSold ? result : Value::record({{"status", false}}));
    };
    recharge::DeskStore::open(recharge::Orders::find(token.text())["product"].text(), sell);
  });
  native.leaveTo("UnheardSales", [](const auto&, auto answer) { recharge::DeskStore::tellUnheard(answer); });
}

// Stands in for the login with a partner company's account, which always succeeds, with the same account. It takes a
// moment: if it came between the clicks of a double click, the second one would press what the login has brought.
void playPartner(StandInNativeSide& native) {
  native.leaveTo("Login", [](const StandInNativeSide::Call&, auto answer) {
    constexpr float kMoment = 0.5f;
    hint(kPlayedLogin());
    Stage::current().realClock.after(dru.life, kMoment, [answer] {
      answer(Value::record({{"status", true}, {"uid", "partner-1"}, {"username", kPlayer()}, {"token", "practice"}}));
    });
  });
}

void openPagesInBrowser(StandInNativeSide& native) {
  for (const char* method : {"openURL", "GotoURL"})
    native.leaveTo(method, [](const StandInNativeSide::Call& call, auto) {
      openInBrowser((call.arguments.isList() ? call.arguments[0] : call.arguments["url"]).text());
    });
}

std::optional<Hand> handFor(Stage& stage, const Options& options, std::optional<LocalServer>& server,
                            std::optional<double> partnersTime) {
  if (options.drive.empty()) return std::nullopt;
  if (!server) return std::make_optional<Hand>(stage, options.shots);
  return std::make_optional<Hand>(
      stage, options.shots, [&server](auto& lever) { return server->pull(lever); },
      [&server] { return server->disagreement(); }, partnersTime ? int64_t(*partnersTime) : server->time());
}

void openDoor(const std::string& door, const std::string& json) {
  if (door == "city") return dismissAllDialogs(), dismissAllScreens();
  if (door == "event") return ActivitiesCommand::showActivity(json);
  MainCommand::viewRedirectByModuleType(door, Value::parse(json).value_or(Value()));
}

// The command that starts a drive's second client. That client speaks the other language, and the folders for its saved
// data and its pictures lie beside those of the first client.
std::vector<std::string> commandOfPartner(const Options& options, const std::string& drive) {
  std::vector<std::string> command = options.commandLine;  // if a switch is given twice, the later one counts
  for (const std::string& word :
       {std::string("--drive"), drive, std::string("--data"), options.data + "-beside", std::string("--shots"),
        options.shots + "/beside", std::string("--language"), std::string(options.language == "en" ? "cn" : "en")})
    command.push_back(word);
  return command;
}

void letTwoPlay(Hand& hand, const Options& options, std::optional<Partner>& partner, LocalServer& server) {
  hand.bringPartner = [&](const std::string& drive) { partner.emplace(commandOfPartner(options, drive)); };
  hand.giveTurn = [&](double time) {
    if (partner) partner->giveTurn(time);
    const auto now = partner ? partner->awaitTurn() : std::nullopt;
    if (now) server.noteTime(int64_t(*now));
    return now;
  };
}

// Ends a drive with two clients. Each gives its last turn back. The first client then waits until the second has played
// its own drive to the end, and returns whether that succeeded.
bool hasPartnerEndedWell(const Partner& partner, const Options& options) {
  partner.giveTurn(wallTime());
  if (!options.partner.empty()) return true;
  while (partner.awaitTurn()) partner.giveTurn(wallTime());
  return partner.hasEndedWell();
}

int play(Hand& hand, const Options& options) {
  hand.isForgiving = options.forgiving;
  hand.isInRealTime = options.realTime;
  hand.bounds = {.home = "MainView", .shunned = {"changeServer", "logout_btn", "cleanBtn"}};
  hand.openDoor = openDoor;
  if (options.slow >= 0) hand.stopwatch.emplace(options.slow);
  const auto fault = hand.play(options.drive);
  if (fault) std::fprintf(stderr, "%s\n", fault->c_str());
  return fault ? 1 : 0;
}

// Begins the game. An error here leaves nothing to play, so it is reported and then ends the program.
void start(const Options& options) try { options.gallery ? showGallery() : App::run(); } catch (...) {
  onUncaught(std::current_exception());
  throw;
}

// The window's title names the commander, which tells two windows apart.
std::string title() {
  constexpr InternationalUtil::Words kGame{"Steel Column", "钢铁纵队"};
  const auto& commander = model<player::UserInfoModel>().userInfoEntity;
  return (commander && isLoggedIn() ? commander->name() + " – " : "") + kGame();
}

int run(const Options& options) {
  Stage stage({"Steel Column", options.width, options.height, options.offscreen});
  Device device(options, stage.mailroom);
  stage.setIcon(assets().find("Resources/login/window_icon.png"));
  stage.realClock.every(dru.life, 0, [&](float) { device.storage.flush(); });
  stage.realClock.every(dru.life, 1, [&](float) { stage.setTitle(title()); });
  std::optional<LocalServer> server;
  if (!options.server.empty()) server.emplace(options.server, stage.mailroom);
  playStore(device.native, server);
  playPartner(device.native);
  if (!options.offscreen) openPagesInBrowser(device.native);
  installErrorHook();
  std::optional<Partner> partner;
  // A drive's second client begins at the first client's time, not at the server's, which the drive may have set ahead.
  std::optional<double> partnersTime;
  if (!options.partner.empty()) partnersTime = partner.emplace(options.partner).awaitTurn();
  std::optional<Hand> hand = handFor(stage, options, server, partnersTime);
  if (hand && server) {
    letTwoPlay(*hand, options, partner, *server);
    // A drive moves the game's time on in small steps, and tells the server the time before each of them. In real time
    // there are no such steps, so the server is told every second.
    if (options.realTime) stage.realClock.every(dru.life, 1, [&](float) { server->tellTime(); });
  }
  if (!hand) showFaultsOnDebugPanel();  // a drive reports faults itself
  if (!hand) chance.seed(std::random_device{}());

  start(options);
  if (!hand) stage.play();
  int status = hand ? play(*hand, options) : 0;
  if (partner && !status) status = !hasPartnerEndedWell(*partner, options);

  dru.life.end();     // answers that are still on their way are dropped
  stage.endScenes();  // the device must still exist here, as the scenes' views may use it
  return status;
}
}  // namespace

int main(int count, char** words) {
  keepPicturesOutOfHeap();
  Options options;
  int status = 0;
  if (!readOptions(count, words, options, status)) return status;
  if (options.fresh) removeAll(options.data);
  chooseEdition(options);
  try {
    return run(options);
  } catch (const Stage::NoDisplay& fault) {
    std::fprintf(stderr, "The game cannot be shown here: %s. --offscreen plays it unseen.\n", fault.what());
    return 1;
  } catch (const std::exception& fault) {
    std::fprintf(stderr, "The game cannot start: %s.\n", fault.what());
    return 1;
  }
}
