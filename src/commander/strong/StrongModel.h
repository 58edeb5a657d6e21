// The advice on becoming stronger. Its routes are the parts of the game that raise the battle rating or yield
// resources. The model holds how far the player has come on them, and where each leads. Every login begins with empty
// lists. The features report here; the advisor's own screen is no part of this client.
#pragma once
#include <string>
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"

namespace strong {

// The ids of two routes. Routes are rows of the table `strong`.
inline constexpr int kPassengerQualities = 3, kPassengerLevels = 4;

class StrongModel : public BaseModel {
 public:
  enum Page { FightPower = 1, Resources };
  struct Route {
    int64_t id;
    double progressNum;  // 1 when the player has come the whole way; may be more than 1
  };
  std::vector<Route> StrongFcList, StrongResList;
  std::vector<Value> strongData;  // the rows of the page that initStrongData read last, sorted by id

  void setProgress(int64_t route, double progress);  // also moves the route to the end of StrongFcList
  void sort();
  void clearList();
  void initStrongData(int64_t page);

  static std::vector<std::string> tipsOf(Page page);  // the advisor's tips for this page
  static void viewRedirectByModuleType(const Value& row);
};

}  // namespace strong
