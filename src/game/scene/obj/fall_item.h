// What lies on the ground until somebody picks it up.
#pragma once
#include "game/scene/obj/scene_obj.h"

class FallItem : public SceneObj {
 public:
  explicit FallItem(std::shared_ptr<FallItemVo> vo);
  void Delete() override;

  FallItemVo& GetVo() const { return static_cast<FallItemVo&>(*vo); }
  int GetItemID() const { return GetVo().item_id; }
  bool HasLight() const { return light > 0; }
  void SetNameLayerVisible(bool visible) { shows_name = visible, FlushName(); }
  void SetNameCovered(bool covered) override { is_name_covered = covered, FlushName(); }
  Rect GetNameBox() const override;
  bool IsClick(Point at, bool exact) const override;

  // --- whether the role takes it now; what the player wants of drops is a setting ---
  bool CanPick(bool force = false, int free_cells = 1) const;  // `force`: whatever the setting says
  bool CanPickSoon(int free_cells) const;  // or in a moment: what a foe has left is locked at first
  bool CanFlyPick() const { return !is_flying && IsReady() && IsWanted(1); }
  void SetLockTime(double time) { GetVo().lock_time = time; }
  // It has been asked for. What the server keeps refusing is left alone for a while.
  void ResetPickTime();
  void Ignore();  // for a while: no way leads there
  void FlyTo(Point at, double seconds);
  void StopFlying();

 protected:
  void CreateBoard() override;
  void InitAnimation() override;

 private:
  bool IsReady() const;
  bool IsWanted(int free_cells) const;
  int GetIcon() const;
  float GetNameHeight() const;
  int GetEffectId() const;
  void FlushName() { Node(name_board_label).SetVisible(shows_name && !is_name_covered && !is_flying); }

  Ref<XText> name_board_label;  // none when too many lie there
  int light = 0;
  double next_pick_time = 0;  // on the game clock
  int tries = 0;
  bool is_flying = false, shows_name = true;
};

// The names of drops are written on labels that they share: what comes and goes all the time makes none.
class FallItemTextMgr : public Object {
  SINGLETON(FallItemTextMgr)
  void InitText();       // makes them, once
  Ref<XText> GetText();  // none: all are in use
  void AddText(Ref<XText> text) { text_list.push_back(std::move(text)); }

 private:
  std::vector<Ref<XText>> text_list;
  bool is_filled = false;
};
