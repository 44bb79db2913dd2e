// What happens to views, for widgets that stand on them.
#pragma once
#include "core/event.h"

class BaseView;

namespace ViewEventType {
inline const Event<void(BaseView* view)> SHOW{"ViewEventType.SHOW"};  // it is about to draw itself
}
