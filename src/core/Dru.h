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

// Shows the trace of an error that nobody handled, in debug builds.
class DebugPanel {
 public:
  virtual ~DebugPanel() = default;
  virtual void show(const std::string& text) = 0;
};

struct Dru : Edition {
  Life life;  // this run of the program, as the owner of what is heard until its end

  // --- The build, beside the settings of its edition
  std::string language = "en";  // or cn
  bool DEBUG = false;
  int buildNumber = 1;

  // --- This run
  bool isAudit = true;  // for the eyes of a store's reviewer: no purchases, events or sharing
  bool isNoviceGuide = false, isTriggerGuide = false;
  std::string SERVER_VERSION;  // a server branch, where one was chosen
  std::string SERVER_IP;       // the domain's address, once the HTTP-DNS service has told it: requests go there

  // --- The device and the world outside, there from start to end
  std::filesystem::path writablePath;  // the folder of the client's own files
  Storage* storage = nullptr;
  Secrets* secrets = nullptr;
  NativeSide* native = nullptr;
  Fetcher* fetcher = nullptr;
  WebSocket* webSocket = nullptr;

  // --- Of the running scene; nothing before the first one has entered
  HintLine* hint = nullptr;
  DebugPanel* debugger = nullptr;
};

inline Dru dru;
