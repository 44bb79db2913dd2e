#include "game/role/role_data.h"

#include "core/config_manager.h"
#include "core/global_func.h"
#include "core/language.h"
#include "game/role/api.h"
#include "game/samsara/api.h"
#include "game/sharedata/game_vo_manager.h"

using namespace tagAwardType;
using enum OBJ_ATTR::Key;

static constexpr double kDelay = 4;  // seconds

void RoleData::Init() {
  BaseData::Init();
  role_vo = GameVoManager::Instance->GetMainRoleVo();
}

Value RoleData::Read(int key) const {
  switch (key) {
    case RoleApi::NAME: return role_vo->name;
    case RoleApi::GUILD_NAME: return role_vo->guild_name;
    case RoleApi::NAME_COLOR: return role_vo->name_color;
    case ACTOR_CAMP_INDEX: return role_vo->camp_index;
    default: return GetAttr<double>(key);
  }
}

void RoleData::Write(int key, const Value& value) {
  switch (key) {
    case RoleApi::NAME: role_vo->name = value.Str(); break;
    case RoleApi::GUILD_NAME: role_vo->guild_name = value.Str(); break;
    case RoleApi::NAME_COLOR: role_vo->name_color = uint32_t(value.Int()); break;
    case ACTOR_CAMP_INDEX: role_vo->camp_index = value.Str(); [[fallthrough]];
    default: role_vo->SetAttr(key, value.Num());
  }
}

void RoleData::SetAttr(int key, const Value& value) {
  Value old_value = Read(key);
  Write(key, value);
  OnChangeAttr(key, value, old_value);
}

void RoleData::OnChangeAttr(int key, const Value& value, const Value& old_value, bool is_delay) {
  if (delay_show_attr) {
    real_attr_t.try_emplace(key, Change{value, old_value}).first->second.value = value;
  } else if (!(value == old_value)) {
    DispatchEvent(RoleApi::ROLE_ATTR_CHANGE, key, value, old_value, is_delay);
    DispatchEvent(RoleApi::AttrEvent(key), key, value, old_value, is_delay);
  }
}

void RoleData::SetDelayShowAttr(bool on) {
  if (!on) return SetNormalAttr();
  delay_show_attr = true;
  CancelDelayAttrTimer();
  delay_show_attr_timer = AddDelayTimer(ON(SetNormalAttr), kDelay);
}

void RoleData::SetNormalAttr() {
  delay_show_attr = false;
  for (const auto& [key, change] : std::exchange(real_attr_t, {}))
    OnChangeAttr(key, change.value, change.old_value, true);
}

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
    default: return 0;
  }
}

int RoleData::GetLunhuiJie() const { return SamsaraApi::GetStage(); }

const BuffVo* RoleData::GetBuffGroup(int buff_group) const {
  for (const BuffVo& buff : role_vo->buff_list)
    if (buff.buff_group == buff_group) return &buff;
  return nullptr;
}

bool RoleData::IsAppearanceAttrKey(int key) {
  switch (key) {
    case ENTITY_MODEL_ID:
    case ACTOR_WEAPON_APPEARANCE:
    case ACTOR_WING_APPEARANCE:
    case ACTOR_FOOT_APPEARANCE:
    case ACTOR_ZHENFA_APPEARANCE:
    case ACTOR_HOOP_APPEARANCE: return true;
    default: return false;
  }
}

// --- texts ---

std::string RoleData::GetProfNameByType(int prof) {
  return Language("Common")["ProfName"][GetRoleBaseProf(prof)].Str();
}
std::string RoleData::GetSexNameByType(int sex) {
  return Language("Common")["SexName"][sex < 0 ? 2 : sex].Str();
}
std::string RoleData::GetCircleLevelStr(int circle, int level) {
  return GlobalFunc::GetCircleLvStr(circle, level);
}
std::string RoleData::GetLevelString(int level, int circle) {
  return circle < 0 ? GetLevelString(level % 1000, level / 1000) : L("Common.LevelFormat", {level, circle});
}

std::string RoleData::SubRoleName(std::string_view name) {
  size_t end = name.starts_with('s') ? name.find_first_not_of("0123456789", 1) : name.npos;
  if (end == name.npos || end == 1) return std::string(name);
  size_t size = 1;  // of the character behind the digits
  while (end + size < name.size() && (name[end + size] & 0xC0) == 0x80) ++size;
  return std::string(name.substr(end + size));
}

Value RoleData::GetRoleExpCfgByLv(int level) {
  return ConfigManager::Instance->GetAutoConfig("roleexp_auto")["exp_config"][level];
}

namespace {
struct FieldNames {
  const char *client, *server;
};
constexpr FieldNames kFieldNames[] = {
    {"", ""},
    {"hp", "hp"},
    {"mp", "mp"},
    {"max_hp", "maxhp"},
    {"max_mp", "maxmp"},
    {"gong_ji", "gongji"},
    {"fang_yu", "fangyu"},
    {"ming_zhong", "mingzhong"},
    {"shan_bi", "shanbi"},
    {"bao_ji", "baoji"},
    {"jian_ren", "jianren"},
    {"move_speed", "movespeed"},
    {"fujia_shanghai", "fujia_shanghai"},
    {"dikang_shanghai", "dikang_shanghai"},
    {"base_max_hp", "maxhp"},
    {"base_gongji", "gongji"},
    {"base_fangyu", "fangyu"},
    {"base_mingzhong", "mingzhong"},
    {"base_shanbi", "shanbi"},
    {"base_baoji", "baoji"},
    {"base_jianren", "jianren"},
    {"base_move_speed", "move_speed"},
    {"base_fujia_shanghai", "fujia_shanghai"},
    {"base_dikang_shanghai", "dikang_shanghai"},
};
const FieldNames& Names(int type) { return kFieldNames[size_t(type) < std::size(kFieldNames) ? type : 0]; }
}  // namespace

const char* RoleData::GetRoleAttrNameByType(int type) { return Names(type).client; }
const char* RoleData::GetServerRoleAttrNameByType(int type) { return Names(type).server; }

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
