/*
 * Tests the chat from both ends: what the client does with lines it receives and texts it sends,
 * and what the local server passes on between players. The client tests feed messages in with
 * g.Recv, let time pass with g.Advance, then look at the channel logs, the notices, the widgets or
 * the messages sent. ChatTest runs with the controllers already built, while ChatRulesTest builds
 * its objects only after the operator's answers are in place. The realm tests use no windows;
 * there, Client objects on one shared Server talk to each other through encoded messages. Random
 * texts from Writer check that marks written by others start nothing on their own.
 */
#include <random>

#include "engine/text/text_input.h"
#include "game/chat/api.h"
#include "game/chat/chat_cc.h"
#include "game/chat/chat_filter.h"
#include "game/cross_server/api.h"
#include "game/friend/api.h"
#include "game/guaji/api.h"
#include "game/guild/api.h"
#include "game/moyu/api.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "game/sky_dungeon/api.h"
#include "game/team/api.h"
#include "game/tip/api.h"
#include "realm/people.h"
#include "realm/world.h"
#include "tests/game.h"
#include "ui/api.h"
#include "ui/chat/chat_data.h"
#include "ui/chat/chat_input.h"
#include "ui/chat/record_comp.h"
#include "ui/rich_text/mark.h"
#include "ui/rich_text/rich_text_util.h"

using enum OBJ_ATTR::Key;
using namespace CHANNEL_TYPE;

namespace {

// A client at level 100 with the chat controllers running. The helpers cover the whole round: Line
// builds an incoming message, Said reads a log, Write types and presses send, and SentText decodes
// what went out.
struct ChatTest : testing::Test {
  Game g{{"ChatCtrl", "ChatComCtrl"}};
  // Members are initialised in the order of their declaration, so g has to stay above cc: it
  // starts the controllers before the instance is fetched.
  ChatCC& cc = *ChatCC::Instance;
  ChatTest() {
    g.Role(CREATURE_LEVEL, 100);
    // The conditions are checked again after the level was set, so that whatever depends on the
    // level sees 100 from the start of each test.
    GameCondMgr::Instance->CheckAllCond();
  }

  // The name follows from the id, so id 7 is always 客7; the test on banned players relies on this.
  // The default of VIP 3 lies above the levels that the filter in HidesMessagesOfBlockedPlayers
  // hides.
  static SCChatMsg Line(int channel, int id, const std::string& content, int vip = 3) {
    SCChatMsg msg;
    msg.channel_type = channel;
    msg.role_id = id;
    msg.name = "客" + std::to_string(id);
    msg.content = content;
    msg.vip = vip;
    return msg;
  }
  // The messages of a channel, the oldest first.
  std::string Said(int channel) {
    std::string said;
    for (const auto& msg : cc.GetChannel(channel)->log.GetMsgs())
      said += (said.empty() ? "" : " ") + msg->content;
    return said;
  }
  // Decodes the message from its bytes, so the tests compare the text that a server would read and
  // not what the input field held.
  std::string SentText() {
    CSChatMsg sent;
    const Body body = g.Sent(ProtocolIDConst::Chat, 1);
    MsgReader in(body.Bytes(), 0);
    sent.Decode(in);
    return sent.content;
  }
  // The pause lets the window take in the new text before the button is pressed.
  void Write(const std::string& text) {
    g.N("inputText").SetText(text);
    g.Advance(0.3);
    g.N("btnSend").Click();
  }
};

// --- channels ---

TEST_F(ChatTest, KeepsTheLastLinesOfEachChannelAndOfAll) {
  // One line more than a log holds: of 61 lines the first is dropped, so 60 remain and the oldest
  // is "2".
  for (int i = 1; i <= 61; ++i) g.Recv(Line(WORLD, 7, std::to_string(i)));
  g.Recv(Line(SPEAKER, 7, "喇叭"));
  // A channel number that the client doesn't know still reaches the log of all channels.
  g.Recv(Line(77, 7, "未知"));
  EXPECT_EQ(cc.GetChannel(WORLD)->log.GetMsgs().size(), 60);
  EXPECT_EQ(cc.GetChannel(WORLD)->log.GetMsgs()[0]->content, "2");
  EXPECT_EQ(cc.GetChannel(ALL)->log.GetMsgs().back()->content, "未知") << "but no horns";
  // Message 9 empties a single channel. The log of all channels has its own list, so its 60 lines
  // stay.
  g.Recv(ProtocolIDConst::Chat, 9, UChar(WORLD));
  EXPECT_EQ(Said(WORLD), "");
  EXPECT_EQ(cc.GetChannel(ALL)->log.GetMsgs().size(), 60) << "it keeps what the channel has lost";
}

TEST_F(ChatTest, PlayersCantSpeakAsTheSystem) {
  // A sender with a role id is a player, so these lines are moved to the world channel. Only the
  // line with role id 0 stays in the system channel.
  for (int channel : {SYSTEM, TIPMSG}) g.Recv(Line(channel, 7, "中奖" + std::to_string(channel)));
  g.Recv(Line(SYSTEM, 0, "开服"));
  EXPECT_EQ(Said(SYSTEM) + Said(TIPMSG) + "|" + Said(WORLD), "开服|中奖9 中奖7");
}

TEST_F(ChatTest, SomeGuildMessagesAreOnlyForTheChat) {
  std::string kept;
  g.Stub(Guild::AddChatMsg, [&](const ChatMsgPtr& msg) { kept += msg->content; });
  // Both kinds appear in the guild channel, but only kind 0 is also handed to the guild.
  for (int kind : {0, 2}) {
    SCChatMsg line = Line(GUILD, 7, std::to_string(kind));
    line.content_type = kind;
    g.Recv(line);
  }
  EXPECT_EQ(std::pair(Said(GUILD), kept), std::pair(std::string("0 2"), std::string("0")));
}

TEST_F(ChatTest, RemovesMessagesOfBannedPlayers) {
  ChatLog elsewhere;  // of another feature
  for (int i = 1; i <= 6; ++i) g.Recv(Line(i % 2 ? WORLD : GUILD, 7 + i / 4, std::to_string(i)));
  for (const auto& msg : cc.GetChannel(ALL)->log.GetMsgs()) elsewhere.Add(msg);
  g.Recv(ProtocolIDConst::Chat, 11, Str("客7"), Int(1));
  EXPECT_EQ(Said(WORLD) + "|" + Said(GUILD) + "|" + Said(ALL), "1 5|4 6|4 5 6");
  // A log outside the chat is affected too, though nobody told it: it holds the same messages and
  // drops from 6 to 5.
  EXPECT_EQ(elsewhere.GetMsgs().size(), 5);
  // Message 10 goes by role id and takes every line of player 8: 5 from the world, 4 and 6 from
  // the guild. The outside log keeps two lines, both from 客7.
  g.Recv(ProtocolIDConst::Chat, 10, UInt(8));
  EXPECT_EQ(Said(WORLD) + "|" + Said(GUILD) + "|" + Said(ALL), "1||");
  EXPECT_EQ(elsewhere.GetMsgs().size(), 2);
}

TEST_F(ChatTest, HidesMessagesOfBlockedPlayers) {
  g.Stub(FriendApi::IsInBlackList, [](int64_t id) { return id == 9; });
  g.Stub(SettingApi::GetOneGuajiSetting,
         [](GUAJI_SETTING_TYPE type) { return type == GUAJI_SETTING_TYPE::IGNORE_VIP2; });
  std::string letters;
  g.Stub(FriendApi::AddChatMsg, [&](int64_t, const ChatMsgPtr& msg) { letters += msg->content; });
  // With the setting on, a world line from VIP 1 is hidden and one from VIP 2 is shown. The
  // player's own line passes even at VIP 0, and so does a guild line from VIP 1. The blacklist
  // hides player 9 although his VIP level is high enough.
  g.Recv(Line(WORLD, 7, "低", 1));
  g.Recv(Line(WORLD, 7, "高", 2));
  g.Recv(Line(WORLD, int(RoleData::Instance->GetRoleID()), "我", 0));
  g.Recv(Line(GUILD, 7, "会", 1));
  g.Recv(Line(WORLD, 9, "黑"));
  // Private letters follow the same limit: the one from VIP 1 never reaches FriendApi, the one
  // from VIP 2 does.
  for (int vip : {1, 2}) {
    SCPrivateChat letter;
    letter.role_id = 7;
    letter.vip = vip;
    letter.content = "信" + std::to_string(vip);
    g.Recv(letter);
  }
  EXPECT_EQ(Said(ALL) + letters, "高 我 会信2");
}

TEST_F(ChatTest, ShowsSystemMessagesWhereTheirBitsSay) {
  using namespace tagTipmsgType;
  auto tell = [&](int bits, const char* text) {
    SCSystemMsg msg;
    msg.tips_type = bits;
    msg.content = text;
    g.Recv(msg);
  };
  // The bits are independent: the first text goes to the log and flies over the screen, the second
  // only flies, so the log holds one text and the notices two.
  tell(ttChatWindow | ttFlyTip, "两处");
  tell(ttFlyTip, "一处");
  EXPECT_EQ(Said(SYSTEM), "两处");
  EXPECT_EQ(g.Notices(), "两处|一处");
  IS_AUDIT_VERSION = true;  // which hides the client's own notices
  // This notice comes from the server, so it has to appear even while the client's own ones are
  // hidden.
  tell(ttFlyTip, "队伍已满");
  EXPECT_NE(g.Notices().find("队伍已满"), std::string::npos);
  // The flag lives outside the fixture, so it is set back by hand.
  IS_AUDIT_VERSION = false;
}

// --- sending ---

TEST_F(ChatTest, WritesOnTheChannelOfTheTab) {
  g.Open("Chat");
  // Blanks at both ends are cut, and braces become parentheses so that typed text can't form a
  // mark. Of the three codes only /07 turns into a face; /33 and /00 stay as text.
  Write(" 来人{ }/07/33/00 ");
  EXPECT_EQ(SentText(), "来人( ){face;07}/33/00");
  EXPECT_EQ(g.Text("inputText"), "");
  EXPECT_EQ(g.Text("btnSend"), "等待(15)");
  // A text that comes too early stays in the field, so the player doesn't have to type it again.
  Write("再来");
  EXPECT_EQ(g.Text("inputText"), "再来") << "it has to wait";
  g.Advance(15.2);
  EXPECT_EQ(g.Text("btnSend"), "发送");
  // This differs from the first text as typed but gives the same result once converted, so it
  // counts as a repetition.
  Write("来人( )/07/33/00");
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Chat, 1), 1);
  EXPECT_EQ(g.Notices(), "请不要重复发送相同的内容");
  EXPECT_EQ(g.Text("inputText"), "") << "also after a refusal";
}

TEST_F(ChatTest, SendsNothingThatTheOperatorRefuses) {
  SETTINGS = {{"chat_monitor_url", "http://monitor"}};
  g.http.pages["http://monitor/game/checkmsg"] = "1";
  // The call returns true because the operator is asked first and answers later. A refusal
  // therefore shows only in what is sent: nothing goes out, yet the player sees the line in the
  // own log.
  EXPECT_TRUE(Chat::SendChatMsg(WORLD, "坏话", {}));
  g.Advance(0.1);
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Chat, 1), 0);
  EXPECT_EQ(Said(WORLD), "坏话") << "only the player sees it";
  g.http.pages["http://monitor/game/checkmsg"] = "0";
  EXPECT_TRUE(Chat::SendChatMsg(WORLD, "a&b", {}));
  g.Advance(0.1);
  EXPECT_EQ(SentText(), "a&b");
  // The text is encoded for the address; a bare & would end the content parameter after "a".
  EXPECT_TRUE(g.http.asked.back().url.ends_with("&content=a%26b"));
  g.http.pages.clear();
  // Without an answer nothing is sent. The second try brings the same notice again and not the one
  // about repetition, so an unsent text doesn't count as said.
  for (int i = 0; i < 2; ++i) {
    EXPECT_TRUE(Chat::SendChatMsg(WORLD, "没有回答", {}));
    g.Advance(0.1);
  }
  EXPECT_EQ(g.Notices(), L("Login.NoAnswer") + "|" + L("Login.NoAnswer"));
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Chat, 1), 1);
  g.Faults();
}

// The filter and the controller are built in Begin and not by Game, since the operator's answers
// have to be there first. Being declared after g, they are also destroyed before it.
struct ChatRulesTest : testing::Test {
  Game g;
  Own<ChatFilter> filter;
  Own<ChatCC> cc;
  void Begin(const std::string& rules) {
    SETTINGS = {{"chat_rules_url", "http://rules"}};
    g.http.pages["http://rules/api/chat_limit.php"] = R"({"ret":0,"data":)" + rules + "}";
    g.http.pages["http://rules/api/keyword.php"] = R"({"ret":0,"data":[["ab"],["abcdefg"]]})";
    g.Role(CREATURE_LEVEL, 40);
    GameCondMgr::Instance->CheckAllCond();
    filter = New<ChatFilter>();
    cc = New<ChatCC>();
    // Gives the requests for the rules and the words time to be answered; a test that went on at
    // once would meet the chat without them.
    g.Advance(0.1);
  }
};

TEST_F(ChatRulesTest, AppliesTheRulesOfTheOperator) {
  Begin(R"({"new_server":{"level":"50","vip":2},"block_word":"1","continuous":"1","private_chat":"1"})");
  g.Stub(FriendApi::IsFriend, [](const std::string& name) { return name == "友"; });
  // Returns the notice of a refused text, or an empty string if it was sent. The notices are read
  // before the pause, so that they belong to this attempt, and the pause keeps attempts six
  // seconds apart.
  auto refusal = [&](const std::string& text, const std::string& to = "") {
    const bool sent = to.empty() ? Chat::SendChatMsg(WORLD, text, {})
                                 : Chat::SendPrivateChat(5, to, text, CHAT_CONTENT_TYPE::TEXT);
    const std::string notices = g.Notices();
    g.Advance(6);
    return sent ? "" : notices;
  };
  // At level 40 and without VIP 2 both limits are missed, and the level is the one named. At level
  // 60 only the VIP limit is left.
  EXPECT_EQ(refusal("好"), "达到50级才能发言");
  g.Role(CREATURE_LEVEL, 60);
  EXPECT_EQ(refusal("好好"), "达到VIP2才能发言");
  g.Role(ACTOR_VIP_GRADE, 2);
  EXPECT_EQ(refusal("a b"), "内容含有不能使用的文字");
  EXPECT_EQ(refusal("可以"), "");
  // The comparison with the last text spans world and private chat: 可以 was just said to the world,
  // so a friend can't get it either.
  EXPECT_EQ(refusal("可以", "友"), "请不要重复发送相同的内容");
  EXPECT_EQ(refusal("在吗", "客"), "只能与好友私聊");
  EXPECT_EQ(refusal("在吗", "友"), "");
}

TEST_F(ChatRulesTest, HidesBadWordsWithGapsToo) {
  Begin("{}");
  // Each character of a match becomes one star, gaps included: "a _b" gives four. Blanks, _ and *
  // count as gaps, but - doesn't. The longest word wins, so "abcdefgh" loses seven characters and
  // not just "ab". Marks stay whole, as stars inside them would break their fields. The last text
  // loses its emoji but keeps the rare Chinese character, which takes four bytes as well.
  const std::pair<const char*, const char*> texts[] = {
      {"x ab y", "x ***y"},  // including the blank behind it
      {"a _b", "****"},
      {"a-b", "a-b"},
      {"ab a*b", "******"},
      {"abcdefgh", "*******h"},
      {"{i;ff8a00;ab;205;}外 挂", "{i;ff8a00;ab;205;}***"},
      {"\xF0\x9F\x98\x80好\xF0\xA0\x80\x80", "好\xF0\xA0\x80\x80"}};
  for (auto [text, shown] : texts) EXPECT_EQ(filter->Filter(text), shown);
  const std::string braces(1'000'000, '{');  // searching an end for each of them would take an hour
  EXPECT_EQ(filter->Filter(braces), braces);
  // With false, gaps don't save a word. With true, only an unbroken word counts, and the
  // operator's "ab" isn't looked at; 外挂 is found although the operator's list doesn't have it.
  EXPECT_TRUE(filter->IsIllegal("外挂王", true) && filter->IsIllegal("外_挂", false));
  EXPECT_FALSE(filter->IsIllegal("外_挂", true) || filter->IsIllegal("ab", true));
}

// --- the input ---

TEST_F(ChatTest, PutsFacesItemsAndPlacesIntoTheText) {
  g.Stub(SceneApi::GetSceneName, "落霞镇");
  g.Stub(SceneApi::GetSceneId, 1);
  g.Stub(SceneApi::GetMainRolePlace, SceneApi::Place{12, 34});
  g.Open("Chat");
  g.Click("btnMore");
  g.Advance(0.5);
  g.Click(g.Row("phPhrases", 1));
  g.Advance(0.5);
  ChatInput& input = *ChatInput::GetLast();
  const std::string phrase = L("Chat.ChatDefaultStr.1");
  EXPECT_EQ(input.GetText(), phrase);
  EXPECT_FALSE(Feature::IsOpenByDef("ChatPanel"));
  input.AddFace(3);
  input.AddItem(205);
  // The same item twice gives the same name twice in the field, and both have to become marks
  // again when the text is sent.
  input.AddItem(205);
  input.AddLocation();
  const std::string item = "[" + ItemData::GetItemName(205) + "]";
  EXPECT_EQ(input.GetText(), phrase + "/03" + item + " " + item + "落霞镇(12,34)");
  input.SendTextMsg();
  const std::string mark = RichTextUtil::CreateItemStr(205);
  // The field shows readable names, while the message carries marks. The place gets its scene id,
  // 1, as the last part, which the field doesn't show.
  EXPECT_EQ(SentText(), phrase + "{face;03}" + mark + " " + mark + "{point;落霞镇;12;34;1}");

  // Each face takes three bytes, such as "/07", so ten of them make 30; the eleventh is ignored.
  for (int i = 0; i < 11; ++i) input.AddFace(i + 1);
  EXPECT_EQ(input.GetText().size(), 30) << "ten are enough";
  // The limit is counted from the text as it is now. A counter of added faces would still stand at
  // ten here and refuse the next one.
  input.SetText("/01");
  input.AddFace(2);
  EXPECT_EQ(input.GetText(), "/01/02") << "deleted ones don't count";
}

// The press on the button ends the typing, which cuts the text.
TEST_F(ChatTest, ATextThatWasCutIsOnlySentByASecondPress) {
  g.Open("Chat");
  g.Click("inputText");
  // 101 letters are one more than the field allows. The first press only cuts the text and says
  // so, which lets the player read what is left before it goes out.
  Engine::Get<TextInput>().Commit(std::string(101, 'a'));
  g.Click("btnSend");
  EXPECT_EQ(g.Notices(), L("Chat.ContentToLong"));
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Chat, 1), 0);
  g.Advance(2);
  g.Click("btnSend");
  EXPECT_EQ(SentText(), std::string(100, 'a'));
}

TEST_F(ChatTest, OpensToShowAnItemWhereThereIsNoInput) {
  cc.lastChatIndex = 6;  // of the system
  g.Open("Chat");
  g.Advance(0.3);
  // The tab that opens with the window has no input, so the item can only land in a field if the
  // chat changes to another tab.
  Chat::AddItem(205);
  g.Advance(1);
  EXPECT_TRUE(g.Visible("grpInput"));
  EXPECT_EQ(g.Text("inputText"), "[" + ItemData::GetItemName(205) + "]");
}

TEST_F(ChatTest, SaysWhyATabHasNoInput) {
  g.Open("Chat");
  // Opens the window on a tab and returns the reason shown in place of the input, or an empty
  // string if there is an input. The voice button has to come and go with the input on every tab.
  auto choose = [&](int tab) {
    cc.lastChatIndex = tab;
    g.Open("Chat");
    g.Advance(0.3);
    EXPECT_EQ(g.Visible("btnVoice"), g.Visible("grpInput"));
    return g.Visible("grpInput") ? "" : g.Text("labTip");
  };
  EXPECT_EQ(choose(3), "加入行会后才能在此发言");
  EXPECT_EQ(choose(4), "加入队伍后才能在此发言");
  EXPECT_EQ(choose(6), "此频道不能发言");
  g.Role(ACTOR_GUILD_ID, 5);
  EXPECT_EQ(choose(3), "");
}

TEST_F(ChatTest, KeepsItsScrollPositionWhileThePlayerReads) {
  for (int i = 0; i < 50; ++i) g.Recv(Line(WORLD, 7, "第" + std::to_string(i) + "句"));
  g.Open("Chat");
  g.Advance(0.5);
  auto* list = g.N("phList").As<XListView>();
  auto says = [&](const char* text) { g.Recv(Line(WORLD, 7, text)), g.Advance(0.5); };
  says("新");
  // Position 0 is the end of the list, where the newest line stands. A list that is there follows
  // new lines.
  EXPECT_NEAR(list->getInnerPosition().y, 0, 1);
  EXPECT_TRUE(g.Text("phList").ends_with("新"));
  list->scrollToY(-200, 0);
  // Marks the list as moved by the player, which together with the position away from the end
  // keeps it from following.
  list->setLeftToPlayer(true);
  says("更新");
  EXPECT_LT(list->getInnerPosition().y, -150);
}

// --- voice ---

TEST_F(ChatTest, AcceptsOnlyFileNamesOfRecordings) {
  using namespace ChatRecord;
  // The duration is the last of the three numbers.
  EXPECT_EQ(GetDuration("sound_1766500000_1048577_35.amr"), 35);
  EXPECT_TRUE(GetCacheSoundPath("sound_1_2_3.amr").ends_with("cache/sound/sound_1_2_3.amr"));
  // Each name breaks the pattern in one place: no ending, something before or after it, an empty
  // number, a fourth number, a letter. The answer is an empty path, so no part of such a name gets
  // into a path.
  for (const char* file : {"", "sound_1_2_3", "../sound_1_2_3.amr", "sound_1_2_3.amr/../../x.amr",
                           "sound_1__3.amr", "sound_1_2_3_4.amr", "sound_1_2_a.amr", "/etc/passwd"})
    EXPECT_EQ(GetCacheSoundPath(file), "") << file;
}

// --- texts of other players ---

// Writes random texts with valid, incomplete and broken marks.
struct Writer {
  // The fixed seed gives the same sequence in every run, so a failure can be repeated.
  std::mt19937 random{11};
  // Brackets and semicolons are listed twice to come up more often. The numbers include a negative
  // one and one too large for 32 bits.
  std::vector<std::string> words{"{",       "}",
                                 ";",       ";",
                                 "{",       "}",
                                 "?",       "1",
                                 "2",       "99999999999",
                                 "-1",      "ff8a00",
                                 "好",      "Role",
                                 "Chat",    "Boss#VIPBoss",
                                 "../../x", "res/xui/common1/ty_zl.png",
                                 "\n",      " "};
  Writer() {
    // Adds the opening of every mark that the parser knows, also twice, so a new entry in its list
    // is tested without a change here.
    for (const auto& [name, kind] : RichTextUtil::parse_func_list)
      for (int i = 0; i < 2; ++i) words.push_back("{" + name + ";");
  }
  std::string Write() {
    std::string text;
    // Takes 1 to 14 words. The bracket at the end closes a mark that is still open; without it
    // many texts would hold no complete mark.
    for (size_t i = 1 + random() % 14; i > 0; --i)
      text += words[random() % words.size()] + (random() % 2 ? ";" : "");
    return text + "}";
  }
};

// Presses every touchable widget below a node in its middle, children first. Start and location
// are the same point, so the touch is a tap and not a drag.
void TapAll(XNode& node) {
  // A copy that holds references, because a handler may change the children while the loop runs.
  const std::vector<Ref<XNode>> children = node.getChildren();
  for (const auto& child : children) TapAll(*child);
  auto* widget = dynamic_cast<XWidget*>(&node);
  if (!widget || !widget->isTouchEnabled()) return;
  const Size size = node.getContentSize();
  Touch touch;
  touch.location = touch.start = node.convertToWorldSpace({size.width / 2, size.height / 2});
  widget->OnTouch(touch, XuiTouchEventType::Began);
  widget->OnTouch(touch, XuiTouchEventType::Ended);
}

TEST_F(ChatTest, MarksOfOthersDoNothingWithoutAQuestion) {
  std::set<std::string> acts;  // actions without a question
  // Replaces a port by one that only notes its name, whatever its arguments are. R() also works
  // for ports that return void.
  auto forbid = [&]<class R, class... A>(Port<R(A...)>& port) {
    g.Stub(port, [&](A...) -> R {
      acts.insert(port.GetName());
      return R();
    });
  };
  forbid(Guaji::MoveToPos), forbid(Guaji::MoveToSceneNPC), forbid(Guaji::MoveToSceneMonster);
  forbid(Guaji::FlyByIndex), forbid(Guaji::FlyBySceneId), forbid(Guaji::FlyByRobEscort);
  forbid(CrossServer::SendEnter), forbid(SkyDungeon::GoHelp), forbid(MoYu::SendHelpOther);
  forbid(Guild::SendExploreAssist), forbid(Guild::HandleRemind), forbid(TipApi::OpenQuickBuyItem);
  int questions = 0, links = 0;
  // The question is counted but its callback is never called, so an action behind a question
  // doesn't run and can't end up in acts.
  g.Stub(AlertApi::ShowCommon, [&](const std::string&, Fn<void()>) { ++questions; });
  g.Stub(UiInstanceMgrApi::OpenCustomMenu3, [&](const Value&, const Value&, float, float) { ++links; });
  g.Stub(TipApi::OpenItem, [&](const auto&...) { ++links; });

  Writer writer;
  Ref<XRichText> rich = XUI::CreateRichText(0, 0, 600, 100);
  RenderUnit::Instance->AddUi(rich);
  const size_t sent = g.net.sent.size();
  for (int i = 0; i < 1500; ++i) {
    SCChatMsg msg = Line(WORLD, 7, writer.Write());
    // Names are written by players as well, so they get random marks like the content.
    msg.name = writer.Write();
    msg.guildName = writer.Write();
    g.Recv(msg);
    const int before = questions + links;
    RichTextUtil::ParseRichText(*rich, GetChatLine(*cc.GetChannel(WORLD)->log.GetMsgs().back()));
    rich->layoutNow();
    // Reading and laying out the text must not open anything; only the taps below may.
    ASSERT_EQ(questions + links, before) << "nobody has touched " << msg.content;
    TapAll(*rich);
  }
  EXPECT_EQ(acts, std::set<std::string>());
  EXPECT_EQ(g.net.sent.size(), sent);
  // Makes sure that the test reached working marks. If every text were broken or no tap hit, the
  // checks above would pass without proving anything.
  EXPECT_GT(questions, 10);
  EXPECT_GT(links, 10);
  g.Faults();  // broken marks are logged
}

// Letters that arrived while the player was offline come in another message.
TEST(ChatLetters, AreCleanedLikeOtherTexts) {
  Game g{{"AvatarManager", "ChatCtrl", "MailCtrl"}};
  // 看 stands only inside the mark, so finding it in the list would mean that the mark got through.
  g.Recv(ProtocolIDConst::Friend, 9, Int(1), Int(7), Str("甲"), ServerTime(int64_t(GetServerTime())), Int(90),
         Int(0), Int(1), Str("来{moveto;3;看}"), Int(0), UChar(0), UChar(0));
  g.Open("Mail#Friend");
  g.Click(g.Row("phFriends", 2));
  EXPECT_EQ(g.Text("phChatList").find("看"), std::string::npos) << g.Text("phChatList");
}

// --- the local server ---

struct Client {
  std::string heard;
  Player player;
  // The callback holds this, so a Client has to stay where it was built. Person and player are
  // linked in both directions before the first message.
  Client(const std::shared_ptr<Server>& server, const std::string& name)
      : player([this](int type, const Body& body) { Hear(type, body); }, server) {
    Person& who = People::Add(player, 1, name);
    who.player = &player;
    player.role_id = who.id;
    player.name = name;
  }
  ~Client() { player.role_id = 0; }
  // Collects only chat lines, "name:text " for channels and "name>text " for letters; other
  // messages are skipped.
  void Hear(int type, const Body& body) {
    MsgReader in(body.Bytes(), type);
    SCChatMsg line;
    SCPrivateChat letter;
    if (type == line.msg_type)
      line.Decode(in), heard += std::string(line.name) + ":" + std::string(line.content) + " ";
    if (type == letter.msg_type)
      letter.Decode(in), heard += std::string(letter.name) + ">" + std::string(letter.content) + " ";
  }
  // The request is encoded and handed to the player's Recv, so it takes the way of a message from
  // a real client.
  void Say(int channel, const std::string& text) {
    CSChatMsg request;
    request.channel_type = channel;
    request.content = text;
    player.Recv(request.msg_type, request.Encode().Bytes());
  }
  void Whisper(const std::string& to, const std::string& text) {
    CSPrivateChat request;
    request.name = to;
    request.content = text;
    player.Recv(request.msg_type, request.Encode().Bytes());
  }
};

TEST(ChatRealm, SendsMessagesToThePlayersOfTheChannel) {
  Game g;
  auto server = std::make_shared<Server>();
  Client a(server, "甲"), b(server, "乙"), c(server, "丙");
  // c shares the team with a but not the scene, and b the scene but not the team. So b hears 近 and
  // c hears 队, while both hear 世.
  c.player.Get<Spot>().scene_id = 2;
  a.player.attrs[ACTOR_TEAM_ID] = c.player.attrs[ACTOR_TEAM_ID] = 5;
  a.Say(WORLD, "世");
  a.Say(NEAR, "近");
  a.Say(TEAM, "队");
  a.Whisper("乙", "密");
  EXPECT_EQ(b.heard, "甲:世 甲:近 甲>密 ");
  EXPECT_EQ(c.heard, "甲:世 甲:队 ");
  a.heard.clear();
  // No Client has this name, so the answer has to come from the local server itself. It gets 80
  // steps of 0.05, four seconds, to arrive.
  a.Whisper("青衫客", "在吗");
  for (int i = 0; i < 80; ++i) a.player.Update(0.05);
  EXPECT_NE(a.heard.find("青衫客>"), std::string::npos) << a.heard;
}

TEST(ChatRealm, AllPlayersHearEachLineOfTheTownsfolkOnce) {
  Game g;
  auto server = std::make_shared<Server>();
  Client a(server, "甲"), b(server, "乙");
  std::set<std::string> said;
  const size_t count = Cfg("RealmTalk")["phrases"].Count();
  for (size_t minute = 1; minute <= count; ++minute) {
    a.heard.clear(), b.heard.clear();
    for (int second = 0; second <= 60; ++second) a.player.Update(1), b.player.Update(1);
    // Cuts off the speaker, so that the set compares phrases alone. It has to grow by one each
    // minute; a phrase said twice would leave it behind.
    said.insert(a.heard.substr(a.heard.find(':') + 1));
    ASSERT_EQ(said.size(), minute) << a.heard;
    ASSERT_EQ(a.heard, b.heard);
  }
}

}  // namespace
