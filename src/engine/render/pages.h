// Shared texture pages: finds room for pictures, and holds their pixels until the GPU takes them.
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "engine/render/picture.h"

// An image prepared for a page: premultiplied, without its transparent border, and with the outermost pixels
// doubled, so that neighbours don't shine through.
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
  // `is_animated`: a picture of an animation. None: there is no room.
  std::optional<Slot> Take(int width, int height, bool is_animated = false);
  // On a new page. A large picture has a page of its own, whose memory is freed with it.
  std::optional<Slot> TakeNew(int width, int height, bool is_animated = false);  // none: it is too large
  void Give(const Slot& slot);
  // If animations need much less than their pages, the emptiest of these takes no more pictures, so that it
  // can be freed.
  void Retire();
  bool IsRetired(size_t page) const { return page < pages_.size() && pages_[page].is_retired; }

  size_t GetBytes() const { return bytes_; }           // of all pictures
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
  // Letters and icons stay for long, pictures of animations come and go. These have pages of their own, which can become empty, so that
  // their memory is freed.
  enum class Kind { Own, Usual, Animated };
  static Kind KindOf(int width, int height, bool is_animated);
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
    int CountRows() const;              // used area, in full rows
    bool is_retired = false;            // takes no more, so that it becomes empty
  };
  int CountRows(Kind kind) const;
  std::optional<Slot> TakeFrom(uint16_t index, int width, int height, int tallest);
  std::vector<Page> pages_;
  size_t bytes_ = 0, page_bytes_ = 0;
};
