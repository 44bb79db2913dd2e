/*
 * Lays out texts, pictures and nodes as one flow of lines. Each box of the layout has an entry in
 * boxes_ at the same index, so both lists must grow and shrink together. Changes only mark the
 * layout as outdated and post one task. layoutNow then measures the boxes, breaks the lines and
 * moves the nodes. Reading the text box or visiting the node does this earlier if a change is
 * pending.
 */
#include "engine/text/rich_text.h"

#include "engine/engine.h"
#include "engine/render/pictures.h"
#include "engine/text/fonts.h"

Ref<XRichElementText> XRichElementText::create(const std::string& text, const std::string& font, float size,
                                               Color3B color, int opacity) {
  auto made = Make<XRichElementText>();
  made->text_ = text;
  made->style_.font = &Engine::Get<Fonts>().Get(font);
  made->style_.size = size;
  made->style_.color = {color, uint8_t(std::clamp(opacity, 0, 255))};
  return made;
}

void XRichElementText::enableOutline(Color4B color, float width) {
  style_.outline_color = color;
  style_.outline = width;
}

Ref<XRichElementCustom> XRichElementCustom::create(Ref<XNode> node) {
  if (!node) return nullptr;
  auto made = Make<XRichElementCustom>();
  made->node_ = node;
  return made;
}

void XRichText::Measure(size_t box) {
  const auto& [node, picture] = boxes_[box];
  if (picture) return layout_.SetBoxSize(box, picture->size);
  if (node->getParent() != this) return layout_.SetBoxSize(box, {});  // removed since
  // A nested rich text with a pending change would still report its old size.
  if (auto* rich = dynamic_cast<XRichText*>(node.get()); rich && rich->changed_) rich->layoutNow();
  auto* text = dynamic_cast<XTextWidget*>(node.get());
  // Mirrored nodes have a negative scale but still take up room: a 40 by 20 node at scale -0.5
  // counts as 20 by 10.
  float x = std::fabs(node->getScaleX()), y = std::fabs(node->getScaleY());
  Size size = node->getContentSize();
  layout_.SetBoxSize(box, {size.width * x, size.height * y}, text ? text->getBaseline() * y : 0);
}

void XRichText::AddBox(Box box) {
  boxes_.push_back(box);
  layout_.AddBox();
  Changed();
}

std::string XRichText::getString() const {
  return layout_.GetText([this](size_t box) {
    // A picture has no node, so the cast gives null and it adds nothing to the string.
    auto* text = dynamic_cast<XTextWidget*>(boxes_[box].node.get());
    return text ? text->getString() : "";
  });
}

void XRichText::pushBackElement(Ref<XRichElement> element) {
  if (!element) return;
  if (element->node_) {
    // A node without size is a background for the text that follows it.
    addChild(element->node_, element->node_->getContentSize().width > 0 ? 0 : -1);
    AddBox({element->node_, nullptr});
  } else {
    layout_.AddText(element->text_, element->style_);
    Changed();
  }
}

void XRichText::pushBackImage(const std::string& path, bool) {
  AddBox({nullptr, Engine::Get<Pictures>().Get(path)});
}

void XRichText::removeAllElements() {
  written_ = true;
  // boxes_ is emptied before the nodes are removed, so it never lists a node that is already gone.
  for (auto& box : std::exchange(boxes_, {}))
    if (box.node) removeChild(box.node);
  layout_.Clear();
  Changed();
}

void XRichText::setVerticalSpace(float space) {
  space_ = space;
  Changed();
}

void XRichText::setHorizontalAlignment(RichHAlignment alignment) {
  horizontal_ = alignment;
  Changed();
}

void XRichText::setVerticalAlignment(RichVAlignment alignment) {
  vertical_ = alignment;
  Changed();
}

void XRichText::setContentWH(float width, float height) {
  XWidget::setContentWH(width, height);
  Changed();
}

void XRichText::setIgnoreSize(bool ignore) {
  ignore_size_ = ignore;
  Changed();
}

// Further changes before the next layout post nothing. The task holds the text weakly, as it may
// be deleted first, and does nothing if layoutNow has run in the meantime.
void XRichText::Changed() {
  if (std::exchange(changed_, true)) return;
  Engine::Instance->Post([self = Weak<XRichText>(this)] {
    if (self && self->changed_) self->layoutNow();
  });
}

void XRichText::layoutNow() {
  changed_ = false;
  for (size_t i = 0; i < boxes_.size(); ++i) Measure(i);
  // Callers without a width pass 1.
  float width = getContentSize().width;
  layout_.Arrange(ignore_size_ || width <= 1 ? 0 : width, space_, horizontal_);
  // The base class is called directly, as this class's own setContentWH would mark the layout as
  // changed again. The corner below depends on the new size.
  if (ignore_size_) XWidget::setContentWH(getLayoutSize().width, getLayoutSize().height);
  Point corner = layout_.GetCorner(getContentSize(), horizontal_, vertical_);
  for (size_t i = 0; i < boxes_.size(); ++i) {
    XNode* node = boxes_[i].node;
    if (!node || node->getParent() != this) continue;
    const Rect& place = layout_.GetBox(i);
    Point anchor = node->getAnchorPoint();
    // A position is that of the anchor: a box 40 wide at x 10 with anchor 0.5 puts its node 30 to
    // the right of the corner.
    node->setPosition(corner.x + place.x + anchor.x * place.width,
                      corner.y + place.y + anchor.y * place.height);
  }
}

void XRichText::cutLines(size_t most) {
  // Cut works on arranged lines, so pending changes must be laid out first. It drops boxes from
  // the end only, so those that are left keep their indices. The second layout replaces the lines
  // that still refer to dropped characters.
  layoutNow();
  const size_t left = layout_.Cut(most);
  for (size_t i = left; i < boxes_.size(); ++i)
    if (boxes_[i].node) removeChild(boxes_[i].node);
  boxes_.resize(left);
  layoutNow();
}

Rect XRichText::getTextBox() {
  if (changed_) layoutNow();
  return GetTextBox(horizontal_, vertical_);
}

void XRichText::Visit(Canvas& canvas, const Affine& parent, Color4B color, DrawMode mode) {
  // Must come before the base class visits the node, as it can change the size of the text and the
  // positions of its children.
  if (changed_) layoutNow();
  XWidget::Visit(canvas, parent, color, mode);
}

void XRichText::Draw(Canvas& canvas) {
  Point corner = layout_.GetCorner(getContentSize(), horizontal_, vertical_);
  for (size_t i = 0; i < boxes_.size(); ++i) {
    if (!boxes_[i].picture) continue;
    Rect place = layout_.GetBox(i);
    canvas.Draw(*boxes_[i].picture, {corner.x + place.x, corner.y + place.y, place.width, place.height});
  }
  layout_.Draw(canvas, corner, canvas.color);
}
