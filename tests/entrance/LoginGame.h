// A game on the login screen: a device that remembers, its protected storage, and the phone's own side.
#pragma once
#include "account/LoginModel.h"
#include "core/BaseModel.h"
#include "engine/net/Secrets.h"
#include "engine/net/StandInNativeSide.h"
#include "tests/core/TestGame.h"

struct LoginGame : TestGame {
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("secrets" + std::to_string(getpid()));
  Secrets secrets{folder};
  StandInNativeSide native{NativeSide::Platform::Desktop, mailroom};

  explicit LoginGame(const std::string& channel = "torvi") {
    dru.secrets = &secrets;
    dru.native = &native;
    native.setAnswer("Channel", channel);
    native.describeDevice(storage);
    restart();
  }
  ~LoginGame() { removeAll(folder); }

  // The device remembers, the game doesn't.
  void restart() {
    endLogin();
    launchModels() = Models();
    model<account::LoginModel>().init();
  }
};
