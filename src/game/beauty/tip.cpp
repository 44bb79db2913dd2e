// Tips of beauty equipment: attributes for the battle pet, and the pair that it belongs to. Using a blueprint opens its recipes.
#include "feature.h"
#include "game/beauty/beauty_cc.h"
#include "ui/equip/tip_section.h"

// The title is only written when there are attributes to follow it.
static const TipSection for_pet{60, ItemKinds::GetIsBeautyEquip, [](TipText& tip) {
                                  if (!tip.cfg->extendAttrs.Empty())
                                    tip.Title(L("Beauty.ForPet")).PetAttrs(tip.cfg->extendAttrs);
                                }};

// Shows both pieces of the pair and marks those that are worn. A piece without a pair has a nil
// row and draws nothing.
static const TipSection pair{61, ItemKinds::GetIsBeautyEquip, [](TipText& tip) {
                               const Value cfg = BeautyLevels::GetHasSuit(tip.cfg->suitId, tip.cfg->id);
                               if (!cfg) return;
                               SuitRow row{.title = L("Beauty.Pair", {cfg["nLev"]}), .attrs = cfg["props"]};
                               const EquipLine* line = tip.GetLine();
                               // An item that isn't worn has no slot, so the beauty is 0 and the
                               // search below is skipped.
                               const int beauty = tip.GetSlot() ? BeautyCC::BeautyOf(*tip.GetSlot()) : 0;
                               for (const Value& piece : cfg["needItem"]) {
                                 // The piece of this tip always counts as worn. For the bangle
                                 // 9075, its ring 9076 is marked only if the same beauty wears it
                                 // in one of her ten slots.
                                 bool worn = piece.Int() == tip.cfg->id;
                                 for (int slot = 0; beauty && slot < BeautyLevels::kSlots; ++slot)
                                   if (const ItemPtr other = line->GetWorn(BeautyCC::PlaceOf(beauty, slot)))
                                     worn |= other->item_id == piece.Int();
                                 row.members.push_back({ItemData::GetItemName(int(piece.Int())), worn});
                               }
                               tip.Draw(row);
                             }};

// For a blueprint suitId is the type of its recipes, not a kind of equipment as above.
static const TipUse mix{ItemKinds::GetIsBeautyPaper, [](const ItemPtr& item) {
                          const int type = ItemData::GetItemConfig(item->item_id)->suitId;
                          Feature::OpenFlushByDef("BeautyMix", 0, "list", Value::List({type}));
                        }};
// Opens the page without choosing this blueprint there.
static const TipAct smelt{
    {.place = 40, .name = "Beauty.BtnSmelt", .kinds = ItemKinds::GetIsBeautyPaper, .run = [](const TipItem&) {
       Feature::OpenViewByDef("BeautySmelt");
     }}};
