/*
 * Keeps the client's state of recharge days after a merge and feeds it to one RechargeDays object.
 * Tabs up to kBase use one of two versions, chosen by secondOpen_; higher tabs are further grades,
 * numbered from 1 in their own list and messages. Table, state and claim must all make the same
 * choice, or a tab would show one version and claim from another. Messages fill the lists, and the
 * callbacks set in Init read them.
 */
#include "game/charge/combine_succession_cc.h"

#include "core/bit.h"
#include "core/set_first.h"

void CombineSuccessionCC::RegisterAllProtocols() {
  using namespace CombineDaysCmd;
  using Told = CombineDaysCmd::Grades;
  // Builds the handler for either version. The list is captured by reference, so the mark lands in
  // the member itself and not in a copy.
  auto claimed = [](Grades& grades) {
    return [&grades](int grade, int day) { grades.At(grade).claimed.Set(day, 1); };
  };
  RegisterProtocol(kFirst, days_, [this](const Told& grades) { stateData_ = Count(grades); });
  RegisterProtocol(kSecond, days_, [this](const Told& grades) { SetFirst(stateData2_, Count(grades)); });
  RegisterProtocol(kFirstClaimed, days_, claimed(stateData_));
  RegisterProtocol(kSecondClaimed, days_, claimed(stateData2_));
  RegisterProtocol(kSecondOpen, days_, [this](int is_open) { secondOpen_ = is_open; });
  RegisterProtocol(kFurther, days_, [this](const List<Days>& grades) {
    // The message holds all further grades, so the old ones go first; otherwise Push would add the
    // new ones behind them.
    stateData198_.Clear();
    for (const Days& grade : grades) stateData198_.Push(Count(grade));
  });
  RegisterProtocol(kFurtherOpen, days_, [this](int merges) { second198Open_ = merges; });
  RegisterProtocol(kFurtherOne, days_,
                   [this](int grade, const Days& told) { stateData198_.Set(grade, Count(told)); });
}

CombineSuccessionCC::Grades CombineSuccessionCC::Count(const CombineDaysCmd::Grades& grades) {
  Grades counted;
  for (const auto& grade : grades) counted.Push({.day = int(grade.Count()), .claimed = grade});
  return counted;
}

// Day i is bit i, so the lowest bit is unused.
RechargeDays::Counted CombineSuccessionCC::Count(const CombineDaysCmd::Days& told) {
  // A 16-bit field with its lowest bit unused has room for 15 days. HasBit counts from 1, hence
  // day + 1: a value of 6 with a count of 3 marks days 1 and 2 as claimed and day 3 as not.
  constexpr int kMost = 15;
  RechargeDays::Counted counted{.day = told.count};
  for (int day = 1; day <= std::min(counted.day, kMost); ++day)
    counted.claimed.Push(HasBit(uint64_t(told.claimed), day + 1));
  return counted;
}

void CombineSuccessionCC::Init() {
  BaseProtocol::Init();
  // Takes the longest list of any row, so there are enough tabs whichever row applies later. Lists
  // of 2 and 4 grades give kBase + 4 tabs, and IsOpen decides which of them show.
  int further = 0;
  for (const Value& row : Cfg("CombineDrawRechargeCfg"))
    further = std::max(further, int(row["gradeList"].Count()));
  days_ = New<RechargeDays>(RechargeDays::Config{
      .grades = kBase + further,
      .cfg = ON(GetTypeCfg),
      .counted = ON(GetTypeInfo),
      .claim = ON(SendReceive),
      .shows = ON(IsOpen),
      .awards =
          [this](int tab, int day) {
            // Both lists are copied into a new table, so the configured awards aren't changed. An
            // empty extra list adds nothing.
            Value awards = Value::NewTable();
            for (const Value& list : {GetTypeCfg(tab)["awardLists"][day]["awards"], GetExtraAward(tab, day)})
              for (const Value& award : list) awards.Push(award);
            return awards;
          },
      .view = "ChargeEveryDay#CombineSuccession",
      .remind = "CombineSuccession"});
}

void CombineSuccessionCC::SendReceive(int tab, int day) {
  // The server counts further grades from 1, so tab kBase + 1 is sent as grade 1.
  if (tab > kBase) return SendProto(CombineDaysCmd::kClaimFurther, tab - kBase, day);
  SendProto(secondOpen_ ? CombineDaysCmd::kClaimSecond : CombineDaysCmd::kClaimFirst, tab, day);
}

// secondOpen_ is both the switch and the row: 0 means the first version, any other value picks
// that row of the second table.
Value CombineSuccessionCC::GetOriCfg() const {
  return (secondOpen_ ? Cfg("ContiCombinDrawListCfg")[secondOpen_] : Cfg("CombinContiDrawCfg"))["drawList"];
}

Value CombineSuccessionCC::GetTypeCfg(int tab) const {
  return tab > kBase ? GetFurtherGrades(second198Open_)[tab - kBase] : GetOriCfg()[tab];
}

RechargeDays::Counted CombineSuccessionCC::GetTypeInfo(int tab) const {
  if (tab > kBase) return stateData198_[tab - kBase];
  return (secondOpen_ ? stateData2_ : stateData_)[tab];
}

// Tabs of one kind show or hide together: a finished tab stays while another of its kind has
// something left. The base loop must stop at kBase, since GetTypeCfg would go on with further
// grades there. Without any configured grade the result is false.
bool CombineSuccessionCC::IsOpen(int tab) const {
  const bool is_base = tab <= kBase;
  for (int other = is_base ? 1 : kBase + 1; GetTypeCfg(other) && (!is_base || other <= kBase); ++other)
    if (!days_->IsDone(other)) return true;
  return false;
}

Value CombineSuccessionCC::GetExtraAward(int tab, int day) const {
  const Value cfg = Cfg("CombineContiTicketAwardCfg");
  if (!GlobalFunc::CheckCombineCond(int(cfg["combineTimes"].Int()), int(cfg["combineDay"].Int()))) return {};
  // Each kind needs its own switch, so base grades get no extras in the first version. The table
  // below is indexed by the whole tab number, with further grades after the base ones.
  if (!(tab > kBase ? second198Open_ : secondOpen_)) return {};
  return cfg["allGrade"][tab]["awardLists"][day]["awards"];
}
