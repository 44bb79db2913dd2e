/*
 * Turns the release of the back key into a question or an exit, and frees unused resources when
 * the app enters the background or when a timer finds the pictures at or above a limit taken from
 * the device's memory. Other features reach the controller through the ports provided below.
 * Console lines go on to DevWords, but just on the dev channel. MemoryInfo, which the controller
 * owns while it is shown, reads the same byte counts and the same limit.
 */
#include "game/clientcmd/client_cmd_ctrl.h"

#include "core/agent_adapter.h"
#include "core/platform_adapter.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"
#include "engine/render/resource_mgr.h"
#include "engine/scene/input.h"
#include "game/clientcmd/api.h"

MODULE(ClientCmdCtrl);

void ClientCmdCtrl::Init() {
  BaseController::Init();
  GameCondMgr::Instance->ResgisterCheckFunc("Developer", Tie([this](const Value&) { return is_dev; }));
  // Exists on the dev channel alone, so code that also runs elsewhere must expect
  // ReloadScriptManager::Instance to be null.
  if (is_dev) reload_script_manager_ = New<ReloadScriptManager>();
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

void ClientCmdCtrl::ClearMemory() { Engine::Get<ResourceMgr>().releaseUnused(); }

double ClientCmdCtrl::GetMostTextures() {
  constexpr double kMiB = 1 << 20;
  const double device = double(PlatformAdapter::GetDeviceMemSize()) / kMiB;  // 0: unknown
  // The result is in bytes: a device with 512 MiB gets 150 MiB, one with 1024 MiB gets 420 MiB,
  // and an unknown size gets 400 MiB.
  return kMiB * (device <= 0 ? 400 : device <= 512 ? 150 : device <= 768 ? 280 : 420);
}

bool ClientCmdCtrl::Cmd(const std::string& line) {
  // Drops one blank at the end, if there is one: ends_with counts as 1 or 0. An empty line stays
  // empty.
  return is_dev && DevWords::Run(DevWords::Console, line.substr(0, line.size() - line.ends_with(' ')));
}

void ClientCmdCtrl::Repeat(const std::string& what, bool on, std::function<void()> call, double interval) {
  // A new name starts with 0, which means no timer. Starting what already runs keeps the old call
  // and interval.
  int& timer = repeated_[what];
  if (on && !timer) timer = AddRunQuest(std::move(call), interval);
  if (!on) CancelQuest(timer);
}

void ClientCmdCtrl::GoBack() {
  // Phones show the platform's own dialog. Elsewhere the game asks, except during a reconnect,
  // when it leaves at once.
  if (IS_IOS_OR_ANDROID) return PlatformAdapter::OpenExitDialog();
  if (GetCache("IS_RECONNECT_ING") == "true") return Leave();
  ShowCommon(end_game_alert_, "确定要退出游戏吗？", [] { Leave(); });
  // Above the loading screen, too.
  Node(end_game_alert_->GetRealRootNode()).SetLocalZOrder(COMMON_CONSTS::ZORDER_ERROR);
}

void ClientCmdCtrl::Leave() {
  // Reported first, because EndGame ends the game.
  if (AgentAdapter::Instance) AgentAdapter::Instance->ReportExit();
  EndGame();
}

PROVIDE(ClientCmdApi::is_dev, ClientCmdCtrl::is_dev);
PROVIDE(ClientCmdApi::Cmd, ClientCmdCtrl::Cmd);
PROVIDE(ClientCmdApi::ClearMemory, ClientCmdCtrl::ClearMemory);
PROVIDE(ClientCmdApi::mem_clear_value, ClientCmdCtrl::mem_clear_value);

// --- MemoryInfo ---

void MemoryInfo::Init() {
  Feature::Init();
  auto layout = XUI::CreateLayout(120, GlobalData::screen_h - 60, 220, 90);
  layout->setBackGroundColor({0, 0, 0});
  layout->setBackGroundColorOpacity(150);
  text_ = Node(layout).Add(XUI::CreateText(110, 45, 200, 80, HA_LEFT, "", 18));
  layout_ = RenderUnit::Instance->AddUi(layout, COMMON_CONSTS::ZORDER_ERROR);
  AddRunQuest(ON(Refresh), 1);
  // Fills the text now instead of leaving it empty until the timer first fires.
  Refresh();
}

void MemoryInfo::Delete() {
  // The layout hangs in RenderUnit's tree, not below this object, so it has to be removed by hand.
  layout_.Remove();
  Feature::Delete();
}

void MemoryInfo::Refresh() {
  const auto mib = [](double bytes) { return int64_t(bytes / (1 << 20)); };
  text_.SetText(Format(
      "NOW: %d M\nTOTAL: %d M\nLACK: %d M",
      {mib(double(Engine::Get<Pictures>().GetBytes())), mib(double(PlatformAdapter::GetDeviceMemSize())),
       mib(ClientCmdCtrl::Instance->mem_clear_value)}));
}
