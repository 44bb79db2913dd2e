// A picker of items, on pages: those of the bag, unless it is given others. Whoever opens it says what a press does:
//
//   struct GiftPicker : BagSelectView {
//     void Init() override {
//       BagSelectView::Init();
//       SetDataList(GetGifts());
//       SetSelectItemCallBack([this](int, const Value& item) { Offer(item.As<ItemDataWrapper>()); });
//     }
//   };
#pragma once
#include "net/common_reader.h"
#include "ui/base_view.h"
#include "ui/grid/base_grid.h"

class BagSelectView : public BaseView {
 public:
  void SetDataList(std::vector<ItemPtr> items);
  void SetSelectItemCallBack(AnyCall call);  // the cell's index and its item

 protected:
  void InitSkin() override;
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;

 private:
  void ShowPage();

  std::optional<std::vector<ItemPtr>> data;  // none: the bag
  Fn<void(const Args&)> callBack;
  Own<BaseGrid> bag_grid;
};
