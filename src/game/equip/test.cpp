/*
 * Plays the client against the local server in one process. The tests change the role at the
 * server, let time pass with Advance so that messages arrive, and then look at the client's data
 * or at the server's attributes. EquipTest loads a few modules and tries single rules with fixed
 * items. EveryLine loads the game's modules and walks through the views and item tables, so that
 * it also covers lines which no test names. Battle power is the usual measure: a change made
 * automatically must not lower it.
 */
#include <algorithm>
#include <set>

#include "boot/modules.h"
#include "game/bag/bag_data.h"
#include "game/equip/equip_ctrl.h"
#include "game/fuse/devour.h"
#include "game/recycle/api.h"
#include "net/messages/system_7.h"
#include "realm/outfit.h"
#include "realm/people.h"
#include "tests/game.h"
#include "ui/equip/upgrade_line.h"
#include "ui/view_manager.h"

using enum OBJ_ATTR::Key;

namespace {

struct EquipTest : testing::Test {
  // The order of the members matters: the game must exist before the server's player and the
  // client's data are taken from it.
  Game g{{"BagCtrl", "EquipCtrl", "DestinyCtrl", "RecycleCtrl"}};
  Player& player = g.UseRealm();
  EquipData& equip = *EquipData::Instance;
  EquipTest() { g.Advance(1); }
  // Puts on a piece from the bag as the client would, through the equipment line. A failed ASSERT
  // leaves only this helper, and the test itself goes on.
  void Wear(int item_id) {
    const ItemPtr item = BagData::Instance->GetItem(item_id);
    ASSERT_TRUE(item) << item_id;
    equip.line->Do(EquipLine::Act::Wear, item, {});
    g.Advance(0.5);
  }
};

TEST_F(EquipTest, WornEquipmentRaisesThePower) {
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  EXPECT_EQ(g.Remind("RoleEquipBetter"), 1);
  Wear(104);
  EXPECT_EQ(equip.GetEquipDataBySolt(EquipData::itWeaponPos)->item_id, 104);
  EXPECT_FALSE(BagData::Instance->GetHasItemInBag(104));
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  equip.line->Do(EquipLine::Act::Off, equip.GetEquipDataBySolt(0), 0);
  g.Advance(0.5);
  EXPECT_FALSE(equip.GetEquipDataBySolt(0));
  // Equal, not just close: taking the piece off must remove exactly what it gave.
  EXPECT_EQ(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_TRUE(BagData::Instance->GetHasItemInBag(104));
}

// A ring goes to the empty hand, or replaces the weaker one.
TEST_F(EquipTest, RingsFindTheirHand) {
  Wear(118);  // better than 117
  // The rings' slots are 6 and 7, and either may be taken first. `13 - first` is then the other
  // one: 13 - 6 = 7 and 13 - 7 = 6.
  const int first = equip.GetEquipDataBySolt(6) ? 6 : 7;
  const ItemPtr weak = BagData::Instance->GetItem(117);
  ASSERT_TRUE(equip.GetIsBetterEquip(weak));
  EXPECT_EQ(equip.GetIsBetterEquip(weak)->slot, 13 - first);
  Wear(117);
  Give(player, {{"id", 117}, {"count", 1}});
  g.Advance(0.5);
  // Now 118 and 117 are worn, so another 117 beats neither.
  EXPECT_FALSE(equip.GetIsBetterEquip(BagData::Instance->GetItem(117)));
  Give(player, {{"id", 118}, {"count", 1}});
  g.Advance(0.5);
  // Another 118 must replace the 117 and not the equal 118.
  EXPECT_EQ(equip.GetIsBetterEquip(BagData::Instance->GetItem(118))->slot, 13 - first);
}

// Marks of the worn pieces count, and so do pairs.
TEST_F(EquipTest, AutomaticChangesCostNoPower) {
  player.SetAttr(CREATURE_LEVEL, 79);
  for (int item : {116, 118, 112, 114, 120, 122}) {
    // Two of each are given and one is put on, so the automatic change also has spare copies to
    // choose from.
    Give(player, {{"id", item}, {"count", 2}});
    g.Advance(0.2);
    Wear(item);
  }
  // The marks run through (1, 2), (2, 3) and (3, 4), each on six pieces: 18 changes, each starting
  // from what the last one left on the role.
  for (int first : {1, 2, 3})
    for (int item : {111, 113, 115, 117, 119, 121}) {
      const ItemPtr marked = MakeItem(player, item);
      // The marks are set before PutIn, so that the client gets the piece with them.
      marked->destiny = 4, marked->destiny_att1 = first, marked->destiny_att2 = first + 1;
      PutIn(player, marked, 1);
      g.Advance(0.2);
      // Measured after the piece has come and just before the change. Keeping the old piece is a
      // valid result too, hence GE below.
      const double power = player.attrs[ACTOR_BATTLE_POWER];
      EquipCtrl::Instance->AutoReplaceEquip();
      g.Advance(0.2);
      EXPECT_GE(player.attrs[ACTOR_BATTLE_POWER], power) << item << " " << first;
    }
}

TEST_F(EquipTest, APieceIsNotBetterOnlyForItsPair) {
  player.SetAttr(CREATURE_LEVEL, 79);
  for (int item : {111, 114}) {  // the helmet's partner is 113
    Give(player, {{"id", item}, {"count", 1}});
    g.Advance(0.2);
    Wear(item);
  }
  Give(player, {{"id", 113}, {"count", 1}});
  g.Advance(0.2);
  const int slot = EquipData::GetEquipSlotByType(ItemKinds::itNecklace, EquipData::LEFT);
  // The comparison below means something only while 114 is still worn here, so the test stops if
  // it isn't.
  ASSERT_EQ(equip.GetEquipDataBySolt(slot)->item_id, 114);
  // With 111 on the role, 113 would complete a pair. That gain alone must not make it better than
  // 114.
  EXPECT_FALSE(equip.line->IsBetter(BagData::Instance->GetItem(113), slot));
}

TEST_F(EquipTest, ASecondPieceWithoutAPartnerBreaksNoPair) {
  player.SetAttr(CREATURE_LEVEL, 79);
  for (int item : {116, 118, 115, 117}) {
    Give(player, {{"id", item}, {"count", 1}});
    g.Advance(0.2);
    Wear(item);
  }
  // There is one 118 on the role but now a second 116. It may stay in the bag or be worn, as long
  // as the power doesn't fall.
  Give(player, {{"id", 116}, {"count", 1}});
  g.Advance(0.2);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  EquipCtrl::Instance->AutoReplaceEquip();
  g.Advance(0.2);
  EXPECT_GE(player.attrs[ACTOR_BATTLE_POWER], power);
}

// The copy takes over the pair of the worn piece.
TEST_F(EquipTest, ACopyOfAPairedPieceIsBetterByItsMark) {
  constexpr int kHelmet = 606, kNecklace = 608;
  for (int item : {kNecklace, kHelmet}) {
    Give(player, {{"id", item}, {"count", 1}});
    g.Advance(0.2);
    Wear(item);
  }
  // The copy has the id of the worn helmet, so the mark is the only difference between the two.
  const ItemPtr marked = MakeItem(player, kHelmet);
  marked->destiny = 4, marked->destiny_att1 = 2;  // worth less than the pair
  PutIn(player, marked, 1);
  g.Advance(0.2);
  // The series leads from the server's item to the client's object for the same piece.
  EXPECT_TRUE(equip.GetIsBetterEquip(BagData::Instance->GetOneItemBySeries(marked->series)));
}

TEST_F(EquipTest, BetterPiecesAreKnownBeforeTheLevelAllowsThem) {
  const ItemPtr sword = BagData::Instance->GetItem(104);
  player.SetAttr(CREATURE_LEVEL, 40);
  g.Advance(0.5);
  // The same sword at the same level gives both answers: the second argument decides whether a
  // piece counts that the role can't wear yet.
  EXPECT_FALSE(EquipApi::GetIsBetterEquip(sword, false));
  EXPECT_TRUE(EquipApi::GetIsBetterEquip(sword, true));
}

// All tables by grade have all pieces.
TEST_F(EquipTest, EveryGradeIsComplete) {
  // Ends at the first grade without a row, so a gap in the table would hide the grades after it.
  for (int grade = 1; Cfg("EquipExamples")[grade]; ++grade)
    for (const auto& [place, piece] : MakeOutfit(player, People::Me(player), grade)) {
      const ItemCfg& cfg = *ItemData::GetItemConfig(piece->item_id);
      // TellLooks takes `stype` as the stage of the look, so it has to agree with the grade.
      EXPECT_EQ(cfg.stype, grade) << cfg.name;
      EXPECT_TRUE(EquipApi::GetSuitPartner(piece)) << cfg.name << " belongs to no pair";
      EXPECT_TRUE(RecycleApi::GetAwards(cfg.id)) << cfg.name << " gives nothing when it is melted";
      EXPECT_TRUE(Devour::CfgOf(cfg.id)) << cfg.name << " can't be fed to others";
      // This works both ways: from grade 2 on a piece needs an entry in the list, and one of grade
      // 1 must have none.
      EXPECT_EQ(bool(Cfg("EquipFusionCfg")["FusionList"][cfg.id]), grade > 1) << cfg.name;
    }
}

// A role that starts at a high level wears usual equipment for it, so that bosses drop better pieces.
TEST_F(EquipTest, ARoleOfLevel100FindsBetterPieces) {
  // Dress gives an outfit only if the server has this set and the role has not been here yet.
  player.server->Get<Outfit>().is_worn = true;
  player.Get<Outfit>().is_worn = false;  // as when it comes for the first time
  player.Enter();
  // Entering doesn't send the worn pieces, so the client has to ask for them.
  CSGetOwnEquipInfo().EncodeAndSend();
  g.Advance(1);
  EXPECT_EQ(equip.GetAllBaseEquipMinJie(2), 10);
  const double power = player.attrs[ACTOR_BATTLE_POWER], life = player.attrs[CREATURE_MAX_HP_L];
  const int better = GetPiece(People::Me(player), GetGrade(100), EquipData::itWeaponPos);
  Give(player, {{"id", better}, {"count", 1}});
  g.Advance(0.5);
  EXPECT_TRUE(EquipApi::GetIsBetterEquip(BagData::Instance->GetItem(better), false));
  Wear(better);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  // The new weapon comes without the marks of the old one. Life stays the same because Dress puts
  // no marks of life on weapons.
  EXPECT_EQ(player.attrs[CREATURE_MAX_HP_L], life);
}

TEST_F(EquipTest, HandedDownEquipmentIsRaised) {
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  const int64_t stones = g.Count(4501);
  EXPECT_EQ(g.Remind("ChuanShiCanUp"), 1);
  g.Open("ChuanShi");
  g.Press("btnDo");
  g.Press("btnDo");
  // The first two levels read the same row of prices, so two presses take 2 + 2 = 4 stones.
  EXPECT_EQ(ChuanShi::Instance->GetLevel(1), 2);
  EXPECT_EQ(g.Count(4501), stones - 4);  // both levels cost the same
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  g.Press("phUp3");
  g.Press("btnDo");
  // Levels belong to the slot: the third starts from 0 although the first is at 2 already.
  EXPECT_EQ(ChuanShi::Instance->GetLevel(3), 1);
}

TEST_F(EquipTest, BelowLevel80TheRoleWearsTheBestAutomatically) {
  player.SetAttr(CREATURE_LEVEL, 79);
  g.Advance(0.2);
  EquipCtrl::Instance->AutoReplaceEquip();
  g.Advance(0.5);
  for (int slot : {0, 2, 3, 4, 5, 6, 7, 8, 9}) EXPECT_TRUE(equip.GetEquipDataBySolt(slot)) << slot;
  // Nothing better is left in the bag, so another automatic change would have nothing to do.
  EXPECT_EQ(equip.GetBestEquipList().size(), 0u);
}

// All features: an upgrade or a recipe that the role can pay for has an effect at the local server.
struct EveryLine : testing::Test {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  // Several views can lead to one line; it is tried only once.
  std::set<UpgradeLine*> done;

  // The power and the state of the line, for comparison. `first`: the first upgrade that can be done.
  std::string Describe(const UpgradeLine& line, Upgrade* first = nullptr) {
    std::string all = std::to_string(player.attrs[ACTOR_BATTLE_POWER]);
    // The slots run downwards and a later match overwrites an earlier one, so `first` ends up in
    // the lowest slot that has a match. If there is none, it keeps its old value.
    for (int slot = line.GetConfig().count; slot >= 1; --slot)
      for (const Upgrade& up : line.GetNext(slot)) {
        all += up.name + std::to_string(up.level) + up.lack + ";";
        // Attributes of the piece are part of the text too, since an upgrade may change these and
        // leave name and level alone.
        if (up.from)
          for (const auto& row : up.from->attr) all += std::to_string(row.index * 100 + row.star) + ",";
        if (first && !up.IsTop() && !up.no_dot && up.lack.empty()) *first = up;
      }
    return all;
  }
  // Buys one upgrade of the view's line with exactly its price in the bag, then goes on to the
  // child pages. Views without a line only pass the walk on.
  void Try(const ViewDef& def) {
    UpgradeLine* line = UpgradeLine::Find(def.GetKeys());
    if (line && done.insert(line).second) {
      Upgrade up;
      Describe(*line, &up);
      // A copy, because ChangeCount may remove items from the bag during the loop.
      const auto items = player.Get<Bag>().items;
      for (const ItemPtr& item : items) ChangeCount(player, item, 0);
      Give(player, up.price);
      g.Advance(0.3);
      // The upgrade is looked up again, since emptying the bag and paying in the price may have
      // changed what the line offers.
      const std::string before = Describe(*line, &up);
      if (up.CanDo()) {
        line->Do(up, false);
        g.Advance(0.5);
        // Looks for an item that is no part of the price: this is how a recipe shows its effect,
        // while an upgrade shows it in the description.
        const bool has_item = std::ranges::any_of(player.Get<Bag>().items, [&](const ItemPtr& item) {
          for (const Value& part : up.price)
            if (part["id"].Int() == item->item_id) return false;
          return true;
        });
        EXPECT_TRUE(has_item || Describe(*line) != before) << def.GetKeys() << " " << g.Notices();
      }
    }
    for (const auto& page : def.child_group) Try(*page);
  }
};

TEST_F(EveryLine, GivesSomethingForItsPrice) {
  g.Advance(3);
  for (const ViewDef* root : GetAllRoots()) Try(*root);
  // Fails if the walk finds too few lines, as the test would otherwise pass without trying much.
  // Lines count here even if their upgrade could not be done.
  EXPECT_GT(done.size(), 100u);
}

// The pieces of a line that the role can wear, by slot and grade.
std::map<EquipLine*, std::map<int, std::map<int, ItemPtr>>> GetAllPieces() {
  std::map<EquipLine*, std::map<int, std::map<int, ItemPtr>>> all;
  for (int id = 1; id < 15000; ++id) {
    const ItemPtr item = ItemRow(id) ? ItemData::ToItem(id) : nullptr;
    EquipLine* line = item ? EquipLine::Of(item) : nullptr;
    if (!line || line->GetConfig().never_replaced || !EquipData::CanEquip(item)) continue;
    const std::vector<int> slots = line->GetSlots(*ItemData::GetItemConfig(id));
    // A piece that fits several slots is filed under the first. Of several pieces with the same
    // stage, emplace keeps the one with the lowest id.
    if (!slots.empty()) all[line][slots[0]].emplace(EquipLine::GetStage(item), item);
  }
  return all;
}

// In each line the worn piece is raised before that of the next grade comes.
TEST_F(EveryLine, NoPieceThatIsWornAutomaticallyCostsPower) {
  player.SetAttr(CREATURE_LEVEL, 400);
  g.Advance(3);
  auto give = [this](const ItemPtr& piece) {
    const ItemPtr item = MakeItem(player, int(piece->item_id));
    PutIn(player, item, 1);
    g.Advance(0.2);
    return BagData::Instance->GetOneItemBySeries(item->series);
  };
  int raised = 0;
  for (const auto& [line, slots] : GetAllPieces()) {
    // One slot stands for the line, the highest. Its pieces are sorted by stage, so the lowest
    // grade comes first.
    const auto& [slot, pieces] = *slots.rbegin();
    if (pieces.size() < 2) continue;
    const ItemPtr first = pieces.begin()->second;
    line->Do(EquipLine::Act::Wear, give(first), {});
    g.Advance(0.3);
    // A piece may be raised by other lines than its own, so the search goes through all of them,
    // with at most ten upgrades for a place.
    for (UpgradeLine* ups : UpgradeLine::All())
      for (int place = 1; place <= ups->GetConfig().count; ++place)
        for (int level = 0; level < 10; ++level) {
          const std::vector<Upgrade> next = ups->GetNext(place);
          // `from` and `to` must both be this piece: upgrades that turn it into another one don't
          // count as raising it.
          const auto up = std::ranges::find_if(next, [&](const Upgrade& each) {
            return each.from && each.from->item_id == first->item_id && each.to &&
                   each.to->item_id == first->item_id && !each.IsTop() && each.lack.empty();
          });
          if (up == next.end()) break;
          Give(player, up->price);
          g.Advance(0.1);
          ups->Do(*up, false);
          g.Advance(0.1);
          ++raised;
        }
    // The power includes the upgrades. The next grade has to match the raised piece, not the plain
    // one.
    const double power = player.attrs[ACTOR_BATTLE_POWER];
    const ItemPtr next = give(std::next(pieces.begin())->second);
    // Nothing is worn by hand here; the time is for the client to change the piece by itself, if
    // it wants to.
    g.Advance(8);
    EXPECT_GE(player.attrs[ACTOR_BATTLE_POWER], power)
        << line->GetConfig().page << " " << ItemData::GetItemName(int(next->item_id));
  }
  // Without this the test would also pass if no piece could be raised.
  EXPECT_GT(raised, 50);
}

}  // namespace
