// A page to strengthen the slots of a line, with the level and stars of the selected one, and the chance of success.
#pragma once
#include "ui/equip/upgrade_panel.h"

class StrengthPage : public CompoundSubPage {
 protected:
  struct Config {
    const char* suit;  // the window of its suits
    int stars;         // per stage
    std::function<Value(int slot, int level)> cost;
  };
  explicit StrengthPage(Config config) : config_(std::move(config)) {}

 private:
  void InitSkin() override { config_tab = {{"equipment_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void OnChoose(const Upgrade& up) override;
  const Config config_;
};
