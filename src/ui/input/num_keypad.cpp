/*
 * Builds a number digit by digit and hands it to the callback of Ask when btn_num_ok is pressed.
 * The upper limit holds at each digit, but the lower one only in OnOk, so that a smaller number
 * may stand there while typing.
 */
#include "ui/input/num_keypad.h"

#include "core/color_def.h"
#include "core/language.h"

void NumKeypad::InitSkin() {
  config_tab = {{"component_ui_cfg", 12}};
  zorder = COMMON_CONSTS::PANEL_MAX_ZORDER;
  is_modal = is_any_click_close = true;
  is_async_load = false;
}

void NumKeypad::LoadCallBack(int, int) {
  for (int digit = 0; digit <= 9; ++digit)
    Click(
        {"btn_num_", digit}, [this, digit] { Type(digit); }, {}, 0);
  Click(
      "btn_num_del", [this] { input_num_ /= 10, FlushPanel(); }, {}, 0);
  Click("btn_num_ok", ON(OnOk));
}

void NumKeypad::Ask(int64_t number, int64_t most, std::function<void(int64_t)> done, int64_t least) {
  input_num_ = number;
  min_value_ = least;
  max_value_ = most;
  ok_callback_ = std::move(done);
  Open();
}

void NumKeypad::Type(int digit) {
  input_num_ = input_num_ * 10 + digit;
  // With 12 shown and a limit of 50, a 3 makes 123, which becomes 50.
  if (input_num_ > max_value_) {
    input_num_ = max_value_;
    FloatingTopRightText(L("Common.MaxValue"));
  }
  FlushPanel();
}

void NumKeypad::OnOk() {
  const int64_t number = std::max(input_num_, min_value_);
  Close();
  if (ok_callback_) ok_callback_(number);
}
