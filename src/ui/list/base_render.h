// One entry of a list, a grid or a tree: nodes that are built once, from a layout, and show whatever data
// they are given. It is written inside the class that uses it:
//
//   struct Cell : BaseRender {
//     void CreateChildCallBack() override { Click("btnBuy", ON(OnClickBuy)); }
//     void OnFlush() override { N("labName").SetText(data["name"]); }
//     void OnClickBuy() { ShopCC::Instance->SendBuy(data["id"].Int()); }
//   };
//   list = CreateListView("phList", "phCell", ClassOf<Cell>(), ON(OnClickCell));
//
// The widgets that windows make in code stand on it too.
#pragma once
#include "engine/widgets/layout.h"
#include "engine/widgets/list_view.h"
#include "ui/panel.h"

class BaseRender : public Panel {
 public:
  void Delete() override;

  // --- the moments ---
  virtual void CreateChildCallBack() {}                // its nodes are there
  virtual void OnFlush() {}                            // draw the data; there may be none
  virtual void OnClick();                              // tells whoever asked; also for a button in it
  virtual void OnListEvent(XuiListEventType event) {}  // a finger on it, in a list
  virtual bool CanSelect() const { return data || ignore_data_to_select_; }  // false: it never looks chosen
  virtual void OnSelectChange(bool selected) {}
  // What lies over the chosen one, unless select_effect is a node of the layout: a frame, which may have
  // another picture, or another node, or {}.
  virtual Node CreateSelectEffect();
  virtual std::string GetSelectImage() const { return ResPath::GetCommonPanel2("ty_xzhk"); }

  // --- for its owner ---
  XLayout* GetView() const { return view; }
  static BaseRender* Of(const XNode* view);  // none: no entry's view
  virtual void SetData(const Value& row);
  void ClearData() { SetData({}); }
  const Value& GetData() const { return data; }
  void SetIndex(int number) { index = number; }
  int GetIndex() const { return index; }
  void SetName(Name text) { name_ = text; }
  Name GetName() const { return name_; }
  // A part of a layout gives it its size and its nodes; without `build_now` at the first flush.
  void SetUiConfig(const Value& part, bool build_now = false);
  bool IsUiCreated() const { return is_ui_created_; }
  void Flush();

  virtual void SetVisible(bool visible) { view->setVisible(visible); }
  void SetPosition(float x, float y) { view->setPosition(x, y); }
  void SetAnchorPoint(float x, float y) { view->setAnchorPoint(x, y); }
  void SetContentSize(float width, float height);
  void SetScale(float scale) { view->setScale(scale); }
  void SetEventEnabled(bool enabled) { view->setTouchEnabled(enabled); }

  // The call may ask for its index and its data: void OnClickCell(int index, const Value& data).
  void AddClickEventListener(AnyCall call, bool press_scale = false);
  void SetClickCallBack(AnyCall call);  // when only something in it can be pressed

  void SetSelect(bool selected);
  bool IsSelect() const { return is_select_; }
  void SetIgnoreDataToSelect(bool ignore);

  // --- for lists: work that waits for its turn among that of all others, and until somebody can see it ---
  void SetIsUseStepCalc(bool use) { is_use_step_calc_ = use; }
  void SetIsFar(bool far);
  void Step();

 protected:
  virtual void CreateChild();
  void Redraw();   // now
  void Settle() {  // draws what waits for its turn
    if (is_stale_) Redraw();
  }
  bool IsFar() const { return is_far_; }

  Value data;
  int index = 0;  // in its list, from 1
  Ref<XLayout> view = MakeView();
  Node select_effect;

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

// A class whose objects somebody else makes.
template <class T>
RenderClass ClassOf() {
  return []() -> Own<BaseRender> { return New<T>(); };
}
