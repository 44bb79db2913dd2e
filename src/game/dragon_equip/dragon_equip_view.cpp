// Rebirth: a page of the window of dragon slaying, its suits, and melting drawings for the material.
#include "game/bag/bag_data.h"
#include "game/dragon_equip/dragon_equip_cc.h"
#include "game/equip/api.h"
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
    Click("richWay", [] { OpenViewByDef("DragonRebornResolve"); });
  }
  // Opens on the first slot if none can be raised.
  void ShowIndexCallBack(int index) override {
    Mix1Page::ShowIndexCallBack(index);
    if (const Upgrade* up = ups->GetChosen(); up && !up->HasDot()) ups->Choose(1);
  }
  // Pieces that have slain no dragons are grey.
  void FlushPanel() override {
    Mix1Page::FlushPanel();
    for (int slot = 0; slot < SlotLine::kSlots; ++slot) {
      const ItemPtr worn = EquipApi::GetEquipDataBySolt(slot);
      Node(ups->GetCell(slot + 1)->GetView()).SetGrey(worn && !worn->killDragon);
    }
  }
  void OnChoose(const Upgrade& up) override {
    N("btnDo").SetEnabled(!up.IsTop() && Cost(up.price).IsEnough());
  }
};
VIEW("KillDragon#Reborn", DragonEquipMixPage);
VIEW("DragonRebornSuit", SlotSuitView);

class DragonEquipResolveView : public ResolveGridView {
  std::vector<ItemPtr> GetResolveList() const override {
    return BagData::Instance->GetBagItemDataListByType(ItemKinds::itDragonMaterial);
  }
  Value GetGains(const ItemPtr& item) const override { return RecycleApi::GetAwards(int(item->item_id)); }
  Value GetMaterials() const override { return Cfg("NirvanaDragonEquip")["resolveItem"]; }
};
VIEW("DragonRebornResolve", DragonEquipResolveView);
