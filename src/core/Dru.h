// The root object `dru`: the settings of the build, the flags of this run, the device, and what the running scene
// offers to everybody.
#pragma once
#include <filesystem>
#include <string>

#include "base/Life.h"
#include "core/Edition.h"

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

// Shows the developers errors that nobody handled and faults in tables and layouts, in debug builds.
class DebugPanel {
 public:
  virtual ~DebugPanel() = default;
  virtual void show(const std::string& text) = 0;
};

struct Dru : Edition {
  Life life;  // ends with the program: the owner of callbacks that last as long

  // --- The build, beside the settings of its edition
  std::string language = "en";  // or cn
  bool DEBUG = false;
  int buildNumber = 1;

  // --- This run
  // Whether a store's reviewer is playing, from whom VIP, events and sharing are hidden. True until the server tells.
  bool isAudit = true;
  bool isNoviceGuide = false, isTriggerGuide = false;
  std::string SERVER_VERSION;  // the game server's branch that a developer has chosen, else empty
  std::string SERVER_IP;       // the domain's address, once the HTTP-DNS service has told it: requests go there

  // --- The device and the world outside, set when the program starts
  std::filesystem::path writablePath;  // the folder of the client's own files
  Storage* storage = nullptr;
  Secrets* secrets = nullptr;
  NativeSide* native = nullptr;
  Fetcher* fetcher = nullptr;
  WebSocket* webSocket = nullptr;

  // --- Parts of the running scene; null before the first scene has entered
  HintLine* hint = nullptr;
  DebugPanel* debugger = nullptr;
};

inline Dru dru;
