/*
 * Draws items as rows with a button, and lets rows slide out once their items are gone. SetRows
 * moves each PieceRow into shared memory, which the list's data, the drawn cell and DismissGone
 * all read. A caller that wants the sliding to be seen calls DismissGone while the old rows are
 * still set, and waits the returned seconds before it sets new ones.
 */
#include "ui/equip/piece_rows.h"

#include "engine/text/rich_text.h"
#include "game/bag/api.h"
#include "ui/item/base_cell.h"

namespace {

struct PieceRowCell : BaseRender {
  Own<BaseCell> cell;
  std::optional<Point> name_at, desc_at;  // positions in the layout
  std::shared_ptr<PieceRow> shown;        // presses are for this: new data is drawn some frames later
  void CreateChildCallBack() override {
    cell = CreateItemCell<BaseCell>("phItem");
    Click("btnDo", [this] {
      // The local copy keeps the row alive while `act` runs, even if that draws other data into
      // this cell.
      if (const auto row = shown) row->act();
    });
    N("btnDo").ClickWhileHeld(
        Tie([this] { return shown && shown->repeats ? int(shown->item->item_id) : 0; }));
  }
  void OnFlush() override {
    const auto row = shown = data.As<PieceRow>();
    if (!row) return;
    cell->SetData(row->item);
    cell->SetUpFlagIconVisible(row->is_better);
    const ItemCfgPtr cfg = ItemApi::GetItemConfig(row->item->item_id);
    N("labName").SetText(ItemApi::GetItemShowName(row->item, cfg)).SetColor(UInt2C3b(cfg->color));
    N("richDesc").ParseRichText(row->desc);
    constexpr int kShines = 96;
    // A row without `act` must hide its button, as a press calls `act` without a test.
    N("btnDo")
        .SetVisible(bool(row->act))
        .SetEnabled(row->can_act)
        .SetRemindFlag(row->reminds)
        .AddRemindEffect(row->shines, {.id = kShines});
    if (Has("imgRecommend")) N("imgRecommend").SetVisible(row->is_recommended);
    Center();
  }
  // Centres the texts, as there may be fewer lines than there is room for.
  void Center() {
    const Node name = N("labName"), desc = N("richDesc");
    // Taken once, before the first move. Reading the positions at each flush would add the last
    // shift to the next.
    if (!name_at) name_at = name.GetPosition(), desc_at = desc.GetPosition();
    auto* text = desc.As<XRichText>();
    // The text was only just set, so it is laid out now for its size to be right below.
    text->layoutNow();
    // Half of the free room: 60 high with 40 of text moves both down by 10. Text higher than the
    // room moves nothing.
    const float down = std::max(text->getContentSize().height - text->getLayoutSize().height, 0.f) / 2;
    name.SetPosition(*name_at - Point{0, down});
    desc.SetPosition(*desc_at - Point{0, down});
  }
  bool CanSelect() const override { return false; }
};

}  // namespace

void PieceRows::Init() {
  Feature::Init();
  list_ = page_->CreateListView("phList", "phCell", ClassOf<PieceRowCell>());
}

void PieceRows::SetRows(std::vector<PieceRow> rows) {
  page_->N("labNone").SetVisible(rows.empty());
  std::vector<Value> data;
  for (PieceRow& row : rows) data.push_back(std::make_shared<PieceRow>(std::move(row)));
  list_->SetDataList(data);
}

double PieceRows::DismissGone() const {
  constexpr float kSeconds = 0.5f;
  const auto* bag = BagApi::GetItemDataList();
  if (!bag) return 0;
  bool leaves = false;
  for (const auto& cell : list_->GetAllItems()) {
    const auto row = cell->GetData().As<PieceRow>();
    if (!row || std::ranges::count(*bag, row->item)) continue;
    leaves = true;
    const float way = cell->GetView()->getContentSize().width;
    Node(cell->GetView())
        .RunAction(Sequence({Parallel({MoveBy(kSeconds, {-way, 0}), FadeTo(kSeconds, 0)}),
                             Parallel({MoveBy(0, {way, 0}), FadeTo(0, 255)})}));
  }
  return leaves ? kSeconds : 0;
}

void PieceRows::ShowWayTo(BaseView* window, const std::string& view) {
  // The empty name is tested first, so ViewKey isn't asked for it.
  window->N("btnDo").SetVisible(!view.empty() && ViewClass::Has(ViewKey(view)->mod_path));
  window->Click("btnDo", [window, view] {
    OpenViewByDef(view);
    window->CloseHelper();
  });
}
