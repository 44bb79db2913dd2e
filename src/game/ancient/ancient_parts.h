// What the equipment of gods is made of and what its sets give, as client and server know it.
#pragma once
#include "core/value.h"
#include "ui/equip/suit.h"

struct AncientParts {
  // clang-format off
  enum AncientSlot {
    Weapon, Dress, Helmet, Necklace, BraceletLeft, BraceletRight, RingLeft, RingRight, Girdle, Shoes, medal,
    seal1, seal6 = 16, huangGuan, jinZan, chop, drum, cloak, tuLongWeapon, tuLongShoes = 31, hat, shield, dragonHeart,
    dragonSoul, kSlots
  };
  // clang-format on

  // What is made, by the numbers of its request. Each table has a row for each part:
  // {name, nPos, allLev = {{needTakeOnItem, nItemId, consume, needFsLev}}}, and when the server is old enough for it.
  enum Mix { Base = 1, Seal, Rare, Dragon };
  static Value GetParts(Mix mix, int profession = 1);
  static int GetSlot(Mix mix, int place);  // of a row, from 1
  // What a slot does by the grade of its piece: {name, attrDesc, does, allLev = {{nAddPropRate}}, skilLev = {{name, desc, rate}}}.
  static Value GetAncientCfg(int slot) { return Cfg("GodEquipSlots")[slot]; }

  // Of whoever wears pieces of these grades.
  using GradeOf = std::function<int(int slot)>;
  static std::vector<Suit> MakeSuits(const GradeOf& grade);
  static Suit MakeSealSuit(const GradeOf& grade);
};
