/*
 * Tests the investments from payment to claim, with the client and the local server together.
 * Plan() builds the same run for each of the five lines: pay, get a piece, make its line active,
 * wear it and claim. The fixture starts on day 1 before any merge, and its tests follow the
 * button, the red dot and the conditions through purchase, merge and an odd message.
 */
#include "core/require.h"
#include "game/bag/item_data.h"
#include "game/chongzhi/api.h"
#include "game/wing/types.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/event_pages.h"
#include "ui/runtime/game_cond_mgr.h"

namespace {

// Buys a plan as before the merge, and claims the award for the first worn piece of its line, which needs active wings or the active beast.
EventPage Plan(const char* view, int tier, int money, int piece) {
  // The first award grows with the tier: 30 for Wing (tier 1), 70 for Turtle (tier 5).
  return {view, Item(276, 20 + 10 * tier),
          [=](Player& player) {
            int& merges = player.Get<ServerCalendar>().merges;
            // Plans are sold only before the first merge. So the merges are set to 0 for the
            // payment and put back afterwards.
            const int now = std::exchange(merges, 0);
            // The type picks the plan, as Wing and Dragon both cost 68: they are 2311 and 2312.
            player.Pay(money, 2310 + tier);
            merges = now;
            Give(player, Item(piece, 1));
            // Tier 1 gives 0 and takes the branch for the wings. Tiers 2 to 5 activate beasts 1 to
            // 4.
            if (const int beast = tier - 1)
              player.Recv(MsgType(ProtocolIDConst::Destiny, 2), Body(Char(beast), Char(0)).Bytes());
            else
              player.SetAttr(OBJ_ATTR::ACTOR_SWING_LEVEL, 10);
          },
          [=](Game& g) {
            g.Wear(piece);
            g.Press(g.Row("phList", 1)["btnDo"]);
          }};
}
const EventPage plans[] = {
    Plan("OpenServerInvest#Wing", 1, 68, 13361), Plan("OpenServerInvest#Dragon", 2, 68, 3751),
    Plan("OpenServerInvest#Tiger", 3, 98, 3787), Plan("OpenServerInvest#Bird", 4, 98, 3823),
    Plan("OpenServerInvest#Turtle", 5, 128, 3859)};

struct OpenServerInvest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "WingCtrl", "DestinyCtrl", "OpenServerInvestCtrl"}};
  Player& player = g.UseRealm();
  OpenServerInvest() {
    // The recharge pays at the local server at once, so a press on the button completes the
    // purchase.
    g.Stub(Chongzhi::Recharge, [this](int money, int type, auto) { player.Pay(money, type); });
    player.Get<ServerCalendar>().merges = 0;
    player.Get<ServerCalendar>().SetOpenDays(1);
    player.SetAttr(OBJ_ATTR::ACTOR_SWING_LEVEL, 10);
    g.Day(1);
    g.Advance(2);
  }
};

TEST_F(OpenServerInvest, APlanPaysForWornPieces) {
  EXPECT_EQ(g.Remind("OpenServerInvestRemind"), 1) << "nobody has seen it yet";
  g.Open("OpenServerInvest#Wing");
  // Before the purchase, a grade cannot even be pressed.
  EXPECT_FALSE(g.Row("phList", 1)["btnDo"].IsEnabled());
  g.Press("btnDo");
  g.Advance(1);
  EXPECT_FALSE(g.Enabled("btnDo"));
  EXPECT_EQ(g.Text("btnDo"), "投资68RMB");
  EXPECT_EQ(g.Remind("OpenServerInvestRemind"), 0);
  EXPECT_NE(g.Text("phRecord").find(player.name), std::string::npos);
  // Now it can be pressed, but no piece is worn, so there is only a notice.
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(g.Notices(), "领取条件不足");
  EXPECT_EQ(g.Remind("OpenServerInvestWing"), 0);

  const int piece = int(WingTables::GetRecipes(1, 1)["allPos"][1][1]["nItemId"].Int());
  Give(player, Item(piece, 1));
  g.Advance(1);
  g.Wear(piece);
  g.Advance(1);
  EXPECT_EQ(g.Remind("OpenServerInvestWing"), 1);
  const int64_t had = g.Count(276);
  g.Press(g.Row("phList", 1)["btnDo"]);
  // 30 is the first award of tier 1, as in Plan().
  EXPECT_EQ(g.Count(276), had + 30);
}

TEST_F(OpenServerInvest, GradesAskOnlyForExistingStages) {
  // The first piece of each line. The ids of its next stages follow.
  const int kFirst[] = {13361, 3751, 3787, 3823, 3859};
  int tier = 0;
  for (const Value& plan : Cfg("OpenInvestConfig")["InvestLists"]) {
    const int first = kFirst[tier++];
    // Gives 0 for a piece of another type or suit, which ends the count below at the border of the
    // line.
    const auto get_stage = [first](int id) {
      const ItemCfgPtr piece = ItemData::GetItemConfig(id), one = ItemData::GetItemConfig(first);
      return piece->type == one->type && piece->suitId == one->suitId ? piece->stype : 0;
    };
    // Counts the stages without a gap: if the ids from the first on have stages 1, 2, 3 and then
    // 0, top is 3.
    int top = 0;
    while (get_stage(first + top) == top + 1) ++top;
    for (const Value& grade : plan["allGrade"]) EXPECT_LE(grade["needLev"].Int(), top) << first;
  }
}

TEST_F(OpenServerInvest, BoughtPlansStayAfterAMerge) {
  const auto holds = [](Name cond) { return GameCondMgr::Instance->GetValue(cond); };
  EXPECT_TRUE(holds("CondInvestWing"));
  EXPECT_FALSE(holds("CondInvestDragon")) << "from the second day on";
  g.Open("OpenServerInvest#Wing");
  g.Press("btnDo");
  // On day 5 Dragon would be on sale, but the merge has ended that. Wing stays because it was
  // bought and not all is claimed.
  g.Day(5, 1, 1);
  g.Advance(1);
  EXPECT_TRUE(holds("CondInvestWing"));
  EXPECT_FALSE(holds("CondInvestDragon"));
  EXPECT_TRUE(holds("CondAward1"));
}

TEST_F(OpenServerInvest, AServerMaySendFewerThanNoClaims) {
  // One plan, tier 1, with -1 as the count of its claims. It must be read as an empty list and
  // still mark the plan as bought.
  g.Recv(ProtocolIDConst::Activity3, 30, UChar(1), UChar(1), Char(-1));
  g.Open("OpenServerInvest#Wing");
  EXPECT_FALSE(g.Enabled("btnDo")) << "it was bought";
}

}  // namespace
