// What the quests of the opening celebration take, for the client and the local server.
#pragma once
#include "core/value.h"
#include "net/item_type.h"

namespace Offerings {
enum Quest { Flags = 1, Timber, Proofs, BeautyPapers, UsualPieces, TigerPieces };

// `type` and `grade`: of the item
inline bool Fits(const Value& quest, int64_t item_id, int type, int grade) {
  const bool is_of_grade = grade >= quest["value"].Int();
  switch (quest["type"].Int()) {
    case BeautyPapers: return is_of_grade && ItemKinds::GetIsBeautyPaper(type);
    case UsualPieces: return is_of_grade && ItemKinds::IsBaseEquipType(type);
    case TigerPieces: return is_of_grade && ItemKinds::GetIsHolyTiger(type);
    default: return item_id == quest["value"].Int();
  }
}
}  // namespace Offerings
