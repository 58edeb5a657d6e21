/*
 * Drives one module's download by the events of its fetcher. The constructor schedules the first
 * step, which either opens what is installed or calls startUpdate(); that builds the fetcher,
 * whose events arrive in hear(). From there the module opens through finish(), or the player is
 * told that it is missing or is asked whether to retry. The stored "_up" mark links one run to the
 * next: progress sets it to "failure", finish() to "success".
 */
#include "ui/ModuleLoader.h"

#include "base/Files.h"
#include "core/Dru.h"
#include "core/TextUtil.h"
#include "engine/Assets.h"
#include "engine/Motion.h"
#include "engine/Stage.h"
#include "engine/net/Storage.h"
#include "ui/Modules.h"

namespace {
constexpr TextId kNotUnpacked = 22001_text;

// The message that the download has failed. It covers the dialog until the player has chosen what to do.
class Error : public BaseView {
 public:
  Error(std::function<void()> onClose, std::function<void()> onRetry) : BaseView("view/module/Error") {
    const TapOptions quiet{.hasAudio = false, .isScale = false};
    OnClose("close_button", std::move(onClose), quiet);
    OnClick(
        "retry_button",
        [this, onRetry = std::move(onRetry)] {
          // The question leaves first, because a retry that fails again puts up a new one.
          dismiss();
          onRetry();
        },
        quiet);
  }
};
}  // namespace

// The first step runs from a timed action and not directly, since openInstalled() may dismiss this
// dialog, which is still being constructed here.
ModuleLoader::ModuleLoader(const std::string& module, std::function<void()> open, std::function<void()> loaded)
    : BaseDialog("view/module/Loader"), module_(module), open_(std::move(open)), loaded_(std::move(loaded)) {
  setBGOpacity(0);
  OnClick("onRetry", [this] { startUpdate(); });
  // Each text stands for 0.3 seconds, so the four of them repeat every 1.2 seconds.
  const auto say = [this](const char* dots) { return Sequence(Call([=, this] { txt.setText(dots); }), Wait(0.3f)); };
  txt.run(Forever(Sequence(say("."), say(".."), say("..."), say(""))));
  // The local edition needs no download: its packages are on this machine.
  node().run(Sequence(Wait(0.01f), Call([this] { dru.product == "local" ? openInstalled() : startUpdate(); })));
}

void ModuleLoader::onEnter() { Sprite_7.run(Forever(Sequence(Place({5, 217}), MoveTo(2, {470, 217})))); }

void ModuleLoader::startUpdate() {
  Loading_1.setVisible(true);
  Sprite_1.setVisible(false);
  fetcher_.reset();  // ends a former download before its folder is removed

  const std::filesystem::path folder = Modules::packages() / module_;
  // The mark still says "failure" if the last download broke off. The folder must go before the
  // new fetcher starts to work in it.
  if (dru.storage->read(module_ + "_up").text() == "failure") removeAll(folder);
  assets().addFolder(folder, module_ + '/');
  assets().addFolder(folder / dru.language, module_ + '/');  // pictures with words, which differ by language
  fetcher_ = std::make_unique<PackageFetcher>(*dru.fetcher, Stage::current().mailroom, Modules::manifestOf(module_),
                                              folder, guarded(life(), [this](auto& event) { hear(event); }));
  fetcher_->update();
}

void ModuleLoader::hear(const PackageFetcher::Event& event) {
  using Code = PackageFetcher::Code;
  switch (event.code) {
    case Code::NewVersionFound:
      Loading_1.setVisible(false);
      Sprite_1.setVisible(true);
      break;
    case Code::Progress:
      dru.storage->write(module_ + "_up", "failure");  // this mark stands until the download has come to its end
      // The manifest and the version file report progress too, but they don't move the bars.
      if (event.file != PackageFetcher::manifestFile && event.file != PackageFetcher::versionFile)
        showProgress(event.percent, event.filesPercent);
      break;
    case Code::FileUpdated:
    case Code::FileFailed:
      break;
    case Code::UpdateFinished:
      showProgress(100, 100);
      finish();
      break;
    case Code::NotPublished:
      openInstalled();
      break;
    case Code::AlreadyUpToDate:
    case Code::NoLocalManifest:
    case Code::ManifestNotFetched:
    case Code::ManifestNotReadable:  // in all these cases the installed version opens, if there is one
      // startUpdate() has already removed what a broken download left, so that can't be mistaken
      // for an installed version here.
      Modules::isInstalled(module_) ? finish() : onError([this] { startUpdate(); });
      break;
    case Code::UnpackingFailed:
      hint(text(kNotUnpacked));
      [[fallthrough]];
    case Code::UpdateFailed:
      // This goes on with the same fetcher. Calling startUpdate() instead would delete the files
      // that have already arrived, as the mark still says "failure".
      onError([this] {
        Sprite_1.setVisible(true);
        fetcher_->retryFailed();
      });
      break;
  }
}

void ModuleLoader::showProgress(double percent, double filesPercent) {
  LoadingBar_1.setPercent(float(percent));
  LoadingBar_2.setPercent(float(filesPercent));
  // The label follows the files, not the bytes: with 3 of 4 files fetched it reads "75%".
  Text_progress.setText(fillIn("%.0f%%", filesPercent));
}

void ModuleLoader::onError(std::function<void()> retry) {
  Loading_1.setVisible(false);
  Sprite_1.setVisible(false);
  // Closing the question dismisses the whole loader, so neither `open_` nor `loaded_` runs.
  addView<Error>([this] { dismiss(); }, std::move(retry)).node().setZ(100);
}

void ModuleLoader::openInstalled() {
  if (Modules::isInstalled(module_)) return finish();
  Modules::sayMissing();
  dismiss();
}

// Versions that needed no download come through here as well, so the mark is reset even if only
// the manifest was asked for. `loaded_` may be empty, as it is by default in Modules::start().
void ModuleLoader::finish() {
  dru.storage->write(module_ + "_up", "success");
  open_();
  dismiss();
  if (loaded_) loaded_();
}
