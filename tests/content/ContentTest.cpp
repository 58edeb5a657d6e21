// Looks through everything the game shows: layouts, tables, texts and the pictures they name. All faults are listed
// together, with file and line.
#include <gtest/gtest.h>

#include <filesystem>
#include <pugixml.hpp>
#include <regex>
#include <set>

#include "base/Files.h"
#include "base/Log.h"
#include "base/Text.h"
#include "base/Value.h"
#include "engine/Assets.h"
#include "engine/Layout.h"
#include "engine/Stage.h"

namespace {
namespace fs = std::filesystem;
const fs::path kResources = fs::path(PROJECT_FOLDER) / "res";

std::vector<std::string> filesBelow(const fs::path& folder, const std::string& ending) {
  std::vector<std::string> files;
  for (const auto& entry : fs::recursive_directory_iterator(folder))
    if (entry.path().extension() == ending) files.push_back(fs::relative(entry.path(), kResources).string());
  std::sort(files.begin(), files.end());
  return files;
}

struct Content : testing::Test {
  std::set<std::string> faults;
  FaultListener former = setFaultListener([this](const std::string& fault) { faults.insert(fault); });
  ~Content() override {
    setFaultListener(former);
    if (faults.empty()) return;
    ADD_FAILURE() << join({faults.begin(), faults.end()}, "\n");
  }
  static void useAssets(const std::string& language) {
    assets() = Assets();
    for (const std::string& folder : {kResources.string(), std::string(DRAWN_FOLDER)}) {
      assets().addFolder(folder);
      assets().addFolder(folder + "/" + language);
    }
    layoutSettings().language = language;
  }
  void lookForPictures(const std::string& layout, const std::string& language) {
    const std::string text = readFile(kResources / layout).value_or("");
    pugi::xml_document document;
    document.load_string(text.c_str());
    for (const pugi::xpath_node& found : document.select_nodes("//@picture | //@normal | //@pressed | //@disabled")) {
      const std::string name = found.attribute().value();
      if (name.empty() || !assets().find(name).empty()) continue;
      const auto line = 1 + std::count(text.begin(), text.begin() + found.parent().offset_debug(), '\n');
      faults.insert(layout + ":" + std::to_string(line) + ": nobody drew " + name + " (" + language + ")");
    }
  }
};

TEST_F(Content, LayoutsBuildWithAllTheirPictures) {
  Stage stage({.width = 640, .height = 360, .offscreen = true});
  for (const std::string language : {"en", "cn"}) {
    useAssets(language);
    for (const std::string& layout : filesBelow(kResources / "csd", ".xml")) {
      buildLayout(layout.substr(0, layout.size() - 4));
      lookForPictures(layout, language);
    }
  }
}

TEST_F(Content, TablesCanBeRead) {
  for (const std::string& file : filesBelow(kResources / "data", ".json")) {
    std::string fault;
    const auto table = Value::parse(readFile(kResources / file).value_or(""), &fault);
    if (!table) faults.insert(file + ": " + fault);
    if (!table) continue;
    for (const auto& [key, row] : table->fields())
      if (row["id"].exists() && row["id"].text() != key)
        faults.insert(file + ": row " + std::string(key) + " has another id");
  }
}

// Every language says the same with the same values, and code asks for no text that isn't there.
TEST_F(Content, TextsAgree) {
  const auto texts = *Value::parse(readFile(kResources / "data/lua_text.json").value_or("{}"));
  const std::regex placeholder("%[-0-9.]*[a-z]");
  auto placeholders = [&](const std::string& text) {
    std::string all;
    for (std::sregex_iterator found(text.begin(), text.end(), placeholder), end; found != end; ++found)
      all += found->str();
    return all;
  };
  for (const auto& [id, row] : texts.fields()) {
    const std::string en = row["en"].text(), cn = row["cn"].text();
    if (cn.empty() || !row["en"].exists()) faults.insert("text " + std::string(id) + " lacks a language");
    if (placeholders(en) != placeholders(cn))
      faults.insert("text " + std::string(id) + ": \"" + en + "\" and \"" + cn + "\"");
  }
  const std::regex asked("\\b(?:text|k[A-Z][A-Za-z]*Text =)\\(?\\s*([0-9]{4,5})\\b");
  for (const auto& entry : fs::recursive_directory_iterator(fs::path(PROJECT_FOLDER) / "src")) {
    if (entry.path().extension() != ".cpp") continue;
    const std::string code = readFile(entry.path()).value_or("");
    for (std::sregex_iterator found(code.begin(), code.end(), asked), end; found != end; ++found)
      if (!texts[(*found)[1].str()].exists())
        faults.insert(entry.path().filename().string() + " asks for text " + (*found)[1].str() +
                      ", which nobody wrote");
  }
}
}  // namespace
