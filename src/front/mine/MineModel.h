// The mines, as the server last told them. Between replies the model itself counts how they fill and how oil comes
// back.
#pragma once
#include <string>
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "rules/Mine.h"

namespace mine {

// The owner of a mine that can be plundered. If nobody holds a rare mine, the `id` is 0.
struct MiningUserEntity {
  explicit MiningUserEntity(const Value& row, const Value& revengeList = {});

  int64_t id, level, fight_power, legion_id;
  std::string nickname, head_img, legion_name;
  bool isRevenge = false;  // he has plundered the player, who hasn't paid him back yet
};

struct PlunderTarget {
  MiningUserEntity owner;
  int64_t type;  // a Mine::TargetType
  int64_t curProduct;
};

struct RareMine {
  RareMine(const Value& row, int64_t levelParam, const Value& revengeList = {});

  int64_t maxProduct() const { return Mine::rareGathered(productEveryMin, Mine::kFillTime); }
  int64_t getRareMineCurProduct() const;
  int getProductPercent() const;
  bool canHarvest() const { return Mine::canHarvest(double(getRareMineCurProduct()), double(maxProduct())); }
  bool isProductFull() const { return getRareMineCurProduct() >= maxProduct(); }
  std::string getProductEveryMinuteDes() const;
  bool isLead() const { return type == Mine::Lead; }
  std::string picture() const { return isLead() ? "Resources/mine/lead_mine.png" : "Resources/mine/general_mine.png"; }

  int64_t id, levelKey, number, type, startTime, productEveryMin;  // `number` is the mine's place on its page
  MiningUserEntity owner;
};

struct OwnMine {
  void updateProductInfo(const Value& silverInfo);
  void updateRate(const Value& reply);
  void updateCurrentProduct();  // calculated by the server's clock

  double stored() const { return isIdle ? remainProduct : curProduct; }
  int getProductPercent() const;
  std::string getProductNum() const;
  int64_t getProductEveryHour() const;
  bool canHarvest() const { return Mine::canHarvest(curProduct, maxProduct); }

  bool isIdle = false;  // the mine has stopped until the player sends it back to work
  int productLevel = 1;
  int64_t startTime = 0, endTime = 0;  // `endTime`: when the mine is full
  double remainProduct = 0, curProduct = 0, maxProduct = 0, perSecondProduct = 0;
};

class MineModel : public BaseModel {
 public:
  void initUserMine(const Value& reply);
  void updateUserPlunderInfo(const Value& reply);
  void initPlunderList(const Value& reply);
  void initRareMineInfo(const Value& reply);
  void updateRareMine(const Value& reply, int64_t mineId);
  void updateUserOil(const Value& reply);

  // The time until the next unit of oil. When it has passed, this adds the unit and dispatches MINE_OIL_UPDATE.
  std::string getRemainTimeStr();
  std::string getMineLevelDes() const;  // the range of levels whose rare mines are shown

  bool isFetched = false;  // whether the player's own mine has been fetched since the login
  OwnMine mineEntity;
  int plunderLevel = 1;
  int64_t oil = 0, oil_uptime = 0, free_times = 0, legion_id = 0;
  std::vector<PlunderTarget> plunderList;
  std::vector<RareMine> mineList;
  int curPage = 1;
  std::vector<Value> logData;

 private:
  int64_t mineLevelParam_ = 0;
};

inline MineModel& mines() { return model<MineModel>(); }

// The names of the server's red dots for the mines.
inline constexpr char kMineDot[] = "mining", kRareMineDot[] = "raremineral";
void cancelDot(const char* dot);

}  // namespace mine
