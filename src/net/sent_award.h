// An award in messages, mostly in a Lot<SentAward>. It converts from and to the rows {type, id, count} of tables: player.Send(kWon,
// row["awards"]), Value::ListOf(awards).
#pragma once
#include "core/value.h"
#include "net/msg_io.h"

template <class Id, class Count>
struct AwardAs {
  UChar type;
  Id id;
  Count count;
  AwardAs() = default;
  explicit AwardAs(const Value& row)
      : type(row["type"].Int()), id(row["id"].Int()), count(row["count"].Int()) {}
  Value ToValue() const { return {{"type", type}, {"id", id}, {"count", count}}; }
  void Io(MsgIo& io) { io(type, id, count); }
};
using SentAward = AwardAs<UInt, UInt>;
using ActivityAward = AwardAs<UShort, Int>;  // in results of activities
