// Brings a module's package up to date before its screens open: a waiting picture while the newest version is asked
// for, two bars while it is fetched, and a question when that fails. Without a network, what is installed opens.
//
// A package that is only partly there is never used: the device remembers that a download has begun, and unless it came
// to its end, the module's next start deletes the package first.
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/Label.h"
#include "engine/ProgressBar.h"
#include "engine/net/PackageFetcher.h"
#include "ui/BaseDialog.h"

class ModuleLoader : public BaseDialog {
 public:
  // `open` is called before this dialog closes, `loaded` afterwards. If the player gives up, neither is called.
  ModuleLoader(const std::string& module, std::function<void()> open, std::function<void()> loaded);
  void onEnter() override;

 private:
  void startUpdate();
  void hear(const PackageFetcher::Event& event);
  void showProgress(double percent, double filesPercent);
  void onError(std::function<void()> retry);
  void openInstalled();  // opens the installed version, or says that the game doesn't have the module yet
  void finish();

  const std::string module_;
  const std::function<void()> open_, loaded_;
  std::unique_ptr<PackageFetcher> fetcher_;

  Node& Loading_1 = InjectView("Loading_1");
  Label& txt = InjectView<Label>("txt");
  Node& Sprite_1 = InjectView("Sprite_1");
  Node& Sprite_7 = InjectView("Sprite_7");
  ProgressBar& LoadingBar_1 = InjectView<ProgressBar>("LoadingBar_1");  // the part of all bytes that has been fetched
  ProgressBar& LoadingBar_2 = InjectView<ProgressBar>("LoadingBar_2");  // the part of all files that has been fetched
  Label& Text_progress = InjectView<Label>("Text_progress");
};
