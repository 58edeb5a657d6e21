#pragma once
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <string>
#include <utility>
#include <vector>

// The local game server as a process, which ends with this object. Its clock stands still, as all clocks do in tests,
// unless it is started in real time.
class ServerProcess {
 public:
  enum Time { Stands, InRealTime };
  explicit ServerProcess(std::vector<std::string> switches = {}, Time time = Stands) {
    std::vector<char*> words = {const_cast<char*>(LOCAL_SERVER)};
    if (time == Stands) words.push_back(const_cast<char*>("--scripted"));
    for (std::string& word : switches) words.push_back(word.data());
    words.push_back(nullptr);
    int ends[2];
    if (pipe(ends) != 0) return;
    process_ = fork();
    if (process_ == 0) {
      prctl(PR_SET_PDEATHSIG, SIGKILL);  // a test that crashes leaves no server behind
      dup2(ends[1], STDOUT_FILENO);
      execv(LOCAL_SERVER, words.data());
      _exit(1);
    }
    close(ends[1]);
    for (char digit; read(ends[0], &digit, 1) == 1 && digit != '\n';) port += digit;
    close(ends[0]);
  }
  ~ServerProcess() { end(); }
  void end() {
    if (process_ <= 0) return;
    kill(process_, SIGKILL);
    waitpid(std::exchange(process_, 0), nullptr, 0);
  }

  std::string port;

 private:
  pid_t process_ = 0;
};
