#include "card/ExtractionCardResultView.h"

#include "award/AwardView.h"
#include "award/Winnings.h"
#include "base/Text.h"
#include "card/ExtractionCardModel.h"
#include "card/Purse.h"
#include "core/Chance.h"
#include "core/DRUPlaySound.h"
#include "core/GuideGate.h"
#include "core/InternationalUtil.h"
#include "engine/Effect.h"
#include "engine/Motion.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "tank/TankEntity.h"
#include "ui/SweepingLight.h"

namespace card {
using namespace award;

namespace {
constexpr float kLarge = 1.3f, kCardInGrid = 0.5f;
constexpr Point kSingleAt{540, 410}, kSingleFrom{-700, 400};
constexpr float kSingleTime = 0.4f;
constexpr Point kGridAt{140, 480}, kGridFrom{500, 720};
constexpr float kCardPitch = 200, kItemsLower = 5, kStagger = 0.2f, kFlight = 0.5f;
constexpr int kColumns = 5, kMostShown = 50;
constexpr int kLightGun = 1;
constexpr int64_t kBlazing = 4, kLegendary = 5, kHighestQuality = 6;
constexpr float kShinePause = 2.5f;

bool isTank(const Value& award) { return award["type"].whole() == AwardType::TANK; }

Own<Node> viewOfAward(const Value& award, float cardScale) {
  ItemData item = getItemData(award);
  item.bgScale = isTank(award) ? cardScale : kLarge;
  item.size.width = kCardPitch - 10;
  return createAwardView(item, isTank(award) ? AwardStyle::Card : AwardStyle::Icon);
}

// Writes a small card's name below it, as on the card it would be too small to read. A dark ground keeps the name
// legible in a rare tank's light.
void nameBelow(AwardView& card) {
  card.showTitle(false);
  card.node().add(make<Sprite>("Resources/extractionCard/name_ground.png")).setPosition({0, -87});
  Label& name = card.node().add(make<Label>(card.getTitle(), TextStyle{.size = 20}));
  name.setColor(card.getColor());
  name.setOutline(1);
  name.setAnchor({0.5f, 1});
  name.setPosition({0, -75});
}

// A random detour, so that no two cards fly the same way.
Point scatter() {
  const auto offset = [] { return 100 * (chanceShare() - chanceShare()); };
  return {offset(), offset()};
}
}  // namespace

ExtractionCardResultView::ExtractionCardResultView(Draw draw, const Value& awards)
    : BaseView("view/extractionCard/ExtractionCardResultView"),
      again_{draw.side, draw.type == Draw::Ten ? Draw::Ten : Draw::Single} {
  model<Winnings>().areShownOn(node());
  OnClose("closeBtn");
  OnClose("returnBtn", {}, {.audioType = SoundType::BTN_CLOSE});
  OnClick(replayBtn, [this] { getCards(); });
  for (const char* icon : {"itemIcon", "itemIcon1"}) InjectView(icon).setVisible(draw.side == Draw::Left);
  for (const char* icon : {"diamondIcon", "diamondIcon1"}) InjectView(icon).setVisible(draw.side == Draw::Right);
  InjectView<Label>("needTxt").setText(std::to_string(again_.price()));
  dealAwards(awards);
}

void ExtractionCardResultView::onEnter() {
  guideGate().targets["return"] = InjectView("returnBtn");
  refresh();
}

void ExtractionCardResultView::dealAwards(const Value& awards) {
  const int count = awards.isList() ? int(std::min<size_t>(awards.size(), kMostShown)) : 0;
  refresh();
  replayBtn.setOffered(false);  // the replay waits until the last of several awards has landed
  InjectView("titleTen").setVisible(count > 1);
  InjectView("titleCard").setVisible(count == 1 && isTank(awards[0]));
  InjectView("titleItem").setVisible(count == 1 && !isTank(awards[0]));
  if (count == 0) return;
  itemContainer.removeChildren();
  if (count == 1) return showOne(awards[0]);
  for (int i = 0; i < count; ++i) showInGrid(awards[i], i, i == count - 1);
}

void ExtractionCardResultView::showOne(const Value& award) {
  Node& view = itemContainer.add(viewOfAward(award, kLarge));
  view.setPosition(kSingleAt + kSingleFrom);
  view.setScale(0.3f);
  view.run(Sequence(Together(MoveTo(kSingleTime, kSingleAt), ScaleTo(kSingleTime, 1)),
                    Call([this, award, &view] { celebrate(award, view, kLarge); })));
  replayBtn.setOffered(true);
}

void ExtractionCardResultView::showInGrid(const Value& award, int index, bool isLast) {
  Node& view = itemContainer.add(viewOfAward(award, kCardInGrid));
  if (isTank(award)) nameBelow(viewOf<AwardView>(view));
  const Point from = kGridAt + kGridFrom;
  const Point to = kGridAt + Point{float(index % kColumns), -float(index / kColumns)} * kCardPitch -
                   Point{0, isTank(award) ? 0 : kItemsLower};
  const auto landed = [this, award, &view, isLast] {
    celebrate(award, view, kCardInGrid);
    if (isLast) replayBtn.setOffered(true);
  };
  view.setPosition(from);
  view.setScale(0.1f);
  view.run(
      Sequence(Wait(kStagger * float(index + 1)),
               Together(TurnBy(kFlight, 360), ScaleTo(kFlight, 1), CurveTo(kFlight, from, kGridAt + scatter(), to)),
               Call(landed)));
}

// Shows how good a tank is when it lands: a light runs over its picture, and rays of its quality's colour shine behind
// it, for a lesser tank only if it is the only award. From epic on it also gets a ring of light and a ribbon, and a
// legendary one makes all the awards shake.
void ExtractionCardResultView::celebrate(const Value& award, Node& view, float scale) {
  if (!isTank(award)) return;
  const tank::TankPtr tank = tank::tankOfAward(award);
  const int64_t quality = std::min(tank->quality(), kHighestQuality);
  Sprite& picture = viewOf<AwardView>(view).fatherSprite;
  picture.add(sweepingLight(tank->getCard(), Point{picture.size().width, picture.size().height} * 0.5f, kShinePause));
  if (quality >= kBlazing || scale == kLarge) shineBehind(view, quality, scale);
  if (quality < kBlazing) return;
  DRUPlaySound::playEffect(SoundType::GET_AWARD);
  view.run(Sequence(ScaleTo(0.08f, 1.18f), ScaleTo(0.3f, 1).eased(backOut)));

  const auto addEdge = [&]() -> Node& {
    Sprite& edge = view.add(make<Sprite>("Resources/extractionCard/rare_edge.png"), -1);
    edge.setTint(tank->getFontColor());
    edge.setGlowing(true);
    edge.setScale(scale);
    return edge;
  };
  addEdge().run(Forever(Sequence(FadeTo(0.8f, 120), FadeIn(0.8f))));
  addEdge().run(Sequence(Together(ScaleTo(0.6f, 2.4f * scale).eased(sineOut), FadeOut(0.6f)), Remove()));

  Sprite& ribbon = view.add(make<Sprite>(fillIn("Resources/extractionCard/rare_%d.png", quality)));
  ribbon.name = "rarity";
  ribbon.setPosition({0, viewOf<AwardView>(view).getHeight() * scale / 2 + 12});
  ribbon.setScale(3);
  ribbon.run(ScaleTo(0.2f, std::clamp(scale, 0.75f, 1.3f)).eased(sineIn));

  if (quality < kLegendary) return;
  DRUPlaySound::playEffect(SoundType::T_FIRE(kLightGun));
  itemContainer.run(Repeat(4, Sequence(MoveBy(0.03f, {7, -5}), MoveBy(0.05f, {-7, 5}))));
}

void ExtractionCardResultView::shineBehind(const Node& view, int64_t quality, float scale) {
  Effect& rays = itemContainer.add(make<Effect>(fillIn("fx/ui/card/rare_%d", quality)), -1);
  rays.setPosition(view.position());
  rays.setScale(0);
  rays.run(ScaleTo(0.5f, scale * (quality >= kLegendary ? 1.3f : 1)).eased(backOut));
  rays.play();
}

void ExtractionCardResultView::refresh() {
  const int64_t owned = again_.side == Draw::Left ? recruitOrders() : player::commander().diamond();
  InjectView<Label>("diamondTxt").setText(InternationalUtil::getResNumString(owned));
}

// Draws once more. Whether the player has enough diamonds is left to the server.
void ExtractionCardResultView::getCards() {
  if (again_.side == Draw::Left && !hasOrdersFor(again_, *this, [this] { refresh(); })) return;
  const auto show = [this](const Value& reply) {
    dealAwards(reply["award"]);
    replayBtn.rest();  // or a double-click would pay for two draws and show only the second
  };
  ExtractionCardService::getCards(again_, {life(), show});
}

}  // namespace card
