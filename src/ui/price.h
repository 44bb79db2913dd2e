// Prices on buttons and in texts: in money or, where the recharge goes through tokens, in those.
#pragma once
#include "ui/node.h"

namespace XUI {

std::string GetRechargeTest(int amount, const std::string& money = "投资%dRMB",
                            const std::string& tokens = "%d灵符购买");
// On a button, or in a text; marks work in a rich one.
void SetRechargeBtnTShow(Node target, int amount, const std::string& money = "投资%dRMB",
                         const std::string& tokens = "%d灵符购买");
// On a button, with the token's picture, which may be moved. The text goes to its node "labCBtn" when it has
// one.
void SetRechargeBtnShow(Node button, int amount, const std::string& money = "¥ %d",
                        const std::string& tokens = "     %d", float x = 0, float y = 0);

}  // namespace XUI
