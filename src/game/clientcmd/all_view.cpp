// Lists all windows, by whether the player may open them. A button turns all conditions off.
#include "game/clientcmd/api.h"

// Cells hold only the key of a window, and its definition is looked up again when it is drawn or
// clicked. Whether it may be opened is never stored, so each redraw sorts the windows anew by the
// present conditions.
class AllViewWin : public BigWindow {
  struct Btn : BaseRender {
    void CreateChildCallBack() override { Click("btnView", ON(OnClick)); }
    void OnFlush() override {
      ViewDef* def = GetDefByStr(data.Str());
      if (!def) return;
      // An empty condition counts as met, so such a window is never grey.
      const bool can = def->v_open_cond.empty() || GameCondMgr::Instance->GetValue(def->v_open_cond);
      N("btnView").SetText(def->name).SetGrey(!can);
    }
  };

  void InitSkin() override {
    BigWindow::InitSkin();
    InsertSkinTo({"clientcmd_ui_cfg", 2});
  }
  void LoadCallBack(int, int) override {
    tabs_ = New<Tabbar>();
    tabs_->CreateAt(Ph("phTab"), [this](int) { FlushPanel(); }, {"已开启", "未开启", "无条件"});
    grid_ = CreateGridScroll("phList", "phCell", ClassOf<Btn>(), 5, 56, ON(OnClickGrid));
    Click("btnDo", ON(OnClickDo));
  }
  void ShowIndexCallBack(int) override {
    tabs_->ChangeToIndex(1);
    FlushPanel();
  }

  void FlushPanel() override {
    // Starts at 1 like the index of the tab bar, and must keep the order of the labels given to
    // it.
    enum Tab { Open = 1, Shut, Free };
    Value list = Value::NewTable();
    for (const ViewDef* def : windows_) {
      // Leaves out windows without a view class, those that can't be closed, and this one.
      if (!ViewClass::Has(def->mod_path) || def->cannotbeclose || def->def_str == "AllView") continue;
      const int tab = def->v_open_cond.empty()                            ? Free
                      : GameCondMgr::Instance->GetValue(def->v_open_cond) ? Open
                                                                          : Shut;
      if (tab == tabs_->GetCurSelectIndex()) list.Push(def->def_str);
    }
    grid_->SetDataList(list);
    // The new list may be shorter than the old one, so the view goes back to the top.
    grid_->jumpToPercentVertical(0);
    // Counts only the windows on the chosen tab.
    N("richCount").ParseRichText(Format("排除左边副本框，共%d个界面", {list.Count()}));
    N("btnDo").SetText(GameCondMgr::Instance->IgnoreCond ? "关闭" : "开启全部");
  }

  void OnClickDo() {
    GameCondMgr::Instance->IgnoreCond = !GameCondMgr::Instance->IgnoreCond;
    // The switch can move windows between tabs, so list and caption are built again.
    FlushPanel();
  }

  // For a closed window, shows the terms of its condition that don't hold.
  void OnClickGrid(int, const Value& window) {
    ViewDef* def = GetDefByStr(window.Str());
    if (!def) return;
    auto& conds = *GameCondMgr::Instance;
    const Value row = def->v_open_cond.empty() ? Value() : Cfg("GameCond")[def->v_open_cond];
    // A window without a condition, or whose condition has no row in the table, is opened as well.
    if (!row || conds.GetValue(def->v_open_cond)) {
      OpenViewByDef(def);
      return;
    }
    std::vector<std::string> missing;
    for (const auto& [type, argument] : row.Pairs()) {
      const auto& check = conds.GetGameCondHandler(type.Str());
      // A term without a handler can't be tested and isn't reported. Two failing terms appear with
      // an underscore between them.
      if (check && !check(argument)) missing.push_back(type.Str());
    }
    ErrorRemind("未满足的的条件 -> " + Join(missing, "_"));
  }

  // Read once when the window object is made, as it is too slow for each redraw.
  const std::vector<ViewDef*> windows_ = GetAllRoots();  // takes some ms
  Own<Tabbar> tabs_;
  Own<GridScroll> grid_;
};
VIEW("AllView", AllViewWin);
