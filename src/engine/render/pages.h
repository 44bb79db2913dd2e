// Shared texture pages: finds room for pictures, and holds their pixels until the GPU takes them.
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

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
  std::optional<Slot> Take(int width, int height);
  void Give(const Slot& slot);

  size_t Count() const { return pages_.size(); }
  int GetSide(size_t page) const { return pages_[page].side; }
  bool IsEmpty(size_t page) const { return pages_[page].shelves.empty(); }

  struct Upload {
    Slot slot;
    std::vector<uint8_t> pixels;  // premultiplied
  };
  std::vector<Upload> uploads;

 private:
  // A page is cut into shelves, a shelf into pictures of about its height.
  struct Shelf {
    int height;
    Stretches columns;
  };
  struct Page {
    explicit Page(int length) : side(length), rows(length) {}
    int side;
    Stretches rows;
    std::map<int, Shelf> shelves;  // by their lowest row
  };
  std::optional<Slot> TakeFrom(uint16_t index, int width, int height, int tallest);
  std::vector<Page> pages_;
};
