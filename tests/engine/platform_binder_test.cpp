/*
 * Checks how calls to the platform are answered. Without a callback JsonCall returns the answer
 * itself; with one it returns an empty string, and the answer waits, like triggered events, until
 * Engine::RunPosted. A subclass can take over the callback and answer whenever it likes, and the
 * plain PlatformBinder answers as a desktop without a window.
 */
#include "engine/io/platform_binder.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/io/files.h"
#include "tests/engine/fake_binder.h"

namespace {

TEST(PlatformBinder, AnswersAndEventsComeInALaterFrame) {
  Engine engine{{.gpu = false, .sound = false}};
  FakeBinder& binder = FakeBinder::Provide();
  binder.answers["call_open_alert_dialog"] = "positive";
  std::string told;
  auto tell = [&](const std::string& text) { told += text + ";"; };
  EXPECT_EQ(binder.JsonCall("call_open_alert_dialog", "{}"), "positive");
  EXPECT_EQ(binder.JsonCall("call_open_alert_dialog", "{}", "", tell), "");
  binder.JsonBind("event", nullptr);
  binder.Trigger("nobody", "x");
  binder.JsonBind("event", [&](const std::string&) { told += "replaced;"; });
  binder.JsonBind("event", [&](const std::string& text) {
    // The handler removes itself and then still uses what it has captured, so it must stay alive
    // until it returns. The second event was triggered while the handler was bound, but it is
    // looked up on delivery and finds none.
    binder.JsonBind("event", nullptr);  // served once
    tell(text);
  });
  binder.Trigger("event", "turned");
  binder.Trigger("event", "again");
  EXPECT_EQ(told, "");
  engine.RunPosted();
  EXPECT_EQ(told, "positive;turned;");
}

TEST(PlatformBinder, LeavesACallbackToAnSdk) {
  struct Sdk : PlatformBinder {
    Callback waiting;
    void AnswerLater(const std::string&, const std::string&, const std::string&, Callback callback) override {
      // Nothing is posted here, so RunPosted has nothing to deliver until the test calls the kept
      // callback.
      waiting = std::move(callback);
    }
  };
  Engine engine{{.gpu = false, .sound = false}};
  Sdk sdk;
  std::string told;
  sdk.JsonCall("call_agent_pay", "", "", [&](const std::string& text) { told = text; });
  engine.RunPosted();
  EXPECT_EQ(told, "");
  sdk.waiting("paid");
  EXPECT_EQ(told, "paid");
}

// Calls that a desktop answers without a window, and those that must fail there.
TEST(PlatformBinder, AnswersForADesktop) {
  Engine engine{{.gpu = false, .sound = false, .visible = false}};
  PlatformBinder binder;
  int warnings = 0;
  LogSink old = SetLogSink([&](const std::string&, bool) { ++warnings; });
  EXPECT_GT(std::stoll(binder.JsonCall("call_get_device_mem_size")), 100 << 20);
  EXPECT_TRUE(binder.JsonCall("call_get_mem_status").starts_with(R"({"free":)"));
  EXPECT_GT(std::stoi(binder.JsonCall("call_get_battery_level")), 0);
  // An unknown call gives an empty answer and no warning.
  EXPECT_EQ(binder.JsonCall("call_unknown"), "");
  EXPECT_EQ(warnings, 0);
  // Nobody can be asked without a window, so the answer is no, even if the request can't be
  // parsed.
  EXPECT_EQ(binder.JsonCall("call_open_alert_dialog", R"({"message": "退出游戏?", "cancelable": false})"),
            "negative");
  EXPECT_EQ(binder.JsonCall("call_open_alert_dialog", "broken"), "negative");
  binder.JsonCall("call_open_url", "http://127.0.0.1/");
  binder.JsonCall("call_update_package", R"({"url": 3})");
  // Four calls that can't be carried out have left four warnings.
  EXPECT_EQ(warnings, 4);
  SetLogSink(old);
}

}  // namespace
