// The client's colours: as the engine's, as the six digits that rich texts hold ("48eb00"), and as the whole
// numbers that configuration rows store.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/common_const.h"
#include "engine/base/geometry.h"

// Names with _N are for labels that aren't selected, those with _S for the selected one.
namespace COLOR3B {
// Red, green and blue, from 0 to 255. Colours that also stand in COLORSTR are written out a second
// time there, so a change here doesn't reach rich texts by itself: GREEN{72, 235, 0} is "48eb00"
// there, as 0x48 is 72 and 0xeb is 235. The TAB_ and ACCORDION_ entries have no counterpart there.
// Some names share a value, such as GREEN and COMMON_2, but each is set on its own, so changing
// one leaves the other as it was.
constexpr Color3B WHITE{255, 255, 255}, WHITE_1{247, 241, 223}, WHITE_2{244, 243, 241},
    WHITE_3{230, 230, 230}, WHITE_4{255, 250, 212}, GREEN{72, 235, 0}, GREEN1{2, 219, 63}, BLUE{83, 168, 255},
    BLUE1{25, 116, 253}, BLUE2{1, 250, 253}, BLUE3{30, 255, 243}, BLUE4{2, 192, 215}, BLUE5{0, 180, 255},
    PURPLE{240, 0, 255}, PURPLE1{192, 5, 254}, PURPLE2{255, 0, 246}, ORANGE{235, 155, 0},
    ORANGE1{255, 138, 0}, ORANGE2{255, 186, 0}, RED{238, 18, 18}, RED1{249, 24, 120}, YELLOW{255, 255, 0},
    YELLOW1{234, 189, 61}, YELLOW2{215, 175, 37}, YELLOW3{246, 231, 1}, YELLOW4{255, 238, 91},
    GOLD{255, 202, 59}, GOLD1{255, 203, 58}, GOLD2{251, 255, 147}, BLACK{0, 0, 0}, BROWN{81, 43, 27},
    BROWN2{175, 142, 88}, BROWN3{79, 75, 73}, BROWN4{208, 181, 142}, BROWN5{77, 77, 77}, GRAY{113, 110, 105},
    GRAY2{150, 148, 135}, GRAY3{111, 109, 105}, OLIVE{237, 217, 178}, PINK{219, 112, 219}, G_W{176, 166, 148},
    G_W2{244, 230, 207}, TITLE{255, 220, 59}, COMMON{229, 198, 133}, COMMON_2{72, 235, 0},
    COMMON_TIP{196, 173, 150}, COMMON_TIP_2{255, 244, 63}, CURRENCY{219, 209, 182}, COMMON_BTN{244, 243, 241},
    KEY_POINT{255, 48, 58}, TU1{208, 181, 142}, TU2{253, 231, 171}, TU3{70, 36, 4}, TU4{191, 169, 143},
    TU5{130, 65, 36}, TU6{187, 164, 137}, TU7{255, 194, 175}, TU8{95, 60, 10}, Mi1{255, 225, 194},
    TAB_BAT_TXT_N{167, 139, 111}, TAB_BAT_TXT_S{245, 242, 226}, TAB_BAT2_TXT_N{249, 220, 174},
    TAB_BAT2_TXT_S{239, 166, 51}, TAB_BAT3_TXT_N{146, 107, 88}, TAB_BAT3_TXT_N1{211, 160, 146},
    TAB_BAT3_TXT_S{251, 240, 204}, TAB_BAT4_TXT_N{98, 28, 10}, TAB_BAT4_TXT_S{162, 0, 0},
    TAB_BAT5_TXT_N{198, 168, 120}, TAB_BAT5_TXT_S{255, 251, 238}, ACCORDION_TXT_1_N{188, 157, 124},
    ACCORDION_TXT_1_S{245, 242, 226}, DESTINY_QL{0, 255, 138}, DESTINY_BH{197, 255, 250},
    DESTINY_ZQ{255, 72, 0}, DESTINY_XW{238, 206, 110}, RANK_1{255, 4, 4}, RANK_2{248, 60, 0},
    RANK_3{248, 125, 4};
}  // namespace COLOR3B

// WHITE_1, BROWN and COMMON_BTN differ from those in COLOR3B.
namespace COLORSTR {
// Each text is exactly six digits without a leading "#", since Str2C3b turns any other length into
// white. BLUE reads back as 0x53 = 83, 0xa8 = 168 and 0xff = 255, which is COLOR3B::BLUE. The
// views point at string literals, so they stay valid for the whole run.
constexpr std::string_view WHITE = "ffffff", WHITE_1 = "f8f1df", WHITE_2 = "f4f3f1", WHITE_3 = "e6e6e6",
                           WHITE_4 = "fffad4", GREEN = "48eb00", GREEN1 = "02db3f", BLUE = "53a8ff",
                           BLUE1 = "1974fd", BLUE2 = "01fafd", BLUE3 = "1efff3", BLUE4 = "02c0d7",
                           BLUE5 = "00b4ff", PURPLE = "f000ff", PURPLE1 = "c005fe", PURPLE2 = "ff00f6",
                           ORANGE = "eb9b00", ORANGE1 = "ff8a00", ORANGE2 = "ffba00", RED = "ee1212",
                           RED1 = "f91878", YELLOW = "ffff00", YELLOW1 = "eabd3d", YELLOW2 = "d7af25",
                           YELLOW3 = "f6e701", YELLOW4 = "ffee5b", GOLD = "ffca3b", GOLD1 = "ffcb3a",
                           GOLD2 = "fbff93", BLACK = "000000", BROWN = "512bab", BROWN2 = "af8e58",
                           BROWN3 = "4f4b49", BROWN4 = "d0b58e", BROWN5 = "4d4d4d", GRAY = "716e69",
                           GRAY2 = "969487", GRAY3 = "6f6d69", OLIVE = "edd9b2", PINK = "db70db",
                           G_W = "b0a694", G_W2 = "f4e6cf", TITLE = "ffdc3b", COMMON = "e5c685",
                           COMMON_2 = "48eb00", COMMON_TIP = "c4ad96", COMMON_TIP_2 = "fff43f",
                           CURRENCY = "dbd1b6", COMMON_BTN = "ffffe1", KEY_POINT = "ff303a", TU1 = "d0b58e",
                           TU2 = "fde7ab", TU3 = "462404", TU4 = "bfa98f", TU5 = "824124", TU6 = "bba489",
                           TU7 = "ffc2af", TU8 = "5f3c0a", Mi1 = "ffe1c2", DESTINY_QL = "00ff8a",
                           DESTINY_BH = "c5fffa", DESTINY_ZQ = "ff4800", DESTINY_XW = "eece6e",
                           RANK_1 = "ff0404", RANK_2 = "f83c00", RANK_3 = "f87d04";
}  // namespace COLORSTR

namespace COLOR4B {
// The fourth number is the opacity: 255 is solid, while 50 is about a fifth of that.
constexpr Color4B BLACK{0, 0, 0, 255}, BROWN{28, 26, 25, 50}, BROWN1{22, 21, 21, 50},
    EDGE{29, 13, 8, 255};  // outline of letters on pictures
}  // namespace COLOR4B

// ITEM_COLOR[quality]: a number that isn't listed reads as the first.
template <class T, size_t kCount>
struct ByNumber {
  // The number that items[0] stands for, which lets a table start at 1 or at an enum's first value
  // without a filler entry.
  int first;
  T items[kCount];
  constexpr const T& operator[](int64_t number) const {
    // Subtracting `first` turns the number into an index, and the range test keeps that index
    // inside the array. With first = 1 and six items, number 3 reads items[2] and number 6 reads
    // items[5], while 0, 7 and negative numbers read items[0]. The cast of kCount keeps the
    // comparison signed.
    return items[number >= first && number < first + int64_t(kCount) ? number - first : 0];
  }
};
// Qualities 1 to 6 in the order of the ITEM_COLOR_ enum, so a new quality needs both a new entry
// at the end and a larger count. These shades are separate from the COLOR3B names: quality 1 is
// {1, 249, 59}, not COLOR3B::GREEN.
constexpr ByNumber<Color3B, 6> ITEM_COLOR{
    GameEnum::ITEM_COLOR_GREEN,
    {{1, 249, 59}, {0, 180, 255}, {240, 0, 255}, {255, 138, 0}, {255, 30, 0}, {255, 234, 0}}};
// ROLE_CAMP_0 is 0, so a camp's number is also its index: camp 2 gives GREEN. An unknown camp
// gives WHITE.
constexpr ByNumber<Color3B, 4> CAMP_COLOR3B{GameEnum::ROLE_CAMP_0,
                                            {COLOR3B::WHITE, COLOR3B::ORANGE, COLOR3B::GREEN, COLOR3B::BLUE}};
// Only ranks 1 to 3 are listed. Rank 4 would read as RANK_1, so code that wants another colour for
// lower ranks has to test the rank first.
constexpr ByNumber<Color3B, 3> RANK_COLOR3B{1, {COLOR3B::RANK_1, COLOR3B::RANK_2, COLOR3B::RANK_3}};

// --- from one form to another ---
std::string C3b2Str(Color3B color);
// Takes exactly six digits; any other length is logged and gives white. A pair that isn't
// hexadecimal sets just its own channel to 255, without a log entry: "zz0000" gives {255, 0, 0}.
Color3B Str2C3b(std::string_view color);
Color3B UInt2C3b(uint32_t color);  // 0xRRGGBB; higher bits are ignored
std::string UInt2Str(uint32_t color);
