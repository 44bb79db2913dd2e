#include "ui/cost/cost_view.h"

#include "core/global_func.h"
#include "core/language.h"
#include "engine/text/utf8.h"
#include "game/bag/api.h"
#include "ui/panel.h"
#include "ui/rich_text/write_marks.h"

namespace {
constexpr float kCostGap = 16;
constexpr Color3B kEnough{140, 240, 102},
    kMissing{255, 122, 98};  // brighter than elsewhere, for a dark picture behind

// Windows show these currencies in their head, and their amounts may be too long for a cell.
bool IsInHead(const Cost::Part& part) {
  using namespace tagAwardType;
  constexpr int kMoney[] = {qatCoin, qatGold, qatBindZS, qatToken, qatZS, qatBindGold, qatBindCoin};
  return !part.item["name"] && std::ranges::count(kMoney, part.item["type"].Int()) > 0;
}

// A price isn't rounded: 15000 is 1.5万.
std::string GetExact(int64_t need) { return GlobalFunc::ConverMoney(need, 4, need % 10000 == 0); }

float CountLetters(std::string_view text) {  // in widths of a Chinese one
  float count = 0;
  for (const char32_t letter : ToChars(text)) count += letter < 0x80 ? 0.55f : 1;
  return count;
}
}  // namespace

CostView::CostView(Panel* page, const NodeName& place) : page_(page), place_(page->Ph(place)) {}

void CostView::SetData(const Cost& price) {
  while (cells_.size() < price.parts.size()) {
    cells_.push_back(New<BaseCell>());
    place_.parent.Add(cells_.back()->GetView(), 99);
  }
  const float step = ItemCell::SIZE + kCostGap, left = place_.x - place_.w / 2;
  const bool is_told = price.parts.size() == 1 && page_->Has("richCost");  // in richCost, not on the cell
  for (size_t i = 0; i < cells_.size(); ++i) {
    cells_[i]->SetVisible(i < price.parts.size());
    if (i >= price.parts.size()) continue;
    const Cost::Part& part = price.parts[i];
    cells_[i]->SetPosition(left + ItemCell::SIZE / 2 + step * float(i), place_.y);
    cells_[i]->SetData(part.item);
    const std::string has = IsInHead(part) ? "" : GlobalFunc::ConverMoney(part.have) + "/";
    const std::string count = is_told ? "" : has + GetExact(part.need);
    cells_[i]->SetRightBottomText(count, part.IsEnough() ? kEnough : kMissing,
                                  CountLetters(count) > 4 ? 15 : 18);
  }
  if (!page_->Has("richCost")) return;
  const Node words = page_->N("richCost");
  MoveWords(step * float(std::max<size_t>(price.parts.size(), 1)) - kCostGap - place_.w);
  if (is_told)
    SetText(words, price.parts[0]);
  else
    words.ParseRichText(price.IsEnough() || price.parts.empty() ? "" : L("Equip.Lack", {price.GetMissing()}));
}

// They stand beside the last cell, `by` further right than in the layout, and end where they do there.
void CostView::MoveWords(float by) {
  const float more = by - std::exchange(moved_, by);
  for (const char* name : {"richCost", "richWay"})
    if (page_->Has(name)) page_->N(name).SetPosition(page_->N(name).GetPosition() + Point{more, 0});
  const Node words = page_->N("richCost");
  words.SetContentWH(words.GetContentSize().width - more, words.GetContentSize().height);
}

// The name in the colour of its quality, as large as possible, and the count.
void CostView::SetText(const Node& words, const Cost::Part& part) {
  const std::string name = part.GetName();
  const Color3B color =
      part.IsMaterial() ? UInt2C3b(ItemApi::GetItemConfig(int(part.item["id"].Int()))->color) : COLOR3B::TU1;
  const Size room = words.GetContentSize();
  const bool in_one_line = room.height < 40;
  int decimals = 0;  // as many as needed to tell the amounts apart
  auto money = [&](int64_t amount) { return GlobalFunc::ConverMoney(amount, decimals); };
  while (decimals < 4 && part.have != part.need && money(part.have) == money(part.need)) ++decimals;
  const std::string have = money(part.have), need = " / " + GetExact(part.need);
  const std::string count = part.need ? WordColor(C3b2Str(part.IsEnough() ? kEnough : kMissing), have) + need
                                      : WordColor(C3b2Str(kEnough), L("Equip.Free"));
  const float above = CountLetters(name), below = CountLetters(have + need),
              letters = in_one_line ? above + 1 + below : std::max(above, below);
  words.ParseRichText(WordColor(C3b2Str(color), name) + (in_one_line ? "  " : "\n") + count,
                      std::clamp(std::floor(room.width / letters), 16.f, 20.f));
}
