// What other features ask of small commands of the server, which belong to no feature.
#pragma once
#include "core/port.h"

namespace Misc {
inline Port<void(int quest)> SendQuestTransfer{"MiscCC.SendQuestTransfer"};  // to where the quest goes on
}
namespace Misc2 {
inline Port<void()> SendRechargeType{"Misc2CC.SendRechargeType"};
// The bar of medicines, places from 1; item 0: none.
constexpr int MEDICINE_BAR_COUNT = 6;
inline Port<int(int place)> GetMedicineByIndex{"Misc2CC.GetMedicineByIndex"};
inline Port<void(int place, int item_id)> SetOneShowMedicine{"Misc2CC.SetOneShowMedicine"};
inline Port<void()> ResetShowMedicine{"Misc2CC.ResetShowMedicine"};
// Out of the game.
inline Port<void()> ReturnToRole{"Misc2CC.ReturnToRole"};
inline Port<void(bool log_out)> ReturnToLogin{"Misc2CC.ReturnToLogin"};  // of the channel's account too
}
