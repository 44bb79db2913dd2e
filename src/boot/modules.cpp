/*
 * Holds the table of what the running game is made of, and compares it with what is registered.
 * Modules are named by strings that PlayTask looks up at run time through Module::Find, so a name
 * without a class still compiles and only leaves a null entry among the created modules.
 * MissingParts collects such names, together with the ports that have no provider. PlayTask walks
 * the table in a fixed order: the core modules, then the requests for the sheets, then the game
 * modules.
 */
#include "boot/modules.h"

#include "core/port.h"

// Built on the first call and shared from then on, so PlayTask can keep a reference instead of a
// copy. Position counts: a module is created after those above it and deleted before them, so one
// that needs another in either moment must stand below it. The names are keys, so respell one only
// together with its registration. Sheets are paths without an extension: "res/xui/ad" is requested
// as "res/xui/ad.png". Each entry of the three lists adds one step to PlayTask's load_total, so
// the loader bar follows when the table grows.
const ModuleLists& AllModules() {
  // clang-format off
  static const ModuleLists lists{
      .core = {
          "Runner", "EventSystem", "TimerQuest", "NodeCleaner", "CountDown", "ConfigManager", "GameNet",
          "AudioManager", "FpsSampleUtil", "StepPool", "UiDragMgr", "ResManager",
      },
      .game = {
          "RenderUnit", "GameMapHelper", "GameVoManager", "ViewManager", "GameCondMgr", "AvatarManager",
          "UiInstanceMgr", "PopupCtrl", "RemindManager", "ClientCmdCtrl", "DefaultCC", "MiscCC", "Misc2CC", "OtherCC",
          "DropCC", "NPCCC", "GuideUtils", "AutoPKManager", "ItemData", "BagCtrl", "RoleCtrl", "AdCtrl",
          "EquipCtrl", "CommonCtrl", "LoginCtrl", "PerloadCtrl", "MapLoading", "TimeCtrl", "MainuiCtrl",
          "OtherCtrl", "SysMsgCtrl", "SettingCtrl", "SettingProtectCtrl", "FightCtrl", "GuajiCtrl", "Scene",
          "SkillCtrl", "ChatCtrl", "ChatComCtrl", "QuestCtrl", "TeamCtrl", "MailCtrl", "BossCtrl", "PkCtrl",
          "TipCtrl", "BrowseCtrl", "TitleCtrl", "EquipmentCtrl", "QianghuaCtrl", "GoldenEquipStrengthCtrl",
          "StoneCtrl", "MethodCtrl", "WingCtrl", "ZhuangShengCtrl", "InnerCtrl", "FuhuoCtrl", "MapCtrl",
          "ShopCtrl", "WelfareCtrl", "SysActivityCC", "ActivityCtrl", "ActivityWorldBossCC", "ActivityWuLinCC",
          "ActivityWuDaoCC", "ActivityDuoBaoCC", "ActivitySBKCC", "ActivityWorshipCC", "ActivityGuildFlagCC",
          "ActivityExpQuestCC", "ActivityInnerCC", "VipCtrl", "GuildCtrl", "CityHegemonyCtrl",
          "ChargeRewardCtrl", "RankCtrl", "EscortCtrl", "DungeonCtrl", "ExchangeCtrl", "FubenCtrl",
          "OfflineCtrl", "ChongzhiCtrl", "GodFurnaceCtrl", "OfficeCtrl", "FubenMutilCtrl", "CrossServerCtrl",
          "ActiveCtrl", "RecycleCtrl", "RingCtrl", "RingWraithCtrl", "DestinyCtrl", "PrivilegeCtrl",
          "PetCtrl", "BeautyCtrl", "DreamCtrl", "SupportCtrl", "ExchangeGoldCtrl", "FirstChargeGiftCtrl", "PigCtrl",
          "NpcEntranceCtrl", "OpenServerCtrl", "CombineServerCtrl", "CombineTargetCtrl", "AncientUpCtrl",
          "ShenWeiCtrl", "GodsCtrl", "MiningCtrl", "CardHandlebookCtrl", "DressCtrl", "TrainingRoomCtrl",
          "TurnBoxCtrl", "GodEquipComingCtrl", "ValueGiftCtrl", "StandardCtrl", "PetGiftCtrl",
          "GodWeaponWakeCtrl", "TreasureCabinetCtrl", "HolyEquipCtrl", "SkyDungeonCtrl", "MemoryEquipCtrl",
          "MemoryWakeCtrl", "PrayEquipCtrl", "PrayWakeCtrl", "EpicCtrl", "EpicWakeCtrl", "LimitAwardCtrl",
          "PrayCtrl", "RuneCtrl", "RedPacketCtrl", "EquipGiftCtrl", "ChargeSevenCtrl", "FuncPreviewCtrl",
          "ArtifactCtrl", "AncientActCtrl", "MoYuCtrl", "ExpBottleCtrl", "InvestCtrl", "HonorWarCtrl",
          "SuperVipCtrl", "DirectPurchaseCtrl", "MountPurchaseCtrl", "TurntableCtrl", "IllusionCtrl",
          "MountCtrl", "QiuQianCtrl", "InvestTurntableCtrl", "RealAncientCtrl", "StrategyCtrl",
          "TreasureBoxCtrl", "DreamPurchaseCtrl", "FuseCtrl", "EsotericaCtrl", "KillDragonCtrl",
          "DragonEquipCtrl", "CrossMatchCtrl", "MysticalPurchaseCtrl", "SamsaraCtrl", "ZhuLongCtrl",
          "GoldenEquipCtrl", "MountainDungeonCtrl", "CelebrationCtrl", "GodGrainCtrl", "FriendShipCtrl",
          "XFSLCtrl", "BeastCtrl", "TuLongEquipCtrl", "FaBaoCtrl", "AncientAdvanceCtrl", "TaoTieCtrl",
          "AncientRockCtrl", "XSFLCtrl", "BackCtrl", "Back2Ctrl", "LuckBaoCtrl", "WoLongCtrl", "YuanShenCtrl",
          "ZZInvestCtrl", "LimitInvestCtrl", "SZInvestCtrl", "AncientBattleCtrl", "ReinBattleCtrl",
          "AncientHolyCtrl", "XinMoCtrl", "TianMoCtrl",
          "XMTowerCtrl", "GhostBattleCtrl", "AncientSecretCtrl", "AncientSwordCtrl", "WingPromoteCtrl",
          "GuildWarCtrl", "AthleticsEquipCtrl", "LingTiCtrl", "EscortCampCtrl", "DigCtrl", "ZZEquipCtrl",
          "TokenCtrl", "ZhuLingCtrl", "ZhenFaCtrl", "AncientJDCtrl", "SwordBurialBattleCtrl", "Cross5V5Ctrl",
          "SwordCtrl", "CrossTopCtrl", "FourTempleCtrl", "YuHuaCtrl", "HofCtrl", "SupremeCtrl",
          "SupremeAdvanceCtrl", "ShenLianCtrl", "ZZLandCtrl", "EternalFieldCtrl", "WingActCtrl",
          "MountActCtrl", "TotemCtrl", "GloveEquipCtrl", "FlyUpCtrl", "GreekCtrl", "NobilityCtrl",
          "OpenServerInvestCtrl", "XianYuCrtl", "SponsorActCtrl", "AnniversaryCtrl", "PTZSCtrl", "MountEquipCtrl",
      },
      .sheets = {
          "res/xui/scene", "res/xui/fight", "res/xui/attrfly", "res/xui/common_panel2",
          "res/xui/common_panel5", "res/xui/common_level", "res/xui/common_num", "res/xui/common_num2",
          "res/xui/common_btn", "res/xui/common1", "res/xui/common2", "res/xui/common_bar", "res/xui/ad",
          "res/xui/guide", "res/xui/buff", "res/xui/boss_icon", "res/xui/titleword", "res/xui/item_pack0",
          "res/xui/item_pack1", "res/xui/item_pack2", "res/xui/item_pack3", "res/xui/item_pack4",
          "res/xui/item_pack5", "res/xui/item_pack6", "res/xui/item_pack7", "res/xui/item_pack8",
      },
  };
  // clang-format on
  return lists;
}

// Looks the makers up but calls none, so it can run without starting the game, as long as classes
// and ports have been registered before. The result keeps the order of the lists, core before
// game, with the ports last; a name that is listed twice and has no class is reported twice. An
// empty result means that nothing is missing. The sheets are not looked at, so a missing picture
// does not show up here.
std::vector<std::string> MissingParts() {
  std::vector<std::string> missing;
  for (const auto* list : {&AllModules().core, &AllModules().game})
    for (const std::string& name : *list)
      if (!Module::Find(name)) missing.push_back(name);
  // A port such as MainLoaderApi::LookForUpdate gets its function from a PROVIDE line in another
  // file, so whether it has one is asked at run time. Port names join the module names in one
  // list, with no mark to tell them apart.
  for (const PortBase* port : PortBase::All())
    if (!port->IsProvided()) missing.push_back(port->GetName());
  return missing;
}
