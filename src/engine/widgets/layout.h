// A container for children, with an optional background colour.
#pragma once
#include "engine/widgets/widget.h"

class XLayout : public XWidget {
 public:
  static Ref<XLayout> create(float width = 0, float height = 0);
  const char* getKind() const override { return "XLayout"; }

  void setBackGroundColor(Color3B color);
  // Only of the background; the node's own opacity also fades the children.
  void setBackGroundColorOpacity(int opacity);
  int getBackGroundColorOpacity() const { return ground_.a; }
  // Children are only visible and can only be touched inside its box.
  void setClippingEnabled(bool clips) { clips_ = clips; }

  bool ClipsTouches() const override { return clips_; }
  void Visit(Canvas& canvas, const Affine& parent, Color4B color, DrawMode mode) override;
  void Draw(Canvas& canvas) override;

 private:
  Color4B ground_;
  bool has_ground_ = false, clips_ = false;
};
