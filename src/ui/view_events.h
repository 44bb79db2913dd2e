// Events of views, for the widgets in them.
#pragma once
#include "core/event.h"

class BaseView;

namespace ViewEventType {
// Its nodes are being created, which takes some frames. `view`: its keys.
inline const Event<void(const std::string& view)> LOAD{"ViewEventType.LOAD"};
inline const Event<void(BaseView* view)> SHOW{"ViewEventType.SHOW"};  // before ShowIndexCallBack
}  // namespace ViewEventType
