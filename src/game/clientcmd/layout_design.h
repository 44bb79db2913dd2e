// Tools for layouts in a running client: points and rectangles that show their position from the middle of the screen, widgets that can be
// moved, and a saved set of windows.
#pragma once
#include "feature.h"

class LayoutDesign : public Feature {
 public:
  void Delete() override;

  void AddPoint();
  void ClearAllPoint();
  void AddRect();  // between the first two points
  void ClearAllRect();

  void ChangeDesignState();  // while it is on, a touch selects a widget, and a drag moves it
  void SetNodeVisible();     // hides or shows the selected one

  void SetViewMarkData();  // saves the open windows
  void OpenQuickView();

 private:
  struct PointMark {
    Node point_root, move_mark, mark_pos_text, row_line, column_line;
    void MoveTo(Point at) const;
  };
  void DesignTouchBegan(Point at);
  void DesignTouchMoved(Point at);
  void Search(const XNode& among, Point at);

  std::vector<PointMark> point_list_;
  std::vector<Node> rect_list_;
  Node design_layout_, select_node_;
  Point began_point_, node_began_;
};
