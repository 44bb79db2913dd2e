/*
 * Shows the two kinds of wing pills as upgrades, one UpgradeLine each. The realm sends the uses of
 * both kinds, and from these GetUpgrade derives attributes, price and the reason for a refusal. A
 * use sends only the kind, and the lines change when the new counts arrive.
 */
#include "game/wing_promote/wing_promote_cc.h"

#include "game/role/api.h"
#include "game/wing/api.h"
#include "ui/cost/cost.h"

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
  // A higher wing level can raise the limit without a kUsed message.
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
  const Value breaks = WingUses::GetCfg()["BreakPorps"];
  // Break rows are totals and are read directly. Zero breaks have no row, so the first one is
  // multiplied by 0 below.
  if (IsBreak(type) && done) return breaks[std::min(done, int(breaks.Count()))]["props"];
  return CommonDataManagerApi::MulAtt(
      IsBreak(type) ? breaks[1]["props"]
                    : ItemData::GetStaitcAttrs(ItemData::GetItemConfig(WingUses::GetPill(type))),
      done);
}

Value WingPromoteCC::GetNextBreakAttr() const {
  // Stops one short of the last row so that done + 1 exists; after the last break the tip repeats
  // the final step.
  const int done = std::min(times_[Break], int(WingUses::GetCfg()["BreakPorps"].Count()) - 1);
  Value before = GetAttrs(Break, done).Copy();
  // Adding the negated old total leaves the gain: 100 now and 150 next give 50.
  for (Value attr : before) attr.Set("value", -attr["value"].Num());
  return CommonDataManagerApi::AddAttr(before, GetAttrs(Break, done + 1), 0);
}

Upgrade WingPromoteCC::GetUpgrade(int type) const {
  const int done = times_[type];
  Upgrade up{.slot = 1, .level = done + 1};
  up.from = up.to = ItemData::ToItem(WingUses::GetPill(type));
  up.attrs = GetAttrs(type, done);
  up.price = WingUses::GetPrice(type, done + 1);
  // At the top there is no next step, so next_attrs and lack stay unset.
  if (up.IsTop()) return up;
  up.next_attrs = GetAttrs(type, done + 1);
  // The limit comes before the price: more pills wouldn't help a player who has reached it.
  if (done >= GetLimit(type))
    up.lack = Language("WingPromote")["Limit"][type].Str();
  else if (const Cost price(up.price); !price.IsEnough())
    up.lack = L("WingPromote.Lack", {price.GetMissing(), Language("WingPromote")["Word"][type]});
  up.way = Value::List({118});
  return up;
}

PROVIDE(WingApi::GetCurrBreakTimes, WingPromoteCC::GetCurrBreakTimes);
