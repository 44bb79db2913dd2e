/*
 * Finds the pieces in the bag that a window can resolve, tells what they give and requests the
 * resolving. GetResolveList is the basis for both display and sending, so a piece that no longer
 * qualifies is neither shown nor sent. ResolveListView shows one row for each piece and holds back
 * its redraw while resolved rows slide out.
 */
#include "ui/equip/resolve_view.h"

#include <map>

#include "core/language.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/bag/api.h"
#include "game/exchange/api.h"
#include "game/recycle/api.h"

std::vector<ItemPtr> ResolveView::GetResolveList() const {
  std::vector<ItemPtr> list;
  const auto* bag = BagApi::GetItemDataList();
  if (!bag) return list;
  for (const ItemPtr& item : *bag) {
    // A piece on offer in the exchange stays out until it is no longer offered.
    if (ExchangeApi::IsOffered(item->series)) continue;
    const EquipLine* line = EquipLine::Of(item);
    // The line has to name exactly this window, and a piece for which GetGains returns nothing is
    // left out.
    if (line && line->GetConfig().resolve == view_def->GetKeys() && GetGains(item)) list.push_back(item);
  }
  return list;
}

Value ResolveView::GetGains(const ItemPtr& item) const {
  const EquipLine* line = EquipLine::Of(item);
  return line && line->GetConfig().gains ? line->GetConfig().gains(*ItemApi::GetItemConfig(item->item_id))
                                         : Value();
}

// Lines that share a window may have requests of their own.
void ResolveView::SendResolve(const std::vector<Series>& items) {
  // Lines without a `melt` share the null key. Two pieces of a line with `melt` and three of lines
  // without it make one melt call with two series and one recycle request with three.
  std::map<const EquipLine*, std::vector<Series>> by_line;
  for (const ItemPtr& item : GetResolveList()) {
    if (std::ranges::find(items, item->series) == items.end()) continue;
    const EquipLine* line = EquipLine::Of(item);
    by_line[line && line->GetConfig().melt ? line : nullptr].push_back(item->series);
  }
  for (const auto& [line, of_line] : by_line)
    line ? line->GetConfig().melt(of_line) : RecycleApi::SendRecycleReq(of_line);
}

void ResolveView::AskFirst(const ItemPtr& item, std::function<void()> go) {
  const EquipLine* line = EquipLine::Of(item);
  // Pieces that are upgraded in their slot come with their first level.
  const int fresh = line && line->GetConfig().never_replaced ? 1 : 0;
  // A never_replaced piece passes at level 1 and asks from 2 on; others ask from 1 on. Without a
  // question `go` runs at once, inside this call.
  if (item->fuseLv <= fresh) return go();
  ShowCommon(alert_, L("Equip.AskRaised"), std::move(go));
}

void ResolveListView::LoadCallBack(int, int) {
  rows_ = New<PieceRows>(this);
  const EquipLine* line = EquipLine::Find(view_def->GetKeys());
  PieceRows::ShowWayTo(this, line ? line->GetConfig().exchange : "");
  OnBagChange([this] {
    // Changes during the slide are skipped, because a flush now would cut it short. The flush at
    // its end reads the bag again and catches up with them.
    if (!IsOpen() || slides_) return;
    const double seconds = rows_->DismissGone();
    // 0 seconds means there is no slide to wait for.
    if (!seconds) return FlushPanel();
    slides_ = true;
    AddDelayTimer(
        [this] {
          // Has to be reset, or the list would stop following the bag.
          slides_ = false;
          FlushPanel();
        },
        seconds);
  });
}

void ResolveListView::FlushPanel() {
  std::vector<PieceRow> list;
  for (const ItemPtr& item : GetResolveList()) {
    std::string gains;
    // Gains are per item, so a stack of 5 that gives 2 each shows 10.
    for (const Value& gain : GetGains(item))
      gains += (gains.empty() ? "" : "  ") + BagApi::GetConsumeName(gain) + "×" +
               std::to_string(gain["count"].Int() * item->num);
    list.push_back({item, L("Equip.Gives", {gains}), [this, item] {
                      if (Engine::Get<Presses>().IsTappingOn()) return;  // another piece has moved here
                      AskFirst(item, [this, item] { SendResolve({item->series}); });
                    }});
    list.back().shines = true;
  }
  // Uses the size of the list, so it comes before the move.
  FitRows(KeepRoom(list.size()));
  rows_->SetRows(std::move(list));
}
