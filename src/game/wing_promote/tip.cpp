// The attributes of a break, in the tip of its pill.
#include "game/wing_promote/wing_promote_cc.h"
#include "ui/equip/tip_section.h"

static constexpr ItemKinds::Set kAll{{0, 447}};  // the table names the pill, whatever its type is

static const TipSection next_break{
    60, kAll, [](TipText& tip) {
      if (tip.cfg->id == WingUses::GetPill(WingUses::Break))
        tip.Title(L("WingPromote.Next")).Attrs(WingPromoteCC::Instance->GetNextBreakAttr());
    }};
