// Rebirth: a page of the window of dragon slaying, its suits, and melting drawings for the material.
#include "game/bag/bag_data.h"
#include "game/dragon_equip/dragon_equip_cc.h"
#include "game/recycle/api.h"
#include "ui/equip/mix_page.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/handlers.h"

class DragonEquipCtrl : public HandlersCtrl<DragonEquipCtrl, DragonEquipCC> {
  SINGLETON(DragonEquipCtrl)
};
MODULE(DragonEquipCtrl);

class DragonEquipMixPage : public Mix1Page {
  void LoadCallBack(int index, int loaded_times) override {
    Mix1Page::LoadCallBack(index, loaded_times);
    N("btnDo").SetText(L("DragonEquip.Tip7"));
  }
};
VIEW("KillDragon#Reborn", DragonEquipMixPage);
VIEW("DragonRebornSuit", SlotSuitView);

class DragonEquipResolveView : public ResolveGridView {
  std::vector<ItemPtr> GetResolveList() const override {
    return BagData::Instance->GetBagItemDataListByType(ItemKinds::itDragonMaterial);
  }
  Value GetGains(const ItemPtr& item) const override { return RecycleApi::GetAwards(int(item->item_id)); }
};
VIEW("DragonRebornResolve", DragonEquipResolveView);
