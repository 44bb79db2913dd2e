/*
 * Reads or writes the look, equipment and attributes of another role, and the strengthening levels
 * of the main role. Both messages leave out numbers that follow from position, and these are
 * filled in after reading.
 */
#include "net/messages/system_7.h"

using enum OBJ_ATTR::Key;

void SCOtherRoleEquipList::Role::Io(MsgIo& io) {
  Int ignored;
  io(name);
  attr.Io<UChar>(io, {ACTOR_PROF, ACTOR_CIRCLE});
  // The template argument is the type in the message, and the order of the calls is its layout.
  // That is why the level stands between two UChar groups; merging those would shift everything
  // after them.
  attr.Io<UShort>(io, {CREATURE_LEVEL});
  attr.Io<UChar>(io, {ACTOR_SEX});
  io(guild_name);
  attr.Io<UInt>(io, {ACTOR_BATTLE_POWER, ENTITY_MODEL_ID, ACTOR_WEAPON_APPEARANCE, ACTOR_MOUNT_APPEARANCE,
                     ACTOR_WING_APPEARANCE, ACTOR_FOOT_APPEARANCE});
  io.List(equip_count, equip_list);
  // An item's index is its position in the list, from 0. It is set here after reading.
  if (io.IsReading())
    for (size_t i = 0; i < equip_list.size(); ++i) equip_list[i]->index = int(i);
  io.List(equip_slots_count, equip_slots);
  attr.Io<UInt>(io, {ACTOR_SOCIAL_MASK});
  attr.Io<Int>(io, {ACTOR_VIP_GRADE, ACTOR_REAL_LEVEL});
  attr.Io<UInt>(io, {ACTOR_WARPATH_ID, ACTOR_INNER_VALUE});
  attr.IoBaseAttr(io);
  attr.Io<UInt>(
      io, {CREATURE_HP_L, CREATURE_HP_H, CREATURE_MAX_HP_L, CREATURE_MAX_HP_H, CREATURE_MP, CREATURE_MAX_MP,
           CREATURE_HIT_RATE, CREATURE_DOGE_RATE, CREATURE_LUCK, CREATURE_CURSE, ACTOR_RUNEESSENCE,
           ACTOR_PK_VALUE, ACTOR_BAN_CHAT_TIME, ACTOR_CIRCLE_SOUL, ACTOR_INNER, ACTOR_MAX_INNER});
  attr.Io<Int>(io, {ACTOR_RIDE_LEVEL, ACTOR_SWING_EXP});
  // Holds the place of a number that nothing here uses. Without it the attributes below would be
  // read from the wrong position.
  io(ignored);
  attr.Io<UInt>(io, {ACTOR_CRITRATE, ACTOR_RESISTANCECRIT, ACTOR_RESISTANCECRITRATE, ACTOR_BOSSCRITRATE,
                     ACTOR_BATTACKBOSSCRITVALUE});
  attr.IoByReadType(io, ACTOR_DIERRFRESHCD);
}

void SCEquipstrengthenInfo::Io(MsgIo& io) {
  std::vector<UShort> levels;
  // Only the levels are sent, so the list must be in the order of the slots and without gaps.
  for (const EquipStrengthen& equip : strengthen_list) levels.push_back(equip.strengthen_level);
  io.List(strengthen_count, levels);
  if (!io.IsReading()) return;
  // Needed for the numbering below, which goes by the current length of the list.
  strengthen_list.Clear();
  // The slot is the length before the push plus one: levels 4, 0, 7 become slots 1, 2, 3.
  for (UShort level : levels) strengthen_list.Push({UChar(strengthen_list.Count() + 1), level});
}
