/*
 * Shows two sources of bosses in one tree: the layers of the temple, which the shared field keeps,
 * and one more layer of personal bosses, built from the config and counters of BossBeautyCC. Most
 * overrides ask IsPersonal() first and then either answer for a personal boss or leave the matter
 * to the base page or the field. Price, entering and buying work on select_data, the chosen boss.
 * The dungeon of the personal bosses has its own panel, registered at the end.
 */
#include "game/activity/api.h"
#include "game/bag/api.h"
#include "game/boss/alone_panel.h"
#include "game/boss/beauty/beauty_cc.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/cost/cost.h"

// Below the layers of the temple there is one of personal bosses.
class BossBeautyPage : public BossFieldPage {
  // IsPersonal() tells the two sorts apart by this number alone, so no layer of the temple may
  // have it. Requests and config use GetPersonalLayer() instead.
  static constexpr int kPersonal = 100;  // its number among the layers

  void InitSkin() override { config_tab = {{"boss_beauty_skin", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    Click("btnBuy", ON(OnClickBuy));
    BossFieldPage::LoadCallBack(index, loaded_times);
    SetHasReminded("BossBeautyPersonal");
  }

  static bool IsPersonal(const Value& boss) { return LayerOf(boss) == kPersonal; }
  Value GetPersonal() const { return BossBeautyCC::GetPersonalCfg()["allBoss"][cc_->GetPersonalLayer()]; }

  Value GetShowList() const override {
    Value layers = field->GetLayers();
    const Value row = GetPersonal();
    if (!row) return layers;
    Value bosses = Value::NewTable();
    // Count() is read before the push, so the bosses get 1, 2, 3 in the order of the config.
    // GetTreeChild() numbers them the same way.
    for (const Value& boss : row["bossList"])
      bosses.Push({{"index", bosses.Count() + 1}, {"bossId", boss["nBossId"]}, {"showDrop", row["drops"]}});
    layers.Push({{"trueIndex", kPersonal}, {"name", L("Boss.Tip58")}, {"child", bosses}});
    return layers;
  }

  // A boss of the temple that is alive, else a personal one.
  Value GetTreeChild() const override {
    const auto [layer, boss] = field->GetFirst();
    const int personal = cc_->GetPersonalLayer();
    // If no personal boss can be attacked either, the boss of the temple stays the choice, though
    // it is dead or closed. A personal layer of 0 ends the loop before its row is read.
    if (!field->CanEnter(layer, boss) || !field->IsAlive(layer, boss))
      for (int one = 1; personal && one <= int(GetPersonal()["bossList"].Count()); ++one)
        if (cc_->IsCanAttack(personal, one)) return {{"trueIndex", kPersonal}, {"index", one}};
    return {{"trueIndex", layer}, {"index", boss}};
  }

  // Bosses count from 1, so 0 means that none was named.
  void Select(int layer, int boss) override { Choose(layer, boss ? boss : field->GetFirstBoss(layer)); }

  double GetBossTime(const Value& boss) const override {
    return IsPersonal(boss) ? 0 : BossFieldPage::GetBossTime(boss);
  }
  bool IsAvailable(const Value& boss) const override {
    return IsPersonal(boss) ? cc_->GetChallengeCount(BossOf(boss)) > 0 : BossFieldPage::IsAvailable(boss);
  }
  // A personal boss can be pressed only while it can be attacked, which is what its dot shows.
  bool CanPress(const Value& boss) const override { return !IsPersonal(boss) || HasDot(boss); }
  bool CanRemind(const Value& boss) const override { return !IsPersonal(boss); }
  bool HasDot(const Value& boss) const override {
    return IsPersonal(boss) ? cc_->IsCanAttack(cc_->GetPersonalLayer(), BossOf(boss))
                            : field->ShouldNotify(LayerOf(boss), BossOf(boss));
  }

  void UpdateCondCost() override {
    const bool is_personal = IsPersonal(select_data);
    const int buys = is_personal ? cc_->GetBuyCount(BossOf(select_data)) : 0;
    N("btnBuy").SetVisible(is_personal).SetEnabled(buys > 0).AddRemindEffect(buys > 0);
    N("richCounts")
        .ParseRichText(is_personal ? L("Boss.Tip20", {cc_->GetChallengeCount(BossOf(select_data))})
                                   : cc_->tries.GetText(),
                       18);
    N("richBuyItem").SetVisible(is_personal);
    // Returns only after the widgets above are set, so that a change from a personal boss to one
    // of the temple hides the button and the ticket and swaps the count.
    if (!is_personal) return BossFieldPage::UpdateCondCost();
    const Value ticket = BossBeautyCC::GetTicket(GetPersonal());
    N("richBuyItem").ParseRichText(L("Boss.BuyTicket", {ticket["id"], ticket["currency"]}), 18);
    N("richCond").ParseRichText(BossBeautyCC::GetCond(GetPersonal()), 18);
  }

  void OnEnter() override {
    if (!IsPersonal(select_data)) return BossFieldPage::OnEnter();
    // Without enough tickets the attempt ends here, before anything is sent. Otherwise the
    // challenge waits for the callback of Send().
    const Cost ticket(BossBeautyCC::GetTicket(GetPersonal()));
    if (!ticket.IsEnough()) return ErrorRemind(L("Boss.Tip63"));
    Activity::GoElsewhere([this, ticket] {
      ticket.Send([this] { cc_->SendChallenge(cc_->GetPersonalLayer(), BossOf(select_data)); });
    });
  }

  // Buys for the boss that was chosen when the dialog opened.
  void OnClickBuy() {
    // One price for all personal bosses. The diamonds are compared with it only on confirmation,
    // as they may change while the dialog is open.
    const int64_t price = BossBeautyCC::GetPersonalCfg()["nPerBuyConsume"][1]["count"].Int();
    ShowCommon(buy_alert_, L("Boss.Tip19", {price}), [this, price, boss = BossOf(select_data)] {
      if (RoleData::Instance->GetAllDiamond() < price)
        ShowCharge(charge_alert_);
      else
        cc_->SendChallengeNum(boss);
    });
  }

  BossBeautyCC* cc_ = BossBeautyCC::Instance;
  Own<Alert> buy_alert_, charge_alert_;
};
VIEW("Boss#BeautyBoss", BossBeautyPage);
VIEW("BossBeautyFB", BossHelpPanel);

struct BossBeautyPersonalCom : BossAlonePanel {
  BossBeautyPersonalCom() : BossAlonePanel(FubenID::BEAUTY_PERSONAL, "Boss.Tip21", "Boss.Tip24") {}
};
VIEW("BossBeautyPersonalFB", BossBeautyPersonalCom);
static const FubenPanel alone{[](int id) { return id == FubenID::BEAUTY_PERSONAL; }, "BossBeautyPersonalFB"};
