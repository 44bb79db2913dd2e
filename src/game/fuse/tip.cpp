// Fusing and enchanting, in the tip of a piece.
#include "game/fuse/devour.h"
#include "game/fuse/fuse_cc.h"
#include "ui/equip/tip_section.h"

namespace {

// Lists the rates of all fuse levels, with those reached in green: at fuseLv 2 the first two lines
// are green and the rest gray. A piece without a fuse config returns before the title, so no empty
// section appears.
const TipSection fused{6, ItemKinds::IsBaseEquipType, [](TipText& tip) {
                         if (!FuseCC::GetCfg(tip.cfg->id)) return;
                         tip.Title(L("Fuse.Title"));
                         int level = 0;
                         for (const Value& rate : FuseCC::GetFuseAttr()) {
                           ++level;
                           tip.Line(WordColor(level <= tip.item->fuseLv ? COLORSTR::GREEN : COLORSTR::GRAY3,
                                              L("Fuse.Tip2", {level, rate})));
                         }
                       }};

// The value of the piece when it is fed to another one.
const TipDesc worth{ItemKinds::IsBaseEquipType, [](const TipItem& tip) {
                      const std::string desc = tip.cfg->descType ? "" : ItemData::GetItemDesc(tip.cfg->id);
                      const int64_t value = Devour::GetValue(*tip.item);
                      // A worth of 0 adds no line, and the line break is put in only when there is
                      // a description to separate from.
                      return value ? desc + (desc.empty() ? "" : "\n") + L("Fuse.Tip9", {value}) : desc;
                    }};

// Shown from the first star on; at 0 stars the attributes aren't even looked up.
const TipSection enchanted{
    7, ItemKinds::IsBaseEquipType, [](TipText& tip) {
      const int stars = tip.item->lucky_value;
      const Value gives = stars > 0 ? FuseCC::GetEnchantmentAttribute(tip.item) : Value();
      if (!gives) return;
      const int64_t need = Devour::GetNeed(*tip.item);
      // Progress such as 5/20 follows the title while another star can be gained. At the highest
      // star the need is 0 and the brackets are left out.
      tip.Title(L("Fuse.Enchanted", {stars}),
                need ? "（" + std::to_string(tip.item->durability) + "/" + std::to_string(need) + "）" : "");
      std::string row;
      // The picture depends on the star's number, so the row is built star by star.
      for (int star = 1; star <= stars; ++star)
        row += "{image;" + ResPath::GetEnchantmentLvResPath(star) + ";24,24}";
      tip.Line(row).Attrs(gives["props"]).Line(L("Fuse.Drop", {gives["defenseDrop"]}));
    }};

}  // namespace
