/*
 * Takes a draw from the request to the notice. Draw checks the reasons against it and sends it,
 * OnResult queues what was drawn, and Next hands the front of the queue to the page's run
 * callback. The page answers with Arrive, which finishes that result and starts the next; with no
 * page, results finish at once. Meanwhile marks_ freezes what IsWon shows, and seen_ bridges the
 * time until the server's data confirms a prize.
 */
#include "ui/wheel/lottery.h"

#include "core/language.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/bag/api.h"
#include "ui/cost/cost.h"

void Lottery::Init() {
  Listed::Init();
  if (config_.cost) FollowMoney();
}

// Prizes may have changed, or can be won again.
void Lottery::OnNewDay() {
  while (IsRunning()) Finish();
  // Finish adds to seen_, so this has to follow the loop.
  seen_.clear();
  OnChange();
}

Value GetPrizeOf(const Value& row) {
  const Value awards = row["awards"] ? row["awards"] : row;
  // A row with neither id nor type is a list of awards, of which the first for this role counts.
  return awards["id"] || awards["type"] ? awards : ItemApi::GetMyAwards(awards)[1];
}
Value Lottery::GetPrize(int cell) const { return GetPrizeOf(config_.prizes()[cell]); }

// --- prizes ---

bool Lottery::IsWon(int cell) const {
  if (!config_.won) return false;
  if (IsBusy()) return marks_.contains(cell);
  return seen_.contains(cell) || config_.won(cell);
}

bool Lottery::IsAllWon() const {
  const int count = GetCells();
  for (int cell = 1; cell <= count; ++cell)
    if (!IsWon(cell)) return false;
  return true;
}

// Has to run before the lottery is busy: from then on IsWon answers from marks_ itself, and
// nothing new would get in.
void Lottery::KeepMarks() {
  std::set<int> marks;
  for (int cell = 1, count = GetCells(); cell <= count; ++cell)
    if (IsWon(cell)) marks.insert(cell);
  marks_ = std::move(marks);
}

// --- drawing ---

bool Lottery::HasDraw() const { return config_.cost ? Cost(config_.cost()).IsEnough() : config_.draws() > 0; }

// An empty text doesn't mean that a draw is possible: without draws, Draw goes on to `lack` or to
// the offer for the missing cost.
std::string Lottery::GetRefusal() const {
  const std::string text = config_.refusal ? config_.refusal() : "";
  if (!text.empty()) return text;
  if (!HasDraw() && config_.lack) return "";
  if (IsAllWon()) return L("Lottery.AllWon");
  if (!HasDraw()) return config_.cost ? "" : L("Lottery.NoDraws");
  return BagApi::GetEmptyNum() < config_.room ? L("Lottery.NoRoom", {config_.room}) : "";
}

void Lottery::Draw(bool is_pressed) {
  if (IsBusy()) return;
  if (const std::string text = GetRefusal(); !text.empty()) return ErrorRemind(text);
  if (!HasDraw()) return config_.lack ? config_.lack() : Cost(config_.cost()).OfferMissing();
  if (is_pressed && config_.cost && Engine::Get<Presses>().IsTappingOn(Presses::kNoticed)) return;
  KeepMarks();
  due_.Watch(config_.draw);
}

void Lottery::OnResult(int cell, const Value& data) {
  // A result without a request has no snapshot yet. The server's data may already count this prize
  // as won, so its mark is taken out until the pointer stops.
  if (!IsBusy()) KeepMarks(), marks_.erase(cell);
  due_ = {};
  results_.push_back({cell, data, GetPrize(cell)});
  // Later results wait for Arrive, unless no page is there to call it.
  if (results_.size() == 1 || !run_) Next();
  OnChange();
}

void Lottery::Next() {
  while (IsRunning() && !run_) Finish();
  if (!IsRunning()) return;
  const Result result = results_.front();  // a copy: `run` may call Arrive or close the page
  const Run run = run_;
  run(result.cell, result.data);
}

void Lottery::Arrive() {
  if (!IsRunning()) return;
  Finish();
  OnChange();
  Next();
}

void Lottery::Show(Run run) {
  // Without run_, Finish gives no notice for results left over from the last page.
  run_ = {};
  Hide();  // the last window may not have called it
  run_ = std::move(run);
}

void Lottery::Hide() {
  while (IsRunning()) Finish();
  run_ = {};
}

void Lottery::Finish() {
  // Taken off the queue before `stopped` is called, so that a call back into the lottery can't
  // finish it twice.
  const Result result = std::move(results_.front());
  results_.pop_front();
  marks_.insert(result.cell);
  seen_.insert(result.cell);
  if (config_.stopped) config_.stopped(result.cell, result.data);
  if (!run_ || !result.prize) return;
  const std::string news = config_.news ? config_.news(result.prize) : "";
  ErrorRemind(!news.empty()
                  ? news
                  : L("Lottery.Won", {BagApi::GetConsumeName(result.prize), result.prize["count"].Int(1)}));
}

void Lottery::OnChange() {
  // Prizes that the server now confirms no longer need seen_.
  if (config_.won && !IsBusy()) std::erase_if(seen_, config_.won);
  Flush();
}
