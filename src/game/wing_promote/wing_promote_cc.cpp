#include "game/wing_promote/wing_promote_cc.h"

#include "core/growth.h"
#include "game/role/api.h"
#include "game/wing/api.h"

static bool IsBreak(int type) { return type == WingPromoteCC::Break; }
static Value WingCfg() { return Cfg("SwingLevelConfig"); }
static Value GetPrices(int type) { return WingCfg()[IsBreak(type) ? "useBreakDan" : "useCertDan"]; }

void WingPromoteCC::RegisterAllProtocols() {
  RegisterProtocol(WingPromoteCmd::kUsed, [this](int breaks, int promotes) {
    times_.Set(Break, breaks);
    times_.Set(Promote, promotes);
    OnChange();
    DoRemindDelayTime("SkillGod");
  });
}

void WingPromoteCC::Init() {
  BaseProtocol::Init();
  for (int type : {Break, Promote})
    ups_[type] = New<UpgradeLine>(
        UpgradeLine::Config{.next = [this, type](int) { return std::vector{GetUpgrade(type)}; },
                            .send = [this, type](const Upgrade&, bool) { SendUse(type); },
                            .views = {IsBreak(type) ? "WingBreak" : "WingPromote"},
                            .remind = IsBreak(type) ? "WingBreak" : "WingPromote",
                            .raises = true});
  OnRoleAttr({OBJ_ATTR::ACTOR_SWING_LEVEL}, ON(OnChange));
}

void WingPromoteCC::OnChange() {
  for (int type : {Break, Promote}) ups_[type]->OnChange();
}

// --- limits and prices ---

int WingPromoteCC::GetLimit(int type) const {
  constexpr int kFirst = 5;
  return IsBreak(type) ? RoleData::Instance->GetAttr<int>(OBJ_ATTR::ACTOR_SWING_LEVEL)
                       : times_[Break] * int(WingCfg()["perUseTimes"].Int()) + kFirst;
}

int WingPromoteCC::GetConsumeId(int type) {
  return int(WingCfg()[IsBreak(type) ? "breakItemId" : "certItemId"].Int());
}

Value WingPromoteCC::GetConsume(int type, int use) {
  for (const Value& row : GetPrices(type))
    if (row["useTimes"][1].Int() <= use && use <= row["useTimes"][2].Int())
      return {{"type", 0}, {"id", GetConsumeId(type)}, {"count", row["needCount"]}};
  return {};
}

// --- attributes ---

double WingPromoteCC::GetRate(int type) {
  if (!IsBreak(type)) return WingCfg()["certAddProps"].Num();
  const Value row = WingCfg()["breakAddProps"][RoleApi::GetRoleBaseProf()];
  return row ? row["value"].Num() * 100 : 1;
}

// The sum for so many uses. With 0 uses it lists the attributes with zeros.
Value WingPromoteCC::GetAttrs(int type, int done) {
  const Value each = IsBreak(type) ? GrownLevel(WingCfg()["BreakPorps"], 1)["props"]
                                   : ItemData::GetStaitcAttrs(ItemData::GetItemConfig(GetConsumeId(type)));
  return CommonDataManagerApi::MulAtt(each, done);
}

Upgrade WingPromoteCC::GetUpgrade(int type) const {
  const int done = times_[type];
  Upgrade up{.slot = 1, .level = done + 1};
  up.from = up.to = ItemData::ToItem(GetConsumeId(type));
  up.attrs = GetAttrs(type, done);
  up.price = GetConsume(type, done + 1);
  if (up.IsTop()) return up;
  up.next_attrs = GetAttrs(type, done + 1);
  if (done >= GetLimit(type)) up.lack = Language("WingPromote")["Limit"][type].Str();
  return up;
}

PROVIDE(WingApi::GetCurrBreakTimes, WingPromoteCC::GetCurrBreakTimes);
