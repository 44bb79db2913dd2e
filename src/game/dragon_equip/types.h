/*
 * Sets up the table of rebirth's levels and the search for a slot's first piece.
 */
#pragma once
#include "core/slot_table.h"

inline const SlotTable kRebornTable{{.name = "NirvanaDragonEquip",
                                     .slots = "NirvanaList",
                                     .first = [](int slot, int profession) -> Value {
                                       /* posList and itemList run in parallel: if posList is {2,
                                          5}, slot 5 is at place 2 and yields the profession's
                                          second item. A slot in no suit yields an empty value. */
                                       for (const Value& suit : Cfg("NirvanaDragonEquip")["suitList"])
                                         for (int place = 1; suit["posList"][place]; ++place)
                                           if (suit["posList"][place].Int() == slot)
                                             return suit["itemList"][profession][place];
                                       return {};
                                     },
                                     .has_one_price = true}};
