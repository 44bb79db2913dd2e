// The ways that lead to something, as a short list beside what the player has pressed.
#pragma once
#include "feature.h"

// Of an item: those of the configuration, and buying it where a store sells it; {{way = a link, item}...}.
Value GetItemWays(int item_id, bool buys = true);

// One of them, with the button that leads there.
struct ItemWayCell : BaseRender {
  void CreateChildCallBack() override;
  void OnFlush() override;
  Node CreateSelectEffect() override { return {}; }
};

class GetWayTip : public XuiBaseView {
 public:
  // Links as GlobalFunc::HandleLink takes them, with a `label` each; the upper left corner is at the point of the screen.
  void Show(const Value& ways, const Value& parameters, Point at);

 protected:
  void InitSkin() override;
  void LoadCallBack(int, int) override;
  void FlushPanel() override;
  void CloseCallBack() override { list_->SetDataList({}); }

 private:
  struct Cell;
  void OnClickWay(int index, const Value& way);

  Value ways_, parameters_;
  Point at_;
  Own<ListView> list_;
};
