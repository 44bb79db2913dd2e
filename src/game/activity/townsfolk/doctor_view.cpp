// The doctor in town heals for money.
#include "game/guaji/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/shop/api.h"
#include "ui/window/scene_npc_view.h"

// Offers two ways to be healed and asks the server for the chosen one. Prices and the names of the
// functions come in `data`; FlushPanel compares the prices with the role's money whenever that
// changes, and Heal sends the chosen name back to the NPC. The window closes once the role moves.
class ActivityDoctorNpcView : public ActivityNpcView<NPC_DIALOG_TYPE::DOCTOR> {
  void InitSkin() override { config_tab = {{"townsfolk_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    Click("btn1", [this] { Heal(1); });
    Click("btn2", [this] { Heal(2); });
    using enum OBJ_ATTR::Key;
    OnRoleAttr(
        {ACTOR_GOLD, ACTOR_BIND_GOLD, ACTOR_COIN_L, ACTOR_COIN_H, ACTOR_BIND_COIN_L, ACTOR_BIND_COIN_H},
        ON(FlushPanel));
    Bind(ObjectEventType::MAIN_ROLE_POS_CHANGE, [this](int, int) {
      if (IsOpen()) CloseHelper();
    });
  }
  void ShowIndexCallBack(int) override {
    Guaji::SetGuajiType(GuajiType::None);  // a step would close the window
    FlushPanel();
  }

  // `data`: {npc, functions, price in coins, price in gold}.
  void FlushPanel() override {
    const RoleData& role = *RoleData::Instance;
    auto show = [&](int way, int money, int64_t has) {
      // Way 1 reads data[3], the price in coins, and way 2 data[4], the price in gold. The same
      // number picks the widgets and the function's name.
      const int64_t price = data[2 + way].Int();
      N({"richCost", way})
          .ParseRichText(L("Common.ConsumeStr2", {ShopApi::GetAwardTypeName(money), price}), 20);
      N({"btn", way}).SetEnabled(price <= has);
    };
    show(1, tagAwardType::qatCoin, role.GetAllCoin());
    show(2, tagAwardType::qatGold, role.GetAllGold());
  }
  std::string GetDesc() override { return L("ActDoctor.Tip1"); }

  void Heal(int way) {
    const RoleData& role = *RoleData::Instance;
    // The buttons depend on money alone, so a healthy role can press them and gets a tip instead
    // of sending a request.
    if (role.GetHp() >= role.GetMaxHp()) return FloatingTopRightText(L("ActDoctor.Tip2"));
    Quest::SendNpcTalkReq(data[1].Int(), data[2][way].Str());
  }
};
VIEW("ActDoctorNpc", ActivityDoctorNpcView);
