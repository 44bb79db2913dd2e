/*
 * Drives the main interface in a simulated game and checks what the player would see. A fixture
 * starts the modules, puts the role into a scene and offers helpers that make windows openable;
 * the tests then feed in server messages, role attributes, events, key presses and touches, let
 * game time advance, and read nodes back by name. Changes mostly reach the widgets with the
 * passing of time, so the length of an Advance is often part of what is tested. Features outside
 * the interface are replaced by stubs, many of which record their calls in locals of the test. One
 * group repeats the layout check for several screen sizes.
 */
#include <set>

#include "core/game_math.h"
#include "core/global_events.h"
#include "core/process.h"
#include "core/require.h"
#include "core/status.h"
#include "engine/app/app.h"
#include "engine/scene/input.h"
#include "engine/scene/on_screen.h"
#include "engine/scene/presses.h"
#include "engine/scene/touch.h"
#include "engine/widgets/button.h"
#include "game/activity/api.h"
#include "game/bag/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/mainui/api.h"
#include "game/pk/api.h"
#include "game/quest/api.h"
#include "game/role/role_data.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/setting/api.h"
#include "game/skill/api.h"
#include "net/entity.h"
#include "net/messages/system_0.h"
#include "net/messages/system_8.h"
#include "tests/game.h"
#include "tests/scene_people.h"
#include "ui/base_view.h"
#include "ui/render_unit.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/remind_manager.h"
#include "ui/view_manager.h"

using enum OBJ_ATTR::Key;

namespace {

// An empty view. Registered under a script path, it can stand behind the key of whatever window a
// test needs, without the real feature being built.
struct AnyWindow : BaseView {};
VIEW("scripts/game/test/any_window", AnyWindow);

// The interface in a scene, ready to be touched. gtest builds a new fixture object for each test,
// so g starts afresh every time.
struct MainUi : testing::Test {
  explicit MainUi(Size frame = {})
      : g({"MainuiCtrl", "AvatarManager", "GameMapHelper", "MapLoading", "GuajiCtrl", "Scene"}, false,
          frame) {
    // Scene 1 with the role at 100,92. Tests that walk, select or place monsters count from this
    // cell.
    g.Recv(ScenePeople::ChangeScene(1, 100, 92));
    Object::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
    g.Advance(0.5);
  }

  Node N(const std::string& name) { return ViewManager::Instance->GetUiNode("MainUi", name); }
  std::string Text(const std::string& name) { return N(name).GetText(); }
  // Taps the first child of an icon, which is its button; the second child is the label. A failed
  // ASSERT leaves only this helper, and the test itself goes on.
  void Press(XNode* icon) {
    ASSERT_TRUE(icon);
    g.Click(icon->getChildren()[0].get());
  }

  void HaveRole() {
    for (auto [key, value] : {std::pair{CREATURE_LEVEL, 45},
                              {CREATURE_HP_L, 18420},
                              {CREATURE_MAX_HP_L, 20000},
                              {CREATURE_MP, 3210},
                              {CREATURE_MAX_MP, 5000},
                              {ACTOR_BATTLE_POWER, 1284560}})
      g.Role(key, value);
  }
  // Makes one window openable. The class has to be known before the refresh is fired, because that
  // event is what makes the icons look again at what can be opened.
  void Have(const std::string& window) {
    Feature::AddRequire("scripts/game/test/any_window", window);
    Object::Fire(OtherEventType::GAME_COND_REFRESH);
    g.Advance(0.3);
  }
  // Fills the interface with the icons of the whole table. Conditions are switched off before the
  // refresh, which would otherwise still judge the icons by them.
  void HaveAll() {
    GameCondMgr::Instance->IgnoreCond = true;
    for (const auto& [window, row] : Cfg("MainuiIcons").Pairs())
      Feature::AddRequire("scripts/game/test/any_window", window.Str());
    Object::Fire(OtherEventType::GAME_COND_REFRESH);
    g.Advance(1);
  }
  // Gives a window a red dot: a check that returns 1 is registered under its key and then run at
  // once. The view's name is derived from the key, as in "Shop" to "ShopView".
  void Remind(const std::string& window) {
    RemindManager& reminds = *RemindManager::Instance;
    reminds.RegistRemind(window, {window + "View"});
    reminds.RegisterCheckRemind(reminds.Tie([](Name) { return 1; }), window);
    reminds.DoRemind(window);
  }

  Game g;
};

// --- buttons ---

TEST_F(MainUi, IconsAreShownWhileTheirWindowCanBeOpened) {
  EXPECT_FALSE(Mainui::GetVisibleIcon("Shop"));  // no class is registered for it
  Have("Shop");
  Press(Mainui::GetVisibleIcon("Shop"));
  EXPECT_TRUE(ViewManager::IsOpen("Shop"));
  Feature::CloseViewByDef("Shop");
  g.Click(Mainui::GetVisibleIcon("Shop")->getChildren()[1].get());  // the label
  EXPECT_TRUE(ViewManager::IsOpen("Shop"));
  // The row has to fit as well as the key: Shop is found in row 2, while row 5 gives null.
  EXPECT_TRUE(Mainui::GetIcon("Shop", 2));
  EXPECT_FALSE(Mainui::GetIcon("Shop", 5));

  // The condition is off before the class is registered, so nothing but the condition keeps the
  // icon hidden.
  g.Cond("CondId286", false);
  Have("GuildWar");
  EXPECT_FALSE(Mainui::GetVisibleIcon("GuildWar"));
  Mainui::SetIconLab("GuildWar", "今晚开战");  // before the icon is shown
  g.Cond("CondId286", true);
  g.Advance(1);
  Node war = Mainui::GetVisibleIcon("GuildWar");
  ASSERT_TRUE(war);
  // The text was set while there was no visible icon, so it must have been kept and applied when
  // the icon appeared.
  EXPECT_EQ(Node(war.As()->getChildren()[1]).GetText(), "今晚开战");

  g.Role(ACTOR_CIRCLE, 4);
  Have("Cross5V5");
  // Open first, then closed: the icon has to vanish again, not just appear.
  for (bool is_open : {true, false}) {
    g.Cond("CondId404", is_open);
    g.Advance(1);
    EXPECT_EQ(Mainui::GetVisibleIcon("Cross5V5") != nullptr, is_open);
  }

  Have("Skill");  // in the function menu, which closes after a tap
  EXPECT_FALSE(Mainui::GetBottomIcon("Skill"));
  g.Click(N("btnMenu"));
  g.Advance(0.5);
  Press(Mainui::GetBottomIcon("Skill"));
  EXPECT_TRUE(ViewManager::IsOpen("Skill"));
  // The callback that the panel puts on its icons closes it, and a closed menu gives null for its
  // icons.
  EXPECT_FALSE(Mainui::GetBottomIcon("Skill"));

  // The event's value tells whether the top icons are shown; false takes them away although their
  // windows can still be opened.
  Object::Fire(OtherEventType::CHANGE_TOP_ICON_STATE, false);
  EXPECT_FALSE(Mainui::GetVisibleIcon("Shop"));
}

TEST_F(MainUi, APressBesideTheMenuOnlyClosesIt) {
  for (const char* window : {"Shop", "Skill"}) Have(window);
  g.Click(N("btnMenu"));
  g.Advance(1);
  ASSERT_TRUE(ViewManager::IsOpen("MainUiBottom"));
  Engine::Get<Presses>().Wait();
  g.Tap(Mainui::GetVisibleIcon("Shop"));
  // The menu is closed by any click. That click is used up by the closing, so the Shop icon under
  // the finger must not open its window as well.
  EXPECT_FALSE(ViewManager::IsOpen("Shop") || ViewManager::IsOpen("MainUiBottom"));
}

using Places = std::map<std::string, Point>;

// The icons of the open submenu by their labels.
Places GetSubmenu() {
  Places places;
  // Hidden icons leave gaps and are skipped. World positions can be compared between two openings
  // even if the panel has grown, because columns are counted from its right edge, which keeps its
  // distance from the side of the screen.
  for (const auto& icon : ViewManager::GetView("MainUiSubIconView")->N("layerIcons").As()->getChildren())
    if (icon->isVisible()) places[Node(icon->getChildren()[1]).GetText()] = icon->convertToWorldSpace({});
  return places;
}

TEST_F(MainUi, AnIconOfTheSubmenuKeepsItsPlace) {
  // Each condition is set by itself, instead of being ignored as in HaveAll, because CondId404 is
  // switched off and on below.
  for (const auto& [cond, row] : Cfg("GameCond").Pairs()) g.Cond(Name(cond.Str()), true);
  for (const auto& [window, row] : Cfg("MainuiIcons").Pairs())
    Feature::AddRequire("scripts/game/test/any_window", window.Str());
  Object::Fire(OtherEventType::GAME_COND_REFRESH);
  g.Advance(1);
  const auto open = [this] {
    g.Click(Mainui::GetMoreIcon("Cross5V5"));
    g.Advance(1);
    return GetSubmenu();
  };
  const Places all = open();
  // With five icons in a column, more than ten means at least three columns, so a shift would show
  // across columns as well as within one.
  EXPECT_GT(all.size(), 10u);
  Places others = all;
  // The label of the Cross5V5 icon, whose condition is about to fail. erase returns the number
  // removed, so the ASSERT also proves that the icon was there.
  ASSERT_TRUE(others.erase("荣耀5v5"));
  g.Cond("CondId404", false);
  g.Advance(0.5);
  // The others have not moved up into the gap.
  EXPECT_EQ(GetSubmenu(), others);
  g.Cond("CondId404", true);
  g.Advance(0.5);
  // The panel remembers its icons while it is open, so the returning one gets its old place and
  // isn't added at the end.
  EXPECT_EQ(GetSubmenu(), all);

  // Opening the panel again forgets all places. The next comparison therefore tests how icons are
  // sorted, not what the panel remembered.
  Feature::CloseViewByDef("MainUiSubIconView");
  Mainui::UseTop("Target", true);  // the role fights
  g.Advance(1);
  Places in_fight = open();
  // The folded bar sends its icons to the submenu. They are sorted behind the ones that are there
  // in peace too, so after removing the newcomers the places must be equal.
  EXPECT_GT(in_fight.size(), all.size());
  std::erase_if(in_fight, [&](const auto& icon) { return !all.contains(icon.first); });
  EXPECT_EQ(in_fight, all);
}

TEST_F(MainUi, IconsShowTheRedDotOfTheirWindow) {
  for (const char* window : {"Shop", "Skill"}) Have(window);
  auto dot = [](XNode* icon) { return Node(icon->getChildren()[0]).HasRemindFlag(); };
  EXPECT_FALSE(dot(Mainui::GetVisibleIcon("Shop")));
  // The menu's button stands for the icons inside the closed menu. Shop is in the top bar, so its
  // reminder must not light this button, while that of Skill must.
  EXPECT_FALSE(N("btnMenu").HasRemindFlag());
  Remind("Shop");
  EXPECT_TRUE(dot(Mainui::GetVisibleIcon("Shop")));
  EXPECT_FALSE(N("btnMenu").HasRemindFlag());
  Remind("Skill");
  EXPECT_TRUE(N("btnMenu").HasRemindFlag());
}

TEST_F(MainUi, TheTopBarFoldsDuringAFight) {
  HaveAll();
  // Counts the icons of the table that the top bar shows at this moment; hidden ones are null.
  auto count = [] {
    int shown = 0;
    for (const auto& [window, row] : Cfg("MainuiIcons").Pairs())
      shown += Mainui::GetVisibleIcon(window.Str()) != nullptr;
    return shown;
  };
  const int all = count();
  EXPECT_GT(all, 8);
  Mainui::UseTop("Target", true);
  Mainui::UseTop("Boss", true);
  EXPECT_EQ(count(), all) << "a finger may be on its way";
  // The fold comes after a delay. Right after the calls all icons are still there, and 0.9 seconds
  // later one is left.
  g.Advance(0.9);
  EXPECT_EQ(count(), 1);
  // Use of the room is kept by the panel's name. Giving back Target leaves Boss, and four seconds,
  // which are enough to unfold below, change nothing.
  Mainui::UseTop("Target", false);  // the boss still needs the room
  g.Advance(4);
  EXPECT_EQ(count(), 1);
  Mainui::UseTop("Boss", false);
  // Unfolding waits too: one second after the last panel has gone the bar is still folded, and
  // after four in all it is complete.
  g.Advance(1);
  EXPECT_EQ(count(), 1);
  g.Advance(3);
  EXPECT_EQ(count(), all);
}

// The target's panel has just covered the icons.
TEST_F(MainUi, TheTopBarStillTakesTapsRightAfterAFightBegan) {
  HaveAll();
  SCVisibleObjEnter boss = ScenePeople::Creature(EntityType::Monster, 7, 103, 92, {{CREATURE_HP_L, 55}});
  boss.monster_type = int(MONSTER_TYPE::BOSS);
  g.Recv(boss);
  g.Advance(1);
  Object::Fire(ObjectEventType::BE_SELECT, Scene::Instance->GetObjectByObjId(7), "select");
  // Long enough for the boss's panel to appear, but too short for the bar to fold.
  g.Advance(0.1);
  const Rect panel = OnScreen(*N("layerBoss").As());
  int pressed = 0;
  for (const auto& [window, row] : Cfg("MainuiIcons").Pairs()) {
    const XNode* icon = row["area"].View() == "top_right" ? Mainui::GetVisibleIcon(window.Str()) : nullptr;
    const Point at = icon ? icon->convertToWorldSpace({40, 40}) : Point();
    // pressed++ runs only for an icon under the panel. The first one finds 0 and goes on to the
    // tap; later ones are counted and skipped, since the window opened by the first would be in
    // their way.
    if (!icon || !panel.Contains(at) || pressed++) continue;
    // The touch is sent to a point of the screen and not to the icon, so that the panel lying
    // there has its chance to swallow it.
    for (auto kind : {XuiTouchEventType::Began, XuiTouchEventType::Ended})
      Engine::Get<TouchRouter>().Handle(kind, 0, at);
    g.Advance(0.2);
    EXPECT_TRUE(ViewManager::IsOpen(window.Str())) << window.Str();
  }
  // Without an icon under the panel the loop would test nothing and pass.
  EXPECT_GT(pressed, 0);
}

// Losing the target normally unfolds the bar within four seconds. During auto-battle the next
// target may follow at once, so even ten seconds must not unfold it; the wait starts when
// auto-battle ends.
TEST_F(MainUi, TheTopBarStaysFoldedUntilAutoBattleEnds) {
  HaveAll();
  g.Recv(ScenePeople::Creature(EntityType::Monster, 7, 103, 92));
  g.Stub(Guaji::IsCollecting, true);  // keeps auto-battle from moving on
  Guaji::SetGuajiType(GuajiType::Auto);
  Object::Fire(ObjectEventType::BE_SELECT, Scene::Instance->GetObjectByObjId(7), "select");
  g.Advance(1);
  Scene::Instance->DeleteObj(7);
  g.Advance(10);
  EXPECT_FALSE(Mainui::GetVisibleIcon("Boss"));
  Guaji::SetGuajiType(GuajiType::None);
  g.Advance(4);
  EXPECT_TRUE(Mainui::GetVisibleIcon("Boss"));
}

// Gains that arrive together are shown as one sum, however large they are.
TEST_F(MainUi, SumsUpGainedLevelsAndPower) {
  // Two billion twice is 4,000,000,000, more than the 2,147,483,647 that a signed 32-bit number
  // holds. Of the power event the second number is the gain: 6000 + 6000 is shown as +12,000.
  for (int i = 0; i < 2; ++i) {
    Object::Fire(OtherEventType::MAINUI_SHOW_ADD_LEVEL, 2'000'000'000);
    Object::Fire(OtherEventType::MAINUI_SHOW_ADD_POWER, int64_t(90000), int64_t(6000));
  }
  g.Advance(0.4);
  const std::string shown = g.Text(RenderUnit::Instance->GetUiNode());
  for (const char* sum : {"4000000000", "+12,000"}) EXPECT_NE(shown.find(sum), std::string::npos) << sum;
}

TEST_F(MainUi, ShowsNoLevelsThatARebirthTakes) {
  // A negative gain. Only the beginning of the message is searched for, so it would be found with
  // whatever number followed.
  Object::Fire(OtherEventType::MAINUI_SHOW_ADD_LEVEL, -2);
  g.Advance(0.4);
  EXPECT_EQ(g.Text(RenderUnit::Instance->GetUiNode()).find("等级 +"), std::string::npos);
}

// Every row names a window, and a picture that no other has.
TEST_F(MainUi, TheTableOfButtonsIsSound) {
  std::set<int64_t> pictures;
  for (const auto& [window, row] : Cfg("MainuiIcons").Pairs()) {
    EXPECT_TRUE(GetDefByStr(window.Str())) << window.Str();
    // insert reports false for a picture already in the set. A row without a picture passes before
    // insert is reached.
    EXPECT_TRUE(!row["icon"] || pictures.insert(row["icon"].Int()).second) << window.Str();
    // Both conditions are optional, but one that is given must be a row of GameCond.
    for (const char* cond : {"cond", "unless"})
      EXPECT_TRUE(!row[cond] || Cfg("GameCond")[row[cond]]) << window.Str();
  }
}

TEST_F(MainUi, MakesRoomForTheStatusBarOfTheDevice) {
  // One node docked to the left and one to the right, measured before anything moves. Only the
  // side with the status bar may shift, by the bar's 40 and towards the middle.
  const float left = N("labName").As()->convertToWorldSpace({}).x,
              right = N("btnAuto").As()->convertToWorldSpace({}).x;
  STATUS_BAR_HEIGHT = 40;
  Mainui::AdapterStatusBar(0);
  EXPECT_EQ(N("labName").As()->convertToWorldSpace({}).x, left + 40);
  EXPECT_EQ(N("btnAuto").As()->convertToWorldSpace({}).x, right);
  // The bar changes sides, as when the device is turned. The left side has to return to exactly
  // where it was, so the shifts must not add up.
  Mainui::AdapterStatusBar(1);
  EXPECT_EQ(N("labName").As()->convertToWorldSpace({}).x, left);
  EXPECT_EQ(N("btnAuto").As()->convertToWorldSpace({}).x, right - 40);
  // These are globals and outlive the test, so they are put back for the tests that follow.
  STATUS_BAR_HEIGHT = STATUS_BAR_DIR = 0;
}

// Doesn't use the fixture, because the controller has to be made by hand here, with the interface
// not yet open. It is declared after g and is therefore destroyed before it.
TEST(MainUiAhead, IsBuiltBeforeItIsShown) {
  Game g({"AvatarManager"});
  Own<Object> ctrl = Module::Find("MainuiCtrl")();
  int loaded = 0;
  auto wait = [&] { Mainui::StartLoad(ViewManager::Instance->Tie([&] { ++loaded; })); };
  wait();
  // The callback doesn't run inside StartLoad but only as time passes.
  EXPECT_EQ(loaded, 0);
  g.Advance(0.1);
  EXPECT_EQ(loaded, 1);
  XNode* root = ViewManager::GetView("MainUi")->GetRootNode();
  EXPECT_FALSE(root->isShown());
  Feature::OpenViewByDef("MainUi");
  EXPECT_TRUE(root->isShown());
  // A caller that comes after the building is finished must still get its callback, or it would
  // wait forever.
  wait();  // already built
  g.Advance(0.1);
  EXPECT_EQ(loaded, 2);
}

// --- all screen sizes ---

class MainUiScreens : public MainUi, public testing::WithParamInterface<Size> {
 protected:
  // Passes the frame size on to the game, so that the interface is built for that screen from the
  // start instead of being resized.
  MainUiScreens() : MainUi(GetParam()) {}
};

// One visible picture or text, with its box in screen coordinates. Leaves of the same block may
// cover each other, as a label does its button.
struct Leaf {
  Rect box;
  const XNode* block;  // the outermost node with a size around it
  std::string name;
};

// Collects the visible images and texts. Containers of blocks have no size.
void AddLeaves(const XNode* node, const XNode* block, std::vector<Leaf>& leaves) {
  if (!node->isVisible()) return;
  const Size size = node->getContentSize();
  // Containers without a size are passed through, so each widget below them becomes a block of its
  // own. Once a block is found, everything inside keeps it.
  if (!block && size.width > 0) block = node;
  auto* image = dynamic_cast<const XImage*>(node);
  auto* text = dynamic_cast<const XTextWidget*>(node);
  const std::string name = image ? image->getPath() : text ? text->getString() : "";
  if (!name.empty() && !name.ends_with("joystick_ball.png")) {
    // Both corners are converted, so a scaled node gets the size that it has on the screen.
    const Point from = node->convertToWorldSpace({}),
                to = node->convertToWorldSpace({size.width, size.height});
    leaves.push_back({{from.x, from.y, to.x - from.x, to.y - from.y}, block, name});
  }
  // What lies in a clipping node, such as a scrolled list, can reach past its edge without being
  // seen, so it isn't collected.
  if (!node->ClipsTouches())
    for (const auto& child : node->getChildren()) AddLeaves(child.get(), block, leaves);
}

// Returns a line for each fault and an empty string if there is none, so a failed comparison
// prints the names of the widgets.
std::string FindOverlaps() {
  std::vector<Leaf> leaves;
  // Starts below the root. If the root were taken as the outermost block, all leaves would share
  // it and no pair would be compared.
  for (const auto& corner : ViewManager::GetView("MainUi")->GetRootNode()->getChildren())
    AddLeaves(corner.get(), nullptr, leaves);
  // Keeps the check from passing on a screen that is nearly empty.
  EXPECT_GT(leaves.size(), 60u);
  std::string faults;
  for (const Leaf& a : leaves) {
    const float right = a.box.x + a.box.width, top = a.box.y + a.box.height;
    if (a.box.x < -10 || right > GlobalData::screen_w + 10 || a.box.y < -10 ||
        top > GlobalData::screen_h + 10)
      faults += a.name + " hangs out of the screen\n";
    // Ordering the blocks by address reports a pair once and leaves out pairs within one block.
    // The comparisons are strict, so boxes that merely touch, such as 0 to 100 and 100 to 200,
    // don't overlap.
    for (const Leaf& b : leaves)
      if (a.block < b.block && a.box.x < b.box.x + b.box.width && b.box.x < right &&
          a.box.y < b.box.y + b.box.height && b.box.y < top)
        faults += a.name + " and " + b.name + "\n";
  }
  return faults;
}

// Also after the player has resized the window.
TEST_P(MainUiScreens, NoWidgetsOverlap) {
  // The fullest state is the hardest to lay out: all icons, and a tip for an invitation as well.
  HaveAll();
  Mainui::InvateTip(MAINUI_TIP_TYPE::TEAM_INVITE, 3, nullptr);
  EXPECT_EQ(FindOverlaps(), "");
  for (Size frame : {Size{1024, 768}, {2400, 1080}}) {
    Engine::Get<App>().SetFrameSize(frame.width, frame.height);
    g.Advance(1);
    // The interface has its own units, so only the proportions can be compared: 1024 by 768 gives
    // 1.33 and 2400 by 1080 gives 2.22.
    EXPECT_NEAR(GlobalData::screen_w / GlobalData::screen_h, frame.width / frame.height, 0.01);
    EXPECT_EQ(FindOverlaps(), "");
  }
}

// Widths are 1.80, 1.78, 1.33 and 2.22 times the height, from nearly square to very long.
const Size kScreens[] = {{1382, 768}, {1600, 900}, {2048, 1536}, {2400, 1080}};
INSTANTIATE_TEST_SUITE_P(, MainUiScreens, testing::ValuesIn(kScreens));

// --- parts ---

TEST_F(MainUi, TheHeadBarFollowsTheRole) {
  HaveRole();
  g.Role(ACTOR_PK_MODE, 2);
  EXPECT_EQ(Text("labName") + "|" + Text("labLevel"), "剑客|45级");
  EXPECT_EQ(Text("labHp"), "18,420 / 20,000");
  // 18420 of 20000 is 92.1 percent; the bar isn't rounded to whole numbers.
  EXPECT_NEAR(N("progHp").GetPercent(), 92.1, 0.01);
  EXPECT_EQ(Text("labMp"), "3,210 / 5,000");
  EXPECT_EQ(Text("labPower"), "1,284,560");
  EXPECT_EQ(Text("btnPk"), "行会");
}

TEST_F(MainUi, TheQuestThatTheRoleFollowsIsFramedAndEachStandsOnOneLine) {
  Value quests = Value::NewTable();
  for (int id : {7, 101}) {
    const auto quest = std::make_shared<TaskInfo>();
    quest->task_id = id;
    quests.Push(quest);
  }
  g.Stub(Quest::GetShowQuest, quests);
  // Long on purpose: the last check needs a text that wouldn't fit on one line unless it were made
  // to.
  g.Stub(Quest::FormatQuestTarget, std::string("击败远方大陆上最凶恶的魔兽狼王和他的手下 (0/1)"));
  int pressed = 0;
  g.Stub(Quest::DoQuest, [&](const Value&, bool) { ++pressed; });
  Object::Fire(Quest::EventUpdate);
  g.Advance(0.5);
  // Tells whether a row has its frame, recognized as a visible part wider than 250. Time advances
  // first so that the list can catch up with the last change.
  auto framed = [&](int row) {
    g.Advance(0.5);
    const auto& parts = g.Row(N("phList"), row).As()->getChildren();
    return std::ranges::any_of(
        parts, [](const auto& part) { return part->isVisible() && part->getContentSize().width > 250; });
  };
  g.Click(g.Row(N("phList"), 1));
  EXPECT_EQ(pressed, 1);
  // Hunts for quest 101, which is in the second row. The tap on the first row has only called the
  // stub, so the frame must follow the hunt and not the tap.
  GuajiCtrl::Instance->Hunt(5, 101);
  EXPECT_FALSE(framed(1));
  EXPECT_TRUE(framed(2));
  GuajiCtrl::Instance->TurnOff();
  EXPECT_FALSE(framed(2));
  auto* target = g.Row(N("phList"), 1)["richTarget"].As<XRichText>();
  EXPECT_LE(target->getLayoutSize().height, target->getContentSize().height);
}

TEST_F(MainUi, BuffsAreListedWithTheirTime) {
  auto& buffs = RoleData::Instance->GetVo().buff_list;
  // 750 seconds are 12:30. At least 0.6 seconds pass before the text is read, and the rest of
  // about 749.4 is cut to 00:12:29.
  buffs = {{.buff_time = NOW_TIME + 750, .buff_name = "狂战之力"}};
  g.Open("MainUi");
  g.Advance(0.1);
  g.Click(N("layerBuff"));
  g.Advance(0.5);
  Node text = Node(RenderUnit::Instance->GetUiNode())["richBuffs"];
  EXPECT_TRUE(text && text.As()->isShown());
  EXPECT_EQ(text.GetText(), "狂战之力  剩余时间: 00:12:29\n");
  // No event is fired. The open list has to notice by itself, within a second, that the effect is
  // gone.
  buffs.clear();
  g.Advance(1);
  EXPECT_EQ(text.GetText(), "当前没有状态效果");
}

TEST_F(MainUi, ThePkWindowSetsThePkModeAndHidesTheQuests) {
  int mode = -1;
  g.Stub(Pk::SendMode, [&](int chosen) { mode = chosen; });
  g.Click(N("btnPk"));
  g.Open("MainUiPk");
  g.Click("btnView");
  EXPECT_EQ(Mainui::GetUiMode(), Mainui::UIMode::PK);
  g.Advance(0.1);
  EXPECT_FALSE(N("phList").GetParent().IsVisible());  // the quest panel
  // Rows count from 1 and begin with the peaceful mode, so the fourth is ATTACK_MODE_ALL. This
  // list is the one of the PK window, while N looks in the main interface.
  g.Click(g.Row("phList", 4));
  EXPECT_EQ(mode, GameEnum::ATTACK_MODE_ALL);
  EXPECT_FALSE(ViewManager::IsOpen("MainUiPk"));
  Mainui::SetNormalUiMode();
  g.Advance(0.1);
  EXPECT_TRUE(N("phList").GetParent().IsVisible());
}

TEST_F(MainUi, SkillsAreUsedByAPressAndCoolDown) {
  std::string orders;
  g.Stub(Guaji::DoAtkOperate,
         [&](ATK_SOURCE, int skill, int, int) { orders += std::to_string(skill) + ","; });
  // The places of the skill bar are the first children beside btnMenu, so the index of a child is
  // the number of its place. The first child of a place is its button.
  auto press = [&](int place) {
    g.Click(N("btnMenu").GetParent().As()->getChildren()[size_t(place)]->getChildren()[0].get());
  };
  press(0);
  press(3);  // an empty place
  EXPECT_EQ(orders, "0,");
  EXPECT_FALSE(Mainui::GetSkillIconById(8));

  // Captured by reference, so the test can start the cooldown later without a new stub.
  double cool_end = 0;
  g.Stub(SkillApi::GetSkillCD, [&](int skill) { return skill == 8 ? cool_end : 0; });
  g.Stub(SettingApi::GetOneShowSkill, [](int place) {
    return place == 3 ? Value{{"type", SKILL_BAR_TYPE::SKILL}, {"id", 8}} : Value();
  });
  // The bar reads the settings again on this event; changing the stub alone would leave place 3
  // empty.
  Object::Fire(SettingEventType::SKILL_BAR_CHANGE);
  g.Advance(0.1);
  press(3);
  EXPECT_EQ(orders, "0,8,");
  cool_end = NOW_TIME + 10;
  Object::Fire(ObjectEventType::MAIN_ROLE_USE_SKILL, 8);
  g.Advance(5.5);
  const auto& slot = Mainui::GetSkillIconById(8)->getChildren();
  // After 5.5 of 10 seconds 4.5 are left: 45 percent on the cover, and 5 in the text, which is
  // rounded up.
  EXPECT_NEAR(Node(slot[1]).GetPercent(), 45, 2);
  EXPECT_EQ(Node(slot[2]).GetText(), "5");
  g.Advance(6);
  EXPECT_EQ(Node(slot[1]).GetPercent(), 0);

  g.Click(N("btnAuto"));
  EXPECT_EQ(Guaji::GetGuajiType(), GuajiType::Auto);
  Mainui::OnClickAutoFight();
  EXPECT_EQ(Guaji::GetGuajiType(), GuajiType::None);
}

TEST_F(MainUi, PotionsShowTheirCooldown) {
  const Own<Object> bag = Module::Find("BagCtrl")();
  int uses = 0;
  g.Stub(BagApi::UseItem, [&](int) { ++uses; });
  g.Stub(BagApi::GetMyOwnCount, 3);
  g.Stub(SettingApi::GetOneShowSkill, [](int place) {
    return place == 5 ? Value{{"type", SKILL_BAR_TYPE::ITEM}, {"id", 681}} : Value();
  });
  Object::Fire(SettingEventType::SKILL_BAR_CHANGE);
  g.Advance(0.1);
  const auto& slot = N("btnMenu").GetParent().As()->getChildren()[5]->getChildren();
  SCUseItemResult used;
  used.item_id = 681;
  used.result = true;
  g.Recv(used);
  g.Advance(0.5);
  // Half is left after half a second, so the potion's cooldown is about one second.
  EXPECT_NEAR(Node(slot[1]).GetPercent(), 50, 10);
  // A tap during the cooldown is dropped and not saved for later: uses is still 0, and becomes 1
  // only with the new tap at the end.
  g.Tap(slot[0].get());
  EXPECT_EQ(uses, 0);
  g.Advance(1);
  EXPECT_EQ(Node(slot[1]).GetPercent(), 0);
  g.Tap(slot[0].get());
  EXPECT_EQ(uses, 1);
}

TEST_F(MainUi, AHeldAreaSkillWaitsForATapOnTheGround) {
  std::string orders;
  g.Stub(Guaji::DoAtkOperate,
         [&](ATK_SOURCE, int skill, int, int) { orders += std::to_string(skill) + ","; });
  g.Stub(SettingApi::GetOneShowSkill, [](int place) {
    const int skill = place == 1 ? SkillApi::SKILL_FIRE : place == 2 ? SkillApi::SKILL_BING : 0;
    return skill ? Value{{"type", SKILL_BAR_TYPE::SKILL}, {"id", skill}} : Value();
  });
  // Both skills have an area, but only SKILL_FIRE lasts. That difference decides whether holding
  // the button means aiming.
  g.Stub(SkillApi::GetSkillLvCfg, [](int skill, int) {
    return Value{{"area", 1}, {"lasts", skill == SkillApi::SKILL_FIRE ? 6 : 0}};
  });
  Object::Fire(SettingEventType::SKILL_BAR_CHANGE);
  g.Advance(0.6);
  // Holds the button for 0.7 seconds. The touches go through the router, since a simple click
  // would have no length.
  auto hold = [&](int skill) {
    auto* button = static_cast<XButton*>(Mainui::GetSkillIconById(skill)->getChildren()[0].get());
    const Point at = button->convertToWorldSpace({20, 20});
    auto& touches = Engine::Get<TouchRouter>();
    touches.Handle(XuiTouchEventType::Began, 0, at);
    g.Advance(0.7);
    touches.Handle(XuiTouchEventType::Ended, 0, at);
  };
  hold(SkillApi::SKILL_BING);
  // exchange empties the record while reading it, so each check sees the orders of its own press
  // only.
  EXPECT_EQ(std::exchange(orders, ""), "10,") << "it strikes, however long it was held";
  hold(0);
  EXPECT_EQ(std::exchange(orders, ""), "0,");
  hold(SkillApi::SKILL_FIRE);
  EXPECT_EQ(orders, "");
  EXPECT_EQ(Mainui::GetAreaSkillId(), SkillApi::SKILL_FIRE);
  // Using another skill must not end the aiming; only the use of the awaited skill itself clears
  // it.
  Object::Fire(ObjectEventType::MAIN_ROLE_USE_SKILL, 0);
  EXPECT_EQ(Mainui::GetAreaSkillId(), SkillApi::SKILL_FIRE);
  Object::Fire(ObjectEventType::MAIN_ROLE_USE_SKILL, int(SkillApi::SKILL_FIRE));
  EXPECT_EQ(Mainui::GetAreaSkillId(), 0);
}

TEST_F(MainUi, ATapOnAQuestContinuesIt) {
  std::string done;
  g.Stub(Quest::GetShowQuest, Value::List({"狼妖", "商队"}));
  g.Stub(Quest::FormatQuestTitle, [](const Value& quest) { return "[主线]" + quest.Str(); });
  // Records only calls with chosen set, so the check fails if the tap doesn't pass true.
  g.Stub(Quest::DoQuest, [&](const Value& quest, bool chosen) { done += chosen ? quest.Str() : ""; });
  Object::Fire(Quest::EventUpdate);
  g.Advance(0.5);
  Node row = g.Row(N("phList"), 2);
  EXPECT_EQ(row["richTitle"].GetText(), "[主线]商队");
  g.Click(row);
  EXPECT_EQ(done, "商队");
  for (auto [activity, is_free] : {std::pair{3, false}, {int(DAILY_ACTIVITY_TYPE::WORSHOP), true}}) {
    g.Stub(Activity::curAct, activity);
    Object::Fire(MainUIEventType::UPDATE_LEFT_STATE);
    g.Advance(0.1);
    EXPECT_EQ(N("phList").GetParent().IsVisible(), is_free) << "the former has a panel there";
  }
}

TEST_F(MainUi, TheJoystickWalksTheRole) {
  g.Role(CREATURE_HP_L, 100);
  g.Role(CREATURE_MOVE_SPEED, 200);
  EXPECT_EQ(Text("labPlace"), "落霞镇 · 100,92");
  EXPECT_TRUE(Mainui::IsSceneTap(700, 400));
  EXPECT_FALSE(Mainui::IsSceneTap(155, 153));
  auto& router = Engine::Get<TouchRouter>();
  router.Handle(XuiTouchEventType::Began, 1, {155, 153});
  // 60 to the right of where the finger went down. The role walks while it is held and arrives
  // three cells further, at 103.
  router.Handle(XuiTouchEventType::Moved, 1, {215, 153});
  g.Advance(0.5);
  EXPECT_FALSE(Mainui::IsSceneTap(700, 400));  // a second finger
  router.Handle(XuiTouchEventType::Ended, 1, {215, 153});
  g.Advance(1);
  EXPECT_EQ(Text("labPlace"), "落霞镇 · 103,92");
  Mainui::SimulateJoystickMove(GameMath::DirUp);
  g.Advance(0.1);
  // -1 lets go of the simulated stick. The role still finishes the cell that it has begun, from 92
  // to 93.
  Mainui::SimulateJoystickMove(-1);
  g.Advance(1);
  EXPECT_EQ(Text("labPlace"), "落霞镇 · 103,93");
  // 70 left of the middle, but without a Moved event. Position alone must not count as a push, so
  // the role stays where it is.
  router.Handle(XuiTouchEventType::Began, 1, {85, 153});  // held still at its edge
  g.Advance(1.5);
  router.Handle(XuiTouchEventType::Ended, 1, {85, 153});
  g.Advance(1);
  EXPECT_EQ(Text("labPlace"), "落霞镇 · 103,93");
}

TEST_F(MainUi, ThePlaceHasOneLineHoweverLongItsNameIs) {
  auto get_height = [&] { return N("labPlace").As<XText>()->getTextBox().height; };
  const float usual = get_height();
  g.Stub(SceneApi::GetSceneName, std::string("跨服神域一层·丁"));
  Object::Fire(ObjectEventType::MAIN_ROLE_POS_CHANGE, 100, 106);
  EXPECT_EQ(Text("labPlace"), "跨服神域一层·丁 · 100,106");
  // A second line would make the text box higher than it was with the short name.
  EXPECT_LE(get_height(), usual);
}

TEST_F(MainUi, KeysWalkAndStrike) {
  // The event carries both directions in spite of its name; its last argument tells a press from a
  // release.
  auto press = [&](int code) {
    Object::Fire(LayerEventType::KEYBOARD_RELEASED, code, KeyEventType::Pressed);
  };
  auto release = [&](int code) {
    Object::Fire(LayerEventType::KEYBOARD_RELEASED, code, KeyEventType::Released);
  };
  std::vector<int> ways;
  g.Stub(Mainui::SimulateJoystickMove, [&](int dir) { ways.push_back(dir); });
  using namespace GameMath;
  // A gives left and W makes it up-left; without A it is up. S is newer than the held W and wins,
  // and letting go of S brings W back. The last release gives -1, which stops the role.
  press('A'), press('W'), release('A'), press('S'), release('S'), release('W');
  EXPECT_EQ(ways, (std::vector<int>{DirLeft, DirUpLeft, DirUp, DirDown, DirUp, -1}))
      << "the newer of opposite ones";

  std::string done;
  g.Stub(Guaji::DoAtkOperate, [&](ATK_SOURCE, int skill, int, int) { done += std::to_string(skill) + ","; });
  g.Stub(BagApi::UseItem, [&](int item) {
    done += "item " + std::to_string(item);
    // Sends the request as the real function would, so that the answer is outstanding when the
    // potion's key is pressed again.
    CSUseItemReq().EncodeAndSend();
  });
  g.Stub(SettingApi::GetOneShowSkill, [](int place) {
    return place == 2   ? Value{{"type", SKILL_BAR_TYPE::SKILL}, {"id", 8}}
           : place == 5 ? Value{{"type", SKILL_BAR_TYPE::ITEM}, {"id", 681}}
                        : Value();
  });
  g.Stub(BagApi::GetMyOwnCount, 3);
  // Space is the plain attack, skill 0. Places 1 and 9 are empty and add nothing, 2 gives skill 8,
  // and the second 5 is ignored.
  for (int key : {' ', '1', '2', '5', '9', '5'}) press(key), release(key);
  EXPECT_EQ(done, "0,8,item 681") << "the first potion hasn't gone yet";
  g.Stub(SceneApi::IsWatching, true);
  press('5'), release('5');
  EXPECT_EQ(done, "0,8,item 681") << "whoever watches a match spends nothing";
  press('Z');
  EXPECT_EQ(Guaji::GetGuajiType(), GuajiType::Auto);
}

TEST_F(MainUi, OnlyTapsOnTheSceneMoveTheRole) {
  g.Role(CREATURE_HP_L, 100);
  g.Role(CREATURE_MOVE_SPEED, 200);
  auto& router = Engine::Get<TouchRouter>();
  auto touch = [&](Point from, Point to) {
    router.Handle(XuiTouchEventType::Began, 1, from);
    router.Handle(XuiTouchEventType::Moved, 1, to);
    router.Handle(XuiTouchEventType::Ended, 1, from);
    g.Advance(1);
  };
  for (Point at : {Point{1275, 660}, Point{20, 352}}) touch(at, at);  // on the map and on the quests
  EXPECT_EQ(Text("labPlace"), "落霞镇 · 100,92");

  // In the joystick's area, a touch that hardly moves is a tap, too.
  g.Recv(ScenePeople::Role(5, 94, 94, {}));
  g.Advance(0.1);
  // A point on the body of the other role, 60 above the ground of its cell.
  const Point head = RenderUnit::Instance->WorldToScreen(RenderUnit::LogicToWorld({94, 94})) + Point{0, 60};
  // The point must lie in the area where a touch could also start the joystick, or the test would
  // not show how the two are told apart.
  ASSERT_LT(head.x, 0.4f * GlobalData::screen_w);
  ASSERT_LT(head.y, 0.7f * GlobalData::screen_h);
  int64_t selected = 0;
  auto handle = ViewManager::Instance->Bind(ObjectEventType::BE_SELECT,
                                            [&](const Value& who) { selected += !who.IsNil(); });
  touch(head, head + Point{2, 0});
  EXPECT_EQ(selected, 1);
  const Point ground = head + Point{60, 0};
  touch(ground, ground + Point{2, 0});
  g.Advance(1);
  EXPECT_EQ(Text("labPlace"), "落霞镇 · 96,96");
  // The handler writes to a local variable, so it must be gone before the test returns.
  ViewManager::Instance->UnBind(handle);
}

TEST_F(MainUi, TheBossPanelStaysWhileAnotherTargetIsSelected) {
  SCVisibleObjEnter boss =
      ScenePeople::Creature(EntityType::Monster, 7, 101, 92, {{CREATURE_HP_L, 55}}, "狼王");
  boss.monster_type = int(MONSTER_TYPE::BOSS);
  g.Recv(boss);
  g.Recv(ScenePeople::Creature(EntityType::Monster, 8, 99, 92, {{CREATURE_HP_L, 30}}));
  g.Advance(0.1);
  auto select = [&](int64_t id) {
    Object::Fire(ObjectEventType::BE_SELECT, Scene::Instance->GetObjectByObjId(id), "scene");
    g.Advance(0.1);
  };
  select(7);
  // 55 percent of ten bars is 5.5, and a bar that has been started counts, hence 6.
  EXPECT_EQ(Text("labBossName") + Text("labBars"), "狼王×6");  // of ten bars
  EXPECT_FALSE(N("layerTarget").IsVisible());
  select(8);
  EXPECT_EQ(Text("labTarget") + Text("labTargetHp"), "野猪30%");
  EXPECT_TRUE(N("layerBoss").IsVisible());
  // Heights are measured from the bottom of the screen, so a panel that has moved down has a
  // smaller y.
  const auto get_height = [&] { return N("layerTarget").As()->convertToWorldSpace({}).y; };
  const float high = get_height();
  Mainui::UseTop("Arena", true);
  EXPECT_LT(get_height(), high - 80) << "that panel would lie over it";
  Mainui::UseTop("Arena", false);
  EXPECT_EQ(get_height(), high);
  auto* poisoned = Scene::Instance->GetObj<Character>(8);
  poisoned->AddBuff({.buff_time = NOW_TIME + 10, .buff_name = "蚀骨毒"});
  Object::Fire(ObjectEventType::OBJ_BUFF_CHANGE, poisoned);
  g.Advance(0.1);
  g.Click(N("layerFoeBuff"));
  g.Advance(0.5);
  EXPECT_EQ(Node(RenderUnit::Instance->GetUiNode())["richBuffs"].GetText(), "蚀骨毒  剩余时间: 00:00:09\n");
  // The boss stands at 101. At 110 the role is 9 cells away and the panel stays; at 130 it is 29
  // away and the panel goes.
  for (const auto& [x, is_near] : {std::pair(110, true), {130, false}}) {
    Object::Fire(ObjectEventType::MAIN_ROLE_POS_CHANGE, x, 92);
    g.Advance(0.1);
    EXPECT_EQ(N("layerBoss").IsVisible(), is_near);
  }
  // Selecting the boss brings its panel back, so that the last check sees it vanish because of the
  // lost health and not the distance.
  select(7);
  SCEntityAttrChange falls;
  falls.obj_id = 7;
  falls.attr_list.emplace_back().index = CREATURE_HP_L;
  g.Recv(falls);
  g.Advance(0.1);
  EXPECT_FALSE(N("layerBoss").IsVisible());
}

TEST_F(MainUi, TheTimeBarRunsItsCallbackUnlessInterrupted) {
  int done = 0;
  auto then = std::make_shared<Fn<void()>>(ViewManager::Instance->Tie([&] { ++done; }));
  Object::Fire(OtherEventType::MAINUI_SHOW_CD, 2, then);
  g.Advance(1);
  EXPECT_NEAR(N("progTime").GetPercent(), 50, 5);
  Object::Fire(OtherEventType::MAINUI_SHOW_CD, 0, nullptr);  // interrupted
  // Goes past the two seconds that the first run would have needed, so a callback that had
  // survived would show up here.
  g.Advance(3);
  EXPECT_EQ(done, 0);
  Object::Fire(OtherEventType::MAINUI_SHOW_CD, 2, then);
  g.Advance(2.2);
  EXPECT_EQ(done, 1);
  // The whole bar is hidden at the end, not just emptied.
  EXPECT_FALSE(N("progTime").GetParent().IsVisible());
}

}  // namespace
