/*
 * Turns numbers, levels and links into short texts and values, looks up rows of shared tables, and
 * builds the turn of a wheel. Words and units come from the language files through L. The
 * functions keep no state of their own, and the stage and circle texts build on GetStageStar and
 * GetChinese.
 */
#include "core/global_func.h"

#include "core/bit.h"
#include "core/common_const.h"
#include "core/format.h"
#include "core/language.h"
#include "core/process.h"
#include "core/require.h"
#include "engine/scene/actions.h"
#include "engine/text/utf8.h"

namespace GlobalFunc {

std::string GetCountColorStr(int64_t have, int64_t need) {
  return Format("{wordcolor;%s;%d/%d}", {GetColorStr(need <= have), have, need});
}

bool IsValidNum(const Value& value) { return !value.IsNil() && !(value.IsNumber() && value.Num() == 0); }

std::string FormatHpVal(double value) {
  // This rounds to the nearest tenth, where ConverMoney cuts: 19,990 is shown as 2.0 here.
  if (value >= 1e8) return Format("%.1f", {value / 1e8}) + L("Common.Yi");
  if (value >= 1e4) return Format("%.1f", {value / 1e4}) + L("Common.Wan");
  return Format("%d", {value});
}

std::string ConverMoney(int64_t count, int decimals, bool yi) {
  const int64_t unit = yi && count >= 100'000'000 ? 100'000'000 : 10'000;
  // Negative counts leave here too, in full and without a unit.
  if (count < unit) return std::to_string(count);
  int64_t steps = 1;
  // Four decimals are the most: with 10,000 steps the smaller unit is divided down to 1, and a
  // fifth would make it 0 and the division below fail.
  for (int i = 0; i < std::min(decimals, 4); ++i) steps *= 10;
  // The whole-number division cuts what isn't shown. 12,345 with one decimal: 12,345 / 1,000 is
  // 12, and 12 / 10 is 1.2.
  const Value cut = double(count / (unit / steps)) / double(steps);
  return cut.Str() + L(unit > 10'000 ? "Common.Yi" : "Common.Wan");
}

std::string GetChinese(int number) {
  auto numeral = [](int digit) { return L("Common.ChineseNum." + std::to_string(digit)); };
  if (number < 0 || number > 99) return std::to_string(number);
  if (number == 0) return numeral(0);
  int tens = number / 10, units = number % 10;
  // A single ten has no numeral in front: 15 is "ten five", 23 is "two ten three", and 20 has no
  // units.
  return (tens > 1 ? numeral(tens) : "") + (tens > 0 ? numeral(10) : "") + (units > 0 ? numeral(units) : "");
}

int GetRmbValue(int64_t diamonds) { return int(std::floor(double(diamonds) / COMMON_CONSTS::RMB_DIAMOND)); }

std::string GetLevelRangStr(int low, int high) {
  return std::to_string(low) + (high ? "-" + std::to_string(high) : "") + L("Common.Ji");
}

std::string GetCircleLvStr(int circle, int level, bool chinese) {
  auto number = [&](int n) { return chinese ? GetChinese(n) : std::to_string(n); };
  // A part that is 0 is left out with its unit, so 0 and 0 give an empty text.
  return (circle ? number(circle) + L("Common.Zhuan") : "") + (level ? number(level) + L("Common.Ji") : "");
}

StageStar GetStageStar(int level, bool zero_stage, int stars) {
  if (level <= 0) return {zero_stage ? 0 : 1, 0};
  // Counting from level - 1 keeps the last star in its stage: level 20 is stage 2, star 10, and
  // level 21 is stage 3, star 1. `stars` must not be 0.
  return {(level - 1) / stars + 1, (level - 1) % stars + 1};
}

std::string GetStageStarStr(int stage, int star, bool chinese) {
  if (!chinese) return L("Common.JieXing", {stage, star});
  return L("Common.JieXingStr", {GetChinese(stage), GetChinese(star)});
}

std::string GetStageStarStrByLv(int level, bool chinese) {
  auto [stage, star] = GetStageStar(level);
  return GetStageStarStr(stage, star, chinese);
}

int GetStrLen(std::string_view text) { return utf8FontCount(text); }

std::string GetKey(const Value& award) { return award["type"].Str() + "_" + award["id"].Str(); }

Value GetViewTabIndex(std::string_view link) {
  constexpr std::string_view kMark = "tab#";
  for (size_t at = 0; (at = link.find(kMark, at)) != link.npos;) {
    at += kMark.size();
    // A mark without a digit is skipped and the search goes on behind it. One digit is read, so
    // "tab#12" gives 1.
    if (at < link.size() && link[at] >= '0' && link[at] <= '9') return link[at] - '0';
  }
  return {};
}

bool IsIOS() { return PLATFORM == Platform::IPhone || PLATFORM == Platform::IPad; }

Value GetBuffCfg(int buff_id) {
  Value buffs = GlobalTable("StdBuff"), row = buffs[buff_id];
  if (row["id"].Int() == buff_id) return row;  // most rows have their id as key
  // The slow way, for rows under another key; an id that doesn't exist costs a walk through the
  // whole table.
  for (const auto& [key, other] : buffs.Pairs())
    if (other["id"].Int() == buff_id) return other;
  return {};
}

Value GetSuitSkillCfgByType(int type) {
  // The type is the index, so the order matters; place 0 only fills the gap and isn't read.
  constexpr const char* kTables[] = {"",
                                     "wing_god_suit",
                                     "destiny_god_suit_ql",
                                     "destiny_god_suit_bh",
                                     "destiny_god_suit_zq",
                                     "destiny_god_suit_xw"};
  return type >= 1 && type <= 5 ? Cfg("CLIENT_SUIT_SKILL_CFG")[kTables[type]] : Value();
}

Ref<XAction> GetRotateAction(float from, float to) {
  std::vector<Ref<XAction>> turns;
  // Goes on forward to 0 first, at one turn a second: from 90 it is 270 degrees in 0.75 s.
  if (from != 0) turns.push_back(RotateBy((360 - from) / 360, 360 - from));
  // Eight half turns, quicker in the middle, bring the wheel back to 0 after 1.85 s, so the last
  // turn can be `to` itself.
  for (float seconds : {0.3f, 0.25f, 0.2f, 0.15f, 0.15f, 0.15f, 0.25f, 0.4f})
    turns.push_back(RotateBy(seconds, 180));
  turns.push_back(RotateBy(to / 360, to));
  return Sequence(std::move(turns));
}

}  // namespace GlobalFunc
