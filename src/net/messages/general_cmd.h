// Commands of the system General, for everything that belongs to no other system. Running servers know these numbers, so none ever changes.
// A new command takes the number behind the last line; the number of a deleted one isn't used again.
//
//   inline constexpr FromClient<> kEnter{ProtocolIDConst::General, GeneralCmd.MineEnter};  in a feature's commands.h
//   struct SCDeathNotice : Sc<ProtocolIDConst::General, GeneralCmd.DeathNotice> { ... };   or a struct (net/protocol.h)
#pragma once
#include <algorithm>
#include <array>
#include <bit>

inline constexpr struct GeneralCommands {
  int DeathNotice = 1;      // server: killer of the role, and when it may revive
  int Revive = 2;           // client: REALIVE_TYPE
  int QuicklyTransmit = 3;  // client: a transport point
  int SceneTransfer = 4;    // client: scene, tile
  int QuestTransfer = 5;    // client: quest
  int DigBoss = 6;          // client: a corpse
  int DigResult = 7;        // server: 0 when it is over, 2 when something was dug out
  int SetRoleDir = 8;       // client: 0 to 7
  int MedicineBar = 9;      // both: the items on it, place by place
  int HelpTransfer = 10;    // client: scene, tile and the rest of the call for help, as texts
  int AvoidCheat = 11;  // client: claims the award for reading about fraud; server: whether it can be claimed
  int RechargeType = 12;   // client: CHARGE_SHOW_TYPE, the prices that it shows
  int TokenRecharge = 13;  // client: a payment in tokens: amount, what it buys
  // server: dead bosses, last step that was taken, seconds to the next boss
  int PrivilegeQuest = 14;
  int TotalCharge = 15;      // server: all payments of the role
  int RenameGuild = 16;      // client: the item that pays for it, the guild's new name
  int HolyEquipWear = 17;    // client: line, item
  int HolyEquipOff = 18;     // client: line, place
  int HolyEquipBrowse = 19;  // client: role, server
  // server: role, and for each line its items by place, some with data of their own; 0: none
  int HolyEquipList = 20;
  int FindMonster = 21;  // client: whether it must be a boss; server: the nearest one's kind, tile
  // client: a pack; server: bits of those that were paid for, and of those that were claimed
  int FestivalPacks = 22;
  int FestivalBargains = 23;    // client: a bargain; server: how often each was bought
  int FestivalCollection = 24;  // client: a row; server: how often each can still be exchanged
  int FestivalGoods = 25;       // client: goods; server: all that are for sale
  int FestivalBought = 26;      // server: goods, how many times as much the player got, luck
  // client: asks for other goods; server: seconds until the next ones, how often the player may ask, luck
  int FestivalShop = 27;
  // client: kind of tier (one day or several), tier; server: bits of the claimed tiers of both kinds, days
  int FestivalTiers = 28;
  int FestivalLines = 29;  // client: line, day; server: of each line the days and whether each was claimed
  int FestivalBlessings = 30;   // server: the prizes that were won, a bit each
  int FestivalBless = 31;       // both: the server says which prize
  int FestivalKeys = 32;        // server: keys, the prizes that were won, hunts
  int FestivalRefund = 33;      // both: the server says which prize
  int FestivalRefundLog = 34;   // both: how the entries are to be added, the entries
  int FestivalFireworks = 35;   // server: how many are left, what each has shown
  int FestivalFirework = 36;    // both: which one; the server says how many are left, and what it has shown
  int FestivalPacket = 37;      // server: which one there is now, whether it was opened
  int FestivalPacketOpen = 38;  // both: the server says how much was in it, and how much other players got
  int FestivalMedals = 39;      // server: whether the award was claimed, which medals were handed in
  int FestivalMedal = 40;       // both: which one
  int FestivalMedalAward = 41;  // both: the server says whether it was claimed
  int FestivalBoss = 42;        // server: whether it is there
  int FestivalBossNotice = 43;  // server: seconds until it comes
  int FestivalBossEnter = 44;   // client
  int GhostBosses = 45;         // client: asks for them; server: seconds until each boss respawns, by layer
  int GhostBoss = 46;           // server: layer, boss, seconds until it respawns
  int GhostEnter = 47;          // client: layer, boss
  int GuildList = 48;           // client: asks for it; server: all guilds
  int GuildMembers = 49;        // server: members of the role's guild
  int GuildFound = 50;          // client: its name
  int GuildApply = 51;          // client: a guild; server: the applicants
  int GuildAnswer = 52;         // client: an applicant, whether it is accepted
  int GuildPosition = 53;       // client: a member, its new position; 0: it leaves
  int GuildImpeach = 54;        // client
  int GuildStore = 55;          // server: all items there
  int GuildPut = 56;            // client: an item, as in the next two
  int GuildTake = 57;
  int GuildDestroy = 58;
  int InnerShield = 59;  // client: on or off
  int SpentToday = 60;   // server: the diamonds that the role has spent today
  int StarWeapon = 61;   // server: whether the weapon of the star welfare was claimed
  int MountRide = 62;    // client: a mount; 0: get down
  // client: a mount that comes by an item; server: bits of those that have, and the last that was ridden
  int MountOpen = 63;
  int MineEnter = 64;   // client
  int MineState = 65;   // server: the pick, visits of today, ore of this one, and how much still lies there
  int MinePick = 66;    // client: asks for a better one
  int WildBosses = 67;  // server: a scene of the wilds, bits of its bosses that are there
  // client: an item to wear; server: all that is worn, with their levels. So the next two
  int MemoryPieces = 68;
  int WingMethods = 69;
  int MountMethods = 70;
  int Gloves = 71;  // client: a place to raise; server: as above. So the next one
  int Saddles = 72;
  int MethodRaise = 73;  // client: line, place
  int MemoryOff = 74;    // client: a place. So the next one
  int SaddleSplit = 75;
  // client: line, a look to learn; server: bits of those that were learnt, line by line, and the one that the pet has
  int Looks = 76;
  int PetLook = 77;        // client: look of the pet; 0: its own
  int HolyBirdRaise = 78;  // client: a place
} GeneralCmd;

static_assert(
    [] {
      auto numbers = std::bit_cast<std::array<int, sizeof(GeneralCmd) / sizeof(int)>>(GeneralCmd);
      std::ranges::sort(numbers);
      return std::ranges::adjacent_find(numbers) == numbers.end();
    }(),
    "two commands have the same number");
