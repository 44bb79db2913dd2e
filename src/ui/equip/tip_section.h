// What an item's tip says of a kind of items, beside the description that all have. It stands in the folder of the feature
// that knows them:
//
//   static TipSection method{58, ItemKinds::GetIsMethod, [](TipText& tip) {  // 58: its place in the tip
//     tip.Title(L("Tip.Title4")).Attrs(MethodCC::GetAttrs(tip.item));
//   }};
#pragma once
#include <functional>
#include <vector>

#include "game/tip/api.h"
#include "net/common_reader.h"
#include "net/item_type.h"
#include "ui/equip/suit.h"

struct ItemCfg;

// The lines that a section writes.
class TipText {
 public:
  const ItemPtr item;
  const std::shared_ptr<const ItemCfg> cfg;
  const EquipTip::FromView from;
  const Value param;  // of whoever opened the tip

  struct Line {
    enum Kind { kTitle, kText, kAttr, kGap } kind;
    std::string text, value;  // with marks
  };
  std::vector<Line> lines;

  TipText& Title(const std::string& text);
  TipText& Line(const std::string& text);
  TipText& Attrs(const Value& attrs);  // a list of {type, value}
  TipText& Draw(const SuitRow& suit);  // title, members, attributes or skill
  TipText& Gap();
};

struct TipSection {
  using Write = std::function<void(TipText& tip)>;
  TipSection(int place, ItemKinds::Set kinds, Write write);
  // What all sections say of the item, in the order of their places.
  static TipText Get(const ItemPtr& item, EquipTip::FromView from, const Value& param = {});
};
