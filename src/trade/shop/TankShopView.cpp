/*
 * Draws the tank shop as a row of wide cells, each with a tank's card, its story and a button to
 * buy. TankStory lays its text out downwards and adds up the height, which the cell then needs to
 * place the story in its scroll area. A purchase goes from the cell's button to askToBuy(), which
 * checks the steel and asks in an alert, and on to buy(), whose answer renews the steel counts and
 * shows what was bought.
 */
#include "shop/TankShopView.h"

#include "award/AwardCommand.h"
#include "award/Price.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "rules/modules/Army.h"
#include "shop/ShopService.h"
#include "tank/ItemCard.h"
#include "tank/TankTip.h"
#include "ui/Alert.h"
#include "ui/Paging.h"
#include "ui/ViewStyle1.h"

namespace shop {
using namespace tank;

namespace {
constexpr TextId kBuyTank = 31022_text, kCancel = 31023_text, kBuy = 31024_text, kTalents = 31028_text,
                 kSkills = 31029_text, kIntroduction = 31030_text;
constexpr TextId kTooLittle[] = {31025_text, 31026_text, 31027_text};  // blue, purple, orange steel
constexpr TextId kTalentNames[] = {31015_text, 31016_text, 31017_text, 31018_text, 31019_text, 31020_text, 31021_text};
constexpr Size kOffer{340, 650};

// The tank's talents, skills and description, one below the other.
class TankStory : public BaseView {
 public:
  // Each call writes at `depth_` and then moves it down, so the order of the calls is the order on
  // the screen.
  explicit TankStory(const TankEntity& tank) {
    addHeading(kTalents);
    addTalents(tank.talent());
    addHeading(kSkills);
    addSkill(SkillEntity::commonSign, tank.commonSkill());
    addSkill(SkillEntity::compatSign, tank.compatSkill());
    addHeading(kIntroduction);
    // The height can be asked only once the label has its text and width, as it depends on how the
    // words wrap. 290 of the 310 leave a margin of 10 on both sides.
    depth_ += addWords(tank.des(), 10, kWidth - 20).size().height + kGap;
  }
  float height() const { return depth_; }

 private:
  static constexpr float kWidth = 310, kLine = 30, kGap = 10, kFirstColumn = 10, kSecondColumn = 130;
  static constexpr Color kGold{254, 228, 144};

  void addHeading(TextId heading) {
    Label& label = addWords(text(heading), 10);
    label.setFont("", 24);
    label.setShadow({2, -2});
    depth_ += kLine + 4;
  }

  // Sets the talents in two columns. Entries 0, 2 and 4 begin a line, and 1, 3 and 5 stand beside
  // them.
  void addTalents(const TalentEntity& talent) {
    float end = 0;  // where the former entry ends, perhaps in the second column
    for (int number = 0; const Value& entry : talent.row["desc"].items()) {
      if (number > 0 && number % 2 == 0) depth_ += kLine;
      // The second column starts at 130, or 10 beyond a long first entry: one that ends at 150
      // pushes it to 160.
      const float left = number++ % 2 ? std::max(kSecondColumn, end + kGap) : kFirstColumn;
      // The table counts the names from 1. The clamp keeps the index inside the array: 0 gives the
      // first name, 9 the seventh.
      Label& attribute = addWords(text(kTalentNames[std::clamp<int64_t>(entry["name"].whole(), 1, 7) - 1]), left);
      attribute.setColor(kGold);
      const Label& level = addWords(entry["level"].text(), left + attribute.size().width + 4);
      end = level.position().x + level.size().width;
    }
    // The loop moves down only before a new line, so the last line is closed here. Three entries
    // take 30 in the loop and 30 here.
    depth_ += kLine;
  }

  void addSkill(const char* picture, const SkillEntity& skill) {
    Sprite& sign = node().add(make<Sprite>(picture));
    sign.setSize({26, 26});
    // 13 is half the height of the picture, so that its top is level with the top of the words
    // beside it.
    sign.setPosition({21, -depth_ - 13});
    depth_ += addWords(skill.desc, 40, kWidth - 45).size().height + kGap;
  }

  Label& addWords(const std::string& words, float left, float width = 0) {
    Label& label = node().add(make<Label>(words, TextStyle{.size = 17}));
    label.setSize({width, 0});
    // The anchor is the top left corner, so the label hangs down from `-depth_`. Depth grows
    // downwards while y grows upwards, hence the minus.
    label.setAnchor({0, 1});
    label.setPosition({left, -depth_});
    return label;
  }

  float depth_ = 0;
};

class TankShopCell : public BaseView {
 public:
  TankShopCell() : BaseView("view/shop/TankShopCell") {}

  void render(const ShopTankEntity& offer, std::function<void()> onBuy) {
    const TankEntity tank = offer.tank();
    InjectView<Sprite>("bg").setPicture(offer.bg());
    InjectView<Sprite>("priceIcon").setPicture(offer.priceIcon());
    InjectView<Label>("price").setText(std::to_string(offer.number));
    card.update(tank, {});
    showStory(tank);

    // The offer is captured by value, since the tap comes long after this call has returned.
    const auto showTip = [offer] { alert().showTip(create<TankTip>(offer.tank())); };
    const auto showComments = [subject = Value::record({{"tank_id", tank.tank_id()}})] {
      MainCommand::viewRedirectByModuleType(ModuleType::TANK_COMMENT, subject, Value(2));
    };
    OnClickForBuilding(card.fatherSprite, showTip, {.afterDrag = false});
    OnClick("commentBtn", showComments, {.hasAudio = false});
    OnClick("exchangeBtn", std::move(onBuy));
  }

 private:
  void showStory(const TankEntity& tank) {
    // A cell can be rendered again for another offer, so the former story has to go first.
    info.content().removeChildren();
    const TankStory& story = addViewTo<TankStory>(info.content(), tank);
    // The story reaches from 0 down to minus its height, while the content counts up from 0. For a
    // height of 700 it is raised by 700 and fills 0 to 700. The list then goes to the top, so that
    // a new tank's story isn't shown from where the former one was left.
    story.node().setPosition({0, story.height()});
    info.setContentSize({info.size().width, story.height()});
    info.scrollTo(info.topEdge());
  }

  ItemCard& card = addViewTo<ItemCard>(InjectView("card"), TankEntity());
  ScrollView& info = InjectView<ScrollView>("info");
};

// The question before a purchase, in one centred line.
struct TankShopTip : BaseView {
  explicit TankShopTip(const ShopTankEntity& offer) : BaseView("view/shop/TankShopTip") {
    constexpr float kIconMiddle = 17, kIconRoom = 30, kBelow = 50;
    const TankEntity tank = offer.tank();
    InjectView<Label>("price").setText(std::to_string(offer.number));
    InjectView<Sprite>("icon").setPicture(offer.priceIcon());
    InjectView<Label>("name").setText(tank.name());
    InjectView<Label>("name").setColor(tank.getFontColor());
    float width = 0;
    // Puts the pieces side by side in the order of the children. The texts must be set before
    // this, as the labels' widths depend on them. A label is placed by its left edge, the icon by
    // its middle: after a label 100 wide, the icon goes to 117 and the next label to 130. If that
    // one is 80 wide, the line measures 210 and the node moves left by 105.
    for (const auto& piece : InjectView("node").children()) {
      const bool isIcon = piece->name == "icon";
      piece->setPosition({width + (isIcon ? kIconMiddle : 0), piece->position().y});
      width += isIcon ? kIconRoom : piece->size().width;
    }
    InjectView("node").setPosition({-width / 2, -kBelow});
  }
};
}  // namespace

TankShopView::TankShopView() : BaseView("view/shop/TankShopView") {
  addView<ViewStyle1>(
      {.titleUrl = "Resources/common/title/tank_shop.png", .onExit = [this] { dismiss(); }, .showHome = true});
  const auto fill = [this](Node& row, int index) {
    // The button's callback keeps the index and looks the offer up when it is pressed.
    viewOf<TankShopCell>(row).render(offers_[index], [this, index] { askToBuy(offers_[index]); });
  };
  const float step = spreadCells(list, kOffer.width);
  list.show({.count = [this] { return int(offers_.size()); },
             .size = {step, kOffer.height},
             .make = [] { return create<TankShopCell>(); },
             .fill = fill});

  constexpr float kMargin = 0.1f;  // this share of the last offer may lie outside the list
  // The offset at which the last offers fill the list. With a step of 340 and a width of 1000,
  // 2.94 + 0.1 rounds down to 3 offers in view, so 10 offers end at 7 * 340 = 2380. If all offers
  // fit, the end is 0 or less, and the right arrows do nothing.
  const float end = step * (std::ssize(offers_) - std::floor(list.size().width / step + kMargin));
  OnClick("leftArrow", [this, step] { pageBack(list, step); });
  OnClick("rightArrow", [this, step, end] { pageForward(list, step, end); });
  OnClick("rightEage", [this, end] {
    if (list.offset().x < end) list.scrollTo({end, 0}, kPagingTime);
  });
}

void TankShopView::refresh() {
  const auto& commander = player::commander();
  InjectView<Label>("blueIron").setText(std::to_string(commander.blueIron));
  InjectView<Label>("purpleIron").setText(std::to_string(commander.purpleIron));
  InjectView<Label>("orangeIron").setText(std::to_string(commander.orangeIron));
}

void TankShopView::askToBuy(const ShopTankEntity& offer) {
  // The text is picked by the currency's distance from BLUE_IRON. The offer's currency must
  // therefore be one of the three steels, and their award types must follow one another in the
  // order of kTooLittle.
  if (!award::affords(offer.currency(), offer.number, text(kTooLittle[offer.currency() - AwardType::BLUE_IRON])))
    return;
  const auto answered = [this, id = offer.id](int button) {
    // Buttons count from 0 in the order of `flags`, so 1 is kBuy and cancelling sends nothing.
    if (button == 1) buy(id);
  };
  alert().showWithNode(create<TankShopTip>(offer), {.title = text(kBuyTank),
                                                    .size = {560, 250},
                                                    .flags = {{text(kCancel)}, {text(kBuy)}},
                                                    .btnClickFunc = guarded(life(), answered)});
}

void TankShopView::buy(int64_t id) {
  const auto present = [this](const Value& reply) {
    refresh();
    // exchangeTank() credits the tank silently, so showing it is left to this view.
    award::AwardCommand::show(reply["award"]);
  };
  ShopService::exchangeTank(id, {life(), present});
}

}  // namespace shop
