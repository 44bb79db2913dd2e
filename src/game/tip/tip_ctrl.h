// Opens the tip of an item, beside it that of the piece which it would replace, and does what its buttons say.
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
  // What it gives, and how much stronger that makes the role.
  static Value GetAttrs(const TipItem& tip);
  static int64_t GetPower(const TipItem& tip);
  // Which it would replace; none: it isn't compared.
  static ItemPtr GetWorn(const ItemPtr& item, EquipTip::FromView from);
  static Value GetPrice(const TipItem& tip);  // of one piece: {type, id, count}; nothing: it isn't sold there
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
