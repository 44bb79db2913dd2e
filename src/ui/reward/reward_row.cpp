/*
 * Draws a row of an offer on whatever nodes the layout has, and passes presses back to the offer.
 * RewardBox does the drawing; RewardRow wraps it for list cells, and RewardPage lists the sorted
 * rows with the best prize above. Show must run before a press has any effect, as it stores the
 * offer, the row and the deal that the press is checked against. The offer is held weakly, so it
 * may be gone by then.
 */
#include "ui/reward/reward_row.h"

#include "core/color_def.h"
#include "core/format.h"
#include "core/global_events.h"
#include "core/language.h"
#include "core/time_util.h"
#include "engine/text/rich_text.h"
#include "engine/widgets/check_box.h"
#include "game/bag/api.h"
#include "ui/render_unit.h"
#include "ui/widget/item_mark.h"
#include "ui/widget/stage_place.h"
#include "ui/widget/timer_txt_control.h"

using enum REWARD_STATE;

RewardBox::RewardBox(Panel* panel) : panel_(panel) {
  if (panel->HasPh("phItem")) {
    item_ = panel->CreateItemCell("phItem");
    StagePlace(item_->GetView()).Light({-66, -66, 132, 132});
  }
  if (panel->HasPh("phAward")) {
    const Placeholder& at = panel->Ph("phAward");
    // In a parent 200 wide, a place at x = 99 is centred and one at x = 90 is not.
    const bool is_centred = std::abs(at.x - at.parent.GetContentSize().width / 2) < 2;
    awards_ = is_centred ? panel->CreateItemRow("phAward") : panel->CreateItemListView("phAward");
  }
  if (panel->HasPh("phCost")) cost_ = New<CostView>(panel, "phCost");
  if (panel->Has("imgDone")) panel->N("imgDone").SetVisible(false);
  if (panel->Has("btnDo")) panel->Click("btnDo", [this] { Press(); });
  if (panel->Has("checkRemind"))
    panel->Click("checkRemind", [this] {
      // A ticked box means the dot is wanted, so the offer gets the inverse.
      if (offer_) offer_->Mute(row_, !panel_->N("checkRemind").As<XCheckBox>()->isSelected());
    });
}

// Joins the price with type, id and count of each award, so a change in any of them gives a
// different text. Needs offer_ and row_ to be set.
std::string RewardBox::GetDeal() const {
  const auto& cost = offer_->GetConfig().cost;
  std::string deal = cost ? Cost(cost(row_)).GetPrice(false) : "";
  for (const Value& award : offer_->GetAwards(row_))
    for (const char* key : {"type", "id", "count"}) deal += " " + award[key].Str();
  return deal;
}

// Pages are drawn a moment after the server's answer. Until then the row may be sold or have its next price or awards already.
void RewardBox::Press() {
  if (!offer_) return;
  if (GetDeal() == deal_) return offer_->Press(row_, panel_->N("btnDo"));
  // A changed deal is only drawn again, not bought; the next press then applies to what the player
  // sees. If the row is gone, nothing happens.
  if (row_ <= offer_->GetCount()) Show(offer_.get(), row_);
}

void RewardBox::Write(const char* node, const std::string& text) const {
  if (!panel_->Has(node)) return;
  const Node label = panel_->N(node);
  // The node's own type decides, so a caller needn't know whether the layout uses a rich text or a
  // plain label.
  label.As<XRichText>() ? label.ParseRichText(text, 20) : label.SetText(text);
}

void RewardBox::Show(Offer* offer, int row) {
  offer_ = offer;
  row_ = row;
  // Taken after offer_ and row_ are set, as GetDeal reads both.
  deal_ = GetDeal();
  const auto& config = offer->GetConfig();
  const REWARD_STATE state = offer->State(row);

  const Value cfg = offer->Rows()[row];
  Value awards = offer->GetAwards(row);
  if (item_) PlayEffect(int(cfg["model"]["id"].Int()));
  // With `shown` in the cell, phAward keeps all awards. Without it the cell takes the first, so of
  // three awards phAward lists the second and third. Without phItem neither branch runs.
  if (const Value shown = item_ ? cfg["shown"] : Value()) {
    item_->SetData({{"type", 0}, {"id", shown}, {"count", 1}});
  } else if (item_) {
    item_->SetData(awards[1]);
    Value others = Value::NewTable();
    for (int64_t i = 2; awards[i]; ++i) others.Push(awards[i]);
    awards = others;
  }
  if (awards_) awards_->SetData(awards);
  for (const char* title : {"labTitle", "richTitle"}) Write(title, offer->GetTitle(row));

  // Claimed rows show no count, and an empty Progress stands in, so config.progress isn't called
  // when it is unset.
  const bool counts = config.progress && state != GOT;
  const Offer::Progress progress = counts ? config.progress(row) : Offer::Progress();
  Write("labCount", counts ? Format("(%d/%d)", {progress.have, progress.need}) : "");
  if (panel_->Has("labCount"))
    panel_->N("labCount").SetColor(progress.have >= progress.need ? COLOR3B::GREEN : COLOR3B::RED);
  ShowPrice();
  // An offer with `muted` needs a layout with checkRemind, as the node isn't tested for here.
  if (config.muted) panel_->N("checkRemind").As<XCheckBox>()->setSelected(!config.muted(row));
  ShowButton();
}

void RewardBox::PlayEffect(int effect) {
  constexpr int kBelowCells = 40;
  // Stores the new id and compares the old one, so an effect that is already playing goes on
  // instead of restarting at each redraw.
  if (effect == std::exchange(effect_id_, effect)) return;
  effect_.Remove();
  const Placeholder& at = panel_->Ph("phItem");
  effect_ = !effect ? Node()
                    : RenderUnit::CreateEffect(effect, at.parent, kBelowCells, FrameTime::Effect,
                                               RenderUnit::kEndless, Point{at.x, at.y});
}

void RewardBox::ShowPrice() const {
  const auto& config = offer_->GetConfig();
  const Cost price(config.cost ? config.cost(row_) : Value());
  // A claimed row loses its price texts, while the cells of phCost still get the price.
  const bool is_for_sale = !price.parts.empty() && offer_->State(row_) != GOT;
  if (cost_) cost_->SetData(price);
  Write("richCost", is_for_sale ? price.GetPrice() : "");
  Write("richWas",
        is_for_sale && config.was ? L("Common.PriceWas", {Cost(config.was(row_)).GetPrice(false)}) : "");
  Write("labDiscount", config.discount ? config.discount(row_) : "");
  // Leaves labLeft alone for offers without a limit. Other texts must be written above this line.
  if (!config.left) return;
  const Offer::Left left = config.left(row_);
  Write("labLeft", left.most ? L(left.text, {left.count, left.most}) : L("Common.LeftCount", {left.count}));
}

// Callable on its own, even before the first Show, when there is no offer yet.
void RewardBox::ShowButton() const {
  if (!offer_) return;
  const REWARD_STATE state = offer_->State(row_);
  const bool has_mark = panel_->Has("imgDone"), has_dot = offer_->HasDot(row_);
  if (has_mark) {
    const auto& cost = offer_->GetConfig().cost;
    // The mark depends on the row's own price, so a free row in an offer with costs gets the one
    // for free rows.
    if (cost)
      panel_->N("imgDone").SetImage(
          ResPath::GetCommon1(Cost(cost(row_)).parts.empty() ? "ty_mark_yilingqu" : "ty_mark_yigoum"));
    ShowMark(panel_->N("imgDone"), state == GOT);
  }
  // Without a button the item cell carries the dot.
  if (!panel_->Has("btnDo")) {
    if (!item_) return;
    item_->SetRemind(has_dot);
    item_->SetEventEnabled(state != ABLE);  // otherwise a press opens the item's tip
    return;
  }
  const auto& refusal = offer_->GetConfig().refusal;
  // NOT stays pressable, while LATER is so only if the offer has a refusal text for the row.
  const bool can_press =
      state == ABLE || state == NOT || (state == LATER && refusal && !refusal(row_).empty());
  // A claimed row hides its button only if imgDone can replace it; otherwise the button stays,
  // disabled.
  panel_->N("btnDo").SetVisible(state != GOT || !has_mark);
  panel_->SetBtn("btnDo", offer_->GetButton(row_), can_press, has_dot);
  panel_->N("btnDo").AddRemindEffect(has_dot);
}

// Null if the data holds another kind of object, so callers test the result.
Offer* RewardRow::GetOffer() const { return dynamic_cast<Offer*>(detail::UnboxObject(data["offer"])); }

void RewardRow::CreateChildCallBack() {
  box_ = New<RewardBox>(this);
  if (!Has("btnDo"))
    AddClickEventListener([this] {
      // Only a claimable row reacts; in other states a press on the row does nothing.
      if (GetOffer() && GetOffer()->State(GetRow()) == ABLE) GetOffer()->Press(GetRow());
    });
}

void RewardRow::OnFlush() {
  Offer* offer = GetOffer();
  // Reset before the early return, so a cell whose row is gone doesn't stay marked as free.
  is_free = false;
  if (!offer || GetRow() > offer->GetCount()) return;
  box_->Show(offer, GetRow());
  // Tests whether the offer has a cost function at all: a row with an empty price in such an offer
  // isn't free here.
  is_free = offer->State(GetRow()) == ABLE && !offer->GetConfig().cost;
  Light(is_free && offer->HasDot(GetRow()));
}

// Highlights a row that can be claimed.
void RewardRow::Light(bool on) {
  // Created at the first highlight, then only shown or hidden.
  if (on && !light_) light_ = CreateSelectEffect();
  light_.SetVisible(on);
}

void RewardPage::LoadCallBack(int, int) {
  // The page's record must belong to an offer, as its rules are read right below. A subclass may
  // change `offer` later, even to null.
  offer = Offer::OfView(view_def->GetKeys());
  list = CreateList();
  list->SetItemsInterval(6);
  const auto& desc = offer->GetConfig().desc;
  SetDesc(desc ? desc() : "");
  if (!HasPh("phPrize")) return;
  // 66 * 1.4 = 92.4, so the light is 184.8 wide, matching the enlarged cell as 132 does the normal
  // one in RewardBox.
  constexpr float kLarge = 1.4f, kRoom = 66 * kLarge;
  prize_ = CreateItemCell("phPrize");
  prize_->SetScale(kLarge);
  StagePlace(prize_->GetView()).Light({-kRoom, -kRoom, 2 * kRoom, 2 * kRoom});
}

Own<ListView> RewardPage::CreateList() {
  return CreateListView("phList", "phCell", GetRender(), {}, GetDirection());
}

void RewardPage::ShowIndexCallBack(int) {
  // Comes before the drawing, so the rows already reflect what OnSeen changes.
  if (offer) offer->OnSeen();
  FlushPanel();
}

void RewardPage::FlushPanel() {
  // A null offer empties the list, so rows of an earlier one don't remain.
  list->SetDataList(offer ? offer->GetSorted() : Value::NewTable());
  if (!offer) return;
  if (prize_) ShowPrize();
  if (Has("richHave")) ShowHave();
}

void RewardPage::ShowHave() const {
  const auto& cost = offer->GetConfig().cost;
  std::string text;
  // Stops at the first row with a price and names only the first part of it. If row 1 is free and
  // row 2 costs something, row 2 decides; if all are free, the text is cleared.
  for (int row = 1; cost && text.empty() && row <= offer->GetCount(); ++row)
    if (const Cost price(cost(row)); !price.parts.empty())
      text = L("Common.Have", {price.parts[0].GetName(), price.parts[0].have});
  N("richHave").ParseRichText(text, 20);
}

// Of awards with the same quality the last one counts, as its row is harder to reach.
void RewardPage::ShowPrize() {
  Value best;
  ItemCfgPtr best_cfg;
  int best_row = 0;
  // Once everything is done, claimed rows count again, so the prize stays on show instead of
  // vanishing.
  const bool all = offer->IsDone();
  for (int row = 1; row <= offer->GetCount(); ++row) {
    if (!all && offer->State(row) == GOT) continue;
    for (const Value& award : offer->GetAwards(row)) {
      const ItemPtr item = ItemApi::ToItem(award);
      const ItemCfgPtr cfg = item ? ItemApi::GetItemConfig(item->item_id) : nullptr;
      // Only a lower quality is skipped: of 3, 5, 5, 4 in row order the second 5 wins. Awards
      // without an item config never count.
      if (!cfg || (best_cfg && cfg->showQuality < best_cfg->showQuality)) continue;
      best = award;
      best_cfg = cfg;
      best_row = row;
    }
  }
  prize_->SetVisible(bool(best_cfg));
  if (!best_cfg) return;
  prize_->SetData(best);
  N("labPrize").SetText(best_cfg->name).SetColor(UInt2C3b(best_cfg->color));
  N("labPrizeOf").SetText(L("Common.PrizeOf", {offer->GetTitle(best_row)}));
}

double RewardPage::GetLastTime() const {
  return offer ? offer->GetLeftTime() : TimeUtil::TodayServerLeftTime();
}
std::string RewardPage::FormatTime(const std::string& time) const {
  // Only an offer with its own end uses the usual format; the others run until midnight and get
  // the text for a day.
  return offer && offer->GetConfig().ends ? SubActView::FormatTime(time) : L("Common.DayLeft", {time});
}

void CountToMidnight(BaseView* view, const NodeName& text, const std::string& format, bool with_seconds) {
  view->TimerTxt(text, [format, with_seconds] {
    const double left = TimeUtil::TodayServerLeftTime();
    // With 45 seconds left, seconds appear even if with_seconds is false.
    return Format(format, {TimeUtil::FormatSecond2Str(left, with_seconds || left < 60)});
  });
  view->Bind(OtherEventType::PASS_DAY, [view] {
    // A closed window isn't flushed at midnight.
    if (view->IsOpen()) view->Flush();
  });
}
