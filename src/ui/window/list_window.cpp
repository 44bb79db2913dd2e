#include "ui/window/list_window.h"

void ListWindow::FitRows(size_t rows, float gap, float below) {
  if (!HasPh("phHead")) return;  // a window of its own
  const Placeholder &head = Ph("phHead"), &place = Ph("phList");
  // Of a row that has no room more than its edge would show.
  const float step = Ph("phCell").h + gap, room = (place.h + gap) / step, whole = std::floor(room),
              most = room - whole < 0.3f ? whole : room,
              spare = place.h + gap - step * std::min(float(std::max<size_t>(rows, 1)), most),
              lower = spare + below;
  const Size window = Node(head.parent).GetContentSize();
  Node(head.parent.As()->getChildren().front().get()).SetContentWH(window.width, window.height - lower);
  N("phList").SetContentWH(place.w, place.h - spare).SetPosition(place.x, place.y - below / 2);
  view_top_title.SetPosition(head.x, head.y - lower / 2);
  const Node close = N("btn_close_window");
  if (!close_y_) close_y_ = close.GetPosition().y;
  close.SetPosition(close.GetPosition().x, close_y_ - lower / 2);
}
