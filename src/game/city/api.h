// What other features ask of the royal city.
#pragma once
#include "core/port.h"

namespace CityHegemony {
inline Port<bool()> IsCityHegemonyOver{"CityHegemonyCtrl.IsCityHegemonyOver"};
}  // namespace CityHegemony
