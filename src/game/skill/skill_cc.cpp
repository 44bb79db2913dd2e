/*
 * Carries out the server's messages about gathering, the combo and god skills, and sends the
 * requests to raise skills. One message both starts and stops gathering; the object's id is kept,
 * so that its disappearance can close the progress bar. For god skills, the server's list of
 * claims is joined with achievements measured here, and CanGetGod decides from both for the
 * reminder. SkillData has to exist before messages arrive, since handlers write to its instance.
 */
#include "game/skill/skill_cc.h"

#include "game/ancient_holy/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/mainui/api.h"
#include "game/mining/api.h"
#include "game/popup/api.h"
#include "game/samsara/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/setting/api.h"
#include "game/skill/skill_data.h"
#include "game/wing/api.h"
#include "game/yuanshen/api.h"

void SkillCC::RegisterAllProtocols() {
  RegisterProtocol(ON(OnCollect));
  RegisterProtocol(SkillCmd::kLearnsOneMore, [](bool can) { SkillData::Instance->SetIsLearnExtOne(can); });
  RegisterProtocol(SkillCmd::kGods, ON(OnGodInfo));
  RegisterProtocol(SkillCmd::kGodsOpened, ON(OnGodOpen));
  RegisterProtocol(SkillCmd::kCombinedReady, ON(OnConnectReset));
}

void SkillCC::SendLevelupSkill(int skill) {
  CSUpSkillReq request;
  request.skill_id = skill;
  request.EncodeAndSend();
}

void SkillCC::SendActiveAttr(int skill, int index) {
  CSActiveAttrReq request;
  request.skill_id = skill;
  request.index = index;
  request.EncodeAndSend();
}

void SkillCC::OnConnectReset() {
  // An end of 0 lies before NOW_TIME, which makes the strikes ready at once. Strikes that aren't
  // learnt are passed over by SetSkillCD.
  for (int skill : SkillData::GetConnectSkillSubSort()) SkillData::Instance->SetSkillCD(skill, 0);
  Fire(SettingEventType::SKILL_CONNECT_CD);
}

// --- gathering ---

static void EndCollect() {
  MainRole* role = Scene::Instance->GetMainRole();
  // Cleared before the role is looked up, so the flag doesn't stay set in a scene without one.
  SceneApi::SetCollectting(false);
  if (!role) return;
  role->DoStand();
  if (role->IsStand()) role->PlayAnimation(SceneObjState::Stand, FrameTime::Stand);  // else it mines on
}

// The time comes in milliseconds: 2500 gathers for 2.5 s, and 0 stops.
void SkillCC::OnCollect(SCCollectingPer& msg) {
  const double seconds = msg.time / 1000.0;
  MainRole* role = Scene::Instance->GetMainRole();
  if (!role) return;
  const SceneObj* target = GuajiCtrl::Instance->GetTargetObj();
  // The object is taken from the current target, as no id is read from the message. 0 stands for
  // none, and CheckCollectObj never matches it.
  collectObj_ = target ? target->GetObjId() : 0;
  SceneApi::SetCollectting(seconds > 0);
  role->SetDirNumber(msg.dir);
  const auto done = std::make_shared<Fn<void()>>(Tie(&EndCollect));
  // Outside the mining instance the common bar is enough; inside, the role also swings or stands,
  // and another bar is shown. Both get EndCollect as their callback.
  if (!Mining::inMiningFB()) return Fire(OtherEventType::MAINUI_SHOW_CD, seconds, done);
  if (seconds > 0)
    role->PlayAnimation(SceneObjState::AtkVariants[1], role->GetActionPerUnit(SceneObjState::AtkVariants[1]));
  else
    role->PlayAnimation(SceneObjState::Stand, FrameTime::Stand);
  Fire(OtherEventType::MAINUI_SHOW_MINING, seconds, done);
}

void SkillCC::CheckCollectObj(int64_t obj_id) {
  if (!obj_id || obj_id != collectObj_) return;
  // Forgotten first, so a second report of the same object does nothing. The bar is then fired
  // with no time and no callback.
  collectObj_ = 0;
  Fire(OtherEventType::MAINUI_SHOW_CD, 0, nullptr);
}

// --- god skills ---

Value SkillCC::GetGodSkillCfg() {
  for (const Value& row : Cfg("GodSkillCfg")["allskill"])
    if (row["nJob"].Int() == RoleData::Instance->GetRoleBaseProf()) return row["skillLists"];
  // Without a row for the profession the result is empty, and CheckGodRemind finds nothing to
  // claim.
  return {};
}

void SkillCC::OnGodInfo(const List<bool>& claimed) {
  godTargetInfo_ = claimed;
  FlushOpenByDef("Skill#God");
  DoRemindDelayTime("SkillGod");
}

void SkillCC::OnGodOpen(bool is_new) {
  if (is_new && GameCondMgr::Instance->GetValue("CondId407")) PopupApi::DelayShowSpecial("GodSkill");
}

bool SkillCC::CanGetGod(int index) const {
  const Value skill = GetGodSkillCfg()[index];
  // The first god skill has none before it. With 1 and 2 claimed, 3 may follow but 4 may not.
  if (!skill || GetGodInfoByIndex(index) || (index > 1 && !GetGodInfoByIndex(index - 1))) return false;
  for (const Value& target : skill["conds"])
    if (!FormatGodTarget(target).reached) return false;
  return true;
}

bool SkillCC::CheckGodRemind() const {
  const int count = int(GetGodSkillCfg().Count());
  for (int index = 1; index <= count; ++index)
    if (CanGetGod(index)) return true;
  return false;
}

namespace {

// These numbers are the types in the configuration's conditions, so they can't be renumbered here
// alone.
enum GodTarget { HolySuit = 1, Spirit, Reincarnation, WingBreak };
constexpr int kReincarnationSlots = 6;

}  // namespace

SkillCC::Target SkillCC::FormatGodTarget(const Value& target) {
  const int need = int(target["value"].Int());
  // Mostly the value is the amount to reach. For Reincarnation it is a stage, and the amount is
  // the six slots: four pieces at stage 3 show 4/6, which isn't reached.
  int have = 0, all = need;
  std::string what;
  switch (target["type"].Int()) {
    case HolySuit:
      have = AncientHoly::GetSuitLv();
      what = Format("整套战神圣装达到%d阶", {need});
      break;
    case Spirit:
      have = YuanShen::GetShowStage();
      what = "元神修炼到" + YuanShen::GetStageName(need);
      break;
    case Reincarnation:
      have = SamsaraApi::GetReachCount(need);
      all = kReincarnationSlots;
      what = Format("六件轮回装备都达到%d阶", {need});
      break;
    case WingBreak:
      have = WingApi::GetCurrBreakTimes();
      what = Format("羽翼突破%d次", {need});
      break;
  }
  // A target once got counts as full, so the same four pieces then show 6/6.
  if (target["got"]) have = std::max(have, all);  // pieces may have been taken off since
  const bool reached = have >= all;
  return {reached, Format("%s {color;%s;%d/%d}", {what, GlobalFunc::GetColorStr(reached), have, all})};
}

void SkillCC::HandlerGodTarget(int type) {
  static const std::map<int, const char*> windows = {{HolySuit, "AncientHoly#WarGod"},
                                                     {Spirit, "YuanShen#Common"},
                                                     {Reincarnation, "Samsara#Common"},
                                                     {WingBreak, "Wing#Nature"}};
  if (const auto window = windows.find(type); window != windows.end()) OpenViewByDef(window->second);
}

PROVIDE(SkillApi::CheckCollectObj, SkillCC::CheckCollectObj);
PROVIDE(SkillApi::SendLevelupSkill, SkillCC::SendLevelupSkill);
