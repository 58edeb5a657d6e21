// The escort: members of a clan bring convoys home for silver and rob those of other clans. This client has no screens
// for it, only the model and the requests.
#pragma once
#include "core/BaseModel.h"
#include "core/Http.h"

namespace legionmodes {

class CarrayModel : public BaseModel {
 public:
  void init(const Value& reply);
  void update(const Value& reply);  // fields that the reply doesn't have keep their value

  // Turns to the next or previous page, if there is one. The first two functions return that page's number. The list of
  // teams always has five pages.
  int64_t getNextPage();
  int64_t getPrePage();
  void nextTeamPage();
  void preTeamPage();
  bool testStatus() const { return status == 0 || status == 1; }  // the player is neither in a team nor on the road
  static const Value& atRescours(int64_t goods);
  static std::string nameOf(int64_t goods);

  Value list;                   // the convoys of this page
  int64_t count = 0, page = 1;  // the number of pages, and the page that is shown
  int64_t left_escort_times = 0, left_rob_times = 0, status = 0;
  int64_t appointQuality = 0, oldQuality = 0, appointTimes = 0, endTime = 0;
  Value award, legion, remind_list, teamList, log;
  int64_t teamCount = 1, teamPage = 1;
};

namespace CarrayService {
void init(Answer answer);  // also credits what a convoy has earned
void getlist(int64_t page, Answer answer);
void appoint(Answer answer);  // draws other goods for the next convoy
void confirmAppoint(Answer answer);
void getTeamList(Answer answer);
void joinTeam(int64_t pos_one, int64_t pos_two, int64_t pos_two_other_kid, Answer answer);
void leaveTeam(Answer answer);
void forceEscort(Answer answer);  // sets out without waiting for a team
void plunder(int64_t escort_id, Answer answer);
void getLog(Answer answer);
}  // namespace CarrayService

}  // namespace legionmodes
