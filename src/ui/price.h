// Prices on buttons and in texts: in money, or in tokens if those pay for recharges.
#pragma once
#include "ui/node.h"

namespace XUI {

std::string GetRechargeTest(int amount, const std::string& money = "投资%dRMB",
                            const std::string& tokens = "%d灵符购买");
// On a button or in a text, which may be rich.
void SetRechargeBtnTShow(Node target, int amount, const std::string& money = "投资%dRMB",
                         const std::string& tokens = "%d灵符购买");
// On a button. A price in tokens also has their picture, moved by x and y. The text goes to the button's node
// "labCBtn", if there is one.
void SetRechargeBtnShow(Node button, int amount, const std::string& money = "¥ %d",
                        const std::string& tokens = "     %d", float x = 0, float y = 0);

}  // namespace XUI
