/*
 * Plays sworn friendship from the invitation to the break-up, through views, messages and the
 * local server. Tests that call UseRealm get their answers from a server with a real Player. The
 * others feed the server's messages in with Recv, and check the texts, reminders or requests that
 * follow. An answer takes game time, so an Advance or Pass stands between a step and the check
 * that depends on it. A SecondClient puts another role on the same server, for what both sides
 * must see.
 */
#include "core/attribute_type.h"
#include "game/bag/bag_data.h"
#include "game/chat/api.h"
#include "game/friend/api.h"
#include "game/friendship/api.h"
#include "game/friendship/commands.h"
#include "game/login/commands.h"
#include "game/mainui/api.h"
#include "game/title/commands.h"
#include "realm/calendar.h"
#include "realm/forge.h"
#include "realm/world.h"
#include "tests/earned.h"
#include "tests/second_client.h"
#include "ui/boss/boss_field.h"
#include "ui/equip/equip_line.h"

using enum OBJ_ATTR::Key;

namespace {

const Earned flower{Owns({{"type", tagAwardType::qatZS}, {"count", 10}}), SwornCmd::kGive, 1};
const Earned gift{Pays(6), SwornCmd::kClaimGift, 1};
const Earned ring{Owns(Item(485, 2)), SwornCmd::kRaiseRing};

// The list names the controllers that run in each test. A test that needs another set, such as the
// one with TipCtrl below, builds its own Game instead of using this fixture.
struct Sworn : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "MailCtrl", "FriendShipCtrl", "FubenCtrl", "FubenMutilCtrl",
          "ChargeRewardCtrl", "RankCtrl"}};
  // Needs UseRealm first, since the server has to fill the list and answer the invitation. The
  // first Advance waits for the rows, the second for the bond.
  void Swear() {  // to one of the townsfolk
    g.Open("FriendshipFriend");
    g.Advance(1);
    g.Press(g.Row("phList", 1)["btnInvite"]);
    g.Advance(1);
  }
};

TEST_F(Sworn, ShareALevelAndDressForIt) {
  Player& player = g.UseRealm();
  player.SetAttr(ACTOR_DIAMOND, 1000);
  g.Advance(1);
  g.Open("Friendship#Common");
  EXPECT_EQ(g.Text("labOther"), "-");
  EXPECT_EQ(g.Remind("FriendshipUp"), 0);
  Swear();
  EXPECT_FALSE(Feature::IsOpenByDef("FriendshipFriend"));
  // The list of friends is asked for again, because the check below needs it as it is after the
  // oath.
  FriendApi::SendGetRelationShip();
  g.Advance(0.5);
  EXPECT_TRUE(FriendApi::GetUnsworn().Empty()) << "the only friend isn't free any more";
  EXPECT_EQ(g.Text("labOther"), "青衫客");
  EXPECT_EQ(g.Remind("FriendshipUp"), 1);  // both values together are enough
  g.Press("btnDo");
  g.Advance(1);
  EXPECT_EQ(Friendship::GetShipLv(), 1);
  EXPECT_EQ(GetAttrSum(player, GAME_ATTRIBUTE_TYPE::EXP_POWER), 1);

  EXPECT_EQ(g.Remind("FriendshipDress"), 1);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Press("phPos2");
  g.Advance(0.5);
  // Counted before the press, so that the check proves that dressing moves exactly one piece out
  // of the bag.
  const int64_t before = g.Count(5301);
  g.Press(g.Row("phGrid", 1));
  g.Advance(1);
  EXPECT_EQ(g.Count(5301), before - 1);
  EXPECT_EQ(g.Item("phPos2"), 5301);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);

  g.Open("FriendshipGive");
  g.Press(g.Row("phList", 2)["btnGive"]);
  // Adding up both kinds leaves open which of them pays: 901 is 99 less than the 1000 set at the
  // start.
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND] + player.attrs[ACTOR_BIND_DIAMOND], 901);
}

TEST_F(Sworn, EmptySlotsOfAListTakeNothingOff) {
  g.Recv(SwornCmd::kPieces, List<int>{5301, 5302});
  // The 0 stands in the first slot, so 5301 of the message before stays on, while 5303 replaces
  // 5302 in the second.
  g.Recv(SwornCmd::kPieces, List<int>{0, 5303});
  EquipLine* line = EquipLine::OfView("Friendship#Common");
  EXPECT_EQ(line->GetWorn(1)->item_id, 5301);
  EXPECT_EQ(line->GetWorn(2)->item_id, 5303);
}

TEST_F(Sworn, ARingThatIsWornIsNeverRaisedUnasked) {
  g.UseRealm();
  g.Cond("CondId59", true);
  g.Advance(1);
  Swear();
  g.Stub(Friendship::GetShipLv, 2);  // the least for a ring
  auto raises = [&] { return g.SentCount(SwornCmd::kRaiseRing); };
  const ItemPtr ring = BagData::Instance->GetItem(485);
  EquipLine* line = EquipLine::Of(ring);
  ASSERT_TRUE(line);
  g.is_slow = true;
  // The second call comes before any Advance. A count of 1 afterwards means that an impatient
  // second click sends no further request.
  for (int i = 0; i < 2; ++i) line->Wear(1, ring->series);
  g.is_slow = false;
  g.Advance(1);
  EXPECT_EQ(raises(), 1);
  // With the ring on, wearing it again must send nothing, as the same request would raise it and
  // use up stones. Only the button of the ring's page may do that, for 4 stones.
  line->Wear(1, ring->series);
  EXPECT_EQ(raises(), 1);
  EXPECT_FALSE(line->Better(ring));
  g.Open("Friendship#Ring");
  const int64_t stones = g.Count(5320);
  g.Press("btnDo");
  g.Advance(1);
  EXPECT_EQ(g.Count(5320), stones - 4);
}

TEST_F(Sworn, WithoutARingItsPlaceLeadsToTheGifts) {
  g.Cond("CondId59", true);
  // No ring was given here, so pressing the empty place asks first, and the gifts open after the
  // Ok.
  EquipLine::OfView("Friendship")->Press(1);
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_TRUE(Feature::IsOpenByDef("FriendshipGift"));
}

TEST(SwornRing, AnotherOneInTheBagLeadsToThePageThatRaisesIt) {
  Game g{{"BagCtrl", "EquipCtrl", "TipCtrl", "FriendShipCtrl"}};
  g.UseRealm();
  g.Advance(1);
  g.Recv(SwornCmd::kRing, 1);
  g.Open("Bag#Bag");
  // Looks for the cell with the ring, counting from 1. The bound of 200 ends the loop if the bag
  // has none.
  int place = 1;
  while (place < 200 && g.Item(g.Row("phBagGrid", place)) != 485) ++place;
  // No Advance separates the clicks, as in a double click.
  for (int click = 0; click < 2; ++click) g.Click(g.Row("phBagGrid", place));
  g.Advance(0.5);
  EXPECT_TRUE(Feature::IsOpenByDef("Friendship#Ring"));
}

TEST_F(Sworn, FightABossTogetherAndComeBack) {
  Player& player = g.UseRealm();
  g.Advance(1);
  Swear();
  // A copy, not a reference: the role's Spot changes on the way, and the last check would
  // otherwise compare it with itself.
  const Spot before = player.Get<Spot>();
  g.Open("Friendship#Boss");
  g.Press("btnEnter");
  g.Pass(2);
  EXPECT_EQ(player.Get<Spot>().fuben_id, 36);
  ASSERT_EQ(player.Get<World>().creatures.size(), 1u);
  EXPECT_TRUE(Feature::IsOpenByDef("FriendshipShareFB"));
  const int64_t stones = g.Count(5320);
  // The word struct picks the type even where a function or variable of the same name hides it.
  struct Kill kill;
  // Reports the kill directly, so the test needs no fight. The reward is 10 stones.
  WorldEvents::TellKilled(player, kill);
  g.Pass(1);
  EXPECT_EQ(g.Count(5320), stones + 10);
  Feature::CloseViewByDef("Friendship");  // as the scene does
  g.Press("btnExit");
  // Leaving may or may not ask for confirmation; both ways must bring the role back to where it
  // stood.
  if (g.HasDialog()) g.Dialog().Ok();
  g.Pass(1);
  EXPECT_EQ(player.Get<Spot>().fuben_id, 0);
  EXPECT_EQ(player.Get<Spot>().at, before.at);
}

TEST_F(Sworn, GiftsWaitForBoth) {
  Player& player = g.UseRealm();
  g.Advance(1);
  g.Open("FriendshipGift");
  player.Pay(10, 0);
  g.Advance(1);
  auto button = [&](int row) { return g.Text(g.Row("phList", row)["btnDo"]); };
  EXPECT_EQ(button(1), L("Common.LingQu"));
  // The second gift needs a sworn friend as well: the first press brings just a notice, the same
  // press after the oath marks the row as done.
  g.Press(g.Row("phList", 2)["btnDo"]);
  EXPECT_EQ(g.Notices(), L("Friendship.Tip40")) << "the role has no sworn friend";
  Swear();
  g.Open("FriendshipGift");
  g.Press(g.Row("phList", 2)["btnDo"]);
  g.Advance(1);
  EXPECT_TRUE(g.Row("phList", 2)["imgDone"].IsVisible());
}

TEST_F(Sworn, StandAmongAllPairs) {
  Player& player = g.UseRealm();
  g.Advance(1);
  Swear();
  auto place = [&] {
    g.Open("Rank#Sworn");
    g.Advance(1);
    return g.Text("labMy");
  };
  EXPECT_EQ(place(), "4");
  // Closed so that the next call of place() opens the ranking anew instead of reading a page that
  // is already there.
  Feature::CloseViewByDef("Rank");
  player.SetAttr(ACTOR_DIAMOND, 1000);
  g.Open("FriendshipGive");
  g.Press(g.Row("phList", 2)["btnGive"]);
  // The flowers lift the pair from place 4 to 3. The ranking is read only after these 10 seconds.
  g.Advance(10);
  EXPECT_EQ(place(), "3");
  EXPECT_EQ(g.Text(g.Row("phList", 3)["richNames"]), player.name + "、青衫客");
}

TEST_F(Sworn, TheFirstOfAllPairsBearsTheTitle) {
  Player& player = g.UseRealm();
  g.Advance(1);
  Swear();
  SecondClient one(player.server, "故人"), two(player.server, "路人");
  for (Player* who : {&one.player, &two.player}) who->SetAttr(ACTOR_CIRCLE, Friendship::kCircle);
  one.Send(SwornCmd::kInvite, two.player.role_id);
  two.Send(SwornCmd::kAnswer, one.player.role_id, SwornCmd::Yes);
  // Refills the diamonds on each call, so that all ten gifts can be paid however often it is
  // called.
  auto give = [](Player& who) {
    who.SetAttr(ACTOR_DIAMOND, 1e6);
    for (int flower = 0; flower < 10; ++flower) Ask(who, SwornCmd::kGive, 3);
  };
  give(one.player);
  EXPECT_EQ(one.Count(TitleCmd::kGained), 1);
  EXPECT_EQ(two.Count(TitleCmd::kGained), 1);
  g.Open("Rank#Sworn");
  g.Advance(1);
  EXPECT_EQ(g.Text(g.Row("phList", 1)["richNames"]), "故人、路人");
  // Two rounds make 20 gifts against the 10 of the other pair, which is enough to overtake it and
  // end its title.
  give(player), give(player);
  one.player.Update(0.1);
  EXPECT_EQ(one.Count(TitleCmd::kEnded), 1);
}

TEST_F(Sworn, AtTheHighestLevelTheNeededValueIsZero) {
  const int top = int(Cfg("SwornConfig")["SwornLevels"].Count());
  // The fields are the level, the role's own value, the friend's value and the needed value. The
  // text adds the two values up, 60 + 40 = 100, and must show the needed 0 as it is.
  g.Recv(SwornCmd::kBond, SwornCmd::Bond{UInt(top), UInt(60), UInt(40), UShort(0)});
  g.Open("Friendship#Common");
  EXPECT_EQ(g.Text("richValue"), "我 60 + 对方 40\n结义值 100/0");
}

TEST_F(Sworn, AnswersEachInvitationOnce) {
  Fn<void()> press;
  int waiting = 0;
  // Keeps the latest count and click handler, so the test can press the tip whenever it wants.
  g.Stub(Mainui::InvateTip, [&](MAINUI_TIP_TYPE, int count, Fn<void()> click) {
    waiting = count;
    press = click;
  });
  // Role 7 invites twice but counts once, so two invitations wait, not three.
  for (int role : {7, 7, 8}) g.Recv(ProtocolIDConst::Sworn, 1, UInt(role), Str("风清扬"));
  EXPECT_EQ(waiting, 2);
  press();
  g.Advance(0.5);
  g.Dialog().Cancel();
  // Cancelling sends a 2 to role 7, the oldest invitation, and leaves the one of role 8 waiting.
  EXPECT_EQ(g.Sent(ProtocolIDConst::Sworn, 2), Body(UInt(7), Char(2)));
  EXPECT_EQ(waiting, 1);
  press();
  g.Advance(0.5);
  ASSERT_TRUE(g.HasDialog());
  // Arrives while the question about role 8 is open, which has lost its point by then and must
  // close by itself.
  g.Recv(SwornCmd::kFriend, SwornCmd::Friend{.role_id = RoleId(9), .name = "甲"});
  g.Advance(0.5);
  EXPECT_FALSE(g.HasDialog()) << "the role is sworn to another player by now";
}

TEST_F(Sworn, PlayersReadWhyTheirAnswerComesTooLate) {
  Player& player = g.UseRealm();
  g.Advance(1);
  SecondClient other(player.server, "故人"), third(player.server, "路人");
  // One role invites both others. The player accepts first, so the third role's yes comes too
  // late.
  for (const Player* whom : {&third.player, &player}) other.Send(SwornCmd::kInvite, whom->role_id);
  Ask(player, SwornCmd::kAnswer, other.player.role_id, SwornCmd::Yes);
  // Drops earlier messages, so that the count covers just the reply to the next request.
  third.got.clear();
  third.Send(SwornCmd::kAnswer, other.player.role_id, SwornCmd::Yes);
  EXPECT_EQ(third.Count(ProtocolIDConst::Chat, 2), 1) << "the other two are sworn";
  other.got.clear();
  other.Send(SwornCmd::kFollow, SwornCmd::Yes);
  EXPECT_EQ(other.Count(ProtocolIDConst::Chat, 2), 1) << "the friend has left their boss";
}

TEST_F(Sworn, TwoPlayersShareTheirLevel) {
  Player& player = g.UseRealm();
  g.Advance(1);
  SecondClient other(player.server, "故人");
  // Takes up an invitation as soon as the tip reports one. A count of 0 means that none waits, so
  // there is nothing to click.
  g.Stub(Mainui::InvateTip, [](MAINUI_TIP_TYPE, int count, Fn<void()> click) {
    if (count) click();
  });
  other.Send(ProtocolIDConst::Sworn, 1, UInt(player.role_id));
  g.Advance(0.5);
  g.Dialog().Ok();
  g.Advance(0.5);
  g.Open("Friendship#Common");
  EXPECT_EQ(g.Text("labOther"), "故人");
  g.Press("btnDo");
  g.Advance(1);
  EXPECT_EQ(Friendship::GetShipLv(), 1);
  unsigned level = 0;
  // Goes through all messages the friend got and keeps the level of the last one that carries it.
  for (const auto& [type, body] : other.got)
    if (type == MsgType(ProtocolIDConst::Sworn, 3)) level = MsgReader(body, type).UInt();
  EXPECT_EQ(level, 1u);

  // The wait comes first, so that the passives are up to date when read. at(0) throws if the line
  // has none, instead of reading past the end.
  auto more_damage = [&] {
    g.Advance(0.5);
    return player.Get<Passives>().of_line["Friendship"].at(0).percent;
  };
  EXPECT_EQ(more_damage(), 0);
  // The ring must be in the bag before message 7 asks for it. The bonus then goes from 0 to 6
  // percent.
  Give(player, {{"id", 485}, {"count", 1}});
  player.Recv(MsgType(ProtocolIDConst::Sworn, 7), "");
  EXPECT_EQ(more_damage(), 6) << "both are in the town";

  other.Send(ProtocolIDConst::Sworn, 10);  // goes to their boss, and the player is asked to come
  g.Advance(0.5);
  g.Dialog().Ok();
  g.Pass(2);
  EXPECT_EQ(player.Get<Spot>().fuben_id, 36);
}

TEST_F(Sworn, BreakingOffIsFreeIfTheFriendStaysAway) {
  Player& player = g.UseRealm();
  g.Advance(1);
  // Held by a pointer, so that the friend's client can be destroyed in the middle of the test.
  auto other = std::make_unique<SecondClient>(player.server, "故人");
  other->Send(ProtocolIDConst::Sworn, 1, UInt(player.role_id));
  player.Recv(MsgType(ProtocolIDConst::Sworn, 2), Body(UInt(other->player.role_id), Char(1)).Bytes());
  g.Advance(0.5);
  other.reset();
  // Moves the server's clock by four days, 345600 seconds, without playing them.
  player.Get<ServerCalendar>().ahead += 4 * 86400;
  g.Pass(10);
  g.Open("Friendship#Common");
  ASSERT_TRUE(g.Text("richValue").starts_with("我 60 "));
  g.Press("btnFriend");
  EXPECT_EQ(g.Dialog().Text(), L("Friendship.Tip44"));
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_EQ(g.Text("labOther"), "-");
  // Breaking off takes the friend away but leaves the role's own 60.
  EXPECT_TRUE(g.Text("richValue").starts_with("我 60 ")) << g.Text("richValue");
}

TEST_F(Sworn, ThePlayerIsFreeOnceTheFriendHasDeletedHisRole) {
  Player& player = g.UseRealm();
  g.Advance(1);
  SecondClient other(player.server, "故人"), third(player.server, "路人");
  // Kept apart from the role, because it is still needed to delete that role.
  const int64_t role_id = other.player.role_id;
  other.Send(SwornCmd::kInvite, player.role_id);
  Ask(player, SwornCmd::kAnswer, role_id, SwornCmd::Yes);
  other.player.Leave();
  other.Send(LoginCmd::kLogIn, "故人", 1);
  other.Send(LoginCmd::kDeleteRole, role_id);
  // The invitation only reaches the third role if the server no longer counts the player as sworn.
  Ask(player, SwornCmd::kInvite, third.player.role_id);
  EXPECT_EQ(third.Count(SwornCmd::kInvited), 1);
}

TEST_F(Sworn, WithoutFriendsThePlayerCanCallForOne) {
  g.UseRealm();
  g.Stub(FriendApi::GetUnsworn, Value());
  std::string call;
  // The comma expression stores the text and then returns true, so the caller takes the message as
  // sent.
  g.Stub(Chat::SendChatMsg,
         [&](int, const std::string& text, const ChatSending&) { return call = text, true; });
  g.Advance(1);
  // Counted before the view opens, since opening it must ask for the list once more.
  const int asked = g.SentCount(ProtocolIDConst::Friend, 3);
  g.Open("FriendshipFriend");
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Friend, 3), asked + 1) << "some may be sworn by now";
  g.Press("btnCall");
  EXPECT_NE(call.find("{addFriend;加为好友;"), std::string::npos);
}

TEST_F(Sworn, TheServerDecidesWhetherBothHaveEnough) {
  g.UseRealm();
  g.Advance(1);
  Swear();
  g.Open("Friendship#Common");
  g.Recv(ProtocolIDConst::Sworn, 3, UInt(0), UInt(1), UInt(0), UShort(0));  // lowers both values
  g.Advance(0.5);
  const int sent = g.SentCount(ProtocolIDConst::Sworn, 11);
  g.Press("btnDo");
  // The values are too low now, yet the button still sends its request, as the client doesn't
  // refuse by itself.
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Sworn, 11), sent + 1);
}

// With a stage of 1 the page lists the second and third boss.
TEST_F(Sworn, OnlyListedBossesHaveARedDotAndANotice) {
  g.Cond("CondId59", true);
  g.Recv(SwornCmd::kBond, SwornCmd::Bond{UInt(5), UInt(0), UInt(0), UShort(0)});
  // Sends the times of bosses 1 to 3 with one of them flagged, and returns the reminder that
  // results.
  const auto dot = [&](int flagged) {
    BossTimes times;
    for (int boss = 1; boss <= 3; ++boss) times.bosses.push_back({.boss = boss, .flag = boss == flagged});
    g.Recv(SwornCmd::kBosses, times);
    g.Advance(1);
    return g.Remind("FriendshipBoss");
  };
  EXPECT_EQ(dot(1), 0);
  EXPECT_EQ(dot(2), 1);

  std::string said;
  g.Stub(Chat::AddSystemMsg, [&](const std::string& text) { said += text; });
  BossField& field = *BossField::OfView("Friendship#Boss");
  // The stub appends, so a notice for the unlisted boss 1 would make the text longer than the
  // single one expected for boss 2.
  for (int boss : {1, 2}) dot(boss), field.Update({.boss = boss});
  EXPECT_EQ(said, field.GetNotice(1, 2, true));
}

TEST_F(Sworn, AnOpenPageListsTheBossesOfANewStage) {
  g.Cond("CondId59", true);
  g.Open("Friendship#Boss");
  // Comes after the page was opened, so selecting the third boss of stage 1 works only if the page
  // rebuilds its list.
  g.Recv(SwornCmd::kBond, SwornCmd::Bond{UInt(5), UInt(0), UInt(0), UShort(0)});
  g.Advance(1);
  Feature::OpenFlushByDef("Friendship#Boss", 0, "select", Value::List({1, 3}));
  g.Advance(1);
  EXPECT_NE(g.N("richCond").GetText().find("2阶"), std::string::npos);
}

TEST_F(Sworn, MissingTicketsLeadToTheGifts) {
  g.Cond("CondId59", true);
  g.Recv(SwornCmd::kBond, SwornCmd::Bond{UInt(5), UInt(0), UInt(0), UShort(0)});
  Feature::OpenFlushByDef("Friendship#Boss", 0, "select", Value::List({1, 2}));
  g.Advance(1);
  g.Press("btnEnter");
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_TRUE(Feature::IsOpenByDef("FriendshipGift"));
  // The dialog about tickets must stop the request, not merely follow it.
  EXPECT_EQ(g.SentCount(SwornCmd::kFight), 0);
}

}  // namespace
