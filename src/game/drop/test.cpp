/*
 * Drives the drop code of the client with messages and simulated time, then checks what it asks of
 * the server. The fixture's g carries messages in both directions, and scene holds the objects
 * that they create. The first tests write the server's messages by hand and stub the settings and
 * the bag. The later ones call g.UseRealm() first, so drops come from killed bosses or PutDown,
 * and what the player holds can be checked as well. Time moves with g.Advance, so its steps are
 * chosen around lock times and retry pauses.
 */
#include <set>

#include "game/bag/api.h"
#include "game/equip/api.h"
#include "game/guaji/api.h"
#include "game/misc/api.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "net/messages/system_15.h"
#include "realm/bag.h"
#include "realm/drops.h"
#include "realm/world.h"
#include "tests/scene_game.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kStone = 276, kSword = 101;

struct DropTest : SceneGame {
  // Lets the pick-up settings accept any drop, so a refusal in a test has another reason.
  // IsLockedForItsOwnerAtFirst turns this off again for its last checks.
  DropTest() : SceneGame({"DropCC", "BagCtrl"}) { g.Stub(SettingApi::CheckPickFallItemSetting, true); }
  // Sends the client a drop as the server would. The change runs after the defaults and before
  // Recv, so it can override any field. The result refers to the scene's own object, so don't use
  // it once that object is deleted.
  FallItem& Fall(int64_t id, Tile at, const std::function<void(SCCreateDrop&)>& change = nullptr) {
    SCCreateDrop drop;
    drop.obj_id = id;
    drop.name = "强化石";
    drop.item_id = kStone;
    drop.icon_id = kStone;
    drop.pos_x = at.x;
    drop.pos_y = at.y;
    if (change) change(drop);
    g.Recv(drop);
    return *scene.GetObj<FallItem>(id);
  }
  // Counts requests to pick something up, message 15/9. Its body is the drop's id and a byte,
  // which is 0 for a drop picked up on foot and 1 for one that flies to the role.
  int Requests() const { return g.SentCount(15, 9); }
};

TEST_F(DropTest, PicksUpDropsOnItsWay) {
  Fall(5, {102, 80});
  Fall(6, {102, 81});
  // Drop 5 lies on the row that the role walks along, drop 6 one tile beside it. One request in
  // all shows that passing next to a drop isn't enough.
  Own().DoMoveByPos({104, 80});
  g.Advance(1.5);
  EXPECT_EQ(Requests(), 1);
  EXPECT_EQ(g.Sent(15, 9), Body(LL(5), UChar(0)));
  // No time passes between this and the check, so the arrival of the drop itself has to cause the
  // request.
  Fall(7, {104, 80});
  EXPECT_EQ(g.Sent(15, 9), Body(LL(7), UChar(0))) << "it fell at the role's feet";
}

TEST_F(DropTest, IsLockedForItsOwnerAtFirst) {
  // The lock time is a moment on the clock, not a duration, hence NowTime + 5.
  FallItem& item = Fall(5, {103, 80}, [](SCCreateDrop& drop) { drop.lock_time = Status::NowTime + 5; });
  // True means that the player asks for this drop himself. That overrides the settings, as the
  // last check shows, but not the lock.
  EXPECT_FALSE(item.CanPick(true));
  // This message names a drop and ends its lock early: no time has passed since it fell.
  g.Recv(15, 12, LL(5));
  EXPECT_TRUE(item.CanPick());
  FallItem& other = Fall(6, {104, 80}, [](SCCreateDrop& drop) { drop.lock_time = Status::NowTime + 5; });
  // Just past the 5 seconds, so this lock runs out by itself, without the message.
  g.Advance(5.1);
  EXPECT_TRUE(other.CanPick());
  g.Stub(SettingApi::CheckPickFallItemSetting, false);
  EXPECT_FALSE(other.CanPick());
  EXPECT_TRUE(other.CanPick(true)) << "the player wants it";
}

TEST_F(DropTest, AutoBattleWaitsForALockedDrop) {
  int goes_on = 0;
  // Counts how often auto battle goes on to look for a monster. It must not do so while a drop is
  // still to be had.
  g.Stub(Misc::SendFindMonster, [&](bool) { ++goes_on; });
  Fall(5, {103, 80}, [](SCCreateDrop& drop) { drop.lock_time = Status::NowTime + 3; });
  Guaji::SetGuajiType(GuajiType::Auto);
  // 0.1 seconds before the lock ends. The next step brings the clock to 4.4, well past it.
  g.Advance(2.9);
  EXPECT_EQ(goes_on, 0) << "it is still locked";
  g.Advance(1.5);
  EXPECT_GT(Requests(), 0);
  // Nobody answers the request here, so the test removes the drop as if it had been picked up.
  // After that exactly one search for a monster may follow.
  scene.DeleteObj(5);
  g.Advance(1);
  EXPECT_EQ(goes_on, 1);
}

TEST_F(DropTest, PausesAfterThreeFailedTries) {
  FallItem& item = Fall(5, {103, 80});
  std::string tries;
  // The step of the loop lets 0.6 seconds pass after each try, without an answer. The sign is
  // noted before the try, so "+++-" means that three tries were allowed and the fourth was not.
  for (int i = 0; i < 4; ++i, g.Advance(0.6)) {
    tries += item.CanPick() ? "+" : "-";
    if (item.CanPick()) SceneApi::ScenePickItem(5);
  }
  EXPECT_EQ(tries, "+++-");
  // The pause ends by itself; no message is needed to make the drop available again.
  g.Advance(10);
  EXPECT_TRUE(item.CanPick());
}

// The role looks to the right.
TEST_F(DropTest, PicksUpDropsAheadBeforeTheNearest) {
  Own().SetDirNumber(GameMath::DirRight);
  // Gives the id of the chosen drop, or 0 if none is in reach. The choice is remembered between
  // calls, so the order of calls and drops matters in this test.
  auto next = [] { return SceneApi::SelectMinRemindFallItem(); };
  EXPECT_EQ(next(), 0);
  Fall(1, {160, 80});
  EXPECT_EQ(next(), 0) << "too far";
  Fall(2, {108, 80});
  Fall(3, {100, 86});
  EXPECT_EQ(next(), 3);
  Fall(4, {101, 81});
  EXPECT_EQ(next(), 3) << "it has made up its mind";
  // A choice holds until its drop is gone, even if a better one falls meanwhile. Drop 4 gets its
  // turn after this.
  scene.DeleteObj(3);
  EXPECT_EQ(next(), 4);
  scene.DeleteObj(4);
  // Both fall before the next call, so they compete on equal terms. Drop 6 at {102, 80} beats the
  // diagonal {101, 81}.
  Fall(5, {101, 81});
  Fall(6, {102, 80});
  EXPECT_EQ(next(), 6) << "straight ahead";
}

TEST_F(DropTest, FliesToTheRoleWhereThatIsAllowed) {
  // With three empty cells, a full bag can't explain why nothing is requested at first.
  g.Stub(BagApi::GetEmptyNum, 3);
  Fall(5, {104, 80});
  Fall(6, {107, 80});
  g.Advance(2);
  EXPECT_EQ(Requests(), 0);
  // Allows drops to fly to the role. Until then two seconds go by without a request; afterwards
  // drop 5 is asked for, but not drop 6, which lies three tiles further away.
  g.Recv(15, 14, UInt(1));
  g.Advance(1.6);
  EXPECT_EQ(Requests(), 1);
  EXPECT_EQ(g.Sent(15, 9), Body(LL(5), UChar(1)));
  const FallItem& item = *scene.GetObj<FallItem>(5);
  EXPECT_FALSE(item.CanFlyPick()) << "it waits for the answer";
  // Without an answer the drop becomes available again, so a lost reply doesn't block it for good.
  g.Advance(1);
  EXPECT_TRUE(item.CanFlyPick());
}

TEST_F(DropTest, ShinesOnlyIfItIsValuable) {
  struct Case {
    int item, light, bao;
    bool better, shines;
  };
  // A drop needs a light to shine at all. For the sword that isn't enough: it must also be better
  // than what the role has, or have isBao set. So {kSword, 3, 0, false} stays dark, while the same
  // with bao = 1 shines.
  const Case cases[] = {{kStone, 3, 0, false, true},         {kStone, 0, 1, false, false},
                        {DropKind::Gold, 3, 0, false, true}, {kSword, 3, 0, true, true},
                        {kSword, 3, 0, false, false},        {kSword, 0, 0, true, false},
                        {kSword, 3, 1, false, true}};
  // Ids run from 11, so id - 10 in the message is the number of the case, counted from 1.
  int64_t id = 10;
  for (const auto& [item, light, bao, better, shines] : cases) {
    g.Stub(EquipApi::GetIsBetterKind, better);
    FallItem& drop = Fall(++id, {103, 80}, [&](SCCreateDrop& drop) {
      drop.item_id = item;
      drop.effectID = light;
      drop.isBao = bao;
    });
    EXPECT_EQ(drop.HasLight(), shines) << "case " << id - 10;
  }
  // The first case again, a stone with light 3, which shone above. With this setting on it stays
  // dark.
  g.Stub(SettingApi::GetOneSysSetting, true);
  EXPECT_FALSE(Fall(50, {103, 80}, [](SCCreateDrop& drop) { drop.effectID = 3; }).HasLight());
}

// --- against the local server ---

TEST_F(DropTest, LootComesIntoTheBag) {
  Player& player = g.UseRealm();
  Transfer(player, {2, {100, 10}});
  g.Advance(1);
  const Spot spot = player.Get<Spot>();
  const double coins = player.attrs[ACTOR_COIN_L];
  Kill boss{.monster_id = 8, .level = 100, .is_boss = true, .at = spot};
  WorldEvents::TellKilled(player, boss);
  auto count = [&](int item) { return Count(player, {{"type", 0}, {"id", item}, {"count", 1}}); };
  // What the player holds of each dropped item, noted before time passes and the role collects
  // them. Coins are left out because they go to an attribute, which is compared separately.
  std::map<int, int64_t> had;
  for (const FallItem* item : scene.GetFallItemList())
    if (item->GetItemID() != int(DropKind::Coin)) had[item->GetItemID()] = count(item->GetItemID());
  EXPECT_GE(had.size(), 5u) << "stones, medicine and equipment";
  g.Advance(6);
  EXPECT_TRUE(scene.GetFallItemList().empty());
  EXPECT_GT(player.attrs[ACTOR_COIN_L], coins);
  for (const auto& [item, before] : had) EXPECT_GT(count(item), before) << item;
}

// The link "获取途径" leads to the bosses. Points come with each kill, equipment depends on the boss's level.
TEST_F(DropTest, BossesDropWhatNamesThemAsItsSource) {
  // Items with a boss rate other than 0. Rows with a numeric key are items themselves; the others
  // are groups, whose entries are items.
  std::set<int64_t> dropped;
  auto add = [&](const Value& id, const Value& rates) {
    if (rates["boss"].Int()) dropped.insert(id.Int());
  };
  for (const auto& [key, row] : Cfg("RealmDrops").Pairs())
    if (key.IsNumber())
      add(key, row);
    else
      for (const auto& [id, rates] : row.Pairs()) add(id, rates);
  for (const auto& [name, row] : Cfg("CLIENT_ITEM_WAYS_CFG").Pairs())
    for (const Value& id : row["ids"]) {
      const int type = int(ItemRow(int(id.Int()))["type"].Int());
      // Equivalents and basic equipment are exempt, as they don't stand in the table by their own
      // id.
      const bool is_other = type == ItemKinds::itItemEquivalence || ItemKinds::IsBaseEquipType(type);
      EXPECT_TRUE(is_other || !IsInTable("Boss", row["ways"]) || dropped.contains(id.Int()))
          << name.Str() << " " << id.Str();
    }
}

TEST_F(DropTest, BossesDropTheMaterialThatTheRoleLacks) {
  constexpr int kDrawing = 871;
  Player& player = g.UseRealm();
  const Value one{{"type", 0}, {"id", kDrawing}, {"count", 1}};
  // Takes away all that the player has of the drawing, so that he lacks it.
  Pay(player, {{"type", 0}, {"id", kDrawing}, {"count", Count(player, one)}});
  // One kill in a fresh visit. The drops are read before the role leaves for town, and leaving
  // keeps them out of the next round.
  const auto kill = [&] {
    Transfer(player, {2, {100, 10}});
    g.Advance(0.1);
    Kill boss{.monster_id = 8, .level = 100, .is_boss = true, .at = player.Get<Spot>()};
    WorldEvents::TellKilled(player, boss);
    const auto drops = scene.GetFallItemList();
    const bool is_there =
        std::ranges::any_of(drops, [](const FallItem* item) { return item->GetItemID() == kDrawing; });
    Transfer(player, kTown);
    g.Advance(0.1);
    return is_there;
  };
  // Starts at 1 because the first kill happens in the condition: success on the third kill leaves
  // 3. The limit of 100 ends the loop if the drawing never comes.
  int kills = 1;
  while (!kill() && kills < 100) ++kills;
  EXPECT_LE(kills, 10);
}

TEST_F(DropTest, BossesDropEquipmentForTheirLevelAndABetterPiece) {
  Player& player = g.UseRealm();
  // The grades of the basic equipment that one boss leaves. A multiset, since three pieces of the
  // same grade must count as three.
  auto grades_of = [&](int level) {
    std::multiset<int64_t> grades;
    Transfer(player, {2, {100, 10}});
    g.Advance(0.1);
    Kill boss{.monster_id = 8, .level = level, .is_boss = true, .at = player.Get<Spot>()};
    WorldEvents::TellKilled(player, boss);
    for (const FallItem* item : scene.GetFallItemList())
      if (const Value row = ItemRow(item->GetItemID()); ItemKinds::IsBaseEquipType(int(row["type"].Int())))
        grades.insert(row["stype"].Int());
    Transfer(player, kTown);
    g.Advance(0.1);
    return grades;
  };
  EXPECT_EQ(grades_of(80), (std::multiset<int64_t>{7, 7, 7, 9}));
  EXPECT_EQ(grades_of(100), (std::multiset<int64_t>{9, 9, 9, 11}));
  // The boss's level counts up to that of the role, so level 150 gives the same grades as 100.
  EXPECT_EQ(grades_of(150), (std::multiset<int64_t>{9, 9, 9, 11})) << "he is 100, and may wear it at once";
}

TEST_F(DropTest, RemainsAfterALostLink) {
  Player& player = g.UseRealm();
  Transfer(player, {2, {100, 10}});
  const int64_t drop = PutDown(player, player.Get<Spot>(), {{"type", 0}, {"id", 611}}, 30);
  Transfer(player, Spot(player.Get<Spot>()));  // as after a lost link
  EXPECT_TRUE(LiesThere(player, drop));
  g.Advance(1);
  EXPECT_EQ(scene.GetFallItemList().size(), 1u);
  // Another scene, unlike the transfer to the same spot above, so here the drop has to go.
  Transfer(player, {1, {100, 100}});
  EXPECT_FALSE(LiesThere(player, drop));
}

TEST_F(DropTest, StaysWhereItIsWhenTheBagIsFull) {
  Player& player = g.UseRealm();
  g.Advance(1);
  // As many cells as items leaves no room on the server's side.
  player.Get<Bag>().cells = int(player.Get<Bag>().items.size());
  g.Stub(BagApi::GetEmptyNum, 1);  // the client takes the bag for not full
  const Spot spot = player.Get<Spot>();
  Kill kill{.monster_id = 8, .level = 100, .is_boss = true, .at = spot};
  WorldEvents::TellKilled(player, kill);
  // The same six seconds in which LootComesIntoTheBag clears the ground.
  g.Advance(6);
  EXPECT_FALSE(scene.GetFallItemList().empty());
  g.Advance(60);
  EXPECT_TRUE(scene.GetFallItemList().empty()) << "it doesn't lie there for ever";
}

}  // namespace
