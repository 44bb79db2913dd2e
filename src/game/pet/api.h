// What other features ask of battle pets.
#pragma once
#include "core/port.h"

namespace Pet {
inline const Event<> EventUpgrade{"PetCC.EventUpgrade"};  // it has another level
inline Port<int()> pet_level{"PetCC.pet_level"};
inline Port<void()> SendUpgradeReq{"PetCC.SendUpgradeReq"};
inline Port<Value(int stage)> GetLookByStage{"PetCC.GetPetVoByStage"};  // {body, weapon, wings}
inline Port<void()> CheckTipIcon{"PetCC.CheckTipIcon"};                 // the invitation to let it fight
}  // namespace Pet
