/*
 * Runs the game's client inside a test, without a real server or player. The constructor starts
 * the engine and the wanted modules, and tests then feed in messages with Recv or attach a local
 * server with UseRealm. Time passes only in Advance, which answers requests, runs posted work and
 * updates the client frame by frame; Pass, Until and the functions that wait are built on it.
 * Open, N, Row and Click find and use the windows as a player would. Warnings and illegible texts
 * gather in faults_ and fail the test when the game is destroyed.
 */
#include "tests/game.h"

#include <set>
#include <thread>

#include "boot/display.h"
#include "boot/modules.h"
#include "core/agent_adapter.h"
#include "core/common_const.h"
#include "core/game_math.h"
#include "core/process.h"
#include "core/runner.h"
#include "core/status.h"
#include "core/time_util.h"
#include "engine/base/clock.h"
#include "engine/render/animate_sprite.h"
#include "engine/render/image_file.h"
#include "engine/render/pictures.h"
#include "engine/scene/presses.h"
#include "engine/scene/scheduler.h"
#include "engine/text/edit_box.h"
#include "engine/widgets/button.h"
#include "engine/widgets/page_view.h"
#include "game/bag/bag_data.h"
#include "game/boss/hang_up/commands.h"
#include "game/boss/personal/commands.h"
#include "game/dungeon/material/commands.h"
#include "game/friendship/commands.h"
#include "net/activity_commands.h"
#include "net/cross_commands.h"
#include "net/dungeon_commands.h"
#include "net/game_net.h"
#include "net/messages/system_0.h"
#include "net/messages/system_0_combat.h"
#include "net/messages/system_1.h"
#include "net/messages/system_26.h"
#include "net/messages/system_8.h"
#include "net/misc_commands.h"
#include "realm/realm.h"
#include "realm/world.h"
#include "tests/painted.h"
#include "ui/api.h"
#include "ui/equip/equip_line.h"
#include "ui/item/item_cell.h"
#include "ui/render_unit.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/remind_manager.h"
#include "ui/view_manager.h"
#include "ui/window/legible.h"

namespace {

constexpr double kFrame = 1 / 30.0;

// Modules that every feature needs.
const std::set<std::string> kFoundation = {"RenderUnit",    "GameVoManager", "ViewManager", "GameCondMgr",
                                           "UiInstanceMgr", "RemindManager", "ItemData",    "RoleCtrl",
                                           "TimeCtrl",      "OtherCtrl",     "CommonCtrl",  "SysMsgCtrl"};

SCCreateMainRole TestRole() {
  SCCreateMainRole role;
  role.obj_id = 1;
  role.all_name = "剑客\\\\0";
  role.attr.Set(OBJ_ATTR::ENTITY_ID, 1001);
  role.attr.Set(OBJ_ATTR::CREATURE_LEVEL, 100);
  role.attr.Set(OBJ_ATTR::ACTOR_PROF, 1);
  return role;
}

// Requests that take the role elsewhere are marked by LeadsAway, so that an activity can ask first. Others need no question, or their
// senders ask one themselves.
bool MayLeadAway(int msg_type) {
  // Built on the first call and kept, as the types come from the messages and commands themselves.
  static const std::set<int> others = [] {
    std::set<int> types{CSMoveReq().msg_type, CSNpcTalkReq().msg_type, CSUseItemReq().msg_type,
                        CSLoginRoleReq().msg_type};
    auto add = [&](const auto&... cmd) { (types.insert(MsgType(cmd.sys_id, cmd.cmd_id)), ...); };
    add(FubenCmd::kLeave, ActivityCmd::kQuit, CrossCmd::kGoHome, MiscCmd::kRevive, HangUpCmd::kStart,
        PersonalBossCmd::kEnter, MaterialCmd::kHandle, SwornCmd::kFollow);
    return types;
  }();
  return LeadsAway::Has(msg_type) || others.contains(msg_type);
}

}  // namespace

Game::FreeAtEnd::~FreeAtEnd() { Object::FreeDeleted(); }

// Warnings go to faults_, which fails the test at the end; other lines are only kept in logged_.
Game::Game(const std::vector<std::string>& modules, bool draws, Size frame)
    : old_sink_(SetLogSink(
          [this](const std::string& line, bool warning) { (warning ? faults_ : logged_) += line + "\n"; })),
      engine_({.package_path = MERGED_DATA,
               .gpu = draws,
               .sound = false,
               .visible = false,
               .frame_width = int(frame.width),
               .frame_height = int(frame.height)}) {
  // The clock and the random numbers start the same in each game, whatever ran before it in the
  // process.
  NOW_TIME = 0;
  GameMath::SeedRand(1);
  SetUpDisplay();
  std::set<std::string> wanted(modules.begin(), modules.end());
  wanted.insert(kFoundation.begin(), kFoundation.end());
  auto create = [this](const std::string& name) {
    if (auto make = Module::Find(name)) modules_.push_back(make());
  };
  modules_.push_back(New<AgentAdapter>());
  for (const std::string& name : AllModules().core) create(name);
  // The order is that of AllModules, not of the caller's list, so modules are created in the same
  // order in each test.
  for (const std::string& name : AllModules().game)
    if (wanted.contains(name)) create(name);
  Recv(TestRole());
  // Gives the modules time to react to the role. What they sent meanwhile is dropped below, so
  // that a test sees only requests of its own.
  Advance(1.1);
  net.sent.clear();
  PortBase::ForgetUnanswered();
}

// The texts are looked at while the windows still exist. Modules go from last to first, stubs are
// undone after them, and faults are reported only then, so warnings logged by closing modules
// count too.
Game::~Game() {
  LookAtTexts();
  // Waits until the picture is written; a file that couldn't be written fails the test.
  for (auto& shot : shots_) EXPECT_TRUE(shot.get());
  while (!modules_.empty()) modules_.pop_back();
  for (auto& unstub : unstub_) unstub();
  SetLogSink(old_sink_);
  if (!faults_.empty()) ADD_FAILURE() << "it was logged that\n" << faults_;
  if (testing::Test::HasFailure())
    for (const std::string& port : PortBase::GetUnanswered()) std::cout << "nobody answers " << port << "\n";
  ResetGlobals();
  ForgetCaches();
}

// Changes the attribute by a message, as a server would, so the client's listeners run.
void Game::Role(int key, double value) {
  SCMainRoleAttrChange change;
  change.attr_list.push_back({UChar(key), value});
  Recv(change);
}

void Game::Time(double server_time) {
  SCHeartBeatAck ack;
  ack.server_time = server_time;
  Recv(ack);
}

void Game::Day(int open, int merged, int merges) {
  auto begin = [](int day) {
    // Day 1 is today: for day 3, it is the start of today less 2 * 86400 seconds.
    return int64_t(TimeUtil::NowDayTimeStart(GetServerTime())) - (day - 1) * 86400;
  };
  SCOpenServerDays days;
  days.open_server_day = open;
  days.open_server_time = begin(open);
  days.combined_server_day = merged;
  // Without a merge the time keeps its default.
  if (merges) days.combined_server_time = begin(merged);
  Recv(days);
  Recv(ProtocolIDConst::Dream, 23, UShort(merges), UShort(0), UChar(0), UInt(0));
}

Body Game::Sent(int sys_id, int cmd_id) const {
  auto is_it = [&](const auto& sent) { return sent.first == MsgType(sys_id, cmd_id); };
  // Searches from the end, so the latest request of that kind is the one returned. If there is
  // none, the test fails and goes on with an empty body.
  auto sent = std::find_if(net.sent.rbegin(), net.sent.rend(), is_it);
  Body body;
  if (sent == net.sent.rend())
    ADD_FAILURE() << "no request " << sys_id << ", " << cmd_id << " was sent";
  else
    for (char byte : sent->second) body.Add(Char(byte));
  return body;
}

int Game::SentCount(int sys_id, int cmd_id) const {
  return int(std::count_if(net.sent.begin(), net.sent.end(),
                           [&](const auto& sent) { return sent.first == MsgType(sys_id, cmd_id); }));
}

// Two players share one memory. The first only makes the role and learns its id; the second is the
// one the client talks to, and it logs in with that id.
Player& Game::UseRealm(int level, int prof) {
  GLOBAL_CONFIG = Realm::GetConfig(1);
  const int log_in = MsgType(ProtocolIDConst::Login, 1), make_role = MsgType(ProtocolIDConst::Login, 2);
  const Body account(Str("guest"), Int(1)), role(Str("剑客"), UChar(GameEnum::MALE), UChar(prof), Str());
  auto memory = std::make_shared<Server>();
  memory->Get<NewRoles>().level = level;
  CSLoginRoleReq enter;
  Player before(
      [&](int type, const Body& answer) {  // the role was made on another day
        MsgReader in(answer.Bytes(), type);
        // The role's id is read only if the answer starts with 0.
        if (type == make_role && in.UChar() == 0) enter.role_id = in.UInt();
      },
      memory);
  before.Recv(log_in, account.Bytes());
  before.Recv(make_role, role.Bytes());

  server_.emplace([this](int type, const Body& body) { net.on_recv(type, net.net_id, body.Bytes()); },
                  memory);
  // What was sent before the server existed counts as answered, so it isn't handed to the server
  // later.
  answered_ = net.sent.size();
  GameNet::Instance->EndRequests();
  server_->Recv(log_in, account.Bytes());
  server_->Recv(enter.msg_type, enter.Encode().Bytes());
  return *server_;
}

void Game::ExpectStronger(const std::function<void()>& act) {
  // A reference, so that it shows the new power after act() while `before` keeps the old one.
  const double& power = server_->attrs[OBJ_ATTR::ACTOR_BATTLE_POWER];
  const double before = power;
  act();
  EXPECT_GT(power, before);
}

void Game::Advance(double seconds) {
  // Whole frames and then the remainder: 0.05 seconds are one frame of 1/30 and one of 1/60. The
  // small limit keeps rounding errors from adding another frame.
  for (; seconds > 1e-6; seconds -= kFrame) {
    // The size is read again on each turn, so requests that an answer sets off are handled in the
    // same frame.
    for (; server_ && !is_slow && answered_ < net.sent.size(); ++answered_) {
      // A copy, as answering may add to net.sent and move its contents.
      const auto [type, body] = net.sent[answered_];
      const Spot from = server_->Get<Spot>();
      server_->Recv(type, body);
      // Only a role that was in no dungeon and is now in another scene counts. Leaving a dungeon
      // is no surprise.
      if (!from.fuben_id && server_->Get<Spot>().scene_id != from.scene_id && !MayLeadAway(type))
        ADD_FAILURE() << "request " << type % 256 << ", " << (type >> 8) << " leads away unasked";
    }
    double elapsed = std::min(seconds, kFrame);
    // The server runs about ten times a second, not with each frame. It gets the whole time since
    // its last update, and the sum starts again at 0.
    if (server_ && server_->role_id && (behind_ += elapsed) >= 0.1)
      server_->Update(std::exchange(behind_, 0));
    StartFrame(3600);  // no frame runs out of time on a busy machine
    engine_.RunPosted();
    NOW_TIME += elapsed;
    XuiApi::Update();
    Runner::Instance->Update(NOW_TIME, elapsed);
    Engine::Get<Scheduler>().Update(float(elapsed));
    Engine::Get<Animations>().Update(elapsed);
    // Last among the updates, so objects deleted during the frame stay valid until all of them
    // have run.
    Object::FreeDeleted();
    // Without a server nobody answers, and requests would stay open. A slow game leaves them open
    // on purpose.
    if (!server_ && !is_slow && GameNet::Instance) GameNet::Instance->EndRequests();
  }
}

// The condition is asked before each step, so no time passes if it already holds.
void Game::Pass(double seconds, const std::function<bool()>& until) {
  constexpr double kStep = 0.05;
  for (; seconds > 1e-6 && !(until && until()); seconds -= kStep) {
    // Advance leaves out the server while it has no role, so its time is moved on here.
    if (!server_->role_id) server_->Update(kStep);  // its role has left
    Advance(kStep);
  }
}

// The limit is two minutes of real time, not of game time, because workers load on threads of
// their own.
bool Game::Until(const std::function<bool()>& done) {
  const auto latest = std::chrono::steady_clock::now() + std::chrono::minutes(2);
  for (int i = 0; !done() && std::chrono::steady_clock::now() < latest; ++i) {
    Advance(kFrame);
    // The first ten frames only yield; after that each one leaves the workers a millisecond.
    std::this_thread::sleep_for(std::chrono::milliseconds(i < 10 ? 0 : 1));
  }
  return done();
}

// Each round waits until no picture is being painted, lets two frames pass and reads the frame
// anew. After four rounds the last frame is taken as it is.
Image GetPainted(Game& g) {
  constexpr int kRounds = 4;  // one picture may need another
  Image frame = Engine::Get<App>().ReadFrame();
  for (int round = 0; round < kRounds && Engine::Get<Pictures>().IsPainting(); ++round) {
    while (Engine::Get<Pictures>().IsPainting()) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Engine::Instance->RunPosted();
    }
    g.Advance(2 * kFrame);
    frame = Engine::Get<App>().ReadFrame();
  }
  return frame;
}

void Game::Shot(const std::string& folder, const std::string& name) {
  shots_.push_back(std::async(
      std::launch::async, [path = folder + "/" + name + ".png", image = GetPainted(*this)]() mutable {
        return WritePng(path, std::exchange(image, {}));  // freed now, as the future keeps what was captured
      }));
}

namespace {
// True if the page shown in the view, or in an open page below it, isn't loaded yet. Closed views
// don't count, whatever they hold.
bool IsLoading(const ViewDef& def) {
  if (!def.open) return false;
  if (def.view_obj && !def.view_obj->IsLoadedIndex(def.view_obj->GetShowIndex())) return true;
  return std::any_of(def.child_group.begin(), def.child_group.end(),
                     [](const auto& page) { return IsLoading(*page); });
}

// Its pages first, as they lie on top.
Node FindNode(const ViewDef& def, const NodeName& name) {
  for (const auto& page : def.child_group)
    if (Node node = page->open ? FindNode(*page, name) : Node()) return node;
  return def.view_obj && def.view_obj->Has(name) ? def.view_obj->N(name) : Node();
}

// A visible window; dialogs have no record.
struct OpenWindow {
  XNode* root;
  const ViewDef* def = nullptr;
  Node Find(const NodeName& name) const {
    return def ? FindNode(*def, name) : root->getChildByName(name.Str());
  }
};

// The one on top comes first.
std::vector<OpenWindow> GetOpenWindows() {
  std::vector<OpenWindow> open;
  for (const auto& root : RenderUnit::Instance->GetUiNode()->getChildren()) {
    if (!root->isVisible()) continue;
    OpenWindow window{root};
    // A record belongs to the window whose root node it has; a root without a match stays without
    // one.
    for (const ViewDef* def : GetUsedRoots())
      if (def->open && def->view_obj && def->view_obj->GetRealRootNode() == root) window.def = def;
    // Later children lie on top, so each goes to the front of the list.
    open.insert(open.begin(), window);
  }
  return open;
}

// For messages: "Mail's layTop".
std::string NameOf(const XNode* node) {
  if (!node) return "nothing";
  std::string name;
  // Decided by the node itself, before the climb: one without a name is called after the nearest
  // parent that has one, as in "something in Mail's layTop".
  const std::string part = node->getName().empty() ? "something in " : "";
  const auto windows = GetOpenWindows();
  for (; node; node = node->getParent()) {
    if (name.empty()) name = node->getName();
    for (const OpenWindow& window : windows)
      if (window.root == node && window.def)
        return part + window.def->def_str + (name.empty() ? "" : "'s " + name);
  }
  return name.empty() ? "what has no name" : part + name;
}

// The widget that gets a touch of the node: itself, or one around it.
const XWidget* FindTouched(const XNode* node) {
  for (; node; node = node->getParent())
    if (auto* widget = dynamic_cast<const XWidget*>(node); widget && widget->isTouchEnabled()) return widget;
  return nullptr;
}
// A node counts as inside itself. Null, or a climb that passes the top, gives false.
bool IsIn(const XNode* node, const XNode& outer) {
  while (node && node != &outer) node = node->getParent();
  return node;
}

// Depth first, with "|" between texts: a name and a level give "Name|100". A hidden node hides all
// below it, and a text's own children aren't read.
void ReadTexts(const XNode& node, std::string& texts) {
  if (!node.isVisible()) return;
  auto* text = dynamic_cast<const XTextWidget*>(&node);
  if (text && !text->getString().empty()) texts += (texts.empty() ? "" : "|") + text->getString();
  if (text) return;
  for (const auto& child : node.getChildren()) ReadTexts(*child, texts);
}

// Scrolls the row into the middle of its view.
void ScrollTo(const XNode& row) {
  const XNode *inner = &row, *page = nullptr;
  XScrollView* view = nullptr;
  // Climbs to the nearest scroll view. Then `inner` is that view's direct child, and `page` the
  // node below it on the way to the row.
  while (inner->getParent() && !(view = dynamic_cast<XScrollView*>(inner->getParent()))) {
    page = inner;
    inner = inner->getParent();
  }
  if (!view) return;
  const Point at = view->getInnerPosition();
  // Here a page is turned instead of a position set, so the view stops exactly on a page.
  if (auto* pages = dynamic_cast<XPageView*>(view)) {
    for (int i = 0; i < pages->getPageCount(); ++i)
      if (pages->getPage(i) == page) pages->jumpToPage(i);
    return;
  }
  const Size size = view->getContentSize(), own = row.getContentSize();
  const Point middle = view->convertToNodeSpace(row.convertToWorldSpace({own.width / 2, own.height / 2}));
  // Moves the content by what the row lacks to the middle: in a view 300 high, a row whose middle
  // is at 40 needs 150 - 40 = 110.
  view->setInnerPosition(at + Point{size.width / 2, size.height / 2} - middle);
}

// The nearest entry in the node for which `is_it` returns true. `deep`: also inside of other entries.
template <class F>
BaseRender* FindRender(const Node& node, bool deep, F is_it) {
  // A queue that grows while it is read, so nearer nodes come first. It is empty for an empty
  // node. Reading by index stays valid when the vector moves.
  std::vector<const XNode*> nodes(node ? 1 : 0, node.As());
  for (size_t i = 0; i < nodes.size(); ++i) {
    BaseRender* render = BaseRender::Of(nodes[i]);
    if (render && is_it(*render)) return render;
    // Entries are closed to the search unless `deep` is set; the starting node is opened even if
    // it is an entry itself.
    if (!render || deep || i == 0)
      for (const auto& child : nodes[i]->getChildren()) nodes.push_back(child);
  }
  return nullptr;
}
}  // namespace

void Game::Open(const std::string& view) {
  constexpr double kLatest = 0.8;  // seconds, then a condition is updated
  // Waits in steps of 0.1 seconds of game time and leaves early once the view can be opened.
  for (double waited = 0; waited < kLatest && !ViewManager::CanOpen(ViewKey(view)); waited += 0.1)
    Advance(0.1);
  ASSERT_TRUE(ViewManager::Instance->OpenViewByDef(view)) << view << " can't be opened";
  // Remembered for N, which looks here when no open window has the node.
  opened_ = ViewKey(view);
  const ViewDef& window = *opened_->GetRoot();
  ASSERT_TRUE(window.view_obj) << view << " has no window: is its controller among this game's modules?";
  // The root window is watched, not just the view, so its other open pages are loaded too.
  EXPECT_TRUE(Until([&] { return !IsLoading(window); })) << view << " isn't ready";
  LookAtTexts();
}

void Game::Browse(const std::string& view) {
  Feature::OpenFlushByDef("Browse", 0, "player", {{"name", "紫烟"}});
  Advance(1);
  Open(view);
  Advance(1);
}

void Game::LookAtTexts() {
  // The destructor calls this as well, when there may be no RenderUnit.
  if (!RenderUnit::Instance) return;
  for (const auto& window : RenderUnit::Instance->GetUiNode()->getChildren())
    for (const std::string& fault : FindIllegible(*window)) faults_ += fault + "\n";
}

Node Game::N(const NodeName& node) {
  Node found;
  std::string open;
  // Stops when the node is found, or when no window is loading any more, so a wrong name fails
  // without waiting for the time limit.
  Until([&] {
    bool waits = false;
    open.clear();
    for (const OpenWindow& window : GetOpenWindows()) {
      if ((found = window.Find(node))) return true;
      waits |= window.def && IsLoading(*window.def);
      if (window.def) open += " " + window.def->def_str;
    }
    return !waits;
  });
  // From the last opened view outwards through its parents, so a test can still ask about a node
  // whose window has closed.
  for (ViewDef* def = opened_; def && !found; def = def->parent_def) found = FindNode(*def, node);  // closed
  if (!found) ADD_FAILURE() << "no open window has a node " << node.Str() << "; open are:" << open;
  return found;
}

std::string Game::Text(const Node& node) {
  // These widgets have a text of their own; for others the visible texts inside are joined.
  if (node.As<XTextWidget>() || node.As<XButton>() || node.As<XEditBox>()) return node.GetText();
  std::string texts;
  if (node) ReadTexts(*node.As(), texts);
  return texts;
}

// An empty cell gives 0. No cell at all also gives 0, but fails the test.
int Game::Item(const Node& slot) {
  auto is_cell = [](BaseRender& render) { return dynamic_cast<ItemCell*>(&render) != nullptr; };
  auto* cell = static_cast<ItemCell*>(FindRender(slot, true, is_cell));
  if (!cell) ADD_FAILURE() << NameOf(slot.As()) << " has no cell of items";
  return cell && cell->GetItem() ? int(cell->GetItem()->item_id) : 0;
}

bool Game::RedDot(const Node& node) {
  auto is_dot = [](const auto& child) {  // of a cell of items
    auto* image = dynamic_cast<const XImage*>(child.get());
    // Only the picture's path tells a dot from other images in the cell.
    return image && image->isVisible() && image->getPath() == ResPath::GetRemindImg();
  };
  return node && (node.HasRemindFlag() || std::ranges::any_of(node.As()->getChildren(), is_dot));
}

std::string Game::Notices() const {
  std::string texts;
  // Hints are recognized by their layer, as they have no record of their own.
  for (const auto& notice : RenderUnit::Instance->GetUiNode()->getChildren())
    if (notice->getLocalZOrder() == COMMON_CONSTS::ZORDER_SYSTEM_HINT) ReadTexts(*notice, texts);
  return texts;
}

Node Game::FindDialog() const {
  for (const auto& window : RenderUnit::Instance->GetUiNode()->getChildren())
    if (window->isVisible() && window->getChildByName("rich_dialog")) return window;
  return {};
}

Game::AlertDialog Game::Dialog() {
  Node dialog = FindDialog();
  EXPECT_TRUE(dialog) << "the player isn't asked anything";
  return {*this, dialog};
}

bool Game::Visible(const NodeName& node) {
  XNode* found = N(node).As();
  return found && found->isShown();
}

// Presses a node only if a player could: it must be shown, enabled, on the screen and not covered.
// Tap does the same touch without these checks.
void Game::Click(const Node& node) {
  const XNode* pressed = node.As();
  const std::string name = NameOf(pressed);
  ASSERT_TRUE(pressed) << "there is nothing to press";
  ASSERT_TRUE(pressed->isShown()) << name << " is hidden";
  ASSERT_TRUE(!node.As<XWidget>() || node.IsEnabled()) << name << " is disabled";
  const Size size = node.GetContentSize(), screen = RenderUnit::Instance->GetSize();
  const Point middle = pressed->convertToWorldSpace({size.width / 2, size.height / 2});
  ASSERT_TRUE(middle.x >= 0 && middle.y >= 0 && middle.x < screen.width && middle.y < screen.height)
      << name << " is beside the screen";

  auto& router = Engine::Get<TouchRouter>();
  XWidget* found = router.Find(middle);
  // An entry may be pressed through a widget inside it, so there any touched widget below the node
  // will do.
  const bool is_held = BaseRender::Of(pressed) && IsIn(found, *pressed);  // by an item cell in the entry
  ASSERT_TRUE(is_held || found == FindTouched(pressed))
      << (found ? NameOf(found) + " lies over " + name : name + " is out of reach");
  ASSERT_TRUE(is_held || (size.width > 0 && size.height > 0)) << name << " is too small for a finger";
  // The widget ignores clicks until this time. The click starts over after the wait, as the window
  // may have changed by then.
  if (const double wait = found ? found->Field<double>("next_click") - NOW_TIME : 0; wait > 0) {
    Advance(wait + kFrame);
    return Click(node);
  }
  Engine::Get<Presses>().Wait();
  Tap(node);
}

void Game::Tap(const Node& node) {
  const Size size = node.GetContentSize();
  // Taken once, so press and release hit the same point even if the node grows or moves in
  // between.
  const Point middle = node.As()->convertToWorldSpace({size.width / 2, size.height / 2});
  for (auto kind : {XuiTouchEventType::Began, XuiTouchEventType::Ended})
    Engine::Get<TouchRouter>().Handle(kind, 0, middle);
}

Node Game::Row(const Node& node, int index) {
  const BaseRender* render = FindRender(node, false, [&](BaseRender& found) {
    // The node can be an entry itself and have the same index, so it is left out.
    return found.GetView() != node.As() && found.GetIndex() == index;
  });
  Node row = render ? render->GetView() : Node();
  // Lists without such entries count their items from 0, while `index` starts at 1.
  if (auto* list = node.As<XListView>(); list && !row) row = list->getItem(index - 1);
  if (!row) {
    ADD_FAILURE() << NameOf(node.As()) << " has no entry " << index;
    return {};
  }
  ScrollTo(*row.As());
  Advance(0.2);  // rows are drawn some time after they come into view
  return row;
}

int64_t Game::Count(int item_id) const { return BagData::Instance->GetItemNumInBagById(item_id); }

void Game::Wear(int item_id) {
  const ItemPtr item = BagData::Instance->GetItem(item_id);
  ASSERT_TRUE(item) << item_id;
  // Takes the same way as the game's own code for wearing, so the request it sends is the real
  // one.
  EquipLine::Of(item)->Do(EquipLine::Act::Wear, item, {});
  Advance(0.5);
}

void Game::Cond(Name id, bool value) { GameCondMgr::Instance->SetForceValue(id, value); }
int Game::Remind(Name id) const { return RemindManager::Instance->GetRemind(id); }
