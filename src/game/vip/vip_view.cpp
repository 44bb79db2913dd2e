// The window of the VIP levels, with the page on which diamonds are bought.
#include "engine/text/rich_text.h"
#include "game/scene/api.h"
#include "game/shop/api.h"
#include "game/tip/api.h"
#include "game/vip/vip_cc.h"
#include "ui/cost/cost.h"
#include "ui/window/habits.h"

class VipView : public OfScene<ActWindow4> {
  void InitTabbarData() override {
    InitPagesDef();
    HideMidSkin();
  }
};
VIEW("Vip", VipView);

class VipPage : public SubView {
  struct TabCell : BaseRender {
    void OnFlush() override {
      N("labName").SetText(Format("VIP %d", {index}));
      Node(view).SetRemindFlag(VipCC::Instance->HasRemind(index), 6, 6);
    }
  };

  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      Click("btnGo", [this] { Vip2CC::GoToQuestByType(data, N("btnGo")); });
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
    tabs = CreateListView("phTabList", "phTab", ClassOf<TabCell>(), ON(OnClickTab));
    quests = CreateListView("phQuests", "phQuest", ClassOf<Cell>());
    daily = CreateItemListView("ph_item");
    gift = CreateItemListView("ph_item_buy");
    own_level = CreateNumText("phVipNum", ResPath::GetCommonNum2("zjm_zl_num_"));
    level_shown = CreateNumText("phPriNum", ResPath::GetCommonNum2("zjm_zl_num_"));
    own_level->SetGravity(NumberBarGravity::Center);
    level_shown->SetGravity(NumberBarGravity::Center);
    bar = CreateProgressBar("bar");
    model = CreateModel("phModel", [this](int id) { return GetModelPath(id); });
    auto& view = *N("scroll_view").As<XScrollView>();
    privileges = XUI::CreateRichText(0, 0, view.getContentSize().width, 1);
    privileges->setAnchorPoint(0, 0);
    view.addChild(privileges);
    Click("btnGet", [this] { cc->SendGetVipGift(selectIndex, VipCC::Daily); });
    Click("btnBuy", ON(OnClickBuy));
    Click("btnFirst", [] { OpenViewByDef("FirstChargeGift"); });
    Click("layer_click", [this] {
      if (const Value award = Vip2CC::GetQuestAward(selectIndex))
        TipApi::OpenItem(ItemData::FormatItemData(award), EquipTip::FromView::FROM_NORMAL);
    });
    using enum OBJ_ATTR::Key;
    OnRoleAttr({ACTOR_VIP_GRADE, ACTOR_VIP_POINT_L, ACTOR_DIAMOND, ACTOR_BIND_DIAMOND, CREATURE_LEVEL},
               ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override { GoTo(cc->GetFirstToShow()); }
  void OnFlush(const Value& t, int) override { t["updateGift"] ? GoTo(cc->GetFirstToShow()) : FlushPanel(); }

  void GoTo(int level) {
    constexpr int kAbove = 2;  // tabs that stand before the chosen one
    selectIndex = level;
    FlushPanel();
    tabs->SetSelectItemToTop(std::max(level - kAbove, 1));
  }
  void OnClickTab(int level) {
    if (std::exchange(selectIndex, level) != level) FlushPanel();
  }

  void FlushPanel() override {
    std::vector<Value> levels;
    for (int level = 1; level <= VipCC::GetShowCount(); ++level) levels.push_back(level);
    cc->SetTabIsOpen(selectIndex);
    N("btnFirst").SetVisible(GameCondMgr::Instance->GetValue("CondId132"));
    tabs->SetDataList(levels);
    tabs->ChangeToIndex(selectIndex);
    own_level->SetNumber(VipCC::GetLevel());
    level_shown->SetNumber(selectIndex);
    FlushNext();
    FlushPrivileges();
    FlushDaily();
    FlushStage();
  }

  void FlushNext() {
    const Value next = VipCC::GetNextVipNeedInfo();
    const int64_t points = RoleData::Instance->GetVipPoint(), need = next["need_gold"].Int();
    bar->SetPercent(next ? std::min(100.f, float(points) * 100 / float(std::max<int64_t>(need, 1))) : 100);
    N("labNext").SetText(next ? L("Vip.Next", {std::max<int64_t>(need - points, 0), next["next_level"]})
                              : L("Common.MaxLv"));
  }

  void FlushPrivileges() {
    auto& view = *N("scroll_view").As<XScrollView>();
    Node(privileges).ParseRichText(VipCC::GetVipPrivilegeDesc(selectIndex), 18);
    const Size room = view.getContentSize();
    const float height = std::max(privileges->getContentSize().height, room.height);
    view.setInnerSize(room.width, height);
    privileges->setPosition(0, height - privileges->getContentSize().height);
    if (std::exchange(view.Field<int>("level"), selectIndex) != selectIndex) view.jumpToTop();
  }

  void FlushDaily() {
    const Value row = VipCC::GetGift(selectIndex);
    const bool claimed = cc->GetGiftAwardState(selectIndex, VipCC::Daily), waits = cc->CanClaim(selectIndex);
    daily->SetData(row["perDayAward"]);
    SetBtn("btnGet", L("Common.LingQu"), waits, waits);
    N("btnGet").SetVisible(!claimed);
    N("imgGot").SetVisible(claimed);
    const Value shown = row["model"], at = row["offset"];
    const int kind = int(shown[1].Int(2));
    if (std::exchange(model_kind, kind) != kind) model->Show(0);  // the same number is another one there
    const bool by_sex = shown[3] && RoleData::Instance->GetRoleSex();
    model->Show(int(shown[by_sex ? 3 : 2].Int(1)));
    if (!home) home = model->GetAnimNode()->getPosition();
    model->GetAnimNode()->setPosition(home->x + float(at[1].Num()), home->y + float(at[2].Num()));
  }

  // What the quests of the stage have opened, those that are to be done, or that there is more.
  void FlushStage() {
    const int stage = cc2->GetStage();
    const Value row = VipCC::GetGift(selectIndex), award = Vip2CC::GetQuestAward(selectIndex);
    N("labDesc").SetText(award ? L("Vip.Tip9", {selectIndex, ShopApi::GetAwardStr(award, "")}) : "");
    N("layer_buy").SetVisible(selectIndex < stage);
    N("layer_quest").SetVisible(selectIndex == stage);
    N("layer_lock").SetVisible(selectIndex > stage);
    const bool bought = cc->GetGiftAwardState(selectIndex, VipCC::Exclusive);
    const int64_t price = row["needZs"].Int();
    gift->SetData(row["awards"]);
    N("labZS").SetText(price).SetColor(GlobalFunc::GetColor3B(RoleData::Instance->GetAllDiamond() >= price));
    N("imgZhe").SetImage(ResPath::GetVipResPath("vip_" + row["zhe"].Str("3") + "z"));
    for (const char* offer : {"labZS", "imgZS", "btnBuy", "imgZhe"}) N(offer).SetVisible(!bought);
    N("imgBuy").SetVisible(bought);
    if (selectIndex == stage) quests->SetDataList(Vip2CC::GetQuestCfgByLevel(stage));
  }

  void OnClickBuy() {
    if (!cc->CanBuy(selectIndex)) return ErrorRemind(L("Vip.Tip1"));
    const Cost price({{"type", tagAwardType::qatBindZS}, {"count", VipCC::GetGift(selectIndex)["needZs"]}});
    price.IsEnough() ? cc->SendGetVipGift(selectIndex, VipCC::Exclusive) : price.Get();
  }

  ResPath::Anim GetModelPath(int id) const {
    switch (model_kind) {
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

  VipCC* cc = VipCC::Instance;
  Vip2CC* cc2 = Vip2CC::Instance;
  int selectIndex = 1, model_kind = 2;
  std::optional<Point> home;  // of the model
  Own<ListView> tabs, quests;
  Own<ItemListView> daily, gift;
  Own<NumberBar> own_level, level_shown;
  Own<ProgressBar> bar;
  Own<ModelAnimate> model;
  Ref<XRichText> privileges;
};
VIEW("Vip#Vip", VipPage);
