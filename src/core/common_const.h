// Numbers that many features share.
#pragma once
#include <cstdint>
#include <string>

namespace COMMON_CONSTS {

inline std::string FONT = "res/fonts/FZHTK.TTF";
constexpr int MAX_LOOPS = 999999;                                   // loops of an endless animation
constexpr int64_t SERVER_TIME_OFFSET = 1451577600;                  // times up to this one mean: not set
constexpr int RMB_DIAMOND = 100;                                    // diamonds for one unit of money
constexpr int BIGCHATFACE_ID_FIRST = 33, BIGCHATFACE_ID_LAST = 64;  // animated ones; smaller ids are pictures

// Z orders on the interface. Windows are below all of these.
constexpr int ZORDER_FB_PANEL = 500;
constexpr int SELECT_ITEM_TIPS = 600;
constexpr int ZORDER_BETTER_EQUIP = 700;
constexpr int ZORDER_FUHUO = 800;
constexpr int ZORDER_LOGIN = 850, ZORDER_AGENT_LOGIN = 900;
constexpr int ZORDER_SYSTEM_EFFECT = 950;  // flying gains, behind dialogs
constexpr int PANEL_MAX_ZORDER = 1000;
constexpr int ZORDER_SYSTEM_HINT = 1200;
constexpr int ZORDER_CHANGE_SCENE = 1300;
constexpr int ZORDER_ERROR = 1600;
constexpr int ZORDER_MAX = 1700;

// --- scene ---
constexpr int INVALID_OBJID = 0;
constexpr int SELECT_OBJ_DISTANCE = 400;           // compared with squared tile distances
constexpr double FOOTPRINT_CREATE_GAP_TIME = 0.5;  // seconds
constexpr int SCENE_CAMERA_OFFSET_Y = 60;          // pixels, as all below
constexpr int ROLE_FIXED_HEIGHT = 120, ROLE_HEIGHT = 120, MONSTER_HEIGHT = 100;

// --- currencies, as ids of items: they have a row there, but lie in no bag ---
constexpr int VIRTUAL_ITEM_COIN = 11, VIRTUAL_ITEM_XIANHUN = 12, VIRTUAL_ITEM_BINDGOL = 13,
              VIRTUAL_ITEM_HORNOR = 14, VIRTUAL_ITEM_SHENGWANG = 15;

}  // namespace COMMON_CONSTS

namespace Config {  // tiles of the map, in world pixels
constexpr float SCENE_TILE_WIDTH = 60, SCENE_TILE_HEIGHT = 40;
constexpr float SCENE_TILE_DIAGONAL = 72.111026f;
}  // namespace Config

namespace FrameTime {  // seconds for each picture of an animation
constexpr float Effect = 0.1f, EffectFast = 0.06f, SkillEffect = 0.08f, Decoration = 0.12f;
constexpr float RoleStand = 0.12f, Stand = 0.15f, Wait = 0.12f, Move = 0.1f, Run = 0.07f, Dead = 0.1f;
constexpr float Atk3 = 0.1f, Atk4 = 0.1f, Atk5 = 0.1f, Atk6 = 0.1f, Atk7 = 0.1f;
}  // namespace FrameTime

namespace GameEnum {
enum : int { MALE = 0, FEMALE = 1 };
enum : int { ROLE_PROF_1 = 1, ROLE_PROF_2, ROLE_PROF_3 };
enum : int { ROLE_CAMP_0, ROLE_CAMP_1, ROLE_CAMP_2, ROLE_CAMP_3 };
enum : int {  // an item's quality
  ITEM_COLOR_GREEN = 1,
  ITEM_COLOR_BLUE,
  ITEM_COLOR_PURPLE,
  ITEM_COLOR_ORANGE,
  ITEM_COLOR_RED,
  ITEM_COLOR_GLOD
};
enum : int {  // players that the role can attack
  ATTACK_MODE_PEACE,
  ATTACK_MODE_TEAM,
  ATTACK_MODE_GUILD,
  ATTACK_MODE_ALL,
  ATTACK_MODE_NAMECOLOR,
  ATTACK_MODE_CAMP
};
enum : int {
  TASK_STATUS_CAN_ACCEPT = 1,
  TASK_STATUS_ACCEPT_PROCESS,
  TASK_STATUS_COMMIT
};            // mark of an NPC with a task
enum : int {  // attributes of fighters, as configuration numbers them
  FIGHT_CHARINTATTR_TYPE_HP = 1,
  FIGHT_CHARINTATTR_TYPE_MP = 2,
  FIGHT_CHARINTATTR_TYPE_MAXHP = 3,
  FIGHT_CHARINTATTR_TYPE_MAXMP = 4,
  FIGHT_CHARINTATTR_TYPE_GONGJI = 5,
  FIGHT_CHARINTATTR_TYPE_FANGYU = 6,
  FIGHT_CHARINTATTR_TYPE_MINGZHONG = 7,
  FIGHT_CHARINTATTR_TYPE_SHANBI = 8,
  FIGHT_CHARINTATTR_TYPE_BAOJI = 9,
  FIGHT_CHARINTATTR_TYPE_JIANREN = 10,
  FIGHT_CHARINTATTR_TYPE_MOVE_SPEED = 11,
  FIGHT_CHARINTATTR_TYPE_FUJIA_SHANGHAI = 12,
  FIGHT_CHARINTATTR_TYPE_DIKANG_SHANGHAI = 13,
  BASE_CHARINTATTR_TYPE_MAXHP = 14,
  BASE_CHARINTATTR_TYPE_GONGJI = 15,
  BASE_CHARINTATTR_TYPE_FANGYU = 16,
  BASE_CHARINTATTR_TYPE_MINGZHONG = 17,
  BASE_CHARINTATTR_TYPE_SHANBI = 18,
  BASE_CHARINTATTR_TYPE_BAOJI = 19,
  BASE_CHARINTATTR_TYPE_JIANREN = 20,
  BASE_CHARINTATTR_TYPE_MOVE_SPEED = 21,
  BASE_CHARINTATTR_TYPE_FUJIA_SHANGHAI = 22,
  BASE_CHARINTATTR_TYPE_DIKANG_SHANGHAI = 23
};
}  // namespace GameEnum

// The `type` of awards and costs, which are {type, id, count} in tables and messages.
namespace tagAwardType {
enum : int {
  qatEquipment = 0,  // items
  qatExp = 1,
  qatCoin = 2,
  qatGold = 4,
  qatBindZS = 6,
  qatGodGrain = 7,
  qatRedDiamond = 8,
  qatToken = 9,
  qatCircleSoul = 10,
  qatMountExp = 11,
  qatRingCrystal = 12,
  qatSwornValue = 13,
  qatDreamValue = 14,
  qatZS = 15,  // diamonds
  qatWuDaoItem = 16,
  qatBindGold = 18,
  qatBindCoin = 19,
  qatInnerValue = 20,
  qatHonor = 21,
  qatEquipBack = 22,
  qatGFBookValue = 23,
  qatGFSwordValue = 24,
  qatGFBloodValue = 25,
  qatHonorVaule = 41,
  qatZhanGong = 92,
  qatJunGong = 94
};
}  // namespace tagAwardType
