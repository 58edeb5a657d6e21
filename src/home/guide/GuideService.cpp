/*
 * Sends the guide's requests and takes over what the naming of the commander brings. Only that
 * request handles its reply; the other two are silent and ignore theirs.
 */
#include "guide/GuideService.h"

#include "award/AwardCommand.h"
#include "core/EventUtil.h"
#include "guide/GuideModel.h"
#include "player/UserInfoModel.h"
#include "tank/GarageModel.h"

namespace guide {

void GuideService::createRoleName(const std::string& name, const std::string& headicon, Answer answer) {
  // Uses the name and portrait from the reply rather than those asked for. The event comes last,
  // so that its listeners find the user, the award and the formation already up to date.
  const auto take = [](const Value& reply) {
    auto& user = *model<player::UserInfoModel>().userInfoEntity;
    user.name = reply["nickname"].text();
    user.headicon = reply["headicon"].text();
    award::AwardCommand::add(reply["award"]);
    model<tank::GarageModel>().updateFormation(reply);
    EventUtil::dispatch(EventUtil::USER_BASE_INFO_DATA_UPDATE);
  };
  const Value p =
      Value::record({{"nickname", name}, {"headicon", headicon}, {"ftue", model<GuideModel>().getCurrentBigStep()}});
  Http::send("guide.setNickName", p, take, std::move(answer), {.showLoading = false, .essentials = {"nickname"}});
}

void GuideService::submitGuideStepSer(const Value& throughSteps) {
  Http::send("stat.guide", Value::record({{"step", throughSteps}}), {}, {}, {.showLoading = false, .isSilent = true});
}

void GuideService::guideComplete() {
  Http::send("guide.complete", Value::record(), {}, {}, {.showLoading = false, .isSilent = true});
}

}  // namespace guide
