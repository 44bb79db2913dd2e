// The paths of pictures, animations and sounds. They only name them: what has no file is fetched or painted.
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
// configuration row. Here stand the folders that code asks for; layouts have whole paths.
struct Folder {
  const char* folder;
  std::string operator()(const Value& name) const;
};
constexpr Folder GetActive{"daily_active"}, GetAncientHoly{"ancient_holy"}, GetAncientIcon{"ancient_icon"},
    GetBeast{"beast"}, GetBeauty{"beauty"}, GetBuff{"buff"}, GetCardImg0{"card_img0"},
    GetCardImg1{"card_img1"}, GetCardImg2{"card_img2"}, GetCardImg3{"card_img3"}, GetChat{"chat"},
    GetCommon1{"common1"}, GetCommon2{"common2"}, GetCommonBar{"common_bar"}, GetCommonBtn{"common_btn"},
    GetCommonLevel{"common_level"}, GetCommonNum{"common_num"}, GetCommonNum2{"common_num2"},
    GetCommonPanel2{"common_panel2"}, GetCommonPanel5{"common_panel5"}, GetCompound{"compound"},
    GetCute{"cute"}, GetDestiny{"destiny"}, GetFightResPath{"fight"}, GetFriend{"friend"},
    GetGodWeaponWake{"god_weapon_wake"}, GetInner{"inner"}, GetMainui{"mainui"}, GetMining{"mining"},
    GetNobility{"nobility"}, GetNpcPic{"npc"}, GetOtherPng5{"painting"}, GetPet{"pet"}, GetPetGift{"bf_gift"},
    GetQianShou{"qianshou"}, GetQiuQian{"qiu_qian"}, GetRank{"rank"}, GetRedDiamond{"red_diamond"},
    GetRing{"ring"}, GetRingWraith{"ring_wraith"}, GetRoleHead{"head/role_head"}, GetRoleNew{"role_new"},
    GetScene{"scene"}, GetSkill{"skill"}, GetSkillName{"skillname"}, GetSuperVip{"super_vip"},
    GetSword{"sword"}, GetTalent{"talent"}, GetTitle{"title"}, GetTitleWord{"ui_title"}, GetVipResPath{"vip"},
    GetWuHun{"wuhun"}, GetXinMo{"xin_mo"}, GetYuHua{"yuhua"}, GetYuanShen{"yuanshen"}, GetZhuLing{"zhuling"};

// The others have rules of their own.
struct PathFormat {
  const char* format;
  std::string operator()(const Value& value) const;
};
constexpr PathFormat GetOther{"res/other/%s.png"};
constexpr PathFormat GetOtherJpg2{"res/xui/painting/%s.jpg"};
constexpr PathFormat GetMainBtn{"res/xui/mainui/a_mainbtn_%d.png"};
constexpr PathFormat GetMainTipBtn{"res/xui/mainui/a_tip_icon_%d.png"};
constexpr PathFormat GetMainActivityBtn{"res/xui/mainui/a_activity_icon_%d.png"};
constexpr PathFormat GetChatMark{"res/xui/chat/%s_mark.png"};
constexpr PathFormat GetFace{"res/xui/face/%02d.png"};
constexpr PathFormat GetBossIcon{"res/xui/boss_icon/%d.png"};
constexpr PathFormat GetLoginBg{"res/xui/login/%s.jpg"};
constexpr PathFormat GetFightRoot{"res/xui/fight/%s"};  // for digits: their names and ".png" follow

std::string GetRemindImg();  // the red dot
std::string GetSkillIcon(int skill);
std::string GetItem(int icon);
std::string GetEnchantmentLvResPath(int level);
std::string GetLogin(const Value& name, std::string_view extension = "png");
std::string GetLoadingBgPath();

// --- maps ---
std::string GetSceneMapPath(int scene_id, int column, int row);  // one tile of the ground
std::string GetGameSmallMapPath(int map_res_id = 1);
constexpr PathFormat GetGameMapConfigPath{"config/map/%d.xml"};

// --- animations ---

struct Anim {
  std::string path, name;                                   // the sheet, and the animation in it
  explicit operator bool() const { return !path.empty(); }  // none: nothing is shown
  bool operator==(const Anim&) const = default;
};

// Of the interface. GetSkillShowAnimPath(7) is "res/effect_ui/skill/7.png" and "skill_7". In builds that are
// under review or of low resolution `plain_id` stands in for all, where there is one.
struct EffectKind {
  const char* kind;
  int plain_id = 0;
  Anim operator()(int id) const;
};
constexpr EffectKind GetAncientRockAnimPath{"ancientrock"}, GetAthleticsEquipAnimPath{"athleticsequip"},
    GetAvoidRingAnimPath{"avoidring"}, GetCutRingAnimPath{"cutring"}, GetDefendRingAnimPath{"defendring"},
    GetDestinyAnim{"destiny"}, GetDropLightAnimPath{"drop", 1}, GetEffectUiNew{"othereff"},
    GetEpicAnimPath{"epic"}, GetEpicWakeAnim{"epicwake"}, GetFaBaoAnimPath{"fabao"},
    GetFaceEffectAnimPath{"face"}, GetFengShenAnimPath{"fengshen"}, GetFlameRingAnimPath{"flamering"},
    GetFootprintAnimPath{"footprint", 1}, GetFriendshipEquipAnimPath{"sworn"},
    GetFriendshipFlowerAnimPath{"swornflower"}, GetFriendshipRingAnimPath{"swornring"},
    GetGodCloakAnim{"cloak"}, GetGodDragonAnim{"dragon"}, GetGodDrumAnim{"drum"},
    GetGodFurnaceAnimPath{"godfurnace"}, GetGodHatAnim{"hat"}, GetGodHuangGuanAnim{"huangguan"},
    GetGodJinZanAnim{"jinzan"}, GetGodShieldAnim{"shield"}, GetGodWeaponUiAnimPath{"godweapon"},
    GetGoldenEquipAnimPath{"goldenequip"}, GetHolySoulAnimPath{"holysoul"}, GetHorseUiAnimPath{"horse", 1},
    GetItemCellQualityAnim{"itemcell"}, GetItemTipQualityAnim{"itemtip"}, GetMemoryAnim{"memory"},
    GetOfficeTitleAnimPath{"officetitle", 1}, GetPetUiAnimPath{"pet", 10000},
    GetPowerRingAnimPath{"powerring"}, GetPrayWakeAnim{"praywake"}, GetRealAncientAnimPath{"chuanshi"},
    GetRingWraithAnim{"ringwraith"}, GetSamsaraAnimPath{"samsara"}, GetSkillShowAnimPath{"skill"},
    GetSpriteAnimPath{"sprite"}, GetSupremeAnim{"supreme"}, GetSupremeIconAnim{"supreme_icon"},
    GetTianMoAnim{"tianmo"}, GetTitleAnimPath{"title", 1}, GetTotemAnimPath{"totem"},
    GetViewMonsterAnimPath{"monster"}, GetXinMoAnim{"xinmo"}, GetYuanShenAnimPath{"yuanshen"};
Anim GetEffectUiAnimPath(int id);
Anim GetDominateRingAnimPath(int id);
Anim GetDragonSoulAnim(int id);
Anim GetDragonHeartAnim(int id);
Anim GetZZDragonAnim(int kind, int level);

// Those of GetEffectUiNew go by their numbers, but for these.
enum : int { SelectBlue = 3, SelectRed = 4, UpLevel = 5, AutoFindPath = 10 };

// What a character is made of, by action ("stand") and direction (GameMath::Dir). The big ones stand in
// windows.
Anim GetRoleAnimPath(int id, std::string_view action, int direction);
Anim GetRoleBigAnimPath(int id, std::string_view action = "stand", int direction = 4);
Anim GetRoleShadowAnimPath(int sex, std::string_view action, int direction);
Anim GetWuqiAnimPath(int id, std::string_view action, int direction);
Anim GetWuqiBigAnimPath(int id, std::string_view action = "stand", int direction = 4);
Anim GetChibangAnimPath(int id, std::string_view action, int direction);
Anim GetChibangBigAnimPath(int id, std::string_view action = "stand", int direction = 4);
Anim GetHorseAnimPath(int id, std::string_view action, int direction);
Anim GetMonsterAnimPath(int id, std::string_view action, int direction);
Anim GetNpcAnimPath(int id, std::string_view action, int direction);

Anim GetStandHorseAnimPath(int id);
Anim GetFaZhenAnimPath(int id);
Anim GetFaZhenBigAnimPath(int id);
Anim GetHoopAnimPath(int id);
Anim GetHoopBigAnimPath(int id);
Anim GetDecorationAnimPath(int id);
Anim GetEffectAnimPath(int id);  // of the scene
// To the ids between these a direction is added: there is a sheet for each.
constexpr int DirEffectBegin = 10000, DirEffectEnd = 40000;

Anim GetCommonAnimPath(int kind, int id);  // of models that a configuration names by kind and id

constexpr PathFormat GetParticleSystemPath{"res/ps/%d.plist"};

// --- sounds ---
constexpr PathFormat GetAudioBgResPath{"res/audio/background/%d.mp3"};
constexpr PathFormat GetAudioEffectResPath{"res/audio/effect/%d.wav"};

}  // namespace ResPath
