#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <thread>

#include "base/Life.h"
#include "base/Value.h"
#include "engine/net/Fetcher.h"
#include "engine/net/Mailroom.h"

// Keeps one downloadable package up to date in a folder of its own.
//
// The local manifest is a JSON file with the addresses `packageUrl`, `remoteManifestUrl` and, where there is one,
// `remoteVersionUrl`, and the `version` that counts as installed as long as the folder holds none. The remote manifest
// lists the newest package:
//
//   {"version": "1.10", "packageUrl": "http://...", "assets": {
//      "legion/src/main": {"sha256": "...", "size": 5120},
//      "legion.zip": {"sha256": "...", "size": 81920, "compressed": true}}}
//
// `packageUrl` may be absent: then the local one holds. An asset lies at that address under its path; a compressed one
// is a zip archive and is unpacked where it lies. The version file is a JSON file with the newest `version` alone.
//
// A file is accepted only with the listed digest, and the folder changes only once all files are there. What has been
// fetched is kept when the update breaks off, even when the program is killed, and is not fetched again.
//
// Each update also looks whether what is installed is still what its manifest lists, and fetches anew what is damaged
// or gone. While that can't be done the update fails, for such a package could do anything.
class PackageFetcher {
 public:
  enum class Code {
    NewVersionFound,
    Progress,
    FileUpdated,
    FileFailed,  // the others are still fetched, then the update fails
    // One of these ends each update:
    AlreadyUpToDate,
    UpdateFinished,
    NoLocalManifest,
    NotPublished,  // the server knows no such package
    ManifestNotFetched,
    ManifestNotReadable,
    UpdateFailed,
    UnpackingFailed,
  };
  struct Event {
    Code code;
    std::string file;         // its path in the package, or one of the two below
    double percent = 0;       // of all bytes
    double filesPercent = 0;  // of all files
  };
  static constexpr const char* manifestFile = "@manifest";
  static constexpr const char* versionFile = "@version";

  // `hear` is called in the deliveries of the mailroom, until the package fetcher is destroyed.
  PackageFetcher(Fetcher& fetcher, Mailroom& mailroom, std::filesystem::path localManifest,
                 std::filesystem::path folder, std::function<void(const Event&)> hear);

  void update();
  void retryFailed();  // after an update that failed: fetches what is missing

 private:
  class Update;
  void begin(void (Update::*task)());

  Fetcher& fetcher_;
  Mailroom& mailroom_;
  const std::filesystem::path localManifest_, folder_;
  const std::function<void(const Event&)> hear_;
  Life life_;
  Value newest_;         // the remote manifest; the thread's own
  std::jthread thread_;  // last: it ends before what it uses
};

// By the numbers in their dotted parts: 1.10 is newer than 1.9, and 1.0 is 1.
bool isNewerVersion(std::string_view version, std::string_view other);
