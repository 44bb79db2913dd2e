// Drawn shapes, and a node that shows its children only where its stencil is.
#pragma once
#include "engine/scene/node.h"

class XDrawNode : public XNode {
 public:
  static Ref<XDrawNode> create() { return Make<XDrawNode>(); }
  XDrawNode() { setAnchorPoint(0, 0); }
  const char* getKind() const override { return "XDrawNode"; }

  // The polygon must be convex.
  void drawPolygon(std::vector<Point> corners, Color4B fill, float border_width = 0, Color4B border = {});
  void clear();

  bool HitTest(Point world) const override;
  void Draw(Canvas& canvas) override;

 private:
  struct Shape {
    std::vector<Point> corners;
    Color4B color;
  };
  std::vector<Shape> shapes_;
};

class XClippingNode : public XNode {
 public:
  static Ref<XClippingNode> create(Ref<XNode> stencil = nullptr);
  XClippingNode() { setAnchorPoint(0, 0); }
  ~XClippingNode() override;
  const char* getKind() const override { return "XClippingNode"; }

  // It uses this node's coordinates, and can move independently of the children.
  void setStencil(Ref<XNode> stencil);
  // Children are only visible where the stencil's opacity (0 to 1) is above the threshold. From 1 on all that
  // the stencil draws counts.
  void setAlphaThreshold(float threshold) { threshold_ = threshold; }

  void removeChild(XNode* child, bool cleanup = true) override;  // also the stencil, if it gets a new parent
  bool ClipsTouches() const override { return true; }
  bool HitTest(Point world) const override;
  void Visit(Canvas& canvas, const Affine& parent, Color4B color, DrawMode mode) override;

 protected:
  void OnEvent(NodeEvent event) override;

 private:
  Ref<XNode> stencil_;
  float threshold_ = 1;
};
