// Lists of attributes, {type, value, job}: sums, scores, and what players read of them. Without a job an entry is for all
// professions. Other features ask the ports of api.h.
#pragma once
#include "core/attribute_type.h"
#include "core/value.h"

namespace CommonDataManager {
Value ScreenJobOtherAttr(const Value& attrs, int job = 0);   // what counts for a profession; 0: the role's
Value AddAttr(const Value& a, const Value& b, int job = 0);  // types of `a` first
Value MulAtt(const Value& attrs, double factor);             // rounded down
double GetAttrValueInArray(const Value& attrs, int type);
int64_t GetAttrSetScore(const Value& attrs, int job = 0);
}  // namespace CommonDataManager

namespace AttrText {
struct Options {
  bool merge = true;  // minimum and maximum stand on one row
  int prof = 0;       // 0: the role's own
  bool no_plus = false;
  bool all_ranges = false;  // also attack ranges of other professions
};
Value FormatRoleAttrStr(const Value& attrs, const Options& options);
std::string FormatValueStr(int type, double value, bool no_plus = false);
bool IsFloatAttr(int type);
std::string GetName(int type);  // "": none
}  // namespace AttrText
