// Tips of wardrobe items: attributes of the first level, and a preview.
#include "game/dress/dress_cc.h"
#include "game/dress/dress_footprint_cc.h"
#include "game/dress/types.h"
#include "ui/equip/tip_section.h"

namespace {

// Items that are a whole look. Parts are left out, as their tips take the attributes from a
// different place in the table.
constexpr ItemKinds::Set kLooks{ItemKinds::itFashion, ItemKinds::itHuanWu, ItemKinds::itHuanYu,
                                ItemKinds::itHoop};

// Whatever isn't listed counts as a hoop, so this is only meant for items in kLooks and for parts.
// The kind of a part depends on its own row.
int TypeOf(const TipItem& tip) {
  switch (tip.cfg->type) {
    case ItemKinds::itHuanWu: return DressCC::Weapon;
    case ItemKinds::itFashion: return DressCC::Fashion;
    case ItemKinds::itHuanYu: return DressCC::Wing;
    case ItemKinds::itDressPart: return DressCC::GetTypeOfPart(*tip.cfg);
    default: return DressCC::Hoop;
  }
}
// For a part, the look that it belongs to.
Value LookOf(const TipItem& tip) {
  const int type = TypeOf(tip);
  return DressCC::GetDressCfg(type, DressCC::Instance->FindByItem(type, tip.cfg->id).place);
}
Value CfgOf(const TipItem& tip) { return GetDressAttrCfg(TypeOf(tip), int(LookOf(tip)["nId"].Int())); }
// The position in itemList, counted from 1, is the index of the footprint. 0: the item isn't
// listed.
int FootprintOf(const TipItem& tip) {
  int index = 0;
  for (const Value& item : Cfg("FootprintCfg")["itemList"])
    if (++index; item.Int() == tip.cfg->item_id) return index;
  return 0;
}

// Looks made of parts have no attrs, so for them the first level of suitProps is taken.
const TipBase looks{kLooks, [](const TipItem& tip) {
                      const Value cfg = CfgOf(tip);
                      return cfg["attrs"] ? cfg["attrs"][1] : cfg["suitProps"][1];
                    }};
const TipBase footprints{ItemKinds::GetIsFootprint, [](const TipItem& tip) {
                           return GetFootprintCfg(FootprintOf(tip))["levelAttrs"][1]["attrs"];
                         }};

// Here suitId is the number of the part within its look, which picks the entry of allPos.
const TipBase parts{ItemKinds::GetIsDressPart, [](const TipItem& tip) {
                      return CfgOf(tip)["allPos"][tip.cfg->suitId]["allLev"][1]["props"];
                    }};
// Below the part's own attributes, what the whole look adds at level 1, in grey under the look's
// name. Without a look the section stays empty.
const TipSection whole{20, ItemKinds::GetIsDressPart, [](TipText& tip) {
                         const Value look = LookOf(tip);
                         if (!look) return;
                         tip.Title(ItemData::GetItemNameRich(int(look["showItem"].Int())), L("Dress.OfSuit"))
                             .Attrs(CfgOf(tip)["suitProps"][1], COLORSTR::GRAY2);
                       }};

// An item without a look or model gets an empty path, so no preview is built from model 0. The
// last branch takes hoops, just as TypeOf does by default.
ResPath::Anim GetModel(const TipItem& tip) {
  const Value look = LookOf(tip);
  const int type = TypeOf(tip), model = look ? DressCC::GetDressModle(type, look) : 0;
  return !model                     ? ResPath::Anim()
         : type == DressCC::Weapon  ? ResPath::GetWuqiBigAnimPath(model)
         : type == DressCC::Fashion ? ResPath::GetRoleBigAnimPath(model)
         : type == DressCC::Wing    ? ResPath::GetChibangBigAnimPath(model)
                                    : ResPath::GetHoopBigAnimPath(model);
}
const TipLook models{kLooks, &GetModel}, models_of_parts{ItemKinds::GetIsDressPart, &GetModel};
// Index 0 means no footprint and mustn't be turned into a path.
const TipLook prints{ItemKinds::GetIsFootprint, [](const TipItem& tip) {
                       const int index = FootprintOf(tip);
                       return index ? ResPath::GetFootprintAnimPath(index) : ResPath::Anim();
                     }};

}  // namespace
