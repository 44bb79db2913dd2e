// Entering the game, scene objects, movement and windows.
#pragma once
#include <set>

#include "net/common_reader.h"
#include "net/protocol.h"

// --- from the client ---

struct CSLoginRoleReq : Cs<0, 1> {
  UInt account_id, role_id;
  Int role_index;
  void Io(MsgIo& io) override { io(account_id, role_id, role_index); }
};

// Has no fields, so the command alone is the message.
struct CSHeartBeatReq : Cs<0, 2> {};

struct CSTestHeartBeatReq : Cs<0, 7> {
  LL cur_time;
  void Io(MsgIo& io) override { io(cur_time); }
};

// --- from the server ---

struct SCLoginRoleAck : Sc<0, 1> {
  UChar result;
  void Io(MsgIo& io) override { io(result); }
};

struct EffectEntry {
  UChar effect_type;
  UShort effect_id;
  UInt remain_time;  // ms; a continuous effect with 0 plays once
  void Io(MsgIo& io) { io(effect_type, effect_id, remain_time); }
};

struct BuffEntry {
  UShort buff_id;
  UChar buff_type, buff_group;
  CD buff_time;
  Str buff_name;
  // Its form on the wire depends on buff_type, which is why Io handles it apart from the other
  // fields.
  double buff_value = 0;
  UShort buff_cycle;
  UChar buff_icon;
  void Io(MsgIo& io);
};

struct DropEntry {
  UChar type;
  UShort id;
  UInt count;
  void Io(MsgIo& io) { io(type, id, count); }
};

// A creature, a gather object or an NPC comes into view. The fields behind the direction depend on
// entity_type.
struct SCVisibleObjEnter : Sc<0, 2> {
  // Read first, because it chooses between Creature and Npc for the rest.
  UChar entity_type;
  LL obj_id;
  Str all_name;  // name\owner
  AttrTable attr;

  // From here to boss_id the members are filled by Creature alone and keep their defaults for an
  // NPC.
  UChar monster_race, destiny;
  UInt name_color;
  // Set for monsters and pets only.
  UChar monster_type;
  Int monster_id;
  Str ascription;  // owner of a boss
  Int ascriptionID;
  UChar atk_type;
  int64_t belongGuildID = -1;  // -1: none
  UChar buff_count;
  std::vector<BuffEntry> buff_list;
  UChar effect_count;
  std::vector<EffectEntry> effect_list;
  LL owner_obj_id;
  UChar is_hide_name, disAppearTime, digLastTime;  // the two times in seconds from digTimeGet on
  // Not on the wire: reading takes it from Status::NowTime, as the start for the two times above.
  double digTimeGet = 0;
  bool dropShowLock = false;
  std::vector<DropEntry> dropShow;
  UShort boss_id;

  // These four are filled by Npc alone.
  Int npc_id;
  Char npc_type;
  UChar task_state, is_special_model;

  void Io(MsgIo& io) override;

 private:
  // Both work only from within Io, after the common fields.
  void Creature(MsgIo& io);
  void Npc(MsgIo& io);
};

struct SCCreateMainRole : Sc<0, 3> {
  LL obj_id;
  AttrTable attr;  // all attributes
  Str all_name;    // name\guild\camp
  Str ip_str;
  UInt create_time;
  Int primary_server_id;
  void Io(MsgIo& io) override;
};

struct SCVisibleObjEnterRole : Sc<0, 4> {
  LL obj_id;
  Str all_name;  // name\guild\camp
  UChar is_transport;
  AttrTable attr;
  UInt name_color;
  UChar name_color_state, effect_count;
  std::vector<EffectEntry> effect_list;
  Char relationShip;
  void Io(MsgIo& io) override;
};

struct SCVisibleObjLeave : Sc<0, 5, ObjId> {};

// The body that three messages share. Each entry is an attribute of its own, so only what changed
// has to be sent.
struct AttrChanges {
  UChar attr_count;
  std::vector<ObjAttr> attr_list;
  void Io(MsgIo& io) { io.List(attr_count, attr_list); }
};
// Names no object, as the change is always the main role's.
struct SCMainRoleAttrChange : Sc<0, 7, AttrChanges> {};
// Joins two ready parts, the object's id and the changes, and so needs no Io of its own.
struct SCXiaShuAttrChange : Sc<0, 43, ObjId, AttrChanges> {};
struct SCEntityAttrChange : Sc<0, 6, AttrChanges> {
  LL obj_id;
  UInt role_id;
  void Io(MsgIo& io) override {
    // The two ids stand before the list, so they have to be handled before the call to the base.
    io(obj_id, role_id);
    AttrChanges::Io(io);
  }
};

struct SCRestPos : Sc<0, 8> {
  UShort pos_x, pos_y;
  void Io(MsgIo& io) override { io(pos_x, pos_y); }
};

// Walking and running have the same fields, and only the command tells them apart.
struct ObjStep {
  LL obj_id;
  // move_speed passes as it is, without the factor 0.9 that messages of entering objects apply.
  UShort pos_x, pos_y, move_speed;
  void Io(MsgIo& io) { io(obj_id, pos_x, pos_y, move_speed); }
};
struct SCObjMove : Sc<0, 9, ObjStep> {};
struct SCObjRun : Sc<0, 15, ObjStep> {};

struct ObjPushed : ObjStep {
  UChar frame;
  void Io(MsgIo& io) {
    // This Io hides the one of ObjStep, so it has to call it. Otherwise the step's fields would be
    // missing and frame would be read from the first byte of obj_id.
    ObjStep::Io(io);
    io(frame);
  }
};
struct SCObjMoveForward : Sc<0, 54, ObjPushed> {};
struct SCObjMoveBack : Sc<0, 55, ObjPushed> {};

struct SCHeartBeatAck : Sc<0, 10> {
  LL server_time;  // seconds since 1970
  void Io(MsgIo& io) override { io(server_time); }
};

struct SCNpcTalkAck : Sc<0, 11> {
  UChar is_open;
  LL obj_id;
  UChar dialog_type;
  StrLines talk_str;
  void Io(MsgIo& io) override {
    io(is_open, obj_id, dialog_type);
    // The text is on the wire only while the dialog is open. When it closes, talk_str isn't
    // touched.
    if (is_open) io(talk_str);
  }
};

struct SCOpenView : Sc<0, 12> {
  UShort view_type, is_close;
  Str param_str;
  void Io(MsgIo& io) override { io(view_type, is_close, param_str); }
};

struct SCChangeScene : Sc<0, 13> {
  Str scene_name, map_name;
  UShort scene_id, pos_x, pos_y;
  // After reading, fb_id is 0 for the quest dungeon too, so it can't tell that one from no
  // dungeon.
  UChar fb_id, scene_type;
  void Io(MsgIo& io) override;
};

// Shared by three messages that put an object on a tile with a direction.
struct ObjPlace {
  LL obj_id;
  UShort pos_x, pos_y;
  UChar dir;
  void Io(MsgIo& io) { io(obj_id, pos_x, pos_y, dir); }
};
struct SCTransmitRole : Sc<0, 14, ObjPlace> {};
struct SCMomentMove : Sc<0, 27, ObjPlace> {};
struct SCRoleGatherMonster : Sc<0, 36, ObjPlace> {};

struct SCEnemyGuildList : Sc<0, 21> {
  Int guild_id_count;
  std::vector<Int> guild_id_list;
  void Io(MsgIo& io) override { io.List(guild_id_count, guild_id_list); }
};

struct SCChangeRoleNameColor : Sc<0, 37> {
  LL obj_id;
  UInt name_color;
  // The same pair of color and state as in SCVisibleObjEnterRole, for a role that is in view
  // already.
  UChar name_color_state;
  void Io(MsgIo& io) override { io(obj_id, name_color, name_color_state); }
};

struct SCChangeName : Sc<0, 40> {
  LL obj_id;
  Str name;
  void Io(MsgIo& io) override { io(obj_id, name); }
};

struct SCAreaAttr : Sc<0, 41> {
  Str area_name;
  // A single word with the value 5, bits 0 and 2, gives the numbers 1 and 3.
  std::set<int> attr_t;  // numbers from 1, one for each bit
  void Io(MsgIo& io) override;
};

struct SCXiaShuPosChange : Sc<0, 44> {
  LL obj_id;
  UShort pos_x, pos_y;
  Int scene_id;
  void Io(MsgIo& io) override { io(obj_id, pos_x, pos_y, scene_id); }
};

struct SCTransmitBegin : Sc<0, 51> {
  Int target_server_id;
  Str ip_str;
  Int port;
  void Io(MsgIo& io) override { io(target_server_id, ip_str, port); }
};

struct SCCrossServerState : Sc<0, 52> {
  UChar state;
  void Io(MsgIo& io) override { io(state); }
};

struct SCSpecialEntity : Sc<0, 53> {
  // The type can be had by shifting right by 32 bits, so the message has no entity_type field.
  LL obj_id;  // its upper half is the entity type
  UShort model_id, pos_x, pos_y;
  Str name;
  void Io(MsgIo& io) override { io(obj_id, model_id, pos_x, pos_y, name); }
};

// Brings the two owner fields that SCVisibleObjEnter has for a boss, when they change later.
struct SCBossAscriptionChange : Sc<0, 68> {
  LL obj_id;
  Str ascription;
  Int ascriptionID;
  void Io(MsgIo& io) override { io(obj_id, ascription, ascriptionID); }
};

struct SCDisconnectServerNotice : Sc<0, 69> {
  UChar reason;
  void Io(MsgIo& io) override { io(reason); }
};

struct SCMainRoleSpecialAttrChange : Sc<0, 70> {
  // Only six attributes travel, in the fixed order given in Io.
  AttrTable attr_other_list;
  void Io(MsgIo& io) override;
};
