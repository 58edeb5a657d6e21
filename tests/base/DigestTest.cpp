/*
 * Checks text digests against well-known values, and file digests against those of the same text.
 */
#include "base/Digest.h"

#include <gtest/gtest.h>

#include "base/Files.h"

namespace {
TEST(Digest, IsTheStandardOne) {
  EXPECT_EQ(md5(""), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

TEST(Digest, OfAFileIsThatOfItsText) {
  const auto file = std::filesystem::temp_directory_path() / ("digest." + randomToken());
  // An empty file, exactly 64 KiB, and a length that is no multiple of that.
  for (const size_t size : {0, 65'536, 200'000}) {
    const std::string text(size, 'x');
    ASSERT_TRUE(writeFile(file, text));
    EXPECT_EQ(sha256OfFile(file), sha256(text));
  }
  removeAll(file);
  EXPECT_EQ(sha256OfFile(file), std::nullopt);
  // A folder gives no digest, just like an absent file.
  EXPECT_EQ(sha256OfFile(file.parent_path()), std::nullopt);
}
}  // namespace
