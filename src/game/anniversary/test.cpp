#include "game/chongzhi/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/event_pages.h"

namespace {

Value Item(int id, int count) { return {{"type", 0}, {"id", id}, {"count", count}}; }

const EventPage pack{"Anniversary#Buy", Item(408, 1)};  // the first press pays, the second one claims
const EventPage bargain{"Anniversary#SnapUp", Item(277, 5),
                        [](Player& player) { player.SetAttr(OBJ_ATTR::ACTOR_DIAMOND, 5000); }};
const EventPage daily{"Anniversary#Charge", Item(14961, 5), [](Player& player) { player.Pay(6, 0); }};
const EventPage line{"Anniversary#Charge2", Item(14961, 1), [](Player& player) { player.Pay(6, 0); }};

struct AnniversaryTest : testing::Test {
  Game g{{"BagCtrl", "SysActivityCC", "AnniversaryCtrl"}};
  Player& player = g.UseRealm();
  AnniversaryTest() { g.Advance(1); }
};

}  // namespace
