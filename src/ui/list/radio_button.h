// Toggles of which at most one is pressed: buttons of the type "toggle" in a layout, or tabs.
//
//   radio = New<RadioButton>();
//   radio->SetSelectCallback(ON(OnChoose));                    // void OnChoose(int index), from 1
//   radio->SetToggleList({N("toggle1"), N("toggle2")});
#pragma once
#include "core/object.h"
#include "engine/widgets/layout.h"
#include "ui/node.h"

class RadioButton : public Object {
 public:
  void AddToggle(Node toggle);
  void SetToggleList(const std::vector<Node>& toggles);  // only for an empty group; presses the first
  const std::vector<Node>& GetToggleList() const { return toggle_list_; }
  Node GetToggle(int index) const;
  int GetCount() const { return int(toggle_list_.size()); }
  void DelToggle(int index);  // if it was pressed, the first one is selected
  void DelLastToggle() { DelToggle(GetCount()); }
  void Clear();

  int GetSelectIndex() const { return select_index_; }  // 0: none
  void SelectIndex(int index);                          // like a press, but without SetSelectValidFunc
  bool ChangeToIndex(int index);                        // without the callback; true: it has changed
  void ClearSelect();

  // Called for each change by a press or by SelectIndex, and with 0 when the last toggle is deleted.
  void SetSelectCallback(std::function<void(int index)> call) { select_callback_ = Tie(std::move(call)); }
  void SetSelectValidFunc(std::function<bool(int index)> may_press) {
    select_vaild_func_ = Tie(std::move(may_press));
  }
  bool SelectVaildFunc(int index) const { return !select_vaild_func_ || select_vaild_func_(index); }

 private:
  void OnClickCallback(int index);

  std::vector<Node> toggle_list_;
  int select_index_ = 0;
  Fn<void(int)> select_callback_;
  Fn<bool(int)> select_vaild_func_;
};
