/*
 * Shows a shop's goods in a grid and sells the selected one. A selection goes through OnClickGrid,
 * which stores it in curCfg, fills the details and sets the number to 1; that in turn makes
 * BuyCount call RefreshPurchaseView for the total. Prices, limits and the purchase are all read
 * from curCfg, so it must be set before any of them. When the list changes, OnUpdateAll restores
 * the selection or moves it to the first goods, and Buy then holds back presses meant for the old
 * ones.
 */
#include "ui/buy/shop_base_page.h"

#include "core/global_func.h"
#include "core/language.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/bag/api.h"
#include "game/role/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/tip_section.h"

static void ShowName(const Node& label, int item_id) {
  const ItemCfgPtr cfg = ItemApi::GetItemConfig(item_id);
  label.SetColor(UInt2C3b(cfg->color)).SetText(cfg->name);
}

// The name of the money that pays such a price: unbound money pays bound prices, too.
static std::string GetPurseName(int award_type) {
  using namespace tagAwardType;
  constexpr std::pair<int, int> kUnbound[] = {
      {qatBindZS, qatZS}, {qatBindGold, qatGold}, {qatBindCoin, qatCoin}};
  // Other types pass through unchanged, so a price in unbound money names that same money.
  for (auto [bound, unbound] : kUnbound)
    if (award_type == bound) award_type = unbound;
  return ShopApi::GetAwardTypeName(award_type);
}

// --- one of the goods ---

void ShopBaseRender::CreateChildCallBack() { cell = CreateItemPicture("ph_cell"); }

void ShopBaseRender::OnFlush() {
  constexpr float kIcon = 30;
  if (!data) return;
  const Value price = data["price"][1];
  const int type = int(price["type"].Int());
  const std::string icon = ShopApi::GetAwardTypeIcon(type, false);
  ShowName(N("labName"), int(data["item"].Int()));
  cell->SetData({{"id", data["item"]}, {"count", data["count"]}});
  const Node image = N("img_cost").SetVisible(!icon.empty()).SetImage(icon), label = N("labPrice");
  label.SetText(price["count"].Str() + (icon.empty() ? ShopApi::GetAwardTypeName(type) : ""));
  // Remembered once, because the label is moved below and OnFlush runs again for new data. With a
  // place at x = 100 and no picture the label goes to 70 each time; measured from its current
  // position, it would drift to 40 at the next call.
  if (!price_place_) price_place_ = label.GetPosition();
  const float left = icon.empty() ? kIcon : 0;  // the price moves to the place of the missing picture
  label.SetPosition(price_place_->x - left, price_place_->y);
  if (Has("richLimit")) N("richLimit").ParseRichText(GetLimitStr(), 18);
}

std::string ShopBaseRender::GetLeftStr(int64_t left, int64_t limit, const char* text) {
  // A limit of 0 means there is none. The colour depends on whether anything is left.
  return limit ? L(text, {GlobalFunc::GetColorStr(left > 0), left, limit}) : "";
}

// --- the page ---

// For equipment also its slot and conditions.
static std::string GetDesc(int item_id) {
  const TipItem item(ItemApi::ToItem({{"id", item_id}}), EquipTip::FROM_NORMAL);
  const std::string desc = ItemApi::GetItemDesc(item_id);
  return item.GetLine() ? TipSection::GetHead(item) + "\n" + desc : desc;
}

void ShopBasePage::LoadCallBack(int, int) {
  goodsGrid_ =
      CreateGridScroll("ph_list", grid_.cell, grid_.render, grid_.col, grid_.height, ON(OnClickGrid));
  goodsGrid_->SetFollowsRows(true);
  cell_ = CreateItemCell("ph_cell");
  buy_count_ = New<BuyCount>(this, BuyCount::Config{.most = [this] { return GetMaxBuyNum(); },
                                                    .show = ON(RefreshPurchaseView),
                                                    .buy =
                                                        [this](int64_t count) {
                                                          if (curCfg) OnClickBuy(count);
                                                        }});
  using enum OBJ_ATTR::Key;
  OnRoleAttr({ACTOR_BIND_GOLD, ACTOR_GOLD, ACTOR_HONER, ACTOR_DIAMOND, ACTOR_BIND_DIAMOND, ACTOR_CROSS_HONOR,
              ACTOR_ZHAN_GONG},
             ON(OnUpdate));
  Bind(ShopApi::EventLimitChange, ON(OnUpdate));
  Bind(ShopApi::EventOrderChange, ON(OnUpdateAll));
}

// Keeps the selection, or a second press on the button would buy something else.
void ShopBasePage::OnUpdateAll() {
  // curCfg is emptied here and filled again by the selection at the end, so it stays empty if
  // there are no goods. `before` keeps the old goods for the comparison by id.
  const Value goods = ShopApi::GetShowListByType(pageType), before = std::exchange(curCfg, {});
  int index = 0, chosen = 0;
  for (const Value& one : goods)
    if (++index; before && one["id"] == before["id"]) chosen = index;
  N("labNone").SetVisible(goods.Empty());
  N("grpChosen").SetVisible(!goods.Empty());
  goodsGrid_->SetDataList(goods);
  if (!chosen) goodsGrid_->JumpToTop();
  // Told only if selected goods have vanished, not on first showing, when curCfg was already
  // empty. Buy compares with this mark.
  if (before && !chosen) change_ = Engine::Get<Presses>().TellChange();
  // Indices count from 1, and 0 in `chosen` means not found, so this falls back to the first
  // goods.
  goodsGrid_->SelectItemByIndex(std::max(chosen, 1));
}

void ShopBasePage::OnUpdate() {
  goodsGrid_->RefreshCurItems();
  // Selecting the same goods again refreshes the price and the affordable amount, and also puts
  // the number back to 1.
  if (curCfg) OnClickGrid(0, curCfg);
}

void ShopBasePage::OnClickGrid(int, const Value& goods) {
  if (!goods) return;
  // Must come first: GetPrice and the callbacks of buy_count_ read curCfg, not the argument.
  curCfg = goods;
  const int item_id = int(goods["item"].Int()), type = int(GetPrice()["type"].Int());
  const std::string icon = ShopApi::GetAwardTypeIcon(type, false);
  ShowName(N("labName"), item_id);
  cell_->SetData({{"id", item_id}, {"count", goods["count"]}});
  N("richDesc").ParseRichText(GetDesc(item_id), 18);
  N("richPrice")
      .ParseRichText(icon.empty() ? L("Shop.Tip17", {GetPrice()["count"], ShopApi::GetAwardTypeName(type)})
                                  : L("Shop.Tip1", {icon, GetPrice()["count"]}),
                     20);
  buy_count_->Set(1);
}

int64_t ShopBasePage::GetMoney() const {
  return RoleApi::GetManMoneyByAwardType(int(GetPrice()["type"].Int()), false);
}
bool ShopBasePage::IsEnough(int64_t count) const { return count * GetPrice()["count"].Int(1) <= GetMoney(); }

void ShopBasePage::RefreshPurchaseView(int64_t count) {
  if (!curCfg) return;
  const int type = int(GetPrice()["type"].Int());
  N("richCost")
      .ParseRichText(
          L("Shop.Tip2", {ShopApi::GetAwardTypeName(type), GlobalFunc::GetColorStr(IsEnough(count)),
                          count * GetPrice()["count"].Int(1), GetPurseName(type), GetMoney()}),
          18);
}

int64_t ShopBasePage::GetMaxBuyNum() const {
  constexpr int64_t kNoLimit = 9999999;
  if (!curCfg) return 1;
  // With 250 in money, a price of 30 and 5 left, this is min(8, 5) = 5. Missing limits count as
  // kNoLimit, and a price of 0 is divided as 1.
  const int64_t most = std::min({GetMoney() / std::max<int64_t>(GetPrice()["count"].Int(1), 1),
                                 curCfg["limitTimes"].Int(kNoLimit),
                                 ShopApi::GetLimitCount(curCfg["id"].Int()).value_or(kNoLimit)});
  // Never 0, so that the button still works without money or stock, and OnClickBuy can tell the
  // reason.
  return std::max<int64_t>(most, 1);
}

void ShopBasePage::OnClickBuy(int64_t count) {
  const int64_t goods = curCfg["id"].Int();
  // Without a limit, `count` is compared with itself and passes.
  if (ShopApi::GetLimitCount(goods).value_or(count) < count) return FloatingTopRightText(L("Shop.Tip5"));
  if (!IsEnough(count))
    return FloatingTopRightText(L("Shop.Tip6", {ShopApi::GetAwardTypeName(int(GetPrice()["type"].Int()))}));
  Buy(count, [](int64_t goods, int64_t count) { ShopApi::BuyItemFromStore(goods, count); });
}

void ShopBasePage::Buy(int64_t count, void send(int64_t goods, int64_t count)) {
  const int64_t goods = curCfg["id"].Int();
  if (!Engine::Get<Presses>().HasNoticed(change_)) return;  // he taps on, and hasn't chosen these goods
  // The goods and the number are copied into the call, so a selection changed in the meantime
  // doesn't alter what is sent. `send` is a plain function pointer, so callers can pass only
  // lambdas without captures.
  Cost(GetPriceOf(count, GetPrice())).Send([=] { send(goods, count); });
}
