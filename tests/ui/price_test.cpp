/*
 * Checks that one global switch, ChongzhiUseToken, decides whether buttons, texts and format
 * strings show a price as money or as tokens. Both passes append to one string, so a single
 * comparison covers all six results.
 */
#include "ui/price.h"

#include "core/process.h"
#include "tests/game.h"
#include "ui/xui.h"

namespace {

TEST(Price, IsInMoneyOrInTokens) {
  Game g;
  Ref<XNode> layer = XLayout::create();
  Node button = Node(layer).Add(XUI::CreateButton(0, 0, 0, 0, "a.png")),
       text = Node(layer).Add(XText::create());
  std::string shown;
  for (bool tokens : {false, true}) {
    ChongzhiUseToken = tokens;
    XUI::SetRechargeBtnShow(button, 68);
    XUI::SetRechargeBtnTShow(text, 68);
    shown += button.GetText() + "," + text.GetText() + "," + XUI::GetRechargeTest(6, "%d元", "%d枚") + " ";
  }
  EXPECT_EQ(shown, "¥ 68,投资68RMB,6元      68,68灵符购买,6枚 ");
}

}  // namespace
