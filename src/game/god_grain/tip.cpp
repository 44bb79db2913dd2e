// Grade and further attributes of a grain.
#include "game/god_grain/god_grain_cc.h"
#include "ui/equip/tip_section.h"

static const TipSection grade{
    -7, ItemKinds::GetIsGodGrain, [](TipText& tip) {
      tip.Line(L("GodGrain.Quality",
                 {C3b2Str(UInt2C3b(tip.cfg->color)), Language("GodGrain")["QualityName"][tip.cfg->stype]}));
    }};

// Further attributes are drawn when the grain is made, so an example has none yet.
static const TipSection extra{51, ItemKinds::GetIsGodGrain, [](TipText& tip) {
                                const bool exists = tip.item->Exists() || tip.GetSlot();
                                const std::string lines = GodGrainCC::GetExtraLines(tip.item);
                                tip.Title(L("GodGrain.Extra"))
                                    .Line(!lines.empty() ? lines
                                          : exists       ? L("Common.No")
                                                         : L("GodGrain.Unknown"));
                              }};
