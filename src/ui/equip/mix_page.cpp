#include "ui/equip/mix_page.h"

#include "core/growth.h"
#include "game/bag/api.h"
#include "game/browse/api.h"
#include "game/equip/api.h"
#include "ui/api.h"

void Mix1Page::LoadCallBack(int index, int loaded_times) {
  CompoundSubPage::LoadCallBack(index, loaded_times);
  role = New<RoleDisplay>(this, "phRole");
  Click("btnSuit", [this] { OpenViewByDef(GetSuitView()); });
  Click("btnHelp", [this] { RuleDescTipApi::Show(GetRules()); });
}

void Mix1Page::FlushPanel() {
  CompoundSubPage::FlushPanel();
  role->Show(RoleLook::Mine());
}

Suit SlotSuit(const Value& suit, int ItemDataWrapper::*level,
              std::function<std::string(const ItemPtr& piece)> name, bool of_other) {
  auto worn = [of_other](int slot) {
    return of_other ? BrowseApi::GetEquip(slot) : EquipApi::GetEquipDataBySolt(slot);
  };
  Suit made{.rows = [suit] { return GrownLevels(suit); }};
  for (const Value& slot : suit["posList"]) made.slots.push_back(int(slot.Int()));
  made.level = [worn, level](int slot) {
    const ItemPtr item = worn(slot);
    return item ? (*item).*level : 0;
  };
  made.name = [worn, level, name](int slot, int stage) {
    constexpr int kGood = 2;  // the grade from which pieces can be raised
    const ItemPtr item = worn(slot);
    const ItemPtr piece =
        item ? std::make_shared<ItemDataWrapper>(*item) : ItemApi::ToItem(EquipApi::GetExample(slot, kGood));
    if (!piece) return std::string();
    (*piece).*level = stage;
    return name(piece);
  };
  made.title = [title = suit["title"].Str()](int) { return title; };
  return made;
}

Value FindSlotSuit(const Value& table, int slot) {
  for (const Value& suit : table["suitList"])
    for (const Value& place : suit["posList"])
      if (place.Int() == slot) return suit;
  return {};
}
