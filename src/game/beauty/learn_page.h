// What a beauty learns, as cards side by side, of which the middle one is the largest. It slides in over the page of beauties.
#pragma once
#include "game/beauty/beauty_cc.h"

class BeautyLearnPage : public BaseRender {
 public:
  void CreateChildCallBack() override;
  void ToShow(int beauty);
  void ToHide();
  void FlushLearnCell(int beauty);  // she has learnt something
  void FlushLearnList();

 private:
  struct Card;
  void Center(int card, float seconds);
  void Arrange();

  int id_ = 1;
  Own<ListView> list;
};
