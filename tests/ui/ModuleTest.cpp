// Downloadable modules, from the local game server to the device.
#include <gtest/gtest.h>

#include <optional>

#include "../core/TestGame.h"
#include "../engine/TestStage.h"
#include "base/Digest.h"
#include "engine/Boxes.h"
#include "ui/BaseDialog.h"
#include "ui/Modules.h"

namespace fs = std::filesystem;

namespace {
using Story = std::vector<std::string>;
const std::string kModule = "single_recharge";
const std::string kLayout = "single_recharge/ui/SingleRechargeDialog.xml";

// Each test plays a device with its own folder, a stage and a local server in another process.
// launch() and kill() can be repeated within a test to act out several runs of the game, since the
// device folder stays between them.
class ModuleTest : public testing::Test {
 protected:
  // The random part keeps tests that run at the same time out of each other's files.
  const fs::path device = fs::temp_directory_path() / ("device." + randomToken());
  TestStage test;
  Fetcher fetcher{test.stage.mailroom};
  ServerProcess process;
  std::optional<Storage> storage;
  std::optional<LocalServer> server;
  Story story;  // what the module and its starter did, and how many dialogs there were

  ModuleTest() {
    dru.writablePath = device;
    dru.fetcher = &fetcher;
    dru.MODULE_PATH = findEdition("release")->MODULE_PATH;
    server.emplace(process.port, test.stage.mailroom);
    forgetRegistrations();
    // The starter tells its arguments, so the story shows both that the module was opened and that
    // "for the door" reached it.
    Modules::onStart(kModule, [this](const Value& args) { tell("opens " + args.text()); });
    launch();
  }
  ~ModuleTest() {
    kill();
    dru = {};
    storage.reset();  // it writes to its end
    removeAll(device);
  }

  void launch() {
    // emplace ends the previous Storage and reads the same file anew, as a restarted game would.
    dru.storage = &storage.emplace(device / "keys.json");
    Modules::init();
    test.stage.replaceScene(make<BaseScene>());
    test.frames(1);
  }
  // Ends the game at once, whatever it was doing.
  void kill() {
    storage->flush();
    test.stage.replaceScene(make<Scene>());
    test.frames(1);
    // Otherwise the next run would still find the layouts of this one.
    assets().removeFolder(package());
  }
  void start() {
    story.clear();
    Modules::start(
        kModule, [this] { tell("loaded"); }, "for the door");
  }
  // For tests in which the whole download, or its failure, should be over after five frames.
  void startAndWait() {
    test.stage.mailroom.keepStep();
    start();
    test.frames(5);
  }
  void tell(const std::string& what) {
    // The number of dialogs shows whether the loading window was still open at that moment.
    story.push_back(what + ", dialogs: " + std::to_string(runningScene().dialogStack.size()));
  }
  std::string status() { return storage->read(kModule + "_up").text(); }
  fs::path package() { return Modules::packages() / kModule; }
  bool isInstalled() { return fs::exists(package() / kLayout); }
  // Starts the module's download, which then halts: the server holds one file of the package back.
  void startAndHalt() {
    // The delay outlasts the test, so the download can't finish by itself.
    server->pull("delay " + kLayout + " 60");
    start();
    while (!sees("LoadingBar_1") || !server->pull("asked " + kLayout)) test.frames(1);
    // A file that no package lists. If it is still there after a second attempt, the folder wasn't
    // cleared first.
    writeFile(package() / "remains", "of the first attempt");
  }
  bool sees(const char* name) {
    const Node* node = runningScene().find(name);
    return node && node->isSeen();
  }
  void tap(const char* name) {
    const Node& node = *runningScene().find(name);
    test.tap(middleOf(node));
    test.frames(5);
  }
  // The starter runs while the loading window is still open; the caller's callback follows once it
  // has closed.
  const Story opened{"opens for the door, dialogs: 1", "loaded, dialogs: 0"};
};

TEST_F(ModuleTest, ComesWithItsFirstStart) {
  EXPECT_TRUE(assets().find(kLayout).empty());
  startAndWait();
  EXPECT_EQ(story, opened);
  EXPECT_EQ(status(), "success");
  EXPECT_FALSE(assets().find(kLayout).empty()) << "its screens find their layouts";

  kill();
  launch();
  server->pull("answer " + kLayout + " 500");  // the package is up to date, so nobody may ask for its files
  startAndWait();
  EXPECT_EQ(story, opened);

  process.end();
  startAndWait();
  EXPECT_EQ(story, opened) << "without a network, what is installed opens";
}

TEST_F(ModuleTest, NothingOpensWithoutItsPackage) {
  Modules::start("unheard-of", [this] { tell("loaded"); });
  test.frames(5);
  EXPECT_TRUE(story.empty());
  // The answer serves the first attempt only: the retry below succeeds without its being taken
  // back.
  server->pull("answer " + kModule + " 500");
  startAndWait();
  EXPECT_TRUE(story.empty());
  tap("retry_button");
  EXPECT_EQ(story, opened) << "as soon as it can be fetched";
}

TEST_F(ModuleTest, AKilledDownloadBeginsAnew) {
  startAndHalt();
  kill();
  EXPECT_TRUE(story.empty());
  // The state of an unfinished download is already on the device, so the next launch can't take
  // half a package for a whole one.
  EXPECT_EQ(status(), "failure");
  launch();
  startAndWait();
  EXPECT_EQ(story, opened);
  EXPECT_EQ(status(), "success");
  EXPECT_FALSE(fs::exists(package() / "remains"));
}

TEST_F(ModuleTest, ThePlayerMayStartOver) {
  startAndHalt();
  tap("onRetry");
  // Not before the tap, because startAndHalt() has to step through frames while a file is still on
  // its way.
  test.stage.mailroom.keepStep();
  test.frames(5);
  EXPECT_EQ(story, opened);
  EXPECT_FALSE(fs::exists(package() / "remains"));
}

TEST_F(ModuleTest, AFailedDownloadAsksThePlayer) {
  const fs::path modules = Modules::packages();
  // begin causes the trouble and end clears it away. The server's answers need no end, as they are
  // used up by the failed attempt.
  const struct {
    const char* trouble;
    std::function<void()> begin, end;
  } cases[] = {
      {"a file that isn't the listed one", [&] { server->pull("answer " + kLayout + " 200 <node/>"); }, [] {}},
      {"a server in trouble", [&] { server->pull("answer " + kLayout + " 500"); }, [] {}},
      {"no room on the device", [&] { writeFile(modules, "in its place"); }, [&] { removeAll(modules); }},
  };
  // Each trouble is met twice: first the player retries and gets the module, then closes the
  // window and gets nothing, neither the starter nor the callback.
  for (const auto& [trouble, begin, end] : cases) {
    SCOPED_TRACE(trouble);
    begin();
    startAndWait();
    EXPECT_TRUE(sees("retry_button"));
    EXPECT_FALSE(isInstalled());
    end();
    tap("retry_button");
    EXPECT_EQ(story, opened);

    // The retry has installed the module; without this the second round would open it and never
    // meet the trouble.
    removeAll(modules);
    begin();
    startAndWait();
    tap("close_button");
    EXPECT_TRUE(story.empty());
    EXPECT_EQ(runningScene().dialogStack.size(), 0);
    EXPECT_EQ(status(), "failure");
    removeAll(modules);
  }
}

TEST_F(ModuleTest, LocalEditionsHaveAllModulesAtHand) {
  process.end();
  dru.product = "local";
  // With the server gone, the module can come only from this folder.
  assets().addFolder(PROJECT_FOLDER "/packages");
  startAndWait();
  assets().removeFolder(PROJECT_FOLDER "/packages");
  EXPECT_EQ(story, opened);

  // The folder is no longer registered, so the module is missing now and a toast takes the place
  // of a download.
  startAndWait();
  EXPECT_TRUE(story.empty()) << "and open none that they lack";
  EXPECT_TRUE(sees("Toast"));
}

TEST_F(ModuleTest, KeepsTheServersOfItsFirstDay) {
  // Gives an empty Value if the manifest is missing or can't be parsed.
  const auto manifest = [](const std::string& module) {
    return Value::parse(readFile(Modules::manifestOf(module)).value_or("")).value_or(Value());
  };
  const fs::path manifests = Modules::manifestOf(kModule).parent_path();
  EXPECT_EQ(namesIn(manifests).size(), 56);
  const Value first = manifest("legion");
  // A readable manifest keeps its addresses even if the host has changed since.
  dru.MODULE_HOST = "http://files";
  Modules::init();
  EXPECT_EQ(manifest("legion"), first);
  // Without its opening brace the manifest can't be parsed, so init() writes a new one, this time
  // with the new host.
  writeFile(Modules::manifestOf("legion"), first.json().substr(1));
  Modules::init();
  EXPECT_TRUE(manifest("legion")["packageUrl"].text().starts_with("http://files/"));

  const struct {
    const char *product, *package, *newest, *version;
  } cases[] = {
      {"release", "http://files/krol_modules/legion",
       "http://check/vms/vms.php?r=api/CheckModuleVersion&name=legion&ver=0&test=1", ""},
      {"oversea-test", "http://files/oversea_modules/legion",
       "http://check/vms/vms.php?r=api/CheckModuleVersion&name=legion&ver=0&test=1", ""},
      {"develop", "http://files/hotupdate/modules/2/cn/legion",
       "http://files/hotupdate/modules/2/cn/legion/manifest.json",
       "http://files/hotupdate/modules/2/cn/legion/version.json"},
  };
  dru.MODULE_CHECK_HOST = "http://check";
  dru.DEBUG = true;
  dru.language = "cn";
  for (const auto& [product, package, newest, version] : cases) {
    // init() keeps readable manifests, so those of the previous edition have to go first.
    removeAll(manifests);
    dru.MODULE_PATH = findEdition(product)->MODULE_PATH;
    Modules::init();
    EXPECT_EQ(manifest("legion"), Value::record({{"version", "0"},
                                                 {"code", "0"},
                                                 {"packageUrl", package},
                                                 {"remoteManifestUrl", newest},
                                                 {"remoteVersionUrl", version}}));
  }
}
}  // namespace
