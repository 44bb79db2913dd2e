// A keypad to type a number:
//
//   Own<NumKeypad> keypad = New<NumKeypad>();
//   keypad->Ask(1, item->num, [this](int64_t count) { Split(count); });
#pragma once
#include "ui/xui_base_view.h"

class NumKeypad : public XuiBaseView {
 public:
  // Shows `number`, to which digits are appended, and takes none above `most`. The result is at least
  // `least`.
  void Ask(int64_t number, int64_t most, std::function<void(int64_t)> done, int64_t least = 1);

 protected:
  void InitSkin() override;
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override { N("lbl_pop_num").SetText(input_num_); }

 private:
  void Type(int digit);
  void OnOk();

  int64_t input_num_ = 0, max_value_ = 0, min_value_ = 1;
  std::function<void(int64_t)> ok_callback_;
};
