/*
 * Keeps how often each kind of personal boss was fought, as the server reports it, and works out
 * with the config which rows the page shows and whether a kind can be fought. A kind is a
 * position, from 1, in peivlegeList, and it also indexes sameCfg and the list of used fights. Each
 * report replaces that whole list before the event and the reminder go out.
 */
#include "game/god_equip_coming/privilege/privilege_cc.h"

#include "game/boss/api.h"
#include "game/god_equip_coming/dominion/dominion_cc.h"
#include "game/god_equip_coming/god_equip_coming_cc.h"
#include "game/nobility/api.h"
#include "game/vip/api.h"

void GodEquipPrivilegeCC::RegisterAllProtocols() {
  RegisterProtocol(GodDomainCmd::kFoughtAlone, [this](const List<int>& used) {
    list_ = used;
    Fire(EventList);
    DoRemindDelayTime("GodEquipPrivilege");
  });
}

void GodEquipPrivilegeCC::Init() {
  BaseProtocol::Init();
  RegistRemind("GodEquipPrivilege", "GodEquipComing#Privilege", [this] {
    if (!GodEquipDominionCC::GetActCfg()) return false;
    for (int kind = 1, count = int(GetActCfg()["peivlegeList"].Count()); kind <= count; ++kind)
      if (GetLeftTimes(kind) > 0 && IsActive(kind)) return true;
    return false;
  });
  // After the third merge the page is in another window.
  RegistRemind("GodEquipPrivilege", ViewKey("GodEquipComing2#Privilege")->GetRemindGroups());
}

Value GodEquipPrivilegeCC::GetActCfg() {
  for (const Value& row : GetCfg()["allActivity"])
    if (row["nId"] == GodEquipComingCC::Instance->actId) return row;
  return {};
}

// The page takes a card's position for its kind, so rows may be left out only behind all the shown
// ones. With nobility 4, level is 5: the first three rows are shown, and of the later ones those
// with needNobility up to 5.
Value GodEquipPrivilegeCC::GetShowLayer() {
  constexpr int kAlways = 3;
  const int level = Nobility::GetLevelCheckTemp() + 1;  // the next one
  const Value needs = GetCfg()["sameCfg"];
  Value shown = Value::NewTable();
  int kind = 0;
  for (const Value& row : GetActCfg()["peivlegeList"])
    if (++kind <= kAlways || (level > kAlways && needs[kind] && needs[kind]["needNobility"].Int() <= level))
      shown.Push(row);
  return shown;
}

Value GodEquipPrivilegeCC::GetMonster(const Value& row) {
  const Value boss = GetCombineCfg(row)["bossList"][1];
  return boss ? Boss::GetMosterCfg(int(boss["bossId"].Int())) : Value();
}

int GodEquipPrivilegeCC::GetKindAt(int scene_id) {
  int kind = 0;
  for (const Value& row : GetActCfg()["peivlegeList"])
    if (++kind; row["senceId"] == scene_id) return kind;
  return 0;
}

int GodEquipPrivilegeCC::GetLeftTimes(int kind) const {
  return std::max(int(GetCfg()["nTimes"].Int()) - list_[kind], 0);
}

bool GodEquipPrivilegeCC::IsActive(int kind) const {
  const Value needs = GetCfg()["sameCfg"][kind];
  return needs && Nobility::GetLevelCheckTemp() >= needs["needNobility"].Int();
}

// The realm makes the same exception for kind 1 when it checks a challenge, so both must change
// together.
bool GodEquipPrivilegeCC::IsByQuest(int kind) const {
  return kind == 1 && !IsActive(kind) && VipApi::HasOpenQuest(VipQuest::PrivilegeBoss);
}
