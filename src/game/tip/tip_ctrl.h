// Opens the tip of an item, beside it that of the worn piece which it would replace, and runs its buttons.
#pragma once
#include "feature.h"
#include "game/tip/illusion.h"
#include "game/tip/types.h"
#include "ui/equip/tip_section.h"
#include "ui/input/num_keypad.h"

class TipCtrl : public BaseController {
  SINGLETON(TipCtrl)
  void Init() override;

  static void OpenItem(const ItemPtr& item, EquipTip::FromView from) { OpenWith(item, from, {}); }
  static void OpenWith(const ItemPtr& item, EquipTip::FromView from, const Value& param);
  static void CloseFrom(EquipTip::FromView from);
  static void OpenWorn(const ItemPtr& item, int slot);

  void ClickUse(const ItemPtr& item, bool whole_stack);
  static Value GetAttrs(const TipItem& tip);
  // The worn piece that `item` would replace; null: no comparison.
  static ItemPtr GetWorn(const ItemPtr& item, EquipTip::FromView from);
  static Value GetPrice(const TipItem& tip);  // of one: {type, id, count}; nil: not for sale there
  void AskDelete(const ItemPtr& item);
  void Split(const ItemPtr& item);  // the player chooses how many

 private:
  static bool OpenActivity(int item_id);
  static void Open(const char* window, const ItemPtr& item, EquipTip::FromView from, const Value& param);
  static std::optional<int> GetCompared(const ItemPtr& item, EquipTip::FromView from);

  Own<Alert> destroyAlert_, ticketAlert_;
  Own<NumKeypad> keypad_;
  Own<IllusionItems> illusions_;
};
