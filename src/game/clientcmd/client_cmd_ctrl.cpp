// What every client needs beside the game: the way back and out, and an eye on the memory of pictures.
#include "core/agent_adapter.h"
#include "core/platform_adapter.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"
#include "engine/render/resource_mgr.h"
#include "engine/scene/input.h"
#include "game/clientcmd/api.h"
#include "ui/render_unit.h"

class ClientCmdCtrl : public BaseController {
  SINGLETON(ClientCmdCtrl)

  void Init() override {
    BaseController::Init();
    Bind(LayerEventType::KEYBOARD_RELEASED, [this](int code, KeyEventType kind) {
      if (code == kBackKey && kind == KeyEventType::Released) GoBack();
    });
    Bind(AppEventType::ENTER_BACKGROUND, ON(ClearMemory));
    AddRunQuest(
        [this] {
          if (double(Engine::Get<Pictures>().GetBytes()) >= mem_clear_value) ClearMemory();
        },
        3);
  }

  void ClearMemory() { Engine::Get<ResourceMgr>().releaseUnused(); }

  const double mem_clear_value = [] {
    constexpr double kMiB = 1 << 20;
    const double device = double(PlatformAdapter::GetDeviceMemSize()) / kMiB;  // 0: it doesn't say
    return kMiB * (device <= 0 ? 400 : device <= 512 ? 150 : device <= 768 ? 280 : 420);
  }();

 private:
  void GoBack() {
    if (GetCache("IS_RECONNECT_ING") == "true") return Leave();
    if (BaseView::CloseTop()) return;
    if (IS_IOS_OR_ANDROID) return PlatformAdapter::OpenExitDialog();
    ShowCommon(end_game_alert, "确定要退出游戏吗？", [] { Leave(); });
  }
  static void Leave() {
    if (AgentAdapter::Instance) AgentAdapter::Instance->ReportExit();
    EndGame();
  }
  Own<Alert> end_game_alert;
};

PROVIDE(ClientCmdApi::ClearMemory, ClientCmdCtrl::ClearMemory);
PROVIDE(ClientCmdApi::mem_clear_value, ClientCmdCtrl::mem_clear_value);
