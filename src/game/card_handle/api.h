// What other features ask of the book of cards.
#pragma once
#include "core/port.h"

namespace CardHandle {
// Whether the card that the item is stands in the book.
inline Port<bool(int item_id)> CheckIsActiveByItem{"CardHandlebookCC.CheckIsActiveByItem"};
inline const Event<> EventUpdate{"CardHandlebookCC.EventUpdate"};  // some of them do now
}  // namespace CardHandle
