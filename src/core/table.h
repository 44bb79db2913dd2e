// The inside of a table value: a list, named fields, whose names are shared by all rows that have the same ones, and numbered entries with
// gaps. Only Value and the reader of data files use it.
#pragma once
#include <memory>
#include <unordered_map>
#include <vector>

#include "core/value.h"

namespace detail {

struct Shape {
  std::vector<Text*> names;
  std::unordered_map<Text*, std::unique_ptr<Shape>> next;  // shapes with one more name
  std::vector<int32_t> index;                              // open addressing, once there are many names
  bool shared = true;                                      // false: of one table only, may be changed
  Shape* likely = nullptr;                                 // the one of `next` that was asked for last

  int Find(const Text* name) const;
  Shape* With(Text* name);  // of a shared one; null when there are too many shapes or names already
  void Append(Text* name);
  static Shape* Root();
};

struct Sparse {
  std::vector<std::pair<int64_t, Value>> entries;  // in order of arrival; nil: removed
  std::vector<int32_t> index;
  Value* Find(int64_t key);
  void Add(int64_t key, Value value);
};

struct Table {
  uint32_t refs = 1;
  bool loaded = false;    // writes are remembered
  bool has_gaps = false;  // the list contains nil
  std::vector<Value> list;
  Shape* shape = Shape::Root();
  std::vector<Value> fields;
  std::unique_ptr<Sparse> sparse;

  ~Table();
  const Value& At(int64_t index) const;
  const Value& At(const Text* name) const;
  void Set(int64_t index, Value value);
  void Set(Text* name, Value value);
  // For a new table: moves the values into it. `likely`: its probable shape.
  void TakeList(Value* from, Value* to);
  void TakeFields(Text** names, Value* values, size_t count, Shape* likely);
  void DropRemoved();
  size_t Places() const { return list.size() + (sparse ? sparse->entries.size() : 0) + fields.size(); }
  std::pair<Value, Value> Place(size_t place) const;

  static Value Box(Table* table) {  // takes over the caller's reference
    Value value;
    value.kind_ = Value::Kind::Table;
    value.table_ = table;
    return value;
  }
  static Table* Of(const Value& value) { return value.kind_ == Value::Kind::Table ? value.table_ : nullptr; }
};

}  // namespace detail
