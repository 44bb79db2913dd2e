/*
 * Keeps the keys, won prizes and hunts that the server reports, and lets a Lottery read them
 * through callbacks whenever it needs them. A drawn prize goes straight to the wheel's OnResult.
 * When its pointer stops, the claim command is sent. Log messages only fill log_, from which the
 * page gets its texts.
 */
#include "ui/wheel/hunt_wheel.h"

#include "core/bit.h"
#include "core/global_func.h"
#include "core/language.h"
#include "core/require.h"
#include "ui/reward/event_time.h"

void HuntWheel::Init() {
  BaseProtocol::Init();
  log_.emplace(size_t(Cfg(config_.table)["maxLogNum"].Int()));
  wheel_ = New<Lottery>(
      Lottery::Config{.prizes = [this] { return CombineRow(Cfg(config_.table)["combineTimesCfg"])["Pool"]; },
                      .won = [this](int prize) { return HasBit(won_, prize); },
                      .draws = [this] { return keys_; },
                      .room = 11,
                      .draw = [this] { SendProto(config_.commands.draw); },
                      .stopped = [this](int, const Value&) { SendProto(config_.commands.claim); },
                      .desc = [this] { return config_.desc ? config_.desc(keys_) : GetDesc(); },
                      .go_name = config_.go_name,
                      .go = config_.go,
                      .log = [this] { return log_->GetTexts(L("Lottery.LogOf"), COLORSTR::GOLD); },
                      .ends = [this] { return EventTime::Of(config_.event); },
                      .views = {config_.view},
                      .remind = config_.remind});
}

void HuntWheel::RegisterAllProtocols() {
  const HuntWheelCommands& commands = config_.commands;
  RegisterProtocol(commands.keys, wheel_, [this](int keys, int64_t won, int64_t hunts) {
    keys_ = keys;
    // Only the low 32 bits are kept, so prizes 1 to 32 can be marked as won.
    won_ = uint32_t(won);
    hunts_ = hunts;
  });
  RegisterProtocol(commands.drawn, [this](int prize) { wheel_->OnResult(prize); });
  RegisterProtocol(commands.log, wheel_, [this](int mode, const List<WheelWin>& all) {
    if (mode == config_.ignored_log) return;
    std::vector<Win> wins;
    for (const WheelWin& win : all) wins.push_back({win.player, win.id, win.type, win.count});
    log_->Add(mode, wins);
  });
}

// Hunts needed for the next key, or for the last one if there are no more.
int64_t HuntWheel::GetNextNeed() const {
  // perDrawlist0 counts only if the table has it and the merge count is 0; otherwise perDrawlist
  // is used.
  const Value cfg = Cfg(config_.table), unmerged = cfg["perDrawlist0"];
  // The comparison is strict: with needs 10, 30, 60 and 30 hunts the result is 60. With 70 hunts
  // the loop runs out and 60 stays; an empty list gives 0.
  int64_t need = 0;
  for (const Value& count : unmerged && !GetCombindCount() ? unmerged : cfg["perDrawlist"])
    if ((need = count.Int()) > hunts_) break;
  return need;
}

std::string HuntWheel::GetDesc() const {
  // Zero or less, such as 60 - 70 = -10, means that no key is left to earn.
  const int64_t left = GetNextNeed() - hunts_;
  return L("Lottery.Keys", {GlobalFunc::GetColorStr(keys_ > 0), keys_}) + "\n" +
         (left > 0 ? L("Lottery.NextKey", {left}) : L("Lottery.AllKeys"));
}
