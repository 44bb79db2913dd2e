// The attributes that essence has added to a piece.
#include "game/xin_mo/xin_mo_cc.h"
#include "ui/equip/tip_section.h"

// Widths are whole numbers: 3 of 5 gives 298 * 3 / 5 = 178 filled and 120 empty. A part of length
// 0 is left out. The cap must not be 0, as it divides.
static std::string GetBar(int filled, int cap) {
  constexpr int kWidth = 298;
  const int width = kWidth * std::min(filled, cap) / cap;
  const auto part = [](const char* picture, int length) {
    return length ? "{image9;" + ResPath::GetCommonBar(picture) + ";" + std::to_string(length) + ";14}" : "";
  };
  return part("mx_jdt2_2", width) + part("mx_jdt2_1", kWidth - width);
}

static const TipSection essence{
    63, ItemKinds::GetIsXinMo, [](TipText& tip) {
      const int cap = XinMoCC::GetCap(tip.item);
      // A piece that takes no stones gets no section.
      if (!cap) return;
      tip.Title(L("XinMo.Tip3"), " " + std::to_string(tip.item->fuseLv) + "/" + std::to_string(cap))
          .Line(GetBar(tip.item->fuseLv, cap));
      if (tip.item->durability) tip.Attrs(XinMoCC::GetJingHuaAttr(tip.item, tip.GetJob()));
    }};
