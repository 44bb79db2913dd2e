/*
 * Shows groups of entries in a scroll view, with at most one group unfolded and one entry chosen.
 * CreateView has to come first; SetData then makes or reuses a render for each record. Groups and
 * entries count from 1, and 0 stands for none or, as an entry, for the group itself. Clicks and
 * the calls from outside change cur_tree_index_ and select_child_index_ through the same two
 * methods, and Arrange then places everything to match.
 */
#include "ui/list/accordion.h"

#include <algorithm>

#include "ui/widget/roll_txt_view.h"
#include "ui/xui.h"

namespace {
constexpr float kActionTime = 0.2f, kHeight = 59;
constexpr int kGroundZ = 10, kLabelZ = 20;
}  // namespace

// --- entries ---

float AccordionItemRender::GetHeight() const {
  // A render whose view has no height yet gets 59.
  const float height = view->getContentSize().height;
  return height > 0 ? height : kHeight;
}

void AccordionItemRender::SetRemind(bool show) { Node(view).SetRemindFlag(show); }

Node AccordionItemRender::CreateSelectEffect() {
  // Groups show their state by their own pictures, so they get no effect.
  return IsChild() ? BaseRender::CreateSelectEffect() : Node();
}

void AccordionTxtRender::CreateChildCallBack() {
  const Size size = view->getContentSize();
  // An entry's ground is 10 narrower than the entry and centred, which leaves 5 free on each side.
  const float width = size.width - (IsChild() ? 10 : 0);
  const Point middle{size.width / 2, size.height / 2};
  const Node node(view);
  img_bg = node.Add(XUI::CreateImageViewScale9(middle.x, middle.y, width, size.height, ""), kGroundZ);
  lab_name = node.Add(XUI::CreateText(IsChild() ? 32 : 20, middle.y, 0, 0, HA_LEFT, "", IsChild() ? 20 : 22),
                      kLabelZ)
                 .SetAnchorPoint(0, 0.5f);
  if (!IsChild())
    img_state = node.Add(
        XUI::CreateImageView(size.width - 28, middle.y, ResPath::GetCommonBtn("ty_arrow_pulldown_2")),
        kLabelZ);
  // The ground was made without a picture, and this gives it the first one.
  OnSelectChange(IsSelect());
}

void AccordionTxtRender::OnFlush() {
  // In a width of 240 the name of an entry has 198, that of a group 176.
  constexpr float kChild = 32 + 10, kGroup = 20 + 44;  // room beside the name
  RollText(lab_name.SetText(data["name"]), view->getContentSize().width - (IsChild() ? kChild : kGroup));
  OnCheckRemind();
}

// For a group, selected means unfolded.
void AccordionTxtRender::OnSelectChange(bool selected) {
  if (!img_bg) return;  // a subclass may have nodes of its own
  if (IsChild()) {
    img_bg.SetImage(ResPath::GetCommonBtn(selected ? "ty_nav4_select" : "ty_nav4_normal"));
    return void(lab_name.SetColor(selected ? secondSelect : secondNormal));
  }
  img_bg.SetImage(ResPath::GetCommonBtn(selected ? "ty_nav3_select" : "ty_nav3_normal"));
  lab_name.SetColor(selected ? firstSelect : firstNormal);
  img_state.As()->setRotation(selected ? 0 : 180);  // points down if the entries are visible
}

// --- data ---

XScrollView* Accordion::CreateView(const Config& wanted) {
  // A second call changes nothing and returns null.
  if (config_.itemRender) return nullptr;
  config_ = wanted;
  if (!config_.child_render) config_.child_render = config_.itemRender;
  view_ = XUI::CreateScrollView(config_.x, config_.y, config_.width, config_.height);
  view_->addChild(content_ = XLayout::create());
  return view_;
}

void Accordion::Delete() {
  items_.clear();
  Object::Delete();
}

void Accordion::SetData(const Value& groups) {
  if (!groups || !config_.itemRender) return;
  data_ = groups;
  // The old choice is undone before the items are resized, while the indices still point to the
  // renders they were set for.
  CancelSelectState();
  if (AccordionItemRender* open = GetCurTreeNode()) open->SetSelect(false);
  cur_tree_index_ = 0;
  // Renders that are still needed are reused with new data; surplus ones are dropped.
  items_.resize(data_.Count());
  for (int tree = 1; tree <= int(items_.size()); ++tree) {
    Item& item = items_[size_t(tree) - 1];
    const Value group = data_[tree], children = group["child"];
    // The group comes before its entries, because NewRender puts these into the group's
    // child_view_.
    if (!item.item) item.item = NewRender(tree, 0);
    Give(*item.item, tree, group);
    item.childs.resize(children.Count());
    for (int child = 1; child <= int(item.childs.size()); ++child) {
      Render& render = item.childs[size_t(child) - 1];
      if (!render) render = NewRender(tree, child);
      Give(*render, child, children[child]);
    }
    PlaceChildren(item);
  }
  Arrange(false);
  view_->jumpToTop();
  if (def_tree_index) SetSelectChildIndex(def_child_index, def_tree_index, false);
}

Accordion::Render Accordion::NewRender(int tree, int child) {
  Render render = (child ? config_.child_render : config_.itemRender)();
  // The skin is set before the height is asked for, as it may decide it.
  if (const Value& skin = child ? config_.child_skin : config_.tree_skin) render->SetUiConfig(skin);
  render->SetContentSize(config_.width, render->GetHeight());
  render->SetAnchorPoint(0, 1);
  render->SetIsUseStepCalc(is_use_step_calc_);
  render->SetIsFar(child > 0);  // until its group unfolds
  // Captures the numbers, which stay right because a render keeps its place in items_ as long as
  // it lives.
  render->AddClickEventListener([=, this] { OnClick(tree, child); });
  if (child) {
    GetItem(tree)->child_view_->addChild(render->GetView());
    return render;
  }
  render->child_view_ = XLayout::create();
  // Hung by its upper left corner at the group's origin, the layer begins right below the group
  // and moves along with it.
  render->child_view_->setAnchorPoint(0, 1);
  render->GetView()->addChild(render->child_view_, -1);
  content_->addChild(render->GetView());
  return render;
}

// Index and param are set first, so that they are current when the data arrives.
void Accordion::Give(AccordionItemRender& render, int index, const Value& record) {
  render.SetIndex(index);
  render.param = param_;
  render.SetData(record);
}

// Numbers out of range give null, and callers rely on that to test whether an entry exists.
AccordionItemRender* Accordion::GetItem(int tree, int child) const {
  if (tree < 1 || tree > int(items_.size())) return nullptr;
  const Item& item = items_[size_t(tree) - 1];
  if (child == 0) return item.item.get();
  return child >= 1 && child <= int(item.childs.size()) ? item.childs[size_t(child) - 1].get() : nullptr;
}

// Places the entries from the top of their layer down.
void Accordion::PlaceChildren(Item& item) {
  // Heights count from the layer's lower edge. Three entries of 40 make a layer of 120, with their
  // upper edges at 120, 80 and 40.
  float height = 0;
  for (const Render& child : item.childs) height += child->GetView()->getContentSize().height;
  item.item->child_view_->setContentWH(config_.width, height);
  for (const Render& child : item.childs) {
    child->SetPosition(0, child->target_y_ = height);
    height -= child->GetView()->getContentSize().height;
  }
}

// --- what is unfolded and chosen ---

void Accordion::SetExpandByIndex(int tree, std::optional<bool> tween) {
  if (tree == cur_tree_index_) return;
  if (AccordionItemRender* open = GetCurTreeNode()) open->SetSelect(false);
  // Must run before the index changes, or the chosen entry would be looked up in the new group.
  CancelSelectState();
  cur_tree_index_ = tree;
  AccordionItemRender* item = GetCurTreeNode();
  if (item) item->SetSelect(true);
  Arrange(tween.value_or(is_tween_));
  // Folding with 0, or a number without a group, reports nothing.
  if (item) expand_callback_({tree, item->GetData()});
}

void Accordion::CancelSelectState() {
  if (AccordionItemRender* child = GetCurChildNode()) child->SetSelect(false);
  select_child_index_ = 0;
}

void Accordion::SetSelectChildIndex(int child, int tree, std::optional<bool> tween) {
  SetExpandByIndex(tree ? tree : cur_tree_index_, tween);
  CancelSelectState();
  // An entry that doesn't exist becomes the first: 7 of 5 chooses 1. In an empty group that finds
  // no render either, and the method ends without a callback.
  select_child_index_ = child > 0 && GetItem(cur_tree_index_, child) ? child : 1;
  AccordionItemRender* chosen = GetCurChildNode();
  if (!chosen) return;
  chosen->SetSelect(true);
  select_callback_({select_child_index_, chosen->GetData()});
}

void Accordion::SetSelectItemToTop(int child, int tree, std::optional<bool> tween) {
  SetSelectChildIndex(child, tree, tween);
  SetItemToTop(child, tree);
}

void Accordion::SetItemToTop(int child, int tree) {
  const AccordionItemRender* item = GetItem(tree ? tree : cur_tree_index_);
  if (!item) return;
  // Uses the target instead of the node's position, which may still be moving. A group at -118
  // that is 59 high, with a layer of 120 and an entry at 80, gives 118 + 59 + 120 - 80 = 217.
  float from_top = -item->target_y_;
  if (const AccordionItemRender* entry = child ? GetItem(item->GetIndex(), child) : nullptr)
    from_top +=
        item->view->getContentSize().height + item->child_view_->getContentSize().height - entry->target_y_;
  ScrollTo(from_top, false);
}

// --- touches ---

void Accordion::SetClickCallBack(std::function<bool(int, const Value&)> may_press) {
  click_callback_ = Tie(std::move(may_press));
}

void Accordion::OnClick(int tree, int child) {
  // The callback can refuse the click. It gets 2 for the second group as well as for a second
  // entry, so only the data tells them apart.
  if (click_callback_ && !click_callback_(child ? child : tree, GetItem(tree, child)->GetData())) return;
  if (child) return SetSelectChildIndex(child, tree);
  // A click on the unfolded group folds it.
  if (tree == cur_tree_index_) return SetExpandByIndex(0);
  SetExpandByIndex(tree);
  if (int chosen = ChooseChild(tree)) SetSelectChildIndex(chosen, tree);
}

// An entry with a reminder goes before the default choice. 0 chooses nothing.
int Accordion::ChooseChild(int tree) const {
  if (!GetItem(tree)) return 0;
  const std::vector<Render>& childs = items_[size_t(tree) - 1].childs;
  for (const Render& child : childs)
    if (child->GetRemind() > 0) return child->GetIndex();
  switch (default_select_type_) {
    case AccordionSelect::None: return 0;
    case AccordionSelect::First: return 1;
    case AccordionSelect::Last: return int(childs.size());
  }
  return 0;
}

// --- how it stands ---

// Places the groups one below the other, with the entries of the unfolded one between. Scrolls only as far as
// necessary to show these.
void Accordion::Arrange(bool tween) {
  const float height = view_->getContentSize().height;
  // The distance scrolled from the top, the reverse of ScrollTo: a view of 400 with an inner
  // height of 1000 at -500 gives 100.
  const float old_top = view_->getInnerSize().height + view_->getInnerPosition().y - height;
  float y = 0, top = old_top;
  for (Item& item : items_) {
    XLayout& node = *item.item->view;
    XLayout& layer = *item.item->child_view_;
    const bool open = item.item.get() == GetCurTreeNode();
    const float begin = y;
    item.item->target_y_ = -y;
    // An earlier animation would otherwise go on and overwrite the new position or scale.
    node.stopAllActions();
    layer.stopAllActions();
    layer.setVisible(open);
    layer.setScale(1, open && tween ? 0 : 1);
    if (tween)
      node.runAction(MoveTo(kActionTime, {0, -y}));
    else
      node.setPosition(0, -y);
    if (open && tween) layer.runAction(ScaleTo(kActionTime, 1, 1));
    for (Render& child : item.childs) child->SetIsFar(!open);
    y += node.getContentSize().height;
    if (!open) continue;
    y += layer.getContentSize().height;
    // Scrolls down until the last entry is visible, but never past the group itself. In a view of
    // 400 scrolled to 0, a group from 118 to 500 gives 100; one from 118 to 700 would need 300 and
    // gets 118.
    top = std::min(std::max(top, y - height), begin);
  }
  view_->setInnerSize(config_.width, y);
  // Takes the height from the view, not from y, so that the groups hang from the top even if the
  // view keeps its inner layer higher.
  content_->setPositionY(view_->getInnerSize().height);
  // The new inner height shifts the old position, so this first restores what was visible; the
  // animation then starts from there.
  ScrollTo(old_top, false);
  if (top != old_top) ScrollTo(top, tween);
}

void Accordion::ScrollTo(float from_top, bool tween) {
  view_->scrollToY(view_->getContentSize().height - view_->getInnerSize().height + from_top,
                   tween ? kActionTime : 0);
}

// --- drawing ---

void Accordion::OnCheckRemind() {
  for (Item& item : items_) {
    // Entries go first, so that a group which looks at them finds their flags up to date.
    for (Render& child : item.childs) child->OnCheckRemind();
    item.item->OnCheckRemind();
  }
}

// Redraws the entries only, not the groups' own renders.
void Accordion::FlushAll() {
  for (int tree = 1; tree <= int(items_.size()); ++tree) FlushChildren(tree);
}

void Accordion::FlushChildren(int tree) {
  if (!GetItem(tree)) return;
  for (Render& child : items_[size_t(tree) - 1].childs) child->Flush();
}

// --- at a place of a layout ---

Own<Accordion> Panel::CreateAccordion(const NodeName& place, TreeClass render, std::optional<AnyCall> select,
                                      TreeClass child_render) {
  const Placeholder& at = Ph(place);
  auto accordion = New<Accordion>();
  PutAt(place, accordion->CreateView({at.x, at.y, at.w, at.h, render, child_render}));
  // Without `select` the accordion keeps the callback it was made with.
  if (select) accordion->SetSelectCallBack(std::move(*select));
  return accordion;
}
