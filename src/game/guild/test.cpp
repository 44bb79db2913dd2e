/*
 * Exercises guilds from founding to dissolution with two roles on one local server: the player
 * acts mainly through the client's window, while the other role sends raw commands. Such a command
 * changes the server at once, but the window catches up only as g.Advance lets time pass, so
 * checks on the client follow an Advance. FoundTogether is the shared start of several tests and
 * leaves the other role as leader. GuildJourney plays the same feature over real sockets and
 * therefore waits for conditions instead of stepping the time.
 */
#include "game/bag/bag_data.h"
#include "game/chat/api.h"
#include "game/city/siege/siege.h"
#include "game/guild/api.h"
#include "game/guild/commands.h"
#include "game/guild/guild_msg.h"
#include "game/mainui/api.h"
#include "net/messages/system_9.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/guild_names.h"
#include "realm/people.h"
#include "realm/world.h"
#include "tests/boot/played_client.h"
#include "tests/game.h"
#include "tests/second_client.h"
#include "ui/widget/ui_instance_mgr.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kPotion = 268;
constexpr int kElder = int(SOCIAL_MASK_DEF::GUILD_ELDERS), kLeader = int(SOCIAL_MASK_DEF::GUILD_LEADER);

// The order of the members matters: UseRealm has to yield the player before the second client can
// be put on player.server.
struct GuildTest : testing::Test {
  Game g{{"AvatarManager", "BagCtrl", "MailCtrl", "TipCtrl", "ChatCtrl", "ShopCtrl", "GuildCtrl"}};
  Player& player = g.UseRealm();
  SecondClient other{player.server, "故人"};

  GuildTest() { g.Advance(0.5); }
  // Leaves the player as a common member under the other role. The new guild is expected in row 2
  // of the list, so another guild listed before it would break every test that starts here.
  void FoundTogether() {
    other.Send(GuildCmd::kFound, "观潮楼");
    g.Open("Guild#Join");
    g.Press(g.Row("phList", 2)["btnDo"]);
    other.Send(GuildCmd::kAnswer, player.role_id, true);
    g.Advance(0.5);
  }
  int Position() { return People::Me(player).GetPosition(); }
  // Opens the menu of that row and picks the entry at once, with no time passing in between.
  void Choose(int row, const char* entry) {
    g.Press(g.Row("phList", row));
    Choose(entry);
  }
  // Searches the whole interface depth first for a visible button with exactly this text, and ends
  // with an empty Node if there is none.
  void Choose(const char* entry) {  // from the menu beside a member
    Node menu = RenderUnit::Instance->GetUiNode();
    // A std::function, because the lambda calls itself by name and could not do so if declared
    // with auto.
    std::function<Node(XNode&)> find = [&](XNode& among) -> Node {
      for (auto& child : among.getChildren()) {
        // Skips the children of a hidden node as well, so an entry left in a closed menu is not
        // taken for the open one.
        if (!child->isVisible()) continue;
        if (auto* button = dynamic_cast<XButton*>(child.get()); button && Node(button).GetText() == entry)
          return button;
        if (Node found = find(*child)) return found;
      }
      return {};
    };
    g.Press(find(*menu.As()));
  }
};

TEST_F(GuildTest, AnApplicationWaitsForTheLeader) {
  other.Send(GuildCmd::kFound, "观潮楼");
  g.Open("Guild");
  const Node guild = g.Row("phList", 2);
  // The row shows name, leader, members against GuildLimits::kMembers and the button; 1/50 is the
  // founder alone.
  EXPECT_EQ(Game::Text(guild), "观潮楼|故人|1/50|申请");
  g.Press(guild["btnDo"]);
  EXPECT_EQ(g.Text(g.Row("phList", 2)["btnDo"]), "已申请");
  // Applying changes only the button. Membership begins with the leader's answer below.
  EXPECT_FALSE(Guild::HaveGuild());
  other.Send(GuildCmd::kAnswer, player.role_id, true);
  g.Advance(0.5);
  g.Advance(1);
  EXPECT_TRUE(Guild::HaveGuild());
  EXPECT_TRUE(Guild::IsMember(other.player.role_id));
  EXPECT_EQ(g.Text("labCount"), "成员 2/50") << "the window follows";
}

TEST_F(GuildTest, QuestionsCloseOnceTheRoleHasJoinedOrWasExpelled) {
  other.Send(GuildCmd::kFound, "观潮楼");
  g.Open("Guild#Join");
  g.Press(g.Row("phList", 2)["btnDo"]);
  g.N("editName").SetText("听雨轩");
  g.Press("btnFound");
  // The question about founding is still open when the acceptance arrives, and by then its answer
  // would come from a role that has a guild.
  ASSERT_TRUE(g.HasDialog());
  other.Send(GuildCmd::kAnswer, player.role_id, true);
  g.Advance(1);
  EXPECT_FALSE(g.HasDialog());
  g.Press("btnQuit");
  ASSERT_TRUE(g.HasDialog());
  // Position 0 puts a member out of the guild, here while the question about quitting is open.
  other.Send(GuildCmd::kSetPosition, player.role_id, 0);
  g.Advance(1);
  EXPECT_FALSE(g.HasDialog());
}

TEST_F(GuildTest, TheMenuBesideAMemberClosesWithThePage) {
  FoundTogether();
  g.Open("Guild#Total#Members");
  g.Press(g.Row("phList", 1));
  // Kept as a reference over the expulsion, so that the same menu is asked before and after.
  const PersonMenu& menu = UiInstanceMgr::Instance->GetPersonMenu(PersonMenu::Six);
  g.Advance(0.5);
  EXPECT_TRUE(menu.IsOpen());
  other.Send(GuildCmd::kSetPosition, player.role_id, 0);
  g.Advance(1);
  EXPECT_FALSE(menu.IsOpen());
}

TEST_F(GuildTest, KnowsMembersWithHighIds) {
  SCGuildMembers all;
  // The id is above 2147483647, the largest signed 32-bit value. Cut to such an int it would
  // become -1294967296 and the lookup would miss.
  all.members.emplace_back().role_id = 3000000000;
  g.Recv(all);
  EXPECT_TRUE(Guild::IsMember(3000000000));
}

TEST_F(GuildTest, ALeaderAppointsHandsOverAndExpels) {
  g.Open("Guild");
  g.N("editName").SetText("听雨阁");
  g.Press("btnFound");
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_EQ(g.Notices(), "已有同名的行会");
  g.Advance(3);  // the button waits for an answer
  g.N("editName").SetText("观潮楼");
  g.Press("btnFound");
  g.Dialog().Ok();
  g.Advance(0.5);
  ASSERT_EQ(Position(), kLeader);

  g.Open("Guild#Total#Apply");
  g.Press(g.Row("phList", 1)["btnYes"]);  // one of the townsfolk
  // The id exists only once the founding has been answered, so it is read here and not at the
  // start.
  const int64_t guild = int64_t(player.attrs[ACTOR_GUILD_ID]);
  other.Send(GuildCmd::kApply, guild);
  g.Advance(0.5);
  g.Press("btnAllYes");
  // The player, the townsman accepted by his own button and the friend accepted by btnAllYes make
  // three.
  EXPECT_EQ(People::InGuild(player, guild).size(), 3u);

  g.Open("Guild#Total#Members");
  const Person& friend_ = People::Me(other.player);
  // Row 1 is the leader. The two newcomers rank alike and may stand in either order, so the friend
  // is looked up by name.
  const int row = Game::Text(g.Row("phList", 2)).starts_with("故人") ? 2 : 3;
  Choose(row, "任命长老");
  EXPECT_EQ(friend_.GetPosition(), kElder);
  EXPECT_EQ(g.Text(g.Row("phList", 2)["labPosition"]), "长老") << "sorted by rank";
  // The new elder now holds row 2, which leaves the townsman in row 3 whatever the order was
  // before.
  Choose(3, "逐出行会");
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_EQ(People::InGuild(player, guild).size(), 2u);
  Choose(2, "移交会长");
  EXPECT_EQ(Position(), kLeader) << "one press must not give the guild away";
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_EQ(friend_.GetPosition(), kLeader);
  // Handing over swaps the roles: the former leader drops to the common rank and stays a member.
  EXPECT_EQ(Position(), int(SOCIAL_MASK_DEF::GUILD_COMMON));
}

// Its members would share the points that townsfolk gain for it.
TEST_F(GuildTest, AMadeUpGuildCannotBeFounded) {
  // The names are sent as bare commands, past the window, so the refusal has to come from the
  // server itself.
  for (const std::string& name : GuildNames::Rivals()) {
    other.Send(GuildCmd::kFound, name);
    EXPECT_EQ(People::Me(other.player).guild, "") << name;
  }
}

TEST_F(GuildTest, ADissolvedGuildLosesTheCity) {
  // A reference into the server's state, so the last check sees what the dissolution did to it.
  std::string& owner = player.server->Get<CityOwner>().guild;
  owner = "观潮楼";
  other.Send(GuildCmd::kFound, owner);
  // The founder is the only member, so his leaving dissolves the guild.
  other.Send(GuildCmd::kSetPosition, other.player.role_id, 0);
  EXPECT_EQ(owner, "");
}

TEST_F(GuildTest, TheFasterMemberGetsAnItemFromTheStore) {
  FoundTogether();
  Give(player, {{"id", kPotion}, {"count", 3}});
  g.Advance(0.5);
  // Counts both bags together, since it does not matter who wins an item, only that none is
  // doubled or lost.
  auto all = [&] { return Count(player, {{"id", kPotion}}) + Count(other.player, {{"id", kPotion}}); };
  const int64_t had = all();
  const ItemPtr potions = BagData::Instance->GetItem(kPotion);
  const Series item = potions->series;
  // Sends each command four times, twice from each role in turn, before any time passes. Only one
  // of the four may take effect.
  auto both = [&](const FromClient<Series>& command) {
    for (int again = 0; again < 2; ++again) {
      other.Send(command, item);
      Ask(player, command, item);
    }
    g.Advance(0.5);
  };
  both(GuildCmd::kPutIn);
  // With a stack of 3 the total must fall by 3: a repeated request must not take a second stack.
  EXPECT_EQ(all(), had - potions->num);
  both(GuildCmd::kDestroy);  // only the leader can, and he sends first
  both(GuildCmd::kTakeOut);
  // The stack was destroyed before anyone asked to take it out. Had it survived, the total would
  // be back at the old count.
  EXPECT_EQ(all(), had - potions->num);
}

TEST_F(GuildTest, AnItemStaysInTheStoreIfTheBagIsFull) {
  FoundTogether();
  g.Open("Guild#Store");
  // This is the server's own item, so setting is_bind on it changes what the server checks.
  ItemPtr potions = player.Get<Bag>().items[0];
  const int id = potions->item_id;
  const int64_t had = g.Count(id);
  potions->is_bind = 1;
  auto send = [&](const FromClient<Series>& command) {
    Ask(player, command, potions->series);
    g.Advance(0.5);
  };
  send(GuildCmd::kPutIn);
  EXPECT_TRUE(g.Notices().ends_with("绑定的物品不能放入行会仓库"));
  potions->is_bind = 0;
  send(GuildCmd::kPutIn);
  EXPECT_EQ(g.Item(g.Row("phStoreGrid", 1)), id);
  // With 0 cells nothing fits into the bag; exchange keeps the old number for restoring it later.
  const int cells = std::exchange(player.Get<Bag>().cells, 0);
  send(GuildCmd::kTakeOut);
  // A failed withdrawal must leave the item in the store, or it would be lost to both sides.
  EXPECT_EQ(g.Item(g.Row("phStoreGrid", 1)), id);

  // The last member takes the item along.
  player.Get<Bag>().cells = cells;
  other.Send(GuildCmd::kSetPosition, other.player.role_id, 0);
  // The leader has left and the player is the one member remaining, so the lead falls to him.
  EXPECT_EQ(Position(), kLeader);
  auto leave = [&] {
    g.Open("Guild#Total#Members");
    g.Press("btnQuit");
    g.Dialog().Ok();
    g.Advance(0.5);
  };
  leave();
  // The store still holds the item, so the last member's wish to leave is refused until he has
  // taken it out.
  EXPECT_TRUE(Guild::HaveGuild());
  send(GuildCmd::kTakeOut);
  EXPECT_EQ(g.Count(id), had);
  leave();
  g.Advance(1);
  EXPECT_FALSE(Guild::HaveGuild());
  EXPECT_TRUE(g.Visible("btnFound"));
}

TEST_F(GuildTest, ALeaderWhoStaysAwayIsImpeached) {
  FoundTogether();
  other.player.Leave();
  player.SetAttr(ACTOR_DIAMOND, 0), player.SetAttr(ACTOR_BIND_DIAMOND, 0);
  g.Open("Guild#Total#Members");
  auto impeach = [&] {
    Choose("弹劾会长");  // the menu stays open if that fails
    return g.Notices();
  };
  g.Press(g.Row("phList", 1));
  // At this point both the absence and the diamonds fall short, and the notice shows that the
  // absence is checked first.
  EXPECT_TRUE(impeach().ends_with("会长离线3天后才能弹劾"));
  // Three days are 259200 seconds. The server's calendar moves first, then the client's clock is
  // set to it, so that both sides agree on the absence.
  player.Get<ServerCalendar>().ahead += 3 * 86400;
  g.Time(player.Get<ServerCalendar>().Now());
  EXPECT_TRUE(impeach().ends_with("弹劾会长需要500钻石"));
  player.SetAttr(ACTOR_DIAMOND, 600);
  impeach();
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 600) << "it asks first";
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_EQ(Position(), kLeader);
  // The price of 500 is taken from 600 only after the question is confirmed.
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 100);
}

TEST_F(GuildTest, TheTownsfolkAcceptEveryRoleAndAnswerInTheChat) {
  // Guild 1 belongs to the townsfolk and lets both roles in without a leader's answer.
  for (Player* who : {&player, &other.player}) Ask(*who, GuildCmd::kApply, 1);
  CSChatMsg line;
  line.channel_type = CHANNEL_TYPE::GUILD;
  line.content = "大家好";
  other.Send(line);
  // The reply does not come at once, so 4 seconds are run for the speaker.
  other.player.Update(4);
  g.Open("Guild#Total#Chat");
  EXPECT_NE(g.Text(g.Row("phChatList", 1)).find("大家好"), std::string::npos);
  EXPECT_TRUE(g.Row("phChatList", 2)) << "all members read the answer";
}

TEST_F(GuildTest, BossKillsPayForItsShop) {
  Kill kill{.is_boss = true};
  const int64_t had = int64_t(player.attrs[ACTOR_HONER]);
  // The same kill is told twice: before joining it must leave ACTOR_HONER unchanged, afterwards a
  // purchase in the shop has to succeed.
  WorldEvents::TellKilled(player, kill);
  EXPECT_EQ(player.attrs[ACTOR_HONER], had) << "without a guild";
  FoundTogether();
  WorldEvents::TellKilled(player, kill);
  g.Open("Guild#Activity#Shop");
  const int id = g.Item(g.Row("ph_list", 1));
  const int64_t owned = g.Count(id);
  g.Press("btn_OK");
  EXPECT_GT(g.Count(id), owned);
}

// --- over real sockets, by presses ---

struct GuildJourney : PlayedClient {
  // Goes through the menu as a person would. The lambda yields null while the icon is absent.
  void OpenGuild() {
    PressShown("btnMenu");
    PressFound(
        []() -> Node {
          XNode* icon = Mainui::GetBottomIcon("Guild");
          return icon ? icon->getChildren()[0].get() : nullptr;
        },
        "icon");
  }
};

TEST_F(GuildJourney, JoinsTalksSharesRisesAndLeaves) {
  StartOnNet();
  ASSERT_TRUE(IsInScene());
  SecondClient other(Server().server, "故人");
  const int64_t role_id = Server().role_id;
  other.Send(GuildCmd::kFound, "观潮楼");
  OpenGuild();
  PressFound(
      []() -> Node {
        // The list and its row may not exist yet, so an empty Node is returned until they do. Item
        // 1 is the second row, as items count from 0 here.
        auto* guilds = Find("Guild#Join", "phList").As<XListView>();
        XNode* row = guilds ? guilds->getItem(1) : nullptr;
        return row ? Node(row)["btnDo"] : Node();
      },
      "guild");
  ASSERT_TRUE(Until([&] { return other.Count(GuildCmd::kApply.sys_id, GuildCmd::kApply.cmd_id) == 2; }))
      << "a townsman asks, too";
  other.Send(GuildCmd::kAnswer, role_id, true);
  ASSERT_TRUE(Reads("成员 2/50"));
  EXPECT_EQ(Find("Guild#Total#Members", "labGuild").GetText(), "观潮楼");

  PressTab("Guild#Total#Chat");
  Type("Guild#Total#Chat", "inputText", "大家好");
  Press("Guild#Total#Chat", "btnSend");
  EXPECT_TRUE(Until([&] { return other.Count(ProtocolIDConst::Chat, 1) == 1; }));
  EXPECT_TRUE(Reads("大家好"));

  PressTab("Guild#Store");
  auto count = [](Player& who) { return Count(who, {{"id", kPotion}}); };
  const int64_t mine = count(Server()), theirs = count(other.player);
  PressItem("Guild#Store", kPotion);
  Press("ItemTip", "btnDo");
  ASSERT_TRUE(Until([&] { return count(Server()) < mine; }));
  realm.game.DropAll();
  // The member list from before the cut could still answer for the other role, so the wait also
  // asks for starts.
  ASSERT_TRUE(Until([&] { return starts > 0 && Guild::IsMember(other.player.role_id); }));
  EXPECT_EQ(count(other.player), theirs);

  other.Send(GuildCmd::kSetPosition, role_id, kElder);
  OpenGuild();
  EXPECT_TRUE(Reads("长老"));
  Press("Guild#Total#Members", "btnQuit");
  PressShown("btn_OK");
  EXPECT_TRUE(Until([] { return !Guild::HaveGuild(); }));
  EXPECT_TRUE(IsOpen("Guild#Join"));
}

}  // namespace
