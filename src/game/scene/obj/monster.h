// Fighters other than players: monsters and bosses, guards and tombs, the pets and heroes of players, escort
// carts, guild banners, and monsters that look like players.
#pragma once
#include "game/scene/map/monster_boards.h"
#include "game/scene/obj/character.h"

class Monster : public Character {
 public:
  explicit Monster(std::shared_ptr<MonsterVo> vo);

  void CreateEnd() override;
  void Delete() override;

  MonsterVo& GetVo() const { return static_cast<MonsterVo&>(*vo); }
  int GetMonsterId() const { return GetVo().monster_id; }
  int64_t GetOwnerObjId() const { return GetVo().owner_obj_id; }
  void SetAttr(int key, double value) override;
  void SetNameValue(int key, const Value& value) override;

  // --- kind ---
  bool IsHumanoid() const { return GetVo().monster_race == int(EntityType::Humanoid); }
  bool IsRole() const override { return IsHumanoid(); }
  bool IsBoss() const { return GetVo().monster_type == MONSTER_TYPE::BOSS; }
  bool IsGuarder() const { return GetVo().monster_type == MONSTER_TYPE::Guarder; }
  bool IsTomb() const { return GetVo().monster_type == MONSTER_TYPE::Tomb; }
  bool IsRealMonster() const { return IsMonsterByEntityType(GetVo().entity_type); }
  bool IsPet() const { return GetVo().entity_type == EntityType::Pet; }
  bool IsHero() const { return GetVo().entity_type == EntityType::Hero; }
  bool IsFlag() const;
  bool IsOurFlag() const;  // of the player's guild
  bool IsBiaoche() const;  // an escort's cart
  bool IsCampBiaoche() const { return is_camp_biaoche_; }
  bool IsMainRolePet() const { return IsPet() && IsMainRoles(); }
  bool IsMainRoleHero() const { return IsHero() && IsMainRoles(); }
  bool IsMainRoleBiaoche() const { return IsBiaoche() && IsMainRoles(); }
  bool IsMainRoleRetinue() const { return IsMainRolePet() || IsMainRoleHero(); }
  // Whether settings may hide it: not while it shows loot or a board.
  bool CanPingbi() const { return GetVo().dropShow.empty() && !dig_panel_ && !revive_panel_; }

  void DoAttack(int skill_id, int skill_level, int sound_id = 0, int dir = -1) override;
  void SetIsPingbiChibang(bool hidden);
  void RefreshAnimation() override;
  bool CanClick() const override { return !IsOurFlag() && !IsPet() && !IsHero() && !IsCampBiaoche(); }
  bool IsClick(Point at, bool exact) const override { return !IsTomb() && Character::IsClick(at, exact); }
  void OnClick() override;
  MonsterReviveBoard* GetRevivePanel() const { return revive_panel_.get(); }  // of a tomb
  MonsterDigBoard* GetDigPanel() const { return dig_panel_.get(); }           // of a corpse to dig in

 protected:
  void LoadInfoFromVo() override;
  void CreateBoard() override;
  void CreateHpBoard() override;
  void UpdateInnerBoardPercent() override {}
  void UpdateHeight() override;
  bool NeedUpdateTalk() const override { return IsMainRoleHero(); }
  void EnterStateDead() override;
  void ReAlive() override;
  AtkAction GetAtkAction(int act, int sound) const override;

 private:
  bool IsMainRoles() const;
  void UpdateResId();
  void UpdateNameImg();
  void UpdateName();
  void ShowBoards(bool show);
  void UpdateDigState();
  void BlockTiles(bool blocks);
  void UpdateDropState();

  int res_id_ = 1, wuqi_res_id_ = 0, chibang_res_id_ = 0;
  int last_wuqi_layer_ = 0, last_chibang_layer_ = 0;  // as drawn
  bool is_pingbi_chibang_ = false;
  bool is_camp_biaoche_;
  float measured_scale_ = 0;
  std::vector<Tile> blocked_;  // the tiles that it blocks
  Own<MonsterDigBoard> dig_panel_;
  Own<MonsterDropBoard> drop_panel_;
  Own<MonsterReviveBoard> revive_panel_;
};
