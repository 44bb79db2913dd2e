// The commands of the system General, which has whatever belongs to no other. New ones go to the end, a line each:
// client and server count them from here.
//
//   inline constexpr FromClient<> kEnter{ProtocolIDConst::General, GeneralCmd::MineEnter};  in a feature's commands.h
//   struct SCDeathNotice : Sc<ProtocolIDConst::General, GeneralCmd::DeathNotice> { ... };   or a struct (net/protocol.h)
#pragma once

namespace GeneralCmd {
enum : int {
  None,
  DeathNotice,      // server: who killed the role, and when it may revive
  Revive,           // client: REALIVE_TYPE
  QuicklyTransmit,  // client: a transport point
  SceneTransfer,    // client: scene, tile
  QuestTransfer,    // client: quest
  DigBoss,          // client: a corpse
  DigResult,        // server: 0 when it is over, 2 when something was dug out
  SetRoleDir,       // client: 0 to 7
  MedicineBar,      // both: the items on it, place by place
  HelpTransfer,     // client: scene, tile and what else the call for help says, as texts
  AvoidCheat,       // client: the award for reading about fraud; server: whether it can still be had
  RechargeType,     // client: CHARGE_SHOW_TYPE, the prices that it shows
  TokenRecharge,    // client: a payment in tokens: amount, what it buys
  PrivilegeQuest,  // server: how many of its bosses are dead, the last step that was taken, seconds to the next boss
  TotalCharge,      // server: what the role has paid since it exists
  RenameGuild,      // client: the item that pays for it, the guild's new name
  HolyEquipWear,    // client: line, item
  HolyEquipOff,     // client: line, place
  HolyEquipBrowse,  // client: role, server
  HolyEquipList,  // server: role, and of each line the items by place, some with what they have of their own; 0: none
  FindMonster,    // client: whether it must be a boss; server: the nearest one's kind, tile
  FestivalPacks,  // client: a pack; server: bits of those that were paid for, and of those that were claimed
  FestivalBargains,    // client: a bargain; server: how often each was bought
  FestivalCollection,  // client: a row; server: how often each can still be exchanged
  FestivalGoods,       // client: goods; server: all that are for sale
  FestivalBought,      // server: goods, how many times as much the player got, luck
  FestivalShop,  // client: other goods, please; server: seconds until there are others, how often one may ask, luck
  FestivalTiers,  // client: of a day or of several, a tier; server: bits of those claimed, of both kinds, and days
  FestivalLines,       // client: line, day; server: of each line the days and whether each was claimed
  FestivalBlessings,   // server: the prizes that were won, a bit each
  FestivalBless,       // both: the server says which prize
  FestivalKeys,        // server: keys, the prizes that were won, hunts
  FestivalRefund,      // both: the server says which prize
  FestivalRefundLog,   // both: how the entries are to be added, the entries
  FestivalFireworks,   // server: how many are left, what each has shown
  FestivalFirework,    // both: which one; the server says how many are left, and what it has shown
  FestivalPacket,      // server: which one there is now, whether it was opened
  FestivalPacketOpen,  // both: the server says how much was in it, and who else had how much
  FestivalMedals,      // server: whether the award was claimed, which medals were handed in
  FestivalMedal,       // both: which one
  FestivalMedalAward,  // both: the server says whether it was claimed
  FestivalBoss,        // server: whether it is there
  FestivalBossNotice,  // server: seconds until it comes
  FestivalBossEnter,   // client
  GhostBosses,         // client: please; server: of each layer its bosses, the seconds until each is back
  GhostBoss,           // server: layer, boss, the seconds until it is back
  GhostEnter,          // client: layer, boss
  GuildList,           // client: asks for it; server: all guilds
  GuildMembers,        // server: who is in the role's own
  GuildFound,          // client: its name
  GuildApply,          // client: a guild; server: who asks for a place
  GuildAnswer,         // client: who has asked, whether it gets one
  GuildPosition,       // client: a member, and what it becomes; 0: it leaves
  GuildImpeach,        // client
  GuildStore,          // server: all that lies there
  GuildPut,            // client: an item, as in the next two
  GuildTake,
  GuildDestroy,
  InnerShield,  // client: whether it shall be on
  SpentToday,   // server: the diamonds that the role has spent today
  StarWeapon,   // server: whether the weapon of the star welfare was claimed
  MountRide,    // client: a mount; 0: get down
  MountOpen,  // client: a mount that comes by an item; server: bits of those that have, and the last that was ridden
  MineEnter,     // client
  MineState,     // server: the pick, visits of today, ore of this one, and how much still lies there
  MinePick,      // client: a better one
  WildBosses,    // server: a scene of the wilds, bits of its bosses that are there
  MemoryPieces,  // client: an item to wear; server: all that is worn, with their levels. So the next two
  WingMethods,
  MountMethods,
  Gloves,  // client: a place to raise; server: as above. So the next one
  Saddles,
  MethodRaise,  // client: line, place
  MemoryOff,    // client: a place. So the next one
  SaddleSplit,
  Looks,  // client: line, a look to learn; server: bits of those that were learnt, line by line, and the one that the pet has
  PetLook,        // client: that it shall have; 0: its own
  HolyBirdRaise,  // client: a place
};
}  // namespace GeneralCmd
