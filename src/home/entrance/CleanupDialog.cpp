#include "entrance/CleanupDialog.h"

#include "base/Files.h"
#include "core/Dru.h"
#include "engine/Stage.h"
#include "engine/net/Storage.h"

namespace entrance {

void deleteDownloads() {
  const std::filesystem::path downloads = dru.writablePath / "assets";
  // The version must name one folder within the downloads: an empty name or a dot would delete all of them.
  const std::filesystem::path version = dru.storage->read("version").text("1.0");
  if (version == version.filename() && !version.empty() && version != "." && version != "..")
    removeAll(downloads / version);
  removeAll(downloads / "modules");
}

CleanupDialog::CleanupDialog() : BaseDialog("view/login/CleanupDialog") {
  OnClose("Button_no", {}, kUsualTap);
  OnClick("Button_ok", [this] {
    dismiss();
    deleteDownloads();
    Stage::current().quit();
  });
}

}  // namespace entrance
