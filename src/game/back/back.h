// What the tabs of the event for players who return have in common; each stands in a file of its own.
#pragma once
#include "feature.h"
#include "game/back/commands.h"
#include "game/back/rows.h"
#include "net/sys_activity_type.h"
#include "ui/reward/event_pages.h"
#include "ui/reward/event_time.h"
#include "ui/runtime/other_data.h"

namespace Back {
inline double GetLeftTime() { return EventTime::Of(SysActivityType::Back); }
inline Value GetRow(const char* list) { return GetBackRow(list, OtherData::Instance->GetCombindCount()); }
}  // namespace Back

namespace BackEventType {
inline const Event<> CHANGE{"BackEventType.CHANGE"};  // the day of the event, or who is a returning player
}

// Players who call others back, by a code that these type in.
class BackCallCC : public BaseProtocol {
  SINGLETON(BackCallCC)
  void Init() override;

  int64_t codeStr = 0;  // this player's own; 0: not known yet
  int day = 0;          // of the event; the same

 private:
  void RegisterAllProtocols() override;
  static Value GetCfg() { return Back::GetRow("applyAwards")["allAward"]; }
  int inviteNum_ = 0;
  List<int> flags_;  // by tier; 1: claimed
  Own<Offer> tiers_;
};

class BackAnswerCallCC : public BaseProtocol {
  SINGLETON(BackAnswerCallCC)
  bool oldPlayer = false;  // it is one of those who return
  bool flag = false;       // it has answered a call
  bool IsOldPlayer() const { return oldPlayer; }
  void SendGetAward(int64_t code) { SendProto(BackCmd::kAnswer, code); }

 protected:
  void RegisterAllProtocols() override;
};
