/*
 * Checks the role's HP at intervals once loading has completed, and reacts by the options and
 * thresholds in SettingData. A check tries the scrolls first and the potion after them; a potion
 * missing from the bag leads on to the shop. The choice of loot is separate from this loop and
 * shares just the settings with it.
 */
#include "game/setting/setting_protect_ctrl.h"

#include "core/runner.h"
#include "game/bag/api.h"
#include "game/guild_war/api.h"
#include "game/scene/api.h"
#include "game/shop/api.h"
#include "net/entity.h"

MODULE(SettingProtectCtrl);

using enum GUAJI_SETTING_TYPE;

constexpr double kCheckInterval = 1.6, kTipInterval = 5;  // seconds

void SettingProtectCtrl::Init() {
  BaseController::Init();
  Bind(LoginEventType::LOADING_COMPLETED,
       [this] { Runner::Instance->AddRunObj(this, 8, "SettingProtectCtrl"); });
}

void SettingProtectCtrl::Update(double now, double) {
  // A dead role doesn't move the time of the next check, so the first one after a revival isn't
  // delayed.
  if (now < check_time_ || RoleData::Instance->GetHp() <= 0) return;
  check_time_ = now + kCheckInterval;
  CheckHpMpSetting();
}

void SettingProtectCtrl::CheckHpMpSetting() {
  const SettingData& data = *SettingData::Instance;
  const double percent = 100.0 * double(RoleData::Instance->GetHp()) / double(RoleData::Instance->GetMaxHp());
  const auto supply = data.GetBytes(HOT_KEY::SUPPLY);
  // Strictly below: with a threshold of 60, a role at 60% uses nothing and one at 59% does.
  auto is_needed = [&](GUAJI_SETTING_TYPE option, int below) {
    return data.GetOneGuajiSetting(option) && percent < below;
  };
  if (!SceneApi::IsSafe() && SceneApi::GetSceneType() != SceneType::Activity) {
    // Both scroll options compare HP, MP_AUTO included. They don't exclude each other or the
    // potion: at 59% with the default thresholds and the three options on, one check uses two
    // scrolls and a potion.
    if (is_needed(MP_AUTO, supply[SettingData::MpPercent])) Use(SettingApi::DELIVERY_T[1], "Setting.Tip3");
    if (is_needed(HP_AUTO_RUN, supply[SettingData::RunPercent]))
      Use(SettingApi::DELIVERY_T[0], "Setting.Tip2");
  }
  if (!is_needed(HP_AUTO, supply[SettingData::HpPercent])) return;
  if (!Use(data.GetDrug(), "Setting.Tip1")) CheckDrugBuySetting(data.GetDrug());
}

bool SettingProtectCtrl::Use(int item_id, const char* missing) {
  // True means that the item was there and its use was requested, not that it worked.
  if (BagApi::GetItemNumInBagById(item_id) > 0) return BagApi::UseItem(item_id), true;
  if (NOW_TIME >= showTipTime_) {
    // The items share this time, so a tip for one holds back the tips for the others for 5
    // seconds.
    showTipTime_ = NOW_TIME + kTipInterval;
    FloatingTopRightText(L(missing, {ItemData::GetItemName(item_id)}));
  }
  return false;
}

// Buys only for coins and gold, as the player isn't asked before.
void SettingProtectCtrl::CheckDrugBuySetting(int drug) {
  if (!SettingData::Instance->GetOneGuajiSetting(SPECIFIC_DRUG_AUTO_BUY)) return;
  if (BagApi::GetEmptyNum.HasAnswer() && BagApi::GetEmptyNum() <= 0) return;
  using namespace tagAwardType;
  for (int money : {qatBindCoin, qatBindGold, qatCoin, qatGold}) {
    const Value goods = ShopApi::GetGoodsByItem(drug, money);
    // Lists count from 1. Having exactly the price is enough; otherwise the next kind of money is
    // tried.
    if (!goods || goods["price"][1]["count"].Int() > RoleData::Instance->GetManMoneyByAwardType(money))
      continue;
    // Buys a single potion; the next check uses it, or tries to buy again.
    return ShopApi::BuyItemFromStore(goods["id"].Int(), 1);
  }
}

PROVIDE(SettingApi::CheckPickFallItemSetting, SettingProtectCtrl::CheckPickFallItemSetting);
bool SettingProtectCtrl::CheckPickFallItemSetting(int item_id, int item_type, int level, int free_cells) {
  const SettingData& data = *SettingData::Instance;
  switch (item_id) {  // drops that need no cell
    case 0: return data.GetOneGuajiSetting(AUTO_PICKUP_YB);
    case 65534: return data.GetOneGuajiSetting(AUTO_PICKUP_COIN);
    case 65535: return data.GetOneGuajiSetting(AUTO_PICKUP_ZS);
    case 65520:
    case 65521:
    case 65522: return GuildWar::CheckCanCollectKuang();
  }
  const bool is_equip = item_type && ItemData::GetIsEquipType(item_type);  // tokens of events have no type
  const GUAJI_SETTING_TYPE option = ItemData::GetIsPotion(item_type)  ? AUTO_PICKUP_DRUG
                                    : ItemData::GetIsStuff(item_type) ? AUTO_PICKUP_STUFF
                                    : is_equip                        ? AUTO_PICKUP_EQUIP
                                                                      : AUTO_PICKUP_OTHER;
  // The level counts for equipment alone. With place 2 chosen, pieces of level 4 stay on the
  // ground and those of level 5 are taken.
  return free_cells > 0 && data.GetOneGuajiSetting(option) && (!is_equip || level >= data.GetPickLevel());
}
