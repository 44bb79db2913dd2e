#include "ui/input/ui_drag.h"

#include "engine/engine.h"
#include "engine/scene/actions.h"
#include "engine/scene/game_scene.h"
#include "engine/widgets/widget.h"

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
  if (auto* old = ui.As<XWidget>(); old && ui != node) old->addTouchEventListener(nullptr);
  ui = node;
  source_ = source;
  drag_area_name = area;
  if (fly_back) is_fly_back_on_hitnothing = *fly_back;
  auto* widget = node.As<XWidget>();
  if (!widget || !source) return;
  if (!drag_proxy_ui) scale = widget->getScaleX();
  widget->setTouchEnabled(true);
  widget->setKeepsTouch(true);
  widget->setIsHittedScale(false);
  widget->addTouchEventListener(
      Tie([this](XWidget*, XuiTouchEventType kind, const Touch& touch) { OnTouch(kind, touch); }));
}

void UiDrag::OnTouch(XuiTouchEventType kind, const Touch& touch) {
  if (kind == XuiTouchEventType::Began) return Start(touch.location);
  if (!is_draging) return;
  if (kind == XuiTouchEventType::Moved) return drag_proxy_ui->setPosition(touch.location);
  LetGo(touch.location);
}

void UiDrag::Start(Point at) {
  if (!source_ || is_lock || drag_proxy_ui) return;
  is_draging = true;
  orgin_world_pos = at;
  drag_proxy_ui = touch_began_callback();
  if (!drag_proxy_ui) {
    drag_proxy_ui = ui.As();
    ui_orgin_parent = ui.GetParent();
    ui_orgin_pos = ui.GetPosition();
  }
  drag_proxy_ui->removeFromParent(false);
  drag_proxy_ui->setScale(scale);
  drag_proxy_ui->setPosition(at);
  Engine::Get<GameScene>().addChildToRenderGroup(drag_proxy_ui, GRQ_UI_UP);
}

void UiDrag::LetGo(Point at) {
  constexpr float kFlyBackSeconds = 0.2f;
  is_draging = false;
  UiDrag* target = UiDragMgr::Instance->GetHitUiDrag(this, at);
  if (target || !is_fly_back_on_hitnothing) return Complete(target, at);
  drag_proxy_ui->stopAllActions();
  drag_proxy_ui->runAction(
      Sequence({MoveTo(kFlyBackSeconds, orgin_world_pos), Call(Tie([this, at] { Complete(nullptr, at); }))}));
}

void UiDrag::Complete(UiDrag* hit, Point at) {
  constexpr float kWeakDrag = 40;
  DropProxy();
  const bool weak = (at - orgin_world_pos).Length() < kWeakDrag;
  if (!hit) return drag_complete_({{}, {}, {}, weak, at});
  at = hit->ui.GetParent().As()->convertToNodeSpace(at);
  const Drop from{ui, source_.Copy(), drag_area_name, weak, at};
  const Weak<UiDrag> target = hit;
  drag_complete_({hit->ui, hit->source_.Copy(), hit->drag_area_name, weak, at});
  if (target) target->on_hit_callback(from);
}

void UiDrag::DropProxy() {
  is_draging = false;
  const Ref<XNode> proxy = std::exchange(drag_proxy_ui, nullptr);
  if (!proxy) return;
  if (ui != proxy) return proxy->removeFromParent();
  proxy->removeFromParent(false);
  ui_orgin_parent.Add(proxy, proxy->getLocalZOrder());
  proxy->setPosition(ui_orgin_pos);
}

void UiDragMgr::Delete() {
  for (auto drags = uidrag_list; UiDrag * drag : drags) drag->DeleteMe();
  Object::Delete();
}

UiDrag* UiDragMgr::GetHitUiDrag(const UiDrag* dragged, Point screen) const {
  for (UiDrag* drag : uidrag_list) {
    const Node node = drag->GetUi(), parent = node.GetParent();
    // A node that is hidden may be hit, such as the icon of an empty slot, but not one in a closed window.
    if (node == dragged->GetUi() || drag->IsLock() || !parent || !parent.As()->isShown()) continue;
    if (node.As()->HitTest(screen)) return drag;
  }
  return nullptr;
}
