// Commands that can be typed anywhere, after a pause.
#include "core/platform_adapter.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/io/platform_binder.h"
#include "game/chat/api.h"
#include "game/clientcmd/api.h"
#include "game/clientcmd/reload_script_manager.h"
#include "ui/notice/sys_msg_ctrl.h"

namespace {

// The table below is built during static initialisation, so its commands look up the manager when
// they run and not before.
ReloadScriptManager& Tool() { return *ReloadScriptManager::Instance; }

std::string CallPlatform(const char* name, const std::string& argument = "") {
  return Engine::Get<PlatformBinder>().JsonCall(name, argument);
}

// The program's path comes from the settings. If it is empty, a notice names the missing key and
// nothing is started.
void StartEditor(const char* setting) {
  const std::string program = SETTINGS[setting].Str();
  if (program.empty())
    return SysMsgCtrl::Instance->ErrorRemind(std::string("settings.tbl 未设置 ") + setting, true);
  CallPlatform("call_open_program", program);
}

// Asks the server for a strong attribute of the role's profession.
void AddPower() {
  const int prof = RoleData::Instance->GetRoleBaseProf();
  // The number grows by 2 with each profession: 1 gives 14, 2 gives 16, 3 gives 18. The line goes
  // out as a private chat message, and the notice shows what was sent.
  const std::string line = "@intpro " + std::to_string(14 + 2 * (prof - 1)) + " 22222222222";
  Chat::SendChatMsg(CHANNEL_TYPE::PRIVATE, line, {});
  SysMsgCtrl::Instance->ErrorRemind(line, true);
}

// OnKey compares these words with the typed keys after each release and takes the first that fits.
// A new word must therefore not be the beginning of another: "re" would run before "res" could be
// finished. While the command line is shown, words of letters don't run, so "gm" can open it but
// not close it, whereas "`" does both.
const DevWords key_words{
    DevWords::Keys,
    {{"Alt+R", "texts, tables and layouts are read anew", [] { Tool().DoReloadScript(); }},
     {"Alt+G", "nothing", [] {}},
     {"Alt+WW", "nothing", [] {}},
     {"Ctrl+V", "into the command line",
      [] {
        // Words with Ctrl also run while the command line is shown, which lets this one work
        // there. Elsewhere the clipboard isn't even asked for.
        if (Tool().IsTyping()) Tool().command_line->Paste(CallPlatform("call_get_clipboard"));
      }},
     {"Delete", "hides or shows the selected widget", [] { Tool().design->SetNodeVisible(); }},
     {"gm", "the command line", [] { Tool().command_line->Switch(); }},
     {"`", "the command line", [] { Tool().command_line->Switch(); }},
     {"exit", "ends the game", &EndGame},
     {"cav", "closes all windows", [] { ViewManager::Instance->CloseAllView(); }},
     {"parse", "nothing", [] {}},
     {"r1", "counts items", [] { Tool().ParseItemByitemIdFile(); }},
     {"r2", "counts bosses", [] { Tool().ParseBossByBossNameFile(); }},
     {"lgn", "starts the client again", &ReStart},
     {"res", "the folder of downloaded files",
      [] { CallPlatform("call_open_folder", UtilEx::getDataPath() + "main/"); }},
     {"uir", "the folder of layouts",
      [] { CallPlatform("call_open_folder", GetInnerPathRoot({}) + "scripts/gameui/config/"); }},
     {"vs", "the editor for code", [] { StartEditor("code_editor_path"); }},
     {"st", "the editor for texts", [] { StartEditor("text_editor_path"); }},
     {"dsn", "widgets can be selected and moved", [] { Tool().design->ChangeDesignState(); }},
     {"ap", "a point with its place", [] { Tool().design->AddPoint(); }},
     {"cap", "removes the points", [] { Tool().design->ClearAllPoint(); }},
     {"ar", "a rectangle between the first two points", [] { Tool().design->AddRect(); }},
     {"car", "removes the rectangles", [] { Tool().design->ClearAllRect(); }},
     {"qv", "opens the windows that were kept", [] { Tool().design->OpenQuickView(); }},
     {"qs", "keeps which windows are open", [] { Tool().design->SetViewMarkData(); }},
     {"cmd", "nothing", [] {}},
     {"gjl", "asks the server for strength", &AddPower},
     {"ts", "debug mode", [] { Tool().EnterDebug(); }}}};

}  // namespace
