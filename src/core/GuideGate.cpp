/*
 * Makes the one GuideGate at the first call; all callers share it.
 */
#include "core/GuideGate.h"

GuideGate& guideGate() {
  static GuideGate gate;
  return gate;
}
