// The one road to the game server. A service sends an act, or asks a question, and says who takes part in the answer:
//
//   void GarageService::lineup(const Value& change, Answer answer) {
//     Http::send("formation.lineup", change,
//                [](const Value& reply) { model<GarageModel>().updateFormation(reply["formation"]); }, answer);
//   }
//   void ArenaService::getList(Answer answer) {
//     Http::ask("arena.getList", {}, [](const Value& reply) { model<ArenaModel>().init(reply); }, answer);
//   }
//
// A question changes nothing on the server, so it may be repeated: when no answer came, and when the client's picture
// has become doubtful (ui/Renewal.h). An act is sent once. If its answer is lost or a refusal, that raises a doubt. So
// does a question's lost answer, for any answer may bring news besides, and the server doesn't tell them twice.
//
// On a reply without an error code the common steps run first (ReplySteps.h), then the model's part, then the caller's
// `onSuccess`; so a caller always finds all models up to date, and the models are updated whichever screen has left.
// Everything else is shown to the player here: a caller need not pass callbacks for what went wrong.
//
// An answer to a login that has ended is dropped. The reply of System.login begins a new one before any step runs.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Life.h"
#include "base/Value.h"

// What a caller wants to hear, for as long as `owner` lives. At most one of the callbacks runs.
struct Answer {
  Answer() = default;
  Answer(const Life& owner, std::function<void(const Value& reply)> onSuccess,
         std::function<void(const Value& reply)> onError = {}, std::function<void()> ioError = {})
      : owner(owner.watch()),
        onSuccess(std::move(onSuccess)),
        onError(std::move(onError)),
        ioError(std::move(ioError)) {}

  Life::Watch owner;
  std::function<void(const Value& reply)> onSuccess;
  // The server refused (`error_code`, `error_msg`), or it failed or wrote nonsense: then the reply is empty.
  std::function<void(const Value& reply)> onError;
  std::function<void()> ioError;  // no answer came
};

namespace Http {

enum Method { POST, GET };

struct Options {
  bool showLoading = true;                   // the spinner
  double timeLimit = 20;                     // seconds
  std::vector<std::string> essentials = {};  // fields without which a reply is garbled, and nothing of it is taken
  bool isSilent = false;                     // the player isn't told when it fails
  bool isRepeated = true;                    // whether the renewal repeats a question; off for further pages
  bool isShared = false;                     // others change its answer, so open screens ask it every 10 s
  Value envelope = {};                       // further fields beside `p`; `cid` and `sign` stand in for the login's
  Method method = POST;                      // a GET asks the address alone, and sends nothing
};

// `p` are the method's parameters, an empty Value where no `p` is sent at all. The model's part may be nothing.
void send(const std::string& method, const Value& p, std::function<void(const Value& reply)> modelPart,
          Answer answer = {}, Options options = {});

// Sends a question: a request that changes nothing on the server.
void ask(const std::string& method, const Value& p, std::function<void(const Value& reply)> modelPart,
         Answer answer = {}, Options options = {});

// --- For the renewal

// The event that tells of a doubt: what the client holds may differ from what the server holds. It carries a Reason.
inline constexpr char DOUBT[] = "doubt";
enum Reason { LostAnswer, Outdated, HeldAct };  // a refusal, a new day and two acts at once show an outdated picture

struct Traffic {
  int underWay = 0;
  int64_t sent = 0;        // since the login
  int64_t news = 0;        // answers that differed from the former one to the same question
  bool isActLost = false;  // an act's answer is lost, and the act hasn't been done once more
};
Traffic traffic();

// Asks once more what the open screens have asked, the latest question of each method, and lets the models take the
// answers. At the end `done` hears whether all questions were answered.
enum Questions { All, Shared };
void repeatQuestions(Questions which, std::function<void(bool isAnswered)> done);
void forgetQuestions();  // no screen is open any more

// Whether the client's latest answer to the question `method` still holds. After a doubt it does only if the question
// was repeated.
bool isCurrent(const std::string& method);

// Ends the ban on acts whose answer was lost. Such an act may have been done, so until the state is renewed no other of
// its kind is sent: the player might pay twice, or swap back two tanks that he still sees in their old places.
void trustActs();
void allowActs();  // sends such acts all the same: where no renewal is possible, only a second try leads on

// The address to which requests go now, by the settings of `dru` and the client's version.
std::string url();
// The game server's address with this host; without a `branch`, that of this build.
std::string urlOf(const std::string& host, const std::string& branch = "");

// Handles a refusal with this code instead of showing its `error_msg`. The caller's onError is called afterwards.
void onErrorCode(int code, std::function<void(const Value& reply)> handler);

}  // namespace Http
