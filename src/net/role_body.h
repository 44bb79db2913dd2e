// The bodies of the classes, men's and women's, without clothes of their own.
#pragma once

constexpr int GetRoleBody(int prof, int sex) { return 6 + prof * 2 + sex; }

// Arms and clothes have as many models one after the other: for each class, men and women.
inline constexpr int kClassLooks = 24;
