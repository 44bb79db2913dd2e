// Activeness: what the role has done of its daily tasks, and which of these it has claimed.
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
  int GetClaimable(const Value& row) const;  // so often; what is done beyond the task's limit doesn't count
  std::vector<Value> GetShowList()
      const;  // rows of the table: those that can be claimed first, finished ones last
  static int64_t GetPoints() { return RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_ACTIVE); }

 private:
  void RegisterAllProtocols() override;
  void OnChange();
  bool CheckAward() const;
  std::unordered_map<int, Task> list_;  // by index
};
