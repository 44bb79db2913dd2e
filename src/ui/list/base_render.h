// One entry of a list, a grid or a tree: its nodes are created once, from a layout, and then show the data of
// each row that it gets. Subclasses are written inside the class that uses them:
//
//   struct Cell : BaseRender {
//     void CreateChildCallBack() override { Click("btnBuy", ON(OnClickBuy)); }
//     void OnFlush() override { N("labName").SetText(data["name"]); }
//     void OnClickBuy() { ShopCC::Instance->SendBuy(data["id"].Int()); }
//   };
//   list = CreateListView("phList", "phCell", ClassOf<Cell>(), ON(OnClickCell));
//
// It is also the base of widgets that windows create in code.
#pragma once
#include "engine/widgets/layout.h"
#include "engine/widgets/list_view.h"
#include "ui/panel.h"

class BaseRender : public Panel {
 public:
  void Delete() override;

  // --- the moments ---
  virtual void CreateChildCallBack() {}                // called after its nodes were created
  virtual void OnFlush() {}                            // draws the data; there may be none
  virtual void OnClick();                              // calls the click callback; a button in it may, too
  virtual void OnListEvent(XuiListEventType event) {}  // touches on it, in a list
  virtual bool CanSelect() const { return data || ignore_data_to_select_; }  // false: it never looks selected
  virtual void OnSelectChange(bool selected) {}
  // The node over the selected entry, unless select_effect is a node of the layout. By default it is a frame
  // with the picture of GetSelectImage; {}: none.
  virtual Node CreateSelectEffect();
  virtual std::string GetSelectImage() const { return ResPath::GetCommonPanel2("ty_xzhk"); }

  // A press on it costs the player nothing, such as on an award. Then quick presses also count for the next such row, which moves to its
  // place.
  bool IsFree() const { return is_free; }

  // --- for its owner ---
  XLayout* GetView() const { return view; }
  static BaseRender* Of(const XNode* view);  // null: not the view of an entry
  virtual void SetData(const Value& row);
  void ClearData() { SetData({}); }
  const Value& GetData() const { return data; }
  void SetIndex(int number) { index = number; }
  int GetIndex() const { return index; }
  void SetName(Name text) { name_ = text; }
  Name GetName() const { return name_; }
  // `part` of a layout has its size and its nodes. These are created with `build_now`, else at the first
  // flush.
  void SetUiConfig(const Value& part, bool build_now = false);
  bool IsUiCreated() const { return is_ui_created_; }
  void Flush();

  virtual void SetVisible(bool visible) { view->setVisible(visible); }
  void SetPosition(float x, float y) { view->setPosition(x, y); }
  void SetAnchorPoint(float x, float y) { view->setAnchorPoint(x, y); }
  void SetContentSize(float width, float height);
  void SetScale(float scale) { view->setScale(scale); }
  void SetEventEnabled(bool enabled) { view->setTouchEnabled(enabled); }

  // `call` can take the index and the data: void OnClickCell(int index, const Value& data).
  void AddClickEventListener(AnyCall call, bool press_scale = false);
  void SetClickCallBack(AnyCall call);  // if only a node in it can be pressed

  void SetSelect(bool selected);
  bool IsSelect() const { return is_select_; }
  void SetIgnoreDataToSelect(bool ignore);

  // --- for lists: entries are drawn one after the other, and only near the view ---
  void SetIsUseStepCalc(bool use) { is_use_step_calc_ = use; }
  void SetIsFar(bool far);
  void Step();

 protected:
  virtual void CreateChild();
  void Redraw();  // at once
  void DrawPending() {
    if (is_stale_) Redraw();
  }
  bool IsFar() const { return is_far_; }

  Value data;
  int index = 0;  // in its list, from 1
  Ref<XLayout> view = MakeView();
  Node select_effect;
  bool is_free = false;  // set in OnFlush

 private:
  Ref<XLayout> MakeView() const;
  void AddStep();
  void ShowSelect();

  Name name_;
  Value ui_config_;
  Fn<void(const Args&)> click_callback_;
  bool is_ui_created_ = false, is_select_ = false, ignore_data_to_select_ = false;
  bool is_use_step_calc_ = false, is_add_step_ = false, is_stale_ = false, is_far_ = false;
};

// A function that creates a T, for code that doesn't know that class.
template <class T>
RenderClass ClassOf() {
  return []() -> Own<BaseRender> { return New<T>(); };
}
