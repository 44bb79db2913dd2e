/*
 * Turns the upgrades of one line into rows with a button each. GetList gathers them slot by slot,
 * GetRows describes each as a row, and ShowRows fits the window to their number before it hands
 * them on. A change of the bag or of a currency in LoadCallBack's list runs the whole chain again,
 * so prices and dots are worked out anew.
 */
#include "ui/equip/exchange_view.h"

#include "core/language.h"
#include "game/bag/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/equip_line.h"

void ExchangeBaseListView::Init() {
  BaseView::Init();
  line = UpgradeLine::Find(view_def->GetKeys());
}

void ExchangeBaseListView::LoadCallBack(int, int) {
  rows = New<PieceRows>(this);
  const EquipLine* pieces = EquipLine::Find(view_def->GetKeys());
  // Without an EquipLine the name is empty, and ShowWayTo then hides btnDo.
  PieceRows::ShowWayTo(this, pieces ? pieces->GetConfig().resolve : "");
  OnBagChange(ON(FlushPanel));
  using enum OBJ_ATTR::Key;
  OnRoleAttr(
      {ACTOR_GOLD, ACTOR_BIND_GOLD, ACTOR_DIAMOND, ACTOR_BIND_DIAMOND, ACTOR_COIN_L, ACTOR_BIND_COIN_L},
      ON(FlushPanel));
}

std::vector<Upgrade> ExchangeBaseListView::GetList() const {
  std::vector<Upgrade> list;
  // Slots count from 1. Without a line the loop ends at once and the list stays empty.
  for (int slot = 1; line && slot <= line->GetConfig().count; ++slot)
    for (Upgrade& up : line->GetNext(slot)) list.push_back(std::move(up));
  return list;
}

void ExchangeBaseListView::DoExchange(const Upgrade& up) {
  if (line) line->Do(up, false);
}

std::vector<PieceRow> ExchangeBaseListView::GetRows(const std::vector<Upgrade>& list,
                                                    const std::function<void(const Upgrade&)>& exchange) {
  std::vector<PieceRow> rows;
  // Each button keeps its own copy of the upgrade, as `list` may be a temporary that is gone
  // before a press.
  for (const Upgrade& up : list)
    rows.push_back({.item = up.to,
                    .desc = L("Equip.Costs", {Cost(up.price).GetText()}),
                    .act = [exchange, up] { exchange(up); },
                    .reminds = up.HasDot(),
                    .repeats = up.MakesMaterial() && up.CanDo()});
  return rows;
}

void ExchangeBaseListView::ShowRows(std::vector<PieceRow> list) {
  FitRows(list.size());
  rows->SetRows(std::move(list));
}

void ExchangeBaseListView::FlushPanel() {
  ShowRows(GetRows(GetList(), [this](const Upgrade& up) { DoExchange(up); }));
}
