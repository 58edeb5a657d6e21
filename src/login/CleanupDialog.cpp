#include "login/CleanupDialog.h"

#include "base/Files.h"
#include "core/Dru.h"
#include "engine/Stage.h"
#include "engine/net/Storage.h"

namespace {
void deleteDownloads() {
  const std::filesystem::path downloads = dru.writablePath / "assets";
  // The version must not lead elsewhere: an empty one would mean all of `assets`.
  const std::filesystem::path version = dru.storage->read("version").text("1.0");
  if (version == version.filename() && version.has_stem() && version != "." && version != "..")
    removeAll(downloads / version);
  removeAll(downloads / "modules");
}
}  // namespace

entrance::CleanupDialog::CleanupDialog() : BaseDialog("view/login/CleanupDialog") {
  OnClick("Button_no", [this] { dismiss(); });
  OnClick("Button_ok", [this] {
    dismiss();
    deleteDownloads();
    Stage::current().quit();
  });
}
