/*
 * Fills the pages that show upgrades around the role, and describes lines whose offers come from a
 * table. The pages share one flow: a selection reaches OnChoose, which sets up btnDo, and a press
 * reads the chosen upgrade again and acts on it. In both steps an upgrade without `from` stands
 * for an empty slot, so the text of the button and its action must test the same thing.
 */
#include "ui/equip/mix_page.h"

#include "core/global_func.h"
#include "core/require.h"
#include "core/util.h"
#include "game/bag/api.h"
#include "game/role/api.h"
#include "ui/api.h"
#include "ui/equip/equip_line.h"

void RoleMixPage::LoadCallBack(int index, int loaded_times) {
  CompoundSubPage::LoadCallBack(index, loaded_times);
  role_ = New<RoleDisplay>(this, "phRole");
  using enum OBJ_ATTR::Key;
  OnRoleAttr({ENTITY_MODEL_ID, ACTOR_WEAPON_APPEARANCE, ACTOR_WING_APPEARANCE, ACTOR_ZHENFA_APPEARANCE},
             [this] { role_->Show(RoleLook::Mine()); });
  if (Has("btnSuit")) Click("btnSuit", [this] { OpenViewByDef(GetSuitView()); });
  if (!Has("btnHelp")) return;
  N("btnHelp").SetVisible(bool(GetRules()));
  Click("btnHelp", [this] { RuleDescTipApi::Show(GetRules()); });
}

void RoleMixPage::FlushPanel() {
  CompoundSubPage::FlushPanel();
  role_->Show(RoleLook::Mine());
}

std::string Mix1Page::GetSuitView() const { return SlotLine::OfView(view_def->GetKeys())->GetConfig().suit; }
Value Mix1Page::GetRules() const { return SlotLine::OfView(view_def->GetKeys())->GetCfg()["desc"]; }

void WornMixPage::LoadCallBack(int index, int loaded_times) {
  RoleMixPage::LoadCallBack(index, loaded_times);
  Click("btnDo", [this] {
    const Upgrade& up = *ups->GetChosen();
    up.from ? line->Do(up, false) : void(OpenViewByDef(exchange_));
  });
}

void WornMixPage::OnChoose(const Upgrade& up) {
  // For an empty slot the button stays enabled whatever CanDo says, as it only opens another page.
  N("btnDo").SetText(up.from ? "合 成" : "兑 换").SetEnabled(!up.from || up.CanDo());
}

void FoundMixPage::LoadCallBack(int index, int loaded_times) {
  RoleMixPage::LoadCallBack(index, loaded_times);
  // OnChoose overwrites this text for empty slots, so the layout's own is kept to be put back.
  makes_ = N("btnDo").GetText();
  Click("btnDo", [this] {
    const Upgrade& up = *ups->GetChosen();
    up.from ? line->Do(up, false) : up.ShowWays(N("btnDo"));
  });
}

void FoundMixPage::OnChoose(const Upgrade& up) {
  N("btnDo").SetText(up.from ? makes_ : "获 取");
  N("richWay").SetVisible(up.from && !up.IsTop());  // for an empty slot btnDo opens the ways
  N("richRequire").ParseRichText(up.lack.empty() ? "" : WordColor(COLORSTR::RED, up.lack), 18);
}

UpgradeLine::Config OffersPage::OfTable(Name table, std::function<void(int item_id)> send) {
  auto next = [table](int slot) -> std::vector<Upgrade> {
    int place = 0;
    for (const Value& row : Cfg(table)) {
      // Only rows that the role can wear are counted. If the rows are for sex 1, sex 2 and both, a
      // role of sex 2 gets the second row as slot 1 and the third as slot 2.
      if ((row["sex"] && row["sex"].Int() != RoleApi::GetRoleSex()) || ++place != slot) continue;
      const ItemCfgPtr made = ItemApi::GetItemConfig(int(row["nItemId"].Int()));
      Upgrade up{.slot = slot, .level = 1, .name = made->name, .attrs = made->staitcAttrs};
      // `from` is set although nothing is used up, so a test of it doesn't take the offer for an
      // empty slot.
      up.from = up.to = ItemApi::ToItem(made->id);
      up.price = Cost::FirstOf(row["consume"]);
      return {up};
    }
    return {};
  };
  // This counts the rows of both sexes, so `next` may return nothing for the last slots.
  return {.count = int(Cfg(table).Count()),
          .next = next,
          .send = [send](const Upgrade& up, bool) { send(int(up.to->item_id)); },
          .opens_on = {}};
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
