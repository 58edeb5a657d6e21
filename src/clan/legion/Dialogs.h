// Dialogs that ask before a clan is left, dissolved, handed over and the like, and the one in which its leaders decide
// about a member.
#pragma once
#include "legion/LegionEntity.h"
#include "ui/BaseDialog.h"

namespace legion {

class TipsDialog : public BaseDialog {
 public:
  using Callback = std::function<void()>;
  static void askToLeave();
  static void askToDismiss();  // asks twice
  static void editNotice(Callback onChanged);
  static void askToHandOver(const std::string& member, Callback onConfirmed);
  static void askToChallenge(const std::string& post, Callback onConfirmed);

  using Right = std::function<bool(int64_t post)>;
  TipsDialog(Right right, const char* titleUrl, float extraHeight);
  void refresh() override;  // closes the dialog when the player has lost the post for it

 private:
  static TipsDialog& open(Right right, const char* titleUrl = "legion/res/basic/caozuotishi.png",
                          float extraHeight = 0);
  void warnAboutClan(const std::string& question, const std::string& consequence);
  void ask(std::initializer_list<std::pair<std::string, Color>> runs, Callback onConfirmed);

  const Right right_;
};

class TransferDialog : public BaseDialog {
 public:
  TransferDialog(const LegionUserEntity& member, std::function<void()> updateJob);
  void refresh() override;

 private:
  enum Choice { Nothing = -1, Kick, Deputy, ChiefOfStaff, HandOver, kChoices };
  void select(int choice);
  void confirm();
  void changeJob(const char* job);
  void finish(const std::string& news);

  const LegionUserEntity member_;
  const int64_t ownPost_;
  const std::function<void()> updateJob_;
  int selectIdx_ = Nothing;  // so that a hasty tap on "Confirm" does no harm
};

}  // namespace legion
