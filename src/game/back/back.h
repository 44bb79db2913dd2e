// Shared by the tabs of the event for returning players, each of which has its own file.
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
inline const Event<> CHANGE{"BackEventType.CHANGE"};  // day of the event, or `oldPlayer`
}

// The player calls friends back, who type in his code.
class BackCallCC : public BaseProtocol {
  SINGLETON(BackCallCC)
  void Init() override;

  int64_t codeStr = 0;  // this player's own; 0: not known yet
  int day = 0;          // day of the event; 0: it is over, or not known yet

 private:
  void RegisterAllProtocols() override;
  static Value GetCfg() { return Back::GetRow("applyAwards")["allAward"]; }
  int inviteNum_ = 0;
  List<int> flags_;  // by tier; 1: claimed
  Own<Offer> tiers_;
};

class BackAnswerCallCC : public BaseProtocol {
  SINGLETON(BackAnswerCallCC)
  bool oldPlayer = false;  // a returning player
  bool flag = false;       // has answered a call
  bool IsOldPlayer() const { return oldPlayer; }
  void SendGetAward(int64_t code) { SendProto(BackCmd::kAnswer, code); }

 protected:
  void RegisterAllProtocols() override;
};
