/*
 * Turns a template text into one or more finished tables, keyed by file name. The text is split
 * into lines held by Source, and an "each" line repeats the deeper-indented lines below it once
 * per turn, binding names to Words that the lines inside can use. Fill replaces $name, ${name} and
 * $(...) in a line, the last through Sum. Where the name holds a #, WriteFiles first uses up outer
 * "each" blocks to pick the file, then Write expands what is inside. Errors are exceptions that
 * carry the template's line number.
 */
#include <charconv>
#include <cmath>
#include <optional>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "tools/tables/tables.h"

namespace {

struct Word {
  // What $name and ${name} insert, exactly as written in the list.
  std::string text;
  // What sums and file names use: the value itself if NumberOf can read it, otherwise its place in
  // the list, counted from 1.
  double number = 0;
};
using Words = std::map<std::string, Word>;

bool IsName(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

std::string Format(double number) {
  char text[32];
  // Rounding to six decimals hides binary noise: 0.1 + 0.2 is written as 0.3, and a whole number
  // such as 3 gets no decimal point.
  const double rounded = std::round(number * 1e6) / 1e6;
  return {text, std::to_chars(text, std::end(text), rounded, std::chars_format::fixed).ptr};
}

// Moves at behind the name. With no name there the result is empty, and Find then throws.
std::string ReadName(const std::string& text, size_t& at) {
  const size_t from = at;
  while (at < text.size() && IsName(text[at])) ++at;
  return text.substr(from, at - from);
}

const Word& Find(const Words& words, const std::string& name) {
  const auto found = words.find(name);
  if (found == words.end()) throw std::runtime_error("nothing is called '" + name + "'");
  return found->second;
}

// Calculates what is in $(...): + - * / // with numbers, names and brackets.
class Sum {
 public:
  // Keeps a reference to the caller's position, so after Read() the caller goes on right behind
  // the closing bracket.
  Sum(const std::string& text, size_t& at, const Words& words) : text_(text), at_(at), words_(words) {}
  // Expects the opening bracket to be consumed already and consumes the closing one, which lets
  // Factor use it for nested brackets too.
  double Read() {
    double sum = Product();
    for (char sign = Next(); sign == '+' || sign == '-'; sign = Next())
      ++at_, sum += sign == '+' ? Product() : -Product();
    if (Next() != ')') throw std::runtime_error("a bracket is missing");
    ++at_;
    return sum;
  }

 private:
  char Next() {
    while (at_ < text_.size() && text_[at_] == ' ') ++at_;
    return at_ < text_.size() ? text_[at_] : '\0';
  }
  // Works from left to right, so 7 // 2 * 3 is floor(3.5) * 3 = 9. A second slash must follow the
  // first directly.
  double Product() {
    double product = Factor();
    for (char sign = Next(); sign == '*' || sign == '/'; sign = Next())
      if (++at_; sign == '*')
        product *= Factor();
      else if (text_[at_] == '/')
        ++at_, product = std::floor(product / Factor());
      else
        product /= Factor();
    return product;
  }
  double Factor() {
    const char first = Next();
    if (first == '(') return ++at_, Read();
    // Whatever is neither a bracket nor a digit is looked up as a name, so a leading minus throws;
    // 0 - 5 works.
    if (!std::isdigit(static_cast<unsigned char>(first))) return Find(words_, ReadName(text_, at_)).number;
    double number = 0;
    at_ = size_t(std::from_chars(&text_[at_], text_.data() + text_.size(), number).ptr - text_.data());
    return number;
  }

  const std::string& text_;
  size_t& at_;
  const Words& words_;
};

std::string Fill(const std::string& line, const Words& words) {
  std::string filled;
  for (size_t at = 0; at < line.size();) {
    if (line[at] != '$') {
      filled += line[at++];
    } else if (line[++at] == '(') {
      filled += Format(Sum(line, ++at, words).Read());
    } else if (line[at] == '{') {
      filled += Find(words, ReadName(line, ++at)).text;
      ++at;
    } else {
      filled += Find(words, ReadName(line, at)).text;
    }
  }
  return filled;
}

const std::string kChinese = "一二三四五六七八九十";
// Bytes per numeral in UTF-8. Offsets in kChinese are multiples of it: 三 is at 6, and 6 / 3 + 1 =
// 3.
constexpr size_t kLetter = 3;

std::optional<double> NumberOf(const std::string& value) {
  double number = 0;
  // The whole value must be consumed, so 5a does not count as 5.
  if (std::from_chars(value.data(), value.data() + value.size(), number).ptr == value.data() + value.size())
    return number;
  const size_t at = value.size() == kLetter ? kChinese.find(value) : value.npos;
  return at == value.npos ? std::nullopt : std::optional(double(at / kLetter + 1));
}

// Both ends are included: 2..4 gives 2 3 4. Unless both are numerals from kChinese, std::stoi
// reads them and throws on other text.
void AddRange(const std::string& first, const std::string& last, std::vector<std::string>& values) {
  const size_t from = kChinese.find(first), to = kChinese.find(last);
  if (from == kChinese.npos || to == kChinese.npos)
    for (int number = std::stoi(first); number <= std::stoi(last); ++number)
      values.push_back(std::to_string(number));
  else
    for (size_t at = from; at <= to; at += kLetter) values.push_back(kChinese.substr(at, kLetter));
}

// "stage = 一 二 三, price = 5 10 20": the words of each turn.
std::vector<Words> ReadTurns(const std::string& text) {
  std::vector<Words> turns;
  std::istringstream lists(text);
  for (std::string list; std::getline(lists, list, ',');) {
    std::istringstream words(list);
    std::string name, equals;
    // Splits at spaces, so the equals sign needs one on either side.
    words >> name >> equals;
    std::vector<std::string> values;
    for (std::string value; words >> value;) {
      const size_t dots = value.find("..");
      if (dots == value.npos)
        values.push_back(value);
      else
        AddRange(value.substr(0, dots), value.substr(dots + 2), values);
    }
    if (equals != "=" || values.empty() || (!turns.empty() && turns.size() != values.size()))
      throw std::runtime_error("each wants lists of one length, such as: each stage = 一 二, price = 5 10");
    turns.resize(values.size());
    for (size_t i = 0; i < values.size(); ++i) {
      const std::string& value = values[i];
      // In the example above, turns[1] holds stage as 二 with number 2 and price as 10 with number
      // 10.
      turns[i][name] = {value, NumberOf(value).value_or(double(i) + 1)};
    }
  }
  return turns;
}

struct Source {
  std::vector<std::string> lines;

  size_t IndentOf(size_t line) const { return lines[line].find_first_not_of(' '); }  // npos: it is empty
  bool IsEach(size_t line) const {
    return IndentOf(line) != std::string::npos && lines[line].compare(IndentOf(line), 5, "each ") == 0;
  }
  size_t EndOf(size_t each) const {  // the line behind its indented ones
    size_t end = each + 1;
    while (end < lines.size() && IndentOf(end) > IndentOf(each)) ++end;
    return end;
  }
  std::vector<Words> TurnsOf(size_t each) const {
    try {
      return ReadTurns(lines[each].substr(IndentOf(each) + 5));
    } catch (const std::exception& error) {
      throw std::runtime_error(std::to_string(each + 1) + ": " + error.what());
    }
  }
  void Write(size_t from, size_t to, const Words& words, std::string& text) const {
    for (size_t line = from; line < to; ++line) {
      if (IsEach(line)) {
        const size_t end = EndOf(line);
        for (Words& turn : TurnsOf(line)) {
          // insert keeps existing keys, so an inner "each" hides an outer name that is the same.
          turn.insert(words.begin(), words.end());
          // Stays outside the try below, so an error from a nested line gets its number only once.
          Write(line + 1, end, turn, text);
        }
        // The loop's own ++line then lands on end.
        line = end - 1;
        continue;
      }
      try {
        text += Fill(lines[line], words) + "\n";
      } catch (const std::exception& error) {
        throw std::runtime_error(std::to_string(line + 1) + ": " + error.what());
      }
    }
  }
  // A file for each value, whose number replaces the first # of the name.
  void WriteFiles(const std::string& name, size_t from, size_t to, const Words& words,
                  std::map<std::string, std::string>& tables) const {
    const size_t number = name.find('#');
    if (number == name.npos) return Write(from, to, words, tables[name]);
    for (size_t line = from; line < to; ++line) {
      // While a # is left, lines outside an "each" belong to no file and are dropped.
      if (!IsEach(line)) continue;
      size_t at = IndentOf(line) + 5;
      const std::string first = ReadName(lines[line], at);
      const size_t end = EndOf(line);
      for (Words& turn : TurnsOf(line)) {
        const std::string place = Format(Find(turn, first).number);
        turn.insert(words.begin(), words.end());
        // Each level replaces one #: with a#_#, turn 2 outside and turn 1 inside write to a2_1.
        // Turns that arrive at the same name append to one table.
        WriteFiles(std::string(name).replace(number, 1, place), line + 1, end, turn, tables);
      }
      line = end - 1;
    }
  }
};

}  // namespace

std::map<std::string, std::string> WriteOutTables(const std::string& name, const std::string& text) {
  Source source;
  std::istringstream stream(text);
  for (std::string line; std::getline(stream, line);) {
    std::erase(line, '\r');  // Windows editors write it, and empty lines with it would end a block
    const size_t begin = line.find_first_not_of(' ');
    // Comment lines become empty instead of being removed, which keeps the line numbers in errors
    // right.
    source.lines.push_back(begin != line.npos && line.compare(begin, 2, "--") == 0 ? "" : line);
  }
  std::map<std::string, std::string> tables;
  source.WriteFiles(name, 0, source.lines.size(), {}, tables);
  if (tables.empty()) throw std::runtime_error("a file with # in its name begins with each");
  return tables;
}
