// A container: a place for children, with a ground of one colour when it is given one.
#pragma once
#include "engine/widgets/widget.h"

class XLayout : public XWidget {
 public:
  static Ref<XLayout> create(float width = 0, float height = 0);
  const char* getKind() const override { return "XLayout"; }

  void setBackGroundColor(Color3B color);
  // Of the ground alone; the node's own opacity fades the ground and the children together.
  void setBackGroundColorOpacity(int opacity);
  int getBackGroundColorOpacity() const { return ground_.a; }
  void setClippingEnabled(bool clips) {
    clips_ = clips;
  }  // children show and are touched only inside its box

  bool ClipsTouches() const override { return clips_; }
  void Visit(Canvas& canvas, const Affine& parent, Color4B color, DrawMode mode) override;
  void Draw(Canvas& canvas) override;

 private:
  Color4B ground_;
  bool has_ground_ = false, clips_ = false;
};
