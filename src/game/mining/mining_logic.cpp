/*
 * Drives the role while it is in the mine. Enter opens the window, sets the flag that
 * MiningCC::OnState needs to fire its events, and binds those events; Out takes the flag, the
 * panel and the window away again. After each vein but the last, an event sets `seeks_`, and
 * OnUpdate then looks for a vein until Mine finds one. After the last vein the role is offered a
 * better pick or asked to leave.
 */
#include "feature.h"
#include "game/dungeon/api.h"
#include "game/guaji/api.h"
#include "game/mainui/api.h"
#include "game/mining/api.h"
#include "game/mining/mining_cc.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/busy.h"

// Leads the role from vein to vein, and picks up the ore.
class MiningFBLogic : public BaseFbLogic {
 public:
  using BaseFbLogic::BaseFbLogic;

  void Enter(SceneType old_type, SceneType new_type) override {
    BaseFbLogic::Enter(old_type, new_type);
    // Must come before MiningFBView is opened, or that would be closed as well.
    ViewManager::Instance->CloseAllView();
    OpenViewByDef("MiningFBView");
    Mining::SetInMiningFB(true);
    MakePanel();
    Bind(Mining::EventGotoMining, [this] { seeks_ = true; });
    Bind(Mining::EventClickFBMine, [this] { Begin(); });
    Bind(Mining::EventCollectEnd, [this] {
      constexpr double kTakes = 3;  // seconds to pick up the last ore
      is_mining_ = false;
      if (!MiningCC::Instance->left) AddDelayTimer([this] { WhenFree(*this, ON(AskToLeave)); }, kTakes);
    });
    Bind(OtherEventType::MAINUI_SHOW_MINING, [this](double seconds) { is_mining_ = seconds > 0; });
    AddRunQuest(ON(PickUpAll), 0.5);
    // Starts the digging without a press of the button.
    AddTimesTimer([this] { Begin(); }, 0.5, 2);
  }
  void Out(SceneType, SceneType) override {
    panel_.Remove();
    Mining::SetInMiningFB(false);
    CloseViewByDef("MiningFBView");
    // Zero seconds stands for no digging, as in the handler bound in Enter.
    Fire(OtherEventType::MAINUI_SHOW_MINING, 0, nullptr);
  }

 private:
  void MakePanel() {
    XNode* place = Mainui::GetBottomCenter();
    if (!place) return;
    panel_ = Node(place).Add(XUI::CreateLayout(0, 250, 380, 130));  // above the invitations
    panel_.Add(XUI::CreateImageViewScale9(190, 110, 380, 31, ResPath::GetCommonPanel2("ty_di_txt3")));
    panel_.Add(
        XUI::CreateText(190, 110, 380, 26, HA_CENTER, L("Dungeon.Mine"), 20, COLOR3B::GOLD, VA_CENTER));
    Node icon = panel_.Add(XUI::CreateImageView(190, 50, ResPath::GetMining("z_icon_wk1")));
    icon.AddClickEventListener(Tie([this] { Begin(); }));
    panel_.Add(XUI::CreateImageView(190, 20, ResPath::GetMining("z_icon_wk2_wz")));
  }

  void AskToLeave() {
    ShowCommon(alert_, L("Dungeon.MineIsEmpty"), [this] { FubenMulti::SendExitReq(GetFubenId()); });
  }
  // Without a vein, offers a better pick.
  void Begin() {
    // The order counts: `offers_` is set last, once there is neither a vein nor an open window.
    // While it is set, further calls return here, so just one offer waits at a time. The callback
    // tries Mine again, since a vein may have come into view meanwhile.
    if (Mine() || IsOpenByDef("MiningUpView") || std::exchange(offers_, true)) return;
    WhenFree(*this, [this] {
      offers_ = false;
      if (!Mine()) OpenViewByDef("MiningUpView");
    });
  }
  // Takes the first vein of the list. `seeks_` is cleared only when there is one, so OnUpdate
  // keeps trying while the list is empty.
  bool Mine() {
    const std::vector<Gather*> mines = Scene::Instance->GetGatherList();
    if (mines.empty()) return false;
    seeks_ = false;
    Fire(ObjectEventType::BE_SELECT, mines.front(), "scene");
    return true;
  }
  void OnUpdate() override {
    if (seeks_) Mine();
    // Hidden while the role digs or is on its way, when a press would be of no use.
    panel_.SetVisible(MiningCC::Instance->left > 0 && !is_mining_ && !Guaji::IsOnWay());
  }
  bool seeks_ = false, offers_ = false, is_mining_ = false;
  Node panel_;
  Own<Alert> alert_;
};
static const SceneRules<MiningFBLogic> rules{{FubenID::MINING}};
