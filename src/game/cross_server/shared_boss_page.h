// The page of one boss for all players, in the king hall or the ice palace: his picture, the awards and the button to go there.
#pragma once
#include "ui/item/item_list_view.h"
#include "ui/sub_view.h"
#include "ui/widget/model_animate.h"

class SharedBossPage : public SubView {
 protected:
  struct Config {
    int64_t boss;
    Value (*awards)();  // may differ from day to day
    std::string desc;
    std::string (*time)();  // rich text, updated each second
    void (*enter)();
    void (*shown)() = nullptr;
  };
  explicit SharedBossPage(Config config) : config_(std::move(config)) {}

 private:
  void InitSkin() override { config_tab = {{"cross_halls_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int index) override;
  void FlushPanel() override;

  const Config config_;
  Own<ItemListView> awards_;
  Own<ModelAnimate> model_;
};
