// A tank as a small picture on a background of its quality's colour, and two larger cells with that picture: for the
// tank manual's pictures and for its achievements.
#pragma once
#include "award/AwardView.h"
#include "core/InternationalUtil.h"
#include "tank/TankEntity.h"

namespace tank {

class TankItem : public award::AwardView {
 public:
  static constexpr int kNameBelow = 1, kNameInside = 2;
  struct Options {
    std::function<void()> callback = {};  // called on a tap; a drag still scrolls the list around the item
    float scale = 0.824f;
    int namePos = kNameBelow;
    float fontSize = InternationalUtil::getTankFontSize();
  };
  TankItem() : AwardView("view/common/TankItem") {}
  explicit TankItem(const award::ItemData& item);  // at the usual scale; the award's bgScale is ignored
  void update(const TankEntity& tank, const Options& options);

  void setTitlePosition(int position) override;
  void createCorner(const award::ItemData::Corner& corner);  // for the screens of downloaded modules

 private:
  void placeName(int position, Point inside);
};

// A picture in the tank manual with the bonus that it gives. It is grey until the player has had such a tank (`isOwn`).
class TankItem2 : public BaseView {
 public:
  explicit TankItem2(std::function<void(const TankPtr& tank)> callback);
  void update(const TankPtr& tank);

 private:
  std::function<void(const TankPtr& tank)> callback_;
  TankItem& item = InjectCustomView<TankItem>("Tank");
};

// The bonus that a tank's picture in the manual gives, such as "Attack+50". Empty for a tank outside the manual.
std::string pictureBonusOf(const TankEntity& tank);

// A tank in the list of an achievement.
class TankItem3 : public BaseView {
 public:
  struct Options {
    std::function<void()> callback = {};
    int namePos = TankItem::kNameInside;
    // Full colour and no stamp "OWNED", whether the player has had such a tank or not. `namePos` is then ignored.
    bool notPic = false;
    bool advanceStatus = false;  // with `notPic`: lays the word "ADVANCED!" over the tank
  };
  TankItem3() : BaseView("view/common/TankItem3") {}
  void setData(const TankEntity& tank, const Options& options);

  // For the screens of advancement, which this client doesn't have.
  void setAdvance() { info.setOpacity(0); }
  void playAvanceAnimate();  // fades the word "ADVANCED!" in and out

 private:
  Node& info = InjectView("Info");
  TankItem& item = InjectCustomView<TankItem>("Tank");
};

}  // namespace tank
