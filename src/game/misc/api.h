// Ports of small requests that belong to no feature.
#pragma once
#include "core/port.h"

enum class REALIVE_TYPE { HERE_GOLD = 1, BACK_HOME };  // on the spot for a price, or at the revive point

namespace Misc {
inline Port<void(REALIVE_TYPE kind)> SendFuhuo{"MiscCC.SendFuhuo"};  // revives the dead role

// --- teleports ---
inline Port<void(int point)> SendQuicklyTransmit{"MiscCC.SendQuicklyTransmit"};  // a row of ChuansongPoint
inline Port<void(int scene_id, int x, int y)> SendSceneTransfer{"MiscCC.SendSceneTransfer"};
inline Port<void(int quest)> SendQuestTransfer{"MiscCC.SendQuestTransfer"};  // to the quest's next place
inline Port<void(const Value& call)> SendHelpTransfer{"MiscCC.SendHelpTransfer"};  // to a call for help

// The role goes to the nearest monster of the scene, however far that is, and fights it.
inline Port<void(bool boss)> SendFindMonster{"MiscCC.SendFindMonster"};

// The award for reading the guide against fraud.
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
// Leave the game.
inline Port<void()> ReturnToRole{"Misc2CC.ReturnToRole"};
inline Port<void(bool log_out)> ReturnToLogin{"Misc2CC.ReturnToLogin"};  // from the channel's account, too
}  // namespace Misc2
