#include "game/wing_promote/wing_promote_cc.h"

#include "core/growth.h"
#include "game/role/api.h"
#include "game/wing/api.h"

static bool IsBreak(int type) { return type == WingPromoteCC::Break; }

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

int WingPromoteCC::GetLimit(int type) const {
  return WingUses::GetLimit(type, RoleData::Instance->GetAttr<int>(OBJ_ATTR::ACTOR_SWING_LEVEL),
                            times_[Break]);
}

double WingPromoteCC::GetRate(int type) { return WingUses::GetRate(type, RoleApi::GetRoleBaseProf()); }
int WingPromoteCC::GetBonus(int type, int done) {
  return int(WingUses::GetBonus(type, done, RoleApi::GetRoleBaseProf()));
}

// The sum for so many uses. With 0 uses it lists the attributes with zeros.
Value WingPromoteCC::GetAttrs(int type, int done) {
  const Value each = IsBreak(type)
                         ? GrownLevel(WingUses::GetCfg()["BreakPorps"], 1)["props"]
                         : ItemData::GetStaitcAttrs(ItemData::GetItemConfig(WingUses::GetPill(type)));
  return CommonDataManagerApi::MulAtt(each, done);
}

Upgrade WingPromoteCC::GetUpgrade(int type) const {
  const int done = times_[type];
  Upgrade up{.slot = 1, .level = done + 1};
  up.from = up.to = ItemData::ToItem(WingUses::GetPill(type));
  up.attrs = GetAttrs(type, done);
  up.price = WingUses::GetPrice(type, done + 1);
  if (up.IsTop()) return up;
  up.next_attrs = GetAttrs(type, done + 1);
  if (done >= GetLimit(type)) up.lack = Language("WingPromote")["Limit"][type].Str();
  return up;
}

PROVIDE(WingApi::GetCurrBreakTimes, WingPromoteCC::GetCurrBreakTimes);
