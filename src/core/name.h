// An interned text: the name of a field, an event, a module. Equal names are one object, so they compare by address.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace detail {
// A counted text in one piece of memory. Interned ones stay for the life of the process.
struct Text {
  uint32_t refs;
  uint32_t size;
  uint32_t hash;
  bool interned;
  char data[1];
  std::string_view View() const { return {data, size}; }
  static Text* New(std::string_view text);
  static void Free(Text* text);
  static Text* Intern(std::string_view text);
  static const Text* FindInterned(std::string_view text);  // null: no such name was ever made
};
}  // namespace detail

class Name {
 public:
  Name() = default;
  Name(const char* text) : Name(std::string_view(text)) {}
  Name(const std::string& text) : Name(std::string_view(text)) {}
  explicit Name(std::string_view text) : text_(detail::Text::Intern(text)) {}
  explicit Name(detail::Text* interned) : text_(interned) {}

  // The name if it exists already, else an empty one: for look-ups, which must not fill the store.
  static Name Known(std::string_view text) {
    return Name(const_cast<detail::Text*>(detail::Text::FindInterned(text)));
  }

  std::string_view View() const { return text_ ? text_->View() : std::string_view(); }
  const char* c_str() const { return text_ ? text_->data : ""; }
  std::string Str() const { return std::string(View()); }
  explicit operator bool() const { return text_ && text_->size; }  // "" names nothing
  bool operator==(const Name&) const = default;
  detail::Text* Raw() const { return text_; }

 private:
  detail::Text* text_ = nullptr;
};

template <>
struct std::hash<Name> {
  size_t operator()(Name name) const { return reinterpret_cast<size_t>(name.Raw()) >> 4; }
};
