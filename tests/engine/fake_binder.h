// Stands in for the device: a test sets its answers, and reads the calls.
#pragma once
#include "engine/engine.h"
#include "engine/io/platform_binder.h"

struct FakeBinder : PlatformBinder {
  // Takes the place of the real one; call it before the first use.
  static FakeBinder& Provide() {
    auto fake = std::make_unique<FakeBinder>();
    FakeBinder& binder = *fake;
    Engine::Provide<PlatformBinder>(std::move(fake));
    return binder;
  }

  std::map<std::string, std::string> answers;              // by the name of the call
  std::vector<std::pair<std::string, std::string>> asked;  // name and first argument

 protected:
  std::string Answer(const std::string& name, const std::string& a, const std::string&) override {
    asked.emplace_back(name, a);
    return answers[name];
  }
};
