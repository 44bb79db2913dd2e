// Actions, which change nodes over time:
//   node->runAction(Sequence({Wait(0.5f), FadeTo(0.2f, 0), Call([this] { Close(); })}));
// An action works on one node at a time: make a new one for each run.
#pragma once
#include <functional>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/scene/scheduler.h"

// Curves for the progress of an action, from 0 to 1; null: linear. MoveBy(0.2f, {0, 150}, Ease::BackOut)
using EaseCurve = float (*)(float t);
namespace Ease {
float In(float t);
float Out(float t);
float SineInOut(float t);
float ExponentialIn(float t);
float BackIn(float t);
float BackOut(float t);
}  // namespace Ease

Ref<XAction> MoveTo(float seconds, Point to, EaseCurve ease = nullptr);
Ref<XAction> MoveBy(float seconds, Point by, EaseCurve ease = nullptr);
Ref<XAction> BezierTo(float seconds, Point control1, Point control2, Point to, EaseCurve ease = nullptr);
Ref<XAction> JumpBy(float seconds, Point by, float height, int jumps = 1, EaseCurve ease = nullptr);
Ref<XAction> ScaleTo(float seconds, float scale, EaseCurve ease = nullptr);
Ref<XAction> ScaleTo(float seconds, float x, float y, EaseCurve ease = nullptr);
Ref<XAction> FadeTo(float seconds, int opacity, EaseCurve ease = nullptr);
Ref<XAction> RotateBy(float seconds, float degrees, EaseCurve ease = nullptr);

// These take no time.
Ref<XAction> Place(Point at);
Ref<XAction> Show();
Ref<XAction> Hide();
Ref<XAction> Call(std::function<void()> call);  // may remove the node, stop its actions and start others

Ref<XAction> Wait(float seconds);
Ref<XAction> Sequence(std::vector<Ref<XAction>> steps);
Ref<XAction> Parallel(std::vector<Ref<XAction>> parts);  // ends with the last of them
Ref<XAction> Repeat(int times, Ref<XAction> action);
Ref<XAction> RepeatForever(Ref<XAction> action);
