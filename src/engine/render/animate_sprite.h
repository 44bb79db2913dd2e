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
  static constexpr int kEndless = 999999;  // loops forever; other numbers count the loops

  static Ref<AnimateSprite> create() { return Make<AnimateSprite>(); }
  static Ref<AnimateSprite> create(const std::string& sheet, const std::string& name, int loops = kEndless,
                                   float frame_interval = 0.15f, bool mirrored = false);
  ~AnimateSprite() override;
  const char* getKind() const override { return "AnimateSprite"; }

  // Starts once the pictures are loaded; until then the old animation's picture stays. Settings made in
  // between are kept.
  void setAnimate(const std::string& sheet, const std::string& name, int loops = kEndless,
                  float frame_interval = 0.15f, bool mirrored = false);
  void setStop();                  // shows nothing, and sends no event
  void setElapsed(float seconds);  // since its start; below 0: starts later
  void setFrameInterval(float seconds);
  void setIsPauseLastFrame(bool pauses) { pauses_ = pauses; }  // else it disappears after the last picture
  void setFlippedX(bool flipped) { flipped_ = flipped; }
  void setViewRect(const Rect& shown) { view_ = shown; }  // shows only this part, relative to its position

  const std::string& getAnimateName() const { return name_; }

  // `extra` is the picture's number for Update, from 0. Stop is sent once, after the last loop.
  using Listener = std::function<void(AnimateSprite* sprite, AnimateEventType event, int extra)>;
  void addEventListener(Listener listener) { listeners_.push_back(std::move(listener)); }
  void setEndEventFlag(bool sends) { sends_end_ = sends; }
  void registerEndHandler(std::function<void()> handler) { end_handler_ = std::move(handler); }

  bool isClick(float x, float y) const;  // on the current picture's visible part, relative to its position
  float getHeight() const;               // from its position to the upper edge of that part

  void Draw(Canvas& canvas) override;

 protected:
  void OnEvent(NodeEvent event) override;

 private:
  friend class Animations;
  void OnLoaded(bool ok);
  void Step(double elapsed);
  void Advance();
  void End();
  void Tell(AnimateEventType event, int extra = 0);
  void Forget();  // ends the current animation, or its loading
  std::string PathOf(int64_t picture) const;
  Rect GetShown() const;  // the current picture's visible part, counted from the position

  // Members that are used in every frame come first.
  double time_ = 0, next_ = 0;  // since the start; when the next picture is due
  int place_ = -1;              // in Animations::playing_; -1: not there
  bool fresh_ = false;          // its time starts with the next frame
  bool flipped_ = false, pauses_ = false, sends_end_ = false;
  bool asleep_ = false;      // since its removal from the scene
  int loops_ = 1, run_ = 0;  // `run_` counts animations
  int64_t frame_ = -1;       // pictures since the start; -1: yet to begin
  double interval_ = 0.15;
  Ref<Picture> current_;
  std::vector<Ref<Picture>> pictures_;  // null: not painted yet
  std::string sheet_, name_, held_sheet_;
  int load_ = 0;  // id of the loading request; 0: none
  std::list<Listener> listeners_;
  std::function<void()> end_handler_;
  std::optional<Rect> view_;
};

// All playing sprites. App updates them once a frame.
class Animations {
 public:
  void Update(double elapsed);

 private:
  friend class AnimateSprite;
  void Add(AnimateSprite* sprite);
  void Remove(AnimateSprite* sprite);
  std::vector<AnimateSprite*> playing_;  // null: stopped since the last frame
};
