#include <gtest/gtest.h>

#include <random>

#include "engine/render/pages.h"

namespace {

bool Overlap(const Pages::Slot& a, const Pages::Slot& b) {
  return a.page == b.page && a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height &&
         b.y < a.y + a.height;
}

TEST(Pages, PicturesNeverOverlapAndLeaveNoHoles) {
  Pages pages;
  pages.AddPage(1, 1);
  const int side = pages.GetSide(0);
  std::mt19937 random(7);
  std::vector<Pages::Slot> slots;
  for (int i = 0; i < 4000; ++i) {
    if (i % 3 == 2 && !slots.empty()) {
      std::swap(slots[random() % slots.size()], slots.back());
      pages.Give(slots.back());
      slots.pop_back();
      continue;
    }
    const int size = i % 50 ? 60 : 500;
    auto slot = pages.Take(1 + int(random() % size), 1 + int(random() % size));
    if (!slot) continue;
    EXPECT_LE(slot->x + slot->width, side);
    EXPECT_LE(slot->y + slot->height, side);
    for (auto& other : slots) ASSERT_FALSE(Overlap(*slot, other));
    slots.push_back(*slot);
  }
  for (auto& slot : slots) pages.Give(slot);
  EXPECT_TRUE(pages.IsEmpty(0));
  EXPECT_EQ(pages.GetBytes(), 0u);
  EXPECT_TRUE(pages.Take(side, side));
}

TEST(Pages, APageIsWellFilled) {
  Pages pages;
  pages.AddPage(1, 1);
  std::mt19937 random(7);
  size_t taken = 0;
  while (auto slot = pages.Take(80 + int(random() % 80), 80 + int(random() % 80)))
    taken += size_t(slot->width * slot->height);
  EXPECT_GT(double(taken) / (double(pages.GetSide(0)) * pages.GetSide(0)), 0.8);
}

}  // namespace
