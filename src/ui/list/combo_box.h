// A drop-down list: it opens at a point of the screen, reports the chosen entry and closes.
//
//   combo = New<ComboBox>();
//   combo->SetDataAndOpen({{{"label", "50级"}, {"value", 50}}, {{"label", "80级"}, {"value", 80}}},
//                         ON(OnChooseLevel));       // void OnChooseLevel(int index, const Value& entry)
#pragma once
#include "ui/list/list_view.h"
#include "ui/xui_base_view.h"

class ComboBox : public XuiBaseView {
 public:
  bool desSetData = true;  // false: the first entry is the lowest

  // Entries have a "label", which may contain marks, and any other fields that `choose` needs. The box
  // extends up and to the right from `at`; without that it is in the middle of the screen.
  void SetDataAndOpen(const Value& entries, AnyCall choose, std::optional<Point> at = {}, int selected = 0,
                      float width = 102, float most_height = 430);
  void SelectSettingIndex(int index);

 protected:
  void InitSkin() override;
  void OpenCallBack() override;
  void OnResize() override { Close(); }  // its point has moved

 private:
  struct Cell;

  Value data_t_;
  Fn<void(const Args&)> call_back_;
  std::optional<Point> openPoint_;
  int selectIndex_ = 0;
  float viewW_ = 0, viewMaxH_ = 0;
  Own<ListView> list_;
};
