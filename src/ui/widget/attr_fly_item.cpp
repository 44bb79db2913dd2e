/*
 * Builds a badge from pictures, a background, a word and one picture per character of the number,
 * and runs it through a fixed series of moves before it removes itself. The badges are also listed
 * in the engine's Flying record, so that ClearFlyingItem can take them away early.
 */
#include "ui/widget/attr_fly_item.h"

#include "core/attribute_type.h"
#include "core/require.h"
#include "engine/engine.h"
#include "engine/widgets/mosaic.h"
#include "ui/render_unit.h"
#include "ui/view_manager.h"

namespace {

struct Flying {
  std::vector<Node> badges;
};

struct Step {
  Point by;
  EaseCurve ease;
  int opacity;
  float time;
};
// Rises by 150 while it appears, stays for 3 seconds, then leaves to the left while it fades.
constexpr Step kSteps[] = {
    {{0, 150}, Ease::BackOut, 255, 0.2f}, {{}, nullptr, 255, 3}, {{-200, 0}, nullptr, 0, 0.2f}};
constexpr Point kStart{-400, 300};
constexpr float kBelow = 60, kLater = 0.1f;

}  // namespace

std::string AttrFlyItemMgr::GetText(const AttrFlyData& data) {
  const bool is_share = data.rate != 1, is_range = data.doubleValue >= 0;
  auto show = [&](double value) {
    return Value(value * data.rate * (is_share ? 100 : 1)).Str() + (is_share ? "%" : "");
  };
  double value = data.value;
  const Value speed = GAME_ATTRIBUTE_TYPE::MOVE_SPEED_POWER;
  // A single speed value is rounded down to tens, but is at least 10: 37 gives 30, and 4 gives 10.
  if (!is_range && speed == Value(data.id)) value = std::max(std::floor(value / 10) * 10, 10.0);
  return is_range ? show(value) + "-" + show(data.doubleValue) : show(value);
}

void AttrFlyItemMgr::StartFly(const AttrFlyData& data, int index) {
  auto badge = XMosaic::create();
  badge->addPicture(ResPath::GetAttrFly("txt_di"), {});
  const std::string& word = data.doubleValue < 0 ? data.res : data.doubleRes;
  const float width = badge->addPicture(ResPath::GetAttrFly("attr_word_" + word), {43, 23}).width;
  std::vector<std::string> digits;
  // Signs such as "-" and "%" need a picture too, as each character becomes part of a file name.
  for (char digit : GetText(data)) digits.push_back(ResPath::GetAttrFly("attr_num_" + std::string(1, digit)));
  badge->addRow(digits, {width + 50, 27});

  constexpr int kZ = COMMON_CONSTS::ZORDER_SYSTEM_EFFECT;
  Node node = RenderUnit::Instance->AddUi(badge, kZ, kZ);
  // With a screen width of 1280 this is -400 + 640 = 240, unless a window is open.
  const float x = ViewManager::HasWinOpen(true) ? 0 : kStart.x + GlobalData::screen_w / 2;
  std::vector<Ref<XAction>> actions{Wait(float(index) * kLater)};
  for (const auto& [by, ease, opacity, time] : kSteps)
    actions.push_back(Parallel({MoveBy(time, by, ease), FadeTo(time, opacity)}));
  actions.push_back(Call([node] { node.Remove(); }));
  // The index counts from 1: the third badge starts at 300 - 2 * 60 = 180, and its wait is 0.3
  // seconds. It is invisible until then.
  node.SetPosition(x, kStart.y - float(index - 1) * kBelow)
      .SetOpacity(0)
      .RunAction(Sequence(std::move(actions)));
  auto& badges = Engine::Get<Flying>().badges;
  // Entries equal to an empty node are dropped at each start, so they don't pile up.
  std::erase(badges, Node());
  badges.push_back(node);
}

void AttrFlyItemMgr::ClearFlyingItem() {
  for (const Node& badge : std::exchange(Engine::Get<Flying>().badges, {})) badge.Remove();
}
