/*
 * Lets flakes fall over the screen, batch after batch, until the type is stopped. Each batch sets
 * the timer for the next one, and flying_ holds it, so an entry there means that the type is
 * running and a second start does nothing. Stopping cancels only that timer: flakes that exist
 * already finish their fall and remove themselves.
 */
#include "core/game_math.h"
#include "engine/widgets/image.h"
#include "ui/common/common_ctrl.h"
#include "ui/render_unit.h"

namespace {

struct Flakes {
  const char* image;
  int count;
  float interval;  // seconds from one to the next
};
const Flakes& FlyTypeInfo(CommonCtrl::FlyType type) {
  static const Flakes snow1{"common_snow1", 50, 0.2f}, snow2{"common_snow2", 5, 2};
  return type == CommonCtrl::Snow1 ? snow1 : snow2;
}

float Random(float below) { return below * float(GameMath::Rand(0, 1000)) / 1000; }

}  // namespace

void CommonCtrl::StartFlyByType(FlyType type) {
  if (!flying_.contains(type)) FlyOneBatch(type);
}

void CommonCtrl::StopFlyByType(FlyType type) {
  CancelQuest(flying_[type]);
  flying_.erase(type);
}

// The next batch follows when the first flake of this one has landed.
void CommonCtrl::FlyOneBatch(FlyType type) {
  const Flakes& flakes = FlyTypeInfo(type);
  const float width = GlobalData::screen_w, top = GlobalData::screen_h + 50;
  for (int i = 1; i <= flakes.count; ++i) {
    auto flake = XImage::create(ResPath::GetCommon1(flakes.image));
    float delay = float(i) * flakes.interval, seconds = 8 + Random(4);
    flake->setPosition(Random(width), top);
    flake->runAction(Sequence(
        {Wait(delay), MoveTo(seconds, {Random(width), -50}), Call([node = Node(flake)] { node.Remove(); })}));
    RenderUnit::Instance->AddUi(flake, COMMON_CONSTS::ZORDER_SYSTEM_EFFECT);
    // For Snow1 the first flake waits 0.2 s and falls for 8 to 12 s, so the next batch starts
    // after 8.2 to 12.2 s.
    if (i == 1) flying_[type] = AddDelayTimer([this, type] { FlyOneBatch(type); }, delay + seconds);
  }
}
