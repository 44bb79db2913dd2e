// Small texts and counts that every feature needs.
#pragma once
#include <string>
#include <string_view>

#include "core/color_def.h"
#include "core/value.h"
#include "engine/base/handle.h"

class XAction;

namespace GlobalFunc {

// --- enough or not ---
inline std::string_view GetColorStr(bool enough) { return enough ? COLORSTR::GREEN : COLORSTR::RED; }
inline std::string_view GetColorStrGray(bool enough) { return enough ? COLORSTR::GREEN : COLORSTR::GRAY; }
inline Color3B GetColor3B(bool enough) { return enough ? COLOR3B::GREEN : COLOR3B::RED; }
std::string GetCountColorStr(int64_t have, int64_t need);  // 3/5 in red, for rich texts

// --- numbers ---
bool IsValidNum(const Value& value);                                       // neither nil nor 0
std::string FormatHpVal(double value);                                     // 12345 is 1.2万
std::string ConverMoney(int64_t count, int decimals = 0, bool yi = true);  // rounded down; 亿 only with `yi`
std::string GetChinese(int number);                                        // 0 to 99
int GetRmbValue(int64_t diamonds);                                         // in units of money, rounded down
std::string GetLevelRangStr(int low, int high = 0);                        // 50-60级
std::string GetCircleLvStr(int circle, int level, bool chinese = false);   // 3转80级

// --- levels that are shown as stages of some stars ---
struct StageStar {
  int stage, star;
};
StageStar GetStageStar(int level, bool zero_stage = false, int stars = 10);  // level 11 is stage 2, star 1
std::string GetStageStarStr(int stage, int star, bool chinese = false);
std::string GetStageStarStrByLv(int level, bool chinese = false);

// --- texts ---
int GetStrLen(std::string_view text);          // characters
std::string GetKey(const Value& award);        // "type_id"
Value GetViewTabIndex(std::string_view link);  // the digit behind "tab#"; nil without one

bool IsIOS();

// --- rows of shared tables; nil if there is none ---
Value GetBuffCfg(int buff_id);
Value GetSuitSkillCfgByType(int type);  // 1 to 5

// Turns a wheel from one angle to another (0 to 360 degrees) with four whole turns between.
Ref<XAction> GetRotateAction(float from, float to);

}  // namespace GlobalFunc
