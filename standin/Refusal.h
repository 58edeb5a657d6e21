// What several features say when they refuse: game.refuse(Refusal::kSoldOut).
#pragma once

namespace Refusal {

// One refusal in both languages. Plain pointers to literals let the constants below be
// `constexpr`, and the texts last as long as the program.
struct Words {
  const char *english, *chinese;
};

// Inside the braces English comes first, then Chinese. Both have the same type, so the compiler
// wouldn't notice a swap, and a text left out would be a null pointer.
inline constexpr Words kNotOpen{"Not open yet.", "尚未开启。"};
inline constexpr Words kVipTooLow{"Your VIP level is too low.", "VIP等级不足。"};
inline constexpr Words kNoSuchCommander{"This commander doesn't exist.", "该指挥官不存在。"};
inline constexpr Words kNoSuchTank{"You don't have that tank.", "你没有这辆战车。"};
inline constexpr Words kNoSuchGear{"You don't have that gear.", "你没有这件装备。"};
inline constexpr Words kNothingToClaim{"There is nothing to claim.", "没有可领取的奖励。"};
inline constexpr Words kClaimed{"You already claimed this reward.", "该奖励已领取。"};
inline constexpr Words kNoSuchGoods{"This isn't for sale.", "该商品不存在。"};
inline constexpr Words kSoldOut{"Sold out.", "已售罄。"};
inline constexpr Words kNoPurchasesLeft{"You can't buy more today.", "今日购买次数已用完。"};
inline constexpr Words kNoChallengesLeft{"No challenges left today.", "今日挑战次数已用完。"};
inline constexpr Words kEmptyFormation{"Put a tank into your formation first.", "请先让战车上阵。"};
inline constexpr Words kReportGone{"This report has expired.", "该战报已过期。"};

}  // namespace Refusal
