// Worn pieces by place, from the messages of a WornLine (realm/worn_line.h). The `stage` of a piece is its level in that place, if it has
// one.
#pragma once
#include "net/common_reader.h"
#include "net/worn_piece.h"

List<ItemPtr> ToWorn(const List<WornPiece>& pieces);
ItemPtr MakePiece(int item_id);  // 0: none is worn
