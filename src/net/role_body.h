// The model of a role without clothes.
#pragma once

constexpr int GetRoleBody(int prof, int sex) { return 6 + prof * 2 + sex; }

// Each stage of weapons and clothes has so many models, for all professions and both sexes.
inline constexpr int kClassLooks = 24;
