// What a player does on the pages of an event, and what that brings. Each folder says it in its test.cpp, a line for each page, and one
// test, EventPages, plays them all against the local server:
//
//   static const EventPage total{"OpenServer#ChargeTotal", Item(309, 1), Pays(98)};
//
// The player does at the server what the page asks for, opens it, and presses the button of the first row, or does what `plays` says.
// Then the role has exactly so much more of that item, money or points, and the same requests bring nothing more; nor do they bring
// anything to a role that hasn't done what the page asks for. Where the server draws what is won, the gain is left empty, and anything
// will do.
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
  int day;  // since the opening, on which the event runs; 0: it does on that of all tests
};

// All of the client but what would lie over the pages, and put on by itself what was won and can be worn.
std::vector<std::string> GetEventModules();
void SetOpenDay(Game& g, Player& player, int day);  // on both sides

// For windows whose tabs come and go with the days.
void BeginNextDay(Game& g, Player& player);
void WaitForItsEnd(Game& g);  // what a page `plays` that pays after the last day of its event
std::set<std::string> GetTabs(const char* window);  // the pages that have one now
Node GetTab(const ViewKey& page);

int64_t CountAll(Player& player);   // items in the bag
void EmptyPockets(Player& player);  // of what a new role has in its bag and its purse

// What the role has, by item; money by its type, below 0.
using Owned = std::map<int64_t, int64_t>;
Owned GetOwned(Player& player);

// From the page of a boss to where it is, until the role has some of what it leaves, and back to the town.
void FightFor(Game& g, int item_id);
