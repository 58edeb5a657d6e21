// A game before the login, with the device's storage, its protected storage (`secrets`), and a stand-in for the phone's
// own part of the program (`native`).
#pragma once
#include "account/LoginModel.h"
#include "core/BaseModel.h"
#include "engine/net/Secrets.h"
#include "engine/net/StandInNativeSide.h"
#include "tests/core/TestGame.h"

struct LoginGame : TestGame {
  struct Folder {  // outlives `secrets`, which write into it to their end
    const std::filesystem::path path = std::filesystem::temp_directory_path() / ("secrets" + std::to_string(getpid()));
    ~Folder() { removeAll(path); }
  } folder;
  Secrets secrets{folder.path};
  StandInNativeSide native{NativeSide::Platform::Desktop, mailroom};

  explicit LoginGame(const std::string& channel = "torvi") {
    dru.secrets = &secrets;
    dru.native = &native;
    native.setAnswer("Channel", channel);
    native.describeDevice(storage);
    restart();
  }

  // Starts the game anew on the same device.
  void restart() {
    endLogin();
    launchModels() = Models();
    model<account::LoginModel>().init();
  }
};
