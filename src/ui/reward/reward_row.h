// Shows a row of an offer (offer.h). In lists and as a single cell it is a RewardRow. Its layout may have
//
//   phAward            its awards, from the left, or centred if the place is
//   phItem             the first award, which phAward then leaves out; or the item in the row's field `shown`. The effect
//                      `model.id` of the row plays around it
//   labTitle labCount  its title, and the progress: "(30/100)"
//   btnDo              recharges, pays or claims, with a red dot; then imgDone replaces it. Without btnDo a press on the row
//                      claims
//   richCost phCost    its cost, as a text or as cells
//   richWas labDiscount  the cost before the discount, and the discount
//   labLeft            purchases left
//   checkRemind        whether the player wants a red dot for it
//
//   list = CreateListView("phList", "phCell", ClassOf<RewardRow>());
//   list->SetDataList(offer->GetSorted());
//   cell = CreateCell<RewardRow>("phPos1", "phCell");
//   cell->SetData(offer->GetData(1));
//
// A feature adds more in a subclass: void OnFlush() override { RewardRow::OnFlush(); ... }.
#pragma once
#include "ui/cost/cost_view.h"
#include "ui/item/item_cell.h"
#include "ui/item/item_list_view.h"
#include "ui/list/list_view.h"
#include "ui/reward/offer.h"
#include "ui/window/sub_act_view.h"

// The same on the nodes of a page or a window, for a row that may change.
class RewardBox : public Object {
 public:
  explicit RewardBox(Panel* panel);
  void Show(Offer* offer, int row);
  void ShowButton() const;                           // updates only the button
  ItemCell* GetItem() const { return item_.get(); }  // in phItem

 private:
  void Write(const char* node, const std::string& text) const;
  void ShowPrice() const;
  std::string GetDeal() const;  // the price, and what it buys
  void Press();
  void PlayEffect(int effect);  // 0: none
  Panel* panel_;
  Weak<Offer> offer_;
  int row_ = 0;
  std::string deal_;  // that the player reads
  Own<ItemCell> item_;
  Own<ItemListView> awards_;
  Own<CostView> cost_;
  int effect_id_ = 0;
  Node effect_;
};

class RewardRow : public BaseRender {
 public:
  void CreateChildCallBack() override;
  void OnFlush() override;
  bool CanSelect() const override { return false; }

 protected:
  Offer* GetOffer() const;
  int GetRow() const { return int(data["row"].Int()); }
  Value GetCfg() const { return data["cfg"]; }
  ItemCell* GetItem() const { return box_->GetItem(); }

 private:
  void Light(bool on);
  Own<RewardBox> box_;
  Node light_;
};

// A page that lists an offer, which it finds by its own record (Offer::Config::views): VIEW("ChargeEveryDay#Daily", RewardPage). It has a
// layout for an ActWindow; other windows need their own. richTime has the time left, richDesc the rules. phPrize shows the best award left,
// labPrize its name, and labPrizeOf the title of its row. richHave shows how much the role has of the currency that the rows cost.
class RewardPage : public SubActView {
 protected:
  void InitSkin() override { config_tab = {{"reward_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int index) override;
  void FlushPanel() override;
  double GetLastTime() const override;
  std::string FormatTime(const std::string& time) const override;
  virtual Own<ListView> CreateList();
  virtual RenderClass GetRender() const { return ClassOf<RewardRow>(); }
  virtual ScrollDir GetDirection() const { return ScrollDir::Vertical; }

  Offer* offer = nullptr;
  Own<ListView> list;

 private:
  void ShowPrize();
  void ShowHave() const;
  Own<ItemCell> prize_;
};

// For other windows, in LoadCallBack: shows the time until midnight, and flushes the window then. `format` has a %s. The
// last minute always has seconds.
void CountToMidnight(BaseView* view, const NodeName& text, const std::string& format,
                     bool with_seconds = true);
