// A game without a stage, for tests: a device, a network, a hint line, and the local game server as a process.
#pragma once
#include <unistd.h>

#include <filesystem>
#include <string>
#include <vector>

#include "base/Files.h"
#include "core/Dru.h"
#include "core/LocalServer.h"
#include "core/Registry.h"
#include "engine/Assets.h"
#include "engine/net/Fetcher.h"
#include "engine/net/Storage.h"
#include "tests/ServerProcess.h"

class TestGame : public HintLine {
  struct Device {
    const std::filesystem::path file = std::filesystem::temp_directory_path() / ("device" + std::to_string(getpid()));
    ~Device() { removeAll(file), removeAll(file.string() + ".copy"); }
  } device;

 public:
  TestGame() {
    assets().addFolder(PROJECT_FOLDER "/res");
    assets().addFolder(DRAWN_FOLDER);  // for the derived tables
    mailroom.keepStep();
    dru.storage = &storage;
    dru.hint = this;
  }
  ~TestGame() {
    forgetRegistrations();
    dru = {};
  }
  void show(const std::string& text, float) override { hints.push_back(text); }

  std::vector<std::string> hints;
  Mailroom mailroom;
  Storage storage{device.file};
  Fetcher fetcher{mailroom};
  Fetcher* const known = dru.fetcher = &fetcher;
  ServerProcess process;
  LocalServer server{process.port, mailroom};
};
