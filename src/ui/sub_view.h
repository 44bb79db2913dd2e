// A page: what one tab of a window shows. It is written like a window (base_view.h), VIEW("Nobility#Baron", NobilityBaronPage),
// and made by that: by itself when it has tabs, else with AddPage("Nobility#Baron").
//
// It stands in the window's own root, above the window's first layouts, and comes and goes with its record:
// opening "Nobility#Baron" shows it and hides the other pages. CloseCallBack runs whenever the window changes
// while the page isn't open, also when it never was, so no node may be needed there.
#pragma once
#include "ui/base_view.h"

class SubView : public BaseView {
 public:
  void Init() override;
  void Open(std::optional<int> index = {}) override;
  void Close() override;
  void UpdateLocalZOrder() override {}

 protected:
  void CreateRootNode() override;
  void CleanRootNode() override;
  int GetConfigUiZOrder(int place) const override;
  void SetVisible(bool visible) override;

  XNode* GetWindowRoot() const;

  int view_depth = 0;           // 2: in a window; 3: in a page of it
  ViewDef* root_def = nullptr;  // the window's
};
