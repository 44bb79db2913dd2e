#include <gtest/gtest.h>

#include "core/agent_adapter.h"
#include "core/event_system.h"
#include "core/runner.h"
#include "core/timer_quest.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "feature.h"
#include "realm/realm.h"

namespace {

struct FreeAtEnd {
  ~FreeAtEnd() { Object::FreeDeleted(); }
};

// Through real sockets and HTTP to the local realm, which drops the link in the end.
TEST(Login, BringsARoleInThatCanPay) {
  FreeAtEnd last;
  LogSink old_sink = SetLogSink([](const std::string&, bool) {});
  Engine engine{{.gpu = false, .sound = false}};
  Own<Runner> runner = New<Runner>();
  Own<EventSystem> events = New<EventSystem>();
  Own<TimerQuest> timers = New<TimerQuest>();
  Own<GameNet> game = New<GameNet>();
  Own<AgentAdapter> agent = New<AgentAdapter>();
  Own<Object> vos = Module::Find("GameVoManager")(), windows = Module::Find("ViewManager")();
  Own<Object> role = Module::Find("RoleCtrl")();
  Own<Object> login = Module::Find("LoginCtrl")();
  Realm realm;
  auto wait_for = [&](auto done) {
    for (int i = 0; i < 1000 && !done(); ++i) {
      engine.RunPosted();
      realm.Update(1);
    }
    return done();
  };

  GLOBAL_CONFIG = {{"param_list", realm.param_list}};
  Object::Fire(AppEventType::GAME_START_COMPLETE);
  ASSERT_TRUE(wait_for([] { return RoleData::Instance->GetRoleID() != 0; }));
  const int64_t diamonds = RoleData::Instance->GetAllDiamond();
  agent->Pay(RoleData::Instance->GetRoleID(), 6, 1, 0, 0, 1);
  EXPECT_TRUE(wait_for([&] { return RoleData::Instance->GetAllDiamond() == diamonds + 600; }));
  realm.game.DropAll();
  EXPECT_TRUE(wait_for([&] { return !game->IsGameServerConnected(); }));
  ResetGlobals();
  SetLogSink(old_sink);
}

}  // namespace
