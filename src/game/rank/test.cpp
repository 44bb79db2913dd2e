/*
 * Plays the rankings against the local realm: a test sets attributes of the role, lets time pass
 * and reads the page or the role's attributes. Waits of 11 seconds matter, since a page asks
 * again, and the realm checks the honours again, only after 10.
 */
#include <set>

#include "boot/modules.h"
#include "core/attribute_type.h"
#include "game/pet/types.h"
#include "realm/forge.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

TEST(RankTest, AGrowingRoleGainsPlaces) {
  Game g({"RankCtrl"});
  Player& player = g.UseRealm();
  g.Open("Rank#Level");
  g.Advance(1);
  const int before = std::stoi(g.Text("labMy"));
  EXPECT_EQ(before, 15) << "a new role outranks neither townsfolk nor rivals";
  // Circle 15 is worth at least 15000, more than the best rival's 13176.
  player.SetAttr(ACTOR_CIRCLE, 15);
  // Another page is opened meanwhile, so that coming back shows the level page anew and lets it
  // ask again.
  g.Open("Rank#ZS");
  g.Advance(11);
  g.Open("Rank#Level");
  g.Advance(1);
  EXPECT_EQ(g.Text("labMy"), "1");
  EXPECT_EQ(g.Row("phList", 1)["labName"].GetText(), player.name);
  player.Get<PetState>().level = 90;
  // The best rivals have 31 here and 88 in pets, so 36 and 90 lead.
  player.Get<Worn>().strengths.Set(3, 36);  // the highest
  for (const char* page : {"Rank#Pet", "Rank#QiangHua"}) {
    g.Open(page);
    g.Advance(1);
    EXPECT_EQ(g.Text("labMy"), "1") << page;
  }
}

TEST(RankTest, EachNameAppearsInOneProfession) {
  Game g({"RankCtrl"});
  g.UseRealm();
  std::set<std::string> names;
  for (const char* page : {"Rank#ZS", "Rank#FS", "Rank#DS"}) {
    g.Open(page);
    g.Advance(1);
    for (int row = 1; row <= 3; ++row) {
      const std::string name = g.Row("phList", row)["labName"].GetText();
      EXPECT_TRUE(names.insert(name).second) << name << " stands on " << page << ", too";
    }
  }
}

TEST(RankTest, TheFirstPlaceHasItsTitleUntilItIsLost) {
  constexpr int kTitle = 8;
  Game g({"RankCtrl"});
  Player& player = g.UseRealm();
  // Waits past the next check of honours, asks to wear the title and tells whether the role now
  // bears it.
  auto is_borne = [&] {
    g.Advance(11);
    player.Recv(MsgType(ProtocolIDConst::Title, 2), Body(UChar(1), UChar(kTitle)).Bytes());  // puts it on
    return player.attrs[ACTOR_CURRENT_HEAD_TITLE] == kTitle;
  };
  EXPECT_FALSE(is_borne());
  player.SetAttr(ACTOR_CIRCLE, 15);
  EXPECT_TRUE(is_borne());
  // Circle 4 falls behind even the last rival, who has 7112.
  player.SetAttr(ACTOR_CIRCLE, 4);
  EXPECT_FALSE(is_borne());
  const double before = GetAttrSum(player, GAME_ATTRIBUTE_TYPE::DAMAGE_POWER);
  // Prestige 99 beats the best rival's 88; the first place adds 10 percent, counted as 1000.
  player.SetAttr(ACTOR_SHENWEI_LV, 99);
  g.Advance(11);
  EXPECT_EQ(GetAttrSum(player, GAME_ATTRIBUTE_TYPE::DAMAGE_POWER), before + 1000);
}

TEST(RankTest, NamesTheBonusOfTheFirstPlacesInPrestige) {
  Game g(AllModules().game);
  g.UseRealm();
  g.Open("Rank#ShenWei");
  EXPECT_TRUE(g.Text("richDesc").ends_with("一+10%    二+8%    三+6%")) << g.Text("richDesc");
}

}  // namespace
