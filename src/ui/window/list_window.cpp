#include "ui/window/list_window.h"

void ListWindow::FitRows(size_t rows, float gap, const char* cell) {
  if (!HasPh("phHead")) return;  // a window of its own
  constexpr float kButton = 44;  // which isn't always there, and the floor below it stays
  const bool has_button = Has("btnDo"), leads = has_button && N("btnDo").IsVisible();
  const Placeholder &head = Ph("phHead"), &place = Ph("phList");
  // Of a row that has no room more than its edge would show.
  const float step = Ph(cell).h + gap, room = (place.h + gap) / step, whole = std::floor(room),
              most = room - whole < 0.3f ? whole : room,
              spare = place.h + gap - step * std::min(float(std::max<size_t>(rows, 1)), most),
              below = has_button && !leads ? kButton : 0, lower = spare + below;
  const Size window = Node(head.parent).GetContentSize();
  Node(head.parent.As()->getChildren().front().get()).SetContentWH(window.width, window.height - lower);
  N("phList").SetContentWH(place.w, place.h - spare).SetPosition(place.x, place.y - below / 2);
  view_top_title.SetPosition(head.x, head.y - lower / 2);
  Lift("btn_close_window", -lower / 2);
  Lift("labNone", -below / 2);
  if (leads) Lift("btnDo", spare / 2);
}

void ListWindow::Lift(const std::string& node, float by) {
  if (!Has(node)) return;
  const Point at = N(node).GetPosition();
  N(node).SetPosition(at.x, heights_.try_emplace(node, at.y).first->second + by);
}
