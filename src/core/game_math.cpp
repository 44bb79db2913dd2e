/*
 * Maps offsets and angles to the eight directions, and directions to tiles. GetDirectionNumber
 * passes its angle on through radians and degrees to Angle2DirNumber, where the mask of
 * GetRightDirection keeps the result within 0 to 7. Rand and SeedRand share one generator held by
 * the engine, which starts from random_device.
 */
#include "core/game_math.h"

#include <numbers>
#include <random>

#include "engine/engine.h"

namespace GameMath {
namespace {

constexpr double kDegrees = 180 / std::numbers::pi;

struct Random {
  std::mt19937 source{std::random_device{}()};
};

}  // namespace

std::pair<int, int> GetPosByDirAndStep(int x, int y, int dir, int steps) {
  // The mask wraps any number before it is used as an index: 8 becomes 0, and -1 becomes 7.
  Offset offset = DirOffset[GetRightDirection(dir)];
  return {x + offset.x * steps, y + offset.y * steps};
}

int GetDirectionNumber(double dx, double dy) { return Radian2DirNumber(std::atan2(dy, dx)); }
int Radian2DirNumber(double radians) { return Angle2DirNumber(radians * kDegrees); }

int Angle2DirNumber(double degrees) {
  // Each direction covers 22.5 degrees to both sides. 90 gives 2, so 2 - 2 is DirUp; 350 gives 8,
  // and 2 - 8 wraps to DirRight.
  int eighth = int(std::floor((NormalizeAngle(degrees) + 22.5) / 45));  // from the right, counter-clockwise
  return GetRightDirection(DirRight - eighth);
}

double NormalizeAngle(double degrees) {
  double rest = std::fmod(degrees, 360);
  // Positive multiples of 360 give 360 and not 0, so a full turn stays distinct from none; -90
  // gives 270.
  return rest < 0 ? rest + 360 : rest == 0 && degrees > 0 ? 360 : rest;
}

std::pair<int, bool> GetResDirNumAndFlipFlag(int dir) {
  // Mirrors left to right: 5 becomes 3, 6 becomes 2 and 7 becomes 1.
  return dir >= DirDownLeft && dir <= DirUpLeft ? std::pair{8 - dir, true} : std::pair{dir, false};
}

double Round(double value) { return std::floor(value + 0.5); }

int Rand(int a, int b) {
  // The distribution needs its lower bound first, so the arguments may come in either order.
  return std::uniform_int_distribution(std::min(a, b), std::max(a, b))(Engine::Get<Random>().source);
}
void SeedRand(uint32_t seed) { Engine::Get<Random>().source.seed(seed); }

double GetDistance(double x1, double y1, double x2, double y2, bool real) {
  double squared = (x2 - x1) * (x2 - x1) + (y2 - y1) * (y2 - y1);
  return real ? std::sqrt(squared) : squared;
}

std::string FormatNum(std::string_view digits) {
  std::string text;
  for (size_t i = 0; i < digits.size(); ++i) {
    // A comma goes in where a multiple of three characters is left: "1234567" gets them before 2
    // and 5.
    if (i && (digits.size() - i) % 3 == 0) text += ',';
    text += digits[i];
  }
  return text;
}

}  // namespace GameMath
