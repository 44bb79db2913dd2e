/*
 * Keeps the visits and kill counts of the material dungeons and offers them as a quest. DungeonCC
 * asks for the visits at login and when the day changes; the server's replies replace its lists
 * and fire events for the windows. Visits, prices and awards are worked out on demand from the
 * config, the visits used, the role's nobility and the state of the server merge, so none of them
 * is cached. DungeonCtrl owns DungeonCC and remembers which tab to open next.
 */
#include "game/dungeon/material/dungeon_cc.h"

#include "game/nobility/api.h"
#include "game/quest/api.h"
#include "ui/cost/cost.h"

MODULE(DungeonCtrl);

void DungeonCC::Init() {
  BaseProtocol::Init();
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(SendGetInfo));
  // The visits count per day, so they are asked for again when a new one begins.
  Bind(OtherEventType::PASS_DAY, ON(SendGetInfo));
}

void DungeonCC::RegisterAllProtocols() {
  using namespace MaterialCmd;
  // The message carries the total so far, so it replaces the count and isn't added to it.
  RegisterProtocol(kKilled, [this](int fuben_id, int count) {
    monsterCount_[fuben_id] = count;
    DispatchEvent(EventMonsterCount);
  });
  // The award isn't taken yet at this point; the window sends the request for it.
  RegisterProtocol(kWon, [](int dungeon) {
    OpenFlushByDef("DungeonVictory", 0, "param", {{"staticId", dungeon}});
  });
  RegisterProtocol(kTimes, [this](const List<Times>& times) {
    materialList_ = times;
    DispatchEvent(MaterialInfo);
    // The quest offer below shows the visits left, so it has to follow each change.
    Fire(Quest::EventUpdate);
  });
  RegisterProtocol(kSwept, [](const Unread&) {});
}

Value DungeonCC::GetMaterialCfgByFbId(int fuben_id) {
  for (const Value& row : GetMaterialCfg()["fubens"])
    if (row["fbid"].Int() == fuben_id) return row;
  return {};
}

Value DungeonCC::GetMaterialListCfg() const {
  const RoleData& role = *RoleData::Instance;
  Value open = Value::NewTable();
  for (const Value& row : GetMaterialCfg()["fubens"])
    if (VisitTerms::IsOpen(row, role.GetRoleLevel(), role.GetRoleCircle(), GetCombindCount(),
                           GetCombineDays()))
      open.Push(row);
  return open;
}

// An unknown index gives zeros. As 0 < 0 is false, CanEnter then refuses it without a check of its
// own.
Dungeon::Times DungeonCC::GetTimes(int index) const {
  if (!GetOneMaterialCfg(index)) return {};
  return {.used = materialList_[index].today,
          .free = int(GetMaterialCfg()["freeTimes"].Int()),
          .total = VisitTerms::CountVisits(GetMaterialCfg(), Nobility::GetLevelCheckTemp())};
}

// Sums the open dungeons: with 1 of 2 and 0 of 2 used, the result is 1 of 4. The free visits
// aren't summed and stay 0.
Dungeon::Times DungeonCC::GetTotalTimes() const {
  Dungeon::Times sum;
  for (const Value& row : GetMaterialListCfg()) {
    const Dungeon::Times times = GetTimes(int(row["static_id"].Int()));
    sum.used += times.used;
    sum.total += times.total;
  }
  return sum;
}

// The visits already used go in, so these are the terms of the next visit, not of the last one.
VisitTerms DungeonCC::GetTerms(int index) const {
  return VisitTerms::Get(GetMaterialCfg(), GetOneMaterialCfg(index), GetTimes(index).used, GetCombindCount(),
                         GetCombineDays());
}

bool DungeonCC::CanEnter(int index) const {
  const Dungeon::Times times = GetTimes(index);
  return times.used < times.total && Cost(GetTerms(index).cost).IsEnough();
}

// Relies on the open dungeons being numbered from 1 without gaps, so that their count is also the
// last index.
int DungeonCC::FindToEnter() const {
  const int count = int(GetMaterialListCfg().Count());
  for (int index = 1; index <= count; ++index)
    if (CanEnter(index)) return index;
  return 0;
}

bool DungeonCC::CanShowQuest() const {
  constexpr int kLevel = 100;
  const Dungeon::Times all = GetTotalTimes();
  return RoleData::Instance->GetRoleLevel() >= kLevel && all.used < all.total;
}

int DungeonCC::GetDoneCount(int fuben_id) const {
  const auto found = monsterCount_.find(fuben_id);
  // Looks up without operator[], which would add an entry for each dungeon asked about.
  return found == monsterCount_.end() ? 0 : found->second;
}

static const QuestWay way{
    "index", [](const Value& row, const Value&) {
      // Has a say in rows that lead to the dungeons' entrance; others pass, as does everything
      // before DungeonCC exists.
      if (!DungeonCC::Instance || row["moveto"] != Cfg("CLIENT_GAME_GLOBAL_CFG")["dungeonPointIndex"])
        return true;
      const Dungeon::Times times = DungeonCC::Instance->GetTimes(int(row["index"].Int()));
      return times.used <= times.total;
    }};
PROVIDE(Dungeon::GetMaterialListCfg, DungeonCC::GetMaterialListCfg);

void DungeonCtrl::Init() {
  BaseController::Init();
  cc_ = New<DungeonCC>();
}

// Of several dungeons with the item, the last one to open.
void DungeonCtrl::SetIndexById(int item_id) {
  // If no open dungeon gives the item, the index stays as it was.
  for (const Value& row : cc_->GetMaterialListCfg())
    for (const Value& award : row["award"])
      if (award["id"].Int() == item_id) DungeonIndex_ = int(row["static_id"].Int());
}

PROVIDE(Dungeon::SetIndex, DungeonCtrl::SetIndex);
PROVIDE(Dungeon::SetIndexById, DungeonCtrl::SetIndexById);

static const QuestOffer visit{
    {.type = QuestType::Dungeon,
     .can_show = [] { return DungeonCC::Instance && DungeonCC::Instance->CanShowQuest(); },
     .title = [] { return L("Task.Offer", {L("Dungeon.Name")}); },
     .target =
         [] {
           // Above zero whenever the offer shows, since CanShowQuest asks for used < total.
           const Dungeon::Times all = DungeonCC::Instance->GetTotalTimes();
           return L("Dungeon.QuestLeft", {all.total - all.used});
         },
     .go = [] { GlobalFunc::TransferTo(int(Cfg("CLIENT_GAME_GLOBAL_CFG")["dungeonPointIndex"].Int())); },
     .place =
         [] {
           constexpr int kFirstVisit = 68;  // the main quest that leads there
           const auto quest = Quest::GetFirstMainQuest().As<TaskInfo>();
           // The offer moves to its other place while this quest is the current one and no visit
           // was made today.
           const bool is_due =
               quest && quest->task_id == kFirstVisit && !DungeonCC::Instance->GetTotalTimes().used;
           return is_due ? QuestType::DungeonTemp : QuestType::Dungeon;
         }}};
