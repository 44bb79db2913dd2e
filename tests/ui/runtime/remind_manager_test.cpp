/*
 * Tests reminders, the numbers behind the dots of views, from a request for a check to the sum of
 * a group. AwardCC plays a feature: a message sets its awards and asks for a delayed check, the
 * manager calls CheckAward, and the new group sum comes back as an event. Its counter of checks
 * shows when the manager really asked and when it used what it knew.
 */
#include "ui/runtime/remind_manager.h"

#include "core/global_events.h"
#include "engine/base/clock.h"
#include "tests/game.h"
#include "ui/base_protocol.h"

namespace {

constexpr const char *kAward = "AwardRemind", *kUpgrade = "UpgradeRemind", *kCond = "CondId602";

// A feature that gets its number of awards from the server.
class AwardCC : public BaseProtocol {
  SINGLETON(AwardCC)
  int awards = 0, checks = 0;
  std::string heard;  // of its group

  void RegisterAllProtocols() override {
    RegisterProtocol(FromServer<UChar>{200, 1}, [this](int count) {
      awards = count;
      DoRemindDelayTime(kAward);
    });
  }
  void Init() override {
    BaseProtocol::Init();
    RegistRemind(kAward, {"AwardView", "AwardTab"}, kCond);
    RegistRemind(kUpgrade, {"AwardView"});
    RegisterCheckRemind(ON(CheckAward), kAward);
    RegisterCheckRemind([] { return true; }, kUpgrade);
    Bind(OtherEventType::REMINDGROUP_CAHANGE, [this](Name group, int sum) {
      if (group == "AwardView") heard += std::to_string(sum) + " ";
    });
  }
  int CheckAward() {
    ++checks;
    return awards;
  }
  // Registers the same check again, now with a period after which it runs unasked.
  void CheckEvery(int period) { RegisterCheckRemind(ON(CheckAward), kAward, true, period); }
  std::string Heard() { return std::exchange(heard, ""); }

  using Feature::DoRemind;
  using Feature::DoRemindDelayTime;
  using Feature::SetHasReminded;
};

struct RemindTest : testing::Test {
  Game g;
  // Declared after g, so that it is created after the game and destroyed before it.
  Own<AwardCC> cc = New<AwardCC>();
  void Awards(int count) {
    g.Recv(200, 1, UChar(count));
    g.Advance(0.8);
  }
};

TEST_F(RemindTest, TurnsTheDotOfItsGroupOnAndOff) {
  Awards(2);
  EXPECT_EQ(g.Remind(kAward), 2);
  cc->DoRemind(kUpgrade);
  // The awards give 2, and the true of kUpgrade counts as 1 more, which makes 3.
  EXPECT_EQ(cc->Heard(), "2 3 ");
  Awards(0);
  EXPECT_EQ(cc->Heard(), "1 ");
  EXPECT_EQ(RemindManager::Instance->GetRemindGroup("AwardView"), 1);
  EXPECT_EQ(RemindManager::Instance->GetRemindGroup("AwardTab"), 0);
  Awards(0);
  EXPECT_EQ(cc->Heard(), "");
}

TEST_F(RemindTest, SumsDoNotOverflow) {
  // One more from kUpgrade would push a plain int sum past its maximum.
  cc->awards = std::numeric_limits<int>::max();
  cc->DoRemind(kAward);
  cc->DoRemind(kUpgrade);
  EXPECT_GT(RemindManager::Instance->GetRemindGroup("AwardView"), 0);
}

TEST_F(RemindTest, IsOffWhileItsConditionFails) {
  Awards(2);
  g.Cond(kCond, false);
  g.Advance(0.1);
  EXPECT_EQ(g.Remind(kAward), 0);
  int checks = cc->checks;
  Awards(3);
  EXPECT_EQ(g.Remind(kAward), 0);
  // While the condition fails, the check function is not even called.
  EXPECT_EQ(cc->checks, checks);
  // The 3 awards that came meanwhile must show now, without another message.
  g.Cond(kCond, true);
  g.Advance(0.1);
  EXPECT_EQ(cc->Heard(), "2 0 3 ");
}

TEST_F(RemindTest, StaysAwayOnceSeen) {
  Awards(2);
  cc->SetHasReminded(kAward);
  // The dot stays for about a second after it was seen: still 2 at 0.9 seconds, gone at 1.1.
  g.Advance(0.9);
  EXPECT_EQ(g.Remind(kAward), 2);
  g.Advance(0.2);
  EXPECT_EQ(g.Remind(kAward), 0);
  Awards(3);
  EXPECT_EQ(g.Remind(kAward), 0);
  cc->SetHasReminded(kAward, false);
  g.Advance(1.1);
  EXPECT_EQ(g.Remind(kAward), 3);
}

TEST_F(RemindTest, IsCheckedOnceForManyRequests) {
  cc->DoRemindDelayTime(kAward, 0.3);
  // Later requests neither postpone the earlier one, due at 0.3 seconds, nor add checks of their
  // own.
  for (int i = 0; i < 10; ++i) cc->DoRemindDelayTime(kAward, 5);
  g.Advance(0.25);
  EXPECT_EQ(cc->checks, 0);
  g.Advance(0.15);
  EXPECT_EQ(cc->checks, 1);
  g.Advance(6);
  EXPECT_EQ(cc->checks, 1);
}

TEST_F(RemindTest, AFrameWithoutTimeChecksOnlyOne) {
  g.Advance(3);  // others
  const int checks = cc->checks;
  cc->DoRemindDelayTime(kUpgrade, 0);
  cc->DoRemindDelayTime(kAward, 0);
  const auto pass_frame = [] {
    StartFrame(0);
    RemindManager::Instance->Update(0, 0);
  };
  // The first frame is spent on kUpgrade, which was asked for first; CheckAward has its turn in
  // the second.
  pass_frame();
  EXPECT_EQ(cc->checks, checks);
  pass_frame();
  EXPECT_EQ(cc->checks, checks + 1);
}

TEST_F(RemindTest, ChecksSomeByItself) {
  cc->CheckEvery(5);
  g.Advance(5);
  EXPECT_EQ(cc->checks, 0);
  // 19 seconds have passed in all, enough for three periods of 5.
  g.Advance(14);
  EXPECT_EQ(cc->checks, 3);
}

}  // namespace
