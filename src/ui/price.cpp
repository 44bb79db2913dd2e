/*
 * Formats a price as money or tokens, depending on ChongzhiUseToken, and writes it to a button or
 * text.
 */
#include "ui/price.h"

#include "core/format.h"
#include "core/process.h"
#include "engine/text/rich_text.h"

namespace XUI {

std::string GetRechargeTest(int amount, const std::string& money, const std::string& tokens) {
  // The chosen pattern takes the amount at %d, so 6 in "¥ %d" gives "¥ 6".
  return Format(ChongzhiUseToken ? tokens : money, {amount});
}

void SetRechargeBtnTShow(Node target, int amount, const std::string& money, const std::string& tokens) {
  const std::string text = GetRechargeTest(amount, money, tokens);
  // Rich text has to be parsed, while other nodes take the string as it is.
  target.As<XRichText>() ? target.ParseRichText(text) : target.SetText(text);
}

void SetRechargeBtnShow(Node button, int amount, const std::string& money, const std::string& tokens, float x,
                        float y) {
  if (ChongzhiUseToken) button.SetTokenFlag(true, x, y);
  Node label = button["labCBtn"];
  (label ? label : button).SetText(GetRechargeTest(amount, money, tokens));
}

}  // namespace XUI
