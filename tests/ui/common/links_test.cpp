/*
 * Tests which action a link table leads to, and how teleports and the lists of ways to get items
 * behave. The fixture replaces calls that would open a window, move the role or start a purchase
 * with stubs that append a short word and their arguments to the string went, so a test compares a
 * whole sequence of effects at once. A confirmation dialog adds its text there too and leaves its
 * callback in on_ok, which a test runs to play the player who agrees.
 */
#include "ui/common/links.h"

#include "core/require.h"
#include "engine/widgets/layout.h"
#include "game/chongzhi/api.h"
#include "game/cross_server/api.h"
#include "game/dungeon/api.h"
#include "game/guaji/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/shop/api.h"
#include "game/tip/api.h"
#include "tests/game.h"
#include "ui/api.h"

using namespace GlobalFunc;

namespace {

struct LinksTest : testing::Test {
  Game g;
  std::string went;
  Fn<void()> on_ok;

  void SetUp() override {
    // Builds a stub that notes its word and number, so FlyByIndex(2) leaves "fly2 ". The space at
    // the end parts the entries and belongs in the expected strings.
    auto go = [this](const char* where) {
      return [this, where](int number) { went += where + std::to_string(number) + " "; };
    };
    // Hands on the way and the first lvIndex, so the record shows which form of link was used: way
    // 4 comes without a list and gives "4,-", a wayList with 9 gives "0,9".
    g.Stub(Quest::GetLvWay, [](int way, const Value& list, const Value&) {
      return Value::List({way, list["lvIndex"][1]});
    });
    g.Stub(UiInstanceMgrApi::ShowGetWayTip,
           [this](const Value& ways, const Value& parameters, float x, float y) {
             went += "ways" + ways[1].Str() + "," + ways[2].Str("-") + "/" + parameters["minCount"].Str() +
                     "@" + Value(double(x)).Str() + "," + Value(double(y)).Str() + " ";
           });
    g.Stub(ShopApi::GetGoodsByItem, [](int item_id, int) { return Value{{"id", item_id}}; });
    g.Stub(ShopApi::GetLimitCount, [](int64_t) { return std::optional<int64_t>(1); });
    g.Stub(TipApi::OpenQuickBuyItem, [this](const Value& what) {
      went += "buy" + what["item"].Str() + "," + what["currency"].Str("-") + " ";
    });
    g.Stub(Chongzhi::GoToRechargeView, [this](bool, const std::string&, bool) { went += "charge "; });
    g.Stub(CrossServer::SendEnter, go("cross"));
    g.Stub(Guaji::FlyByIndex, go("fly"));
    g.Stub(Dungeon::SetIndex, go("tab"));
    g.Stub(Dungeon::SetIndexById, go("item"));
    g.Stub(AlertApi::ShowCommon, [this](const std::string& text, Fn<void()> ok) {
      went += text + " ";
      on_ok = ok;
    });
  }
};

TEST_F(LinksTest, TheFirstFieldOfALinkDecides) {
  auto node = XLayout::create(10, 10);
  node->setAnchorPoint(0, 0);
  node->setPosition(5, 7);
  struct Case {
    Value link, parameters;
    const char* goes;
  };
  // With way and moveto in one link, way wins. A crossMove of one number goes at once; a second
  // number makes it ask, with the third field as the question or a default text. An index matters
  // for moveto 12 but not for moveto 2, the link's own index goes before that of the parameters,
  // and an itemId goes before both. QuickBuyType picks the row with the same price_type, here item
  // 103.
  for (const Case& c : std::initializer_list<Case>{
           {{}, {}, ""},
           {{{"way", 4}, {"moveto", 2}}, {}, "ways4,-/2@105,32 "},
           {{{"wayList", {{"lvIndex", Value::List({9})}}}}, {{"minCount", 5}}, "ways0,9/5@105,32 "},
           {{{"chargeLink", true}}, {}, "charge "},
           {{{"crossMove", Value::List({3})}}, {}, "cross3 "},
           {{{"crossMove", Value::List({3, 1, "去吗？"})}}, {}, "去吗？ "},
           {{{"crossMove", Value::List({3, 1})}}, {}, "是否确定传送？ "},
           {{{"moveto", 2}, {"index", 1}}, {}, "fly2 "},
           {{{"toCross", 4}}, {}, "cross4 "},
           {{{"limitBuy", true}}, {{"item_id", 101}}, "buy101,- "},
           {{{"QuickBuyType", 18}},
            Value::List({{{"nItemId", 102}, {"price_type", 6}}, {{"nItemId", 103}, {"price_type", 18}}}),
            "buy103,18 "},
           {{{"moveto", 12}}, {}, "fly12 "},
           {{{"moveto", 12}, {"index", 1}}, {{"index", 2}}, "fly12 tab1 "},
           {{{"moveto", 12}, {"index", 1}}, {{"itemId", 101}}, "fly12 item101 "},
       }) {
    went.clear();
    HandleLink(c.link, node, c.parameters);
    EXPECT_EQ(went, c.goes);
  }
  // on_ok still holds the callback of the last crossMove that asked, so agreeing now must lead to
  // server 3.
  went.clear();
  on_ok();
  EXPECT_EQ(went, "cross3 ");

  g.Stub(Quest::GetLvWay, Value());  // none is open yet
  HandleLink({{"way", 4}}, node);
  EXPECT_EQ(went, "cross3 ");
  EXPECT_EQ(g.Notices(), "尚未开放");
}

// A fight may wait there.
TEST_F(LinksTest, NoWindowStaysOpenAfterATeleport) {
  // Does nothing, so that only the flight itself is recorded.
  g.Stub(CrossServer::SetEnterSceneOpt, [](int, int, int, int) {});
  // The flag and the coordinates both skip the question, as does a link; otherwise the flight
  // would wait for on_ok and the window would still be open at the check.
  const std::function<void()> ways[] = {[] { TransferTo(2, true); }, [] { TransferTo(2, 30, 40); },
                                        [] {
                                          HandleLink({{"moveto", 2}});
                                        }};
  for (const auto& go : ways) {
    Feature::OpenViewByDef("Bag");
    ASSERT_TRUE(Feature::IsOpenByDef("Bag"));
    go();
    EXPECT_FALSE(Feature::IsOpenByDef("Bag"));
  }
  EXPECT_EQ(went, "fly2 fly2 fly2 ");
}

TEST_F(LinksTest, AskBeforeATeleportAlsoWithinTheScene) {
  // Puts the role into the scene that point 2 belongs to, so the target lies where the player
  // already is.
  g.Stub(SceneApi::GetSceneId, int(Cfg("ChuansongPoint")[2]["scene"].Int()));
  TransferTo(2);
  EXPECT_TRUE(went.starts_with("是否立即传送到")) << went;
  on_ok();
  EXPECT_TRUE(went.ends_with(" fly2 ")) << went;
}

TEST_F(LinksTest, ListsOpenWaysToGetItems) {
  const Value ways = Value::List({1, "Dungeon"});
  g.Cond("Level50", false);
  EXPECT_EQ(GetOpenWays(ways).Count(), 1u);
  // An id whose ways are all closed gives an empty table, an unknown id gives nil, so callers have
  // to tell the two apart.
  EXPECT_TRUE(GetItemWayByID(276).IsTable() && GetItemWayByID(276).Empty());
  EXPECT_TRUE(GetItemWayByID(99999).IsNil());
  g.Cond("Level50", true);
  EXPECT_EQ(GetOpenWays(ways)[2]["desc"].Str(), "材料副本");
}

// The tables of a server that has no ways of its own in this client.
TEST_F(LinksTest, FollowWaysOfOtherTables) {
  // The rows are set through the returned value and GetOpenWays finds them, so this is the shared
  // table and not a copy.
  Value types = Cfg("CLIENT_ITEM_WAYS_TYPE");
  types.Set(901, {{"type", 1}, {"info", "Bag#Storage"}, {"desc", "仓库"}, {"icon", 12}});
  types.Set(902, {{"type", 2}, {"info", 2}, {"desc", "狩猎"}});
  types.Set(903, {{"type", 3}, {"info", 2}, {"desc", "无"}});
  const Value ways = GetOpenWays(Value::List({901, 902, 903}));
  EXPECT_EQ(ways[1]["desc"].Str() + ways[2]["desc"].Str(), "仓库狩猎");
  EXPECT_EQ(GetWayIcon(ways[1]), "res/xui/mainui/a_mainbtn_12.png");
  Feature::OpenViewByDef("Role");
  // Following a way to a window also closes the window it was followed from, here Role.
  FollowWay(ways[1]);
  EXPECT_TRUE(GetDefByStr("Bag")->open && !GetDefByStr("Role")->open);
  // Type 3 only describes a source, so following it has no effect.
  FollowWay(ways[3]);
  EXPECT_EQ(went, "");
  FollowWay(ways[2]);
  EXPECT_TRUE(went.starts_with("是否立即传送到")) << went;
}

TEST(Links, LeadBeginnersToABossOfTheValley) {
  Game g{{"BossCtrl"}};
  constexpr int kScroll = 14818;  // bosses of all levels drop it
  for (int level : {49, 50}) {
    g.Role(OBJ_ATTR::CREATURE_LEVEL, level);
    g.Advance(1);
    const Value ways = GetItemWayByID(kScroll);
    EXPECT_EQ(ways.Count(), 1u);
    // The scroll has exactly one way at each level; the switch comes at 50 itself, so 49 is the
    // last level that gets "16".
    EXPECT_EQ(ways[1]["info"].Str(), level < 50 ? "16" : "Boss");
  }
}

}  // namespace
