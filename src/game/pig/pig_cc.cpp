#include "game/pig/pig_cc.h"

#include "game/dungeon/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/vip/api.h"
#include "ui/handlers.h"

void PigCC::Init() {
  BaseProtocol::Init();
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this](int, SceneType, int fuben_id) {
    if (GetIsPigFb(fuben_id)) return void(pigExp = lostExp = bo = 0);
    for (const char* view : {"PigCopyCall", "PigResult"}) CloseViewByDef(view);
  });
}

void PigCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Misc2;
  RegisterProtocol(33, ON(OnInfo));
  RegisterProtocol(35, ON(OnRun));
  RegisterProtocol(36, [](MsgReader&) {});  // a call was heard
}

void PigCC::OnInfo(MsgReader& in) {
  pigTimes = in.Char();
  const bool opens = in.Char() == 1;
  isQuestEnd = in.UChar() == 1;
  const bool may = GetIsQuestState() || RoleData::Instance->GetRoleLevel() >= GetCfg()["minLevel"].Int();
  if (opens)
    may ? void(OpenViewByDef("Pig")) : FloatingTopRightText(GameCondMgr::Instance->GetTip("CondId133"));
  Fire(Quest::EventUpdate);
}

void PigCC::OnRun(MsgReader& in) {
  pigExp = in.UInt();
  lostExp = in.UInt();
  const int state = in.Char();
  bo = in.Char();
  if (state == 1) OpenViewByDef("PigResult");
  if (state == 2) CloseViewByDef("PigResult");
  DispatchEvent(EventPigExp);
}

bool PigCC::GetIsQuestState() { return VipApi::HasOpenQuest(VipQuest::Pig); }

bool PigCC::CanShowQuest() const {
  return RoleData::Instance->GetRoleLevel() >= GetCfg()["minLevel"].Int() && pigTimes > 0;
}

PigCC::Grade PigCC::GetLayerCfg() {
  const int level = RoleData::Instance->GetRoleLevel();
  const Value grades = GetCfg()["allGrade"];
  int number = 0;
  for (const Value& grade : grades) {
    ++number;
    if (level >= grade["levelList"][1].Int() && level <= grade["levelList"][2].Int())
      return {number, grade, grades[number + 1]};
  }
  return {0, grades[1], grades[1]};
}

static const QuestWay way{"isPig", [](const Value&, const Value& ways) {
                            const PigCC* cc = PigCC::Instance.get();
                            return cc && !(cc->isQuestEnd && ways["isPig"]) && cc->pigTimes > 0;
                          }};

class PigCtrl : public HandlersCtrl<PigCtrl, PigCC> {
  SINGLETON(PigCtrl)
};

static const FubenPanel run{&PigCC::GetIsPigFb, "PigCopyExp"}, thunder{&PigCC::GetIsPigFb, "PigCopyCall"};

static const QuestOffer pigs{
    {.type = QuestType::Pig,
     .can_show = [] { return PigCC::Instance && PigCC::Instance->CanShowQuest(); },
     .title = [] { return L("Task.Offer", {L("Pig.Name")}); },
     .target = [] { return L("Pig.QuestLeft", {PigCC::Instance->pigTimes}); },
     .go = [] { GlobalFunc::TransferTo(int(Cfg("CLIENT_GAME_GLOBAL_CFG")["pigPointIndex"].Int())); }}};
