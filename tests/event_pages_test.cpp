#include "tests/event_pages.h"

#include "boot/modules.h"
#include "core/require.h"
#include "game/chongzhi/api.h"
#include "net/messages/system_0.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "ui/view_manager.h"

std::vector<const EventPage*>& EventPage::All() {
  static std::vector<const EventPage*> all;
  return all;
}

EventPage::EventPage(const char* view, Value gain, std::function<void(Player&)> does,
                     std::function<void(Game&)> plays, int day)
    : view(view), gain(std::move(gain)), does(std::move(does)), plays(std::move(plays)), day(day) {
  All().push_back(this);
}

namespace {

void Play(const EventPage& page, Game& g, Player& player) {
  if (page.does) page.does(player);
  g.Advance(1);
  g.Open(page.view);
  const int64_t before = Count(player, page.gain);
  const size_t first = g.net.sent.size();
  page.plays ? page.plays(g) : g.Press(g.Row("phList", 1)["btnDo"]);
  g.Advance(1);
  EXPECT_EQ(Count(player, page.gain) - before, page.gain["count"].Int());
  const std::vector requests(g.net.sent.begin() + std::ptrdiff_t(first), g.net.sent.end());
  for (const auto& [type, body] : requests) player.Recv(type, body);
  EXPECT_EQ(Count(player, page.gain) - before, page.gain["count"].Int()) << "asked again";
}

TEST(EventPages, GiveWhatThePlayerHasReachedOnce) {
  if (EventPage::All().empty()) return;
  std::vector<std::string> modules = AllModules().game;
  std::erase(modules, "PopupCtrl");  // what the role could wear would lie over the pages
  Game g{modules};
  Player& player = g.UseRealm();
  player.Get<Bag>().cells = 2000;
  g.Stub(Chongzhi::Recharge, [&](int money, int type) { player.Pay(money, type); });
  g.Advance(2);
  const int usual = player.Get<ServerCalendar>().GetOpenDays();
  for (const EventPage* page : EventPage::All()) {
    SCOPED_TRACE(page->view);
    SetOpenDay(g, player, page->day ? page->day : usual);
    Play(*page, g, player);
    Feature::CloseViewByDef(page->view);
  }
}

}  // namespace

void SetOpenDay(Game& g, Player& player, int day) {
  auto& calendar = player.Get<ServerCalendar>();
  if (calendar.GetOpenDays() == day) return;
  calendar.SetOpenDays(day);
  g.Day(day, calendar.GetMergedDays(), calendar.merges);
  player.BeginDay();
  g.Advance(1);
}

void BeginNextDay(Game& g, Player& player) {
  player.Get<ServerCalendar>().ahead += 86400;
  player.Recv(CSHeartBeatReq().msg_type, "");
  g.Advance(2);
}

std::set<std::string> GetTabs(const char* window) {
  std::set<std::string> tabs;
  for (const auto& page : ViewKey(window)->child_group)
    if (ViewClass::Has(page->mod_path) && ViewManager::CanOpen(page.get())) tabs.insert(page->def_str);
  return tabs;
}
