// The kinds of items, by the numbers that client and server share, and which of them belong together:
// ItemData::GetIsRune(item->type).
#pragma once
#include <cstdint>
#include <initializer_list>

namespace detail {
class ItemTypeSet {
 public:
  struct Range {
    constexpr Range(int only) : first(only), last(only) {}
    constexpr Range(int f, int l) : first(f), last(l) {}
    int first, last;
  };
  constexpr ItemTypeSet(std::initializer_list<Range> ranges) {
    for (Range range : ranges)
      for (int type = range.first; type <= range.last; ++type) bits_[type / 64] |= uint64_t(1) << type % 64;
  }
  constexpr bool operator()(int type) const {
    return type >= 0 && type < kMost && (bits_[type / 64] >> type % 64 & 1);
  }

 private:
  static constexpr int kMost = 448;
  uint64_t bits_[kMost / 64]{};
};
}  // namespace detail

// Features reach all of this through ItemData.
struct ItemKinds {
  using Set = detail::ItemTypeSet;

  // clang-format off
  enum ItemType {
    itUndefinedType, itWeapon, itDress, itHelmet, itNecklace, itBracelet, itRing, itGirdle, itShoes,
    itBaseEquipment, itEquipProduceTheBest = 9, itWarmBloodDivinesword = 9, itWarmBloodGodNail,
    itWarmBloodElbowPads, itWarmBloodShoulderPads, itWarmBloodHats, itWarmBloodWarDrum,
    itWarmBloodPendant, itWarmBloodKneecap, itHandedDownDress = 30, itHandedDownHelmet,
    itHandedDownNecklace, itHandedDownBracelet, itHandedDownRing, itHandedDownGirdle, itHandedDownShoes,
    itHandedDownWeapon, itHandedDownScapula, itHandedDownCuirass, itHandedDownBarcer, itHandedDownKnee,
    itEquipMax = 41, itDragonHeart = 45, itDragonSoul, itHeroEquipMin = 49, itHeroCuff, itHeroNecklace,
    itHeroDecorations, itHeroEquipMax = 52, itAvoidRing = 55, itPowerRing, itDominateRing, itGodHat,
    itGodShield, itGodWeapon, itGodDress, itGodHelmet, itGodNecklace, itGodBracelet, itGodRing,
    itGodGirdle, itGodShoes, itMedal, itGossip, itQuankun, itLinglong, itXiuluo, itHundun, itFantian,
    itGodHuangGuan, itGodJinZan, itGodChop, itGodCloak, itGodDrum, itFateItem1, itFateItem2, itFateItem3,
    itFateItem4, itFateGodItem1, itFateGodItem2, itFateGodItem3, itFateGodItem4, itGuildRename = 89,
    itRename, itTurnBox, itMagical, itOre, itHolyDragon, itMemoryEquip, itCute, itRealAncient, itBeauty,
    itBeautyPaper, itPotion, itQuestItem, itFunctionItem, itMedicaments, itFastMedicaments,
    itItemDiamond, itItemEquivalence, itItemEquipEnhance, itItemSkillMiji, itItemPetSkill,
    itPetMedicaments, itPetFastMedicaments, itPetSkinChange, itHpPot, itMine, itRedPacket, itEsoterica,
    itMethod, itEpic, itRune, itFashion, itHuanWu, itDressPart, itTreasureMap, itPokedex, itHuanYu,
    itInscriptions, itSupreme, itDemon, itTotem, itGloveEquip, itDragonHoly, itHolyMin = 131,
    itWhiteTigerHoly, itRosefinchHoly, itXuanWuHoly, itUnicornHoly, itHolyMax = 135, itWingVice,
    itWingGod, itPalsyRing, itReviveRing, itMethodMount, itPetIllusion, itFlyUp, itZhanwen, itSelectItem,
    itExcalibur, itZodiac, itExcaliburSprite, itGreek, itWingSoulStone, itWindHoly, itRainHoly,
    itThunderHoly, itElectricHoly, itDarkHoly, itCardBoss1, itCardBoss2, itCardBoss3, itCardBoss4,
    itCardBoss5, itCardGod1, itCardGod2, itCardGod3, itCardGod4, itCardGod5, itCardGod6, itCardBeauty,
    itHolyTiger, itFlameRing, itMountEquip, itSelectRandom, itTreasureBox, itRedpacketNormal, itCutRing,
    itDefendRing, itDragonMaterial, itSamsara, itXinMo1, itXinMo2, itXinMo3, itTuLongEquipWeapon,
    itTuLongEquipDress, itTuLongEquipHelmet, itTuLongEquipNecklace, itTuLongEquipBracelet,
    itTuLongEquipRing, itTuLongEquipGirdle, itTuLongEquipShoes, itGoldenEquipWeapon = 191,
    itGoldenEquipDress, itGoldenEquipHelmet, itGoldenEquipNecklace, itGoldenEquipBracelet,
    itGoldenEquipRing, itGoldenEquipGirdle, itGoldenEquipShoes, itHolyBirdWeapon, itHolyBirdDress,
    itHolyBirdHelmet, itHolyBirdNecklace, itHolyBirdBracelet, itHolyBirdRing, itHolyBirdGirdle,
    itHolyBirdShoes, itPrayEquip, itGodGrain1, itGodGrain2, itGodGrain3, itMountIllusion, itFriendship,
    itFriendshipRing, itFaBao1, itFaBao2, itFaBao3, itFaBao4, itFaBao5, itFaBao6, itAncientRock,
    itHolySoul, itShenZhuangCard, itFootprint, itChuanShiCard, itJinZhuangCard, itTuLongCard,
    itYuanShenWeapon, itYuanShenDress, itYuanShenHelmet, itYuanShenNecklace, itYuanShenBracelet,
    itYuanShenRing, itYuanShenGirdle, itYuanShenShoes, itHolyTurtle, itAncientHoly, itXinMo4, itXinMo5,
    itXinMo6, itTianMo, itWingIllusion, itQiTian, itAthleticsEquip, itDragonRebornMat, itZZDragon,
    itRingWraith, itIllusionItem, itZhenFa1, itSword, itAoBing, itSurpriseBox, itYuHua, itHoop, itPacket,
    itIllusionWing = 400, itIllusionMount, itAudit = 403
  };

  enum UseCondition {  // of ItemCfg::conds
    ucLevel = 1, ucGender, ucJob, ucMarried, ucFengShenLevel, ucCampTitle, ucAchievePoint,
    ucPhysicalAttackMax, ucMagicAttackMax, ucWizardAttackMax, ucSocialMask, ucBattlePower, ucMinCircle,
    ucMaxCircle, ucFamousPeople, ucHeroTopLevel, ucHeroTopCircle, ucEpicSoulLv, ucRuneSuitID,
    ucRuneTakeOnPos, ucDestinyLevel, ucSamsaraLevel, ucFriendshipLevel, ucYuanShen, ucTianMo
  };
  // clang-format on

  enum BatchStatus { BatchUse = 2, OpenView = 10, OpenViewAndBatchUse = 11 };  // of ItemCfg::batchStatus

  // --- equipment: the common kind, rings, wings, destiny ---
  static constexpr Set IsBaseEquipType{{itWeapon, itShoes}}, GetIsRingType{itPalsyRing, itReviveRing},
      GetIsSpecialRing{itAvoidRing, itPowerRing, itDominateRing, itCutRing, itDefendRing},
      GetIsDominateRing{itDominateRing}, GetIsFlameRing{itFlameRing}, GetIsRingWraith{itRingWraith},
      GetIsWingEquipType{itWingVice, itWingGod}, GetIsWingEquipTypeF{itWingVice},
      GetIsWingEquipTypeG{itWingGod}, GetIsDestinyEquipType{{itFateItem1, itFateGodItem4}},
      GetIsDestinyEquipTypeF{{itFateItem1, itFateItem4}},
      GetIsDestinyEquipTypeG{{itFateGodItem1, itFateGodItem4}};

  // --- equipment of gods ---
  static constexpr Set GetIsAncientType{
      itDragonHeart, itDragonSoul, {itGodHat, itGodDrum}, {itTuLongEquipWeapon, itTuLongEquipShoes}},
      GetIsAncientBaseType{{itGodWeapon, itGodShoes}}, GetIsAncientWeapon{itGodWeapon},
      GetIsAncientDress{itGodDress}, GetIsAncientMedalType{itMedal},
      GetIsAncientSealType{{itGossip, itFantian}}, GetIsAncientChopType{itGodChop},
      GetIsAncientRareType{itDragonHeart,  itDragonSoul, itGodHat,   itGodShield,
                           itGodHuangGuan, itGodJinZan,  itGodCloak, itGodDrum},
      GetIsGodHatShield{itGodHat, itGodShield}, GetIsGodCloakDrum{itGodCloak, itGodDrum},
      GetIsDragonSoulHeart{itDragonHeart, itDragonSoul},
      GetIsAncientRareDragonType{{itTuLongEquipWeapon, itTuLongEquipShoes}},
      GetIsAncientRareDragonBanType{{itTuLongEquipHelmet, itTuLongEquipShoes}},
      GetIsRealAncient{itRealAncient}, GetIsAncientRock{itAncientRock}, GetIsAncientHoly{itAncientHoly};

  // --- other lines of equipment ---
  static constexpr Set GetIsHolyEquip{itHolyDragon}, GetIsHolyTiger{itHolyTiger},
      GetIsHolyBird{{itHolyBirdWeapon, itHolyBirdShoes}}, GetIsHolyTurtle{itHolyTurtle},
      GetIsHolySoul{itHolySoul}, GetIsGoldenEquip{{itGoldenEquipWeapon, itGoldenEquipShoes}},
      GetIsYuanShen{{itYuanShenWeapon, itYuanShenShoes}},
      GetIsXinMo{{itXinMo1, itXinMo3}, {itXinMo4, itXinMo6}}, GetIsTianMo{itTianMo}, GetIsQiTian{itQiTian},
      GetIsAoBing{itAoBing}, GetIsSupreme{itSupreme}, GetIsAthleticsEquip{itAthleticsEquip},
      GetIsZZDragon{itZZDragon}, GetIsZhenFa{itZhenFa1}, GetIsSword{itSword}, GetIsSamsara{itSamsara},
      GetIsFriendship{itFriendship}, GetIsFriendshipRing{itFriendshipRing},
      GetIsFaBaoEquip{{itFaBao1, itFaBao6}}, GetIsGodGrain{itGodGrain1, itGodGrain2, itGodGrain3},
      GetIsMemoryEquip{itMemoryEquip}, GetIsEpicEquip{itEpic}, GetIsPrayEquip{itPrayEquip},
      GetIsMagical{itMagical}, GetIsTotem{itTotem}, GetIsGlove{itGloveEquip}, GetIsFlyUp{itFlyUp},
      GetIsGreek{itGreek}, GetIsEsoterica{itEsoterica}, GetIsMethod{itMethod},
      GetIsMethodMount{itMethodMount}, GetIsInscriptions{itInscriptions}, GetIsRune{itRune};

  // --- companions and looks ---
  static constexpr Set GetIsMountEquip{itMountEquip}, GetIsMountIllusion{itMountIllusion},
      GetIsWingIllusion{itWingIllusion}, GetIsIllusionWing{itIllusionWing}, GetIsIllusionItem{itIllusionItem},
      GetIsPetIllusion{itPetIllusion}, GetIsCuteType{itCute}, GetIsBeautyEquip{itBeauty},
      GetIsBeautyPaper{itBeautyPaper}, GetIsFashion{itFashion}, GetIsHuanWu{itHuanWu}, GetIsHuanYu{itHuanYu},
      GetIsDressPart{itDressPart}, GetIsFootprint{itFootprint};

  // --- cards ---
  static constexpr Set GetIsCard{itPokedex}, GetIsCardType{{itCardBoss1, itCardBeauty}},
      GetIsCardBossType{{itCardBoss1, itCardBoss5}}, GetIsCardGodType{{itCardGod1, itCardGod6}},
      GetIsCardBeautyType{itCardBeauty},
      GetIsGodCardType{itShenZhuangCard, itChuanShiCard, itJinZhuangCard, itTuLongCard};

  // --- what is used up ---
  static constexpr Set GetIsFunction{itFunctionItem}, GetIsStuff{itFunctionItem, itItemEquivalence},
      GetIsSelectItem{itSelectItem}, GetIsPotion{itPotion}, GetIsMedicaments{itMedicaments},
      GetIsFastMedicaments{itFastMedicaments}, GetIsStone{itItemDiamond}, GetIsOre{itOre},
      GetIsDragonMaterial{itDragonMaterial}, GetIsDragonRebornMaterial{itDragonRebornMat},
      GetIsTurnBox{itTurnBox}, GetIsTreasureBox{itTreasureBox}, GetIsSurpriseBox{itSurpriseBox},
      GetIsPacket{itPacket}, GetIsRedPacket{itRedPacket}, GetIsRedPacketNormal{itRedpacketNormal};

  static constexpr Set CanUseItemType{
      itGuildRename,  itRename,          itTurnBox,         itCute,          itBeautyPaper, itPotion,
      itFunctionItem, itMedicaments,     itFastMedicaments, itItemSkillMiji, itHpPot,       itFashion,
      itHuanWu,       itHuanYu,          itInscriptions,    itSelectItem,    itGreek,       itSelectRandom,
      itTreasureBox,  itRedpacketNormal, itSurpriseBox,     itPacket,        itTreasureMap};

  static constexpr bool GetIsEquipType(int type) { return type <= itEquipMax; }  // 0 too
  static constexpr bool GetIsAngel(int type, int stype) { return type == itDemon && stype == 2; }
  static constexpr bool GetIsDemon(int type, int stype = 0) { return type == itDemon && stype != 2; }
};
