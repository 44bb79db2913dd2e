// Points, sizes, colours. Positions count from the lower left, y grows upwards, rotation is clockwise in degrees.
#pragma once
#include <cmath>
#include <cstdint>

inline constexpr float kPi = 3.14159265f;

struct Point {
  float x = 0, y = 0;
  Point operator+(Point o) const { return {x + o.x, y + o.y}; }
  Point operator-(Point o) const { return {x - o.x, y - o.y}; }
  Point operator*(float f) const { return {x * f, y * f}; }
  bool operator==(const Point&) const = default;
  float Length() const { return std::hypot(x, y); }
};

struct Size {
  float width = 0, height = 0;
  bool operator==(const Size&) const = default;
};

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  bool operator==(const Rect&) const = default;
  bool Contains(Point p) const { return p.x >= x && p.y >= y && p.x <= x + width && p.y <= y + height; }
  bool Overlaps(const Rect& b) const {
    return x < b.x + b.width && b.x < x + width && y < b.y + b.height && b.y < y + height;
  }
  bool Empty() const { return width <= 0 || height <= 0; }
};

struct Color3B {
  uint8_t r = 255, g = 255, b = 255;
  bool operator==(const Color3B&) const = default;
};

struct Color4B {
  uint8_t r = 255, g = 255, b = 255, a = 255;
  constexpr Color4B() = default;
  constexpr Color4B(uint8_t red, uint8_t green, uint8_t blue, uint8_t alpha = 255)
      : r(red), g(green), b(blue), a(alpha) {}
  constexpr Color4B(Color3B c, uint8_t alpha = 255) : r(c.r), g(c.g), b(c.b), a(alpha) {}
  bool operator==(const Color4B&) const = default;
};

// x' = a x + c y + tx, y' = b x + d y + ty
struct Affine {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  Point Apply(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  // First `inner`, then this.
  Affine operator*(const Affine& inner) const {
    return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,        a * inner.c + c * inner.d,
            b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
  }
  // The identity when this can't be undone (a scale of 0).
  Affine Inverse() const {
    float det = a * d - b * c;
    if (std::fabs(det) < 1e-12f) return {};
    float f = 1 / det;
    return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
  }
};
