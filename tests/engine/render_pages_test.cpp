/*
 * Checks how pictures share the memory of pages. Take looks for room on the pages that exist; if
 * it finds none, TakeNew opens another, and Give returns a slot. The tests fill and empty pages at
 * random, with a fixed seed so that each run is the same, and compare the bytes in use with those
 * of the pages. Pictures does the same with real pictures and paints some again to empty a page.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <deque>
#include <random>

#include "engine/engine.h"
#include "engine/render/pictures.h"

namespace {

// Slots that only touch don't overlap: one from 0 with width 10 and one from 10 are fine.
bool Overlap(const Pages::Slot& a, const Pages::Slot& b) {
  return a.page == b.page && a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height &&
         b.y < a.y + a.height;
}

TEST(Pages, PicturesNeverOverlapAndLeaveNoHoles) {
  Pages pages;
  std::mt19937 random(7);
  std::vector<Pages::Slot> slots;
  for (int i = 0; i < 4000; ++i) {
    // Every third step gives back a random slot, so holes of many sizes arise while the total
    // still grows. The swap lets it be taken off the end.
    if (i % 3 == 2 && !slots.empty()) {
      std::swap(slots[random() % slots.size()], slots.back());
      pages.Give(slots.back());
      slots.pop_back();
      continue;
    }
    const int size = i % 50 ? 60 : 500, width = 1 + int(random() % size), height = 1 + int(random() % size);
    auto slot = pages.Take(width, height, i % 2);
    if (!slot) slot = pages.TakeNew(width, height, i % 2);
    ASSERT_TRUE(slot);
    EXPECT_LE(slot->x + slot->width, pages.GetWidth(slot->page));
    EXPECT_LE(slot->y + slot->height, pages.GetHeight(slot->page));
    for (auto& other : slots) ASSERT_FALSE(Overlap(*slot, other));
    slots.push_back(*slot);
  }
  for (auto& slot : slots) pages.Give(slot);
  EXPECT_EQ(pages.GetBytes(), 0u);
  EXPECT_EQ(pages.GetPageBytes(), 0u);
}

TEST(Pages, PagesAreWellFilled) {
  Pages pages;
  std::mt19937 random(7);
  // Counts the pictures that found no room. The first four open a page each and the fifth ends the
  // loop, so the filling is measured when the pages have just refused a picture.
  for (int count = 0; count < 5;) {
    const int width = 80 + int(random() % 80), height = 80 + int(random() % 80);
    if (!pages.Take(width, height) && ++count < 5) pages.TakeNew(width, height);
  }
  EXPECT_GT(double(pages.GetBytes()) / double(pages.GetPageBytes()), 0.7);
}

// A crowd has left, and the remaining animations hold a few pictures on each page.
TEST(Pages, AnimationsGiveBackUnusedPages) {
  Pages pages;
  std::mt19937 random(7);
  std::deque<Pages::Slot> slots;
  auto add = [&] {
    const int width = 100 + int(random() % 80), height = 30 + int(random() % 170);
    auto slot = pages.Take(width, height, true);
    slots.push_back(slot ? *slot : *pages.TakeNew(width, height, true));
  };
  while (slots.size() < 1000) add();
  const size_t crowded = pages.GetPageBytes();
  // Without this, the 100 slots that stay would be the latest, side by side on a few pages.
  std::ranges::shuffle(slots, random);
  for (int i = 0; i < 2000; ++i) {
    // From here on 100 are in use, a tenth of the crowd, and each round replaces the oldest. 2000
    // rounds replace them all many times over.
    for (; slots.size() > 100; slots.pop_front()) pages.Give(slots.front());
    pages.Retire();
    add();
  }
  EXPECT_LT(pages.GetPageBytes(), crowded / 3);
}

// One picture in twenty stays in use, on every page.
TEST(Pictures, LeaveAPageThatIsToBecomeEmpty) {
  Engine engine{{.sound = false, .visible = false}};
  auto& pictures = Engine::Get<Pictures>();
  auto paint = [] { return Image{200, 150, std::vector<uint8_t>(200 * 150 * 4, 255)}; };
  // Gives the means to paint a picture again, for whichever picture it is asked about.
  pictures.SetPlanner([&](auto&, Size) { return paint; });
  const Ref<Picture> empty = pictures.Add("empty.png", {4, 4, std::vector<uint8_t>(4 * 4 * 4)});
  std::vector<Ref<Picture>> shown;
  int count = 0;
  auto add = [&] { return pictures.Add(std::to_string(++count) + " 0x0", paint()); };
  while (shown.size() < 600) shown.push_back(add());
  const size_t crowded = pictures.GetPages().GetPageBytes();
  std::erase_if(shown, [i = 0](auto&) mutable { return ++i % 20; });
  for (int i = 0; i < 2000; ++i) {
    // The result is dropped at once: the new pictures only keep things moving, while those in
    // shown hold the pages.
    add();
    while (pictures.IsPainting()) engine.RunPosted();
    // No frame is drawn here that would use up the uploads.
    pictures.GetPages().uploads.clear();
  }
  EXPECT_LT(pictures.GetPages().GetPageBytes(), crowded * 2 / 3);
  // The planner would have given it 200 by 150 opaque pixels, and its area would no longer be
  // empty.
  EXPECT_TRUE(empty->area.Empty()) << "only animations are painted again";
}

TEST(Pages, ALargePictureTakesNoMoreMemoryThanItsOwnAndGivesItBack) {
  Pages pages;
  const auto small = pages.TakeNew(80, 80);
  const size_t before = pages.GetPageBytes();
  EXPECT_FALSE(pages.Take(700, 600));
  const auto large = pages.TakeNew(700, 600);
  // The new page has exactly the picture's size, at 4 bytes a pixel.
  EXPECT_EQ(pages.GetPageBytes() - before, 700u * 600 * 4);
  pages.Give(*large);
  EXPECT_EQ(pages.GetPageBytes(), before);
  // The number of the freed page is used again, and the small picture's page keeps its own.
  EXPECT_EQ(pages.TakeNew(900, 600)->page, large->page);
  EXPECT_NE(small->page, large->page);
  EXPECT_FALSE(pages.TakeNew(Pages::kLargestPicture + 1, 1));
}

}  // namespace
