// Directions on the tile map, and small arithmetic. y grows upwards.
#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/geometry.h"

namespace GameMath {

enum Dir { DirUp, DirUpRight, DirRight, DirDownRight, DirDown, DirDownLeft, DirLeft, DirUpLeft };
inline constexpr int MDirUp = 0, MDirRight = 2, MDirDown = 4;  // of models in windows

struct Offset {
  int x, y;
};
inline constexpr Offset DirOffset[] = {{0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}};

std::pair<int, int> GetPosByDirAndStep(int x, int y, int dir, int steps);
inline int GetRightDirection(int dir) { return dir & 7; }
inline int GetNegativeDirection(int dir) { return (dir + 4) & 7; }
int GetDirectionNumber(double dx, double dy);
int Radian2DirNumber(double radians);
int Angle2DirNumber(double degrees);    // counter-clockwise from the x axis
double NormalizeAngle(double degrees);  // 0 to 360
// Pictures face to the right; for the left they are mirrored.
std::pair<int, bool> GetResDirNumAndFlipFlag(int dir);

double Round(double value);  // 0.5 up
int Rand(int a, int b);      // both included
void SeedRand(uint32_t seed);
double GetDistance(double x1, double y1, double x2, double y2, bool real = false);  // squared unless `real`

std::string FormatNum(std::string_view digits);  // 1,000,000

}  // namespace GameMath
