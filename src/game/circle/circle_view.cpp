// The page of rebirth in the role's window.
#include "game/circle/zhuan_sheng_cc.h"
#include "game/shop/api.h"
#include "ui/api.h"
#include "ui/equip/exchange_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/role_display.h"

class ZhuangShengCtrl : public HandlersCtrl<ZhuangShengCtrl, ZhuanShengCC> {
  SINGLETON(ZhuangShengCtrl)
};
MODULE(ZhuangShengCtrl);

// Adds to CompoundSubPage what is special to rebirth: the role's look, the links, the exchange
// button and the texts about level. A press of btnDo brings no answer of its own, so success shows
// only as a change of ACTOR_CIRCLE, which plays the words of Celebrate.
class CirclePage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"circle_skin", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    constexpr int kBehind = 140;
    const Placeholder& at = Ph("phRole");
    RenderUnit::CreateEffectNew(kBehind, at.parent, 1, FrameTime::Effect, RenderUnit::kEndless,
                                Point{at.x, at.y});
    role_ = New<RoleDisplay>(this, "phRole");
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("Circle")["desc"]); });
    Click("richWay", [] { GlobalFunc::HandleLink({{"viewLink", "Boss"}}); });
    Click("richNobility", [] { OpenViewByDef("Nobility#Baron"); });
    Click("btnExchange", [] { OpenViewByDef("CircleExchange"); });
    OnRoleAttr({OBJ_ATTR::ACTOR_CIRCLE}, ON(Celebrate));
    Bind(ShopApi::EventLimitChange, ON(FlushPanel));  // arrives after the goods
  }
  void FlushPanel() override {
    CompoundSubPage::FlushPanel();
    role_->Show(RoleLook::Mine());
    // The dot follows the offers, not the rebirth itself. It depends on the stores' limits too,
    // which is why EventLimitChange also leads here.
    N("btnExchange").SetRemindFlag(ZhuanShengCC::Instance->GetBuyRemindNum());
  }
  void OnChoose(const Upgrade& up) override {
    const Value cfg = ZhuanShengCC::GetZhuanshengConsumeCfg(up.level);
    const int64_t loses = cfg["chgLevel"].Int();
    // up.level is the circle to be reached, so the present one is a step lower: with up.level 7
    // the label names circle 6.
    N("labCircle").SetText(L("Circle.Name", {up.level - 1}));
    // Above the top there is no config row, and an empty text replaces the requirement. Otherwise
    // its colour tells whether up.lack is empty.
    N("richRequire")
        .ParseRichText(
            cfg ? L("Circle.Require", {GlobalFunc::GetColorStr(up.lack.empty()), cfg["reqLevel"], up.level})
                : "",
            20);
    N("richDown").ParseRichText(loses > 0 ? L("Circle.Loses", {loses}) : "", 18);
    N("btnDo").SetEnabled(up.CanDo()).AddRemindEffect(up.CanDo());
    N("btnDo").SetMeaning(up.level);  // a double tap is one rebirth
  }

  void Celebrate() {
    constexpr int kWords = 15, kZ = 1200;
    constexpr float kFrame = 0.25f;  // slow enough to read it
    const Placeholder& at = Ph("phRole");
    RenderUnit::PlayEffectOnceNew(kWords, Point{at.x, at.y + 60}, at.parent, nullptr, kZ, kFrame);
  }

  Own<RoleDisplay> role_;
};
VIEW("Role#ZhuanSheng", CirclePage);

// Offers of the material, with the number left today.
class CircleExchangeView : public ExchangeBaseListView {
  // The numbers left come only on request. Until the answer arrives, the exchanges are shown with
  // none left.
  void OpenCallBack() override { ZhuanShengCC::Instance->ExchangeInfoReq(); }
  void FlushPanel() override {
    const std::vector<Upgrade> list = GetList();
    std::vector<PieceRow> shown = GetRows(list, [this](const Upgrade& up) { DoExchange(up); });
    // Relies on GetRows giving one row for each upgrade in the same order. The name of an offer
    // holds the text about the number left, so it is put below the description.
    for (size_t i = 0; i < list.size(); ++i) shown[i].desc += "\n" + list[i].name;
    ShowRows(std::move(shown));
  }
};
VIEW("CircleExchange", CircleExchangeView);
