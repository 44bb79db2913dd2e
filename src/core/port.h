// Calls from one feature to another, up or down the layers, without either including the other.
//
//   namespace Artifact {  // in the api.h of the feature that is called
//   inline Port<int(int slot)> GetStage{"ArtifactCC.GetStage"};
//   }
//   PROVIDE(Artifact::GetStage, ArtifactCC::GetStage);  // in its .cpp
//   int stage = Artifact::GetStage(3);                  // anywhere
//
// A port without a provider returns the default of its type.
#pragma once
#include <functional>
#include <string>
#include <type_traits>
#include <vector>

#include "core/object.h"

class PortBase {
 public:
  explicit PortBase(const char* name);
  const char* GetName() const { return name_; }
  bool IsProvided() const { return providers_ > 0; }
  int CountProviders() const { return providers_; }  // more than one is a fault: the last one answers
  static const std::vector<PortBase*>& All();
  static std::vector<std::string> GetUnanswered();  // called without a provider, in order of the first call
  static void ForgetUnanswered();

 protected:
  void NoteUnanswered();
  int providers_ = 0;

 private:
  const char* name_;
  bool asked_ = false;
};

template <class Signature>
class Port;

template <class R, class... A>
class Port<R(A...)> : public PortBase {
 public:
  using PortBase::PortBase;

  R operator()(std::type_identity_t<A>... arguments) {
    if (stub_) return stub_(std::forward<A>(arguments)...);
    if (call_) return call_(std::forward<A>(arguments)...);
    NoteUnanswered();
    return R();
  }
  void Provide(std::function<R(A...)> call, std::function<bool()> exists = nullptr) {
    call_ = std::move(call);
    exists_ = std::move(exists);
    ++providers_;
  }
  // False without a provider, or while the singleton that provides it doesn't exist.
  bool HasAnswer() const { return stub_ || (call_ && (!exists_ || exists_())); }
  // For tests: replaces the provider.
  void Stub(std::function<R(A...)> call) { stub_ = std::move(call); }

 private:
  std::function<R(A...)> call_, stub_;
  std::function<bool()> exists_;
};

namespace detail {
// Calls a method of the singleton of its class, or reads a field; without a singleton the port returns the
// default.
template <class R, class... A, class Method, class Class>
bool ProvideMethod(Port<R(A...)>& port, Method method, Single<Class>& instance) {
  port.Provide(
      [method, &instance](A... arguments) -> R {
        Class* object = instance.get();
        return object ? R(std::invoke(method, *object, std::forward<A>(arguments)...)) : R();
      },
      [&instance] { return bool(instance); });
  return true;
}
template <class P, class C, class Q, class... B>
bool Provide(P& port, Q (C::*method)(B...)) {
  return ProvideMethod(port, method, C::Instance);
}
template <class P, class C, class Q, class... B>
bool Provide(P& port, Q (C::*method)(B...) const) {
  return ProvideMethod(port, method, C::Instance);
}
template <class P, class C, class T>
requires std::is_object_v<T>
bool Provide(P& port, T C::*field) { return ProvideMethod(port, field, C::Instance); }
template <class R, class... A, class Q, class... B>
bool Provide(Port<R(A...)>& port, Q (*function)(B...)) {
  port.Provide([function](A... arguments) -> R { return R(function(std::forward<A>(arguments)...)); });
  return true;
}
}  // namespace detail

#define PROVIDE(port, function) PROVIDE_AT(port, function, __COUNTER__)
#define PROVIDE_AT(port, function, line) PROVIDE_NAMED(port, function, line)
#define PROVIDE_NAMED(port, function, line) \
  [[maybe_unused]] static const bool provided_##line = detail::Provide(port, &function)
