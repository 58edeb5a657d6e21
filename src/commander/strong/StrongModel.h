// The advice on becoming stronger: the routes that raise the battle rating or yield resources, how far the player has
// come on them, and where each leads. Every login begins with empty lists. The features report here; the advisor's own
// screen is no part of this client.
#pragma once
#include <string>
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"

namespace strong {

inline constexpr int kPassengerQualities = 3, kPassengerLevels = 4;  // routes: rows of the table strong

class StrongModel : public BaseModel {
 public:
  enum Page { FightPower = 1, Resources };
  struct Route {
    int64_t id;
    double progressNum;  // 1 for the whole way; it may be more
  };
  std::vector<Route> StrongFcList, StrongResList;
  std::vector<Value> strongData;  // the rows of the page last asked for, by their ids

  void setProgress(int64_t route, double progress);  // moves the route to the end of its list
  void sort();
  void clearList();
  void initStrongData(int64_t page);

  static std::vector<std::string> tipsOf(Page page);  // what the advisor says there
  static void viewRedirectByModuleType(const Value& row);
};

}  // namespace strong
