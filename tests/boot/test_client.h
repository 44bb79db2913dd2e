// Runs the client as successive processes with the same data folder, and ends it at any moment.
#pragma once
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "boot/client.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "realm/realm.h"
#include "tests/engine/fake_binder.h"
#include "tests/engine/fake_http.h"
#include "tests/net/fake_net.h"

struct FreeAtEnd {
  ~FreeAtEnd() { Object::FreeDeleted(); }
};

// One run, with everything that a process has.
struct ClientRun {
  FreeAtEnd last;
  Engine engine;
  FakeHttp* http = nullptr;
  FakeNet* net = nullptr;
  FakeBinder* binder = nullptr;
  Own<Client> client;

  ClientRun(const std::string& folder, const Client::Options& options, bool faked,
            const std::string& package = MERGED_DATA)
      : engine({.data_path = folder, .package_path = package, .gpu = false, .sound = false}) {
    if (faked)
      http = &FakeHttp::Provide(), net = &FakeNet::Provide(), binder = &FakeBinder::Provide(),
      binder->answers["call_get_net_state"] = "2";
    client = New<Client>(options);
  }
};

struct ClientTest : testing::Test {
  // In memory if there is some, as updates write thousands of files.
  std::string folder = (std::filesystem::exists("/dev/shm") ? "/dev/shm/" : testing::TempDir()) +
                       "client_test" + std::to_string(getpid()) + "/";
  std::string package = MERGED_DATA;
  Realm realm;
  std::optional<ClientRun> run;
  std::string logged;
  LogSink old_sink = SetLogSink([this](const std::string& line, bool) { logged += line + "\n"; });
  size_t objects = Object::LiveCount();

  void SetUp() override { std::filesystem::remove_all(folder); }
  void TearDown() override {
    run.reset();
    SetLogSink(old_sink);
    ForgetCaches();
    ResetGlobals();
    std::filesystem::remove_all(folder);
    EXPECT_EQ(Object::LiveCount(), objects);
  }

  // Ends the last run, and starts a new one.
  ClientRun& Start(Platform platform = Platform::Linux) {
    run.reset();
    run.emplace(folder, Client::Options{platform, realm.InitUrl(), true}, true, package);
    run->http->pages = realm.web.Pages();
    return *run;
  }
  // The same with real sockets. `enter`: log in automatically.
  void StartOnNet(bool enter = true) {
    run.reset();
    run.emplace(folder, Client::Options{.init_url = realm.InitUrl(), .enter = enter}, false);
  }
  void Frame(int count = 1, double elapsed = 1 / 60.0) {
    if (!run) return;
    for (; count > 0; --count) {
      run->engine.RunPosted();
      run->client->Update(elapsed);
      Object::FreeDeleted();
    }
  }
  std::string Task() const {
    LoaderTask* task = MainLoader::Instance->GetTask();
    return task ? task->Name() : "";
  }
  // False when the task doesn't come within so many seconds.
  bool Reach(const std::string& task, double seconds = 60) {
    for (double passed = 0; passed < seconds && Task() != task; passed += 0.1) Frame(1, 0.1);
    return Task() == task;
  }
  std::vector<std::string> Asked() const {
    std::vector<std::string> pages;
    for (auto& request : run->http->asked) pages.push_back(request.url.substr(0, request.url.find('?')));
    return pages;
  }
};
