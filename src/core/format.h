// Texts with places for values, such as "还差%d个%s". They are data, so they never reach printf: a place that
// gets no value or one of the wrong kind is logged, and what there is gets shown.
#pragma once
#include <string>
#include <string_view>

#include "core/value.h"

// Places: %s, %d (a fraction is cut), %f (%.1f), %x and %%, with widths as printf has them (%02d).
std::string Format(std::string_view format, const Args& values);
