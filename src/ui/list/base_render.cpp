#include "ui/list/base_render.h"

#include "ui/layout.h"
#include "ui/step_pool.h"
#include "ui/xui.h"

namespace {
constexpr int kSelectZ = 999;

struct RenderLayout : XLayout {
  Weak<BaseRender> render;
};
}  // namespace

Ref<XLayout> BaseRender::MakeView() const {
  auto made = Make<RenderLayout>();
  made->render = this;
  return made;
}

BaseRender* BaseRender::Of(const XNode* view) {
  auto* layout = dynamic_cast<const RenderLayout*>(view);
  return layout ? layout->render.get() : nullptr;
}

void BaseRender::Delete() {
  view->removeFromParent();
  Panel::Delete();
}

// --- building and drawing ---

void BaseRender::SetData(const Value& row) {
  data = row;
  Flush();
}

void BaseRender::SetUiConfig(const Value& part, bool build_now) {
  ui_config = part;
  SetContentSize(float(part["w"].Num()), float(part["h"].Num()));
  if (build_now) CreateChild();
}

void BaseRender::CreateChild() {
  is_ui_created = true;
  if (Value part = std::exchange(ui_config, {})) XUI::Parse(part, view, this);
  CreateChildCallBack();
  select_effect.SetVisible(false);
  if (is_select) ShowSelect();
}

void BaseRender::Redraw() {
  is_stale_ = false;
  Guard([this] {
    if (!is_ui_created) CreateChild();
    OnFlush();
  });
}

void BaseRender::Flush() {
  if (!is_use_step_calc) return Redraw();
  is_stale_ = true;
  AddStep();
}

void BaseRender::SetIsFar(bool far) {
  is_far_ = far;
  AddStep();
}

void BaseRender::AddStep() {
  if (is_stale_ && !is_far_ && !std::exchange(is_add_step, true)) StepPool::Instance->AddStep(this);
}

void BaseRender::Step() {
  is_add_step = false;
  if (!is_stale_ || is_far_) return;
  const bool is_new = !is_ui_created;
  Redraw();
  if (is_new) XUI::Rehearse(*view);
}

// A list places its entries anew when one changes its size.
void BaseRender::SetContentSize(float width, float height) {
  if (view->getContentSize() == Size{width, height}) return;
  view->setContentWH(width, height);
  if (XNode* inner = view->getParent())
    if (auto* list = dynamic_cast<XListView*>(inner->getParent())) list->requestLayout();
}

// --- clicks ---

void BaseRender::AddClickEventListener(AnyCall call, bool press_scale) {
  SetClickCallBack(std::move(call));
  Node(view).AddClickEventListener(Tie([this] { OnClick(); }), press_scale, 0);
}

void BaseRender::SetClickCallBack(AnyCall call) { click_callback = Tie(std::move(call.call)); }

void BaseRender::OnClick() { click_callback({index, data}); }

// --- the chosen one ---

void BaseRender::SetSelect(bool selected) {
  if (selected == is_select || (selected && !CanSelect())) return;
  is_select = selected;
  if (is_ui_created) ShowSelect();
}

void BaseRender::SetIgnoreDataToSelect(bool ignore) {
  if (!ignore && ignore_data_to_select) SetSelect(false);
  ignore_data_to_select = ignore;
}

void BaseRender::ShowSelect() {
  if (is_select && !select_effect) select_effect = CreateSelectEffect();
  select_effect.SetVisible(is_select);
  OnSelectChange(is_select);
}

Node BaseRender::CreateSelectEffect() {
  const Size size = view->getContentSize();
  auto frame = XUI::CreateImageViewScale9(size.width / 2, size.height / 2, size.width + 14, size.height + 14,
                                          GetSelectImage());
  return Node(view).Add(frame, kSelectZ);
}
