// The page of a hall with one boss for all players: his picture, the awards and the button to go there.
#pragma once
#include "ui/item/item_list_view.h"
#include "ui/sub_view.h"
#include "ui/widget/model_animate.h"

class CrossHallPage : public SubView {
 protected:
  struct Hall {
    int64_t boss;
    Value (*awards)();  // may differ from day to day
    std::string desc;
    std::string (*time)();  // rich text, updated each second
    void (*enter)();
    void (*shown)() = nullptr;
  };
  explicit CrossHallPage(Hall hall) : hall_(std::move(hall)) {}

 private:
  void InitSkin() override { config_tab = {{"cross_halls_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int index) override;

  const Hall hall_;
  Own<ItemListView> awards_;
  Own<ModelAnimate> model_;
};
