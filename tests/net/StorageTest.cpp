/*
 * Damages, removes or blocks the files of `Storage` and `Secrets` and checks what can still be
 * read. Both keep a second copy beside the file, and opening them is expected to mend one from the
 * other. Many checks use a temporary object, such as `Storage(file).write(...)`: it is destroyed
 * at the end of the statement, and what it wrote must be on the disk by then. The next object thus
 * reads from the files, not from memory.
 */
#include "engine/net/Storage.h"

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <memory>

#include "base/Digest.h"
#include "base/Files.h"
#include "engine/net/Secrets.h"

namespace fs = std::filesystem;

namespace {
class StorageTest : public testing::Test {
 protected:
  const fs::path folder = fs::temp_directory_path() / ("storage." + randomToken());
  void TearDown() override { removeAll(folder); }
};

TEST_F(StorageTest, RemembersAcrossStarts) {
  const fs::path file = folder / "storage.json";
  auto first = std::make_unique<Storage>(file);
  Storage& storage = *first;
  EXPECT_FALSE(storage.read("time").exists());
  // Zero and, below, false are stored on purpose: they must come back as values and not be taken
  // for missing entries.
  storage.write("time", 0);
  storage.write("name", "指挥官 \"12\"");
  storage.write("sound", false);
  storage.write("old", 1);
  storage.remove("old");
  storage.flush();
  storage.write("lost", "written after the last frame");

  // `flush` may return before the file is written, so this waits for it, for at least five seconds
  // before giving up.
  for (int wait = 0; wait < 5000 && !fs::exists(file); ++wait) usleep(1000);
  const Storage next(file);  // `storage` has never been closed, as if the program had been killed
  EXPECT_EQ(next.read("time"), 0);
  EXPECT_EQ(next.read("name"), "指挥官 \"12\"");
  EXPECT_FALSE(next.read("sound").flag(true));
  EXPECT_FALSE(next.read("old").exists());
  // Written after the flush and never flushed, so it is not in the file yet.
  EXPECT_FALSE(next.read("lost").exists());

  storage.clear();
  storage.write("last", true);
  // Destroying the storage must write what is pending, here the clearing and "last", without a
  // flush.
  first.reset();
  EXPECT_FALSE(Storage(file).read("time").exists());
  EXPECT_TRUE(Storage(file).read("last").flag());
}

TEST_F(StorageTest, DamageCostsNothingUnlessItHitsBothCopies) {
  const fs::path file = folder / "storage.json", copy = folder / "storage.json.copy";
  EXPECT_EQ(Storage(file).found(), Kept::Nothing);
  Storage(file).write("name", "Hans");
  std::string flipped = readFile(file).value();
  // Flips the lowest bit of the "H", which makes "Ians". The JSON stays valid, so nothing but the
  // digest can show the damage.
  flipped[flipped.find("Hans")] ^= 1;  // still a name, but another one
  for (const std::string& damaged : {std::string(), std::string("{\"name\": \"Ha"), std::string("[1, 2]"), flipped}) {
    SCOPED_TRACE(damaged);
    // Starts each round with two whole files, since the round before ended with another name.
    Storage(file).write("name", "Hans");
    writeFile(file, damaged);
    {
      const Storage storage(file);
      EXPECT_EQ(storage.found(), Kept::OnlyInCopy);
      EXPECT_EQ(storage.read("name"), "Hans");
    }
    // Without the copy, the file must now stand on its own: it is whole only if opening the
    // storage above restored it.
    removeAll(copy);
    EXPECT_EQ(Storage(file).found(), Kept::Whole) << "the next damage finds two again";
    EXPECT_TRUE(fs::exists(copy));
    EXPECT_EQ(readFile(folder / "storage.json.damaged"), damaged) << "it may still help somebody";

    writeFile(file, damaged);
    writeFile(copy, damaged);
    {
      Storage storage(file);
      EXPECT_EQ(storage.found(), Kept::Damaged);
      EXPECT_FALSE(storage.read("name").exists());
      // A storage that lost both files starts empty but must still take and keep new values.
      storage.write("name", "Greta");
    }
    EXPECT_EQ(Storage(file).read("name"), "Greta");
  }

  writeFile(file, R"({"name": "Otto"})");
  EXPECT_EQ(Storage(file).read("name"), "Otto") << "files had no digest once";
  Storage(file).clear();
  // An emptied storage is still a file that was found, so this is `Whole` and not `Nothing`.
  EXPECT_EQ(Storage(file).found(), Kept::Whole);
}

TEST_F(StorageTest, WhatADiskRefusedIsWrittenOnceItCan) {
  writeFile(folder, "where nothing can be written");
  {
    Storage storage(folder / "storage.json");
    storage.write("name", "Hans");
    EXPECT_FALSE(storage.save());
    // The failed save must leave the values marked as unsaved, so that the destructor tries again
    // at the end of this block.
    removeAll(folder);  // the file can be written now, though nothing new is stored
  }
  EXPECT_EQ(Storage(folder / "storage.json").read("name"), "Hans");
}

TEST_F(StorageTest, KeepsSecretsFromOthers) {
  Secrets(folder).write("password", "correct horse");
  EXPECT_EQ(Secrets(folder).read("password"), "correct horse");
  EXPECT_EQ(Secrets(folder).read("absent"), "");
  ASSERT_EQ(namesIn(folder), (std::vector<std::string>{"secrets", "secrets.copy", "secrets.key", "secrets.key.copy"}));
  EXPECT_EQ(readFile(folder / "secrets")->find("horse"), std::string::npos);
  struct stat key;
  ASSERT_EQ(stat((folder / "secrets.key").c_str(), &key), 0);
  EXPECT_EQ(key.st_mode & 0777, 0600);

  const std::string sealed = readFile(folder / "secrets").value();
  Secrets(folder).write("password", "correct horse");
  EXPECT_NE(readFile(folder / "secrets"), sealed) << "the same text must not be encrypted alike twice";

  const std::string lock = readFile(folder / "secrets.key").value();
  std::string bent = lock;
  bent[7] ^= 1;
  // Bends the key file and then its copy. The second round works only if the first read has mended
  // the key file, as otherwise both would be bent.
  for (const char* file : {"secrets.key", "secrets.key.copy"}) {
    writeFile(folder / file, bent);
    EXPECT_EQ(Secrets(folder).read("password"), "correct horse") << file;
  }
  // Changes one bit at the start, at byte 12 and at the very end, so a change must be noticed
  // wherever it lies.
  for (const size_t changed : {size_t(0), size_t(12), sealed.size() - 1}) {
    std::string forged = sealed;
    forged[changed] ^= 1;
    writeFile(folder / "secrets", forged);
    writeFile(folder / "secrets.key", lock.substr(1));
    EXPECT_EQ(Secrets(folder).read("password"), "correct horse") << "each has a copy";
    // Now the copy is bad too, so this read succeeds only if the one before has rewritten the main
    // file.
    writeFile(folder / "secrets.copy", forged);
    EXPECT_EQ(Secrets(folder).read("password"), "correct horse") << "from which it is written anew";
    writeFile(folder / "secrets", forged);
    writeFile(folder / "secrets.copy", forged);
    // With both changed, the answer is empty, the same as for a name that was never written, and
    // not a garbled password.
    EXPECT_EQ(Secrets(folder).read("password"), "");
    writeFile(folder / "secrets", sealed);
    writeFile(folder / "secrets.copy", sealed);
  }
  // Without a key the old text can't be read again, but writing must work once more under a new
  // key.
  for (const char* file : {"secrets.key", "secrets.key.copy"}) removeAll(folder / file);
  EXPECT_EQ(Secrets(folder).read("password"), "");
  Secrets(folder).write("password", "new");
  EXPECT_EQ(Secrets(folder).read("password"), "new");
}
}  // namespace
