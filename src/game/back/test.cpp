/*
 * Plays the pages for returning players in a game client joined to a local realm and checks what
 * the player sees and gets. The EventPage constants pair a view with an award and, where needed,
 * with what the player does first and how the claim is pressed. The fixture starts a fresh game
 * and realm for each test. Some tests then act through the realm, with a second client where two
 * players meet; others hand the client a message with g.Recv to reach a state directly. Advance
 * has to follow an action whose answer or notice takes time.
 */
#include "engine/io/user_defaults.h"
#include "game/back/api.h"
#include "game/back/back.h"
#include "game/chat/types.h"
#include "game/login/api.h"
#include "realm/bag.h"
#include "realm/claims.h"
#include "realm/people.h"
#include "tests/event_pages.h"
#include "tests/second_client.h"

using enum OBJ_ATTR::Key;
using enum REWARD_STATE;

namespace {

constexpr int kToken = 2751, kActivity = ProtocolIDConst::Activity;

// A role's code follows from its id: role 901 has 600901, the code that the answer page's constant
// types.
int64_t CodeOf(const Player& who) { return 600000 + who.role_id; }
// Leaves the code in the player's last words, where the townsfolk can find it, and then lets 60
// seconds pass for the player.
const auto call_friends = [](Player& player) {
  player.Get<LastWords>().text = "召唤码" + std::to_string(CodeOf(player));
  player.Update(60);  // one of the townsfolk comes back
};
const auto press = [](Game& g) { g.Press("btnDo"); };

const EventPage call{"Back#Call", Item(277, 10), call_friends, [](Game& g) { g.Press(g.Row("phList", 1)); }};
const EventPage sign_in{"Back#SignIn", Item(kToken, 3)};
const EventPage answer{"Back#AnswerCall", Item(408, 1), nullptr, [](Game& g) {
                         g.N("editCode").SetText("600901");  // of one of the townsfolk
                         press(g);
                       }};
const EventPage gift{"Back#Gift", Item(277, 10),
                     [](Player& player) { player.SetAttr(ACTOR_BIND_DIAMOND, 1000); }};
const EventPage big{"Back#BigGift", Item(276, 50)};
const EventPage rebate{"Back#Rebate", Item(276, 20), Pays(6)};
const EventPage mission{"Back#Mission", Item(276, 10),
                        [](Player& player) { CountDeeds(player, Deed::Kill, 10); }, nullptr};
// Pays away all tokens before giving one, so the player holds exactly one however many there were
// at the start.
const EventPage treasure{"Back#Treasure", Item(276, 10), [](Player& player) {
                           Pay(player, Item(kToken, int(Count(player, Item(kToken, 1)))));
                           Give(player, Item(kToken, 1));
                         }};

// The player is a reference into the realm of g, so g must stay declared before it.
struct BackTest : testing::Test {
  Game g{{"BagCtrl", "RoleCtrl", "AvatarManager", "SysActivityCC", "ChargeRewardCtrl", "ChongzhiCtrl",
          "BackCtrl", "ChatCtrl"}};
  Player& player = g.UseRealm();
  BackTest() { g.Advance(1); }
};

TEST_F(BackTest, ACallCountsForItsOwner) {
  SecondClient other(player.server, "故人");
  // Drops what came with the login, so that the count of message 96 below covers the call alone.
  other.got.clear();
  g.Open("Back#AnswerCall");
  const auto type = [&](const std::string& code) {
    g.Advance(3);  // the last notice is gone
    g.N("editCode").SetText(code);
    g.Press("btnDo");
    return g.Notices();
  };
  // Empty, letters, digits with a letter behind them, and a number too large for 32 bits: the
  // client turns all four down itself, which the count of 0 sent messages confirms.
  for (const char* wrong : {"", "abc", "12x", "99999999999"})
    EXPECT_EQ(type(wrong), "请输入正确的召唤码") << wrong;
  EXPECT_EQ(type(std::to_string(CodeOf(player))), "不能填写自己的召唤码");
  EXPECT_EQ(g.SentCount(BackCmd::kAnswer), 0);
  // Above 2147483647 but still within an unsigned 32-bit number, so the client does send it. As
  // nobody has that code, the button stays enabled for another try.
  type("3000000007");  // unknown code
  EXPECT_EQ(g.SentCount(BackCmd::kAnswer), 1);
  EXPECT_TRUE(g.Enabled("btnDo"));

  const int64_t had = g.Count(408);
  type(std::to_string(CodeOf(other.player)));
  EXPECT_EQ(g.Count(408), had + 1);
  EXPECT_FALSE(g.Enabled("btnDo"));
  EXPECT_EQ(other.Count(kActivity, 96), 1);

  // When the called friend has signed in, the caller can claim one award.
  const auto claim = [&] {
    // Returns the tokens gained, so a refused claim shows as 0.
    const int64_t before = Count(other.player, Item(kToken, 1));
    other.Send(kActivity, 55, Char(2));
    return Count(other.player, Item(kToken, 1)) - before;
  };
  EXPECT_EQ(claim(), 0);
  g.Open("Back#SignIn");
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(claim(), 1);
  EXPECT_EQ(claim(), 0);
}

TEST_F(BackTest, ANoticeNamesTheAwardForEachFriend) {
  call_friends(player);
  g.Advance(60);  // two townsfolk have answered the call
  g.Open("Back#SignIn");
  // The same row is pressed once for each of the two friends, and each press must bring its own
  // notice.
  for (int press = 0; press < 2; ++press) {
    g.Advance(3);  // the last notice is gone
    g.Press(g.Row("phList", 2)["btnDo"]);
    g.Advance(0.5);
    EXPECT_NE(g.Notices().find("获得"), std::string::npos) << press;
  }
}

TEST_F(BackTest, ACallCountsWhileItsOwnerIsOffline) {
  SecondClient other(player.server, "故人");
  const int64_t code = CodeOf(other.player);
  CSLoginRoleReq back;
  // The id and the code are taken before the player leaves, as both are read from the player.
  back.role_id = other.player.role_id;
  other.player.Leave();
  player.Recv(MsgType(kActivity, 54), Body(Int(int(code))).Bytes());
  other.got.clear();
  other.Send(ProtocolIDConst::Login, 1, Str("故人"), Int(1));
  other.Send(back);
  // Looks up the first message 92 after the new login by the type in each pair. The assertion must
  // stop the test if there is none, as the iterator is read next.
  const auto told = std::ranges::find(other.got, MsgType(kActivity, 92), &std::pair<int, std::string>::first);
  ASSERT_NE(told, other.got.end());
  // Six bytes are compared: four for the code and one for each of the two flags. What follows them
  // doesn't matter here.
  EXPECT_EQ(told->second.substr(0, 6), Body(UInt(code), UChar(1), UChar(1)).Bytes());
}

TEST_F(BackTest, OnlyReturningPlayersMayAnswer) {
  g.Recv(BackCmd::kReturns, false, false);
  g.Advance(1);
  g.Open("Back#SignIn");
  EXPECT_EQ(g.Text(g.Row("phList", 1)["btnDo"]), "限回归玩家");
  EXPECT_FALSE(g.Row("phList", 1)["btnDo"].IsEnabled());
  EXPECT_FALSE(Feature::OpenViewByDef("Back#AnswerCall"));
  EXPECT_EQ(g.Notices(), "只对回归玩家开放");
}

TEST_F(BackTest, AfterTheLastDayNothingIsListed) {
  g.Recv(BackCmd::kDay, 8);
  g.Open("Back#SignIn");
  EXPECT_EQ(g.N("phList").As<XListView>()->getItemCount(), 0);
}

TEST_F(BackTest, DailyOffersAreResetAtMidnight) {
  player.SetAttr(ACTOR_BIND_DIAMOND, 1000);
  player.Pay(6, 0);
  CountDeeds(player, Deed::Kill, 10);
  g.Advance(1);
  // The state that each page's first row should have on the next day, after all of them were
  // claimed today.
  const std::pair<const char*, REWARD_STATE> tomorrow[] = {
      {"SignIn", ABLE}, {"Gift", NOT}, {"BigGift", GOT}, {"Rebate", NOT}, {"Mission", NOT}};
  // Sign-in has an offer for each day, so the next day is asked for as 2; the other pages are
  // asked for 1 on both days.
  const auto get_offer = [](const std::string& page, int day) {
    return Offer::OfView("Back#" + page, page == "SignIn" ? day : 1);
  };
  for (const auto& [page, state] : tomorrow) {
    get_offer(page, 1)->Press(1);
    g.Advance(0.5);
    EXPECT_EQ(get_offer(page, 1)->State(1), GOT) << page;
  }
  BeginNextDay(g, player);
  for (const auto& [page, state] : tomorrow) EXPECT_EQ(get_offer(page, 2)->State(1), state) << page;
}

TEST_F(BackTest, TheLastBracketHasNoEnd) {
  // Returns the title of the last listed row. The amounts are in hundredths of the yuan in the
  // titles: 9999 is still below 100, and 10000 reaches the next bracket.
  const auto tell = [this](int64_t charged) {
    g.Recv(BackCmd::kBigGifts, charged, List<int>());
    Offer* gifts = Offer::OfView("Back#BigGift");
    return gifts->GetCount() ? gifts->GetTitle(gifts->GetCount()) : "";
  };
  EXPECT_EQ(tell(9999), "1-99元");
  EXPECT_EQ(tell(10000), "100-499元");
  EXPECT_EQ(tell(5000000), "2000元以上");
}

TEST_F(BackTest, PagesOpenAfterAnyNumberOfMerges) {
  for (int merges : {0, 1, 3, 5, 8, 1000}) {
    g.Day(7, 3, merges);
    for (const char* page : {"Call", "SignIn", "Gift", "BigGift", "Rebate", "Mission", "Treasure"}) {
      g.Open(std::string("Back#") + page);
      EXPECT_TRUE(g.Row("phList", 1)) << page << merges;
    }
    g.Open("Back#AnswerCall");
  }
  // Treasure has no row for so many merges, yet its page must still open, with an empty list.
  g.Day(7, 3, 10000);  // beyond all rows
  EXPECT_GT(Offer::OfView("Back#Call")->GetCount(), 0);
  EXPECT_EQ(Offer::OfView("Back#Treasure")->GetCount(), 0);
  g.Open("Back#Treasure");
}

TEST_F(BackTest, OffersTheNewestServerOnceAfterAMonth) {
  std::string went;
  const auto server = [](int id, const char* ip) { return Value{{"id", id}, {"ip", ip}, {"port", 1}}; };
  g.Stub(LoginApi::GetNewServer, server(2, "new"));
  g.Stub(LoginApi::GetLastServer, server(1, "old"));
  g.Stub(LoginApi::ConnectServer, [&](const std::string& ip, int, const Value&) { went = ip; });
  const auto greet = [this](double days) {
    // Puts the last game the given number of days back, in seconds; 29 and 31 lie on either side
    // of the limit.
    Engine::Get<UserDefaults>().setText("last_played",
                                        std::to_string(std::time(nullptr) - int64_t(days * 86400)));
    BackPop::Greet();
    g.Advance(0.5);
    return Feature::IsOpenByDef("BackPop");
  };
  EXPECT_FALSE(greet(29));
  ASSERT_TRUE(greet(31));
  g.Press(g.Row("phList", 2));
  g.Press("btnDo");
  EXPECT_EQ(went, "old");
  EXPECT_FALSE(Feature::IsOpenByDef("BackPop"));
  // The role has been asked already, so the same long absence doesn't open the window again.
  EXPECT_FALSE(greet(31));
}

}  // namespace
