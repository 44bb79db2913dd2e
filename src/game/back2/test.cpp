/*
 * Checks the second event for returning players in a client joined to a local realm, which the
 * fixture moves to a day on which the event runs. The EventPage constants name a page, an award
 * and what earns it. The tests mostly send the client messages by hand, to set the start, the
 * earlier recharges or the claimed flags exactly, and then ask the offers and the view manager for
 * the outcome.
 */
#include "game/back2/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/event_pages.h"
#include "ui/reward/offer.h"
#include "ui/view_manager.h"

using enum OBJ_ATTR::Key;
using enum REWARD_STATE;

namespace {

// The same 14 as in the realm's Monthly(14).
constexpr int kDay = 14, kActivity = ProtocolIDConst::Activity, kActivity2 = ProtocolIDConst::Activity2;

const auto press = [](Game& g) { g.Press("btnDo"); };

const EventPage big{"Back2#BigGift", Item(408, 1), nullptr, press, kDay};
const EventPage level{"Back2#Level", Item(276, 40), [](Player& player) { player.SetAttr(ACTOR_CIRCLE, 1); },
                      nullptr, kDay};
const EventPage vip{"Back2#Vip", Item(276, 40), [](Player& player) { player.SetAttr(ACTOR_VIP_GRADE, 1); },
                    nullptr, kDay};
const EventPage charge{"Back2#Charge", Item(276, 10), Pays(6), nullptr, kDay};

struct Back2Test : testing::Test {
  Game g{{"BagCtrl", "RoleCtrl", "ChargeRewardCtrl", "ChongzhiCtrl", "Back2Ctrl"}};
  Player& player = g.UseRealm();
  Back2Test() { SetOpenDay(g, player, kDay); }
  static Offer* Get(const char* page) { return Offer::OfView(std::string("Back2#") + page); }
};

TEST_F(Back2Test, EndsAfterSevenDaysWithoutANewLogin) {
  const auto now = int64_t(player.Get<ServerCalendar>().Now());
  constexpr int64_t kWeek = 7 * 86400;
  // Sets the start so that the given number of seconds is left of the seven days, with today's
  // gift claimed.
  const auto tell = [&](int64_t left) {
    g.Recv(kActivity, 105, ServerTime(now + left - kWeek), UChar(1));
    g.Advance(1);
  };
  g.Time(double(now));
  tell(10);
  EXPECT_TRUE(ViewManager::CanOpen("Back2"));
  // The clocks of realm and client move together, past the end 10 seconds away. The 7 seconds
  // after that give the client's repeated check time to run, with no message sent.
  player.Get<ServerCalendar>().ahead += 20;
  g.Time(double(now) + 20);
  g.Advance(7);
  EXPECT_FALSE(ViewManager::CanOpen("Back2"));
  EXPECT_TRUE(Back2BigGift::IsDone());
  tell(3600);
  EXPECT_TRUE(ViewManager::CanOpen("Back2"));
}

TEST_F(Back2Test, GivesMoreForLargerEarlierRecharges) {
  const auto count = [this](int64_t charged) {
    g.Recv(kActivity, 103, UInt(charged));
    return Get("Level")->GetAwards(1)[1]["count"].Int();
  };
  EXPECT_LT(count(9999), count(10000));
  EXPECT_EQ(count(10000), count(99999));
  g.Recv(kActivity, 103, UInt(0));
  g.Advance(1);
  EXPECT_FALSE(ViewManager::CanOpen("Back2")) << "it never was away";
}

TEST_F(Back2Test, TheHighestVipAwardsOnlyShowNearTheirLevel) {
  player.SetAttr(ACTOR_VIP_GRADE, 5);
  // Indexes 1 to 3 are claimed, which are all the rows shown at VIP 5. At VIP 9 two more appear,
  // so the page opens again.
  g.Recv(kActivity, 106, UInt(0b1110));
  g.Advance(1);
  EXPECT_EQ(Get("Vip")->GetCount(), 3);
  EXPECT_TRUE(Back2Vip::IsDone());
  EXPECT_FALSE(ViewManager::CanOpen("Back2#Vip"));
  player.SetAttr(ACTOR_VIP_GRADE, 9);
  g.Advance(1);
  EXPECT_EQ(Get("Vip")->GetCount(), 5);
  EXPECT_EQ(Get("Vip")->State(4), ABLE);
  EXPECT_TRUE(ViewManager::CanOpen("Back2#Vip"));
}

TEST_F(Back2Test, EachDayOfRechargingCounts) {
  // The first number is the length of the list: two counted days, the first one claimed.
  g.Recv(kActivity2, 52, UChar(2), UChar(1), UChar(0));
  const auto states = [] {
    std::vector<REWARD_STATE> all;
    for (int row = 1; row <= 4; ++row) all.push_back(Get("Charge")->State(row));
    return all;
  };
  EXPECT_EQ(states(), (std::vector{GOT, ABLE, NOT, LATER}));
  player.Pay(6, 0);
  // The payment makes the realm send its own list, so the one with two days is put back before the
  // states are compared.
  g.Recv(kActivity2, 52, UChar(2), UChar(1), UChar(0));
  EXPECT_EQ(states(), (std::vector{GOT, ABLE, LATER, LATER})) << "the next one is for tomorrow";
}

}  // namespace
