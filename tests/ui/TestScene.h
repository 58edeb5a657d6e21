// A scene to show screens on, without a display.
#pragma once
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "core/Registry.h"
#include "tests/engine/TestStage.h"
#include "ui/BaseDialog.h"

struct SceneTest : testing::Test, TestStage {
  SceneTest() {
    change(make<BaseScene>());
    told.clear();
  }
  ~SceneTest() override { forgetRegistrations(); }
  void change(Own<Scene> scene) {
    stage.replaceScene(std::move(scene));
    frames(1);
  }

  // What the screens have gone through since the last call, such as "+city -map".
  static std::string story() { return std::exchange(told, {}); }
  static void tell(const std::string& what) { told += (told.empty() ? "" : " ") + what; }
  static inline std::string told;
};

// A dialog that notes when it enters (+), leaves (-) and is deleted (x).
struct Screen : BaseDialog {
  explicit Screen(std::string name) : name(std::move(name)) {}
  void onEnter() override { SceneTest::tell("+" + name); }
  void onExit() override { SceneTest::tell("-" + name); }
  void onCleanup() override { SceneTest::tell("x" + name); }
  const std::string name;
};
