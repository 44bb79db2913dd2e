// Base of all that is built from a layout: a window, a page, an entry of a list. Its nodes have the names of
// the layout.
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

// "btnDo"; {"labAttr", 3} is "labAttr3", for nodes in a row.
class NodeName {
 public:
  NodeName(const char* name) : name_(name) {}
  NodeName(const std::string& name) : name_(name) {}
  NodeName(const std::string& name, int number) : name_(name + std::to_string(number)) {}
  const std::string& Str() const { return name_; }

 private:
  std::string name_;
};

// A place in the layout for a widget that code creates: an item cell, a list, a model. x and y are its
// middle.
struct Placeholder {
  float x = 0, y = 0, w = 0, h = 0;
  Node parent;
  Value part;  // the layout's part; its children are the layout of a list's entries
};

class Panel : public Feature {
 public:
  // A node of the layout. A missing name is logged once; check optional ones with Has.
  Node N(const NodeName& name) const;
  bool Has(const NodeName& name) const;
  const Placeholder& Ph(const NodeName& name) const;
  bool HasPh(const NodeName& name) const { return ph_list.contains(Name::Known(name.Str())); }

  // See Node::AddClickEventListener.
  void Click(const NodeName& name, std::function<void()> call, std::optional<bool> press_scale = {},
             double interval = 0.2);
  void SetBtn(const NodeName& name, const Value& title, bool enabled = true, bool red_dot = false);

  // --- widgets at a place of the layout; their node gets the name of the place ---
  // `cell` is the place with the layout of an entry. See list/list_view.h.
  Own<ListView> CreateListView(const NodeName& place, const NodeName& cell, RenderClass render,
                               std::optional<AnyCall> select = {}, ScrollDir direction = ScrollDir::Vertical);
  // `line_count`: entries in a line; `line_dis`: distance from line to line. See grid/grid_scroll.h.
  Own<GridScroll> CreateGridScroll(const NodeName& place, std::optional<NodeName> cell, RenderClass render,
                                   int line_count, float line_dis, std::optional<AnyCall> select = {},
                                   ScrollDir direction = ScrollDir::Vertical);
  // A grid with pages. See grid/base_grid.h.
  Own<BaseGrid> CreateBaseGrid(const NodeName& place, GridConfig config);
  // A list on two levels, which may have renders of their own. See list/accordion.h.
  Own<Accordion> CreateAccordion(const NodeName& place, TreeClass render, std::optional<AnyCall> select = {},
                                 TreeClass child_render = nullptr);
  // A cell for one item, ItemCell or a subclass: CreateItemCell<BagCell>("phItem"). See item/item_cell.h.
  template <class T = ItemCell>
  Own<T> CreateItemCell(const NodeName& place);
  // The same without touch events.
  template <class T = ItemCell>
  Own<T> CreateItemPicture(const NodeName& place);
  // A row of items. See item/item_list_view.h.
  Own<ItemListView> CreateItemListView(const NodeName& place, RenderClass cell = nullptr);
  Own<ItemListView> CreateItemRow(const NodeName& place, float gap = 10);  // in the middle of its place

  // A number made of pictures; their paths begin with `root`. See widget/number_bar.h.
  template <class T = NumberBar>
  Own<T> CreateNumText(const NodeName& place, const std::string& root, float space = 0);

  // An animated model by its number, of a monster, a role, wings: model->Show(1400). See
  // widget/model_animate.h.
  template <class F>
  Own<ModelAnimate> CreateModel(const NodeName& place, F path);  // ResPath::GetRoleBigAnimPath

  // Attributes, in a node or at a place. See widget/attr_view.h.
  Own<AttrAlignView> CreateAttrView(const NodeName& where);  // each value, and its gain at the next level
  Own<AttrView> CreateAttrView1(const NodeName& where);      // names, values and gains

  Node CreateEdit(const NodeName& place);  // for a line of text

  // Entries without a list: CreateCell makes one at a place, CreateCellGroup at the places phPos1, phPos2...,
  // CreateCircleCellGroup around a node. `cell` is the place with the layout of an entry. CreateStarLine
  // joins them by lines. See widget/cell_group.h.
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

  // --- updates of nodes of the layout ---
  // Animates a bar: `total_time` seconds for its whole length, 0: at once. See widget/progress_bar.h.
  Own<ProgressBar> CreateProgressBar(const NodeName& bar, double total_time = 0, float percent = 0);

  // Updates a text each second: TimerTxt("richTime", ON(GetTimeStr)). See widget/timer_txt_control.h.
  template <class F>
  TimerTxtControl* TimerTxt(const NodeName& text, F format, double interval = 1) {
    if constexpr (std::is_invocable_v<F, int>)
      return RunTimerTxt(text, std::move(format), interval);
    else
      return RunTimerTxt(
          text, [format = std::move(format)](int) mutable { return format(); }, interval);
  }

  void PutAt(const NodeName& place, XNode* widget, int z = 99);  // centres the widget there

  // Tabs for records of the tree of windows, with their names, red dots and conditions. See list/tabbar.h.
  Own<Tabbar> CreateTabbar(Node parent, float x, float y, const std::vector<ViewKey>& records,
                           std::function<void(int index)> select, bool vertical = false,
                           const std::string& image = "");
  // An underlined text to press.
  Node CreateCommonLink(const Value& text, float x, float y, Node parent,
                        std::function<void()> click = nullptr, int z = 99, float size = 18);

  virtual Node OnGetUiNode(const std::string& name);  // for guides; overridden for nodes that no layout has
  virtual std::string GetPanelName() const;           // for the log

  // The named nodes and places of the layouts, and widgets added by PutAt. Of two with the same name the later one is found.
  std::unordered_map<Name, Node> node_t_list;
  std::unordered_map<Name, Placeholder> ph_list;

 private:
  TimerTxtControl* RunTimerTxt(const NodeName& text, std::function<std::string(int tick)> format,
                               double interval);
};
