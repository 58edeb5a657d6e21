/*
 * Draws the battles on offer as a row of cards, and takes the player from a card's start button
 * through a confirming dialog to the fight. The drawing methods read ClassicBattleModel, so the
 * handlers of the list replies ignore what they are given and just call refresh(). Requests carry
 * life(), which ties their answers to this view. A played battle leaves a mark in hasFought_,
 * which onEnter() reads and clears when the player comes back.
 */
#include "challenge/ClassicBattleView.h"

#include "award/AwardCommand.h"
#include "base/Text.h"
#include "battle/playBattle.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/InternationalUtil.h"
#include "core/NodeUtil.h"
#include "core/TextUtil.h"
#include "engine/Sprite.h"
#include "garage/EmbattleDialog.h"
#include "player/EnergyNode.h"
#include "player/UserInfoModel.h"
#include "ui/Alert.h"
#include "ui/HelpDialog.h"

namespace challenge {
using namespace award;

namespace {
constexpr TextId kRecommended = 7001_text, kCancel = 7002_text, kFight = 7003_text;
constexpr int kCards = 3, kMostStars = 5, kRules = 5;
constexpr float kStarStep = 26, kCardStep = 330, kPowerRoom = 252;

struct ClassicBattleTip : BaseView {
  explicit ClassicBattleTip(const CardEntity& card) : BaseView("view/classicbattle/ClassicBattleTip") {
    InjectView<Label>("battleTypeDes").setText(card.typeDes);
    InjectView<Label>("battleDes").setText(card.story);
  }
};
}  // namespace

ClassicBattleCard::ClassicBattleCard(std::function<void(const CardEntity&)> fight)
    : BaseView("view/classicbattle/ClassicBattleCard"),
      prizes(
          addViewTo<AwardList>(InjectView("prizes"),
                               {.hasName = false, .type = AwardList::Left, .cellSize = {90, 100}, .itemScale = 0.8f})) {
  // Reads entity_ at the moment of the tap, so a reused card starts the battle that it shows now.
  // render() has to have run before that, because an empty optional must not be dereferenced.
  OnClick("startBtn", [this, fight = std::move(fight)] { fight(*entity_); });
}

void ClassicBattleCard::render(const CardEntity& entity) {
  entity_ = entity;
  InjectView<Label>("battleName").setText(entity.name);
  InjectView<Sprite>("img").setPicture(entity.battle_img);
  InjectView<Label>("story").setText(entity.story);
  power.setText(text(kRecommended, entity.power));
  power.setColor(entity.color);
  // Has to follow setText(), since the fit depends on the width of the new text.
  NodeUtil::shrinkToFit(power, kPowerRoom);
  for (int star = 1; star <= kMostStars; ++star) InjectView(fillIn("star%d", star)).setVisible(star <= entity.star);
  Node& stars = InjectView("star");
  // The row moves left by half a step for each star shown, which keeps it centred: 3 stars give x
  // = -39, and 5 give -65.
  stars.setPosition({-kStarStep / 2 * entity.star, stars.position().y});
  prizes.update(entity.awards_show);
}

ClassicBattleView::ClassicBattleView()
    : BaseView("view/classicbattle/ClassicBattleView"),
      fightPower(addViewTo<player::FightPower>(InjectView("rating"))) {
  addViewTo<player::EnergyNode>(InjectView("energy"));
  OnClose("exitBtn");
  OnClick("helpBtn", [] { showDialog<HelpDialog>(kRules); });
  OnClick("embattleBtn", [] { showDialog<garage::EmbattleDialog>(garage::mainFormation()); });
  OnClick("refreshBtn", [this] { ClassicBattleService::manualrefresh({life(), [this](const Value&) { refresh(); }}); });
  for (int place = 0; place < kCards; ++place) {
    cards_.push_back(
        &addViewTo<ClassicBattleCard>(InjectView("cardPanel"), [this](const CardEntity& card) { askToFight(card); }));
    // Places 0, 1 and 2 land at x = -330, 0 and 330, so the middle card is centred in the panel.
    cards_.back()->node().setPosition({kCardStep * (place - 1), 0});
  }
}

void ClassicBattleView::onEnter() {
  listen(EventUtil::BATTLE_AWARDS_SHOW, [](const Value& reply) { AwardCommand::show(reply["award"]); });
  for (const char* news : {EventUtil::LINEUP_SUCCESS, EventUtil::USER_RECHARGE_DATA_UPDATE})
    listen(news, [this] { renderBaseInfo(); });
  constexpr double kReadingTime = 1.5;
  // exchange() clears the mark as it reads it, so one return from a battle rests the button once.
  if (std::exchange(hasFought_, false))
    InjectView("refreshBtn").rest(kReadingTime);  // ignores a second tap that was meant for the battle's result
  refresh();
}

// Asked for the list, the server mails the player a prize that he hasn't claimed yet. So the request is only sent while
// he is on this screen.
void ClassicBattleView::refresh() {
  // Draws what the model already holds before asking for more. The reply leads back here and draws
  // the new list, and another request follows only if the model is still outdated.
  renderBaseInfo();
  renderCardList();
  if (model<ClassicBattleModel>().isOutdated())
    ClassicBattleService::getlist({life(), [this](const Value&) { refresh(); }});
}

void ClassicBattleView::renderBaseInfo() {
  const auto& battles = model<ClassicBattleModel>();
  InjectView<Label>("count").setText(std::to_string(battles.red_heart_num));
  InjectView<Label>("diamond").setText(InternationalUtil::getResNumString(player::commander().diamond()));
  fightPower.update();
  fightPower.node().setPosition({-fightPower.middle(), 0});

  const bool isFree = battles.is_free > 0;
  refreshBtn.setPrice(!isFree);
  auto& label = InjectView<Sprite>("refreshLabel");
  label.setPicture(isFree ? "Resources/common/txt/mianfeishuaxin.png" : "Resources/common/txt/refresh.png");
  label.setPosition({isFree ? 85.f : dru.language == "en" ? 66.f : 52.f, 33});
  for (const char* price : {"refreshCost", "refreshDiamond"}) InjectView(price).setVisible(!isFree);
}

void ClassicBattleView::renderCardList() {
  const auto& offer = model<ClassicBattleModel>().cardList;
  for (size_t place = 0; place < cards_.size(); ++place) {
    // With two battles on offer the third card is hidden and keeps its former entity. Offers
    // beyond the number of cards aren't drawn.
    cards_[place]->node().setVisible(place < offer.size());
    if (place < offer.size()) cards_[place]->render(offer[place]);
  }
}

void ClassicBattleView::askToFight(const CardEntity& card) {
  // Keeps the id and not the reference, because a redraw can overwrite the card's entity while the
  // dialog is open. Button 1 starts the fight, and other answers do nothing.
  const auto answered = [this, id = card.id](int button) {
    if (button == 1) fight(id);
  };
  alert().showWithNode(create<ClassicBattleTip>(card), {.title = {card.name, {255, 255, 255}},
                                                        .size = {500, 300},
                                                        .flags = {{text(kCancel)}, {text(kFight)}},
                                                        .btnClickFunc = guarded(life(), answered),
                                                        .contentAt = Point{-200, -40}});
}

void ClassicBattleView::fight(int64_t id) {
  const auto play = [this, id](const Value& reply) {
    refresh();
    // Captures the id alone and not the view, so a claim made from the battle's result doesn't
    // depend on this view.
    const auto claim = [id](int times, Answer answer) {
      ClassicBattleService::getrewards(times, id, std::move(answer));
    };
    hasFought_ = battle::playBattle(reply["fight_result"],
                                    {.claim = battle::Claim{model<ClassicBattleModel>().three_experience, claim}});
    if (hasFought_) return;
    // Without a played battle there is no result in which to claim the prize. doubt() has to come
    // before refresh(), which sends its request only if the model is outdated.
    model<ClassicBattleModel>().doubt();  // the next request for the list makes the server mail the prize
    refresh();
  };
  ClassicBattleService::startfight(id, {life(), play});
}

}  // namespace challenge
