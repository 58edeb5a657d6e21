// The battle room: a row of cards, one for each combat mode that the server lists. A tap opens the mode, which itself
// decides whether the commander may enter.
#pragma once
#include <string>
#include <vector>

#include "engine/TableView.h"
#include "ui/BaseView.h"

namespace events {

class BattleRoomView : public BaseView {
 public:
  BattleRoomView();
  void onEnter() override;

 private:
  void refresh() override;
  void leadTo(const std::string& name);
  void followGuide();

  std::vector<std::string> names_;
  Node& bg = InjectView("bg");
  TableView& roomList = InjectView<TableView>("roomList");
};

}  // namespace events
