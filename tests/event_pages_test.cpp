/*
 * Plays the registered event pages against a local server and checks what the role gains.
 * EventPage objects enter themselves into a list when they are constructed, and the one test walks
 * through that list with a single game and a single role. For each page it sets the day, meets the
 * condition, opens the page, presses its button and compares the role's belongings before and
 * after. The requests that were sent are then repeated, by the same role and by a stranger, and
 * must give nothing more. The functions after the test are helpers for the pages' own steps.
 */
#include "tests/event_pages.h"

#include "boot/modules.h"
#include "core/require.h"
#include "game/chongzhi/api.h"
#include "game/guaji/api.h"
#include "game/scene/api.h"
#include "net/messages/system_0.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/world.h"
#include "tests/second_client.h"
#include "ui/view_manager.h"

// Set at the start of Play, for steps such as WaitForItsEnd and FightFor that are given only the
// game.
static Player* who_plays = nullptr;

std::vector<const EventPage*>& EventPage::All() {
  // Pages are static objects that register before main. A static inside the function exists from
  // the first call on, in whatever order their files are initialized.
  static std::vector<const EventPage*> all;
  return all;
}

EventPage::EventPage(const char* view, Value gain, std::function<void(Player&)> does,
                     std::function<void(Game&)> plays, int day)
    : view(view), gain(std::move(gain)), does(std::move(does)), plays(std::move(plays)), day(day) {
  // The list keeps the address, so a page must stay where it was constructed.
  All().push_back(this);
}

namespace {

using Requests = std::vector<std::pair<int, std::string>>;

// Pages that pay a role that has done nothing: their targets are lowered or reached by a new role, or the
// first turn is free.
const std::set<std::string> kForStrangers = {"AncientAct", "GodEquipAct", "Artifact", "Back2#Level",
                                             "Turntable"};

// A role that hasn't met the page's condition, with empty pockets, gains nothing by the same requests.
void AskAsAStranger(Player& player, const Requests& requests) {
  // On a server of its own, but with the player's calendar, so that the same event is running. The
  // pockets are emptied after the day has begun, so what the role starts with isn't taken for a
  // gain.
  SecondClient stranger(std::make_shared<Server>(), "故人");
  stranger.player.Get<ServerCalendar>() = player.Get<ServerCalendar>();
  stranger.player.BeginDay();
  EmptyPockets(stranger.player);
  for (const auto& [type, body] : requests) stranger.player.Recv(type, body);
  for (const auto& [item, count] : GetOwned(stranger.player))
    EXPECT_EQ(count, 0) << "a stranger has " << item;
}

void Play(const EventPage& page, Game& g, Player& player) {
  who_plays = &player;
  if (page.does) page.does(player);
  g.Advance(1);
  g.Open(page.view);
  Owned before = GetOwned(player);
  const int64_t had = Count(player, page.gain);
  const auto get_gain = [&] {
    // With a known prize only that item is counted. Otherwise the increases are added up and
    // decreases ignored, so a price paid for a draw doesn't hide what was won.
    if (page.gain) return Count(player, page.gain) - had;
    int64_t more = 0;
    for (const auto& [item, count] : GetOwned(player)) more += std::max<int64_t>(count - before[item], 0);
    return more;
  };
  // What was sent while the page opened lies before this index and isn't repeated.
  const size_t first = g.net.sent.size();
  page.plays ? page.plays(g) : g.Press(g.Row("phList", 1)["btnDo"]);
  g.Advance(1);
  const int64_t gain = get_gain();
  EXPECT_TRUE(page.gain ? gain == page.gain["count"].Int() : gain > 0) << gain;
  const Requests requests(g.net.sent.begin() + std::ptrdiff_t(first), g.net.sent.end());
  // Goes straight to the server, past whatever the client checks before it asks.
  for (const auto& [type, body] : requests) player.Recv(type, body);
  EXPECT_EQ(get_gain(), gain) << "asked again";
  if (page.does && !kForStrangers.contains(page.view)) AskAsAStranger(player, requests);
}

TEST(EventPages, GiveEachAwardOnce) {
  if (EventPage::All().empty()) return;
  Game g{GetEventModules()};
  Player& player = g.UseRealm();
  // The role keeps its prizes from page to page, so the bag needs room for all of them.
  player.Get<Bag>().cells = 2000;
  g.Stub(Chongzhi::Recharge, [&](int money, int type, auto) { player.Pay(money, type); });
  g.Advance(2);
  const int usual = player.Get<ServerCalendar>().GetOpenDays();
  std::vector<const EventPage*> pages = EventPage::All();
  std::ranges::stable_partition(pages, [](const EventPage* page) {  // pages that change the day come last
    // Null if the page has no steps or has a lambda; only a plain function can be compared by its
    // address.
    const auto* plays = page->plays.target<void (*)(Game&)>();
    return !plays || *plays != &WaitForItsEnd;
  });
  for (const EventPage* page : pages) {
    SCOPED_TRACE(page->view);
    SetOpenDay(g, player, page->day ? page->day : usual);
    Play(*page, g, player);
    ViewManager::Instance->CloseAllView();  // also windows that its buttons have opened
  }
}

}  // namespace

std::vector<std::string> GetEventModules() {
  std::vector<std::string> modules = AllModules().game;
  std::erase(modules, "PopupCtrl");
  return modules;
}

void SetOpenDay(Game& g, Player& player, int day) {
  auto& calendar = player.Get<ServerCalendar>();
  // Beginning the same day again would run the server's daily work twice.
  if (calendar.GetOpenDays() == day) return;
  calendar.SetOpenDays(day);
  g.Day(day, calendar.GetMergedDays(), calendar.merges);
  player.BeginDay();
  g.Advance(1);
}

void BeginNextDay(Game& g, Player& player) {
  // One day in seconds. A heartbeat follows at once, so the server handles a request at the new
  // time before the client moves on.
  player.Get<ServerCalendar>().ahead += 86400;
  player.Recv(CSHeartBeatReq().msg_type, "");
  g.Advance(2);
}

void WaitForItsEnd(Game& g) { BeginNextDay(g, *who_plays); }

std::set<std::string> GetTabs(const char* window) {
  std::set<std::string> tabs;
  for (const auto& page : ViewKey(window)->child_group)
    if (ViewClass::Has(page->mod_path) && ViewManager::CanOpen(page.get())) tabs.insert(page->def_str);
  return tabs;
}

Node GetTab(const ViewKey& page) {
  ViewDef* window = page->parent_def;
  int tab = 0;
  for (const auto& one : window->child_group) {
    // Pages without a view class have no tab and aren't counted: if the second of three has none,
    // the third is tab2. The page is counted before the comparison, so numbers start at 1.
    tab += ViewClass::Has(one->mod_path);
    if (one.get() == page) break;
  }
  return ViewManager::Instance->GetUiNode(window, "tabbar" + std::to_string(tab));
}

Owned GetOwned(Player& player) {
  Owned owned;
  for (const ItemPtr& item : player.Get<Bag>().items) owned[item->item_id] += item->num;
  // Negative keys keep money types apart from item ids. A type is listed even when the role has
  // none of it.
  for (int type : {tagAwardType::qatZS, tagAwardType::qatBindZS, tagAwardType::qatGold})
    owned[-type] = CountMoney(player, type);
  return owned;
}

void EmptyPockets(Player& player) {
  player.Get<Bag>().items.clear();
  for (int money : {OBJ_ATTR::ACTOR_DIAMOND, OBJ_ATTR::ACTOR_BIND_DIAMOND, OBJ_ATTR::ACTOR_BIND_GOLD,
                    OBJ_ATTR::ACTOR_CROSS_HONOR})
    player.attrs[money] = 0;
}

int64_t CountAll(Player& player) {
  int64_t count = 0;
  for (const ItemPtr& item : player.Get<Bag>().items) count += item->num;
  return count;
}

void FightFor(Game& g, int item_id) {
  const auto is_in_town = [] { return SceneApi::GetSceneId() == kTown.scene_id; };
  const int64_t had = g.Count(item_id);
  g.Press("btnDo");
  ASSERT_TRUE(g.Until([&] { return !is_in_town(); })) << g.Notices();
  g.Advance(2);
  Guaji::SetGuajiType(GuajiType::Auto);
  // Up to 120 seconds of game time, ended by the first new item. Health is filled up before each
  // step.
  g.Pass(120, [&] {
    who_plays->SetAttr(OBJ_ATTR::CREATURE_HP_L,
                       who_plays->attrs[OBJ_ATTR::CREATURE_MAX_HP_L]);  // so that no boss wins
    return g.Count(item_id) > had;
  });
  Guaji::SetGuajiType(GuajiType::None);
  g.Press("btnExit");
  // Leaving may ask for a confirmation first.
  if (g.HasDialog()) g.Dialog().Ok();
  EXPECT_TRUE(g.Until(is_in_town));
}
