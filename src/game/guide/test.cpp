#include "boot/modules.h"
#include "game/guide/api.h"
#include "game/mainui/api.h"
#include "tests/game.h"
#include "ui/view_manager.h"

namespace {

// Whoever has a new role is shown where its way begins, until that is pressed.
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
  Guide::Start(1);
  g.Advance(1);
  EXPECT_FALSE(has_hand()) << "once is enough";
}

}  // namespace
