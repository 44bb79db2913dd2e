// A line of text in a narrow place: one that is too long moves to and fro, so that all of it can be read. It can be the name of an item,
// whose tip opens at a press.
//
//   name = New<RollTxtView>(Ph("phName"), RollTxtView::WithIcon);
//   name->SetItem(row["award"]);
#pragma once
#include "net/common_reader.h"
#include "ui/panel.h"

class RollTxtView : public Object {
 public:
  enum Style { Plain, WithIcon };  // of the item, at the left
  static constexpr float IconWidth = 45;

  explicit RollTxtView(const Placeholder& at, Style style = Plain);
  void Delete() override;
  const Node& GetView() const { return view_; }

  struct Look {
    float size = 18;
    Color3B color = COLOR3B::TU1;
    bool centred = false;
    float seconds = 3;  // of its way to the end
  };
  void SetText(const std::string& markup, const Look& look);
  void SetText(const std::string& markup) { SetText(markup, Look()); }
  // The item's name in its colour, and its "count" if it has one. `item`: in any form that ItemApi::ToItem
  // knows.
  void SetItem(const Value& item, const Look& look);
  void SetItem(const Value& item) { SetItem(item, Look()); }
  void CanClick(bool can) { view_.SetTouchEnabled(can); }

 private:
  const float width_, height_;
  Node view_, text_, icon_;
  std::shared_ptr<ItemDataWrapper> item_;
};

// The same for a label, after each SetText: while its text is longer than `width`, it moves to and fro. 0: the label's own width.
void RollText(const Node& label, float width = 0);
