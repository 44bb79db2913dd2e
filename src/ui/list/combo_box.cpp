/*
 * Shows labelled entries in a box that is built anew at each opening, as their number, the width
 * and the place may differ. SetDataAndOpen stores its arguments first, because OpenCallBack reads
 * them from the members. A press on a row goes through the inner list to SelectSettingIndex, which
 * closes the box and reports the entry.
 */
#include "ui/list/combo_box.h"

#include <algorithm>

#include "ui/render_unit.h"
#include "ui/xui.h"

namespace {
constexpr float kRow = 55, kButton = 47, kEdge = 5;
}  // namespace

struct ComboBox::Cell : BaseRender {
  void CreateChildCallBack() override {
    AddGround("btn_107");
    select_effect = AddGround("btn_107_select");
    const Size size = view->getContentSize();
    auto text = XUI::CreateRichText(size.width / 2, size.height / 2, size.width - 8, 23);
    XUI::RichTextAlignAndSpace(*text);
    label_ = Node(view).Add(text);
  }
  void OnFlush() override { label_.ParseRichText(data["label"], 19); }

  Node AddGround(const char* name) {
    const Size size = view->getContentSize();
    return Node(view).Add(XUI::CreateImageViewScale9(size.width / 2, size.height / 2, size.width - 8, kButton,
                                                     ResPath::GetCommonBtn(name)));
  }
  Node label_;
};

void ComboBox::InitSkin() {
  is_any_click_close = true;
  zorder = COMMON_CONSTS::PANEL_MAX_ZORDER;  // above the window that opens it
}

void ComboBox::SetDataAndOpen(const Value& entries, AnyCall choose, std::optional<Point> at, int selected,
                              float width, float most_height) {
  data_t_ = entries;
  call_back_ = Tie(std::move(choose.call));
  openPoint_ = at;
  selectIndex_ = selected;
  viewW_ = width;
  viewMaxH_ = most_height;
  // An open box is rebuilt in place with the new arguments.
  IsOpen() ? OpenCallBack() : Open();
}

void ComboBox::OpenCallBack() {
  const int count = int(data_t_.Count());
  // Three entries need 3 * 55 + 20 = 185; ten would need 570, so with the default limit of 430
  // they scroll.
  const float height = std::min(float(count) * kRow + 4 * kEdge, viewMaxH_);
  const float middle = (GlobalData::screen_h - height) / 2;
  const Point at = openPoint_.value_or(Point{GlobalData::screen_w / 2, middle});
  root_node->removeAllChildren();
  root_node->setAnchorPoint(0, 0);
  root_node->setContentWH(viewW_, height);
  // A box that would stick out at the top of the screen is centred vertically instead, but keeps
  // its x.
  root_node->setPosition(at.x, at.y + height > GlobalData::screen_h ? middle : at.y);
  const Node root(root_node);
  root.Add(XUI::CreateImageViewScale9(viewW_ / 2, height / 2, viewW_, height,
                                      ResPath::GetCommonPanel2("ty_di_tips")));

  // Converts an index of the entries to one of the list, and back.
  auto turned = [=, this](int index) { return desSetData ? index : count + 1 - index; };
  // With desSetData false, row 1 of 4 shows entry 4 and row 4 shows entry 1. The conversion is its
  // own inverse, so it serves the selection and the callback too.
  Value rows = Value::NewTable();
  for (int i = 1; i <= count; ++i) rows.Push(data_t_[turned(i)]);
  list_ = New<ListView>();
  root.Add(list_->CreateView({.x = viewW_ / 2,
                              .y = height / 2,
                              .width = viewW_,
                              .height = height - 2 * kEdge,
                              .itemRender = ClassOf<Cell>(),
                              .ui_config = {{"w", viewW_}, {"h", kRow}}}));
  // Has to precede SetDataList, which then draws the cells and lays them out at once.
  list_->SetIsUseStepCalc(false);
  list_->SetMargin(kEdge);
  list_->SetDataList(rows);
  // Index 0 matches no cell and leaves nothing chosen, so it must not be turned.
  list_->ChangeToIndex(selectIndex_ ? turned(selectIndex_) : 0);
  list_->SetSelectCallBack([=, this](int row) { SelectSettingIndex(turned(row)); });
}

void ComboBox::SelectSettingIndex(int index) {
  Close();
  call_back_({index, data_t_[index]});  // may open it again
}
