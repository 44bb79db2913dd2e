#include "game/bag/api.h"
#include "game/dig/api.h"
#include "game/misc/api.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "net/messages/general_cmd.h"
#include "realm/bag.h"
#include "realm/world.h"
#include "tests/scene_game.h"
#include "ui/view_manager.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kSpade = 8902, kDiamondsForOne = 10;

struct DigTest : SceneGame {
  int digs = 0;
  int64_t dug = 0;

  DigTest() : SceneGame({"MiscCC", "Misc2CC", "BagCtrl", "DigCtrl", "GodEquipComingCtrl"}) {}
  void CountDigs() {
    g.Stub(Misc2::SendDigBoss, [this](int64_t corpse) { ++digs, dug = corpse; });
    g.Stub(BagApi::GetEmptyNum, 10);
  }
  Monster& AddCorpse(int64_t id, Tile at) {
    return AddMonster(id, at, {{CREATURE_HP_L, 0}, {ACTOR_EQUIP_WEIGHT, 1}},
                      [](SCVisibleObjEnter& msg) { msg.disAppearTime = 30; });
  }
  void Answer(int code) { g.Recv(ProtocolIDConst::General, GeneralCmd::DigResult, UChar(code)); }
};

TEST_F(DigTest, PlayerDigsFromTheBoardUntilNothingIsLeft) {
  Player& player = g.UseRealm();
  Transfer(player, {2, {100, 10}});
  g.Advance(1);
  player.Get<Bag>().items.clear();
  Give(player, {{"type", 0}, {"id", kSpade}, {"count", 12}});
  Kill boss{.monster_id = 8, .is_boss = true, .at = {2, {103, 10}}};
  WorldNews::TellKilled(player, boss);
  g.Advance(0.5);
  auto find = [&] {
    for (Monster* monster : scene.GetMonsterList())
      if (monster->GetDigPanel()) return monster;
    return static_cast<Monster*>(nullptr);
  };
  Monster* corpse = find();
  ASSERT_TRUE(corpse);
  EXPECT_TRUE(corpse->IsRealDead());
  corpse->GetDigPanel()->OnClick();
  g.Advance(0.5);
  g.Dialog().Ok();
  g.Advance(3);
  EXPECT_TRUE(RoleData::Instance->IsEntityState(EntityState::StateDig));
  g.Advance(8);
  EXPECT_EQ(Count(player, {{"type", 0}, {"id", kSpade}, {"count", 1}}), 0) << "six digs for two each";
  EXPECT_FALSE(find());
  EXPECT_FALSE(RoleData::Instance->IsEntityState(EntityState::StateDig));
}

TEST_F(DigTest, BoardOfACorpseStandsWhereNoButtonLiesOnIt) {
  constexpr float kPotions = 515, kOverPotions = 315;  // from the lower right corner
  Monster& corpse = AddCorpse(5, {104, 75});
  auto is_covered = [&] {
    const XLayout& board = *corpse.GetDigPanel()->GetView();
    const Point corner = board.convertToWorldSpace({board.getContentSize().width, 0});
    return corner.x > GlobalData::screen_w - kPotions + 1 && corner.y < kOverPotions - 1;
  };
  auto is_below_role = [&] {
    const XLayout& board = *corpse.GetDigPanel()->GetView();
    const float top = board.convertToWorldSpace({0, board.getContentSize().height}).y;
    return top < RenderUnit::Instance->WorldToScreen(Own().GetRealPos()).y + 40;  // its knees
  };
  g.Advance(1);
  EXPECT_FALSE(is_covered() || is_below_role());
  g.Open("DominionFB");  // it stands beside the quests
  g.Advance(0.5);
  const XNode& panel = *ViewManager::GetView("DominionFB")->GetLayouts().front().As();
  EXPECT_GE(corpse.GetDigPanel()->GetView()->convertToWorldSpace({}).x,
            panel.convertToWorldSpace({panel.getContentSize().width, 0}).x - 1);
  Feature::CloseViewByDef("DominionFB");
  g.Advance(0.5);
  Object::Fire(ObjectEventType::BE_SELECT, &AddMonster(6, {101, 80}), "select");
  g.Advance(0.1);
  EXPECT_TRUE(!is_covered() && is_below_role()) << "it would hide the fight";
}

TEST_F(DigTest, OfBoardsThatWouldLieOnEachOtherTheNearestShows) {
  std::vector<Monster*> corpses{&AddCorpse(5, {103, 80}), &AddCorpse(6, {101, 80}), &AddCorpse(7, {101, 74})};
  g.Advance(1);
  std::vector<bool> shown;
  for (Monster* corpse : corpses) shown.push_back(corpse->GetDigPanel()->GetView()->isVisible());
  EXPECT_EQ(shown, (std::vector<bool>{false, true, true}));
}

// A walk ends also when something breaks it off.
TEST_F(DigTest, PaysOnlyBesideTheCorpse) {
  CountDigs();
  AddCorpse(5, {106, 80});
  Dig::GoAndDig(5, {{"needZs", 20}});
  g.Advance(0.3);
  EXPECT_TRUE(Own().IsMove());
  PutBack({99, 79});
  g.Advance(2);
  EXPECT_EQ(digs, 0);
  Dig::GoAndDig(5, {{"needZs", 20}});
  g.Advance(2);
  EXPECT_EQ(std::pair(digs, dug), std::pair(1, int64_t(5)));
}

TEST_F(DigTest, AutoBattleDigsAsThePlayerAllows) {
  CountDigs();
  AddCorpse(5, {101, 80});
  bool may_dig = true, may_pay = false;
  g.Stub(SettingApi::GetDigCount, 2);
  g.Stub(SettingApi::GetOneGuajiSetting,
         [&](GUAJI_SETTING_TYPE type) { return type == GUAJI_SETTING_TYPE::AUTO_DIG ? may_dig : may_pay; });
  int spades = 2;
  g.Stub(BagApi::GetItemNumInBagById, [&](int) { return spades; });
  EXPECT_FALSE(Dig::DigNext()) << "its panel isn't open";
  Cfg("DigDeadMonsterCfg").Set("scenes", Value::List({2}));
  Dig::CanOpenOpt(2);
  g.Advance(0.5);
  may_dig = false;
  EXPECT_FALSE(Dig::DigNext());
  may_dig = true;
  spades = 1;
  g.Role(ACTOR_DIAMOND, kDiamondsForOne);
  EXPECT_FALSE(Dig::DigNext());
  may_pay = true;
  EXPECT_TRUE(Dig::DigNext()) << "diamonds make up for the other spade";
  EXPECT_EQ(digs, 1);
  g.Role(CREATURE_STATE, 1 << int(EntityState::StateDig));
  Answer(2);
  g.Advance(1.2);
  EXPECT_EQ(digs, 2);
  Answer(2);
  g.Advance(1.2);
  EXPECT_EQ(digs, 2) << "that was as often as the player wants";
  EXPECT_FALSE(Dig::DigNext());
}

}  // namespace
