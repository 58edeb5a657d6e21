// The quiz: one set of questions a day, to be begun within the quiz's hours. Its ranking begins anew each day.
#include <vector>

#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/games/Games.h"

namespace games {
using namespace events;

namespace {
// These numbers go both ways: the client gets them as its status, and sends NotStarted to begin a
// set and Answering with each answer.
enum QuizStatus { NotStarted = 100, Answering = 200, Finished = 300 };
constexpr int64_t kQuestions = 20, kPointsForRight = 10, kQuizFrom = 8 * kHour, kQuizUntil = 23 * kHour;
constexpr int64_t kSilverForSet = 200, kSilverForRight = 50;  // for each of the commander's levels
constexpr size_t kTop = 10;

int64_t rightAnswersOf(const Commander& commander) { return commander.today("right answers"); }
// The number of answers given is also the index of the present question: after 3 answers it is
// index 3, the fourth question. After the last answer nothing lies at the index, which is how
// quizStatus knows that the set is finished.
Value questionOf(const Commander& commander) { return commander["today"]["questions"][commander.today("answers")]; }

int quizStatus(const Commander& commander) {
  if (!commander["today"]["questions"].exists()) return NotStarted;
  return questionOf(commander).exists() ? Answering : Finished;
}
// The hours bind only the start. Answers aren't checked against them, so a set begun at 22:59 can
// be continued after 23:00.
bool mayStart(const Commander& commander) {
  const int64_t now = secondOfDay(worldTime());
  return quizStatus(commander) == NotStarted && now >= kQuizFrom && now < kQuizUntil;
}

Value quizOf(Game& game, const Commander& commander) {
  Value quiz = Value::record({{"starttime", timeOn(today(), kQuizFrom)},
                              {"endtime", timeOn(today(), kQuizUntil)},
                              {"rank_list", Value::list()},
                              {"userinfo", Value::record({{"status", quizStatus(commander)},
                                                          {"total", commander.today("answers")},
                                                          {"correct_num", rightAnswersOf(commander)},
                                                          {"score", rightAnswersOf(commander) * kPointsForRight}})}});
  if (questionOf(commander).exists()) quiz["titleid"] = questionOf(commander);
  // Before the quiz opens nobody can have points, so the computer's commanders get none either.
  // Afterwards their best has 18 right answers, shown as 180 points.
  const int64_t best = secondOfDay(worldTime()) < kQuizFrom ? 0 : kQuestions - 2;
  // The loop goes on past the ten places that are listed, because the viewer's own place may lie
  // further down. If he isn't in the ranking, `rank` is left out.
  for (size_t place = 0; const Standing& one : standings(game, commander, best, rightAnswersOf)) {
    if (++place <= kTop)
      quiz["rank_list"].add(Value::record({{"nickname", one.name}, {"score", one.score * kPointsForRight}}));
    if (one.id == commander.id()) quiz["userinfo"]["rank"] = place;
  }
  return quiz;
}

// Each drawn id is taken out of the list, so no question comes twice in a set. The table must
// therefore have at least kQuestions rows.
void drawQuestions(Commander& commander) {
  std::vector<int64_t> ids;
  for (const auto& [id, row] : table("quiz").fields()) ids.push_back(row["id"].whole());
  for (int64_t count = 0; count < kQuestions; ++count) {
    const auto drawn = ids.begin() + commander.draw(int64_t(ids.size()));
    commander["today"]["questions"].add(*drawn);
    ids.erase(drawn);
  }
}

// A player who starts out of hours, or answers another question than the present one, is only told how things stand.
Value playQuiz(Game& game, Commander& commander, const Value& p) {
  // `question` is read before a set is drawn and is 0 if there is none, so no row of the table may
  // have the id 0.
  const int64_t asked = p["status"].whole(), question = questionOf(commander).whole();
  if (asked == NotStarted && mayStart(commander)) drawQuestions(commander);
  // A request sent twice fails here the second time, since the present question has moved on, and
  // so doesn't use up the next one.
  if (asked != Answering || question == 0 || p["titleid"].whole() != question) return quizOf(game, commander);
  // From here on questionOf gives the next question. The answer is checked against `question`,
  // which still holds the id of the one just answered.
  commander.countToday("answers");
  if (p["answerid"] == table("quiz")[question]["correct"]) commander.countToday("right answers");
  Value reply = quizOf(game, commander);
  // This is reached as Finished only with the last answer: later calls find no question and return
  // above, so the award is paid once. With 15 right answers it is 200 + 15 * 50 = 950 silver for
  // each level.
  if (quizStatus(commander) == Finished)
    reply["award"] =
        commander.receive(AwardType::SILVER, 1, kSilverForSet + kSilverForRight * rightAnswersOf(commander));
  return reply;
}
}  // namespace

void addQuiz(Game& game) {
  const auto mark = [](Commander& commander, const Run&) {
    return redIf(mayStart(commander) || quizStatus(commander) == Answering);
  };
  const auto info = [&game](Commander& commander, const Run& run) {
    Value quiz = quizOf(game, commander);
    // The end of the whole run, whereas `endtime` from quizOf is the hour at which today's quiz
    // closes.
    quiz["activity_endtime"] = run.end;
    return quiz;
  };
  onEvent(game, ModuleType::QUIZ, {.season = {.days = 5, .every = 14}, .mark = mark, .info = info});
  onEventMethod(game, ModuleType::QUIZ, "Activity.quiz",
                [&game](Commander& commander, const Value& p) { return playQuiz(game, commander, p); });
}

}  // namespace games
