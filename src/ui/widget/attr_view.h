// Lists of attributes, a line for each: its name, its value, and often what the next level brings. Windows
// make them in a node of their layout or at a place of it, which they fill:
//
//   attr = CreateAttrView1("grpAttr");     // Own<AttrView2>: names and values in two columns
//   attr->SetData(row["attrs"]);
//   next = CreateAttrView("phAttr");       // Own<AttrAlignView>: beside each stands what it will be more
//   next->SetData(attrs, next_attrs);
//
// Attributes are lists of {type, value, job}, as configuration has them. Colours are those of COLORSTR.
#pragma once
#include <map>

#include "engine/text/rich_text.h"
#include "engine/widgets/scroll_view.h"
#include "ui/panel.h"

class AttrViewBase : public Object {
 public:
  struct Look {
    float item_width = 400, item_height = 25, font_size = 20;
    float right_x = 250;       // where the second column begins
    std::string item_bg = "";  // of each line; "": none
    Rect cap_rect = {};        // its part that stretches
    float bg_x = 0;            // where it begins
  };
  void Create(const Look& look) { look_ = look; }
  void Delete() override;
  XScrollView* GetView() const { return view; }
  void SetVisible(bool visible) { view->setVisible(visible); }

  void SetContentWH(float width, float height);  // else it is as high as its lines
  void SetStyle(float gap) { item_interval = gap; }
  void SetItemInterval(float gap);  // the same, at once
  float GetItemInterval() const { return item_interval; }
  void SetBackground(const std::string& path, Rect cap = {});
  void SetTextAlignment(RichHAlignment horizontal, RichVAlignment vertical);
  void SetDefTitleText(const std::string& text) { def_title = text; }  // in place of attributes
  // "": those that the attributes have themselves, or else the usual ones.
  void SetColor(std::string_view type, std::string_view value, std::string_view up = COLORSTR::GREEN);

  int GetItemCount() const { return int(lines_.size()); }
  void ScrollTo(float y);  // from the top

 protected:
  struct Row {
    std::string text, extra;  // of the two columns, with marks
    bool operator==(const Row&) const = default;
  };
  virtual void Flush() = 0;
  void Show(const std::vector<Row>& rows);

  std::string type_str_color{COLORSTR::TU1}, value_str_color{COLORSTR::WHITE_1},
      up_str_color{COLORSTR::GREEN};
  std::string def_title;
  bool alignCenter = false;

 private:
  struct Line {
    Node node;
    Ref<XRichText> text, extra;
    Row row = {};
    bool rolls = false;
  };
  Line AddLine() const;
  void Roll(Line& line) const;
  void LayOut();

  Ref<XScrollView> view = XScrollView::create();
  Look look_;
  RichHAlignment horizontal_align = HA_LEFT;
  RichVAlignment vertical_align = VA_CENTER;
  float item_interval = 2;
  std::vector<Line> lines_;
  Node img_bg, txt_none;
  bool fix_size = false;
};

// One text for each: "生命: 300 ↑50". More lines may follow, as they are.
class AttrView : public AttrViewBase {
 public:
  void SetData(const Value& attrs, const Value& plus = {}, const Value& extra_lines = {});
  void SetSpecialName(std::map<int, std::string> names) { specialName = std::move(names); }  // by type

 private:
  void Flush() override;
  Value attr_cfg, plus_cfg, extra_cfg;
  std::map<int, std::string> specialName;
};

// Names and values in two columns. Names that are too long for theirs move to and fro in it.
class AttrView2 : public AttrViewBase {
 public:
  void SetData(const Value& attrs);
  void ExpandOne(const std::string& name, const std::string& value);  // one more line

  void SetIsPlusAttr(bool plus) { is_plus = plus; }  // only values, as gains: for a list beside another
  void FormatPrefix(const std::string& text) { prefixStr = text; }  // before each value, in place of its "+"
  void SetAlignCenter(bool centred) { alignCenter = centred; }      // few lines stand in the middle
  void SetSpecialName(std::map<int, std::string> names) { specialName = std::move(names); }  // by type
  struct SpecialColor {
    std::string name, value;
  };
  void SetSpecialColor(std::map<int, SpecialColor> colors) { specialColor = std::move(colors); }

 protected:
  // What stands on the lines: {type, type_str, value_str} of each, and type_color and value_color where it has
  // its own. For lists of another kind than attributes of the role.
  virtual Value GetAttrData(const Value& attrs) const;

 private:
  void Flush() override;
  Value attr_cfg;
  std::vector<Row> rows_;
  bool is_plus = false;
  std::optional<std::string> prefixStr;
  std::map<int, std::string> specialName;
  std::map<int, SpecialColor> specialColor;
};

// A text for each, and behind it what the next list has more.
class AttrAlignView : public AttrViewBase {
 public:
  AttrAlignView();
  // `just_add`: the second list is the gain itself. Without a first list its attributes begin at 0.
  void SetData(const Value& attrs, const Value& next = {}, bool just_add = false);
  void SetTextData(const Value& texts);                     // lines as they are
  void SetNeedAddZero(bool shows) { needAddZero = shows; }  // a gain of 0 when nothing grows

 private:
  void Flush() override;
  Value attr_cfg, plus_cfg, text_cfg;
  bool just_add = false, needAddZero = false;
};
