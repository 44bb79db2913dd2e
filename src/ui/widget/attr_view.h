// Tables of attributes, a row for each: its name, its value, and often what the next level makes of it. Windows make them in a
// node of their layout or at a place of it. The rows share its height: they stand closer the more there are, and few in a
// large place become tiles.
//
//   attr = CreateAttrView1("grpAttr");     // Own<AttrView>: names and values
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
  XScrollView* GetView() const { return view_; }
  void SetVisible(bool visible) { view_->setVisible(visible); }

  void SetContentWH(float width, float height);
  void SetDefTitleText(const std::string& text) { def_title = text; }  // in place of attributes
  // "": those that the attributes have themselves, or else the usual ones.
  void SetColor(std::string_view type, std::string_view value, std::string_view up = "");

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

 private:
  struct Cells;
  void Build();
  void PutOnTiles(const std::vector<XNode*>& tiles) const;
  void PutOnLines(const std::vector<XNode*>& lines) const;

  Ref<XScrollView> view_ = XScrollView::create();
  std::vector<Row> rows_;
  Node table_, txt_none_;
};

// Names and values, and what comes on top of them: 生命 300 ↑50. More lines may follow, as they are.
class AttrView : public AttrViewBase {
 public:
  void SetData(const Value& attrs, const Value& plus = {}, const Value& extra_lines = {});
  void SetSpecialName(std::map<int, std::string> names) { specialName_ = std::move(names); }  // by type

 private:
  void Flush() override;
  Value attr_cfg_, plus_cfg_, extra_cfg_;
  std::map<int, std::string> specialName_;
};

// What each is now, and what the next list makes of it.
class AttrAlignView : public AttrViewBase {
 public:
  // `just_add`: the second list is the gain itself. Without a first list its attributes begin at 0.
  void SetData(const Value& attrs, const Value& next = {}, bool just_add = false);

 private:
  void Flush() override;
  Value attr_cfg_, plus_cfg_;
  bool just_add_ = false;
};
