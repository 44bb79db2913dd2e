#include "ui/input/ui_drag.h"

#include "engine/engine.h"
#include "engine/scene/actions.h"
#include "engine/scene/game_scene.h"
#include "engine/widgets/widget.h"
#include "ui/render_unit.h"

MODULE(UiDragMgr);

void UiDrag::Init() {
  Object::Init();
  UiDragMgr::Instance->AddUiDrag(this);
}

void UiDrag::Delete() {
  DropProxy();
  if (UiDragMgr::Instance) UiDragMgr::Instance->RemoveUiDrag(this);
  Object::Delete();
}

void UiDrag::SetUi(Node node, const Value& source, Name area, std::optional<bool> fly_back) {
  // Otherwise a touch on the former node would still start a drag of the new one.
  if (auto* old = ui_.As<XWidget>(); old && ui_ != node) old->addTouchEventListener(nullptr);
  ui_ = node;
  source_ = source;
  drag_area_name_ = area;
  if (fly_back) is_fly_back_on_hitnothing_ = *fly_back;
  auto* widget = node.As<XWidget>();
  if (!widget || !source) return;
  if (!drag_proxy_ui_) scale_ = widget->getScaleX();
  widget->setTouchEnabled(true);
  widget->setKeepsTouch(true);
  widget->setIsHittedScale(false);
  widget->addTouchEventListener(
      Tie([this](XWidget*, XuiTouchEventType kind, const Touch& touch) { OnTouch(kind, touch); }));
}

void UiDrag::OnTouch(XuiTouchEventType kind, const Touch& touch) {
  if (kind == XuiTouchEventType::Began) return Start(touch.location);
  // Skips the rest of a touch that Start refused.
  if (!is_draging_) return;
  if (kind == XuiTouchEventType::Moved) return drag_proxy_ui_->setPosition(touch.location);
  LetGo(touch.location);
}

void UiDrag::Start(Point at) {
  // drag_proxy_ui_ stays set while the node flies back, so no new drag can begin until it has
  // arrived.
  if (!source_ || is_lock_ || drag_proxy_ui_) return;
  is_draging_ = true;
  orgin_world_pos_ = at;
  drag_proxy_ui_ = touch_began_callback_();
  // Saved in either case, as the search for a target needs the window where the drag began.
  ui_orgin_parent_ = ui_.GetParent();
  // Nothing was made to follow the finger, so the node itself does, and DropProxy needs its old
  // place and order.
  if (!drag_proxy_ui_) {
    drag_proxy_ui_ = ui_.As();
    ui_orgin_pos_ = ui_.GetPosition();
    ui_orgin_z_ = drag_proxy_ui_->getLocalZOrder();
  }
  drag_proxy_ui_->removeFromParent(false);
  drag_proxy_ui_->setScale(scale_);
  drag_proxy_ui_->setPosition(at);
  Engine::Get<GameScene>().addChildToRenderGroup(drag_proxy_ui_, GRQ_UI_UP);
}

void UiDrag::LetGo(Point at) {
  constexpr float kFlyBackSeconds = 0.2f;
  is_draging_ = false;
  UiDrag* target = UiDragMgr::Instance->GetHitUiDrag(this, at);
  // With a target the drop is completed at once. Beside all targets it is reported too, but after
  // the flight if there is one.
  if (target || !is_fly_back_on_hitnothing_) return Complete(target, at);
  drag_proxy_ui_->stopAllActions();
  drag_proxy_ui_->runAction(Sequence(
      {MoveTo(kFlyBackSeconds, orgin_world_pos_), Call(Tie([this, at] { Complete(nullptr, at); }))}));
}

void UiDrag::Complete(UiDrag* hit, Point at) {
  constexpr float kWeakDrag = 40;
  DropProxy();
  // Measured before `at` is converted, as both points are still on the screen. A shift of (30, 20)
  // is about 36 long and counts as weak.
  const bool weak = (at - orgin_world_pos_).Length() < kWeakDrag;
  if (!hit) return drag_complete_({{}, {}, {}, weak, at});
  at = hit->ui_.GetParent().As()->convertToNodeSpace(at);
  // Copied before drag_complete_ runs, since that callback may refresh or delete either side. The
  // weak pointer covers a target that is gone by then.
  const Drop from{ui_, source_.Copy(), drag_area_name_, weak, at};
  const Weak<UiDrag> target = hit;
  drag_complete_({hit->ui_, hit->source_.Copy(), hit->drag_area_name_, weak, at});
  if (target) target->on_hit_callback_(from);
}

void UiDrag::DropProxy() {
  is_draging_ = false;
  // The member is cleared first, so a second call does nothing, and the local reference keeps the
  // node alive between its two parents.
  const Ref<XNode> proxy = std::exchange(drag_proxy_ui_, nullptr);
  if (!proxy) return;
  if (ui_ != proxy) return proxy->removeFromParent();
  proxy->removeFromParent(false);
  ui_orgin_parent_.Add(proxy, ui_orgin_z_);
  proxy->setPosition(ui_orgin_pos_);
}

void UiDragMgr::Delete() {
  // Goes through a copy, because a deleted UiDrag takes itself off uidrag_list_.
  for (auto drags = uidrag_list_; UiDrag * drag : drags) drag->DeleteMe();
  Object::Delete();
}

// Climbs to the ancestor directly below the ui node. A node that isn't under it gives none.
static Node FindWindow(Node node) {
  const Node all = RenderUnit::Instance->GetUiNode();
  while (node && node != all && node.GetParent() != all) node = node.GetParent();
  return node;
}

UiDrag* UiDragMgr::GetHitUiDrag(const UiDrag* dragged, Point screen) const {
  // Starts from the saved parent, as the dragged node itself may now hang in the render group,
  // outside its window.
  const Node window = FindWindow(dragged->GetOrginParent());
  for (UiDrag* drag : uidrag_list_) {
    const Node node = drag->GetUi(), parent = node.GetParent();
    // A node that is hidden may be hit, such as the icon of an empty slot, but not one in a window that is
    // closed or lies behind.
    if (node == dragged->GetUi() || drag->IsLock() || !parent || !parent.As()->isShown()) continue;
    if (FindWindow(parent) != window) continue;
    // Where targets overlap, the one registered first wins.
    if (node.As()->HitTest(screen)) return drag;
  }
  return nullptr;
}
