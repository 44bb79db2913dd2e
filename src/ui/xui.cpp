/*
 * Creates widgets with the game's usual settings: the factories make a node, give it a size where
 * one applies, and place it through Placed or Sized. The result has no parent yet, so the caller
 * must add it or keep the Ref. The RichText functions work on a text that exists already; those
 * that append return false and leave it unchanged when there is nothing to add.
 */
#include "ui/xui.h"

#include "core/color_def.h"

namespace XUI {

namespace {

// Returns the node it was given, so that creating and placing fit into one expression.
template <class T>
Ref<T> Placed(Ref<T> node, float x, float y) {
  node->setPosition(x, y);
  return node;
}

template <class T>
Ref<T> Sized(Ref<T> node, float x, float y, float width, float height) {
  node->setContentWH(width, height);
  return Placed(std::move(node), x, y);
}

constexpr float kTitleSize = 24, kLineSpace = 5;

Ref<XClippingNode> CreateMask(float x, float y, Ref<XNode> stencil, float alpha_threshold) {
  // Puts the stencil's lower left corner at the mask's origin. A picture anchored at its middle
  // would lie half its size too far to the left and too low.
  stencil->setAnchorPoint(0, 0);
  auto mask = XClippingNode::create(stencil);
  mask->setAlphaThreshold(alpha_threshold);
  return Placed(mask, x, y);
}

}  // namespace

// --- containers ---

Ref<XLayout> CreateLayout(float x, float y, float width, float height) {
  return Placed(XLayout::create(width, height), x, y);
}
Ref<XScrollView> CreateScrollView(float x, float y, float width, float height, ScrollDir dir) {
  return Sized(XScrollView::create(dir), x, y, width, height);
}
Ref<XListView> CreateListView(float x, float y, float width, float height, ScrollDir dir) {
  return Sized(XListView::create(dir), x, y, width, height);
}
Ref<XPageView> CreatePageView(float x, float y, float width, float height, ScrollDir dir) {
  return Sized(XPageView::create(dir), x, y, width, height);
}

// --- pictures and buttons ---

Ref<XImage> CreateImageView(float x, float y, const std::string& path) {
  return Placed(XImage::create(path), x, y);
}

Ref<XImage> CreateImageViewScale9(float x, float y, float width, float height, const std::string& path,
                                  Rect cap) {
  return Sized(XImage::create9Sprite(path, cap), x, y, width, height);
}

Ref<XButton> CreateButton(float x, float y, float width, float height, const std::string& normal,
                          const std::string& selected, const std::string& disabled) {
  // The width alone decides: 0 or less keeps the pictures' own size and ignores the height as
  // well. 120 by 60 stretches them, 0 by 60 doesn't.
  auto button = width > 0 ? Sized(XButton::create9Sprite(normal, selected, disabled), x, y, width, height)
                          : Placed(XButton::create(normal, selected, disabled), x, y);
  button->setTitleFontSize(kTitleSize);
  return button;
}

Ref<XButton> CreateToggleButton(float x, float y, float width, float height, const std::string& normal,
                                const std::string& selected, const std::string& disabled) {
  auto button = CreateButton(x, y, width, height, normal, selected, disabled);
  button->setToggle(true);
  return button;
}

Ref<XCheckBox> CreateCheckBox(float x, float y, const std::string& box, const std::string& box_selected,
                              const std::string& box_disabled, const std::string& mark,
                              const std::string& mark_disabled) {
  return Placed(XCheckBox::create(box, box_selected, box_disabled, mark, mark_disabled), x, y);
}

Ref<XLoadingBar> CreateLoadingBar(float x, float y, const std::string& bar, const std::string& background,
                                  float width, float height, Rect cap) {
  auto made = XLoadingBar::create(bar);
  if (!background.empty()) made->loadBgTexture(background);
  // Without a positive width the bar keeps the size of its picture, and neither height nor cap has
  // any effect.
  if (width <= 0) return Placed(made, x, y);
  made->setScale9Enabled(true);
  made->setCapInsets(cap);
  return Sized(made, x, y, width, height);
}

Ref<XSlider> CreateSlider(float x, float y, const std::string& ball, const std::string& progress,
                          const std::string& bar) {
  return Placed(XSlider::create(ball, progress, bar), x, y);
}

// --- texts ---

Ref<XText> CreateText(float x, float y, float width, float height, RichHAlignment horizontal,
                      const Value& text, float font_size, Color3B color, RichVAlignment vertical) {
  // Width and height form the box in which the two alignments place the text. The colour isn't an
  // argument of create, so it is set afterwards.
  auto made =
      XText::create(text.Str(), COMMON_CONSTS::FONT, font_size, {width, height}, horizontal, vertical);
  made->setColor(color);
  return Placed(made, x, y);
}

Ref<XEditBox> CreateEditBox(float x, float y, float width, float height, const std::string& background,
                            Rect cap) {
  // The size is already given to create, so the box only needs placing.
  auto box = XEditBox::create({width, height}, background, true, cap);
  box->setFont(COMMON_CONSTS::FONT, 20);
  return Placed(box, x, y);
}

// --- texts of several styles ---

Ref<XRichText> CreateRichText(float x, float y, float width, float height) {
  auto rich = XRichText::create();
  rich->setVerticalSpace(kLineSpace);
  // A width of 0 or less stands for a text without a fixed size; the height is ignored then, too.
  if (width <= 0) {
    rich->setIgnoreSize(true);
    return Placed(rich, x, y);
  }
  return Sized(rich, x, y, width, height);
}

void RichTextSetCenter(XRichText& rich) {
  rich.setHorizontalAlignment(HA_CENTER);
  // From here on, a width given to CreateRichText no longer counts. RichTextAlignAndSpace leaves
  // that setting alone.
  rich.setIgnoreSize(true);
}

void RichTextAlignAndSpace(XRichText& rich, float space, RichHAlignment horizontal, RichVAlignment vertical) {
  rich.setHorizontalAlignment(horizontal);
  rich.setVerticalAlignment(vertical);
  // Replaces the kLineSpace set by CreateRichText, so a caller who only wants another alignment
  // still has to pass the space.
  rich.setVerticalSpace(space);
}

bool RichTextAddText(XRichText& rich, const std::string& text, float font_size, Color3B color, int opacity,
                     float outline) {
  // The result tells the caller whether an element was added; an empty text leaves none behind.
  if (text.empty()) return false;
  auto element = XRichElementText::create(text, COMMON_CONSTS::FONT, font_size, color, opacity);
  // An outline of 0 means none; the colour is black whatever the text's colour is.
  if (outline > 0) element->enableOutline(COLOR4B::BLACK, outline);
  rich.pushBackElement(element);
  return true;
}

bool RichTextAddImage(XRichText& rich, const std::string& path) {
  if (path.empty()) return false;
  rich.pushBackImage(path);
  return true;
}

bool RichTextAddElement(XRichText& rich, Ref<XNode> node) {
  if (!node) return false;
  // The wrapper lets any node, such as a button, stand in the text like a word or a picture.
  rich.pushBackElement(XRichElementCustom::create(node));
  return true;
}

// --- masks ---

Ref<XClippingNode> CreateRectMask(float x, float y, float width, float height) {
  auto shape = XDrawNode::create();
  // The corners start at 0, 0, so x and y of the mask are the lower left corner of the visible
  // area.
  shape->drawPolygon({{0, 0}, {width, 0}, {width, height}, {0, height}}, COLOR4B::BLACK);
  return CreateMask(x, y, shape, 1);
}

Ref<XClippingNode> CreateImageMask(float x, float y, const std::string& path) {
  // The picture is made at 0, 0 because the mask itself carries x and y; passing them here, too,
  // would shift it twice.
  return CreateMask(x, y, CreateImageView(0, 0, path), 0);
}

}  // namespace XUI
