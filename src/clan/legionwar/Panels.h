// What the clan war's screens are made of. Each panel shows what the model holds when it is made.
#pragma once
#include "core/Pending.h"
#include "legion/Pieces.h"
#include "legionwar/LegionWarModel.h"

namespace legionwar {

inline constexpr char kModule[] = "legion_war", kWarTitle[] = "legion_war/res/title.png";

std::string picture(const std::string& name, std::optional<int64_t> number = {});  // of the module
inline std::string verdictPicture(bool isWon) { return picture(isWon ? "shengli" : "shibai"); }

class Piece : public legion::Piece {
 protected:
  explicit Piece(const std::string& layout) : legion::Piece(layout, kModule) {}
  static std::string numbered(const char* name, int number) { return name + std::to_string(number); }
};

// Says when to ask for news that are due at a moment of the server's clock: never while a request is under way, and
// after ever longer pauses while the answers name no other moment.
class Overdue {
 public:
  bool isTimeToAsk(int64_t due);
  Pending asking;

 private:
  int64_t due_ = -1, next_ = 0, pause_ = 0;
};

// --- Signing up

class SignUpList : public Piece {
 public:
  SignUpList();
  void refresh() override;
};

class SignUpCell : public Piece {
 public:
  // A refusal means that the card is out of date: sign-up has closed, or an earlier answer was lost.
  SignUpCell(std::function<void()> changed, std::function<void()> refused);

 private:
  void refresh() override;
};

// --- Results

// The present round beside the members, or in the final the clan's matches. `movedOn`: the final's rounds are over.
class RoundResults : public Piece {
 public:
  explicit RoundResults(std::function<void()> movedOn);
  void onExit() override { finishReveal(); }
  void update(bool showAnim);

 private:
  void updateTitle();
  void reveal();
  void finishReveal();

  TableView& list = InjectView<TableView>("list");
  MotionHandle revealing_;
};

// The stage before, round by round, or the bracket of its final. Nothing where there are no results.
Own<Node> createFormerResults();

Own<Node> createFinalResultCell(std::function<void()> movedOn, std::function<void()> roundOpened);
Own<Node> createWatchCell(const WarFinal& final, bool isHome);

// --- Rankings, shop and rewards

Own<Node> createPodium();  // the best three clans and commanders of the stage that is over
void showRankView();
Own<Node> createExchangeList(Label& timeLeft, std::function<void()> bought);
Own<Node> createRewardList();

void showMainView();

}  // namespace legionwar
