#include "award/AwardKind.h"
#include "core/ColorMapUtil.h"
#include "core/Config.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"

namespace award {

namespace {
constexpr TextId kExperience = 8024_text;

std::string coin(const std::string& name) { return "Resources/common/icon/coin/" + name + ".png"; }

void describeExperience(const Value&, ItemData& item) {
  item.bg = itemFrame(3);
  item.icon = coin("user_exp_icon");
  item.name = text(kExperience);
}

// Describes an award of a currency. Most currencies have the frame and the colour of their quality, and a picture that
// is named by their type.
void describeCurrency(const Value& row, const Value& award, ItemData& item) {
  describeByRow(row, item);
  item.bg = itemFrame(row["frame"].whole(item.quality));
  item.nameTextColor = ColorMapUtil::qualityMapColor(row["color"].whole(item.quality));
  item.intro = tableText(row, "intro");
  item.icon = coin(row["icon"].text(row["id"].text()));
  item.iconScale = float(row["icon_scale"].number(1));  // some pictures are drawn small, to stand beside a number
  if (award["id"].whole() == 1 && row["by_level"].flag()) item.num *= player::commander().level;
}
}  // namespace

void install() {
  onAward({AwardType::USER_EXP}, {.describe = describeExperience});
  for (const auto& [type, row] : config("currency").fields())
    onAward({int(row["id"].whole())}, {.describe = std::bind_front(describeCurrency, row)});
}

}  // namespace award
