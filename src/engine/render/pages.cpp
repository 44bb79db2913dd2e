/*
 * Packs pictures into a few large texture pages. A page's rows are divided into shelves and a
 * shelf's columns into pictures, both by Stretches, which tracks free ranges. Take looks for room
 * in existing pages, TakeNew adds a page, and Give returns a slot and with it an emptied shelf or
 * page. ForPage prepares the pixels: it trims, premultiplies and frames them.
 */
#include "engine/render/pages.h"

#include <algorithm>

namespace {

// The visible part of the image, with 2 more pixels at each side for glow.
struct Part {
  // `right` and `bottom` lie just beyond the last pixel.
  int left, top, right, bottom;
};
Part Trim(const Image& image) {
  Part part{0, 0, image.width, image.height};
  if (image.Empty()) return part;
  auto shows = [&](int x, int y, int step_x, int step_y, int count) {
    const uint8_t* alpha = &image.pixels[(size_t(y) * image.width + x) * 4 + 3];
    for (; count > 0; --count, alpha += (step_y * image.width + step_x) * 4)
      if (*alpha) return true;
    return false;
  };
  while (part.top < part.bottom && !shows(0, part.top, 1, 0, image.width)) ++part.top;
  // An image without a visible pixel gives an empty part. Past this line there is one, so the
  // loops below end.
  if (part.top == part.bottom) return {};
  while (!shows(0, part.bottom - 1, 1, 0, image.width)) --part.bottom;
  while (!shows(part.left, part.top, 0, 1, part.bottom - part.top)) ++part.left;
  while (!shows(part.right - 1, part.top, 0, 1, part.bottom - part.top)) --part.right;
  return {std::max(part.left - 2, 0), std::max(part.top - 2, 0), std::min(part.right + 2, image.width),
          std::min(part.bottom + 2, image.height)};
}

constexpr int kWidth = 1920, kLowest = 400, kLowestOfUsual = 520;  // of shared pages

}  // namespace

Pages::Kind Pages::KindOf(int width, int height, bool is_animated) {
  // 500 x 300 can share a page; 1000 x 160 has exactly 400 * 400 pixels and gets its own.
  if (width * height >= 400 * 400 || width > kWidth || height > kLowest) return Kind::Own;
  return is_animated ? Kind::Animated : Kind::Usual;
}

// The height of a new shelf for this picture, rounded up so that similar ones fit in later. Pictures of animations come and go all the
// time, so their shelves have only a few heights.
int Pages::ShelfFor(Kind kind, int height) {
  // Usual pictures 50 high get a shelf of 52, those 70 high one of 80. An animated one 60 high
  // gets 400 / 6 = 66.
  if (kind != Kind::Animated) return height < 64 ? (height + 3) / 4 * 4 : (height + 15) / 16 * 16;
  for (int parts : {16, 12, 8, 6, 4, 3, 2})
    if (height <= kLowest / parts) return kLowest / parts;
  return kLowest;
}

PageImage ForPage(const Image& image) {
  const float width = float(image.width) / image.scale, height = float(image.height) / image.scale;
  const Rect box = image.box.Empty() ? Rect{0, 0, width, height} : image.box;
  PageImage made{{box.width, box.height}, {0, 0, box.width, box.height}, image.cap};
  if (image.width <= 0) return made;  // only a size, without a GPU
  const Part part = Trim(image);
  // Converts pixels to the picture's units, with y counted upwards from the box's lower edge. At
  // scale 2, a box 40 high from 0 and a part that ends at row 60 give y = 40 - 30 = 10.
  made.area = {float(part.left) / image.scale - box.x, box.y + box.height - float(part.bottom) / image.scale,
               float(part.right - part.left) / image.scale, float(part.bottom - part.top) / image.scale};
  if (made.area.Empty()) return made;
  // One more pixel on each side repeats the edge, so that smooth filtering doesn't mix in the
  // neighbours on the page.
  made.width = part.right - part.left + 2;
  made.height = part.bottom - part.top + 2;
  if (image.Empty()) return made;
  made.pixels.resize(size_t(made.width) * made.height * 4);
  uint8_t* to = made.pixels.data();
  for (int y = part.top - 1; y <= part.bottom; ++y) {
    const uint8_t* row = &image.pixels[size_t(std::clamp(y, part.top, part.bottom - 1)) * image.width * 4];
    for (int x = part.left - 1; x <= part.right; ++x, to += 4) {
      const uint8_t* from = row + std::clamp(x, part.left, part.right - 1) * 4;
      // Premultiplies with rounding: 200 at alpha 128 gives (25600 + 127) / 255 = 100.
      for (int i = 0; i < 3; ++i) to[i] = uint8_t((from[i] * from[3] + 127) / 255);
      to[3] = from[3];
    }
  }
  return made;
}

// Takes the smallest range that fits, which keeps large ones whole, or returns -1. With 100 free
// from 0 and 50 from 200, a length of 40 gets 200 and leaves 10 from 240.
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
  // Joins the range with its free neighbours on both sides; otherwise a wide picture might find no
  // room between adjacent pieces.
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

std::optional<Pages::Slot> Pages::Take(int width, int height, bool is_animated) {
  const Kind kind = KindOf(width, height, is_animated);
  // Such pictures never share, so the caller has to use TakeNew.
  if (kind == Kind::Own) return {};
  // Shelves that the picture nearly fills, or a new one, are tried first, then all higher ones.
  const int close = std::max(height + height / 4 + 4, ShelfFor(kind, height));
  for (int tallest : {close, kLargestPicture})
    for (size_t i = 0; i < pages_.size(); ++i)
      if (pages_[i].kind != kind || pages_[i].is_retired) {
        continue;
      } else if (auto slot = TakeFrom(uint16_t(i), width, height, tallest)) {
        bytes_ += size_t(width) * height * 4;
        return slot;
      }
  return {};
}

std::optional<Pages::Slot> Pages::TakeNew(int width, int height, bool is_animated) {
  if (width > kLargestPicture || height > kLargestPicture) return {};
  const Kind kind = KindOf(width, height, is_animated);
  // Only pages for animations can be retired. Using one again is cheaper than a new page, but it
  // may have no room left.
  if (const auto retired = std::ranges::find(pages_, true, &Page::is_retired);
      kind == Kind::Animated && retired != pages_.end()) {
    retired->is_retired = false;
    if (auto slot = Take(width, height, is_animated)) return slot;
  }
  // Width 0 marks an entry that Give has emptied. Entries are reused and not erased, as slots
  // refer to pages by index.
  auto page = std::ranges::find(pages_, 0, &Page::width);
  if (page == pages_.end()) page = pages_.emplace(page);
  // A draw call can use only 8 pages, so the more pictures there are, the higher is the new page. With few pictures a high one would waste
  // memory.
  const float share = kind == Kind::Animated ? 1 / 6.f : 0.8f;  // of the rows in use
  // With 1000 usual rows in use the new page gets 800; below 650 rows the minimum of 520 applies.
  const int lowest = kind == Kind::Animated ? kLowest : kLowestOfUsual,
            shared_height = std::clamp(int(float(CountRows(kind)) * share), lowest, kLargestPicture);
  if (kind == Kind::Own)
    *page = {width, height, kind, Stretches(height)};
  else
    *page = {kWidth, shared_height, kind, Stretches(shared_height)};
  page_bytes_ += size_t(page->width) * page->height * 4;
  bytes_ += size_t(width) * height * 4;
  return TakeFrom(uint16_t(page - pages_.begin()), width, height, kLargestPicture);
}

// Counts the used area in full rows: a shelf 100 high with 960 of its 1920 columns taken counts as
// 50.
int Pages::Page::CountRows() const {
  int64_t pixels = 0;
  for (const auto& [row, shelf] : shelves)
    pixels += int64_t(shelf.height) * (width - shelf.columns.GetLeft());
  return int(pixels / kWidth);
}

int Pages::CountRows(Kind kind) const {
  int rows = 0;
  for (const Page& page : pages_)
    if (page.kind == kind) rows += page.CountRows();
  return rows;
}

void Pages::Retire() {
  Page* emptiest = nullptr;
  int room = 0;
  for (Page& page : pages_) {
    if (page.kind != Kind::Animated || page.is_retired) continue;
    room += page.height;
    if (!emptiest || page.CountRows() < emptiest->CountRows()) emptiest = &page;
  }
  // Retires a page only if the others could hold everything with a third to spare. Three pages of
  // 400 with 500 rows in use: 666 < 800, so one goes. Take then passes it over, and it empties as
  // its pictures are given back.
  if (emptiest && CountRows(Kind::Animated) * 4 / 3 < room - emptiest->height) emptiest->is_retired = true;
}

std::optional<Pages::Slot> Pages::TakeFrom(uint16_t index, int width, int height, int tallest) {
  Page& page = pages_[index];
  for (auto& [row, shelf] : page.shelves) {
    // GetLeft is the sum of all free columns, which may be scattered, so Take can still fail
    // below.
    if (shelf.height < height || shelf.height > tallest || shelf.columns.GetLeft() < width) continue;
    int column = shelf.columns.Take(width);
    if (column >= 0) return Slot{index, column, row, width, height};
  }
  if (width > page.width || height > page.height) return {};
  // Rounding up must not exceed the page: a picture 1000 high on its own page would ask for 1008.
  int shelf_height = std::min(ShelfFor(page.kind, height), page.height);
  int row = page.rows.Take(shelf_height);
  // Where the rounded height doesn't fit, the exact one may. Shelves for animations keep their few
  // heights instead.
  if (row < 0 && page.kind != Kind::Animated) row = page.rows.Take(shelf_height = height);
  if (row < 0) return {};
  Shelf& shelf = page.shelves.try_emplace(row, Shelf{shelf_height, Stretches(page.width)}).first->second;
  return Slot{index, shelf.columns.Take(width), row, width, height};
}

// The slot must come from Take or TakeNew and be given back only once, as its shelf is looked up
// by `y` without a check.
void Pages::Give(const Slot& slot) {
  bytes_ -= size_t(slot.width) * slot.height * 4;
  // Pixels still waiting for upload would otherwise overwrite the next picture at this place.
  std::erase_if(uploads, [&](const Upload& upload) {
    return upload.slot.page == slot.page && upload.slot.x == slot.x && upload.slot.y == slot.y;
  });
  Page& page = pages_[slot.page];
  auto shelf = page.shelves.find(slot.y);
  shelf->second.columns.Give(slot.x, slot.width);
  if (shelf->second.columns.GetLeft() < page.width) return;
  // The rows of an empty shelf become free for shelves of other heights.
  page.rows.Give(slot.y, shelf->second.height);
  page.shelves.erase(shelf);
  if (!page.shelves.empty()) return;
  page_bytes_ -= size_t(page.width) * page.height * 4;
  page = {};
}
