/*
 * Keeps the vein's level and the count of active points as the server last told them; asking for a
 * raise changes neither. Each handler stores the new number first and only then refreshes the
 * upgrade line, the red dot and the open windows, as these read it back. Points open strictly in
 * order, so a single count tells which ones are active, and the reason a point must wait follows
 * from that count and the level.
 */
#include "game/supreme/supreme_vein_cc.h"

#include "game/popup/api.h"
#include "game/role/api.h"
#include "game/supreme/api.h"
#include "ui/cost/cost.h"

void SupremeVeinCC::RegisterAllProtocols() {
  RegisterProtocol(SupremeVeinCmd::kAll, [this](int now, int points) {
    level_ = now;
    activeNum_ = points;
    OnChange();
  });
  RegisterProtocol(SupremeVeinCmd::kRaised, [this](int now) {
    constexpr int kNewGrade = 174;
    level_ = now;
    // Level 11 begins the second grade: it is above 10 and leaves 1 over. Level 1 leaves 1 too but
    // fails the first test, so it bursts a star as levels 2 to 10 do. Level 0 shows nothing.
    if (level_ > OneGradeCount && level_ % OneGradeCount == 1)
      PlayEffectOnceNew(kNewGrade);
    else if (level_)
      FlushOpenByDef("Supreme#Vein", 0, "star");
    OnChange();
    // A new grade sends no star flush, so without this one the page would not scroll to a point
    // that is ready.
    if (getActiveRemind()) FlushOpenByDef("Supreme#Vein", 0, "active");
  });
  RegisterProtocol(SupremeVeinCmd::kActivated, [this](int points) {
    activeNum_ = points;
    PlayEffectOnceNew(20);
    OnChange();
    FlushOpenByDef("Supreme#Vein", 0, "active");
    FlushOpenByDef("SupremeVeinActive", 0, "update");
  });
  RegisterProtocol(SupremeVeinCmd::kOpened, [] { PopupApi::DelayShowSpecial("SupremeVein"); });
}

void SupremeVeinCC::Init() {
  BaseProtocol::Init();
  ups_ = New<UpgradeLine>(UpgradeLine::Config{.next = [this](int) { return std::vector{GetUpgrade()}; },
                                              .send = [this](const Upgrade&, bool) { SendUp(); },
                                              .views = {"Supreme#Vein"},
                                              .remind = "SupremeVeinRemind",
                                              .cond = "CondId564",
                                              .raises = true});
  RegistRemind("SupremeVeinPoint", "Supreme#Vein", ON(getActiveRemind));
}

void SupremeVeinCC::OnChange() {
  ups_->OnChange();
  DoRemindDelayTime("SupremeVeinPoint");
}

std::string SupremeVeinCC::GetPointName(const Value& point) {
  enum { Gods = 1, RealAncient, ZhuXian, JiMie, Nirvana };  // lines of equipment, by addType
  constexpr int kGods = 22, kDragonSlayers = 32;            // the last slots of each; rare parts follow
  const int type = int(point["addType"].Int()), pos = int(point["addPos"].Int());
  // Positions above 22 count anew in both other tables: 25 reads entry 3 of the role's names, 35
  // reads entry 13 of the later parts.
  const bool is_later = type == Gods && pos > kGods, is_dragon = is_later && pos <= kDragonSlayers;
  const Value line = Language("Supreme")["Strengthens"][std::clamp(type, int(Gods), int(Nirvana))],
              slot = is_dragon                          ? Language("Role")["EquipName"][pos - kGods]
                     : is_later                         ? Language("TuLongEquip")["SlotName"][pos - kGods]
                     : type == Gods                     ? Language("Ancient")["SlotName"][pos]
                     : type == RealAncient              ? Language("RealAncient")["Name"][pos]
                     : type == ZhuXian || type == JiMie ? Language("ZhenFa")["Name"][pos]
                                                        : Language("Role")["EquipName"][pos];
  return L("Supreme.Target", {is_dragon ? L("Supreme.DragonSlayers") : line.Str(), slot, point["addRate"]});
}

std::string SupremeVeinCC::GetLack(int index) const {
  // With two points active, 3 goes on to the level test and 4 has to wait. An active point isn't
  // refused here, so callers ask IsActive as well.
  if (index > activeNum_ + 1) return L("Supreme.OneByOne");
  return level_ < GetPoint(index)["needLev"].Int() ? L("Supreme.TooLow") : "";
}

Upgrade SupremeVeinCC::GetUpgrade() const {
  Upgrade up = Upgrade::OfLevel({{"allLev", GetCfg()["levCfg"]}}, level_);
  // From maxLevel on the price is emptied, whatever the table holds.
  up.price = level_ < GetCfg()["maxLevel"].Int() ? Cost::FirstOf(up.price) : Value();
  if (up.IsTop()) up.next_attrs = {};
  up.way = Value::List({160, 35, 113});
  return up;
}

PROVIDE(SupremeApi::GetVeinLevel, SupremeVeinCC::GetLevel);
