/*
 * Shows a gallery of the game's dialogs, hints, widgets and fights, each opened by a press on a
 * named cell and filled with made-up data. A sample is a name with a function; `Page` lays a list
 * of them out as a grid, and some samples open further pages of the same sort. `showGallery` makes
 * the outermost page the root of the main scene in place of the usual one. Some samples change
 * state that the whole program shares, such as `dru.isAudit` or the commander in `UserInfoModel`.
 */
#include "app/Gallery.h"

#include <memory>

#include "app/features.h"
#include "award/AwardCommand.h"
#include "award/AwardList.h"
#include "base/Files.h"
#include "battle/BattleModel.h"
#include "core/Dru.h"
#include "core/MainCommand.h"
#include "core/Spinner.h"
#include "core/TextUtil.h"
#include "engine/Assets.h"
#include "engine/Label.h"
#include "engine/Stage.h"
#include "engine/TableView.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "rules/modules/Trade.h"
#include "tank/ItemCard.h"
#include "tank/TankInfoList.h"
#include "tank/TankItem.h"
#include "tank/TankTip.h"
#include "ui/Alert.h"
#include "ui/BaseDialog.h"
#include "ui/BuyNumDialog.h"
#include "ui/DialogStyle.h"
#include "ui/ExchangeDialog.h"
#include "ui/HelpDialog.h"
#include "ui/Hint.h"
#include "ui/ParticleEffect.h"
#include "ui/ScenesManager.h"
#include "ui/ShareView.h"
#include "ui/TabHost.h"
#include "ui/ViewStyle1.h"

using namespace award;

namespace {
constexpr TextId kRefreshTitle = 52016_text, kRefreshQuestion = 52017_text, kCancel = 52018_text, kRefresh = 52019_text,
                 kComplete = 52004_text, kObtained = 52001_text, kGotIt = 52005_text, kBlueprints = 8009_text;
// The first tab shows the list of numbers and needs no text of its own, so `kPages` has one entry
// fewer than `kTabs`.
constexpr TextId kTabs[] = {70002_text, 70003_text, 70004_text}, kPages[] = {70005_text, 70006_text};
constexpr char kTitle[] = "Resources/common/title/equip_title.png";
constexpr Color kGold{255, 183, 0};

struct SampleCell : BaseView {
  SampleCell(const std::string& name, const std::function<void()>& show) : BaseView("view/debug/GalleryCell") {
    InjectView<Label>("title").setText(name);
    OnClick("ground", show);
  }
};

// The same empty dialog for any frame: `Style` only has to accept a size, a title picture and
// `onClose`. It closes by the frame's own button or by a tap beside it.
template <class Style>
struct FramedDialog : BaseDialog {
  FramedDialog() {
    addView<Style>({.size = {700, 420}, .titleUrl = kTitle, .onClose = [this] { dismiss(); }});
    isCanceledOnTouchOutside = true;
  }
};

// A list that shows one number in every style of digits that the game has.
Own<Node> numbers() {
  // Static, because the lambdas below read it without a capture and still run after this function
  // has returned. The row count follows its length, so a further style needs only its number here.
  static constexpr int looks[] = {0, 2, 3, 4, 7, 11, 13, 14, 15, 16, 17, 18, 20, 21, 22, 26};
  auto list = make<TableView>(Size{600, 500});
  list->name = "numbers";
  list->setPosition({300, -260});
  list->show({.count = [] { return int(std::size(looks)); },
              .size = {600, 70},
              .make = [] { return make<Node>(); },
              .fill =
                  [](Node& row, int index) {
                    // A row that is filled a second time would otherwise keep its old number under
                    // the new one.
                    row.removeChildren();
                    // The value 1234567890 contains each digit once, so a single row shows the
                    // whole set of a style, together with its mark and percent sign.
                    row.add(create<Attribute>({.attributeImg = "Resources/toast/XL_1.png",
                                               .numType = looks[index],
                                               .value = 1234567890,
                                               .hasMark = true,
                                               .isPercent = true}))
                        .setPosition({150, 35});
                  }});
  return list;
}

Own<Node> words(TextId id) {
  auto label = make<Label>(text(id));
  label->setPosition({150, -40});
  return label;
}

// A list of `count` awards, one of each kind after the other, again and again.
Value awards(int count) {
  // Pairs of a type and an id; currencies have the id 0.
  const std::pair<int, int> kinds[] = {
      {AwardType::DIAMOND, 0},    {AwardType::EQUIP, 13},     {AwardType::EQUIP_FRAGMENT, 29},
      {AwardType::TANK, 26},      {AwardType::STORAGE, 1},    {AwardType::ALLOY_1, 7},
      {AwardType::TYPE_SOUL, 40}, {AwardType::PASSENGER, 30}, {AwardType::STORAGE, 24},
      {AwardType::STORAGE, 9999}, {AwardType::REPUTATION, 0}, {AwardType::PASSENGER_FRAGMENT, 20}};
  Value awards = Value::list();
  for (int i = 0; i < count; ++i) {
    // The index wraps round after the twelve kinds, while `num` goes on counting. So with i = 12
    // the thirteenth award is diamonds again, but 13 of them, which tells repeated kinds apart.
    const auto [type, id] = kinds[i % std::size(kinds)];
    awards.add(Value::record({{"type", type}, {"id", id}, {"num", i + 1}}));
  }
  return awards;
}

// Plays all the particle effects at once in one dialog. The loop counts through the enum from
// `Snow` to `Rain`, so it shows whatever kinds are declared between these two.
struct Weather : BaseDialog {
  Weather() {
    isCanceledOnTouchOutside = true;
    for (int kind = Particles::Snow; kind <= Particles::Rain; ++kind)
      ParticleEffect::show(node(), Particles::Kind(kind));
  }
};

// A page with the views in which most screens show a tank.
struct Tanks : BaseView {
  Tanks() : BaseView("view/debug/GalleryView") {
    using namespace tank;
    addView<ViewStyle1>({.titleUrl = kTitle, .onExit = [this] { dismiss(); }});
    // A tank with a level and an advancement from a record, to contrast with the tanks below that
    // are made from an id alone.
    const TankEntity veteran(Value::record({{"tank_id", 113}, {"level", 100}, {"advance_level", 10}}));
    // Shared pointers, as `TankItem2` and its tap function take a tank in this form; `TankItem3`
    // gets the same two tanks by reference.
    const auto owned = std::make_shared<TankEntity>(62), wanted = std::make_shared<TankEntity>(86);
    // Only this one is marked as the player's, so each pair of items below shows an owned tank
    // beside one that isn't.
    owned->isOwn = true;
    const auto tell = [](const TankPtr& tapped) { showDialog<TankTip2>(*tapped); };

    place<TankInfoList>({10, 640}, Size{270, 630}).render(veteran);
    place<TankInfoList>({295, 640}, Size{270, 340}).render(TankEntity(26));
    place<ItemCard>({430, 150}, veteran, ItemCard::Options{.hasLevel = true}).node().setScale(0.8f);
    place<TankItem>({700, 570}).update(TankEntity(116), {});
    place<TankItem>({920, 570}).update(TankEntity(2), {.namePos = TankItem::kNameInside});
    place<TankItem2>({598, 320}, tell).update(owned);
    place<TankItem2>({818, 320}, tell).update(wanted);
    place<TankItem3>({598, 160}).setData(*owned, {});
    place<TankItem3>({818, 160}).setData(*wanted, {.notPic = true, .advanceStatus = true});
  }
  // Adds a view and moves it, then returns it, so that the caller can fill it in the same
  // statement.
  template <class V, class... Arguments>
  V& place(Point at, Arguments&&... arguments) {
    V& view = addView<V>(std::forward<Arguments>(arguments)...);
    view.node().setPosition(at);
    return view;
  }
};

// A screen with tabs, which opens over the gallery.
struct TabScreen : BaseView {
  TabScreen() : BaseView("view/debug/GalleryView") {
    addView<ViewStyle1>({.titleUrl = kTitle, .onExit = [this] { dismiss(); }, .showHome = true});
    // Tab 0 builds the list of numbers; tabs 1 and 2 show `kPages[0]` and `kPages[1]`. A fourth
    // tab would need its own entry in `kPages`.
    addView<TabHost>({.tabs = {text(kTabs[0]), text(kTabs[1]), text(kTabs[2])},
                      .onCreate = [](int tab) { return tab == 0 ? numbers() : words(kPages[tab - 1]); }})
        .node()
        .setPosition({60, 560});
  }
};

// The label of a cell, and what a press on it does.
struct Sample {
  std::string name;
  std::function<void()> show;
};

struct Page : BaseView {
  // `onExit` is left to the caller, since leaving the outermost page ends the program, while the
  // others just close.
  Page(const std::vector<Sample>& samples, std::function<void()> onExit) : BaseView("view/debug/GalleryView") {
    addView<ViewStyle1>({.titleUrl = kTitle, .onExit = std::move(onExit)});
    constexpr int rows = 12;
    int place = 0;
    for (const Sample& sample : samples) {
      Node& cell = addView<SampleCell>(sample.name, sample.show).node();
      // Fills the grid downwards, column by column; the integer division gives the column and the
      // remainder the row. The sample at place 13 stands in column 1, row 1, at x = 20 + 262 = 282
      // and y = 580 - 48 = 532.
      cell.setPosition({20 + 262.f * (place / rows), 580 - 48.f * (place % rows)});
      ++place;
    }
  }
};

// Text that can't be parsed gives an empty `Value` instead of an error.
Value sampleRecord(const std::string& file) {
  return Value::parse(readFile(assets().find("battles/" + file)).value_or("")).value_or(Value());
}

// The hand-made combat records of res/battles. Together they show everything that can happen in a fight.
std::vector<Sample> battles() {
  std::vector<Sample> samples;
  for (const std::string& file : assets().namesIn("battles")) {
    // The cell is named after the file without its ending: "recovery.json" becomes "recovery". The
    // lambda keeps its own copy of the file name and reads the record only when pressed.
    samples.push_back({file.substr(0, file.find('.')), [file] { battle::watchBattle(sampleRecord(file)); }});
  }
  return samples;
}

struct BattlesPage : Page {
  // The lambda merely stores `this` while the base is being built; `dismiss` runs later, when the
  // page is left.
  BattlesPage() : Page(battles(), [this] { dismiss(); }) {}
};

// Shows the result screen of a fight without rounds, by which a made-up commander gains a level and `things` awards.
void showResult(int type, bool isWin, int things, battle::Options options = {}) {
  // `things` takes that many from the front of this list, so it must lie between 0 and 6. With 2
  // the player gets 4800 of type 3 and one of type 12.
  static const Value spoils = *Value::parse(R"([{"type": 3, "num": 4800}, {"type": 12, "id": 9, "num": 1},
      {"type": 11, "id": 26, "num": 1}, {"type": 1, "num": 20}, {"type": 4, "num": 12}, {"type": 5, "num": 60}])");
  // Parsed anew in each call, because the awards are appended to it; a shared reply would collect
  // those of earlier samples.
  Value reply = *Value::parse(R"({"user_exp": {"add_exp": 9000, "upgrade_level": 1}, "award": []})");
  for (int i = 0; i < things; ++i) reply["award"].add(spoils[i]);
  // Borrows a complete record for its other fields, then replaces the type, the rounds and the
  // outcome. This has to be finished before the record is put into the reply.
  Value record = sampleRecord("recovery.json");
  record["fight_type"] = type;
  record["fight"] = Value::list();
  record["end"]["is_win"] = int(isWin);
  reply["fight_result"] = record;
  model<battle::BattleModel>().takeGains(reply);

  // A reference to the model's own pointer, not a copy: the assignment below gives the whole
  // program this commander of level 12.
  auto& commander = model<player::UserInfoModel>().userInfoEntity;
  commander = std::make_shared<player::UserInfoEntity>(*Value::parse(R"({"baseinfo": {"level": 12, "exp": 5200}})"));
  // Takes the made-up commander away again once the fight is over, leaving none. It refers to the
  // model's pointer, which outlives this call. A `then` passed in by the caller is overwritten.
  options.then = [&commander] { commander.reset(); };
  dru.isAudit = false;
  battle::watchBattle(record, options);
}

std::vector<Sample> results() {
  // Stands in for the server: whichever choice is made, it answers at once with success and an
  // empty record.
  const battle::Claim claim{2, [](int, Answer answer) { answer.onSuccess(Value::record()); }};
  // The cases vary the outcome, the number of awards (none, two, or all six) and the type of
  // fight; only the classic one passes a claim.
  return {{"Victory", [] { showResult(FightType::CAMPAIGN, true, 2); }},
          {"Rich spoils", [] { showResult(FightType::CAMPAIGN, true, 6); }},
          {"No spoils", [] { showResult(FightType::ARENA, true, 0); }},
          {"Classic prize", [claim] { showResult(FightType::CLASSIC, true, 2, {.claim = claim}); }},
          {"Defeat", [] { showResult(FightType::CAMPAIGN, false, 0); }}};
}

struct ResultsPage : Page {
  ResultsPage() : Page(results(), [this] { dismiss(); }) {}
};

std::vector<Sample> samples() {
  // The order here is the order on the page: the first twelve samples fill the left column, the
  // next twelve the middle one.
  return {
      {"Style 1", [] { showDialog<FramedDialog<DialogStyle1>>(); }},
      {"Style 2", [] { showDialog<FramedDialog<DialogStyle2>>(); }},
      {"Style 3 and 4", [] { showDialog<FramedDialog<DialogStyle3>>(); }},
      {"Style 5", [] { showDialog<FramedDialog<DialogStyle5>>(); }},
      {"Style 6", [] { showDialog<FramedDialog<DialogStyle6>>(); }},
      {"Question",
       [] {
         // The hint names the number that the dialog passes for the pressed button, which shows
         // how the flags are counted.
         alert().show({.title = text(kRefreshTitle),
                       .content = text(kRefreshQuestion),
                       .size = {533, 260},
                       .flags = {{text(kCancel)}, {text(kRefresh)}},
                       .btnClickFunc = [](int button) { hint(fillIn("button %d", button)); }});
       }},
      {"Notice",
       [] {
         // Title and content are given here with a colour and a size, where the question above
         // passes plain text. The 30 and 2000 are filled into the text.
         alert().show({.title = {text(kComplete), kGold},
                       .content = {{text(kObtained, 30, 2000), {.size = 24, .color = kGold}}},
                       .size = {550, 260},
                       .flags = {{.label = text(kGotIt), .picture = "Resources/common/txt/guanbi.png"}}});
       }},
      {"Tip", [] { alert().showTip(createTipContent(getItemData(awards(1)[0]))); }},
      {"Hint", [] { hint(text(kAnswerGarbled)); }},
      {"Hint with a badge", [] { hint().show(TextToast{.text = text(kComplete), .critMultiple = 2}); }},
      {"Award", [] { hint().show(AwardToast{.icon = "Resources/common/icon/coin/3.png", .num = 1500}); }},
      {"Award with words",
       [] {
         hint().show(AwardToast{
             .icon = "Resources/common/icon/coin/3.png", .num = 1500, .critMultiple = 4, .tipTxt = text(kComplete)});
       }},
      {"Stamp", [] { hint().showImageToast(make<Sprite>("Resources/toast/loaded.png"), ToastMotion::Stamp, 1); }},
      {"Rolling number",
       [] { hint().showImageToast(create<Attribute>({.numType = 7, .value = 12345}), ToastMotion::Roll); }},
      {"Changes",
       [] {
         // One gain and one loss, so that both signs can be seen, each in its own style of digits.
         showSomeImageToast({{.attributeImg = "Resources/toast/XL_1.png", .numType = 4, .value = 120},
                             {.attributeImg = "Resources/toast/XL_1.png", .numType = 22, .value = -30}},
                            Stage::current().centre());
       }},
      {"Three awards", [] { AwardCommand::show(awards(3)); }},
      {"A hundred awards", [] { AwardCommand::show(awards(100)); }},
      {"Help", [] { showDialog<HelpDialog>(1); }},
      {"Buy a challenge", [] { showDialog<BuyNumDialog>(5, [] { hint("bought"); }); }},
      {"Buy it for diamonds",
       [] {
         // The same dialog as in the sample before, now with a price as third argument.
         showDialog<BuyNumDialog>(
             5, [] { hint("bought"); }, 20);
       }},
      {"How many",
       [] {
         showDialog<ExchangeDialog>(ExchangeDialog::Params{.goodsName = text(kBlueprints), .max = 25, .price = 20},
                                    [](int64_t num) { hint(fillIn("%d", num)); });
       }},
      {"Too few diamonds",
       [] {
         // Set before the redirect, as in `showResult`, and it stays so for samples opened later.
         dru.isAudit = false;
         MainCommand::viewRedirectByModuleType(ModuleType::DIAMOND_NOT_ENOUGH);
       }},
      {"Visit the store", [] { showDialog<ShareView>(ShareView::Arena); }},
      {"Particles", [] { showDialog<Weather>(); }},
      {"Screen with tabs", [] { showScreen<TabScreen>(); }},
      {"Spinner", [] { Stage::current().clock.after(dru.life, 2, [spinner = std::make_shared<Spinner>()] {}); }},
      {"Tanks", [] { showScreen<Tanks>(); }},
      {"Battles", [] { showScreen<BattlesPage>(); }},
      {"Results", [] { showScreen<ResultsPage>(); }},
      {"Debug panel", [] { dru.debugger->show("Error\n\ta fault that nobody caught"); }},
  };
}

struct GalleryView : Page {
  GalleryView() : Page(samples(), [] { Stage::current().quit(); }) {}
};
}  // namespace

// Replaces `App::run` for this purpose: it neither looks for the server nor shows the login scene.
// The root is set after the features are installed, so that it holds even if one of them sets its
// own, and before `showMainScene`, which is to show it.
void showGallery() {
  installFeatures();
  ScenesManager::roots().mainController = [] { return create<GalleryView>(); };
  ScenesManager::showMainScene();
}
