// An edit box for codes, as players often type several in a row. The last code stays visible, and the next press selects it, so that typing
// replaces it:
//
//   SetUpCodeBox(N("editCode"), "请输入礼包兑换码");
#pragma once
#include <functional>
#include <string>

#include "ui/node.h"

void SetUpCodeBox(const Node& box, const std::string& hint,
                  std::function<std::string(const std::string& typed)> clean = {});
