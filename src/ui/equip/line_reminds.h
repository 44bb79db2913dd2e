// Red dots that several lines may share: such a dot is on while one of them asks for it.
#pragma once
#include "ui/feature.h"

namespace LineReminds {
void Add(Feature* line, Name remind, Name cond, std::function<bool()> asks);
}
