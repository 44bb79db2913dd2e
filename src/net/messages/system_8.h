// The bag, and changes of its items.
#pragma once
#include "net/common_reader.h"
#include "net/protocol.h"

// --- from the client: the bag ---

struct CSDeleteItemReq : Cs<8, 1, ItemSeries> {};
struct CSGetBagListReq : Cs<8, 2> {};

// The number has one byte here but two in CSExpandBagReq, so a cost can be asked for at most 255.
struct CSGetExpandBagCost : Cs<8, 3> {
  UChar expand_num;
  void Io(MsgIo& io) override { io(expand_num); }
};

struct CSExpandBagReq : Cs<8, 4> {
  UShort expand_num;
  void Io(MsgIo& io) override { io(expand_num); }
};

struct CSSplitItemReq : Cs<8, 5> {
  Series series;
  UShort split_num;  // how many are split off
  void Io(MsgIo& io) override { io(series, split_num); }
};

struct CSMergeItemReq : Cs<8, 6> {
  // Both have the same type, so the compiler won't notice if they are swapped.
  Series source_series, target_series;
  void Io(MsgIo& io) override { io(source_series, target_series); }
};

struct CSUseItemReq : Cs<8, 7> {
  Series series;
  UChar is_hero;
  Int param;  // chosen entry, if the item offers some
  // A request that leaves this alone uses one item.
  UInt num{1};
  Str target_role_name;
  // All five fields are sent for every item; an empty name still takes the two bytes of its
  // length.
  void Io(MsgIo& io) override { io(series, is_hero, param, num, target_role_name); }
};

struct CSSelectItem : Cs<8, 36> {
  Series series;
  UChar index;
  void Io(MsgIo& io) override { io(series, index); }
};

struct CSBagSort : Cs<8, 37> {};

// --- from the client: changing items ---

struct CSGetDisposeEquipNeed : Cs<8, 9, ItemSeries> {};

struct CSFillSourceReq : Cs<8, 11> {
  Series drugs_series, source_series;
  void Io(MsgIo& io) override { io(drugs_series, source_series); }
};

struct CSDiscardGoldReq : Cs<8, 14> {
  UInt num;
  void Io(MsgIo& io) override { io(num); }
};

struct CSGetCanUpEquipReq : Cs<8, 15> {};

struct CSUsePerfectStrengthenTalisman : Cs<8, 16> {
  Series equip_series, talisman_series;
  UChar equip_pos;
  void Io(MsgIo& io) override { io(equip_series, talisman_series, equip_pos); }
};

struct CSBreakGoldenEggReq : Cs<8, 17> {
  UChar egg_index;
  void Io(MsgIo& io) override { io(egg_index); }
};

struct CSLuckyDrawReq : Cs<8, 18> {
  UChar opt_type;
  void Io(MsgIo& io) override { io(opt_type); }
};

// The layout depends on compose_type, which goes first so that the reader knows it before the
// optional fields. Type 1 takes 6 bytes. Types 2 and 8 take 7 each, but their extra byte stands in
// different places.
struct CSComposeEquipGem : Cs<8, 19> {
  UChar compose_type{1}, compose_index, item_index, stone_type;
  UShort item_id;
  UChar is_onekey_compose, is_bag;
  void Io(MsgIo& io) override {
    io(compose_type, compose_index, item_index);
    // Stands between item_index and item_id, so a wrong type would shift all that follows.
    if (compose_type == 2) io(stone_type);
    io(item_id, is_onekey_compose);
    // For other types is_bag is not sent, and after reading it keeps its initial value.
    if (compose_type == 8) io(is_bag);
  }
};

struct CSAlchemyMaterialReq : Cs<8, 21> {
  UChar alchemy_type{1};
  void Io(MsgIo& io) override { io(alchemy_type); }
};

struct CSalchemyStateReq : Cs<8, 22> {};

struct CSTianBingArtifactForging : Cs<8, 23> {
  UChar forging_type{1}, level;
  void Io(MsgIo& io) override { io(forging_type, level); }
};

struct CSExtractDiamondReq : Cs<8, 24> {
  UChar extract_type{1};
  void Io(MsgIo& io) override { io(extract_type); }
};

struct CSExChangeDiamondReq : Cs<8, 25> {
  UChar ExChange_type{1};
  void Io(MsgIo& io) override { io(ExChange_type); }
};

struct InlayHole {
  UChar inlay_hole_index, equip_pos;
  Series equip_series;
  void Io(MsgIo& io) { io(inlay_hole_index, equip_pos, equip_series); }
};
struct CSEquipUnloadGemReq : Cs<8, 29, InlayHole> {};
struct CSEquipInlayGemReq : Cs<8, 28, InlayHole> {
  Series gem_series;
  void Io(MsgIo& io) override {
    // The hole goes first, as in CSEquipUnloadGemReq, and the gem follows it.
    InlayHole::Io(io);
    io(gem_series);
  }
};

struct CSEquipDecompose : Cs<8, 30> {
  UChar decompose_type, decompose_sec, decompose_third;
  Short decompose_count;
  UChar decompose_storage;
  void Io(MsgIo& io) override {
    // The count is the only field of two bytes, and it stands before the storage, so the body has
    // 6 bytes.
    io(decompose_type, decompose_sec, decompose_third, decompose_count, decompose_storage);
  }
};

struct CSConvertWarsoul : Cs<8, 31> {
  UChar index;
  void Io(MsgIo& io) override { io(index); }
};

struct CSDiamondsCreateReq : Cs<8, 33> {
  UChar item_type, create_type;
  void Io(MsgIo& io) override { io(item_type, create_type); }
};

// --- from the server: the bag ---

struct SCDeleteOneItem : Sc<8, 1, ItemSeries> {};

struct SCAddOneItemToBag : Sc<8, 2> {
  UChar reason;
  // Reading makes a new item each time, so a handler may keep the pointer. A null pointer is
  // written as a default item.
  ItemPtr equip;
  void Io(MsgIo& io) override { io(reason, equip); }
};

struct SCItemChangeNum : Sc<8, 3> {
  UChar reason;
  Series series;
  UShort num;  // new number
  void Io(MsgIo& io) override { io(reason, series, num); }
};

struct SCRoleBagItemList : Sc<8, 4> {
  Int pack_idx;
  std::vector<ItemPtr> item_list;
  void Io(MsgIo& io) override {
    io(pack_idx);
    // The count takes two bytes. Reading compares it with the bytes left before it makes any
    // items.
    io.List<UShort>(item_list);
  }
};

struct SCExpandBagCost : Sc<8, 5> {
  UChar is_can_expand;
  Int cost;
  void Io(MsgIo& io) override { io(is_can_expand, cost); }
};

// The message is itself the item, unlike SCAddOneItemToBag, which holds a pointer; a handler that
// keeps the item has to copy or move it out.
struct SCOneItemInfoChange : Sc<8, 9, EquipItem> {};

struct SCUseItemResult : Sc<8, 10> {
  UShort item_id;
  UChar result;  // 0: it failed
  void Io(MsgIo& io) override { io(item_id, result); }
};

struct SCBagGetNewEquip : Sc<8, 13> {
  Series series;
  UChar get_channel;
  void Io(MsgIo& io) override { io(series, get_channel); }
};

struct SCOneItemExpire : Sc<8, 14> {
  Series series;
  UChar item_pos;
  void Io(MsgIo& io) override { io(series, item_pos); }
};

struct SCBagAddNewItem : Sc<8, 16> {
  UShort item_id;
  UChar item_num, item_pos;
  void Io(MsgIo& io) override { io(item_id, item_num, item_pos); }
};

// Has no fields, so its arrival is all it tells; Io does nothing with an empty body.
struct SCOtherGiveItemsNotification : Sc<8, 21> {};
struct SCBagIsNotEnough : Sc<8, 22> {};

// --- from the server: results of changing items ---

struct SCEnhanceItemResult : Sc<8, 8> {
  Series series;
  UChar enhance_type, result;
  void Io(MsgIo& io) override { io(series, enhance_type, result); }
};

struct SCComposeEquipResult : Sc<8, 19> {
  UShort item_id;
  UChar item_type;
  void Io(MsgIo& io) override { io(item_id, item_type); }
};

struct SCBreakGoldenEggsResult : Sc<8, 23> {
  struct Prize {
    UChar item_type;
    UShort item_id;
    Int item_num;
    // A prize takes 1 + 2 + 4 = 7 bytes, so a message with three prizes has 1 + 1 + 21 = 23.
    void Io(MsgIo& io) { io(item_type, item_id, item_num); }
  };
  UChar random_index;
  std::vector<Prize> golden_eggs;
  void Io(MsgIo& io) override {
    io(random_index);
    io.List<UChar>(golden_eggs);
  }
};

struct SCConsumeItemRankInfo : Sc<8, 26> {
  std::vector<Str> yesterday_rank, total_rank;  // equally long, or empty
  void Io(MsgIo& io) override {
    // One count serves both lists, so the longer one gives it when the other is empty. In reading,
    // both are still empty and the 0 is replaced by the next line.
    UChar count(std::max(yesterday_rank.size(), total_rank.size()));
    io(count);
    Rank(io, count, yesterday_rank);
    Rank(io, count, total_rank);
  }

 private:
  // Passes one list as a flag and, if it is present, its names. With yesterday empty and three
  // names in total, the message holds 3, 0, 1 and then the names.
  static void Rank(MsgIo& io, int count, std::vector<Str>& names) {
    bool present = !names.empty();
    io(present);
    // Reading with 0 leaves the list empty. Writing ignores the count and adds every name, which
    // is why two filled lists must be equally long.
    io.Entries(present ? count : 0, names);
  }
};

struct SCAlchemyResult : Sc<8, 30> {
  Int result{-1};
  void Io(MsgIo& io) override { io(result); }
};

struct SCInlayResult : Sc<8, 31> {};

struct SCEquipDecompResult : Sc<8, 32> {
  UChar decomp_result;
  void Io(MsgIo& io) override { io(decomp_result); }
};

struct SCWarsoulConvert : Sc<8, 33> {
  std::vector<UChar> left_convert_times;  // by war soul
  // No count is sent: each byte left is one entry, so 5 bytes give 5 entries. This works because
  // an entry has one byte, and the list must stay the last field.
  void Io(MsgIo& io) override { io.Rest(left_convert_times); }
};

struct SCDiamondsCreateResult : Sc<8, 34> {
  Int item_id;
  void Io(MsgIo& io) override { io(item_id); }
};
