/*
 * Keeps what the server says about personal bosses, the entries and purchases left by row and a
 * bit for each defeated row, and refreshes the page and the reminder from it. The role's info at
 * login triggers the query whose answer fills left_; a later answer for one row replaces just that
 * row. The list and the checks are worked out at each call from the table and the role, so they
 * need no refresh of their own.
 */
#include "game/boss/personal/personal_cc.h"

#include "core/global_events.h"
#include "core/set_first.h"
#include "game/activity/api.h"
#include "game/boss/personal/types.h"
#include "game/quest/api.h"
#include "ui/handlers.h"

void BossPersonalCC::RegisterAllProtocols() {
  using namespace PersonalBossCmd;
  // The reminder isn't asked again here: it depends on entries, level and circle, not on these
  // bits.
  RegisterProtocol(kKilled, [this](int64_t bits) {
    killBit_ = bits;
    FlushOpenByDef("Boss#WildBoss#Personal");
  });
  RegisterProtocol(kAll, [this](const List<Left>& rows) {
    SetFirst(left_, rows);
    OnChange();
  });
  RegisterProtocol(kOne, [this](int row, const Left& left) {
    left_.Set(row, left);
    OnChange();
  });
}

void BossPersonalCC::Init() {
  BaseProtocol::Init();
  RegistRemind("BossPersonal", "Boss#WildBoss#Personal", [this] {
    for (const Value& row : GetShowList())
      if (CanEnter(row) && GetEnterCount(int(row["trueIndex"].Int())) > 0) return true;
    return false;
  });
  OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL, OBJ_ATTR::ACTOR_CIRCLE}, ON(OnChange));
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(SendQuery));
}

void BossPersonalCC::SendEnter(int row) {
  auto send = [=] { SendProto(PersonalBossCmd::kEnter, row); };
  // A sweep leaves the role where it is, so it is sent at once; a fight is handed to GoElsewhere
  // as a callback.
  HasChallenged(row) ? send() : Activity::GoElsewhere(send);
}

void BossPersonalCC::OnChange() {
  FlushOpenByDef("Boss#WildBoss#Personal");
  DoRemindDelayTime("BossPersonal");
}

// --- the list ---

Value BossPersonalCC::GetShowList() {
  constexpr int kNoEnd = 10000, kOfQuest = 2811;
  const RoleData& role = *RoleData::Instance;
  // The upper end is exclusive and 0 means none: from 60 to 80 lets 79 pass, but not 80.
  const auto is_within = [](int64_t value, const Value& from, const Value& to) {
    return from.Int() <= value && value < (to.Int() ? to.Int() : kNoEnd);
  };
  std::vector<Value> rows;
  Value first;
  // Starts true when no quest asks for the boss. Otherwise a shown row must have kOfQuest, or the
  // first row is added although its range excludes it.
  bool has_quest_boss = !Quest::GetCurQuestExt()["isPersonalBoss100"];
  int place = 0;
  for (const Value& known : GetCfg()["fubenList"]) {
    // A copy, so that trueIndex doesn't get into the shared table. The index counts hidden rows
    // too, as the server knows rows by their place in the table.
    Value row = known.Copy();
    row.Set("trueIndex", ++place);
    if (place == 1) first = row;
    if (!is_within(role.GetRoleLevel(), row["showLev"], row["showMaxLev"]) ||
        !is_within(role.GetRoleCircle(), row["showCircle"], row["showMaxCircle"]))
      continue;
    has_quest_boss |= row["bossId"] == kOfQuest;
    rows.push_back(row);
  }
  if (!has_quest_boss && first) rows.push_back(first);
  std::ranges::stable_sort(rows, std::greater(), [](const Value& row) {
    return std::pair(row["showCircle"].Int(), row["needLev"].Int());
  });
  Value list = Value::NewTable();
  for (const Value& row : rows) list.Push(row);
  return list;
}

bool BossPersonalCC::CanEnter(const Value& row) {
  const RoleData& role = *RoleData::Instance;
  return CanFightPersonalBoss(row, role.GetRoleLevel(), role.GetRoleCircle());
}

bool BossPersonalCC::HasChallenged(int row) const {
  return CanSweepPersonalBoss(row, killBit_, GetOpenServerDays());
}

static const HandlerOf<class BossCtrl, BossPersonalCC> personal;
