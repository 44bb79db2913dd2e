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
                      .draw = [this] { SendProto(config_.draw); },
                      .stopped = [this](int, const Value&) { SendProto(config_.ask); },
                      .desc = [this] { return config_.desc ? config_.desc(keys_) : GetDesc(); },
                      .go_name = config_.go_name,
                      .go = config_.go,
                      .log = [this] { return log_->GetTexts(L("Lottery.LogOf"), COLORSTR::GOLD); },
                      .ends = [this] { return EventTime::Of(config_.event); },
                      .views = {config_.view},
                      .remind = config_.remind});
}

void HuntWheel::RegisterAllProtocols() {
  sys_id = config_.sys_id;
  RegisterProtocol(config_.keys, [this](MsgReader& in) {
    keys_ = in.UChar();
    won_ = uint32_t(in.UInt());
    if (!config_.desc) hunts_ = in.UInt();
    wheel_->OnChange();
  });
  RegisterProtocol(config_.result, [this](MsgReader& in) { wheel_->OnResult(in.UChar()); });
  RegisterProtocol(config_.log, [this](MsgReader& in) { OnLog(in); });
}

void HuntWheel::OnLog(MsgReader& in) {
  const int mode = in.UChar();
  std::vector<Win> wins(size_t(in.UChar()));
  for (Win& win : wins) {
    win.player = in.Str();
    win.id = in.UShort();
    win.type = in.UShort();
    win.count = in.UShort();
  }
  if (mode) log_->Add(mode, wins);
  wheel_->OnChange();
}

// Hunts that the next key needs; the last one's when there are no more.
int64_t HuntWheel::GetNextNeed() const {
  const Value cfg = Cfg(config_.table), unmerged = cfg["perDrawlist0"];
  int64_t need = 0;
  for (const Value& count : unmerged && !GetCombindCount() ? unmerged : cfg["perDrawlist"])
    if ((need = count.Int()) > hunts_) break;
  return need;
}

std::string HuntWheel::GetDesc() const {
  const int64_t left = GetNextNeed() - hunts_;
  return L("Lottery.Keys", {GlobalFunc::GetColorStr(keys_ > 0), keys_}) + "\n" +
         (left > 0 ? L("Lottery.NextKey", {left}) : L("Lottery.AllKeys"));
}
