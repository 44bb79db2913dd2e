/*
 * Strips blanks from a typed role name and finds the first reason to refuse one: emptiness, then
 * length, then content.
 */
#include "ui/common/role_name.h"

#include "core/language.h"
#include "core/require.h"
#include "engine/text/utf8.h"
#include "game/chat/api.h"

namespace {
// Some messages join names by backslashes, and braces are marks in texts.
constexpr std::u32string_view kMarks = U"*\\{}";
// The last range includes zero-width characters, with which two different names could look the
// same.
bool IsBlank(char32_t c) { return c <= ' ' || c == 0xA0 || c == U'　' || (c >= 0x2000 && c <= 0x200F); }
}  // namespace

std::string RoleName::Clean(const std::string& typed) {
  std::u32string chars = ToChars(typed);
  std::erase_if(chars, IsBlank);
  return ToUtf8(chars);
}

std::string RoleName::FindFault(const std::string& name) {
  if (name.empty()) return L("Login.EditName");
  const Value limits = Cfg("CLIENT_GAME_GLOBAL_CFG");
  if (utf8FontCount(name) > limits["roleNameMaxFontCount"].Int() ||
      utf8CharCount(name) > limits["roleNameMaxChar"].Int())
    return L("Login.NameToLong");
  const std::u32string chars = ToChars(name);
  const bool has_bad = std::any_of(chars.begin(), chars.end(),
                                   [](char32_t c) { return kMarks.find(c) != kMarks.npos || IsBlank(c); });
  // Blanks count here, too, so a name that hasn't gone through Clean is refused, not altered.
  return has_bad || Chat::IsIllegal(name, true) ? L("Common.IllegalContent") : "";
}
