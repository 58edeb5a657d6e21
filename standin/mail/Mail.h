// Mail for a commander, whether he is logged in or not. The attachment becomes his when he collects it.
//
//   mail::send(game, commander, mail::Occasion::ArenaRank, rank, row["award"]);
#pragma once
#include <string>
#include <string_view>

#include "standin/Game.h"

namespace mail {

inline constexpr std::string_view kCollected = "collected an attachment";  // a deed

// Each occasion's number is the code of its letter's title in the table langmail. The text stands at the next code, and
// has one placeholder:
enum class Occasion {
  ArenaRank = 6000,         // his rank
  WorldBossRank = 6006,     // his rank
  ClanBossRank = 6008,      // his rank
  ClanWarRank = 6010,       // his clan's rank
  CrossServerRank = 6012,   // his rank
  GreatestRaceRank = 6014,  // his rank
  EventRank = 6016,         // his rank
  RemovedFromClan = 6018,   // the clan's name
  ClanDismissed = 6020,     // the clan's name
};

// Who signs a letter, in English and in Chinese. Mailboxes show the writer and not the title, so each kind of news has
// its own writer. They are the people of the guide and of the war's stories.
struct Writer {
  const char *name, *nameInChinese;
};
inline constexpr Writer kAdjutant{"Lt. Wolska", "沃尔斯卡中尉"}, kGeneral{"Gen. Maitland", "梅特兰将军"},
    kDriver{"Sgt. Doyle", "多伊尔中士"}, kLiaison{"Capt. Moreau", "莫罗上尉"}, kScout{"Cpl. Finch", "芬奇下士"},
    kRadioOperator{"Janek", "雅内克"};

// Sends a letter; `attachment` is a list of awards. Mail to the computer's commanders isn't kept.
void send(const Game& game, Commander& receiver, Occasion occasion, const Value& detail, const Value& attachment = {});
void send(const Game& game, Commander& receiver, const std::string& title, const std::string& content,
          const Value& attachment = {}, const Writer& writer = kAdjutant);

// Mails what the commander has earned or paid for and not taken in time; without any awards nothing is sent. For what
// lapses at the end of a day this happens by itself: the feature adds it to the record "unclaimed", and counts it as
// taken.
//
//   game.onRecord("unclaimed", [](Commander& commander, Value& awards) {
//     if (boxWaits(commander)) awards.add(takeOutOfBox(commander));
//   });
void sendUnclaimed(const Game& game, Commander& receiver, const Value& awards);

}  // namespace mail
