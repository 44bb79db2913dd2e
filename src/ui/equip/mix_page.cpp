#include "ui/equip/mix_page.h"

#include "ui/api.h"

void Mix1Page::LoadCallBack(int index, int loaded_times) {
  CompoundSubPage::LoadCallBack(index, loaded_times);
  role = New<RoleDisplay>(this, "phRole");
  const SlotLine* slots = SlotLine::OfView(view_def->GetKeys());
  Click("btnSuit", [slots] { OpenViewByDef(slots->GetConfig().suit); });
  Click("btnHelp", [slots] { RuleDescTipApi::Show(slots->GetCfg()["desc"].Str()); });
}

void Mix1Page::FlushPanel() {
  CompoundSubPage::FlushPanel();
  role->Show(RoleLook::Mine());
}

std::vector<SuitRow> SlotSuitView::GetList(const Value&) const {
  std::vector<SuitRow> rows;
  for (const Suit& suit : SlotLine::OfView(view_def->GetKeys())->GetSuits())
    for (SuitRow& row : suit.GetShown()) {
      row.JoinAttrs();
      rows.push_back(std::move(row));
    }
  return rows;
}
