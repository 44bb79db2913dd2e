// The kinds of items, by the numbers that client and server share, and which of them belong together:
// ItemData::GetIsRune(item->type).
#pragma once
#include <cstdint>
#include <initializer_list>

namespace detail {
// Holds one bit for each item type, so a lookup costs a single shift however many types belong.
// The sets below are constexpr objects that the compiler fills, and operator() lets callers use
// them like functions: GetIsXinMo(178) is true.
class ItemTypeSet {
 public:
  // Both ends belong to the range. If first is greater than last, the filling loop doesn't run and
  // the range adds nothing.
  struct Range {
    // Not explicit, so that a bare enumerator in a list turns into a range of one type.
    constexpr Range(int only) : first(only), last(only) {}
    // Needs braces of its own within the list: {{itWeapon, itShoes}} is one range from 1 to 8,
    // while {itWeapon, itShoes} would be the two types 1 and 8 alone.
    constexpr Range(int f, int l) : first(f), last(l) {}
    int first, last;
  };
  // Type 68 sets bit 4 of word 1, as 68 / 64 is 1 and 68 % 64 is 4. Bits are or-ed in, so ranges
  // may overlap or come in any order. A type below 0 or from kMost on would leave the array or
  // shift by a negative count, which the compiler rejects while it evaluates a constexpr set.
  constexpr ItemTypeSet(std::initializer_list<Range> ranges) {
    for (Range range : ranges)
      for (int type = range.first; type <= range.last; ++type) bits_[type / 64] |= uint64_t(1) << type % 64;
  }
  // Takes any int, so a type that is unknown here can be passed as it came: -1, 300 and 448 all
  // give false.
  constexpr bool operator()(int type) const {
    // The bounds have to be tested first, since they guard the index. % binds tighter than >>, and
    // >> tighter than &, so for 68 this is (bits_[1] >> 4) & 1.
    return type >= 0 && type < kMost && (bits_[type / 64] >> type % 64 & 1);
  }

 private:
  // Exclusive upper bound, and a multiple of 64: otherwise the division below would round down and
  // leave the top types without a word. 448 makes 7 words; the highest type, itAudit with 403, is
  // bit 19 of word 6. A type from 448 on needs a larger bound.
  static constexpr int kMost = 448;
  // The braces start all words at zero, which the constructor relies on because it only ever adds
  // bits.
  uint64_t bits_[kMost / 64]{};
};
}  // namespace detail

// Features reach all of this through ItemData.
struct ItemKinds {
  using Set = detail::ItemTypeSet;

  // clang-format off
  enum ItemType {
    // Many sets below are ranges between two of these names. A new type whose number falls between
    // the ends of such a range joins the set without any change there.
    itUndefinedType = 0, itWeapon = 1, itDress = 2, itHelmet = 3, itNecklace = 4, itBracelet = 5, itRing = 6,
    // Number 9 has three names, so only one of them can be a case in a switch. IsBaseEquipType
    // ends at itShoes, 8, and leaves it out.
    itGirdle = 7, itShoes = 8, itBaseEquipment = 9, itEquipProduceTheBest = 9, itWarmBloodDivinesword = 9,
    itWarmBloodGodNail = 10, itWarmBloodElbowPads = 11, itWarmBloodShoulderPads = 12, itWarmBloodHats = 13,
    itWarmBloodWarDrum = 14, itWarmBloodPendant = 15, itWarmBloodKneecap = 16, itHandedDownDress = 30,
    itHandedDownHelmet = 31, itHandedDownNecklace = 32, itHandedDownBracelet = 33, itHandedDownRing = 34,
    // itEquipMax is another name for itHandedDownKnee and the bound of GetIsEquipType. Equipment
    // with higher numbers, such as itGodWeapon with 60, doesn't pass that test.
    itHandedDownGirdle = 35, itHandedDownShoes = 36, itHandedDownWeapon = 37, itHandedDownScapula = 38,
    itHandedDownCuirass = 39, itHandedDownBarcer = 40, itHandedDownKnee = 41, itEquipMax = 41, itDragonHeart = 45,
    // itHeroEquipMin lies one below the first hero item, itHeroCuff, whereas itHeroEquipMax equals
    // the last one. A test from Min to Max therefore lets 49 through as well.
    itDragonSoul = 46, itHeroEquipMin = 49, itHeroCuff = 50, itHeroNecklace = 51, itHeroDecorations = 52,
    itHeroEquipMax = 52, itAvoidRing = 55, itPowerRing = 56, itDominateRing = 57, itGodHat = 58, itGodShield = 59,
    // GetIsAncientType takes 58 to 79 as a whole, and the narrower sets divide it without overlap:
    // base 60 to 67, medal 68, seals 69 to 74, chop 77, and the rare ones 58, 59, 75, 76, 78 and
    // 79. A type that moves between these sets has to leave one and enter the other.
    itGodWeapon = 60, itGodDress = 61, itGodHelmet = 62, itGodNecklace = 63, itGodBracelet = 64, itGodRing = 65,
    itGodGirdle = 66, itGodShoes = 67, itMedal = 68, itGossip = 69, itQuankun = 70, itLinglong = 71, itXiuluo = 72,
    itHundun = 73, itFantian = 74, itGodHuangGuan = 75, itGodJinZan = 76, itGodChop = 77, itGodCloak = 78,
    // Two runs of four: GetIsDestinyEquipTypeF takes 80 to 83, GetIsDestinyEquipTypeG 84 to 87,
    // and GetIsDestinyEquipType both.
    itGodDrum = 79, itFateItem1 = 80, itFateItem2 = 81, itFateItem3 = 82, itFateItem4 = 83, itFateGodItem1 = 84,
    itFateGodItem2 = 85, itFateGodItem3 = 86, itFateGodItem4 = 87, itGuildRename = 89, itRename = 90,
    itTurnBox = 91, itMagical = 92, itOre = 93, itHolyDragon = 94, itMemoryEquip = 95, itCute = 96,
    itRealAncient = 97, itBeauty = 98, itBeautyPaper = 99, itPotion = 100, itQuestItem = 101, itFunctionItem = 102,
    itMedicaments = 103, itFastMedicaments = 104, itItemDiamond = 105, itItemEquivalence = 106,
    itItemEquipEnhance = 107, itItemSkillMiji = 108, itItemPetSkill = 109, itPetMedicaments = 110,
    itPetFastMedicaments = 111, itPetSkinChange = 112, itHpPot = 113, itMine = 114, itRedPacket = 115,
    itEsoterica = 116, itMethod = 117, itEpic = 118, itRune = 119, itFashion = 120, itHuanWu = 121,
    itDressPart = 122, itTreasureMap = 123, itPokedex = 124, itHuanYu = 125, itInscriptions = 126, itSupreme = 127,
    // itHolyMin and itHolyMax are second names for 131 and 135. The types itWindHoly to
    // itDarkHoly, 150 to 154, lie outside these bounds.
    itDemon = 128, itTotem = 129, itGloveEquip = 130, itDragonHoly = 131, itHolyMin = 131, itWhiteTigerHoly = 132,
    itRosefinchHoly = 133, itXuanWuHoly = 134, itUnicornHoly = 135, itHolyMax = 135, itWingVice = 136,
    itWingGod = 137, itPalsyRing = 138, itReviveRing = 139, itMethodMount = 140, itPetIllusion = 141, itFlyUp = 142,
    itZhanwen = 143, itSelectItem = 144, itExcalibur = 145, itZodiac = 146, itExcaliburSprite = 147, itGreek = 148,
    itWingSoulStone = 149, itWindHoly = 150, itRainHoly = 151, itThunderHoly = 152, itElectricHoly = 153,
    // The cards run from 155 to 166 without a gap: GetIsCardBossType ends at 159, GetIsCardGodType
    // covers 160 to 165, and 166 is itCardBeauty. GetIsCardType spans all three.
    itDarkHoly = 154, itCardBoss1 = 155, itCardBoss2 = 156, itCardBoss3 = 157, itCardBoss4 = 158, itCardBoss5 = 159,
    itCardGod1 = 160, itCardGod2 = 161, itCardGod3 = 162, itCardGod4 = 163, itCardGod5 = 164, itCardGod6 = 165,
    itCardBeauty = 166, itHolyTiger = 167, itFlameRing = 168, itMountEquip = 169, itSelectRandom = 170,
    itTreasureBox = 171, itRedpacketNormal = 172, itCutRing = 173, itDefendRing = 174, itDragonMaterial = 175,
    // itXinMo1 to itXinMo3 are 177 to 179, but itXinMo4 to itXinMo6 are 237 to 239, so GetIsXinMo
    // needs two ranges. A single one would take in everything between, such as
    // itTuLongEquipWeapon.
    itSamsara = 176, itXinMo1 = 177, itXinMo2 = 178, itXinMo3 = 179, itTuLongEquipWeapon = 180,
    // The order within the line matters: GetIsAncientRareDragonBanType begins at the helmet, 182,
    // and so leaves out weapon and dress, 180 and 181.
    itTuLongEquipDress = 181, itTuLongEquipHelmet = 182, itTuLongEquipNecklace = 183, itTuLongEquipBracelet = 184,
    itTuLongEquipRing = 185, itTuLongEquipGirdle = 186, itTuLongEquipShoes = 187, itGoldenEquipWeapon = 191,
    // This line of equipment ends at 198 and the next begins at 199, so a range that is one too
    // long would mix the two.
    itGoldenEquipDress = 192, itGoldenEquipHelmet = 193, itGoldenEquipNecklace = 194, itGoldenEquipBracelet = 195,
    itGoldenEquipRing = 196, itGoldenEquipGirdle = 197, itGoldenEquipShoes = 198, itHolyBirdWeapon = 199,
    itHolyBirdDress = 200, itHolyBirdHelmet = 201, itHolyBirdNecklace = 202, itHolyBirdBracelet = 203,
    itHolyBirdRing = 204, itHolyBirdGirdle = 205, itHolyBirdShoes = 206, itPrayEquip = 207, itGodGrain1 = 208,
    itGodGrain2 = 209, itGodGrain3 = 210, itMountIllusion = 211, itFriendship = 212, itFriendshipRing = 213,
    itFaBao1 = 214, itFaBao2 = 215, itFaBao3 = 216, itFaBao4 = 217, itFaBao5 = 218, itFaBao6 = 219,
    // itFootprint, 223, sits between two of the cards in GetIsGodCardType. That set therefore
    // names its four types one by one instead of as a range.
    itAncientRock = 220, itHolySoul = 221, itShenZhuangCard = 222, itFootprint = 223, itChuanShiCard = 224,
    itJinZhuangCard = 225, itTuLongCard = 226, itYuanShenWeapon = 227, itYuanShenDress = 228,
    itYuanShenHelmet = 229, itYuanShenNecklace = 230, itYuanShenBracelet = 231, itYuanShenRing = 232,
    itYuanShenGirdle = 233, itYuanShenShoes = 234, itHolyTurtle = 235, itAncientHoly = 236, itXinMo4 = 237,
    itXinMo5 = 238, itXinMo6 = 239, itTianMo = 240, itWingIllusion = 241, itQiTian = 242, itAthleticsEquip = 243,
    itDragonRebornMat = 244, itZZDragon = 245, itRingWraith = 246, itIllusionItem = 247, itZhenFa1 = 248,
    itSword = 249, itAoBing = 250, itSurpriseBox = 251, itYuHua = 252, itHoop = 253, itPacket = 254,
    // The numbers jump from 254 to 400. What lies between has no name and belongs to no set.
    itIllusionWing = 400, itIllusionMount = 401, itAudit = 403
  };

  // Runs from 1 to 25 without a gap, so 0 names no condition.
  enum UseCondition {  // of ItemCfg::conds
    ucLevel = 1, ucGender = 2, ucJob = 3, ucMarried = 4, ucFengShenLevel = 5, ucCampTitle = 6, ucAchievePoint = 7,
    ucPhysicalAttackMax = 8, ucMagicAttackMax = 9, ucWizardAttackMax = 10, ucSocialMask = 11, ucBattlePower = 12,
    ucMinCircle = 13, ucMaxCircle = 14, ucFamousPeople = 15, ucHeroTopLevel = 16, ucHeroTopCircle = 17,
    ucEpicSoulLv = 18, ucRuneSuitID = 19, ucRuneTakeOnPos = 20, ucDestinyLevel = 21, ucSamsaraLevel = 22,
    ucFriendshipLevel = 23, ucYuanShen = 24, ucTianMo = 25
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

  // --- consumables ---
  static constexpr Set GetIsFunction{itFunctionItem}, GetIsStuff{itFunctionItem, itItemEquivalence},
      GetIsSelectItem{itSelectItem}, GetIsPotion{itPotion}, GetIsMedicaments{itMedicaments},
      GetIsFastMedicaments{itFastMedicaments}, GetIsStone{itItemDiamond}, GetIsOre{itOre},
      GetIsDragonMaterial{itDragonMaterial}, GetIsDragonRebornMaterial{itDragonRebornMat},
      GetIsTurnBox{itTurnBox}, GetIsTreasureBox{itTreasureBox}, GetIsSurpriseBox{itSurpriseBox},
      GetIsPacket{itPacket}, GetIsRedPacket{itRedPacket}, GetIsRedPacketNormal{itRedpacketNormal};

  // Lists single types, and none follows from another: itRedpacketNormal is here but itRedPacket
  // isn't, and itMedicaments is but itPetMedicaments isn't. A new type stays out until it is
  // added.
  static constexpr Set CanUseItemType{
      itGuildRename,  itRename,          itTurnBox,         itCute,          itBeautyPaper, itPotion,
      itFunctionItem, itMedicaments,     itFastMedicaments, itItemSkillMiji, itHpPot,       itFashion,
      itHuanWu,       itHuanYu,          itInscriptions,    itSelectItem,    itGreek,       itSelectRandom,
      itTreasureBox,  itRedpacketNormal, itSurpriseBox,     itPacket};

  // A plain comparison, unlike the sets: negative numbers and the unnamed ones from 17 to 29 pass
  // too.
  static constexpr bool GetIsEquipType(int type) { return type <= itEquipMax; }  // 0 too
  // Angels and demons share the type itDemon, and only subtype 2 tells them apart.
  static constexpr bool GetIsAngel(int type, int stype) { return type == itDemon && stype == 2; }
  // Without a subtype the default 0 applies, so GetIsDemon(itDemon) is true for an angel's type as
  // well. Pass the subtype wherever the two must differ: GetIsDemon(itDemon, 2) is false.
  static constexpr bool GetIsDemon(int type, int stype = 0) { return type == itDemon && stype != 2; }
};
