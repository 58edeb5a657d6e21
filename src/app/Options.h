// The switches of ./run. Many of them are for a drive, a text file by which the game plays itself (docs/playing.md).
#pragma once
#include <string>
#include <vector>

struct Options {
  std::string product = "release", language = "en", channel = "torvi", platform = "desktop";
  int width = 1280, height = 720;
  bool fresh = false, offscreen = false;
  // `gallery` opens the developers' page with everything that screens are made of. With `forgiving` a drive doesn't
  // fail for reported faults, nor for a line `gone NAME` whose name exists nowhere.
  bool gallery = false, forgiving = false;
  std::string drive, shots = "shots";
  bool realTime = false;        // a drive plays at a player's pace, and answers and pictures arrive when they do
  double slow = -1;             // milliseconds: a drive reports its lines that had a longer frame; -1 for no report
  std::string server;           // the port at which the local game server listens
  std::string assets = "res";   // the folders of pictures, layouts and tables, with : between them
  std::string data = "device";  // the folder for everything that the game saves on this device
  std::vector<std::string> commandLine;
  std::string partner;  // for a drive's second client: its ends of the pipes to the first client, as "IN,OUT"
};

// Reads the switches. The help, or what is wrong with the switches, is printed. False when no game is to be started;
// `status` is the program's exit code then.
bool readOptions(int count, char** words, Options& options, int& status);
