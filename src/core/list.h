// A list with indices from 1, like the game's slots, stages and grades. Writing extends it; a missing item
// reads as T().
#pragma once
#include <vector>

#include "core/error.h"

template <class T>
class List {
 public:
  using Item = typename std::vector<T>::const_reference;

  List() = default;
  explicit List(size_t count, T value = T()) : items_(count, value) {}
  List(std::initializer_list<T> items) : items_(items) {}
  explicit List(std::vector<T> items) : items_(std::move(items)) {}

  Item operator[](int64_t index) const {
    static const std::vector<T> none(1);
    return index >= 1 && size_t(index) <= items_.size() ? items_[size_t(index) - 1] : none[0];
  }
  void Set(int64_t index, T value) { At(index) = std::move(value); }
  // To change a part of it: list.At(slot).lv = level.
  typename std::vector<T>::reference At(int64_t index) {
    if (index < 1 || index > kMost) throw ScriptError("a list has no place " + std::to_string(index));
    if (size_t(index) > items_.size()) items_.resize(size_t(index));
    return items_[size_t(index) - 1];
  }
  void Push(T value) { items_.push_back(std::move(value)); }
  List First(size_t count) const {  // exactly `count` items, padded with T()
    List first = *this;
    first.items_.resize(count);
    return first;
  }
  void Clear() { items_.clear(); }
  size_t Count() const { return items_.size(); }
  auto begin() const { return items_.begin(); }
  auto end() const { return items_.end(); }
  bool operator==(const List&) const = default;

 private:
  static constexpr int64_t kMost = 1000000;  // the index may come from a message
  std::vector<T> items_;
};
