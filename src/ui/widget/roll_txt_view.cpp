/*
 * Shows a line of text in a clipped window and, where it is wider than that window, moves it left
 * by the excess and back without end. RollTxtView builds its own nodes: the view holds the icon
 * and the window, and the window holds the rich text. SetItem turns an item into markup and hands
 * it to SetText, which measures the text and starts the movement. RollText does the same for an
 * existing label and keeps its state in fields of the label itself.
 */
#include "ui/widget/roll_txt_view.h"

#include "core/color_def.h"
#include "game/bag/api.h"
#include "game/tip/api.h"
#include "ui/widget/common_action.h"
#include "ui/xui.h"

RollTxtView::RollTxtView(const Placeholder& at, Style style)
    : width_(at.w - (style == WithIcon ? IconWidth : 0)), height_(at.h) {
  view_ = at.parent.Add(XUI::CreateLayout(at.x, at.y, at.w, at.h), 99);
  // The listener reads item_ at the moment of the press, so it serves whatever item was set last,
  // and does nothing while there is none.
  view_.AddClickEventListener(Tie([this] {
    if (item_) TipApi::OpenItem(item_, EquipTip::FROM_NORMAL);
  }));
  if (style == WithIcon) {
    const Point middle{IconWidth / 2, height_ / 2};
    view_.Add(XUI::CreateImageView(middle.x, middle.y, ResPath::GetCommon1("ty_frame_icon"))).SetScale(0.5f);
    icon_ = view_.Add(XUI::CreateImageView(middle.x, middle.y)).SetScale(0.5f);
  }
  // Layouts are placed by their middle. With an icon and a place 200 wide, width_ is 155 and the
  // middle 122.5, so the window covers 45 to 200, right of the icon.
  auto window = XUI::CreateLayout(at.w - width_ / 2, height_ / 2, width_, height_);
  window->setClippingEnabled(true);
  text_ = view_.Add(window).Add(XUI::CreateRichText(0, height_ / 2)).SetAnchorPoint(0, 0.5f);
}

void RollTxtView::Delete() {
  view_.Remove();
  Object::Delete();
}

void RollTxtView::SetText(const std::string& markup, const Look& look) {
  text_.StopAllActions().ParseRichText(markup, look.size, look.color);
  auto& rich = *text_.As<XRichText>();
  // The width is read right below, so the new text has to be laid out now.
  rich.layoutNow();
  // Negative if the text is too long: a text of 200 in a window of 155 gives -45, so it moves 45
  // to the left and back. A centred text of 100 has 55 to spare and starts at 27.5.
  const float room = width_ - rich.getLayoutSize().width;
  text_.SetPosition(room > 0 && look.centred ? room / 2 : 0, height_ / 2);
  if (room < 0)
    text_.RunAction(
        RepeatForever(Sequence({MoveBy(look.seconds, {room, 0}), MoveBy(look.seconds, {-room, 0})})));
}

void RollTxtView::SetItem(const Value& item, const Look& look) {
  item_ = ItemApi::ToItem(item);
  if (!item_) return SetText("", look);
  const ItemCfgPtr cfg = ItemApi::GetItemConfig(int(item_->item_id));
  icon_.SetImage(ResPath::GetItem(cfg->icon));
  const std::string count = item["count"] ? " x" + item["count"].Str() : "";
  SetText("{color;" + UInt2Str(cfg->color) + ";" + ItemApi::GetItemShowName(item_, cfg) + "}" + count, look);
}

void RollText(const Node& label, float width) {
  constexpr float kSeconds = 3;  // of its way to the end
  auto* text = label.As<XText>();
  if (!text) return;
  // The label remembers the text of the previous call. An unchanged text returns here, before the
  // movement could be set back to its start.
  std::string& shown = text->Field<std::string>("rolled");
  if (std::exchange(shown, text->getString()) == text->getString()) return;  // its movement goes on
  Node window = text->Field<Node>("window");
  // Once the label has a window, that window's size counts and `width` has no more effect.
  const Size size = text->getContentSize(),
             room = window ? window.GetContentSize() : Size{width > 0 ? width : size.width, size.height};
  const float over = std::max(text->getTextBox().width - room.width, 0.f);
  if (!window) {
    if (!over) return;
    // The window starts at the label's lower left corner: a label of 100 x 20 with its anchor in
    // the middle, at (200, 50), has it at (150, 40).
    const Point anchor = text->getAnchorPoint(),
                corner = label.GetPosition() - Point{anchor.x * size.width, anchor.y * size.height};
    auto place =
        XUI::CreateLayout(corner.x + room.width / 2, corner.y + room.height / 2, room.width, room.height);
    place->setClippingEnabled(true);
    // This comes before the label is removed, as its parent and z-order are needed to put the
    // window in its place.
    text->Field<Node>("window") = window = label.GetParent().Add(place, text->getLocalZOrder());
    // Holds the label while it has no parent.
    const Ref<XNode> kept(text);
    label.Remove();
    window.Add(kept);
    label.SetAnchorPoint(0, 0);
  }
  // A text of 140 in a room of 100 has 40 over, so the label becomes 140 wide. A later text that
  // fits brings it back to 100.
  text->setContentWH(room.width + over, room.height);
  label.StopAllActions().SetPosition(0, 0);
  if (over)
    label.RunAction(RepeatForever(Sequence({MoveBy(kSeconds, {-over, 0}), MoveBy(kSeconds, {over, 0})})));
}
