// The window of the tiers, and its only page.
#include "game/ad/api.h"
#include "game/nobility/nobility_cc.h"
#include "game/privilege/api.h"
#include "ui/cost/cost.h"
#include "ui/widget/role_display.h"

// With a single page there is nothing to switch, so the tab bar is hidden.
class NobilityView : public ActWindow4 {
  void InitTabbarData() override {
    InitPagesDef();
    HideMidSkin();
  }
  void LoadCallBack(int, int) override { tabbar->SetVisible(false); }
};
VIEW("Nobility", NobilityView);

// Shows two tiers at once: the chosen one with its award and privileges, and the next one to buy
// with its price. Claiming goes by `selectID_`, buying by the controller's `GetCurrentSelect`, so
// looking at another tier never changes what is bought.
class NobilityBaronPage : public SubView {
  struct Cell : BaseRender {
    Own<Title> title;

    void CreateChildCallBack() override {
      title = New<Title>();
      title->SetScale(0.6f);
      PutAt("ph_chenghao", title->GetView());
    }
    void OnFlush() override {
      const auto& cc = NobilityCC::Instance;
      const bool owned = index <= cc->GetLevel();
      title->SetTitleId(data["titleId"].Int());
      title->MakeGray(!owned);
      // Tiers are bought in order, so a later one counts as out of reach even if the diamonds
      // would do.
      N("labState").SetText(owned ? "已拥有" : cc->CanBuy(index) ? "可晋升" : "未达标");
      Node(view).SetRemindFlag(cc->CanClaim(index) || cc->CanBuy(index));
    }
    std::string GetSelectImage() const override { return ResPath::GetNobility("zz_ch_select"); }
  };

  void InitRes() override { texture_path_list = {"res/xui/nobility.png"}; }
  void InitSkin() override { config_tab = {{"nobility_ui_cfg", 1}}; }

  void LoadCallBack(int, int) override {
    tiers_ = CreateListView("ph_chenghao_item_list", "ph_chenghao_item", ClassOf<Cell>(), ON(OnSelectTier));
    tiers_->SetMargin(5);
    tiers_->SetItemsInterval(5);
    awards_ = CreateItemListView("ph_list_award");
    awards_->SetItemsInterval(15);
    price_ = CreateNumText("phPrice", ResPath::GetFightResPath("zjm_hxzhz_"), -2);
    price_->SetGravity(NumberBarGravity::Center);
    bar_ = CreateProgressBar("bar");
    role_ = New<RoleDisplay>(this, "ph_modle", RoleDisplay::Parts{RoleDisplay::Body, RoleDisplay::Hoop});
    Click("btnDo", [this] { cc_->SendGetOrBuy(NobilityCmd::Claim, selectID_); });
    Click("btnCharge", ON(OnClickCharge));
    // The price bar, the buy button and the flags in the list all depend on the diamonds.
    OnRoleAttr({OBJ_ATTR::ACTOR_DIAMOND}, ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    tiers_->SetDataList(NobilityCC::GetDataList());
    // Opens at the tier to buy next, or at the last one when all are owned.
    GoTo(cc_->GetCurrentSelect());
  }
  void OnFlush(const Value& t, int) override {
    if (t["update"]) FlushPanel();
    // The controller has already raised the tier, so this selects the one after it.
    if (t["bought"]) tiers_->SelectIndex(cc_->GetCurrentSelect());
    if (const Value tier = t["select"]["index"]) GoTo(int(tier.Int()));
  }
  void CloseCallBack() override {
    Ad::CloseAdByType(Ad::Type38);
    Ad::CloseAdByType(Ad::Type39);
  }

  void GoTo(int tier) {
    tiers_->SelectIndex(tier);
    tiers_->SetSelectItemToTop(tier);
  }
  // The only place that changes `selectID_`, so the details follow each choice.
  void OnSelectTier(int index) {
    selectID_ = index;
    FlushPanel();
  }

  void FlushPanel() override {
    tiers_->RefreshCurItems();
    FlushTier(NobilityCC::GetCfg(selectID_));
    FlushNext(cc_->GetCurrentSelect());
  }

  // The chosen tier.
  void FlushTier(const Value& row) {
    // The halo is that of the chosen tier even if the role doesn't own it, as a preview.
    role_->Show({.body = RoleData::Instance->GetRoleSex() == 0 ? 1400 : 1401, .hoop = selectID_});
    N("labModel").SetText(row["TitleName"]);
    for (int i = 1; i <= 8; ++i) {
      // A tier with fewer than eight texts hides the points left over.
      N({"imgPoint", i}).SetVisible(bool(row["desc"][i]));
      N({"richDesc", i}).ParseRichText(row["desc"][i].Str(), 20);
    }
    awards_->SetData(ItemData::GetSexAwards2(row["freeAwards"]));
    const bool owned = selectID_ <= cc_->GetLevel(), waits = cc_->CanClaim(selectID_);
    // The button works only while an award waits; otherwise it tells whether the tier is missing
    // or the award already claimed.
    SetBtn("btnDo", !owned ? "未达标" : waits ? "领 取" : "已领取", waits, waits);
  }

  // The next tier, with its price.
  void FlushNext(int next) {
    const bool top = cc_->IsTop(), trial = PrivilegeQuest::CanGetPrivilege();
    const int64_t have = RoleData::Instance->GetDiamond(), need = NobilityCC::GetPrice(next);
    N("imgDesc").SetVisible(!top);
    N("imgName").SetImage(ResPath::GetNobility("zz_ch_txt_" + std::to_string(next)));
    price_->SetNumber(need);
    N("labBar").SetText(top ? "满级" : std::to_string(have) + "/" + std::to_string(need));
    // 150 of 600 diamonds give 25. More than the price stays at 100, and a price of 0 never
    // reaches the division.
    bar_->SetPercent(top || have >= need ? 100 : float(have) * 100 / float(need));
    // A free trial takes over the caption, in the same order in which `OnClickCharge` decides. The
    // button stays enabled when diamonds are short, since it then leads to the charge prompt.
    SetBtn("btnCharge", trial ? "免费体验" : top ? "已完成" : "晋升贵宾", !top, cc_->CanBuy(next));
    N("btnCharge").AddRemindEffect(trial, {.id = 74});
    Ad::PointAt(Ad::Type5, N("btnCharge"), trial);
  }

  void OnClickCharge() {
    // Copied into the confirmation, so the tier that is bought is the one that the question named.
    const int next = cc_->GetCurrentSelect();
    if (PrivilegeQuest::CanGetPrivilege())
      TakeTrial();
    else if (cc_->CanBuy(next))
      ShowCommon(alert_,
                 Format("是否花费%d钻石晋升%s？",
                        {NobilityCC::GetPrice(next), NobilityCC::GetCfg(next)["TitleName"]}),
                 [this, next] { cc_->SendGetOrBuy(NobilityCmd::Buy, next); });
    else  // the default text speaks of tokens in some builds
      ShowCharge(alert_,
                 Cost(NobilityCC::GetCfg(next)["buyConsume"]).GetBoundNote() + L("Common.ChargeAlert"));
  }
  // The window closes before the view of the privilege opens, so the two don't overlap.
  void TakeTrial() {
    PrivilegeQuest::SendPrivilegeQuest(PrivilegeQuest::Finish);
    CloseViewByDef("Nobility");
    OpenViewByDef("PrivilegeGetView");
    PlayEffectOnceNew(20);
  }

  // Not owned here: `NobilityCtrl` holds the object.
  NobilityCC* cc_ = NobilityCC::Instance;
  int selectID_ = 1;
  Own<ListView> tiers_;
  Own<ItemListView> awards_;
  Own<NumberBar> price_;
  Own<ProgressBar> bar_;
  Own<RoleDisplay> role_;  // with the halo of the chosen tier
  Own<Alert> alert_;
};
VIEW("Nobility#Baron", NobilityBaronPage);
