// An award is a record {type, id, num}: from a reply, from a table, or from a list that the client makes up itself.
// These functions make a view of it, whatever it gives.
//
//   row.add(createAwardView(award));
//
//   ItemData item = getItemData(award);  // the same view, but a tap does something else
//   item.callback = [this] { choose(); };
//   row.add(createAwardView(item));
//
// A tap on an award shows its tip. An award of an unknown kind is reported as a fault and shown as a plain crate.
#pragma once
#include <functional>
#include <string>

#include "base/Value.h"
#include "engine/Geometry.h"
#include "engine/Node.h"

namespace award {

struct ItemData {
  int type = 0;  // one of rules/AwardType.h
  Value award;

  std::string bg, icon;  // the pictures of the award's frame and of the award itself
  int64_t num = 0;
  std::string name, intro;
  Color nameTextColor;
  int quality = 1;
  struct Corner {
    std::string cornerUrl;
    Point pos;  // from the item's middle to the middle of this small picture
  } corner;
  bool hasFlame = false;

  // How an ItemIcon shows this item.
  float bgScale = 1, iconScale = 1;           // of the frame with all that lies in it, and of the picture alone
  float fontSize = 20;                        // of the count
  Size size{220, 50};                         // room for the name; if empty, the name takes what it needs
  std::function<void()> callback, beganFunc;  // called after a tap; called when a finger goes down
};

ItemData getItemData(const Value& award);
std::string itemFrame(int64_t quality);  // the picture of the frame for things of this quality

enum class AwardStyle { Icon, Card };  // Card is a large card; only tanks have one

// A view of an award, derived from AwardView. Its position is its middle.
Own<Node> createAwardView(const ItemData& item, AwardStyle style = AwardStyle::Icon);
Own<Node> createAwardView(const Value& award, AwardStyle style = AwardStyle::Icon);

// An award's picture or name alone, for screens with a layout of their own, such as prices. `id` tells which tank, item
// and so on. For diamonds, the id 2 gives a small picture to stand beside numbers.
std::string getAwardIconByType(int type, const Value& id = {});
std::string getAwardNameByType(int type, const Value& id = {});

// A tip about an award, for alert().showTip.
Own<Node> createTipContent(const ItemData& item);

}  // namespace award
