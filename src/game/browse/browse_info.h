// The messages that describe a player to another one.
#pragma once
#include <array>

#include "net/common_reader.h"
#include "net/protocol.h"

// A question by name sends role_id 0. Io gives the order of the fields in the message, which has
// to match the server's.
struct CSBrowse : Cs<7, 7> {
  Str role_name;
  RoleId role_id;   // 0: only the name is known
  UChar show_type;  // comes back with the answer
  Short server_id;
  void Io(MsgIo& io) override { io(role_name, role_id, show_type, server_id); }
};

// The order and widths in Io, not the declarations, are the format of the message. A field moved
// or resized there shifts everything read after it, so several groups that belong together are
// split up.
struct SCBrowse : Sc<7, 7> {
  struct Stone {
    UChar is_open, is_bind;
    UShort item_id;
    void Io(MsgIo& io) { io(is_open, is_bind, item_id); }
  };
  struct Stones {
    std::vector<Stone> list;
    // UChar is the type of the list's length, not of its entries, which have their own; rocks
    // below has UShort entries with the same call.
    void Io(MsgIo& io) { io.List<UChar>(list); }
  };
  struct Ring {
    UShort item_id;
    UChar is_bind;
    void Io(MsgIo& io) { io(item_id, is_bind); }
  };
  struct GodAttr {
    UChar index, star;
    void Io(MsgIo& io) { io(index, star); }
  };
  struct GodEquip {
    UChar slot;
    UShort item_id;
    UChar fuse_level;
    std::vector<GodAttr> attrs;
    std::vector<UShort> rocks;
    void Io(MsgIo& io) {
      io(slot, item_id, fuse_level);
      io.List<UChar>(attrs);
      io.List<UChar>(rocks);
    }
  };
  struct Levels {  // of a type of dragon casting
    UChar type;
    std::vector<UChar> list;
    void Io(MsgIo& io) {
      io(type);
      io.List<UChar>(list);
    }
  };

  Str name;
  RoleId role_id;
  // Filled by several calls in Io, each with the width its attributes have in the message.
  // BrowseCC::Read then copies the whole table to the player.
  AttrTable attr;
  Str guild_name;
  std::vector<ItemPtr> equip_list;
  // BrowseCC finds the question for an answer by id or name, not by this.
  UChar show_type;
  // By equipment slot, from 0.
  std::vector<UShort> strengthen_levels;
  std::vector<Stones> stones;
  std::vector<UChar> kill_dragon, dragon_reborn;
  std::vector<Ring> rings;
  std::vector<GodEquip> god_equips;
  UChar mount_count;
  std::array<UShort, 5> special_rings;
  std::vector<Levels> dragon_levels;
  UInt blue_flag;

  void Io(MsgIo& io) override {
    using enum OBJ_ATTR::Key;
    io(name, role_id);
    attr.Io<UChar>(io, {ACTOR_PROF, ACTOR_CIRCLE});
    attr.Io<UShort>(io, {CREATURE_LEVEL});
    attr.Io<UChar>(io, {ACTOR_SEX});
    io(guild_name);
    attr.Io<UInt>(io, {ACTOR_BATTLE_POWER, ENTITY_MODEL_ID, ACTOR_WEAPON_APPEARANCE, ACTOR_WING_APPEARANCE});
    attr.Io<UShort>(io, {ACTOR_SWING_LEVEL});
    io.List<UChar>(equip_list);
    io(show_type);
    io.List<UChar>(strengthen_levels);
    io.List<UChar>(stones);
    io.List<UChar>(rings);
    io.List<UChar>(god_equips);
    attr.Io<Int>(io, {ACTOR_FLAME_RING_LEVEL});
    io(mount_count);
    io.List<UChar>(kill_dragon);
    // The array comes in two parts, with the dragon levels between them; the other three follow
    // below.
    io(special_rings[0], special_rings[1]);
    io.List<UChar>(dragon_levels);
    io(special_rings[2], special_rings[3], special_rings[4]);
    io.List<UChar>(dragon_reborn);
    attr.Io<UChar>(io, {ACTOR_ZHENFA_APPEARANCE});
    io(blue_flag);
    attr.Io<UInt>(io, {ACTOR_HOOP_APPEARANCE});
  }
};
