/*
 * Holds the role's tier, its trial and the claimed awards, all set by three messages of the
 * server. Results and full news end in `OnChange`, which wakes the page, reminders and quests; a
 * trial tells fewer listeners and may change the role's badge. Other features read the state
 * through the ports, and a quest offer leads to the next tier.
 */
#include "game/nobility/nobility_cc.h"

#include "core/set_first.h"
#include "game/ad/api.h"
#include "game/nobility/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"

using enum OBJ_ATTR::Key;

void NobilityCC::RegisterAllProtocols() {
  RegisterProtocol(NobilityCmd::kResult, ON(OnResult));
  RegisterProtocol(NobilityCmd::kInfo, ON(OnInfo));
  RegisterProtocol(NobilityCmd::kTrial, ON(OnTrial));
}

void NobilityCC::OnResult(int kind, int tier) {
  if (kind == NobilityCmd::Claim) list_.Set(tier, 1);
  if (kind == NobilityCmd::Buy) {
    // Set before the flush, because the page then selects the tier after it: once 3 is bought, it
    // moves on to 4.
    lv_ = tier;
    FlushOpenByDef("Nobility#Baron", 0, "bought");
  }
  OnChange();
}

void NobilityCC::OnInfo(const List<int>& claimed) {
  // The list has one entry for each tier owned, so its length is the tier: 1, 1, 0 means tier 3
  // with its last award unclaimed.
  lv_ = int(claimed.Count());
  SetFirst(list_, claimed);
  OnChange();
}

void NobilityCC::OnChange() {
  Fire(Nobility::EventLevel);
  FlushOpenByDef("Nobility#Baron", 0, "update");
  DoRemindDelayTime("NobilityRemind");
  DoRemindDelayTime("GodEquipPrivilege");
  Fire(Quest::EventUpdate);
  DoRemindDelayTime("PetGift");
  // Nothing is left to buy.
  if (IsTop()) Ad::CloseAdByType(Ad::Type38);
}

// During a trial a role without a tier wears the badge of the first one.
void NobilityCC::OnTrial(int64_t seconds) {
  // The old value tells a trial that has just ended from one that never ran.
  const int had = std::exchange(tempLv_, seconds ? 1 : 0);
  Fire(Nobility::EventLevel);
  DoRemindDelayTime("GodEquipPrivilege");
  if (had && !tempLv_ && lv_ == 0) OpenViewByDef("PrivilegeExpireView");
  // A bought tier has its own badge, which a trial must not replace.
  if (lv_ != 0) return;
  if (SceneApi::SetMainRoleAttr(ACTOR_NOBILITY_LEVEL, tempLv_))
    RoleData::Instance->OnChangeAttr(ACTOR_NOBILITY_LEVEL, tempLv_, had);
  else  // the scene is still loading, such as after a restart
    RoleData::Instance->SetAttr(ACTOR_NOBILITY_LEVEL, tempLv_);
}

// Goes by the bought tier, so a trial adds nothing. Other kinds give 0.
int NobilityCC::GetCurrRight(int kind) const {
  const Value row = GetCurrentCfg();
  return int(kind == 1   ? row["PrivilegeBossvipAddTimes"].Int()
             : kind == 2 ? row["PrivilegeBossmvAddTimes"].Int()
                         : 0);
}

// The role's level may equal its bound, while the tier has to be below its own.
bool NobilityCC::CanShowQuest() const {
  const Value quest = Cfg("CLIENT_GAME_GLOBAL_CFG")["nobility_quest"];
  return RoleData::Instance->GetRoleLevel() >= quest["openLv"].Int() && lv_ < quest["maxNobilityLv"].Int();
}

Value NobilityCC::GetQuestCfg() const {
  for (const Value& quest : Cfg("CLIENT_GAME_GLOBAL_CFG")["nobility_quest"]["list"])
    if (quest["nobilityLv"].Int() == lv_) return quest;
  return {};
}

PROVIDE(Nobility::GetLevel, NobilityCC::GetLevel);
PROVIDE(Nobility::GetLevelCheckTemp, NobilityCC::GetLevelCheckTemp);
PROVIDE(Nobility::GetMaxLevel, NobilityCC::GetMaxLevel);
PROVIDE(Nobility::GetCfg, NobilityCC::GetCfg);
PROVIDE(Nobility::GetBaronName, NobilityCC::GetBaronName);
PROVIDE(Nobility::GetCurrRight, NobilityCC::GetCurrRight);
PROVIDE(Nobility::CanActivAutoRecycle, NobilityCC::CanActivAutoRecycle);

// Only `can_show` checks that the instance exists, so it has to hold before the other functions
// run.
static const QuestOffer promotion{
    {.type = QuestType::Nobility,
     .can_show = [] { return NobilityCC::Instance && NobilityCC::Instance->CanShowQuest(); },
     .title = [] { return L("Task.Offer", {NobilityCC::Instance->GetQuestCfg()["name"].Str()}); },
     .target = [] { return L("Task.Offers.Nobility"); },
     .go = [] { Feature::OpenViewByDef(NobilityCC::Instance->GetQuestCfg()["viewLink"].Str()); }}};
