// The rare mines for the player's range of levels, page by page. A tap on a mine opens a tip, from which he occupies a
// free mine, harvests his own or fights for another player's.
#pragma once
#include <vector>

#include "mine/Common.h"
#include "mine/MineModel.h"

namespace mine {

class RareMineCell : public BaseView {
 public:
  explicit RareMineCell(std::function<void()> onTap);
  void updateCell(const RareMine& mine);
};

class RareMineView : public BaseView {
 public:
  RareMineView();
  void onEnter() override;

 private:
  void refresh() override;
  void updateResource();
  void turnTo(int page);
  void askAgain();

  void showTip(size_t index);
  void act(const RareMine& mine, BaseView& tip);
  void harvest(int64_t mineId);
  void askToHarvestEarly(int64_t mineId, BaseView& tip);
  void showFight(const Value& reply);

  std::vector<RareMineCell*> cells_;
  int64_t lastUpdateTime_ = 0;
};

}  // namespace mine
