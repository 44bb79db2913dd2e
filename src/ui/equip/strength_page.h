// A page that strengthens the slots of a line: level and stars of the one that is chosen, and how likely the next level is.
#pragma once
#include "ui/equip/upgrade_panel.h"

class StrengthPage : public CompoundSubPage {
 protected:
  struct Config {
    const char* suit;  // the window of what whole sets give
    int stars;         // of a stage
    std::function<Value(int slot, int level)> cost;
  };
  explicit StrengthPage(Config config) : config_(std::move(config)) {}

 private:
  void InitSkin() override { config_tab = {{"equipment_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void OnChoose(const Upgrade& up) override;
  const Config config_;
};
