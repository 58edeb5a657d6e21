/*
 * Holds a row of settings for each product and finds a row by its product's name. Whatever a row
 * leaves out keeps its default from Edition: "sea" names only its domain, so it uses port 80 and
 * has no HTTP-DNS host.
 */
#include "core/Edition.h"

#include <vector>

#include "base/Text.h"

namespace {
// This must stand above kEditions. Both are filled in the order in which they are defined here,
// and two of the rows copy this one.
const Edition::HttpDns kHttpDns{"203.0.113.53", "2187", "mT4xQz9e"};

// The settings in a row must follow the order of the members in Edition, or it doesn't compile.
// "develop" and "local" differ only in their product, which other code compares.
const Edition kEditions[] = {
    {
        .product = "release",
        .SERVER_DOMAIN = "game.torvi.example",
        .httpDns = kHttpDns,
        .MODULE_HOST = "https://modules.torvi.example",
        .MODULE_PATH = "/krol_modules/",
        .MODULE_CHECK_HOST = "https://versions.torvi.example",
    },
    {
        .product = "lumo",
        .SERVER_DOMAIN = "game-ios.torvi.example",
        .httpDns = kHttpDns,
        .MODULE_HOST = "https://modules.lumo.example",
        .MODULE_PATH = "/vask/lumo_modules/",
        .MODULE_CHECK_HOST = "https://versions.lumo.example",
        .appStore = {.host = "apps.example", .id = "1170330022", .earlyId = "1088140017"},
    },
    {
        .product = "fernia",
        .SERVER_DOMAIN = "game.fernia.example",
        .MODULE_HOST = "https://modules.fernia.example",
        .MODULE_PATH = "/fernia_modules/",
        .MODULE_CHECK_HOST = "https://versions.fernia.example",
    },
    {
        .product = "oversea",
        .SERVER_DOMAIN = "game.oversea.example",
        .MODULE_HOST = "https://modules.oversea.example",
        .MODULE_PATH = "/oversea_modules/",
        .MODULE_CHECK_HOST = "https://versions.oversea.example",
    },
    {
        .product = "oversea-test",
        .SERVER_DOMAIN = "test.oversea.example",
        .MODULE_HOST = "https://modules.oversea.example",
        .MODULE_PATH = "/oversea_modules/",
        .MODULE_CHECK_HOST = "https://versions-test.oversea.example",
    },
    {.product = "sea", .SERVER_DOMAIN = "game.sea.example"},
    {.product = "sea-test", .SERVER_DOMAIN = "test.sea.example"},
    {.product = "develop", .SERVER_DOMAIN = "develop.torvi.example"},
    {.product = "local", .SERVER_DOMAIN = "develop.torvi.example"},
};
}  // namespace

// The name must match exactly. The pointer leads into the table itself, so it stays valid while
// the program runs and nobody has to free it. Don't call this while another file's globals are
// being initialized, as the table may not be filled yet.
const Edition* findEdition(const std::string& product) {
  for (const Edition& edition : kEditions)
    if (edition.product == product) return &edition;
  return nullptr;
}

// Reads the names from the table, in its order, so a new row appears here by itself.
std::string editionNames() {
  std::vector<std::string> names;
  for (const Edition& edition : kEditions) names.push_back(edition.product);
  return join(names, ", ");
}
