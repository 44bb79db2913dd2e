// A window without a record in the tree: a drop-down list, a keypad, a menu beside the finger. It is written
// like any other (base_view.h), and its owner opens and closes it: keys->Open().
//
// Unlike in windows of the tree, Flush has no delay, and Open only raises an open window. Its nodes are released
// a minute after it closes.
#pragma once
#include "ui/base_view.h"

enum class OpenMode { OpenOnly = 1, OpenToggle = 2 };  // OpenToggle: Open closes it if it is open

class XuiBaseView : public BaseView {
 public:
  explicit XuiBaseView(std::string name = "");
  const std::string& GetViewName() const { return view_name_; }
  std::string GetPanelName() const override {
    return view_name_.empty() ? Panel::GetPanelName() : view_name_;
  }

  void Open(std::optional<int> index = {}) override;
  void ShowIndex(int index, bool force = false) override;
  void ReleaseHelper() override { Release(); }

 protected:
  void SetVisible(bool visible) override;
  void OnShown(int index, bool has_just_loaded) override;
  int GetConfigUiZOrder(int place) const override { return place; }
  double GetFlushDelay() const override { return 0; }

  OpenMode open_mode = OpenMode::OpenOnly;

 private:
  std::string view_name_;
};
