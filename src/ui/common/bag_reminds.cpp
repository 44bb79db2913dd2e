// Which reminders a change of the bag may touch.
#include "core/game_math.h"
#include "core/process.h"
#include "game/bag/api.h"
#include "game/stone/api.h"
#include "game/tao_tie/api.h"
#include "game/zhu_long/api.h"
#include "net/common_reader.h"
#include "net/item_type.h"
#include "ui/common/common_ctrl.h"

namespace {

// Applies to the reminders chosen by the kind of a single item in CheckItem; the bands below get
// their own delays.
constexpr double kDelay = 2;  // seconds

// Checked after any change, one band half a second after the other.
const std::vector<Name> kBands[] = {
    {"AncientSeal", "AncientExchange", "RealAncientUp", "RealAncientExchange", "AthleticsEquipMix",
     "AthleticsEquipExchange", "GodWeaponUpgrade"},
    {"CelebrationSacrifice"},
    {"PalsyCompound", "ReviveCompound", "RingCanEquip", "FlameRingUp", "SpecialRingUp", "KDMixMaterial",
     "SamsaraDress", "SamsaraEquipUp", "GoldenEquipMix", "HolyBirdUp"},
    {"EquipFuse", "KillDragonMix", "AncientPsychic", "AncientQuench", "AncientRock", "HolyTurtleZhuLing",
     "AncientHolyGod", "QiTianGod", "AoBingGod", "TianMoUp", "XSFLzbdh", "RingWraithEvilUp",
     "RingWraithHolyUp"},
};
// An index into kBands. ZhuLong is checked by its own call instead of a name in the lists, and
// shares the delay drawn for this band, so inserting a band before it shifts the index.
constexpr size_t kZhuLongBand = 2;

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

// Each band draws one delay that all its reminders share. Band 2, for example, starts at 2 / 2 = 1
// second plus up to half a second at random. The cast to double matters: integer division would
// put bands 0 and 1 into the same half second.
void CommonCtrl::CheckBagReminds() {
  for (size_t band = 0; band < std::size(kBands); ++band) {
    double delay = double(band) / 2 + GameMath::Rand(0, 500) / 1000.;
    for (Name remind : kBands[band]) DoRemindDelayTime(remind, delay, true);
    if (band == kZhuLongBand) ZhuLong::DoCheckRemind(0, delay, true);
  }
}

// The lookups by type and id and the TaoTie check apply to any item. The kinds after them exclude
// each other: an item that counts as stuff is not tested as a stone or a method.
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
}
