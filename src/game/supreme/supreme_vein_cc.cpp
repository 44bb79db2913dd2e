#include "game/supreme/supreme_vein_cc.h"

#include "game/popup/api.h"
#include "game/role/api.h"
#include "game/supreme/api.h"

void SupremeVeinCC::RegisterAllProtocols() {
  RegisterProtocol(SupremeVeinCmd::kAll, [this](int now, int points) {
    level_ = now;
    activeNum_ = points;
    OnChange();
  });
  RegisterProtocol(SupremeVeinCmd::kRaised, [this](int now) {
    constexpr int kNewGrade = 174;
    level_ = now;
    if (level_ > OneGradeCount && level_ % OneGradeCount == 1)
      PlayEffectOnceNew(kNewGrade);
    else if (level_)
      FlushOpenByDef("Supreme#Vein", 0, "star");
    OnChange();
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
  constexpr int kDragonSlayers = 22;  // the first slots are those of the gods
  const int pos = int(point["addPos"].Int());
  const std::string slot = pos > kDragonSlayers
                               ? Language("TuLongEquip")["SlotName"][pos - kDragonSlayers].Str()
                               : Language("Ancient")["SlotName"][pos].Str();
  return L("Supreme.Target", {slot, point["addRate"]});
}

std::string SupremeVeinCC::GetLack(int index) const {
  if (index > activeNum_ + 1) return L("Supreme.OneByOne");
  return level_ < GetPoint(index)["needLev"].Int() ? L("Supreme.TooLow") : "";
}

Upgrade SupremeVeinCC::GetUpgrade() const {
  return Upgrade::OfLevel({{"allLev", GetCfg()["levCfg"]}}, level_);
}

PROVIDE(SupremeApi::GetVeinLevel, SupremeVeinCC::GetLevel);
