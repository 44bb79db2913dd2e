// Commands of the console.
#include <malloc.h>

#include "core/agent_adapter.h"
#include "core/game_math.h"
#include "core/platform_adapter.h"
#include "engine/app/app.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/render/pictures.h"
#include "engine/scene/game_scene.h"
#include "engine/widgets/particles.h"
#include "game/chat/api.h"
#include "game/clientcmd/api.h"
#include "game/clientcmd/client_cmd_ctrl.h"
#include "game/login/api.h"
#include "game/scene/scene.h"
#include "net/game_net.h"
#include "ui/api.h"

namespace {

using Arguments = DevWords::Arguments;

// Counts the node itself and all below it: a node with two childless children gives 3.
int CountNodes(const XNode& node) {
  int count = 1;
  for (const auto& child : node.getChildren()) count += CountNodes(*child);
  return count;
}
void PrintNodes() { Print("all_node_count:", CountNodes(Engine::Get<GameScene>())); }
void PrintObjects() { Print("all_ref_count:", Object::LiveCount()); }

// Bytes that malloc has handed out and not got back, in KB. Memory that is free but still held by
// the allocator isn't included.
double GetHeap() { return double(mallinfo2().uordblks) / 1024; }
void PrintHeap() { Print("mod gc count=", GetHeap(), "KB"); }

// Compares the whole text, so "gc count" works while "gc count now" does nothing.
void OnModGC(const Arguments& a) {
  if (a.text == "count") PrintHeap();
  // The number is what malloc_trim may leave free at the top of the heap: 1 MiB for "step",
  // nothing for "collect".
  if (a.text == "collect" || a.text == "step") malloc_trim(a.text == "step" ? 1 << 20 : 0);
  if (a.text == "on" || a.text == "off")
    ClientCmdCtrl::Instance->Repeat(
        "gc", a.text == "on",
        [last = 0.]() mutable {
          const double now = GetHeap();
          PrintHeap();
          // Marks each drop between two reports: 900 KB followed by 700 KB prints the line.
          // exchange stores the new value while it returns the old one, and the start at 0 keeps
          // the first report unmarked.
          if (now < std::exchange(last, now)) Print("============");
        },
        0.1);
}

void OnMemoryCmd(const Arguments& a) {
  auto& ctrl = *ClientCmdCtrl::Instance;
  // A second "on" keeps the display that is already there. Assigning null gives up the owned
  // object and so hides it.
  if (a.text == "on" && !ctrl.memory_info) ctrl.memory_info = ctrl.New<MemoryInfo>();
  if (a.text == "off") ctrl.memory_info = nullptr;
  if (a.text == "cls") ctrl.ClearMemory();
  // The steps below belong to "log" alone.
  if (a.text != "log") return;
  malloc_trim(0);
  PrintHeap();
  PrintNodes();
  PrintObjects();
  Print("texture mem:", Engine::Get<Pictures>().GetBytes() / 1024, "KB");
}

void OnAddChat(const Arguments& a) {
  if (a.text != "on" && a.text != "off") return;
  // "chat" names a timer of its own, so this and the reports of "gc" start and stop independently.
  ClientCmdCtrl::Instance->Repeat(
      "chat", a.text == "on",
      [] {
        Chat::AddSystemMsg(
            std::string("我是一条系统消息:  以下是凑字数的---------------------------------------！") +
            (GameMath::Rand(0, 1) ? "  再凑一段-----------------------------------------！" : ""));
      },
      0.1);
}

void OnVersion() {
  std::string text = Format("Version:%d\t-\tOrVersion:%d\t-\tSPID:%s  -  AC:%s  CT:%s-%s",
                            {Version, GLOBAL_CONFIG["package_info"]["version"].Int(), SPID,
                             LoginApi::GetState().account_name, CHARGE_SHOW_TYPE, CHARGE_DIFFERENT_TYPE});
  RuleDescTipApi::Show(text + "\n\ninit_php : " + GLOBAL_CONFIG["local_config"]["init_url"].Str() + "\n");
  // Showing the version also switches this global on, and the command doesn't switch it back.
  ALERT_ERROR = true;
}

void OnToVersion(const Arguments& a) {
  // Stored before the restart, so that the next start can find it. The text is taken as it is,
  // even if empty.
  SetCache("TARGET_VERSION", a.text);
  if (AgentAdapter::Instance) AgentAdapter::Instance->OnClickRestartGame();
  ReStart();
}

// Gives two kinds of failure: "c" aborts the process at once, with no exception to catch, and
// anything else throws a ScriptError as a failing command would.
void OnErrorTest(const Arguments& a) {
  if (a.text == "c" || a.text == "C") std::abort();
  throw ScriptError("error test");
}

// Removes all downloaded files and settings for the next start.
void OnGuide() {
  // The paths are relative to the data folder. The command doesn't restart the client.
  for (const char* what : {"main/", "temp/", "config.txt"}) UtilEx::removeFile(UtilEx::getDataPath() + what);
}

void OnRoleCount() {
  // Counts all roles in the list, and separately those whose model is visible.
  const auto roles = Scene::Instance->GetRoleList();
  const auto shown =
      std::ranges::count_if(roles, [](const Role* role) { return role->GetModel()->IsVisible(); });
  Print("========role total_count:", roles.size(), "show_count:", shown);
}

void OnHelp() {
  // Buttons are left out, since the window shows them itself.
  for (auto table : {DevWords::Console, DevWords::At, DevWords::Keys})
    for (const auto& word : DevWords::All(table)) Log(std::string(word.word) + "  __" + word.help);
}

void ShowParticleEffect(const Arguments& a) {
  constexpr double kLongest = 5;  // until its last flower has fallen
  Log("ShowParticleEffect------", a.text);
  const std::string effect = a.text == "test" ? "Effect_Test" : a.text;
  // The name becomes part of a path, so just these three are accepted; "test" is short for the
  // first.
  if (effect != "Effect_Test" && effect != "Effect_Red_Flower" && effect != "Effect_Blue_Flower") return;
  const auto flowers = XParticles::create("res/ps/" + effect + ".plist");
  // Without a particle system, as when its file can't be loaded, there is nothing to show or to
  // remove.
  if (!flowers) return;
  RenderUnit::Instance->GetUiNode()->addChild(flowers, COMMON_CONSTS::ZORDER_MAX);
  flowers->setPosition(GlobalData::screen_w / 2, GlobalData::screen_h / 2);
  // The delayed call holds its own Node, because the local pointer is gone by the time it runs.
  RenderUnit::Instance->AddDelayTimer([node = Node(flowers.get())] { node.Remove(); }, kLongest);
}

// Words of the console, without "/cmd " or "cmd ". Most calls look at the whole text behind the
// word, "camera" and "fps" at its first word. "exec" puts the "@" in front itself and ignores the
// result, so a line that the client doesn't know isn't sent on to the chat, unlike one from the
// command line.
const DevWords console_words{
    DevWords::Console,
    {{"help", "all words, in the log", &OnHelp},
     {"open", "open cmd view", [] { Feature::OpenViewByDef("ClientCmd"); }},
     {"disconnect", "disconnect game server", [] { GameNet::Instance->DisconnectGameServer(); }},
     {"/gm", "gm command format \"/gm [type:text]\"",
      [](const Arguments& a) { Chat::SendChatMsg(CHANNEL_TYPE::WORLD, a.text, {}); }},
     {"nodecount", "show all node count", &PrintNodes},
     {"refcount", "show reference count", &PrintObjects},
     {"acce", "Accelerometer [on/off]",
      [](const Arguments& a) { RenderUnit::Instance->SetAccelerometerEnabled(a.text == "on"); }},
     {"gc", "mod gc [count/collect/step]", &OnModGC},
     {"wifi", "wifi state", [] { Log("wifi is", PlatformAdapter::GetNetState() >= 2 ? "open" : "close"); }},
     {"mem", "memory [on/off/cls/clsf]", &OnMemoryCmd},
     {"stop", "stop game", &EndGame},
     {"rolecount", "print role count", &OnRoleCount},
     {"addchat", "add chat msg [count]", &OnAddChat},
     {"camera", "camera",
      [](const Arguments& a) {
        constexpr double kLeast = 0.2, kMost = 10;  // beyond, a map is a dot or a tile fills the screen
        const double scale = a.Num(1, 1, kMost);
        Log("Camera-scale：", scale);
        // Positive scales end up in 0.2..10: 0.05 becomes 0.2 and 50 becomes 10. Zero and negative
        // numbers aren't raised to the least value but passed on, and without a number the scale
        // is 1.
        Scene::Instance->SetSceneCameraScaleTo(float(scale > 0 ? std::max(scale, kLeast) : scale));
      }},
     {"effect", "flower", &ShowParticleEffect},
     {"error", "error test", &OnErrorTest},
     {"guide", "guide test", &OnGuide},
     {"exec", "execute lus",
      [](const Arguments& a) { ReloadScriptManager::Instance->CheckIsClientGM("@" + a.text); }},
     {"version", "show version", &OnVersion},
     {"toversion", "to version", &OnToVersion},
     {"texture", "pictures in memory", [] { Log(Engine::Get<Pictures>().Describe()); }},
     {"fps", "frames a second [on/off]",
      [](const Arguments& a) { Engine::Get<App>().ShowStatistics(a.Text(1) == "on"); }},
     // Accepted, but without effect.
     {"zoome", "zoome", [] {}},
     {"funopen", "force funopen", [] {}},
     {"funclose", "force funclose", [] {}},
     {"actedit", "actedit", [] {}},
     {"fly", "fly", [] {}},
     {"test", "test", [] {}}}};

}  // namespace
