// Values by language for the screens of downloaded modules, beside those of core/InternationalUtil.h.
#pragma once
#include "core/ColorMapUtil.h"
#include "core/InternationalUtil.h"
#include "core/TextUtil.h"

namespace InternationalUtil {

inline constexpr Words getRechargeItemPrice{"$", "￥"};  // the currency's sign before a price

// Values that the layouts of this client's own screens hold by now; only downloaded modules still ask for them.
inline constexpr Number getAwardPreviewDialogFontSize{20, 24};  // lines of the arena's award preview
// How far the first heading of the award preview is below its panel's top.
inline constexpr Number getLabel1Height{100, 80};
inline constexpr Number getBattleResultViewExpBarWidth{56, 16};       // x of the bar
inline constexpr Number getBattleResultViewAwardListWidth{150, 110};  // x of the list
inline constexpr Number getBattleResultViewRefreshLabelX{66, 52};
inline constexpr Number getPlunderLogCellx{-5, 0};
inline constexpr Number getPlunderLogCelly{10, 0};
inline constexpr Number getLoginGiftCellX{48, 110};
inline constexpr Number getServerGiftCelldayPicX{120, 155};   // the word "day" beside the days 1 to 9
inline constexpr Number getServerGiftCelldayPicX1{147, 182};  // the same word beside the days from 10 on
inline constexpr Number getServerGiftCelldayPicX2{37, 114};   // the day's number
inline constexpr Number getPrivilegeTxtBtnX{550, 340};
inline constexpr Number getTankTipAdvanceCheckTitleX{98, 82};

// Places within the widget that shows a tank's attribute.
inline constexpr Number getAttributeValueLabelX{57, 0};
inline constexpr Number getAttributeValueLabelAnchor{0, 1};  // 1 is the right edge
inline constexpr Number getAttributeValueLabelNameX{-40, 0};
inline constexpr Number getAttributeValueLabelY{2, 0};

// Whether cells of tanks have the badge of the refit.
inline bool hasTankReform() { return dru.language == "en" || dru.language == "cn"; }

// The word for minutes at the end of a duration. In English these functions return an empty text.
inline constexpr TextId kMinutesLast = 70016_text, kMinutesUnit = 70025_text;
inline std::string isShow1() { return dru.language == "en" ? "" : text(kMinutesLast); }
inline std::string isShow2() { return dru.language == "en" ? "" : text(kMinutesUnit); }

}  // namespace InternationalUtil

namespace ColorMapUtil {

// The colour of an announcement: `kind` is 0 for a plain one and 1 for one that matters. Other kinds have no colour.
inline std::optional<Color> getAnnounceColor(const Value& kind) {
  const int64_t number = kind.whole(-1);
  return number == 0 ? std::optional(Color{255, 255, 255}) : number == 1 ? std::optional(LOSS) : std::nullopt;
}

}  // namespace ColorMapUtil
