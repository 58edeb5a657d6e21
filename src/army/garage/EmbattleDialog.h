// The player arranges a formation: a tap fills a position, a drag moves a tank or swaps two. A drag shows its result at
// once. If the server refuses it, all tanks go back to the formation that the server has last confirmed.
#pragma once
#include <array>
#include <map>

#include "garage/FormationContext.h"
#include "ui/BaseDialog.h"

namespace garage {

class EmbattleDialog : public BaseDialog {
 public:
  explicit EmbattleDialog(FormationContext context);
  void onEnter() override;

 private:
  enum class Way { AtOnce, Sliding };
  void refresh() override;
  void showPlace(int position);
  void showTanks(Way way);
  void addTank(int64_t uniqueId);

  void tapPlace(int position);
  void pickTank(int position);
  void drag(int64_t uniqueId, const Touch& touch);
  void drop(int from, int on);
  void hearBack(bool isSaved);
  void go();

  int64_t& standing(int position) { return shown_[position - 1]; }
  int positionOfTank(int64_t uniqueId) const;  // 0 if the tank stands on no position
  int positionAt(Point onPanel);               // 0 if the point is beside all positions
  Sprite& place(int position) { return InjectView<Sprite>("p" + std::to_string(position)); }

  const FormationContext context_;
  // What the dialog shows on each position: kLocked, kEmpty or a tank's unique id. A drag changes this before the
  // server has answered.
  std::array<int64_t, kPositions> shown_{};
  std::map<int64_t, Ref<>> tanks_;
  struct Grip {
    int64_t uniqueId;
    int finger;
  };
  std::optional<Grip> grip_;
  bool isLeavingToFight_ = false;

  Node& panel = InjectView("panel");
};

// The frame and the map of the formation dialog, and the arrow that points at `goBtn`. Another dialog with the same
// layout uses them, too.
Node& addFormationFrame(BaseView& dialog, const std::string& titleUrl,
                        std::function<void()> onClose);  // returns the close button
void addGoArrow(Node& goBtn);

}  // namespace garage
