#pragma once

// The places where tips are opened. Their buttons depend on it.
namespace EquipTip {
// clang-format off
enum FromView {
  FROM_NORMAL, FROM_BAG,
  FROM_BAG_EQUIP,      // worn by the role, in param["slot"] of its line
  FROM_EQUIP_COMPARE,  // the same, beside another one
  FROM_BROWSE_ROLE, FROM_BROWSE_BEAUTY, FROM_BROWSE_MONSTER,  // of other players
  FROM_CHAT_ROLE, FROM_BUY, FROM_LUCKCARD, FROM_METHOD_PAGE,

  // The item lies in one of two grids that are open side by side.
  FROM_BAG_ON_BAG_STORAGE, FROM_STORAGE_ON_BAG_STORAGE, FROM_BAG_ON_GUILD_STORAGE, FROM_STORAGE_ON_GUILD_STORAGE,
  FROM_EXCHANGE_BAG, FROM_EXCHANGE_GOLD_VIEW, FROM_XUNBAO_BAG, FROM_GOD_GRAIN_STORE,

  FROM_EQUIP_STONE,  // a gem that is set: {equip_slot, stone_slot}
  FROM_BAG_STONE     // a gem in the bag
};
// clang-format on
}  // namespace EquipTip
