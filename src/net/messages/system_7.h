// The main role's equipment, its strengthening, and its gems.
#pragma once
#include "net/common_reader.h"
#include "net/protocol.h"

// --- wearing ---

struct CSFitOutEquip : Cs<7, 1> {
  Series series;
  UChar seat;  // 0 left, 1 right, for pieces worn in pairs
  UChar tran_stone;
  void Io(MsgIo& io) override { io(series, seat, tran_stone); }
};

// Names the piece by its series, while CSTakeOffEquipBySeat names the place it is worn in.
struct CSTakeOffEquip : Cs<7, 2, ItemSeries> {};

struct CSTakeOffEquipBySeat : Cs<7, 3> {
  UChar seat;
  void Io(MsgIo& io) override { io(seat); }
};

struct CSGetOwnEquipInfo : Cs<7, 4> {};

struct CSGetOtherOneEquipInfo : Cs<7, 5> {
  Str role_name;
  void Io(MsgIo& io) override { io(role_name); }
};

// Both flags go out together in either request, so changing one means sending the current value of
// the other too.
struct ShownEquip {
  UChar show_wuqi, show_cloth;
  void Io(MsgIo& io) { io(show_wuqi, show_cloth); }
};
struct CSSetShowFashionReq : Cs<7, 6, ShownEquip> {};
struct CSSetShowPeerlessReq : Cs<7, 15, ShownEquip> {};

struct CSGodEquipReq : Cs<7, 36> {
  UChar equip_slot;
  void Io(MsgIo& io) override { io(equip_slot); }
};

struct SCOneEquip : Sc<7, 1, EquipItem> {};
struct SCTakeOffOneEquip : Sc<7, 2, ItemSeries> {};

struct SCEquipList : Sc<7, 3> {
  UChar equip_count;
  std::vector<ItemPtr> equip_list;
  void Io(MsgIo& io) override { io.List(equip_count, equip_list); }
};

struct SCOtherRoleEquipList : Sc<7, 5> {
  struct Role {
    Str name, guild_name;
    AttrTable attr;
    UChar equip_count;
    std::vector<ItemPtr> equip_list;
    UChar equip_slots_count;
    std::vector<UChar> equip_slots;
    void Io(MsgIo& io);
  };
  // io(vo) goes through Role::Io, so the role's fields follow each other directly in the message.
  Role vo;
  void Io(MsgIo& io) override { io(vo); }
};

struct SCDelOneEquip : Sc<7, 6, ItemSeries> {};

// --- strengthening: slots count from 1, but from 0 in messages about a single one ---

struct CSEquipStrengthenInfoReq : Cs<7, 11> {};

// A slot taken from strengthen_list must be lowered by one first: slot 3 is sent as 2.
struct CSEquipStrengthen : Cs<7, 12> {
  UChar slot;      // from 0
  UChar isCostZS;  // 1: pay for missing material
  void Io(MsgIo& io) override { io(slot, isCostZS); }
};

struct CSOnekeyStrenthenEquipReq : Cs<7, 44> {};

struct EquipStrengthen {
  // Starts at 1, the lowest slot, so that a fresh object already has a valid one.
  UChar slot{1};
  UShort strengthen_level;
  void Io(MsgIo& io) { io(slot, strengthen_level); }
};

// The message has levels only; Io numbers the slots from 1 by their order.
struct SCEquipstrengthenInfo : Sc<7, 15> {
  UChar strengthen_count;
  List<EquipStrengthen> strengthen_list;
  void Io(MsgIo& io) override;
};

struct SCEquipstrengthenResult : Sc<7, 16> {
  EquipStrengthen data;
  UChar result;  // 1: success
  void Io(MsgIo& io) override {
    // In memory the slot counts from 1 as elsewhere, so slot 3 is sent as 2. On reading, this
    // first value is simply overwritten.
    UChar from_zero(data.slot - 1);
    io(from_zero, data.strengthen_level, result);
    // Turns a received 2 back into slot 3. Writing must not change the caller's data, and there
    // the slot is still right.
    if (io.IsReading()) data.slot = from_zero + 1;
  }
};

struct SCOneKeyStrengthenEquipResult : Sc<7, 41> {
  std::map<int, EquipStrengthen> strengthen_list;  // by slot
  void Io(MsgIo& io) override {
    // Only needed for the transfer, since the map knows its own size. The slots go through
    // unshifted here, unlike in SCEquipstrengthenResult.
    UChar count;
    io.List(count, strengthen_list, &EquipStrengthen::slot);
  }
};

// --- handed-down equipment: slots count from 0 ---

struct CSChuanShiInfoReq : Cs<7, 13> {};

struct CSChuanShiOptReq : Cs<7, 14> {
  enum OPT_TYPE { UP_LEVEL = 1 };
  UChar opt_type, slot;
  void Io(MsgIo& io) override { io(opt_type, slot); }
};

// An entry has a level and no slot: the first one is slot 0. The slot in SCChuanShiUpResult counts
// from 0 too, so it can index equip_list directly.
struct SCChanShiInfo : Sc<7, 17> {
  struct Equip {
    UShort level;
    void Io(MsgIo& io) { io(level); }
  };
  std::vector<Equip> equip_list;
  void Io(MsgIo& io) override { io.List<UChar>(equip_list); }
};

struct SCChuanShiUpResult : Sc<7, 18> {
  UChar slot;
  UShort level;
  void Io(MsgIo& io) override { io(slot, level); }
};

// --- gems: slots count from 1 ---

struct StonePlace {
  UChar equip_slot, stone_slot;
  void Io(MsgIo& io) { io(equip_slot, stone_slot); }
};

// StonePlace::Io has to be called first, because this override replaces it and the place precedes
// the gem.
struct CSEquipInsetReq : Cs<7, 23, StonePlace> {
  Series stone_series;
  void Io(MsgIo& io) override {
    StonePlace::Io(io);
    io(stone_series);
  }
};

struct CSEquipInsetInfoReq : Cs<7, 24> {};
struct CSEquipUnloadStoneReq : Cs<7, 27, StonePlace> {};

// The same two numbers as StonePlace under names of its own, so changes to StonePlace don't affect
// it.
struct CSEquipOpening : Cs<7, 49> {
  UChar equipSlot, stoneSlot;
  void Io(MsgIo& io) override { io(equipSlot, stoneSlot); }
};

struct CSOneKeyMixReq : Cs<7, 50> {};

struct CSStoneMixReq : Cs<7, 51> {
  UChar topIndex, childIndex;  // the group of recipes, and the recipe
  UInt count;
  void Io(MsgIo& io) override { io(topIndex, childIndex, count); }
};

struct SCEquipInsetResult : Sc<7, 26, StonePlace> {
  Short stone_id;
  UChar stone_is_blind;
  void Io(MsgIo& io) override {
    StonePlace::Io(io);
    io(stone_id, stone_is_blind);
  }
};

struct SCEquipInsetInfo : Sc<7, 27> {
  struct Stone {
    // Closed places are sent as well, with all three fields, so a gem's position in the list
    // remains its stone slot.
    bool is_open = false;
    UChar is_bind;
    Short item_id;  // 0: none
    void Io(MsgIo& io) { io(is_open, is_bind, item_id); }
  };
  // A list that has an Io of its own, so the outer list can treat it as a single entry. Each
  // equipment slot thereby gets its own UChar count of gems.
  struct Stones : List<Stone> {
    void Io(MsgIo& io) { io.List<UChar>(*this); }
  };
  UChar equip_slot_count;
  // Equipment slot first, then stone slot, both from 1: stone_info[2][3] is the third place of
  // slot 2.
  List<Stones> stone_info;
  void Io(MsgIo& io) override { io.List(equip_slot_count, stone_info); }
};

struct SCEquipUnloadStoneResult : Sc<7, 29, StonePlace> {};

struct SCEquipOpeningResult : Sc<7, 47> {
  UChar equipSlot, stoneSlot;
  bool isOpen = false;
  void Io(MsgIo& io) override { io(equipSlot, stoneSlot, isOpen); }
};

// Shared by both mixing results, which differ only in their message number.
struct MixResult {
  UChar result;
  void Io(MsgIo& io) { io(result); }
};
struct SCOneKeyMixResult : Sc<7, 48, MixResult> {};
struct SCStonrMixResult : Sc<7, 49, MixResult> {};
