/*
 * Keeps what is known about the current death and opens the window that fits the scene. The role's
 * death and the server's notice each open it, and only the notice brings the killer, the advice
 * and the end times. A window opened without it therefore shows a general text. As soon as the
 * role has health again, both windows close and the data is cleared for the next death.
 */
#include "game/fuhuo/fuhuo_ctrl.h"

#include "game/bag/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/setting/api.h"
#include "net/entity.h"
#include "ui/rich_text/rich_text_util.h"

MODULE(FuhuoCtrl);

using enum OBJ_ATTR::Key;

void FuhuoCtrl::Init() {
  BaseController::Init();
  RegisterProtocol(ON(OnDeathNotice));
  Bind(ObjectEventType::MAIN_ROLE_DEAD, ON(Open));
  Bind(ObjectEventType::MAIN_ROLE_USE_SKILL, [this] { last_blow_ = Status::NowTime; });
  OnRoleAttr({CREATURE_HP_L, CREATURE_HP_H}, ON(OnMainRoleHpChange));
}

void FuhuoCtrl::OnDeathNotice(SCDeathNotice& msg) {
  has_notice_ = true;
  killer_name_ = msg.killer;
  // Must follow the killer's name, which ChooseAdvice reads.
  advice_ = ChooseAdvice();
  free_end_ = Status::NowTime + msg.free_time;
  lock_end_ = Status::NowTime + msg.lock_time;
  Open();
}

void FuhuoCtrl::Open() {
  const bool only_home = SceneApi::GetSceneType() == SceneType::LunHuiTower ||
                         SceneApi::GetSceneId() == GlobalTable("TongTianShanCfg")["nSceneId"].Int(-1);
  // Closes the other window first, so that the two never stand side by side.
  CloseViewByDef(only_home ? "Fuhuo" : "FuhuoMD");
  OpenFlushByDef(only_home ? "FuhuoMD" : "Fuhuo");
}

void FuhuoCtrl::OnMainRoleHpChange() {
  if (RoleData::Instance->GetHp() <= 0) return;
  CloseViewByDef("Fuhuo");
  CloseViewByDef("FuhuoMD");
  has_notice_ = false;
  killer_name_ = advice_ = "";
  free_end_ = lock_end_ = 0;
}

// Rounds up after taking off the delay: a tick at 2.02 seconds left gives ceil(1.92) = 2, where it
// would otherwise show 3.
int FuhuoCtrl::GetLeft(double end) {
  constexpr double kLate = 0.1;  // a count-down that ticks each second is never quite on time
  return int(std::ceil(std::max(end - Status::NowTime - kLate, 0.0)));
}

std::string FuhuoCtrl::GetKillerText() const {
  return killer_name_.empty() ? L("Fuhuo.Dead")
                              : L("Fuhuo.FuHuoTips", {RichTextUtil::WithoutMarks(killer_name_)});
}

static bool CanDrink() {
  const auto* items = BagApi::GetItemDataList();
  return SettingApi::GetOneGuajiSetting(GUAJI_SETTING_TYPE::HP_AUTO) &&
         std::ranges::any_of(*items, [](const ItemPtr& item) { return ItemKinds::GetIsPotion(item->type); });
}

// The first reason that fits wins: no skill for over 5 seconds, then no potion ready for use, then
// the monster's strength.
std::string FuhuoCtrl::ChooseAdvice() const {
  constexpr double kIdle = 5;
  if (killer_name_.empty()) return "";
  if (Status::NowTime - last_blow_ > kIdle) return L("Fuhuo.StoodStill");
  if (!CanDrink()) return L("Fuhuo.DidNotDrink");
  // In towers each fight has a new boss.
  const bool is_tower = IsInTable(SceneApi::GetSceneId(), Cfg("ReliveConfig")["NoImmediateBtnScene"]);
  if (Scene::Instance)
    for (const Monster* monster : Scene::Instance->GetMonsterList())
      if (monster->GetName() == killer_name_)
        return L(monster->IsBoss() && !is_tower ? "Fuhuo.BossIsHurt" : "Fuhuo.TooWeak");
  return "";  // another player
}
