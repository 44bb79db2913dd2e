/*
 * Draws list entries lazily and gives each one's node a text that tells what it stands for. With
 * step drawing on, SetData stores the row, marks the entry stale and queues it in the StepPool,
 * whose call of Step creates the nodes once and then fills them through OnFlush; otherwise this
 * happens at once. A far entry stays stale until SetIsFar(false) queues it. A selection made
 * before the nodes exist is kept as a flag, which CreateChild shows.
 */
#include "ui/list/base_render.h"

#include <regex>

#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "net/common_reader.h"
#include "ui/layout.h"
#include "ui/render_unit.h"
#include "ui/step_pool.h"
#include "ui/xui.h"

namespace {
constexpr int kSelectZ = 999;

// The first value of a row identifies it, as lists create their rows anew for each update. Those of the game's tables have an id, and their
// columns in any order.
Value GetSubject(const Value& data) {
  if (data.IsLoaded() && data["id"]) return data["id"];
  // Returns in its first pass, so nested rows are followed down to their first plain value: {{7,
  // 8}, 9} gives 7. A value without pairs is its own subject.
  for (auto [key, value] : data.Pairs()) return GetSubject(value);
  return data;
}

// Adds all visible texts.
void AddWords(const XNode& node, std::string& words) {
  if (!node.isVisible()) return;
  if (const auto* text = dynamic_cast<const XTextWidget*>(&node)) words += text->getString();
  for (const Ref<XNode>& child : node.getChildren()) AddWords(*child, words);
}

// Empty for a record that isn't an item, as it may be a new object each time.
std::string NameOf(const Value& subject) {
  if (auto item = subject.As<ItemDataWrapper>())
    return item->series.Key() + "/" + std::to_string(item->item_id);
  return subject.Str();
}

struct RenderLayout : XLayout, Meaning {
  Weak<BaseRender> render;

  std::string getMeaning() const override {
    if (!render) return "";
    if (render->IsFree()) return "free";
    const Value subject = GetSubject(render->GetData());
    if (subject.GetKind() != Value::Kind::Record || subject.As<ItemDataWrapper>()) return NameOf(subject);
    // "3/10" becomes "/10" and "12:30" becomes empty, so the text stays the same while a counter
    // runs.
    static const std::regex kCounts("[0-9.]+(万|亿)?(?=/|:|秒| 次)|:[0-9]+");  // counts and times, which change
    std::string words;
    AddWords(*this, words);
    return std::regex_replace(words, kCounts, "");
  }
  bool isChosen() const override { return render && render->IsSelect(); }
};

}  // namespace

// Runs while `view` is being initialised, so it must not use members declared after that one, nor
// anything of a subclass.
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
  ui_config_ = part;
  SetContentSize(float(part["w"].Num()), float(part["h"].Num()));
  if (build_now) CreateChild();
}

void BaseRender::CreateChild() {
  is_ui_created_ = true;
  // Taken out by the exchange, so the part is parsed only once. Without one, the nodes come from
  // CreateChildCallBack alone.
  if (Value part = std::exchange(ui_config_, {})) XUI::Parse(part, view, this);
  CreateChildCallBack();
  select_effect.SetVisible(false);
  if (is_select_) ShowSelect();
}

void BaseRender::Redraw() {
  // Cleared before drawing: with step drawing, a Flush from within OnFlush then marks the entry
  // again instead of being lost.
  is_stale_ = false;
  Guard([this] {
    if (!is_ui_created_) CreateChild();
    OnFlush();
  });
}

void BaseRender::Flush() {
  if (!is_use_step_calc_) return Redraw();
  is_stale_ = true;
  AddStep();
}

void BaseRender::SetIsFar(bool far) {
  is_far_ = far;
  AddStep();
}

void BaseRender::AddStep() {
  // The exchange comes last, so the flag is set only when the entry really is queued, and it waits
  // in the pool at most once.
  if (is_stale_ && !is_far_ && !std::exchange(is_add_step_, true)) StepPool::Instance->AddStep(this);
}

void BaseRender::Step() {
  is_add_step_ = false;
  // While it waited it may have been drawn already or moved away; in the second case it stays
  // stale.
  if (!is_stale_ || is_far_) return;
  const bool is_new = !is_ui_created_;
  Redraw();
  if (is_new) XUI::Prepare(*view);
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
  // Goes through the virtual OnClick, so that a subclass can override what a press does.
  Node(view).AddClickEventListener(Tie([this] { OnClick(); }), press_scale, 0);
}

void BaseRender::SetClickCallBack(AnyCall call) { click_callback_ = Tie(std::move(call.call)); }

void BaseRender::OnClick() { click_callback_({index, data}); }

// --- the chosen one ---

void BaseRender::SetSelect(bool selected) {
  // Clearing is always possible, but CanSelect may refuse a selection, by default for an entry
  // without data.
  if (selected == is_select_ || (selected && !CanSelect())) return;
  is_select_ = selected;
  if (is_ui_created_) ShowSelect();
}

void BaseRender::SetIgnoreDataToSelect(bool ignore) {
  if (!ignore && ignore_data_to_select_) SetSelect(false);
  ignore_data_to_select_ = ignore;
}

void BaseRender::ShowSelect() {
  if (is_select_ && !select_effect) select_effect = CreateSelectEffect();
  select_effect.SetVisible(is_select_);
  OnSelectChange(is_select_);
}

Node BaseRender::CreateSelectEffect() {
  const Size size = view->getContentSize();
  // Extends 7 beyond each edge: an entry of 100 x 40 gets a frame of 114 x 54.
  auto frame = XUI::CreateImageViewScale9(size.width / 2, size.height / 2, size.width + 14, size.height + 14,
                                          GetSelectImage());
  return Node(view).Add(frame, kSelectZ);
}
