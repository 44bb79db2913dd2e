#pragma once
#include "core/port.h"

namespace Pet {
inline Port<int()> pet_level{"PetCC.pet_level"};
inline Port<void()> SendUpgradeReq{"PetCC.SendUpgradeReq"};
inline Port<Value(int stage)> GetLookByStage{"PetCC.GetPetVoByStage"};  // {body, weapon, wings}
inline Port<void()> CheckTipIcon{"PetCC.CheckTipIcon"};  // shows or hides the invitation to fight
}  // namespace Pet
