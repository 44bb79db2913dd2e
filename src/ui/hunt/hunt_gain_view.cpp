/*
 * Takes list, price and button text from the getters of a subclass, by the kind of the latest
 * draw. Without draw data the former kind stays. A change of the bag refreshes all this, so btnDo
 * follows what the player can pay.
 */
#include "ui/hunt/hunt_gain_view.h"

#include "ui/cost/cost.h"
#include "ui/item/item_cell_holders.h"

void HuntGainView::LoadCallBack(int, int) {
  grid = CreateGridScroll("phGrid", "phCell", ClassOf<ItemNameRender>(), 5, 120);
  grid->SetMinCount(15);
  Click("btnOk", ON(CloseHelper));
  Click("btnDo", [this] { Draw(kind_); });
  OnBagChange(ON(FlushPanel));
}

void HuntGainView::OnFlush(const Value& t, int) {
  if (t["draw"]) {
    kind_ = int(t["draw"]["kind"].Int());
    grid->JumpToTop();
  }
  FlushPanel();
}

void HuntGainView::FlushPanel() {
  grid->SetDataList(GetGains());
  const Cost price(GetPrice(kind_));
  N("richKeys").ParseRichText(price.GetText(), 18);
  SetBtn("btnDo", GetAgain(kind_), true, price.IsEnough());
}
