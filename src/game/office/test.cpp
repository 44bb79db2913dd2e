/*
 * Plays the official rank and its seals through the client, with the local realm as the server.
 * The fixture starts a game with four controllers, takes the player from the realm and lets two
 * seconds pass before a test begins. The tests set attributes on the server's player to arrange a
 * case, then press buttons or send requests, and check attributes, texts and open windows. One
 * test feeds the client a message by hand, and another listens through a second client.
 */
#include "game/bag/bag_data.h"
#include "game/office/commands.h"
#include "game/office/office_cc.h"
#include "realm/bag.h"
#include "tests/earned.h"

using enum OBJ_ATTR::Key;

namespace {

// The setup supplies both things that Do asks for, power and items to pay with, before Raise is
// sent.
const Earned rank{[](Player& player) {
                    player.SetAttr(ACTOR_BATTLE_POWER, 1e6);
                    Give(player, Item(8911, 2));
                  },
                  OfficeCmd::kDo, OfficeCmd::Raise};
// The last number reaches SellSeal as the row to buy, and the points have to cover its price.
const Earned seal{[](Player& player) { player.SetAttr(ACTOR_CHOP_POINT, 1600); }, OfficeCmd::kBuySeal, 4};

struct OfficeTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "DefaultCC", "OfficeCtrl"}};
  Player& player = g.UseRealm();
  OfficeTest() { g.Advance(2); }
};

TEST_F(OfficeTest, TheRankRisesForTokensAndPower) {
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Open("Role#Office");
  EXPECT_EQ(g.Text("labCurName"), "尚无官职");
  g.Press("btnDo");
  g.Press("btnDo");  // the first title is put on
  // Leaves time for the flight and both flashes. When OfficeWearView closes it opens the page
  // again, and the loop needs its button.
  g.Advance(4);
  for (int level = 2; level <= 3; ++level) {
    g.Press("btnDo");
    EXPECT_EQ(OfficeCC::GetAttrOfficeLevel(), level);
  }
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  // Do compares the power before it pays, so neither the button nor the direct request may move
  // the level from 3.
  player.SetAttr(ACTOR_BATTLE_POWER, 10);
  g.Advance(0.5);
  EXPECT_FALSE(g.RedDot("btnDo"));
  g.Press("btnDo");
  OfficeCC::Instance->SendRaise();  // a request that the page wouldn't send
  g.Advance(0.5);
  EXPECT_EQ(OfficeCC::GetAttrOfficeLevel(), 3);
}

TEST_F(OfficeTest, EachSealIsBetterThanTheCheaperOnes) {
  int64_t last = 0;
  for (const Value& row : Cfg("ExchangeChopEquip")) {
    const int seal = int(row["nItemId"].Int());
    // The rows are taken in the order of the table. An equal score fails too, as each seal must
    // beat the one before it.
    EXPECT_GT(ItemData::GetItemScoreById(seal), last) << ItemData::GetItemName(seal);
    last = ItemData::GetItemScoreById(seal);
  }
}

TEST_F(OfficeTest, OthersSeeTheTitle) {
  // The witness has to be connected before the raise, since it is the change of the attribute that
  // is looked for among its messages.
  SecondClient witness(player.server, "故人");
  OfficeCC::Instance->SendRaise();
  g.Advance(0.5);
  EXPECT_TRUE(std::ranges::any_of(witness.got, [](const auto& message) {
    SCEntityAttrChange change;
    if (message.first != change.msg_type) return false;
    MsgReader in(message.second, message.first);
    change.Decode(in);
    return std::ranges::any_of(change.attr_list,
                               [](auto& attr) { return int(attr.index) == ACTOR_WARPATH_ID; });
  }));
}

// Only a higher stage brings a title. The server's first message is the current state and opens no window.
TEST_F(OfficeTest, ANewStageBringsATitle) {
  // Writes the level message straight to the client, with the same fields that Tell sends. The
  // rank in the realm stays as it was.
  auto tell = [this](int level) {
    g.Recv(ProtocolIDConst::Misc, 31, UInt(0), UShort(level));
    g.Advance(0.5);
    return Feature::IsOpenByDef("OfficeNewTitleView");
  };
  EXPECT_FALSE(tell(0));
  // This moves from no rank into stage 1. The window is closed again so that the next answer tells
  // about level 9 alone, which lies in the same stage. Level 11 then begins stage 2.
  tell(10);
  Feature::CloseViewByDef("OfficeNewTitleView");
  EXPECT_FALSE(tell(9));
  EXPECT_TRUE(tell(11));
  g.Press("btnDo");
  EXPECT_TRUE(Feature::IsOpenByDef("OfficeWearView"));
  g.Advance(4);
  EXPECT_FALSE(Feature::IsOpenByDef("OfficeWearView"));
  EXPECT_TRUE(Feature::IsOpenByDef("Role#Office"));
}

TEST_F(OfficeTest, PointsBuySealsOfTheStageAndBelow) {
  const auto list = OfficeCC::Instance->chops->GetNext(1);
  // Five seals are on offer without a rank, with row 1 at the end.
  ASSERT_EQ(list.size(), 5u);
  EXPECT_EQ(list.back().row, 1);
  OfficeCC::Instance->chops->Do(list.back(), false);
  g.Advance(0.5);
  // Begin gave 300 points at the entry, so a lower number shows that the seal was paid for.
  EXPECT_LT(player.attrs[ACTOR_CHOP_POINT], 300);
  EXPECT_TRUE(BagData::Instance->GetItem(int(list.back().to->item_id)));

  player.SetAttr(ACTOR_CHOP_POINT, 300);
  g.Open("OfficeExchangeView");
  g.Advance(1);
  const Node button = g.Row("phList", 5)["btnDo"];
  // The three presses fall within 0.7 seconds. The fifth row costs 100 points, so one purchase
  // leaves 200 of 300, while three would leave none.
  g.Click(button), g.Advance(0.3), g.Tap(button), g.Advance(0.4), g.Tap(button), g.Advance(0.5);
  EXPECT_EQ(player.attrs[ACTOR_CHOP_POINT], 200) << "quick taps buy one";
}

}  // namespace
