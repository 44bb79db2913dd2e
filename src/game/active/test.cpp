/*
 * Plays daily tasks and god weapons with the client and the local server together. Deeds and items
 * are given to the server's player, buttons are pressed in the client's windows, and the outcome
 * is read from either side. Game time has to pass between a cause and its check where an answer or
 * an animation is awaited. Some tests hand the client a message directly instead, to set up counts
 * or levels without earning them.
 */
#include "engine/scene/on_screen.h"
#include "engine/scene/touch.h"
#include "game/active/active_cc.h"
#include "game/active/commands.h"
#include "game/active/god_weapon_cc.h"
#include "game/bag/bag_ctrl.h"
#include "game/bag/bag_data.h"
#include "game/popup/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/skills.h"
#include "realm/world.h"
#include "tests/earned.h"
#include "tests/game.h"
#include "ui/equip/tip_section.h"
#include "ui/notice/announce_view.h"
#include "ui/view_manager.h"

using enum OBJ_ATTR::Key;

namespace {

const Earned task{[](Player& player) { WorldEvents::TellDid(player, "strengthen"); }, ActiveCmd::kClaim, 3};
const Earned weapon{Owns(Item(14811, 2)), GodWeaponCmd::kRaise, 1};

// Each test gets its own game and player, and starts after two seconds of play.
struct ActiveTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "QuestCtrl", "GuajiCtrl", "PopupCtrl", "TipCtrl", "ActiveCtrl"}};
  Player& player = g.UseRealm();
  GodWeaponCC& cc = *GodWeaponCC::Instance;
  ActiveTest() { g.Advance(2); }
};

// A player's first day: an item awakens a weapon, and claimed tasks raise it.
TEST_F(ActiveTest, TasksRaiseGodWeapons) {
  // No deed was told yet: the login itself counts as a task, through the deed "today".
  EXPECT_EQ(g.Remind("ActiveGettable"), 1);
  EXPECT_EQ(g.Remind("GodWeaponUpgrade"), 1);
  g.Open("Active#GodWeapon");
  g.Press("btnDo");
  EXPECT_TRUE(cc.GetActive(4));  // its item is in the bag
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  // Awake at level 1, the weapon now needs activeness, and the press must change nothing while
  // none was claimed.
  g.Press("btnDo");
  EXPECT_EQ(cc.GetVo(4).lv, 1);  // nothing was claimed yet
  // The claim brings the points that the same button lacked before, so its next press reaches
  // level 2.
  g.Press(g.Row("phTasks", 1)["btnDo"]);
  EXPECT_GT(ActiveCC::GetPoints(), 0);
  g.Advance(1);
  g.Press("btnDo");
  EXPECT_EQ(cc.GetVo(4).lv, 2);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
}

TEST_F(ActiveTest, UnclaimedActivenessIsPaidAtMidnight) {
  for (int i = 0; i < 2; ++i) WorldEvents::TellDid(player, "strengthen");
  g.Pass(1);
  for (int day = 1; day <= 2; ++day) {
    const int64_t had = ActiveCC::GetPoints();
    // The server's calendar jumps a whole day, and the next update finds the new day and pays what
    // is unclaimed.
    player.Get<ServerCalendar>().ahead += 24 * 3600;
    g.Pass(1);
    // The first midnight pays 20 for the login and 2 * 5 for the two deeds, 30 in all. The second
    // pays only the 20 of the login that BeginDay counted.
    EXPECT_EQ(ActiveCC::GetPoints() - had, day == 1 ? 30 : 20) << "with those for the login";
    // The counts start over after they were paid.
    EXPECT_EQ(ActiveCC::Instance->GetVo(3).done, 0);
  }
}

TEST_F(ActiveTest, ClaimableTasksComeFirst) {
  for (int i = 0; i < 3; ++i) WorldEvents::TellDid(player, "strengthen");
  g.Pass(1);
  auto first = [] { return ActiveCC::Instance->GetShowList()[0]["index"].Int(); };
  // Both the login, task 1, and the deeds, task 3, can be claimed at first.
  EXPECT_EQ(first(), 1);
  ActiveCC::Instance->SendGetAwardReq(1);
  g.Advance(0.5);
  // Once task 1 is paid, the one that can still be claimed moves up.
  EXPECT_EQ(first(), 3);
  EXPECT_EQ(ActiveCC::Instance->GetShowList().back()["index"].Int(), 1);  // it is finished
}

TEST_F(ActiveTest, TasksBeyondTheirLimitGiveNothing) {
  auto can_claim = [this](int got) {  // of five, though the task was done eight times
    Lot<ActiveCmd::Task> all;
    // The server itself stops counting at the limit, so such a count has to come as a message.
    all.Push({UChar(3), UChar(8), UChar(got)});
    g.Recv(ActiveCmd::kAll, all);
    g.Advance(1);
    return g.Remind("ActiveGettable");
  };
  // Four of five were claimed, so one is left. With five claimed nothing is, although 8 - 5 would
  // give 3.
  EXPECT_EQ(can_claim(4), 1);
  EXPECT_EQ(can_claim(5), 0);
  g.Open("Active#GodWeapon");
  EXPECT_FALSE(g.Row("phTasks", 7)["btnDo"].IsVisible());
}

TEST_F(ActiveTest, EachPressClaimsAllCompletionsOfATask) {
  // With the login three tasks can be claimed. Killing was done twice but takes one press, so
  // three presses of the first row send three claims.
  for (const char* deed : {"kill", "kill", "strengthen"}) WorldEvents::TellDid(player, deed);
  g.Open("Active#GodWeapon");
  for (int claims = 1; claims <= 3; ++claims) {
    // The list needs time to put the next claimable task into the first row before it is pressed
    // again.
    g.Advance(1);
    g.Press(g.Row("phTasks", 1)["btnDo"]);
    EXPECT_EQ(g.SentCount(ActiveCmd::kClaim), claims);
  }
  g.Advance(1);
  // Had a press claimed only one completion, the second kill would still raise the reminder.
  EXPECT_EQ(g.Remind("ActiveGettable"), 0);
}

// 前往 takes the place of the last 领取.
TEST_F(ActiveTest, TappingOnAfterTheLastAwardLeadsNowhere) {
  for (const char* deed : {"kill", "strengthen"}) WorldEvents::TellDid(player, deed);
  g.Open("Active#GodWeapon");
  // The button is looked up once and tapped at the same spot, as a player would do who doesn't
  // watch the list change.
  const Node claim = g.Row("phTasks", 1)["btnDo"];
  g.Advance(1);
  const int64_t points = ActiveCC::GetPoints();
  // Three tasks can be claimed, so the eight taps go on well after the last award. If one of them
  // followed the link, the window would be gone.
  for (int i = 0; i < 8; ++i) g.Tap(claim), g.Advance(0.4);
  EXPECT_GT(ActiveCC::GetPoints(), points);
  EXPECT_TRUE(Feature::IsOpenByDef("Active#GodWeapon"));
}

// The role fights on behind the window, so it may find new equipment, which is offered.
TEST_F(ActiveTest, AnOfferOfNewEquipmentTakesNoPressesOfTheWindow) {
  for (const char* deed : {"kill", "strengthen"}) WorldEvents::TellDid(player, deed);
  g.Open("Active#GodWeapon");
  g.Advance(1);
  const int64_t points = ActiveCC::GetPoints();
  // The item goes straight into the bag, which brings up the offer while the window is open.
  Give(player, {{"id", 111}, {"count", 1}});
  g.Advance(0.2);
  XNode* offer = ViewManager::GetView("NewEquipView")->GetRootNode();
  const Node claim = g.Row("phTasks", 3)["btnDo"];
  // A spot 10 units from the right and lower edges of the button. The offer is moved there so that
  // both lie under the same touch.
  const Point at = claim.As()->convertToWorldSpace({claim.GetContentSize().width - 10, 10});
  offer->setPosition(at);
  // Without this overlap the test would pass without showing anything.
  ASSERT_TRUE(OnScreen(*offer).Contains(at));
  // The touch goes through the router rather than to the button, so that the order of the views
  // decides who gets it.
  for (auto kind : {XuiTouchEventType::Began, XuiTouchEventType::Ended})
    Engine::Get<TouchRouter>().Handle(kind, 0, at);
  g.Advance(0.1);
  EXPECT_GT(ActiveCC::GetPoints(), points);
}

// The popup about a weapon leads to it, and it awakens there.
TEST_F(ActiveTest, ANewWeaponAwakensOnItsPage) {
  Give(player, {{"id", 14812}, {"count", 1}});
  AnnounceView::Add("NewGodWeapon", {{"id", 2}});
  g.Advance(1);
  g.Press("btnSure");
  g.Advance(3);
  EXPECT_TRUE(Feature::IsOpenByDef("Active#GodWeapon"));
  // No press of the page's button was needed: the way through the popup awakens the weapon by
  // itself.
  EXPECT_TRUE(cc.GetActive(2));
  EXPECT_EQ(g.Text("labTitle"), "湛卢剑");
  // The page stays for these 10 seconds and closes by itself within the 12 that follow.
  g.Advance(10);
  EXPECT_TRUE(Feature::IsOpenByDef("Active")) << "there is much to read";
  g.Advance(12);
  EXPECT_FALSE(Feature::IsOpenByDef("Active")) << "the role goes on";
}

// One of two equal swords is used up, and the other isn't offered.
TEST_F(ActiveTest, AWeaponThatWasFoundIsOfferedUntilItAwakens) {
  Give(player, {{"id", 14815}, {"count", 1}});
  Give(player, {{"id", 14815}, {"count", 1}});
  g.Advance(10);
  const ItemPtr sword = BagData::Instance->GetItem(14815);
  // The bag gives no reminder of its own for the sword; the offer checked next does that.
  EXPECT_FALSE(BagCtrl::Instance->GetNeedRemindInBag(sword));
  ASSERT_EQ(g.Item("ph_cell"), 14815);
  g.Press("btn_do");
  g.Advance(1);
  // Accepting the offer only leads to the page. The item is used up by the press there.
  EXPECT_FALSE(cc.GetActive(5)) << "its page opens first";
  g.Press("btnDo");
  g.Advance(1);
  EXPECT_TRUE(cc.GetActive(5));
  EXPECT_EQ(g.Count(14815), 1);
  Feature::CloseViewByDef("Active");
  g.Advance(1);
  // The second sword is still in the bag, but its weapon is awake, so no new offer may appear.
  EXPECT_FALSE(Feature::IsOpenByDef("NewItemView"));
}

TEST_F(ActiveTest, AWeaponInTheBagLeadsToItsOwnPage) {
  Give(player, {{"id", 14817}, {"count", 1}});
  g.Open("Bag");
  const ItemPtr sword = BagData::Instance->GetItem(14817);
  // Runs the first action of the tip of an item in the bag, which must open the page of that
  // item's weapon and not the default one.
  TipAct::Get(TipItem(sword, EquipTip::FROM_BAG)).at(0).run();
  g.Advance(1);
  EXPECT_EQ(g.Text("labTitle"), "纯钧剑");
}

TEST_F(ActiveTest, APressWhileAWeaponAwakensDoesNothing) {
  g.Open("Active#GodWeapon");
  // The caption from before the awakening. When it differs, the weapon is awake and the button has
  // its next use.
  const std::string wake = g.Text("btnDo");
  Feature::OpenFlushByDef("Active#GodWeapon", 0, "toWake", Value::List({4}));
  g.Advance(1);
  EXPECT_FALSE(g.N("btnDo").HasRemindFlag());
  g.Tap(g.N("btnDo"));
  EXPECT_EQ(g.Notices(), "");
  g.Pass(5, [&] { return g.Text("btnDo") != wake; });
  ASSERT_NE(g.Text("btnDo"), wake);
  // A tap just after the change is ignored too, since it was probably meant for the old caption.
  g.Tap(g.N("btnDo"));
  EXPECT_EQ(g.Notices(), "");
  // After this short wait the button reacts again, which shows in a notice.
  g.Advance(0.6);
  g.Tap(g.N("btnDo"));
  EXPECT_NE(g.Notices(), "");
}

TEST_F(ActiveTest, SkillsWaitForTheLevelOfTheirWeapon) {
  // From the server, command 2 is kRaised: weapon 1 is at level 1, shown as 0. From the client the
  // same number is kTeach, which is counted below.
  g.Recv(ProtocolIDConst::GodWeapon, 2, UChar(1), UChar(1));
  Feature::OpenFlushByDef("GWSkill", 0, "param", {{"index", 1}});
  g.Advance(1);
  g.Press("btnDo");
  EXPECT_EQ(g.SentCount(ProtocolIDConst::GodWeapon, 2), 0);
  EXPECT_EQ(g.Notices(), L("Active.Tip8", {1, 1}));
  // Level 2 is shown as 1, which is what the first level of the skill needs, so now the press is
  // sent.
  g.Recv(ProtocolIDConst::GodWeapon, 2, UChar(1), UChar(2));
  g.Advance(0.5);
  g.Press("btnDo");
  EXPECT_EQ(g.SentCount(ProtocolIDConst::GodWeapon, 2), 1);
}

TEST_F(ActiveTest, LearntSkillsWorkInFights) {
  for (int item : {14811, 14818, 14818, 14818}) Give(player, {{"id", item}, {"count", 1}});
  // Enough activeness for the raise after the awakening, without any tasks.
  player.SetAttr(ACTOR_ACTIVE, 1000);
  g.Advance(0.5);
  // The first request awakens the weapon with its item, the second brings it to the level that the
  // skill needs. The request for the skill must therefore come last.
  for (int level = 1; level <= 2; ++level) cc.SendUpgrade(1);
  cc.SendSkill(1);
  g.Advance(0.5);
  const auto& skills = player.Get<Passives>().of_line["GodWeapon"];
  // Only one weapon has learnt its skill, so the line holds a single passive.
  ASSERT_EQ(skills.size(), 1u);
  EXPECT_EQ(skills[0].rate, 6);
}

}  // namespace
