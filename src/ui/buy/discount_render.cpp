/*
 * Fills the cell of a discounted article and starts its purchase. A press takes the cost from
 * GetCost and hands DoSend to it as the step that follows payment. The current price is coloured
 * by the same GetCost, so a subclass that overrides it changes both the payment and the colour,
 * but not the amount written here.
 */
#include "ui/buy/discount_render.h"

#include "core/global_func.h"
#include "game/bag/api.h"
#include "game/shop/api.h"

void DiscountRender::CreateChildCallBack() {
  cell_ = CreateItemCell("phItem");
  Click("btnDo", [this] { GetCost().Send([this] { DoSend(); }, GetGoods()); });
}

// The discounted price in tenths of the full one, rounded to halves: "7.5折".
static std::string GetTenths(double price, double full) {
  // Counts in twentieths of the full price: 75 of 100 gives 15 halves, thus 7 and ".5". A full
  // price of 0 is raised to 1 to avoid dividing by zero.
  const int64_t halves = std::llround(price * 20 / std::max(full, 1.));
  return std::to_string(halves / 2) + (halves % 2 ? ".5" : "") + "折";
}

void DiscountRender::OnFlush() {
  const int item_id = int(data["id"].Int()), type = int(data["type"].Int());
  const ItemCfgPtr cfg = ItemApi::GetItemConfig(item_id);
  const std::string icon = ShopApi::GetAwardTypeIcon(type, false);
  auto price = [&](const char* label, const Value& amount, const std::string& color) {
    const std::string sum = color.empty() ? amount.Str() : "{wordcolor;" + color + ";" + amount.Str() + "}";
    return label +
           (icon.empty() ? sum + ShopApi::GetAwardTypeName(type) : "{image;" + icon + ";26,26} " + sum);
  };
  N("labName").SetColor(UInt2C3b(cfg->color)).SetText(cfg->name);
  cell_->SetData({{"id", item_id}, {"count", data["count"]}, {"bind", data["bind"]}});
  N("richDiscount").ParseRichText(GetTenths(data["price"].Num(), data["oriPrice"].Num()), 18);
  N("richOri").ParseRichText(price("原价 ", data["oriPrice"], ""), 18);
  N("richNow").ParseRichText(
      price("现价 ", data["price"], std::string(GlobalFunc::GetColorStr(GetCost().IsEnough()))), 18);
  const bool bought = bool(data["isBuy"]);
  N("btnDo").SetMeaning(data["price"].Int()).SetVisible(!bought);
  N("imgDone").SetVisible(bought);
}

Cost DiscountRender::GetCost() const { return Cost({{"type", data["type"]}, {"count", data["price"]}}); }
