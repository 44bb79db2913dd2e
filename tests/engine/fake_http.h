// Stands in for the network: a test sets the page of each address.
#pragma once
#include <map>

#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/io/http.h"

struct FakeHttp : Http {
  // Takes the place of the real one; call it before the first use.
  static FakeHttp& Provide() {
    auto fake = std::make_unique<FakeHttp>();
    FakeHttp& http = *fake;
    Engine::Provide<Http>(std::move(fake));
    return http;
  }

  int Send(Request request, Done done) override {
    asked.push_back(request);
    int id = int(asked.size());
    waiting[id] = std::move(done);
    Engine::Instance->Post([this, id, request = std::move(request)] {
      auto entry = waiting.extract(id);
      if (entry.empty()) return;  // cancelled
      auto page = pages.find(request.url.substr(0, request.url.find('?')));
      int64_t size = page == pages.end() ? -1 : int64_t(page->second.size());
      bool file = !request.save_to.empty();
      if (size >= 0 && file) UtilEx::writeText(request.save_to, page->second);
      if (entry.mapped()) entry.mapped()(size, size < 0 || file ? "" : page->second);
    });
    return id;
  }
  void Cancel(int id) override { waiting.erase(id); }
  int64_t GetReceived(int) const override { return 0; }

  std::map<std::string, std::string> pages;  // by address without the query; all others fail
  std::vector<Request> asked;
  std::map<int, Done> waiting;
};
