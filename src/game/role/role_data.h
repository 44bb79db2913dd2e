// The player's own role: level, money, name, every attribute of OBJ_ATTR, and the events of their changes.
//
//   if (RoleData::Instance->GetRoleLevel() < 50) return;
//   OnRoleAttr({OBJ_ATTR::ACTOR_DIAMOND}, ON(FlushPanel));    // in windows and controllers
//
// The values stand in the main role's value object, which the role in the scene shares.
#pragma once
#include "core/bit.h"
#include "core/common_const.h"
#include "game/sharedata/vo.h"
#include "ui/base_data.h"

class RoleData : public BaseData {
  SINGLETON(RoleData)
  using Key = OBJ_ATTR::Key;
  void Init() override;

  // --- writing ---
  void SetAttr(int key, const Value& value);  // of OBJ_ATTR or RoleApi::NameKey
  // Fires the events for a value that is already stored.
  void OnChangeAttr(int key, const Value& value, const Value& old_value);

  // --- reading; 0 until the server has sent the role ---
  template <class T = int64_t>
  T GetAttr(int key) const {
    return role_vo_->GetAttr<T>(key);
  }
  MainRoleVo& GetVo() const { return *role_vo_; }

  int64_t GetRoleID() const { return GetAttr(Key::ENTITY_ID); }
  const std::string& GetRoleName() const { return role_vo_->name; }
  const std::string& GetGuildName() const { return role_vo_->guild_name; }
  int GetRoleLevel() const { return GetAttr<int>(Key::CREATURE_LEVEL); }
  int GetRoleCircle() const { return GetAttr<int>(Key::ACTOR_CIRCLE); }
  int GetRoleSex() const { return GetAttr<int>(Key::ACTOR_SEX); }
  int GetRoleJob() const { return GetAttr<int>(Key::ACTOR_PROF); }
  // A profession's number is its rank, then 1 to 3 for the base profession: 23 is rank 2 of ROLE_PROF_3.
  int GetRoleBaseProf() const { return GetRoleBaseProf(GetRoleJob()); }
  static int GetRoleBaseProf(int prof) { return prof % 10; }

  int GetVipLevel() const { return GetAttr<int>(Key::ACTOR_VIP_GRADE); }
  int64_t GetVipPoint() const { return Merge(Key::ACTOR_VIP_POINT_L); }
  int64_t GetExp() const { return Merge(Key::ACTOR_EXP_L); }
  int64_t GetMaxExp() const { return Merge(Key::ACTOR_MAX_EXP_L); }
  int64_t GetOverflowExp() const { return Merge(Key::ACTOR_OVERFLOW_EXP_L); }
  int64_t GetHp() const { return Merge(Key::CREATURE_HP_L); }
  int64_t GetMaxHp() const { return Merge(Key::CREATURE_MAX_HP_L); }
  int64_t GetMp() const { return GetAttr(Key::CREATURE_MP); }
  int64_t GetMaxMp() const { return GetAttr(Key::CREATURE_MAX_MP); }
  int64_t GetInner() const { return GetAttr(Key::ACTOR_INNER); }
  int64_t GetMaxInner() const { return GetAttr(Key::ACTOR_MAX_INNER); }
  double GetAtkSpeed() const { return GetAttr<double>(Key::CREATURE_ATTACK_SPEED) / 1000 + 0.1; }  // seconds

  int64_t GetGold() const { return GetAttr(Key::ACTOR_GOLD); }
  int64_t GetBindGold() const { return GetAttr(Key::ACTOR_BIND_GOLD); }
  int64_t GetAllGold() const { return GetGold() + GetBindGold(); }
  int64_t GetDiamond() const { return GetAttr(Key::ACTOR_DIAMOND); }
  int64_t GetBindDiamond() const { return GetAttr(Key::ACTOR_BIND_DIAMOND); }
  int64_t GetAllDiamond() const { return GetDiamond() + GetBindDiamond(); }
  int64_t GetCoin() const { return Merge(Key::ACTOR_COIN_L); }
  int64_t GetBindCoin() const { return Merge(Key::ACTOR_BIND_COIN_L); }
  int64_t GetAllCoin() const { return GetCoin() + GetBindCoin(); }
  int64_t GetAllToken() const { return GetAttr(Key::ACTOR_TOKEN); }
  int64_t GetRedDiamond() const { return GetAttr(Key::ACTOR_RED_DIAMOND); }
  // The amount that can pay such a price. Unbound diamonds and gold also pay for bound ones, unless
  // `bound_only`.
  int64_t GetManMoneyByAwardType(int award_type, bool bound_only = false) const;

  bool IsEnoughLevelZhuan(int level) const { return level <= GetRoleLevel(); }
  bool IsSocialMask(SOCIAL_MASK_DEF bit) const {
    return HasBit(GetAttr(Key::ACTOR_SOCIAL_MASK), int(bit) + 1);
  }
  bool IsEntityState(EntityState bit) const { return HasBit(GetAttr(Key::CREATURE_STATE), int(bit) + 1); }

  // --- texts ---
  static std::string GetProfNameByType(int prof);
  static std::string GetSexNameByType(int sex);                   // below 0: either
  static std::string GetLevelString(int level, int circle = -1);  // without a circle, 3050 is 50 of circle 3
  static std::string SubRoleName(std::string_view name);          // "s12.Wind" without its server: "Wind"

 private:
  int64_t Merge(int low) const { return bit::merge64(uint32_t(GetAttr(low)), uint32_t(GetAttr(low + 1))); }
  Value Read(int key) const;
  void Write(int key, const Value& value);

  std::shared_ptr<MainRoleVo> role_vo_;
};
