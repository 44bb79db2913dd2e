// The base of everything that owns callbacks: controllers, protocol handlers, data holders, windows, scene objects.
//
// New<T>() constructs, then runs Init(); DeleteMe() runs Delete() and ends all that the object owns, newest first. The
// memory itself goes when the next frame begins, so an object may delete itself from its own callback.
#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/error.h"
#include "core/event.h"
#include "core/fn.h"

class Object;

// A game object as a value; reads as null once the object is deleted.
Value Box(Object* object);

// Owns a child object: it ends when this is set to something else, or with the owner.
template <class T>
class Own {
 public:
  Own() = default;
  Own(std::nullptr_t) {}
  explicit Own(T* object) : object_(object) {}
  Own(Own&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
  template <IsA<T> U>
  Own(Own<U>&& other) : object_(other.Release()) {}
  Own& operator=(Own other) noexcept {
    std::swap(object_, other.object_);
    return *this;
  }
  ~Own() {
    if (object_) object_->DeleteMe();
  }

  T* get() const { return object_.get(); }
  T* operator->() const {
    if (!object_) throw ScriptError("an object is used that does not exist");
    return object_.get();
  }
  T& operator*() const { return *operator->(); }
  operator T*() const { return object_.get(); }
  explicit operator bool() const { return bool(object_); }
  T* Release() { return std::exchange(object_, nullptr).get(); }

 private:
  Weak<T> object_;
};

// A second instance of a singleton replaces the first one, isn't made, or is an error of the caller. All three are reported.
enum class SecondInstance { TakesOver, Refused, Error };

class Object : public Tracked {
 public:
  static constexpr SecondInstance kSecondInstance = SecondInstance::TakesOver;

  Object();
  virtual ~Object();

  virtual void Init() { flags_ |= kInit; }       // replaces a constructor; call the base first
  virtual void Delete() { flags_ |= kDeleted; }  // replaces a destructor; call the base last
  void DeleteMe();
  bool IsDeleted() const { return deleting_; }

  // A child: it ends before this object does.
  template <class T, class... A>
  Own<T> New(A&&... arguments);

  // Ties a callback to this object, for handing it to another one that stores it.
  template <class F>
  auto Tie(F call);
  // The same for a callback that another object hands over. It gets this object as its first argument, so that it needn't capture objects
  // that may be deleted: cc->On([slot](QiTianCC& cc) { cc.SendDress(slot); })
  template <class F>
  auto On(F call);

  // --- time, on the game clock; a timer is a number, and cancelling an old one is harmless ---
  int AddDelayTimer(std::function<void()> call, double delay);
  int AddTimesTimer(std::function<void()> call, double interval, int times);
  int AddRunQuest(std::function<void()> call, double interval);  // for ever
  void CancelQuest(int& timer);                                  // and sets it to 0
  void EndQuest(int& timer);                                     // calls it now, see TimerQuest
  int AddCountDown(double total, double interval, std::function<void(double elapsed, double total)> call);
  void RemoveCountDown(int& count_down);

  // --- events, see event.h ---
  template <class... A>
  EventHandle Bind(const Event<void(A...)>& event, std::type_identity_t<CallFor<void(A...)>> call) {
    return BindCall(event, std::move(call));
  }
  // Several events, whatever their values.
  void Bind(std::initializer_list<EventId> events, const CallFor<void()>& call) {
    for (EventId event : events) BindCall(event, call);
  }
  void UnBind(EventHandle& handle);
  template <class... A>
  static void Fire(const Event<void(A...)>& event, std::type_identity_t<A>... arguments) {
    FireArgs(event, {ToValue(arguments)...}, false);
  }
  template <class... A>
  static void FireNextFrame(const Event<void(A...)>& event, std::type_identity_t<A>... arguments) {
    FireArgs(event, {ToValue(arguments)...}, true);
  }

  // --- events of one object: a function can be bound to those of this object alone ---
  template <class... A>
  void DispatchEvent(const Event<void(A...)>& event, std::type_identity_t<A>... arguments) {
    DispatchArgs(event, {ToValue(arguments)...});
  }
  template <class... A>
  EventHandle Bind(Object* source, const Event<void(A...)>& event,
                   std::type_identity_t<CallFor<void(A...)>> call) {
    return BindTo(source, event, std::move(call));
  }

  // Frees deleted objects; called between frames.
  static void FreeDeleted();
  static size_t LiveCount();

 protected:
  // CloseScope ends everything that was tied, bound or made since OpenScope: a window's content.
  void OpenScope();
  void CloseScope();
  // Its children, and theirs. The call may delete some.
  void ForChildren(const std::function<void(Object& child)>& call) const;

 private:
  template <class T, class... A>
  friend Own<T> New(A&&... arguments);
  enum : uint8_t { kInit = 1, kDeleted = 2 };
  template <class T>
  static Value ToValue(const T& argument) {
    if constexpr (std::is_convertible_v<T, Object*>)
      return Box(argument);
    else
      return Value(argument);
  }
  EventHandle BindCall(EventId event, AnyCall call);
  EventHandle BindTo(Object* source, EventId event, AnyCall call);
  static void FireArgs(EventId event, Args arguments, bool next_frame);
  void DispatchArgs(EventId event, const Args& arguments);
  void RunInit();
  void EndScope();
  void Adopt(Object* child);
  const Ref<Life>& CurrentLife() const { return scopes_.back(); }

  struct Child {
    Weak<Object> object;
    size_t scope;
  };
  std::vector<Ref<Life>> scopes_;  // the object's own life, then that of its open scope
  std::vector<Child> children_;
  std::unique_ptr<std::unordered_map<EventId, EventCalls>> event_list_;
  void (*leave_instance_)(Object*) = nullptr;
  uint8_t flags_ = 0;
  bool deleting_ = false;
};

// --- singletons ---------------------------------------------------------------------------------------------------

template <class T>
class Single {
 public:
  constexpr explicit Single(const char* name) : name_(name) {}
  T* get() const { return object_; }
  explicit operator bool() const { return object_ != nullptr; }
  operator T*() const { return object_; }
  T* operator->() const {
    if (!object_) throw ScriptError(std::string(name_) + ".Instance is missing");
    return object_;
  }
  T& operator*() const { return *operator->(); }
  const char* Name() const { return name_; }
  void Set(T* object) { object_ = object; }

 private:
  const char* name_;
  T* object_ = nullptr;
};

// A class whose objects can be made by its name: MODULE(ShopCtrl) in its .cpp. The play task makes those of its lists.
struct Module {
  using Maker = Own<Object> (*)();
  Module(const char* name, Maker make);
  static Maker Find(const std::string& name);
};

template <class T, class... A>
Own<T> New(A&&... arguments);

namespace detail {
template <class T>
Own<Object> MakeModule() {
  return ::New<T>();
}
bool AllowSecond(const char* name, SecondInstance rule);
}  // namespace detail

// Stands first in the class: class NobilityCC : public BaseProtocol { SINGLETON(NobilityCC) ...
#define SINGLETON(Class) \
 public:                 \
  static constinit inline Single<Class> Instance{#Class};

#define MODULE(Class) static const Module module_##Class(#Class, &detail::MakeModule<Class>)

template <class T, class... A>
Own<T> New(A&&... arguments) {
  if constexpr (requires { T::Instance; })
    if (T::Instance && !detail::AllowSecond(T::Instance.Name(), T::kSecondInstance)) return nullptr;
  T* object = new T(std::forward<A>(arguments)...);
  Own<T> owned(object);
  if constexpr (requires { T::Instance; }) {
    T::Instance.Set(object);
    object->leave_instance_ = [](Object* leaving) {
      if (T::Instance.get() == leaving) T::Instance.Set(nullptr);
    };
  }
  object->RunInit();
  return owned;
}

template <class T, class... A>
Own<T> Object::New(A&&... arguments) {
  Own<T> child = ::New<T>(std::forward<A>(arguments)...);
  if (child) Adopt(child.get());
  return child;
}

template <class F>
auto Object::Tie(F call) {
  using Signature = typename detail::SignatureOf<F>::Type;
  return Fn<Signature>(CurrentLife(), std::move(call));
}

namespace detail {
template <class F, class R, class T, class... A>
std::function<R(A...)> WithOwner(Object* owner, F call, R (*)(T&, A...)) {
  return [owner, call = std::move(call)](A... arguments) -> R {
    return call(static_cast<T&>(*owner), std::forward<A>(arguments)...);
  };
}
template <class R, class... A>
Fn<R(A...)> MakeFn(const Ref<Life>& life, std::function<R(A...)> call) {
  return {life, std::move(call)};
}
}  // namespace detail

template <class F>
auto Object::On(F call) {
  using Signature = typename detail::SignatureOf<F>::Type;
  return detail::MakeFn(CurrentLife(),
                        detail::WithOwner(this, std::move(call), static_cast<Signature*>(nullptr)));
}
