// A game without a stage, for tests: a device, a network, a hint line, and the local game server as a process.
#pragma once
#include <string>
#include <vector>

#include "core/Dru.h"
#include "core/LocalServer.h"
#include "core/Registry.h"
#include "engine/Assets.h"
#include "engine/net/Fetcher.h"
#include "tests/ServerProcess.h"
#include "tests/TestStorage.h"

struct TestGame : HintLine {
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
  TestStorage storage;
  Fetcher fetcher{mailroom};
  Fetcher* const known = dru.fetcher = &fetcher;
  ServerProcess process;
  LocalServer server{process.port, mailroom};
};
