/*
 * Shrinks a popup to the height its rows or cells need. FitRows and FitCells turn a count into a
 * list height, and FitList then resizes the list and the frame and shifts the other nodes. FitList
 * works out the present state from the current sizes, so it can be called again whenever the count
 * changes.
 */
#include "ui/window/list_window.h"

void ListWindow::FitRows(size_t rows, float gap, const char* where, const char* cell) {
  const Placeholder& place = Ph(where);
  // Leaves out a last row of which less than a third would show.
  const float step = Ph(cell).h + gap, room = (place.h + gap) / step, whole = std::floor(room),
              most = room - whole < 0.3f ? whole : room;
  // The last row has no gap below it. With cells of 90, a gap of 10 and a place of 300, `room` is
  // 3.1, so five rows get 3 * 100 - 10 = 290. No rows count as one.
  FitList(where, step * std::min(float(std::max<size_t>(rows, 1)), most) - gap);
}

int ListWindow::FitCells(size_t cells, int columns) {
  // Rounds up to full lines: 7 cells in 3 columns take 3 lines, so 9 is returned. phGrid must be
  // at least two lines high, as std::clamp needs its lower bound not to exceed `most`.
  const float height = Ph("phGrid").h;
  const int most = int(height / kGridLine), lines = std::clamp((int(cells) + columns - 1) / columns, 2, most);
  FitList("phGrid", height - kGridLine * float(most - lines));
  return lines * columns;
}

void ListWindow::FitList(const char* where, float high) {
  constexpr float kButton = 44;  // height saved while btnDo is hidden
  const Placeholder& place = Ph(where);
  const float spare = place.h - high, below = Has("btnDo") && !N("btnDo").IsVisible() ? kButton : 0;
  XNode *window = place.parent.As(), *list = N(where).As();
  if (!window || !list) return;  // an update may bring another layout
  XNode* frame = window->getChildren().front().get();
  const Size whole_frame = window->getContentSize();
  // The window keeps its full size as the measure, so `less` and `sinks` are just the change since
  // the last call, and a repeated call with the same height moves nothing.
  const float was_spare = place.h - list->getContentSize().height,
              was_below = whole_frame.height - frame->getContentSize().height - was_spare;
  const float less = spare - was_spare, sinks = (below - was_below) / 2;
  const float half = list->getContentSize().height / 2, top = list->getPosition().y + half,
              bottom = top - 2 * half;
  for (const Ref<XNode>& node : window->getChildren()) {
    if (node.get() == frame) continue;
    const auto [width, height] = node->getContentSize();
    const Point at = node->getPosition();
    const float low = at.y - node->getAnchorPoint().y * height, middle = low + height / 2;
    const bool holds_list = low < bottom && low + height > top;  // a frame around it
    if (holds_list || node.get() == list) node->setContentWH(width, height - less);
    // If the list loses 60, nodes above it go down by 30 and nodes below it go up by 30, since it
    // shrinks around its middle.
    const float closer = holds_list ? 0 : middle > top ? -less / 2 : middle < bottom ? less / 2 : 0;
    node->setPositionY(at.y + closer - sinks);
  }
  frame->setContentWH(whole_frame.width, whole_frame.height - spare - below);
}
