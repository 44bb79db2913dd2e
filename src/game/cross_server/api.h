#pragma once
#include "core/port.h"

namespace CrossServer {
// Where the role walks on arrival: moveType of a row of CLIENT_CROSS_SERVER_CFG. From ZZ_QL on these places are in the hall.
// clang-format off
enum MoveType {
  SY = 1, FL = 2, WZ = 3, BG1 = 4, BG2 = 5, BG3 = 6, BG4 = 7, BG5 = 8, THREE1 = 9, THREE2 = 10, THREE3 = 11,
  Worsh = 12, LH = 13, Tower = 14, WoLong = 15, DMDH = 16, ZZ_QL = 100, ZZ_BH = 101, ZZ_ZQ = 102, ZZ_XW = 103,
  ZZ_TU = 104
};
// clang-format on

inline Port<bool()> isOpenCross{"CrossServerCC.isOpenCross"};
inline Port<bool()> isCrossState{"CrossServerCC.isCrossState"};
inline Port<void()> CheckNeedMove{"CrossServerCC.CheckNeedMove"};         // walks on to the planned place
inline Port<int()> myCamp{"CrossServerCC.myCamp"};                        // 1 to 3
inline const Event<> EventUpdateState{"CrossServerCC.EventUpdateState"};  // entered or left the cross server
inline Port<void(int move_type)> SendEnter{
    "CrossServerCC.SendEnter"};  // to the city, also from its boss fields; 0: without a plan
inline Port<void(int move_type)> SendEnterZZ{"CrossServerCC.SendEnterZZ"};  // to the hall
inline Port<void()> SendOut{"CrossServerCC.SendOut"};                       // back to the role's own server
inline Port<bool()> GetMjIsOpen{"CrossServerCC.GetMjIsOpen"};               // the secret area
// What the role does on arrival: talks to an NPC, attacks a monster, opens a window or turns auto-battle on.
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
