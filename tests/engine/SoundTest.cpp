/*
 * Checks which sounds are reported as playing and, where that isn't enough, what really reaches
 * the sound device. The files are made by tone() and silence() and written into a TestFolder, from
 * which the stage's Sound reads them. Recorder switches SDL to a device that writes to a file, so
 * it has to exist before the Sound that is to be heard through it. The folder is declared before
 * the stage and so outlives it.
 */
#include "engine/Sound.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <thread>

#include "TestFolder.h"
#include "TestStage.h"

namespace {
// Builds a whole WAV file in memory, with one channel, 8000 samples a second and 8 bits each. The
// sample is repeated throughout, so '\xff' gives a steady level that can be told from silence.
std::string tone(double seconds, char sample) {
  // Copies the lowest bytes of the value as they lie in memory, which is the order WAV wants on a
  // little-endian machine.
  auto number = [](uint32_t value, int bytes) { return std::string(reinterpret_cast<char*>(&value), bytes); };
  std::string samples(size_t(seconds * 8000), sample);  // a byte for each sample
  return "RIFF" + number(36 + samples.size(), 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
         number(8000, 4) + number(8000, 4) + number(1, 2) + number(8, 2) + "data" + number(samples.size(), 4) + samples;
}

// Samples of 8 bits are unsigned in WAV, so the middle value 0x80 is silence and not 0.
std::string silence(double seconds) { return tone(seconds, '\x80'); }

// A sound device that writes what it plays into a file, faster than it would sound.
class Recorder {
 public:
  explicit Recorder(const std::filesystem::path& file) : file_(file) {
    // SDL reads the driver and these variables when a device is opened, so a Sound that was made
    // earlier isn't affected.
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "disk", SDL_HINT_OVERRIDE);
    setenv("SDL_DISKAUDIOFILE", file_.c_str(), 1);
    setenv("SDL_DISKAUDIODELAY", "1", 1);
  }
  // Whether the next half second of sound isn't silent. Sound that was on its way to the file before is left out.
  bool hears() {
    // Four bytes make one moment of sound, 16 bits for each of two channels. The window begins
    // 17640 bytes behind the present end of the file and is 88200 bytes long.
    constexpr size_t kSecond = 44100 * 4;
    // file_size throws if there is no file yet, so a Sound must have opened the device before this
    // is called.
    const size_t from = std::filesystem::file_size(file_) + kSecond / 10, to = from + kSecond / 2;
    while (std::filesystem::file_size(file_) < to) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return readFile(file_)->substr(from, to - from).find_first_not_of('\0') != std::string::npos;
  }

 private:
  const std::filesystem::path file_;
};

TEST(Sound, KnowsWhatIsPlaying) {
  using Names = std::vector<std::string>;
  TestFolder folder;
  folder.write("city.wav", silence(0.5));
  folder.write("click.wav", silence(0.1));
  folder.write("engine.wav", silence(0.1));
  folder.write("torn.wav", "RIFF");
  TestStage test;
  Sound& sound = *test.stage.sound;
  sound.playMusic("city.wav");
  sound.playEffect("click.wav");
  int engine = sound.playEffect("engine.wav", true);
  EXPECT_EQ(sound.effects(), (Names{"click.wav", "engine.wav"}));
  test.seconds(2);
  // The music lasts half a second and is still playing after two, so it repeats unless told
  // otherwise. Among the effects only the one started with `true` does.
  EXPECT_EQ(sound.music(), "city.wav");
  EXPECT_EQ(sound.effects(), Names{"engine.wav"});
  sound.pauseEffects();
  sound.pauseMusic();
  EXPECT_EQ(sound.music(), "");
  EXPECT_EQ(sound.effects(), Names{});
  sound.resumeMusic();
  sound.resumeEffect(engine);
  EXPECT_EQ(sound.music(), "city.wav");
  EXPECT_EQ(sound.effects(), Names{"engine.wav"});
  sound.stopEffect(engine);
  // Stopping an effect that has already ended must do no harm.
  sound.stopEffect(engine);
  EXPECT_EQ(sound.effects(), Names{});

  sound.playMusic("city.wav", false);
  test.seconds(1);
  EXPECT_EQ(sound.music(), "");
  // Music that has run out can be started again without naming it.
  sound.rewindMusic();
  EXPECT_EQ(sound.music(), "city.wav");

  EXPECT_TRUE(folder.faults.empty());
  for (int i = 0; i < 2; ++i) EXPECT_EQ(sound.playEffect("missing.wav"), 0);
  EXPECT_EQ(sound.playEffect("torn.wav"), 0);
  EXPECT_EQ(sound.playEffect(""), 0);
  sound.playMusic("missing.wav");
  EXPECT_EQ(sound.music(), "");
  // Five calls have failed, yet only two faults are noted: a file that fails again isn't reported
  // again, and an empty name isn't a fault.
  EXPECT_EQ(folder.faults.size(), 2u);
}

TEST(Sound, MusicBeginsWhenTheFormerHasFaded) {
  TestFolder folder;
  for (const char* music : {"city.wav", "battle.wav"}) folder.write(music, tone(60, '\xff'));
  TestStage test;
  Recorder device(folder.path / "heard");
  setenv("SDL_DISKAUDIODELAY", "40", 1);  // the device is so slow that the first music still fades when the game looks
  // The new Sound is built, and opens its device, before the assignment destroys the one that the
  // stage came with.
  Sound& sound = *(test.stage.sound = std::make_unique<Sound>(test.stage.realClock, false));
  sound.playMusic("city.wav");
  EXPECT_TRUE(device.hears());
  sound.playMusic("battle.wav");
  test.seconds(0.5);
  EXPECT_EQ(sound.musicTime(), 0);
  test.seconds(1);
  // 1.5 seconds have passed since the second music was ordered. A time above 0.4 means that it
  // began within the first 1.1, whether or not the device had finished the fade.
  EXPECT_GT(sound.musicTime(), 0.4) << "a device that has stalled holds up nothing";
}

TEST(Sound, IsReadBesideTheMainThreadWhenOrderedAhead) {
  TestFolder folder;
  folder.write("shot.wav", silence(1));
  folder.write("shot.2.wav", silence(1));
  folder.write("shot.3.wav", "RIFF");
  TestStage test;
  Sound& sound = *test.stage.sound;
  test.stage.mailroom.keepStep();
  sound.preloadEffect("shot.wav");
  EXPECT_EQ(sound.playEffect("shot.wav"), 0) << "it is still being read";
  test.frames(1);
  sound.playEffect("shot.wav");
  test.seconds(0.2);
  sound.playEffect("shot.wav");
  // The first two files are takes of one effect, so the second shot sounds beside the first. The
  // broken third take costs one fault and doesn't spoil the others.
  EXPECT_EQ(sound.effects().size(), 2u) << "each take sounds on";
  EXPECT_EQ(folder.faults.size(), 1u);

  folder.write("barrage.wav", silence(60));
  for (const char* last : {"barrage.wav", "missing.wav"}) sound.preloadEffect(last);
  test.stage.sound = nullptr;  // the sound ends while it still reads files
  // Gives results that come late a frame in which to arrive, when the Sound that ordered them is
  // gone.
  test.frames(1);
}

// The added folder has a shot.wav but no second take. The second take of the other folder must not
// be mixed in, so a repeated shot starts the same sound again.
TEST(Sound, ARecordedSoundHasOnlyItsOwnTakes) {
  TestFolder folder;
  for (const char* file : {"shot.wav", "shot.2.wav", "recorded/shot.wav"}) folder.write(file, silence(3));
  const std::string recorded = folder.path / "recorded";
  assets().addFolder(recorded);
  TestStage test;
  Sound& sound = *test.stage.sound;
  sound.playEffect("shot.wav");
  test.seconds(0.2);
  sound.playEffect("shot.wav");
  EXPECT_EQ(sound.effects().size(), 1u) << "what has but one take begins anew";
  // The asset folders are shared by the whole program, so this one would stay in the way of later
  // tests.
  assets().removeFolder(recorded);
}

// Limits how many effects sound at once, in three ways: calls at the same moment share one sound,
// a repeated name goes through its takes, and beyond a certain number the oldest sounds give way
// to new ones.
TEST(Sound, NeverPlaysACrowd) {
  TestFolder folder;
  for (const char* take : {"shot.wav", "shot.2.wav", "fanfare.wav"}) folder.write(take, silence(3));
  const std::vector<std::string> crowd{"1.wav", "2.wav", "3.wav", "4.wav", "5.wav", "6.wav", "7.wav", "8.wav", "9.wav"};
  for (const std::string& name : crowd) folder.write(name.c_str(), silence(1));
  folder.write("engine.wav", silence(1));
  TestStage test;
  Sound& sound = *test.stage.sound;
  const auto count = [&sound](const char* name) {
    const auto names = sound.effects();
    return std::count(names.begin(), names.end(), name);
  };
  const int salvo = sound.playEffect("shot.wav");
  EXPECT_EQ(sound.playEffect("shot.wav"), salvo) << "three guns of a salvo are one sound";
  for (int shots = 2; shots <= 5; ++shots) {
    test.seconds(0.2);
    sound.playEffect("shot.wav"), sound.playEffect("fanfare.wav");
    EXPECT_EQ(count("shot.wav"), 2) << "another take leaves the last shot its echo";
    EXPECT_EQ(count("fanfare.wav"), 1) << "what has but one take begins anew";
  }
  sound.playEffect("engine.wav", true);
  for (const std::string& name : crowd) EXPECT_GT(sound.playEffect(name), 0);
  std::vector<std::string> last{"engine.wav"};
  // Two shots, a fanfare and the engine were playing when nine more came. The shots, the fanfare
  // and 1.wav had to go and eight others stay. The engine is older than 1.wav but remains, as a
  // repeating effect isn't counted among them.
  last.insert(last.end(), crowd.begin() + 1, crowd.end());
  EXPECT_EQ(sound.effects(), last);
}

TEST(Sound, IsSilentWhileTheWindowIsAway) {
  TestFolder folder;
  folder.write("city.wav", tone(60, '\xff'));
  folder.write("shot.wav", tone(0.2, '\xff'));
  TestStage test;
  Recorder device(folder.path / "heard");
  Sound& sound = *(test.stage.sound = std::make_unique<Sound>(test.stage.realClock, false));
  const auto tell = [&test](uint32_t type) {
    SDL_Event event{.type = type};
    SDL_PushEvent(&event);
    test.frames(1);
  };
  sound.playMusic("city.wav");
  EXPECT_TRUE(device.hears());
  tell(SDL_APP_DIDENTERBACKGROUND);
  EXPECT_FALSE(device.hears());
  tell(SDL_APP_DIDENTERFOREGROUND);
  EXPECT_TRUE(device.hears());

  sound.pauseMusic();
  tell(SDL_APP_DIDENTERBACKGROUND);
  // A shot lasts 0.2 seconds, longer than the tenth that hears() skips, so one that was played
  // late could still be noticed.
  for (int i = 0; i < 20; ++i) sound.playEffect("shot.wav");
  EXPECT_FALSE(device.hears());
  tell(SDL_APP_DIDENTERFOREGROUND);
  EXPECT_FALSE(device.hears()) << "what nobody heard is not made up for";
}
}  // namespace
