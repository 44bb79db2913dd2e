#pragma once
#include "core/port.h"

namespace CardHandle {
// Whether the card of this item is active in the book.
inline Port<bool(int item_id)> CheckIsActiveByItem{"CardHandlebookCC.CheckIsActiveByItem"};
inline const Event<> EventUpdate{"CardHandlebookCC.EventUpdate"};  // cards were activated or raised
}  // namespace CardHandle
