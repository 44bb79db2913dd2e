// Events of views, for the widgets in them.
#pragma once
#include "core/event.h"

class BaseView;

namespace ViewEventType {
inline const Event<void(BaseView* view)> SHOW{"ViewEventType.SHOW"};  // before ShowIndexCallBack
}
