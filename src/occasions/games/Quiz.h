// The quiz: a set of twenty questions a day, each with three answers. The server picks them, judges and ranks; the
// client's own table gives the words, and marks the right answer for a moment after each tap.
#pragma once
#include "core/BaseModel.h"
#include "core/Http.h"
#include "engine/Button.h"
#include "ui/BaseDialog.h"
#include "ui/Countdown.h"

namespace games {

struct QuizModel : BaseModel {
  enum Status { NotStarted = 100, Answering = 200, Finished = 300 };
  void initquiz(const Value& info);
  void updateQuizData(const Value& reply);
  void updateQuiz(const Value& quiz);  // takes the `quiz` of a claim's reply; fields that it lacks stay as they are
  const Value& question() const;       // the present question's row of the table `quiz`; empty if there is no question

  int64_t quizEndTime = 0;                           // when the whole event ends
  int64_t quizCurBeginTime = 0, quizCurEndTime = 0;  // when today's questions begin and end
  int64_t quizStatus = 0, quizTitleId = 0, quizTotal = 0, quizCorrectNum = 0, quizCurScore = 0, quizRank = 0;
  Value quizRankList, quizAward;
};

namespace QuizService {
void start(Answer answer);
void answer(int64_t titleId, int button, Answer answer);
}  // namespace QuizService

class QuizView : public BaseView {
 public:
  QuizView();
  void onExitStart() override;  // sends the marked answer of a player who leaves before it was sent

 private:
  void refresh() override;
  void showRanking();
  void showQuestion();

  void start();
  void answerWith(int number);
  void send();  // sends the marked answer, if there is one
  void hearRefusal();
  void unlock();
  Button& answerBtn(int number) { return InjectView<Button>("AnswerBtn" + std::to_string(number)); }

  Countdown timeLeft_{InjectView<Label>("Time"), NumberUtil::AllInWords};
  bool isLocked_ = false;  // from a tap until its request has ended
  int marked_ = 0;         // the answer that waits to be sent
};

}  // namespace games
