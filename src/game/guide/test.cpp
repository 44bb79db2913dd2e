/*
 * Plays the whole game in a realm and checks when the hand of a guide shows, moves on or goes
 * away. Each test builds its own Game and enters a realm, then changes something, such as a quest,
 * the scene or a window, and as a rule advances the time before it looks. That wait matters,
 * because the guide picks its node in a repeated job and not at the moment of the change. The hand
 * is read from the children, fields and texts of the node it points at, so the checks depend on
 * how the hint is built.
 */
#include "boot/modules.h"
#include "game/guaji/api.h"
#include "game/guide/api.h"
#include "game/mainui/api.h"
#include "game/quest/quest_cc.h"
#include "game/scene/api.h"
#include "game/scene/map/map_loading.h"
#include "realm/world.h"
#include "tests/game.h"
#include "ui/view_manager.h"

namespace {

TEST(GuideTest, HandPointsAtTheFirstQuestUntilItIsPressed) {
  Game g{AllModules().game};
  auto has_hand = [] {
    const Node quest = ViewManager::Instance->GetUiNode(ViewKey("MainUi"), "MainQuest");
    return quest && !quest.As()->getChildren().empty();
  };
  g.UseRealm(1);
  g.Advance(1);
  EXPECT_TRUE(has_hand());
  g.Press(g.Row(ViewManager::Instance->GetUiNode("MainUi", "phList"), 1));
  EXPECT_FALSE(has_hand());
  // Starting the id that is already set keeps its step, so the progress made by the press is not
  // undone.
  Guide::Start(1);
  g.Advance(1);
  EXPECT_FALSE(has_hand()) << "once is enough";
}

// The hand stays while the quest is half done, as the player may have closed its window.
TEST(GuideTest, HandStaysUntilTheQuestIsDone) {
  constexpr int kForge = 7;
  Game g{AllModules().game};
  g.UseRealm(1);
  const Node quest = ViewManager::Instance->GetUiNode(ViewKey("MainUi"), "MainQuest");
  auto has_hand = [&] {
    g.Advance(1);
    return quest.As()->Field<Node>("click_guide1").IsVisible() &&
           Game::Text(quest).find("强化") != std::string::npos;
  };
  // The guide hides a hint on MainQuest while the role is working on that quest, so the target has
  // to be one that leaves the role standing.
  TaskInfo forge;
  forge.task_id = kForge;
  forge.task_type = int(QuestType::Main);
  forge.targets.resize(1);
  forge.targets[0].target_type = int(QuestTarget::ShopBuy);  // the role has nothing to do for it
  forge.targets[0].target_value = 2;
  g.Recv(ProtocolIDConst::Quest, 3, UShort(1));
  g.Recv(ProtocolIDConst::Quest, 2, forge);
  EXPECT_TRUE(has_hand());
  // The target value is 2: after 1 the quest is half done and the hand stays, after 2 it goes.
  for (int times : {1, 2}) {
    g.Recv(ProtocolIDConst::Quest, 8, UShort(kForge), UChar(0), Int(times));
    EXPECT_EQ(has_hand(), times < 2);
  }
}

TEST(GuideTest, AChangeOfTheSceneEndsTheGuide) {
  Game g{AllModules().game};
  Player& player = g.UseRealm(1);
  const Node quest = ViewManager::Instance->GetUiNode(ViewKey("MainUi"), "MainQuest");
  // The hand has to show before the transfer, as the guide notes its scene only then and has
  // nothing to compare with earlier.
  EXPECT_TRUE(g.Until([&] { return quest.As()->Field<Node>("click_guide1").IsVisible(); }));
  Transfer(player, {2, {100, 10}});
  g.Until([] { return SceneApi::GetSceneId() == 2 && !MapLoading::Instance->IsOpen(); });
  g.Advance(1);
  EXPECT_FALSE(quest.As()->Field<Node>("click_guide1").IsVisible());
}

TEST(GuideTest, AnIdleRoleGetsAHint) {
  Game g{AllModules().game};
  g.UseRealm(100);
  const Node quest = ViewManager::Instance->GetUiNode("MainUi", "MainQuest");
  const auto has_hand = [&] { return quest.As()->Field<Node>("click_guide1").IsVisible(); };
  EXPECT_TRUE(g.Until(has_hand));
  // With the step back at 0, only the hint for an idle role can bring the hand back.
  Guide::Stop(1);
  Guaji::SetGuajiType(GuajiType::Auto);
  g.Advance(1);
  EXPECT_FALSE(has_hand());
  Guaji::TurnOff();
  // The role must stand for a while before it counts as idle: 3 is too short, 3 more is enough.
  g.Advance(3);
  EXPECT_FALSE(has_hand());
  g.Advance(3);
  EXPECT_TRUE(has_hand());
}

TEST(GuideTest, AnIdleRoleInASafePlaceIsNotToldToFight) {
  constexpr int kCity = 3001, kField = 3011;  // both have bosses
  Game g{AllModules().game};
  Player& player = g.UseRealm(100);
  const Node fight = ViewManager::Instance->GetUiNode("MainUi", "btnAuto");
  for (int scene_id : {kCity, kField}) {
    Transfer(player, GetEntry(scene_id));
    g.Until([=] { return SceneApi::GetSceneId() == scene_id && !MapLoading::Instance->IsOpen(); });
    // Longer than the 6 that suffice in the test above, so a missing hand is not due to a short
    // wait.
    g.Advance(8);
    EXPECT_EQ(fight.As()->Field<Node>("click_guide1").IsVisible(), scene_id == kField) << scene_id;
  }
}

TEST(GuideTest, AHintWaitsWhileItIsCoveredOrAnotherOneShows) {
  Game g{AllModules().game};
  g.UseRealm(1);
  const Node quest = ViewManager::Instance->GetUiNode("MainUi", "MainQuest"),
             menu = ViewManager::Instance->GetUiNode("MainUi", "btnMenu");
  auto shows = [&](const Node& node) {
    g.Advance(1);
    return node.As()->Field<Node>("click_guide1").IsVisible();
  };
  ASSERT_TRUE(shows(quest));
  Mainui::ShowWildTarget();  // beside the quests
  EXPECT_FALSE(shows(quest));
  // The text panel goes by the name "guide" and is hidden along with the hand.
  EXPECT_FALSE(quest["guide"].IsVisible());
  Feature::CloseViewByDef("MainuiWildTarget");
  EXPECT_TRUE(shows(quest));
  // A hand set from outside the guide takes precedence: the guide drops its own hint while another
  // node is the target.
  menu.AddClickGuide(true);
  EXPECT_TRUE(shows(menu));
  EXPECT_FALSE(shows(quest));
  menu.AddClickGuide(false);
  EXPECT_TRUE(shows(quest));
}

TEST(GuideTest, ARoleWithoutAGuildIsShownTheWayToOne) {
  auto modules = AllModules().game;
  std::erase(modules, "PopupCtrl");  // its offers of items would cover the hint
  Game g{modules};
  Player& player = g.UseRealm(149);
  g.Until([] { return SceneApi::GetSceneId() && !MapLoading::Instance->IsOpen(); });
  player.SetAttr(OBJ_ATTR::CREATURE_LEVEL, 150);
  g.Advance(1);
  // The order counts, as the second node is looked up only after the first has been pressed.
  for (auto [window, name, hint] :
       {std::tuple("MainUi", "btnMenu", "找一群志同道合的伙伴"), {"MainUiBottom", "Guild", "点击加入行会"}}) {
    const Node node = ViewManager::Instance->GetUiNode(window, name);
    ASSERT_TRUE(node) << name;
    EXPECT_NE(Game::Text(Node(node.As()->getParent())).find(hint), std::string::npos) << hint;
    XNode* button = node.As();  // an icon holds its own, beside the hand
    for (const auto& child : node.As()->getChildren())
      if (auto* inner = dynamic_cast<XWidget*>(child.get()); inner && inner->isTouchEnabled()) button = inner;
    g.Press(button);
    g.Advance(1);
  }
  EXPECT_TRUE(Feature::IsOpenByDef("Guild"));
}

}  // namespace
