// A lottery: the server draws, and a pointer runs to the prize. The handler describes it once. `stopped` is called exactly once for each
// result: when the pointer stops, or at once if no page is open.
//
//   wheel = New<Lottery>(Lottery::Config{
//       .prizes = [] { return CombineRow(Cfg("WheelCfg")["awardLists"])["Pool"]; },  // a cell each
//       .won = [this](int cell) { return HasBit(won_, cell); },                      // where each is won once
//       .draws = [this] { return days_ - used_; },
//       .draw = [this] { SendProto(kDraw); },
//       .stopped = [this](int, const Value&) { SendProto(kClaim); },  // claims it, or asks for the log
//       .views = {"CombineServer#Charge"}, .remind = "CombineServerCharge"});
//   ...
//   RegisterProtocol(kDrawn, [this](int cell) { wheel->OnResult(cell); });
//   wheel->OnChange();            // after each other message
//
// VIEW("CombineServer#Charge", LotteryPage) shows it; a LotteryBox shows it on any other page or window (lottery_box.h). A page with
// another pointer, such as dice, runs that itself:
//
//   lottery->Show(Tie(ON(Roll)));  // while it is open: void Roll(int cell, const Value& data), then lottery->Arrive()
//   lottery->Hide();          // in CloseCallBack
#pragma once
#include <deque>
#include <set>

#include "core/listed.h"
#include "net/game_net.h"
#include "ui/reward/draw_log.h"
#include "ui/reward/page_model.h"
#include "ui/widget/horse_lamp.h"

// The prize in a row, for this role: {type, id, count}. The row is the prize itself, or has `awards`.
Value GetPrizeOf(const Value& row);

class Lottery : public Listed<Lottery, PageModel> {
 public:
  struct Config {
    std::function<Value()> prizes;         // an award for each cell, or a list of such, or {awards = ...}
    std::function<bool(int cell)> won;     // optional
    std::function<int()> draws;            // left for the player; or set `cost`
    std::function<Value()> cost;           // price of the next draw, as for Cost
    std::function<void()> lack;            // leads to where the player gets more; default: a notice
    std::function<std::string()> refusal;  // another reason against a draw, or its own text; "": none
    int room = 0;                          // free cells of the bag that a draw needs
    std::function<void()> draw;
    std::function<void(int cell, const Value& data)> stopped;  // `data` is from OnResult; optional

    // For its page; all are optional.
    std::optional<HorseLamp::Way> lamp;   // a running light instead of an arrow
    int steps = 0;                        // for HorseLamp::Random
    std::function<std::string()> desc;    // the rules, and how many draws are left
    std::function<std::string()> button;  // text of the button that draws
    std::string go_name;                  // text of a button that leads to where draws are earned
    std::function<void()> go;
    std::function<Value()> log;    // texts for DrawLogRow
    std::function<double()> ends;  // seconds left
    // Tells the player what was won; "": the usual text.
    std::function<std::string(const Value& prize)> news;

    std::vector<std::string> views;
    Name remind, cond;  // a red dot while the player has draws and there are prizes left
  };
  explicit Lottery(Config config)
      : Listed(Pages{config.views, config.remind, config.cond, config.ends}), config_(std::move(config)) {}
  void Init() override;
  const Config& GetConfig() const { return config_; }

  int GetCells() const { return int(config_.prizes().Count()); }
  Value GetPrize(int cell) const;  // {type, id, count}, that for this role
  bool IsWon(int cell) const;      // and the player has seen it
  bool IsAllWon() const;
  bool HasDraw() const;
  bool CanDraw() const { return HasDraw() && !IsAllWon(); }
  bool WantsDot() const override { return CanDraw(); }
  bool IsRunning() const { return !results_.empty(); }
  bool IsBusy() const { return due_.IsOpen() || IsRunning(); }  // the server draws, or a pointer runs

  // Or tells the player why not. `is_pressed`: he asks for it now; otherwise it is one of several that he has asked for.
  void Draw(bool is_pressed = true);
  void OnResult(int cell, const Value& data = {});
  void OnChange() override;

  // --- for pages ---
  using Run = Fn<void(int cell, const Value& data)>;  // calls Arrive at its end; at once if `skips` is on
  void Show(Run run);
  void Arrive();
  void Hide();  // finishes all results at once

  bool skips = false;  // the player doesn't want to see it run

 private:
  void OnNewDay() override;
  struct Result {
    int cell = 0;
    Value data, prize;
  };
  void KeepMarks();
  void Next();
  void Finish();
  std::string GetRefusal() const;

  Config config_;
  std::deque<Result> results_;  // the first one runs
  Run run_;
  GameNet::Request due_;
  std::set<int> marks_;  // shown as won until the pointer stops, as the server's data would reveal the prize
  std::set<int> seen_;   // won, but not confirmed by the server yet
};
