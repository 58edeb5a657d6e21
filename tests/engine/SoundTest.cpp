#include "engine/Sound.h"

#include <gtest/gtest.h>

#include "TestFolder.h"
#include "TestStage.h"

namespace {
std::string silence(double seconds) {
  auto number = [](uint32_t value, int bytes) { return std::string(reinterpret_cast<char*>(&value), bytes); };
  std::string samples(size_t(seconds * 8000), '\x80');  // a byte each
  return "RIFF" + number(36 + samples.size(), 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
         number(8000, 4) + number(8000, 4) + number(1, 2) + number(8, 2) + "data" + number(samples.size(), 4) + samples;
}

TEST(Sound, KnowsWhatIsPlaying) {
  using Names = std::vector<std::string>;
  TestFolder folder;
  folder.write("city.wav", silence(0.5));
  folder.write("click.wav", silence(0.1));
  folder.write("torn.wav", "RIFF");
  TestStage test;
  Sound& sound = *test.stage.sound;
  sound.playMusic("city.wav");
  sound.playEffect("click.wav");
  int engine = sound.playEffect("click.wav", true);
  EXPECT_EQ(sound.effects(), (Names{"click.wav", "click.wav"}));
  test.seconds(2);
  EXPECT_EQ(sound.music(), "city.wav");
  EXPECT_EQ(sound.effects(), Names{"click.wav"});
  sound.pauseEffects();
  sound.pauseMusic();
  EXPECT_EQ(sound.music(), "");
  EXPECT_EQ(sound.effects(), Names{});
  sound.resumeMusic();
  sound.resumeEffect(engine);
  EXPECT_EQ(sound.music(), "city.wav");
  EXPECT_EQ(sound.effects(), Names{"click.wav"});
  sound.stopEffect(engine);
  sound.stopEffect(engine);
  EXPECT_EQ(sound.effects(), Names{});

  sound.playMusic("city.wav", false);
  test.seconds(1);
  EXPECT_EQ(sound.music(), "");
  sound.rewindMusic();
  EXPECT_EQ(sound.music(), "city.wav");

  for (int i = 0; i < 100; ++i) EXPECT_GT(sound.playEffect("click.wav"), 0);
  EXPECT_TRUE(folder.faults.empty());
  for (int i = 0; i < 2; ++i) EXPECT_EQ(sound.playEffect("missing.wav"), 0);
  EXPECT_EQ(sound.playEffect("torn.wav"), 0);
  EXPECT_EQ(sound.playEffect(""), 0);
  sound.playMusic("missing.wav");
  EXPECT_EQ(sound.music(), "");
  EXPECT_EQ(folder.faults.size(), 2u);
}
}  // namespace
