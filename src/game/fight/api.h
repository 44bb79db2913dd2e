// What scene objects ask of combat: how many effects may play, and what floats over their heads.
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

// At a point of the world. The kind chooses words, digits and motion; `own`: it is the player's role.
inline Port<void(float x, float y, int64_t value, int kind, bool own)> OnChangeHp{"FightTextMgr.OnChangeHp"};
inline Port<void(float x, float y, int effect, float frame_interval)> SetFightEffect{
    "FightTextMgr.SetFightEffect"};
}  // namespace FightApi
