#include "game/dragon_equip/dragon_equip_cc.h"

#include "game/dragon_equip/api.h"
#include "game/equip/api.h"
#include "game/popup/api.h"

void DragonEquipCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Rune;
  RegisterProtocol(10, [](MsgReader& in) {
    if (in.UChar() == 1) PopupApi::DelayShowSpecial("DragonReborn");
  });
  RegisterProtocol(11, [this](MsgReader& in) {
    const int slot = in.UChar(), level = in.UChar();
    line->Set(slot, level);
    line->OnChange();
    if (level) ErrorRemind(L("DragonEquip.Done"));
  });
  RegisterProtocol(12, line, [this](MsgReader& in) {
    std::array<int, SlotLine::kSlots> levels{};  // those that aren't told are 0
    for (int count = in.UChar(); count > 0; --count) {
      const size_t slot = in.UChar();
      const int level = in.UChar();
      if (slot < levels.size()) levels[slot] = level;
    }
    for (int slot = 0; slot < SlotLine::kSlots; ++slot) line->Set(slot, levels[size_t(slot)]);
  });
}

void DragonEquipCC::Init() {
  BaseProtocol::Init();
  line = New<SlotLine>(
      SlotLine::Config{.table = "NirvanaDragonEquip",
                       .send = ON(SendMix),
                       .level = &ItemDataWrapper::dragonReborn,
                       .show = [](int slot, int level) { EquipApi::Change(slot, {.dragon_reborn = level}); },
                       .refine = ON(AskSlain),
                       .page = "KillDragon#Reborn",
                       .suit = "DragonRebornSuit",
                       .remind = "DragonEquipMix",
                       .ways = {160}});
}

// Without any there is no rebirth at all; too few for the next one are told beside its price.
void DragonEquipCC::AskSlain(Upgrade& up) const {
  if (up.IsTop()) return;
  const int slain = up.from->killDragon;
  const int64_t need = Cfg("NirvanaDragonEquip")["limitLv"][up.level].Int();
  if (slain < need)
    up.lack = slain ? L("DragonEquip.Tip5", {GlobalFunc::GetChinese(int(need))}) : L("DragonEquip.Tip3");
  if (!slain) up.price = {};
}

std::string DragonEquipCC::GetPrefix(int level) { return Language("DragonEquip")["Tip1"][level].Str(); }

PROVIDE(DragonEquip::GetFlag, DragonEquipCC::GetFlag);
PROVIDE(DragonEquip::GetPrefix, DragonEquipCC::GetPrefix);
