/*
 * Implements a counted value of changing kind and the tables behind it. A table keeps its entries
 * in three stores: whole numbers from 1 on in `list`, other whole numbers in `sparse`, and names
 * in `fields`, whose places come from a Shape that tables with the same names in the same order
 * share. Value's writes check the key and go through Put to Table::Set, reads go through At. A
 * removed entry often stays behind as nil, which the walk over the pairs skips. Tables marked as
 * loaded note in Writes() what a key held before its first write, and UndoWrites puts that back.
 */
#include "core/value.h"

#include <charconv>
#include <cmath>
#include <cstdio>
#include <unordered_set>

#include "core/error.h"
#include "core/table.h"

namespace detail {
namespace {

// At returns a reference to this for a missing entry, so a failed read needs neither a temporary
// nor a new entry.
const Value nothing{};

// The original entries of loaded tables that were written to; each key has only one, however often it is
// written.
struct Written {
  Value table, before;
};
// The key is a plain pointer, but `Written::table` holds a reference to the same table, so its
// address can't be freed and used again while the record exists. The map is never deleted, so it
// can still be used while other static objects are destroyed.
std::unordered_map<Table*, Written>& Writes() {
  static auto* writes = new std::unordered_map<Table*, Written>;
  return *writes;
}
// Stands in `Written::before` for "there was no entry". A nil there would look the same as a key
// that wasn't noted yet. It is recognised by identity, so an empty table from elsewhere is never
// mistaken for it.
const Value& Absent() {
  static const Value* absent = new Value(Value::NewTable());
  return *absent;
}

constexpr size_t kScan = 12;         // up to so many entries a linear search is faster than an index
constexpr size_t kSharedNames = 48;  // a table with more names is a dictionary, not a row
// Limits the shapes that With makes in the whole process; the count never goes down. Beyond it,
// tables whose next shape doesn't exist yet get one of their own.
constexpr int kSharedShapes = 20000;

// `slots` must be a power of two, as the mask replaces a modulo.
size_t Slot(uint64_t key, size_t slots) { return (key * 0x9E3779B97F4A7C15ull >> 32) & (slots - 1); }

// Linear probing: goes on from the key's slot until a match or a free slot (-1), which it returns
// as "not found". It ends only because the index always keeps free slots, and the index must not
// be empty.
template <class Same>
int32_t Probe(const std::vector<int32_t>& index, uint64_t key, Same same) {
  for (size_t i = Slot(key, index.size());; i = (i + 1) & (index.size() - 1))
    if (index[i] < 0 || same(index[i])) return index[i];
}

// Doesn't look for duplicates: the callers have searched for the key before they add it.
void Insert(std::vector<int32_t>& index, uint64_t key, int32_t place) {
  size_t i = Slot(key, index.size());
  while (index[i] >= 0) i = (i + 1) & (index.size() - 1);
  index[i] = place;
}

// Keeps the index at most half full.
template <class KeyAt>
void Indexed(std::vector<int32_t>& index, size_t count, KeyAt key_at) {
  // Without an index the Find methods search linearly, so short tables pay nothing for one.
  if (count <= kScan) return;
  // Adds only the last entry, so this must run after each single append. Whoever moves entries to
  // other places has to clear the index first, which forces the rebuild below.
  if (index.size() >= count * 2) return Insert(index, key_at(count - 1), int32_t(count - 1));
  // The 13th entry makes 64 slots, as 32 is less than 52. They last up to 32 entries; the 33rd
  // leads to 256.
  size_t slots = 32;
  while (slots < count * 4) slots *= 2;
  index.assign(slots, -1);
  for (size_t i = 0; i < count; ++i) Insert(index, key_at(i), int32_t(i));
}

// Deletes a table with its entries. Tables that are nested deeper than 200 wait for their turn, so that the
// stack can't overflow.
void Free(Table* table) {
  static int depth = 0;
  static auto& waiting = *new std::vector<Table*>;  // needed until the very end of the process
  // Deleting a table releases its values, which can call Free again, one level deeper. In a chain
  // of 500 tables the 201st is queued here, and the outermost call deletes it after the first 200
  // have unwound.
  if (depth == 200) return waiting.push_back(table);
  ++depth;
  delete table;
  while (depth == 1 && !waiting.empty()) {
    // Taken out before the delete, which may itself add to `waiting`.
    Table* next = waiting.back();
    waiting.pop_back();
    delete next;
  }
  --depth;
}

// Names are told apart by address, so they must be interned. Names that share a key after the
// shift only cost a further probe, as the callers compare the pointers too.
uint64_t KeyOf(const Text* name) { return reinterpret_cast<uint64_t>(name) >> 4; }

}  // namespace

Shape* Shape::Root() {
  static Shape* root = new Shape;
  return root;
}

// Gives the place in `fields`, or -1. A removed field keeps its name here, so a found place may
// hold nil.
int Shape::Find(const Text* name) const {
  if (index.empty()) {
    for (size_t i = 0; i < names.size(); ++i)
      if (names[i] == name) return int(i);
    return -1;
  }
  return Probe(index, KeyOf(name), [&](int32_t i) { return names[i] == name; });
}

// Not for a shape that tables already use in common: they would get a name without a field.
void Shape::Append(Text* name) {
  names.push_back(name);
  Indexed(index, names.size(), [&](size_t i) { return KeyOf(names[i]); });
}

// Gives the shape with one more name, made on first use. The order counts: adding a and then b
// leads to another shape than b and then a. `likely` remembers the last step, so that tables built
// alike skip the map. Null means that the table needs a shape of its own.
Shape* Shape::With(Text* name) {
  if (likely && likely->names.back() == name) return likely;
  if (auto found = next.find(name); found != next.end()) return likely = found->second.get();
  static int made = 0;
  if (names.size() >= kSharedNames || made >= kSharedShapes) return nullptr;
  ++made;
  auto& shape = next[name] = std::make_unique<Shape>();
  shape->names = names;
  shape->index = index;
  shape->Append(name);
  return likely = shape.get();
}

// The pointer holds only until the next Add, which may move the entries. A removed entry is still
// found, as nil.
Value* Sparse::Find(int64_t key) {
  if (index.empty()) {
    for (auto& entry : entries)
      if (entry.first == key) return &entry.second;
    return nullptr;
  }
  int32_t place = Probe(index, uint64_t(key), [&](int32_t i) { return entries[i].first == key; });
  return place < 0 ? nullptr : &entries[place].second;
}

// The key must not be present yet. Before the vector would grow, removed entries are dropped; that
// shifts the others, so the index is cleared and built anew.
void Sparse::Add(int64_t key, Value value) {
  if (entries.size() == entries.capacity() &&
      std::erase_if(entries, [](auto& entry) { return entry.second.IsNil(); }))
    index.clear();
  entries.emplace_back(key, std::move(value));
  Indexed(index, entries.size(), [&](size_t i) { return uint64_t(entries[i].first); });
}

// `value` is a parameter by value, so even an element of this same vector survives the move to a
// larger block.
void Values::push_back(Value value) {
  if (size() == capacity()) reserve(std::max<size_t>(size() * 2, 1));
  new (end()) Value(std::move(value));
  ++block_->size;
}

// Only shrinks. The size is lowered before `last` is released, so the vector is already consistent
// if that frees further tables.
void Values::resize(size_t count) {
  while (size() > count) {
    Value last = std::move(back());
    --block_->size;
  }
}

// Header and elements share one allocation. The room is exactly what was asked for; push_back does
// the doubling.
void Values::reserve(size_t room) {
  if (room <= capacity()) return;
  auto* block =
      new (::operator new(sizeof(Block) + room * sizeof(Value))) Block{uint32_t(size()), uint32_t(room)};
  std::uninitialized_move(begin(), end(), block->First());
  Free(std::exchange(block_, block));
}

// Only for an empty vector: the values are moved in as if the memory were raw, so elements already
// there would never be released. The source is left with nils.
void Values::Take(std::span<Value> values) {
  if (values.empty()) return;
  reserve(values.size());
  std::uninitialized_move(values.begin(), values.end(), begin());
  block_->size = uint32_t(values.size());
}

void Values::Free(Block* block) {
  if (!block) return;
  std::destroy_n(block->First(), block->size);
  ::operator delete(block);
}

// Shared shapes stay in the tree under Root; a shape that isn't shared belongs to this table
// alone.
Table::~Table() {
  if (!shape->shared) delete shape;
}

const Value& Table::At(int64_t index) const {
  // Unsigned, so one comparison also rules out 0, which wraps to the largest number.
  if (uint64_t(index - 1) < list.size()) return list[index - 1];
  if (sparse)
    if (Value* found = sparse->Find(index)) return *found;
  return nothing;
}

const Value& Table::At(const Text* name) const {
  int place = shape->Find(name);
  return place < 0 ? nothing : fields[place];
}

// Keeps two rules: the list never ends with nil, and the key right behind the list has no value in
// `sparse`.
void Table::Set(int64_t index, Value value) {
  if (uint64_t(index - 1) < list.size()) {
    // Read before the assignment, which swaps the old entry into `value`.
    bool gap = value.IsNil();
    list[index - 1] = std::move(value);
    if (gap && size_t(index) < list.size()) has_gaps = true;
    // Takes gaps before the end along: removing 3 from {a, nil, c} leaves {a}.
    if (gap && size_t(index) == list.size())
      while (!list.empty() && list.back().IsNil()) list.resize(list.size() - 1);
    return;
  }
  // A place left in `sparse` is used again, unless the key now continues the list; then the value
  // goes there.
  if (Value* found = sparse ? sparse->Find(index) : nullptr; found && size_t(index) != list.size() + 1) {
    *found = std::move(value);
    return;
  } else if (found) {
    *found = Value();
  }
  if (value.IsNil()) return;
  if (size_t(index) != list.size() + 1) {
    if (!sparse) sparse = std::make_unique<Sparse>();
    return sparse->Add(index, std::move(value));
  }
  list.push_back(std::move(value));
  // With {a} in the list and 3 and 4 in `sparse`, setting 2 moves both over and leaves nils
  // behind.
  while (sparse) {  // entries behind the closed gap now belong to the list
    Value* next = sparse->Find(int64_t(list.size()) + 1);
    if (!next || next->IsNil()) break;
    list.push_back(std::exchange(*next, Value()));
  }
}

// Names and fields run in parallel: a new name and its value are both appended. Setting nil keeps
// the place, so the same name can return to it.
void Table::Set(Text* name, Value value) {
  int place = shape->Find(name);
  if (place >= 0) {
    fields[place] = std::move(value);
    return;
  }
  if (value.IsNil()) return;
  if (Shape* next = shape->shared ? shape->With(name) : nullptr) {
    shape = next;
  } else {
    // The copy keeps names and index, so the places of the present fields stay valid.
    if (shape->shared) shape = new Shape{shape->names, {}, shape->index, false};
    // Only reached with a shape of its own, since DropRemoved changes the names.
    if (fields.size() == fields.capacity()) DropRemoved();
    shape->Append(name);
  }
  fields.push_back(std::move(value));
}

// Frees the places of removed fields: a dictionary with changing keys would keep them all.
void Table::DropRemoved() {
  // Names and fields move up together and keep their order.
  size_t kept = 0;
  for (size_t i = 0; i < fields.size(); ++i) {
    if (fields[i].IsNil()) continue;
    if (kept < i) {
      fields[kept] = std::move(fields[i]);
      shape->names[kept] = shape->names[i];
    }
    ++kept;
  }
  if (kept == fields.size()) return;
  fields.resize(kept);
  shape->names.resize(kept);
  shape->index.clear();
  Indexed(shape->index, kept, [&](size_t i) { return KeyOf(shape->names[i]); });
}

// Cuts nils off the end, as the list may not end with one. `list` must be empty.
void Table::TakeList(Value* from, Value* to) {
  while (to != from && to[-1].IsNil()) --to;
  list.Take({from, to});
  has_gaps = std::any_of(list.begin(), list.end(), [](const Value& value) { return value.IsNil(); });
}

// For a new table. If names and order match `likely`, the values move over in one go; otherwise
// Set adds them singly, skips nils and lets the last of equal names win. `likely` must be a shared
// shape, or two tables would delete it.
void Table::TakeFields(Text** names, Value* values, size_t count, Shape* likely) {
  if (likely && std::equal(names, names + count, likely->names.begin(), likely->names.end()) &&
      std::none_of(values, values + count, [](const Value& value) { return value.IsNil(); })) {
    shape = likely;
    fields.Take({values, count});
    return;
  }
  fields.reserve(count);
  for (size_t i = 0; i < count; ++i) Set(names[i], std::move(values[i]));
}

// Numbers the places through all three stores: with 3 in the list and 2 in `sparse`, place 4 is
// the second sparse entry and 5 the first field. Gaps come out as nil.
std::pair<Value, Value> Table::Place(size_t place) const {
  if (place < list.size()) return {int64_t(place) + 1, list[place]};
  place -= list.size();
  if (sparse) {
    if (place < sparse->entries.size()) return sparse->entries[place];
    place -= sparse->entries.size();
  }
  if (place < fields.size()) {
    const Name name(shape->names[place]);
    return {name ? Value(name) : Value(""), fields[place]};  // the empty name makes no value
  }
  return {};
}

}  // namespace detail

using detail::Table;
using detail::Text;

Value::Value(double value) {
  // Below 9e15 a double holds each whole number exactly. So 3.0 becomes the Int 3 and equals it as
  // a key, while 0.5, NaN and infinity stay Num.
  if (value == std::floor(value) && std::fabs(value) < 9e15) {
    kind_ = Kind::Int;
    int_ = int64_t(value);
  } else {
    kind_ = Kind::Num;
    num_ = value;
  }
}

Value::Value(std::string_view text) : kind_(Kind::Text) { text_ = Text::New(text); }

Value::Value(Name name) {
  if (!name) return;
  kind_ = Kind::Text;
  text_ = name.Raw();
}

Name Value::GetName() const {
  if (kind_ != Kind::Text) return {};
  return text_->interned ? Name(text_) : Name(text_->View());
}

// As NewTable has already completed the object, a ScriptError from Set still releases the table.
Value::Value(std::initializer_list<Field> fields) : Value(NewTable()) {
  for (const Field& field : fields) Set(field.key, field.value);
}

Value Value::NewTable() { return Table::Box(new Table); }

Value Value::List(std::initializer_list<Value> items) {
  Value list = NewTable();
  for (const Value& item : items) list.table_->list.push_back(item);
  return list;
}

void Value::Retain() const {
  if (kind_ == Kind::Text) {
    if (!text_->interned) ++text_->refs;
  } else if (kind_ == Kind::Table) {
    ++table_->refs;
  } else if (kind_ == Kind::Record) {
    ++record_->refs;
  }
}

// Only for the destructor, as the pointer stays in place. ~Value calls it for kinds from Text on,
// so those that hold pointers must come last in Kind.
void Value::Release() {
  if (kind_ == Kind::Text) {
    if (!text_->interned && --text_->refs == 0) Text::Free(text_);
  } else if (kind_ == Kind::Table) {
    if (--table_->refs == 0) detail::Free(table_);
  } else if (kind_ == Kind::Record) {
    if (--record_->refs == 0) delete record_;
  }
}

int64_t Value::Int(int64_t fallback) const {
  if (kind_ == Kind::Int || kind_ == Kind::Bool) return int_;
  double value = Num(NAN);
  // The limit lies just below 2^63, so the cast can't overflow. "-2.7" gives -2.
  return std::fabs(value) < 9.2e18 ? int64_t(value) : fallback;  // also when it is not a number
}

double Value::Num(double fallback) const {
  if (kind_ == Kind::Int || kind_ == Kind::Bool) return double(int_);
  if (kind_ == Kind::Num) return num_;
  if (kind_ != Kind::Text) return fallback;
  std::string_view text = View();
  constexpr std::string_view kBlanks = " \t\r\n\f\v";  // replies of scripts may end with a line break
  // In a text of blanks nothing is found, so min removes all of it; from_chars then fails on the
  // empty rest and the fallback is returned.
  text.remove_prefix(std::min(text.find_first_not_of(kBlanks), text.size()));
  text.remove_suffix(text.size() - (text.find_last_not_of(kBlanks) + 1));
  double value;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // The whole text must be the number: "12px" gives the fallback, not 12.
  return error == std::errc() && end == text.data() + text.size() ? value : fallback;
}

std::string Value::Str(std::string_view fallback) const {
  char buffer[32];
  switch (kind_) {
    case Kind::Text: return std::string(text_->View());
    case Kind::Bool: return int_ ? "true" : "false";
    case Kind::Int: return {buffer, std::to_chars(buffer, std::end(buffer), int_).ptr};
    // 14 digits hide rounding errors: 0.1 + 0.2 gives 0.3.
    case Kind::Num: return {buffer, size_t(std::snprintf(buffer, sizeof buffer, "%.14g", num_))};
    default: return std::string(fallback);
  }
}

std::string_view Value::View() const { return kind_ == Kind::Text ? text_->View() : std::string_view(); }

const Value& Value::At(int64_t index) const {
  return kind_ == Kind::Table ? table_->At(index) : detail::nothing;
}

const Value& Value::At(Name name) const {
  return kind_ == Kind::Table && name ? table_->At(name.Raw()) : detail::nothing;
}

const Value& Value::At(std::string_view name) const {
  if (kind_ != Kind::Table) return detail::nothing;
  // Keys are stored interned, so a text that isn't interned can't be one. Looking it up doesn't
  // intern it.
  if (const Text* known = Text::FindInterned(name)) return table_->At(known);
  return detail::nothing;
}

// A key of another kind reads as nil here, while Set throws. The result is a copy, so it outlasts
// changes to the table.
Value Value::operator[](const Value& key) const {
  if (key.kind_ == Kind::Int) return At(key.int_);
  if (key.kind_ != Kind::Text || kind_ != Kind::Table) return detail::nothing;
  const Text* name = key.text_->interned ? key.text_ : Text::FindInterned(key.text_->View());
  return name ? table_->At(name) : detail::nothing;
}

void Value::Set(const Value& key, Value value) {
  CheckKey(key);
  if (table_->loaded) {
    auto& [table, before] = detail::Writes()[table_];
    if (table.IsNil()) table = *this, before = NewTable();
    // Must come before Put, while the old entry still exists. Only the first write counts: if a
    // price goes from 5 to 7 and then 9, 5 stays noted.
    if (before[key].IsNil()) before.Put(key, (*this)[key].IsNil() ? detail::Absent() : (*this)[key]);
  }
  Put(key, std::move(value));
}

void Value::SetLoaded(const Value& key, Value value) {
  CheckKey(key);
  value.MarkLoaded();
  if (auto found = detail::Writes().find(table_); found != detail::Writes().end())
    found->second.before.Put(key, {});
  Put(key, std::move(value));
}

void Value::CheckKey(const Value& key) const {
  if (kind_ != Kind::Table) throw ScriptError("a field is set on what is no table");
  if (key.kind_ != Kind::Int && key.kind_ != Kind::Text)
    throw ScriptError("the key of a table is a text or a whole number");
}

// Neither checks nor notes anything; the callers must have made sure of a table and a key of kind
// Int or Text.
void Value::Put(const Value& key, Value value) {
  if (key.kind_ == Kind::Int) return table_->Set(key.int_, std::move(value));
  table_->Set(key.text_->interned ? key.text_ : Text::Intern(key.text_->View()), std::move(value));
}

// Fills the first gap, if there is one: in {a, nil, c} the value goes to 2.
void Value::Push(Value value) { Set(Count() + 1, std::move(value)); }

Value Value::Remove(int64_t index) {
  Value removed = At(index);
  if (removed.IsNil()) return removed;
  size_t count = Count();
  // Remove(1) on {a, b, c} writes b to 1 and c to 2, then clears 3. Going through Set notes the
  // old entries of a loaded table.
  for (size_t i = size_t(index); i < count; ++i) Set(i, At(int64_t(i) + 1));
  Set(count, Value());
  return removed;
}

// `has_gaps` isn't reset when a gap is filled; the scan then still finds the right number.
size_t Value::Count() const {
  if (kind_ != Kind::Table) return 0;
  if (!table_->has_gaps) return table_->list.size();
  size_t count = 0;
  while (count < table_->list.size() && !table_->list[count].IsNil()) ++count;
  return count;
}

bool Value::Empty() const {
  for ([[maybe_unused]] const auto& entry : Pairs()) return false;
  return true;
}

Value Value::Copy() const {
  std::unordered_map<const Table*, Value> copies;
  std::vector<Value> open;
  // Each table is entered in `copies` before it is filled, so a cycle leads back to the same copy.
  // The list of open tables replaces recursion. Texts and records are shared with the original.
  auto copy = [&](const Value& value) {
    if (value.kind_ != Kind::Table) return value;
    Value& made = copies[value.table_];
    if (made.IsNil()) made = NewTable(), open.push_back(value);
    return made;
  };
  Value result = copy(*this);
  while (!open.empty()) {
    Value source = std::move(open.back()), target = copies[source.table_];
    open.pop_back();
    for (const auto& [key, item] : source.Pairs()) target.Set(key, copy(item));
  }
  return result;
}

bool Value::operator==(const Value& other) const {
  if (kind_ == Kind::Text && other.kind_ == Kind::Text) return View() == other.View();
  // Each Value made from a shared_ptr has a Record of its own, so the objects are compared. Tables
  // compare by pointer, through `int_` in the union.
  if (kind_ == Kind::Record && other.kind_ == Kind::Record)
    return record_->object.get() == other.record_->object.get();
  return kind_ == other.kind_ &&
         (kind_ == Kind::Nil || (kind_ == Kind::Num ? num_ == other.num_ : int_ == other.int_));
}

Value::PairRange::Iterator& Value::PairRange::Iterator::operator++() {
  const Table* inside = Table::Of(table);
  do {
    // SIZE_MAX wraps to 0, which is how begin() gets to the first place. Places() is asked anew at
    // each step, as the loop's body may change the table.
    if (!inside || ++place >= inside->Places()) {
      place = SIZE_MAX;
      entry = {};
      break;
    }
    entry = inside->Place(place);
  } while (entry.second.IsNil());
  return *this;
}

Value::PairRange::Iterator Value::PairRange::begin() const { return ++Iterator{table_, SIZE_MAX, {}}; }
Value::PairRange::Iterator Value::PairRange::end() const { return {Value(), SIZE_MAX, {}}; }

bool Value::IsLoaded() const { return kind_ == Kind::Table && table_->loaded; }

// The flag is set before a table is queued, which ends cycles. A table that is already loaded is
// skipped with all it holds.
void Value::MarkLoaded() {
  std::vector<Table*> open;
  auto mark = [&](const Value& value) {
    if (value.kind_ != Kind::Table || value.table_->loaded) return;
    value.table_->loaded = true;
    open.push_back(value.table_);
  };
  mark(*this);
  while (!open.empty()) {
    Table* table = open.back();
    open.pop_back();
    for (const Value& item : table->list) mark(item);
    for (const Value& item : table->fields) mark(item);
    if (table->sparse)
      for (const auto& [key, item] : table->sparse->entries) mark(item);
  }
}

// Uses Put, as Set would note these writes again. The map is taken out first and lives until the
// loop ends.
void Value::UndoWrites() {
  for (auto& [inside, written] : std::exchange(detail::Writes(), {}))
    for (const auto& [key, old] : written.before.Pairs())
      written.table.Put(key, old == detail::Absent() ? Value() : old);
}

// With one reference left, only the record itself holds the table, so nobody can read it any more.
void Value::ForgetWrites() {
  std::erase_if(detail::Writes(), [](auto& write) { return write.first->refs == 1; });
}
