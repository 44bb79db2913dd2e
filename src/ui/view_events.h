// Events of views, for the widgets in them.
#pragma once
#include "core/event.h"

class BaseView;

namespace ViewEventType {
inline const Event<void(BaseView* view)> LOAD{
    "ViewEventType.LOAD"};  // some frames before SHOW, if it isn't loaded yet
inline const Event<void(BaseView* view)> SHOW{"ViewEventType.SHOW"};  // before ShowIndexCallBack
}  // namespace ViewEventType
