// The tips of the pieces: the layer that they need, the bonuses of their stars, and a button to add stars.
#include "game/tian_mo/tian_mo_cc.h"
#include "ui/equip/tip_section.h"

// A piece without a limit, or with 0, gets no line. The others name their layer, in red until the
// player reaches it.
static const TipSection need{-7, ItemKinds::GetIsTianMo, [](TipText& tip) {
                               const int layer = tip.cfg->GetLimit(ItemKinds::ucTianMo).value_or(0);
                               if (layer <= 0) return;
                               const bool reached = TianMoCC::Instance->GetLayer() >= layer;
                               tip.Line(WordColor(reached ? COLORSTR::WHITE_1 : COLORSTR::RED,
                                                  L("TianMo.Tip3", {TianMoCC::GetLayerName(layer)})));
                             }};

static const TipSection stars{
    64, ItemKinds::GetIsTianMo, [](TipText& tip) {
      for (int star = 1; const Value row = TianMoCC::GetStarCfg(*tip.cfg, star); ++star)
        (star == 1 ? tip.Title(L("TianMo.Stars")) : tip)
            .Line(WordColor(star <= tip.item->fuseLv ? COLORSTR::GREEN : COLORSTR::GRAY,
                            L("TianMo.Star", {star, row["AttrInc"]})));
    }};

// For worn pieces only, as both the dot and the window need the slot. `pos` makes `TianMoUpView`
// choose this piece.
static const TipAct raise{
    {.place = 9,
     .name = "TianMo.BtnUp",
     .from = EquipTip::FROM_BAG_EQUIP,
     .kinds = ItemKinds::GetIsTianMo,
     .reminds = [](const TipItem& tip) { return UpgradeLine::OfView("TianMoUp")->CanDo(*tip.GetSlot()); },
     .run =
         [](const TipItem& tip) {
           Feature::OpenFlushByDef("TianMoUp", 0, "slot", {{"pos", *tip.GetSlot()}, {"flushTime", 0.01}});
         }}};
