// Another name for the role, or for the guild that it leads; an item pays for it.
#pragma once

class RoleRename : public XuiBaseView {
 public:
  void OpenFor(const Series& item);

 protected:
  void InitSkin() override { config_tab = {{"role_ui_cfg", 4}}; }
  virtual std::string GetQuestion(const std::string& name) const { return L("Role.ReNameConfirm", {name}); }
  virtual void Send(const std::string& name) const;

  Series item;

 private:
  void Init() override;
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int) override { N("editName").SetText(""); }
  void OnClickSure();

  Own<Alert> alert;
};

class RoleRenameGuildView : public RoleRename {
  void InitSkin() override { config_tab = {{"role_ui_cfg", 6}}; }
  std::string GetQuestion(const std::string& name) const override {
    return L("Role.ReNameGuildConfirm", {name});
  }
  void Send(const std::string& name) const override;
};
