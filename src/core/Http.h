// Requests to the game server. A service sends an act, or asks a question, and says how the model takes the reply:
//
//   void GarageService::lineup(const Value& change, Answer answer) {
//     Http::send("formation.lineup", change,
//                [](const Value& reply) { model<GarageModel>().updateFormation(reply["formation"]); }, answer);
//   }
//   void ArenaService::getList(Answer answer) {
//     Http::ask("arena.getList", {}, [](const Value& reply) { model<ArenaModel>().init(reply); }, answer);
//   }
//
// A question changes nothing on the server, so it may be repeated: when no answer came, and when there is a doubt,
// which means that what the client holds of the player may be out of date (ui/Renewal.h). An act changes something and
// is sent once. If its answer is lost or a refusal, that raises a doubt. So does a question's lost answer, for any
// answer may bring news besides, and the server doesn't tell them twice.
//
// On a reply without an error code the common steps run first (ReplySteps.h), then the model's part, then the caller's
// `onSuccess`; so a caller always finds all models up to date, and the models are updated whichever screen has left.
// Errors are shown to the player here: a caller need not pass callbacks for them.
//
// An answer that comes after its login has ended is dropped. The reply of System.login begins the new login before any
// step runs.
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
  // Called when the server refused; the reply has `error_code` and `error_msg`. Also called, with an empty reply, when
  // the server failed or wrote nonsense.
  std::function<void(const Value& reply)> onError;
  // Called when no answer came, or one like 404, or when the act was held back (see trustActs).
  std::function<void()> ioError;
};

namespace Http {

enum Method { POST, GET };

struct Options {
  bool showLoading = true;                   // the spinner is shown until the request ends
  double timeLimit = 20;                     // seconds
  std::vector<std::string> essentials = {};  // fields without which a reply is garbled, and nothing of it is taken
  bool isSilent = false;                     // the player isn't told when the request fails
  // Whether the renewal repeats the question. Not if it asks for a list's further pages, or for a fight to watch.
  bool isRepeated = true;
  bool isShared = false;  // other players change the answer, so it is fetched every 10 s for open screens
  Value envelope = {};    // further fields beside `p`; a `cid` or `sign` here replaces the login's
  Method method = POST;   // a GET only opens the address; method, `p` and envelope aren't sent
};

// `p` are the method's parameters; for an empty Value no `p` is sent at all. `modelPart` takes the reply into the
// model; it may be empty, too.
void send(const std::string& method, const Value& p, std::function<void(const Value& reply)> modelPart,
          Answer answer = {}, Options options = {});

// Sends a question: a request that changes nothing on the server.
void ask(const std::string& method, const Value& p, std::function<void(const Value& reply)> modelPart,
         Answer answer = {}, Options options = {});

// --- For the renewal

// The event that tells of a doubt: what the client holds may differ from what the server holds. It carries a Reason.
inline constexpr char DOUBT[] = "doubt";
// LostAnswer: also after a return from the background or a sleep of the device. Outdated: anything else that shows the
// client's state to be old, such as a refusal, a new day, or two acts that were under way at once. HeldAct: an act
// wasn't sent, see trustActs.
enum Reason { LostAnswer, Outdated, HeldAct };

struct Traffic {
  int underWay = 0;
  int64_t sent = 0;  // requests since the login
  int64_t news = 0;  // answers to questions, except those that repeat the former answer
};
Traffic traffic();

// Asks once more what the open screens have asked, the latest question of each method, and lets the models take the
// answers. At the end `done` hears whether all questions were answered. `Shared` repeats only those marked `isShared`.
enum Questions { All, Shared };
void repeatQuestions(Questions which, std::function<void(bool isAnswered)> done);
void forgetQuestions();  // called when no screen is open any more

// Whether the client's latest answer to the question `method` still holds. After a renewal it does only if the renewal
// has repeated the question.
bool isCurrent(const std::string& method);

// Ends the ban on acts whose answer was lost. Such an act may have been done, so until the state is renewed no other of
// its kind is sent: the player might pay twice, or swap back two tanks that he still sees in their old places.
void trustActs();
void allowActs();  // lets such acts be sent before a renewal, too: where none is possible, only a second try leads on

// The address to which requests go now, by the settings of `dru` and the client's version.
std::string url();
// The game server's address with this host. It also names the version of the server that is to answer: `branch`, or if
// that is empty, the one that belongs to this build.
std::string urlOf(const std::string& host, const std::string& branch = "");

// Calls `handler` for refusals with this code, even of silent requests, instead of showing their `error_msg`. The
// caller's onError is called afterwards.
void onErrorCode(int code, std::function<void(const Value& reply)> handler);

}  // namespace Http
