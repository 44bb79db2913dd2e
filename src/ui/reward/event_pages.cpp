/*
 * Holds the windows and pages of events, which mostly show an Offer: grids of goods, one pack out
 * of several, streaks, and a shop whose goods are replaced. GoodsShop keeps the state of that
 * shop. OnGoods(), OnBought() and OnInfo() fill it and then notify the offer or flush the view,
 * and GoodsPage reads it back. Init() has to run before goods arrive, because it creates the offer
 * that they notify.
 */
#include "ui/reward/event_pages.h"

#include "core/format.h"
#include "core/global_func.h"
#include "core/language.h"
#include "core/status.h"
#include "core/time_util.h"
#include "game/bag/api.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "ui/buy/discount_render.h"
#include "ui/cost/goods_change.h"
#include "ui/res_path.h"
#include "ui/rich_text/write_marks.h"

void EventWindow::InitTabbarData() {
  constexpr size_t kRoom = 8;  // for tabs
  InitPagesDef();
  // Counted after InitPagesDef(). Eight tabs still fit; from nine on, the bar scrolls and gets its
  // add button.
  tabbarOnScroll = tabbar_group.size() > kRoom;
  SetAddBtn(tabbarOnScroll);
}

void EventWindow::LoadCallBack(int index, int loaded_times) {
  ActWindow::LoadCallBack(index, loaded_times);
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] { CloseHelper(); });
}

// --- exchanges and bargains ---

Own<ListView> ExchangePage::CreateList() { return CreateGridScroll("phList", "phCell", GetRender(), 3, 245); }

Own<ListView> BargainPage::CreateList() { return CreateGridScroll("phList", "phCell", GetRender(), 3, 234); }

void ItemCard::OnFlush() {
  RewardRow::OnFlush();
  // An empty card has no configuration to take a colour from.
  if (GetItem()->GetItem()) N("labTitle").SetColor(UInt2C3b(GetItem()->GetItemCfg()->color));
}

// --- one of several packs ---

namespace {
struct PackCard : BaseRender {
  void CreateChildCallBack() override { item = CreateItemPicture("phItem"); }
  void OnFlush() override {
    // The card gets the offer and a row number, not the goods, so each flush reads the offer as it
    // is now.
    auto* offer = dynamic_cast<Offer*>(detail::UnboxObject(data["offer"]));
    const int row = int(data["row"].Int());
    if (row > offer->GetCount()) return;  // the last row was just sold
    item->SetData(offer->GetAwards(row)[1]);
    N("labName").SetText(offer->GetTitle(row));
    item->SetRemind(offer->HasDot(row));
  }
  Own<ItemCell> item;
};
}  // namespace

Own<ListView> PickPage::CreateList() {
  auto packs = CreateListView("phPick", "phPickCell", ClassOf<PackCard>(), ON(Choose), ScrollDir::Horizontal);
  packs->SetIsUseStepCalc(false);  // they change together with the selected one
  packs->SetFollowsRows(true);
  return packs;
}

void PickPage::LoadCallBack(int index, int loaded_times) {
  RewardPage::LoadCallBack(index, loaded_times);
  box_ = New<RewardBox>(this);
}

void PickPage::OnFlush(const Value& t, int index) {
  // "select" carries a row number, but the pack itself is remembered, since numbers shift when
  // packs disappear. This is done before the base's flush, so that the flush already finds the
  // wanted pack.
  if (const Value wanted = t["select"][1]) chosen_ = offer->Rows()[wanted.Int()];
  RewardPage::OnFlush(t, index);
}

// By what the card shows: the offer may have changed since.
void PickPage::Choose(int, const Value& card) {
  chosen_ = card["cfg"];
  FlushPanel();
}

int PickPage::GetFirst() const {
  for (int row = 1; row <= offer->GetCount(); ++row)
    if (offer->HasDot(row)) return row;
  // Also the answer for an empty offer, so callers must cope with a row 1 that doesn't exist.
  return 1;
}

// Keeps the selected pack if others disappear.
void PickPage::FlushPanel() {
  const Value rows = offer->Rows();
  const int count = int(rows.Count());
  int row = 1;
  while (row <= count && !(rows[row] == chosen_)) ++row;
  // Not found means row is count + 1: the pack is gone, or none was chosen yet. If the third pack
  // is chosen and the first disappears, the loop finds it at row 2 and it stays selected.
  if (row > count) row = GetFirst();
  // With no packs left, this stores an empty value, and the box below isn't told to show anything.
  chosen_ = rows[row];
  list->SetDataList(offer->GetInOrder());
  list->ChangeToIndex(row);
  if (chosen_) box_->Show(offer, row);
}

void ExchangeMarks::Set(int64_t now_muted, List<int> now_left) {
  muted = uint32_t(now_muted);
  left = std::move(now_left);
}

void ExchangeMarks::Mute(int row, bool on) {
  // The index is the bit's number: index 3 is the value 8, so a mask of 2 becomes 10 when muted
  // and 2 again afterwards. It must stay below 32, the width of the mask.
  const uint32_t bit = 1u << row;
  muted = on ? muted | bit : muted & ~bit;
}

// The closures for left, button and mute hold `this`, so the ExchangeMarks must outlive the Config
// and must not move.
Offer::Config ExchangeMarks::Describe(std::function<Value()> rows, std::function<void(int)> claim,
                                      std::function<void(uint32_t)> mute) {
  // Counts and marks go by the "index" of a row, or by its place if it has none. Thus a list that
  // leaves rows out still finds the right ones.
  const auto get_index = [rows](int row) { return int(rows()[row]["index"].Int(row)); };
  return {.rows = rows,
          .claim = [=](int row) { claim(get_index(row)); },
          .cost = [=](int row) { return Cost::FirstOf(rows()[row]["consume"]); },
          .left =
              [=, this](int row) {
                const Value cfg = rows()[row];
                return Offer::Left{left[get_index(row)], cfg["nTimes"].Int(),
                                   cfg["type"] == 1 ? "Common.LeftToday" : "Common.LeftInAll"};
              },
          .awards = [=](int row) { return Value::List({Offer::GetBySex(rows()[row]["awards"])}); },
          .button = [=, this](int row) { return left[get_index(row)] > 0 ? L("Common.Exchange") : ""; },
          .muted = [=, this](int row) { return IsMuted(get_index(row)); },
          .mute =
              [=, this](int row, bool on) {
                // The mask is changed first, because mute() gets all of it and not just the
                // changed bit.
                Mute(get_index(row), on);
                mute(muted);
              },
          .in_order = true};
}

// --- tiers and days ---

void StreakPage::LoadCallBack(int index, int loaded_times) {
  RewardPage::LoadCallBack(index, loaded_times);
  // A second offer of the same view, shown in its own list beside the one that RewardPage handles.
  more_ = Offer::OfView(view_def->GetKeys(), 2);
  more_list_ = CreateListView("phMore", "phMoreCell", ClassOf<RewardRow>(), {}, ScrollDir::Horizontal);
  more_list_->SetItemsInterval(10);
}

void StreakPage::FlushPanel() {
  RewardPage::FlushPanel();
  more_list_->SetDataList(more_->GetSorted());
}

// --- goods that change ---

static std::string GetItemTitle(const Value& award) {
  const ItemCfgPtr cfg = ItemApi::GetItemConfig(int(award["id"].Int()));
  // The item must have a configuration, as its colour and name are read directly.
  return WordColor(C3b2Str(UInt2C3b(cfg->color)), cfg->name);
}

void GoodsShop::Init() {
  Listed::Init();
  // The closures read goods_ when called, so OnGoods() can replace the table without building the
  // offer again.
  offer_ = New<Offer>(Offer::Config{
      .rows = [this] { return goods_; },
      .claim =
          [this](int goods) {
            // A purchase is dropped while the goods are about to change, since the same place
            // could then hold something else.
            if (!AreGoodsChanging(refresh_at_ - Status::NowTime)) config_.buy(goods);
          },
      .cost = [this](int goods) { return goods_[goods]["cost"]; },
      .was = [this](int goods) { return goods_[goods]["was"]; },
      .discount = [this](int goods) { return L("Common.Discount", {goods_[goods]["discount"].Str()}); },
      .left =
          [this](int goods) {
            // Each goods can be bought once: 1 left of 1 before, 0 of 1 after.
            return Offer::Left{!goods_[goods]["bought"], 1};
          },
      .title = [this](int goods) { return GetItemTitle(goods_[goods]["awards"][1]); },
      .desc = config_.desc,
      .ends = config_.ends,
      .in_order = true,
      .views = {config_.view},
      .remind = config_.remind,
      .once = true});
}

void GoodsShop::OnGoods(const List<ShopGoods>& all) {
  using namespace tagAwardType;
  // Starts from an empty table, so places that the server no longer mentions disappear.
  goods_ = Value::NewTable();
  for (const ShopGoods& goods : all) {
    const int money = goods.money == qatZS ? qatBindZS : int(goods.money);  // bound diamonds pay, too
    goods_.Set(int(goods.place), {{"awards", Value::List({{{"type", 0},
                                                           {"id", int(goods.item_id)},
                                                           {"count", int(goods.count)},
                                                           {"bind", int(goods.is_bound)}}})},
                                  {"discount", goods.discount / 10.},
                                  {"cost", {{"type", money}, {"count", int64_t(goods.price)}}},
                                  {"was", {{"type", money}, {"count", int64_t(goods.was)}}},
                                  {"bought", goods.is_bought}});
  }
  offer_->OnChange();
}

void GoodsShop::OnBought(int place, int times, int lucky) {
  lucky_ = lucky;
  // A place that isn't in the table, perhaps after a change of goods, is skipped.
  if (Value goods = goods_[place]) goods.Set("bought", true);
  // GoodsPage::OnFlush() picks up this "result" and shows the times if there is more than one.
  FlushOpenByDef(config_.view, 0, "result", {{"rate", times}});
  offer_->OnChange();
}

void GoodsShop::OnInfo(int64_t seconds, int refreshes, int lucky) {
  // Kept as a point in time, so that GetRefreshTime() counts down without further messages.
  refresh_at_ = Status::NowTime + double(seconds);
  refreshes_ = refreshes;
  lucky_ = lucky;
  FlushOpenByDef(config_.view);
}

double GoodsShop::GetRefreshTime() const { return std::max(refresh_at_ - Status::NowTime, 0.); }

void GoodsShop::Refresh() {
  // When the countdown is over, the player gets a text and isn't charged.
  if (GetRefreshTime() <= 0) return FloatingTopRightText(L("Common.RefreshSoon"));
  Cost::OfDiamonds(config_.refresh_cost).Send([this] { Cost::SendRefresh(config_.refresh); });
}

void GoodsPage::LoadCallBack(int index, int loaded_times) {
  // Comes before the base's loading, because FlushPanel() and the timer below read shop_.
  shop_ = GoodsShop::OfView(view_def->GetKeys());
  RewardPage::LoadCallBack(index, loaded_times);
  bar_ = CreateProgressBar("barLucky", 1);
  TimerTxt("richRefresh",
           [this] { return L("Common.FreeRefresh", {TimeUtil::FormatSecond2HMS(shop_->GetRefreshTime())}); });
  N("btnRefresh").SetText(L("Common.RefreshFor", {shop_->GetConfig().refresh_cost}));
  Click(
      "btnRefresh", [this] { shop_->Refresh(); }, {}, kRefreshInterval);
  // Both labels stay invisible until ShowGain() or ShowTimes() raises their opacity.
  for (const char* text : {"labGain", "labTimes"}) N(text).SetText("").SetOpacity(0);
}

void GoodsPage::ShowIndexCallBack(int index) {
  // Luck gained while the page was closed is taken over silently; otherwise FlushPanel() would
  // show it as a new gain.
  lucky_ = shop_->GetLucky();
  RewardPage::ShowIndexCallBack(index);
}

void GoodsPage::OnFlush(const Value& t, int index) {
  if (const int64_t times = t["result"]["rate"].Int(); times > 1) ShowTimes(int(times));
  RewardPage::OnFlush(t, index);
}

void GoodsPage::FlushPanel() {
  RewardPage::FlushPanel();
  const int now = shop_->GetLucky(), most = int(shop_->GetConfig().max_lucky), left = shop_->GetRefreshes();
  // The exchange stores the new value and returns the old one: from 40 to 55 shows a gain of 15. A
  // drop, such as a reset, is stored without a text.
  if (const int before = std::exchange(lucky_, now); now > before) ShowGain(now - before);
  N("labLucky").SetText(Format("%d/%d", {now, most}));
  // 50 of 200 fills a quarter of the bar. max_lucky must be above 0.
  bar_->SetPercent(100.f * float(now) / float(most), true, true);
  N("richLeft").ParseRichText(L("Common.RefreshesLeft", {GlobalFunc::GetColorStr(left > 0), left}), 18);
  N("btnRefresh").SetEnabled(left > 0);
}

// The gain rises from its place and fades.
void GoodsPage::ShowGain(int more) {
  const Node label = N("labGain");
  // The resting place is noted once. Read again during a rise, it would be higher, and the label
  // would creep upwards with each gain.
  if (!gain_at_) gain_at_ = label.GetPosition();
  label.StopAllActions().SetPosition(*gain_at_).SetOpacity(255).SetText(L("Common.LuckGained", {more}));
  label.RunAction(MoveBy(1, {0, 60})).RunAction(FadeTo(1, 0));
}

void GoodsPage::ShowTimes(int times) {
  const Node label = N("labTimes");
  label.StopAllActions().SetOpacity(255).SetScale(0.5f).SetText(L("Common.BoughtTimes", {times}));
  // Grows from half size to 1.2, settles at 1, waits and fades, 1.1 seconds in all.
  label.RunAction(Sequence({ScaleTo(0.3f, 1.2f), ScaleTo(0.3f, 1), ::Wait(0.3f), FadeTo(0.2f, 0)}));
}

// --- a showcase ---

void ShowcasePage::LoadCallBack(int, int) {
  SetDesc(GetDesc());
  Click("btnDo", ON(OnClickDo));
  const Value cfg = GetCfg();
  // The text and the button are set up before this, so they work even without a configuration.
  if (!cfg) return;
  const bool is_wing = bool(cfg["wing"]);
  const Value shown = Offer::GetBySex(cfg[is_wing ? "wing" : "horse"]);
  model_ = CreateModel("phModel", [is_wing](int id) {
    return is_wing ? ResPath::GetChibangBigAnimPath(id) : ResPath::GetHorseUiAnimPath(id);
  });
  if (shown) model_->Show(int(shown["id"].Int()));
  model_->GetAnimNode()->setScale(float(shown["scale"].Num(1)));
  // The list of awards is optional in the layout.
  if (!HasPh("phList")) return;
  awards_ = CreateGridScroll("phList", {}, ClassOf<ItemCell>(), 3, 90);
  // "showAwards" goes first; "dmShowAwards" is used only if it is absent.
  awards_->SetDataList(ItemApi::GetMyAwards(cfg[cfg["showAwards"] ? "showAwards" : "dmShowAwards"]));
}

// --- a single gift ---

void BoxPage::LoadCallBack(int, int) {
  offer = Offer::OfView(view_def->GetKeys());
  box = New<RewardBox>(this);
  // Needs an offer with a desc function. The text is read once here and doesn't follow later
  // changes.
  SetDesc(offer->GetConfig().desc());
}
