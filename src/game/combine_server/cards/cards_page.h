// A page with covered cells, and beside them awards for opened ones: phMore with phMoreCell, from the offer of the same view.
#pragma once
#include "feature.h"
#include "ui/reward/reward_row.h"
#include "ui/wheel/covered_cells.h"

class CardsPage : public CoveredCellsPage {
 protected:
  void LoadCallBack(int index, int loaded_times) override {
    CoveredCellsPage::LoadCallBack(index, loaded_times);
    more = Offer::OfView(view_def->GetKeys());
    more_list = CreateListView("phMore", "phMoreCell", ClassOf<RewardRow>());
    more_list->SetItemsInterval(6);
  }
  void FlushPanel() override {
    CoveredCellsPage::FlushPanel();
    more_list->SetDataList(more->GetInOrder());
  }
  Offer* more = nullptr;
  Own<ListView> more_list;
};
