// Many small pictures that fly off a node and fade: sparks, leaves, snow. Their file has one setting a line:
//   picture res/xui/effect/spark.png
//   rate 20               new ones per second
//   seconds 0             duration; 0: forever
//   life 1.5 0.5          seconds, and how much they vary up and down, as for speed and angle
//   speed 80 20
//   angle 90 30           0 flies to the right, 90 upwards
//   area 40 10            size of the area where they start
//   pull 0 -50            change of their speed per second
//   size 16 4             at the start and at the end
//   color 255 200 80 255 255 60 0 0   red, green, blue, opacity at the start and at the end
#pragma once
#include <random>

#include "engine/scene/node.h"

class XParticles : public XNode {
 public:
  static Ref<XParticles> create(const std::string& path);  // null if the file is missing or invalid
  const char* getKind() const override { return "XParticles"; }
  void Draw(Canvas& canvas) override;

  struct Settings {
    struct Range {
      float middle = 0, spread = 0;
    };
    std::string picture;
    float rate = 10, seconds = 0;
    Range life{1, 0}, speed{50, 0}, angle{90, 180};
    Point area, pull;
    float size[2] = {16, 16};
    float color[8] = {255, 255, 255, 255, 255, 255, 255, 0};
  };
  explicit XParticles(Settings settings);

 private:
  struct Particle {
    Point at, speed;
    float age, life;
  };
  void Step(float elapsed);
  float Pick(Settings::Range range);

  Settings settings_;
  Ref<Picture> picture_;
  std::vector<Particle> particles_;
  std::minstd_rand random_;
  float age_ = 0, due_ = 0;
};
