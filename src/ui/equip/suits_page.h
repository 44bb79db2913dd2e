// Adds a list of suits to the page of a line, with the stage reached and the next one: phSuits with phSuitCell, which is a SuitCell.
//
//   class MemoryPage : public WithSuits<RolePage> { ... };
#pragma once
#include "ui/equip/equip_view.h"
#include "ui/equip/suit_view.h"

template <class Page>
class WithSuits : public Page {
 protected:
  std::vector<int> GetSlots() const override { return LinePage::GetSlots(); }
  void LoadCallBack(int index, int loaded_times) override {
    Page::LoadCallBack(index, loaded_times);
    suits_ = this->CreateListView("phSuits", "phSuitCell", ClassOf<SuitCell>());
    suits_->SetItemsInterval(10);
  }
  void FlushPanel() override {
    Page::FlushPanel();
    std::vector<Value> rows;
    for (SuitRow& row : GetSuits()) {
      row.JoinAttrs();
      rows.push_back(SuitCell::Row(std::move(row)));
    }
    suits_->SetDataList(rows);
  }
  virtual std::vector<SuitRow> GetSuits() const { return this->line->GetConfig().suits[0].GetShown(2); }

 private:
  Own<ListView> suits_;
};
