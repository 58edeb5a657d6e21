/*
 * Checks on the real file system that files are written whole, read back byte for byte, and
 * reached only by names that stay inside a given folder. Each test works in a temporary folder
 * with a random token in its name and removes it afterwards.
 */
#include "base/Files.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "base/Digest.h"

namespace fs = std::filesystem;

namespace {
class Files : public testing::Test {
 protected:
  const fs::path folder = fs::temp_directory_path() / ("files." + randomToken());
  void SetUp() override { ASSERT_TRUE(makeFolder(folder)); }
  void TearDown() override { removeAll(folder); }
};

TEST_F(Files, ReadsWhatWasWritten) {
  // The length is given because the text contains a zero byte, at which a plain C string would
  // end.
  const std::string text("zero \0 and \xff\r\n", 14);
  ASSERT_TRUE(writeFile(folder / "new/deeper/file", text));
  EXPECT_EQ(readFile(folder / "new/deeper/file"), text);
  ASSERT_TRUE(writeFile(folder / "new/deeper/file", ""));
  EXPECT_EQ(readFile(folder / "new/deeper/file"), "");
  EXPECT_EQ(namesIn(folder / "new/deeper"), std::vector<std::string>{"file"}) << "nothing else may stay behind";

  EXPECT_EQ(readFile(folder / "absent"), std::nullopt);
  EXPECT_EQ(readFile(folder), std::nullopt);
  EXPECT_FALSE(writeFile(folder / "new", "a folder stands here"));
  EXPECT_FALSE(writeFile(folder / "new/deeper/file/below", "a file stands in the way"));
  EXPECT_EQ(namesIn(folder), std::vector<std::string>{"new"});
}

// A child process writes two texts in turn, and is killed while it writes. That is repeated many times.
TEST_F(Files, StaysWholeWhenTheProgramIsKilled) {
  const std::string texts[] = {std::string(300'000, 'a'), std::string(500'000, 'b')};
  for (int round = 0; round < 40; ++round) {
    int hasWritten[2];
    ASSERT_EQ(pipe(hasWritten), 0);
    const pid_t child = fork();
    ASSERT_GE(child, 0);
    // The child alternates between the texts until it is killed. On failure it leaves through
    // _exit, which skips the exit handlers inherited from the test program.
    if (child == 0)
      for (int turn = 0;; ++turn)
        if (!writeFile(folder / "save", texts[turn % 2]) || write(hasWritten[1], "!", 1) != 1) _exit(1);
    // With the parent's writing end closed, the read below returns 0 instead of waiting for ever
    // if the child ends early.
    close(hasWritten[1]);
    char sign;
    // The sign comes after the first complete write, so the file exists before the kill.
    EXPECT_EQ(read(hasWritten[0], &sign, 1), 1);
    // The delay grows from 0 to 3900 microseconds, so the kills fall at different moments of the
    // writing.
    usleep(round * 100);
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    close(hasWritten[0]);
    const auto text = readFile(folder / "save");
    ASSERT_TRUE(text == texts[0] || text == texts[1]) << "after " << round << " kills";
  }
  ASSERT_TRUE(writeFile(folder / "save", "short"));
  EXPECT_EQ(readFile(folder / "save"), "short");
  EXPECT_EQ(namesIn(folder), std::vector<std::string>{"save"}) << "a kill may leave something, but not for ever";
}

TEST_F(Files, LetsNoNameLeadOutside) {
  const fs::path home = folder / "home";
  makeFolder(home / "pictures");
  // This name begins with that of home, so comparing the paths as plain text would take it for a
  // place inside.
  makeFolder(folder / "home2");
  fs::create_symlink(folder, home / "out");
  fs::create_symlink(folder / "home2", home / "neighbour");
  // A link that leads outside is refused even while its target doesn't exist, because writing
  // through it could create the target.
  fs::create_symlink(folder / "not made yet", home / "dangling");
  fs::create_symlink("pictures", home / "shortcut");

  for (const std::string& name :
       {std::string(), std::string("/etc/passwd"), std::string(".."), std::string("../home2"),
        std::string("pictures/../../home2"), std::string("out/home2"), std::string("neighbour"),
        std::string("dangling"), std::string("a\0b", 3), std::string(".")})
    EXPECT_EQ(pathInside(home, name), std::nullopt) << name;
  // Dots within a name and links that stay inside are allowed. The result keeps the name as it was
  // given, not the target of the link.
  for (const std::string name : {"pictures", "pictures/new.png", "..hidden", "a..b/c", "shortcut/new.png"})
    EXPECT_EQ(pathInside(home, name), home / name);
}
}  // namespace
