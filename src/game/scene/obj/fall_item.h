// Loot on the ground.
#pragma once
#include "game/scene/obj/scene_obj.h"

class FallItem : public SceneObj {
 public:
  explicit FallItem(std::shared_ptr<FallItemVo> vo);
  void Delete() override;

  FallItemVo& GetVo() const { return static_cast<FallItemVo&>(*vo); }
  int GetItemID() const { return GetVo().item_id; }
  bool HasLight() const { return light_ > 0; }
  void SetNameLayerVisible(bool visible) { shows_name_ = visible, FlushName(); }
  void SetNameCovered(bool covered) override { is_name_covered = covered, FlushName(); }
  Rect GetNameBox() const override;
  bool IsClick(Point at, bool exact) const override;

  // --- picking it up; the settings say which loot the player wants ---
  bool CanPick(bool force = false, int free_cells = 1) const;  // `force`: whatever the settings say
  bool CanPickSoon(int free_cells) const;  // or within seconds, as new loot is locked at first
  bool CanFlyPick() const { return !is_flying_ && IsReady() && IsWanted(1); }
  void SetLockTime(double time) { GetVo().lock_time = time; }
  // After a request. After some refusals the item is ignored for a while.
  void ResetPickTime();
  void Ignore();  // for a while, as no way leads there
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
  void FlushName() { Node(name_board_label_).SetVisible(shows_name_ && !is_name_covered && !is_flying_); }

  Ref<XText> name_board_label_;  // null if too much loot lies there
  int light_ = 0;
  double next_pick_time_ = 0;  // on the game clock
  int tries_ = 0;
  bool is_flying_ = false, shows_name_ = true;
};

// A pool of labels for the names of loot, which appears and disappears all the time.
class FallItemTextMgr : public Object {
  SINGLETON(FallItemTextMgr)
  void InitText();       // makes them, once
  Ref<XText> GetText();  // null: all are in use
  void AddText(Ref<XText> text) { text_list_.push_back(std::move(text)); }

 private:
  std::vector<Ref<XText>> text_list_;
  bool is_filled_ = false;
};
