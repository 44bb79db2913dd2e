/*
 * Parses data files by recursive descent in one forward pass. A text is either a single table or a
 * run of assignments that a return may end, and each assignment is written into the globals as
 * soon as its value is read. Entries of open tables pile up on stacks that the whole reader
 * shares. A closing table moves its own entries off the end, so an inner table must be finished
 * before the outer one adds the entry that holds it. With checks_ set, the same path stores
 * nothing in the globals and also looks for broken encoding and double keys.
 */
#include "core/table_reader.h"

#include <charconv>

#include "core/error.h"
#include "core/table.h"
#include "engine/text/utf8.h"

namespace {

using detail::Shape;
using detail::Table;
using detail::Text;

// Tables and chains of `or` nest by recursion, so this bounds the use of the call stack.
constexpr int kDeepest = 200;

// Kinds of bytes, as bits. kStop ends the part of a quoted text that is copied as it is.
constexpr uint8_t kSpace = 1, kWord = 2, kDigit = 4, kStop = 8;
// The 0 byte gets kStop alone, so loops over spaces or words end at it as well. Line breaks are
// both space and stop, hence the |= in the last loop.
constexpr auto kKinds = [] {
  std::array<uint8_t, 256> kinds{};
  for (int c : {' ', '\t', '\r', '\n', '\f', '\v'}) kinds[c] = kSpace;
  for (int c = '0'; c <= '9'; ++c) kinds[c] = kWord | kDigit;
  for (int c = 'a'; c <= 'z'; ++c) kinds[c] = kinds[c - 'a' + 'A'] = kWord;
  kinds['_'] = kWord;
  for (int c : {'\0', '\n', '\r', '\\', '"', '\''}) kinds[c] |= kStop;
  return kinds;
}();
bool Is(char c, uint8_t kind) { return kKinds[uint8_t(c)] & kind; }

// Walks the tables inside `value` with a list of its own instead of recursion. `seen` keeps a
// table that is reached by several ways from being searched twice.
bool Holds(const Value& value, const Value& wanted) {
  std::unordered_set<const Table*> seen;
  std::vector<Value> open{value};
  while (!open.empty()) {
    const Value next = std::move(open.back());
    open.pop_back();
    if (next == wanted) return true;
    if (!seen.insert(Table::Of(next)).second) continue;
    for (const auto& [key, entry] : next.Pairs())
      if (entry.IsTable()) open.push_back(entry);
  }
  return false;
}

// Must not outlive the text and the source name, as it keeps pointers into the one and a reference
// to the other.
class Reader {
 public:
  Reader(const std::string& text, const std::string& source, Value globals, bool checks = false)
      : begin_(text.data()),
        at_(begin_),
        end_(begin_ + text.size()),
        source_(source),
        globals_(std::move(globals)),
        checks_(checks) {
    // Skips a UTF-8 byte order mark, which would otherwise be taken for the start of a name.
    if (text.starts_with("\xEF\xBB\xBF")) at_ += 3;
  }

  // An empty text, or one with assignments only, gives nil.
  Value Read() {
    if (checks_) RefuseBrokenText();
    Skip();
    if (*at_ == '{') return Last(ReadTable(0));
    while (at_ != end_) {
      if (Take("return")) return Last(ReadValue(0));
      Assign();
      Skip();
    }
    return {};
  }

 private:
  // The text ends with a 0 byte, at which every loop stops: so `at_` is compared with `end_` only at a 0.
  const char *begin_, *at_, *end_;
  const std::string& source_;
  Value globals_;
  const bool checks_;         // only this text: others may define what it refers to
  // Spares Assign the search for cycles: a value made of literals alone can't contain a table that
  // existed before it.
  bool names_table_ = false;  // the value that is being assigned refers to a table by name
  std::string buffer_;
  // The entries of all open tables; each table takes its own from the end when it closes.
  std::vector<Value> items_, fields_;
  // Runs parallel to fields_. A name is pushed only after its value has been read, so both have
  // the same length whenever an inner table begins.
  std::vector<Text*> names_;
  std::vector<std::pair<int64_t, Value>> numbered_;
  std::array<Shape*, 16> guess_{};  // by depth: the shape of the last table, as most rows are alike

  // The line is counted only here, from the start of the text, so at_ has to stand near the fault
  // when this is called.
  [[noreturn]] void Fail(const std::string& what) {
    auto line = std::count(begin_, at_, '\n') + 1;
    throw ScriptError(source_ + ":" + std::to_string(line) + ": " + what);
  }
  std::string Near() {
    if (at_ == end_) return "the end";
    const char* to = at_;
    while (to != end_ && to - at_ < 20 && !Is(*to, kSpace) && *to) ++to;
    return "'" + std::string(at_, to) + "'";
  }

  void Skip() {
    for (;;) {
      while (Is(*at_, kSpace)) ++at_;
      // A single '-' is left in place, as it may begin a number.
      if (*at_ != '-' || at_[1] != '-') return;
      at_ += 2;
      // `--[[` and `--[==[` begin a comment that may span lines; after any other `--` it ends with
      // the line.
      int level = *at_ == '[' ? LongBracket() : -1;
      if (level >= 0)
        ReadLong(level);
      else
        while (at_ != end_ && *at_ != '\n') ++at_;
    }
  }
  bool Take(char c) {
    if (*at_ != c) return false;
    ++at_;
    Skip();
    return true;
  }
  // The word must end where the match ends: `returned = 1` is an assignment, not a return.
  bool Take(std::string_view word) {
    if (size_t(end_ - at_) < word.size() || std::memcmp(at_, word.data(), word.size()) ||
        Is(at_[word.size()], kWord))
      return false;
    at_ += word.size();
    Skip();
    return true;
  }
  void Expect(char c) {
    if (!Take(c)) Fail((c == '=' ? "= is missing before " : "] is missing before ") + Near());
  }
  Value Last(Value value) {
    Skip();
    Take(';');
    if (at_ != end_) Fail("nothing may follow the returned value, but there is " + Near());
    return value;
  }

  std::string_view Word() {
    const char* from = at_;
    while (Is(*at_, kWord)) ++at_;
    return {from, size_t(at_ - from)};
  }

  // --- global tables ---

  // The place that a dotted name leads to: its table and the last key in it.
  std::pair<Value, Value> ReadPlace() {
    if (!Is(*at_, kWord) || Is(*at_, kDigit)) Fail("a name or a value is missing before " + Near());
    Value table = globals_, key = Name(Word());
    std::string name(key.View());
    // For `Config.scenes[3]` the pair goes from (globals, Config) to (Config, scenes) to (scenes,
    // 3). The last key isn't required to exist, so that an assignment can create it.
    for (;;) {
      Skip();
      bool dot = *at_ == '.';
      if (!dot && *at_ != '[') return {table, key};
      table = table[key];
      if (!table.IsTable() && !checks_) Fail(name + " is no table");
      ++at_;
      Skip();
      key = dot ? Value(Name(Word())) : ReadKey();
      // An empty word means that no name follows the dot. The key [""] is refused by the same
      // test.
      if (key.View().empty() && key.IsText()) Fail("a name is missing before " + Near());
      name += "." + key.Str();
    }
  }

  void Assign() {
    auto [table, key] = ReadPlace();
    Expect('=');
    // Reset for each assignment, then set by ReadReference. In `A.b = {c = A}` it becomes true,
    // Holds finds A inside the new value, and the assignment fails.
    names_table_ = false;
    Value value = ReadValue(0);
    // A table that contains itself would never be freed. `globals_` has no name, so no table can contain it.
    if (names_table_ && table != globals_ && value != table[key] && Holds(value, table))
      Fail("a table can't hold itself");
    // A checked text leaves the globals empty, so even names that it defines itself read as nil
    // later; ReadReference lets those pass.
    if (!checks_) table.SetLoaded(key, value);
    Skip();
    Take(';');
  }

  // `Name` or `Name.key or ...`: the first value that exists.
  Value ReadReference(int depth) {
    const char* from = at_;
    auto [table, key] = ReadPlace();
    std::string_view name(from, size_t(at_ - from));
    Value value = table[key];
    // Only nil moves on to the alternative. A value of false exists and is taken.
    if (value.IsNil() && !Take("or")) {
      if (checks_) return {};
      // ReadPlace has already skipped the blanks behind the name, so they are cut off for the
      // message.
      Fail("nothing has the name " + std::string(name.substr(0, name.find_last_not_of(" \t\r\n") + 1)));
    }
    if (value.IsNil()) return ReadValue(depth + 1);
    names_table_ |= value.IsTable();
    // The other alternatives are parsed just to get past them. They still have to be valid: an
    // unknown name among them fails unless checks_ is set.
    for (; Take("or"); Skip()) ReadValue(depth + 1);
    return value;
  }

  // --- values ---

  Value ReadValue(int depth) {
    if (depth > kDeepest) Fail("values are nested too deep");
    if (*at_ == '{') return ReadTable(depth);
    if (*at_ == '"' || *at_ == '\'') return ReadQuoted();
    if (Is(*at_, kDigit) || *at_ == '-' || *at_ == '.') return ReadNumber();
    if (*at_ == '[') return ReadLongText();
    // Whole words only, so a name such as `trueColor` gets through to ReadReference.
    if (Take("true")) return true;
    if (Take("false")) return false;
    if (Take("nil")) return {};
    return ReadReference(depth);
  }

  // Tries a whole number first and falls back to a double: `1.5` stops at the '.', `1e3` at the
  // 'e', and a decimal above INT64_MAX doesn't fit.
  Value ReadNumber() {
    const char* from = at_;
    const bool minus = Take('-');
    const bool hex = *at_ == '0' && (at_[1] | 32) == 'x';
    uint64_t whole = 0;
    auto [to, error] = std::from_chars(at_ + (hex ? 2 : 0), end_, whole, hex ? 16 : 10);
    // Hexadecimal numbers may use all 64 bits: 0xFFFFFFFFFFFFFFFF becomes -1.
    if (error == std::errc() && !Is(*to, kWord) && *to != '.' && (hex || whole <= uint64_t(INT64_MAX))) {
      at_ = to;
      // Negated while unsigned, where wrapping is defined.
      return int64_t(minus ? 0 - whole : whole);
    }
    double number;
    auto parsed = std::from_chars(at_, end_, number);
    // from_chars would also accept a second '-', "inf" and "nan", so a digit or '.' is required in
    // front.
    if (hex || !(Is(*at_, kDigit) || *at_ == '.') || parsed.ec != std::errc() || Is(*parsed.ptr, kWord) ||
        *parsed.ptr == '.') {
      // Goes back to the sign, so that the message shows the number as written.
      at_ = from;
      Fail("a broken number: " + Near());
    }
    at_ = parsed.ptr;
    return minus ? -number : number;
  }

  Value ReadQuoted() {
    const char quote = *at_++;
    const char* from = at_;
    while (!Is(*at_, kStop)) ++at_;
    // The usual case: without an escape the text needs no buffer. `at_++` gives the length without
    // the quote and still steps over it.
    if (*at_ == quote) return std::string_view(from, size_t(at_++ - from));
    buffer_.assign(from, at_);
    // Each round starts at a kStop byte: it handles that one, then copies the plain run up to the
    // next.
    for (;;) {
      if (*at_ == quote) break;
      // Tested before the plain copy below, because a 0 byte inside the text is content, while the
      // one at end_ is not.
      if (at_ == end_ || *at_ == '\n' || *at_ == '\r') Fail("a text has no closing quote");
      if (*at_ == '\\') {
        ++at_;
        ReadEscape();
      } else {
        buffer_ += *at_++;  // a 0, or the other kind of quote
      }
      from = at_;
      while (!Is(*at_, kStop)) ++at_;
      buffer_.append(from, at_);
    }
    ++at_;
    return buffer_;
  }

  // Starts behind the backslash. One at the very end of the text matches no letter and fails in
  // ReadCode, which finds no digits there.
  void ReadEscape() {
    // Parallel strings: the 'n' at index 3 stands for the line break at index 3.
    static constexpr std::string_view kLetters = "abfnrtv\\\"'\n", kMeanings = "\a\b\f\n\r\t\v\\\"'\n";
    if (size_t i = kLetters.find(*at_); i != kLetters.npos) {
      ++at_;
      buffer_ += kMeanings[i];
    } else if (*at_ == '\r') {
      // A backslash before \r\n gives one \n, so the value doesn't depend on the file's line ends.
      at_ += at_[1] == '\n' ? 2 : 1;
      buffer_ += '\n';
    } else if (*at_ == 'z') {
      ++at_;
      while (Is(*at_, kSpace)) ++at_;
    } else if (*at_ == 'x') {
      buffer_ += char(ReadCode(at_ + 1, 2, 16, 255));
    } else if (*at_ == 'u' && at_[1] == '{') {
      AppendChar(buffer_, ReadCode(at_ + 2, 8, 16, 0x10FFFF));
      if (*at_++ != '}') Fail("a broken \\u{...} in a text");
    } else {
      // Up to three decimal digits: \065 is 'A', and \300 fails as it is above 255.
      buffer_ += char(ReadCode(at_, 3, 10, 255));
    }
  }
  // Reads at most `digits` digits and leaves the rest as text: \1234 is the code 123 and a '4'.
  uint32_t ReadCode(const char* from, int digits, int base, uint32_t most) {
    uint32_t code = 0;
    auto [to, error] = std::from_chars(from, std::min(from + digits, end_), code, base);
    if (error != std::errc() || code > most) Fail("a text holds an unknown \\ sequence");
    at_ = to;
    return code;
  }

  // [[text]] or [==[text]==]: the number of '=', or -1 when this is no such text.
  int LongBracket() {
    // Only looks ahead, with at_ on the '[': `[==[` gives 2, `[[` gives 0 and `[7]` gives -1.
    const char* to = at_ + 1;
    while (*to == '=') ++to;
    return *to == '[' ? int(to - at_ - 1) : -1;
  }
  std::string_view ReadLong(int level) {
    const char* from = at_ + level + 2;
    std::string_view rest(from, size_t(end_ - from));
    // Only brackets with the same number of '=' close the text, so [=[ may contain ]].
    size_t size = rest.find("]" + std::string(size_t(level), '=') + "]");
    if (size == rest.npos) Fail("a long text or comment has no end");
    at_ = from + size + level + 2;
    return rest.substr(0, size);
  }
  Value ReadLongText() {
    int level = LongBracket();
    if (level < 0) Fail("a value is missing before " + Near());
    std::string_view text = ReadLong(level);
    // A line break right behind the opening brackets isn't part of the text, as in Lua.
    if (text.starts_with("\r\n")) return text.substr(2);
    return text.starts_with('\n') ? text.substr(1) : text;
  }

  // --- tables ---

  Value ReadKey() {  // behind the '['
    Value key;
    if (*at_ == '"' || *at_ == '\'')
      key = ReadQuoted();
    else if (*at_ == '[')
      key = ReadLongText();
    else if (*at_ == '-' || Is(*at_, kDigit))
      key = ReadNumber();
    // A name without quotes leaves the key nil and ends here too, as does 1.5.
    if (!key.IsText() && key.GetKind() != Value::Kind::Int)
      Fail("the key of a table is a text or a whole number");
    Skip();
    Expect(']');
    return key;
  }

  // The name before a '=', or null. `expected`: index of the most likely name in `guess`.
  Text* ReadName(const Shape* guess, size_t& expected) {
    if (guess) {
      // Looks at three names at most, so that a row may leave some out. With the names id, name,
      // cost and a row without `name`, `cost` is found at index 2 and `expected` becomes 3. A
      // match saves interning the word.
      for (size_t i = expected; i < guess->names.size() && i < expected + 3; ++i) {
        Text* name = guess->names[i];
        if (*at_ != *name->data || size_t(end_ - at_) < name->size ||
            std::memcmp(at_, name->data, name->size) || Is(at_[name->size], kWord))
          continue;
        const char* from = at_;
        at_ += name->size;
        Skip();
        if (Take('=')) {
          expected = i + 1;
          return name;
        }
        // No '=' follows, so the word is a value. The slow path below finds the same and gives the
        // text back to ReadValue.
        at_ = from;
        break;
      }
    }
    const char* from = at_;
    std::string_view word = Word();
    Skip();
    if (Take('=')) return Text::Intern(word);
    at_ = from;
    return nullptr;
  }

  // Reads a field, a numbered entry, or the next item of the list that begins at `first_item`.
  void ReadEntry(int depth, size_t first_item, const Shape* guess, size_t& expected) {
    if (Text* name = Is(*at_, kWord) && !Is(*at_, kDigit) ? ReadName(guess, expected) : nullptr) {
      Value value = ReadValue(depth + 1);
      names_.push_back(name);
      fields_.push_back(std::move(value));
      return;
    }
    // `[[` begins a long text, which is a list item; any other '[' begins a key.
    if (*at_ != '[' || LongBracket() >= 0) {
      Value value = ReadValue(depth + 1);
      items_.push_back(std::move(value));
      return;
    }
    ++at_;
    Skip();
    Value key = ReadKey();
    Expect('=');
    Value value = ReadValue(depth + 1);
    if (key.IsText()) {
      names_.push_back(Text::Intern(key.View()));
      fields_.push_back(std::move(value));
    } else if (key.Int() == int64_t(items_.size() - first_item) + 1) {
      // An explicit key that is next in line joins the list: after two items, [3] is the third.
      // Counting works here because inner tables have already taken their items away.
      items_.push_back(std::move(value));
    } else {
      numbered_.emplace_back(key.Int(), std::move(value));
    }
  }

  void RefuseBrokenText() {
    const char* const from = at_;
    while (at_ != end_)
      if (const size_t length = CharLength({at_, size_t(end_ - at_)}))
        at_ += length;
      else
        Fail("the file isn't in UTF-8: save it in that encoding");
    // at_ was moved only so that Fail could name the line.
    at_ = from;
  }

  // Compares the key of the last entry with those before it in its table.
  void RefuseSecond(size_t first_item, size_t first_field, size_t first_number) {
    // Names are interned, so equal names are equal pointers. This runs after each entry, hence
    // only the newest name needs comparing.
    for (size_t i = first_field; i + 1 < names_.size(); ++i)
      if (names_[i] == names_.back()) Fail("a second " + std::string(names_[i]->data, names_[i]->size));
    // A new item can also collide with an earlier number: {[2] = x, a, b} fails once b makes the
    // list two long.
    const int64_t items = int64_t(items_.size() - first_item);
    for (size_t i = first_number; i < numbered_.size(); ++i)
      if (const int64_t key = numbered_[i].first;
          (key > 0 && key <= items) || (i + 1 < numbered_.size() && key == numbered_.back().first))
        Fail("a second [" + std::to_string(key) + "]");
  }

  Value ReadTable(int depth) {
    const size_t first_item = items_.size(), first_field = fields_.size(), first_number = numbered_.size();
    // From depth 15 on, tables share the last slot, so an inner one may replace the guess halfway.
    // ReadName copes, as it checks `expected` against the size of the shape it gets.
    Shape*& guess = guess_[std::min<size_t>(depth, guess_.size() - 1)];
    size_t expected = 0;
    ++at_;
    Skip();
    while (*at_ != '}') {
      ReadEntry(depth, first_item, guess, expected);
      if (checks_) RefuseSecond(first_item, first_field, first_number);
      Skip();
      if (!Take(',') && !Take(';') && *at_ != '}') Fail("a comma or } is missing before " + Near());
    }
    ++at_;

    auto* table = new Table;
    Value value = Table::Box(table);
    table->TakeList(items_.data() + first_item, items_.data() + items_.size());
    table->TakeFields(names_.data() + first_field, fields_.data() + first_field, fields_.size() - first_field,
                      guess);
    // A shape that isn't shared belongs to this table alone and may change, so it can't serve as a
    // guess. Tables without fields keep the previous one.
    if (table->shape->shared && !table->fields.empty()) guess = table->shape;
    // Set after the list is in place, and in the order of the text, so the last of two equal
    // numbers counts.
    for (size_t i = first_number; i < numbered_.size(); ++i)
      table->Set(numbered_[i].first, numbered_[i].second);
    // Cuts the stacks back to where this table began; what lies below belongs to the tables still
    // open around it.
    items_.resize(first_item);
    fields_.resize(first_field);
    names_.resize(first_field);
    numbered_.resize(first_number);
    return value;
  }
};

}  // namespace

Value ReadTables(const std::string& text, const std::string& source, Value globals) {
  return Reader(text, source, std::move(globals)).Read();
}

// Starts with empty globals and drops the result: only the errors matter.
void CheckTables(const std::string& text, const std::string& source) {
  Reader(text, source, Value::NewTable(), true).Read();
}
