#include "game/fuhuo/fuhuo_ctrl.h"

#include "game/bag/api.h"
#include "game/scene/api.h"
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
  killer_name_ = msg.killer;
  died_ = Status::NowTime;
  free_end_ = Status::NowTime + msg.free_time;
  lock_end_ = Status::NowTime + msg.lock_time;
  Open();
}

void FuhuoCtrl::Open() {
  const bool only_home = SceneApi::GetSceneType() == SceneType::LunHuiTower ||
                         SceneApi::GetSceneId() == GlobalTable("TongTianShanCfg")["nSceneId"].Int(-1);
  CloseViewByDef(only_home ? "Fuhuo" : "FuhuoMD");
  OpenFlushByDef(only_home ? "FuhuoMD" : "Fuhuo");
}

void FuhuoCtrl::OnMainRoleHpChange() {
  if (RoleData::Instance->GetHp() <= 0) return;
  CloseViewByDef("Fuhuo");
  CloseViewByDef("FuhuoMD");
  killer_name_ = "";
  free_end_ = lock_end_ = 0;
}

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

std::string FuhuoCtrl::GetAdvice() const {
  constexpr double kIdle = 5;
  if (killer_name_.empty()) return "";
  if (died_ - last_blow_ > kIdle) return L("Fuhuo.StoodStill");
  return L(CanDrink() ? "Fuhuo.TooWeak" : "Fuhuo.DidNotDrink");
}
