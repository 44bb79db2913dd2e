// Shared texture pages: finds room for pictures, and holds their pixels until the GPU takes them.
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "engine/render/picture.h"

// An image as it lies on a page: premultiplied, without its transparent border, and with the outermost pixels
// twice, so that neighbours don't shine through.
struct PageImage {
  Size size;  // this and the next two as in Picture
  Rect area, cap;
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;  // none when the image had none
};
PageImage ForPage(const Image& image);  // any thread may call it

// The free stretches of a line.
class Stretches {
 public:
  explicit Stretches(int length) : free_{{0, length}}, left_(length) {}
  int Take(int length);  // where it starts; -1: no room
  void Give(int start, int length);
  int GetLeft() const { return left_; }

 private:
  std::map<int, int> free_;  // length by start
  int left_;
};

class Pages {
 public:
  static constexpr int kLargestPicture = 4096;
  struct Slot {
    uint16_t page;
    int x, y, width, height;
  };
  // `moves`: one of an animation. Nothing when there is no room.
  std::optional<Slot> Take(int width, int height, bool moves = false);
  // On a new page. A large picture has one to itself: no room is wasted, and its memory goes with it.
  std::optional<Slot> TakeNew(int width, int height, bool moves = false);  // nothing when it is too large
  void Give(const Slot& slot);
  // Animations need less room than they have: the page that has the fewest of them is to become empty.
  void Rest();
  bool Rests(size_t page) const { return page < pages_.size() && pages_[page].rests; }

  size_t GetBytes() const { return bytes_; }           // of what has a place
  size_t GetPageBytes() const { return page_bytes_; }  // of all pages
  size_t Count() const { return pages_.size(); }
  // A page that has become empty is 0 x 0, and its number is free for the next.
  int GetWidth(size_t page) const { return pages_[page].width; }
  int GetHeight(size_t page) const { return pages_[page].height; }

  struct Upload {
    Slot slot;
    std::vector<uint8_t> pixels;
  };
  std::vector<Upload> uploads;

 private:
  // Letters and icons stay for long, pictures of animations come and go: with pages of their own, those become empty, and
  // their memory goes back.
  enum class Kind { Own, Usual, Moving };
  static Kind KindOf(int width, int height, bool moves);
  static int ShelfFor(Kind kind, int height);
  // A page is cut into shelves, a shelf into pictures of about its height.
  struct Shelf {
    int height;
    Stretches columns;
  };
  struct Page {
    int width = 0, height = 0;
    Kind kind = Kind::Own;
    Stretches rows{0};
    std::map<int, Shelf> shelves = {};  // by their lowest row
    int CountRows() const;              // what is taken of it, put together
    bool rests = false;                 // takes no more, so that it becomes empty
  };
  int CountRows(Kind kind) const;
  std::optional<Slot> TakeFrom(uint16_t index, int width, int height, int tallest);
  std::vector<Page> pages_;
  size_t bytes_ = 0, page_bytes_ = 0;
};
