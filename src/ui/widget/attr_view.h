// Tables of attributes, a row for each: its name, its value, and often the value at the next level. Windows create them in a node or at a
// place of their layout. The rows share its height; a few rows in a large place become tiles.
//
//   attr = CreateAttrView1("grpAttr");     // Own<AttrView>: names and values
//   attr->SetData(row["attrs"]);
//   next = CreateAttrView("phAttr");       // Own<AttrAlignView>: behind each value its gain at the next level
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
  XScrollView* GetView() const { return view_; }
  void SetVisible(bool visible) { view_->setVisible(visible); }

  void SetContentWH(float width, float height);
  void SetDefTitleText(const std::string& text) { def_title = text; }  // shown if there are no attributes
  // "": the colour of the attribute itself, or else the default one.
  void SetColor(std::string_view type, std::string_view value, std::string_view up = "");

  void ScrollTo(float y);  // from the top

 protected:
  struct Row {
    struct Word {
      std::string text, color;
      bool operator==(const Word&) const = default;
    };
    Word name, value, gain;
    std::string text;  // with marks, replaces the other fields
    bool operator==(const Row&) const = default;
  };
  virtual void Flush() = 0;
  void Show(std::vector<Row> rows);
  // In `color`, or else the first other colour that is set.
  Row::Word NameOf(const Value& row, const std::string& name = "", const std::string& color = "") const;
  Row::Word ValueOf(const Value& row, const std::string& value, const std::string& color = "") const;
  Row::Word GainOf(const Value& row) const;

  std::string type_str_color, value_str_color, up_str_color;
  std::string def_title;

 private:
  struct Cells;
  void Build();
  void PutOnTiles(const std::vector<XNode*>& tiles) const;
  void PutOnLines(const std::vector<XNode*>& lines) const;

  Ref<XScrollView> view_ = XScrollView::create();
  std::vector<Row> rows_;
  Node table_, txt_none_;
};

// Names and values, and the gains on them: 生命 300 ↑50. `extra_lines` follow as texts with marks. All lines have the same colours.
class AttrView : public AttrViewBase {
 public:
  AttrView() {
    type_str_color = COLORSTR::TU1;
    value_str_color = COLORSTR::WHITE_1;
  }
  void SetData(const Value& attrs, const Value& plus = {}, const Value& extra_lines = {});
  void SetSpecialName(std::map<int, std::string> names) { specialName_ = std::move(names); }  // by type

 private:
  void Flush() override;
  Value attr_cfg_, plus_cfg_, extra_cfg_;
  std::map<int, std::string> specialName_;
};

// Current values, and their gains up to the next list: 生命 300 ↑50.
class AttrAlignView : public AttrViewBase {
 public:
  // `just_add`: the second list has the gains themselves. Without a first list all values are 0.
  void SetData(const Value& attrs, const Value& next = {}, bool just_add = false);

 private:
  void Flush() override;
  Value attr_cfg_, plus_cfg_;
  bool just_add_ = false;
};
