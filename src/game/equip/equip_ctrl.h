// Equipment of the ten usual slots. Wearing always goes through the server: a request with the item and the hand, and its answer changes
// EquipData.
#pragma once
#include "feature.h"
#include "game/equip/chuan_shi.h"
#include "game/equip/equip_data.h"
#include "net/messages/system_7.h"

class EquipCtrl : public BaseController {
  SINGLETON(EquipCtrl)
  void Init() override;

  static void SendFitOutEquip(const Series& series, int hand = EquipData::LEFT);
  static void SendTakeOffEquip(const Series& series);
  void AutoReplaceEquip();  // below level 80 the role wears the best automatically

 private:
  Own<EquipData> equip_data_;
  Own<ChuanShi> chuan_shi_;
};
