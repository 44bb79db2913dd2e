/*
 * Reads the tables as plain characters, counting braces, without running them. Skip passes over
 * texts and comments so that their braces don't count, Read cuts out the inside of each row, and
 * JoinItems writes the rows into packs in the order of their ids. All tables fill one map, which
 * is how an item in two of them is noticed.
 */
#include <cstdlib>
#include <stdexcept>

#include "tools/items/items.h"

namespace {

constexpr int kLastItem = 15000, kItemsInPack = 100;

struct Row {
  std::string text, from;
};

// Behind the text or comment that begins at `at`, else `at`.
size_t Skip(const std::string& text, size_t at) {
  // A comment on the last line may have no line break; npos then becomes the end of the text.
  if (text.compare(at, 2, "--") == 0) return std::min(text.find('\n', at), text.size());
  if (text[at] != '"') return at;
  for (++at; at < text.size() && text[at] != '"'; ++at)
    if (text[at] == '\\') ++at;
  return at + 1;
}

// Rows are written as [id] = {...}.
void Read(const std::string& name, const std::string& text, std::map<int, Row>& rows) {
  int depth = 0, id = 0;
  size_t begin = 0;
  for (size_t at = 0; at < text.size(); ++at) {
    if (const size_t behind = Skip(text, at); behind != at) {
      // One less, as the loop adds one.
      at = behind - 1;
    } else if (text[at] == '[' && depth == 1) {
      // Deeper brackets belong to the content of a row and must not change its id.
      id = std::atoi(text.c_str() + at + 1);
    } else if (text[at] == '{') {
      if (++depth == 2) begin = at + 1;
    } else if (text[at] == '}' && --depth == 1) {
      if (id <= 0 || id > kLastItem) throw std::runtime_error(name + ": an item has an id from 1 to 15000");
      const auto [row, is_new] = rows.try_emplace(id, Row{text.substr(begin, at - begin), name});
      if (!is_new)
        throw std::runtime_error("Item " + std::to_string(id) + " is in " + row->second.from + " and in " +
                                 name);
      // A next row without an id then throws instead of taking this one.
      id = 0;
    }
  }
  if (depth) throw std::runtime_error(name + ": a brace is missing");
}

}  // namespace

std::map<int, std::string> JoinItems(const std::map<std::string, std::string>& tables) {
  std::map<int, Row> rows;
  for (const auto& [name, text] : tables) Read(name, text, rows);
  std::map<int, std::string> packs;
  for (const auto& [id, row] : rows) {
    const std::string number = std::to_string(id);
    // Ids 1 to 100 go to pack 1, 101 begins pack 2, and 15000 ends pack 150.
    packs[(id - 1) / kItemsInPack + 1] += "[" + number + "] = {id = " + number + ", " + row.text + "},\n";
  }
  for (auto& [pack, text] : packs) text = "return {\n" + text + "}\n";
  return packs;
}
