// Callbacks that know their owner. A callback is stored as a Fn: once its owner is gone it does nothing, and an error
// inside it ends that call only.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <type_traits>

#include "core/value.h"
#include "engine/base/guard.h"
#include "engine/base/handle.h"

class Object;

// The lifetime of an owner. It is over when the owner is deleted, or a window releases its content.
struct Life : Counted {
  bool over = false;
};

template <class Signature>
class Fn;

template <class R, class... A>
class Fn<R(A...)> {
 public:
  Fn() = default;
  Fn(std::nullptr_t) {}
  Fn(Ref<Life> life, std::function<R(A...)> call) {
    if (call) held_ = Make<Held>(std::move(life), std::move(call));
  }

  explicit operator bool() const { return held_ && held_->life && !held_->life->over; }

  R operator()(A... arguments) const {
    if (*this) {
      auto held = held_;  // the call may drop the callback itself
      try {
        return held->call(std::forward<A>(arguments)...);
      } catch (const std::exception& error) {
        ReportError(error.what());
      }
    }
    if constexpr (!std::is_void_v<R>) return R{};
  }

 private:
  struct Held : Counted {
    Held(Ref<Life> l, std::function<R(A...)> c) : life(std::move(l)), call(std::move(c)) {}
    Ref<Life> life;
    std::function<R(A...)> call;
  };
  Ref<Held> held_;  // shared by copies, so that a call copies nothing
};

// --- calls with any values: events, flushes -----------------------------------------------------------------------

class AnyCall;

namespace detail {

template <class F>
concept Function = !std::is_base_of_v<AnyCall, F>;

template <class F>
struct SignatureOf : SignatureOf<decltype(&F::operator())> {};
template <class R, class... A>
struct SignatureOf<R (*)(A...)> {
  using Type = R(A...);
};
template <class C, class R, class... A>
struct SignatureOf<R (C::*)(A...)> : SignatureOf<R (*)(A...)> {};
template <class C, class R, class... A>
struct SignatureOf<R (C::*)(A...) const> : SignatureOf<R (*)(A...)> {};

Object* UnboxObject(const Value& value);

// A value as the type that a handler asks for.
template <class T>
decltype(auto) FromValue(const Value& value) {
  using D = std::remove_cvref_t<T>;
  if constexpr (std::is_same_v<D, Value>)
    return (value);
  else if constexpr (std::is_same_v<D, Name>)
    return value.GetName();
  else if constexpr (std::is_same_v<D, bool>)
    return bool(value);
  else if constexpr (std::is_same_v<D, std::string>)
    return value.Str();
  else if constexpr (std::is_integral_v<D> || std::is_enum_v<D>)
    return D(value.Int());
  else if constexpr (std::is_floating_point_v<D>)
    return D(value.Num());
  else if constexpr (std::is_pointer_v<D>)
    return dynamic_cast<D>(UnboxObject(value));
  else
    return value.As<typename D::element_type>();  // std::shared_ptr of a record
}

template <class F, class R, class... A, size_t... I>
std::function<void(const Args&)> TakeArgs(F call, R (*)(A...), std::index_sequence<I...>) {
  return [call = std::move(call)]([[maybe_unused]] const Args& arguments) mutable {
    static const Value nothing{};
    call(FromValue<A>(I < arguments.size() ? arguments[I] : nothing)...);
  };
}

}  // namespace detail

// Wraps a function with typed parameters into one that takes a list of values. Missing values are nil, surplus ones are dropped.
class AnyCall {
 public:
  template <detail::Function F>
  AnyCall(F call) : AnyCall(std::move(call), static_cast<typename detail::SignatureOf<F>::Type*>(nullptr)) {}
  std::function<void(const Args&)> call;

 private:
  template <class F, class R, class... A>
  AnyCall(F f, R (*signature)(A...))
      : call(detail::TakeArgs(std::move(f), signature, std::index_sequence_for<A...>())) {}
};

// The same for a known signature: the compiler checks that the function can take its values. A Value converts to every type; a pointer to a
// derived class is null if the object is of another class.
template <class Signature>
class CallFor;

namespace detail {
template <class Asked, class Sent>
constexpr bool kFits = std::is_convertible_v<Sent, Asked> ||
                       std::is_same_v<std::remove_cvref_t<Sent>, Value> ||
                       (std::is_pointer_v<Sent> && std::is_pointer_v<Asked>);
template <class Asked, class Sent>
struct Fits : std::false_type {};
template <class R, class... Sent>
struct Fits<R(), void(Sent...)> : std::true_type {};
template <class R, class A, class... Asked, class S, class... Sent>
struct Fits<R(A, Asked...), void(S, Sent...)>
    : std::bool_constant<kFits<A, S> && Fits<R(Asked...), void(Sent...)>::value> {};
}  // namespace detail

template <class... A>
class CallFor<void(A...)> : public AnyCall {
 public:
  CallFor(AnyCall call) : AnyCall(std::move(call)) {}
  template <detail::Function F>
  CallFor(F call) : AnyCall(std::move(call)) {
    static_assert(detail::Fits<typename detail::SignatureOf<F>::Type, void(A...)>::value,
                  "the function asks for values that don't come");
  }
};

// ON(OnInfo): the method of this object, as a callback.
template <class C, class R, class D, class... A>
auto MethodOf(C* object, R (D::*method)(A...)) {
  return [object, method](A... arguments) -> R { return (object->*method)(std::forward<A>(arguments)...); };
}
template <class C, class R, class D, class... A>
auto MethodOf(C* object, R (D::*method)(A...) const) {
  return [object, method](A... arguments) -> R { return (object->*method)(std::forward<A>(arguments)...); };
}
#define ON(Method) MethodOf(this, &std::remove_reference_t<decltype(*this)>::Method)
