// A trail of light behind a node that moves among its siblings: XTrail::follow(icon). It is removed automatically, soon after the node.
#pragma once
#include <deque>

#include "engine/scene/node.h"

class XTrail : public XNode {
 public:
  static void follow(XNode& leader, float width = 22);
  const char* getKind() const override { return "XTrail"; }
  void Draw(Canvas& canvas) override;

 private:
  struct Print {
    Point at;
    double time;
  };
  void Band(Canvas& canvas, float width, Color4B color) const;
  Weak<XNode> leader_;
  float width_ = 0;
  std::deque<Print> way_;  // the newest first
};
