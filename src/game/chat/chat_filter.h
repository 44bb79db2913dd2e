// Replaces bad words by stars, also with blanks, "_", "@" or "*" between their letters. At each start the operator adds words to those of
// the client.
#pragma once
#include <unordered_map>

#include "feature.h"

class ChatFilter : public Object {
  SINGLETON(ChatFilter)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;
  void Init() override;

  std::string Filter(const std::string& text) const;            // also removes pictographs; keeps marks
  bool IsIllegal(const std::string& text, bool is_name) const;  // in names only without gaps

 private:
  void AddWord(std::string_view word);
  void RequestWords();
  // Length of the longest bad word at the start of the text; 0: none.
  size_t Match(std::u32string_view text) const;

  std::unordered_map<char32_t, std::vector<std::u32string>> filter_list_;  // by their first letters
  std::vector<std::string> usernamefilter_list_;
};
