// The window of the VIP levels, with the page on which diamonds are bought.
#include "engine/text/rich_text.h"
#include "game/scene/api.h"
#include "game/shop/api.h"
#include "game/tip/api.h"
#include "game/vip/vip_cc.h"
#include "ui/cost/cost.h"
#include "ui/window/habits.h"

// Only the frame and the tab bar. The contents are in VipPage, registered below as the page
// "Vip#Vip".
class VipView : public ClosesWithScene<ActWindow4> {
  void InitTabbarData() override {
    InitPagesDef();
    HideMidSkin();
  }
};
VIEW("Vip", VipView);

class VipPage : public SubView {
  struct TabCell : BaseRender {
    void OnFlush() override {
      // The tabs are filled with 1, 2, 3 and so on, so a cell's index is its VIP level.
      N("labName").SetText(Format("VIP %d", {index}));
      Node(view).SetRemindFlag(VipCC::Instance->HasRemind(index), 6, 6);
    }
  };

  // One quest of the current stage. The finished flag is looked up by the cell's index, so the
  // list must hold that stage's quests in the order of the config.
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      Click("btnGo", [this] { Vip2CC::GoToQuestByType(data, Node(view)); });
    }
    void OnFlush() override {
      const bool done = Vip2CC::Instance->GetQuestFinishByIndex(index);
      N("richDesc").ParseRichText(Vip2CC::Instance->GetQuestTxt(data), 18);
      N("imgFinish").SetVisible(done);
      N("btnGo").SetVisible(!done);
    }
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override { config_tab = {{"vip_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override {
    tabs_ = CreateListView("phTabList", "phTab", ClassOf<TabCell>(), ON(OnClickTab));
    quests_ = CreateListView("phQuests", "phQuest", ClassOf<Cell>());
    daily_ = CreateItemListView("ph_item");
    gift_ = CreateItemListView("ph_item_buy");
    own_level_ = CreateNumText("phVipNum", ResPath::GetCommonNum2("zjm_zl_num_"));
    level_shown_ = CreateNumText("phPriNum", ResPath::GetCommonNum2("zjm_zl_num_"));
    own_level_->SetGravity(NumberBarGravity::Center);
    level_shown_->SetGravity(NumberBarGravity::Center);
    bar_ = CreateProgressBar("bar");
    // The path is worked out when a model is shown, from the model_kind_ of that moment.
    // FlushDaily therefore sets the kind before it calls Show.
    model_ = CreateModel("phModel", [this](int id) { return GetModelPath(id); });
    auto& view = *N("scroll_view").As<XScrollView>();
    privileges_ = XUI::CreateRichText(0, 0, view.getContentSize().width, 1);
    privileges_->setAnchorPoint(0, 0);
    view.addChild(privileges_);
    // Reads the selected level at the time of the click, so one handler serves every tab.
    Click("btnGet", [this] { cc_->SendGetVipGift(selectIndex_, VipCC::Daily); });
    Click("btnBuy", ON(OnClickBuy));
    Click("btnFirst", [] { OpenViewByDef("FirstChargeGift"); });
    Click("layer_click", [this] {
      if (const Value award = Vip2CC::GetQuestAward(selectIndex_))
        TipApi::OpenItem(ItemData::FormatItemData(award), EquipTip::FromView::FROM_NORMAL);
    });
    using enum OBJ_ATTR::Key;
    // Diamonds are listed because the price changes colour with them, the role's level because
    // quests show progress in it.
    OnRoleAttr({ACTOR_VIP_GRADE, ACTOR_VIP_POINT_L, ACTOR_DIAMOND, ACTOR_BIND_DIAMOND, CREATURE_LEVEL},
               ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override { GoTo(cc_->GetFirstToShow()); }
  void OnFlush(const Value& t, int) override {
    // "stage" comes from the quest panel, "updateGift" from a gift just taken. Any other refresh
    // stays on the chosen tab, so the player isn't thrown off it.
    if (t["stage"]) return GoTo(cc2_->GetStage());
    t["updateGift"] ? GoTo(cc_->GetFirstToShow()) : FlushPanel();
  }

  // Refreshes before it scrolls, since FlushPanel fills the list of tabs. Level 5 puts tab 3 on
  // top; levels 1 and 2 start at the first tab.
  void GoTo(int level) {
    constexpr int kAbove = 2;  // tabs that stand before the chosen one
    selectIndex_ = level;
    FlushPanel();
    tabs_->SetSelectItemToTop(std::max(level - kAbove, 1));
  }
  void OnClickTab(int level) {
    // Another tap on the chosen tab changes nothing and costs no refresh.
    if (std::exchange(selectIndex_, level) != level) FlushPanel();
  }

  void FlushPanel() override {
    std::vector<Value> levels;
    for (int level = 1; level <= VipCC::GetShowCount(); ++level) levels.push_back(level);
    // Comes before the tabs are filled, so that the chosen tab is already drawn without the dot
    // for its gift for sale.
    cc_->SetTabIsOpen(selectIndex_);
    N("btnFirst").SetVisible(GameCondMgr::Instance->GetValue("CondId132"));
    tabs_->SetDataList(levels);
    tabs_->ChangeToIndex(selectIndex_);
    own_level_->SetNumber(VipCC::GetLevel());
    level_shown_->SetNumber(selectIndex_);
    FlushNext();
    FlushPrivileges();
    FlushDaily();
    FlushStage();
  }

  void FlushNext() {
    const Value next = VipCC::GetNextVipNeedInfo();
    const int64_t points = RoleData::Instance->GetVipPoint(), need = next["need_gold"].Int();
    // With 50 of 200 points the bar stands at 25 percent and 150 are named as missing. The lower
    // bound of 1 avoids a division by zero, the upper one holds the bar at 100 when points run
    // ahead of the level. At the top level `next` is nil and the bar is full.
    bar_->SetPercent(next ? std::min(100.f, float(points) * 100 / float(std::max<int64_t>(need, 1))) : 100);
    N("labNext").SetText(next ? L("Vip.Next", {std::max<int64_t>(need - points, 0), next["next_level"]})
                              : L("Common.MaxLv"));
  }

  void FlushPrivileges() {
    auto& view = *N("scroll_view").As<XScrollView>();
    Node(privileges_).ParseRichText(VipCC::GetVipPrivilegeDesc(selectIndex_), 18);
    const Size room = view.getContentSize();
    // The inner area is never smaller than the visible one, which lets a short text be placed at
    // its top.
    const float height = std::max(privileges_->getContentSize().height, room.height);
    view.setInnerSize(room.width, height);
    // Heights count from the bottom: a text of 120 in a room of 200 is moved up by 80, while one
    // of 300 starts at 0 and scrolls.
    privileges_->setPosition(0, height - privileges_->getContentSize().height);
    // Only a change of level jumps to the top. A refresh of the same level, say after diamonds
    // arrive, leaves the player's place in the text.
    if (std::exchange(view.Field<int>("level"), selectIndex_) != selectIndex_) view.jumpToTop();
  }

  void FlushDaily() {
    const Value row = VipCC::GetGift(selectIndex_);
    // These are not opposites: for a level not reached yet both are false, and the button is
    // visible but disabled.
    const bool claimed = cc_->GetGiftAwardState(selectIndex_, VipCC::Daily),
               waits = cc_->CanClaim(selectIndex_);
    daily_->SetData(row["perDayAward"]);
    SetBtn("btnGet", L("Common.LingQu"), waits, waits);
    N("btnGet").SetVisible(!claimed);
    N("imgGot").SetVisible(claimed);
    const Value shown = row["model"], at = row["offset"];
    // The row's model holds the kind, a number, and optionally a second number for the other sex.
    // A missing kind counts as 2.
    const int kind = int(shown[1].Int(2));
    // The same number can mean another model in another kind. Showing 0 first keeps it from being
    // taken for the one already shown.
    if (std::exchange(model_kind_, kind) != kind) model_->Show(0);  // each kind has its own numbers
    const bool by_sex = shown[3] && RoleData::Instance->GetRoleSex();
    model_->Show(int(shown[by_sex ? 3 : 2].Int(1)));
    // Remembers the place before the first shift. Offsets are added to it and not to the current
    // position, or they would pile up with every refresh.
    if (!home_) home_ = model_->GetAnimNode()->getPosition();
    model_->GetAnimNode()->setPosition(home_->x + float(at[1].Num()), home_->y + float(at[2].Num()));
    // The icon of the stage's award appears only for rows whose kind is 0.
    const Value award = kind ? Value() : Vip2CC::GetQuestAward(selectIndex_);
    N("imgAward").SetVisible(bool(award)).SetScale(1.5f);
    if (award)
      N("imgAward")
          .SetImage(
              ResPath::GetItem(ItemData::GetItemConfig(ItemData::FormatItemData(award)->item_id)->icon));
  }

  // Shows the gift of a finished stage, the quests of the current one, or that a later one is locked.
  void FlushStage() {
    // Exactly one of the three layers is visible. At stage 3, tabs 1 and 2 sell their gifts, tab 3
    // lists the quests and later ones are locked.
    const int stage = cc2_->GetStage();
    const Value row = VipCC::GetGift(selectIndex_), award = Vip2CC::GetQuestAward(selectIndex_);
    N("labDesc").SetText(award ? L("Vip.Tip9", {selectIndex_, ShopApi::GetAwardStr(award, "")}) : "");
    N("layer_buy").SetVisible(selectIndex_ < stage);
    N("layer_quest").SetVisible(selectIndex_ == stage);
    N("layer_lock").SetVisible(selectIndex_ > stage);
    const bool bought = cc_->GetGiftAwardState(selectIndex_, VipCC::Exclusive);
    const int64_t price = row["needZs"].Int();
    gift_->SetData(row["awards"]);
    N("labZS").SetText(price).SetColor(GlobalFunc::GetColor3B(RoleData::Instance->GetAllDiamond() >= price));
    // A row without `zhe` uses the picture vip_3z.
    N("imgZhe").SetImage(ResPath::GetVipResPath("vip_" + row["zhe"].Str("3") + "z"));
    for (const char* offer : {"labZS", "imgZS", "btnBuy", "imgZhe"}) N(offer).SetVisible(!bought);
    N("imgBuy").SetVisible(bought);
    // Flags and counts from the server describe only the current stage, so other tabs leave the
    // list alone.
    if (selectIndex_ == stage) quests_->SetDataList(Vip2CC::GetQuestCfgByLevel(stage));
  }

  void OnClickBuy() {
    // Checks the order of the gifts before any diamonds are asked for, so a refused gift never
    // leads to the offer to recharge.
    if (!cc_->CanBuy(selectIndex_)) return ErrorRemind(L("Vip.Tip1"));
    Cost::OfDiamonds(VipCC::GetGift(selectIndex_)["needZs"]).Send([this] {
      cc_->SendGetVipGift(selectIndex_, VipCC::Exclusive);
    });
  }

  // Kind 2, the usual one, has no case of its own and takes the default, as do unknown kinds.
  ResPath::Anim GetModelPath(int id) const {
    switch (model_kind_) {
      case 1: return ResPath::GetSkillShowAnimPath(id);
      case 3: return ResPath::GetEpicWakeAnim(id);
      case 4: return ResPath::GetMemoryAnim(id);
      case 5: return ResPath::GetPrayWakeAnim(id);
      case 6: return ResPath::GetWuqiBigAnimPath(id);
      case 7: return ResPath::GetRoleBigAnimPath(id);
      case 8: return ResPath::GetTotemAnimPath(id);
      case 9: return ResPath::GetRealAncientAnimPath(id);
      default: return ResPath::GetGodWeaponUiAnimPath(id);
    }
  }

  // Taken when the page is created, so VipCtrl must have made both objects by then.
  VipCC* cc_ = VipCC::Instance;
  Vip2CC* cc2_ = Vip2CC::Instance;
  // Level 1 and kind 2 match what GoTo and FlushDaily fall back to.
  int selectIndex_ = 1, model_kind_ = 2;
  std::optional<Point> home_;  // of the model
  Own<ListView> tabs_, quests_;
  Own<ItemListView> daily_, gift_;
  Own<NumberBar> own_level_, level_shown_;
  Own<ProgressBar> bar_;
  Own<ModelAnimate> model_;
  Ref<XRichText> privileges_;
};
VIEW("Vip#Vip", VipPage);
