// Buttons of tips while the storage is open.
#include "game/bag/bag_ctrl.h"
#include "ui/equip/tip_section.h"

// Shown for an item in the bag while the storage is open. It goes through the same BagCtrl::Store
// as the tests.
static const TipAct store{{.place = 10,
                           .name = "Tip.BtnStore",
                           .from = EquipTip::FROM_BAG_ON_BAG_STORAGE,
                           .run = [](const TipItem& tip) { BagCtrl::Store(tip.item); }}};
// Has the same place as the button above, but depends on a tip opened from the storage.
static const TipAct take_out{{.place = 10,
                              .name = "Tip.BtnTakeOut",
                              .from = EquipTip::FROM_STORAGE_ON_BAG_STORAGE,
                              .run = [](const TipItem& tip) { BagCtrl::TakeOut(tip.item); }}};
