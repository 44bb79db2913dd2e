#include <gtest/gtest.h>

#include "core/event_system.h"
#include "core/runner.h"
#include "core/timer_quest.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "feature.h"
#include "net/messages/system_0.h"
#include "realm/realm.h"

namespace {

struct FreeAtEnd {
  ~FreeAtEnd() { Object::FreeDeleted(); }
};

struct HeartCtrl : BaseController {
  int64_t server_time = 0;
  void Init() override {
    BaseController::Init();
    RegisterProtocol([this](SCHeartBeatAck& ack) { server_time = ack.server_time; });
  }
};

// Through real sockets to the local realm, which then drops the link.
TEST(Login, ConnectsToTheServerOfTheList) {
  FreeAtEnd last;
  LogSink old_sink = SetLogSink([](const std::string&, bool) {});
  Engine engine{{.gpu = false, .sound = false}};
  Own<Runner> runner = New<Runner>();
  Own<EventSystem> events = New<EventSystem>();
  Own<TimerQuest> timers = New<TimerQuest>();
  Own<GameNet> game = New<GameNet>();
  Own<Object> login = Module::Find("LoginCtrl")();
  Own<HeartCtrl> heart = New<HeartCtrl>();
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
  ASSERT_TRUE(wait_for([&] { return game->IsGameServerConnected(); }));
  CSHeartBeatReq().EncodeAndSend();
  EXPECT_TRUE(wait_for([&] { return heart->server_time > 0; }));
  realm.game.DropAll();
  EXPECT_TRUE(wait_for([&] { return !game->IsGameServerConnected(); }));
  ResetGlobals();
  SetLogSink(old_sink);
}

}  // namespace
