// One row of an offer (offer.h) as the player sees it. In lists and as single cells it is a RewardRow, the layout of which keeps
// places for what it is to show:
//
//   phAward            what it gives, from the left, or centred where the place is
//   phItem             the first of that, which then isn't there; or what the row leads to, an item that its field `shown` names
//   labTitle labCount  its title, and how far the player has come: "(30/100)"
//   btnDo              recharges, pays or claims, with a red dot; imgDone takes its place once that was done. Without it a press
//                      on the row claims
//   richCost phCost    what it costs, in words or as cells
//   richWas labDiscount  the same before the discount, and how much that is
//   labLeft            how often it can still be had
//   checkRemind        whether the player wants a red dot for it
//
//   list = CreateListView("phList", "phCell", ClassOf<RewardRow>());
//   list->SetDataList(offer->GetSorted());
//   cell = CreateCell<RewardRow>("phPos1", "phCell");
//   cell->SetData(offer->GetData(1));
//
// What else a feature shows on it, it adds in a class of its own: void OnFlush() override { RewardRow::OnFlush(); ... }.
#pragma once
#include "ui/cost/cost_view.h"
#include "ui/item/item_cell.h"
#include "ui/item/item_list_view.h"
#include "ui/list/list_view.h"
#include "ui/reward/offer.h"
#include "ui/window/sub_act_view.h"

// The same on the nodes of a page or a window, for one row after another.
class RewardBox : public Object {
 public:
  explicit RewardBox(Panel* panel);
  void Show(Offer* offer, int row);
  void ShowButton() const;  // anew; nothing else changes

 private:
  void Write(const char* node, const std::string& text) const;
  void ShowPrice() const;
  Panel* panel_;
  Weak<Offer> offer_;
  int row_ = 0;
  Own<ItemCell> item_;
  Own<ItemListView> awards_;
  Own<CostView> cost_;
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

 private:
  void Light(bool on);
  Own<RewardBox> box_;
  Node light_;
};

// A page that lists an offer, which it finds by its own record (Offer::Config::views): VIEW("ChargeEveryDay#Daily", RewardPage) is
// all of it in an ActWindow, other windows need a layout of their own. richTime counts down, and richDesc tells the rules. A phPrize
// on a stage shows the best that can still be had, labPrize names it, and labPrizeOf says for what it is given. richHave tells how much
// the role has of what the rows cost.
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

// For all other windows, in LoadCallBack: writes each second how long the day still lasts, and flushes the window when the next
// one has begun. `format` has a %s.
void CountToMidnight(BaseView* view, const NodeName& text, const std::string& format);
