// Tables of attributes, a row for each: its name, its value, and often what the next level makes of it. Windows make them in a
// node of their layout or at a place of it. The rows share its height: they stand closer the more there are, and few in a
// large place become tiles.
//
//   attr = CreateAttrView1("grpAttr");     // Own<AttrView2>: names and values
//   attr->SetData(row["attrs"]);
//   next = CreateAttrView("phAttr");       // Own<AttrAlignView>: behind each value the next one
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
  void Delete() override;
  XScrollView* GetView() const { return view; }
  void SetVisible(bool visible) { view->setVisible(visible); }

  void SetContentWH(float width, float height);
  void SetItemInterval(float gap);  // at least so much from row to row
  float GetItemInterval() const { return item_interval; }
  void SetBackground(const std::string& path, Rect cap = {});
  void SetTextAlignment(RichHAlignment horizontal);                    // of rows that are one text
  void SetDefTitleText(const std::string& text) { def_title = text; }  // in place of attributes
  // "": those that the attributes have themselves, or else the usual ones.
  void SetColor(std::string_view type, std::string_view value, std::string_view up = "");

  int GetItemCount() const { return int(rows_.size()); }
  void ScrollTo(float y);  // from the top

 protected:
  struct Row {
    struct Word {
      std::string text, color;
      bool operator==(const Word&) const = default;
    };
    Word name, value, next;
    bool is_gain = false;  // `next` comes on top of the value
    std::string text;      // with marks, in place of all that
    bool operator==(const Row&) const = default;
  };
  virtual void Flush() = 0;
  void Show(std::vector<Row> rows);
  // The first colour that is there.
  Row::Word NameOf(const Value& row, const std::string& name = "", const std::string& color = "") const;
  Row::Word ValueOf(const Value& row, const std::string& value, const std::string& color = "") const;
  Row::Word NextOf(const Value& row) const;

  std::string type_str_color, value_str_color, up_str_color;
  std::string def_title;
  bool alignCenter = false;

 private:
  struct Cells;
  void Build();
  void PutOnTiles(const std::vector<XNode*>& tiles) const;
  void PutOnLines(const std::vector<XNode*>& lines) const;

  Ref<XScrollView> view = XScrollView::create();
  RichHAlignment horizontal_align = HA_LEFT;
  float item_interval = 0;
  std::vector<Row> rows_;
  Node table_, img_bg, txt_none;
};

// What each has, and what comes on top of it: 生命 300 ↑50. More lines may follow, as they are.
class AttrView : public AttrViewBase {
 public:
  void SetData(const Value& attrs, const Value& plus = {}, const Value& extra_lines = {});
  void SetSpecialName(std::map<int, std::string> names) { specialName = std::move(names); }  // by type

 private:
  void Flush() override;
  Value attr_cfg, plus_cfg, extra_cfg;
  std::map<int, std::string> specialName;
};

// Names and values. Names that are too long for their column move to and fro in it.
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
  std::vector<Row> lines_;
  bool is_plus = false;
  std::optional<std::string> prefixStr;
  std::map<int, std::string> specialName;
  std::map<int, SpecialColor> specialColor;
};

// What each is now, and what the next list makes of it.
class AttrAlignView : public AttrViewBase {
 public:
  // `just_add`: the second list is the gain itself. Without a first list its attributes begin at 0.
  void SetData(const Value& attrs, const Value& next = {}, bool just_add = false);
  void SetTextData(const Value& texts);                     // lines as they are
  void SetNeedAddZero(bool shows) { needAddZero = shows; }  // the same value again when nothing grows

 private:
  void Flush() override;
  Value attr_cfg, plus_cfg, text_cfg;
  bool just_add = false, needAddZero = false;
};
