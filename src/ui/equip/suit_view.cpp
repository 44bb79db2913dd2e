/*
 * Turns stages of suits into list cells. A window's FlushPanel gets its rows from GetList, chooses
 * a cell layout by their content, and wraps each row with SuitCell::Row; the cell's OnFlush
 * unpacks it and fills in the title, the pieces, and either the attributes or the skill.
 * FullSuitView replaces only GetList, so the drawing is the same for both windows.
 */
#include "ui/equip/suit_view.h"

#include "core/format.h"
#include "core/global_func.h"
#include "core/language.h"
#include "ui/xui.h"

namespace {
constexpr float kGap = 15;
}

Value SuitCell::Row(SuitRow row) { return {{"row", std::make_shared<SuitRow>(std::move(row))}}; }

// A plate with a picture for each piece: bright if the piece counts, marked if it is the first missing one. In a high place they are in two
// rows.
void SuitCell::ShowPieces(const std::vector<SuitRow::Member>& members) {
  constexpr float kBetween = 6, kWidest = 58, kTwoRows = 64;
  const Placeholder& place = Ph("phPieces");
  pieces_.Remove();
  pieces_ = place.parent.Add(XUI::CreateLayout(place.x, place.y, place.w, place.h), 10);  // over its ground
  if (members.size() == 1) {  // a condition instead of pieces
    pieces_.Add(XUI::CreateRichText(place.w / 2, place.h / 2, place.w, 24))
        .ParseRichText(WordColor(GlobalFunc::GetColorStr(members[0].reached), members[0].name), 18);
    return;
  }
  // The number of columns is rounded up: 7 pieces in two rows give 4 and 3. A cell includes the
  // gap behind it, so one gap is added to the place before dividing: a width of 250 with 4 columns
  // gives 64, a plate of 58 and a gap of 6.
  const size_t rows = place.h < kTwoRows ? 1 : 2, columns = (members.size() + rows - 1) / rows;
  const Size cell{std::min((place.w + kBetween) / float(columns), kWidest + kBetween),
                  (place.h + kBetween) / float(rows)};
  bool misses = false;
  for (size_t i = 0; i < members.size(); ++i) {
    const auto& [name, reached, place_name] = members[i];
    // The exchange runs only for missing pieces and returns false just once, so reached, missing,
    // missing become done, next, lack.
    const char* state = reached ? "done" : std::exchange(misses, true) ? "lack" : "next";
    const Size size{cell.width - kBetween, cell.height - kBetween};
    // The y axis points up, so the first row is counted down from the top of the place. The
    // division i / columns is of integers and gives the row.
    const Node piece = pieces_.Add(XUI::CreateImageViewScale9(
        cell.width * float(i % columns) + size.width / 2,
        place.h - cell.height * float(i / columns) - size.height / 2, size.width, size.height,
        Format("res/xui/piece/%s/%s.png", {state, place_name.empty() ? name : place_name})));
    if (!reached)
      piece.AddClickEventListener(Tie([name] { FloatingTopRightText(L("Equip.Misses", {name})); }));
  }
}

void SuitCell::OnFlush() {
  const auto row = data["row"].As<SuitRow>();
  if (!row) return;
  const bool done = row->IsDone();
  N("richTotal").ParseRichText(row->members.size() == 1 ? row->title : row->GetTitle(), 20, COLOR3B::GOLD);
  ShowPieces(row->members);
  const bool has_skill = bool(row->skill);
  N("richAttr").SetVisible(!has_skill).ParseRichText(has_skill ? "" : row->GetAttrs(), 18);
  if (Has("grpSkill")) N("grpSkill").SetVisible(has_skill);
  // Cells without a skill end here, so their layout needs no phSkill or skill texts.
  if (!has_skill) return;
  N("labSkillName")
      .SetText("【" + row->skill.name + "】Lv." + std::to_string(row->skill.level))
      .SetColor(done ? COLOR3B::ORANGE1 : COLOR3B::GRAY2);
  N("richSkill").ParseRichText(row->skill.desc, 18, done ? COLOR3B::TU1 : COLOR3B::GRAY2);
  const Placeholder& at = Ph("phSkill");
  if (!icon_) icon_ = at.parent.Add(XUI::CreateImageView(at.x, at.y, ""), 10);
  icon_.SetImage(row->skill.icon).SetGrey(!done);
  // Only shrinks: a picture 96 wide in a place of 48 gets 0.5, one of 30 keeps 1. The lower bound
  // of 1 avoids a division by zero when the picture has no width.
  icon_.SetScale(std::min(1.f, at.w / std::max(icon_.GetContentSize().width, 1.f)));
}

void CommonSuitView::OnFlush(const Value& t, int) {
  // A flush without a parameter keeps the last one, so the same suits stay selected.
  if (t["param"]) param = t["param"];
  FlushPanel();
}

std::vector<SuitRow> CommonSuitView::GetList(const Value& param) const {
  const std::string page = param["page"].Str();
  const EquipLine* line = EquipLine::Find(page.empty() ? view_def->GetKeys() : page);
  std::vector<SuitRow> rows;
  if (!line) return rows;
  const auto& suits = line->GetConfig().suits;
  const size_t type = size_t(param["type"].Int());
  for (size_t i = 0; i < suits.size(); ++i)
    if (!type || type == i + 1)
      for (SuitRow& row : suits[i].GetShown()) rows.push_back(std::move(row));
  return rows;
}

std::vector<SuitRow> FullSuitView::GetList(const Value& param) const {
  std::vector<SuitRow> rows = CommonSuitView::GetList(param);
  for (SuitRow& row : rows) row.JoinAttrs();
  return rows;
}

// Uses lower cells if all texts are short.
void CommonSuitView::FlushPanel() {
  const std::vector<SuitRow> suits = GetList(param);
  const bool is_low = HasPh("phLowCell") && std::ranges::all_of(suits, [](const SuitRow& row) {
                        return !row.skill && std::ranges::count(row.GetAttrs(), '\n') < 2;
                      });
  // The list is made again only when the layout changes. LoadCallBack clears cell_, so the first
  // flush after loading makes one too.
  if (const std::string fits = is_low ? "phLowCell" : "phCell"; std::exchange(cell_, fits) != fits) {
    if (list_) FitList("phList", Ph("phList").h);  // back to the full height for the new list
    list_ = CreateListView("phList", fits, ClassOf<SuitCell>());
    list_->SetItemsInterval(kGap);
  }
  FitRows(suits.size(), kGap, "phList", cell_.c_str());
  std::vector<Value> rows;
  for (const SuitRow& row : suits) rows.push_back(SuitCell::Row(row));
  list_->SetDataList(rows);
}
