// Windows with rows of pieces and a button in each, for a made-up kind of equipment.
#include "game/bag/api.h"
#include "game/bag/bag_data.h"
#include "realm/bag.h"
#include "tests/game.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/exchange_view.h"
#include "ui/equip/resolve_view.h"

namespace {

// The plain list views are registered under paths of the test; the fixture's constructor ties
// these paths to existing window names.
VIEW("test/rows/resolve", ResolveListView);
VIEW("test/rows/exchange", ExchangeBaseListView);
VIEW("test/rows/choose", EquipListView);

constexpr int kWeak = 101, kStrong = 104;  // weapons
const char *kResolve = "RealAncientResolve", *kExchange = "RealAncientExchange",
           *kChoose = "TuLongEquipChoose";

// One kind of equipment with two lines: one melts and wears pieces, the other exchanges goods for
// them. Their callbacks only note the item ids in melted, put_on and had, so nothing leaves the
// bag when a button is pressed.
struct PieceRowsTest : testing::Test {
  struct Lines : Feature {
    Own<EquipLine> pieces;
    Own<UpgradeLine> goods;
  };
  Game g{{"BagCtrl"}};
  Player& player = g.UseRealm();
  Own<Lines> lines = New<Lines>();
  // Null means that nothing is worn in the slot.
  ItemPtr worn;
  // Why the strong piece can't be worn; empty if it can. The weak one is never held back.
  std::string lack;
  std::vector<int> melted, had, put_on;

  PieceRowsTest() {
    Feature::AddRequire("test/rows/resolve", kResolve);
    Feature::AddRequire("test/rows/exchange", kExchange);
    Feature::AddRequire("test/rows/choose", kChoose);
    lines->pieces = lines->New<EquipLine>(EquipLine::Config{
        .kinds = {ItemKinds::itWeapon},
        .slots = [](const ItemCfg&) { return std::vector{1}; },
        .worn = [this](int) { return worn; },
        .lack = [this](int, const ItemCfg& cfg) { return cfg.id == kStrong ? lack : ""; },
        .wear = [this](int, const Series& item) { put_on.push_back(IdOf(item)); },
        .choose = kChoose,
        .resolve = kResolve,
        .exchange = kExchange,
        .gains =
            [](const ItemCfg&) {
              return Value::List({{{"type", 0}, {"id", 276}, {"count", 3}}});
            },
        .melt = [this](const std::vector<Series>& items) { melted.push_back(IdOf(items[0])); }});
    // Offers the strong piece for 10 of item 276, in the exchange window only.
    lines->goods = lines->New<UpgradeLine>(
        UpgradeLine::Config{.next =
                                [](int) {
                                  Upgrade up;
                                  up.to = ItemApi::ToItem({{"item_id", kStrong}});
                                  up.price = Value::List({{{"type", 0}, {"id", 276}, {"count", 10}}});
                                  return std::vector{up};
                                },
                            .send = [this](const Upgrade& up, bool) { had.push_back(int(up.to->item_id)); },
                            .views = {kExchange}});
    g.Advance(1);
    // Walks over a copy, because TakeOut changes the list of items.
    for (const ItemPtr& item : std::vector(player.Get<Bag>().items)) TakeOut(player, item->series);
    for (int id : {kWeak, kStrong}) Give(player, {{"id", id}, {"count", 1}});
    // Gives the client time to hear of the new bag before a test opens a window.
    g.Advance(0.5);
  }
  // The callbacks get a series, which names one piece and not its kind. The piece must still be in
  // the bag, as the result is used without a check.
  static int IdOf(const Series& item) { return int(BagData::Instance->GetOneItemBySeries(item)->item_id); }
};

TEST_F(PieceRowsTest, PiecesAreMeltedAndExchangedByTheirButtons) {
  g.Open(kResolve);
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(melted, std::vector{kWeak});
  // Wearing the strong piece doesn't move the weak one from the first row.
  worn = BagData::Instance->GetItem(kStrong);
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(melted, (std::vector{kWeak, kWeak}));
  // A raised piece would be lost with its levels, so the button asks first and melts nothing until
  // the player agrees.
  BagData::Instance->GetItem(kWeak)->fuseLv = 1;
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(melted.size(), 2u) << "it was raised";
  EXPECT_EQ(g.Dialog().Text(), L("Equip.AskRaised"));
  g.Dialog().Cancel();

  // The button of the window itself, outside the rows, switches from melting to exchange.
  g.Press("btnDo");
  EXPECT_FALSE(Feature::IsOpenByDef(kResolve));
  EXPECT_TRUE(Feature::IsOpenByDef(kExchange));
  // The bag holds none of item 276 yet, so the press ends in a notice and nothing is sent.
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_NE(g.Notices(), "");
  EXPECT_TRUE(had.empty());
  // Exactly the price, which is enough for both the red dot and the exchange.
  Give(player, {{"id", 276}, {"count", 10}});
  g.Advance(0.5);
  EXPECT_TRUE(g.RedDot(g.Row("phList", 1)["btnDo"]));
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(had, std::vector{kStrong});
}

TEST_F(PieceRowsTest, OnlyWearablePiecesHaveAButton) {
  lack = "等级不足";
  // Opens the window for slot 1 with both pieces, as neither is worn.
  lines->pieces->Choose(1);
  g.Advance(0.5);
  EXPECT_EQ(g.Row("phList", 1)["richDesc"].GetText(), lack);  // the better one comes first
  // The reason takes the place of the button, but the piece stays in the list.
  EXPECT_FALSE(g.Row("phList", 1)["btnDo"].IsVisible());
  g.Press(g.Row("phList", 2)["btnDo"]);
  EXPECT_EQ(put_on, std::vector{kWeak});
  // Putting a piece on finishes the choice, so the window closes by itself.
  EXPECT_FALSE(Feature::IsOpenByDef(kChoose));
}

}  // namespace
