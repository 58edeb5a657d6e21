/*
 * Checks that deleteDownloads() removes the modules and the folder of the stored version, and that
 * a version which is no plain folder name costs neither other versions nor saved files.
 */
#include <gtest/gtest.h>

#include "entrance/CleanupDialog.h"
#include "tests/entrance/LoginGame.h"

namespace {
TEST(CleanupTest, DeletesTheDownloadsOfThisVersionAlone) {
  LoginGame game;
  dru.writablePath = game.folder.path / "written";
  struct Case {
    const char *version, *left;
  };
  for (const Case& c : {
           Case{"2.1", "1.0 "},
           Case{"", "1.0 2.1 "},
           Case{".", "1.0 2.1 "},
           Case{"..", "1.0 2.1 "},
           Case{"../saved", "1.0 2.1 "},
           Case{"/", "1.0 2.1 "},
       }) {
    // Written anew for each case, since the case before has deleted some of them.
    for (const char* file : {"saved/file", "assets/1.0/file", "assets/2.1/deep/file", "assets/modules/help/file"})
      ASSERT_TRUE(writeFile(dru.writablePath / file, "content"));
    game.storage.write("version", c.version);
    entrance::deleteDownloads();
    std::string left;
    for (const std::string& name : namesIn(dru.writablePath / "assets")) left += name + ' ';
    EXPECT_EQ(left, c.left) << c.version;
    EXPECT_EQ(readFile(dru.writablePath / "saved/file"), "content") << c.version;
  }
}
}  // namespace
