#include "core/growth.h"

Value GrownLevel(const Value& row, int level) {
  if (level < 1 || level > row["levels"].Int()) return {};
  auto grow = [&](const char* attrs) {
    Value grown = row[attrs].Copy();
    for (Value attr : grown) attr.Set("value", attr["value"].Int() * level);
    return grown;
  };
  Value consume = row["consume"].Copy();
  for (Value part : consume)
    if (const int64_t each = part["each"].Int()) part.Set("count", part["count"].Int() + (level - 1) / each);
  return {{"props", grow("props")}, {"actorProps", grow("actorProps")}, {"consume", consume}};
}

Value GrownLevel(const Value& table, int slot, int level) {
  return GrownLevel(table["rows"][table["slots"][slot]], level);
}

Value GrownLevels(const Value& row) {
  Value list = Value::NewTable();
  for (int level = 1; level <= row["levels"].Int(); ++level) list.Push(GrownLevel(row, level));
  return list;
}

Value GetReached(const Value& rows, int64_t level) {
  Value reached;
  for (const Value& row : rows)
    if (row["needLev"].Int() <= level) reached = row;
  return reached;
}

Value CombineRow(const Value& rows, int merges) {
  for (const Value& row : rows)
    for (const char* field : {"combineTimes", "combinTimes", "nCombinTimes", "combineCount"})
      if (row[field] && row[field].Int() >= merges) return row;
  return {};
}
