// The window of the four bosses, and two small ones for the beginning and the end of the trial of nobility.
#include "game/mainui/api.h"
#include "game/nobility/api.h"
#include "game/privilege/privilege_quest_cc.h"
#include "game/quest/api.h"
#include "ui/media/audio_manager.h"

namespace {

// A privilege of the first tier of nobility. A long text makes its row higher.
struct PrivilegeDescRender : BaseRender {
  // The text must be laid out at once, as its height decides that of the row. The row never gets
  // lower than it was. The text is placed by its upper edge: a row of 40 with 24 of text gives 32,
  // which leaves 8 above and below.
  void OnFlush() override {
    const Node desc = N("richDesc");
    desc.ParseRichText("{image;" + ResPath::GetCommon2("lgf_dian") + ";18,18}" + data.Str(), 18);
    auto& text = *desc.As<XRichText>();
    text.layoutNow();
    const float lines = text.getLayoutSize().height, height = std::max(view->getContentSize().height, lines);
    SetContentSize(view->getContentSize().width, height);
    desc.SetPosition(desc.GetPosition().x, (height + lines) / 2);
  }
  Node CreateSelectEffect() override { return {}; }
};

// Shared by the three windows, which all show the privileges of tier 1.
Own<ListView> CreateDescList(Panel& panel) {
  auto list = panel.CreateListView("phDesc", "phDescCell", ClassOf<PrivilegeDescRender>());
  list->SetDataList(Nobility::GetCfg(1)["desc"]);
  return list;
}

}  // namespace

class PrivilegeQuestView : public ActWindow5 {
  static constexpr float kStep = 200;  // from one boss to the next

  struct LearnCell : BaseRender {
    void CreateChildCallBack() override {
      awards = CreateItemRow("phAward");
      Click("btnGet", [this] {
        // Steps 1 to 4 are the awards of bosses 1 to 4, so the index of the row serves as the
        // step.
        PrivilegeQuestCC::Instance->SendPrivilegeQuest(PrivilegeQuest::Step(data["index"].Int()));
      });
      TimerTxt("labTime", ON(GetTimeStr));
    }
    void OnFlush() override {
      const int boss = int(data["index"].Int());
      const PrivilegeQuestCC& cc = *PrivilegeQuestCC::Instance;
      using enum PrivilegeQuestCC::State;
      // The state decides which parts show: tip and perhaps time while the boss is alive, the
      // button while its award waits, the mark once it is claimed. With two killed and one taken,
      // boss 1 is finished, boss 2 has the button, boss 3 shows its tip, and no time appears
      // because an award is open.
      const auto state = cc.GetPrivilegeQuestState(boss);
      N("imgIcon").SetImage(ResPath::GetBossIcon(boss));
      N("labName").SetText(Language("Privilege")["BossNames"][boss]);
      N("labDesc").SetText(Language("Privilege")["BossTips"][boss]).SetVisible(state == NotKill);
      awards->SetData(ItemData::GetJobAwards2(data["awards"]));
      awards->SetVisible(state != Finish);
      N("btnGet").SetVisible(state == NotGet).SetRemindFlag(state == NotGet);
      N("imgFinish").SetVisible(state == Finish);
      N("labTime").SetVisible(state == NotKill && boss == cc.GetShowTimeIndex());
    }
    std::string GetTimeStr() const {
      const double left = PrivilegeQuestCC::Instance->GetNowBossTime();
      // Rounded up, so 0.2 seconds still show as 1. The text is empty once the time is over.
      return left > 0 ? L("Privilege.Tip3", {std::ceil(left)}) : "";
    }
    Node CreateSelectEffect() override { return {}; }

    Own<ItemListView> awards;
  };

  void InitSkin() override {
    ActWindow5::InitSkin();
    InsertSkinTo({"privilege_ui_cfg", 6});
  }
  void LoadCallBack(int, int) override {
    bosses_ = CreateListView(
        "phLearnList", "phLearnCell", ClassOf<LearnCell>(), [this](int boss) { ShowBoss(boss, 0.3f); },
        ScrollDir::Horizontal);
    // The interval is the gap between cells, so it is the step less the width of a cell. A cell
    // wider than 200 gets a negative gap and overlaps its neighbours.
    bosses_->SetItemsInterval(kStep - Ph("phLearnCell").w);
    bosses_->SetIsUseStepCalc(false);
    // Scale, order and shade depend on the scroll position, so they are worked out again while the
    // list moves.
    bosses_->AddScrollEvent([this] { Arrange(); });
    bosses_->SetDataList(Cfg("FreePrivilege")["reawardList"]);
    desc_ = CreateDescList(*this);
    title_ = New<Title>();
    PutAt("phBadge", title_->GetView());
    title_->SetTitleId(int(Nobility::GetCfg(1)["titleId"].Int()));
    Click("btnGetAll", ON(OnClickGetAll));
    Bind(PrivilegeQuestCC::EventUpdate, ON(FlushPanel));
  }
  void FlushPanel() override {
    bosses_->RefreshCurItems();
    // Goes there without animation: to the first unclaimed award if there is one, else to the boss
    // after the last one killed.
    ShowBoss(std::max(cc_->GetDefaultShowIndex(), 1), 0);
    // True while the button has something to give: the free privilege after step 4, or the trial
    // after step 5. It chooses the button's image too.
    const bool waits = cc_->CanGetFree() || cc_->CanGetPrivilege();
    SetBtn("btnGetAll", cc_->CanGetPrivilege() ? "前往体验" : "免费领取", true, waits);
    N("btnGetAll").SetImage(ResPath::GetCommonBtn(waits ? "btn_main_170x50" : "btn_blue_170x50"));
  }

  float GetHidden() const {  // how far the list can be scrolled
    return bosses_->GetView()->getInnerSize().width - bosses_->GetView()->getContentSize().width;
  }
  void ShowBoss(int boss, float seconds) {
    // Spreads the bosses evenly over the scroll range: with four of them and 300 hidden, boss 1 is
    // at 0, boss 2 at -100 and boss 4 at -300. The list needs at least two entries, as the range
    // is divided by the count less one. Arrange is called directly so that the look doesn't depend
    // on a scroll event.
    bosses_->GetView()->scrollToX(-GetHidden() * float(boss - 1) / float(bosses_->GetCount() - 1), seconds);
    Arrange();
  }
  // Enlarges the boss in focus, at the ends of the list the first or the last, and shades the others behind
  // it.
  void Arrange() {
    constexpr float kBeside = 0.86f;
    // The reverse of the formula in ShowBoss: position -100 of 300 with four bosses gives 2.
    // Between two bosses it is a fraction.
    const float chosen =
        1 - bosses_->GetView()->getInnerPosition().x / GetHidden() * float(bosses_->GetCount() - 1);
    for (int boss = 1; boss <= bosses_->GetCount(); ++boss) {
      BaseRender& cell = *bosses_->GetItemAt(boss);
      const float away = std::fabs(chosen - float(boss));
      cell.SetAnchorPoint(0.5f, 0.5f);
      // Shrinks with the distance from the focus: full size at 0, 0.93 at half a step, and 0.86
      // from one step on.
      cell.SetScale(std::lerp(1.f, kBeside, std::min(away, 1.f)));
      // Nearer cells cover farther ones: 80 in focus, 78 one step away, 76 two steps away.
      Node(cell.GetView()).SetLocalZOrder(80 - int(2 * away));
      // A cell may not have its nodes yet, and then there is no shade to switch.
      if (cell.IsUiCreated()) cell.N("imgGray").SetVisible(away > 0.5f);
    }
  }

  void OnClickGetAll() {
    // The two cases exclude each other, as they need step 4 and step 5 as the last one taken. The
    // free privilege is requested and the window closes without waiting for the answer. With
    // nothing to give, a hint is shown.
    if (cc_->CanGetFree()) {
      cc_->SendPrivilegeQuest(PrivilegeQuest::ClickFree);
      Fire(OtherEventType::CHANGE_TOP_ICON_STATE, true);
      CloseHelper();
    } else if (cc_->CanGetPrivilege()) {
      OpenViewByDef("Nobility");
    } else {
      FloatingTopRightText(L("Privilege.Tip2"));
    }
  }

  // For the guide: the first award that waits.
  Node OnGetUiNode(const std::string& name) override {
    if (name != "PrivilegeQuestFirstCanGet") return ActWindow5::OnGetUiNode(name);
    // OnFlush shows btnGet just while an award waits, so its visibility is enough to find the
    // cell. Cells without an index in their data are passed over, and an empty node means that no
    // award waits.
    for (const auto& cell : bosses_->GetAllItems())
      if (cell->GetData()["index"] && cell->N("btnGet").IsVisible()) return cell->N("btnGet");
    return {};
  }

  PrivilegeQuestCC* cc_ = PrivilegeQuestCC::Instance;
  Own<ListView> bosses_, desc_;
  Own<Title> title_;
};
VIEW("PrivilegeQuestView", PrivilegeQuestView);

class PrivilegeGetView : public PopupView {
  void InitSkin() override { config_tab = {{"privilege_ui_cfg", 8}}; }
  void LoadCallBack(int, int) override {
    desc_ = CreateDescList(*this);
    Click("btn", [this] { CloseHelper(); });
  }
  // Tied to the closing of the window and not to its button, whose handler merely closes it.
  void CloseCallBack() override {
    AudioManager::Instance->PlayOpenCloseUiEffect();
    Quest::CheckAutoQuest();
  }

  Own<ListView> desc_;
};
VIEW("PrivilegeGetView", PrivilegeGetView);

// Modal, and its button leads on to the page of the first tier before this window closes.
class PrivilegeExpireView : public BaseView {
  void InitSkin() override {
    config_tab = {{"privilege_ui_cfg", 9}};
    is_modal = true;
  }
  void LoadCallBack(int, int) override {
    desc_ = CreateDescList(*this);
    Click("btn", [this] {
      OpenViewByDef("Nobility#Baron");
      CloseHelper();
    });
  }

  Own<ListView> desc_;
};
VIEW("PrivilegeExpireView", PrivilegeExpireView);
