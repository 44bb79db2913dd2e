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
#include "engine/scene/scheduler.h"
#include "engine/text/text.h"
#include "engine/widgets/list_view.h"
#include "net/messages/system_0.h"
#include "net/messages/system_26.h"
#include "realm/realm.h"
#include "ui/api.h"
#include "ui/render_unit.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/remind_manager.h"
#include "ui/view_manager.h"
#include "ui/window/legible.h"

namespace {

constexpr double kFrame = 1 / 30.0;

// What every feature stands on, as far as it is built.
const std::set<std::string> kFoundation = {"RenderUnit",    "GameVoManager", "ViewManager", "GameCondMgr",
                                           "UiInstanceMgr", "RemindManager", "ItemData",    "RoleCtrl",
                                           "TimeCtrl",      "OtherCtrl",     "CommonCtrl",  "SysMsgCtrl"};

SCCreateMainRole MainRole() {
  SCCreateMainRole role;
  role.obj_id = 1;
  role.all_name = "剑客\\\\0";
  role.attr.Set(OBJ_ATTR::ENTITY_ID, 1001);
  role.attr.Set(OBJ_ATTR::CREATURE_LEVEL, 100);
  role.attr.Set(OBJ_ATTR::ACTOR_PROF, 1);
  return role;
}

}  // namespace

Game::FreeAtEnd::~FreeAtEnd() { Object::FreeDeleted(); }

Game::Game(const std::vector<std::string>& modules, bool draws, Size frame)
    : old_sink_(SetLogSink(
          [this](const std::string& line, bool warning) { (warning ? faults_ : logged_) += line + "\n"; })),
      engine_({.package_path = MERGED_DATA,
               .gpu = draws,
               .sound = false,
               .visible = false,
               .frame_width = int(frame.width),
               .frame_height = int(frame.height)}) {
  PortBase::ForgetAsked();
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
  for (const std::string& name : AllModules().game)
    if (wanted.contains(name)) create(name);
  Recv(MainRole());
  Advance(1.1);
  net.sent.clear();
}

Game::~Game() {
  LookAtTexts();
  for (auto& shot : shots_) EXPECT_TRUE(shot.get());
  while (!modules_.empty()) modules_.pop_back();
  for (auto& unstub : unstub_) unstub();
  SetLogSink(old_sink_);
  EXPECT_EQ(faults_, "");
  if (testing::Test::HasFailure())
    for (const std::string& port : PortBase::Asked()) std::cout << "nobody answers " << port << "\n";
  ResetGlobals();
  ForgetCaches();
}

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
    return int64_t(TimeUtil::NowDayTimeStart(GetServerTime())) - (day - 1) * 86400;
  };
  SCOpenServerDays days;
  days.open_server_day = open;
  days.open_server_time = begin(open);
  days.combined_server_day = merged;
  if (merges) days.combined_server_time = begin(merged);
  Recv(days);
  Recv(ProtocolIDConst::Dream, 23, UShort(merges), UShort(0), UChar(0), UInt(0));
}

Body Game::Sent(int sys_id, int cmd_id) const {
  auto is_it = [&](const auto& sent) { return sent.first == MsgType(sys_id, cmd_id); };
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

Player& Game::UseRealm() {
  GLOBAL_CONFIG = Realm::GetConfig(1);
  const int log_in = MsgType(ProtocolIDConst::Login, 1), make_role = MsgType(ProtocolIDConst::Login, 2);
  const Body account(Str("guest"), Int(1)), role(Str("剑客"), UChar(GameEnum::MALE), UChar(1), Str());
  auto memory = std::make_shared<Memory>();
  CSLoginRoleReq enter;
  Player before(
      [&](int type, const Body& answer) {  // the role is there since another day
        MsgReader in(answer.Bytes(), type);
        if (type == make_role && in.UChar() == 0) enter.role_id = in.UInt();
      },
      memory);
  before.Recv(log_in, account.Bytes());
  before.Recv(make_role, role.Bytes());

  server_.emplace([this](int type, const Body& body) { net.on_recv(type, net.net_id, body.Bytes()); },
                  memory);
  answered_ = net.sent.size();
  server_->Recv(log_in, account.Bytes());
  server_->Recv(enter.msg_type, enter.Encode().Bytes());
  return *server_;
}

void Game::Advance(double seconds) {
  for (; seconds > 1e-6; seconds -= kFrame) {
    for (; server_ && answered_ < net.sent.size(); ++answered_) {
      const auto [type, body] = net.sent[answered_];
      server_->Recv(type, body);
    }
    double elapsed = std::min(seconds, kFrame);
    HIGH_TIME_NOW = XCommon::getHighPrecisionTime();
    engine_.RunPosted();
    NOW_TIME += elapsed;
    XuiApi::Update();
    Runner::Instance->Update(NOW_TIME, elapsed);
    Engine::Get<Scheduler>().Update(float(elapsed));
    Engine::Get<Animations>().Update(elapsed);
    Object::FreeDeleted();
  }
}

bool Game::Until(const std::function<bool()>& done) {
  constexpr int kMostFrames = 3000;
  for (int i = 0; i < kMostFrames && !done(); ++i) {
    Advance(kFrame);
    std::this_thread::sleep_for(std::chrono::milliseconds(i < 10 ? 0 : 1));
  }
  return done();
}

void Game::Shot(const std::string& folder, const std::string& name) {
  Image frame = Engine::Get<App>().ReadFrame();
  while (Engine::Get<Pictures>().IsPainting()) {  // the ground asks for its pieces one by one
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    engine_.RunPosted();
    if (!Engine::Get<Pictures>().IsPainting()) frame = Engine::Get<App>().ReadFrame();
  }
  shots_.push_back(std::async(std::launch::async, WritePng, folder + "/" + name + ".png", std::move(frame)));
}

namespace {
bool IsLoading(const ViewDef& def) {
  if (!def.open) return false;
  if (def.view_obj && !def.view_obj->IsLoadedIndex(def.view_obj->GetShowIndex())) return true;
  return std::any_of(def.child_group.begin(), def.child_group.end(),
                     [](const auto& page) { return IsLoading(*page); });
}

// Its pages come first: they lie on top.
Node FindNode(const ViewDef& def, const NodeName& name) {
  for (const auto& page : def.child_group)
    if (Node node = page->open ? FindNode(*page, name) : Node()) return node;
  return def.view_obj && def.view_obj->Has(name) ? def.view_obj->N(name) : Node();
}
}  // namespace

void Game::Open(const std::string& view) {
  ASSERT_TRUE(ViewManager::Instance->OpenViewByDef(view)) << view << " can't be opened";
  opened_ = ViewKey(view);
  const ViewDef& window = *opened_->GetRoot();
  ASSERT_TRUE(window.view_obj) << view << " has no window: is its controller among this game's modules?";
  EXPECT_TRUE(Until([&] { return !IsLoading(window); })) << view << " isn't ready";
  LookAtTexts();
}

void Game::LookAtTexts() {
  if (!RenderUnit::Instance) return;
  for (const auto& window : RenderUnit::Instance->GetUiNode()->getChildren())
    for (const std::string& fault : FindIllegible(*window)) faults_ += fault + "\n";
}

Node Game::N(const NodeName& node) const {
  for (ViewDef* def = opened_; def; def = def->parent_def)
    if (Node found = FindNode(*def, node)) return found;
  ADD_FAILURE() << "no open window has a node " << node.Str();
  return {};
}

std::string Game::Notices() const {
  std::string texts;
  std::function<void(XNode*)> read = [&](XNode* node) {
    if (auto* text = dynamic_cast<XTextWidget*>(node))
      texts += (texts.empty() ? "" : "|") + text->getString();
    for (const auto& child : node->getChildren())
      if (child->isVisible()) read(child);
  };
  for (const auto& notice : RenderUnit::Instance->GetUiNode()->getChildren())
    if (notice->getLocalZOrder() == COMMON_CONSTS::ZORDER_SYSTEM_HINT && notice->isVisible()) read(notice);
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

bool Game::Visible(const NodeName& node) const {
  XNode* found = N(node).As();
  return found && found->isShown();
}

void Game::Click(const Node& node) {
  XNode* pressed = node.As();
  auto* widget = node.As<XWidget>();
  std::string name = pressed ? pressed->getName() : "nothing";
  ASSERT_TRUE(pressed && pressed->isShown() && (!widget || widget->isEnabled()))
      << name << " can't be pressed";
  while (pressed && (!widget || !widget->isTouchEnabled())) {
    pressed = pressed->getParent();
    widget = dynamic_cast<XWidget*>(pressed);
  }
  const Size size = node.GetContentSize();
  const Point middle = node.As()->convertToWorldSpace({size.width / 2, size.height / 2});
  auto& router = Engine::Get<TouchRouter>();
  ASSERT_EQ(router.Find(middle), widget) << "something lies over " << name;
  router.Handle(XuiTouchEventType::Began, 0, middle);
  router.Handle(XuiTouchEventType::Ended, 0, middle);
}

Node Game::Row(const Node& node, int index) {
  auto* list = node.As<XListView>();
  XNode* row = list ? list->getItem(index - 1) : nullptr;
  if (!row) {
    ADD_FAILURE() << "the list has no entry " << index;
    return {};
  }
  const Size size = list->getContentSize();
  const Point there = list->getInnerPosition() + row->getPosition();
  list->setInnerPosition(list->getInnerPosition() + Point{size.width / 2, size.height / 2} - there);
  Advance(2 * kFrame);  // it is drawn when it comes into view
  return row;
}

void Game::Cond(Name id, bool value) { GameCondMgr::Instance->SetForceValue(id, value); }
int Game::Remind(Name id) const { return RemindManager::Instance->GetRemind(id); }
