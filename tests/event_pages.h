// Pages of events, and what a player gains there. Each test.cpp declares its own, a line for each page, and one test, EventPages, plays
// them all against the local server:
//
//   static const EventPage total{"OpenServer#ChargeTotal", Item(309, 1), Pays(98)};
//
// `does` meets the page's condition at the server. Then the player opens the page and presses the button of the first row, or does what
// `plays` says. The role gains exactly `gain`, and nothing more by the same requests; a role that hasn't met the condition gains nothing.
// If the server draws the prize, `gain` is empty, and any gain will do.
#pragma once
#include "tests/game.h"

inline Value Item(int id, int count) { return {{"type", 0}, {"id", id}, {"count", count}}; }
inline auto Pays(int money) {
  return [money](Player& player) { player.Pay(money, 0); };
}

struct EventPage {
  EventPage(const char* view, Value gain, std::function<void(Player& player)> does = nullptr,
            std::function<void(Game& g)> plays = nullptr, int day = 0);
  static std::vector<const EventPage*>& All();

  const char* view;
  Value gain;
  std::function<void(Player& player)> does;
  std::function<void(Game& g)> plays;
  int day;  // since the opening, on which the event runs; 0: the usual day of the tests
};

// All modules but PopupCtrl, which would cover the pages and put on what was won.
std::vector<std::string> GetEventModules();
void SetOpenDay(Game& g, Player& player, int day);  // for client and server

// For windows whose tabs come and go with the days.
void BeginNextDay(Game& g, Player& player);
void WaitForItsEnd(Game& g);                        // for a page that pays after the last day of its event
std::set<std::string> GetTabs(const char* window);  // pages that have a tab now
Node GetTab(const ViewKey& page);

int64_t CountAll(Player& player);   // items in the bag
void EmptyPockets(Player& player);  // removes what a new role has

// Counts by item id; money by its negative type.
using Owned = std::map<int64_t, int64_t>;
Owned GetOwned(Player& player);

// Goes from a boss's page to the boss, fights until the role gets the item, and returns to town.
void FightFor(Game& g, int item_id);
