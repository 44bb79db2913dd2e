#include "core/util.h"

#include "core/debug.h"

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
  std::vector<std::string> pieces;
  while (!text.empty()) {
    size_t end = separator.empty() ? text.npos : text.find(separator);
    pieces.emplace_back(text.substr(0, end));
    text.remove_prefix(end == text.npos ? text.size() : end + separator.size());
  }
  return pieces;
}

std::string ReplaceAll(std::string text, std::string_view what, std::string_view by) {
  for (size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += by.size())
    text.replace(at, what.size(), by);
  return text;
}

std::string formatImgNum(int number) {
  if (number <= 0) return "";
  std::string tens = number < 10 ? "" : number < 20 ? "0" : std::to_string(number / 10) + "0";
  return tens + (number % 10 ? std::to_string(number % 10) : "");
}

// --- elements ---

namespace {
struct Element {
  size_t begin, end;
  std::string_view content;
};
// The next one from `at` on.
std::optional<Element> FindElement(std::string_view text, const std::string& tag, size_t at) {
  const std::string open = "<" + tag + ">", close = "</" + tag + ">";
  size_t begin = text.find(open, at);
  if (begin == text.npos) return {};
  size_t from = begin + open.size(), end = text.find(close, from);
  if (end == text.npos) return {};
  return Element{begin, end + close.size(), text.substr(from, end - from)};
}
}  // namespace

std::string XmlUtil::GetTagContent(std::string_view text, const std::string& tag) {
  auto element = FindElement(text, tag, 0);
  std::string content(element ? element->content : "");
  const std::string open = "<" + tag + ">";
  for (size_t at = 0; (at = content.find(open, at)) != content.npos;) content.erase(at, open.size());
  return content;
}

std::string XmlUtil::ReplaceTagContent(std::string_view text, const std::string& tag,
                                       std::string_view replacement) {
  std::string result;
  size_t at = 0;
  while (auto element = FindElement(text, tag, at)) {
    result.append(text.substr(at, element->begin - at)).append(replacement);
    at = element->end;
  }
  return result.append(text.substr(at));
}

// --- tables ---

Value TableCopy(const Value& table, int depth) {
  if (!table.IsTable()) return table;
  Value copy = Value::NewTable();
  for (const auto& [key, value] : table.Pairs())
    copy.Set(key, depth > 0 ? TableCopy(value, depth - 1) : value);
  return copy;
}

bool IsInTable(const Value& value, const Value& table) {
  for (const auto& [key, item] : table.Pairs())
    if (item == value) return true;
  return false;
}

int indexof(const Value& list, const Value& value, int start) {
  for (int i = std::max(start, 1); !list[i].IsNil(); ++i)
    if (list[i] == value) return i;
  return 0;
}

namespace {
// Calls with the table that the row's last key leads into, and that key.
template <class F>
Value MapRows(const char* name, const Value& list, const std::vector<Name>& keys, F add) {
  if (!list.IsTable() || keys.empty()) {
    ErrorLog(std::string(name) + (keys.empty() ? " max_depth is error" : " list is nil"));
    return {};
  }
  Value map = Value::NewTable();
  for (const Value& row : list) {
    Value level = map;
    for (size_t i = 0; i + 1 < keys.size(); ++i) {
      const Value& key = row[keys[i]];
      if (level[key].IsNil()) level.Set(key, Value::NewTable());
      level = level[key];
    }
    add(level, row[keys.back()], row);
  }
  return map;
}
}  // namespace

Value ListToMap(const Value& list, const std::vector<Name>& keys) {
  return MapRows("ListToMap", list, keys,
                 [](Value& level, const Value& key, const Value& row) { level.Set(key, row); });
}

Value ListToMapList(const Value& list, const std::vector<Name>& keys) {
  return MapRows("ListToMapList", list, keys, [](Value& level, const Value& key, const Value& row) {
    if (level[key].IsNil()) level.Set(key, Value::NewTable());
    Value(level[key]).Push(row);
  });
}
