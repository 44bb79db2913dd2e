#include "core/game_math.h"

#include <charconv>
#include <numbers>
#include <random>

#include "engine/engine.h"

namespace GameMath {
namespace {

constexpr double kDegrees = 180 / std::numbers::pi;

struct Random {
  std::mt19937 source{std::random_device{}()};
};

// Cuts [at, at + length] back to the side where the cut doesn't lie.
void Trim(float& at, float& length, float cut, float cut_length) {
  if (cut > at) {
    length = std::min(length, cut - at);
  } else if (cut < at) {
    float from = std::max(at, cut + cut_length);
    length = std::max(0.f, at + length - from);
    at = from;
  }
}

double TriangleArea(Point a, Point b, Point c) {
  return std::fabs((b.x - a.x) * double(c.y - a.y) - (c.x - a.x) * double(b.y - a.y)) / 2;
}

// Operators wait on a stack until one of a lower level comes, then take their values off another.
class Calculator {
 public:
  double Run(std::string_view text) {
    char before = '(';
    for (char c : text) {
      if (c == ' ') continue;
      if (c == '-' && std::string_view("(,+-*/").find(before) != std::string_view::npos) {
        minus_ = true;
      } else if (std::string_view(",+-*/()").find(c) != std::string_view::npos) {
        TakeNumber();
        Take(std::string_view(&c, 1));
      } else {
        word_ += c;
        if (Level(word_) >= 5) Take(std::exchange(word_, ""));
      }
      before = c;
    }
    TakeNumber();
    while (!waiting_.empty()) Apply();
    return values_.empty() ? 0 : values_.front();
  }

 private:
  std::vector<double> values_;
  std::vector<std::string> waiting_;
  std::string word_;
  bool minus_ = false;

  static int Level(std::string_view name) {
    static const std::map<std::string_view, int> levels = {
        {"(", -1},   {",", 0},    {"+", 1},    {"-", 1},      {"*", 2},    {"/", 2},   {"abs", 5},
        {"sin", 10}, {"cos", 10}, {"tan", 10}, {"atan2", 10}, {"rad", 20}, {"deg", 20}};
    auto found = levels.find(name);
    return found == levels.end() ? -1 : found->second;
  }

  void TakeNumber() {
    double number;
    const char* end = word_.data() + word_.size();
    if (auto [to, error] = std::from_chars(word_.data(), end, number); error == std::errc() && to == end) {
      values_.push_back(minus_ ? -number : number);
      minus_ = false;
    }
    word_.clear();
  }

  void Take(std::string_view name) {
    if (name == ")") {
      while (!waiting_.empty() && waiting_.back() != "(") Apply();
      if (!waiting_.empty()) waiting_.pop_back();
      return;
    }
    if (name != "(" && !waiting_.empty() && Level(waiting_.back()) > Level(name))
      while (!waiting_.empty() && Level(waiting_.back()) >= Level(name)) Apply();
    waiting_.emplace_back(name);
  }

  double Pop() {
    if (values_.empty()) return 0;
    double value = values_.back();
    values_.pop_back();
    return value;
  }

  void Apply() {
    std::string name = std::move(waiting_.back());
    waiting_.pop_back();
    if (name == "," || name == "(") return;
    double b = Pop(), result = 0;
    if (name == "+")
      result = Pop() + b;
    else if (name == "-")
      result = Pop() - b;
    else if (name == "*")
      result = Pop() * b;
    else if (name == "/")
      result = Pop() / b;
    else if (name == "atan2")
      result = std::atan2(Pop(), b);
    else if (name == "abs")
      result = std::fabs(b);
    else if (name == "sin")
      result = std::sin(b);
    else if (name == "cos")
      result = std::cos(b);
    else if (name == "tan")
      result = std::tan(b);
    else if (name == "rad")
      result = b / kDegrees;
    else if (name == "deg")
      result = b * kDegrees;
    if (std::isfinite(result)) values_.push_back(std::floor(result * 100 + 1e-7) / 100);
  }
};

}  // namespace

std::pair<int, int> GetPosByDirAndStep(int x, int y, int dir, int steps) {
  Offset offset = DirOffset[GetRightDirection(dir)];
  return {x + offset.x * steps, y + offset.y * steps};
}

int GetDirectionNumber(double dx, double dy) { return Radian2DirNumber(std::atan2(dy, dx)); }
int Radian2DirNumber(double radians) { return Angle2DirNumber(radians * kDegrees); }

int Angle2DirNumber(double degrees) {
  int eighth =
      int(std::floor((NormalizeAngle(degrees) + 22.5) / 45));  // counted from the right, against the clock
  return GetRightDirection(DirRight - eighth);
}

double NormalizeAngle(double degrees) {
  double rest = std::fmod(degrees, 360);
  return rest < 0 ? rest + 360 : rest == 0 && degrees > 0 ? 360 : rest;
}

int GetDirectionByPoint(double x1, double y1, double x2, double y2) {
  if (x1 == x2) return y1 <= y2 ? DirUp : DirDown;
  if (y1 == y2) return x2 < x1 ? DirLeft : DirRight;
  if (x1 < x2) return y2 < y1 ? DirDownRight : DirUpRight;
  return y2 < y1 ? DirDownLeft : DirUpLeft;
}

std::pair<int, bool> GetResDirNumAndFlipFlag(int dir) {
  return dir >= DirDownLeft && dir <= DirUpLeft ? std::pair{8 - dir, true} : std::pair{dir, false};
}

double DirAngle(Point from, Point to) { return -std::atan2(to.y - from.y, to.x - from.x) * kDegrees; }

double Round(double value) { return std::floor(value + 0.5); }

int Rand(int a, int b) {
  return std::uniform_int_distribution(std::min(a, b), std::max(a, b))(Engine::Get<Random>().source);
}
void SeedRand(uint32_t seed) { Engine::Get<Random>().source.seed(seed); }

double GetDistance(double x1, double y1, double x2, double y2, bool real) {
  double squared = (x2 - x1) * (x2 - x1) + (y2 - y1) * (y2 - y1);
  return real ? std::sqrt(squared) : squared;
}

bool IsInRect(double x, double y, double rect_x, double rect_y, double w, double h) {
  return x >= rect_x && x <= rect_x + w && y >= rect_y && y <= rect_y + h;
}

Rect GetRectMerge(const Rect& a, const Rect& b) {
  Rect merged{std::min(a.x, b.x), std::min(a.y, b.y)};
  merged.width = (b.x > a.x ? b.x + b.width : a.x + a.width) - merged.x;
  merged.height = (b.y > a.y ? b.y + b.height : a.y + a.height) - merged.y;
  return merged;
}

Rect TrimRectInHorizontal(const Rect& rect, const Rect& cut) {
  Rect rest = rect;
  Trim(rest.x, rest.width, cut.x, cut.width);
  return rest;
}

Rect TrimRectInVertical(const Rect& rect, const Rect& cut) {
  Rect rest = rect;
  Trim(rest.y, rest.height, cut.y, cut.height);
  return rest;
}

bool IsInPolygon(const std::vector<Point>& points, Point p) {
  if (points.size() < 3) return false;
  double seen = 0, whole = 0;
  for (size_t i = 0; i < points.size(); ++i) {
    Point next = points[(i + 1) % points.size()];
    seen += TriangleArea(p, points[i], next);
    whole += TriangleArea(points[0], points[i], next);
  }
  return seen <= whole * (1 + 1e-6);
}

double CalcExpression(std::string_view text) { return Calculator().Run(text); }

std::string FormatNum(std::string_view digits) {
  std::string text;
  for (size_t i = 0; i < digits.size(); ++i) {
    if (i && (digits.size() - i) % 3 == 0) text += ',';
    text += digits[i];
  }
  return text;
}

}  // namespace GameMath
