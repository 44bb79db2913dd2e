/*
 * Keeps the layer's parts in two lists: one finds them by id, the other owns them. Get and Provide
 * work on `Instance`, so an engine must exist first. Calls from other threads wait in the inbox,
 * under its lock, until RunPosted takes them.
 */
#include "engine/engine.h"

#include <unistd.h>

#include <filesystem>
#include <mutex>

#include "engine/base/guard.h"

struct Engine::Inbox {
  std::mutex lock;
  std::vector<std::function<void()>> calls;
};

Engine* Engine::Instance = nullptr;

Engine::Engine(Options options) : options_(std::move(options)), inbox_(std::make_shared<Inbox>()) {
  Instance = this;
  if (options_.data_path.empty()) {
    std::string folder = (std::filesystem::temp_directory_path() / "client-XXXXXX").string();
    if (!mkdtemp(folder.data())) throw std::runtime_error("no temporary folder: " + folder);
    options_.data_path = folder + "/";
    temporary_ = true;
  }
}

Engine::~Engine() {
  // The list is asked again each time, so a part that a destructor creates through Get is
  // destroyed too.
  while (!owned_.empty()) {
    auto last = std::move(owned_.back());
    owned_.pop_back();
    parts_[last->id] = nullptr;
    last.reset();
  }
  if (temporary_) {
    std::error_code ignored;
    std::filesystem::remove_all(options_.data_path, ignored);
  }
  if (Instance == this) Instance = nullptr;
}

size_t Engine::NewPartId() {
  static size_t count = 0;
  return count++;
}

void Engine::Add(size_t id, void* object, std::unique_ptr<PartBase> part) {
  if (parts_.size() <= id) parts_.resize(id + 1);
  parts_[id] = object;
  part->id = id;
  owned_.push_back(std::move(part));
}

void Engine::Post(std::function<void()> call) {
  std::lock_guard guard(inbox_->lock);
  inbox_->calls.push_back(std::move(call));
}

void Engine::RunPosted() {
  std::vector<std::function<void()>> calls;
  {
    std::lock_guard guard(inbox_->lock);
    // The calls run without the lock, so they may post more, which wait for the next RunPosted.
    calls.swap(inbox_->calls);
  }
  for (auto& call : calls) Guard(call);
}
