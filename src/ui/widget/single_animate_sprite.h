// An animation whose pictures are files of their own, by numbers: "res/xui/single_animate/<id>/<frame>.png".
#pragma once
#include "ui/list/base_render.h"

class SingleAnimateSprite : public BaseRender {
 public:
  // Plays the pictures from the first to the last once, and then so many times more. The last one stays.
  void SetAnimate(int id, int first, int last, int max_loop = 1, float interval = 0.05f);

 private:
  Node effect_img;
};
