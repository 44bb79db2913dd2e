// Compares messages with bodies that are written field by field: an error in a description works in both
// directions, so other tests don't find it.
#include "core/bit.h"
#include "net/messages/system_23.h"
#include "net/messages/system_26.h"
#include "net/messages/system_5.h"
#include "net/messages/system_65.h"
#include "net/messages/system_7.h"
#include "net/messages/system_7_forging.h"
#include "net/messages/system_8.h"
#include "tests/net/received.h"

namespace {

// Every field is set in each round, so one that is written for the wrong type shows up in the
// body. Type 2 adds stone_type after item_index, type 8 adds is_bag at the end, type 1 has
// neither.
TEST(Layouts, OptionalFields) {
  for (auto [type, body] : {std::pair{1, Body(UChar(1), UChar(3), UChar(4), UShort(500), UChar(1))},
                            {2, Body(UChar(2), UChar(3), UChar(4), UChar(5), UShort(500), UChar(1))},
                            {8, Body(UChar(8), UChar(3), UChar(4), UShort(500), UChar(1), UChar(6))}}) {
    CSComposeEquipGem gem;
    gem.compose_type = type;
    gem.compose_index = 3;
    gem.item_index = 4;
    gem.stone_type = 5;
    gem.item_id = 500;
    gem.is_onekey_compose = 1;
    gem.is_bag = 6;
    EXPECT_EQ(gem.Encode(), body);
  }

  // The passwords depend on the operation too: setting sends the old one, locking none, changing
  // both, the old one first.
  for (auto [type, body] : {std::pair{LOCK_OP_ID::OP_SET_LOCK, Body(UChar(3), Str("old"))},
                            {LOCK_OP_ID::OP_LOCK, Body(UChar(2))},
                            {LOCK_OP_ID::OP_CHG_LOCK, Body(UChar(4), Str("old"), Str("new"))}}) {
    CSStorageLockReq lock;
    lock.req_type = type;
    lock.password = "old";
    lock.n_password = "new";
    EXPECT_EQ(lock.Encode(), body);
  }

  // One list is empty, the other is not: both names must land in total_rank and none in
  // yesterday_rank.
  auto rank = BothWays<SCConsumeItemRankInfo>(Body(UChar(2), UChar(0), UChar(1), Str("a"), Str("b")));
  EXPECT_TRUE(rank.yesterday_rank.empty());
  EXPECT_EQ(rank.total_rank, (std::vector<Str>{"a", "b"}));
}

TEST(Layouts, ListsWithinLists) {
  // Three inner lists with 0, 2 and 0 entries. Both levels are indexed from 1, and Count includes
  // the empty ones. The entry with 900 is open, the other one has the item id -1.
  auto gems = BothWays<SCEquipInsetInfo>(Body(UChar(3), UChar(0), UChar(2), UChar(1), UChar(0), Short(900),
                                              UChar(0), UChar(1), Short(-1), UChar(0)));
  EXPECT_EQ(gems.stone_info.Count(), 3u);
  EXPECT_EQ(gems.stone_info[1].Count(), 0u);
  EXPECT_TRUE(gems.stone_info[2][1].is_open);
  EXPECT_EQ(gems.stone_info[2][1].item_id, 900);
  EXPECT_EQ(gems.stone_info[2][2].item_id, -1);

  Body door(UShort(1), UShort(2), Int(70), Str("to"), UShort(3), UShort(4));
  // Scenes are found by their id, 7 or 9, while the doors of a scene are counted from 0. Scene 7
  // has no doors, so a wrong count there would shift all of scene 9.
  auto doors = BothWays<SCDoorConfig>(
      Body(UShort(2), Int(7), Str("seven"), UChar(0), Int(9), Str("nine"), UChar(2), door, door));
  EXPECT_EQ(doors.door_scene_list[7].door_list.size(), 0u);
  EXPECT_EQ(doors.door_scene_list[9].door_list.at(1).to_scene_id, 70);
}

TEST(Layouts, ItemsOfTheStorage) {
  // Nearly every field has its own number, so swapped neighbours are noticed. The item is sent
  // twice and the second one is checked: it is only right if the first was read to its exact end.
  Body item(UChar(5), UShort(11), UInt(12), UInt(34), UShort(600), UChar(4), UChar(7), UInt(80), UInt(90),
            UInt(0), UShort(3), UChar(1), Char(-2), UShort(13), UChar(0), UChar(1), UChar(2), UShort(14),
            UShort(15), UInt(77), Str("龙吟"), UInt(100), UShort(16), UShort(17), UChar(2), UChar(8),
            UChar(9));
  auto list = BothWays<SCStorageList>(Body(UChar(0), UChar(3), UShort(2), item, item));
  ItemPtr stored = list.storage_list.at(1);
  EXPECT_EQ(stored->item_id, 600);
  // The two halves of the series, 12 and 34, are joined as text.
  EXPECT_EQ(stored->series.Key(), "1234");
  EXPECT_EQ(stored->lucky_value, -2);
  EXPECT_EQ(stored->createPlayerName, "龙吟");
  // Times are sent relative to SERVER_TIME_OFFSET, and the client adds it: 100 becomes the offset
  // plus 100.
  EXPECT_EQ(stored->createTimeStamp, SERVER_TIME_OFFSET + 100);
  EXPECT_EQ(stored->createMonsterID, 17);
  EXPECT_EQ(stored->holyTigerAttr, (std::vector{8, 9}));

  CSMoveItemToBagFromStorage take;
  // The items themselves carry no storage id. The 3 in the head of the list was copied into each
  // of them, and the request to take one out sends it back.
  take.storage_id = stored->storage_id;
  take.item_series = stored->series;
  EXPECT_EQ(take.Encode(), Body(UChar(3), UInt(12), UInt(34)));
}

TEST(Layouts, SkillsAndHits) {
  // The first skill has two attributes and the second none, so the second starts at the right
  // place only if the inner count was obeyed.
  auto skills =
      BothWays<SCSkillListInfoAck>(Body(UChar(2), UShort(300), UShort(32), Int(0), Int(-5), Char(2), Char(0),
                                        Char(1), UShort(301), UShort(31), Int(0), Int(6), Char(0)));
  EXPECT_EQ(skills.skill_list.at(0).attrs, (std::vector{false, true}));
  EXPECT_EQ(skills.skill_list[1].skill_exp, 6);

  // The value comes as a low and a high half: 5 + 1 * 2^32. The last byte is 0 and yet needFly is
  // true, so the field has the opposite sense of the byte.
  auto hit = BothWays<SCBeAttacked>(Body(LL(9), UInt(5), UInt(1), UChar(0)));
  EXPECT_EQ(hit.value, (1ll << 32) + 5);
  EXPECT_TRUE(hit.needFly);
}

// Each attribute has another value. HP have 64 bits, in two halves.
TEST(Layouts, AttributesOfAnotherRole) {
  Body body(Str("name"), UChar(1), UChar(2), UShort(3), UChar(4), Str("guild"), UInt(5), UInt(6), UInt(7),
            UInt(8), UInt(9), UInt(10), UChar(0), UChar(2), UChar(11), UChar(12), UInt(13), Int(14), Int(15),
            UInt(16), UInt(17));
  // Ten values from 0 down to -9. The last is the maximum of magic defence, which therefore must
  // be -9 below; an attribute too many or too few in the row changes it.
  for (int i = 0; i < 10; ++i) body.Add(Int(-i));
  // HP and then maximum HP, each with the low half first.
  body.Add(Body(UInt(0xFFFFFFFF), UInt(1), UInt(0), UInt(2)));
  // Twelve values from 20 to 31. The first, MP, and the last, the maximum of inner, are checked
  // below, which fixes both ends of the row.
  for (int i = 0; i < 12; ++i) body.Add(UInt(20 + i));
  body.Add(Body(Int(-1), Int(-2), Int(0), UInt(40), UInt(41), UInt(42), UInt(43), UInt(44), UInt(45)));

  using enum OBJ_ATTR::Key;
  auto role = BothWays<SCOtherRoleEquipList>(body).vo;
  EXPECT_EQ(role.guild_name, "guild");
  EXPECT_EQ(role.equip_slots.at(1), 12);
  for (auto [key, value] : std::map<int, double>{{ACTOR_SEX, 4},
                                                 {ACTOR_FOOT_APPEARANCE, 10},
                                                 {ACTOR_REAL_LEVEL, 15},
                                                 {CREATURE_MAGIC_DEFENCE_MAX, -9},
                                                 {CREATURE_MP, 20},
                                                 {ACTOR_MAX_INNER, 31},
                                                 {ACTOR_SWING_EXP, -2},
                                                 {ACTOR_BATTACKBOSSCRITVALUE, 44},
                                                 {ACTOR_DIERRFRESHCD, SERVER_TIME_OFFSET + 45}})
    EXPECT_EQ(role.attr[key], value) << key;
  // Each attribute holds one half. The cast keeps a low half of 0xFFFFFFFF positive, so that it
  // doesn't spill into the high one.
  auto hp = [&](int low, int high) {
    return bit::merge64(uint32_t(role.attr[low]), uint32_t(role.attr[high]));
  };
  EXPECT_EQ(hp(CREATURE_HP_L, CREATURE_HP_H), 0x1FFFFFFFF);
  EXPECT_EQ(hp(CREATURE_MAX_HP_L, CREATURE_MAX_HP_H), 0x200000000);
}

// Some lines of forging count slots from 1, some from 0, and messages differ again.
TEST(Layouts, SlotsAsTheClientCountsThem) {
  // This list has no slot numbers. Its entries are slots 1 and 2 by position, so the level 60
  // belongs to slot 2.
  auto all = BothWays<SCEquipstrengthenInfo>(Body(UChar(2), UShort(50), UShort(60)));
  EXPECT_EQ(all.strengthen_list[2].slot, 2);
  EXPECT_EQ(all.strengthen_list[2].strengthen_level, 60);
  // The result of a single slot counts from 0: byte 0 is slot 1 in the client.
  auto one = BothWays<SCEquipstrengthenResult>(Body(UChar(0), UShort(51), UChar(1)));
  EXPECT_EQ(one.data.slot, 1);
  // Here each entry names its slot, 3 and 5, and the number is used as it is.
  auto some =
      BothWays<SCOneKeyStrengthenEquipResult>(Body(UChar(2), UChar(3), UShort(7), UChar(5), UShort(8)));
  EXPECT_EQ(some.strengthen_list.size(), 2u);
  EXPECT_EQ(some.strengthen_list[5].strengthen_level, 8);

  EXPECT_EQ(BothWays<SCMoldingSoulResult>(Body(UChar(0), UShort(9))).slot, 1);
  EXPECT_EQ(BothWays<SCMsStrengthInfo>(Body(UChar(1), UShort(9))).ms_strength_list[1], 9);
  // The same body serves two messages: one entry for 4 with level 9. The first message keeps it at
  // 4, the second, whose line counts from 0 in the client, puts it at 3.
  Body fourth(UChar(1), UChar(4), UShort(9));
  EXPECT_EQ(BothWays<SCMsStrengthOneKeyInfo>(fourth).ms_strength_list[4], 9);
  EXPECT_EQ(BothWays<SCAffinageResult>(Body(UChar(0), UShort(9))).slot, 0);
  EXPECT_EQ(BothWays<SCOneKeyAffinageInfo>(fourth).affinage_lv_list[3], 9);
}

TEST(Layouts, ConfigurationOfItems) {
  Body numbers(UInt(1), UChar(2), UShort(3), UShort(4), UInt(5), UInt(6), UShort(7), UChar(8), Int(-9),
               UInt(10), UChar(11), UChar(12), Int(13), Int(14), UChar(15), UChar(16), UShort(17), UChar(18),
               UShort(19), UShort(20));
  Body attributes(UChar(2), UChar(5), Int(0), UChar(6), Int(70));  // the first has no value
  Body conditions(UChar(1), UChar(3), Int(2));
  // INT64_MIN is the top bit alone, so a negative number must be read as flags as well.
  LL flags(1 | 1ll << 1 | 1ll << 43 | 1ll << 50 | INT64_MIN);  // two have no name
  // This is only decoded. The set holds names, so the two bits without one are gone and the same
  // body could not be written again.
  auto config = Received<SCItemConfig>(Body(UChar(1), UShort(600), Str("name"), Str("desc"), numbers,
                                            attributes, conditions, flags, UChar(10)));
  const ItemConfig& item = config.item_list.at(0);
  EXPECT_EQ(item.dealPrice, -9);
  EXPECT_EQ(item.effectId, 20);
  // An attribute without a value becomes type 0 but keeps its place; the next one is still number
  // 2.
  EXPECT_EQ(item.staitcAttrs[1].type, 0);
  EXPECT_EQ(item.staitcAttrs[2].value, 70);
  EXPECT_EQ(item.conds[1].value, 2);
  EXPECT_EQ(item.flags, (std::set<std::string>{"recordLog", "denyStorage", "isCanOnekeyUse"}));
  // The last byte of the body. It is right only if everything before it had the right length.
  EXPECT_EQ(item.batchStatus, 10);
}

TEST(Layouts, OptionsGoBackInOrder) {
  // The list is found by option id. The server sent 9 before 2.
  auto stored = Received<SCGameSetData>(Body(Int(2), UChar(9), Int(90), UChar(2), Int(-20)));
  EXPECT_EQ(stored.save_list.at(2).value, -20);
  CSGameOptionsSaveReq save;
  save.save_list = stored.save_list;
  save.save_list[5].value = 50;
  // Saving writes the options by rising id, so 5 goes between 2 and 9 whatever the order of
  // arrival was.
  EXPECT_EQ(save.Encode(), Body(Int(3), UChar(2), Int(-20), UChar(5), Int(50), UChar(9), Int(90)));
}

}  // namespace
