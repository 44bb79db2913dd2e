// The fashion shop: weapons, clothes and wings. The page shows the role wearing the first two.
#include "core/diamond_price.h"
#include "feature.h"
#include "game/open_server/api.h"
#include "game/open_server/shop/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"
#include "ui/widget/role_display.h"

// The server alone counts purchases: `claim` sends the row, and `list_` changes when a new list
// arrives. The offer reads the count back through `left`, and the page below takes its models from
// the same table rows.
class OSFashionCC : public BaseProtocol {
  SINGLETON(OSFashionCC)
  void Init() override {
    BaseProtocol::Init();
    goods_ =
        New<Offer>(Offer::Config{.rows = &GetFashionCfg,
                                 .claim = [this](int row) { SendProto(OpenServerShopCmd::kBuyLook, row); },
                                 .cost = [](int row) { return InDiamonds(GetFashionCfg()[row]["consume"]); },
                                 .left =
                                     [this](int row) {
                                       // The remainder is the row's limit less its purchases: with
                                       // nTimes 1 it is 1 of 1 at first and 0 of 1 after a
                                       // purchase.
                                       const int64_t most = GetFashionCfg()[row]["nTimes"].Int();
                                       return Offer::Left{most - list_[row], most};
                                     },
                                 .desc = [] { return L("OpenServer.Fashion"); },
                                 .in_order = true,
                                 .views = {"OpenServer#Fashion"},
                                 .remind = "OpenServerFashion",
                                 .done = "OpenServer_Fashion",
                                 .once = true});
  }
  bool BuyAllFashion() const { return goods_->IsDone(); }
  static Value GetFashionCfg() { return Cfg("YoyoHappyCfg")["fashionShop"]; }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(OpenServerShopCmd::kLooks, goods_, [this](const List<int>& had) { list_ = had; });
  }

  List<int> list_;  // purchases by row
  Own<Offer> goods_;
};
static const HandlerOf<class OpenServerCtrl, OSFashionCC> fashion_handler;
PROVIDE(OpenServer::BuyAllFashion, OSFashionCC::BuyAllFashion);

class OSFashionPage : public CardPage {
  void InitSkin() override { config_tab = {{"open_server_ui_cfg", 4}}; }
  RenderClass GetRender() const override { return ClassOf<ItemCard>(); }
  void LoadCallBack(int index, int loaded_times) override {
    CardPage::LoadCallBack(index, loaded_times);
    role_ = New<RoleDisplay>(this, "phRole");
  }
  // Starts from the player's own look and replaces the weapon with row 1 and the clothes with row
  // 2, so other parts stay as worn. It needs `role_`, which LoadCallBack creates.
  void FlushPanel() override {
    CardPage::FlushPanel();
    RoleLook look = RoleLook::Mine();
    look.weapon = GetModel(1, look.weapon);
    look.body = GetModel(2, look.body);
    role_->Show(look);
  }
  // `model` holds the look of men and that of women, or one for both. With `eachClass` the looks of the classes follow it.
  static int GetModel(int row, int worn) {
    constexpr int kClassLooks = 24;
    const Value cfg = OSFashionCC::GetFashionCfg()[row], models = cfg["model"];
    if (models.Empty()) return worn;
    // The + 1 turns the sex, counted from 0, into a list position. The minimum lets a single model
    // serve both: for sex 1 and one model, min(2, 1) picks entry 1.
    const int64_t own = std::min<int64_t>(RoleData::Instance->GetRoleSex() + 1, int64_t(models.Count()));
    // The remainder carries the class offset over from the worn look: a worn 53 gives 53 % 24 = 5,
    // so a base model of 100 becomes 105.
    return int(models[own].Int()) + (cfg["eachClass"] ? worn % kClassLooks : 0);
  }
  Own<RoleDisplay> role_;
};
VIEW("OpenServer#Fashion", OSFashionPage);
