/*
 * Shows one page of rare mines in a grid of cells that are made once and refilled from the shared
 * mine model. A tap copies the mine into a tip, whose button calls back into act(); there the
 * mine's owner decides between occupying, fighting and harvesting. The replies redraw the page,
 * and a fight or harvest then shows its gain, with a story if the mine was full. Page number and
 * mines are kept in the model alone, so refresh() must follow each reply that changes them.
 */
#include "mine/RareMineView.h"

#include <cmath>

#include "award/AwardCommand.h"
#include "award/AwardList.h"
#include "base/Text.h"
#include "battle/playBattle.h"
#include "core/Config.h"
#include "core/EventUtil.h"
#include "core/InternationalUtil.h"
#include "core/MainCommand.h"
#include "core/NodeUtil.h"
#include "core/ServerClock.h"
#include "engine/Motion.h"
#include "engine/ProgressBar.h"
#include "engine/RichText.h"
#include "engine/Stage.h"
#include "mine/MineService.h"
#include "player/UserInfoModel.h"
#include "rules/modules/People.h"
#include "rules/modules/Trade.h"
#include "ui/Alert.h"
#include "ui/BaseDialog.h"
#include "ui/DialogStyle.h"

namespace mine {
using InternationalUtil::getResNumString;
using player::commander;

namespace {
constexpr TextId kHardlyAnything = 21001_text, kEarlyTitle = 21002_text, kCancel = 21003_text,
                 kHarvestAnyway = 21004_text, kHarvestedEarly = 21005_text, kOccupy = 21006_text, kHarvest = 21007_text,
                 kHarvestNow = 21008_text, kCapture = 21009_text, kTooSoon = 21041_text, kNoMorePages = 21042_text,
                 kWhatFullBrings = 21068_text;
constexpr int64_t kRefreshPause = 15;
constexpr float kWidthOfGrid = 1280;

// An owner id of 0 or less means that nobody holds the mine. act() and the tip test this before
// isOwn(), so a mine without an owner is never treated as somebody else's.
bool isFree(const RareMine& mine) { return mine.owner.id <= 0; }
bool isOwn(const RareMine& mine) { return mine.owner.id == commander().kid; }
bool wasFull(const Value& reply) { return reply["is_full"].whole() == 1; }

// The mine's owner. If that is the player himself, his present name, level and power are taken.
MiningUserEntity holderOf(const RareMine& mine) {
  // A copy, so that the present values below don't alter the mine itself.
  MiningUserEntity holder = mine.owner;
  if (!isOwn(mine)) return holder;
  holder.nickname = commander().name();
  holder.level = commander().level;
  holder.fight_power = commander().fightPower;
  return holder;
}

// The place of a mine. They stand in three rows of three, from the lower left. On a page with fewer mines the fifth is
// the richest (Mine::Lead). Its large picture needs the place above it, too, so the eighth mine moves to the right.
Point placeOf(size_t index, bool isShortPage) {
  // The formula below would give {0, 0}; the large picture is lifted from there.
  if (isShortPage && index == 4) return {0, 85};
  // By the formula this would be {0, 200}. It takes the place of index 8, which is empty on a
  // short page.
  if (isShortPage && index == 7) return {400, 200};
  // Index 0 gives {-400, -200} and index 5 gives {400, 0}. The cast comes before the subtraction,
  // since in size_t 0 - 1 would wrap round to a huge number.
  return {400 * (float(index % 3) - 1), 200 * (float(index / 3) - 1)};
}

// Details of one mine with a single action button. The layout holds two sets of labels, for a free
// and for a held mine, and only one is filled and shown. The tip doesn't carry out the action: it
// hands itself to `act`, which decides whether and when to close it.
class MineTip : public BaseDialog {
 public:
  MineTip(const RareMine& mine, std::function<void(BaseView& tip)> act) : BaseDialog("view/mine/MineTip") {
    addView<DialogStyle5>({.size = {500, 380}});
    isCanceledOnTouchOutside = true;
    OnClick("action", [this, act] { act(*this); });
    Sprite& icon = InjectView<Sprite>("icon");
    icon.setPicture(mine.picture());
    icon.setScale(mine.isLead() ? 0.4f : 0.7f);
    InjectView("free").setVisible(isFree(mine));
    InjectView("occupation").setVisible(!isFree(mine));
    isFree(mine) ? showFree(mine) : showHeld(mine);
  }

 private:
  void showFree(const RareMine& mine) {
    write("product_2", mine.getProductEveryMinuteDes());
    write("maxProduct", getResNumString(mine.maxProduct()));
    offer(kOccupy);
  }

  void showHeld(const RareMine& mine) {
    const MiningUserEntity holder = holderOf(mine);
    write("product_1", mine.getProductEveryMinuteDes());
    // Written once when the tip opens, so the amount doesn't grow while the player is reading.
    write("totalProduct", getResNumString(mine.getRareMineCurProduct()));
    write("owner", holder.nickname);
    write("level", std::to_string(holder.level));
    write("fight", std::to_string(holder.fight_power));
    write("legion_name", holder.legion_name);
    constexpr float kNameRoom = 200;
    for (const char* name : {"owner", "legion_name"}) NodeUtil::shrinkToFit(InjectView(name), kNameRoom);
    // The line under the owner's name is as long as the name but at most kNameRoom: a name 120
    // wide gets 120, one 260 wide gets 200.
    InjectView("underline").setSize({std::min(InjectView("owner").size().width, kNameRoom), 29});
    if (isOwn(mine)) write("Text_12", text(kWhatFullBrings));
    InjectView("full_icon").setVisible(mine.isProductFull() && dru.language != "en");
    // Only the id is captured, as `holder` ends with this method.
    OnClick("btn", [id = holder.id] { MainCommand::viewRedirectByModuleType(ModuleType::EXAMINE, id); });
    // The cases must match those in act(), or the button would promise something other than what
    // it does.
    offer(!isOwn(mine) ? kCapture : mine.canHarvest() ? kHarvest : kHarvestNow);
  }

  void write(std::string_view label, const std::string& words) { InjectView<Label>(label).setText(words); }
  void offer(TextId action) { InjectView<Button>("action").caption().setText(text(action)); }
};

// What a full mine has brought, and the little story that comes with it, a row of raremining_event. `description` is
// the column with the story's text, which differs for a harvest and a plunder.
struct MineEventDialog : BaseDialog {
  MineEventDialog(const Value& reply, std::string_view description) : BaseDialog("view/mine/MineEventDialog") {
    addView<DialogStyle5>({.size = {640, 400}});
    isCanceledOnTouchOutside = true;
    OnClose("closeBtn", {}, kUsualTap);

    auto& awards = addViewTo<award::AwardList>(InjectView("awards"), {.award = reply["award"], .cellSize = {160, 180}});
    // The bonus is written into the title of an award, so it is shown only if there is exactly
    // one; this test also makes front() valid below.
    if (const double factor = reply["silver_coefficient"].number(); awards.getList().size() == 1 && factor > 0) {
      award::AwardView& only = *awards.getList().front();
      // Rounded to two decimals of a percent: a factor of 0.1256 becomes 1256, then 12.56, and the
      // title ends in "(+12.56%)".
      only.name.setText(only.getTitle() + "(+" + Value(std::round(factor * 1e4) / 100).text() + "%)");
    }

    const Value& event = config("raremining_event")[reply["event_id"].text()];
    // Without a matching row only the story is left out; the awards above are already in place.
    if (!event.exists()) return;
    RichText& story = InjectView<RichText>("story");
    story.add(tableText(event, "event_name") + " :  ", {.size = 24, .color = {234, 201, 70}});
    story.add(tableText(event, description), {.size = 24});
  }
};
}  // namespace

RareMineCell::RareMineCell(std::function<void()> onTap) : BaseView("view/mine/RareMineCell") {
  OnClick("mineBg", std::move(onTap), {.isScale = false});
}

void RareMineCell::updateCell(const RareMine& mine) {
  Sprite& picture = InjectView<Sprite>("mineBg");
  picture.setPicture(mine.picture());
  picture.setPosition({mine.isLead() ? -23.f : -42.f, 21});
  InjectView("info").setVisible(!isFree(mine));
  // Set for a free mine, too, where it stays unseen because `info` is hidden.
  InjectView<ProgressBar>("bar").setPercent(float(mine.getProductPercent()));
  InjectView<Label>("name").setText(holderOf(mine).nickname);
  NodeUtil::shrinkToFit(InjectView("name"), 200);
}

RareMineView::RareMineView() : BaseView("view/mine/RareMineView") {
  Node& grid = InjectView("mineList");
  // The grid shrinks by at most 5 percent on narrow stages and doesn't grow on wide ones: the
  // scale is 0.86 from a width of 1280 up, and 0.817 from 1216 down.
  grid.setScale(0.86f * std::clamp(Stage::current().size().width / kWidthOfGrid, 0.95f, 1.f));
  for (size_t i = 0; i < Mine::kPlaces; ++i) {
    cells_.push_back(&addViewTo<RareMineCell>(grid, [this, i] { showTip(i); }));
    cells_.back()->node().name = fillIn("place%d", i + 1);
    cells_.back()->InjectView<Sprite>("mineBg").setMirrored(i % 2);  // so that neighbours look different
    cells_.back()->node().setZ(-int(i));                             // nearer mines are drawn over those behind
  }
  addViewTo<OilList>(InjectView("left"), OilList::CountdownBelow).node().setPosition({10, 630});
  OnClose("exitBtn");
  OnClick("refreshBtn", [this] { askAgain(); });
  // The page is read at the tap, so both buttons count from the page shown then. turnTo() checks
  // the range.
  OnClick("previousPage", [this] { turnTo(mines().curPage - 1); });
  OnClick("nextPage", [this] { turnTo(mines().curPage + 1); });
  OnClick("addEnergyBtn", [] { MainCommand::viewRedirectByModuleType(ModuleType::BUY_OR_USE); });
}

void RareMineView::onEnter() {
  // Both events touch only the energy text, so the mines aren't redrawn for them. The refresh()
  // below gives the first picture, as the events tell only of later changes.
  listen(EventUtil::USER_RESOURCE_DATA_UPDATE, [this] { updateResource(); });
  listen(EventUtil::CLIENT_ENERGY_UPDATE, [this] { updateResource(); });
  refresh();
}

void RareMineView::refresh() {
  updateResource();
  const auto& page = mines().mineList;
  for (size_t i = 0; i < cells_.size(); ++i) {
    cells_[i]->node().setVisible(i < page.size());
    // Places are set at every refresh, because turning from a full page to a short one moves the
    // fifth and eighth mine.
    cells_[i]->node().setPosition(placeOf(i, page.size() < cells_.size()));
    if (i < page.size()) cells_[i]->updateCell(page[i]);
  }
  InjectView<Label>("mineLevel").setText(mines().getMineLevelDes());
  InjectView<Label>("pageNum").setText(std::to_string(mines().curPage));
  // Each button is paired with the page at which it has nowhere to go: there it is dimmed and also
  // ignores taps.
  for (const auto& [name, end] : {std::pair{"previousPage", 1}, {"nextPage", Mine::kPages}}) {
    InjectView<Button>(name).setBright(mines().curPage != end);
    InjectView<Button>(name).setTouchable(mines().curPage != end);
  }
}

void RareMineView::updateResource() {
  const int64_t limit = model<player::UserInfoModel>().getEnergyLimitByVipLevel();
  InjectView<Label>("energyTxt").setText(fillIn("%d/%d", commander().energy(), limit));
}

void RareMineView::turnTo(int page) {
  if (page < 1 || page > Mine::kPages) return hint(text(kNoMorePages));
  // The page number isn't changed here. refresh() reads it from the model once the reply is in, so
  // a failed request leaves the shown page as it was.
  MineService::getRareMineList(page, {life(), [this](const Value&) { refresh(); }});
}

void RareMineView::askAgain() {
  // If the last update was at 1000 and the clock now says 400, the pause counts from 400.
  // Otherwise the button would refuse until 1016.
  lastUpdateTime_ = std::min(lastUpdateTime_, serverTime());  // the clock may have been set back
  // The limit itself is still too soon: after an update at 1000, a tap at 1015 is refused and one
  // at 1016 goes through. The initial 0 lets the first tap pass.
  if (serverTime() - lastUpdateTime_ <= kRefreshPause) return hint(text(kTooSoon));
  const auto show = [this](const Value&) {
    // The pause starts with the reply, not with the tap, so a request that fails doesn't cost the
    // player a wait. Turning pages doesn't start it either.
    lastUpdateTime_ = serverTime();
    refresh();
  };
  MineService::getRareMineList(mines().curPage, {life(), show});
}

void RareMineView::showTip(size_t index) {
  if (index >= mines().mineList.size()) return;
  // A copy, because the list may be replaced while the tip is open. The action then concerns the
  // mine that the player saw, not whichever has come to stand at this index.
  const RareMine mine = mines().mineList[index];
  showDialog<MineTip>(mine, guarded(life(), [this, mine](BaseView& tip) { act(mine, tip); }));
}

// Carries out what the tip's button offered. The order of the tests matters: a free mine isn't the
// player's own either, so it must be sorted out before the fight.
void RareMineView::act(const RareMine& mine, BaseView& tip) {
  if (isFree(mine))
    MineService::occupation(mine.id, {life(), [this](const Value&) { refresh(); }});
  else if (!isOwn(mine))
    MineService::plunderRareMine(mine, {life(), [this](const Value& reply) { showFight(reply); }});
  else if (mine.canHarvest())
    harvest(mine.id);
  else
    return askToHarvestEarly(mine.id, tip);
  // Closes the tip as soon as the request is sent, without waiting for the reply. An early harvest
  // returns before this, since the tip must stay until the player has confirmed.
  tip.dismiss();
}

void RareMineView::harvest(int64_t mineId) {
  const auto present = [this](const Value& reply) {
    cancelDot(kRareMineDot);
    refresh();
    // The server's reply decides, not the state of the mine at the tap: a mine that wasn't full
    // brings a plain award, a full one the dialog with its story.
    if (!wasFull(reply)) return award::AwardCommand::show(reply["award"]);
    showDialog<MineEventDialog>(reply, "description");
  };
  MineService::harvestRareMine(mineId, {life(), present});
}

void RareMineView::askToHarvestEarly(int64_t mineId, BaseView& tip) {
  // Tied to the view's life and not to the tip's, because the tip is dismissed right after the
  // request and the reply comes later.
  const Answer harvested{life(), [this](const Value&) {
                           refresh();
                           hint(text(kHarvestedEarly));
                         }};
  const auto answered = [mineId, harvested, &tip](int button) {
    // 1 is the second entry of .flags below, kHarvestAnyway. With another answer nothing is sent
    // and the tip stays open.
    if (button != 1) return;
    MineService::harvestRareMine(mineId, harvested);
    tip.dismiss();
  };
  // The answer uses `tip` by reference, so it is guarded by the tip's own life.
  alert().show({.title = text(kEarlyTitle),
                .content = text(kHardlyAnything),
                .size = {533, 250},
                .flags = {{text(kCancel)}, {text(kHarvestAnyway)}},
                .btnClickFunc = guarded(tip.life(), answered)});
}

void RareMineView::showFight(const Value& reply) {
  // The whole reply is copied, as it is needed after the fight. A defeat shows nothing; a win over
  // a full mine opens the dialog with the plunder story, and another win shows the silver after a
  // short delay.
  const auto showLoot = [this, reply] {
    if (!MineService::isWin(reply)) return;
    if (wasFull(reply))
      showDialog<MineEventDialog>(reply, "description_1");
    else
      node().run(Sequence(Wait(kOutcomeDelay), Call([reply] { showSilver(reply["silver"]); })));
  };
  if (battle::playBattle(reply["fight_result"], {.then = guarded(life(), showLoot)})) return;
  refresh();  // the fight can't be shown: goes on as after a fight
  showLoot();
}

}  // namespace mine
