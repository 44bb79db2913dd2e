// The animation of supreme pieces beside their tips.
#include "game/supreme/api.h"
#include "ui/equip/tip_section.h"

static const TipLook look{ItemKinds::GetIsSupreme, [](const TipItem& tip) {
                            return ResPath::GetSupremeAnim(SupremeApi::GetIconAnim(tip.cfg));
                          }};
