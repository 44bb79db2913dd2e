// Tips of holy equipment: level and attributes from deifying.
#include "feature.h"
#include "game/ancient_holy/holy_line.h"
#include "ui/equip/tip_section.h"

// Four kinds serve five lines, because demons and angels share itDemon.
static constexpr ItemKinds::Set kHoly{ItemKinds::itAncientHoly, ItemKinds::itQiTian, ItemKinds::itAoBing,
                                      ItemKinds::itDemon};

static const TipSection god_level{-8, kHoly, [](TipText& tip) {
                                    // The level from deifying travels in fuseLv; at 0 the tip gets
                                    // no line.
                                    if (const int level = int(tip.item->fuseLv))
                                      tip.Line(WordColor(COLORSTR::GOLD, L("AncientHoly.GodLevel", {level})));
                                  }};

static const TipSection deified{20, kHoly, [](TipText& tip) {
                                  // Of gives null for other equipment, so this section depends on
                                  // the kinds in kHoly. The slot of a holy item is the suitId of
                                  // its config.
                                  const HolyLine* line = HolyLine::Of(tip.cfg->type, tip.cfg->stype);
                                  const int level = int(tip.item->fuseLv);
                                  if (const Value row = line->GetGodCfg(tip.cfg->suitId, level))
                                    tip.Title(L("AncientHoly.GodAttr", {level})).Attrs(row["attr"]);
                                }};
