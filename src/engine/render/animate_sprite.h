// A sprite that shows the pictures of an animation in turn. Its position is their middle.
#pragma once
#include <functional>
#include <list>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/node.h"

enum class AnimateEventType { AsyncLoadFail = -1, Start = 0, Update = 1, Stop = 2 };

class AnimateSprite : public XNode {
 public:
  static constexpr int kEndless = 999999;  // loops; every other number is meant as it stands

  static Ref<AnimateSprite> create() { return Make<AnimateSprite>(); }
  static Ref<AnimateSprite> create(const std::string& sheet, const std::string& name, int loops = kEndless,
                                   float frame_interval = 0.15f, bool mirrored = false);
  ~AnimateSprite() override;
  const char* getKind() const override { return "AnimateSprite"; }

  // From its first picture on, as soon as the pictures are there; until then the old one shows. All that is
  // set meanwhile holds.
  void setAnimate(const std::string& sheet, const std::string& name, int loops = kEndless,
                  float frame_interval = 0.15f, bool mirrored = false);
  void setStop();                  // shows nothing any more; no event comes
  void setElapsed(float seconds);  // since its start; below 0 it has yet to begin
  void setFrameInterval(float seconds);
  void setIsPauseLastFrame(bool pauses) { pauses_ = pauses; }  // else nothing shows after the end
  void setFlippedX(bool flipped) { flipped_ = flipped; }
  void setViewRect(const Rect& shown) { view_ = shown; }  // only this part of it, counted from its position
  void cancelUseViewRect() { view_.reset(); }

  const std::string& getAnimateName() const { return name_; }

  // Update comes with the number of the picture, which counts from 0. Stop comes once, after the last loop.
  using Listener = std::function<void(AnimateSprite* sprite, AnimateEventType event, int extra)>;
  void addEventListener(Listener listener) { listeners_.push_back(std::move(listener)); }
  void setEndEventFlag(bool sends) { sends_end_ = sends; }
  void registerEndHandler(std::function<void()> handler) { end_handler_ = std::move(handler); }

  bool isClick(float x, float y) const;  // on the picture that shows, counted from its position
  float getHeight() const;               // how far that picture reaches up from its position

  void Draw(Canvas& canvas) override;

 protected:
  void OnEvent(NodeEvent event) override;

 private:
  friend class Animations;
  void Arrive(bool ok);
  void Step(double elapsed);
  void Advance();
  void End();
  void Tell(AnimateEventType event, int extra = 0);
  void Forget();  // the animation that plays or is under way
  std::string PathOf(int64_t picture) const;
  Rect GetShown() const;  // the current picture's visible part, counted from the position

  // First what every frame looks at.
  double time_ = 0, next_ = 0;  // since the start; when another picture is due
  int place_ = -1;              // among those that play
  bool fresh_ = false;          // its time starts with the next frame
  bool flipped_ = false, pauses_ = false, sends_end_ = false;
  bool asleep_ = false;      // since its removal from the scene
  int loops_ = 1, run_ = 0;  // `run_` counts animations
  int64_t frame_ = -1;       // pictures since the start; -1: yet to begin
  double interval_ = 0.15;
  Ref<Picture> current_;
  std::vector<Ref<Picture>> pictures_;  // none: not shown yet
  std::string sheet_, name_, held_sheet_;
  int load_ = 0;  // under way
  std::list<Listener> listeners_;
  std::function<void()> end_handler_;
  std::optional<Rect> view_;
};

// All sprites that play. Part of the engine; a frame calls it once.
class Animations {
 public:
  void Update(double elapsed);

 private:
  friend class AnimateSprite;
  void Add(AnimateSprite* sprite);
  void Remove(AnimateSprite* sprite);
  std::vector<AnimateSprite*> playing_;  // none: stopped since the last frame
};
