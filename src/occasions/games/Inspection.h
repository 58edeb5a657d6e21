// The daily review: each of four kinds of troops can be reviewed for silver or diamonds, and pays steel. A log tells
// who else has done so. The server does all the counting.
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
