/*
 * Joins two processes by a pair of pipes, over which a turn passes as one raw double, the time.
 * The first constructor starts this same program again and passes it the numbers of its pipe ends,
 * which the second constructor reads in the new process. A client blocks in awaitTurn until the
 * other writes or ends.
 */
#include "app/Partner.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <stdexcept>

Partner::Partner(const std::vector<std::string>& command) {
  int there[2], back[2];
  if (pipe(there) || pipe(back)) throw std::runtime_error("there is no pipe to a second client");
  std::vector<std::string> words = command;
  words.push_back("--partner");
  words.push_back(std::to_string(there[0]) + "," + std::to_string(back[1]));
  std::vector<char*> pointers;
  // Taken only after the last push_back, which could move the strings and leave the pointers
  // dangling.
  for (std::string& word : words) pointers.push_back(word.data());
  pointers.push_back(nullptr);

  posix_spawn_file_actions_t closes;  // so that the second client's read ends when the first client exits
  posix_spawn_file_actions_init(&closes);
  posix_spawn_file_actions_addclose(&closes, there[1]);
  posix_spawn_file_actions_addclose(&closes, back[0]);
  const int fault = posix_spawn(&process_, "/proc/self/exe", &closes, nullptr, pointers.data(), environ);
  posix_spawn_file_actions_destroy(&closes);
  // If this process kept back[1] open, its own read would never see that the second client has
  // ended.
  close(there[0]), close(back[1]);
  in_ = back[0], out_ = there[1];
  std::signal(SIGPIPE, SIG_IGN);
  if (fault) throw std::runtime_error("a second client doesn't start");
}

Partner::Partner(const std::string& ends) {
  std::sscanf(ends.c_str(), "%d,%d", &in_, &out_);
  std::signal(SIGPIPE, SIG_IGN);
}

Partner::~Partner() { close(in_), close(out_); }

void Partner::giveTurn(double time) const {
  if (write(out_, &time, sizeof time) < 0) return;  // the other client has ended, as the next `awaitTurn` tells
}

std::optional<double> Partner::awaitTurn() const {
  double time = 0;
  return read(in_, &time, sizeof time) == sizeof time ? std::optional(time) : std::nullopt;
}

bool Partner::hasEndedWell() const {
  int status = 0;
  // This collects the child's exit status, so a second call would return false.
  return waitpid(process_, &status, 0) == process_ && WIFEXITED(status) && WEXITSTATUS(status) == 0;
}
