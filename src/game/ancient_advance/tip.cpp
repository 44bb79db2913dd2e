// Tips of refined pieces: their level and rows.
#include "game/ancient_advance/refine_cc.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/tip_section.h"

static const TipSection rows{
    25, {{0, 447}}, [](TipText& tip) {
      const RefineLine* line = RefineLine::OfType(tip.cfg->type);
      // Pieces of other kinds and pieces without a level get no section.
      if (!line || !tip.item->fuseLv) return;
      const int level = int(tip.item->fuseLv);
      tip.Title(L("Refine.Tip", {level}));
      const EquipLine* of = tip.GetLine();  // a piece that isn't worn counts for the first slot that takes it
      const std::vector<int> slots = of ? of->GetSlots(*tip.cfg) : std::vector<int>();
      // The slot the tip was opened for comes first, then the first slot that takes the piece.
      // With neither, only the attributes are left out.
      if (tip.GetSlot() || !slots.empty())
        tip.Attrs(line->GetLevelCfg(tip.GetSlot().value_or(slots.empty() ? 0 : slots[0]), level)["props"]);
      for (const RefineLine::Row& row : tip.item->attr)
        if (const auto text = RefineCC::GetJPInfo(*line, row, level))
          tip.Line(
              L("Refine.Row", {text->name, text->color, text->value + L("Refine.Stars", {text->rating})}));
      const int all = int(line->GetCfg()["MaxProp"].Int());
      // Fills up to MaxProp: two rows of five leave three blue lines. A piece without rows starts
      // at 0, where `&& row` ends the loop at once.
      for (int row = int(tip.item->attr.size()); row < all && row; ++row)
        tip.Line(WordColor(COLORSTR::BLUE, L("Refine.None")));
    }};
