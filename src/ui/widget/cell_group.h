// Single entries and groups of them outside of lists: at points of a layout, on a circle, joined by lines.
// Their classes are those of list entries (list/base_render.h).
//
//   cells = CreateCellGroup<Cell>(10, "phCell", ON(OnClickCell));  // at phPos1 to phPos10, if they exist
//   lines = CreateStarLine<StarLine>(cells, "phLine");             // or a class with a SetDistance(float length)
//   for (auto& cell : cells) cell->SetData(rows[cell->GetIndex()]);
#pragma once
#include "ui/list/base_render.h"

namespace CellGroup {
Point OnCircle(Point centre, float radius, float degrees);  // 0: to the right, 90: above
// Turns a picture that points to the right, so that it leads from one point to the other. Returns their
// distance.
float AdjustLineRotation(XNode* line, Point from, Point to);
}  // namespace CellGroup

// A line with the picture imgLine, which is bright while its data is true.
struct StarLine : BaseRender {
  void SetDistance(float length);
  void OnFlush() override { N("imgLine").SetGrey(!data).SetOpacity(data ? 255 : 90); }
};

template <class T>
Own<T> Panel::CreateCell(const NodeName& place, const NodeName& cell, int index) {
  auto made = New<T>();
  made->SetIndex(index);
  made->SetUiConfig(Ph(cell).part);
  PutAt(place, made->GetView());
  return made;
}

template <class T>
std::vector<Own<T>> Panel::CreateCellGroup(int count, const NodeName& cell,
                                           const std::optional<AnyCall>& click) {
  std::vector<Own<T>> cells;
  for (int i = 1; i <= count && HasPh({"phPos", i}); ++i) {
    cells.push_back(CreateCell<T>({"phPos", i}, cell, i));
    if (click) cells.back()->AddClickEventListener(*click);
  }
  return cells;
}

template <class T>
std::vector<Own<T>> Panel::CreateCircleCellGroup(const NodeName& centre, float radius, int count,
                                                 const NodeName& cell, float start) {
  std::vector<Own<T>> cells;
  const Node middle = N(centre);
  for (int i = 0; i < count; ++i) {
    auto made = New<T>();
    made->SetIndex(i + 1);
    made->SetUiConfig(Ph(cell).part);
    const float degrees = start - 360 * float(i) / float(count);
    middle.GetParent()
        .Add(made->GetView(), 50)
        .SetPosition(CellGroup::OnCircle(middle.GetPosition(), radius, degrees));
    cells.push_back(std::move(made));
  }
  return cells;
}

template <class T, class Cell>
std::vector<Own<T>> Panel::CreateStarLine(const std::vector<Own<Cell>>& cells, const NodeName& line) {
  std::vector<Own<T>> lines;
  for (size_t i = 1; i < cells.size(); ++i) {
    auto made = New<T>();
    made->SetUiConfig(Ph(line).part, true);
    XNode *from = cells[i - 1]->GetView(), *to = cells[i]->GetView();
    from->getParent()->addChild(made->GetView(), 98);  // below the cells
    made->SetDistance(CellGroup::AdjustLineRotation(made->GetView(), from->getPosition(), to->getPosition()));
    lines.push_back(std::move(made));
  }
  return lines;
}
