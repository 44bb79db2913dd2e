/*
 * Draws the boss page of both secret realms and the panel shown inside them. The page finds its
 * realm by the keys of its view and keeps one chosen place, on which the selected cell, the price
 * and the entry depend. A timer redraws the cells for the countdown, while changes of the player's
 * currencies redraw the price.
 */
#include "game/ancient_secret/secret_cc.h"
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "ui/api.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/handlers.h"
#include "ui/item/item_list_view.h"
#include "ui/widget/cell_group.h"
#include "ui/widget/model_animate.h"

class AncientSecretCtrl : public HandlersCtrl<AncientSecretCtrl, AncientSecretCC> {
  SINGLETON(AncientSecretCtrl)
};
MODULE(AncientSecretCtrl);
class AncientSwordCtrl : public HandlersCtrl<AncientSwordCtrl, AncientSwordCC> {
  SINGLETON(AncientSwordCtrl)
};
MODULE(AncientSwordCtrl);

VIEW("AncientBattle#SecretMain", SubTabView);

// --- the page ---

class SecretRealmPage : public SubView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override { model = CreateModel("phModel", ResPath::GetMonsterAnimPath); }
    void OnFlush() override {
      const Value monster = Boss::GetMosterCfg(int(data["boss"].Int()));
      const double left = data["left"].Num();
      model->Show(int(monster["modelid"].Int()));
      // A dead boss is grey unless its cell is selected, which is why OnSelectChange has to flush.
      Node(model->GetAnimNode()).SetGrey(left > 0 && !IsSelect());
      N("labName").SetText(monster["name"]);
      // Infinite time must be caught before formatting. Rounding up shows 59.2 seconds as a full
      // minute, and a dead boss never shows 0.
      N("labTime")
          .SetText(left <= 0          ? L("SceneOpt.Alive")
                   : std::isinf(left) ? L("AncientSecret.Tip6")
                                      : TimeUtil::FormatSecond2HMS(std::ceil(left)))
          .SetColor(left > 0 ? COLOR3B::RED : COLOR3B::GREEN);
    }
    void OnSelectChange(bool) override { Flush(); }
    Own<ModelAnimate> model;
  };

  void InitSkin() override { config_tab = {{"secret_realm_skin", 1}}; }
  double GetFlushDelay() const override { return 0; }  // meanwhile a press would pay another boss's price
  void LoadCallBack(int, int) override {
    // Five cells for six bosses: the last stands for both big ones.
    cells_ = CreateCellGroup<Cell>(SecretRealm::Big, "phCell", ON(Choose));
    const Value cfg = cc_->GetCfg();
    awards_ = CreateItemListView("phAward");
    awards_->SetData(ItemApi::GetMyAwards(cfg["showAwards"]));
    N("labDesc").SetText(cc_->GetText("Tip1"));
    Click("btnEnter", [this] { cc_->Enter(chosen_); });
    Click("btnHelp", [cfg] { RuleDescTipApi::Show(cfg["desc"]); });
    // Lists the currencies of both realms, since the page serves either.
    OnRoleAttr({OBJ_ATTR::ACTOR_TAO_FA_POINT, OBJ_ATTR::ACTOR_DIAMOND, OBJ_ATTR::ACTOR_BIND_DIAMOND},
               ON(FlushPanel));
    // Time left shrinks without messages, so the cells need a timer of their own.
    AddRunQuest(ON(FlushCells), 1);
  }
  void ShowIndexCallBack(int) override { Choose(cc_->GetFristClickCell()); }
  void Choose(int place) {
    chosen_ = place;
    FlushCells();  // empty cells can't be chosen
    for (const auto& cell : cells_) cell->SetSelect(cell->GetIndex() == place);
    FlushPanel();
  }
  // Choosing the same cell again also renews the price, as the shared cell may now show the other
  // big boss.
  void OnFlush(const Value&, int) override { Choose(chosen_); }
  void FlushPanel() override {
    const int64_t cost = cc_->GetCost(chosen_);
    N("btnEnter").SetMeaning(cost);
    N("richCond")
        .ParseRichText(cc_->GetText("Tip2", {GlobalFunc::GetColorStr(cost <= cc_->GetPurse()), cost}));
  }
  void FlushCells() {
    for (const auto& cell : cells_) {
      const int place = cell->GetIndex();
      // If the middle boss has 600 seconds left but the high one lives, the shared cell must say
      // alive, to match the boss it shows.
      const double left = place == SecretRealm::Big && cc_->GetBigAlive() ? 0 : cc_->GetBossTime(place);
      cell->SetData({{"boss", BossLayers::GetMonster(cc_->GetBossByIndex(place))}, {"left", left}});
    }
  }

  SecretRealmCC* cc_ = SecretRealmCC::OfView(view_def->GetKeys());
  int chosen_ = 1;
  std::vector<Own<Cell>> cells_;
  Own<ItemListView> awards_;
};
VIEW("AncientBattle#SecretMain#Secret", SecretRealmPage);
VIEW("AncientBattle#SecretMain#Sword", SecretRealmPage);

// --- the panel in a realm ---

class SecretRealmPanel : public BossFightPanel {
  // Both realms show this same text.
  void ShowIndexCallBack(int) override { SetDesc("labDesc", L("AncientSecret.About")); }
};
VIEW("AncientSecretFB", SecretRealmPanel);
VIEW("AncientSwordFB", SecretRealmPanel);
