// The daily review: the player reviews four kinds of troops. Each review costs silver or diamonds and pays steel. A log
// names the players who made the latest ones. The server does all the counting.
#pragma once
#include <array>

#include "core/BaseModel.h"
#include "core/Http.h"
#include "ui/BaseDialog.h"

namespace games {

struct InspectionModel : BaseModel {
  static constexpr int kKinds = 4;
  void update(const Value& reply);

  Value inspectionList;                         // the log
  std::array<int64_t, kKinds> inspectionNum{};  // how many reviews are left; index 0 is kind 1
};

namespace InspectionService {
void getList(Answer answer);
void set(int kind, Answer answer);  // reviews troops of this kind and credits the award
}  // namespace InspectionService

class InspectionDialog : public BaseDialog {
 public:
  InspectionDialog();

 private:
  void refresh() override;
  void review(int kind);

  Node &infoContainer = InjectView("infoContainer"), &nobody = InjectView("nobody");
};

}  // namespace games
