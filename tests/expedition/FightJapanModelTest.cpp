/*
 * Checks the expedition's chain of nodes, its prices and its morale on models filled straight from
 * parsed replies. initExpeData() joins the list of node kinds with the checkpoints, and
 * updateExDataByIdx() then moves the current node along the chain. Nodes and positions count from
 * 1.
 */
#include "expedition/FightJapanModel.h"

#include <gtest/gtest.h>

#include "rules/Expedition.h"

namespace {
using namespace expedition;

TEST(FightJapanModel, TheChainCountsEnemiesAloneAndEndsAfterItsLastNode) {
  FightJapanModel run;
  // Of the four nodes the third isn't an enemy, which leaves three, and node 4 is enemy number 3.
  // Nodes 1 and 3 are open and not passed; node 2 is passed.
  run.initExpeData(*Value::parse(R"({"expedition_index_list": [0, 0, 3, 0], "checkpoint_list":
      [{"is_open": 1}, {"is_open": 1, "is_pass": 1}, {"is_open": 1, "id": 3}, {}]})"));
  EXPECT_EQ(run.getTotalEnemyNum(), 3);
  EXPECT_EQ(run.getExpeEnemyDataByIdx(4).index, 3);
  EXPECT_EQ(run.getCurrentIndex(), 3) << "the later of two open ones";
  // Numbers outside 1 to 4 must change nothing.
  for (const int none : {-1, 0, 5}) run.updateExDataByIdx(none);
  EXPECT_EQ(run.getCurrentIndex(), 3);
  run.updateExDataByIdx(3);
  EXPECT_EQ(run.getExpeEnemyDataByIdx(4).getStatus(), ExpeEnemyEntity::Current);
  run.updateExDataByIdx(4);
  EXPECT_EQ(run.getCurrentIndex(), FightJapanModel::kNone);
}

TEST(FightJapanModel, WhatHasNoPlaceIsLeftOut) {
  // Position 2 names its tank as text, "8", and must still find the numeric id. Position 3 names
  // tank 9, which isn't there, and tank 7 has no position. Of the 20 nodes added below, 16 are
  // kept.
  Value reply = *Value::parse(R"({"checkpoint_list": [{"formation": {"p_2": "8", "p_3": 9},
      "tank": {"a": {"unique_id": 7}, "b": {"unique_id": 8}}}]})");
  for (int node = 0; node < 20; ++node) reply["expedition_index_list"].add(0);
  FightJapanModel run;
  run.initExpeData(reply);
  EXPECT_EQ(run.getExpeEnemyNum(), 16);
  for (int position = 1; position <= kPositions; ++position)
    EXPECT_EQ(run.getExpeEnemyDataByIdx(1).tankAt(position).exists(), position == 2) << position;
}

TEST(FightJapanModel, PricesOfEncouragementsStandWhenAReplyLacksThem) {
  FightJapanModel run;
  run.updateEncourage(*Value::parse(R"({"config":{"1":{"consume":50}}})"));
  run.updateEncourage(*Value::parse(R"({"encourageInfo":{"1":{"val":5}}})"));
  // A config of false counts like a missing one and must not wipe the price of 50.
  run.updateEncourage(*Value::parse(R"({"encourageInfo":{"1":{"val":5}},"config":false})"));
  EXPECT_EQ(run.costOf(1), 50);
}

TEST(FightJapanGarageModel, CountsTheMoraleOfAllTogether) {
  FightJapanGarageModel army;
  army.updateMorale(*Value::parse(R"({"total_morale": 7})"));
  EXPECT_EQ(army.getTotalMorale(), 7);
}

TEST(ExpeditionPrices, HoldAtTheirEdges) {
  for (const auto [star, diamonds] : {std::pair{2, 0}, {3, 5}, {5, 50}, {7, 100}, {8, 0}})
    EXPECT_EQ(Expedition::getDiamondByQuality(star), diamonds) << star;
  // The price is one more than the purchases so far, up to 25: after 24 it is 25, and after 30
  // still 25.
  for (const auto [purchases, diamonds] : {std::pair{0, 1}, {24, 25}, {30, 25}})
    EXPECT_EQ(Expedition::whiskyPrice(purchases), diamonds) << purchases;
}
}  // namespace
