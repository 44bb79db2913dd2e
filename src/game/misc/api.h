// What other features ask of small commands of the server, which belong to no feature.
#pragma once
#include "core/port.h"

enum class REALIVE_TYPE { HERE_GOLD = 1, BACK_HOME };  // on the spot for a price, or at the revive point

namespace Misc {
inline Port<void(REALIVE_TYPE kind)> SendFuhuo{"MiscCC.SendFuhuo"};  // the dead role wants to live again

// --- to elsewhere at once ---
inline Port<void(int point)> SendQuicklyTransmit{"MiscCC.SendQuicklyTransmit"};  // a transport point
inline Port<void(int scene_id, int x, int y)> SendSceneTransfer{"MiscCC.SendSceneTransfer"};
inline Port<void(int quest)> SendQuestTransfer{"MiscCC.SendQuestTransfer"};  // to where the quest goes on
inline Port<void(const Value& call)> SendHelpTransfer{"MiscCC.SendHelpTransfer"};  // to who called for help

// The role goes to the nearest monster of the scene, however far that is, and fights it.
inline Port<void(bool boss)> SendFindMonster{"MiscCC.SendFindMonster"};

// For reading the guide against fraud: whether the award still waits, and claiming it.
inline Port<bool()> CanRecAvoidCheatReward{"MiscCC.CanRecAvoidCheatReward"};
inline Port<void()> SendQuestAvoidCheatReward{"MiscCC.SendQuestAvoidCheatReward"};
}  // namespace Misc
namespace Misc2 {
inline Port<void(int64_t corpse)> SendDigBoss{"Misc2CC.SendDigBoss"};
inline Port<void(int dir)> SendSetRoleDir{"Misc2CC.SendSetRoleDir"};  // the role turns, see GameMath::Dir
inline Port<void()> SendRechargeType{"Misc2CC.SendRechargeType"};
inline Port<void(int amount, int type)> SendTokenBuyRecharge{"Misc2CC.SendTokenBuyRecharge"};
// The bar of medicines, places from 1; item 0: none.
constexpr int MEDICINE_BAR_COUNT = 6;
inline Port<int(int place)> GetMedicineByIndex{"Misc2CC.GetMedicineByIndex"};
inline Port<void(int place, int item_id)> SetOneShowMedicine{"Misc2CC.SetOneShowMedicine"};
inline Port<void()> ResetShowMedicine{"Misc2CC.ResetShowMedicine"};
// Out of the game.
inline Port<void()> ReturnToRole{"Misc2CC.ReturnToRole"};
inline Port<void(bool log_out)> ReturnToLogin{"Misc2CC.ReturnToLogin"};  // of the channel's account too
}  // namespace Misc2
