// A list on two levels: groups, of which one at a time is unfolded, and the entries of that one, of which one
// is chosen. Windows use it as a menu beside a page:
//
//   struct Cell : AccordionTxtRender {
//     int GetRemind() override { return IsChild() && CompoundCC::Instance->CanMake(data); }   // its red dot
//   };
//   menu = CreateAccordion("phMenu", ClassOf<Cell>(), ON(OnChoose));
//   menu->SetData(groups);  // {{name = "宝石", child = {{name = "红宝石"}, ...}}, ...}
//   void OnChoose(int index, const Value& entry) { ... menu->GetExpandIndex() ... }
//
// Indexes count from 1. Callbacks can take the index and the record of the entry.
#pragma once
#include "core/color_def.h"
#include "engine/widgets/scroll_view.h"
#include "ui/list/base_render.h"

enum class AccordionSelect { None, First, Last };

// The base of both levels.
class AccordionItemRender : public BaseRender {
 public:
  virtual float GetHeight() const;  // 59, unless the layout has another
  virtual int GetRemind() { return 0; }
  void OnCheckRemind() { SetRemind(GetRemind() > 0); }
  void SetRemind(bool show);
  bool IsChild() const { return !child_view_; }
  Node CreateSelectEffect() override;

 protected:
  Value param;  // from the accordion's owner

 private:
  friend class Accordion;
  Ref<XLayout> child_view_;  // holds the entries of a group
  float target_y_ = 0;       // y, or the end of its movement
};

// Shows the "name" of its record.
class AccordionTxtRender : public AccordionItemRender {
 public:
  void CreateChildCallBack() override;
  void OnFlush() override;
  void OnSelectChange(bool selected) override;
  Node CreateSelectEffect() override { return {}; }

 protected:
  Node lab_name, img_bg, img_state;
  Color3B firstNormal = COLOR3B::TU1, firstSelect{255, 220, 122};
  Color3B secondNormal = COLOR3B::TU1, secondSelect = COLOR3B::TU2;
};

template <IsA<AccordionItemRender> T>
TreeClass ClassOf() {
  return []() -> Own<AccordionItemRender> { return New<T>(); };
}

class Accordion : public Object {
 public:
  // `tree_skin` and `child_skin` are parts of a layout, with the nodes and the height of the renders.
  struct Config {
    float x = 0, y = 0, width = 370, height = 550;
    TreeClass itemRender = nullptr, child_render = nullptr;  // null: itemRender
    Value tree_skin, child_skin;
  };
  XScrollView* CreateView(const Config& config);
  XScrollView* GetView() const { return view_; }
  void Delete() override;

  // Then selects def_tree_index and def_child_index. Without `groups` nothing changes.
  void SetData(const Value& groups);
  const Value& GetData() const { return data_; }
  void RemoveAll() { SetData(Value::NewTable()); }
  int def_tree_index = 0, def_child_index = 0;  // 0: all is folded

  // --- what is unfolded and chosen; 0: nothing ---
  int GetExpandIndex() const { return cur_tree_index_; }
  int GetSelectChildIndex() const { return select_child_index_; }
  AccordionItemRender* GetItem(int tree, int child = 0) const;  // a group, or an entry of it
  AccordionItemRender* GetCurTreeNode() const { return GetItem(cur_tree_index_); }
  AccordionItemRender* GetCurChildNode() const {
    return select_child_index_ ? GetItem(cur_tree_index_, select_child_index_) : nullptr;
  }
  void SetExpandByIndex(int tree, std::optional<bool> tween = {});
  // Selects the first entry if there is no such one. `tree` 0: in the unfolded group.
  void SetSelectChildIndex(int child, int tree = 0, std::optional<bool> tween = {});
  void SetSelectItemToTop(int child, int tree = 0, std::optional<bool> tween = {});
  void SetItemToTop(int child = 0, int tree = 0);  // scrolls only
  void CancelSelectState();

  void SetSelectCallBack(AnyCall call) { select_callback_ = Tie(std::move(call.call)); }
  void SetExpandCallBack(AnyCall call) { expand_callback_ = Tie(std::move(call.call)); }
  void SetClickCallBack(std::function<bool(int index, const Value& record)> may_press);

  // A press on a group selects its first entry with a red dot; if there is none, the rule decides.
  void SetSelectType(AccordionSelect rule) { default_select_type_ = rule; }

  // --- drawing ---
  void OnCheckRemind();  // all red dots
  void FlushAll();       // all entries
  void FlushExpandItems() { FlushChildren(cur_tree_index_); }
  void SetParam(const Value& value) { param_ = value; }
  void SetIsTween(bool tween) { is_tween_ = tween; }
  void SetIsUseStepCalc(bool use) { is_use_step_calc_ = use; }

 private:
  using Render = Own<AccordionItemRender>;
  struct Item {
    Render item;
    std::vector<Render> childs;
  };
  Render NewRender(int tree, int child);
  void Give(AccordionItemRender& render, int index, const Value& record);
  void PlaceChildren(Item& item);
  void Arrange(bool tween);
  void ScrollTo(float from_top, bool tween);
  void OnClick(int tree, int child);
  int ChooseChild(int tree) const;
  void FlushChildren(int tree);

  Config config_;
  Ref<XScrollView> view_ = XScrollView::create();  // replaced by CreateView
  Ref<XLayout> content_;                           // anchored to the top of the inner area
  Value data_ = Value::NewTable(), param_;
  std::vector<Item> items_;
  int cur_tree_index_ = 0, select_child_index_ = 0;
  bool is_tween_ = true, is_use_step_calc_ = true;
  AccordionSelect default_select_type_ = AccordionSelect::None;
  Fn<void(const Args&)> select_callback_, expand_callback_;
  Fn<bool(int, const Value&)> click_callback_;
};
