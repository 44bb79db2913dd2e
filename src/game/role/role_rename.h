// Another name for the role, which an item pays for.
#pragma once
#include "feature.h"

class RoleRename : public XuiBaseView {
 public:
  void OpenFor(const Series& item);

 private:
  void Init() override;
  void InitSkin() override { config_tab = {{"role_ui_cfg", 4}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int) override { N("editName").SetText(""); }
  void OnClickSure();

  Series item;
  Own<Alert> alert;
};
