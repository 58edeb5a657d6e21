/*
 * Turns the command line into an Options record by way of one table, whose rows hold a switch's
 * name, its value's label, its help and a function that checks and stores the value. Both parsing
 * and --help read this table. The functions write straight into the caller's Options, which must
 * therefore outlive the table. Parsing stops at the first word that fails, and what earlier words
 * have set stays set.
 */
#include "app/Options.h"

#include <algorithm>
#include <cstdio>
#include <functional>
#include <vector>

#include "base/Text.h"
#include "core/Edition.h"

namespace {
struct Switch {
  // An empty `value` marks a switch that takes no word after it, and an empty `help` keeps it out
  // of the --help list.
  const char *name, *value;
  std::string help;
  std::function<bool(const std::string& value)> take;  // stores the value; false if the switch doesn't know it
};

const std::vector<std::string> kChannels{"torvi",         "google",  "appstore", "overseauc",
                                         "overseahuawei", "oversea", "msdk",     "palan"};

std::vector<Switch> switches(Options& o) {
  auto text = [](std::string& to) {
    return [&to](const std::string& value) {
      to = value;
      return true;
    };
  };
  // `known` is captured by copy because the parameter is gone once oneOf returns. The value is
  // stored before the check, so a refused word stays in the field.
  auto oneOf = [](std::string& to, std::vector<std::string> known) {
    return [&to, known](const std::string& value) {
      to = value;
      return std::ranges::count(known, value) > 0;
    };
  };
  auto flag = [](bool& to) { return [&to](const std::string&) { return to = true; }; };
  auto size = [&o](const std::string& value) {
    // `rest` catches anything after the height: 800x600 fills two fields and passes, 800x600p
    // fills three and 800 only one, so both are refused.
    char rest;
    return std::sscanf(value.c_str(), "%dx%d%c", &o.width, &o.height, &rest) == 2 && o.width > 0 && o.height > 0;
  };
  auto milliseconds = [&o](const std::string& value) {
    char rest;
    return std::sscanf(value.c_str(), "%lf%c", &o.slow, &rest) == 1 && o.slow >= 0;
  };
  return {
      {"--product", "NAME", "the edition, release if not told: " + editionNames(),
       [&o](const std::string& value) { return findEdition(o.product = value) != nullptr; }},
      {"--language", "en|cn", "English if not told", oneOf(o.language, {"en", "cn"})},
      {"--channel", "NAME", "who sells the game, torvi if not told: " + join(kChannels, ", "),
       oneOf(o.channel, kChannels)},
      {"--platform", "NAME", "which device is played: android, ios, ipad or desktop (if not told)",
       oneOf(o.platform, {"android", "ios", "ipad", "desktop"})},
      {"--size", "WxH", "of the window in pixels, 1280x720 if not told", size},
      {"--fresh", "", "forgets what the device remembers", flag(o.fresh)},
      {"--fresh-world", "", "begins a new world on the local game server",  // tools/play passes it on to the server
       [](const std::string&) { return true; }},
      {"--offscreen", "", "needs no display", flag(o.offscreen)},
      {"--drive", "FILE", "plays by a file; see docs/playing.md", text(o.drive)},
      {"--shots", "FOLDER", "where a drive puts its pictures", text(o.shots)},
      {"--slow", "MS", "a drive tells the lines in which one frame took the main thread longer", milliseconds},
      {"--real-time", "", "a drive plays at a player's pace, and answers and pictures arrive when they do",
       flag(o.realTime)},
      {"--gallery", "", "shows what screens are made of; develop and local editions only", flag(o.gallery)},
      // Switches that ./run and the tools pass on by themselves; the help doesn't list them.
      {"--forgiving", "", "", flag(o.forgiving)},
      {"--server", "PORT", "", text(o.server)},
      {"--assets", "FOLDERS", "", text(o.assets)},
      {"--data", "FOLDER", "", text(o.data)},
      {"--partner", "ENDS", "", text(o.partner)},
  };
}
}  // namespace

bool readOptions(int count, char** words, Options& options, int& status) {
  // The exit code for every mistake below; only --help replaces it with 0. It stays 2 on success
  // too, so it counts only when the result is false.
  status = 2;
  options.commandLine.assign(words, words + count);
  auto all = switches(options);
  for (int i = 1; i < count; ++i) {
    std::string name = words[i];
    if (name == "--help") {
      for (const Switch& known : all)
        if (!known.help.empty()) std::printf("  %-13s %-8s %s\n", known.name, known.value, known.help.c_str());
      status = 0;
      return false;
    }
    const Switch* found = nullptr;
    for (const Switch& known : all)
      if (name == known.name) found = &known;
    if (!found) {
      std::fprintf(stderr, "There is no switch %s; --help lists them.\n", name.c_str());
      return false;
    }
    bool hasValue = *found->value;
    // ++i steps onto the value so that the loop doesn't take it for a switch. If --size is the
    // last word, i reaches count and the message asks for WxH.
    if (hasValue && ++i == count) {
      std::fprintf(stderr, "%s wants %s.\n", found->name, found->value);
      return false;
    }
    if (!found->take(hasValue ? words[i] : "")) {
      std::fprintf(stderr, "%s does not know %s.\n", found->name, words[i]);
      return false;
    }
  }
  // Checked after the loop because --product may come after --gallery.
  if (options.gallery && !findEdition(options.product)->isDevelop()) {
    std::fprintf(stderr, "Only the develop and local editions have a gallery.\n");
    return false;
  }
  return true;
}
