#pragma once
#include <set>

#include "feature.h"
#include "game/ad/api.h"
#include "ui/widget/model_animate.h"

// One bubble. It hangs below its target, or stands above one in the lower half of the screen.
class AdBubble : public BaseRender {
 public:
  AdBubble(int type, const Value& with) : type_(type), with_(with) {}
  void Delete() override;
  void PointAt(const Node& target);
  void ShowFor(double seconds);  // 0: until it is closed
  void Update(const Value& with);
  bool HasGone() const { return closes_ || !view->getParent(); }  // by itself, or with its target
  const Node& GetTarget() const { return target_; }
  const Rect& GetArea() const { return area_; }  // on the screen, also while it is still growing
  void Close();

 private:
  Value GetRow() const { return Cfg("AdCfg")[type_]; }
  void Raise(int by);
  void Place();
  void Follow();
  void Write();
  void OnPress();

  const int type_;
  Value with_;
  Node target_;
  Own<ModelAnimate> model_;
  std::optional<Point> place_;  // beside its button
  Rect area_;
  Point button_at_;     // on the screen
  bool moves_ = false;  // the button moves
  bool closes_ = false;
  double left_ = 0;  // seconds of its countdown
  int close_timer_ = 0, count_timer_ = 0;
};

class AdCtrl : public BaseController {
  SINGLETON(AdCtrl)
  void ShowAdByType(Ad::Type type, const Value& with);
  void CloseAdByType(Ad::Type type) { typeList_.erase(type); }
  void PointAt(Ad::Type type, const Node& target, bool show);
  void ShowAdBagFull();  // 3 s later, as items often come in a row
  void ShowAdChargeFirst();
  bool HasBubbleIn(const Rect& area, const AdBubble& except) const;

 private:
  void CheckBag();
  void UseUp(const Value& item_ids);

  std::map<int, Own<AdBubble>> typeList_;
  std::set<std::pair<std::string, int64_t>> used_;  // stacks whose use was requested: series, count
  double forget_at_ = 0;                            // when they can be requested again
  int bagTimer_ = 0;
};
