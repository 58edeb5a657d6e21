// What differs between the editions of the game in the world outside: servers, modules, pages. Edition.cpp has a row
// for each; `dru` holds the settings of the one that runs, such as dru.SERVER_DOMAIN.
#pragma once
#include <string>

struct Edition {
  std::string product = "release";
  bool isDevelop() const { return product == "develop" || product == "local"; }  // only the game's developers play it

  // The game server's address, scheme://domain:port/path. The path ends with the `?` of the query.
  std::string SERVER_SCHEME = "http", SERVER_DOMAIN, SERVER_PORT = "80", SERVER_PATH = "game?";
  // The HTTP-DNS service that is asked for the domain's address, and our account there. Without a host nobody is asked.
  struct HttpDns {
    std::string host, account, key;
  } httpDns;
  std::string ACCOUNT_PLATFORM = "https://account.torvi.example";

  // Where the packages of downloadable modules lie. Most editions that are sold have a path of their own there, and a
  // service that knows the newest versions.
  std::string MODULE_HOST = "https://develop.torvi.example", MODULE_PATH, MODULE_CHECK_HOST;

  std::string FAN_PAGE = "http://fans.torvi.example";  // where the game's players meet on the web
  // The game's page in the store of each kind of phone.
  std::string APP_STORE_PAGE = "https://apps.example/app/id1170330021";
  std::string PLAY_STORE_PAGE = "https://play.example/store/apps/details?id=com.torvilabs.tank";
  // Where a client that is too old finds its newest version. Clients whose version has two parts, like 1.01, are
  // another app there, `earlyId`.
  struct AppStore {
    std::string host, id, earlyId;
  } appStore;
};

const Edition* findEdition(const std::string& product);  // null for a name that no edition has
std::string editionNames();                              // "release, lumo ..."
