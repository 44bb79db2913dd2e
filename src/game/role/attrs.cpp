/*
 * Adds, scales and scores lists of attributes and turns them into rows of text. Entries meant for
 * another profession are left out of sums, scores and rows, for which OwnProf settles the
 * profession once per call and IsFor tests the entry. Scoring reads its units from a cache that
 * fills by profession, and the text functions take names, signs and formats from the tables. The
 * ports at the end hand the same functions to other features.
 */
#include "game/role/attrs.h"

#include "core/agent_adapter.h"
#include "core/format.h"
#include "engine/engine.h"
#include "feature.h"
#include "game/role/api.h"

using namespace GAME_ATTRIBUTE_TYPE;

namespace {

// Scores of one unit of each attribute, by profession: filled from the table when they are first needed.
struct Valuation {
  std::map<int, std::map<int, double>> of_prof;
};
const std::map<int, double>& GetValuation(int prof) {
  // try_emplace reports whether the profession is new, and the table is read just then; later
  // calls loop over an empty Value. A profession without rows is remembered too, as an empty map.
  // The reference returned stays valid when others are added, as std::map does not move its
  // elements.
  const auto [found, is_new] = Engine::Get<Valuation>().of_prof.try_emplace(prof);
  for (const Value& row : is_new ? Cfg("EquipValuation")[prof] : Value())
    found->second[int(row["attrId"].Int())] = row["unitVal"].Num();
  return found->second;
}

// Minimum and maximum of attack and defence are attributes of their own, and shown as one range.
constexpr int kPairGap = 2, kFirstPair = PHYSICAL_ATTACK_MIN_ADD, kLastPair = MAGIC_DEFENCE_MAX_POWER;
bool IsPaired(int type) { return type >= kFirstPair && type <= kLastPair; }
// Types run in groups of four from kFirstPair: offsets 0 and 1 are minima, 2 and 3 their maxima.
// Offset 5 is thus a minimum (5 % 4 = 1), and its partner is offset 7.
bool IsMinimum(int type) { return (type - kFirstPair) % 4 < kPairGap; }
int PartnerOf(int type) { return IsMinimum(type) ? type + kPairGap : type - kPairGap; }

// The profession with that kind of attack; 0: all.
int ProfOf(int type) {
  // Each group of four attack types belongs to one profession: offsets 0 to 3 give 1, 4 to 7 give
  // 2. Defence types are paired as well but serve all, so they give 0.
  return IsPaired(type) && type < PHYSICAL_DEFENCE_MIN_ADD ? 1 + (type - kFirstPair) / 4 : 0;
}

// A given profession is reduced to its base one; 0 asks the RoleData instance, which must exist by
// then.
int OwnProf(int prof) {
  return prof ? RoleData::GetRoleBaseProf(prof) : RoleData::Instance->GetRoleBaseProf();
}
bool IsFor(const Value& attr, int prof) { return !attr["job"].Int() || attr["job"].Int() == prof; }

Value Entry(int type, double value) { return {{"type", type}, {"value", value}}; }

// An empty string means that the type has no color of its own, and FormatRoleAttrStr then leaves
// the color keys out.
std::string Color(int type) {
  if (type == 83 || type == 84 || type == 164 || type == 165) return "ff2828";
  if (type == 112 || (type >= 195 && type <= 200)) return "1974fd";
  if (type == 134 || (type >= 201 && type <= 212) || type == 10001) return "00b4ff";
  return type == 183 ? "02db3f" : "";
}

}  // namespace

// --- sums ---

Value CommonDataManager::ScreenJobOtherAttr(const Value& attrs, int job) {
  // Builds new entries without the job, so AddAttr can change them without writing into the list
  // it was given.
  Value list = Value::NewTable();
  for (const Value& attr : attrs)
    if (IsFor(attr, OwnProf(job))) list.Push(Entry(int(attr["type"].Int()), attr["value"].Num()));
  return list;
}

Value CommonDataManager::AddAttr(const Value& a, const Value& b, int job) {
  Value sum = ScreenJobOtherAttr(a, job);
  // Each entry of `b` is looked up in the growing sum, so types repeated in `b` are merged as
  // well: 10 in `a` with 5 and 3 in `b` give 18. Repeats within `a` stay separate, and the last of
  // them takes the addition.
  for (const Value& more : ScreenJobOtherAttr(b, job)) {
    Value same;
    for (const Value& attr : sum)
      if (attr["type"] == more["type"]) same = attr;
    if (same)
      same.Set("value", same["value"].Num() + more["value"].Num());
    else
      sum.Push(more);
  }
  return sum;
}

Value CommonDataManager::MulAtt(const Value& attrs, double factor) {
  constexpr double kRounding = 1e-6;  // 29% of 100 are 28.999...
  // The loop writes into the entries, so it works on a copy; callers pass rows of the tables, as
  // GetUpgrade does with props.
  Value list = attrs.Copy();
  for (Value attr : list) attr.Set("value", std::floor(attr["value"].Num() * factor + kRounding));
  return list;
}

// Gives the first entry of that type whatever its job, and 0 if there is none.
double CommonDataManager::GetAttrValueInArray(const Value& attrs, int type) {
  for (const Value& attr : attrs)
    if (attr["type"].Int() == type) return attr["value"].Num();
  return 0;
}

int64_t CommonDataManager::GetAttrSetScore(const Value& attrs, int job) {
  const int prof = OwnProf(job);
  const auto& units = GetValuation(prof);
  double score = 0;
  for (const Value& attr : attrs)
    if (const auto unit = units.find(int(attr["type"].Int())); unit != units.end() && IsFor(attr, prof))
      score += attr["value"].Num() * unit->second;
  // Fractions are cut once, from the total: 1.5 and 0.5 score 2, where cutting each would give 1.
  // Types without a unit add nothing.
  return int64_t(score);
}

// --- texts ---

std::string AttrText::GetName(int type) { return Language("Role")["BuffAttrName"][type].Str(); }
bool AttrText::IsFloatAttr(int type) {
  return Cfg("AttrDataTypes")[type] == Cfg("eAttribueTypeDataType")["adFloat"];
}

std::string AttrText::FormatValueStr(int type, double value, bool no_plus) {
  // The rate selects the format: at 0.0001 a value of 1200 reads 12% and 1250 reads 12.50%, while
  // at 0.01 a value of 12 reads 12%. Float attributes are tested first, where 0.12 reads 12%.
  const double rate = Cfg("GAME_ATTRIBUTE_FORMAT")[type]["val_rate"].Num();
  std::string text = Value(value).Str();
  if (IsFloatAttr(type)) {
    text = Value(value * 100).Str() + "%";
  } else if (rate == 0.0001) {
    const bool whole = std::fmod(value, 100) == 0;
    text = whole ? std::to_string(int64_t(value / 100)) + "%" : Format("%.2f%%", {value / 100});
  } else if (rate == 0.01) {
    text = std::to_string(int64_t(value)) + "%";
  } else if (type == DIE_REFRESH_HP_PRO || type == Dizzy || type == CONTROL_SKILL_IMMUNE) {
    text += Language("Common")["TimeList"]["s"].Str();
  } else if (type == REDUCE_PK_DAMAGE) {
    text += "级以下BOSS";
  }
  // Zero takes the plus sign too, while a negative value brings its own minus.
  return Cfg("GAME_ATTRIBUTE_PLUS_SIGN")[type] && !no_plus && value >= 0 ? "+" + text : text;
}

Value AttrText::FormatRoleAttrStr(const Value& attrs, const Options& options) {
  const int prof = OwnProf(options.prof);
  // The first pass collects the halves of ranges, so the second can tell at either half whether
  // its partner is in the list. Without `merge` the map stays empty, and each half gets a row of
  // its own.
  std::map<int, double> halves;
  for (const Value& attr : attrs)
    if (const int type = int(attr["type"].Int()); options.merge && IsPaired(type) && IsFor(attr, prof))
      halves[type] = attr["value"].Num();

  Value rows = Value::NewTable();
  for (const Value& attr : attrs) {
    const int type = int(attr["type"].Int());
    const double value = attr["value"].Num();
    if (!IsFor(attr, prof) || type == RING_ADD_RATE) continue;
    if (halves.contains(type) && halves.contains(PartnerOf(type))) {
      // The row is made at the minimum, and the maximum is skipped because that row already holds
      // it. Attack ranges of other professions are dropped unless all_ranges is set; defence has
      // ProfOf 0 and passes.
      if (!IsMinimum(type) || (!options.all_ranges && ProfOf(type) && ProfOf(type) != prof)) continue;
      const int most = PartnerOf(type);
      rows.Push({{"type_str", GetName(kRangeName + type)},
                 {"value_str", FormatValueStr(type, value) + "-" + FormatValueStr(most, halves[most])},
                 {"type", type},
                 {"value", value},
                 {"type_r", most},
                 {"value_r", halves[most]}});
      continue;
    }
    // A half whose partner is missing ends up here as well, as a single value under its own name.
    Value single{{"type_str", GetName(type)},
                 {"value_str", FormatValueStr(type, value, options.no_plus)},
                 {"type", type},
                 {"value", value}};
    if (const std::string color = Color(type); !color.empty()) {
      single.Set("type_color", color);
      single.Set("value_color", color);
    }
    rows.Push(single);
  }
  return rows;
}

static std::string GetGameName() { return AgentAdapter::Instance->GetGameName(); }
PROVIDE(CommonDataManagerApi::GetGameName, GetGameName);

static Value FormatRows(const Value& attrs, bool no_plus) {
  return AttrText::FormatRoleAttrStr(attrs, {.no_plus = no_plus});
}
static Value FormatOfJob(const Value& attrs, int job) {
  return AttrText::FormatRoleAttrStr(attrs, {.prof = job});
}
PROVIDE(RoleApi::FormatRoleAttrStr, FormatRows);
PROVIDE(RoleApi::FormatAttrOfJob, FormatOfJob);
// Messages may be read without a RoleData.
static bool IsFloat(int type) { return RoleData::Instance && AttrText::IsFloatAttr(type); }
PROVIDE(RoleApi::IsFloatAttr, IsFloat);
PROVIDE(CommonDataManagerApi::AddAttr, CommonDataManager::AddAttr);
PROVIDE(CommonDataManagerApi::MulAtt, CommonDataManager::MulAtt);
PROVIDE(CommonDataManagerApi::GetAttrSetScore, CommonDataManager::GetAttrSetScore);
