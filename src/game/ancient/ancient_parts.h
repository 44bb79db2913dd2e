// Recipes and sets of the equipment of gods, for client and local server.
#pragma once
#include "core/value.h"
#include "ui/equip/suit.h"

struct AncientParts {
  // clang-format off
  enum AncientSlot {
    Weapon = 0, Dress = 1, Helmet = 2, Necklace = 3, BraceletLeft = 4, BraceletRight = 5, RingLeft = 6,
    RingRight = 7, Girdle = 8, Shoes = 9, medal = 10, seal1 = 11, seal6 = 16, huangGuan = 17, jinZan = 18,
    chop = 19, drum = 20, cloak = 21, tuLongWeapon = 22, tuLongShoes = 31, hat = 32, shield = 33, dragonHeart = 34,
    dragonSoul = 35, kSlots
  };
  // clang-format on

  // Kinds of recipes, as in AncientCmd::kMix. Each table has a row for each part: {name, nPos, allLev = {{needTakeOnItem, nItemId, consume,
  // needFsLev, sex}}}, and the days or merges of the server from which it is open. Requests name it by its nPos.
  enum Mix { Base = 1, Seal, Rare, Dragon };
  static Value GetParts(Mix mix, int profession);
  static int GetSlot(Mix mix, int row, const Value& part);  // of a row, from 1
  static bool IsOpen(const Value& part, int open_days, int merges, int merged_days) {
    return open_days >= part["openDay"].Int() && merges >= part["combineCount"].Int() &&
           merged_days >= part["combineDay"].Int();
  }
  // Effects of a slot by the grade of its piece: {name, attrDesc, does, allLev = {{nAddPropRate}}, skilLev = {{name, desc, rate}}}.
  static Value GetAncientCfg(int slot) { return Cfg("GodEquipSlots")[slot]; }

  // The grade of the piece in a slot: sets are made for the own role and for other players.
  using GradeOf = std::function<int(int slot)>;
  static std::vector<Suit> MakeSuits(const GradeOf& grade);
  static Suit MakeSealSuit(const GradeOf& grade);
};
