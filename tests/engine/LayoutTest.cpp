/*
 * Builds layouts from small XML files in a test folder and compares the faults they report by file
 * and line, emptying folder.faults between builds because the faults pile up there.
 */
#include "engine/Layout.h"

#include <gtest/gtest.h>

#include "TestFolder.h"
#include "TestStage.h"

TEST(Layout, EndsAlsoWhenItHoldsItself) {
  TestFolder folder;
  folder.write("Ring.xml", R"(<node><layout file="Ring"/></node>)");
  // Tree names itself twice, so its copies would double with every level; a single fault is
  // expected all the same.
  folder.write("Tree.xml", R"(<node><layout file="Tree"/><layout file="Tree"/></node>)");
  TestStage test;
  for (const char* name : {"Ring", "Tree"}) {
    folder.faults.clear();
    buildLayout(name);
    EXPECT_EQ(folder.faults, std::vector{name + std::string(".xml:1: this layout never ends")});
  }
  folder.faults.clear();
  // A plain layout built after the two endless ones must not be taken for a part of them.
  folder.write("After.xml", "<node/>");
  buildLayout("After");
  EXPECT_TRUE(folder.faults.empty());
}

TEST(Layout, TellsWhereItIsWrong) {
  TestFolder folder;
  folder.write("Slips.xml", R"(<node>
  <node name="box" size="200 l00"/>
  <panel size="10 10" colour="1 2 3"/>
  <node turn="1 2"/>
  <picture/>
</node>)");
  folder.write("Torn.xml", "<node>\n  <node name=\"box>\n</node>");
  TestStage test;
  Own<Node> slips = buildLayout("Slips");
  EXPECT_NE(slips->find("box"), nullptr);
  EXPECT_EQ(folder.faults,
            (std::vector<std::string>{"Slips.xml:2: size takes numbers, not l00", "Slips.xml:3: a panel has no colour",
                                      "Slips.xml:4: turn=\"1 2\" has the wrong count of numbers",
                                      "Slips.xml:5: no such kind of node: picture"}));
  folder.faults.clear();
  buildLayout("Torn");
  // ASSERT ends the test here if there is no fault, since faults[0] of an empty vector must not be
  // read.
  ASSERT_FALSE(folder.faults.empty());
  EXPECT_TRUE(folder.faults[0].starts_with("Torn.xml:")) << folder.faults[0];
}
