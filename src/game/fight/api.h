#pragma once
#include "core/port.h"

namespace FightApi {
// Few effects at a time play in the scene and on characters, fewer at low frame rates; those on the player's
// own role always do.
inline Port<bool(int effect)> GetIsCanPlayEffect{"FightCtrl.GetIsCanPlayEffect"};
inline Port<bool()> GetIsCanPlayCharEffect{"FightCtrl.GetIsCanPlayCharEffect"};
inline Port<void()> AddCharEffectCount{"FightCtrl.AddCharEffectCount"};
inline Port<void()> DelCharEffectCount{"FightCtrl.DelCharEffectCount"};
inline Port<void(double fps)> UpdateMaxPlayEffect{"FightCtrl.UpdateMaxPlayEffect"};
inline Port<void()> ResetCharEffectCount{"FightCtrl.ResetCharEffectCount"};

// Shows a floating text at a point of the world. The kind chooses words, digits and motion; `own`: over the
// player's role.
inline Port<void(float x, float y, int64_t value, int kind, bool own)> OnChangeHp{"FightTextMgr.OnChangeHp"};
inline Port<void(float x, float y, int effect, float frame_interval)> SetFightEffect{
    "FightTextMgr.SetFightEffect"};

// Uses a skill on the target at its tile; `dir`: see GameMath::Dir. For the plain attack, skill 0, call
// SendNearAttackReq.
inline Port<void(int skill, int64_t obj_id, int x, int y, int dir)> SendPerformSkillReq{
    "FightCtrl.SendPerformSkillReq"};
inline Port<void(int64_t obj_id)> SendNearAttackReq{"FightCtrl.SendNearAttackReq"};
inline Port<void(int64_t obj_id, int x, int y, int dir)> SendCollectReq{
    "FightCtrl.SendCollectReq"};  // gathers
}  // namespace FightApi
