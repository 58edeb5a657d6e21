/*
 * Plays the day's quiz against the server. Starting and answering go out as the same request, and
 * its reply replaces the state in QuizModel, from which refresh() draws the screen. A tapped
 * answer is first marked from the client's table, rests in marked_ for half a second and is then
 * sent; leaving the screen sends it at once. isLocked_ holds off further taps until unlock().
 */
#include "games/Quiz.h"

#include <algorithm>
#include <functional>

#include "award/AwardCommand.h"
#include "core/Config.h"
#include "core/EventUtil.h"
#include "core/NodeUtil.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "events/OperatingActivities.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "ui/DialogStyle.h"
#include "ui/Hint.h"
#include "ui/ViewStyle1.h"

namespace games {
using events::OperatingActivitiesModel;

namespace {
constexpr TextId kTooLate = 90021_text, kTooEarly = 90022_text, kRight = 90023_text, kWrong = 90024_text,
                 kNoQuestion = 90025_text, kNotInTop = 90026_text, kInvitation = 90027_text, kWellDone = 90028_text,
                 kQuestionsLeft = 90037_text, kQuestionNumber = 90038_text;
constexpr int kQuestions = 20, kAnswers = 3, kTop = 10;
constexpr float kMarkSeconds = 0.5f, kNameRoom = 210;
constexpr char kPlain[] = "quiz/res/6.png", kRightMark[] = "quiz/res/7.png", kWrongMark[] = "quiz/res/8.png";

// One name does three jobs: the table column with the answer's words, the value compared with
// `correct`, and the `answerid` sent to the server.
std::string answerField(int number) { return "answer" + std::to_string(number); }

void getStartQuiz(const Value& p, Answer answer) {
  const auto take = [](const Value& reply) {
    model<QuizModel>().updateQuizData(reply);
    award::AwardCommand::add(reply["award"]);
  };
  Http::send("Activity.quiz", p, take, std::move(answer), {.showLoading = false, .essentials = {"userinfo"}});
}

struct ShowAward : BaseDialog {
  ShowAward() : BaseDialog("quiz/ui/ShowAward") {
    addView<DialogStyle5>({.size = {500, 320}});
    const auto& quiz = model<QuizModel>();
    double silverForLevel = 0;
    // The award's silver counts per level of the commander: an amount of 50 at level 30 shows
    // 1500. Without silver the text shows 0.
    for (const Value& award : quiz.quizAward.items())
      if (award["type"].whole() == AwardType::SILVER) silverForLevel = award["num"].number();
    InjectView<Label>("Text1").setText(std::to_string(quiz.quizCorrectNum));
    InjectView<Label>("Text2").setText(std::to_string(quiz.quizCurScore));
    InjectView<Label>("Text3").setText(numberText(silverForLevel * double(player::commander().level)));
    OnClick("Button_1", [this] {
      EventUtil::dispatch(EventUtil::USER_RESOURCE_DATA_UPDATE);
      dismiss();
    });
  }
};
}  // namespace

void QuizModel::initquiz(const Value& info) {
  updateQuizData(info);
  quizEndTime = info["activity_endtime"].whole();
  // Cleared last, since updateQuizData() has just filled it from the event's own record.
  quizAward = {};
}

// Fields of `userinfo` are replaced without regard to the old ones, while the two times keep their
// value if absent. quizAward is replaced each time too, so it belongs to the latest reply alone;
// send() relies on that when it decides whether to show an award.
void QuizModel::updateQuizData(const Value& reply) {
  const Value& own = reply["userinfo"];
  quizStatus = own["status"].whole();
  quizTotal = std::clamp<int64_t>(own["total"].whole(), 0, kQuestions);
  quizCorrectNum = own["correct_num"].whole();
  quizCurScore = own["score"].whole();
  quizRank = own["rank"].whole();
  // The reply may bring the times of another day: the screen may have stayed open overnight.
  quizCurBeginTime = reply["starttime"].whole(quizCurBeginTime);
  quizCurEndTime = reply["endtime"].whole(quizCurEndTime);
  quizTitleId = reply["titleid"].whole();
  quizRankList = reply["rank_list"];
  quizAward = reply["award"];
}

// Question, count and award stay untouched, so a claim made during the quiz doesn't disturb the
// present question.
void QuizModel::updateQuiz(const Value& quiz) {
  const Value& own = quiz["userinfo"];
  quizStatus = own["status"].whole(quizStatus);
  quizCurScore = own["score"].whole(quizCurScore);
  quizRank = own["rank"].whole(quizRank);
  if (quiz["rank_list"].exists()) quizRankList = quiz["rank_list"];
}

const Value& QuizModel::question() const { return config("quiz")[quizTitleId]; }

void QuizService::start(Answer answer) {
  getStartQuiz(Value::record({{"status", int(QuizModel::NotStarted)}}), std::move(answer));
}

void QuizService::answer(int64_t titleId, int button, Answer answer) {
  getStartQuiz(
      Value::record({{"status", int(QuizModel::Answering)}, {"titleid", titleId}, {"answerid", answerField(button)}}),
      std::move(answer));
}

QuizView::QuizView() : BaseView("quiz/ui/MainDialog") {
  addView<ViewStyle1>({.titleUrl = "Resources/common/title/zhishijingsai.png", .onExit = [this] { dismiss(); }});
  OnClick(
      "Button_3", [this] { start(); }, kFirmTap);
  for (int number = 1; number <= kAnswers; ++number)
    OnClick(
        answerBtn(number), [this, number] { answerWith(number); }, kFirmTap);
  InjectView<Label>("Des_0").setText(text(kWellDone));
  refresh();
}

void QuizView::refresh() {
  const auto& quiz = model<QuizModel>();
  const auto show = [this](std::initializer_list<const char*> names, bool isShown) {
    for (const char* name : names) InjectView(name).setVisible(isShown);
  };
  // A status outside the three known ones, such as the initial 0, shows the invitation without the
  // start button.
  const bool isAnswering = quiz.quizStatus == QuizModel::Answering, isFinished = quiz.quizStatus == QuizModel::Finished;
  show({"startTitle", "Button_3"}, quiz.quizStatus == QuizModel::NotStarted);
  show({"TipNum", "LeftNum", "AnswerBtn1", "AnswerBtn2", "AnswerBtn3"}, isAnswering);
  show({"endTitle", "endSprite", "Des_0"}, isFinished);
  show({"Des"}, !isFinished);
  show({"bottomDes"}, !isAnswering);
  isAnswering ? showQuestion() : InjectView<Label>("Des").setText(text(kInvitation));
  showRanking();
  timeLeft_.runUntil(quiz.quizEndTime);
}

void QuizView::showRanking() {
  const auto& quiz = model<QuizModel>();
  std::vector<Value> rows(quiz.quizRankList.items().begin(), quiz.quizRankList.items().end());
  // The server sends the ranking as a list, or as a record, whose fields may stand in any order.
  for (const auto& [place, row] : quiz.quizRankList.fields()) rows.push_back(row);
  // Highest score first. Equal scores keep the order in which they came: 90, 100, 90 becomes 100,
  // first 90, second 90.
  std::ranges::stable_sort(rows, std::greater(), [](const Value& row) { return row["score"].number(); });
  InjectView("bg2").setVisible(!rows.empty());
  // Ten fixed cells are filled or hidden: with 3 rows, cells 4 to 10 vanish. Rows beyond the tenth
  // aren't shown.
  for (size_t index = 0; index < kTop; ++index) {
    const std::string place = std::to_string(index + 1);
    InjectView("cell" + place).setVisible(index < rows.size());
    if (index >= rows.size()) continue;
    Label& name = InjectView<Label>("Name" + place);
    name.setText(rows[index]["nickname"].text());
    NodeUtil::shrinkToFit(name, kNameRoom);
    InjectView<Label>("Score" + place).setText(rows[index]["score"].text());
  }
  const bool isInTop = quiz.quizRank >= 1 && quiz.quizRank <= kTop;
  InjectView<Label>("score").setText(std::to_string(quiz.quizCurScore));
  InjectView<Label>("rank").setText(isInTop ? std::to_string(quiz.quizRank) : text(kNotInTop));
}

void QuizView::showQuestion() {
  const auto& quiz = model<QuizModel>();
  const Value& question = quiz.question();
  // quizTotal counts the answered questions: with 4 of them done, this is question 5 and 15 are
  // left.
  InjectView<Label>("TipNum").setText(text(kQuestionNumber, quiz.quizTotal + 1));
  InjectView<Label>("LeftNum").setText(text(kQuestionsLeft) + std::to_string(kQuestions - quiz.quizTotal - 1));
  InjectView<Label>("Des").setText(question.exists() ? tableText(question, "question") : text(kNoQuestion));
  for (int number = 1; number <= kAnswers; ++number)
    InjectView<Label>(answerField(number)).setText(question.exists() ? tableText(question, answerField(number)) : "");
}

void QuizView::start() {
  // std::exchange sets the lock and tells whether it was already set, so a second tap sends
  // nothing.
  if (std::exchange(isLocked_, true)) return;
  const auto started = [this](const Value&) {
    unlock();
    refresh();
    const auto& quiz = model<QuizModel>();
    // The request went through but the quiz didn't begin. The reply may have brought new times for
    // the day, and the begin time tells which hint fits.
    if (quiz.quizStatus == QuizModel::NotStarted)
      hint(text(serverTime() < quiz.quizCurBeginTime ? kTooEarly : kTooLate));
  };
  const auto failed = [this] { unlock(); };
  QuizService::start({life(), started, [this](const Value&) { hearRefusal(); }, failed});
}

void QuizView::answerWith(int number) {
  const auto& quiz = model<QuizModel>();
  // Comes before the lock, since returning after it would leave the screen locked with no request
  // to release it.
  if (!quiz.question().exists()) return hint(text(kNoQuestion));
  if (std::exchange(isLocked_, true)) return;
  const std::string correct = quiz.question()["correct"].text();
  // If answer 2 is correct and 3 was tapped, 2 gets the right mark, 3 the wrong one and 1 stays
  // plain.
  for (int each = 1; each <= kAnswers; ++each)
    answerBtn(each).setPicture(answerField(each) == correct ? kRightMark : each == number ? kWrongMark : kPlain);
  const bool isRight = answerField(number) == correct;
  Node& header = InjectView("judgement");  // "right" or "wrong" stands here, clear of the question
  hint().show(TextToast{.text = text(isRight ? kRight : kWrong)}, kMarkSeconds, header.toStage({}));
  // Both motions end where they began: the shake adds up to -10 + 20 - 10 = 0.
  answerBtn(number).run(isRight ? Sequence(ScaleTo(0.08f, 1.05f), ScaleTo(0.12f, 1))
                                : Sequence(MoveBy(0.05f, {-10, 0}), MoveBy(0.1f, {20, 0}), MoveBy(0.05f, {-10, 0})));
  // Set before the wait, so that onExitStart() finds the answer if the player leaves during it.
  marked_ = number;
  node().run(Sequence(Wait(kMarkSeconds), Call([this] { send(); })));
}

void QuizView::onExitStart() { send(); }

void QuizView::send() {
  // Both the delayed call and onExitStart() come here. The exchange below sets marked_ to 0, so
  // whichever comes second sends nothing.
  if (!marked_) return;
  // The request below is tied to the login and can outlive the screen. Whatever touches the screen
  // therefore runs through guarded().
  const std::function<void()> unlocked = guarded(life(), [this] {
    unlock();
    refresh();
  });
  // The player is shown his award even if he leaves the quiz before the answer comes.
  const auto answered = [unlocked](const Value&) {
    unlocked();
    if (model<QuizModel>().quizAward.size() > 0) showDialog<ShowAward>();
  };
  const std::function<void()> refused = guarded(life(), [this] { hearRefusal(); });
  QuizService::answer(model<QuizModel>().quizTitleId, std::exchange(marked_, 0),
                      {login().life, answered, [refused](const Value&) { refused(); }, unlocked});
}

// The server has refused: the event may have ended.
void QuizView::hearRefusal() {
  unlock();
  refresh();
  model<OperatingActivitiesModel>().noteRefusal(life().watch(), [this] { dismiss(); });
}

void QuizView::unlock() {
  isLocked_ = false;
  // The marks are wiped along with the lock; otherwise they would stand on the next question's
  // answers.
  for (int number = 1; number <= kAnswers; ++number) answerBtn(number).setPicture(kPlain);
}

}  // namespace games
