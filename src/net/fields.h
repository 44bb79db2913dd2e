// The kinds of field that message bodies are made of. Messages declare their fields by kind, and bodies are
// written as lists of them: UChar(1), Str(name). Everywhere else they are plain numbers and texts.
#pragma once
#include <concepts>
#include <cstdint>
#include <limits>
#include <string>
#include <type_traits>

namespace detail {
[[noreturn]] void DoesNotFit(double value, int bits);
}

// A number of the width of T. A value that doesn't fit is an error of the caller, so that no wrong number is
// sent. The same bits with another sign do fit (a mask may use the top bit, -1 means all bits).
template <class T>
class Num {
 public:
  // Its type in expressions: wide enough that no difference wraps around.
  using Plain =
      std::conditional_t<std::is_floating_point_v<T>, double,
                         std::conditional_t<sizeof(T) == 8 || std::is_same_v<T, uint32_t>, int64_t, int>>;

  constexpr Num() = default;
  template <class N>
  requires std::is_enum_v<N> || std::convertible_to<N, Plain>
  constexpr explicit Num(N value) : wire(Fit(value)) {}
  template <class N>
  requires std::is_enum_v<N> || std::convertible_to<N, Plain>
  constexpr Num& operator=(N value) {
    wire = Fit(value);
    return *this;
  }
  constexpr operator Plain() const { return Plain(wire); }
  constexpr Plain ToValue() const { return Plain(wire); }
  template <class E>
  requires std::is_enum_v<E>
  constexpr bool operator==(E value) const { return Plain(wire) == Plain(value); }
  template <class E>
  constexpr E As() const {
    return E(wire);
  }
  constexpr Num& operator+=(Plain more) { return *this = Plain(*this) + more; }
  constexpr Num& operator-=(Plain less) { return *this = Plain(*this) - less; }

  T wire = 0;  // as in the message

 private:
  template <class N>
  static constexpr T Fit(N value) {
    if constexpr (std::is_floating_point_v<T>) {
      return T(value);
    } else if constexpr (std::is_floating_point_v<N>) {
      if (!(value > -9.2e18 && value < 9.2e18)) detail::DoesNotFit(value, sizeof(T) * 8);
      return Fit(int64_t(value));
    } else if constexpr (!std::is_arithmetic_v<N> && !std::is_enum_v<N>) {
      return Fit(Plain(value));
    } else {
      using Signed = std::make_signed_t<T>;
      using Unsigned = std::make_unsigned_t<T>;
      if constexpr (sizeof(N) > sizeof(T)) {
        bool fits = int64_t(value) >= std::numeric_limits<Signed>::min() &&
                    int64_t(value) <= int64_t(std::numeric_limits<Unsigned>::max());
        if (!fits) detail::DoesNotFit(double(value), sizeof(T) * 8);
      }
      return T(value);
    }
  }
};

using UChar = Num<uint8_t>;
using Char = Num<int8_t>;
using UShort = Num<uint16_t>;
using Short = Num<int16_t>;
using UInt = Num<uint32_t>;
using Int = Num<int32_t>;
using LL = Num<int64_t>;
using Float = Num<float>;
// Received on one line: in the name of a player, line breaks would cover the screen of others.
using Str = std::string;
struct StrLines : Str {  // keeps its line breaks
  using Str::Str;
  using Str::operator=;
};
