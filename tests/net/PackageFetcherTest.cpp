/*
 * Runs a `PackageFetcher` against a local web server and checks three things: the last event of an
 * update, the files in the package's folder and the paths the server was asked for. `publish`
 * changes what the server offers without touching the device, `update` and `retry` run one task
 * and return its last code, and `installed` reads a file from the folder. The fetcher's events
 * come through the mailroom, so they are there once `deliver` has been called. `start` puts a new
 * fetcher on the same folder, which shows what is remembered on the disk.
 */
#include "engine/net/PackageFetcher.h"

#include <gtest/gtest.h>
#include <zip.h>

#include <map>
#include <mutex>

#include "LocalServer.h"
#include "base/Digest.h"
#include "base/Files.h"

namespace fs = std::filesystem;

namespace {
using Code = PackageFetcher::Code;
using Paths = std::vector<std::string>;

// Builds the archive in a temporary file and returns its bytes. libzip doesn't copy the texts but
// reads them in `zip_close`, so `files` must stay unchanged until then. A name that ends in a
// slash, such as "ui/empty/", stands for a folder.
std::string zipped(const std::map<std::string, std::string>& files) {
  const fs::path path = fs::temp_directory_path() / (randomToken() + ".zip");
  zip_t* zip = zip_open(path.c_str(), ZIP_CREATE, nullptr);
  for (const auto& [name, text] : files)
    zip_file_add(zip, name.c_str(), zip_source_buffer(zip, text.data(), text.size(), 0), 0);
  zip_close(zip);
  const std::string bytes = readFile(path).value();
  removeAll(path);
  return bytes;
}

// A server that offers a package, and a device's folders into which the package is fetched.
class PackageFetcherTest : public testing::Test {
 protected:
  const fs::path home = fs::temp_directory_path() / ("package." + randomToken());
  const fs::path folder = home / "modules/legion";
  Value manifest;                            // as the server lists the package
  std::map<std::string, std::string> files;  // the package's files on the server, by their paths
  std::string silentFor;                     // the path that the server never answers
  // Runs on the server's threads and reads the three fields above, so change them between
  // requests. They are declared first because members are destroyed in reverse order: the server
  // joins its threads while the fields still exist.
  WebServer server{[this](auto& path, auto&) -> WebServer::Answer {
    if (path == "/manifest") return {manifest.json()};
    if (path == "/version") return {Value::record({{"version", manifest["version"]}}).json()};
    if (path == silentFor) return {"", 200, WebServer::Answer::Never};
    if (const auto file = files.find(path); file != files.end()) return {file->second};
    return {"", 404};
  }};
  Mailroom mailroom;
  Fetcher fetcher{mailroom};
  std::vector<PackageFetcher::Event> events;
  // Declared last and so destroyed first, while the fetcher, the mailroom and `events` that it was
  // given are still there.
  std::unique_ptr<PackageFetcher> package;

  void SetUp() override {
    // Version "0" is older than whatever the tests publish, so a first update finds something to
    // do.
    writeLocalManifest({{"version", "0"},
                        {"packageUrl", server.url("")},
                        {"remoteManifestUrl", server.url("/manifest")},
                        {"remoteVersionUrl", server.url("/version")}});
    start();
    // `outcomeOf` counts on this: it calls `deliver` once and takes the last event it brought as
    // the end of the task.
    mailroom.keepStep();
  }
  void TearDown() override { removeAll(home); }

  void writeLocalManifest(std::initializer_list<std::pair<std::string_view, Value>> fields) {
    writeFile(home / "legion.json", Value::record(fields).json());
  }
  // The new fetcher is made before the assignment destroys the old one. A test that needs the old
  // one gone first calls `package.reset()` itself.
  void start() {
    package = std::make_unique<PackageFetcher>(fetcher, mailroom, home / "legion.json", folder,
                                               [this](auto& event) { events.push_back(event); });
  }
  // Lists the files in the manifest without a leading slash but stores them under the path of the
  // request: "a" is listed, "/a" is served. Digest and size are taken from the true content, so a
  // test makes a fault by changing `files` or `manifest` afterwards.
  void publish(const std::string& version, const std::map<std::string, std::string>& content) {
    manifest = Value::record({{"version", version}});
    files.clear();
    for (const auto& [path, text] : content) {
      files['/' + path] = text;
      manifest["assets"][path] =
          Value::record({{"sha256", sha256(text)}, {"size", text.size()}, {"compressed", path.ends_with(".zip")}});
    }
  }
  // Updates the package and returns the last event; `events` has all of them.
  Code update() { return outcomeOf(&PackageFetcher::update); }
  Code retry() { return outcomeOf(&PackageFetcher::retryFailed); }
  // Clears the events first, so that the returned code can't be one of an earlier task. The task
  // must report at least one event, as `back` needs one.
  Code outcomeOf(void (PackageFetcher::*task)()) {
    events.clear();
    (*package.*task)();
    mailroom.deliver();
    return events.back().code;
  }
  std::string installed(const std::string& path) { return readFile(folder / path).value_or("nothing"); }
};

TEST_F(PackageFetcherTest, InstallsAndThenFetchesOnlyWhatChanged) {
  publish("1.9", {{"legion/src/main", "main 1"},
                  {"legion/res/军 团.png", "picture"},
                  {"legion/ui.zip", zipped({{"ui/Hall", "hall 1"}, {"ui/deep/Bank", "bank"}, {"ui/empty/", ""}})}});
  EXPECT_EQ(update(), Code::UpdateFinished);
  EXPECT_EQ(installed("legion/src/main"), "main 1");
  EXPECT_EQ(installed("legion/res/军 团.png"), "picture");
  // An archive is unpacked into the folder it is listed in: "ui/Hall" from "legion/ui.zip" becomes
  // "legion/ui/Hall". The archive itself must not remain, as the list of names below shows.
  EXPECT_EQ(installed("legion/ui/Hall"), "hall 1");
  EXPECT_EQ(installed("legion/ui/deep/Bank"), "bank");
  EXPECT_EQ(namesIn(folder / "legion"), (Paths{"res", "src", "ui"}));

  std::vector<int> filesPercents;
  double percent = 0;
  bool isFound = false;
  for (const auto& event : events) {
    isFound = isFound || event.code == Code::NewVersionFound;
    // Until a new version is found, events may be about the manifest and version files only; from
    // that event on, about neither.
    EXPECT_EQ(isFound, event.file != PackageFetcher::manifestFile && event.file != PackageFetcher::versionFile);
    if (event.code == Code::FileUpdated) filesPercents.push_back(int(event.filesPercent));
    // `exchange` stores the new percentage and returns the one before, so this checks that
    // progress never goes back.
    if (event.code == Code::Progress) EXPECT_GE(event.percent, std::exchange(percent, event.percent));
  }
  // The conversion to int cuts off the fraction: one file of three is 33.3 and gives 33, two are
  // 66.7 and give 66.
  EXPECT_EQ(filesPercents, (std::vector<int>{33, 66, 100}));
  EXPECT_EQ(percent, 100);

  // Forgets the requests of the first update, so that the next check sees those of the second
  // alone.
  server.takeAsked();
  start();  // as after a new start of the game
  EXPECT_EQ(update(), Code::AlreadyUpToDate);
  EXPECT_EQ(server.takeAsked(), Paths{"/version"});

  // The same bytes are published again, because zipping anew could store another time and so
  // change the digest.
  const std::string sameArchive = files["/legion/ui.zip"];
  // "1.10" is newer than "1.9" by its numbers, though it would sort before it as text.
  publish("1.10", {{"legion/src/main", "main 2"}, {"legion/res/军 团.png", "picture"}, {"legion/ui.zip", sameArchive}});
  EXPECT_EQ(update(), Code::UpdateFinished);
  EXPECT_EQ(installed("legion/src/main"), "main 2");
  EXPECT_EQ(server.takeAsked(), (Paths{"/version", "/manifest", "/legion/src/main"}));
}

TEST_F(PackageFetcherTest, AcceptsNoFileButTheListedOne) {
  publish("1", {{"a", "old a"}, {"b", "old b"}, {"c", "old c"}});
  ASSERT_EQ(update(), Code::UpdateFinished);

  for (const std::string fault : {"damaged", "longer than listed", "without a digest", "absent"}) {
    SCOPED_TRACE(fault);
    publish("2", {{"a", "new a"}, {"b", "new b"}, {"c", "new c"}});
    // Has the same five characters in length as "new b", so the size can't give it away and the
    // digest must.
    if (fault == "damaged") files["/b"] = "nEw b";
    if (fault == "longer than listed") files["/b"] = "new b and more";
    if (fault == "without a digest") manifest["assets"]["b"].remove("sha256");
    if (fault == "absent") files.erase("/b");
    EXPECT_EQ(update(), Code::UpdateFailed);
    const auto failed = std::ranges::find(events, Code::FileFailed, &PackageFetcher::Event::code);
    ASSERT_NE(failed, events.end());
    EXPECT_EQ(failed->file, "b");
    // The new "a" and "c" are offered without fault, yet they must not replace the old ones while
    // "b" is missing.
    EXPECT_EQ(installed("a") + installed("b") + installed("c"), "old aold bold c") << "a package must not be half new";
  }

  files["/b"] = "new b";
  server.takeAsked();
  EXPECT_EQ(retry(), Code::UpdateFinished);
  // The retry takes up the update that failed last: "a" and "c" are not fetched again, nor is the
  // manifest.
  EXPECT_EQ(server.takeAsked(), Paths{"/b"});
  EXPECT_EQ(installed("a") + installed("b") + installed("c"), "new anew bnew c");

  publish("3", {{"d.zip", zipped({{"d", "new d"}})}});
  manifest["assets"]["d.zip"].remove("sha256");
  EXPECT_EQ(update(), Code::UpdateFailed) << "an archive without a digest";
}

TEST_F(PackageFetcherTest, MendsWhatWasDamagedOnTheDevice) {
  publish("1", {{"a", "all of a"}, {"b", "all of b"}});
  ASSERT_EQ(update(), Code::UpdateFinished);
  // Three kinds of damage: the same length with one letter changed, a shorter text, and no file.
  const std::function<void()> damages[] = {[&] { writeFile(folder / "b", "aLl of b"); },
                                           [&] { writeFile(folder / "b", "all"); }, [&] { removeAll(folder / "b"); }};
  for (const auto& damage : damages) {
    damage();
    // The server now offers a mere text as its manifest, so the damage can't be mended yet.
    // Neither the update nor the retry may call the package up to date in the meantime.
    const Value published = std::exchange(manifest, "the line is down");
    EXPECT_EQ(update(), Code::UpdateFailed);
    EXPECT_EQ(retry(), Code::UpdateFailed);
    manifest = published;
    server.takeAsked();
    EXPECT_EQ(retry(), Code::UpdateFinished);
    // Unlike a retry after a failed file, this one begins again with the version and the manifest.
    // "a" is still whole and is not fetched.
    EXPECT_EQ(server.takeAsked(), (Paths{"/version", "/manifest", "/b"}));
    EXPECT_EQ(installed("b"), "all of b");
    EXPECT_EQ(update(), Code::AlreadyUpToDate);
  }
}

TEST_F(PackageFetcherTest, WhatLiesInAFilesPlaceGivesWay) {
  // Version 2 turns this round: the folder "maps" becomes a file, and the file "ui" becomes a
  // folder.
  publish("1", {{"maps/old", "a map"}, {"ui", "all screens"}});
  ASSERT_EQ(update(), Code::UpdateFinished);
  removeAll(folder / ".installed.json");
  // Puts folders where files belong: one at `.installed.json` and one at "help/index", which the
  // archive brings as a file.
  for (const char* stray : {".installed.json/x", "help/index/x"}) writeFile(folder / stray, "");
  publish("2", {{"maps", "all maps"}, {"ui/hall", "a hall"}, {"all.zip", zipped({{"help/index", "an index"}})}});
  EXPECT_EQ(update(), Code::UpdateFinished);
  EXPECT_EQ(installed("maps") + installed("ui/hall") + installed("help/index"), "all mapsa hallan index");
  EXPECT_EQ(update(), Code::AlreadyUpToDate);

  removeAll(folder);
  // Now the package's whole folder is a file. The version is unchanged, so the update has to
  // notice that the files are gone.
  writeFile(folder, "");
  EXPECT_EQ(update(), Code::UpdateFinished);
  EXPECT_EQ(installed("ui/hall"), "a hall");
}

TEST_F(PackageFetcherTest, WritesNothingOutsideItsFolder) {
  // Seen from "modules/legion", this path leads to "outside" in `home`, where the check of names
  // below would find it.
  publish("1", {{"../../outside", "evil"}});
  EXPECT_EQ(update(), Code::UpdateFailed);
  // An absolute path needs a test of its own, since joining it to a folder with `/` drops the
  // folder.
  publish("1", {{(home / "outside").string(), "evil"}});
  EXPECT_EQ(update(), Code::UpdateFailed);
  // Here the listed path is harmless and the one inside the archive climbs out, so the failure
  // comes with the unpacking.
  publish("1", {{"evil.zip", zipped({{"../../outside", "evil"}})}});
  EXPECT_EQ(update(), Code::UnpackingFailed);
  publish("1", {{"no.zip", "this is no archive"}});
  EXPECT_EQ(update(), Code::UnpackingFailed);
  EXPECT_EQ(namesIn(home), (Paths{"legion.json", "modules"}));
  EXPECT_EQ(namesIn(home / "modules"), Paths{"legion"});
}

TEST_F(PackageFetcherTest, GoesOnWhereItWasKilled) {
  publish("1", {{"a", "new a"}, {"b", "new b"}, {"c", "new c"}});
  // Holds the update in the middle, with "a" asked for and "b" without an answer.
  // `package->update()` is called directly, as `outcomeOf` expects the task to end.
  silentFor = "/b";
  package->update();
  Paths asked;
  // `takeAsked` empties the server's list, so the paths are gathered here until "b" has been asked
  // for.
  while (asked.empty() || asked.back() != "/b")
    for (const std::string& path : server.takeAsked()) asked.push_back(path);
  package.reset();
  mailroom.deliver();
  EXPECT_TRUE(events.empty()) << "nothing may be heard of it any more";

  silentFor = "";
  start();
  EXPECT_EQ(update(), Code::UpdateFinished);
  // "a" is not asked for again: what was fetched before the end is kept for the next start.
  EXPECT_EQ(server.takeAsked(), (Paths{"/version", "/manifest", "/b", "/c"}));
  EXPECT_EQ(installed("a") + installed("b") + installed("c"), "new anew bnew c");
}

TEST_F(PackageFetcherTest, SaysWhyThereIsNoUpdate) {
  publish("1", {{"a", "new a"}});
  // A file at "modules" keeps the folder below it from being created.
  writeFile(home / "modules", "where nothing can be written");
  EXPECT_EQ(update(), Code::UpdateFailed);

  manifest = Value::list({"no manifest"});
  EXPECT_EQ(update(), Code::ManifestNotReadable);
  // Both files get the size. Two of 200 MiB make 400 MiB, and two of INT64_MAX don't fit into 64
  // bits: a sum that wraps round would be -2 and look small.
  for (const int64_t size : {int64_t(-1), int64_t(200) << 20, INT64_MAX}) {
    publish("2", {{"a", "new a"}, {"b", "new b"}});
    for (const char* path : {"a", "b"}) manifest["assets"][path]["size"] = size;
    EXPECT_EQ(update(), Code::ManifestNotReadable) << "nobody has room for " << size;
  }
  std::map<std::string, std::string> crumbs;
  // The files are empty, so the sum of their sizes can't be the reason for the refusal.
  for (int number = 0; number < 6000; ++number) crumbs[std::to_string(number)] = "";
  publish("2", crumbs);
  EXPECT_EQ(update(), Code::ManifestNotReadable);
  // The fetcher is not started anew, so these checks also show that an update reads the local
  // manifest again.
  writeLocalManifest({{"version", "0"}, {"remoteManifestUrl", server.url("/nowhere")}});
  EXPECT_EQ(update(), Code::NotPublished);
  writeLocalManifest({{"version", "0"}, {"remoteManifestUrl", "http://127.0.0.1:1/"}});
  EXPECT_EQ(update(), Code::ManifestNotFetched);
  writeFile(home / "legion.json", "{");
  EXPECT_EQ(update(), Code::NoLocalManifest);
}

TEST(VersionTest, ComparesByNumbers) {
  for (const auto& [newer, older] : std::vector<std::pair<std::string, std::string>>{
           {"1.10", "1.9"}, {"2", "1.9.9"}, {"1.0.1", "1"}, {"1", "0"}, {"1", ""}}) {
    EXPECT_TRUE(isNewerVersion(newer, older)) << newer << " and " << older;
    EXPECT_FALSE(isNewerVersion(older, newer)) << newer << " and " << older;
  }
  // A missing part counts as zero, so "1.0" and "1" are equal and neither is newer.
  EXPECT_FALSE(isNewerVersion("1.0", "1"));
  EXPECT_FALSE(isNewerVersion("1", "1.0"));
}
}  // namespace
