#include "game/charge/combine_succession_cc.h"

#include "core/bit.h"

void CombineSuccessionCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Misc2;
  auto on = [this](int command, auto read) {
    RegisterProtocol(command, [this, read](MsgReader& in) {
      read(in);
      days->OnChange();
    });
  };
  auto claimed = [](Grades& grades) {
    return [&grades](MsgReader& in) {
      const int grade = in.UChar(), day = in.UChar();
      grades.At(grade).claimed.Set(day, 1);
    };
  };
  on(147, [this](MsgReader& in) { stateData = {}, ReadAll(in, stateData); });
  on(192, [this](MsgReader& in) { ReadAll(in, stateData2); });
  on(146, claimed(stateData));
  on(193, claimed(stateData2));
  on(194, [this](MsgReader& in) { secondOpen = in.UChar(); });
  on(195, [this](MsgReader& in) {
    for (int grade = 1, count = in.UChar(); grade <= count; ++grade) stateData198.Set(grade, ReadBits(in));
  });
  on(196, [this](MsgReader& in) { second198Open = in.UChar(); });
  on(197, [this](MsgReader& in) {
    const int grade = in.UChar();
    stateData198.Set(grade, ReadBits(in));
  });
}

void CombineSuccessionCC::ReadAll(MsgReader& in, Grades& grades) {
  for (int grade = 1, count = in.Char(); grade <= count; ++grade) {
    RechargeDays::Counted counted{.day = in.Char()};
    for (int day = 1; day <= counted.day; ++day) counted.claimed.Push(in.Char());
    grades.Set(grade, counted);
  }
}

// The lowest bit belongs to no day.
RechargeDays::Counted CombineSuccessionCC::ReadBits(MsgReader& in) {
  constexpr int kMost = 15;
  RechargeDays::Counted counted{.day = in.UShort()};
  const int bits = in.UShort();
  for (int day = 1; day <= std::min(counted.day, kMost); ++day)
    counted.claimed.Push(HasBit(uint64_t(bits), day + 1));
  return counted;
}

void CombineSuccessionCC::Init() {
  BaseProtocol::Init();
  int further = 0;
  for (const Value& row : Cfg("CombineDrawRechargeCfg"))
    further = std::max(further, int(row["gradeList"].Count()));
  days = New<RechargeDays>(RechargeDays::Config{
      .grades = kBase + further,
      .cfg = ON(GetTypeCfg),
      .counted = ON(GetTypeInfo),
      .claim = ON(SendReceive),
      .shows = ON(IsOpen),
      .awards =
          [this](int tab, int day) {
            Value awards = Value::NewTable();
            for (const Value& list : {GetTypeCfg(tab)["awardLists"][day]["awards"], GetExtraAward(tab, day)})
              for (const Value& award : list) awards.Push(award);
            return awards;
          },
      .view = "ChargeEveryDay#CombineSuccession",
      .remind = "CombineSuccession"});
}

void CombineSuccessionCC::SendReceive(int tab, int day) {
  if (tab > kBase) return SendProto(161, UChar(tab - kBase), UChar(day));
  SendProto(secondOpen ? 160 : 127, UChar(tab), UChar(day));
}

Value CombineSuccessionCC::GetOriCfg() const {
  return (secondOpen ? Cfg("ContiCombinDrawListCfg")[secondOpen] : Cfg("CombinContiDrawCfg"))["drawList"];
}

Value CombineSuccessionCC::Get198Cfg() const {
  Value grades;
  for (const Value& row : Cfg("CombineDrawRechargeCfg"))
    if (second198Open && row["combineTimes"].Int() <= second198Open) grades = row["gradeList"];
  return grades;
}

Value CombineSuccessionCC::GetTypeCfg(int tab) const {
  return tab > kBase ? Get198Cfg()[tab - kBase] : GetOriCfg()[tab];
}

RechargeDays::Counted CombineSuccessionCC::GetTypeInfo(int tab) const {
  if (tab > kBase) return stateData198[tab - kBase];
  return (secondOpen ? stateData2 : stateData)[tab];
}

bool CombineSuccessionCC::IsOpen(int tab) const {
  const bool is_base = tab <= kBase;
  for (int other = is_base ? 1 : kBase + 1; GetTypeCfg(other) && (!is_base || other <= kBase); ++other)
    if (!days->IsDone(other)) return true;
  return false;
}

Value CombineSuccessionCC::GetExtraAward(int tab, int day) const {
  const Value cfg = Cfg("CombineContiTicketAwardCfg");
  if (!GlobalFunc::CheckCombineCond(int(cfg["combineTimes"].Int()), int(cfg["combineDay"].Int()))) return {};
  if (!(tab > kBase ? second198Open : secondOpen)) return {};
  return cfg["allGrade"][tab]["awardLists"][day]["awards"];
}
