// The root object `dru`: the build's settings, the flags of this run and what the running scene offers to everybody.
#pragma once
#include <filesystem>
#include <string>

#include "base/Life.h"
#include "engine/Geometry.h"

class Fetcher;
class NativeSide;
class Secrets;
class Storage;
class WebSocket;

// The line on which short messages float; the running scene has one.
class HintLine {
 public:
  virtual ~HintLine() = default;
  virtual void show(const std::string& text, float seconds = 1) = 0;
};

// Shows the trace of an error that nobody handled, in debug builds.
class DebugPanel {
 public:
  virtual ~DebugPanel() = default;
  virtual void showBugMesg(const std::string& text) = 0;
};

struct Dru {
  Life life;  // this run of the program, as the owner of what is heard until its end

  // --- The build: which edition for whom, and where its game server is.
  std::string product = "release";  // develop, local, release, lumo, fernia, oversea, oversea-test, sea, sea-test
  std::string language = "en";      // or cn
  bool DEBUG = false;
  int buildNumber = 1;
  std::string SERVER_SCHEME = "http", SERVER_DOMAIN, SERVER_PORT, SERVER_PATH;
  std::string SERVER_VERSION;    // a server branch, where one was chosen
  std::string SERVER_IP;         // the domain's address, once the HTTP-DNS service has told it: requests go there
  std::string ACCOUNT_PLATFORM;  // the Torvi account service, as "http://name"
  // Of the downloadable modules, as "http://name": where they lie, and who knows their newest versions.
  std::string MODULE_HOST, MODULE_CHECK_HOST;
  std::string FAN_PAGE;  // where the game's players meet on the web
  struct {
    std::string host, account, key;
  } httpDns;  // the service that finds the game server's address, and our account there
  struct {
    std::string host, id, earlyId;
  } appStore;  // where the lumo edition has its page; versions of two parts are another app there
  std::string STORE_PAGE;  // the game's page in this phone's store; none on the desktop

  // --- This run
  bool isAudit = true;  // for the eyes of a store's reviewer: no purchases, events or sharing
  bool isNoviceGuide = false, isTriggerGuide = false;
  Size winSize;
  Point centrePoint;

  // --- The device and the world outside, there from start to end
  std::filesystem::path writablePath;  // the folder of the client's own files
  Storage* storage = nullptr;
  Secrets* secrets = nullptr;
  NativeSide* native = nullptr;
  Fetcher* fetcher = nullptr;
  WebSocket* webSocket = nullptr;

  // --- Of the running scene; nothing before the first one has entered
  HintLine* hint = nullptr;
  DebugPanel* debuger = nullptr;
};

inline Dru dru;
