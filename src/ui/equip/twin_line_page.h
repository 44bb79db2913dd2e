// The page of a line whose pieces are of two kinds: grpVice has the places of the first, grpGod those of the other, and btnToggle
// changes between them.
#pragma once
#include "ui/equip/equip_view.h"

class TwinLinePage : public LinePage {
 protected:
  explicit TwinLinePage(int places) : places_(places) {}  // of each kind
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int) override { ShowKind(false); }
  void OnFlush(const Value& t, int index) override;
  void FlushPanel() override;

 private:
  void ShowKind(bool god);
  bool HasBetterHidden() const;

  int places_;
  bool shows_god_ = false;
};
