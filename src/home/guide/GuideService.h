// The guide's own requests. They show no spinner, because the guide's overlay holds every touch already.
#pragma once
#include "core/Http.h"

namespace guide::GuideService {

// Gives the new commander his name and portrait. The reply also brings his first tanks and his first gun.
void createRoleName(const std::string& name, const std::string& headicon, Answer answer);
void submitGuideStepSer(const Value& throughSteps);
void guideComplete();

}  // namespace guide::GuideService
