// A lottery: the server chooses, and a pointer runs to what was won. The handler describes it once, and each result is finished
// exactly once: when the pointer stands, or at once while no page shows it.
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
// VIEW("CombineServer#Charge", LotteryPage) shows it; on the nodes of any other page or window a LotteryBox does (lottery_box.h).
// A page with a pointer of its own, such as dice, says how that runs:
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

// What a row of prizes gives this role: {type, id, count}. It is that itself, or has it as its `awards`.
Value GetPrizeOf(const Value& row);

class Lottery : public Listed<Lottery, PageModel> {
 public:
  struct Config {
    std::function<Value()> prizes;         // an award for each cell, or a list of such, or {awards = ...}
    std::function<bool(int cell)> won;     // may be left out
    std::function<int()> draws;            // that the player has left, or
    std::function<Value()> cost;           // the price of the next one, as Cost takes it
    std::function<void()> lack;            // leads to where more can be had; else the player is told
    std::function<std::string()> refusal;  // what else is in the way, or the same in other words; "": nothing
    int room = 0;                          // free cells of the bag that a draw needs
    std::function<void()> draw;
    std::function<void(int cell, const Value& data)> stopped;  // `data` is that of OnResult; may be left out

    // What its page shows, as far as it is there.
    std::optional<HorseLamp::Way> lamp;   // a light that runs, in place of an arrow
    int steps = 0;                        // of a random one
    std::function<std::string()> desc;    // the rules, and how many draws are left
    std::function<std::string()> button;  // what stands on the button that draws
    std::string go_name;                  // another button, to where draws are earned
    std::function<void()> go;
    std::function<Value()> log;    // texts for DrawLogRow
    std::function<double()> ends;  // seconds left

    std::vector<std::string> views;
    Name remind, cond;  // a red dot while there are draws and something is left to be won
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
  bool Calls() const override { return CanDraw(); }
  bool IsRunning() const { return !results_.empty(); }
  bool IsBusy() const { return due_.IsOpen() || IsRunning(); }  // the server draws, or a pointer runs

  void Draw();  // or says why not
  void OnResult(int cell, const Value& data = {});
  void OnChange() override;

  // --- for whoever shows it ---
  using Run =
      Fn<void(int cell, const Value& data)>;  // it may arrive at once, as it should when `skips` is on
  void Show(Run run);
  void Arrive();
  void Hide();  // what still runs is finished at once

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
  std::set<int> marks_;  // that show until the pointer stands: the news would give the prize away
  std::set<int> seen_;   // won, and the server hasn't said so yet
};
