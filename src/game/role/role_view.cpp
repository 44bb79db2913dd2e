// The role's window: a page with its equipment and attributes, and pages of other features.
#include "game/first_charge_gift/api.h"
#include "game/role/api.h"
#include "game/role/default_cc.h"
#include "game/scene/api.h"
#include "ui/api.h"
#include "ui/common/links.h"
#include "ui/equip/role_page.h"
#include "ui/widget/main_attrs.h"
#include "ui/window/habits.h"
#include "ui/window/page_groups.h"

using enum OBJ_ATTR::Key;

class RoleView : public ClosesWithScene<BigWindow> {
  // Passes the two keys on to the page that shows the equipment. "fly" may come while that page is
  // still closed, so it goes through the call that also opens it.
  void OnFlush(const Value& t, int) override {  // for rings, which are shown beside the role
    if (t["fly"]) OpenFlushByDef("Role#RoleInfoList#Intro", 0, "fly", t["fly"]);
    if (t["update"]) FlushOpenByDef("Role#RoleInfoList#Intro");
  }
};
VIEW("Role", RoleView);

namespace {

// Attributes that follow the main ones.
constexpr int kSpecial[] = {29, 27, 28, 25};  // of MAIN_SPECIAL_ATTR

constexpr int kPotionWays = 60;  // of other_way

}  // namespace

class RoleInfoListPage : public SubView {
  void Init() override {
    SubView::Init();
    AddPages();
  }
  void InitRes() override { texture_path_list = {"res/xui/role_new.png"}; }
  void InitSkin() override { config_tab = {{"role_ui_cfg", 1}}; }

  // Sets up the parts that FlushPanel relies on and ties the page to three events. A change of the
  // role's attributes redraws it, stale special attributes make it ask the server, and their
  // arrival redraws it again.
  void LoadCallBack(int, int) override {
    lines_ = New<PageGroups>(this, view_def);
    main_ = New<MainAttrs>(this);
    N("richPotion").ParseRichText(L("Role.Link1"));
    Click("richPotion", [this] {
      GlobalFunc::HandleLink({{"way", kPotionWays}}, N("richPotion"), Cfg("PkConfig")["redItem"]);
    });
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("PkConfig")["PKDesc"]); });
    Click("btnMore", [] { OpenViewByDef("RoleMoreAttr"); });
    Bind(RoleApi::ROLE_ATTR_CHANGE, [this] {
      // Requests a flush instead of drawing at once, so that a burst of changes does not redraw
      // the page each time. OnFlush does not look at "attrs" and simply ends in FlushPanel.
      if (IsOpen()) Flush(0, "attrs");  // many come at once
    });
    Bind(DefaultCC::EventSpecialAttr, ON(FlushPanel));
    Bind(DefaultCC::EventSpecialAttrChange, ON(AskSpecialAttrs));
  }
  void ShowIndexCallBack(int) override {
    lines_->SelectOpenPage();
    // The answer comes later and draws the page again through EventSpecialAttr. Until then the
    // next call shows the values already held.
    AskSpecialAttrs();
    FlushPanel();
  }
  void OnFlush(const Value& t, int) override {
    if (t["fly"]) FlushOpenByDef("Role#RoleInfoList#Intro", 0, "fly", t["fly"]);
    if (t["update"]) FlushOpenByDef("Role#RoleInfoList#Intro");
    FlushPanel();
  }
  // A closed page does not ask, and nothing is lost by it: showing the page asks anyway.
  void AskSpecialAttrs() {
    if (IsOpen()) DefaultCC::Instance->SendQuerySpecAttr();
  }

  void FlushPanel() override {
    const RoleData& role = *RoleData::Instance;
    // The button is shown only if some feature answers this call; otherwise a click would lead
    // nowhere.
    N("btnHelp").SetVisible(RuleDescTipApi::Show.HasAnswer());
    N("labGenre").SetText(RoleData::GetProfNameByType(role.GetRoleJob()));
    N("labLv").SetText(GlobalFunc::GetCircleLvStr(role.GetRoleCircle(), role.GetRoleLevel()));
    N("labPK").SetText(role.GetAttr(ACTOR_PK_VALUE));
    // Gives the number of the last row that the main attributes filled. The special ones continue
    // from there, so the two parts share one numbering of labels.
    int row = main_->Flush();
    // The outer loop goes over kSpecial, so the rows follow its order and not that of the table.
    // An id that the table lacks uses up no row.
    for (int id : kSpecial)
      for (const Value& attr : Cfg("MAIN_SPECIAL_ATTR"))
        if (attr["id"].Int() == id) {
          N({"labAttr", ++row}).SetText(attr["name"]);
          N({"labValue", row}).SetText(DefaultCC::Instance->GetSpecialAttr(attr));
        }
  }

  Own<PageGroups> lines_;
  Own<MainAttrs> main_;
};
VIEW("Role#RoleInfoList", RoleInfoListPage);

// Extends the usual equipment page by two buttons. Both overrides call RolePage first, which loads
// and draws the equipment, and then see to the buttons.
class RoleIntroPage : public UsualPage<RolePage> {
  std::vector<EquipView::Slot> GetBelow() const override {
    return EquipView::SlotsOf(EquipLine::Find("Role#RoleInfoList#ChuanShi"), {0, 1});
  }
  void LoadCallBack(int index, int loaded_times) override {
    RolePage::LoadCallBack(index, loaded_times);
    Click("btnCharge", [] { OpenViewByDef("FirstChargeGift"); });
    Click("btnTotem", [] {
      // The cast makes both branches of the conditional void, as ErrorRemind returns nothing.
      IS_ON_CROSSSERVER ? ErrorRemind(L("Common.OnCrossServerTip")) : void(OpenViewByDef("Totem#Totem"));
    });
    // A change of red marks redraws only the buttons, not the equipment.
    Bind(OtherEventType::REMINDGROUP_CAHANGE, ON(FlushButtons));
  }
  void FlushPanel() override {
    RolePage::FlushPanel();
    FlushButtons();
  }
  // The two buttons treat cross servers differently: the one for charging disappears there, while
  // the totem button stays and answers a click with a notice. The charging button also goes once
  // FinishCharge holds; the other depends on a condition and carries the mark of its group.
  void FlushButtons() {
    N("btnCharge").SetVisible(!IS_ON_CROSSSERVER && !FirstChargeGift::FinishCharge());
    N("btnTotem")
        .SetVisible(GameCondMgr::Instance->GetValue("CondId397"))
        .SetRemindFlag(RemindManager::Instance->GetRemindGroup("TotemView") > 0);
  }
};
VIEW("Role#RoleInfoList#Intro", RoleIntroPage);
