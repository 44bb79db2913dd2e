/*
 * Keeps the pieces of all lines in one map per player, keyed by the line's name; Tell sums a
 * line's attributes anew from it after each Wear.
 */
#include "realm/worn_line.h"

namespace {
struct AllWorn {
  std::map<std::string, WornPieces<int>> of_line;
};
}  // namespace

// An unknown name gets an empty line; lines of the same name would share their pieces.
WornPieces<int>& WornLine::Get(Player& player) const { return player.Get<AllWorn>().of_line[name]; }

int WornLine::GetStage(Player& player, int first, int last) const {
  // Also the upper limit, and the result if `first` is beyond `last`.
  int lowest = 99;
  for (int place = first; place <= last; ++place) {
    const ItemPtr piece = Get(player).At(place);
    lowest = std::min(lowest, piece ? stage(piece) : 0);
  }
  return lowest;
}

void WornLine::Wear(Player& player, const ItemPtr& item) const {
  Get(player).Wear(player, int(ItemRow(int(item->item_id))["suitId"].Int()), item);
  Tell(player);
}

void WornLine::Tell(Player& player) const {
  List<WornPiece> all;
  Value sum = Value::NewTable();
  for (int place = 1; place <= places; ++place) {
    const ItemPtr piece = Get(player).At(place);
    // Empty places are sent too, so entry 0 is always place 1.
    all.Push(piece ? WornPiece{piece->item_id, UChar(piece->fuseLv)} : WornPiece());
    if (piece) AddAttrs(sum, attrs ? attrs(piece) : GetItemAttrs(ItemRow(int(piece->item_id))));
  }
  if (more) more(player, sum);
  player.Send(told, all);
  SetLineAttrs(player, name, sum);
}

void AddTimes(Value& sum, const Value& attrs, double factor) {
  for (const Value& attr : attrs) {
    Value more = attr.Copy();
    // Each value is rounded down by itself: 15 at factor 0.5 adds 7.
    more.Set("value", std::floor(attr["value"].Num() * factor));
    sum.Push(more);
  }
}
