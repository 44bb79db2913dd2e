// A page of a window, usually with a tab. It is written like a window (base_view.h), VIEW("Nobility#Baron", NobilityBaronPage). A window
// with tabs creates its pages by itself, others with AddPage("Nobility#Baron").
//
// Its nodes are in the window's root node, above the window's layouts except its topmost. Opening "Nobility#Baron" shows it
// and hides the other pages. CloseCallBack also runs for pages that were never open, so it must not need any
// node.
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
  ViewDef* root_def = nullptr;  // record of the window
};
