// Skill 0 is the plain attack. Levels count from 1; 0: not learnt. A cooldown is given by its end on the game clock, NOW_TIME.
#pragma once
#include "core/port.h"

namespace OtherEventType {
inline const Event<> INIT_SKILL_LIST{"OtherEventType.INIT_SKILL_LIST"};
}

namespace SkillApi {
enum : int {  // by the professions: warrior, mage, Taoist
  SKILL_JICHU = 1,
  SKILL_CISHA = 2,
  SKILL_BANYUE = 3,
  SKILL_LIEHUO = 4,
  SKILL_CHONGZHUANG = 5,  // a charge
  SKILL_LEIDIAN = 6,
  SKILL_MOFADUN = 7,  // a shield
  SKILL_FIRE = 8,
  SKILL_KANGJU = 9,
  SKILL_BING = 10,
  SKILL_HUOFU = 11,
  SKILL_ZHAOHUAN = 12,  // summons a beast
  SKILL_SHENGJIA = 13,  // a shield
  SKILL_ZHILIAO = 14,   // heals the role
  SKILL_DU = 15,
  SKILL_QIGONG = 16,
  SKILL_YITIAN = 23,
  SKILL_TIANDI = 38
};
constexpr int MAGIC_SHIELD_BUFFS = 112;  // a group; some servers send the mage's shield as one of it
constexpr int SKILL_BAR_COUNT = 8;  // places 1 to 8 of the skill bar; 0 is the one beside them

// --- learnt skills ---
inline Port<int(int skill)> GetSkillLevel{"SkillData.GetSkillLevel"};
// Skills for the bar, with the combo, the strongest first: {skill_id, skill_level} each.
inline Port<Value()> GetActSkillList{"SkillData.GetActSkillList"};
inline Port<bool()> IsLearnExtOne{"SkillData.IsLearnExtOne"};  // the profession's extra skill
// Its position among the skills of the profession, used by the settings; 0: none.
inline Port<int(int skill)> GetSkillClientIndex{"SkillData.GetSkillClientIndex"};
inline Port<bool(int skill)> GetSkillAuto{"SkillData.GetSkillAuto"};  // auto-battle may use it

// --- configuration ---
inline Port<Value(int skill)> GetSkillCfg{"SkillData.GetSkillCfg"};
inline Port<std::string(int skill)> GetSkillName{"SkillData.GetSkillName"};  // combos too
inline Port<Value(int skill, int level)> GetSkillLvCfg{"SkillData.GetSkillLvCfg"};
inline Port<int(int skill)> GetSkillIconId{
    "SkillData.GetSkillIconId"};  // for ResPath::GetSkillIcon; combos too
inline Port<std::string(int skill, int level)> FormatSkillDesc{"SkillData.FormatSkillDesc"};
inline Port<double(int skill)> GetSkillActionTime{
    "SkillData.SKILL_ACTION_TIME"};  // seconds; 0: as a plain attack

// --- using them ---
struct Use {
  bool can = false;
  int distance = 0;  // tiles
  std::string why;   // reason for the player, often empty
};
inline Port<Use(int skill, bool ignore_global_cd)> CanUseSkill{"SkillData.CanUseSkill"};
inline Port<void(int skill)> OnUseSkill{
    "SkillData.OnUseSkill"};  // starts the cooldown, once the server has confirmed the use
inline Port<double(int skill)> GetSkillCD{"SkillData.GetSkillCD"};
inline Port<double()> GetGlobalCD{"SkillData.GetGlobalCD"};

// The distances from which a skill reaches its target, in tiles; 0: no such condition.
struct Reach {
  bool isNone = true;  // from anywhere
  int rect_range = 0, eight_dir_line_range = 0, mon_rect_range = 0;
};
inline Port<Reach(int skill)> GetSkillDisConds{"SkillData.GetSkillDisConds"};

// --- combos: the player presses 9000 to 9002, and the role casts 48 to 50 ---
constexpr int CONNECT_SKILL_LIST[] = {9000, 9001, 9002};                        // by profession
inline Port<bool(int skill)> isConnectSkill{"SkillData.isConnectSkill"};        // 9000 to 9002
inline Port<bool(int skill)> isConnectSkillSub{"SkillData.isConnectSkillSub"};  // 48 to 50
inline Port<std::vector<int>()> GetConnectSkillSub{"SkillData.GetConnectSkillSub"};
inline Port<std::vector<int>()> GetConnectSkillSubSort{
    "SkillData.GetConnectSkillSubSort"};  // in the player's order
inline Port<bool()> GetIsLearnConnectSkill{"SkillData.GetIsLearnConnectSkill"};
inline Port<Use()> CanUseConnectSkill{"SkillData.CanUseConnectSkill"};
// Appearances of the role in combos, by profession and sex, and with SKILL_YITIAN, by sex.
constexpr int CONNECT_SKILL_RES[][2] = {{90010, 90011}, {90020, 90021}, {90030, 90031}};
constexpr int SKILL_YITIAN_RES[] = {90000, 90001};

// --- news of fights ---
// Ends gathering from an object that has gone.
inline Port<void(int64_t obj_id)> CheckCollectObj{"SkillCC.CheckCollectObj"};
inline Port<bool(int64_t obj_id)> GetIsAttackMeNow{"SkillCtrl.GetIsAttackMeNow"};  // it hit the role just now
inline Port<void(int skill)> SendLevelupSkill{"SkillCC.SendLevelupSkill"};
}  // namespace SkillApi
