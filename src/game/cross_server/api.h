// What other features ask of the cross server.
#pragma once
#include "core/port.h"

namespace CrossServer {
// To whom the role walks once it is there: rows of the table CLIENT_CROSS_SERVER_CFG. From ZZ_QL on they are in the hall.
// clang-format off
enum MoveType {
  SY = 1, FL = 2, WZ = 3, BG1 = 4, BG2 = 5, BG3 = 6, BG4 = 7, BG5 = 8, THREE1 = 9, THREE2 = 10, THREE3 = 11,
  Worsh = 12, LH = 13, Tower = 14, WoLong = 15, DMDH = 16, ZZ_QL = 100, ZZ_BH = 101, ZZ_ZQ = 102, ZZ_XW = 103,
  ZZ_TU = 104
};
// clang-format on

inline Port<bool()> isOpenCross{"CrossServerCC.isOpenCross"};
inline Port<bool()> isCrossState{"CrossServerCC.isCrossState"};
inline Port<void()> CheckNeedMove{"CrossServerCC.CheckNeedMove"};  // to where the role wanted to go there
inline Port<int()> myCamp{"CrossServerCC.myCamp"};                 // 1 to 3
inline const Event<> EventUpdateState{"CrossServerCC.EventUpdateState"};  // the role has come there, or back
inline Port<void(int move_type)> SendEnter{
    "CrossServerCC.SendEnter"};  // to the city; 0: just there, also from its fields
inline Port<void(int move_type)> SendEnterZZ{"CrossServerCC.SendEnterZZ"};  // to the hall
inline Port<void()> SendOut{"CrossServerCC.SendOut"};                       // back to the role's own server
inline Port<bool()> GetMjIsOpen{"CrossServerCC.GetMjIsOpen"};               // the secret area
// What the role does once it has arrived: speaks to somebody, fights, opens a window.
enum ENTER_SCENE_OPT { None, NPC, Monster, Win, AutoFight };
inline Port<void(int x, int y, int option, int data)> SetEnterSceneOpt{"CrossServerCC.SetEnterSceneOpt"};
// Dialogs of NPCs there: the first is told how many seconds are left until the role may enter, the others open windows.
inline Port<void(int seconds)> SetWZEnterCD{"CrossServerCC.SetWZEnterCD"};
inline Port<void()> CheckOpenBHNpc{"CrossServerCtrl.CheckOpenBHNpc"},
    CheckOpenZQNpc{"CrossServerCtrl.CheckOpenZQNpc"};
}  // namespace CrossServer

// Its bosses of reincarnation.
namespace CrossServerBossLH {
inline Port<void()> UpdateLunHuiLevel{"CrossServerBossLHCC.UpdateLunHuiLevel"};  // the role's level has come
}  // namespace CrossServerBossLH
