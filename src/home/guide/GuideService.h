// The guide's own requests. None shows the spinner: its overlays hold the screen already.
#pragma once
#include "core/Http.h"

namespace guide::GuideService {

// The reply also brings his first tanks and his first gun.
void createRoleName(const std::string& name, const std::string& headicon, Answer answer);
void submitGuideStepSer(const Value& throughSteps);
void guideComplete();

}  // namespace guide::GuideService
