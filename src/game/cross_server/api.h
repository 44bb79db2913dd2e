#pragma once
#include "core/port.h"

namespace CrossServer {
// Where the role walks on arrival: moveType of a row of CLIENT_CROSS_SERVER_CFG. Places from ZZ_QL on are in the temple hall.
// clang-format off
enum MoveType {
  SY = 1,                                       // 圣域 saint area
  FL = 2,                                       // 福利 welfare bosses
  WZ = 3,                                       // 王者殿堂 king hall
  BG1 = 4, BG2 = 5, BG3 = 6, BG4 = 7, BG5 = 8,  // 兽将 generals
  THREE1 = 9, THREE2 = 10, THREE3 = 11,         // 吴 蜀 魏 camps
  Worsh = 12,                                   // 膜拜 worship of the city's lord
  LH = 13,                                      // 轮回首领 samsara
  Tower = 14,                                   // 轮回塔
  WoLong = 15,                                  // 卧龙山庄
  DMDH = 16,                                    // 魔域 demon realm, elsewhere MYSD
  ZZ_QL = 100, ZZ_BH = 101, ZZ_ZQ = 102,        // 青龙 白虎 朱雀 temples
  ZZ_XW = 103,                                  // 玄武 temple, not built
  ZZ_TU = 104                                   // 天枢城 back to the city
};
// clang-format on

// Types of boss results.
enum ResultType {
  SecretResult = 1,
  StaysResult = 2,   // the role stays in the scene
  StaysResult2 = 3,  // the same
  MergedResult = 4,  // the same, and equal awards are shown as one
  TerritoryResult = 6
};

inline Port<bool()> isOpenCross{"CrossServerCC.isOpenCross"};
inline Port<bool()> isCrossState{"CrossServerCC.isCrossState"};
inline Port<void()> CheckNeedMove{"CrossServerCC.CheckNeedMove"};         // walks on to the planned place
inline Port<int()> myCamp{"CrossServerCC.myCamp"};                        // 1 to 3
inline const Event<> EventUpdateState{"CrossServerCC.EventUpdateState"};  // entered or left the cross server
inline Port<void(int move_type)> SendEnter{
    "CrossServerCC.SendEnter"};  // to the city, also from its boss fields; 0: without a plan
inline Port<void(int move_type)> SendEnterZZ{"CrossServerCC.SendEnterZZ"};  // to the temple hall
inline Port<void()> SendOut{"CrossServerCC.SendOut"};                       // back to the role's own server
inline Port<bool()> GetMjIsOpen{"CrossServerCC.GetMjIsOpen"};               // the secret area
// What the role does on arrival: talks to an NPC, attacks a monster, opens a window or turns auto-battle on. Win is only for rows of
// CLIENT_CROSS_SERVER_CFG, which name the window.
enum ENTER_SCENE_OPT { None, NPC, Monster, Win, AutoFight };
inline Port<void(int x, int y, int option, int data)> SetEnterSceneOpt{"CrossServerCC.SetEnterSceneOpt"};
// SetWZEnterCD: seconds until the role may enter the king hall, for the dialog of its NPC. The others open the dialog of a temple's NPC, or
// tell when the temple opens.
inline Port<void(int seconds)> SetWZEnterCD{"CrossServerCC.SetWZEnterCD"};
inline Port<void()> CheckOpenBHNpc{"CrossServerCtrl.CheckOpenBHNpc"},
    CheckOpenZQNpc{"CrossServerCtrl.CheckOpenZQNpc"};
}  // namespace CrossServer

// Bosses of reincarnation.
namespace CrossServerBossLH {
inline Port<void()> UpdateLunHuiLevel{"CrossServerBossLHCC.UpdateLunHuiLevel"};  // the role's new level
}  // namespace CrossServerBossLH
