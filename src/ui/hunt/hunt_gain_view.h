// The items of a draw, and a button to draw again. A lottery opens it with the kind of the draw:
//
//   OpenFlushByDef("DreamPreviewView", 0, "draw", {{"kind", kind}});
//
// Its layout has phGrid with phCell around phItem, richKeys for the price, btnOk and btnDo.
#pragma once
#include "ui/base_view.h"
#include "ui/grid/grid_scroll.h"

class HuntGainView : public PopupView {
 protected:
  virtual Value GetGains() const = 0;  // a list of items
  virtual Value GetPrice(int kind) const = 0;
  virtual std::string GetAgain(int kind) const = 0;  // text of btnDo
  virtual void Draw(int kind) = 0;

  void LoadCallBack(int index, int loaded_times) override;
  void OnFlush(const Value& t, int index) override;
  void FlushPanel() override;

  Own<GridScroll> grid;

 private:
  int kind_ = 1;
};
