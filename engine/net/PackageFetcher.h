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
// If the remote manifest has no `packageUrl`, the local one's counts. An asset lies at that address, under its path. A
// compressed asset is a zip archive and is unpacked where it lies. The version file is a JSON file that only holds the
// newest `version`.
//
// A file is accepted only with the listed digest, and the folder changes only once all files are there. If an update
// breaks off, even because the program is killed, the files fetched so far are kept for the next one.
//
// Each update also checks the installed files against their manifest, and fetches damaged or missing ones anew. If that
// can't be done the update fails, for with such a package anything could happen.
class PackageFetcher {
 public:
  enum class Code {
    NewVersionFound,
    Progress,
    FileUpdated,
    FileFailed,  // the others are still fetched, then the update fails
    // The codes with which an update ends:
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
    std::string file;         // its path in the package, or `manifestFile` or `versionFile`
    double percent = 0;       // of all bytes
    double filesPercent = 0;  // of all files
  };
  static constexpr const char* manifestFile = "@manifest";
  static constexpr const char* versionFile = "@version";

  // `hear` is called when the mailroom delivers, until the package fetcher is destroyed.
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
  Value newest_;         // the remote manifest; used by `thread_` alone
  std::jthread thread_;  // the last member, so that it ends before what it uses
};

// Compares versions by the numbers between their dots: 1.10 is newer than 1.9, and 1.0 is the same as 1.
bool isNewerVersion(std::string_view version, std::string_view other);
