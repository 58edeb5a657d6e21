/*
 * Joins the price, award and privilege tables into one list of VIP levels when the model is built,
 * finds the level to show first, and splits the markup of descriptions into coloured texts.
 */
#include "vip/VipModel.h"

#include <algorithm>

#include "core/ColorMarkup.h"
#include "core/Config.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"

namespace vip {

namespace {
std::vector<VipPrivilegeEntry> describedIn(const Value& row) {
  std::vector<VipPrivilegeEntry> entries;
  for (int place = 1; place <= VipPrivileges::kPlaces; ++place) {
    const std::string n = std::to_string(place);
    // Places without a description are skipped, so an entry's index in the result need not match
    // its place in the row.
    if (!row.optional("desc_" + n).exists()) continue;
    entries.push_back(
        {row["type_" + n].whole(), row["param_" + n].whole(), VipModel::getDescInfoByStr(tableText(row, "desc_" + n))});
  }
  return entries;
}
}  // namespace

VipModel::VipModel() : VipPrivileges(config("vip_privilege")) {
  for (int64_t level = 1; level <= getMAxVipLevel(); ++level) {
    const Value &price = config("vip_price")[level], &award = config("vip_award")[level];
    list.push_back({level, price["amount"].number(), price["diamond"].whole(), award["daily_award"],
                    award["gift_award"], describedIn(config("vip_privilege")[level])});
  }
}

// Walks down from the reached level to the first one without a gift entry. At level 3 with entries
// for 3 and 2, the answer is 1; with entries for all three it is 4, or the highest level if there
// is no fourth.
int64_t VipModel::getShowPrivileIndex() const {
  const int64_t reached = std::clamp<int64_t>(player::commander().vipLevel, 0, getMAxVipLevel());
  const Value gift = player::commander().gift();
  for (int64_t level = reached; level >= 1; --level)
    if (!gift[std::to_string(level)].exists()) return level;
  return std::min(reached + 1, getMAxVipLevel());
}

VipDescInfo VipModel::getDescInfoByStr(std::string_view markup) {
  // The part before the first '&' is the type: "2&..." gives type "2" and reads the rest. Without
  // '&' the whole markup is read as type "1", and the colours come from the other colour map.
  const size_t cut = markup.find('&');
  const bool isSingle = cut == markup.npos;
  VipDescInfo info{.type = isSingle ? "1" : std::string(markup.substr(0, cut))};
  for (const auto& [text, quality] : ColorMarkup::read(isSingle ? markup : markup.substr(cut + 1))) {
    const int64_t number = quality.whole(1);
    info.txt.push_back(text);
    info.color.push_back(isSingle ? ColorMapUtil::qualityMapColor(number) : ColorMapUtil::qualityMapColorFor3b(number));
  }
  return info;
}

}  // namespace vip
