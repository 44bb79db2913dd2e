// People as they stand on the stages of windows and look out of portraits: tall, seen from the front, with every fold.
#pragma once
#include "engine/art/figure.h"

namespace Painters {

constexpr Size kHeroView{300, 440};  // their shapes count in this; it hangs out at the sides
constexpr float kHeroMiddle = 150, kHeroFeet = 428;

// Draws shapes of such a view, and the same the other way round, always lit from the upper left.
class Sketch {
 public:
  // `unit`: how large one of the view's points is.
  Sketch(Brush& a_brush, float a_unit, Point feet)
      : brush(a_brush),
        unit(a_unit),
        box_{feet.x - kHeroMiddle * unit, feet.y - kHeroFeet * unit, kHeroView.width * unit,
             kHeroView.height * unit} {}
  Brush& Trace(const char* path, bool mirrored = false) const;
  void Fill(const char* path, const Shade& shade, float line = 2.6f) const;  // with a dark line around it
  void FillBoth(const char* path, const Shade& shade, float line = 2.6f) const;
  void Line(const char* path, const Ink& ink, float width) const;
  void LineBoth(const char* path, const Ink& ink, float width) const;
  void Dot(Point at, float radius, const Shade& shade, float line = 2) const;
  Point At(Point at) const { return {box_.x + at.x * unit, box_.y + at.y * unit}; }

  Brush& brush;
  const float unit;

 private:
  Rect box_;
};

// What a body wears, by its number.
struct Outfit {
  Ink metal, cloth, robe;  // plates and edges, coat or cape, what is under it
  Ink hair = 0x20161a;
};
constexpr int kPosed = 100000;  // 390041: a rider in the third clothes
Craft CraftOf(int body);
bool IsWoman(int body);
// As the class begins.
constexpr int BodyOf(Craft craft, bool woman) { return 8 + 2 * int(craft) + woman; }
bool IsSpirit(int body);    // a companion
bool HasClothes(int body);  // else it wears what its class begins with
Outfit OutfitOf(int body);

// Silk and fur take the light softly.
inline Shade Silk(Ink ink) {
  return {ink.Mix(0xffffff, 0.4f), ink, 0.5f, ink.Mix(0x3a2418, 0.45f), Shade::Aslant};
}

void DrawHero(const Sketch& sketch, int body);
void DrawTownsman(const Sketch& sketch, int id);
void DrawHeroHand(const Sketch& sketch, Craft craft);   // around what it holds
void DrawHeroWeapon(const Sketch& sketch, int weapon);  // in its place before or beside the hero
void DrawHeroWings(const Sketch& sketch, int wings);
Ink LightOfWings(int wings);
struct MountLook {
  Ink coat, mane;
};
const MountLook& MountOf(int mount);
void DrawPet(const Sketch& sketch, int id);
void DrawMount(const Sketch& sketch, int id);
void DrawSpirit(const Sketch& sketch, int id);
void DrawMask(const Sketch& sketch, Ink light, const Shade& iron);  // horned, with eyes that glow

}  // namespace Painters
