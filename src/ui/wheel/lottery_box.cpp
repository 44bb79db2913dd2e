/*
 * Builds cells, a pointer and buttons from whatever nodes the layout has, and connects them to a
 * Lottery. Show registers Run with the lottery when the page opens, and refreshes the nodes at
 * each flush. The lottery calls Run for a result, the arrow or light moves, and OnStopped lets the
 * icon fly to the bag and reports Arrive. Close ends all of this at once, and a later Show can
 * start it again.
 */
#include "ui/wheel/lottery_box.h"

#include "core/language.h"
#include "engine/widgets/check_box.h"
#include "ui/cost/cost.h"
#include "ui/render_unit.h"
#include "ui/widget/cell_group.h"
#include "ui/widget/item_mark.h"
#include "ui/xui.h"

void LotteryBox::Cell::OnFlush() {
  item->SetData(data["prize"]);
  item->MarkIfBetter();
  if (const ItemCfgPtr cfg = item->GetItem() ? item->GetItemCfg() : nullptr; cfg && Has("labName"))
    N("labName").SetText(cfg->name).SetColor(UInt2C3b(cfg->color));
  const bool won = bool(data["won"]);
  Has("imgDone") ? ShowMark(N("imgDone"), won) : SetVisible(!won);
}

// The order matters: the pointer is made for the cells, and a touch on the arrow is bound only if
// wheel_ exists.
void LotteryBox::Init() {
  Object::Init();
  MakeCells();
  MakePointer();
  BindButtons();
  if (!panel_->HasPh("phLog")) return;
  log_ = panel_->CreateListView("phLog", "phLogCell", ClassOf<DrawLogRow>());
  log_->SetJumpDirection(ListView::Top);
}

void LotteryBox::Delete() {
  // After Close this is skipped, so a page that has shown the lottery since then keeps its run
  // callback.
  if (is_open_ && lottery_) lottery_->Show({});  // no notice, as the page is gone
  Object::Delete();
}

void LotteryBox::MakeCells() {
  constexpr float kBeyond = 56;  // for the tip of the arrow
  const int count = lottery_->GetCells();
  // Places are used up to the first gap in their numbers: 12 prizes with phPos1 to phPos10 give 10
  // cells.
  if (panel_->HasPh("phPos1")) {
    for (int i = 1; i <= count && panel_->HasPh({"phPos", i}); ++i)
      cells_.push_back(panel_->CreateCell<Cell>({"phPos", i}, "phCell", i));
    return;
  }
  const char* middle = panel_->Has("grpArrow") ? "grpArrow" : "grpLamp";
  // The circle is measured from the middle node: a height of 200 gives a radius of 100 + 56 = 156.
  const float radius = panel_->N(middle).GetContentSize().height / 2 + kBeyond;
  cells_ = panel_->CreateCircleCellGroup<Cell>(middle, radius, count, "phCell");
}

void LotteryBox::MakePointer() {
  // Without cells there is neither wheel_ nor lamp_; Run relies on its range check to never reach
  // them then.
  if (cells_.empty()) return;
  if (panel_->Has("grpArrow")) {
    wheel_ = New<Wheel>(panel_->N("grpArrow"), int(cells_.size()), ON(OnStopped));
    return;
  }
  std::vector<Node> places;
  for (const auto& cell : cells_) places.emplace_back(cell->GetView());
  const auto& config = lottery_->GetConfig();
  lamp_ = New<HorseLamp>(
      places[0].GetParent(), places, [this](int) { OnStopped(); }, config.lamp.value_or(HorseLamp::Random),
      config.steps);
}

void LotteryBox::BindButtons() {
  const auto draw = [this] { lottery_->Draw(); };
  if (panel_->Has("btnDraw")) {
    panel_->Click("btnDraw", draw);
    if (wheel_) panel_->Click("grpArrow", draw, false, 1);
  }
  if (panel_->Has("btnGo")) {
    panel_->Click("btnGo", [this] { lottery_->GetConfig().go(); });
    panel_->N("btnGo").SetText(lottery_->GetConfig().go_name).SetVisible(bool(lottery_->GetConfig().go));
  }
  if (panel_->Has("checkSkip"))
    panel_->Click("checkSkip",
                  [this] { lottery_->skips = panel_->N("checkSkip").As<XCheckBox>()->isSelected(); });
}

void LotteryBox::Show() {
  if (!lottery_) return;
  const auto& config = lottery_->GetConfig();
  // Only the first call after opening registers Run, as Lottery::Show finishes all results and
  // would cut off a running pointer at each flush.
  if (!std::exchange(is_open_, true)) {
    lottery_->Show(Tie(ON(Run)));
    if (panel_->Has("checkSkip")) panel_->N("checkSkip").As<XCheckBox>()->setSelected(lottery_->skips);
  }
  for (auto& cell : cells_)
    cell->SetData(
        {{"prize", lottery_->GetPrize(cell->GetIndex())}, {"won", lottery_->IsWon(cell->GetIndex())}});
  if (log_ && config.log) log_->SetDataList(config.log());
  if (config.desc && panel_->Has("richDesc")) panel_->N("richDesc").ParseRichText(config.desc(), 18);
  if (!panel_->Has("btnDraw")) return;
  if (config.button) panel_->N("btnDraw").SetText(config.button());
  if (config.cost) {
    // Parts are added up whatever they are: needs of 100 and 20 give 120.
    int64_t price = 0;
    for (const Cost::Part& part : Cost(config.cost()).parts) price += part.need;
    panel_->N("btnDraw").SetMeaning(price);
  }
  // The button stays enabled without draws, so that a press reaches Draw and the player learns
  // what is missing.
  panel_->N("btnDraw").SetEnabled(!lottery_->IsAllWon()).SetRemindFlag(lottery_->CanDraw());
}

void LotteryBox::Close() {
  // is_open_ is cleared first, so the OnStopped that wheel_->Stop() causes below returns without
  // effect.
  if (!std::exchange(is_open_, false) || !lottery_) return;
  // Has to come before Hide, which empties the queue. Only the prize that the pointer runs to
  // flies, not those waiting behind it.
  if (lottery_->IsRunning()) Fly(runs_to_);
  lottery_->Hide();
  if (wheel_) wheel_->Stop(), panel_->N("grpArrow").SetRotation(0);
  if (lamp_) lamp_->Stop();
}

void LotteryBox::Run(int cell, const Value&) {
  // Kept because the pointer doesn't say where it stopped.
  runs_to_ = cell;
  if (cell < 1 || size_t(cell) > cells_.size()) return OnStopped();  // no such cell
  wheel_ ? wheel_->Spin(cell, lottery_->skips) : lamp_->StartRun(cell, lottery_->skips);
}

void LotteryBox::OnStopped() {
  if (!is_open_ || !lottery_ || !lottery_->IsRunning()) return;
  // Has to come before Arrive, which may start the next run and so overwrite runs_to_.
  Fly(runs_to_);
  lottery_->Arrive();
}

void LotteryBox::Fly(int cell) const {
  if (cell >= 1 && size_t(cell) <= cells_.size())
    RenderUnit::flyIconToBag(cells_[size_t(cell) - 1].get(), lottery_->GetPrize(cell));
}

void LotteryPage::InitSkin() {
  lottery = Lottery::OfView(view_def->GetKeys());
  const auto& config = lottery->GetConfig();
  // A lamp decides the layout even if there is a log too.
  config_tab = {{"lottery_ui_cfg", config.lamp ? 2 : config.log ? 1 : 4}};
}

void LotteryPage::LoadCallBack(int, int) { box = New<LotteryBox>(this, lottery); }

void LotteryPage::CloseCallBack() {
  if (box) box->Close();
}

std::string LotteryPage::FormatTime(const std::string& time) const { return L("Lottery.Ends", {time}); }
