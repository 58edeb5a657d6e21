/*
 * Turns a written score into sound. A Reader goes through the whole text while it is constructed
 * and collects events, timed in beats from the start of the piece. Lines of bars that stand
 * together form a system, whose parts sound at once; an empty line or the end of the text closes
 * it and makes it one phrase. What an instrument still holds, and its last bar, are kept under its
 * name from one system to the next. Afterwards perform() turns beats into seconds, bends time and
 * force along the phrases and hands each instrument its notes.
 */
#include "Score.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <map>
#include <numbers>
#include <sstream>
#include <stdexcept>

#include "Orchestra.h"

namespace {
// The note's own time and length stay 0 until perform() fills them in, since its phrase is known
// only once the system has ended.
struct Event {
  std::string instrument;
  double beat, beats;
  Note note;
};

struct Phrase {
  double start, beats, breath;
};

constexpr double kPi = std::numbers::pi;

class Reader {
 public:
  explicit Reader(const std::filesystem::path& path) : name_(path.filename().string()), in_(path) {
    if (!in_) fail("cannot be read");
    for (std::string text; std::getline(in_, text);) {
      ++line_;
      if (text.starts_with('#')) continue;
      if (text.find('|') != std::string::npos)
        readPart(text);
      else if (text.find_first_not_of(" \t\r") != std::string::npos)
        readHead(text);
      else
        endSystem();
    }
    endSystem();
  }

  Sound perform() const {
    double beat = 60 / tempo_;
    // By now start_ is the length of the whole piece: 64 beats at tempo 120 last 32 seconds.
    // Tempo, room and late are used only after reading, so the last value in the text holds for
    // the entire piece.
    Sound stage = loops_ ? Sound(start_ * beat) : Sound();
    std::map<std::string, std::vector<Note>> parts;
    for (const Event& e : events_) {
      Note note = e.note;
      const double from = breathed(e.beat) * beat;
      note.at = late_ + std::max(0., from + chance(-.005f, .005f));
      note.seconds = float(breathed(e.beat + e.beats) * beat - from);
      // Both ends of a note get the same touch, so chance changes how strong it is but not how it
      // swells.
      const float touch = chance(-.03f, .03f);
      note.force += touch + arch(e.beat), note.end += touch + arch(e.beat + e.beats);
      parts[e.instrument].push_back(note);
    }
    for (const auto& [instrument, notes] : parts) try {
        play(stage, instrument, notes);
      } catch (const std::invalid_argument& unplayable) {
        // Reading is over and line_ stands at the end of the text, so the message names the line
        // where the instrument first appeared.
        fail(lines_.at(instrument), unplayable.what());
      }
    return stage.echo(float(room_)).even();
  }

 private:
  // Where the music really is when the score says `beat`: each group of lines is a phrase, which hurries in its middle
  // and takes its time around its ends. As a whole it's as long as written.
  double breathed(double beat) const {
    // The sine is 0 at both ends of a phrase, so phrases join without a gap. With a breath of .1
    // and 16 beats, beat 4 comes at about 4.25 and beat 12 at about 11.75. A breath above 1 would
    // let time run backwards in the middle.
    const Phrase p = phraseAt(beat);
    return beat + p.breath * p.beats * std::sin(2 * kPi * (beat - p.start) / p.beats) / 2 / kPi;
  }

  // How much more strongly one plays there: a phrase grows towards its middle, and sinks.
  float arch(double beat) const {
    const Phrase p = phraseAt(beat);
    return float(p.breath * (1.3 * std::sin(kPi * (beat - p.start) / p.beats) - .8));
  }

  // A beat on a border belongs to the phrase that begins there. Behind the last phrase a breath of
  // 0 changes nothing, and the length of 1 avoids a division by 0.
  Phrase phraseAt(double beat) const {
    const auto in = [&](const Phrase& p) { return beat < p.start + p.beats; };
    const auto found = std::find_if(phrases_.begin(), phrases_.end(), in);
    return found == phrases_.end() ? Phrase{beat, 1, 0} : *found;
  }

  [[noreturn]] void fail(const std::string& what) const { fail(line_, what); }
  [[noreturn]] void fail(int line, const std::string& what) const {
    throw std::runtime_error(name_ + ":" + std::to_string(line) + ": " + what);
  }

  // New beats or breath must follow an empty line, as endSystem() measures the system above with
  // the values that hold by then.
  void readHead(const std::string& text) {
    const std::map<std::string, double*> numbers = {
        {"tempo", &tempo_}, {"beats", &beats_}, {"room", &room_}, {"late", &late_}, {"breath", &breath_}};
    std::istringstream words(text);
    for (std::string word; words >> word;) {
      const auto number = numbers.find(word);
      if (word == "loop")
        loops_ = true;
      else if (number == numbers.end())
        fail("what is \"" + word + "\"?");
      else if (!(words >> *number->second))
        fail("a number is missing");
    }
  }

  // Reads a line of the score: NAME DYNAMICS | bar | bar | ...
  void readPart(const std::string& text) {
    std::istringstream bars(text);
    std::string head, word, name, dynamics;
    std::getline(bars, head, '|');
    // Each word joins the name only when another follows, so the last one is left as the dynamics:
    // "low strings p<f" gives "low strings" and "p<f".
    for (std::istringstream words(head); words >> word; dynamics = word)
      if (!dynamics.empty()) name += (name.empty() ? "" : " ") + dynamics;
    if (name.empty()) fail("a part begins with its instrument and how loud it plays");

    lines_.try_emplace(name, line_);

    std::vector<std::string> all;
    for (std::string bar; std::getline(bars, bar, '|');) {
      std::erase_if(bar, [](char c) { return std::isspace(static_cast<unsigned char>(c)); });
      // A % repeats the bar before it, or at the start of a line the instrument's last bar from an
      // earlier line.
      all.push_back(bar == "%" ? (all.empty() ? lastBar_[name] : all.back()) : bar);
    }
    if (!all.empty() && all.back().empty()) all.pop_back();  // nothing stands behind the last bar line
    if (all.empty()) fail("no bars");
    if (bars_ && bars_ != all.size())
      fail(name + " has " + std::to_string(all.size()) + " bars, the parts above " + std::to_string(bars_));
    bars_ = all.size();
    lastBar_[name] = all.back();

    // Either sign means a gradual change over the whole system; the two marks alone decide its
    // direction. With p<f, the force halfway is .565.
    auto change = dynamics.find_first_of("<>");
    float from = force(dynamics.substr(0, change));
    float to = change == std::string::npos ? from : force(dynamics.substr(change + 1));
    for (size_t i = 0; i < all.size(); ++i)
      readBar(name, all[i], start_ + i * beats_, [&](double beat) {
        return std::lerp(from, to, float(std::min(1., (beat - start_) / (bars_ * beats_))));
      });
  }

  float force(const std::string& mark) const {
    static const std::map<std::string, float> marks = {{"ppp", .12f}, {"pp", .25f}, {"p", .38f}, {"mp", .5f},
                                                       {"mf", .62f},  {"f", .75f},  {"ff", .88f}};
    auto i = marks.find(mark);
    if (i == marks.end()) fail("how loud is \"" + mark + "\"?");
    return i->second;
  }

  // The steps of a bar share it evenly.
  template <class Force>
  void readBar(const std::string& name, const std::string& bar, double start, Force forceAt) {
    struct Step {
      char sign;
      std::vector<float> pitches;
    };
    std::vector<Step> steps;
    for (size_t i = 0; i < bar.size();) {
      Step step{bar[i], {}};
      if (std::string("-.xX").find(bar[i]) != std::string::npos)
        ++i;
      else
        do step.pitches.push_back(pitch(bar, i));
        while (i < bar.size() && bar[i] == '+' && ++i);
      steps.push_back(step);
    }
    if (steps.empty()) return;
    if (48 % steps.size())
      fail("\"" + bar + "\" has " + std::to_string(steps.size()) + " steps, which nobody can count");
    double length = beats_ / steps.size();
    // Indices rather than pointers, because events_ moves its contents as it grows. They outlast
    // the bar, so a '-' at the start of the next one lengthens the same notes.
    std::vector<size_t>& held = held_[name];
    for (size_t i = 0; i < steps.size(); ++i) {
      double beat = start + i * length;
      const Step& s = steps[i];
      if (s.sign == '-') {
        for (size_t e : held) events_[e].beats += length, events_[e].note.end = forceAt(beat + length);
        continue;
      }
      held.clear();
      if (s.sign == '.') continue;
      // A capital letter accents its step, and in a chord only the first letter counts. Otherwise
      // the first step of a bar gets a slight stress.
      float accent = std::isupper(s.sign) ? .13f : beat == start ? .03f : 0;
      for (float hz : s.pitches.empty() ? std::vector<float>{0} : s.pitches) {
        held.push_back(events_.size());
        events_.push_back({name, beat, length, {0, hz, 0, forceAt(beat) + accent, forceAt(beat + length) + accent}});
      }
    }
  }

  // Reads a note's name and octave: f#3, bb5, and c4 for middle C.
  float pitch(const std::string& bar, size_t& i) const {
    // A letter's place in this string is its distance from c in semitones; the blanks are the
    // black keys.
    static const std::string names = "c d ef g a b";
    size_t begin = i;
    size_t key = names.find(char(std::tolower(bar[i])));
    if (key == std::string::npos) fail("\"" + bar.substr(begin) + "\" begins with no note");
    ++i;
    if (i < bar.size() && (bar[i] == '#' || bar[i] == 'b')) key += bar[i++] == '#' ? 1 : -1;
    if (i >= bar.size() || !std::isdigit(static_cast<unsigned char>(bar[i])))
      fail("\"" + bar.substr(begin) + "\" lacks its octave");
    int octave = bar[i++] - '0';
    // The a of octave 4 is 440 Hz, so c4 is 9 semitones lower, about 261.6 Hz. The cast turns the
    // wrapped key of a cb into -1, the b below.
    return 440 * std::exp2((int(key) - 9) / 12.f + octave - 4);
  }

  // Further empty lines do no harm: with bars_ at 0 no phrase is added and start_ stays.
  void endSystem() {
    if (bars_) phrases_.push_back({start_, bars_ * beats_, breath_});
    start_ += bars_ * beats_, bars_ = 0;
  }

  std::string name_;
  std::ifstream in_;
  int line_ = 0;
  bool loops_ = false;
  double tempo_ = 100, beats_ = 4, room_ = 2, late_ = 0, breath_ = 0, start_ = 0;
  size_t bars_ = 0;
  std::vector<Event> events_;
  std::vector<Phrase> phrases_;
  std::map<std::string, int> lines_;  // where an instrument is first asked for
  std::map<std::string, std::string> lastBar_;
  std::map<std::string, std::vector<size_t>> held_;
};
}  // namespace

Sound perform(const std::string& name) { return Reader(std::filesystem::path(SCORES) / (name + ".txt")).perform(); }
