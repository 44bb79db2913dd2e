#include "boot/modules.h"
#include "core/require.h"
#include "game/chongzhi/api.h"
#include "realm/bag.h"
#include "tests/event_pages.h"

std::vector<const EventPage*>& EventPage::All() {
  static std::vector<const EventPage*> all;
  return all;
}

EventPage::EventPage(const char* view, Value gain, std::function<void(Player&)> does,
                     std::function<void(Game&)> plays)
    : view(view), gain(std::move(gain)), does(std::move(does)), plays(std::move(plays)) {
  All().push_back(this);
}

namespace {

void PressFirst(Game& g) { g.Press(g.Row("phList", 1)["btnDo"]); }

TEST(EventPages, GiveWhatThePlayerHasReached) {
  if (EventPage::All().empty()) return;
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  player.Get<Bag>().cells = 2000;
  g.Stub(Chongzhi::Recharge, [&](int money, int type) { player.Pay(money, type); });
  g.Advance(2);
  for (const EventPage* page : EventPage::All()) {
    SCOPED_TRACE(page->view);
    if (page->does) page->does(player);
    g.Advance(1);
    g.Open(page->view);
    const int64_t before = Count(player, page->gain);
    for (int times = 0; times < 2; ++times) {
      page->plays ? page->plays(g) : PressFirst(g);
      g.Advance(1);
      EXPECT_EQ(Count(player, page->gain) - before, page->gain["count"].Int());
    }
    Feature::CloseViewByDef(page->view);
  }
}

}  // namespace
