/*
 * Plays short drives, which are lists of commands such as tap, type and expect, against a small
 * screen and checks the fault each one ends with. Played::play() writes the lines to a file, gives
 * it to a new Hand and returns the fault without the path. The Hand is new for each drive but the
 * stage is not, so typed text, the keyboard's owner and a game that has ended carry over to the
 * next drive of the same test.
 */
#include "engine/play/Hand.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "TestFolder.h"
#include "TestStage.h"
#include "engine/Button.h"
#include "engine/Panel.h"
#include "engine/TextBox.h"

namespace {
// A screen with one node for each way a tap can fail: hidden, covered, clipped by its window,
// beyond the edge of the stage, or deaf to touches. The names and positions are what the expected
// answers rest on.
struct Played : TestStage {
  TestFolder folder;
  Scene& scene = show();

  template <class T>
  T& put(Node& on, const char* name, Point at, Own<T> node) {
    // The parent takes the node over; the reference is good for as long as the node stays in the
    // tree.
    T& it = on.add(std::move(node));
    it.name = name;
    it.setPosition(at);
    it.setSize({100, 50});
    return it;
  }
  Played() {
    put(scene, "okBtn", {100, 600}, make<Button>()).caption().setText("OK");
    put(scene, "faultBtn", {300, 600}, make<Button>()).onClick = [] { throw std::runtime_error("no ammunition"); };
    put(scene, "leaveBtn", {500, 600}, make<Button>()).onClick = [this] { stage.quit(); };
    put(scene, "nameBox", {100, 500}, make<TextBox>());
    put(scene, "title", {300, 500}, make<Label>("Garage"));
    put(scene, "secretBtn", {500, 500}, make<Button>()).setVisible(false);
    put(scene, "lowerBtn", {100, 400}, make<Button>());
    // Has the same place as lowerBtn and is added later, so it takes the touches meant for that
    // button.
    put(scene, "cover", {100, 400}, make<Panel>()).setTouchable(true);
    Panel& window = put(scene, "window", {100, 300}, make<Panel>());
    window.setClipping(true);
    // At -100 the row lies outside of its window, which clips it.
    put(window, "rowBtn", {50, -100}, make<Button>());
    put(scene, "farBtn", {1400, 300}, make<Button>());
  }
  // Plays these lines as a drive and returns the fault that ended it, without the file's name, or "" if all lines held.
  std::string play(std::string_view lines) {
    folder.write("a.drive", lines);
    const std::string file = folder.path / "a.drive";
    const auto fault = Hand(stage, folder.path / "shots").play(file);
    // The fault begins with the file's path and a colon, so cutting one character more than the
    // path leaves "3: tap ...".
    return fault ? fault->substr(file.size() + 1) : "";
  }
};

TEST(Hand, TellsWhatIsWrongWithALine) {
  Played played;
  // Only what a finger could reach is listed. The title, the hidden button, the covered one, the
  // clipped one and the far one are left out.
  const std::string list = "; to tap there are okBtn \"OK\", faultBtn, leaveBtn, nameBox, cover";
  struct Case {
    const char* line;
    std::string answer;
  };
  // The cases share one screen and run in this order, so no line before "type Ada" may tap the
  // text box, or the keyboard would have an owner.
  for (const Case& c : {
           Case{"jump okBtn",
                "no line begins so; there are wait, tap, hold, drag, tapat, type, key, expect, see, gone, "
                "pause, play, shot, wander, server, lag, open, agree, memory, fault, include, beside, turn, if, "
                "unless, while, until"},
           Case{"hold okBtn", "write hold NODE SECONDS"},
           Case{"tap two words", "write tap NODE [twice]"},
           Case{"tap \"OK", "the second quotation mark is missing"},
           Case{"drag okBtn 10 up", "up is no number; write drag NODE DX DY [SECONDS]"},
           Case{"pause -1", "time does not run backwards"},
           Case{"key fire",
                "no such key; there are back, escape, enter, erase, delete, left, right, up, down, home, end, tab"},
           Case{"tapat 2000 10", "the stage is 1280 wide and 720 high"},
           Case{"server level 30", "there is no local server"},
           Case{"type Ada", "no text box has the keyboard" + list},
           Case{"see okButton", "nothing is called okButton" + list},
           Case{"see \"Cancel\"", "nothing says \"Cancel\"" + list},
           Case{"wait window/closeBtn 1", "nothing is called closeBtn in window" + list},
           Case{"see okBtn#2", "there is only one" + list},
           Case{"tap secretBtn", "secretBtn is hidden" + list},
           Case{"tap title", "it takes no touches" + list},
           Case{"tap lowerBtn", "cover lies over it" + list},
           Case{"tap rowBtn", "it lies outside of window" + list},
           Case{"tap farBtn", "it lies outside of the window" + list},
           Case{"gone window/rowButton", "nothing is called rowButton, neither in a layout nor anywhere in this drive"},
           Case{"fault no fuel", "no such fault was reported"},
           Case{"include b.steps", "no such file"},
           Case{"include ./a.drive", "it includes itself"},
           Case{"expect title City", "it says \"Garage\""},
           Case{"gone okBtn 1", "it is still there"},
           Case{"while okBtn pause 1", "60 rounds have not ended it" + list},
           Case{"tap faultBtn", "an error that nobody caught: no ammunition"},
       }) {
    // The comment and the empty line are counted too, which puts the line under test at 3.
    EXPECT_EQ(played.play(std::string("# a comment\n\n") + c.line), "3: " + std::string(c.line) + ": " + c.answer);
  }
}

TEST(Hand, AReportedFaultFailsItsLineUnlessItWasAnnounced) {
  Played played;
  dynamic_cast<Button&>(*played.scene.find("okBtn")).onClick = [] { reportFault("text 7 is missing"); };
  EXPECT_EQ(played.play("tap okBtn\nsee title"), "1: tap okBtn: a fault was reported: text 7 is missing");
  // An announcement covers only faults that match its words; "text 8" does not excuse "text 7 is
  // missing".
  EXPECT_EQ(played.play("fault text 8\ntap okBtn"), "2: tap okBtn: a fault was reported: text 7 is missing");
  // One announcement holds for both taps, not just for the first.
  EXPECT_EQ(played.play("fault text 7\ntap okBtn\ntap okBtn"), "");
}

TEST(Hand, TapsTwiceBeforeTheGameCanAnswer) {
  Played played;
  auto& button = dynamic_cast<Button&>(*played.scene.find("okBtn"));
  int taps = 0;
  button.onClick = [&] {
    ++taps;
    // Hides the button at the clock's next turn. The second tap must reach it before that, or the
    // drive would fail.
    played.stage.clock.after(button.life(), 0, [&] { button.setVisible(false); });
  };
  EXPECT_EQ(played.play("tap okBtn twice"), "");
  EXPECT_EQ(taps, 2);
}

TEST(Hand, GoneKnowsTheNamesOfLayoutsAndOfWhatComesLater) {
  Played played;
  played.folder.write("view/mail/MailView.xml", R"(<node><button name="readBtn"/></node>)");
  dynamic_cast<Button&>(*played.scene.find("okBtn")).onClick = [&] { played.scene.add(make<Node>()).name = "dot"; };
  // "MailView/readBtn" is known from the layout file, though no such view is open. "dot" is known
  // neither there nor on the stage when its line is played, but the tap that follows creates it. A
  // name that never turns up is a fault, as with window/rowButton above.
  EXPECT_EQ(played.play("gone MailView/readBtn#2\ngone dot\ntap okBtn"), "");
}

TEST(Hand, ExpectWaitsForTheWords) {
  Played played;
  auto& title = dynamic_cast<Label&>(*played.scene.find("title"));
  // The words change only after three seconds, so the line must keep looking instead of failing at
  // the first glance.
  played.stage.clock.after(title.life(), 3, [&] { title.setText("Victory"); });
  EXPECT_EQ(played.play("expect title Victory"), "");
}

TEST(Hand, IncludesFilesFromTheFolderOfTheOneThatNamesThem) {
  Played played;
  // Here "ada.steps" is looked for in shared, beside name.steps, and not beside the drive.
  played.folder.write("shared/name.steps", "tap nameBox\ninclude ada.steps");
  played.folder.write("shared/ada.steps", "type Ada");
  // The second include types without a tap, because the text box still has the keyboard.
  EXPECT_EQ(played.play("include shared/name.steps\ninclude shared/ada.steps\nexpect nameBox AdaAda"), "");
  played.folder.write("shared/ada.steps", "\npause -1");
  const std::string answer = played.play("include shared/ada.steps");
  EXPECT_TRUE(answer.starts_with("1: include shared/ada.steps: ")) << answer;
  EXPECT_TRUE(answer.ends_with("/shared/ada.steps:2: pause -1: time does not run backwards")) << answer;
}

TEST(Hand, WhatIsVisibleDecidesWhetherAndHowOftenALineIsPlayed) {
  Played played;
  // The box grows step by step: okBtn is visible, so "a"; secretBtn is hidden, so no "b"; again
  // okBtn, so no "c"; then "d". The while loop types one "e" and stops, since "ade" is no longer
  // exactly "ad". The until loop needs three rounds to reach "adefff".
  EXPECT_EQ(played.play("tap nameBox\nif okBtn type a\nif secretBtn type b\nunless okBtn type c\n"
                        "unless secretBtn type d\nwhile \"ad\" type e\nuntil \"adefff\" type f\nexpect nameBox adefff"),
            "");
}

TEST(Hand, PlaysUntilTheGameEnds) {
  Played played;
  // With ~ a part of the text is enough. The game may end on the last line without a fault, but
  // the next drive finds it gone.
  EXPECT_EQ(played.play("tap \"OK\"\ntap nameBox\ntype Ada 中文\nexpect nameBox ~中\ntap leaveBtn"), "");
  EXPECT_EQ(played.play("pause 1"), "1: pause 1: the game has ended");
}

TEST(Hand, LetsThePlayerPlayUntilHeClosesTheWindow) {
  Played played;
  // Runs on the real clock, as a player's own action would, while "play" leaves the game to him.
  // The closed window ends "play" without a fault, and only the line after it fails.
  played.stage.realClock.every(played.scene.life(), 2, [&played](float) { played.stage.quit(); });
  EXPECT_EQ(played.play("play\npause 1"), "2: pause 1: the game has ended");
}
}  // namespace
