/*
 * Shows the territory's page and connects it with XianYuCC, which holds the round and the rules of
 * entry. The shared boss page does the layers and bosses, and the code here adds the round's
 * title, stamina and the two countdowns. The enter button goes through XianYuCC::Enter, which may
 * ask about a price first.
 */
#include "game/role/api.h"
#include "game/tip/api.h"
#include "game/xian_yu/xian_yu_cc.h"
#include "ui/api.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/handlers.h"

using enum OBJ_ATTR::Key;

class XianYuCrtl : public HandlersCtrl<XianYuCrtl, XianYuCC> {
  SINGLETON(XianYuCrtl)
};
MODULE(XianYuCrtl);

class XianYuPage : public BossMapPage {
  void InitSkin() override { config_tab = {{"xian_yu_skin", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    BossMapPage::LoadCallBack(index, loaded_times);
    const Value cfg = XianYuCC::GetCfg();
    N("labDesc").SetText(cfg["desc1"]);
    // The configuration is captured by value, since the click comes long after LoadCallBack has
    // returned.
    Click("btnHelp", [cfg] { RuleDescTipApi::Show(cfg["desc2"]); });
    Click("btnAdd", [] {
      TipApi::OpenQuickBuyItem(
          {{"item", Cfg("CLIENT_GAME_GLOBAL_CFG")["shen_yu_ti_li"]}, {"button", "购买并使用"}});
    });
    // The text of the condition is coloured by whether the diamonds suffice, so it must follow
    // them.
    OnRoleAttr({ACTOR_DIAMOND, ACTOR_BIND_DIAMOND}, ON(FlushPanel));
    TimerTxt("labOpen", [] { return L("XianYu.Tip5", {XianYuCC::Instance->GetOpenStr()}); });
    TimerTxt("labTime", &GetRecovery);
  }
  void OnEnter() override { XianYuCC::Instance->Enter(GetLayer()); }
  void FlushPanel() override {
    BossMapPage::FlushPanel();
    N("labTitle").SetText(XianYuCC::Instance->GetRoundName() + L("XianYu.Tip7"));
    N("labPower").SetText(L("SceneOpt.Power", {RoleApi::GetAttr(ACTOR_DOMINION_POWER)}));
    N("richRate").ParseRichText(field->GetLayer(GetLayer())["labRate"].Str());
    // Set after the base has flushed, so that this has the last word on the button.
    N("btnEnter").SetEnabled(true);  // a role below the condition can pay
  }

  static std::string GetRecovery() {
    if (RoleApi::GetAttr(ACTOR_DOMINION_POWER) >= Cfg("GodDomainCfg")["maxPower"].Int())
      return L("XianYu.Tip2");
    // The attribute holds the time of the next point in the game's short form, so it is converted
    // before the server's time is subtracted.
    const double left =
        TimeUtil::GetBigTime(double(RoleApi::GetAttr(ACTOR_DOMINION_POWER_NEXT_TIME))) - GetServerTime();
    // Empty if that time has passed, until the server has sent the next one.
    return left > 0 ? L("XianYu.Tip1", {TimeUtil::FormatSecond2Str(left)}) : "";
  }
};
VIEW("Boss#XianYu", XianYuPage);
VIEW("XianYuOpt", BossFieldPanel);
