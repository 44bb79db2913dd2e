// Directions on the tile map, rectangles, and small arithmetic. y grows upwards.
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
// By signs only: slanted unless the points are on one line.
int GetDirectionByPoint(double x1, double y1, double x2, double y2);
// Art looks to the right; the left is its mirror image.
std::pair<int, bool> GetResDirNumAndFlipFlag(int dir);
double DirAngle(Point from, Point to);  // degrees, clockwise

double Round(double value);  // 0.5 up
int Rand(int a, int b);      // both included
void SeedRand(uint32_t seed);
double GetDistance(double x1, double y1, double x2, double y2, bool real = false);  // squared unless `real`

bool IsInRect(double x, double y, double rect_x, double rect_y, double w, double h);  // edges too
inline bool GetPointIsInRect(double x, double y, const Rect& r) {
  return IsInRect(x, y, r.x, r.y, r.width, r.height);
}
Rect GetRectMerge(const Rect& a, const Rect& b);               // up to the edge of the one that begins later
Rect TrimRectInHorizontal(const Rect& rect, const Rect& cut);  // what stands beside the cut
Rect TrimRectInVertical(const Rect& rect, const Rect& cut);
bool IsInPolygon(const std::vector<Point>& points, Point p);  // a convex one, edges too

// "2*sin(rad(30))", cut to hundredths after each step; 0 for what can't be computed. Operators of one level
// group from the right: 10-3-2 is 9. Functions: abs sin cos tan atan2 rad deg.
double CalcExpression(std::string_view text);

std::string FormatNum(std::string_view digits);  // 1,000,000

}  // namespace GameMath
