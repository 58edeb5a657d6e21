// What else differs between the languages of the build, beside the texts: English words are longer, so they are written
// smaller or stand elsewhere, and some are left out.
//
//   label.setFont(font, InternationalUtil::getTankFontSize());
#pragma once
#include <string>

#include "base/Value.h"
#include "core/Dru.h"

class Sprite;

namespace InternationalUtil {

// A value for English and one for all other languages.
template <class T>
struct ByLanguage {
  T english, other;
  T operator()() const { return dru.language == "en" ? english : other; }
};
using Number = ByLanguage<float>;
using Flag = ByLanguage<bool>;
using Words = ByLanguage<const char*>;

// --- Sizes of letters
inline constexpr Number getTankFontSize{19, 22};                    // a tank's name, at its small picture
inline constexpr Number gettLevelHeight{18, 20};                    // level of a tank in the advancement list
inline constexpr Number getTankTipFontSize{18, 20};                 // tank tip
inline constexpr Number getItemIconNameFontSize{20, 18};            // name under an item's icon
inline constexpr Number getLabel1FontSize{20, 24};                  // headings of the arena's award preview
inline constexpr Number getInspectionDialogFontSize{18, 22};        // daily review
inline constexpr Number getFarmMsgCellFontSize{17, 21};             // clan farm
inline constexpr Number getOpenPCellFontSize{16, 21};               // clan banquet
inline constexpr Number getMailDialogReceiverNameFontSize{20, 24};  // receiver of a mail
inline constexpr Number getPlunderLogCellNameFontSize{20, 24};      // plunder log
inline constexpr Number getSupplyInfoCellFontSize{18, 24};          // supply
inline constexpr Number getPrivilegeTxt{20, 24};                    // VIP privileges

// --- Places and sizes
inline constexpr Number getTankItemNameY{25, 20};
inline constexpr Number getTankInfoListLayoutHeight{1, 2};  // how many talents a row of the tank information holds
inline constexpr Number getInspectionDialogX{225, 255};
inline constexpr Number getInspectionDialogContentSize{670, 650};
inline constexpr Number getMailDialogReceiverNameX{140, 125};
inline constexpr Number getRechargeViewVip{40, 80};
inline constexpr Number getVipPrivilegeCellX{110, 160};
inline constexpr Number getVipPrivilegeCellAwardListX{180, 230};
inline constexpr Number getTankTipBasisTitleX{65, 60};
inline constexpr Number getTankTipTalentTitleX{65, 50};
inline constexpr Number getTankDesTitleX{65, 60};
inline constexpr Number getTankBgX{370, 400};
inline constexpr Number getTankBgY{-60, 100};

// --- Words
inline constexpr Words blank{" ", ""};                         // between two words; Chinese doesn't part them
inline constexpr Words StatusTxt1{"COME SOON", "(即将开放)"};  // a server's state in the list of servers: it opens soon
inline constexpr Words StatusTxt2{"NEW", "(新服)"};
inline constexpr Words StatusTxt3{"HOT", "(火爆)"};
inline constexpr Words StatusTxt4{"Maint", "(维护)"};
inline constexpr Words isShowLv{"Lv.", ""};  // stands before the levels of a mine

// --- Whether a text is shown
inline constexpr Flag isShowMailContents{false, true};  // the beginning of a mail behind its title
inline constexpr Flag isShowMailName{false, true};      // names under the awards of a month card
inline constexpr Flag isShowBinding{false, true};       // in the settings: the words that lead to binding an account

// A large amount in few characters: 12345K, or 1234W in Chinese. Up to 9,999,999 it stays as it is.
std::string getResNumString(const Value& amount);

// The ground behind the title of a battle's result, which in English has a shape of its own.
void setResultTitleBg(Sprite& titleBg, bool isVictory);

}  // namespace InternationalUtil
