/*
 * Fills a temporary output folder with small recipes and checks what is on disk afterwards. A new
 * OutputFolder on the same path stands for the next run of the program, so what it knows must come
 * from the folder itself. fill() runs one recipe under its id, and tidy() then gets the ids that
 * still count.
 */
#include "Output.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace {
class OutputFolderTest : public ::testing::Test {
 protected:
  // The folder is removed before a test too, so nothing left behind can pass for the output of an
  // earlier run.
  void SetUp() override { fs::remove_all(folder); }
  void TearDown() override { fs::remove_all(folder); }

  std::string read(const std::string& name) const {
    std::ifstream in(folder / name);
    return {std::istreambuf_iterator<char>(in), {}};
  }
  static std::function<void(Output&)> writes(const std::string& name, const std::string& text) {
    // The name and the text are copied into the function, which outlives the arguments.
    return [=](Output& out) { out.text(name, text); };
  }

  const fs::path folder = fs::temp_directory_path() / ("drawn" + std::to_string(::getpid()));
};

TEST_F(OutputFolderTest, KnowsInTheNextRunWhatIsDrawnAndWhatIsMissing) {
  { OutputFolder(folder).fill("cat", writes("a/cat", "miaow")); }
  EXPECT_TRUE(OutputFolder(folder).holds("cat"));
  EXPECT_FALSE(OutputFolder(folder).holds("dog"));
  // A record of the recipe is not enough; its file must be there as well.
  fs::remove(folder / "a/cat");
  EXPECT_FALSE(OutputFolder(folder).holds("cat"));
}

TEST_F(OutputFolderTest, TakesAwayWhatNoRecipeMakesAnyMoreButNotWhatAnotherHasTakenOver) {
  {
    OutputFolder out(folder);
    out.fill("old", [](Output& o) { o.text("gone", "old"), o.text("kept", "old"); });
    out.fill("new", writes("kept", "new"));
    std::ofstream(folder / "stranger") << "not ours";
    // "gone" belongs only to the dropped recipe and is deleted. "kept" now belongs to "new", and
    // no recipe made "stranger", so both stay.
    out.tidy({"new"});
  }
  EXPECT_FALSE(fs::exists(folder / "gone"));
  EXPECT_EQ(read("kept"), "new");
  EXPECT_EQ(read("stranger"), "not ours");
  EXPECT_TRUE(OutputFolder(folder).holds("new"));
  EXPECT_FALSE(OutputFolder(folder).holds("old"));
}

TEST_F(OutputFolderTest, ARecipeThatBreaksOffChangesNothing) {
  OutputFolder out(folder);
  out.fill("good", writes("picture", "good"));
  // The recipe has already given out "half" when it throws, yet the picture of the other recipe
  // must survive.
  EXPECT_THROW(out.fill("bad", [](Output& o) { o.text("picture", "half"), throw std::runtime_error("no paint"); }),
               std::runtime_error);
  EXPECT_EQ(read("picture"), "good");
  EXPECT_TRUE(out.holds("good"));
  EXPECT_FALSE(out.holds("bad"));
}

TEST_F(OutputFolderTest, JoinsTheRowsOfManyRecipesToOneTableInTheirOrder) {
  {
    OutputFolder out(folder);
    // The rows are filled in backwards. Sorted as text, "10" would come first, but the table must
    // read 2, 9, 10.
    for (const char* id : {"10", "9", "2"})
      out.fill(id, [=](Output& o) { o.row("tank_res", id, "{\"of\": " + std::string(id) + "}"); });
    out.tidy({"2", "9", "10"});
  }
  EXPECT_EQ(read("data/tank_res.json"), "{\n\"2\": {\"of\": 2},\n\"9\": {\"of\": 9},\n\"10\": {\"of\": 10}\n}\n");
  // This run fills nothing, so the rows of 2 and 10 must have been kept from the run before.
  OutputFolder(folder).tidy({"2", "10"});
  EXPECT_EQ(read("data/tank_res.json"), "{\n\"2\": {\"of\": 2},\n\"10\": {\"of\": 10}\n}\n");
}
}  // namespace
