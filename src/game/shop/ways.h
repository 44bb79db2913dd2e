// Ways to get something: as cells of a window, or as a short list beside a pressed button (GetWayTip).
#pragma once
#include "feature.h"

// The ways to an item, {{way = a link, item}...}. `buys`: with its purchase, if a store sells it.
Value GetItemWays(int item_id, bool buys = true);

// A row of GetItemWays, with a button that leads there.
struct ItemWayCell : BaseRender {
  void CreateChildCallBack() override;
  void OnFlush() override;
  Node CreateSelectEffect() override { return {}; }
};

class GetWayTip : public XuiBaseView {
 public:
  // `ways`: links for GlobalFunc::HandleLink, each with a `label`. `at`: the upper left corner on the screen.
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
