// A value of any type, for configuration rows, flush parameters, replies: nil, true or false, a whole number, a fraction, a text, a shared
// table, or a shared record of a C++ type.
//
//   Value row = Cfg("NobilityCfg")[level];
//   int price = row["buyConsume"][1]["count"].Int();
//
// A missing entry reads as nil, and so do entries of nil; reading never creates an entry. 0 and "" count as true.
#pragma once
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

#include "core/name.h"

namespace detail {
template <class E>
concept Enum = std::is_enum_v<E>;
struct Table;
struct Record {
  uint32_t refs = 1;
  const std::type_info* type;
  std::shared_ptr<void> object;
};
}  // namespace detail

class Value {
 public:
  enum class Kind : uint8_t { Nil, Bool, Int, Num, Text, Table, Record };
  struct Field;

  Value() = default;
  Value(std::nullptr_t) {}
  Value(bool value) : kind_(Kind::Bool) { int_ = value; }
  template <std::integral I>
  Value(I value) : kind_(Kind::Int) {
    int_ = int64_t(value);
  }
  template <detail::Enum E>
  Value(E value) : Value(int64_t(value)) {}
  Value(double value);  // a whole number becomes an Int
  Value(const char* text) : Value(std::string_view(text)) {}
  Value(const std::string& text) : Value(std::string_view(text)) {}
  Value(std::string_view text);
  Value(Name name);
  template <class T>
  Value(const std::shared_ptr<T>& record) {
    if (record)
      SetRecord(new detail::Record{1, &typeid(T), std::const_pointer_cast<std::remove_const_t<T>>(record)});
  }
  Value(std::initializer_list<Field> fields);  // {{"pos", 3}, {"vo", vo}}
  template <class T>
  requires requires(const T& field) { field.ToValue(); }
  Value(const T& field) : Value(field.ToValue()) {}  // a message's field

  Value(const Value& other) : kind_(other.kind_), int_(other.int_) { Retain(); }
  Value(Value&& other) noexcept : kind_(std::exchange(other.kind_, Kind::Nil)), int_(other.int_) {}
  Value& operator=(const Value& other) {
    Value copy(other);
    return *this = std::move(copy);
  }
  Value& operator=(Value&& other) noexcept {
    std::swap(kind_, other.kind_);
    std::swap(int_, other.int_);
    return *this;
  }
  ~Value() {
    if (kind_ >= Kind::Text) Release();
  }

  static Value NewTable();
  static Value List(std::initializer_list<Value> items);
  template <class Range>
  static Value ListOf(const Range& range) {
    Value list = NewTable();
    for (const auto& item : range) list.Push(Value(item));
    return list;
  }

  Kind GetKind() const { return kind_; }
  bool IsNil() const { return kind_ == Kind::Nil; }
  bool IsNumber() const { return kind_ == Kind::Int || kind_ == Kind::Num; }
  bool IsText() const { return kind_ == Kind::Text; }
  bool IsTable() const { return kind_ == Kind::Table; }
  explicit operator bool() const { return kind_ != Kind::Nil && !(kind_ == Kind::Bool && !int_); }

  // Conversions: a value of another kind gives the fallback, and a text with a number counts as the number.
  int64_t Int(int64_t fallback = 0) const;  // a fraction is cut towards 0
  double Num(double fallback = 0) const;
  std::string Str(std::string_view fallback = "") const;  // as a person writes numbers: 3, 0.5
  std::string_view View() const;                          // of a text, without a copy
  Name GetName() const;                                   // a text as a name
  template <class T>
  std::shared_ptr<T> As() const {
    const detail::Record* record = kind_ == Kind::Record ? record_ : nullptr;
    return record && *record->type == typeid(T) ? std::static_pointer_cast<T>(record->object) : nullptr;
  }

  // Entries. Lists start at 1.
  template <std::integral I>
  Value operator[](I index) const {
    return At(int64_t(index));
  }
  Value operator[](Name name) const { return At(name); }
  Value operator[](const char* name) const { return At(std::string_view(name)); }
  Value operator[](const std::string& name) const { return At(std::string_view(name)); }
  Value operator[](const Value& key) const;

  void Set(const Value& key, Value value);  // of a table; nil removes the entry
  void Push(Value value);                   // at the end of a list
  Value Remove(int64_t index);              // the rest of the list moves up
  size_t Count() const;                     // of a list: the entries before the first gap
  bool Empty() const;                       // a table without any entry, or no table
  Value Copy() const;                       // deep; a shared or cyclic table stays one

  bool operator==(const Value& other) const;  // tables and records are compared by identity

  // for (const Value& award : row["awards"])           the list's entries
  // for (auto [key, value] : row["attrs"].Pairs())     every entry: the list, then the rest in order of arrival
  class Items;
  class PairRange;
  Items begin() const;
  Items end() const;
  PairRange Pairs() const;

  // Tables that were loaded from data remember what is written into them, so that a restart finds them as they were.
  void MarkLoaded();                              // with everything in it
  bool IsLoaded() const;
  void SetLoaded(const Value& key, Value value);  // an entry from data, which UndoWrites keeps
  static void UndoWrites();
  static void ForgetWrites();  // of tables without other references

 private:
  friend struct detail::Table;
  const Value& At(int64_t index) const;
  const Value& At(Name name) const;
  const Value& At(std::string_view name) const;
  void SetRecord(detail::Record* record) {
    kind_ = Kind::Record;
    record_ = record;
  }
  void CheckKey(const Value& key) const;
  void Put(const Value& key, Value value);
  void Retain() const;
  void Release();

  Kind kind_ = Kind::Nil;
  union {
    int64_t int_ = 0;
    double num_;
    detail::Text* text_;
    detail::Table* table_;
    detail::Record* record_;
  };
};

struct Value::Field {
  Field(const char* k, Value v) : key(Name(k)), value(std::move(v)) {}
  Field(Value k, Value v) : key(std::move(k)), value(std::move(v)) {}
  Value key, value;
};

class Value::Items {
 public:
  Items(const Value* list, size_t index) : list_(*list), index_(index) {}
  Value operator*() const { return list_[index_]; }
  Items& operator++() {
    ++index_;
    return *this;
  }
  // Ends at the first missing entry, as the loop's body may shorten the list.
  bool operator!=(const Items&) const { return !list_[index_].IsNil(); }

 private:
  Value list_;
  size_t index_;
};

class Value::PairRange {
 public:
  explicit PairRange(Value table) : table_(std::move(table)) {}
  struct Iterator {
    Value table;
    size_t place;
    std::pair<Value, Value> entry;
    const std::pair<Value, Value>& operator*() const { return entry; }
    Iterator& operator++();
    bool operator!=(const Iterator& other) const { return place != other.place; }
  };
  Iterator begin() const;
  Iterator end() const;

 private:
  Value table_;
};

inline Value::Items Value::begin() const { return Items(this, 1); }
inline Value::Items Value::end() const { return Items(this, 0); }
inline Value::PairRange Value::Pairs() const { return PairRange(*this); }

// The arguments of a call with any number of values.
using Args = std::vector<Value>;
