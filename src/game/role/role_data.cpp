/*
 * Reads and writes the attributes of the player's own role and tells listeners what changed. All
 * values live in one object fetched from GameVoManager in Init, so nothing here may be called
 * earlier. Read and Write hide that names and the camp are fields of their own while the rest sit
 * in the attribute table. SetAttr stores and reports in one call; code that has already stored a
 * value calls OnChangeAttr alone. The lines at the end offer the getters to other features through
 * RoleApi.
 */
#include "game/role/role_data.h"

#include "core/global_func.h"
#include "core/language.h"
#include "engine/engine.h"
#include "game/role/api.h"
#include "game/sharedata/game_vo_manager.h"

using namespace tagAwardType;
using enum OBJ_ATTR::Key;

void RoleData::Init() {
  BaseData::Init();
  role_vo_ = GameVoManager::Instance->GetMainRoleVo();
}

Value RoleData::Read(int key) const {
  switch (key) {
    case RoleApi::NAME: return role_vo_->name;
    case RoleApi::GUILD_NAME: return role_vo_->guild_name;
    case RoleApi::NAME_COLOR: return role_vo_->name_color;
    case ACTOR_CAMP_INDEX: return role_vo_->camp_index;
    default: return GetAttr<double>(key);
  }
}

void RoleData::Write(int key, const Value& value) {
  switch (key) {
    case RoleApi::NAME: role_vo_->name = value.Str(); break;
    case RoleApi::GUILD_NAME: role_vo_->guild_name = value.Str(); break;
    case RoleApi::NAME_COLOR: role_vo_->name_color = uint32_t(value.Int()); break;
    // The camp is kept twice, as text in its own field and as a number among the attributes, so
    // this case goes on into the default.
    case ACTOR_CAMP_INDEX: role_vo_->camp_index = value.Str(); [[fallthrough]];
    default: role_vo_->SetAttr(key, value.Num());
  }
}

void RoleData::SetAttr(int key, const Value& value) {
  Value old_value = Read(key);
  Write(key, value);
  OnChangeAttr(key, value, old_value);
}

// Sends nothing for an equal value. Otherwise the general event comes first, then the one for this
// key, and both carry the key, the new and the old value.
void RoleData::OnChangeAttr(int key, const Value& value, const Value& old_value) {
  if (value == old_value) return;
  DispatchEvent(RoleApi::ROLE_ATTR_CHANGE, key, value, old_value);
  DispatchEvent(RoleApi::AttrEvent(key), key, value, old_value);
}

// With 2 gold and 20 bound gold, qatBindGold gives 22, or 20 with bound_only, and qatGold gives 2.
// Both types of coin give the sum of bound and unbound coins whatever bound_only says. A type
// without a case counts as 0, so its price looks unaffordable.
int64_t RoleData::GetManMoneyByAwardType(int award_type, bool bound_only) const {
  switch (award_type) {
    case qatBindZS: return bound_only ? GetBindDiamond() : GetAllDiamond();
    case qatBindGold: return bound_only ? GetBindGold() : GetAllGold();
    case qatCoin:
    case qatBindCoin: return GetAllCoin();
    case qatZS: return GetDiamond();
    case qatGold: return GetGold();
    case qatRedDiamond: return GetRedDiamond();
    case qatCircleSoul: return GetAttr(ACTOR_CIRCLE_SOUL);
    case qatMountExp: return GetAttr(ACTOR_MOUNT_EXP);
    case qatHonorVaule: return GetAttr(ACTOR_HONER);
    case qatDreamValue: return GetAttr(ACTOR_XUNBAO_POINT);
    case qatHonor: return GetAttr(ACTOR_CROSS_HONOR);
    case qatGodGrain: return GetAttr(ACTOR_GOD_GRAIN_VALUE);
    case qatZhanGong: return GetAttr(ACTOR_ZHAN_GONG);
    case qatJunGong: return GetAttr(ACTOR_JUNGONG);
    case qatRingCrystal: return GetAttr(ACTOR_RING_CRYSTAL);
    case qatInnerValue: return GetAttr(ACTOR_INNER_VALUE);
    default: return 0;
  }
}

// --- texts ---

std::string RoleData::GetProfNameByType(int prof) {
  return Language("Common")["ProfName"][GetRoleBaseProf(prof)].Str();
}
std::string RoleData::GetSexNameByType(int sex) {
  // Entry 2 of the list is the text for either sex.
  return Language("Common")["SexName"][sex < 0 ? 2 : sex].Str();
}
std::string RoleData::GetLevelString(int level, int circle) {
  // A level of 0 or more gives a circle of at least 0, so the method calls itself at most once.
  return circle < 0 ? GetLevelString(level % 1000, level / 1000) : L("Common.LevelFormat", {level, circle});
}

// Drops an "s", the digits behind it and one more character, whichever it is: "s5xyz" becomes
// "yz". Names without digits after the "s", like "sun", or with nothing behind the digits, like
// "s12", come back whole.
std::string RoleData::SubRoleName(std::string_view name) {
  size_t end = name.starts_with('s') ? name.find_first_not_of("0123456789", 1) : name.npos;
  if (end == name.npos || end == 1) return std::string(name);
  // That character may take several bytes in UTF-8, whose continuation bytes have the top bits 10.
  // In "s1风云" the size grows to 3, and "云" is left.
  size_t size = 1;  // of the character behind the digits
  while (end + size < name.size() && (name[end + size] & 0xC0) == 0x80) ++size;
  return std::string(name.substr(end + size));
}

// RoleData has two overloads of this name; this function without parameters matches what the API
// offers.
static int GetRoleBaseProf() { return RoleData::GetRoleBaseProf(RoleApi::GetRoleJob()); }

PROVIDE(RoleApi::GetAttr, RoleData::GetAttr<int64_t>);
PROVIDE(RoleApi::GetRoleID, RoleData::GetRoleID);
PROVIDE(RoleApi::GetRoleName, RoleData::GetRoleName);
PROVIDE(RoleApi::GetGuildName, RoleData::GetGuildName);
PROVIDE(RoleApi::GetRoleLevel, RoleData::GetRoleLevel);
PROVIDE(RoleApi::GetRoleCircle, RoleData::GetRoleCircle);
PROVIDE(RoleApi::GetRoleJob, RoleData::GetRoleJob);
PROVIDE(RoleApi::GetRoleBaseProf, GetRoleBaseProf);
PROVIDE(RoleApi::GetRoleSex, RoleData::GetRoleSex);
PROVIDE(RoleApi::GetVipLevel, RoleData::GetVipLevel);
PROVIDE(RoleApi::GetAllDiamond, RoleData::GetAllDiamond);
PROVIDE(RoleApi::GetManMoneyByAwardType, RoleData::GetManMoneyByAwardType);
