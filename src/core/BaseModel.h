// Models hold what the game knows of the player, one for each feature. Ask for one by its type: model<GarageModel>().
//
// A BaseModel lives as long as a login: each login begins with new ones, so nothing of the former commander can
// survive. What belongs to the device or to this run of the program is a LaunchModel and outlasts all logins. A
// CommanderModel outlasts them, too, but each commander has his own: it holds what he would miss if he had to log in
// again, such as a letter that he has begun.
#pragma once
#include <memory>
#include <string>
#include <type_traits>
#include <typeindex>
#include <unordered_map>

#include "base/Life.h"

class LaunchModel {
 public:
  virtual ~LaunchModel() = default;
  Life& life() { return life_; }

 private:
  Life life_;
};

class BaseModel : public LaunchModel {};
class CommanderModel : public LaunchModel {};

class Models {
 public:
  template <class T>
  T& get() {
    auto& model = models_[typeid(T)];
    if (!model) model = std::make_unique<T>();  // a model's constructor may ask for other models
    return static_cast<T&>(*model);
  }

 private:
  std::unordered_map<std::type_index, std::unique_ptr<LaunchModel>> models_;
};

// One commander's visit to one game server.
struct Login {
  Life life;              // ends with the session, and so do the polls and requests that it owns
  std::string cid, sign;  // the login's tokens, sent with every request; empty while nobody is logged in
  std::string commander;  // who has logged in: the game server, and his id there
  Models models;          // screens that are still open may read them until the next login
};

Login& login();  // the latest login; an empty one before the first
bool isLoggedIn();
// Ends the former login, with all its models.
void startLogin(const std::string& cid, const std::string& sign, const std::string& commander = "");
void endLogin();  // the session is over, and its polls stop

Models& launchModels();
Models& commanderModels();  // those of the latest login's commander

template <class T>
T& model() {
  if constexpr (std::is_base_of_v<BaseModel, T>) {
    return login().models.get<T>();
  } else if constexpr (std::is_base_of_v<CommanderModel, T>) {
    return commanderModels().get<T>();
  } else {
    return launchModels().get<T>();
  }
}
