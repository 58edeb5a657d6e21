/*
 * Fills two demo pages, one that plays visual effects and one for music and sounds. Both gather
 * items, each with a name, a picture and a function, and give them to one table, where a tap runs
 * the function of its row. Many items come from the files in the asset folders, so a new file
 * there gets a row without a change here. The sound page also asks the sound system every frame
 * what is playing and shows it.
 */
#include <algorithm>
#include <cmath>
#include <functional>
#include <vector>

#include "base/Text.h"
#include "engine/Assets.h"
#include "engine/Button.h"
#include "engine/Digits.h"
#include "engine/Effect.h"
#include "engine/FrameAnimation.h"
#include "engine/Label.h"
#include "engine/Layout.h"
#include "engine/Particles.h"
#include "engine/Sound.h"
#include "engine/Stage.h"
#include "engine/TableView.h"
#include "engine/demo/Pages.h"

namespace {
// The paths of all files in these folders whose names have that ending. The ending is left out.
std::vector<std::string> filesIn(const std::vector<std::string>& folders, const std::string& ending) {
  std::vector<std::string> files;
  // With the ending ".effect", a file "a.effect" in "fx/skill" becomes "fx/skill/a". Callers that
  // need the ending put it back.
  for (const std::string& folder : folders)
    for (const std::string& name : assets().namesIn(folder))
      if (name.ends_with(ending)) files.push_back(folder + "/" + name.substr(0, name.size() - ending.size()));
  return files;
}

// Without a slash, rfind gives npos, and npos + 1 wraps round to 0, so the whole path comes back.
std::string lastOf(const std::string& path) { return path.substr(path.rfind('/') + 1); }

// A row of a table. A tap on it calls `show`, which shows an effect or plays a sound.
struct Item {
  std::string name, picture;
  std::function<void()> show;
};
void list(TableView& table, const std::vector<Item>& items) {
  // The functions hold copies of the items and of their number, as the table calls them after the
  // caller's vector is gone.
  table.show({.count = [count = int(items.size())] { return count; },
              .size = {table.size().width, 54},
              .make = [] { return buildLayout("csd/demo/Row"); },
              .fill =
                  [items](Node& row, int index) {
                    // `make` doesn't know the index, so all that differs from row to row has to be
                    // set here.
                    part<Sprite>(row, "icon").setPicture(items[index].picture);
                    part<Sprite>(row, "icon").setScale(0.75f);
                    part<Label>(row, "words").setText(items[index].name);
                  },
              .tap = [items](int index) { items[index].show(); }});
}

Own<Node> particles(Particles::Kind kind) {
  auto particles = make<Particles>(kind, "Resources/common/particle/1.png");
  if (kind == Particles::Snow || kind == Particles::Rain) particles->setPosition({0, 310});  // they fall from above
  return particles;
}

Own<Node> film() {
  Stage::current().pictures->addSheet("fx/skill/def_fx_1");
  auto film = make<FrameAnimation>("def_fx_1_{}.png", 18, 0.06f);
  film->start();
  return film;
}

Own<Node> effect(const std::string& name) {
  auto effect = make<Effect>(name);
  effect->play(0, Effect::ForEver);
  return effect;
}
}  // namespace

void showEffects(Node& page) {
  auto& middle = *page.find("middle");
  auto& shown = part<Label>(page, "shown");
  std::vector<Item> items;
  // The name and `make` are copied into the item, since they end with this function or sooner. The
  // two nodes are held by reference, so an item may only be shown while the page still has them.
  // Emptying the middle first leaves one effect there at a time.
  auto add = [&](const std::string& name, const char* picture, std::function<Own<Node>()> make) {
    items.push_back({name, picture, [&middle, &shown, name, make] {
                       middle.removeChildren();
                       middle.add(make());
                       shown.setText(name);
                     }});
  };
  // Numbers the names from 0, so that Snow becomes kind 0 and Rain kind 10. The names must
  // therefore stand in the order of the enum, or a row shows another effect than it says.
  int kind = 0;
  for (const char* name :
       {"Snow", "Meteor", "Smoke", "Explosion", "Fire", "Fireworks", "Flower", "Galaxy", "Spiral", "Sun", "Rain"}) {
    add(name, "Resources/common/icon/b5.png", [kind = Particles::Kind(kind++)] { return particles(kind); });
  }
  add("FrameAnimation", "Resources/common/icon/b4.png", film);
  for (const std::string& file : filesIn({"fx/skill", "fx/buff", "fx/tank", "fx/ui"}, ".effect"))
    add(lastOf(file), "Resources/common/icon/b2.png", [file] { return effect(file); });
  list(part<TableView>(page, "effects"), items);
  // Begins with Fire, the fifth name above, so that the page isn't empty before the first tap. The
  // table has its own copies, and this calls the local one.
  items[4].show();
}

void showSound(Node& page) {
  Sound& sound = *Stage::current().sound;
  std::vector<Item> items;
  for (const std::string& file : filesIn({"Resources/sound/music"}, ".ogg"))
    items.push_back({lastOf(file), "Resources/common/icon/b2.png", [&sound, file] { sound.playMusic(file + ".ogg"); }});
  for (const std::string& file : filesIn({"Resources/sound"}, ".wav"))
    items.push_back(
        {lastOf(file), "Resources/common/icon/b1.png", [&sound, file] { sound.playEffect(file + ".wav"); }});
  list(part<TableView>(page, "sounds"), items);

  auto& disc = *page.find("disc");
  auto& playing = part<Label>(page, "playing");
  // An interval of 0 means every frame, and the page as owner ends the calls, which use its nodes.
  // The real clock keeps the disc's pace the same when the stage runs faster. Multiplied by the
  // seconds passed, the turn adds up to 60 each second at any frame rate.
  Stage::current().realClock.every(page.life(), 0, [&](float seconds) {
    auto names = sound.effects();
    if (!sound.music().empty()) names.insert(names.begin(), sound.music());
    for (std::string& name : names) name = lastOf(name);
    playing.setText(join(names, "\n"));
    if (!names.empty()) disc.setRotation(disc.rotation() + 60 * seconds);
  });

  // Steps from the music's volume and gives the result to the effects too, so the two are equal
  // after each call. From 0.95, a step of 0.1 ends at 1. Rounding keeps a volume just below 0.7
  // from being shown as 69%.
  auto change = [&](float by) {
    float volume = std::clamp(sound.musicVolume() + by, 0.f, 1.f);
    sound.setMusicVolume(volume);
    sound.setEffectsVolume(volume);
    part<Digits>(page, "volume").setText(std::to_string(int(std::round(volume * 100))) + "%");
  };
  part<Button>(page, "quieterBtn").onClick = [change] { change(-0.1f); };
  part<Button>(page, "louderBtn").onClick = [change] { change(0.1f); };
  part<Button>(page, "silenceBtn").onClick = [&sound] {
    sound.stopMusic();
    sound.stopEffects();
  };
  // Changes nothing in the music, but brings the effects to the same volume and fills in the
  // number before the first click.
  change(0);
}
