// Lets the player drag a node onto another: a skill onto the bar, or one slot onto another. Each of these
// nodes has a UiDrag with its data and its area, the kind of place that it is:
//
//   drag = New<UiDrag>();
//   drag->SetUi(N("imgIcon"), data, "skill_bag");              // at each refresh; without data it stays put
//   drag->BindDragComplete([this](const UiDrag::Drop& to) { ... });  // it was dropped
//   drag->BindOnHit([this](const UiDrag::Drop& from) { ... });       // another one was dropped on it
#pragma once
#include "core/object.h"
#include "engine/scene/touch.h"
#include "ui/node.h"

class UiDrag : public Object {
 public:
  // The other side of a drop.
  struct Drop {
    Node node;     // none: dropped beside all targets
    Value source;  // a copy
    Name area;
    bool weak;  // it has hardly moved, maybe by accident
    Point at;   // in the parent of the target; without a target, on the screen
  };

  void Init() override;
  void Delete() override;

  // `fly_back`: the node returns if it is dropped beside all targets; default: as before, at first true.
  void SetUi(Node node, const Value& source, Name area, std::optional<bool> fly_back = {});
  void SetIsFlybackOnHitNothing(bool fly_back) { is_fly_back_on_hitnothing_ = fly_back; }
  void SetIsLock(bool lock) { is_lock_ = lock; }  // neither dragged nor hit
  bool IsLock() const { return is_lock_; }
  Node GetUi() const { return ui_; }
  Node GetOrginParent() const { return ui_orgin_parent_; }  // of the node, when the drag began
  const Value& GetSource() const { return source_; }

  // `make` creates the node that follows the finger, if that isn't the node itself.
  void BindTouchBegan(std::function<Ref<XNode>()> make) { touch_began_callback_ = Tie(std::move(make)); }
  void BindDragComplete(std::function<void(const Drop& to)> call) { drag_complete_ = Tie(std::move(call)); }
  void BindOnHit(std::function<void(const Drop& from)> call) { on_hit_callback_ = Tie(std::move(call)); }

 private:
  void OnTouch(XuiTouchEventType kind, const Touch& touch);
  void Start(Point at);
  void LetGo(Point at);
  void Complete(UiDrag* target, Point at);
  void DropProxy();

  Node ui_;
  Value source_;
  Name drag_area_name_;
  Ref<XNode> drag_proxy_ui_;  // null: no drag
  Node ui_orgin_parent_;
  Point ui_orgin_pos_, orgin_world_pos_;
  int ui_orgin_z_ = 0;
  float scale_ = 1;
  bool is_lock_ = false, is_draging_ = false, is_fly_back_on_hitnothing_ = true;
  Fn<Ref<XNode>()> touch_began_callback_;
  Fn<void(const Drop&)> drag_complete_, on_hit_callback_;
};

// All UiDrags, to find the target of a drop.
class UiDragMgr : public Object {
  SINGLETON(UiDragMgr)
  void Delete() override;
  void AddUiDrag(UiDrag* drag) { uidrag_list_.push_back(drag); }
  void RemoveUiDrag(UiDrag* drag) { std::erase(uidrag_list_, drag); }
  UiDrag* GetHitUiDrag(const UiDrag* dragged, Point screen) const;

 private:
  std::vector<UiDrag*> uidrag_list_;
};
