/*
 * Checks what LoginModel keeps on the device and which server it picks. The tests of saved
 * accounts write through the model or straight into storage, then restart the game, so what they
 * read has come back from storage and not from memory. The server test needs no game: it feeds
 * replies to a fresh model.
 */
#include "account/LoginModel.h"

#include <gtest/gtest.h>

#include "tests/entrance/LoginGame.h"

using namespace account;

namespace {
std::string savedNames() {
  std::string names;
  for (const SavedAccount& account : model<LoginModel>().getUserAccountData()) names += account.username + ' ';
  return names;
}

TEST(SavedAccountsTest, TheLastFiveComeBackLatestFirst) {
  LoginGame game;
  struct Case {
    const char *username, *saved;
  };
  // The cases build on one another. Saving a known name moves it to the front, and the sixth name
  // pushes out `boris`, by then the oldest.
  for (const Case& c : {
           Case{"anna", "anna "},
           Case{"boris", "boris anna "},
           Case{"Anna", "Anna boris anna "},  // another account: capitals count
           Case{"anna", "anna Anna boris "},
           Case{"carl", "carl anna Anna boris "},
           Case{"dora", "dora carl anna Anna boris "},
           Case{"emil", "emil dora carl anna Anna "},
       }) {
    model<LoginModel>().saveAccountData({c.username, std::string("password of ") + c.username});
    game.restart();
    EXPECT_EQ(savedNames(), c.saved);
    const SavedAccount& last = model<LoginModel>().getPlayerInfoEntity().typed;
    EXPECT_EQ(last.username, c.username);
    EXPECT_EQ(last.password, std::string("password of ") + c.username);
  }
  // The same name with a new password replaces the old entry and adds none.
  model<LoginModel>().saveAccountData({"emil", "a new one"});
  game.restart();
  EXPECT_EQ(savedNames(), "emil dora carl anna Anna ");
  EXPECT_EQ(model<LoginModel>().getPlayerInfoEntity().typed.password, "a new one");
}

TEST(SavedAccountsTest, PasswordsLieInProtectedStorageAlone) {
  LoginGame game;
  game.storage.write("torv_username_1", "anna");
  game.storage.write("torv_password_1", "from an early version");
  // A name without a password in either storage is dropped.
  game.storage.write("torv_username_2", "without a password");
  game.storage.write("torv_username_3", "boris");
  game.secrets.write("torv_password_3", "protected");
  game.restart();
  EXPECT_EQ(savedNames(), "anna boris ");
  // The second start must find the first password in protected storage, since the plain copy is
  // gone by then.
  game.restart();
  EXPECT_EQ(savedNames(), "anna boris ");
  EXPECT_FALSE(game.storage.read("torv_password_1").exists());
}

TEST(DistrictTest, TheLastServerIsChosenElseAnOpenOne) {
  struct Case {
    const char *list, *last, *chosen, *withCommander;
  };
  const char* allShut = R"([{"index":1,"full":4},{"index":2,"full":1}])";
  const char* some = R"([{"index":1,"full":4},{"index":"2","full":"1"},{"index":3,"full":2},{"index":4,"full":3}])";
  // The first server in `last` that still exists is chosen, even if a new player would not be sent
  // there. Without one, `some` gives server 3, and `allShut` falls back to the first in the list.
  // An index may be a number or text.
  for (const Case& c : {
           Case{some, "[]", "3", ""},
           Case{some, "[4,1]", "4", "1 4 "},
           Case{some, R"(["1"])", "1", "1 "},
           Case{some, "[99,2]", "2", "2 "},  // the server 99 doesn't exist any more
           Case{some, "[99]", "3", ""},
           Case{allShut, "[]", "1", ""},
           Case{"[]", "[1]", "none", ""},
       }) {
    LoginModel model;
    const Value reply = Value::record({{"list", *Value::parse(c.list)}, {"last", *Value::parse(c.last)}});
    model.initDistrictList(reply);
    const DistrictEntity* chosen = model.getLastDistrictEntity();
    EXPECT_EQ(chosen ? chosen->index.text() : "none", c.chosen) << c.last;
    std::string withCommander;
    for (const DistrictEntity& district : model.getDistricts())
      if (district.hasAccount) withCommander += district.index.text() + ' ';
    EXPECT_EQ(withCommander, c.withCommander) << c.last;
  }
}
}  // namespace
