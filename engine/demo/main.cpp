// A program that shows everything the engine offers to the eye and the ear, a page for each kind of thing. It uses no
// class of the game.
//   demo [--assets FOLDERS] [--language en|cn] [--size WxH] [--drive FILE --shots FOLDER]
// With a drive, a file that says what to tap (docs/playing.md), it needs no display.
#include <cmath>
#include <cstdio>
#include <map>
#include <string>
#include <vector>

#include "base/Text.h"
#include "engine/Assets.h"
#include "engine/Button.h"
#include "engine/Label.h"
#include "engine/Layout.h"
#include "engine/Motion.h"
#include "engine/PageView.h"
#include "engine/Stage.h"
#include "engine/demo/Pages.h"
#include "engine/play/Hand.h"

namespace {
constexpr std::pair<const char*, void (*)(Node&)> kPages[] = {
    {"Buttons", showButtons}, {"Typing", showTyping},   {"Pictures", showPictures}, {"Lists", showLists},
    {"Motion", showMotion},   {"Effects", showEffects}, {"Sound", showSound}};

Own<Scene> makeDemo() {
  auto scene = make<Scene>();
  Node& frame = scene->add(buildLayout("csd/demo/Demo"));
  auto& pages = part<PageView>(frame, "pages");
  for (const auto& [name, enliven] : kPages) enliven(pages.addPage(buildLayout(std::string("csd/demo/") + name)));

  std::vector<Button*> tabs;
  for (const auto& node : frame.find("tabs")->children())
    if (auto* tab = dynamic_cast<Button*>(node.get())) tabs.push_back(tab);
  for (size_t i = 0; i < tabs.size(); ++i) tabs[i]->onClick = [&pages, i] { pages.turnTo(int(i)); };

  pages.onScroll = [&pages] {  // what nobody sees needs no drawing
    for (const auto& page : pages.content().children())
      page->setVisible(std::abs(page->position().x - pages.offset().x) < pages.size().width);
  };
  pages.onScrollEnd = [&pages, &frame, tabs] {
    const Button& tab = *tabs[pages.page()];
    part<Label>(frame, "title").setText(tabs[pages.page()]->caption().text());
    frame.find("chosen")->run(MoveTo(0.15f, tab.position()).eased(sineOut));
  };
  pages.onScroll();
  pages.onScrollEnd();
  return scene;
}
}  // namespace

int main(int count, char** words) {
  std::map<std::string, std::string> options{
      {"--assets", DEMO_ASSETS}, {"--language", "en"}, {"--size", "1280x720"}, {"--drive", ""}, {"--shots", "shots"}};
  for (int i = 1; i < count; i += 2) {
    if (i + 1 == count || !options.count(words[i])) {
      std::fprintf(stderr, "demo [--assets FOLDERS] [--language en|cn] [--size WxH] [--drive FILE --shots FOLDER]\n");
      return 2;
    }
    options[words[i]] = words[i + 1];
  }
  for (const std::string& folder : split(options["--assets"], ":")) {
    assets().addFolder(folder);
    assets().addFolder(folder + "/" + options["--language"]);
  }
  layoutSettings().language = options["--language"];

  const std::string& drive = options["--drive"];
  StageSettings settings{.title = "Demo", .offscreen = !drive.empty()};
  std::sscanf(options["--size"].c_str(), "%dx%d", &settings.width, &settings.height);
  Stage stage(settings);
  std::optional<Hand> hand;
  if (!drive.empty()) hand.emplace(stage, options["--shots"]);
  stage.replaceScene(makeDemo());
  if (!hand) return stage.play(), 0;
  const auto fault = hand->play(drive);
  if (fault) std::fprintf(stderr, "%s\n", fault->c_str());
  return fault ? 1 : 0;
}
