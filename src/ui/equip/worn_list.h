// Pieces that are worn in places of their own, as a WornLine of the server tells them (realm/worn_line.h): by place, each with the
// level that it has there as its stage; none: it has no level yet.
#pragma once
#include "net/common_reader.h"
#include "net/worn_piece.h"

List<ItemPtr> ToWorn(const List<WornPiece>& pieces);
ItemPtr MakePiece(int item_id);  // 0: none is worn
