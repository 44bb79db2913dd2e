// Pieces that are worn in places of their own, as a WornLine of the server tells them (realm/worn_line.h): by place, each with the
// level that it has there as its stage; none: it has no level yet.
#pragma once
#include "core/list.h"
#include "net/game_net.h"

List<ItemPtr> ReadWorn(MsgReader& in);
ItemPtr MakePiece(int item_id);  // 0: none is worn
