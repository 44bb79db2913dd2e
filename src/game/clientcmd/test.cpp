/*
 * Plays the developer tools the way a keyboard would and looks at what they leave behind: notices,
 * files, messages sent and the state of the game. Most tests fire key events or call the manager
 * in a Game made of a few modules, and time passes only where a test advances it, which decides
 * whether keys form one word. The channel must be set before the modules start, since it settles
 * whether the commands exist. The last two tests run a whole client, one through several starts
 * and one with key codes from SDL.
 */
#include <filesystem>
#include <fstream>

#include "boot/modules.h"
#include "core/platform_adapter.h"
#include "engine/app/app.h"
#include "engine/io/files.h"
#include "engine/scene/input.h"
#include "game/clientcmd/api.h"
#include "game/clientcmd/reload_script_manager.h"
#include "game/scene/api.h"
#include "game/scene/map/map_loading.h"
#include "tests/boot/played_client.h"
#include "tests/engine/fake_binder.h"
#include "tests/game.h"
#include "ui/notice/sys_msg_ctrl.h"
#include "ui/render_unit.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/view_manager.h"

namespace {

TEST(ClientCmd, EscapeAsksWhetherToLeaveTheGame) {
  Game g({"ClientCmdCtrl", "SettingCtrl"});
  g.Open("Setting#Assist");
  // The press and the release come through the same event.
  for (KeyEventType kind : {KeyEventType::Pressed, KeyEventType::Released})
    Object::Fire(LayerEventType::KEYBOARD_RELEASED, kBackKey, kind);
  g.Advance(0.5);
  EXPECT_EQ(g.Dialog().Text(), "确定要退出游戏吗？");
  // The question appears, while the window that was open stays.
  EXPECT_TRUE(Feature::IsOpenByDef("Setting"));
}

// --- commands of developers ---

struct Channel {
  explicit Channel(const char* name) { SPID = name; }
};
// Channel is a base and not a member, because bases are built before members: SPID is set by the
// time `g` starts its modules.
struct DevTest : testing::Test, Channel {
  explicit DevTest(const char* channel = "dev") : Channel(channel) {}
  Game g{{"ClientCmdCtrl", "ChatCtrl", "MainuiCtrl", "AvatarManager"}};

  void Key(int code, KeyEventType kind) { Object::Fire(LayerEventType::KEYBOARD_RELEASED, code, kind); }
  void Press(int code) {
    for (KeyEventType kind : {KeyEventType::Pressed, KeyEventType::Released}) Key(code, kind);
  }
  void Type(std::string_view keys) {
    // Letters become upper-case key codes. No time passes between them, so a string typed here is
    // one word.
    for (char key : keys) Press(std::toupper(key));
  }
  // Ending the game only sets what comes next, so a test can check it and go on.
  static bool HasEnded() { return Engine::Get<App>().GetNext() == App::Next::End; }
};
struct PlayerTest : DevTest {
  PlayerTest() : DevTest("velmo") {}
};

// On an ordinary channel neither words, nor the key of the command line, nor console commands, nor
// the developers' windows do anything.
TEST_F(PlayerTest, PlayersCantUseCommandsOfDevelopers) {
  Type("exit");
  Press('`');
  EXPECT_FALSE(HasEnded());
  EXPECT_FALSE(ClientCmdApi::IsTyping());
  EXPECT_FALSE(ClientCmdApi::Cmd("stop"));
  for (const char* window : {"ClientCmd", "AllView"}) EXPECT_FALSE(Feature::OpenViewByDef(window)) << window;
}

TEST_F(DevTest, CommandsNeedAPauseAndAClosedCommandLine) {
  // The x in front spoils the word, and one second is more than the pause that starts a new one.
  Type("xexit");
  EXPECT_FALSE(HasEnded());
  g.Advance(1);
  Type("gm");
  ASSERT_TRUE(ClientCmdApi::IsTyping());
  // These letters go into the command line, and so do those typed after the next pause. Once "`"
  // has closed the line, the same word ends the game.
  Type("exit");
  g.Advance(1);
  Type("exit");
  EXPECT_FALSE(HasEnded());
  Press('`');
  EXPECT_FALSE(ClientCmdApi::IsTyping());
  g.Advance(1);
  Type("exit");
  EXPECT_TRUE(HasEnded());
}

TEST_F(DevTest, TheCommandLineRunsTypedAndPastedText) {
  // The fake platform answers with this text when Ctrl+V asks for the clipboard.
  FakeBinder::Provide().answers["call_get_clipboard"] = "day 7\n";
  Type("`");
  // Backspace takes the x away, so "op" and "en" make "open", and the pasted text completes
  // "openday 7".
  Type("opx");
  Press(DevKey::Backspace);
  Type("en");
  Key(DevKey::Ctrl, KeyEventType::Pressed);
  Press('V');
  Key(DevKey::Ctrl, KeyEventType::Released);
  Press(DevKey::Enter);
  EXPECT_EQ(OtherData::Instance->GetOpenServerDays(), 7);
  Type("combine 3");
  Press(DevKey::Enter);
  // Two steps up pass "combine 3" and bring back the line before it, whose 7 is then replaced by a
  // 9.
  Press(DevKey::Up);
  Press(DevKey::Up);
  Press(DevKey::Left);
  Press(DevKey::Backspace);
  Type("9");
  Press(DevKey::Enter);
  EXPECT_EQ(OtherData::Instance->GetOpenServerDays(), 9);
  // A line that the console doesn't know goes to the server as a chat message, with "@" put before
  // it.
  Type("nobody knows");
  Press(DevKey::Enter);
  EXPECT_TRUE(g.Sent(ProtocolIDConst::Chat, 1).Bytes().find("@nobody knows") != std::string::npos);
}

TEST_F(DevTest, ReportsCountTheEntriesOfAList) {
  auto& tool = *ReloadScriptManager::Instance;
  const std::string folder = UtilEx::getDataPath();
  UtilEx::writeText(folder + "mz12_kill_boss.tbl", "甲\n乙\n甲\n");
  tool.ParseBossByBossNameFile();
  EXPECT_EQ(UtilEx::readText(folder + "mz12_boss_statistics.tbl"),
            "\n\t共解析3个BOSS，有0个错误\n\n\t乙：1\n\t甲：2\n");
  // Item 276 counts twice under 0 and 0, while "x" and 999999 are the two errors. The line break
  // at the end adds no entry.
  UtilEx::writeText(folder + "mz12_guaji_items.tbl", "276\n276\nx\n999999\n");
  tool.ParseItemByitemIdFile();
  // Longer than the 5 seconds that the report waits.
  g.Advance(6);
  EXPECT_EQ(UtilEx::readText(folder + "mz12_items_statistics.tbl"),
            "\n\t共解析4件装备，有2个错误\n\n\t0转0级装备：2件\n");
}

TEST(ClientCmd, TheListOfWindowsShowsUnmetConditions) {
  // Set before `g` is built, as the modules depend on the channel.
  SPID = "dev";
  Game g({"ClientCmdCtrl", "NobilityCtrl", "AvatarManager"});
  g.Role(OBJ_ATTR::CREATURE_LEVEL, 10);
  g.Advance(1);
  g.Open("AllView");
  std::function<Node(XNode&)> find = [&](XNode& among) -> Node {  // the tab of that name
    auto* words = dynamic_cast<XTextWidget*>(&among);
    // The text itself is only a label, so its parent is what gets pressed.
    if (words && words->isShown() && words->getString() == "未开启") return among.getParent();
    for (const auto& child : among.getChildren())
      if (const Node found = find(*child)) return found;
    return {};
  };
  g.Press(find(*RenderUnit::Instance->GetUiNode()));
  g.Press(g.Row("phList", 1)["btnView"]);
  EXPECT_EQ(g.Notices(), "未满足的的条件 -> RoleLevel");
  g.Press("btnDo");
  EXPECT_EQ(g.Text("richCount"), "排除左边副本框，共0个界面") << "now all are open";
}

TEST_F(DevTest, SavesOpenPages) {
  auto& design = *ReloadScriptManager::Instance->design;
  // Before anything has been saved, this must do no harm.
  design.OpenQuickView();
  // Lets the window open whatever its conditions are.
  GameCondMgr::Instance->IgnoreCond = true;
  g.Open("AllView");
  design.SetViewMarkData();
  // With everything closed, the check at the end shows that the window came back from the saved
  // set.
  ViewManager::Instance->CloseAllView();
  design.OpenQuickView();
  EXPECT_TRUE(Feature::IsOpenByDef("AllView"));
}

// Runs each command without arguments, with nonsense and with huge numbers. Commands that end or restart the
// game only request that.
TEST(ClientCmd, NoCommandBreaksTheGame) {
  namespace fs = std::filesystem;
  SPID = "dev";
  Game g(AllModules().game);
  g.UseRealm();
  // Many commands work on the role or the scene, so they are tried once a scene has been entered
  // and loaded.
  g.Until([] { return SceneApi::GetSceneId() && !MapLoading::Instance->IsOpen(); });
  // The data path ends with a slash, so parent_path() just drops that: "x/data/" gives
  // "x/data_beside", a neighbour of the data folder. The file in it shows at the end whether a
  // command has reached outside.
  const fs::path beside = fs::path(UtilEx::getDataPath()).parent_path().string() + "_beside";
  fs::create_directories(beside);
  UtilEx::writeText((beside / "kept").string(), "kept");

  const std::string up = "../" + beside.filename().string();
  const std::string all[] = {"",
                             " ",
                             "nonsense {p;GLOBAL_CONFIG} #",
                             "-1 -1 -1 -1 -1 -1",
                             "1 2 3 4 5 6",
                             up,
                             "1e300 -1e300 99999999999999999999 inf nan -inf",
                             beside.string(),
                             "on",
                             "off"};
  for (auto table : {DevWords::Console, DevWords::At, DevWords::Keys, DevWords::Buttons})
    for (const DevWords::Word& word : DevWords::All(table)) {
      const std::string name = word.word;
      // These are left for the end, so that the other commands and the windows below are tried
      // with the connection still there.
      if (name == "disconnect" || name == "@cut" || name == "rs") continue;
      for (const std::string& arguments : all) {
        // A failure then names the command and the arguments that led to it.
        SCOPED_TRACE(name + " " + arguments);
        DevWords::Run(table, name + " " + arguments);
        // Gives timers and frames a chance to run, so that trouble shows up near the command that
        // caused it.
        g.Advance(0.1);
      }
      ViewManager::Instance->CloseAllView();
    }
  // After all those commands, ordinary windows must still open.
  for (const char* window : {"Bag", "Role", "PTZS", "Setting", "Nobility", "Shop"}) {
    EXPECT_TRUE(Feature::OpenViewByDef(window)) << window;
    g.Advance(0.5);
    ViewManager::Instance->CloseAllView();
  }
  for (const char* cut : {"cmd disconnect", "@cut"}) {
    ReloadScriptManager::Instance->CheckIsClientGM(cut);
    g.Advance(1);
  }
  DevWords::Run(DevWords::Keys, "rs");
  g.Advance(1);
  EXPECT_EQ(UtilEx::readText((beside / "kept").string()), "kept");
  EXPECT_TRUE(fs::exists(UtilEx::getDataPath()));
  fs::remove_all(beside);
  for (const auto& window : RenderUnit::Instance->GetUiNode()->getChildren()) window->setVisible(false);
  EXPECT_EQ(g.Faults().find("singleton"), std::string::npos);
}

// The new channel counts from the restart on, also against the start options, until it is undone.
TEST_F(ClientTest, ADeveloperSwitchesToAnotherChannelAndBack) {
  auto wait = [this](auto reached) {
    // Gives up after 1000 frames, so a state that is never reached fails the test and doesn't hang
    // it.
    for (int i = 0; i < 1000 && !reached(); ++i) Frame();
    return reached();
  };
  auto start = [&] {
    // The old client is gone before the next one starts in the same folder. The options name "dev"
    // each time, so another channel can only come from what was saved.
    run.reset();
    run.emplace(folder, Client::Options{.init_url = realm.InitUrl(), .channel = "dev"}, true);
    run->http->pages = realm.web.Pages();
    return Reach("player") && wait([] { return bool(SysMsgCtrl::Instance); });
  };
  realm.Publish();
  ASSERT_TRUE(start());
  EXPECT_EQ(SPID, "dev");
  for (const char* channel : {"", "../x", "a b", "pvv"}) {
    // Checked before each switch, so it shows that the three names before "pvv" were refused and
    // saved nothing.
    EXPECT_FALSE(PlatformAdapter::GetLocalConfig()["channel"]);
    ReloadScriptManager::Instance->SetClientEnvironment(channel);
  }
  ASSERT_TRUE(start());
  EXPECT_EQ(SPID, "pvv");
  // The new channel isn't one for developers, so the manager doesn't exist there.
  EXPECT_FALSE(ReloadScriptManager::Instance);
  // Without the caches, the channel from the start options counts again.
  ForgetCaches();  // as in a new process
  ASSERT_TRUE(start());
  EXPECT_EQ(SPID, "dev");
  ReloadScriptManager::Instance->UndoClientEnvironment();
  EXPECT_FALSE(PlatformAdapter::GetLocalConfig()["channel"]);
  EXPECT_EQ(GLOBAL_CONFIG["local_config"]["init_url"].Str(), realm.InitUrl());
}

TEST_F(PlayedClient, AKeyboardWritesCommands) {
  std::filesystem::create_directories(folder);
  // The channel is read at the start, so the file has to be there before it.
  std::ofstream(folder + "config.txt") << R"({"channel": "dev"})";
  StartOnNet();
  ASSERT_TRUE(IsInScene()) << logged;
  for (char key : std::string("`openday 812")) Key(key);
  // In "openday 812" the cursor goes before the 2 and Backspace removes the 1. Left and Right
  // cancel each other out, and the Enter of the number pad runs "openday 82".
  for (SDL_Keycode key : {SDLK_LEFT, SDLK_BACKSPACE, SDLK_LEFT, SDLK_RIGHT, SDLK_KP_ENTER}) Key(key);
  EXPECT_EQ(OtherData::Instance->GetOpenServerDays(), 82);
  for (char key : std::string("openday 5")) Key(key);
  // Return runs "openday 5". Then two steps up reach "openday 82", one down returns to the 5 and
  // one up to the 82, which the last Return runs again.
  for (SDL_Keycode key : {SDLK_RETURN, SDLK_UP, SDLK_UP, SDLK_DOWN, SDLK_UP, SDLK_RETURN}) Key(key);
  EXPECT_EQ(OtherData::Instance->GetOpenServerDays(), 82);
  Key(SDLK_BACKQUOTE);
  // Longer than the pause, so "exit" begins a new word.
  Wait(1);
  for (char key : std::string("exit")) Key(key);
  EXPECT_EQ(Engine::Get<App>().GetNext(), App::Next::End);
}

}  // namespace
