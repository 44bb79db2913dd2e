// What is built from a layout: a window, a page, an entry of a list. Its nodes go by the names that they have
// there.
#pragma once
#include <unordered_map>

#include "engine/widgets/scroll_view.h"
#include "ui/feature.h"
#include "ui/node.h"

class Accordion;
class AccordionItemRender;
class AttrAlignView;
class AttrView;
class BaseGrid;
class BaseRender;
class GridScroll;
class ItemCell;
class ItemListView;
class ListView;
class ModelAnimate;
class NumberBar;
class ProgressBar;
class Tabbar;
class TimerTxtControl;
struct GridConfig;
using RenderClass = Own<BaseRender> (*)();  // ClassOf<Cell>()
using TreeClass = Own<AccordionItemRender> (*)();

// "btnDo"; {"labAttr", 3} is "labAttr3", one of a row.
class NodeName {
 public:
  NodeName(const char* name) : name_(name) {}
  NodeName(const std::string& name) : name_(name) {}
  NodeName(const std::string& name, int number) : name_(name + std::to_string(number)) {}
  const std::string& Str() const { return name_; }

 private:
  std::string name_;
};

// A place that the layout keeps for what code makes: an item cell, a list, a model. The point is its middle.
struct Placeholder {
  float x = 0, y = 0, w = 0, h = 0;
  Node parent;
  Value part;  // its record; what stands in that is for the entries of a list
};

class Panel : public Feature {
 public:
  // A node of the layout. A name that isn't there is logged once; ask with Has when that may be so.
  Node N(const NodeName& name) const;
  bool Has(const NodeName& name) const;
  const Placeholder& Ph(const NodeName& name) const;
  bool HasPh(const NodeName& name) const { return ph_list.contains(Name::Known(name.Str())); }

  // A press within the interval after one that counted is dropped. `press_scale`: whether it grows under the
  // finger.
  void Click(const NodeName& name, std::function<void()> call, std::optional<bool> press_scale = {},
             double interval = 0.2);
  void SetBtn(const NodeName& name, const Value& title, bool enabled = true, bool red_dot = false);

  // --- widgets at a place of the layout, which from then on is the name of their node ---
  // `cell` is the place that holds the nodes of one entry. See list/list_view.h.
  Own<ListView> CreateListView(const NodeName& place, const NodeName& cell, RenderClass render,
                               std::optional<AnyCall> select = {}, ScrollDir direction = ScrollDir::Vertical);
  // So many entries in a line, and so far from line to line. See grid/grid_scroll.h.
  Own<GridScroll> CreateGridScroll(const NodeName& place, std::optional<NodeName> cell, RenderClass render,
                                   int line_count, float line_dis, std::optional<AnyCall> select = {},
                                   ScrollDir direction = ScrollDir::Vertical);
  // The same on pages that are turned. See grid/base_grid.h.
  Own<BaseGrid> CreateBaseGrid(const NodeName& place, GridConfig config);
  // A list on two levels, which may have renders of their own. See list/accordion.h.
  Own<Accordion> CreateAccordion(const NodeName& place, TreeClass render, std::optional<AnyCall> select = {},
                                 TreeClass child_render = nullptr);
  // One item, of the common cells or of a subclass: CreateItemCell<BagCell>("phItem"). See item/item_cell.h.
  template <class T = ItemCell>
  Own<T> CreateItemCell(const NodeName& place);
  // The same as a mere picture: a press is one on what it stands on.
  template <class T = ItemCell>
  Own<T> CreateItemPicture(const NodeName& place);
  // A row of items. See item/item_list_view.h.
  Own<ItemListView> CreateItemListView(const NodeName& place, RenderClass cell = nullptr);
  Own<ItemListView> CreateItemRow(const NodeName& place, float gap = 10);  // in the middle of its place

  // A number in pictures, whose paths begin with the root. See widget/number_bar.h.
  template <class T = NumberBar>
  Own<T> CreateNumText(const NodeName& place, const std::string& root, float space = 0);

  // A monster, a role, wings, shown by their numbers: model->Show(1400). See widget/model_animate.h.
  template <class F>
  Own<ModelAnimate> CreateModel(const NodeName& place, F path);  // ResPath::GetRoleBigAnimPath

  // Attributes, in a node or at a place. See widget/attr_view.h.
  Own<AttrAlignView> CreateAttrView(const NodeName& where);  // with what they will be more
  Own<AttrView> CreateAttrView1(const NodeName& where);      // names, values, and what comes on top of them

  Node CreateEdit(const NodeName& place);  // for a line of text

  // Entries that stand in no list: at a place, at the places phPos1, phPos2..., or around a node. `cell` is
  // the place that holds the nodes of one. Lines join them. See widget/cell_group.h.
  template <class T>
  Own<T> CreateCell(const NodeName& place, const NodeName& cell, int index = 0);
  template <class T>
  std::vector<Own<T>> CreateCellGroup(int count, const NodeName& cell,
                                      const std::optional<AnyCall>& click = {});
  template <class T>
  std::vector<Own<T>> CreateCircleCellGroup(const NodeName& centre, float radius, int count,
                                            const NodeName& cell, float start = 90);
  template <class T, class Cell>
  std::vector<Own<T>> CreateStarLine(const std::vector<Own<Cell>>& cells, const NodeName& line);

  // --- life for nodes of the layout ---
  // Moves a bar to its percentage. See widget/progress_bar.h.
  Own<ProgressBar> CreateProgressBar(const NodeName& bar, double total_time = 0, float percent = 0);

  // Writes a text anew each second: TimerTxt("richTime", ON(GetTimeStr)). See widget/timer_txt_control.h.
  template <class F>
  TimerTxtControl* TimerTxt(const NodeName& text, F format, double interval = 1) {
    if constexpr (std::is_invocable_v<F, int>)
      return RunTimerTxt(text, std::move(format), interval);
    else
      return RunTimerTxt(
          text, [format = std::move(format)](int) mutable { return format(); }, interval);
  }

  void PutAt(const NodeName& place, XNode* widget, int z = 99);  // its middle in the place's

  // Tabs for records of the tree of windows, with their names, red dots and conditions. See list/tabbar.h.
  Own<Tabbar> CreateTabbar(Node parent, float x, float y, const std::vector<ViewKey>& records,
                           std::function<void(int index)> select, bool vertical = false,
                           const std::string& image = "");
  // An underlined text to press.
  Node CreateCommonLink(const Value& text, float x, float y, Node parent,
                        std::function<void()> click = nullptr, int z = 99, float size = 18);

  virtual Node OnGetUiNode(const std::string& name);  // for guides, which also point at what no layout has
  virtual std::string GetPanelName() const;           // for the log

  // Filled by the layouts; a later node takes the name of an earlier one.
  std::unordered_map<Name, Node> node_t_list;
  std::unordered_map<Name, Placeholder> ph_list;

 private:
  TimerTxtControl* RunTimerTxt(const NodeName& text, std::function<std::string(int tick)> format,
                               double interval);
};
