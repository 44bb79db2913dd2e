// What other features ask of auto-battle, which also walks the main role to where it is wanted.
#pragma once
#include "core/port.h"

enum class GuajiType { None, Auto, HalfAuto };  // nothing, everything, one target
enum class ATK_SOURCE { None, PLAYER, PROF_AUTO };

namespace OtherEventType {
inline const Event<void(GuajiType type)> GUAJI_TYPE_CHANGE{"OtherEventType.GUAJI_TYPE_CHANGE"};
}

namespace Guaji {
// What it does now: nothing while it is on its way, or waits. What is set is its goal.
inline Port<GuajiType()> GetGuajiType{"GuajiCtrl.guaji_cache"};
inline Port<void(GuajiType type)> SetGuajiType{"GuajiCtrl.SetGuajiType"};
inline Port<void()> Rest{"GuajiCtrl.Rest"};  // the player has ended it: nothing begins it again by itself
// It stands still as long as that is so, and then goes on with what it was at, unless the player has another idea.
inline Port<void(std::function<bool()> lasts)> Pause{"GuajiCtrl.Pause"};
// After an order: the player has chosen that beside his main quest, which goes on once it is over; or `next` is done in its place.
inline Port<void(std::function<bool()> is_over, std::function<void()> next)> Until{"GuajiCtrl.Until"};
inline Port<bool()> isPlayConnectAtk{"GuajiCtrl.isPlayConnectAtk"};  // a combo plays, and nothing ends it
// Attacks with the skill, which 0 is none for; at a tile, or at 0, 0 whom it finds.
inline Port<void(ATK_SOURCE source, int skill, int x, int y)> DoAtkOperate{"GuajiCtrl.DoAtkOperate"};
// Of a combo: its next strike has been asked for, and the server has confirmed it.
inline Port<void()> DoConnectAtkTime{"GuajiCtrl.DoConnectAtkTime"};
inline Port<void(int skill)> DoConnectAtkGoon{"GuajiCtrl.DoConnectAtkGoon"};
inline Port<void(bool need)> SetNeedAutoSkill{"GuajiCtrl.needAutoSkill"};  // it casts the profession's skills

inline Port<void(bool on)> SetPlayerOptState{"GuajiCtrl.SetPlayerOptState"};  // the player steers
inline const Event<> EventSteer{"GuajiCtrl.EventSteer"};                      // he has called the role away

inline Port<int()> GetMoveTask{"GuajiCtrl.GetMoveTask"};  // the quest that it is on its way for; 0: none
inline Port<bool()> IsOnWay{"GuajiCtrl.IsOnWay"};         // wherever it goes
// Nobody else may lead it now: the player steers, has sent it or has ended auto-battle, or something comes first.
inline Port<bool()> IsSteered{"GuajiCtrl.IsSteered"};
inline Port<bool()> IsSent{"GuajiCtrl.IsSent"};  // by the player, or something comes first
// It fights by itself, and what its foes have left still lies there: whoever leads it on waits for that.
inline Port<bool()> IsCollecting{"GuajiCtrl.IsCollecting"};

// On foot, through other scenes when need be. Scene 0 is the one where the role is.
inline Port<void(int scene_id, int x, int y)> MoveToPos{"GuajiCtrl.MoveToPos"};
inline Port<void(int scene_id, int x, int y, int npc_id)> MoveToSceneNPC{"GuajiCtrl.MoveToSceneNPC"};
inline Port<void(int scene_id, int x, int y, int monster_id)> MoveToSceneMonster{
    "GuajiCtrl.MoveToSceneMonster"};

// At once.
inline Port<void(int point)> FlyByIndex{"GuajiCtrl.FlyByIndex"};  // to a transfer point
inline Port<void(int scene_id, int x, int y)> FlyBySceneId{"GuajiCtrl.FlyBySceneId"};
inline Port<void(int scene_id, int x, int y)> FlyByRobEscort{
    "GuajiCtrl.FlyByRobEscort"};  // a scene and a tile
}  // namespace Guaji
