// The supreme gift holds more once the server was merged twice.
#include "core/format.h"
#include "game/feature.h"
#include "ui/equip/tip_section.h"

static const TipDesc gift{"zhi_zun_li_he", [](const TipItem& tip) {
                            const bool has_more = OtherData::Instance->GetCombindCount() >= 2;
                            return Format(ItemData::GetItemDesc(tip.cfg->id),
                                          {has_more ? "免伤碎片*25\n" : ""});
                          }};
