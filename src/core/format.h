// Fills values into texts such as "还差%d个%s". These are data, so they never go to printf as a whole: a missing
// value, or one of the wrong kind, is logged, and the rest is shown.
#pragma once
#include <string>
#include <string_view>

#include "core/value.h"

// Places: %s, %d (a fraction is cut), %f (%.1f), %x and %%, with widths as printf has them (%02d).
std::string Format(std::string_view format, const Args& values);
