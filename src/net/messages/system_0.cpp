/*
 * Lays out the longer messages of system 0 on the wire. Each Io serves both directions: the same
 * calls read or write the fields, so their order and the types given to attr.Io are the format
 * itself. Where a member differs from its wire form, code under IsReading() converts it, before
 * the io call when writing and after it when reading. Fields that come early, such as entity_type,
 * decide which later ones exist, so they have to be handled first.
 */
#include "net/messages/system_0.h"

#include "core/status.h"
#include "net/entity.h"

using enum OBJ_ATTR::Key;

// The speed is scaled in messages of entering objects, but not in later changes.
static void MoveSpeed(MsgIo& io, AttrTable& attr) {
  // A wire value of 100 is kept as 90, and 90 is written as 100 again.
  constexpr double kScale = 0.9;
  UShort speed;
  // Rounded, because 0.9 has no exact binary form and the quotient may fall just beside the whole
  // number.
  if (!io.IsReading()) speed = std::round(attr[CREATURE_MOVE_SPEED] / kScale);
  io(speed);
  if (io.IsReading()) attr.Set(CREATURE_MOVE_SPEED, speed * kScale);
}

void BuffEntry::Io(MsgIo& io) {
  io(buff_id, buff_type, buff_group, buff_time, buff_name);
  // Takes buff_type along with the value, so the type has to be read before this call.
  IoObjBuffAttr(io, buff_type, buff_value);
  io(buff_cycle, buff_icon);
}

void SCVisibleObjEnter::Io(MsgIo& io) {
  io(entity_type, obj_id, all_name);
  attr.Io<UShort>(io, {ENTITY_X, ENTITY_Y});
  attr.Io<UInt>(io, {ENTITY_MODEL_ID});
  attr.Io<UChar>(io, {ENTITY_DIR});
  auto type = entity_type.As<EntityType>();
  // Any other type ends after the direction and has neither part.
  if (type == EntityType::Hero || type == EntityType::Pet || type == EntityType::ActorSlave ||
      IsMonsterByEntityType(type))
    Creature(io);
  else if (type == EntityType::Npc)
    Npc(io);
}

// Continues right behind the direction that Io has handled, and relies on entity_type being known.
void SCVisibleObjEnter::Creature(MsgIo& io) {
  auto type = entity_type.As<EntityType>();
  bool is_monster = IsMonsterByEntityType(type);
  attr.Io<Int>(io, {CREATURE_LEVEL});
  attr.Io<UInt>(
      io, {CREATURE_HP_L, CREATURE_HP_H, CREATURE_MP, CREATURE_MAX_HP_L, CREATURE_MAX_HP_H, CREATURE_MAX_MP});
  MoveSpeed(io, attr);
  attr.Io<UShort>(io, {CREATURE_ATTACK_SPEED});
  attr.Io<UInt>(io, {CREATURE_STATE, CREATURE_COLOR});
  io(monster_race, destiny, name_color);

  // Pets have a monster_type but no monster_id; heroes and actor slaves have neither.
  if (is_monster || type == EntityType::Pet) io(monster_type);
  if (is_monster) {
    io(monster_id);
    // Depends on the monster_type handled just above. For other monsters the owner isn't on the
    // wire and the members keep their values.
    if (monster_type == MONSTER_TYPE::BOSS) io(ascription, ascriptionID);
    attr.Io<Int>(io, {ACTOR_DOMINION_COST});
  }

  io(atk_type);
  attr.Io<UInt>(io, {ACTOR_WEAPON_APPEARANCE, ACTOR_WING_APPEARANCE});
  // The wire value is unsigned and uses 0 for no guild, while the member uses -1. So -1 goes out
  // as 0 and comes back as -1, and guild 25 stays 25.
  UInt guild(std::max<int64_t>(belongGuildID, 0));
  io(guild);
  if (io.IsReading()) belongGuildID = guild ? int64_t(guild) : -1;
  io.List(buff_count, buff_list);
  io.List(effect_count, effect_list);
  io(owner_obj_id, is_hide_name);
  attr.Io<UInt>(io, {ACTOR_EQUIP_WEIGHT});
  io(disAppearTime, digLastTime);
  if (io.IsReading()) digTimeGet = Status::NowTime;

  // Tests for this one type, not is_monster: another type that counts as a monster goes without
  // these fields.
  if (type == EntityType::Monster) {
    io(dropShowLock);
    io.List<UShort>(dropShow);
    attr.Io<UChar>(io, {ACTOR_CAMP});
  }
  attr.Io<UShort>(io, {ACTOR_MONSTER_COST_ITEM});
  attr.Io<Char>(io, {ACTOR_MONSTER_COST_COUNT});
  io(boss_id);
}

void SCVisibleObjEnter::Npc(MsgIo& io) {
  io(npc_id, npc_type, task_state, is_special_model);
  // Only a special model has a sex and appearances, and for the rest the message ends here.
  if (is_special_model != 1) return;
  attr.Io<UChar>(io, {ACTOR_SEX});
  // The weapon and wing keys are Int here but UInt in Creature: the type belongs to the message,
  // not to the key.
  attr.Io<Int>(io, {ACTOR_WEAPON_APPEARANCE, ACTOR_WING_APPEARANCE, ACTOR_GUAJI_STATE});
}

void SCCreateMainRole::Io(MsgIo& io) {
  // Holds a place on the wire that has no member. Without it everything behind would be read two
  // bytes too early.
  UShort ignored;
  io(obj_id, ignored);
  // Goes through all keys in the order of their numbers, so a key that is added, removed or moved
  // shifts the rest of the message.
  for (int key = 0; key < OBJ_ATTR::MAX; ++key) attr.IoByReadType(io, key);
  io(all_name, ip_str, create_time, primary_server_id);
}

void SCVisibleObjEnterRole::Io(MsgIo& io) {
  io(obj_id, all_name, is_transport);
  attr.Io<UShort>(io, {ENTITY_X, ENTITY_Y});
  attr.Io<Int>(io, {ENTITY_MODEL_ID});
  attr.Io<UInt>(io, {CREATURE_HP_L, CREATURE_HP_H, CREATURE_MP, CREATURE_MAX_HP_L, CREATURE_MAX_HP_H,
                     CREATURE_MAX_MP, ACTOR_INNER, ACTOR_MAX_INNER});
  MoveSpeed(io, attr);
  attr.Io<UChar>(io, {ACTOR_SEX, ACTOR_PROF});
  // The level is a UShort here but an Int in SCVisibleObjEnter::Creature.
  attr.Io<UShort>(io, {CREATURE_LEVEL});
  attr.Io<UInt>(io, {ACTOR_CIRCLE, ACTOR_FENGSHEN_LEVEL, ACTOR_PK_VALUE});
  attr.Io<Int>(io,
               {ACTOR_WEAPON_APPEARANCE, ACTOR_MOUNT_APPEARANCE, ACTOR_WING_APPEARANCE, ACTOR_GUAJI_STATE});
  attr.Io<UInt>(io, {ACTOR_FOOT_APPEARANCE});
  attr.Io<Int>(io, {ACTOR_SOCIAL_MASK});
  attr.Io<UShort>(io, {ENTITY_AVATAR_ID, CREATURE_ATTACK_SPEED});
  attr.Io<UChar>(io, {ENTITY_DIR});
  attr.Io<UInt>(io, {CREATURE_STATE});
  attr.Io<Int>(io, {ACTOR_VIP_GRADE, ACTOR_TEAM_ID, ACTOR_GUILD_ID});
  attr.Io<UChar>(io, {ACTOR_CAMP});
  attr.Io<UInt>(io, {ACTOR_CURTITLE, ACTOR_CURRENT_HEAD_TITLE, ACTOR_WARPATH_ID});
  io(name_color);
  attr.Io<UInt>(io, {CREATURE_COLOR, ACTOR_BATTLE_POWER});
  io(name_color_state);
  io.List(effect_count, effect_list);
  attr.Io<UInt>(io, {ACTOR_BOSS_BELONG_TIME});
  io(relationShip);
  attr.Io<UInt>(io, {ENTITY_ID});
  attr.Io<Char>(io, {ACTOR_INNER_SHIELD});
  attr.Io<UInt>(io, {ACTOR_GUILD_FLAG, ACTOR_FLAME_RING_LEVEL});
  attr.Io<UChar>(io, {ACTOR_YUANSHEN});
  attr.Io<UShort>(io, {ACTOR_GUILD_WAR_KUANG});
  attr.Io<UChar>(io, {ACTOR_ESCORT_CAMP_ROLE});
  attr.Io<UShort>(io, {ACTOR_MONSTER_ID});
  attr.Io<UChar>(io, {ACTOR_ZHENFA_APPEARANCE, ACTOR_HAS_START_TITLE, ACTOR_SKILL_EXT_ONE});
  attr.Io<UShort>(io, {ACTOR_SPECIAL_BUFF_TYPE});
  attr.Io<UInt>(io, {ACTOR_BLUE_INFO});
  attr.Io<Char>(io, {ACTOR_NOBILITY_LEVEL});
  attr.Io<UChar>(io, {ACTOR_HOOP_APPEARANCE});
}

void SCChangeScene::Io(MsgIo& io) {
  constexpr int kQuestDungeon = 22;  // counts as no dungeon
  io(scene_name, map_name, scene_id, pos_x, pos_y, fb_id, scene_type);
  // Changes only what is read, so a dungeon of 22 is written as it stands.
  if (io.IsReading() && fb_id == kQuestDungeon) fb_id = 0;
}

void SCAreaAttr::Io(MsgIo& io) {
  std::vector<UInt> words;
  if (!io.IsReading())
    for (int number : attr_t) {
      // Rounds up to whole words: number 32 needs one, 33 needs two. Numbers have to be 1 or more,
      // as 0 has no bit.
      words.resize(std::max<size_t>(words.size(), (number + 31) / 32));
      // Number 33 becomes bit 0 of word 1.
      words[(number - 1) / 32].wire |= 1u << (number - 1) % 32;
    }
  io(area_name);
  io.List<UChar>(words);
  if (!io.IsReading()) return;
  // Drops what an earlier reading left, since the loop below only inserts.
  attr_t.clear();
  for (size_t i = 0; i < words.size() * 32; ++i)
    if (words[i / 32].wire >> i % 32 & 1) attr_t.insert(int(i + 1));
}

void SCMainRoleSpecialAttrChange::Io(MsgIo& io) {
  attr_other_list.Io<Int>(io, {ACTOR_WARRIOR_SUPPRESS, ACTOR_WARRIOR_RESIST, ACTOR_MAGICIAN_SUPPRESS,
                               ACTOR_MAGICIAN_RESIST, ACTOR_WIZARD_SUPPRESS, ACTOR_WIZARD_RESIST});
}
