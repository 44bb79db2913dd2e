// The inside of a table value: a list, named fields, whose names are shared by all rows that have the same ones, and numbered entries with
// gaps. Only Value and the reader of data files use it.
#pragma once
#include <memory>
#include <span>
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

// A vector with its size in front of its first value. There are 200,000 tables, and most of them have a list or fields, not both: so what
// is empty should take only a pointer.
class Values {
 public:
  Values() = default;
  Values(const Values&) = delete;
  Values& operator=(const Values&) = delete;
  ~Values() { Free(block_); }
  size_t size() const { return block_ ? block_->size : 0; }
  size_t capacity() const { return block_ ? block_->room : 0; }
  bool empty() const { return size() == 0; }
  Value* begin() const { return block_ ? block_->First() : nullptr; }
  Value* end() const { return begin() + size(); }
  Value& operator[](size_t i) const { return block_->First()[i]; }
  Value& back() const { return end()[-1]; }
  void push_back(Value value);
  void resize(size_t count);  // not more than there are
  void reserve(size_t room);
  void Take(std::span<Value> values);  // moves them into this empty one

 private:
  struct Block {
    uint32_t size, room;
    Value* First() { return reinterpret_cast<Value*>(this + 1); }
  };
  static void Free(Block* block);
  Block* block_ = nullptr;
};

struct Table {
  uint32_t refs = 1;
  bool loaded = false;    // writes are remembered
  bool has_gaps = false;  // the list contains nil
  Values list;
  Shape* shape = Shape::Root();
  Values fields;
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
