/*
 * Keeps the client's dragon levels in one SlotLine, which the page, the suit window and the tips
 * share. SendMix only asks for a level; the line changes when the server's answer arrives. The
 * ports and the VIP quest at the end read from the same line.
 */
#include "game/kill_dragon/kill_dragon_cc.h"

#include "game/equip/api.h"
#include "game/kill_dragon/api.h"
#include "game/kill_dragon/types.h"
#include "game/vip/api.h"

void KillDragonCC::RegisterAllProtocols() {
  RegisterProtocol(KillDragonCmd::kRaised, [this](int slot, int level) {
    line->Set(slot, level);
    // Called after Set, so that whoever reacts to the change reads the new level.
    line->OnChange();
    PlayEffectOnceNew(175);
  });
  RegisterProtocol(KillDragonCmd::kAll, line, [this](const List<int>& levels) {
    int slot = 0;
    for (int level : levels) line->Set(slot++, level);
  });
}

void KillDragonCC::Init() {
  BaseProtocol::Init();
  line = New<SlotLine>(
      SlotLine::Config{.table = "KillDragonCfg",
                       .send = ON(SendMix),
                       .level = &ItemDataWrapper::killDragon,
                       .show = [](int slot, int level) { EquipApi::Change(slot, {.kill_dragon = level}); },
                       .page = "KillDragon#Mix",
                       .suit = "KillDragonSuit",
                       .remind = "KillDragonMix",
                       .way = Value::List({112})});
}

int KillDragonCC::GetMinLevelCount(int level) const {
  int count = 0;
  // Each comparison adds 1 or 0: levels 3, 1 and 2 count as two for level 2.
  for (int slot = 0; slot < SlotLine::kSlots; ++slot) count += line->GetLevel(slot) >= level;
  return count;
}

int KillDragonCC::GetDragonIcon(int item_id, int) {
  const int type = ItemData::GetItemConfig(item_id)->type;
  // The table gives an item id for the type, and that item's icon is the result.
  return ItemData::GetItemConfig(int(Cfg("KillDragonCfg")["icons"][type].Int()))->icon;
}

PROVIDE(KillDragon::GetFlag, KillDragonCC::GetFlag);
PROVIDE(KillDragon::GetDragonIcon, KillDragonCC::GetDragonIcon);
static const VipQuest vip_quest{VipQuest::DragonEquip, [](const Value& target) {
                                  return KillDragonCC::Instance->GetMinLevelCount(int(target[1].Int()));
                                }};
