/*
 * Checks the messages of system 0 that bring objects, scenes and the main role into the client.
 * Their layout depends on the kind of object, so the sizes of empty messages are compared first
 * and one boss is then written out field by field. The other tests send a message through Sent and
 * look at values that have another form in the client than in the body.
 */
#include "net/messages/system_0.h"

#include "net/entity.h"
#include "tests/net/received.h"

namespace {

// Encodes, decodes and encodes again, and returns the decoded message. This shows that both
// directions agree, not that the layout is right; the sizes and the written bodies do that.
template <class Msg>
Msg Sent(const Msg& msg) {
  return BothWays<Msg>(msg.Encode());
}

TEST(System0, EnteringObjectsHaveTheFieldsOfTheirType) {
  struct Case {
    EntityType type;
    size_t size;
    MONSTER_TYPE monster = MONSTER_TYPE::COMMON;
    bool special = false;
  };
  // Texts and lists are empty, so only their lengths and counts are included. An effect has just
  // the common head: 1 for the type, 8 for the id, 2 for the empty name, 4 for the position, 4 and
  // 1 for the next two fields, 20 in total. A boss has six bytes more than a common monster.
  for (Case c : {Case{EntityType::Hero, 101},
                 {EntityType::ActorSlave, 101},
                 {EntityType::Pet, 102},
                 {EntityType::Monster, 114},
                 {EntityType::Monster, 120, MONSTER_TYPE::BOSS},
                 {EntityType::GatherMonster, 110},
                 {EntityType::Npc, 27},
                 {EntityType::Npc, 40, {}, true},
                 {EntityType::Effect, 20}}) {
    SCVisibleObjEnter msg;
    msg.entity_type = c.type;
    msg.monster_type = c.monster;
    msg.is_special_model = c.special;
    EXPECT_EQ(msg.Encode().Bytes().size(), c.size) << int(c.type);
    Sent(msg);
  }
}

TEST(System0, ABossEntersWithAllItsFields) {
  // The parts are in the order of the body. Lists have one entry each, so a wrong type for a count
  // moves everything behind it.
  Body place(UChar(EntityType::Monster), LL(7), Str("boss"), UShort(10), UShort(11), UInt(12), UChar(5));
  Body fighter(Int(60), UInt(1), UInt(2), UInt(3), UInt(4), UInt(5), UInt(6), UShort(500), UShort(1000),
               UInt(8), UInt(9), UChar(13), UChar(14), UInt(15));
  Body monster(UChar(MONSTER_TYPE::BOSS), Int(900), Str("owner"), Int(77), Int(-3));
  Body looks(UChar(16), UInt(21), UInt(22), UInt(23));
  Body buff(UShort(31), UChar(32), UChar(33), Int(0), Str("buff"), Int(34), UShort(35), UChar(36));
  Body effect(UChar(5), UShort(41), UInt(42));
  Body corpse(LL(51), UChar(1), UInt(52), UChar(53), UChar(54));
  Body drops(UChar(1), UShort(1), UChar(0), UShort(61), UInt(62), UChar(63));
  Body cost(UShort(64), Char(-4), UShort(65));
  auto boss = BothWays<SCVisibleObjEnter>(
      Body(place, fighter, monster, looks, UChar(1), buff, UChar(1), effect, corpse, drops, cost));
  EXPECT_EQ(boss.name_color, 15);
  EXPECT_EQ(boss.ascriptionID, 77);
  EXPECT_EQ(boss.belongGuildID, 23);
  EXPECT_EQ(boss.buff_list.at(0).buff_value, 34);
  EXPECT_EQ(boss.effect_list.at(0).remain_time, 42);
  EXPECT_EQ(boss.digLastTime, 54);
  EXPECT_EQ(boss.dropShow.at(0).count, 62);
  EXPECT_EQ(boss.boss_id, 65);
  using enum OBJ_ATTR::Key;
  // The speed of 450 isn't among the numbers sent. It is calculated while reading, and BothWays
  // has shown that writing reverses it.
  for (auto [key, value] : std::map<int, double>{{ENTITY_Y, 11},
                                                 {CREATURE_MP, 3},
                                                 {CREATURE_MAX_HP_L, 4},
                                                 {CREATURE_MOVE_SPEED, 450},
                                                 {ACTOR_DOMINION_COST, -3},
                                                 {ACTOR_WING_APPEARANCE, 22},
                                                 {ACTOR_CAMP, 63},
                                                 {ACTOR_MONSTER_COST_COUNT, -4}})
    EXPECT_EQ(boss.attr[key], value) << key;
}

TEST(System0, ConvertedValues) {
  SCVisibleObjEnter enter;
  enter.entity_type = EntityType::Monster;
  enter.attr.Set(OBJ_ATTR::CREATURE_MOVE_SPEED, 450);
  enter.dropShow.resize(2);
  enter = Sent(enter);
  EXPECT_EQ(enter.attr[OBJ_ATTR::CREATURE_MOVE_SPEED], 450);
  // Nothing was set here, and a monster without a guild comes back with -1.
  EXPECT_EQ(enter.belongGuildID, -1);
  EXPECT_EQ(enter.dropShow.size(), 2u);

  Body scene(Str("s"), Str("m"), UShort(1), UShort(2), UShort(3), UChar(22), UChar(4));
  // No number of the body is 0, so fb_id isn't simply one of them.
  EXPECT_EQ(Received<SCChangeScene>(scene).fb_id, 0);

  // A set is sent as a count and words of 32 bits, where bit b of word w is the number 32 * w + b
  // + 1. So 5 gives 1 and 3, the second word gives 33, and the sign bit of the first is 32. The
  // empty set has no words.
  for (auto [words, set] : {std::pair{Body(UChar(0)), std::set<int>{}},
                            {Body(UChar(2), Int(5), Int(1)), {1, 3, 33}},
                            {Body(UChar(1), Int(INT32_MIN)), {32}}})
    EXPECT_EQ(BothWays<SCAreaAttr>(Body(Str("safe"), words)).attr_t, set);
}

TEST(System0, TheMainRoleComesWithEveryAttribute) {
  SCCreateMainRole role;
  role.attr.Set(OBJ_ATTR::ACTOR_DIAMOND, 5000);
  role.attr.Set(OBJ_ATTR::ACTOR_HP_PER, 0.25);
  role.all_name = "剑客\\公会\\2";
  role = Sent(role);
  // Attributes that were not set are sent too, so the decoded list has its full length.
  EXPECT_EQ(role.attr.List().size(), size_t(OBJ_ATTR::MAX));
  EXPECT_EQ(role.attr[OBJ_ATTR::ACTOR_DIAMOND], 5000);
  EXPECT_EQ(role.attr[OBJ_ATTR::ACTOR_HP_PER], 0.25);
  EXPECT_EQ(role.all_name, "剑客\\公会\\2");
  // All defaults, with empty texts and lists, have to survive as well.
  Sent(SCVisibleObjEnterRole());
}

}  // namespace
