/*
 * L takes the part of a key before the first dot as the section, loads it through Language, and
 * follows the other parts down its tables. The text found is filled by Format.
 */
#include "core/language.h"

#include <charconv>

#include "core/debug.h"
#include "core/format.h"
#include "core/require.h"
#include "engine/engine.h"

// Keys already reported, so that a text drawn again and again is logged once.
struct MissingTexts {
  std::set<std::string> told;
};

Value Language(const std::string& section) {
  std::string path = "scripts/language/" + section;
  std::transform(path.begin(), path.end(), path.begin(),
                 [](unsigned char c) { return char(std::tolower(c)); });
  return HasModule(path) ? Require(path) : Value();
}

std::string L(std::string_view key, const Args& values) {
  size_t dot = std::min(key.find('.'), key.size());
  Value text = Language(std::string(key.substr(0, dot)));
  while (dot < key.size()) {
    size_t from = dot + 1;
    dot = std::min(key.find('.', from), key.size());
    std::string_view step = key.substr(from, dot - from);
    int64_t index = 0;
    // A step is an index only if all of it is a number: "3" is one, "3a" is a name.
    bool number =
        std::from_chars(step.data(), step.data() + step.size(), index).ptr == step.data() + step.size();
    text = number ? text[index] : text[Name::Known(step)];
  }
  // Without values Format is left out, so a percent sign in the text stays as written.
  if (!text.IsNil() && !text.IsTable()) return values.empty() ? text.Str() : Format(text.View(), values);
  std::string shown(key);
  if (Engine::Get<MissingTexts>().told.insert(shown).second) ErrorLog("there is no text", shown);
  for (const Value& value : values) shown += " " + value.Str("nil");
  return shown;
}
