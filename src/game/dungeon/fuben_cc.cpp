// The dungeon that the role is in: its id, the time left, and the exit.
#include "game/dungeon/api.h"
#include "game/mainui/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "net/dungeon_commands.h"
#include "ui/handlers.h"
#include "ui/view_manager.h"
#include "ui/window/scene_opt_view.h"

// Keeps the dungeon's id and the time left as last reported by the server, and opens the panels
// that belong to it.
class FubenCC : public BaseProtocol {
  SINGLETON(FubenCC)
  int GetFbId() const { return fbId_; }
  // Counted from the last message: 600 seconds received 45 seconds ago give 555. It falls below
  // zero once the time is over, so clamp it before display.
  double GetLeftTime() const { return fbLeftTime_ - (Status::NowTime - fbStartTime_); }  // seconds

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(FubenCmd::kEntered, ON(OnEnterFuben));
    // Entering a scene counts as new even if the id stays the same, so a second visit to one
    // dungeon opens its panels again.
    Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] { is_new_ = true; });
  }

  void OnEnterFuben(int id, int, const std::string&, int64_t seconds) {
    // Stores the new id while comparing the old one. With |= a flag set by the loading of the
    // scene survives an unchanged id.
    is_new_ |= std::exchange(fbId_, id) != id;
    fbLeftTime_ = double(seconds);
    fbStartTime_ = Status::NowTime;
    if (std::exchange(is_new_, false)) OpenPanels();  // otherwise only the time has changed
    Fire(MainUIEventType::UPDATE_LEFT_STATE);
  }
  void OpenPanels() const {
    // Dungeons of quest bosses count as known from the start, so they don't get the plain panel.
    bool is_known = Quest::IsQuestBossFuBen(fbId_);
    std::vector<ViewKey> panels;
    for (const auto& [is_it, view] : FubenPanel::All())
      if (is_it(fbId_)) {
        // An empty view still makes the dungeon known. That is how guild_war below opens nothing,
        // not even the plain panel.
        is_known = true;
        if (!view.empty()) panels.push_back(view);
      }
    if (!is_known) panels.push_back("FBCommonCom");
    if (!panels.empty()) ViewManager::Instance->OpenPanels(panels);
  }

  int fbId_ = 0;
  bool is_new_ = true;  // since the role has entered the scene
  double fbLeftTime_ = 0, fbStartTime_ = 0;
};
PROVIDE(Fuben::GetFbId, FubenCC::GetFbId);
PROVIDE(Fuben::GetLeftTime, FubenCC::GetLeftTime);
static const FubenPanel guild_war{[](int id) { return id == FubenID::GUILD_WAR; }, ""};

class FubenCtrl : public HandlersCtrl<FubenCtrl, FubenCC> {
  SINGLETON(FubenCtrl)
};
MODULE(FubenCtrl);

class FubenMultiCC : public BaseProtocol {
  SINGLETON(FubenMultiCC)
  void SendExitReq(int fuben_id) { SendProto(FubenCmd::kLeave, fuben_id); }
};
PROVIDE(FubenMulti::SendExitReq, FubenMultiCC::SendExitReq);

class FubenMutilCtrl : public HandlersCtrl<FubenMutilCtrl, FubenMultiCC> {
  SINGLETON(FubenMutilCtrl)
};
MODULE(FubenMutilCtrl);

class FubenCommonCom : public SceneOptBaseView {
  void InitSkin() override { config_tab = {{"scene_opt_ui_cfg", 7}}; }
  void OpenCallBack() override { fbId = Fuben::GetFbId(); }
  void FlushPanel() override { fbId = Fuben::GetFbId(); }
  bool GetExitNeedAlert() override { return false; }
  std::string GetTimeStr() override {
    // Stops at zero, as the time left can be negative.
    return TimeUtil::FormatSecond2HMS(std::max(FubenCC::Instance->GetLeftTime(), 0.));
  }
};
VIEW("FBCommonCom", FubenCommonCom);
