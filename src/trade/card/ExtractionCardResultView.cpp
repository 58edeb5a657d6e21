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
#include "core/NodeUtil.h"
#include "engine/Effect.h"
#include "engine/Motion.h"
#include "engine/Stage.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "tank/TankEntity.h"
#include "ui/SweepingLight.h"

namespace card {
using namespace award;

namespace {
constexpr float kLargeIcon = 1.3f, kCardInGrid = 0.5f;
constexpr Point kIconAt{540, 410}, kTankAt{540, 300};  // news of the manual appear above a card
constexpr Point kSingleFrom{-700, 400};
constexpr float kSingleTime = 0.4f, kRaysAlone = 1.6f, kRibbonAlone = 282;
constexpr Point kGridAt{140, 480}, kGridFrom{500, 720};
constexpr float kCardPitch = 200, kItemsLower = 5, kStagger = 0.2f, kFlight = 0.5f;
constexpr int kColumns = 5, kMostShown = 50;
constexpr int kLightGun = 1;
constexpr int64_t kBlazing = 4, kLegendary = 5, kHighestQuality = 6;
constexpr float kShinePause = 2.5f;

bool isTank(const Value& award) { return award["type"].whole() == AwardType::TANK; }

Own<Node> viewOfAward(const Value& award) {
  ItemData item = getItemData(award);
  item.bgScale = isTank(award) ? kCardInGrid : kLargeIcon;
  item.size.width = kCardPitch - 10;
  return createAwardView(item, isTank(award) ? AwardStyle::Card : AwardStyle::Icon);
}

// One that came alone stands in the hall itself, above its name.
class WonTank : public AwardView {
 public:
  explicit WonTank(const ItemData& item) : AwardView("view/extractionCard/WonTank") {
    const tank::TankPtr tank = tank::tankOfAward(item.award);
    fatherSprite.setPicture(tank->getImg());
    childSprite.setPicture(tank->getSealIcon());
    name.setText(tank->name());
    name.setColor(tank->getFontColor());
    OnClickForBuilding(fatherSprite, item.callback);
  }
};

// A small card's own name would be too small to read. The ground keeps it legible in a rare tank's light.
void nameBelow(AwardView& card) {
  card.showTitle(false);
  card.node().add(make<Sprite>("Resources/extractionCard/name_ground.png")).setPosition({0, -89});
  Label& name = card.node().add(make<Label>(card.getTitle(), TextStyle{.size = 20}));
  name.setColor(card.getColor());
  name.setOutline(1);
  name.setAnchor({0.5f, 1});
  name.setPosition({0, -75});
}

// No two cards fly the same way.
Point scatter() {
  const auto offset = [] { return 100 * (chanceShare() - chanceShare()); };
  return {offset(), offset()};
}
}  // namespace

ExtractionCardResultView::ExtractionCardResultView(Draw draw, const Value& awards)
    : BaseView("view/extractionCard/ExtractionCardResultView"),
      again_{draw.side, draw.type == Draw::Ten ? Draw::Ten : Draw::Single} {
  NodeUtil::growToCover(InjectView("ground"), node().size().width);
  model<Winnings>().areShownOn(node());
  OnClose("closeBtn");
  OnClick("returnBtn", [this] { goBack(); }, {.audioType = SoundType::BTN_CLOSE});
  OnClick(replayBtn, [this] { getCards(); });
  for (const char* icon : {"itemIcon", "itemIcon1"}) InjectView(icon).setVisible(draw.side == Draw::Left);
  for (const char* icon : {"diamondIcon", "diamondIcon1"}) InjectView(icon).setVisible(draw.side == Draw::Right);
  InjectView<Label>("needTxt").setText(std::to_string(again_.price()));
  dealAwards(awards);
}

void ExtractionCardResultView::onEnter() {
  guideGate().targets["SG_55"] = InjectView("returnBtn");
  refresh();
}

void ExtractionCardResultView::onExit() { guideGate().targets.erase("SG_55"); }

void ExtractionCardResultView::dealAwards(const Value& awards) {
  const int count = awards.isList() ? int(std::min<size_t>(awards.size(), kMostShown)) : 0;
  refresh();
  offerReplay(count == 0);  // else once he has seen what this one has brought
  InjectView("titleTen").setVisible(count > 1);
  InjectView("titleCard").setVisible(count == 1 && isTank(awards[0]));
  InjectView("titleItem").setVisible(count == 1 && !isTank(awards[0]));
  if (count == 0) return;
  itemContainer.removeChildren();
  if (count == 1) return showOne(awards[0]);
  for (int i = 0; i < count; ++i) showInGrid(awards[i], i, i == count - 1);
}

void ExtractionCardResultView::showOne(const Value& award) {
  if (!isTank(award)) return flyIn(award, viewOfAward(award), kIconAt);
  Stage::current().pictures->load(tank::tankOfAward(award)->getImg(), life(),
                                  [this, award] { flyIn(award, create<WonTank>(getItemData(award)), kTankAt); });
}

void ExtractionCardResultView::flyIn(const Value& award, Own<Node> prize, Point place) {
  Node& view = itemContainer.add(std::move(prize));
  view.setPosition(place + kSingleFrom);
  view.setScale(0.3f);
  view.run(Sequence(Together(MoveTo(kSingleTime, place), ScaleTo(kSingleTime, 1)), Call([this, award, &view] {
                      celebrate(award, view, true);
                      offerReplay(true);
                    })));
}

void ExtractionCardResultView::showInGrid(const Value& award, int index, bool isLast) {
  Node& view = itemContainer.add(viewOfAward(award));
  if (isTank(award)) nameBelow(viewOf<AwardView>(view));
  const Point from = kGridAt + kGridFrom;
  const Point to = kGridAt + Point{float(index % kColumns), -float(index / kColumns)} * kCardPitch -
                   Point{0, isTank(award) ? 0 : kItemsLower};
  const auto landed = [this, award, &view, isLast] {
    celebrate(award, view, false);
    if (isLast) offerReplay(true);
  };
  view.setPosition(from);
  view.setScale(0.1f);
  view.run(
      Sequence(Wait(kStagger * float(index + 1)),
               Together(TurnBy(kFlight, 360), ScaleTo(kFlight, 1), CurveTo(kFlight, from, kGridAt + scatter(), to)),
               Call(landed)));
}

// A tank lands in rays of its quality's colour, and a light runs over it. Among others the lesser ones do without rays.
// From epic on it also has a ribbon, and a card a ring of light; a legendary one shakes the hall.
void ExtractionCardResultView::celebrate(const Value& award, Node& view, bool isAlone) {
  if (!isTank(award)) return;
  const tank::TankPtr tank = tank::tankOfAward(award);
  const int64_t quality = std::min(tank->quality(), kHighestQuality);
  const AwardView& prize = viewOf<AwardView>(view);
  const Sprite& shape = prize.fatherSprite;
  view.add(sweepingLight(isAlone ? tank->getImg() : tank->getCard(), shape.position(), kShinePause, shape.scaleX()));
  if (quality >= kBlazing || isAlone) shineBehind(view, quality, isAlone ? kRaysAlone : kCardInGrid);
  if (quality < kBlazing) return;
  DRUPlaySound::playEffect(SoundType::GET_AWARD);
  view.run(Sequence(ScaleTo(0.08f, 1.18f), ScaleTo(0.3f, 1).eased(backOut)));

  const auto addEdge = [&]() -> Node& {
    Sprite& edge = view.add(make<Sprite>("Resources/extractionCard/rare_edge.png"), -1);
    edge.setTint(tank->getFontColor());
    edge.setGlowing(true);
    edge.setScale(kCardInGrid);
    return edge;
  };
  if (!isAlone) {
    addEdge().run(Forever(Sequence(FadeTo(0.8f, 120), FadeIn(0.8f))));
    addEdge().run(Sequence(Together(ScaleTo(0.6f, 2.4f * kCardInGrid).eased(sineOut), FadeOut(0.6f)), Remove()));
  }

  Sprite& ribbon = view.add(make<Sprite>(fillIn("Resources/extractionCard/rare_%d.png", quality)));
  ribbon.name = "rarity";
  ribbon.setPosition({0, isAlone ? kRibbonAlone : prize.getHeight() * kCardInGrid / 2 + 12});
  ribbon.setScale(3);
  ribbon.run(ScaleTo(0.2f, isAlone ? 1.3f : 0.75f).eased(sineIn));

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

void ExtractionCardResultView::offerReplay(bool isOffered) {
  replayBtn.setEnabled(isOffered);
  replayBtn.setBright(isOffered);
}

void ExtractionCardResultView::refresh() {
  const int64_t owned = again_.side == Draw::Left ? recruitOrders() : player::commander().diamond();
  InjectView<Label>("diamondTxt").setText(InternationalUtil::getResNumString(owned));
}

// Whether he has the diamonds is left to the server.
void ExtractionCardResultView::getCards() {
  if (again_.side == Draw::Left && !hasOrdersFor(again_, *this, [this] { refresh(); })) return;
  ExtractionCardService::getCards(again_, {life(), [this](const Value& reply) { dealAwards(reply["award"]); }});
}

void ExtractionCardResultView::goBack() {
  dismiss();
  guideGate().next();
}

}  // namespace card
