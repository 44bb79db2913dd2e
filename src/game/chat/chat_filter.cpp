/*
 * Finds bad words in texts, to star them out or to refuse the text. The words of the client's
 * table are loaded first, and those of the operator join them when the HTTP answer arrives, so the
 * same text can be judged differently later in a session. Texts are walked letter by letter,
 * trying the words that begin with the letter at that place. Names are compared with the client's
 * table alone, as plain substrings.
 */
#include "game/chat/chat_filter.h"

#include "core/http_client.h"
#include "core/json.h"
#include "engine/io/codec.h"
#include "engine/io/files.h"
#include "engine/text/utf8.h"
#include "game/chat/api.h"

void ChatFilter::Init() {
  Object::Init();
  for (const Value& word : Cfg("config_chatfilter_list")) {
    usernamefilter_list_.push_back(word.Str());
    AddWord(word.View());
  }
  RequestWords();
}

void ChatFilter::AddWord(std::string_view word) {
  const std::u32string letters = ToChars(word);
  if (!letters.empty()) filter_list_[letters[0]].push_back(letters);
}

void ChatFilter::RequestWords() {
  const std::string url = SETTINGS["chat_rules_url"].Str(), key = SETTINGS["chat_rules_key"].Str();
  if (url.empty()) return;
  const std::string time = std::to_string(int64_t(GetServerTime()));
  HttpClient::Request(
      url + Format("/api/keyword.php?keyword=1&time=%s&sign=%s", {time, UtilEx::md5Data("1" + time + key)}),
      "", Tie([this](const std::string& body, int64_t) {
        const Value reply = ReadJson(body);
        if (!reply || reply["ret"].Int(-1) != 0) return;
        for (auto [place, word] : reply["data"].Pairs()) AddWord(word[1].View());
      }));
}

// The text must not be empty, as its first letter selects the words to try. A word's own letter is
// compared before the gap characters, so a word may itself contain a blank. With the word "bad",
// "b_a d!" gives 5: three letters and two gaps.
size_t ChatFilter::Match(std::u32string_view text) const {
  const auto words = filter_list_.find(text[0]);
  if (words == filter_list_.end()) return 0;
  constexpr std::u32string_view kBetween = U" _@*";
  size_t longest = 0;
  for (const std::u32string& word : words->second) {
    size_t at = 0, letter = 0;
    for (; at < text.size(); ++at)
      if (letter < word.size() && text[at] == word[letter])
        ++letter;
      else if (kBetween.find(text[at]) == kBetween.npos)
        break;
    if (letter == word.size()) longest = std::max(longest, at);
  }
  return longest;
}

std::string ChatFilter::Filter(const std::string& text) const {
  constexpr char32_t kFirstPictograph = 0x1F000, kLastPictograph = 0x1FFFF;
  std::u32string letters = ToChars(text), shown;
  // Removed before the search, so that a pictograph between two letters can't split a word.
  std::erase_if(letters, [](char32_t c) { return c >= kFirstPictograph && c <= kLastPictograph; });
  const size_t last_end = letters.rfind(U'}') + 1;  // no mark begins behind it
  for (std::u32string_view rest = letters; !rest.empty();) {
    // Without any "}" rfind gives npos, and adding 1 makes last_end 0, so no mark begins.
    // Otherwise a "{" before last_end surely has its "}", and find can't fail.
    const bool may_begin = rest[0] == U'{' && letters.size() - rest.size() < last_end;
    const size_t mark = may_begin ? rest.find(U'}') + 1 : 0;
    // At least one letter is taken, or the loop would not end. "{x}bad" first takes the mark of 3
    // letters unchanged, then 3 letters as stars.
    const size_t bad = mark ? 0 : Match(rest), taken = std::max({mark, bad, size_t(1)});
    shown += bad ? std::u32string(bad, U'*') : std::u32string(rest.substr(0, taken));
    rest.remove_prefix(taken);
  }
  return ToUtf8(shown);
}

bool ChatFilter::IsIllegal(const std::string& text, bool is_name) const {
  if (is_name)
    return std::any_of(usernamefilter_list_.begin(), usernamefilter_list_.end(),
                       [&](const std::string& word) { return text.find(word) != text.npos; });
  const std::u32string letters = ToChars(text);
  for (std::u32string_view rest = letters; !rest.empty(); rest.remove_prefix(1))
    if (Match(rest)) return true;
  return false;
}

PROVIDE(Chat::IsIllegal, ChatFilter::IsIllegal);
