#include "game/dragon_equip/dragon_equip_cc.h"

#include "core/growth.h"
#include "game/dragon_equip/api.h"
#include "game/equip/api.h"
#include "game/popup/api.h"
#include "ui/equip/mix_page.h"

static Value GetCfg() { return Cfg("NirvanaDragonEquip"); }

void DragonEquipCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Rune;
  RegisterProtocol(10, [](MsgReader& in) {
    if (in.UChar() == 1) PopupApi::DelayShowSpecial("DragonReborn");
  });
  RegisterProtocol(11, [this](MsgReader& in) {
    const int slot = in.UChar(), level = in.UChar();
    Set(slot, level);
    if (level) ErrorRemind(L("DragonEquip.Done"));
    ups->OnChange();
  });
  RegisterProtocol(12, [this](MsgReader& in) {
    for (int slot = 0; slot < kSlots; ++slot) list.Set(slot + 1, 0);
    for (int count = in.UChar(); count > 0; --count) {
      const int slot = in.UChar();
      Set(slot, in.UChar());
    }
    ups->OnChange();
  });
}

void DragonEquipCC::Init() {
  BaseProtocol::Init();
  ups = New<UpgradeLine>(
      UpgradeLine::Config{.count = kSlots,
                          .next = [this](int place) { return std::vector{GetUpgrade(place - 1)}; },
                          .send = [this](const Upgrade& up, bool) { SendMix(up.slot - 1, up.level); },
                          .views = {"KillDragon#Reborn"},
                          .remind = "DragonEquipMix"});
  Bind(EquipApi::CHANGE_ONE_EQUIP, [this] { ups->OnChange(); });
}

void DragonEquipCC::Set(int slot, int level) {
  list.Set(slot + 1, level);
  EquipApi::Change(slot, {.dragon_reborn = GetWornLevel(slot)});
}

bool DragonEquipCC::IsGood(const ItemPtr& worn) {
  return worn && ItemData::GetItemConfig(worn->item_id)->stype >= GetCfg()["minStage"].Int();
}

int DragonEquipCC::GetWornLevel(int slot) const {
  return IsGood(EquipApi::GetEquipDataBySolt(slot)) ? GetFlag(slot) : 0;
}

Value DragonEquipCC::GetMixCfg(int slot, int level) { return GrownLevel(GetCfg(), slot + 1, level); }
int DragonEquipCC::GetLimit(int level) { return int(GetCfg()["limitLv"][level].Int()); }
std::string DragonEquipCC::GetPrefix(int level) { return Language("DragonEquip")["Tip1"][level].Str(); }

// Why a slot can't even begin stands in place of the price; what its next level lacks, beside it.
Upgrade DragonEquipCC::GetUpgrade(int slot) const {
  const ItemPtr worn = EquipApi::GetEquipDataBySolt(slot);
  const int stage = int(GetCfg()["minStage"].Int());
  const bool good = IsGood(worn);
  Upgrade up = Upgrade::OfGrowth(GetCfg(), slot + 1, good ? GetFlag(slot) : 0);
  up.from = worn;
  up.to =
      good ? std::make_shared<ItemDataWrapper>(*worn) : ItemData::ToItem(EquipApi::GetExample(slot, stage));
  up.ways = {160};
  if (up.IsTop()) return up;
  up.to->dragonReborn = up.level;
  up.to->killDragon = std::max(up.to->killDragon, 1);
  if (!good || !worn->killDragon) {
    up.lack = good ? L("DragonEquip.Tip3") : L("DragonEquip.Tip4", {GlobalFunc::GetChinese(stage)});
    up.price = {};
  } else if (worn->killDragon < GetLimit(up.level)) {
    up.lack = L("DragonEquip.Tip5", {GlobalFunc::GetChinese(GetLimit(up.level))});
  }
  return up;
}

// --- suits ---

Suit DragonEquipCC::MakeSuit(const Value& cfg, bool of_other) {
  return SlotSuit(
      cfg, &ItemDataWrapper::dragonReborn,
      [](const ItemPtr& piece) { return ItemData::GetItemShowName(piece); }, of_other);
}

std::optional<Suit> DragonEquipCC::GetSuit(int slot, bool of_other) {
  const Value cfg = FindSlotSuit(GetCfg(), slot);
  return cfg ? std::optional(MakeSuit(cfg, of_other)) : std::nullopt;
}

std::vector<Suit> DragonEquipCC::GetSuits() {
  std::vector<Suit> suits;
  for (const Value& cfg : GetCfg()["suitList"]) suits.push_back(MakeSuit(cfg, false));
  return suits;
}

PROVIDE(DragonEquip::GetPrefix, DragonEquipCC::GetPrefix);
PROVIDE(DragonEquip::GetFlag, DragonEquipCC::GetWornLevel);
