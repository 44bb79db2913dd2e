#include "net/messages/system_0.h"

#include "net/entity.h"
#include "tests/net/received.h"

namespace {

template <class Msg>
Msg Sent(const Msg& msg) {
  return BothWays<Msg>(msg.Encode());
}

TEST(System0, WhatEntersViewSaysWhatItsKindNeeds) {
  struct Case {
    EntityType type;
    size_t size;
    MONSTER_TYPE monster = MONSTER_TYPE::COMMON;
    bool special = false;
  };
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

TEST(System0, ValuesThatChangeOnTheWay) {
  SCVisibleObjEnter enter;
  enter.entity_type = EntityType::Monster;
  enter.attr.Set(OBJ_ATTR::CREATURE_MOVE_SPEED, 450);
  enter.dropShow.resize(2);
  enter = Sent(enter);
  EXPECT_EQ(enter.attr[OBJ_ATTR::CREATURE_MOVE_SPEED], 450);
  EXPECT_EQ(enter.belongGuildID, -1);
  EXPECT_EQ(enter.dropShow.size(), 2u);

  Body scene(Str("s"), Str("m"), UShort(1), UShort(2), UShort(3), UChar(22), UChar(4));
  EXPECT_EQ(Received<SCChangeScene>(scene).fb_id, 0);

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
  EXPECT_EQ(role.attr.List().size(), size_t(OBJ_ATTR::MAX));
  EXPECT_EQ(role.attr[OBJ_ATTR::ACTOR_DIAMOND], 5000);
  EXPECT_EQ(role.attr[OBJ_ATTR::ACTOR_HP_PER], 0.25);
  EXPECT_EQ(role.all_name, "剑客\\公会\\2");
  Sent(SCVisibleObjEnterRole());
}

}  // namespace
