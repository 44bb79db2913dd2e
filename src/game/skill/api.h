// What other features ask of skills. Skill 0 is the plain attack. Levels count from 1; at 0 the role hasn't learnt
// the skill. Cool-downs end at a time of the game clock, NOW_TIME.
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
  SKILL_SHENGJIA = 13,
  SKILL_ZHILIAO = 14,
  SKILL_DU = 15,
  SKILL_QIGONG = 16,
  SKILL_YITIAN = 23,
  SKILL_TIANDI = 38
};
constexpr int SKILL_BAR_COUNT = 8;  // places 1 to 8 of the skill bar; 0 is the one beside them

// --- what the role has learnt ---
inline Port<int(int skill)> GetSkillLevel{"SkillData.GetSkillLevel"};
// What can be put on the bar, the strongest first: {skill_id, skill_level} each. The combo is among them.
inline Port<Value()> GetActSkillList{"SkillData.GetActSkillList"};
inline Port<bool()> IsLearnExtOne{"SkillData.IsLearnExtOne"};  // the profession's extra skill
// Its place among those of its profession, by which the settings know it; 0: none.
inline Port<int(int skill)> GetSkillClientIndex{"SkillData.GetSkillClientIndex"};
inline Port<bool(int skill)> GetSkillAuto{"SkillData.GetSkillAuto"};  // auto-battle may use it

// --- what skills are ---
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
  std::string why;   // for the player; often nothing
};
inline Port<Use(int skill, bool ignore_global_cd)> CanUseSkill{"SkillData.CanUseSkill"};
inline Port<void(int skill)> OnUseSkill{
    "SkillData.OnUseSkill"};  // the server has confirmed it: it cools down
inline Port<double(int skill)> GetSkillCD{"SkillData.GetSkillCD"};
inline Port<double()> GetGlobalCD{"SkillData.GetGlobalCD"};

// From where it reaches the target. A condition of 0 isn't asked.
struct Reach {
  bool isNone = true;  // from anywhere
  int rect_range = 0, eight_dir_line_range = 0, mon_rect_range = 0;
};
inline Port<Reach(int skill)> GetSkillDisConds{"SkillData.GetSkillDisConds"};

// --- combos: the player presses 9000 to 9002, the role casts the skills 48 to 50 behind it ---
constexpr int CONNECT_SKILL_LIST[] = {9000, 9001, 9002};                        // by profession
inline Port<bool(int skill)> isConnectSkill{"SkillData.isConnectSkill"};        // that is pressed
inline Port<bool(int skill)> isConnectSkillSub{"SkillData.isConnectSkillSub"};  // that is cast
inline Port<std::vector<int>()> GetConnectSkillSub{"SkillData.GetConnectSkillSub"};
inline Port<std::vector<int>()> GetConnectSkillSubSort{
    "SkillData.GetConnectSkillSubSort"};  // as the player wants them
inline Port<bool()> GetIsLearnConnectSkill{"SkillData.GetIsLearnConnectSkill"};
inline Port<Use()> CanUseConnectSkill{"SkillData.CanUseConnectSkill"};
// The bodies of the poses in which combos are fought, by profession and sex, and that of the last one, by sex.
constexpr int CONNECT_SKILL_RES[][2] = {{90010, 90011}, {90020, 90021}, {90030, 90031}};
constexpr int SKILL_YITIAN_RES[] = {90000, 90001};

// --- news of fights ---
inline Port<void(int64_t obj_id)> CheckCollectObj{"SkillCC.CheckCollectObj"};      // it is gone
inline Port<bool(int64_t obj_id)> GetIsAttackMeNow{"SkillCtrl.GetIsAttackMeNow"};  // it hit the role just now
inline Port<void(int skill)> SendLevelupSkill{"SkillCC.SendLevelupSkill"};
}  // namespace SkillApi
