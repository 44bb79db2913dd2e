// The window of reincarnation: the level with the pieces that are worn, their stars, and the enchantment of their slots. Two
// pages of it belong to golden equipment.
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/samsara/qianghua_cc.h"
#include "game/samsara/samsara_cc.h"
#include "ui/api.h"
#include "ui/buy/buy_count.h"
#include "ui/cost/cost.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/role_display.h"

class SamsaraCtrl : public HandlersCtrl<SamsaraCtrl, SamsaraCC, SamsaraQiangHuaCC> {
  SINGLETON(SamsaraCtrl)
};
MODULE(SamsaraCtrl);

VIEW("Samsara", BigWindow);

// "三道" and its stars.
static void ShowLevel(const Panel& page, int level) {
  const auto [stage, star] = GlobalFunc::GetStageStar(level);
  page.N("labStage").SetText(L("Samsara.Stage", {GlobalFunc::GetChinese(stage)}));
  page.N("richStar").ParseRichText(Stars(star));
}

// FlushPanel redraws the whole page from SamsaraCC. ShowExchange redraws only the part about
// giving up levels, so it can also run alone when the level or the coins of the role change.
class SamsaraCommonPage : public LinePage {
  void InitSkin() override { config_tab = {{"samsara_ui_cfg", 1}}; }
  void OpenCallBack() override { SetHasReminded("SamsaraExchange"); }
  void LoadCallBack(int index, int loaded_times) override {
    LinePage::LoadCallBack(index, loaded_times);
    role_ = New<RoleDisplay>(this, "phRole");
    bar_ = CreateProgressBar("bar");
    // The keys of the view decide which upgrade line the panel drives, so the page itself names
    // none.
    ups_ = New<UpgradePanel>(this, UpgradeLine::OfView(view_def->GetKeys()));
    Click("btnExchange", ON(OnClickExchange));
    // Exchanges expire at the end of the day, so none are sold to a role that can't use them.
    Click("richBuy", [this] {
      SamsaraCC::GetExchangeCfg() ? void(OpenViewByDef("SamsaraBuy")) : ErrorRemind(cc_->GetExchangeLack());
    });
    Click("btnLong", [] { OpenViewByDef("Equipment#ZhuLong#Samsara"); });
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("ReinSystemCfg")["desc"]); });
    using enum OBJ_ATTR::Key;
    // The cost, the level after an exchange and the red dot depend on these attributes, so the
    // exchange part follows them without a full flush.
    OnRoleAttr({CREATURE_LEVEL, ACTOR_COIN_L, ACTOR_COIN_H, ACTOR_BIND_COIN_L, ACTOR_BIND_COIN_H},
               ON(ShowExchange));
    // The event comes whether or not the page is showing, so the effect is played only on an open
    // page. Its second part, at the bar, starts from the callback of the flight.
    Bind(SamsaraCC::EventExchange, [this] {
      if (IsOpen())
        RenderUnit::flyEffect(N("btnExchange"), N("bar"), 43, 0.8f,
                              Tie([this] { PlayEffectOnceNew(42, {}, N("bar").As()); }));
    });
  }
  void OnFlush(const Value& t, int index) override {
    LinePage::OnFlush(t, index);
    const Placeholder& at = Ph("phRole");
    // A flush with "raised" plays an effect where the role stands. Other flushes only redraw.
    if (t["raised"]) PlayEffectOnceNew(33, Point{at.x, at.y}, at.parent.As());
  }

  void FlushPanel() override {
    LinePage::FlushPanel();
    role_->Show(RoleLook::Mine());
    N("btnLong").SetVisible(GameCondMgr::Instance->GetValue("CondId317"));
    ups_->Flush();
    ShowLevel(*this, cc_->GetLv());
    // Above the top there is no row, and the missing value reads as 0. That 0 makes the bar full
    // and the label say that the level is the highest.
    const int64_t need = SamsaraCC::GetLvCfg(cc_->GetLv() + 1)["conKarma"].Int();
    // Experience can exceed what the next level needs. With 6000 of 990 the share would be 606
    // percent, so it is capped at 100.
    bar_->SetPercent(need ? std::min(float(cc_->GetExp()) * 100 / float(need), 100.f) : 100);
    N("labBar").SetText(need ? std::to_string(cc_->GetExp()) + "/" + std::to_string(need)
                             : L("Common.MaxLv"));
    ShowExchange();
  }

  void ShowExchange() {
    const bool is_max = cc_->IsMax();
    // At the top the row is left empty on purpose, although the role's level may have one. The
    // texts below then offer no exchange.
    const Value row = is_max ? Value() : SamsaraCC::GetExchangeCfg();
    const int level = RoleData::Instance->GetRoleLevel();
    N("labCurrLv").SetText(level);
    // At role level 600 with a chgLevel of 1 this shows 599. Without a row there is no level to
    // show.
    N("labLateLv").SetText(row ? std::to_string(level - row["chgLevel"].Int()) : L("Common.No"));
    // The same text decides the red dot here and the refusal in OnClickExchange, so the two agree.
    const std::string lack = cc_->GetExchangeLack();
    N("richCost")
        .ParseRichText(
            row ? L("Samsara.Exchange", {row["getKarma"], Cost(Cost::FirstOf(row["consume"])).GetPrice()})
                : WordColor(COLORSTR::RED, lack),
            18);
    N("richTimes")
        .ParseRichText(
            row ? L("Samsara.Times", {GlobalFunc::GetColorStr(cc_->GetTimes() > 0), cc_->GetTimes()}) : "",
            18);
    N("btnExchange")
        .SetMeaning(level)  // a double tap gives up one level
        .SetVisible(!is_max)
        .SetRemindFlag(lack.empty());
    N("richBuy").SetVisible(!is_max);
  }
  // The button stays visible while an exchange is impossible, so that a press can tell the reason.
  // The request leaves only from the callback of the cost.
  void OnClickExchange() {
    const std::string lack = cc_->GetExchangeLack();
    if (!lack.empty()) return ErrorRemind(lack);
    if (Engine::Get<Presses>().IsTappingOn()) return;  // levels don't come back
    Cost(Cost::FirstOf(SamsaraCC::GetExchangeCfg()["consume"])).Send([this] { cc_->SendExchange(); });
  }

  SamsaraCC* cc_ = SamsaraCC::Instance;
  Own<UpgradePanel> ups_;
  Own<ProgressBar> bar_;
  Own<RoleDisplay> role_;
};
VIEW("Samsara#Common", SamsaraCommonPage);

class SamsaraEquipPage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"samsara_ui_cfg", 2}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("ReinSystemCfg")["equipDesc"]); });
  }
  // Shows the stars that the piece has before the upgrade. Without a piece to start from it shows
  // 0.
  void OnChoose(const Upgrade& up) override {
    N("richStar").ParseRichText(Stars(up.from ? int(up.from->fuseLv) : 0));
  }
};
VIEW("Samsara#Equip", SamsaraEquipPage);

class SamsaraQiangHuaPage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"samsara_ui_cfg", 3}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("ReinEnchantCfg")["ruleDesc"]); });
  }
  // Compares the chosen slot now with the slot after the upgrade. Attributes are read at the
  // present level, but the cost row and its rate at the level to be reached.
  void OnChoose(const Upgrade& up) override {
    const SamsaraQiangHuaCC& cc = *SamsaraQiangHuaCC::Instance;
    // The upgrade carries the level it leads to. For a slot that was never enchanted that is 1, so
    // the present level is 0, written "+0".
    const int level = up.level - 1;
    const Value cfg = Cfg("ReinEnchantCfg")["AttrAddRateDesc"][up.slot];
    N("labLevel").SetText(SamsaraQiangHuaCC::FormatLevStr(level));
    const auto [stage, star] = GlobalFunc::GetStageStar(level, false, cc.StarCount);
    N("richStar").ParseRichText(Stars(star, cc.StarCount, stage));
    // The text comes from the row of the slot, and the number from the present level. A level
    // without a row gives a rate of 0.
    N("richRateNow")
        .ParseRichText(Format(cfg.Str(), {cc.GetAttrByLevel(up.slot, level)["addRate"].Int()}), 20);
    N("richRateNext").ParseRichText(cc.GetStageDescByLevel(up.slot), 18, COLOR3B::YELLOW3);
    // The success rate is optional: without showRate in the row the line stays empty.
    const Value rate = cc.GetConsumeByLevel(up.slot, up.level)["showRate"];
    N("richRate").ParseRichText(rate ? L("Equipment.StrengthRate", {COLORSTR::GREEN, rate}) : "", 18);
  }
};
VIEW("Samsara#QiangHua", SamsaraQiangHuaPage);

VIEW("SamsaraChoose", ChooseEquipView);

// More exchanges for today.
class SamsaraBuyView : public PopupView {
  void InitSkin() override { config_tab = {{"samsara_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override {
    // The limit is passed as a function and not as a number, because it depends on how many were
    // bought already.
    count_ = New<BuyCount>(this, BuyCount::Config{.most = &GetMost, .show = ON(Show), .buy = ON(OnClickBuy)});
  }
  // Starts at one exchange, or at 0 when none is left today.
  void FlushPanel() override { count_->Set(std::min<int64_t>(1, GetMost())); }

  static int64_t GetDailyMost() { return Cfg("ReinSystemCfg")["everyDayCanBuyExcCount"].Int(); }
  // With a limit of 10 and 3 bought, 7 are left. The lower bound keeps the count from going
  // negative once the limit is used up.
  static int64_t GetMost() { return std::max<int64_t>(GetDailyMost() - SamsaraCC::Instance->GetBought(), 0); }
  static int64_t GetPrice(int64_t number) {
    return Cfg("ReinSystemCfg")["buyExcConsume"]["count"].Int() * number;
  }
  void Show(int64_t number) {
    N("richDesc").ParseRichText(L("Samsara.BuyCost", {GetPrice(number), number}), 20);
    N("richTip").ParseRichText(L("Samsara.Bought", {SamsaraCC::Instance->GetBought(), GetDailyMost()}), 18,
                               COLOR3B::GREEN);
  }
  void OnClickBuy(int64_t number) {
    // When the limit is reached the count is 0, and the button must not send an order for nothing.
    if (number <= 0) return;
    // The price is computed again from the number confirmed. The window closes together with
    // sending, inside the callback, and not at the press itself.
    Cost::OfDiamonds(GetPrice(number)).Send([=, this] {
      SamsaraCC::Instance->SendBuy(int(number));
      CloseHelper();
    });
  }

  Own<BuyCount> count_;
};
VIEW("SamsaraBuy", SamsaraBuyView);

// Another player's level and pieces.
class BrowseSamsaraPage : public Browsing<LinePage> {
  void InitSkin() override { config_tab = {{"samsara_ui_cfg", 5}}; }
  void LoadCallBack(int index, int loaded_times) override {
    LinePage::LoadCallBack(index, loaded_times);
    role_ = New<RoleDisplay>(this, "phRole");
  }
  // Only asks for the data. The level and the pieces are read from GetOther when the page is
  // drawn.
  void Ask(int64_t role_id, int server_id) override { SamsaraCC::Instance->BrowsePlayer(role_id, server_id); }
  void FlushPanel() override {
    LinePage::FlushPanel();
    role_->Show(GetBrowsedLook());
    ShowLevel(*this, SamsaraCC::Instance->GetOther().lv);
  }
  Own<RoleDisplay> role_;
};
VIEW("Browse#Samsara", BrowseSamsaraPage);
