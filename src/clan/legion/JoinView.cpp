// For players without a clan: they apply to clans here, or found their own.
#include "core/Pending.h"
#include "core/Runtime.h"
#include "core/TextUtil.h"
#include "engine/TextBox.h"
#include "legion/LegionService.h"
#include "legion/Pieces.h"
#include "legion/Screens.h"
#include "ui/BaseScene.h"
#include "ui/TabButtonGroup.h"

namespace legion {

namespace {
constexpr TextId kJoin = 50047_text, kCreate = 50048_text, kFounded = 50049_text, kSearchForWhat = 50050_text,
                 kSearchHere = 50051_text, kNameHere = 50052_text, kNoBlanks = 50053_text, kNameFirst = 50054_text,
                 kWelcome = 132861_text;

class JoinView : public Screen {
 public:
  JoinView() : Screen("basic/JoinView", kClanTitle, true) {
    searchBox.setPlaceholder(text(kSearchHere), kPlaceholderStyle);
    nameBox.setPlaceholder(text(kNameHere), kPlaceholderStyle);
    write("price", std::to_string(Legion::kFoundingPrice));
    OnClick("search_btn", [this] { search(); });
    OnClick("create_btn", [this] { found(); });
    addViewTo<TabButtonGroup>(InjectView("tabs"), {.tabs = {text(kJoin), text(kCreate)},
                                                   .onChosen = [this](int tab) { createContent(tab); },
                                                   .size = kWideTabRoom});
    // The list stands here already, but other players change it, and the question that brought it isn't shared.
    LegionService::getLegionList(Value::record({{"page", 1}}), {}, false);
  }

  void onEnter() override {
    listen(Runtime::TIMER_UPDATE, [this] { refresh(); });
  }

 private:
  // Goes to the clan's map when the player has become a member: a clan has accepted him, or he has founded one and the
  // answer was lost. So far the client knows only the clan's id and name, so it asks for the clan's data first.
  void refresh() override {
    if (!clan().commander.isJoin() || entering_) return;
    const auto enter = [](const Value&) { hint(text(kWelcome, clan().hisLegion.name)), replaceByMap(); };
    LegionService::getMainData(entering_.until({life(), enter}));
  }

  void createContent(int tab) {
    InjectView("join_node").setVisible(tab == 0);
    InjectView("create_node").setVisible(tab == 1);
    (tab == 0 ? nameBox : searchBox).setText("");
    if (tab == 0 && showsFinds_) search();
  }

  // An empty search box shows all clans again.
  void search() {
    const std::string name = searchBox.text();
    if (name.empty() && !showsFinds_) return hint(text(kSearchForWhat));
    showsFinds_ = !name.empty();
    list.fetch(showsFinds_ ? Value::record({{"legion_name", name}}) : Value::record({{"page", 1}}));
  }

  void found() {
    std::string name = nameBox.text();
    const std::string fault = faultOfName(name);
    nameBox.setText(name);
    if (!fault.empty()) return hint(fault);
    LegionService::createLegion(name, {life(), [](const Value&) { hint(text(kFounded)), replaceByMap(); }});
  }

  Pending entering_;
  bool showsFinds_ = false;
  TextBox& searchBox = InjectView<TextBox>("search_box");
  TextBox& nameBox = InjectView<TextBox>("name_box");
  LegionRankList& list = addViewTo<LegionRankList>(InjectView("join_node"), LegionRankList::IS_OPERATE);
};
}  // namespace

std::string faultOfName(std::string& name) {
  if (const size_t blank = name.find_first_of(" \t\n\v\f\r"); blank != std::string::npos) {
    if (name[blank] == ' ' || blank + 1 < name.size()) return text(kNoBlanks);
    name.pop_back();
  }
  return name.empty() ? text(kNameFirst) : "";
}

void showJoinView() { showScreen<JoinView>(); }

}  // namespace legion
