/*
 * Turns key events into words, runs the developers' commands that they spell, and hands keys to
 * the command line while that is shown. OnKeypad keeps two lists, the keys held now and those
 * typed since the last pause or command; at each release OnKey compares the second with the table
 * of words. Init makes the command line before it binds the keys, because handling a key asks
 * whether the line is shown. Debug mode changes the chat and the rich text outside this object, so
 * Delete takes that back.
 */
#include "game/clientcmd/reload_script_manager.h"

#include "core/reload.h"
#include "engine/app/app.h"
#include "engine/engine.h"
#include "engine/io/platform_binder.h"
#include "engine/text/utf8.h"
#include "game/clientcmd/api.h"
#include "game/guaji/api.h"
#include "ui/chat/chat_data.h"
#include "ui/notice/sys_msg_ctrl.h"
#include "ui/rich_text/mark.h"

void ReloadScriptManager::Init() {
  Feature::Init();
  Engine::Get<App>().ShowStatistics(!IS_PC_CLIENT);
  command_line = New<CommandLine>();
  design = New<LayoutDesign>();
  // Despite its name, this event also reports presses; `kind` tells them apart.
  Bind(LayerEventType::KEYBOARD_RELEASED, ON(OnKeypad));
}

void ReloadScriptManager::Delete() {
  ChatData::keeps_marks = false;
  RichTextUtil::parse_func_list.erase("p");
  Feature::Delete();
}

// --- commands ---

// A line with "cmd" in it is for the console, from its first blank on.
bool ReloadScriptManager::CheckIsClientGM(const std::string& line) {
  // "cmd openday 7" hands "openday 7" to the console. If the console doesn't take it, the whole
  // line is still tried among the other commands.
  const size_t blank = line.find(' ');
  if (utf8FontCount(line) >= 4 && line.find("cmd") != line.npos && blank != line.npos &&
      ClientCmdApi::Cmd(line.substr(blank + 1)))
    return true;
  return DevWords::Run(DevWords::At, line);
}

void ReloadScriptManager::OnKeypad(int key, KeyEventType kind) {
  constexpr double kPause = 0.5;  // seconds, after which a new word begins
  if (key == DevKey::RightAlt) key = DevKey::Alt;
  if (key == DevKey::RightCtrl) key = DevKey::Ctrl;
  // Has to be worked out before the time and the held keys change. A pause counts only if no key
  // was held, so Alt may be held for long before R completes Alt+R.
  const bool is_word_over = cache_key_list_.empty() && NOW_TIME > typed_at_ + kPause;
  typed_at_ = NOW_TIME;
  // Also done for a press, so that a key which repeats while held is listed once.
  std::erase(cache_key_list_, key);
  if (kind == KeyEventType::Released) {
    if (!OnKey()) return;
    typed_.clear();
    // Modifiers that are still held begin the next word: with Ctrl kept down, each further V
    // pastes again.
    for (int modifier : {DevKey::Ctrl, DevKey::Alt})
      if (IsHodeOnKey(modifier)) typed_.push_back(modifier);
    return;
  }
  // Read before the key is added, so the press of Ctrl itself counts as one without Ctrl. In the
  // command line it thereby clears the word and begins a new one.
  const bool with_ctrl = IsHodeOnKey(DevKey::Ctrl);
  // In the command line, keys don't combine to other commands.
  if (is_word_over || (IsTyping() && !with_ctrl)) typed_.clear();
  cache_key_list_.push_back(key);
  typed_.push_back(key);
  if (IsTyping() && !with_ctrl) command_line->DoGmKey(key);
}

// "Alt+R" or "exit" as the keys that are pressed for it.
static std::vector<int> GetKeys(std::string_view word) {
  if (word == "Delete") return {DevKey::Delete};
  std::vector<int> keys;
  for (const auto& [name, key] : {std::pair{"Alt+", DevKey::Alt}, {"Ctrl+", DevKey::Ctrl}})
    if (word.starts_with(name)) {
      keys.push_back(key);
      word.remove_prefix(std::string_view(name).size());
    }
  // Letters arrive as upper-case codes: "Alt+WW" becomes Alt, W, W.
  for (char letter : word) keys.push_back(std::toupper(uint8_t(letter)));
  return keys;
}

// Runs the command with which the typed keys begin. True: these can be forgotten.
bool ReloadScriptManager::OnKey() {
  if (IS_PC_CLIENT || typed_.empty()) return false;
  for (const DevWords::Word& word : DevWords::All(DevWords::Keys)) {
    const std::vector<int> keys = GetKeys(word.word);
    // The typed keys must begin with the word, so "xexit" doesn't run "exit" until a pause has
    // cleared the x.
    if (typed_.size() < keys.size() || !std::equal(keys.begin(), keys.end(), typed_.begin())) continue;
    const bool is_for_line = typed_[0] == DevKey::Ctrl || typed_[0] == DevKey::Grave;
    return (!IsTyping() || is_for_line) && (DevWords::Run(DevWords::Keys, word.word), true);
  }
  // A combination with Ctrl that fits no word is dropped when Ctrl is released. Otherwise it would
  // stand before the next word and spoil it.
  return typed_[0] == DevKey::Ctrl && !IsHodeOnKey(DevKey::Ctrl);
}

// --- tools ---

// Closed windows are made anew, as a window reads its layout when it is made.
void ReloadScriptManager::DoReloadScript() {
  ReloadTables();
  ViewManager::Instance->CheckAllRequireList();
  SysMsgCtrl::Instance->ErrorRemind("刷新客户端脚本成功", true);
}

// The mark {p;GLOBAL_CONFIG.param_list} in a text logs that value.
static void ParsePirnt(const Mark& m) {
  const std::vector<std::string> steps = Split(m[2].Str(), ".");
  const std::map<std::string, Value> globals{{"GLOBAL_CONFIG", GLOBAL_CONFIG},
                                             {"SPID", SPID},
                                             {"OR_SPID", OR_SPID},
                                             {"Version", Version},
                                             {"NOW_TIME", NOW_TIME},
                                             {"IS_ON_CROSSSERVER", IS_ON_CROSSSERVER}};
  const auto found = steps.empty() ? globals.end() : globals.find(steps[0]);
  Value value = found != globals.end() ? found->second : steps.empty() ? Value() : GlobalTable(steps[0]);
  // Judged by the first step alone. If a later step is missing, the name is still printed, with an
  // empty value.
  const bool is_name = !value.IsNil();
  for (size_t i = 1; i < steps.size(); ++i) {
    const Value index = Value(steps[i]).Int();
    // "3" stays the same when turned into a number and back, so it is used as a number.
    // "param_list" doesn't, and is used as a string.
    value = index.Str() == steps[i] ? value[index] : value[steps[i]];
  }
  if (is_name)
    Print(m[2].Str() + " = ", value);
  else
    Log("输出参数错误或不存在", m[2]);
}

void ReloadScriptManager::EnterDebug() {
  const bool is_first = !std::exchange(ts_, true);
  RichTextUtil::parse_func_list["p"] = {&ParsePirnt, 2};
  ChatData::keeps_marks = true;
  SysMsgCtrl::Instance->ErrorRemind(is_first ? "成功进入调试模式" : "已经进入调试模式", true);
}

void ReloadScriptManager::AutoKillBoss(bool on, int kind) {
  auto_kill_boss = on;
  kill_boss_type = on ? kind : 0;
  Guaji::SetGuajiType(on ? GuajiType::Auto : GuajiType::None);
}

PROVIDE(ClientCmdApi::IsTyping, ReloadScriptManager::IsTyping);
