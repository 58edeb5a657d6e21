// The running scene's spinner, which takes every touch. It is seen as long as any Spinner object exists. Each request
// that shows the spinner holds such an object until the request ends.
#pragma once

class Spinner {
 public:
  Spinner();
  ~Spinner();
  Spinner(const Spinner&) = delete;
  Spinner& operator=(const Spinner&) = delete;

  static bool isSeen();  // for a scene that enters: it has missed the event that shows the spinner
};
