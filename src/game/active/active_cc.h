// Daily tasks, which give activeness: how often each was done, and its award claimed.
#pragma once
#include <unordered_map>

#include "feature.h"
#include "game/active/commands.h"

class ActiveCC : public BaseProtocol {
  SINGLETON(ActiveCC)
  void Init() override;
  void SendGetAwardReq(int task) { SendProto(ActiveCmd::kClaim, task); }

  struct Task {
    int done = 0, got = 0;
  };
  Task GetVo(int task) const;
  // Rows of the table: claimable tasks first, finished ones last.
  std::vector<Value> GetShowList() const;
  static int64_t GetPoints() { return RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_ACTIVE); }

 private:
  void RegisterAllProtocols() override;
  void OnChange();
  bool CheckAward() const;
  std::unordered_map<int, Task> list_;  // by index
};
