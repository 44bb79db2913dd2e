// Two players at one local server: one with all windows, the other as the server sees it.
#include "core/util.h"
#include "game/chat/api.h"
#include "game/friend/api.h"
#include "game/team/api.h"
#include "net/messages/system_13.h"
#include "net/messages/system_9.h"
#include "realm/bag.h"
#include "tests/game.h"
#include "tests/second_client.h"

namespace {

// The order of the members matters: UseRealm needs the running game, and the second client joins
// the server that the first player has by then.
struct TwoClientsTest : testing::Test {
  Game g{{"AvatarManager", "ChatCtrl", "MailCtrl", "TeamCtrl", "ExchangeCtrl"}};
  Player& player = g.UseRealm();
  SecondClient other{player.server, "故人"};
};

TEST_F(TwoClientsTest, TalkBecomeFriendsTeamUpAndTrade) {
  CSChatMsg greeting;
  greeting.channel_type = int(CHANNEL_TYPE::WORLD);
  greeting.content = "久仰大名";
  other.Send(greeting);
  g.Advance(1);
  EXPECT_NE(Join(Chat::GetLastLines(20), "|").find("久仰大名"), std::string::npos);

  other.Send(ProtocolIDConst::Friend, 1, UChar(0), UChar(0), Int(player.role_id), Str(player.name), UChar(0));
  g.Open("FriendApply");
  g.Press(g.Row("phList", 2)["btnAgree"]);  // a townswoman has asked before
  EXPECT_TRUE(FriendApi::IsFriend("故人"));
  EXPECT_EQ(other.Count(ProtocolIDConst::Friend, 2), 1) << "and the other has a friend too";

  other.Send(ProtocolIDConst::Team, 1, Str(player.name));
  g.Open("Team#Invite");
  g.Press(g.Row("phList", 1)["btnYes"]);
  EXPECT_TRUE(Team::HasTeam());
  // Both ids are the server's, so this shows that the two share one team.
  EXPECT_EQ(player.attrs[OBJ_ATTR::ACTOR_TEAM_ID], other.player.attrs[OBJ_ATTR::ACTOR_TEAM_ID]);

  player.SetAttr(OBJ_ATTR::ACTOR_GOLD, 100);
  const int potion = 270;
  const Value goods{{"type", 0}, {"id", potion}};
  // Counted before the three potions are put in: the other gets three and gives them away, so it
  // ends with this number again.
  const int64_t had = Count(player, goods), others = Count(other.player, goods);
  PutIn(other.player, MakeItem(other.player, potion, 3));
  CSExchangeReq ask;
  ask.role_name = player.name;
  other.Send(ask);
  g.Open("ExchangeListView");
  g.Press(g.Row("ph_list", 1)["btnSure"]);
  CSAddExchangeItemReq item;
  // Takes the last item in the bag for the potions just put in, so nothing else may be added in
  // between.
  item.serial = other.player.Get<Bag>().items.back()->series;
  other.Send(item);
  g.Press("edit_yb");
  // The keys 4 and 0 make 40. Of the player's 100 gold 60 remain, and the other must have started
  // with none to end with 40.
  g.Press("btn_num_4");
  g.Press("btn_num_0");
  g.Press("btn_num_ok");
  EXPECT_EQ(g.Item("ph_other_item_list"), potion);
  EXPECT_EQ(g.Text("edit_yb"), "40");
  // Both sides lock their offers before either confirms.
  other.Send(CSLockingExchangeReq());
  g.Press("btn_lock");
  g.Press("btn_exchange");
  other.Send(CSSureExchangeReq());
  g.Advance(1);
  EXPECT_EQ(Count(player, goods), had + 3);
  EXPECT_EQ(Count(other.player, goods), others);
  EXPECT_EQ(player.attrs[OBJ_ATTR::ACTOR_GOLD], 60);
  EXPECT_EQ(other.player.attrs[OBJ_ATTR::ACTOR_GOLD], 40);
}

}  // namespace
