/*
 * Reading lets the library's parser call JsonReader, which keeps a stack of the open tables and
 * puts each finished value into the innermost one. Writing first builds an ordered tree in ToJson
 * and then dumps it. Both directions stop at kMaxDepth, and both report failure by their result,
 * nil or an empty text.
 */
#include "core/json.h"

#include <nlohmann/json.hpp>

namespace {

constexpr size_t kMaxDepth = 200;  // deeper nesting could overflow the stack

// Builds the value while parsing, without the library's own tree.
class JsonReader : public nlohmann::json_sax<nlohmann::json> {
 public:
  // Set when the outermost value is complete.
  Value result;

  bool null() override { return Add({}); }
  bool boolean(bool value) override { return Add(value); }
  bool number_integer(number_integer_t value) override { return Add(value); }
  bool number_unsigned(number_unsigned_t value) override {
    // Value has signed integers; larger numbers become doubles and may lose their last digits.
    return Add(value > INT64_MAX ? Value(double(value)) : Value(value));
  }
  bool number_float(number_float_t value, const string_t&) override { return Add(value); }
  bool string(string_t& value) override { return Add(value); }
  bool binary(binary_t&) override { return false; }
  bool start_object(size_t) override { return Open(); }
  bool key(string_t& name) override {
    // Waits here until Add gets the value. Each level has its own key, so nested objects don't
    // overwrite it.
    open_.back().key = name;
    return true;
  }
  bool end_object() override { return Close(); }
  bool start_array(size_t) override {
    if (!Open()) return false;
    // Arrays count from 1, and an index other than 0 is what tells Add that this level is an
    // array.
    open_.back().index = 1;
    return true;
  }
  bool end_array() override { return Close(); }
  bool parse_error(size_t, const std::string&, const nlohmann::json::exception&) override { return false; }

 private:
  struct Level {
    Value table, key;
    int64_t index = 0;  // of the next entry; 0: an object
  };
  bool Open() {
    // False ends the parse, so ReadJson gives nil for the whole text.
    if (open_.size() >= kMaxDepth) return false;
    open_.push_back({Value::NewTable()});
    return true;
  }
  bool Close() {
    // The table must leave the stack before Add runs, so that it goes into its parent, or into
    // `result` if it was the outermost.
    Value table = std::move(open_.back().table);
    open_.pop_back();
    return Add(std::move(table));
  }
  bool Add(Value value) {
    if (open_.empty()) {
      result = std::move(value);
      return true;
    }
    Level& level = open_.back();
    // For [7, 8] this sets 1 to 7 and then 2 to 8.
    level.table.Set(level.index ? Value(level.index++) : level.key, std::move(value));
    return true;
  }
  std::vector<Level> open_;
};

nlohmann::ordered_json ToJson(const Value& value, size_t depth) {
  // A table that contains itself ends here too; WriteJson catches the exception.
  if (depth > kMaxDepth) throw std::length_error("too deep");
  switch (value.GetKind()) {
    case Value::Kind::Bool: return bool(value);
    case Value::Kind::Int: return value.Int();
    case Value::Kind::Num: return value.Num();
    case Value::Kind::Text: return value.View();
    case Value::Kind::Table: break;
    default: return nullptr;
  }
  size_t entries = 0;
  for ([[maybe_unused]] auto& entry : value.Pairs()) ++entries;
  auto json = nlohmann::ordered_json::object();
  // An array needs every pair to be a counted item. One named entry beside them makes it an
  // object, with key 1 written as "1".
  if (entries && entries == value.Count()) {
    json = nlohmann::ordered_json::array();
    for (const Value& item : value) json.push_back(ToJson(item, depth + 1));
  } else {
    for (auto& [key, entry] : value.Pairs()) json[key.Str()] = ToJson(entry, depth + 1);
  }
  return json;
}

}  // namespace

Value ReadJson(std::string_view text) {
  JsonReader reader;
  // After a failed parse the reader's partial state is dropped.
  return nlohmann::json::sax_parse(text, &reader) ? reader.result : Value();
}

std::string WriteJson(const Value& value) try {
  // Bytes that aren't valid UTF-8 are replaced, where the default would throw and lose the whole
  // text. The -1 puts everything on one line.
  return ToJson(value, 0).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
} catch (const std::exception&) {
  return "";
}
