#include "engine/map/scenery.h"

#include "engine/art/brush.h"
#include "engine/art/chance.h"

namespace {

using namespace Painters;

void PaintPine(Brush& brush, const Scenery& thing) {
  brush.Oval({-30, -8, 60, 16}).Fill(Ink(0x000000, 0.3f));
  brush.Polygon({{-40, -20}, {0, -120}, {40, -20}}).Fill({0x3f6048, 0x16261e});
}

const SceneryKind kKinds[] = {
    {"pine", 1, 1, 90, 30, PaintPine},
};

}  // namespace

const SceneryKind* FindScenery(std::string_view name) {
  for (const SceneryKind& kind : kKinds)
    if (name == kind.name) return &kind;
  return nullptr;
}
