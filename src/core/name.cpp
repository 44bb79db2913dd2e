/*
 * Stores each distinct interned text once, in a hash table of pointers, so that equal names share
 * an address. Intern looks a text up by its hash and adds it if it finds an empty slot, while
 * FindInterned only looks. Entries are never removed, and growing the table moves just the
 * pointers, so the texts keep their addresses.
 */
#include "core/name.h"

#include <cstdlib>
#include <cstring>
#include <vector>

namespace detail {
namespace {

uint32_t Hash(std::string_view text) {
  // The length goes in first, as the zero-filled tail below would otherwise make "a" and "a" with
  // a zero byte after it alike.
  uint64_t hash = text.size() * 0x9E3779B97F4A7C15ull;
  const char* p = text.data();
  size_t left = text.size();
  for (; left >= 8; p += 8, left -= 8) {
    uint64_t part;
    std::memcpy(&part, p, 8);
    hash = (hash ^ part) * 0xD6E8FEB86659FD93ull;
    hash ^= hash >> 32;
  }
  uint64_t tail = 0;
  std::memcpy(&tail, p, left);
  hash = (hash ^ tail) * 0xD6E8FEB86659FD93ull;
  return uint32_t(hash ^ (hash >> 32));
}

// Open addressing; never shrinks, names are few and stay.
struct Store {
  std::vector<Text*> slots = std::vector<Text*>(4096);
  size_t count = 0;

  Text** Find(std::string_view text, uint32_t hash) {
    // The mask needs a size that is a power of two. The search ends because Intern keeps at least
    // half of the slots empty.
    size_t mask = slots.size() - 1;
    for (size_t i = hash & mask;; i = (i + 1) & mask) {
      Text*& slot = slots[i];
      if (!slot || (slot->hash == hash && slot->View() == text)) return &slot;
    }
  }
  void Grow() {
    std::vector<Text*> old(slots.size() * 2);
    old.swap(slots);
    for (Text* text : old)
      if (text) *Find(text->View(), text->hash) = text;
  }
};

Store& Names() {
  static Store* store = new Store;  // outlives everything that holds a name
  return *store;
}

}  // namespace

Text* Text::New(std::string_view text) {
  // sizeof(Text) already counts one byte of data, which the final zero needs.
  auto* made = static_cast<Text*>(std::malloc(sizeof(Text) + text.size()));
  made->refs = 1;
  made->size = uint32_t(text.size());
  made->hash = 0;
  made->interned = false;
  if (!text.empty()) std::memcpy(made->data, text.data(), text.size());
  made->data[text.size()] = 0;
  return made;
}

void Text::Free(Text* text) { std::free(text); }

Text* Text::Intern(std::string_view text) {
  Store& names = Names();
  uint32_t hash = Hash(text);
  Text** slot = names.Find(text, hash);
  if (*slot) return *slot;
  Text* made = New(text);
  made->hash = hash;
  made->interned = true;
  *slot = made;
  if (++names.count * 2 > names.slots.size()) names.Grow();
  return made;
}

const Text* Text::FindInterned(std::string_view text) { return *Names().Find(text, Hash(text)); }

}  // namespace detail
