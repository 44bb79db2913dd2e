// The awards of a new server on its first day and on the next morning, by touches alone.
#include "tests/boot/played_client.h"

namespace {

// Plays the first day of a new server and the next morning, pressing icons, tabs and buttons and
// waiting for the awards to arrive. The steps build on each other: the hall, the carnival, a
// comparison of page texts around a reconnection, then the second day. Each step closes the
// windows it opened, since the next one starts from the icons.
struct FirstDayTest : PlayedClient {
  // The texts that are visible in a node.
  static std::string Read(const Node& node) {
    std::string all;
    // A hidden node ends the descent, so its visible children are left out as well. Texts are
    // joined in tree order, two labels 1 and 2 giving 1|2|, and an absent node gives an empty
    // text.
    std::function<void(XNode*)> look = [&](XNode* among) {
      if (!among->isVisible()) return;
      if (auto* words = dynamic_cast<XTextWidget*>(among)) all += words->getString() + "|";
      for (auto& child : among->getChildren()) look(child.get());
    };
    if (node) look(node.As());
    return all;
  }
  std::string LookAround() {
    std::string all;
    constexpr std::pair<const char*, const char*> kSeen[] = {{"Welfare#SignIn", "layer_root"},
                                                             {"Welfare#Login", "btnDo"},
                                                             {"OpenServer#ChargeTotal", "phList"},
                                                             {"OpenServer#Gift", "labTitle"}};
    // Each page adds one line, so two rounds can be compared as plain strings.
    for (const auto& [page, node] : kSeen) {
      Feature::OpenViewByDef(page);
      EXPECT_TRUE(IsOpen(page));
      Wait(1);
      all += Read(Find(page, node)) + "\n";
    }
    // Closed again so that the next round opens the pages afresh instead of reading old ones.
    for (const char* window : {"Welfare", "OpenServer"}) Feature::CloseViewByDef(window);
    return all;
  }

  void UseTheHall() {
    PressIcon("Welfare");
    PressTab("Welfare#Login");
    Expect(567, 1, [&] { Press("Welfare#Login", "btnDo"); });
    PressTab("Welfare#SignIn");
    Expect(284, 2, [&] { PressEntry("Welfare#SignIn", "phCalendar", 3); });
    PressTab("Welfare#CDKey");
    Type("Welfare#CDKey", "editKey", "VIP888");
    Expect(408, 1, [&] { Press("Welfare#CDKey", "btnDo"); });
    PressTab("Welfare#Online");
    // The coarser step is meant for this long wait alone and is set back to 0.02 below.
    step = 0.1;
    Calendar().ahead += 60;  // frames run faster than the real clock
    Wait(60);
    // Waits for the button to be enabled, since a press before that would not test the claim. A
    // failure leaves only this method.
    ASSERT_TRUE(Until([] {
      const Node button = Entry("Welfare#Online", "phList", 1, "btnDo");
      return button && button.IsEnabled();
    }));
    step = 0.02;
    Expect(268, 5, [&] { PressEntry("Welfare#Online", "phList", 1, "btnDo"); });
    Feature::CloseViewByDef("Welfare");
  }

  void UseTheCarnival() {
    PressIcon("OpenServer");
    PressTab("OpenServer#Gift");
    Expect(284, 5, [&] { Press("OpenServer#Gift", "btnDo"); });
    PressTab("OpenServer#GoldenEgg");
    // The prize is not named here, so the test only asks that the total of items grows.
    const int64_t had = CountAll();
    Press("OpenServer#GoldenEgg", "phPos1");
    EXPECT_TRUE(Until([&] { return CountAll() > had; }));

    PressTab("OpenServer#ChargeTotal");
    // Before a charge, this button leads by way of the first charge gift to the charge page. After
    // the charge, the same button is pressed again to claim the award.
    PressEntry("OpenServer#ChargeTotal", "phList", 1, "btnDo");
    Press("FirstChargeGift", "btnDo");
    PressEntry("Vip#Charge", "phList", 1, "btnDo");
    // The charge has to be known to the client before the award for it can be claimed.
    EXPECT_TRUE(Until([] { return OtherData::Instance->GetDayChargeGoldNum() > 0; }));
    Feature::CloseViewByDef("Vip");
    Feature::CloseViewByDef("FirstChargeGift");
    Expect(276, 50, [&] { PressEntry("OpenServer#ChargeTotal", "phList", 1, "btnDo"); });
    Feature::CloseViewByDef("OpenServer");
  }

  void BeginTheSecondDay() {
    // Moves the calendar by one day in seconds and then waits until the client counts day 2,
    // because the second login award depends on it.
    Calendar().ahead += 86400;
    ASSERT_TRUE(Until([] { return OtherData::Instance->GetOpenServerDays() == 2; }));
    PressIcon("Welfare");
    PressTab("Welfare#Login");
    Expect(14881, 1, [&] { Press("Welfare#Login", "btnDo"); });
    Feature::CloseViewByDef("Welfare");
    EXPECT_TRUE(Until([] { return ViewManager::CanOpen("OpenServer#GiftBox"); }));
  }
};

TEST_F(FirstDayTest, GivesAllAwardsAndKeepsThemAfterALostConnection) {
  // The calendar is set before the connection starts, so the login already sees day 1 of a server
  // without merges.
  Calendar().merges = 0;
  Calendar().SetOpenDays(1);
  StartOnNet();
  ASSERT_TRUE(IsInScene()) << logged;
  ASSERT_TRUE(Until([] { return !Feature::IsOpenByDef("CrossLoading"); }));
  Wait(3);  // until all buttons have their places
  UseTheHall();
  // An ASSERT in a step returns from that step only, so the test itself must check before it
  // starts one that builds on it.
  if (!HasFatalFailure()) UseTheCarnival();
  const std::string before = LookAround();
  ComeBack();
  // Equal texts show that what was claimed before the connection was lost is still displayed as
  // claimed afterwards.
  EXPECT_EQ(LookAround(), before);
  if (!HasFatalFailure()) BeginTheSecondDay();
}

}  // namespace
