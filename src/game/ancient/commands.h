// Messages of the equipment of gods.
#pragma once
#include "net/item_type.h"
#include "net/refined_piece.h"

namespace AncientCmd {
// Numbers are counted separately for each direction: 5 is kAll from the server but kWear from the
// client, and 6 is kMixed or kTakeOff.
constexpr int kSys = ProtocolIDConst::Ancient;
// The types of items for each slot.
// clang-format off
constexpr int kTypes[] = {
    ItemKinds::itGodWeapon, ItemKinds::itGodDress, ItemKinds::itGodHelmet, ItemKinds::itGodNecklace,
    ItemKinds::itGodBracelet, ItemKinds::itGodBracelet, ItemKinds::itGodRing, ItemKinds::itGodRing,
    ItemKinds::itGodGirdle, ItemKinds::itGodShoes, ItemKinds::itMedal, ItemKinds::itGossip, ItemKinds::itQuankun,
    ItemKinds::itLinglong, ItemKinds::itXiuluo, ItemKinds::itHundun, ItemKinds::itFantian,
    ItemKinds::itGodHuangGuan, ItemKinds::itGodJinZan, ItemKinds::itGodChop, ItemKinds::itGodDrum,
    ItemKinds::itGodCloak, ItemKinds::itTuLongEquipWeapon, ItemKinds::itTuLongEquipDress,
    ItemKinds::itTuLongEquipHelmet, ItemKinds::itTuLongEquipNecklace, ItemKinds::itTuLongEquipBracelet,
    ItemKinds::itTuLongEquipBracelet, ItemKinds::itTuLongEquipRing, ItemKinds::itTuLongEquipRing,
    ItemKinds::itTuLongEquipGirdle, ItemKinds::itTuLongEquipShoes, ItemKinds::itGodHat, ItemKinds::itGodShield,
    ItemKinds::itDragonHeart, ItemKinds::itDragonSoul};
// clang-format on
inline constexpr FromServer<Lot<RefinedPiece, Char>> kAll{kSys, 5};
// Sent for a slot after its piece has changed, also when it has become empty.
inline constexpr FromServer<RefinedPiece> kOne{kSys, 4};
// The server finds the item by its series and compares its type with kTypes for the slot.
inline constexpr FromClient<UChar, Series> kWear{kSys, 5};  // slot, item
inline constexpr FromClient<UChar> kTakeOff{kSys, 6};
// Recipes count from 1, unlike parts: the weapon's second base recipe is sent as 1, 0, 2.
inline constexpr FromClient<UChar, UChar, UChar> kMix{kSys, 7};  // AncientParts::Mix, part from 0, recipe
// AncientParts::Mix, success, item.
inline constexpr FromServer<UChar, bool, UShort> kMixed{kSys, 6};
// Names the wanted item itself, not a row of the exchange table.
inline constexpr FromClient<UShort> kExchange{kSys, 8};  // item to get
}  // namespace AncientCmd
