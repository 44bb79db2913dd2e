// The bodies of the classes, men's and women's, without clothes of their own.
#pragma once

constexpr int GetRoleBody(int prof, int sex) { return 6 + prof * 2 + sex; }
