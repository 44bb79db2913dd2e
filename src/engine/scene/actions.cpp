/*
 * Changes nodes over time with small actions that can be nested. Start prepares an action for a
 * node; Step then gets the elapsed seconds and returns -1 while the action goes on, or the time it
 * didn't need once it has ended. Sequences and repetitions pass that rest on, so a chain of short
 * actions loses no time at the borders of frames. Progress is kept in the action object itself, so
 * the same object can't run in two places at once.
 */
#include "engine/scene/actions.h"

#include <numbers>
#include <optional>

#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/scene/node.h"

namespace {

Point Between(Point a, Point b, float t) { return {std::lerp(a.x, b.x, t), std::lerp(a.y, b.y, t)}; }

// `Begin` gets the node at the start, and returns a function that changes the node by progress, from 0 to 1.
template <class Begin>
class Change : public XAction {
 public:
  Change(float seconds, EaseCurve ease, Begin begin)
      : seconds_(seconds), ease_(ease), begin_(std::move(begin)) {}

  void Start(XNode& node) override {
    passed_ = 0;
    // begin_ runs anew at each start, so a repeated action sets out from the values that the node
    // has by then.
    apply_.emplace(begin_(node));
  }
  float Step(XNode& node, float elapsed) override {
    passed_ += elapsed;
    if (passed_ < seconds_) {
      float t = float(passed_ / seconds_);
      (*apply_)(node, ease_ ? ease_(t) : t);
      return -1;
    }
    (*apply_)(node, 1.0f);
    // An action of 1 s that gets to 1.03 s returns 0.03. A negative length counts as zero, as the
    // rest would otherwise exceed the elapsed time.
    return float(passed_ - std::max(seconds_, 0.0f));
  }

 private:
  float seconds_;
  EaseCurve ease_;
  Begin begin_;
  double passed_ = 0;
  std::optional<std::invoke_result_t<Begin, XNode&>> apply_;
};

template <class Begin>
Ref<XAction> Over(float seconds, EaseCurve ease, Begin begin) {
  return Make<Change<Begin>>(seconds, ease, std::move(begin));
}

// Moves the node relative to its start. If other code moves it during that time, both movements add up.
template <class Path>
Ref<XAction> Along(float seconds, EaseCurve ease, Path path) {
  return Over(seconds, ease, [path](XNode& node) {
    return [path, start = node.getPosition(), last = node.getPosition()](XNode& node, float t) mutable {
      // If start is 0, the node was last put at 10 and other code has moved it to 15, start
      // becomes 5, and a path of 20 ends at 25.
      start = start + (node.getPosition() - last);
      last = start + path(t);
      node.setPosition(last);
    };
  });
}

template <class F>
class Once : public XAction {
 public:
  explicit Once(F change) : change_(std::move(change)) {}
  float Step(XNode& node, float elapsed) override {
    change_(node);
    return elapsed;
  }

 private:
  F change_;
};

template <class F>
Ref<XAction> AtOnce(F change) {
  return Make<Once<F>>(std::move(change));
}

// A Call may have stopped the action that it is part of.
bool Stopped() { return Engine::Get<Scheduler>().IsStopped(); }

class StepByStep : public XAction {
 public:
  explicit StepByStep(std::vector<Ref<XAction>> steps) : steps_(std::move(steps)) {}

  void Start(XNode& node) override {
    at_ = 0;
    if (!steps_.empty()) steps_[0]->Start(node);
  }
  // Several steps can end in one call: with 0.25 s for steps of 0.1 and 0.2, the second starts at
  // once and gets 0.15. Without steps all the time is returned.
  float Step(XNode& node, float elapsed) override {
    while (at_ < steps_.size()) {
      elapsed = steps_[at_]->Step(node, elapsed);
      if (elapsed < 0 || Stopped()) return -1;
      if (++at_ < steps_.size()) steps_[at_]->Start(node);
    }
    return elapsed;
  }

 private:
  std::vector<Ref<XAction>> steps_;
  size_t at_ = 0;
};

class Together : public XAction {
 public:
  explicit Together(std::vector<Ref<XAction>> parts) : parts_(std::move(parts)) {}

  void Start(XNode& node) override {
    running_ = parts_;
    for (auto& part : running_) part->Start(node);
  }
  float Step(XNode& node, float elapsed) override {
    float left = elapsed;
    for (auto& part : running_) {
      float rest = part->Step(node, elapsed);
      if (Stopped()) return -1;
      if (rest < 0) continue;
      // The part that ends last decides: with 0.5 s for parts of 0.1 and 0.3, the rests are 0.4
      // and 0.2, and 0.2 is left.
      left = std::min(left, rest);
      // Only marked here, as erasing would disturb the loop. parts_ still has it for the next
      // start.
      part = nullptr;
    }
    std::erase(running_, nullptr);
    return running_.empty() ? left : -1;
  }

 private:
  std::vector<Ref<XAction>> parts_, running_;
};

class Again : public XAction {
 public:
  static constexpr int kForever = -1;
  Again(int times, Ref<XAction> action) : times_(times), action_(std::move(action)) {}

  void Start(XNode& node) override {
    left_ = times_;
    action_->Start(node);
  }
  float Step(XNode& node, float elapsed) override {
    while (left_ != 0) {
      float rest = action_->Step(node, elapsed);
      if (rest < 0 || Stopped()) return -1;
      bool stands_still = times_ == kForever && rest == elapsed;  // takes no time: else an endless loop
      elapsed = rest;
      // kForever stays at -1, so the loop's condition never ends it.
      if (left_ > 0) --left_;
      // Comes before the return below, since the next Step needs an action that has been started.
      if (left_ != 0) action_->Start(node);
      if (stands_still) return -1;
    }
    return elapsed;
  }

 private:
  int times_, left_ = 0;
  Ref<XAction> action_;
};

}  // namespace

namespace Ease {
float In(float t) { return t * t; }
float Out(float t) { return t * (2 - t); }
float SineInOut(float t) { return (1 - std::cos(t * kPi)) / 2; }
// At 0 the formula would give 2^-10, about 0.001, and the change would begin with a small jump.
float ExponentialIn(float t) { return t <= 0 ? 0 : std::exp2(10 * (t - 1)); }
// Falls below 0 first, to about -0.08 at t = 0.3, so a movement draws back before it sets off.
// BackOut mirrors this and passes 1 before it settles.
float BackIn(float t) { return t * t * (2.7f * t - 1.7f); }
float BackOut(float t) { return 1 - BackIn(1 - t); }
}  // namespace Ease

Ref<XAction> MoveTo(float seconds, Point to, EaseCurve ease) {
  return Over(seconds, ease, [to](XNode& node) {
    return [from = node.getPosition(), to](XNode& node, float t) { node.setPosition(Between(from, to, t)); };
  });
}

Ref<XAction> MoveBy(float seconds, Point by, EaseCurve ease) {
  return Along(seconds, ease, [by](float t) { return by * t; });
}

// The control points are positions like `to`, not offsets from the start. The point on the curve
// comes from repeated interpolation between neighbours.
Ref<XAction> BezierTo(float seconds, Point control1, Point control2, Point to, EaseCurve ease) {
  return Over(seconds, ease, [=](XNode& node) {
    return [=, from = node.getPosition()](XNode& node, float t) {
      Point a = Between(from, control1, t), b = Between(control1, control2, t), c = Between(control2, to, t);
      node.setPosition(Between(Between(a, b, t), Between(b, c, t), t));
    };
  });
}

Ref<XAction> JumpBy(float seconds, Point by, float height, int jumps, EaseCurve ease) {
  return Along(seconds, ease, [=](float t) {
    // The progress within the present jump. With 2 jumps, t = 0.25 gives 0.5 and so the full
    // height; at t = 1 it is 0, so the node ends exactly at `by`.
    float hop = t * jumps - std::floor(t * jumps);
    return by * t + Point{0, height * 4 * hop * (1 - hop)};
  });
}

Ref<XAction> ScaleTo(float seconds, float scale, EaseCurve ease) {
  return ScaleTo(seconds, scale, scale, ease);
}

Ref<XAction> ScaleTo(float seconds, float x, float y, EaseCurve ease) {
  return Over(seconds, ease, [to = Point{x, y}](XNode& node) {
    return [from = Point{node.getScaleX(), node.getScaleY()}, to](XNode& node, float t) {
      Point scale = Between(from, to, t);
      node.setScale(scale.x, scale.y);
    };
  });
}

Ref<XAction> FadeTo(float seconds, int opacity, EaseCurve ease) {
  return Over(seconds, ease, [to = float(opacity)](XNode& node) {
    return [from = float(node.getOpacity()), to](XNode& node, float t) {
      node.setOpacity(int(std::lround(std::lerp(from, to, t))));
    };
  });
}

Ref<XAction> RotateBy(float seconds, float degrees, EaseCurve ease) {
  return Over(seconds, ease, [degrees](XNode& node) {
    // Whole turns are left out: a wheel that spins for days would lose its precision to them.
    return [from = std::fmod(node.getRotation(), 360.0f), degrees](XNode& node, float t) {
      node.setRotation(from + degrees * t);
    };
  });
}

Ref<XAction> Place(Point at) {
  return AtOnce([at](XNode& node) { node.setPosition(at); });
}
Ref<XAction> Show() {
  return AtOnce([](XNode& node) { node.setVisible(true); });
}
Ref<XAction> Hide() {
  return AtOnce([](XNode& node) { node.setVisible(false); });
}
Ref<XAction> Call(std::function<void()> call) {
  return AtOnce([call = std::move(call)](XNode&) { Guard(call); });
}

Ref<XAction> Wait(float seconds) {
  return Over(seconds, nullptr, [](XNode&) { return [](XNode&, float) {}; });
}
Ref<XAction> Sequence(std::vector<Ref<XAction>> steps) { return Make<StepByStep>(std::move(steps)); }
Ref<XAction> Parallel(std::vector<Ref<XAction>> parts) { return Make<Together>(std::move(parts)); }
// A negative count is raised to 0, as Again would take -1 for forever.
Ref<XAction> Repeat(int times, Ref<XAction> action) {
  return Make<Again>(std::max(times, 0), std::move(action));
}
Ref<XAction> RepeatForever(Ref<XAction> action) { return Make<Again>(Again::kForever, std::move(action)); }
