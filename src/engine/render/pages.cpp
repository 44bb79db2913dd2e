#include "engine/render/pages.h"

int Stretches::Take(int length) {
  auto best = free_.end();
  for (auto i = free_.begin(); i != free_.end(); ++i)
    if (i->second >= length && (best == free_.end() || i->second < best->second)) best = i;
  if (best == free_.end()) return -1;
  auto [start, room] = *best;
  free_.erase(best);
  if (room > length) free_[start + length] = room - length;
  left_ -= length;
  return start;
}

void Stretches::Give(int start, int length) {
  left_ += length;
  auto next = free_.lower_bound(start);
  if (next != free_.end() && next->first == start + length) {
    length += next->second;
    next = free_.erase(next);
  }
  if (next != free_.begin() && std::prev(next)->first + std::prev(next)->second == start) {
    std::prev(next)->second += length;
  } else {
    free_[start] = length;
  }
}

std::optional<Pages::Slot> Pages::Take(int width, int height) {
  if (width > kLargestPicture || height > kLargestPicture) return {};
  const int close = height + height / 4 + 4;    // little of a shelf is wasted...
  for (int tallest : {close, kLargestPicture})  // ...as long as there is room for new ones
    for (size_t i = 0; i < pages_.size(); ++i)
      if (auto slot = TakeFrom(uint16_t(i), width, height, tallest)) return slot;
  const int small = kLargestPicture / 2;
  pages_.emplace_back(pages_.empty() && width <= small && height <= small ? small : kLargestPicture);
  return TakeFrom(uint16_t(pages_.size() - 1), width, height, close);
}

std::optional<Pages::Slot> Pages::TakeFrom(uint16_t index, int width, int height, int tallest) {
  Page& page = pages_[index];
  for (auto& [row, shelf] : page.shelves) {
    if (shelf.height < height || shelf.height > tallest || shelf.columns.GetLeft() < width) continue;
    int column = shelf.columns.Take(width);
    if (column >= 0) return Slot{index, column, row, width, height};
  }
  if (width > page.side || height > page.side) return {};
  const int step = height < 64 ? 4 : 16;  // so that a shelf serves similar heights later on
  int shelf_height = std::min((height + step - 1) / step * step, page.side);
  int row = page.rows.Take(shelf_height);
  if (row < 0) row = page.rows.Take(shelf_height = height);
  if (row < 0) return {};
  Shelf& shelf = page.shelves.try_emplace(row, Shelf{shelf_height, Stretches(page.side)}).first->second;
  return Slot{index, shelf.columns.Take(width), row, width, height};
}

void Pages::Give(const Slot& slot) {
  Page& page = pages_[slot.page];
  auto shelf = page.shelves.find(slot.y);
  shelf->second.columns.Give(slot.x, slot.width);
  if (shelf->second.columns.GetLeft() < page.side) return;
  page.rows.Give(slot.y, shelf->second.height);
  page.shelves.erase(shelf);
}
