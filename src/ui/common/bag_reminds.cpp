// Which reminders a change of the bag may touch.
#include "core/game_math.h"
#include "core/process.h"
#include "game/bag/api.h"
#include "game/fa_bao/api.h"
#include "game/stone/api.h"
#include "game/sword/api.h"
#include "game/tao_tie/api.h"
#include "game/zhu_long/api.h"
#include "net/common_reader.h"
#include "net/item_type.h"
#include "ui/common/common_ctrl.h"

namespace {

constexpr double kDelay = 2;  // seconds

// Checked after any change, one band half a second after the other.
const std::vector<Name> kBands[] = {
    {"AncientSeal", "AncientExchange", "RealAncientUp", "RealAncientExchange", "AthleticsEquipMix",
     "AthleticsEquipExchange", "GodWeaponUpgrade"},
    {"CelebrationSacrifice"},
    {"PalsyCompound", "ReviveCompound", "RingCanEquip", "FlameRingUp", "SpecialRingUp", "KDMixMaterial",
     "SamsaraDress", "SamsaraEquipUp", "GoldenEquipMix", "HolyBirdUp"},
    {"EquipFuse", "KillDragonMix", "AncientPsychic", "AncientQuench", "AncientRock", "HolyTurtleZhuLing",
     "AncientHolyGod", "QiTianGod", "AoBingGod", "TianMoUp", "XSFLzbdh", "ZZDragonMix", "ZZTigerMix",
     "ZZBirdMix", "RingWraithEvilUp", "RingWraithHolyUp"},
};
constexpr size_t kZhuLongBand = 2;

// By an item's line: dragon, tiger, rosefinch.
const Name kDressOfLine[] = {"ZZDragonDress", "ZZTigerDress", "ZZBirdDress"};
const std::vector<Name> kInscriptionsOfLine[] = {
    {"ZZInscriptionsDragon", "ZZInscriptionsDragonUp", "ZZInscriptionsDragonResolve"},
    {"ZZInscriptionsTiger", "ZZInscriptionsTigerUp", "ZZInscriptionsTigerResolve"},
    {"ZZInscriptionsRosefinch", "ZZInscriptionsRosefinchUp", "ZZInscriptionsRosefinchResolve"},
};

}  // namespace

void CommonCtrl::OnBagItemChange(const std::shared_ptr<BagApi::BagChangeNotice>& change) {
  if (IS_BAN_UI_SYSTEM || IS_ON_CROSSSERVER) return;
  CheckBagReminds();
  if (!change) return;
  for (const BagApi::BagChangeEntry& entry : change->GetChangeDataList()) {
    if (entry.data && entry.data->item_id)
      CheckItem(*entry.data);
    else if (entry.change_type == BagApi::ITEM_CHANGE_TYPE::LIST)
      Stone::CheckRemind();
  }
}

void CommonCtrl::CheckBagReminds() {
  for (size_t band = 0; band < std::size(kBands); ++band) {
    double delay = double(band) / 2 + GameMath::Rand(0, 500) / 1000.;
    for (Name remind : kBands[band]) DoRemindDelayTime(remind, delay, true);
    if (band == kZhuLongBand) ZhuLong::DoCheckRemind(0, delay, true);
  }
  DoRemindDelayTime("GodGrainMix");
}

void CommonCtrl::CheckItem(const ItemDataWrapper& item) {
  CheckItemByType(item.type);
  CheckItemByID(item.item_id);
  if (TaoTie::IsEatItemType(item.type)) DoRemindDelayTime("GFTaoTieUp", kDelay);
  if (ItemKinds::GetIsStuff(item.type))
    DoRemindDelayTime("DressTitle", kDelay);
  else if (ItemKinds::GetIsStone(item.type))
    Stone::CheckRemind();
  else if (ItemKinds::GetIsMethod(item.type))
    for (const char* remind : {"MethodBetter", "MethodLevelUp", "MethodCompound"})
      DoRemindDelayTime(remind, kDelay);

  if (int slot = Sword::IsUpItem(item.item_id))
    Sword::CheckCheck(slot, Sword::Remind::Up);
  else if (Sword::IsMixItem(item.item_id))
    Sword::CheckCheck(0, Sword::Remind::Mix);
  else
    CheckSpecialLine(item);
}

void CommonCtrl::CheckSpecialLine(const ItemDataWrapper& item) {
  if (ItemKinds::GetIsFaBaoEquip(item.type) || FaBao::CheckIsCostItem(item.item_id)) {
    FaBao::CheckAll();
  } else if (ItemKinds::GetIsZZDragon(item.type)) {
    int line = ItemApi::GetItemConfig(item.item_id)->stype;
    DoRemindDelayTime(kDressOfLine[line == 2 || line == 3 ? line - 1 : 0], kDelay);
  } else if (ItemKinds::GetIsSword(item.type)) {
    int slot = ItemApi::GetItemConfig(item.item_id)->stype;
    Sword::CheckCheck(slot, Sword::Remind::Dress);
    Sword::CheckCheck(slot, Sword::Remind::Mix);
  } else if (ItemKinds::GetIsInscriptions(item.type)) {
    int line = ItemApi::GetItemConfig(item.item_id)->fusionid;
    if (line < 1 || line > 3) return;
    for (Name remind : kInscriptionsOfLine[line - 1]) DoRemindDelayTime(remind, kDelay);
  }
}
