// Items, icons and sparks that fly across the screen after a gain.
#include "core/game_math.h"
#include "core/process.h"
#include "engine/scene/on_screen.h"
#include "engine/widgets/trail.h"
#include "game/bag/api.h"
#include "game/mainui/api.h"
#include "ui/item/item_cell.h"
#include "ui/render_unit.h"
#include "ui/xui.h"

namespace {

constexpr int kZ = COMMON_CONSTS::ZORDER_SYSTEM_EFFECT;

Point GetTarget(RenderUnit::FlyTarget target, Point at) {
  const float w = GlobalData::screen_w, h = GlobalData::screen_h;
  // The real icon wins, wherever it is on the screen; the fixed point for the bag serves while
  // there is none.
  if (XNode* bag = target == RenderUnit::Fly_Target_Bag ? Mainui::GetPartIcon("Bag") : nullptr)
    return MiddleOnScreen(*bag);
  switch (target) {
    case RenderUnit::Fly_Target_Head: return {50, 710};
    case RenderUnit::Fly_Target_Bag: return {w - (TEMP_PC_CLIENT ? 220.0f : 45.0f), h - 290};
    case RenderUnit::Fly_Target_Center: return {w / 2, h / 2};
    case RenderUnit::Fly_Target_VIP: return {50, h - 110};
    default: return at;
  }
}

float Random() { return float(GameMath::Rand(0, 999)) / 1000; }

// An effect goes before an item, and an item before a picture; grey applies to the picture alone.
Ref<XNode> MakeFlying(const RenderUnit::FlyRecord& record) {
  constexpr int kLoops = 10;
  if (record.eff) return RenderUnit::CreateAnimSprite(record.eff, FrameTime::Effect, kLoops);
  if (record.item) return record.item;
  auto image = XUI::CreateImageView(0, 0, record.res);
  image->setGrey(record.grey);
  return image;
}

Ref<XAction> MakeMove(const RenderUnit::FlyRecord& record, Point to) {
  const EaseCurve ease = record.ExponentialIn ? Ease::ExponentialIn : nullptr;
  if (!record.isBezier) return MoveTo(record.time, to, ease);
  const Point from{record.x, record.y};
  // bezierNoRandom fixes just the side, upwards; how far the path bends still varies, by up to
  // 300.
  const float side = record.bezierNoRandom || Random() < 0.5f ? 1 : -1;
  const Point bend{std::abs(to.x - from.x) / (5 + 10 * Random()), from.y + 300 * Random() * side};
  return BezierTo(record.time, from, bend, to, ease);
}

// A curve from one point to the other, bent to a side by `bend1` at a third of the way and by `bend2` at two
// thirds.
Ref<XAction> Arc(float seconds, Point from, Point to, float bend1, float bend2) {
  // `way` leads backwards, hence the subtractions below. From (0, 0) to (300, 0) with bends of 200
  // the control points are (100, -200) and (200, -200). If both points are the same, a fixed
  // direction avoids dividing by zero.
  const Point way = from - to;
  const float length = way.Length();
  const Point aside = length > 0 ? Point{-way.y / length, way.x / length} : Point{-1, 0};
  return BezierTo(seconds, from - way * (1 / 3.0f) + aside * bend1, from - way * (2 / 3.0f) + aside * bend2,
                  to);
}

constexpr float kBend = 200;

// The bag's icon grows for a moment when something arrives.
void Swell(const Node& icon) {
  // The icon's first child grows, not the icon. Stopping its actions lets quick arrivals restart
  // the growth, which ends at scale 1.
  if (!icon || icon.As()->getChildren().empty()) return;
  const Node button(icon.As()->getChildren().front());
  button.StopAllActions().RunAction(Sequence({ScaleTo(0.08f, 1.15f), ScaleTo(0.12f, 1)}));
}

}  // namespace

void RenderUnit::flyToTarget(const std::vector<FlyRecord>& list, FlyTarget target, Done on_done, Point at) {
  for (const FlyRecord& record : list) {
    const Point to = GetTarget(target, at) + Point{record.offtx, record.offty};
    const bool is_first = &record == &list.front();
    // `on_done` belongs to the first record of the list, unless that has a callback of its own.
    // With an empty list it isn't called.
    Done arrived = record.callBack || !is_first ? record.callBack : on_done;
    const Node bag = target == Fly_Target_Bag ? Node(Mainui::GetPartIcon("Bag")) : Node();
    Node flying = Instance->AddUi(MakeFlying(record), kZ, kZ);
    // The shrinking runs beside the move with the same delay and time, so the smallest size is
    // reached on arrival.
    if (target == Fly_Target_Bag) {
      XTrail::follow(*flying.As());
      flying.SetScale(0.8f).RunAction(Sequence({Wait(record.delay), ScaleTo(record.time, 0.45f)}));
    }
    // endDelay counts from take-off, not from arrival: a time of 0.5 with an endDelay of 0.8 lets
    // it rest for 0.3 seconds at the target.
    flying.SetPosition(record.x, record.y)
        .RunAction(Sequence({Wait(record.delay), Parallel({MakeMove(record, to), Wait(record.endDelay)}),
                             Call([flying, arrived, bag] {
                               // Removed before the callback, since flyAndExplore adds the same
                               // view to the screen again in it.
                               flying.Remove();
                               Swell(bag);
                               arrived();
                             })}));
  }
}

void RenderUnit::flyIconToBag(const BaseRender* cell, const Value& item, float seconds, Point from) {
  // An item given by the caller goes before the data of the cell.
  const Value data = !cell || item ? item : cell->GetData();
  if (!cell || !data) return;
  int id = ItemApi::GetVirtualItemId(int(data["type"].Int()));  // of money and the like
  // Where the type has no virtual item, the id comes from the data itself.
  if (!id) id = ItemApi::ToItem(data)->item_id;
  const Point start = cell->GetView()->convertToWorldSpace(from);
  const std::string icon = ResPath::GetItem(ItemApi::GetItemConfig(id)->icon);
  flyToTarget({{.x = start.x, .y = start.y, .time = seconds, .res = icon}}, Fly_Target_Bag);
}

void RenderUnit::flyAndExplore(const BaseRender* slot, const Value& item, Done on_done,
                               std::optional<Point> at) {
  // Nothing to fly to, so the caller goes on at once.
  if (!slot) return on_done();
  const Point to =
      slot->GetView()->convertToWorldSpace(at.value_or(Point{ItemCell::SIZE / 2, ItemCell::SIZE / 2}));
  auto cell = std::make_shared<Own<ItemCell>>(::New<ItemCell>());  // lives as long as its flight
  if (const ItemPtr one = item.As<ItemDataWrapper>()) {
    // A copy, so that the count of 1 doesn't change the item in its owner's hands.
    const auto shown = std::make_shared<ItemDataWrapper>(*one);
    shown->num = 1;  // the others of its stack stay
    (*cell)->SetData(shown);
  } else {
    (*cell)->SetData(item);
  }
  flyToTarget({{.x = GlobalData::screen_w - 250,
                .y = GlobalData::screen_h / 2 + 100,
                .time = 0.8f,
                .item = (*cell)->GetView(),
                .ExponentialIn = true,
                .callBack = Instance->Tie([cell, on_done, to] {
                  constexpr float kAnswered = 0.4f;  // seconds until the slot shows the item
                  // The flown cell stays over the slot for 0.4 seconds to bridge the wait. The
                  // inner callback holds it too, so it lives until its view is removed.
                  const Node still = Instance->AddUi((*cell)->GetView(), kZ, kZ);
                  still.SetPosition(to).RunAction(
                      Sequence({Wait(kAnswered), Call([cell, still] { still.Remove(); })}));
                  // Called on arrival, without waiting for the cell to go.
                  on_done();
                })}},
              Fly_Target_Custome, nullptr, to);
}

void RenderUnit::flyEffect(const Node& from, const Node& to, int effect, float seconds, Done on_done,
                           Point offset, int count) {
  // If either node is missing, no spark flies and `on_done` isn't called.
  if (!from || !to) return;
  const Point start = MiddleOnScreen(*from.As()), end = MiddleOnScreen(*to.As()) + offset;
  for (int i = 1; i <= count; ++i) {
    Node spark = Instance->AddUi(CreateAnimSprite(ResPath::GetEffectUiNew(effect)), kZ, kZ);
    // Sparks leave 0.1 seconds apart, and the last one reports the end: three of them with
    // `seconds` = 1 are done after 0.2 + 0.98 = 1.18 seconds.
    spark.SetPosition(start).RunAction(
        Sequence({Wait(0.1f * float(i - 1)), Arc(seconds - 0.02f, start, end, kBend, kBend),
                  Call([spark, on_done = i == count ? on_done : nullptr] {
                    spark.Remove();
                    on_done();
                  })}));
  }
}
