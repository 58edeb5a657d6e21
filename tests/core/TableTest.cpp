/*
 * Writes tables into a temporary folder, reads them back through config() and the text functions,
 * and collects what the fault listener is told. The folder is added beside the project's
 * resources, so real and invented tables can be read in the same test.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include "base/Files.h"
#include "base/Log.h"
#include "core/Config.h"
#include "core/Dru.h"
#include "core/TextUtil.h"
#include "engine/Assets.h"

namespace {
class TableTest : public testing::Test {
 protected:
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("tables" + std::to_string(getpid()));
  std::vector<std::string> faults;

  TableTest() {
    assets().addFolder(PROJECT_FOLDER "/res");
    assets().addFolder(folder);
    setFaultListener([this](const std::string& fault) { faults.push_back(fault); });
  }
  // The listener holds `this`, so it is cleared before the fixture's members go.
  ~TableTest() {
    setFaultListener({});
    assets().removeFolder(folder);
    removeAll(folder);
    dru = {};
  }
  void write(const std::string& table, const std::string& json) {
    ASSERT_TRUE(writeFile(folder / "data" / (table + ".json"), json));
  }
};

TEST_F(TableTest, OnlySoundTablesCount) {
  EXPECT_FALSE(config("tank_test").exists());
  for (const char* damaged : {"", "{\"1\":", "[{\"id\":1}]"}) {
    write("tank_test", damaged);
    EXPECT_FALSE(config("tank_test")["1"].exists());
  }
  // One fault comes from the missing file and one from each of the three damaged ones.
  EXPECT_EQ(faults.size(), 4);
  write("tank_test", R"({"1":{"name":"Tiger"}})");
  EXPECT_EQ(config("tank_test")[1]["name"].text(), "Tiger");
  // Once a sound table has been read it stays: the empty one written later neither replaces it nor
  // counts as a fault.
  write("tank_test", "{}");
  EXPECT_EQ(config("tank_test")[1]["name"].text(), "Tiger");
  EXPECT_EQ(faults.size(), 4);
  config("tank_test")[1]["title"];
  EXPECT_EQ(faults.back(), "the table data/tank_test.json has no column title");
}

TEST_F(TableTest, SomeTablesHaveAnotherFile) {
  write("payment/payment_dev", R"({"1":{"cash":6}})");
  write("new_user_guide", R"({"1":{"step":1}})");
  EXPECT_EQ(config("payment_dev")[1]["cash"].whole(), 6);
  EXPECT_EQ(&config("step_guide"), &config("new_user_guide"));
}

TEST_F(TableTest, TextsComeInTheLanguageOfTheBuild) {
  EXPECT_EQ(text(4021_text, 3), "No.3");
  EXPECT_EQ(textNamedBy(Value("4021")), "No.%d");
  dru.language = "cn";
  EXPECT_EQ(text(4021_text, 3), "第3名");
  EXPECT_TRUE(faults.empty());
  // A missing text shows its number instead, and is reported.
  EXPECT_EQ(text(7_text), "7");
  EXPECT_EQ(faults.size(), 1);
  EXPECT_EQ(helpText(999)["title"].text(), text(48001_text));
  // The written-out \n and \r become a line break and six spaces, while the doubled backslash
  // stays doubled.
  EXPECT_EQ(withLineBreaks(R"(One\n\rTwo\\x)"), "One\n      Two\\\\x");
}
}  // namespace
