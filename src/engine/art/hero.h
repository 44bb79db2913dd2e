// Draws people for the stages of windows and for portraits: tall, detailed, seen from the front.
#pragma once
#include "engine/art/figure.h"

namespace Painters {

constexpr Size kHeroView{300, 440};  // coordinates of their shapes, which may extend beyond its sides
constexpr float kHeroMiddle = 150, kHeroFeet = 428;

// Draws shapes in the coordinates of kHeroView. FillBoth and LineBoth add the mirrored shape, lit from the
// same side.
class Sketch {
 public:
  // `unit`: the size of one point of kHeroView.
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

// Colours of a body's clothes.
struct Outfit {
  Ink metal, cloth, robe;  // plates and edges, coat or cape, what is under it
  Ink hair = 0x20161a;
};
constexpr int kPoseFactor = 100000;  // 390041: a rider in the third clothes
Craft CraftOf(int body);
bool IsWoman(int body);
// The body of a new role.
constexpr int BodyOf(Craft craft, bool woman) { return 8 + 2 * int(craft) + woman; }
bool IsSpirit(int body);    // a companion
bool HasClothes(int body);  // else it wears the first clothes of its class
Outfit OutfitOf(int body);

// A softer gradient than Lit, for silk and fur.
inline Shade Silk(Ink ink) {
  return {ink.Mix(0xffffff, 0.4f), ink, 0.5f, ink.Mix(0x3a2418, 0.45f), Shade::Aslant};
}

void DrawHero(const Sketch& sketch, int body);
void DrawTownsman(const Sketch& sketch, int id);
void DrawHeroHand(const Sketch& sketch, Craft craft);   // closed around the weapon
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
