// What is known of a grain: its grade, and its further attributes.
#include "game/god_grain/god_grain_cc.h"
#include "ui/equip/tip_section.h"

static const TipSection grade{
    -7, ItemKinds::GetIsGodGrain, [](TipText& tip) {
      tip.Line(L("GodGrain.Quality",
                 {C3b2Str(UInt2C3b(tip.cfg->color)), Language("GodGrain")["QualityName"][tip.cfg->stype]}));
    }};

// They are drawn when the grain comes into being.
static const TipSection extra{51, ItemKinds::GetIsGodGrain, [](TipText& tip) {
                                const bool exists = tip.item->series || tip.GetSlot();
                                const std::string lines = GodGrainCC::GetExtraLines(tip.item);
                                tip.Title(L("GodGrain.Extra"))
                                    .Line(!lines.empty() ? lines
                                          : exists       ? L("Common.No")
                                                         : L("GodGrain.Unknown"));
                              }};
