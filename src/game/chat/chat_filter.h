// Words that nobody is to read: in texts they become stars. Blanks, "_", "@" and "*" between their letters hide nothing.
// To those that the client brings the operator adds more at each start.
#pragma once
#include <unordered_map>

#include "feature.h"

class ChatFilter : public Object {
  SINGLETON(ChatFilter)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;
  void Init() override;

  std::string Filter(const std::string& text) const;  // also without pictographs; marks stay as they are
  bool IsIllegal(const std::string& text, bool is_name) const;  // names are looked at letter by letter

 private:
  void AddWord(std::string_view word);
  void RequestWords();
  // The length of the longest one that begins there; 0: none does.
  size_t Match(std::u32string_view text) const;

  std::unordered_map<char32_t, std::vector<std::u32string>> filter_list_;  // by their first letters
  std::vector<std::string> usernamefilter_list_;
};
