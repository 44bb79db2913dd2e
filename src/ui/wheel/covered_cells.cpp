/*
 * Runs a board of covered cells that the player opens for prizes, and the page that shows it. A
 * tap goes from Cell to Open, which checks and may ask first, then to Send, which checks again and
 * makes the request. After a change the page is filled anew from the config, and each cell
 * compares its new data with its former state to tell whether to play the opening.
 */
#include "ui/wheel/covered_cells.h"

#include "core/language.h"
#include "game/bag/api.h"
#include "ui/cost/cost.h"
#include "ui/grid/grid_scroll.h"
#include "ui/render_unit.h"
#include "ui/wheel/lottery.h"
#include "ui/widget/cell_group.h"
#include "ui/widget/item_mark.h"

void CoveredCells::Init() {
  Listed::Init();
  if (config_.cost) FollowMoney();
}

// --- prizes ---

Value CoveredCells::GetPrize(int row) const { return GetPrizeOf(config_.pool()[row]); }

// found() gives a row of the pool, counted from 1; 0 means that the cell is still covered.
Value CoveredCells::GetFound(int cell) const {
  const int row = config_.found(cell);
  return row ? GetPrize(row) : Value();
}

bool CoveredCells::IsFound(int row) const {
  for (int cell = 1; cell <= config_.count; ++cell)
    if (config_.found(cell) == row) return true;
  return false;
}

// For prizes given as tables: type and id decide, so the same item in another amount counts as
// found.
bool CoveredCells::IsFound(const Value& prize) const {
  for (int cell = 1; cell <= config_.count; ++cell)
    if (const Value found = GetFound(cell);
        found && found["type"] == prize["type"] && found["id"] == prize["id"])
      return true;
  return false;
}

int CoveredCells::CountOpened() const {
  int count = 0;
  for (int cell = 1; cell <= config_.count; ++cell) count += config_.found(cell) > 0;
  return count;
}

// --- opening ---

bool CoveredCells::CanPay() const {
  return config_.cost ? Cost(config_.cost()).IsEnough() : config_.tries() > 0;
}

bool CoveredCells::CanOpen() const { return CountOpened() < config_.count && CanPay(); }

void CoveredCells::Open(int cell) {
  if (due_.IsOpen() || config_.found(cell) || (config_.cost && !config_.cost())) return;
  // With names_price the question appears even if the player can't pay; Send then tests it after
  // the answer.
  if (!config_.names_price && !CanPay()) return Refuse();
  if (!config_.question) return Send(cell);
  ShowCommon(
      alert_, config_.question(), [this, cell] { Send(cell); }, config_.dont_tip);
}

// The first that is configured wins: `get`, then `lack`, then an offer of the missing cost, or the
// text about tries.
void CoveredCells::Refuse() const {
  if (config_.get) return config_.get();
  if (config_.lack) return ErrorRemind(config_.lack());
  config_.cost ? Cost(config_.cost()).OfferMissing() : ErrorRemind(L("Lottery.NoTries"));
}

void CoveredCells::Send(int cell) {
  if (due_.IsOpen() || config_.found(cell)) return;  // the state may have changed since the question
  if (!CanPay()) return Refuse();
  due_.Watch([&] { config_.open(cell); });
}

void CoveredCells::OnChange() {
  if (alert_ && config_.cost && !config_.cost()) alert_->Close();
  Flush();
}

// --- the page ---

struct CoveredCellsPage::Cell : BaseRender {
  void CreateChildCallBack() override {
    item = CreateItemCell("phItem");
    Node(view).AddClickEventListener(Tie([this] {
      if (auto* covered = dynamic_cast<CoveredCells*>(detail::UnboxObject(data["covered"])))
        covered->Open(index);
    }));
  }
  void OnFlush() override {
    const Value prize = data["prize"];
    // Plays just when a cell that was covered at its last flush has a prize now. is_covered starts
    // as false, so a cell's first flush never plays. The next line must stay below, as it
    // overwrites that state.
    const bool opens = prize && is_covered && data["opens"] && !data["gone"];
    is_covered = !prize;
    item->SetData(prize);
    if (Has("imgDone")) ShowMark(N("imgDone"), bool(data["gone"]));
    if (opens) return Reveal();
    if (prize && shows_in) return;  // its animation is running
    // When the cell is covered again, timers of an earlier opening would otherwise uncover it.
    CancelQuest(opens_in);
    CancelQuest(shows_in);
    Show(!prize, bool(prize));
  }
  bool CanSelect() const override { return false; }

  void Show(bool cover, bool prize) {
    N("imgCover").SetVisible(cover);
    item->SetVisible(prize);
  }
  void Reveal() {
    constexpr double kOpens = 0.28, kShows = 0.9;
    const int effect = int(data["effect"].Int());
    if (!effect) return TurnOver();
    const Size size = view->getContentSize();
    PlayEffectOnceNew(effect, Point{size.width / 2, size.height / 2}, view.get());
    // The cover goes at 0.28 s and the prize comes at 0.9 s; in between both are hidden and the
    // effect fills the place.
    opens_in = AddDelayTimer([this] { Show(false, false); }, kOpens);
    shows_in = AddDelayTimer(
        [this] {
          // Zero tells OnFlush that the animation is over and it may draw the cell itself.
          shows_in = 0;
          Show(false, true);
          RenderUnit::flyIconToBag(item.get());
        },
        kShows);
  }

  void TurnOver() {
    constexpr float kHalf = 0.25f;
    // The cell narrows to nothing in 0.25 s, is swapped there, and is wide again at 0.5 s, when
    // the icon flies off.
    Node(view).StopAllActions().RunAction(Sequence({ScaleTo(kHalf, 0, 1), ScaleTo(kHalf, 1, 1)}));
    opens_in = AddDelayTimer([this] { Show(false, true); }, kHalf);
    shows_in = AddDelayTimer(
        [this] {
          shows_in = 0;
          RenderUnit::flyIconToBag(item.get());
        },
        2 * kHalf);
  }

  Own<ItemCell> item;
  bool is_covered = false;
  int opens_in = 0, shows_in = 0;
};

void FoundPrizeCell::CreateChildCallBack() { item = CreateItemCell("phItem"); }
void FoundPrizeCell::OnFlush() {
  item->SetData(data["prize"]);
  ShowMark(N("imgDone"), bool(data["found"]));
}

void CoveredCellsPage::LoadCallBack(int, int) {
  covered = CoveredCells::OfView(view_def->GetKeys());
  MakeCells();
  if (HasPh("phPool"))
    pool_ = CreateListView("phPool", "phPoolCell", ClassOf<FoundPrizeCell>(), {}, ScrollDir::Horizontal);
}

void CoveredCellsPage::MakeCells() {
  constexpr float kGap = 8;
  cells_.clear();
  if (HasPh("phPos1")) {
    for (auto& cell : CreateCellGroup<Cell>(covered->GetConfig().count, "phCell"))
      cells_.push_back(std::move(cell));
    return;
  }
  // Without separate places the cells fill a grid: a list 400 wide with cells of 120 gets 3
  // columns, a very narrow one still 1.
  const Placeholder &place = Ph("phList"), &cell = Ph("phCell");
  grid_ = CreateGridScroll("phList", "phCell", ClassOf<Cell>(), std::max(int(place.w / cell.w), 1),
                           cell.h + kGap);
}

void CoveredCellsPage::FlushPanel() {
  const auto& config = covered->GetConfig();
  // False on the first call, so cells opened earlier show their prizes without an animation.
  const bool opens = std::exchange(is_known_, true);
  std::vector<Value> rows, pool;
  for (int cell = 1; cell <= config.count; ++cell)
    rows.push_back({{"covered", Box(covered)},
                    {"prize", covered->GetFound(cell)},
                    {"opens", opens},
                    {"gone", config.gone && config.gone(cell)},
                    {"effect", config.effect}});
  if (grid_) grid_->SetDataList(rows);
  for (auto& cell : cells_) cell->SetData(rows[size_t(cell->GetIndex()) - 1]);
  if (config.counts) N("richCount").ParseRichText(config.counts(), 18, COLOR3B::GOLD);
  if (config.desc && Has("richDesc")) N("richDesc").ParseRichText(config.desc(), 18);
  if (!pool_) return;
  const Value shown = config.shown ? config.shown() : Value();
  for (int place = 1, count = int((shown ? shown : config.pool()).Count()); place <= count; ++place) {
    const Value prize = shown[place];
    // An entry is a prize or the number of a pool row. Without `shown` it is empty and `place`
    // serves as the row, so the whole pool is listed in order.
    const int row = int(prize.Int(place));
    pool.push_back(prize.IsTable()
                       ? Value{{"prize", prize}, {"found", covered->IsFound(prize)}}
                       : Value{{"prize", covered->GetPrize(row)}, {"found", covered->IsFound(row)}});
  }
  pool_->SetDataList(pool);
}

std::string CoveredCellsPage::FormatTime(const std::string& time) const { return L("Lottery.Ends", {time}); }
