/*
 * Shows the temples as a row of cells with the awards and entry condition of the chosen one.
 * Choose is the one way to change the selection: it stores the temple, marks its cell and refills
 * the panel from chosen_. A press on a cell passes through OnChoose first, which turns down closed
 * temples. The boss panel inside a temple is the shared BossFieldPanel.
 */
#include "game/four_temple/four_temple_cc.h"
#include "ui/api.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/handlers.h"
#include "ui/item/item_list_view.h"
#include "ui/render_unit.h"
#include "ui/widget/cell_group.h"

class FourTempleCtrl : public HandlersCtrl<FourTempleCtrl, FourTempleCC> {
  SINGLETON(FourTempleCtrl)
};
MODULE(FourTempleCtrl);

class FourTempleView : public BigWindow {
  void LoadCallBack(int, int) override { tabbar->SetVisible(false); }
};
VIEW("FourTemple", FourTempleView);

class FourTempleTemplePage : public SubView {
  struct Cell : BaseRender {
    // Whether a temple is open is read when the cell's children are made. Effects follow the
    // temples in order, so temple 3 gets 223 + 3 - 1 = 225.
    void CreateChildCallBack() override {
      constexpr int kFirstBeast = 223;
      const bool open = FourTempleCC::IsOpen(index);
      N("imgIcon").SetImage(ResPath::GetFourTemple("sx_icon_" + std::to_string(index))).SetGrey(!open);
      N("imgTxt").SetImage(ResPath::GetFourTemple("sx_txt_" + std::to_string(index))).SetGrey(!open);
      N("imgClose").SetVisible(!open);
      if (open) RenderUnit::CreateEffectNew(kFirstBeast + index - 1, N("imgIcon"), -1);
    }
    Node CreateSelectEffect() override { return RenderUnit::CreateEffectNew(222, view); }
  };

  void InitSkin() override { config_tab = {{"four_temple_skin", 1}}; }
  void LoadCallBack(int, int) override {
    awards_ = CreateItemListView("phAward");
    awards_->SetItemsInterval(8);
    cells_ = CreateCellGroup<Cell>(FourTempleCC::XW, "phCell", ON(OnChoose));
    for (const auto& cell : cells_) cell->SetData(cell->GetIndex());
    Click("btnEnter", [this] {
      FourTempleCC::CanEnter(chosen_) ? FourTempleCC::Instance->Enter(chosen_)
                                      : FloatingTopRightText(L("Boss.Tip105"));
    });
    Click("btnHelp", [] { RuleDescTipApi::Show(FourTempleCC::GetCfgByType(FourTempleCC::QL)["rule"]); });
  }
  // Each showing starts at the first temple again, whatever was chosen before.
  void ShowIndexCallBack(int) override { Choose(FourTempleCC::QL); }
  void OnChoose(int temple) {
    // The first temple can be chosen even while closed, so the page has a selection to fall back
    // on. A refused press leaves the old choice in place.
    temple != FourTempleCC::QL && !FourTempleCC::IsOpen(temple) ? FloatingTopRightText(L("CrossServer.Tip3"))
                                                                : Choose(temple);
  }
  void Choose(int temple) {
    // Must be set before FlushPanel, which reads the awards and the condition through it.
    chosen_ = temple;
    for (const auto& cell : cells_) cell->SetSelect(cell->GetIndex() == temple);
    FlushPanel();
  }
  void FlushPanel() override {
    awards_->SetData(FourTempleCC::GetCfgByType(chosen_)["showAwards"]);
    N("richCond").ParseRichText(FourTempleCC::GetCond(chosen_));
  }

  int chosen_ = FourTempleCC::QL;
  std::vector<Own<Cell>> cells_;
  Own<ItemListView> awards_;
};
VIEW("FourTemple#Temple", FourTempleTemplePage);
VIEW("FourTempleOpt1", BossFieldPanel);
