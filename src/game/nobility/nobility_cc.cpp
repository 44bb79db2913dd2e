#include "game/nobility/nobility_cc.h"

#include "game/nobility/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"

using enum OBJ_ATTR::Key;

void NobilityCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::VIP;
  RegisterProtocol(5, ON(OnResult));
  RegisterProtocol(6, ON(OnInfo));
  RegisterProtocol(11, ON(OnTrial));
}

void NobilityCC::OnResult(MsgReader& in) {
  const int kind = in.UChar();
  if (kind == Claim) list.Set(in.UChar(), 1);
  if (kind == Buy) lv = in.UChar();
  OnChange();
}

void NobilityCC::OnInfo(MsgReader& in) {
  lv = in.UChar();
  for (int tier = 1; tier <= lv; ++tier) list.Set(tier, in.UChar());
  OnChange();
}

void NobilityCC::OnChange() {
  FlushOpenByDef("Nobility#Baron", 0, "update");
  DoRemindDelayTime("NobilityRemind");
  DoRemindDelayTime("GodEquipPrivilege");
  Fire(Quest::EventUpdate);
  DoRemindDelayTime("PetGift");
}

// Who owns no tier wears the badge of the first one meanwhile.
void NobilityCC::OnTrial(MsgReader& in) {
  const bool had = std::exchange(tempLv, in.UInt() ? 1 : 0);
  if (had && !tempLv && lv == 0) OpenViewByDef("PrivilegeExpireView");
  if (lv == 0 && SceneApi::SetMainRoleAttr(ACTOR_NOBILITY_LEVEL, tempLv))
    RoleData::Instance->OnChangeAttr(ACTOR_NOBILITY_LEVEL, tempLv, 0);
}

int NobilityCC::GetCurrRight(int kind) const {
  const Value row = GetCurrentCfg();
  return int(kind == 1   ? row["PrivilegeBossvipAddTimes"].Int()
             : kind == 2 ? row["PrivilegeBossmvAddTimes"].Int()
                         : 0);
}

bool NobilityCC::CanShowQuest() const {
  const Value quest = Cfg("CLIENT_GAME_GLOBAL_CFG")["nobility_quest"];
  return RoleData::Instance->GetRoleLevel() >= quest["openLv"].Int() && lv < quest["maxNobilityLv"].Int();
}

Value NobilityCC::GetQuestCfg() const {
  for (const Value& quest : Cfg("CLIENT_GAME_GLOBAL_CFG")["nobility_quest"]["list"])
    if (quest["nobilityLv"].Int() == lv) return quest;
  return {};
}

PROVIDE(Nobility::GetLevel, NobilityCC::GetLevel);
PROVIDE(Nobility::GetLevelCheckTemp, NobilityCC::GetLevelCheckTemp);
PROVIDE(Nobility::GetMaxLevel, NobilityCC::GetMaxLevel);
PROVIDE(Nobility::GetCfg, NobilityCC::GetCfg);
PROVIDE(Nobility::GetBaronName, NobilityCC::GetBaronName);
PROVIDE(Nobility::GetCurrentCfg, NobilityCC::GetCurrentCfg);
PROVIDE(Nobility::GetCurrRight, NobilityCC::GetCurrRight);
PROVIDE(Nobility::CanActivAutoRecycle, NobilityCC::CanActivAutoRecycle);

static const QuestOffer promotion{
    {.type = QuestType::Nobility,
     .can_show = [] { return NobilityCC::Instance && NobilityCC::Instance->CanShowQuest(); },
     .title = [] { return L("Task.Offer", {NobilityCC::Instance->GetQuestCfg()["name"].Str()}); },
     .target = [] { return L("Task.Offers.Nobility"); },
     .go = [] { Feature::OpenViewByDef(NobilityCC::Instance->GetQuestCfg()["viewLink"].Str()); }}};
