// A box for codes, of which players type several one after the other. The last one stays there to be read, and whoever
// presses the box again types over it:
//
//   SetUpCodeBox(N("editCode"), "请输入礼包兑换码");
#pragma once
#include <functional>
#include <string>

#include "ui/node.h"

void SetUpCodeBox(const Node& box, const std::string& hint,
                  std::function<std::string(const std::string& typed)> clean = {});
