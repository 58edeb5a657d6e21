// The running scene's spinner, which takes every touch. It is seen as long as one of these exists: until the last of
// the requests that show it has ended, and never longer. Copies of a callback may share one.
#pragma once

class Spinner {
 public:
  Spinner();
  ~Spinner();
  Spinner(const Spinner&) = delete;
  Spinner& operator=(const Spinner&) = delete;

  static bool isSeen();  // for a scene that enters: it has missed the event that shows the spinner
};
