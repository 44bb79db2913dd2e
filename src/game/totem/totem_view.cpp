// The window of totems, with their upgrades and suits, and the page of another player's totems.
#include "game/scene/api.h"
#include "game/totem/totem_cc.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/window/habits.h"

class TotemCtrl : public HandlersCtrl<TotemCtrl, TotemCC> {
  SINGLETON(TotemCtrl)
};
MODULE(TotemCtrl);

VIEW("Totem", ClosesWithScene<BigWindow>);

// Shows both suits at their current stage, or the first one.
static void ShowSuits(const Panel& page, const EquipLine* line) {
  const auto& suits = line->GetConfig().suits;
  for (int type = 1; type <= int(suits.size()); ++type) {
    // Takes the first shown row and relies on there being one: at() throws on an empty list.
    const SuitRow row = suits[size_t(type) - 1].GetShown().at(0);
    const Value cfg = suits[size_t(type) - 1].rows()[row.stage];
    const std::string rate = L("Totem.Rate", {cfg["addRate"].Num() / 100});
    // Keeps what follows the last line break. Without a break, rfind gives npos, adding 1 wraps it
    // to 0, and the whole text stays.
    const std::string attrs = row.GetAttrs();  // there is room for the last one; tips list all
    page.N({"richSuit", type})
        .ParseRichText(row.GetTitle() + "\n" + attrs.substr(attrs.rfind('\n') + 1) + "\n" +
                           WordColor(row.IsDone() ? COLORSTR::GREEN : COLORSTR::GRAY, rate),
                       18);
  }
}

class TotemPage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"totem_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    // `equip_` is the line for wearing, found by the keys of this view; `line` is the one for
    // upgrades. FlushPanel uses `equip_`, so it has to be set here.
    equip_ = EquipLine::OfView(view_def->GetKeys());
    Click("btnDo", [this] {
      const Upgrade* up = ups->GetChosen();
      if (!up) return;
      // With a totem in the place the button upgrades it; for an empty place it shows where to get
      // one.
      up->from ? line->Do(*up, false) : up->ShowWays(N("btnDo"));
    });
    Click("btnResolve", [] { OpenViewByDef("TotemResolve"); });
  }
  void ShowIndexCallBack(int index) override {
    CompoundSubPage::ShowIndexCallBack(index);
    // If no upgrade is possible, the first place is chosen.
    if (!line->CanDo()) ups->Choose(1);
  }
  void FlushPanel() override {
    CompoundSubPage::FlushPanel();
    ShowSuits(*this, equip_);
    // Lights up as long as there is something to melt.
    N("btnResolve").SetRemindFlag(!equip_->GetSpare().empty());
  }
  void OnChoose(const Upgrade& up) override {
    N("btnDo").SetText(L(up.from ? "Totem.Raise" : "Totem.Find"));
    // Finding a first totem isn't an upgrade that can be done here, so the button must not keep
    // the dot of a place chosen before.
    if (!up.from) N("btnDo").SetRemindFlag(false);
    N("grpCost").SetVisible(bool(up.from));
  }

  EquipLine* equip_ = nullptr;
};
VIEW("Totem#Totem", TotemPage);

// Only totems that are no better than the worn ones.
class TotemResolveView : public ResolveGridView {
  // The same list decides the dot on the button that opens this view, so a lit dot means the grid
  // has entries.
  std::vector<ItemPtr> GetResolveList() const override {
    return EquipLine::OfView(view_def->GetKeys())->GetSpare();
  }
};
VIEW("TotemResolve", TotemResolveView);

class BrowseTotemPage : public Browsing<LinePage> {
  void InitSkin() override { config_tab = {{"totem_ui_cfg", 2}}; }
  // Only sends the question. The answer is stored by TotemCC, which then tells the line whose page
  // is "Browse#Totem", and that is this one.
  void Ask(int64_t role_id, int server_id) override { TotemCC::Instance->BrowsePlayer(role_id, server_id); }
  void FlushPanel() override {
    LinePage::FlushPanel();
    ShowSuits(*this, line);
  }
};
VIEW("Browse#Totem", BrowseTotemPage);
