#include "award/AwardCommand.h"

#include "award/AwardGetDialog.h"
#include "award/AwardKind.h"
#include "core/Config.h"
#include "core/DRUPlaySound.h"
#include "core/EventUtil.h"
#include "core/Http.h"
#include "rules/AwardType.h"
#include "ui/Hint.h"

namespace award {

namespace {
// Whether a toast is enough to show these awards. It is for a single award of experience, or of a currency that the
// table `currency` marks with `toast`.
bool isToasted(const Value& awards) {
  const int64_t type = awards[0]["type"].whole();
  return awards.size() == 1 && (type == AwardType::USER_EXP || config("currency")[type]["toast"].flag());
}

void toast(const Value& award, const AwardCommand::Extend& extend) {
  const ItemData item = getItemData(award);
  hint().show(AwardToast{.icon = getAwardIconByType(item.type, 2),
                         .iconScale = item.type == AwardType::DIAMOND ? 1.3f : 0.7f,
                         .num = double(item.num),
                         .critMultiple = extend.critMultiple,
                         .tipTxt = extend.tipTxt});
}
}  // namespace

void AwardCommand::add(const Value& awards) {
  for (const Value& award : awards.items()) {
    const AwardKind* kind = awardKind(int(award["type"].whole()));
    if (!kind || !kind->credit) continue;
    if (kind->record && !award[kind->record].exists()) {
      // Some servers only tell what he has won, not the record of it. The renewal asks for it.
      EventUtil::dispatch(Http::DOUBT, int(Http::Outdated));
      continue;
    }
    kind->credit(award);
  }
}

void AwardCommand::show(const Value& awards, const Extend& extend) {
  Value seen = Value::list();
  for (const Value& award : awards.items())
    if (award["num"].whole() > 0) seen.add(award);
  if (!seen.size()) return;

  if (isToasted(seen)) {
    toast(seen[0], extend);
    if (extend.callback) extend.callback();
    return;
  }
  DRUPlaySound::playEffect(SoundType::GET_AWARD);
  showDialog<AwardGetDialog>(seen, extend.callback, extend.isPub);
}

}  // namespace award
