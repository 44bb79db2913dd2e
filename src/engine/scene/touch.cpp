#include "engine/scene/touch.h"

#include "engine/scene/node.h"
#include "engine/widgets/widget.h"

void TouchRouter::Handle(XuiTouchEventType, int, Point) {}
void TouchRouter::CancelAll() {}
int TouchRouter::AddListener(int, Listener) { return 0; }
void TouchRouter::RemoveListener(int) {}
