/*
 * Checks the friend lists, letters and requests from three sides. Most tests feed the client
 * hand-made server messages with g.Recv() and look at the page or at what was sent. Others switch
 * to the local server with g.UseRealm() and add a second client, so that both ends of a friendship
 * can be seen. The last one restarts a whole client to see what outlives a lost link. Time stands
 * still unless a test moves it with Advance(), Wait() or Until(), which many of the checks need
 * first.
 */
#include "core/json.h"
#include "core/process.h"
#include "game/chat/api.h"
#include "game/friend/friend_cc.h"
#include "game/login/commands.h"
#include "game/mainui/api.h"
#include "game/setting/api.h"
#include "game/team/team_cc.h"
#include "net/messages/system_9.h"
#include "realm/people.h"
#include "realm/world.h"
#include "tests/boot/played_client.h"
#include "tests/game.h"
#include "tests/second_client.h"
#include "ui/chat/chat_log.h"

namespace {

// The numbers after it depend on the direction. Received, 1 is a request, 2 a single change, 3 the
// whole list, 8 news of somebody listed and 9 letters; sent, 1 adds or deletes and 2 answers a
// request.
constexpr int kSys = ProtocolIDConst::Friend;
// Bits of the mask in messages 3 and 8. A single change (2) carries the index instead: foes are 2
// here but 1 there.
enum { Friends = 1, Foes = 2, Unheard = 4 };

struct FriendTest : testing::Test {
  Game g{{"AvatarManager", "MailCtrl"}};

  // One player in the whole list. The body has no field names, so order and widths have to match
  // FriendCmd::Known exactly; the sworn state is the third field from the end.
  static Body Entry(int kinds, int role_id, const char* name, bool sworn = false) {
    return Body(UChar(kinds), Int(role_id), UChar(1), Str(name), Int(1), Int(100), Int(0), Short(3), Int(0),
                Str(), Int(0), Int(0), UChar(0), UChar(0), UChar(sworn), UInt(0), UChar(0));
  }
  // Delivers a letter the way the chat does, without the network, then lets a second pass so that
  // the open page takes it in.
  void Write(int role_id, const char* name, const char* text) {
    auto msg = std::make_shared<ChatMsg>();
    msg->role_id = role_id;
    msg->name = name;
    msg->content = text;
    FriendApi::AddChatMsg(role_id, msg);
    g.Advance(1);
  }
  // Both numbers count from 1: (2, 1) is the first stranger.
  Node Somebody(int group, int place) { return g.Row(g.Row("phFriends", group), place); }
};

TEST_F(FriendTest, WritesToTheChosenFriendEvenIfAnotherWrites) {
  std::string sent;
  // The comma operator records the letter and then returns true, as if it had been sent.
  g.Stub(Chat::SendPrivateChat, [&](int64_t, const std::string& name, const std::string& text,
                                    CHAT_CONTENT_TYPE) { return sent += name + ":" + text, true; });
  g.Recv(kSys, 3, Int(3), Entry(Friends, 1, "甲"), Entry(Friends, 2, "乙"), Entry(Foes, 3, "丙"));
  g.Open("Mail#Friend");
  g.Click(g.Row("phFriends", 3));  // opens the group, and selects its only entry
  // Rebuilds the tree while 丙 is chosen. The letter must neither change the target nor count as
  // read.
  Write(2, "乙", "在吗");
  EXPECT_EQ(g.Remind("FriendChat"), 1) << "nobody has read it";
  g.N("inputText").SetText("看剑");
  g.Click("btnSend");
  EXPECT_EQ(sent, "丙:看剑");
  Write(3, "丙", "来");
  // 乙 has the unseen letter and so stands first among the friends; unfolding the group selects
  // that entry and reads it.
  g.Click(g.Row("phFriends", 1));
  g.Advance(1);
  EXPECT_EQ(g.Remind("FriendChat"), 0)
      << "who writes to the chosen one reads them, and so does who unfolds the group";
}

TEST_F(FriendTest, AFoldedGroupStaysFoldedWhenAFriendWrites) {
  g.Recv(kSys, 3, Int(2), Entry(Friends, 1, "甲"), Entry(Friends, 2, "乙"));
  g.Open("Mail#Friend");
  EXPECT_TRUE(Somebody(1, 1).As()->isShown());
  // The group was open from the first fill, so this click folds it. The letter then rebuilds the
  // tree, which must keep the open group at 0.
  g.Click(g.Row("phFriends", 1));
  Write(2, "乙", "在吗");
  EXPECT_FALSE(Somebody(1, 1).As()->isShown());
}

TEST_F(FriendTest, LettersOfAPlayerOnTheBlackListDontComeBack) {
  const auto enter = [] { Object::Fire(LoginEventType::RECV_MAIN_ROLE_INFO); };
  g.Advance(1);
  // Plays the part of an earlier run of the client: the key contains the role, and an entry with
  // nothing but its sender still counts as a letter.
  SetCache("UNREAD_LETTERS_" + std::to_string(RoleData::Instance->GetRoleID()), R"([{"from": 7}])");
  enter();  // after a restart
  EXPECT_EQ(FriendCC::Instance->GetMsgCount(7), 1);
  // The black list arrives after the letter was restored, so the second entry has to leave out
  // what the first one let in.
  g.Recv(kSys, 3, Int(1), Entry(Unheard, 7, "路人"));
  enter();  // on another server
  EXPECT_EQ(FriendCC::Instance->GetMsgCount(7), 0);
}

TEST_F(FriendTest, StrangersCanBeAnswered) {
  // The writer is on no list, and the letter alone must put him among the strangers, group 2.
  Write(7, "路人", "请问镇长在哪");
  g.Open("Mail#Friend");
  g.Click(g.Row("phFriends", 2));
  EXPECT_EQ(Somebody(2, 1)["labName"].GetText(), "路人");
  EXPECT_TRUE(g.Visible("inputText"));
}

// The distances above and below the list stay the same when rows are added or removed.
TEST_F(FriendTest, TheWindowIsAsHighAsItsList) {
  const Body one = Entry(Friends, 1, "甲");
  g.Recv(kSys, 3, Int(1), one);
  g.Open("FriendDel");
  const auto gap = [this] {
    // The position is the middle of the list, so half the height less is its lower edge; the
    // distance from there to the button is what must stay.
    return g.N("phList").GetPosition().y - g.N("phList").GetContentSize().height / 2 -
           g.N("btnDo").GetPosition().y;
  };
  const float low = g.N("phList").GetContentSize().height, apart = gap(),
              button = g.N("btnDo").GetPosition().y;
  g.Recv(kSys, 3, Int(3), one, Entry(Friends, 2, "乙"), Entry(Friends, 3, "丙"));
  g.Advance(0.5);
  // Three rows and two gaps are a little more than three times one row; 2.9 leaves room for
  // rounding.
  EXPECT_GT(g.N("phList").GetContentSize().height, 2.9f * low);
  EXPECT_FLOAT_EQ(gap(), apart);
  g.Recv(kSys, 3, Int(1), one);
  g.Advance(0.5);
  EXPECT_FLOAT_EQ(g.N("btnDo").GetPosition().y, button);
}

TEST_F(FriendTest, NoRowMovesWhileThePlayerAnswersRequests) {
  // Same name, different roles: these must stay two entries.
  for (int role_id : {1, 2})
    g.Recv(kSys, 1, UChar(0), Int(role_id), Str("甲"), Int(0), Short(100), UChar(1), UChar(0), Str(),
           Short(0));
  g.Open("FriendApply");
  const float high = g.N("phList").GetContentSize().height;
  // Ignoring removes the entry at once, without waiting for the server, while the window keeps the
  // height of two rows.
  g.Press(g.Row("phList", 1)["btnIgnore"]);
  EXPECT_EQ(FriendCC::Instance->GetApplies().List().size(), 1);
  EXPECT_FLOAT_EQ(g.N("phList").GetContentSize().height, high);
}

TEST_F(FriendTest, LettersOfTheFirstFriendAreReadWhenThePageOpens) {
  // 甲 is the only friend, so the page chooses him on opening, and that reads his letter.
  g.Recv(kSys, 3, Int(2), Entry(Friends, 1, "甲"), Entry(Foes, 2, "乙"));
  Write(1, "甲", "在吗");
  EXPECT_EQ(g.Remind("FriendChat"), 1);
  g.Open("Mail#Friend");
  g.Advance(1);
  EXPECT_EQ(g.Remind("FriendChat"), 0);
}

TEST_F(FriendTest, ABanRemovesTheWholeConversation) {
  auto mine = std::make_shared<ChatMsg>();
  // The player's own line carries his own role but lies in the conversation with role 1. Removing
  // by sender alone would leave it behind.
  mine->role_id = 9;
  mine->isMine = true;
  FriendApi::AddChatMsg(1, mine);
  Write(1, "甲", "在吗");
  Write(2, "乙", "在吗");
  ChatLog::RemoveBanned(1);
  EXPECT_TRUE(FriendCC::Instance->GetChatMsg(1).GetMsgs().empty());
  EXPECT_EQ(FriendCC::Instance->GetChatMsg(2).GetMsgs().size(), 1);
  const std::string role_id = std::to_string(RoleData::Instance->GetRoleID());
  // Taking down the handler writes the unread letters to the cache. Only the one from 乙 is left,
  // as the ban took the other with its conversation.
  FriendCC::Instance->DeleteMe();
  EXPECT_EQ(ReadJson(GetCache("UNREAD_LETTERS_" + role_id)).Count(), 1u) << "they come back after a restart";
}

TEST_F(FriendTest, KeepsTheSwornStateAfterAnUpdate) {
  g.Recv(kSys, 3, Int(1), Entry(Friends | Foes, 1, "甲", true));
  // This message has no field for the sworn state, so the client has to carry it over from the
  // entry it replaces. Level and presence do change: 101 and offline.
  g.Recv(kSys, 8, Int(1), UChar(Friends), Int(1), Str("甲"), Int(1), Int(101), Int(0), Short(3), Int(0),
         Str(), UChar(0), Int(0), Int(0), UChar(0), UChar(0), UInt(0), UChar(0));
  const FriendVo& who = *FriendCC::Instance->Find(FriendType::Friend, "甲");
  EXPECT_EQ(std::tuple(who.level, who.is_online, who.inShip), std::tuple(101, false, true));
  // Removes one kind: 1 for deletion, then index 1 for the foes. The friendship with the same role
  // must remain.
  g.Recv(kSys, 2, UChar(1), UChar(1), Int(1), UChar(1));
  EXPECT_TRUE(FriendApi::IsFriend("甲")) << "only the foe has gone";
}

TEST_F(FriendTest, RefusesRequestsIfTheSettingSaysSo) {
  const Body apply(UChar(0), Int(9), Str("甲"), Int(1), Short(100), UChar(1), UChar(0), Str(), Short(3));
  g.Stub(SettingApi::GetOneSysSetting, true);
  g.Recv(kSys, 1, apply);
  // With the setting on, the client answers no by itself: the second 0 is the refusal, 9 the role
  // that asked.
  EXPECT_EQ(g.Sent(kSys, 2), Body(UChar(0), UChar(0), Int(9)));
  g.Stub(SettingApi::GetOneSysSetting, false);
  // Sent twice on purpose; the last check shows that one answer disposes of both.
  g.Recv(kSys, 1, apply);
  g.Recv(kSys, 1, apply);
  g.Open("FriendApply");
  EXPECT_EQ(g.SentCount(kSys, 2), 1);
  g.Press(g.Row("phList", 1)["btnAgree"]);
  EXPECT_NE(g.Text("phList"), "") << "the server may refuse, because the list is full";
  g.Press(g.Row("phList", 1)["btnIgnore"]);
  // One automatic refusal, one yes and one no. The yes leaves the row standing until the server
  // confirms, so the no can still be pressed.
  EXPECT_EQ(g.SentCount(kSys, 2), 3);
  EXPECT_FALSE(Feature::IsOpenByDef("FriendApply")) << "two requests of one player are one entry";
}

TEST_F(FriendTest, MakesFriendsWithTownsfolkAndOtherPlayers) {
  Player& player = g.UseRealm();
  SecondClient other(player.server, "故人");
  g.Open("FriendAdd");
  // A townsman accepts at once; the other player, asked next, becomes a friend only after his own
  // answer.
  g.N("inputText").SetText("白衣");
  g.Press("btnDo");
  EXPECT_TRUE(FriendApi::IsFriend("白衣"));
  g.N("inputText").SetText("故人");
  g.Press("btnDo");
  EXPECT_FALSE(FriendApi::IsFriend("故人"));
  // Answers yes to the request; the role is that of the player who asked.
  other.Send(kSys, 2, UChar(1), UChar(0), Int(player.role_id));
  g.Advance(1);
  EXPECT_TRUE(FriendApi::IsFriend("故人"));
  EXPECT_EQ(other.Count(kSys, 2), 1);
  // Puts a friend on the black list and takes him off again. Neither step may touch the
  // friendship, which is a separate list.
  for (bool deletes : {false, true}) {
    FriendCC::Instance->SendAddOrDelete(deletes ? FriendOperate::Del : FriendOperate::Add,
                                        FriendType::BlackList, 0, "白衣");
    g.Advance(0.1);
    EXPECT_EQ(FriendApi::IsBlack("白衣"), !deletes);
    EXPECT_TRUE(FriendApi::IsFriend("白衣")) << "a tap beside the mark has ended it";
  }

  g.Open("FriendDel");
  g.Click(g.Row("phList", 1)["grpOpt"]);
  g.Click(g.Row("phList", 2)["grpOpt"]);
  g.Click(g.Row("phList", 3)["grpOpt"]);  // the friend of each new role
  g.Press("btnDo");
  EXPECT_FALSE(FriendApi::IsFriend("白衣") || FriendApi::IsFriend("故人"));
  // Two changes in all: the friendship made and the friendship ended. The second shows that
  // deletion reaches the other side.
  EXPECT_EQ(other.Count(kSys, 2), 2) << "both have lost a friend";
}

TEST_F(FriendTest, LettersToARoleThatIsAwayReachItLater) {
  const auto server = g.UseRealm().server;
  SecondClient reader(server, "故人"), writer(server, "路人");
  CSLoginRoleReq enter;
  enter.role_id = uint32_t(reader.player.role_id);
  // One round: the reader leaves, gets a letter while away and comes back. Clearing `got` before
  // the login makes the count cover this return alone. It counts messages, not the letters in
  // them, and no message is sent if there are none.
  const auto count_letters = [&] {
    reader.player.Leave();
    CSPrivateChat letter;
    letter.name = "故人";
    letter.content = "在吗";
    writer.Send(letter);
    reader.got.clear();
    reader.Send(LoginCmd::kLogIn, "故人", 1);
    reader.Send(enter);
    return reader.Count(FriendCmd::kLetters);
  };
  EXPECT_EQ(count_letters(), 1);
  // Operation 0 adds. The entry is made while the reader is present, so it is in force when the
  // next letters are handed out.
  reader.Send(FriendCmd::kChange, 0, int(FriendType::BlackList), writer.player.role_id, "", 0);
  EXPECT_EQ(count_letters(), 0) << "the writer is on the black list";
}

TEST_F(FriendTest, RemembersWhoHasKilledThePlayer) {
  Player& player = g.UseRealm();
  // The first name belongs to a monster, not to a person, and makes no foe.
  for (const char* killer : {"赤焰狼妖", "白衣"}) WorldEvents::TellDied(player, killer);
  g.Advance(0.5);
  EXPECT_TRUE(FriendCC::Instance->Find(FriendType::Enemy, "白衣"));
  // Any value but 0 means that the player is in a match, where a killer is not entered as a foe.
  player.Get<Spot>().match = 1;
  WorldEvents::TellDied(player, "紫烟");
  g.Advance(0.5);
  EXPECT_FALSE(FriendCC::Instance->Find(FriendType::Enemy, "紫烟")) << "both have come for that";
}

TEST_F(FriendTest, TellsWhyAFriendWasNotAdded) {
  SecondClient other(g.UseRealm().server, "故人");
  auto add = [&](const char* name) { other.Send(kSys, 1, UChar(0), UChar(0), Int(0), Str(name)); };
  // Three reasons for a refusal: nobody has the name, it is the role's own, or he is a friend
  // already.
  for (const char* name : {"无名氏", "故人", "青衫客"}) {
    other.got.clear();
    add(name);
    // The std::string makes this compare the text; two plain pointers would compare addresses.
    if (name == std::string("青衫客")) add(name);  // the first call adds him
    EXPECT_GT(other.Count(ProtocolIDConst::Chat, 2), 0) << name;
  }
}

// A role that may not write yet reads all that has come while it was away.
TEST(FriendLettersTest, AreAllKeptAndCanBeRead) {
  Game g{{"AvatarManager", "ChatCtrl", "MailCtrl"}};
  Fn<void()> press;
  // Keeps the action behind the tip, so that the test can press it below without the main screen.
  g.Stub(Mainui::InvateTip, [&](MAINUI_TIP_TYPE, int, Fn<void()> click) { press = click; });
  g.Cond("CondId93", true);
  g.Role(OBJ_ATTR::CREATURE_LEVEL, 10);
  constexpr int kLetters = 75;
  // The number of letters comes first, then the letters one after another, all from role 7.
  Body letters{Int(kLetters)};
  for (int i = 0; i < kLetters; ++i)
    letters.Add(
        Body(Int(7), Str("路人"), UInt(0), Int(50), Int(0), Int(1), Str("信"), Int(0), UChar(0), UChar(0)));
  g.Recv(kSys, 9, letters);
  FriendCC& cc = *FriendCC::Instance;
  // Both the unread count and the log must hold all 75: neither may cut off older letters.
  EXPECT_EQ(cc.GetMsgCount(7), kLetters);
  EXPECT_EQ(cc.GetChatMsg(7).GetMsgs().size(), size_t(kLetters));
  press();
  g.Advance(1);
  EXPECT_TRUE(Feature::IsOpenByDef("Mail#Friend"));
  EXPECT_EQ(cc.GetMsgCount(7), 0);
}

// The client restarts then, and the server doesn't know which letters were read.
struct LostLink : PlayedClient {};
TEST_F(LostLink, KeepsUnreadLettersAndInvitations) {
  StartOnNet();
  ASSERT_TRUE(IsInScene()) << logged;
  SecondClient other(Server().server, "故人");
  other.Send(ProtocolIDConst::Team, 1, Str(Server().name));
  // Both have to be there: the letter that a new role gets on entering, and the invitation of the
  // second client.
  const auto waits = [] {
    return FriendCC::Instance->GetFriendRemind() && TeamCC::Instance->GetInvites().List().size() == 1;
  };
  ASSERT_TRUE(Until(waits));
  const int64_t writer = People::Find(Server(), "青衫客")->id;
  ComeBack();
  // The server emptied its box when it first sent the letter and writes no second one to a known
  // role, so after the restart it can come only from what the client has kept.
  EXPECT_TRUE(Until(waits));
  EXPECT_EQ(FriendCC::Instance->GetMsgCount(writer), 1);
  EXPECT_EQ(FriendCC::Instance->GetChatMsg(writer).GetMsgs().back()->name, "青衫客");
  FriendCC::Instance->ClearMsgCount(writer);
  ComeBack();
  // Until() can wait for something to appear, not for its absence. The fixed time gives a letter
  // that was wrongly kept the chance to show up.
  Wait(2);
  EXPECT_EQ(FriendCC::Instance->GetMsgCount(writer), 0) << "it has been read";
}

}  // namespace
