// The page of a hall where one boss waits for all: how it looks, what can be won, and the way there.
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
    std::string (*time)();  // rich, each second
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
