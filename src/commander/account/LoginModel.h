// Who plays, and where: the account, those saved on this device, and the game servers to choose from. All this outlives
// the login, because the next login needs it.
#pragma once
#include <string>
#include <vector>

#include "account/DistrictEntity.h"
#include "base/Value.h"
#include "core/BaseModel.h"

namespace account {

// How the player has logged in. The servers know these numbers as `is_visitor`.
enum class AccountKind {
  None,     // not yet
  Visitor,  // played from this device only, until a name is bound to it
  Named,    // an account of the platform or of a partner
};

struct SavedAccount {
  std::string username, password;
  bool operator==(const SavedAccount&) const = default;
};

struct PlayerInfoEntity {
  AccountKind kind = AccountKind::None;
  std::string platform_user_id, session_token, nickname;
  SavedAccount typed;  // what the player logs in with at the platform

  bool isVisitor() const { return kind == AccountKind::Visitor; }
};

class LoginModel : public LaunchModel {
 public:
  // --- The account
  void init();  // nobody is logged in yet; the account used last is at hand
  const PlayerInfoEntity& getPlayerInfoEntity() const { return player_; }
  void saveRegisterData(const Value& account);  // platform_user_id, session_token, nickname
  void updateVisitorStatus(AccountKind kind);   // of this login, and remembered for the next start
  void enterPartner(const Value& partner);      // does both of these, with a partner's `uid`, `token` and `username`
  AccountKind lastKind() const;                 // as remembered
  bool wasPartnerLast() const;                  // whether the account used last was a partner's
  bool hasVisitor() const;                      // one has played on this device, and has taken no name since
  void forgetVisitor();

  // --- Accounts saved on this device: at most five, the last used first
  const std::vector<SavedAccount>& getUserAccountData() const { return saved_; }
  void saveAccountData(const SavedAccount& account);  // makes it the present one, too

  // --- Servers
  void initDistrictList(const Value& reply);  // of system.getServer
  const std::vector<DistrictEntity>& getDistricts() const { return districts_; }
  const DistrictEntity* getDistrictById(const std::string& index) const;  // nothing for an unknown one
  const DistrictEntity* getLastDistrictEntity() const { return getDistrictById(chosen_); }
  void setLastDistrictIdx(const std::string& index) { chosen_ = index; }

  // Whether the commander has already had the reward for binding a visitor's account.
  bool hasBindAward = false;

 private:
  PlayerInfoEntity player_;
  std::vector<SavedAccount> saved_;
  std::vector<DistrictEntity> districts_;
  std::string chosen_;
};

// The id by which the servers know this device. The native side makes it when the game first starts.
std::string deviceId();

}  // namespace account
