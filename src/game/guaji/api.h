// Ports of auto-battle, which also walks the main role to where it is sent.
#pragma once
#include "core/port.h"

enum class GuajiType { None, Auto, HalfAuto };  // off, all enemies, one enemy
enum class ATK_SOURCE { None, PLAYER, PROF_AUTO };

namespace OtherEventType {
inline const Event<void(GuajiType type)> GUAJI_TYPE_CHANGE{"OtherEventType.GUAJI_TYPE_CHANGE"};
}

namespace Guaji {
// GetGuajiType: what the role does now, None while it walks or waits. SetGuajiType changes its goal.
inline Port<GuajiType()> GetGuajiType{"GuajiCtrl.guaji_cache"};
inline Port<void(GuajiType type)> SetGuajiType{"GuajiCtrl.SetGuajiType"};
inline Port<void()> TurnOff{"GuajiCtrl.TurnOff"};  // by the player, which also blocks automatic orders
// The role stands still while `lasts` returns true, then resumes its order unless the player has given another one.
inline Port<void(std::function<bool()> lasts)> Pause{"GuajiCtrl.Pause"};
// After an order that the player chose over his main quest: once `is_over` returns true `next` runs, or the main quest continues.
inline Port<void(std::function<bool()> is_over, std::function<void()> next)> ResumeQuestWhen{
    "GuajiCtrl.ResumeQuestWhen"};
inline Port<bool()> isPlayConnectAtk{"GuajiCtrl.isPlayConnectAtk"};  // a combo plays and can't be interrupted
// Attacks with `skill` (0: plain attack) at a tile, or at 0, 0 the selected target or else the nearest enemy.
inline Port<void(ATK_SOURCE source, int skill, int x, int y)> DoAtkOperate{"GuajiCtrl.DoAtkOperate"};
// Combos: a strike was requested, and the server has confirmed it.
inline Port<void()> DoConnectAtkTime{"GuajiCtrl.DoConnectAtkTime"};
inline Port<void(int skill)> DoConnectAtkGoon{"GuajiCtrl.DoConnectAtkGoon"};
// Whether auto-battle casts skills for the role itself, such as a shield.
inline Port<void(bool need)> SetNeedAutoSkill{"GuajiCtrl.needAutoSkill"};

inline Port<void(bool on)> SetPlayerOptState{"GuajiCtrl.SetPlayerOptState"};  // the player uses the joystick
inline const Event<> EventSteer{"GuajiCtrl.EventSteer"};                      // the player has taken control

inline Port<int()> GetMoveTask{"GuajiCtrl.GetMoveTask"};  // the quest for which it walks; 0: none
inline Port<bool()> IsOnWay{"GuajiCtrl.IsOnWay"};         // it walks to some place
// Automatic orders must wait: the player steers the role, has sent it somewhere or has turned auto-battle off, or an errand runs.
inline Port<bool()> IsSteered{"GuajiCtrl.IsSteered"};
inline Port<bool()> IsSent{"GuajiCtrl.IsSent"};  // by the player, or an errand runs
// In auto-battle with loot on the ground, or in the last fight: automatic orders wait for that.
inline Port<bool()> IsCollecting{"GuajiCtrl.IsCollecting"};

// Walks there, through other scenes if necessary. Scene 0 is the current one.
inline Port<void(int scene_id, int x, int y)> MoveToPos{"GuajiCtrl.MoveToPos"};
inline Port<void(int scene_id, int x, int y, int npc_id)> MoveToSceneNPC{"GuajiCtrl.MoveToSceneNPC"};
inline Port<void(int scene_id, int x, int y, int monster_id)> MoveToSceneMonster{
    "GuajiCtrl.MoveToSceneMonster"};

// Teleports.
inline Port<void(int point)> FlyByIndex{"GuajiCtrl.FlyByIndex"};  // to a transfer point
inline Port<void(int scene_id, int x, int y)> FlyBySceneId{"GuajiCtrl.FlyBySceneId"};
inline Port<void(int scene_id, int x, int y)> FlyByRobEscort{"GuajiCtrl.FlyByRobEscort"};
}  // namespace Guaji
