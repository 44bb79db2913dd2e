// The official rank: its page in the role's window, the exchange of seals, the list of titles, and the windows of a new title.
#include "engine/art/art.h"
#include "engine/engine.h"
#include "game/limit_award/api.h"
#include "game/mainui/api.h"
#include "game/office/office_cc.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/equip/exchange_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/rich_text/write_marks.h"
#include "ui/widget/role_display.h"

// Creates OfficeCC, which the page and the windows below reach through OfficeCC::Instance, and
// owns it through cc_.
class OfficeCtrl : public BaseController {
  SINGLETON(OfficeCtrl)
  void Init() override {
    BaseController::Init();
    cc_ = New<OfficeCC>();
    WriteTitles();
  }

 private:
  // The titles over the heads of roles.
  static void WriteTitles() {
    // The row of a stage's tenth star supplies the name of its title: stage 3 reads level 30. Here
    // the stages run from 1 to kStages, and the same path function later gives the page its model,
    // so the described animation and the shown one agree.
    for (int stage = 1; stage <= OfficeCC::kStages; ++stage) {
      const ResPath::Anim anim = ResPath::GetOfficeTitleAnimPath(stage);
      Engine::Get<Art>().DescribeAnimation(anim.path, anim.name,
                                           OfficeCC::GetCfgByLevel(stage * 10)["names"].Str());
    }
  }
  Own<OfficeCC> cc_;
};
MODULE(OfficeCtrl);

class OfficePage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"office_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    role_ = New<RoleDisplay>(this, "phRole");
    title_ = CreateModel("phTitle", ResPath::GetOfficeTitleAnimPath);
    Click("btnPerView", [] { OpenViewByDef("OfficeExchangeView"); });
    Click("richTitles", [] { OpenViewByDef("OfficePerView"); });
    // The red dot of the exchange depends on the role's points, so a change of them has to flush
    // the page again.
    OnRoleAttr({OBJ_ATTR::ACTOR_CHOP_POINT}, ON(FlushPanel));
  }
  void FlushPanel() override {
    CompoundSubPage::FlushPanel();
    role_->Show(RoleLook::Mine());
    N("btnPerView").SetRemindFlag(OfficeCC::Instance->chops->CanDo());
  }
  void OnChoose(const Upgrade& up) override {
    // The upgrade carries the level it leads to, so the level held is one lower. Before the first
    // raise up.level is 1, level is 0 and GetName answers with the text for no office.
    const int level = up.level - 1;
    const auto [stage, star] = OfficeCC::GetJieStarByLevel(level);
    N("labCurName").SetText(OfficeCC::GetName(level));
    N("richStar").ParseRichText(Stars(star));
    N("richLimit").ParseRichText(up.CanDo() ? "" : LimitAward::GetTip(LimitAward::Office), 18);
    // Keeps the number within the stages that have a title. At level 0 a title is shown as well,
    // and the next line greys it.
    title_->Show(std::clamp(stage, 1, OfficeCC::kStages));
    Node(title_->GetAnimNode()).SetGrey(!level);  // grey: no title yet
    // At the top there is no next row to read, so need stays 0 and the line below is emptied. The
    // colour comes from whether up.lack is empty, not from comparing the power with need here.
    const int64_t need = up.IsTop() ? 0 : OfficeCC::GetCfgByLevel(up.level)["needBattle"].Int();
    N("richPower")
        .ParseRichText(need ? L("Office.NeedPower", {GlobalFunc::GetColorStr(up.lack.empty()), need}) : "",
                       20);
  }

  Own<RoleDisplay> role_;
  Own<ModelAnimate> title_;
};
VIEW("Role#Office", OfficePage);
VIEW("OfficeExchangeView", ExchangeBaseListView);

// All titles.
class OfficePerView : public PopupView {
  // The data of a cell is the bare number of its stage, and name, power and highlight are worked
  // out from it at each flush.
  struct Cell : BaseRender {
    Own<ModelAnimate> title;
    void CreateChildCallBack() override { title = CreateModel("phTitle", ResPath::GetOfficeTitleAnimPath); }
    void OnFlush() override {
      const int stage = int(data.Int());
      title->Show(stage);
      N("labJie").SetText(L("Office.Stage", {GlobalFunc::GetChinese(stage)}));
      const int64_t power = GetPower(stage);
      N("labPower")
          .SetText(L("Office.Power", {GlobalFunc::ConverMoney(power)}))
          .SetColor(
              GlobalFunc::GetColor3B(power <= RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_BATTLE_POWER)));
      SetSelect(CanSelect());
    }
    // The role's own title.
    bool CanSelect() const override {
      return data.Int() == OfficeCC::GetJieStarByLevel(OfficeCC::GetAttrOfficeLevel()).stage;
    }
    static int64_t GetPower(int stage) {
      // Stage 2 reads level 2 * 10 - 9 = 11, the lowest level that belongs to it.
      return OfficeCC::GetCfgByLevel(stage * 10 - 9)["needBattle"].Int();  // of its first star
    }
  };
  void InitSkin() override { config_tab = {{"office_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    grid_ = CreateGridScroll("phGrid", "phCell", ClassOf<Cell>(), 5, 130);
    std::vector<Value> stages;
    for (int stage = 1; stage <= OfficeCC::kStages; ++stage) stages.push_back(stage);
    grid_->SetDataList(stages);
  }
  Own<GridScroll> grid_;
};
VIEW("OfficePerView", OfficePerView);

// --- a new title ---

static int GetTitle() {
  // Takes the level from the server's last message, not from the attribute: level 11 gives stage
  // 2. The floor of 1 leaves a title to show while the level is still -1 or 0.
  return std::max(OfficeCC::GetJieStarByLevel(OfficeCC::Instance->GetMsgOfficeLevel()).stage, 1);
}

class OfficeNewTitleView : public BaseView {
  void InitSkin() override {
    config_tab = {{"office_ui_cfg", 3}};
    is_modal = true;
  }
  void LoadCallBack(int, int) override {
    title_ = CreateModel("phTitle", ResPath::GetOfficeTitleAnimPath);
    attr_ = CreateAttrView1("phAttr");
    Click("btnDo", [] {
      // This must come first. It closes this window too, and after the next line it would also
      // close the window that has just been opened.
      ViewManager::Instance->CloseAllView();
      OpenViewByDef("OfficeWearView");
    });
  }
  void FlushPanel() override {
    // GetCfgByLevel lifts a level below 1 to 1, so the attributes of the first row appear even
    // before a message has come.
    const Value cfg = OfficeCC::GetCfgByLevel(OfficeCC::Instance->GetMsgOfficeLevel());
    title_->Show(GetTitle());
    N("labName").SetText(L("Office.Stage", {GlobalFunc::GetChinese(GetTitle())}));
    attr_->SetData(cfg["attrs"]);
  }
  Own<ModelAnimate> title_;
  Own<AttrView> attr_;
};
VIEW("OfficeNewTitleView", OfficeNewTitleView);

// While the new title flies onto the role's head, other characters and the role's name are hidden. They return however the window closes.
class OfficeWearView : public BaseView {
  void InitSkin() override {
    config_tab = {{"office_ui_cfg", 4}};
    // A click may end the show early, so the steps below have to cope with a window that is
    // already closed.
    is_any_click_close = can_penetrate = true;
  }
  void ShowIndexCallBack(int) override {
    constexpr float kHead = 146;
    HideOthers(true);
    const Point from{GlobalData::screen_w / 2, GlobalData::screen_h - 100};
    PlayEffectOnceNew(kFlash, from);
    // The title waits 0.8 seconds and flies for 0.5, so Land is due about 1.3 seconds after the
    // opening.
    RenderUnit::flyToTarget({{.x = from.x,
                              .y = from.y,
                              .time = 0.5f,
                              .delay = 0.8f,
                              .eff = ResPath::GetOfficeTitleAnimPath(GetTitle()),
                              .offty = kHead}},
                            RenderUnit::Fly_Target_Center, Tie([this] { Land(); }));
  }
  void Land() {
    // After an early click CloseCallBack has already brought the others back, and no second flash
    // should start.
    if (!IsOpen()) return;
    HideOthers(false);
    PlayEffectOnceNew(kFlash, Point{GlobalData::screen_w / 2, GlobalData::screen_h / 2 + 150}, nullptr,
                      [this] {
                        // The window may have been closed by a click while the flash played.
                        // Otherwise the end of the flash closes it.
                        if (IsOpen()) CloseHelper();
                      });
  }
  // The click and the end of the flash both lead here, so the player returns to the page of the
  // rank either way.
  void CloseCallBack() override {
    HideOthers(false);
    OpenViewByDef("Role#Office");
  }
  // Covers a window that is removed while the others are still hidden. After a normal close the
  // call changes nothing.
  void Delete() override {
    HideOthers(false);
    BaseView::Delete();
  }
  // Returns at once if the state is already the wanted one. Land, CloseCallBack and Delete may
  // therefore each ask for the return, and just the first call after hiding acts on the scene and
  // fires the event.
  void HideOthers(bool alone) {
    if (std::exchange(is_alone_, alone) == alone) return;
    SceneApi::SetAllCharVisible(!alone);
    // The scene or the main role may be gone when the window closes, so both are checked before
    // the name and the title layer are touched.
    if (MainRole* role = Scene::Instance ? Scene::Instance->GetMainRole() : nullptr) {
      role->GetNameBoard()->SetVisible(!alone);
      role->SetOfficeLayerVisible(!alone);
    }
    Fire(OtherEventType::CHANGE_TOP_ICON_STATE, !alone);
  }

  static constexpr int kFlash = 12;  // an effect
  bool is_alone_ = false;
};
VIEW("OfficeWearView", OfficeWearView);
