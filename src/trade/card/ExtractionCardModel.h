// How card extraction stands for the player: when each side draws for free again, and how far the right side's draws
// have brought him towards the milestone prizes. The server makes every draw.
#pragma once
#include <vector>

#include "core/BaseModel.h"
#include "core/Http.h"
#include "rules/Draw.h"

namespace card {

struct ExtractionCardAwardEntity {
  int64_t id, times;  // `times`: how many draws earn this prize
  Value award;
};

class ExtractionCardModel : public BaseModel {
 public:
  ExtractionCardModel();
  void update(const Value& reply);  // a reply without the state changes nothing

  int64_t cdTime1 = 0, cdTime2 = 0;            // when the left and the right side's next free draw is due
  int64_t leftTimes1 = 0;                      // how many free draws are left today; only the left side has a limit
  int64_t diamond_times = 0, total_times = 0;  // on the right side: draws for diamonds, and all cards drawn
  bool redpoint = false;                       // whether a milestone prize waits to be claimed

  Value held() const;  // the state in the server's form, for onHoldings

  std::vector<ExtractionCardAwardEntity> cfg;  // the milestones, sorted by id
  bool isReached(const ExtractionCardAwardEntity& milestone) const { return total_times >= milestone.times; }
  bool isClaimed(const ExtractionCardAwardEntity& milestone) const;
  bool isAllClaimed() const;

 private:
  Value achievement_award_list_;
};

inline const ExtractionCardModel& cards() { return model<ExtractionCardModel>(); }

// The requests of card extraction. Before `answer` is called, the price is paid and the `award` is credited: the caller
// only has to show it.
namespace ExtractionCardService {
void getMainData(Answer answer);
void getCards(Draw draw, Answer answer);
void getChievementAwards(int64_t id, Answer answer);
}  // namespace ExtractionCardService

}  // namespace card
