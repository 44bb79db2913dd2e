/*
 * Takes in the levels of rebirth on the client and passes them to the line of slots. Init sets
 * that line up with the callbacks that send a raise and add the condition of slain dragons. Here
 * levels are set only from the server's messages, not when a raise is sent.
 */
#include "game/dragon_equip/dragon_equip_cc.h"

#include "game/dragon_equip/api.h"
#include "game/dragon_equip/types.h"
#include "game/equip/api.h"
#include "game/popup/api.h"

void DragonEquipCC::RegisterAllProtocols() {
  RegisterProtocol(DragonEquipCmd::kOpened, [](bool is_new) {
    if (is_new) PopupApi::DelayShowSpecial("DragonReborn");
  });
  RegisterProtocol(DragonEquipCmd::kOne, [this](const DragonEquipCmd::Slot& told) {
    // This handler isn't registered with the line, so it reports the change itself. A level of 0
    // is stored without the message of success.
    line->Set(told.slot, told.level);
    line->OnChange();
    if (told.level) ErrorRemind(L("DragonEquip.Done"));
  });
  RegisterProtocol(DragonEquipCmd::kAll, line, [this](const List<DragonEquipCmd::Slot>& all) {
    std::array<int, SlotLine::kSlots> levels{};  // slots that the message leaves out are at 0
    // The slot comes as a plain byte and indexes the array, so higher ones are dropped.
    for (const auto& [slot, level] : all)
      if (slot < SlotLine::kSlots) levels[size_t(slot)] = level;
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
                       .remind = "DragonEquipMix"});
}

// Slots that have slain too few dragons can't be raised. Without any, not even the price is shown.
void DragonEquipCC::AskSlain(Upgrade& up) const {
  if (up.IsTop()) return;
  const int slain = up.from->killDragon;
  // With 3 slain and 5 needed, the tip names 5; with none slain, the other tip is used and the
  // price goes too. up.slot counts from 1, the line from 0.
  const int64_t need = line->GetLevelCfg(up.slot - 1, up.level)["limitLv"].Int();
  if (slain < need)
    up.lack = slain ? L("DragonEquip.Tip5", {GlobalFunc::GetChinese(int(need))}) : L("DragonEquip.Tip3");
  if (!slain) up.price = {};
}

std::string DragonEquipCC::GetPrefix(int level) { return Language("DragonEquip")["Tip1"][level].Str(); }

PROVIDE(DragonEquip::GetFlag, DragonEquipCC::GetFlag);
PROVIDE(DragonEquip::GetPrefix, DragonEquipCC::GetPrefix);
