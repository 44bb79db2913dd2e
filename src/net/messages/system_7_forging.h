// Lines of forging beside strengthening and gems: insurance, recycling, attached spirits, moulded souls,
// affinage, refining, elements, rings, warm-blood equipment, the divine artifact.
#pragma once
#include "net/common_reader.h"
#include "net/protocol.h"

// Describes the bodies of the forging messages of system 7, requests as Cs and messages of the
// server as Sc. Each Io names the fields in wire order and serves both reading and writing, so
// moving a field there changes the message itself. Fields that several messages share, such as
// this slot, stand in a record that the message inherits; its Io then handles them unless the
// message overrides it. Command numbers are separate for each direction: 10 is used once each way.
struct ForgedSlot {
  UChar slot;
  void Io(MsgIo& io) { io(slot); }
};

// --- insurance and recycling ---

struct CSEquipInsure : Cs<7, 9> {
  Series series;
  UChar insure_count;
  void Io(MsgIo& io) override { io(series, insure_count); }
};

struct CSEquipRecycle : Cs<7, 10> {
  UChar recycle_type;
  void Io(MsgIo& io) override { io(recycle_type); }
};

struct SCEquipInsureTips : Sc<7, 10, EquipItem> {
  UShort insure_value;
  void Io(MsgIo& io) override {
    // The override replaces the Io that would have handled the item by itself, so the item is
    // passed on here, ahead of the value that follows it.
    EquipItem::Io(io);
    io(insure_value);
  }
};

struct SCEquipFrozenTimeChange : Sc<7, 12> {
  Series gildid;
  UShort frozen_times;
  void Io(MsgIo& io) override { io(gildid, frozen_times); }
};

struct SCEquipRecycleExp : Sc<7, 14> {
  UInt recycle_exp;
  void Io(MsgIo& io) override { io(recycle_exp); }
};

// --- attached spirits ---

struct FulingPair {
  UChar is_in_bag{1};
  Series fuling_equip, consume_equip;
  void Io(MsgIo& io) { io(is_in_bag, fuling_equip, consume_equip); }
};
// Has the same body as the shift request; only the command tells them apart: 16 * 256 + 7 = 4103
// here, 4359 there.
struct CSEquipFulingReq : Cs<7, 16, FulingPair> {};
struct CSEquipFulingShiftReq : Cs<7, 17, FulingPair> {};

// --- moulded souls: slots count from 1 ---

struct CSMoldingSoulReq : Cs<7, 18> {};
struct CSGetMoldingSoulInfo : Cs<7, 21> {};
struct CSOneKeyMoldingSoulReq : Cs<7, 46> {};

struct SCMoldingSoulResult : Sc<7, 21> {
  UChar slot{1};
  UShort strengthen_level;
  void Io(MsgIo& io) override {
    // The message counts from 0 but `slot` from 1, so slot 1 travels as 0 and a received 4 becomes
    // slot 5.
    UChar from_zero(slot - 1);
    io(from_zero, strengthen_level);
    // Only reading stores the slot, because writing must leave the message as it was.
    if (io.IsReading()) slot = from_zero + 1;
  }
};

struct SCMsStrengthInfo : Sc<7, 24> {
  UChar slot_count;
  List<UShort> ms_strength_list;
  // List counts from 1, so the first entry is that of slot 1. Writing takes the count from the
  // list and ignores slot_count.
  void Io(MsgIo& io) override { io.List(slot_count, ms_strength_list); }
};

struct SCMsStrengthOneKeyInfo : Sc<7, 43> {
  std::map<int, UShort> ms_strength_list;
  void Io(MsgIo& io) override;
};

// --- affinage: slots count from 0 ---

struct CSAffinageReq : Cs<7, 20, ForgedSlot> {};
struct CSOneKeyAffinageReq : Cs<7, 45> {};

struct SCAffinageResult : Sc<7, 23, ForgedSlot> {
  UShort affinage_lv;
  void Io(MsgIo& io) override { io(slot, affinage_lv); }
};

struct SCAffinageInfo : Sc<7, 30> {
  UChar slot_count;
  // A vector counts from 0, as these slots do: the third entry is slot 2.
  std::vector<UShort> affinage_lv_list;
  void Io(MsgIo& io) override { io.List(slot_count, affinage_lv_list); }
};

struct SCOneKeyAffinageInfo : Sc<7, 42> {
  std::map<int, UShort> affinage_lv_list;
  void Io(MsgIo& io) override;
};

// --- refining and elements ---

struct CSEquipRefineReq : Cs<7, 30> {
  Series series;
  UChar lock_1, lock_2, lock_3;
  void Io(MsgIo& io) override { io(series, lock_1, lock_2, lock_3); }
};

struct EquipElement {
  UChar is_in_bag;
  Series series;
  UChar elem_index;
  void Io(MsgIo& io) { io(is_in_bag, series, elem_index); }
};
struct CSInjectElement : Cs<7, 31, EquipElement> {};
struct CSElementUpgrade : Cs<7, 32, EquipElement> {};

// --- warm-blood equipment ---

struct CSActRexueEquipReq : Cs<7, 37, ItemSeries> {};
struct CSRexueEquipZhulingDataReq : Cs<7, 38> {};

struct CSRexueEquipZhulingOptReq : Cs<7, 39> {
  UChar slot;
  std::vector<ItemSeries> equip_list;  // items that are used up
  void Io(MsgIo& io) override {
    io(slot);
    // The count is a signed number of two bytes; if it is 0 or negative, the list is read as
    // empty.
    io.List<Short>(equip_list);
  }
};

struct CSRexueEquipFumoOptReq : Cs<7, 40, ForgedSlot> {};

// --- the divine artifact ---

struct CSShenQiUpgrade : Cs<7, 47> {};

struct CSShenQiAttrUpgrade : Cs<7, 48> {
  UChar type;
  void Io(MsgIo& io) override { io(type); }
};

struct SCShenQiInfo : Sc<7, 44> {
  Int level;
  List<Int> attr_list;
  void Io(MsgIo& io) override {
    io(level);
    // The count takes one byte, and the first attribute read has index 1.
    io.List<UChar>(attr_list);
  }
};

struct SCShenQiUpgradeResult : Sc<7, 45> {
  Int level;
  void Io(MsgIo& io) override { io(level); }
};

struct SCShenQiAttrUpResult : Sc<7, 46> {
  UChar type;
  Int level;
  void Io(MsgIo& io) override { io(type, level); }
};

// --- others ---

struct CSGetOutLineZhanjiangInfo : Cs<7, 8> {
  UInt role_id;
  UChar zhanjiang_id;
  void Io(MsgIo& io) override { io(role_id, zhanjiang_id); }
};

struct CSGetApotheosisInfo : Cs<7, 28> {};

struct CSRingSoulInfoReq : Cs<7, 35> {
  enum { OPT_TYPE_INFO = 1, OPT_TYPE_UP };
  // An untouched request asks for information; OPT_TYPE_UP, which is 2, has to be set.
  UChar opt_type{OPT_TYPE_INFO};
  void Io(MsgIo& io) override { io(opt_type); }
};

struct SCRingSoulInfo : Sc<7, 35> {
  UChar opt_type, soul_level;
  void Io(MsgIo& io) override { io(opt_type, soul_level); }
};

struct MysticGate {
  Int scene_id, scene_x, scene_y;
  void Io(MsgIo& io) { io(scene_id, scene_x, scene_y); }
};
struct CSEnterMysticGate : Cs<7, 33, MysticGate> {};
struct SCMysticGateOpen : Sc<7, 33, MysticGate> {
  UChar flag;
  void Io(MsgIo& io) override {
    // The flag comes before the place, which the inherited Io alone would not write.
    io(flag);
    MysticGate::Io(io);
  }
};

struct SCFashionUpInfo : Sc<7, 31> {
  UChar result, equip_type, index;
  Int level, star;
  void Io(MsgIo& io) override { io(result, equip_type, index, level, star); }
};
