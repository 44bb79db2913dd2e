// A player in the scene: a body with weapon, wings, mount and what else the player wears, each a layer of its
// own; or a monster, while it is changed into one.
#pragma once
#include "game/scene/obj/character.h"

class Role : public Character {
 public:
  explicit Role(std::shared_ptr<RoleVo> vo);
  void Init() override;
  void Delete() override;
  void CreateEnd() override;

  RoleVo& GetVo() const { return static_cast<RoleVo&>(*vo); }
  bool IsRole() const override { return true; }
  void SetAttr(int key, double value) override;
  void SetNameValue(int key, const Value& value) override;
  void DoAttack(int skill_id, int skill_level, int sound_id = 0, int dir = -1) override;
  void OnClick() override;

  // --- appearance ---
  int GetFootPrintEffectResId() const { return GetAttr<int>(OBJ_ATTR::ACTOR_FOOT_APPEARANCE); }
  bool IsMonsterState() const { return role_monster_id_ > 0; }
  bool IsRideState() const { return horse_res_id_ > 0; }
  bool IsStandRideState() const { return horse_res_id_ > 1000; }  // the rider stands on the mount
  bool IsStandRide8Dir() const { return horse_res_id_ > 2000; }   // and the mount is drawn for each direction
  bool IsEntityState(EntityState state) const {
    return HasBit(uint64_t(GetAttr(OBJ_ATTR::CREATURE_STATE)), int(state) + 1);
  }

  // --- what the player's settings show of it ---
  void SetIsPingbiChibang(bool hidden);
  void SetIsDefaultDisplay(bool plain);
  void SetTitleLayerVisible(bool visible);
  void SetOfficeLayerVisible(bool visible);
  void SetSideLayerVisible(bool visible);

  void UpdateShadow();  // a plain one, unless its body has its own

  void UpdateNameBoard() override;
  void UpdateTitle();
  void UpdateOffice();
  void UpdateSide();
  void UpdateUiPos() override;
  Rect GetNameBox() const override;
  void SetNameCovered(bool covered) override;
  void RefreshAnimation() override;

 protected:
  void LoadInfoFromVo() override;
  void CreateBoard() override;
  void UpdateHeight() override { SetHeight(COMMON_CONSTS::ROLE_HEIGHT); }
  void OnLogicPosChange() override;
  void EnterStateDead() override;
  AtkAction GetAtkAction(int act, int sound) const override;

 private:
  // How an action is shown: a digging role, for example, swings its weapon.
  struct Look {
    Name action;
    double frame_interval;
    int dir;
    bool flip, rides;
    int body = 0;
    bool is_special = false;  // a pose without weapon, wings and mount
  };
  Look GetLook() const;
  bool IsDigging() const { return IsEntityState(EntityState::StateDig) && !IsAtk(); }
  void ShowBody(const Look& look);
  void ShowWuqi(const Look& look);
  void ShowChibang(const Look& look);
  void ShowMount(const Look& look);
  void Lift(bool rides);
  void ShowCircles();
  void SetMonsterAnimation();
  void UpdateResId();
  void SetNameComHeight(float height);
  void OnGuajiState(bool on);
  template <class Board>
  void AttachTitle(Own<Board>& board);

  int role_res_id_ = 0, wuqi_res_id_ = 0, chibang_res_id_ = 0, horse_res_id_ = 0;
  int role_monster_id_ = 0;              // the monster that it is changed into
  int zf_res_id_ = 0, hoop_res_id_ = 0;  // the circle under it, and the hoop
  int last_zf_res_id_ = 0, last_hoop_res_id_ = 0, last_wuqi_layer_ = 0, last_chibang_layer_ = 0;  // as drawn
  double next_create_footprint_time_ = 0;
  double name_lift_ = 0;  // height added to the name, on a mount or as a monster
  bool is_pingbi_chibang_ = false, is_default_display_ = false;
  Own<RoleTitleBoard> title_layer_;
  Own<RoleOfficeBoard> office_layer_;
  Own<RoleSideBoard> side_layer_;
  bool title_vis_ = true, office_vis_ = true, side_vis_ = true;
  int guaji_timer_ = 0;
};
