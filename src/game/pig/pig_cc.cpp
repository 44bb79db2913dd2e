/*
 * Stores what the server tells of visits and of the current run, and opens or closes the windows
 * that belong to it. The numbers are set before the events are sent, since the panels and the
 * quest list read them from here. The gained experience is never computed on this side.
 */
#include "game/pig/pig_cc.h"

#include "game/dungeon/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/vip/api.h"
#include "ui/handlers.h"

void PigCC::Init() {
  BaseProtocol::Init();
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this](int, SceneType, int fuben_id) {
    // A new run starts from zero; on entering another scene, the button for the thunderbolt is
    // closed instead.
    if (GetIsPigFb(fuben_id)) return void(pigExp = lostExp = bo = 0);
    CloseViewByDef("PigCopyCall");
  });
}

void PigCC::RegisterAllProtocols() {
  RegisterProtocol(PigCmd::kVisits, ON(OnInfo));
  RegisterProtocol(PigCmd::kRun, ON(OnRun));
  RegisterProtocol(PigCmd::kThundered, [] {});
}

void PigCC::OnInfo(int left, bool opens, bool quest_ended) {
  pigTimes = left;
  isQuestEnd = quest_ended;
  // Visits are also told without a wish to open the window, as after entering the dungeon.
  if (opens)
    MayEnter() ? void(OpenViewByDef("Pig"))
               : FloatingTopRightText(GameCondMgr::Instance->GetTip("CondId133"));
  Fire(Quest::EventUpdate);
}

void PigCC::OnRun(int64_t gained, int64_t lost, int state, int wave) {
  pigExp = gained;
  lostExp = lost;
  bo = wave;
  // A run that is told as over once more, as after a lost link, opens the result again.
  if (state == PigCmd::Over) OpenViewByDef("PigResult");
  if (state == PigCmd::Claimed) CloseViewByDef("PigResult");
  DispatchEvent(EventPigExp);
}

bool PigCC::GetIsQuestState() { return VipApi::HasOpenQuest(VipQuest::Pig); }

bool PigCC::MayEnter() {
  return GetIsQuestState() || RoleData::Instance->GetRoleLevel() >= GetCfg()["minLevel"].Int();
}

// Stricter than MayEnter: an open VIP quest doesn't make up for a low level here.
bool PigCC::CanShowQuest() const {
  return RoleData::Instance->GetRoleLevel() >= GetCfg()["minLevel"].Int() && pigTimes > 0;
}

// Once the quest is over, only the ways marked isPig are dropped; the others still need a visit
// that is left and the right to enter.
static const QuestWay way{"isPig", [](const Value&, const Value& ways) {
                            const PigCC* cc = PigCC::Instance.get();
                            return cc && !(cc->isQuestEnd && ways["isPig"]) && cc->pigTimes > 0 &&
                                   PigCC::MayEnter();
                          }};

class PigCtrl : public HandlersCtrl<PigCtrl, PigCC> {
  SINGLETON(PigCtrl)
};
MODULE(PigCtrl);

static const FubenPanel run{&PigCC::GetIsPigFb, "PigCopyExp"}, thunder{&PigCC::GetIsPigFb, "PigCopyCall"};

static const QuestOffer pigs{
    {.type = QuestType::Pig,
     .can_show = [] { return PigCC::Instance && PigCC::Instance->CanShowQuest(); },
     .title = [] { return L("Task.Offer", {L("Pig.Name")}); },
     .target = [] { return L("Pig.QuestLeft", {PigCC::Instance->pigTimes}); },
     .go = [] { GlobalFunc::TransferTo(int(Cfg("CLIENT_GAME_GLOBAL_CFG")["pigPointIndex"].Int())); }}};
