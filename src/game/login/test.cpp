#include <thread>

#include "core/agent_adapter.h"
#include "engine/app/app.h"
#include "engine/engine.h"
#include "engine/scene/touch.h"
#include "engine/text/text_input.h"
#include "game/login/login_ctrl.h"
#include "game/scene/api.h"
#include "tests/boot/test_client.h"
#include "tests/game.h"
#include "ui/common/role_name.h"

namespace {

// --- as a player goes, with touches and keys, over real sockets ---

struct LoginTest : ClientTest {
  LoginTest() { realm.Publish(); }

  // Frames until then. What the client asks for between two of them, a restart, happens too.
  template <class F>
  bool Until(F reached) {
    for (int i = 0; i < 5000 && !(run && reached()); ++i) {
      if (!run || Engine::Get<App>().GetNext() == App::Next::Restart) ++starts, StartOnNet(false);
      Frame(1, 0.02);
      Engine::Get<Scheduler>().Update(0.02f);
      realm.Update(1);
    }
    return run && reached();
  }
  int starts = 0;

  static Node Find(const char* window, const char* node) {
    BaseView* view = ViewManager::Instance ? ViewManager::GetView(window) : nullptr;
    return view && view->IsOpen() && view->IsLoadedIndex(0) && view->Has(node) ? view->N(node) : Node();
  }
  static Point Middle(const Node& node) {
    const Size size = node.GetContentSize();
    return node.As()->convertToWorldSpace({size.width / 2, size.height / 2});
  }
  static void Touch(const Node& node) {
    const Point at = Middle(node);
    Engine::Get<TextInput>().Touched(at);
    Engine::Get<TouchRouter>().Handle(XuiTouchEventType::Began, 0, at);
    Engine::Get<TouchRouter>().Handle(XuiTouchEventType::Ended, 0, at);
  }
  // Once nothing lies over it.
  void Press(const char* window, const char* node) {
    auto is_free = [&] {
      const Node found = Find(window, node);
      return found && Engine::Get<TouchRouter>().Find(Middle(found)) == found.As();
    };
    ASSERT_TRUE(Until(is_free)) << window << " has no " << node << " to press\n" << logged;
    Touch(Find(window, node));
    int frames = 0;
    Until([&] { return ++frames > 12; });  // nobody presses faster
  }
  void Type(const char* window, const char* box, const std::string& text) {
    Press(window, box);
    auto& keys = Engine::Get<TextInput>();
    keys.Key(EditKey::SelectAll);
    keys.Commit(text);
  }
  bool IsOpen(const char* window) {
    return Until([=] { return bool(Find(window, "layer_root")); });
  }
  bool IsInScene(const std::string& name) {
    return Until([&] {
      return RoleData::Instance && RoleData::Instance->GetRoleName() == name && SceneApi::GetSceneId() == 1;
    });
  }
  // One of the notices that show.
  bool IsTold(const std::string& text) {
    return Until([&] { return logged.find(text) != logged.npos; });
  }
};

TEST_F(LoginTest, GoesFromTheAccountIntoTheSceneAndBackThroughACutConnection) {
  Type("AgentLogin", "edit_idinput_1", "一二三四五六七");  // 21 bytes
  Press("AgentLogin", "btnLogin");
  EXPECT_FALSE(Feature::IsOpenByDef("ServerList"));
  Type("AgentLogin", "edit_idinput_1", "一二三四五六ab");
  Press("AgentLogin", "btnLogin");
  Press("ServerList", "btnEnter");

  Type("RoleCreate", "editName", "听*客");
  Press("RoleCreate", "btnCreate");
  EXPECT_FALSE(RoleData::Instance->GetRoleID());
  Type("RoleCreate", "editName", "听 雨 客");
  Press("RoleCreate", "btnCreate");
  ASSERT_TRUE(IsInScene("听雨客")) << logged;
  for (const char* window : {"AgentLogin", "ServerList", "RoleSelect", "RoleCreate"})
    EXPECT_FALSE(Feature::IsOpenByDef(window)) << window;

  starts = 0;
  realm.game.DropAll();
  ASSERT_TRUE(Until([&] { return starts == 1; }));
  ASSERT_TRUE(IsInScene("听雨客")) << logged;
}

// --- its parts ---

const std::vector<std::string> kModules{"LoginCtrl", "PerloadCtrl", "GameMapHelper", "GuajiCtrl", "Scene"};

RoleInfo MakeRole(int id, const char* name, int sex, int prof) {
  RoleInfo role;
  role.role_id = id;
  role.name = name;
  role.sex = sex;
  role.prof = prof;
  role.level = 100;
  role.circle = 3;
  return role;
}

// For people: run with --gtest_also_run_disabled_tests, then look into out/.
TEST(LoginPictures, DISABLED_Windows) {
  Game g(kModules, true);
  Own<AgentAdapter> agent = New<AgentAdapter>();
  Value servers = Value::NewTable();
  for (int i = 1; i < 12; ++i)
    servers.Push({{"id", i},
                  {"name", std::to_string(i) + "区 青云"},
                  {"flag", i == 3},
                  {"open_time", i > 9 ? 4e9 : 0}});
  Value list = Value::NewTable();
  for (const char* name : {"1-100区", "101-200区"}) list.Push({{"areaName", name}, {"list", servers}});
  GLOBAL_CONFIG = {{"server_info", {{"server_list", list}}},
                   {"param_list", {{"notice", "一、新区开放\n二、修正若干问题"}}}};
  auto shot = [&](const std::string& name) {
    for (int i = 0; i < 100; ++i) {  // large pictures are painted by a worker
      g.Advance(0.03);
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    g.Shot("login_" + name);
  };
  auto show = [&](const char* window) {
    LoginCtrl::Instance->ShowLogin(window);
    shot(window);
  };
  show("AgentLogin");
  LoginCtrl::Tell(L("Login.IdErro"));
  g.Advance(0.3);
  g.Shot("login_refused");
  show("ServerList");
  Feature::OpenViewByDef("Notice");
  shot("Notice");
  Feature::CloseViewByDef("Notice");
  LoginCC::Instance->role_list = {MakeRole(1, "慕容长风", 0, 1), MakeRole(2, "云若雪", 1, 2)};
  show("RoleSelect");
  ViewManager::GetView("RoleSelect")->N("btnDelete").Click();
  shot("delete");
  g.Dialog().Cancel();
  show("RoleCreate");
  g.Recv(SCTransmitBegin());
  shot("CrossLoading");
}

}  // namespace
