// Damage, healing and the words of combat. They float up from a point of the world and fade, and their labels are reused. The kinds are
// described in data/scripts/game/fight/fight_text.tbl.
#pragma once
#include "engine/widgets/mosaic.h"

class FightTextMgr : public Object {
  SINGLETON(FightTextMgr)
  void Init() override;
  // Damage is above 0, healing below, and at 0 there is only the word. A kind that isn't known shows nothing.
  void OnChangeHp(float x, float y, int64_t value, int kind, bool own);
  static void SetFightEffect(float x, float y, int effect, float frame_interval = FrameTime::Effect);

 private:
  void Paint(XMosaic& label, const Value& text, int kind, int64_t value) const;
  void Move(XMosaic& label, const Value& tween, float direction);
  float GetLift(Point at, float high);

  struct Start {
    Point at;
    float high;
    double time;
  };
  std::vector<Start> starts_;  // of the last moment

  std::unordered_map<int, Value> texts_;  // by kind
  Value tweens_;
  std::vector<Ref<XMosaic>> fight_text_list_;  // invisible, for reuse
};
