/*
 * Shows the servers in rows of two, with the current choice above them. A tap on a tile stores
 * that server's index in the LoginModel and then takes the same way out as the confirm button: the
 * callback first, so that the opener redraws from the model, then the dismissal. The callback gets
 * no argument, and after the confirm button the choice may be the old one.
 */
#include "entrance/DistrictDialog.h"

#include "account/LoginModel.h"
#include "core/NodeUtil.h"
#include "engine/Label.h"
#include "engine/TableView.h"

namespace entrance {

namespace {
constexpr Size kRow{710, 93};
constexpr int kColumns = 2;

void showDistrict(Label& name, Label& status, const account::DistrictEntity& district) {
  constexpr float kGap = 12;
  name.setText(district.s_name + "  " + district.name);
  status.setText(district.getStatusTxt());
  status.setColor(district.getStatusColor());
  // The status grows leftwards from its position, so its text must be set before the name's room
  // is measured. With the status at 330 and 60 wide, and the name at 20, the name gets 330 - 60 -
  // 12 - 20 = 238.
  NodeUtil::shrinkToFit(name, status.position().x - status.size().width - kGap - name.position().x);
}

// A row of the list: two servers side by side.
class DistrictCell : public BaseView {
 public:
  explicit DistrictCell(std::function<void()> confirm) : BaseView("view/login/DistrictCell") {
    for (int column = 0; column < kColumns; ++column) {
      Node& tile = InjectView(nameOf(column));
      OnClick(tile, [this, column, confirm] {
        // The index is looked up at the tap and not when the row is built, because show gives a
        // row other servers later.
        model<account::LoginModel>().setLastDistrictIdx(index_[column]);
        confirm();
      });
      tile.setSwallowsTouches(false);  // a drag that begins here scrolls the list
    }
  }

  void show(int row) {
    const auto& districts = model<account::LoginModel>().getDistricts();
    for (int column = 0; column < kColumns; ++column) {
      // With five servers, row 2 holds place 4 on the left; place 5 doesn't exist, so the right
      // tile is hidden and can keep its old index.
      const size_t place = row * kColumns + column;
      const std::string name = nameOf(column);
      InjectView(name).setVisible(place < districts.size());
      if (place >= districts.size()) continue;
      const account::DistrictEntity& district = districts[place];
      index_[column] = district.index.text();
      showDistrict(InjectView<Label>(name + "_name"), InjectView<Label>(name + "_status"), district);
      InjectView(name + "_portrait").setVisible(district.hasAccount);
    }
  }

 private:
  static std::string nameOf(int column) { return "district_" + std::to_string(column + 1); }

  std::string index_[kColumns];
};
}  // namespace

DistrictDialog::DistrictDialog(std::function<void()> updateDistrict) : BaseDialog("view/login/DistrictDialog") {
  isCanceledOnTouchOutside = true;
  // Null as long as no server is chosen; the two labels then stay as the layout has them.
  if (const account::DistrictEntity* chosen = model<account::LoginModel>().getLastDistrictEntity())
    showDistrict(InjectView<Label>("districtName"), InjectView<Label>("statusTxt"), *chosen);
  const auto confirm = [this, updateDistrict] {
    updateDistrict();
    dismiss();
  };
  OnClick("confirmBtn", confirm);
  // The count is rounded up, so five servers take (5 + 1) / 2 = 3 rows. Adding 1 does this for two
  // columns only.
  InjectView<TableView>("districts")
      .show({.count = [] { return int(model<account::LoginModel>().getDistricts().size() + 1) / kColumns; },
             .size = kRow,
             .make = [confirm] { return create<DistrictCell>(confirm); },
             .fill = [](Node& row, int index) { viewOf<DistrictCell>(row).show(index); }});
}

}  // namespace entrance
