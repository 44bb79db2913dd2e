// Paths of pictures, animations and sounds. There may be no such file: it is then downloaded, or the picture
// painted.
//
//   N("imgName").SetImage(ResPath::GetNobility("zz_ch_txt_" + std::to_string(tier)));
//   auto anim = ResPath::GetTitleAnimPath(title_id);
#pragma once
#include <string>
#include <string_view>

#include "core/value.h"

namespace ResPath {

// --- pictures ---

// GetMainui("remind_flag") is "res/xui/mainui/remind_flag.png". The name may come straight from a
// configuration row.
struct Folder {
  // A bare pointer, not a copy: the text must outlive the Folder. The constants below point to
  // literals, which last as long as the program.
  const char* folder;
  // Adds the extension itself, so the name comes without ".png". The name may be a number: 3 in
  // GetRoleHead gives "res/xui/head/role_head/3.png".
  std::string operator()(const Value& name) const;
};
// These are constant objects that are called like functions. Go by the string and not by the name
// when looking for a folder: GetDream reads "xunbao", GetPetGift "bf_gift" and GetOSShake
// "yao_yi_yao". Some share a folder, as GetOtherPng2 and GetOtherPng5 do with "painting", so
// moving its pictures affects both.
constexpr Folder GetActive{"daily_active"}, GetActiveDegree{"active_degree"}, GetAduit{"aduit"},
    GetAllWelfare{"all_welfare"}, GetAncientAdvance{"ancient_advance"}, GetAncientHoly{"ancient_holy"},
    GetAncientIcon{"ancient_icon"}, GetAncientUp{"ancient_up"}, GetAnniversary{"anniversary"},
    GetArtifact{"artifact"}, GetAttrFly{"attrfly"}, GetAvoidCheat{"avoid_cheat"}, GetBackPop{"back_pop"},
    GetBeast{"beast"}, GetBeauty{"beauty"}, GetBenefitResPath{"open_server_benefit"}, GetBoss{"boss"},
    GetBossWheel{"boss_wheel"}, GetBrowse{"browse"}, GetBuff{"buff"}, GetCSBalloon{"combine_server_db"},
    GetCSLottery{"combine_server_lottery"}, GetCabinet{"cabinet"}, GetCardHandlebook{"card_handlebook"},
    GetCardImg0{"card_img0"}, GetCardImg1{"card_img1"}, GetCardImg2{"card_img2"}, GetCardImg3{"card_img3"},
    GetCarnival{"carnival"}, GetCelebration{"celebration"}, GetChargeSeven{"charge_seven"}, GetChat{"chat"},
    GetChildren{"children"}, GetChristmas{"christmas"}, GetChuanShiIcon{"chuanshi_icon"}, GetCircle{"circle"},
    GetCombineServer{"combine_server"}, GetCombineServer2{"combine_server2"},
    GetCombineServer3{"combine_server3"}, GetCombineTarget{"combine_target"}, GetCommon1{"common1"},
    GetCommon2{"common2"}, GetCommonBar{"common_bar"}, GetCommonBtn{"common_btn"},
    GetCommonLevel{"common_level"}, GetCommonNum{"common_num"}, GetCommonNum2{"common_num2"},
    GetCommonPanel2{"common_panel2"}, GetCommonPanel5{"common_panel5"}, GetCompound{"compound"},
    GetCrossMatch{"cross_match"}, GetCrossMatch3V3{"cross_match_3v3"}, GetCrossMatch5V5{"cross_match_5v5"},
    GetCrossServer{"cross_server"}, GetCute{"cute"}, GetDaily{"daily"}, GetDailyChargeResPath{"daily_charge"},
    GetDestiny{"destiny"}, GetDestinyRandom{"destiny_random"}, GetDirectPurchase{"direct_purchase"},
    GetDominionCross{"dominion_cross"}, GetDragonBoat{"dragon_boat"}, GetDream{"xunbao"},
    GetDreamPurchase{"dream_purchase"}, GetDress{"dress"}, GetEpic{"epic"}, GetEpicWake{"epic_wake"},
    GetEquipGift{"equip_gift"}, GetEquipment{"equipment"}, GetEscort{"escort"}, GetEscortCamp{"escort_camp"},
    GetEsoterica{"esoterica"}, GetExpBottle{"exp_bottle"}, GetExpression{"expression"}, GetFaBao{"fabao"},
    GetFaqi{"faqi"}, GetFeedback{"combine_server_feedback"}, GetFightResPath{"fight"},
    GetFirstRecharge{"first_charge"}, GetFlyUp{"fly_up"}, GetFourTemple{"four_temple"}, GetFriend{"friend"},
    GetFriendShip{"friendship"}, GetFuncPreview{"func_preview"}, GetGodEquipAct{"god_equip_act"},
    GetGodEquipComing{"god_equip_coming"}, GetGodGrain{"mingwen"}, GetGodGrainPalace{"mingwendian"},
    GetGodWeaponWake{"god_weapon_wake"}, GetGoldenEquip{"golden_equip"}, GetGongFa{"gongfa"},
    GetGreek{"greek"}, GetGuide{"guide"}, GetGuild{"guild"}, GetGuildWar{"guild_war"}, GetHof{"hof"},
    GetHolyBird{"holy_bird"}, GetHolyEquip{"holy_equip"}, GetHolyEquipSuit{"holy_equip_suit"},
    GetHolyTiger{"holy_tiger"}, GetInfiniteGlove{"infinite_glove"}, GetInner{"inner"}, GetInvest{"invest"},
    GetInvestTurntable{"invest_turntable"}, GetLabourDay{"labour_day"}, GetLimitAward{"limit_award"},
    GetLingTi{"ling_ti"}, GetLuckCard{"luck_card"}, GetLunHuiTower{"lunhui_tower"}, GetMail{"mail"},
    GetMainui{"mainui"}, GetMap{"map"}, GetMdPath{"mountain_dungeon"}, GetMemoryWake{"memory_wake"},
    GetMeridians{"meridians"}, GetMethod{"method"}, GetMidAutumn{"mid_autumn"}, GetMining{"mining"},
    GetMount{"mount"}, GetMoyu{"moyu"}, GetMystical{"mystical"}, GetMysticalPurchase{"mystical_purchase"},
    GetNationalDay{"national_day"}, GetNewYear{"new_year"}, GetNobility{"nobility"}, GetNpcPic{"npc"},
    GetOSLimitResPath{"open_server_limit"}, GetOSLuckCard{"combine_server_lc"}, GetOSShake{"yao_yi_yao"},
    GetOSSuccessionPath{"open_server_succession"}, GetOffYear{"off_year"}, GetOffice{"office"},
    GetOpenServer{"open_server"}, GetOpenServerBox{"open_server_box"},
    GetOpenServerDiscount{"open_server_discount"}, GetOpenServerGift{"open_server_gift"},
    GetOpenServerGod{"open_server_god"}, GetOpenServerInvest{"open_server_invest"},
    GetOpenServerRebate{"open_server_rebate"}, GetOpenServerWanted{"open_server_wanted"},
    GetOpenServerYoYo{"open_server_yoyo"}, GetOtherPng2{"painting"}, GetOtherPng5{"painting"}, GetPet{"pet"},
    GetPetGift{"bf_gift"}, GetPray{"pray"}, GetPrayWake{"pray_wake"}, GetPrivilege{"privilege"},
    GetPromotion{"promotion"}, GetPublicOther1{"public_other1"}, GetQQ{"qq_client"}, GetQianShou{"qianshou"},
    GetQiuQian{"qiu_qian"}, GetRank{"rank"}, GetRealAncient{"real_ancient"},
    GetRechargeReward{"rechargereward"}, GetRedDiamond{"red_diamond"}, GetRedPacket{"red_packet"},
    GetRing{"ring"}, GetRingWraith{"ring_wraith"}, GetRoleCreate{"role_create"},
    GetRoleHead{"head/role_head"}, GetRoleNew{"role_new"}, GetRune{"rune"}, GetScene{"scene"},
    GetSetting{"setting"}, GetShenLian{"shenlian"}, GetShengShi{"shengshi"}, GetShop{"shop"},
    GetSkill{"skill"}, GetSkillName{"skillname"}, GetSkyDungeon{"sky_dungeon"},
    GetSpResPath{"combine_server_sp"}, GetStandard{"standard"}, GetStarWelfare{"star_welfare"},
    GetStars{"stars"}, GetSuperGift{"supergift"}, GetSuperVip{"super_vip"}, GetSupport{"support"},
    GetSupreme{"supreme"}, GetSurpremeVein{"supreme_vein"}, GetSword{"sword"}, GetTalent{"talent"},
    GetTeam{"team"}, GetThousand{"thousand"}, GetTianMo{"tian_mo"}, GetTitle{"title"},
    GetTitleWord{"ui_title"}, GetTotem{"totem"}, GetTrading{"trading"}, GetTreasureBowl{"treasure_bowl"},
    GetTwelve{"twelve"}, GetVipResPath{"vip"}, GetWakeBase{"wake_base"}, GetWakeNotice{"wake_notice"},
    GetWangCheng{"wangcheng"}, GetWelfare{"welfare"}, GetWhitePath{"open_server_white"},
    GetWingAct{"wing_act"}, GetWingResPath{"wing"}, GetWord{"word"}, GetWuHun{"wuhun"}, GetXFSL{"xfsl"},
    GetXSFL{"xsfl"}, GetXianYu{"xian_yu"}, GetXinMo{"xin_mo"}, GetXinMoActive{"xin_mo_active"},
    GetYD{"yd_activity"}, GetYuHua{"yuhua"}, GetYuanDan{"yuan_dan"}, GetYuanShen{"yuanshen"},
    GetYuanXiao{"yx_activity"}, GetZZDragon{"zz_dragon"}, GetZZInscriptions{"zz_inscriptions"},
    GetZZInvest{"zz_invest"}, GetZhuLing{"zhuling"};

// Paths with other formats.
struct PathFormat {
  // Needs exactly one placeholder, since operator() passes one value: %d for a number, %s for a
  // name. Like Folder, it only points to the text.
  const char* format;
  // GetBossIcon(12) gives "res/xui/boss_icon/12.png". The result is only text: nothing checks here
  // that the file exists.
  std::string operator()(const Value& value) const;
};
// Gives the same path as GetOtherPng, so a change to one format belongs in the other as well.
constexpr PathFormat GetOther{"res/other/%s.png"};
// The caller picks the extension, as neither of the two tries the other one when a picture is
// missing.
constexpr PathFormat GetOtherPng{"res/other/%s.png"}, GetOtherJpg{"res/other/%s.jpg"};
// The three names share one format, and the copies follow it if it changes. GetOtherPng2 and
// GetOtherPng5 look in the same folder, but for ".png".
constexpr PathFormat GetOtherJpgKind{"res/xui/painting/%s.jpg"}, GetOtherJpg2 = GetOtherJpgKind,
                                                                 GetOtherJpg5 = GetOtherJpgKind;
// Takes only the number: 3 gives the same path as GetMainui("a_mainbtn_3"). The two below work in
// the same way with their own prefixes.
constexpr PathFormat GetMainBtn{"res/xui/mainui/a_mainbtn_%d.png"};
constexpr PathFormat GetMainTipBtn{"res/xui/mainui/a_tip_icon_%d.png"};
constexpr PathFormat GetMainActivityBtn{"res/xui/mainui/a_activity_icon_%d.png"};
// The value stands before the fixed ending: 2 gives "res/xui/chat/2_mark.png", in the folder that
// GetChat uses.
constexpr PathFormat GetChatMark{"res/xui/chat/%s_mark.png"};
// Padded to two digits: 7 is "07.png" and 12 is "12.png". Files named without the zero would not
// be found.
constexpr PathFormat GetFace{"res/xui/face/%02d.png"};
constexpr PathFormat GetBossIcon{"res/xui/boss_icon/%d.png"};
constexpr PathFormat GetGather{"res/xui/gather/gather_%d.png"};
// For the ".jpg" pictures of the login folder; GetLogin() reads the same folder but gives ".png"
// unless told otherwise. GetLoadingBgPath() goes through this one.
constexpr PathFormat GetLoginBg{"res/xui/login/%s.jpg"};
constexpr PathFormat GetWeChatPublic{"res/xui/wechat/%s.jpg"};
// Not a file by itself. GetFightResPath uses the same folder and does add ".png", so the two can't
// be swapped.
constexpr PathFormat GetFightRoot{"res/xui/fight/%s"};  // for digits: their names and ".png" follow
// Gives the same path as GetCommon1 for the same name.
constexpr PathFormat img9_transparent{"res/xui/common1/%s.png"};

std::string GetRemindImg();  // the red dot
// The answer for skills 2, 6 and 12 depends on what the player has learnt, so ask again after
// learning instead of keeping the path.
std::string GetSkillIcon(int skill);
// The number of the icon decides the pack, too, so a picture must lie in the folder that its
// number leads to.
std::string GetItem(int icon);
// There are four pictures, and each level leads to one of them, even one out of range.
std::string GetEnchantmentLvResPath(int level);
// The extension comes without its dot, which the format already has.
std::string GetLogin(const Value& name, std::string_view extension = "png");
std::string GetLoadingBgPath();

// --- maps ---
std::string GetSceneMapPath(int scene_id, int column, int row);  // one tile of the ground
// Takes the res_id of a map and not the id of a scene; GetSceneSmallMapPath() does that step. The
// default of 1 is also what a scene without a res_id falls back to.
std::string GetGameSmallMapPath(int map_res_id = 1);
// Scenes may share the pictures of another one (res_id). Without that file the scene's own map is painted.
std::string GetSceneSmallMapPath(int scene_id);
// By the number of the map. The file holds data and not a picture, so it lies outside "res".
constexpr PathFormat GetGameMapConfigPath{"config/map/%d.xml"};

// --- animations ---

struct Anim {
  // Both are built from the same id and action, so a change to the format of one usually needs the
  // same change in the other. Only the path decides whether the Anim counts as empty.
  std::string path, name;                                   // the sheet, and the animation in it
  // Being explicit, it works in conditions but keeps an Anim from turning into a number by
  // accident. GetRoleAnimPath() gives an empty one for a negative id, and GetCommonAnimPath() for
  // an unknown kind.
  explicit operator bool() const { return !path.empty(); }  // false: nothing to show
  // Compares the name as well as the path. That matters for npcs: two directions have the same
  // sheet and differ only in the name.
  bool operator==(const Anim&) const = default;
};

// Animations of the interface. GetSkillShowAnimPath(7) is "res/effect_ui/skill/7.png" and "skill_7". Builds
// under review or of low resolution show `plain_id` instead, unless that is 0.
struct EffectKind {
  // Used twice, as the folder below "res/effect_ui" and as the start of the animation's name, so
  // renaming the folder means renaming the animations in its sheets.
  const char* kind;
  // Since 0 switches the replacement off, a sheet with the number 0 can't be the plain one.
  int plain_id = 0;
  // If set, each call also tells the painter the body and weapon of the moment. The path stays the
  // same when the player changes clothes; only the description differs.
  bool shows_role = false;  // the animation shows the player's own role
  // Const, so that the constants below can be called.
  Anim operator()(int id) const;
};
// A second value is the plain id, mostly 1 but 10000 for pets. GetSkillShowAnimPath names its
// fields in order to skip plain_id, which stays 0. GetViewMonsterAnimPath reads
// "res/effect_ui/monster", not the "res/monster" of GetMonsterAnimPath().
constexpr EffectKind GetAduitAnimPath{"aduit"}, GetAncientRockAnimPath{"ancientrock"},
    GetAthleticsEquipAnimPath{"athleticsequip"}, GetAvoidRingAnimPath{"avoidring"},
    GetCross5v5Anim{"cross_5v5"}, GetCutRingAnimPath{"cutring"}, GetDefendRingAnimPath{"defendring"},
    GetDestinyAnim{"destiny"}, GetDropLightAnimPath{"drop", 1}, GetEffectUiNew{"othereff"},
    GetEpicAnimPath{"epic"}, GetEpicWakeAnim{"epicwake"}, GetFaBaoAnimPath{"fabao"},
    GetFaceEffectAnimPath{"face"}, GetFengShenAnimPath{"fengshen"}, GetFlameRingAnimPath{"flamering"},
    GetFootprintAnimPath{"footprint", 1}, GetFriendshipEquipAnimPath{"sworn"},
    GetFriendshipFlowerAnimPath{"swornflower"}, GetFriendshipRingAnimPath{"swornring"},
    GetGodCloakAnim{"cloak"}, GetGodDragonAnim{"dragon"}, GetGodDrumAnim{"drum"},
    GetGodFurnaceAnimPath{"godfurnace"}, GetGodHatAnim{"hat"}, GetGodHuangGuanAnim{"huangguan"},
    GetGodJinZanAnim{"jinzan"}, GetGodShieldAnim{"shield"}, GetGodWeaponUiAnimPath{"godweapon"},
    GetGoldenEquipAnimPath{"goldenequip"}, GetHolySoulAnimPath{"holysoul"}, GetHorseUiAnimPath{"horse", 1},
    GetInscriptionsQualityAnim{"inscriptions"}, GetItemCellQualityAnim{"itemcell"},
    GetItemTipQualityAnim{"itemtip"}, GetMemoryAnim{"memory"}, GetOfficeAnimPath{"office", 1},
    GetOfficeTitleAnimPath{"officetitle", 1}, GetPetUiAnimPath{"pet", 10000},
    GetPowerRingAnimPath{"powerring"}, GetPrayWakeAnim{"praywake"}, GetRealAncientAnimPath{"chuanshi"},
    GetRingWraithAnim{"ringwraith"}, GetRuneQualityAnim{"rune"}, GetSamsaraAnimPath{"samsara"},
    GetSkillShowAnimPath{.kind = "skill", .shows_role = true}, GetSpriteAnimPath{"sprite"},
    GetSupremeAnim{"supreme"}, GetSupremeIconAnim{"supreme_icon"}, GetTianMoAnim{"tianmo"},
    GetTitleAnimPath{"title", 1}, GetTotemAnimPath{"totem"}, GetViewMonsterAnimPath{"monster"},
    GetXinMoAnim{"xinmo"}, GetYuanShenAnimPath{"yuanshen"};
// For sheets that lie directly in "res/effect_ui": 7 gives "res/effect_ui/7.png" and
// "effect_ui_7". The id stays the same in plain builds.
Anim GetEffectUiAnimPath(int id);
// The id has no effect: the result is "dominatering_1" for each ring.
Anim GetDominateRingAnimPath(int id);
// Ids below 100 and ids from 100 on are separate series. An id past the end of its series shows
// the last sheet, so new sheets need a higher cap in the function.
Anim GetDragonSoulAnim(int id);
Anim GetDragonHeartAnim(int id);

// Named ids for GetEffectUiNew.
enum : int { SelectBlue = 3, SelectRed = 4, UpLevel = 5, AutoGuaji = 9, AutoFindPath = 10 };

// Parts of a character, by action ("stand") and direction (GameMath::Dir). The big ones are for windows.
Anim GetRoleAnimPath(int id, std::string_view action, int direction);
// With the defaults, one id is enough for a window, and GetCommonAnimPath() relies on that.
// Negative ids aren't turned into an empty Anim here, as they are in GetRoleAnimPath().
Anim GetRoleBigAnimPath(int id, std::string_view action = "stand", int direction = 4);
// Takes the sex and not the id of a role: 0 and 1 have their own shadow, and a greater value uses
// that of 0.
Anim GetRoleShadowAnimPath(int sex, std::string_view action, int direction);
Anim GetWuqiAnimPath(int id, std::string_view action, int direction);
// The action is a second choice: if the big standing sheet is there, it is returned for any
// action.
Anim GetWuqiBigAnimPath(int id, std::string_view action = "stand", int direction = 4);
Anim GetChibangAnimPath(int id, std::string_view action, int direction);
Anim GetChibangBigAnimPath(int id, std::string_view action = "stand", int direction = 4);
Anim GetHorseAnimPath(int id, std::string_view action, int direction);
// Plain builds keep two monsters, 1 for ids below 10000 and 10000 for the others.
Anim GetMonsterAnimPath(int id, std::string_view action, int direction);
// May return the same sheet as GetMonsterAnimPath(), so don't count on "big_" in the name.
Anim GetMonsterBigAnimPath(int id, std::string_view action = "stand", int direction = 4);
// The direction changes the name but not the path, so turning an npc needs no other sheet.
Anim GetNpcAnimPath(int id, std::string_view action, int direction);

// One sheet without action or direction. Its name, such as "horse_7", is also what
// GetHorseUiAnimPath gives for 7, so only the path tells the two apart.
Anim GetStandHorseAnimPath(int id);
Anim GetFaZhenAnimPath(int id);
// "_big" follows the id here and doesn't precede an action: 7 gives "res/fazhen/7_big.png" and
// "fazhen_7_big".
Anim GetFaZhenBigAnimPath(int id);
Anim GetHoopAnimPath(int id);
Anim GetHoopBigAnimPath(int id);
Anim GetDecorationAnimPath(int id);
Anim GetEffectAnimPath(int id);  // of the scene
// Ids in this range have a sheet for each direction, which is added to the id.
constexpr int DirEffectBegin = 10000, DirEffectEnd = 40000;

// The kinds are 0 for interface effects, 1 wuqi, 2 roles, 3 chibang, 4 pets and 5 totems.
// Configurations hold these numbers, so add new ones and don't renumber.
Anim GetCommonAnimPath(int kind, int id);  // of models that a configuration names by kind and id

constexpr PathFormat GetParticleSystemPath{"res/ps/%d.plist"};

// --- sounds ---
constexpr PathFormat GetAudioBgResPath{"res/audio/background/%d.mp3"};
// Effects are ".wav" and background music is ".mp3"; the same number may exist in both folders.
constexpr PathFormat GetAudioEffectResPath{"res/audio/effect/%d.wav"};

}  // namespace ResPath
