/*
 * Shows the comments on one kind of tank from CommentModel and sends the player's likes and words
 * through AchievementService. The list is sorted once on opening; later pages join its end, so the
 * index of a row keeps pointing to the same comment while the dialog is open. Answers are tied to
 * life(), since they use the dialog.
 */
#include "achievement/CommentDialog.h"

#include "account/LoginModel.h"
#include "achievement/AchievementService.h"
#include "achievement/CommentModel.h"
#include "core/NodeUtil.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "ui/DialogStyle.h"

namespace achievement {

namespace {
constexpr TextId kPlaceholder = 1010_text, kWriteFirst = 1011_text, kDatePattern = 1012_text;
constexpr int kTopComments = 3;

struct CommentItem : BaseView {
  CommentItem() : BaseView("view/achievement/CommentItem") {}

  void setData(const CommentEntity& comment, int index, std::function<void()> onNice) {
    // The pointer is null for an unknown server, and the label then stays empty.
    const auto* district = model<account::LoginModel>().getDistrictById(comment.sec);
    InjectView<Label>("Service").setText(district ? district->name + " " + district->s_name : "");
    InjectView<Label>("Name").setText(comment.nickname);
    NodeUtil::shrinkToFit(InjectView("Name"), 220);
    // Goes by place, not by the number of likes: rows 0, 1 and 2 have the mark, even if a later
    // page brings a comment with more likes.
    InjectView("Good").setVisible(index < kTopComments);
    InjectView<Label>("Content").setText(comment.comment);
    InjectView<Label>("Nice_num").setText(std::to_string(comment.niceNum));
    InjectView<Label>("Time").setText(localTime(comment.time, text(kDatePattern)));
    OnClick("Button_nice", std::move(onNice), kFirmTap);
  }
};
}  // namespace

CommentDialog::CommentDialog(int64_t tankId) : BaseDialog("view/achievement/CommentDialog"), tankId_(tankId) {
  addView<DialogStyle1>({.size = {875, 540},
                         .titleUrl = "Resources/common/title/zhanchejianshang.png",
                         .onClose = [this] { dismiss(); }});
  input.setPlaceholder(text(kPlaceholder), {.size = 25, .color = {143, 138, 132}});
  OnClick(
      "Btn_comment", [this] { send(); }, kFirmTap);

  model<CommentModel>().sort(tankId);  // comments are sorted only here, so that no row moves while the player reads
  // Returns the model's own list, so that `count` grows as soon as a page has been added.
  const auto comments = [tankId]() -> auto& { return model<CommentModel>().commentList(tankId); };
  refresh();
  list.show({.count = [=] { return int(comments().size()); },
             .size = {810, 105},
             .make = create<CommentItem>,
             .fill =
                 [=, this](Node& row, int index) {
                   viewOf<CommentItem>(row).setData(comments()[index], index, [=, this] { like(index); });
                 }});
  // Fetches the next page at the end of the list. If that fails, the next scroll asks again.
  list.onScrollEnd = [=, this] {
    // Asks for the row of the last comment: with 20 comments, that is index 19.
    if (list.row(int(comments().size()) - 1)) turnPage();
  };
}

void CommentDialog::refresh() {
  InjectView("nobody").setVisible(model<CommentModel>().commentList(tankId_).empty());
  list.reload();
}

// While a request is under way, paging_ stops scrolling from asking for the same page again. The
// model keeps one page number for all tanks, so the page fetched last must be one of this tank's.
void CommentDialog::turnPage() {
  const auto& comments = model<CommentModel>();
  if (paging_ || !comments.hasNextPage()) return;
  AchievementService::getCommentList(tankId_, comments.nextPage(),
                                     paging_.until({life(), [this](const Value&) { refresh(); }}));
}

// addNice() raises the number in the model; here only the one row is drawn again.
void CommentDialog::like(int index) {
  AchievementService::addNice(tankId_, model<CommentModel>().commentList(tankId_).at(index).id,
                              {life(), [this, index](const Value&) { list.reload(index); }});
}

void CommentDialog::send() {
  if (input.text().empty()) return hint(text(kWriteFirst));
  const auto sent = [this](const Value&) {
    // Cleared in the answer and not on sending, so the words stay in the box until then.
    input.setText("");
    InjectView("nobody").setVisible(false);  // the comment itself is listed when the dialog is opened again
  };
  AchievementService::addComment(tankId_, input.text(), {life(), sent});
}

}  // namespace achievement
