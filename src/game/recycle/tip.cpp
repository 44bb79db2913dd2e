// A button for seals of office, and for cards and god weapons that are already activated: they can only be
// melted.
#include "game/active/api.h"
#include "game/card_handle/api.h"
#include "ui/equip/tip_section.h"
#include "ui/feature.h"

static const TipAct recycle{{.place = 12,
                             .name = "Recycle.Btn",
                             .shows =
                                 [](const TipItem& tip) {
                                   if (ItemKinds::GetIsAncientChopType(tip.cfg->type)) return true;
                                   return ItemKinds::GetIsMagical(tip.cfg->type)
                                              ? Active::GetActive(tip.cfg->suitId)
                                              : CardHandle::CheckIsActiveByItem(tip.cfg->id);
                                 },
                             .run = [](const TipItem&) { Feature::OpenViewByDef("Bag#Recycle"); }}};
