// The window in which tokens are bought with money.
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/chongzhi/api.h"
#include "ui/window/big_window.h"

class TokenCtrl : public BaseController {
  SINGLETON(TokenCtrl)
};
MODULE(TokenCtrl);

class TokenView : public BigWindow {
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      Click("btnDo", [this] {
        // A press is dropped while Presses reports no noticed window, before a payment is started.
        if (!Engine::Get<Presses>().HasNoticedWindow()) return;
        Chongzhi::Recharge(int(data["charge"].Int()), int(Cfg("TokenCfg")["draw_type"].Int()), {});
      });
    }
    void OnFlush() override {
      N("labCount").SetText(data["award"]["count"].Str() + "灵符");
      N("btnDo").SetText("￥" + data["charge"].Str());
    }
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override {
    config_tab = {{"token_skin", 1}};
    SetRootNodeOffPos({});
  }
  void LoadCallBack(int, int) override {
    packs_ = CreateGridScroll("phGrid", "phCell", ClassOf<Cell>(), 3, 176);
    // An SPID with an entry of its own in spidList gets those offers; without one, the common list
    // is shown.
    const Value cfg = Cfg("TokenCfg"), own = cfg["spidList"][SPID];
    packs_->SetDataList(own ? own : cfg["list"]);
    packs_->JumpToTop();
    // The balance is redrawn when the token attribute changes. The cells need no redraw then,
    // because their data comes from the config alone.
    OnRoleAttr({OBJ_ATTR::ACTOR_TOKEN}, ON(FlushPanel));
  }
  void FlushPanel() override {
    N("labHave").SetText(Format("当前拥有灵符：%d", {RoleData::Instance->GetAllToken()}));
  }

  Own<GridScroll> packs_;
};
VIEW("Token", TokenView);
