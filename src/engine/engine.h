// The platform layer as one object: made at the start, torn down whole, and made again on a restart.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

class Engine {
 public:
  struct Options {
    std::string data_path;     // writable folder, ends in a separator; "" = a fresh temporary one
    std::string package_path;  // shipped with the program: the merged data folder
    bool gpu = true;           // false: nothing is drawn, everything else works (tests)
    bool sound = true;
    bool visible = true;                    // false: the window is off-screen
    int frame_width = 0, frame_height = 0;  // 0: the client asks for a window of its own size
  };

  explicit Engine(Options options);
  ~Engine();
  static Engine* Instance;

  const Options& GetOptions() const { return options_; }

  // Returns a part of the layer (files, HTTP, pictures, input...). Each is created at the first call, and
  // destroyed with the engine, in reverse order. Tests call Provide before the first use to replace one.
  template <class T>
  static T& Get();
  template <class T>
  static void Provide(std::unique_ptr<T> part);

  // Any thread may post a call. The script thread runs them at the start of the next frame.
  void Post(std::function<void()> call);
  void RunPosted();

 private:
  struct PartBase {
    virtual ~PartBase() = default;
    size_t id = 0;
  };
  template <class T>
  struct Part : PartBase {
    std::unique_ptr<T> object;
  };
  static size_t NewPartId();
  template <class T>
  static size_t PartId() {
    static const size_t id = NewPartId();
    return id;
  }
  void* Find(size_t id) const { return id < parts_.size() ? parts_[id] : nullptr; }
  void Add(size_t id, void* object, std::unique_ptr<PartBase> part);

  Options options_;
  bool temporary_ = false;
  std::vector<void*> parts_;                      // by id
  std::vector<std::unique_ptr<PartBase>> owned_;  // in order of making
  struct Inbox;
  std::shared_ptr<Inbox> inbox_;
};

template <class T>
T& Engine::Get() {
  if (void* found = Instance->Find(PartId<T>())) return *static_cast<T*>(found);
  Provide(std::make_unique<T>());
  return *static_cast<T*>(Instance->Find(PartId<T>()));
}

template <class T>
void Engine::Provide(std::unique_ptr<T> object) {
  auto part = std::make_unique<Part<T>>();
  T* raw = object.get();
  part->object = std::move(object);
  Instance->Add(PartId<T>(), raw, std::move(part));
}
