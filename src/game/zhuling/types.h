/*
 * Reads what infusion needs to know of a slot from the configuration: attributes and price by
 * level, the stage its piece must have, and the first piece to get. Slots come in from 0. The
 * names of the scripts use that number as it is, but lists count from 1, hence `slot + 1`.
 */
#pragma once
#include "core/slot_table.h"

inline const SlotTable kInfusionTable{
    {.name = "EquipZhuLingCfg",
     .level = [](int slot, int level) -> Value {
       const std::string folder = "scripts/config/server/config/equipSynthesis/",
                         place = std::to_string(slot);
       const Value attrs =
                       Require(folder + "EquipZhuLingAttrs/EquipSlot" + place + "ZhuLingAttrsCfg")[1][level],
                   price =
                       Require(folder + "EquipZhuLingConsume/ZhuLingConsume" + place)[1][level]["consume"];
       /* A level with only one of the two still has a row. */
       if (!attrs && !price) return {};
       return {{"props", attrs}, {"consume", price}};
     },
     .stage =
         [](int slot) {
           const Value cfg = Cfg("EquipZhuLingCfg");
           return int(cfg["limits"][slot + 1].Int(cfg["limitEquiplv"].Int()));
         },
     .first =
         [](int slot, int profession) {
           /* A profession without a list of its own gets that of profession 1. */
           const Value all = Cfg("EquipZhuLingCfg")["itemList"];
           return (all[profession] ? all[profession] : all[1])[slot + 1];
         }}};
