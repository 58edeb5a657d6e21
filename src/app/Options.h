// The switches of ./run.
#pragma once
#include <string>
#include <vector>

struct Options {
  std::string product = "release", language = "en", channel = "torvi", platform = "desktop";
  int width = 1280, height = 720;
  bool fresh = false, offscreen = false;
  bool gallery = false, forgiving = false;  // the developers' look at everything that screens are made of
  std::string drive, shots = "shots";
  bool realTime = false;        // a drive plays in real time and waits for no answer
  double slow = -1;             // milliseconds; a drive tells the lines that had a longer frame
  std::string server;           // where the local game server listens: its port
  std::string assets = "res";   // folders of what the game shows, with : between them
  std::string data = "device";  // the folder of what the device remembers
  std::vector<std::string> commandLine;
  std::string partner;  // the ends of the pipes to a drive that plays beside this one
};

// Reads the switches. The help, or what is wrong with the switches, is printed. False when no game is to be started;
// `status` is the program's exit code then.
bool readOptions(int count, char** words, Options& options, int& status);
