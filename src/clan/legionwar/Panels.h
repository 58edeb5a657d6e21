// The parts of which the clan war's screens are built.
#pragma once
#include "core/Pending.h"
#include "legion/Pieces.h"
#include "legionwar/LegionWarModel.h"

namespace legionwar {

inline constexpr char kModule[] = "legion_war", kWarTitle[] = "legion_war/res/title.png";

std::string picture(const std::string& name, std::optional<int64_t> number = {});  // the path of the module's picture
inline std::string verdictPicture(bool isWon) { return picture(isWon ? "shengli" : "shibai"); }

class Piece : public legion::Piece {
 protected:
  explicit Piece(const std::string& layout) : legion::Piece(layout, kModule) {}
  static std::string numbered(const char* name, int number) { return name + std::to_string(number); }
};

// Decides when to ask the server for news that are due at a certain time: never while a request is under way, and ever
// more rarely as long as the answers name no new time.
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
  // `refused` is called when the server refuses. Then this card is out of date: sign-up has closed, or an earlier
  // answer was lost.
  SignUpCell(std::function<void()> changed, std::function<void()> refused);

 private:
  void refresh() override;
};

// --- Results

// The results of the present round, shown beside the members; during the final, the matches of the player's clan.
// `movedOn` is called when the final is over.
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

// The results of the stage that ended last: round by round, or the final's bracket. Null if there are none yet, as when
// a war has just begun.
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
