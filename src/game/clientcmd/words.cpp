/*
 * Runs one typed line as a command: Run takes the word before the first blank, looks it up in the
 * chosen table and calls it with the rest as Arguments. Text, HasNum and Num read those by place,
 * counted from 1, so place 1 is the first word behind the command.
 */
#include <cmath>

#include "core/util.h"
#include "engine/base/guard.h"
#include "game/clientcmd/api.h"

DevWords::Arguments::Arguments(std::string_view behind) : text(behind), words(Split(behind, " ")) {}

std::string DevWords::Arguments::Text(size_t place, const std::string& otherwise) const {
  return place <= words.size() && !words[place - 1].empty() ? words[place - 1] : otherwise;
}

static std::optional<double> ReadNumber(const std::string& word) {
  char* end = nullptr;
  const double number = std::strtod(word.c_str(), &end);
  // The whole word must be a number: "12x" leaves `end` at the x and gives nothing. NaN is refused
  // because it would pass through the clamp in Num.
  return word.empty() || *end || std::isnan(number) ? std::nullopt : std::optional(number);
}

bool DevWords::Arguments::HasNum(size_t place) const { return ReadNumber(Text(place)).has_value(); }

double DevWords::Arguments::Num(size_t place, double otherwise, double most) const {
  return std::clamp(ReadNumber(Text(place)).value_or(otherwise), -most, most);
}

bool DevWords::Run(Table table, std::string_view line) {
  // Without a blank, find gives npos, which becomes the line's length: the whole line is the word
  // and its arguments are empty.
  const size_t blank = std::min(line.find(' '), line.size());
  const std::vector<Word>& all = All(table);
  const auto word = std::ranges::find(all, line.substr(0, blank), &Word::word);
  if (word == all.end()) return false;
  bool is_known = true;
  Guard([&] { is_known = word->call(Arguments(line.substr(std::min(blank + 1, line.size())))); });
  return is_known;
}
